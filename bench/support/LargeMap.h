/*
 * Boots the whole game in a temporary folder, writes the wanted number of objects into the saved
 * home location and lets a benchmark run it frame by frame. The objects are only saved data until
 * Load or StartAt has the location loaded, so AddWork belongs before either of them. The
 * constructor and both loading methods call Step until what they wait for has happened. The folder
 * has the same name for each LargeMap, so one must be gone before the next is made.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <memory>
#include <string>

#include "core/clock/DateHelper.h"
#include "core/data/LocalDataManager.h"
#include "core/managers/ApplicationBehaviour.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "core/records/Json.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationSaveManager.h"
#include "mapobjects/farm/MapObjectField.h"
#include "mapobjects/farm/MapObjectPlant.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "server/Configuration.h"
#include "tests/support/ShippedSettings.h"
#include "ui/WindowsManager.h"

namespace game {

// The home location with many objects that the player has added.
class LargeMap : public Tracked {
public:
    explicit LargeMap(int objects = 2000, bool isDrawn = false, bool isStepped = true)
        : _clock(isStepped ? new SteppedClock : nullptr),
          _engine({.DataFolder = Folder,
                   .ResourcesFolder = BUILD_FOLDER "/resources",
                   .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                   .Width = 1280,
                   .Height = 720,
                   .Window = isDrawn},
                  std::unique_ptr<engine::Clock>(_clock)) {
        TakeShippedSettings("saves");
        TakeShippedSettings("marketing");
        Template::Read(R"({"name": "Boot", "ApplicationBehaviour": {"_uiLayers": "UIRoot"},
                           "children": [{"name": "UIRoot", "base": "Scenes/UIRoot"}]})",
                       "boot")
            ->Instantiate();
        // The managers come up while frames run, and what follows needs them.
        while (!Context::Managers())
            Step();
        // The dates in the design are filled in by the engine's own clock, the same one that
        // StartAt hands to the net time.
        Context::Managers()->DesignModelManager->Parse(
            *ReadJson<Link<DesignModel>>(server::FillDates(ReadFile(BUILD_FOLDER "/design.json").value(),
                                                           Engine::Clock().SteadyUtc())),
            "demo");
        LocationDataSave& save =
            *Context::Managers()->LocationSaveManager->GetData(LocationType::Location_01);
        constexpr const char* types[] = {"Debris_Stone_S_1", "Decor_2", "Debris_Kelp_S_1", "Decor_101"};
        for (int i = 0; i < objects; ++i) {
            // Rows of 40, and after 40 rows from the start again: object 85 goes to (5, 2), and
            // object 1605 to (5, 0), where object 5 is already. So the usual 2000 objects cover
            // 1600 tiles, 400 of them twice.
            const Vector3Model place{float(i % 40), float(i / 40 % 40), 0};
            save.MapObjects.Set(Guid::New(),
                                {.Type = types[i % 4], .Position = place, .IsPlayerMapObject = true});
        }
        Context::Managers()->LocationSaveManager->SaveLocation(LocationType::Location_01,
                                                               LocationDataSave(save));
        Step();
    }
    // The body runs before the members are destroyed, so the context is disposed of while the
    // engine is still there. Removing the folder keeps the saves from the next LargeMap.
    ~LargeMap() override {
        Context::Dispose();
        std::filesystem::remove_all(Folder);
    }

    // Lets crops grow on 300 fields and 100 workshops work, for longer than anybody measures.
    void AddWork() {
        // This changes only the saved data, which Load then turns into objects.
        LocationDataSave& save =
            *Context::Managers()->LocationSaveManager->GetData(LocationType::Location_01);
        const auto add = [&](const Guid& id, const char* type, int state, bool isContent, const auto& data) {
            save.MapObjects.Set(id,
                                {.Type = type,
                                 .StateId = state,
                                 .Position = {3, 3, 0},
                                 .IsPlayerMapObject = true,
                                 .Data = SavedState::value_type{{"Data", LocalDataManager::Serialize(data)}},
                                 .IsContent = isContent});
        };
        const DateTime later = DateHelper::TimeUtcNow() + Duration::Days(1);
        for (int i = 0; i < 300; ++i) {
            // The field's data names its crop by id, so the id is made first and given to both:
            // 300 turns add 600 objects.
            const Guid crop = Guid::New();
            add(crop, "Plant_1", 0, true, MapObjectPlantData{later});
            add(Guid::New(), "Field_1", 0, false, MapObjectFieldData{crop});
        }
        MapObjectBuildingCraftData craft;
        // One value serves all the workshops, since add writes it out as text each time.
        craft.ResourcesOnCraft = {GameValue::Resource_3001};
        craft.StartTime = later;
        for (int i = 0; i < 100; ++i)
            add(Guid::New(), "Building_Craft_1", 2, false, craft);
    }

    // Plays on at a level, once the windows that greet the player are closed.
    void StartAt(int level) {
        Context::Managers()->NetManager->Time().Parse(Engine::Clock().SteadyUtc());  // as after a login
        Context::Managers()->UserManager->SetLastCollectedLevelReward(level);
        AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
        // Add takes a difference: from level 3 to level 20 it is 17.
        values.Add(GameValue::Level, level - values.Get(GameValue::Level), true);
        Load([] { Context::Managers()->GameStateManager->SetCurrent(GameState::Startup); });
        Context::Managers()->GameStateManager->SetCurrent(GameState::Renovation);
        Engine::Renderer().SetTargetFrameRate(0);  // nobody measures these frames
        WindowsManager& windows = *Context::Managers()->WindowsManager;
        // Ends after a long run of frames without a window. One that comes up is closed and the
        // count starts anew, as another may follow it.
        for (int quiet = 0; quiet < 300; ++quiet) {
            Step();
            if (windows.CurrentType() == WindowType::None) continue;
            windows.Close(windows.CurrentType());
            quiet = 0;
        }
        Engine::Renderer().SetTargetFrameRate(60);
    }

    template <class Function>
    void Load(Function function) {
        // The flag is cleared and the listener added before function runs, so that a load that
        // ends at once is not missed.
        _isLoaded = false;
        Context::Managers()->LocationManager->Loader().Instantiated().Add(on<&LargeMap::OnLoaded>(this));
        function();
        while (!_isLoaded)
            Step();
    }
    void Step() {
        // The time moves before the frame that is to see it. At 16 ms a step, 125 steps are two
        // seconds of the game.
        if (_clock) _clock->Advance(Duration::Milliseconds(16));
        _engine.Step();
    }

private:
    void OnLoaded() { _isLoaded = true; }

    // Has to stay above _engine: members are initialised in the order of their declaration, and
    // the engine's options use the folder.
    const std::string Folder = std::filesystem::temp_directory_path() / "tidewick-bench";
    // The engine owns the clock through the unique_ptr it is given; this pointer only moves the
    // time on.
    SteppedClock* _clock;  // or none, and time passes by itself
    engine::Engine _engine;
    bool _isLoaded = false;
};

}  // namespace game
