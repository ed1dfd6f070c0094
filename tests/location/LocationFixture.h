#pragma once

#include "BootedGame.h"
#include "core/device/AppUtils.h"
#include "core/records/Json.h"
#include "core/states/GameStateManager.h"
#include "engine/base/Files.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/records/Messages.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "scenarios/TriggersManager.h"
#include "server/Configuration.h"

namespace game {

// The whole game, in the location that the player is in.
class PlayedGame : public BootedGame, public Tracked {
public:
    using BootedGame::BootedGame;

    void Play() {
        Configure();
        Load([this] { States().SetCurrent(GameState::Startup); });
        States().SetCurrent(GameState::Renovation);
        Step();
    }
    // What a start needs before the player logs in.
    void Configure() {
        if (!Context::Managers()) Boot();
        Context::Managers()->NetManager->Time().Parse(Clock->SteadyUtc());  // as after a login
        Context::Managers()->DesignModelManager->Parse(Design(), "demo");
    }
    // With what everybody gets who has just installed the game.
    void PlayAsNew() {
        Play();
        Context::Managers()->UserManager->Parse(AuthResult{
            .AuthToken = Guid::New(), .IsNew = true, .LastUsedDeviceId = AppUtils::GetUniqueDeviceID()});
    }
    // Plays with the story's scenes, from the first one on or from where the last game has ended.
    void PlayStory(bool isNew) {
        Configure();
        if (isNew) LogIn();
        Context::Managers()->TriggersManager->AddressablesLoaded([] {});
        Play();
    }
    // Calls the function, which leads to a load, and waits for the end of that.
    template <class Function>
    void Load(Function function) {
        _isLoaded = false;
        Locations().Loader().Instantiated().Add(on<&PlayedGame::OnLoaded>(this));
        function();
        for (int i = 0; i < 1000 && !_isLoaded; ++i)
            Step();
        EXPECT_TRUE(_isLoaded);
        Step();
    }
    // The splash screen takes all touches for half a second more.
    void Reload() {
        Load([this] { States().Reload(); });
    }

    // A level that the player has celebrated already.
    static void SetLevel(int level) {
        Context::Managers()->UserManager->SetLastCollectedLevelReward(level);
        AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
        values.Add(GameValue::Level, level - values.Get(GameValue::Level), true);
    }

    GameStateManager& States() { return *Context::Managers()->GameStateManager; }
    LocationManager& Locations() { return *Context::Managers()->LocationManager; }
    LocationDataHandler& Data() { return Locations().DataHandler(); }

    std::string ConfigurationFile = BUILD_FOLDER "/design.json";

private:
    Link<DesignModel> Design() const {
        return *ReadJson<Link<DesignModel>>(
            server::FillDates(ReadFile(ConfigurationFile).value(), SteppedClock().SteadyUtc()));
    }
    void OnLoaded() { _isLoaded = true; }

    bool _isLoaded = false;
};

// What the console says that is no plain message.
class Complaints {
public:
    Complaints() {
        _stop = Console::Listen([this](const ConsoleMessage& message) {
            if (message.Type != MessageType::Log) Text += message.Text + '\n';
        });
    }
    ~Complaints() { _stop(); }

    std::string Text;

private:
    std::function<void()> _stop;
};

// Skins that are worn for a while last a week, which is long for a test.
inline void MakeSkinsLastAMinute(const char* building) {
    for (const auto& skin :
         Context::Managers()->DesignModelManager->GameObjectsSettings.GetBuildingSkins(building))
        const_cast<BuildingSkin&>(*skin).Duration = Duration::Minutes(1);
}

}  // namespace game
