/*
 * Runs the editor's scene without a window, on a stepped clock and a temporary folder. A test
 * writes its layouts into the folder first; the first call of Hub() then builds the scene, and
 * Load() steps the engine until a location is ready. Everything else is reached through the hub.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "core/data/LocalDataManager.h"
#include "editor/context/ContextInitializer.h"
#include "editor/context/EditorStateManager.h"
#include "editor/context/UILayerManager.h"
#include "editor/location/LayoutFiles.h"
#include "editor/location/LocationItemMediator.h"
#include "editor/location/LocationManager.h"
#include "editor/windows/WindowsManager.h"
#include "engine/Engine.h"
#include "engine/assets/ToolFolder.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"
#include "engine/scene/Template.h"
#include "support/TestFolder.h"

namespace editor {

// The program's own scene, with layouts that tests may write.
class EditorScene : public testing::Test {
protected:
    EditorScene() {
        Console::SetPrinting(false);
        LayoutFiles::Drawings = LayoutFiles::Layouts = folder.Path;
    }

    // Gives up after 1000 frames, so a load that hangs or fails returns false instead of blocking
    // the test.
    bool Load(const std::string& location) {
        Hub().Window().CloseAll();
        Director().Load(location);
        for (int frame = 0; frame < 1000 && Hub().State().Current() == EditorState::Load; ++frame)
            engine.Step();
        return Hub().State().Current() == EditorState::Navigate;
    }
    static LocationDataOriginal Read(const std::string& text) {
        return *LocalDataManager::Deserialize<LocationDataOriginal>(text);
    }

    ManagersHub& Hub() {
        if (!_scene) {
            _scene = Template::Load("Editor/Scene")->Instantiate().Get<ContextInitializer>();
            engine.Step();
        }
        return _scene->Hub();
    }
    LocationManager& Location() { return Hub().Location(); }
    LocationDirector& Director() { return Location().Director(); }

    // Declared before the engine, because members are built in order and destroyed in reverse: the
    // path is set before the engine starts and cleared after it has gone.
    struct ToolAssets {
        ToolAssets() { ToolFolder::Path = "editor/content"; }
        ~ToolAssets() { ToolFolder::Path.clear(); }
    } assets;
    TestFolder folder;
    // The engine owns the clock; this pointer is only for advancing it and is invalid once
    // engineOwner is reset.
    SteppedClock* clock = new SteppedClock;
    std::unique_ptr<Engine> engineOwner = std::make_unique<Engine>(
        EngineSettings{
            .DataFolder = folder / "data", .ResourcesFolder = BUILD_FOLDER "/assets", .Window = false},
        std::unique_ptr<engine::Clock>(clock));
    Engine& engine = *engineOwner;

private:
    Ref<ContextInitializer> _scene;
};

}  // namespace editor
