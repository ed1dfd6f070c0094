#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "core/data/StorageManager.h"
#include "core/device/AppUtils.h"
#include "core/log/Log.h"
#include "core/log/RenovationLoggerExtension.h"
#include "core/managers/ApplicationBehaviour.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "net/records/Messages.h"
#include "profile/UserManager.h"
#include "support/ShippedSettings.h"
#include "support/TestFolder.h"

namespace game {

// The game on a stepped clock, without a window and with an empty data folder. Boots when it is told to. All
// content is there, as if it had been downloaded before.
class BootedGame {
public:
    explicit BootedGame(std::string dataFolder = OwnFolder(), std::string downloads = AllContent)
        : DataFolder(std::move(dataFolder)),
          Downloads(downloads == AllContent ? LinkFolder(AllContent, DataFolder + "/Downloads") : downloads) {
        Console::SetPrinting(false);
        TakeShippedSettings("saves");
        TakeShippedSettings("marketing");
    }
    ~BootedGame() {
        Context::Dispose();
        std::filesystem::remove_all(DataFolder);
    }

    static SceneObject& AddBootObject() {
        return Template::Read(R"({
            "name": "Boot",
            "ApplicationBehaviour": {"_uiLayers": "UIRoot"},
            "children": [{"name": "UIRoot", "base": "Scenes/UIRoot"}]
        })",
                              "boot")
            ->Instantiate();
    }

    // Steps until the managers are there.
    ManagersContexts& Boot() {
        AddBootObject();
        for (int i = 0; i < 100 && !Context::Managers(); ++i)
            Step();
        return *Context::Managers();
    }

    // As when the game was killed: another one finds what has been saved, and boots when it is told to.
    // Context::Dispose() alone leaves the map behind, whose objects still ask the old managers.
    void Restart() {
        if (Context::Managers()) Context::Managers()->StorageManager->Close();  // or it would still save
        Context::Dispose();
        const EngineSettings settings = engine::Engine::Settings();
        Clock = new SteppedClock(Clock->SteadyUtc());
        Engine.emplace(settings, std::unique_ptr<engine::Clock>(Clock));
    }

    // As if the server had just made an account.
    static void LogIn() {
        AuthResult result{
            .AuthToken = Guid::New(), .IsNew = true, .LastUsedDeviceId = AppUtils::GetUniqueDeviceID()};
        result.Profile.emplace().Id = Guid::New();
        Context::Managers()->UserManager->Parse(result);
    }

    void Step(Duration time = Duration::Milliseconds(16)) {
        Clock->Advance(time);
        Engine->Step();
    }

    static std::string OwnFolder() { return testing::TempDir() + "tidewick-" + std::to_string(getpid()); }
    static constexpr const char* AllContent = BUILD_FOLDER "/hosted/Tidewick/assets";

    const std::string DataFolder;
    const std::string Downloads;
    SteppedClock* Clock = new SteppedClock;
    std::optional<engine::Engine> Engine{std::in_place,
                                         EngineSettings{.DataFolder = DataFolder,
                                                        .ResourcesFolder = BUILD_FOLDER "/resources",
                                                        .DownloadsFolder = Downloads,
                                                        .Window = false},
                                         std::unique_ptr<engine::Clock>(Clock)};
};

// Counts how often an event is raised.
struct Ear : Tracked {
    void Hear() { ++Heard; }
    int Heard = 0;
};

// Shows the given channels and collects what they say, without the timing prefix and header.
class ShownLog {
public:
    explicit ShownLog(std::initializer_list<Channel> channels) {
        RenovationLoggerExtension::Init(channels);
        Console::SetPrinting(false);
        _stop = Console::Listen([this](const ConsoleMessage& message) {
            const size_t text = message.Text.find("</b>: ");
            Lines.push_back(text == std::string::npos ? message.Text : message.Text.substr(text + 6));
        });
    }
    ~ShownLog() {
        _stop();
        RenovationLoggerExtension::Init({});
    }

    std::vector<std::string> Lines;

private:
    std::function<void()> _stop;
};

}  // namespace game
