#pragma once

#include <atomic>
#include <functional>
#include <optional>
#include <string>

#include "engine/base/Random.h"
#include "location/Finger.h"
#include "play/Rules.h"
#include "server/DevServer.h"
#include "support/TestFolder.h"

namespace game {

// Somebody who does whatever comes to mind, for some days: with up to three fingers, in every window, on
// every island, and without minding the story. After each thing that he does the rules are held against the
// game (play/Rules.h). The same seed does the same again.
class Wanderer : public Tracked {
public:
    using Teller = std::function<void(const std::string& step)>;

    // Is told what happens, step by step.
    explicit Wanderer(uint64_t seed, Teller teller);
    ~Wanderer() override;

    // Both throw std::runtime_error when something is wrong.
    void Act();
    // Does this many quests like somebody who wants to finish them.
    void PlaySensibly(int quests);

private:
    struct Action {
        const char* Name;
        int Weight;  // how often, compared to the others
        void (Wanderer::*Do)();
    };
    static const Action Actions[];

    // --- with the fingers ---

    void TapImpatiently();
    void TapObject();
    void MoveObject();
    void PutAway();
    void OpenHud();
    void Fumble();
    void HoldSomething();
    void LookAround();
    void PressBack();
    void ClearDebris();
    void PlayAlong();

    // --- sensibly ---

    void DoQuest();
    void Sail();
    void Rest();

    // --- with the phone ---

    void TakeCall();
    void FailDisk();
    void SwitchNetwork();
    void SpoilAnswers();
    void StayAway();
    void Wait();
    void Restart();
    void Quit();
    void Die();
    void Buy();
    void DesignAnew();

    // --- from one life to the next ---

    void Live(bool isNew);
    void GoOnAfterEnd();
    bool HasEnded() const { return _hasQuit || Context::Managers() != _managers; }
    void Pass(Duration time);

    void TellChange();
    void Check(Rule::Holds when);
    Vec2 SomePlace();
    MapObjectBase* SomeObject(const std::function<bool(MapObjectBase&)>& isWanted);
    std::optional<Vec2> LookAt(const MapObjectBase& object);
    void OnSpent(const GameValueSpending& spending);
    void OnFrame();
    void OnQuit() { _hasQuit = true; }

    Random _random;
    Teller _tell;
    TestFolder _folder;  // with a folder for each life
    std::atomic<int64_t> _now = SteppedClock().SteadyUtc().Ticks;
    server::ServerOptions _options{.DataFolder = _folder / "server",
                                   .ConfigurationFile = BUILD_FOLDER "/design.json",
                                   .ContentFolder = BUILD_FOLDER "/hosted",
                                   .Now = [this] {
                                       return DateTime{_now, DateKind::Utc};
                                   }};
    std::optional<server::DevServer> _server;  // while there is a connection
    bool _hasOtherDesign;                      // whether the design isn't the one that the game ships with
    int _lives = 0;
    Duration _time;  // since the first start
    Complaints _complaints;
    std::optional<PlayedGame> _game;
    std::optional<Finger> _finger;
    std::optional<Vec2> _held;  // where another finger rests while the player leaves
    const ManagersContexts* _managers = nullptr;
    DateTime _lastGems;  // when some were spent
    bool _hasQuit = false;
    bool _isDiskFailing = false;
    std::string _shown;  // the window, and whether a scene plays
};

}  // namespace game
