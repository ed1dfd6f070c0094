// The location editor with 3,000 things on the map.
#include <benchmark/benchmark.h>

#include <filesystem>

#include "editor/context/ContextInitializer.h"
#include "editor/context/EditorStateManager.h"
#include "editor/location/LayoutFiles.h"
#include "editor/location/LocationManager.h"
#include "editor/location/LocationValidator.h"
#include "editor/windows/WindowsManager.h"
#include "engine/Engine.h"
#include "engine/assets/ToolFolder.h"
#include "engine/base/Files.h"
#include "engine/scene/Template.h"

namespace editor {
namespace {

// Writes a layout of its own into a temporary folder and opens the editor's scene with it. The
// paths it sets are global, so the destructor clears the tool folder and deletes the files, and
// only one should live at a time.
class FullLocation {
public:
    static constexpr int Things = 3000;

    FullLocation() {
        ToolFolder::Path = SOURCE_FOLDER "/editor/content";
        // Set before the layout is written below, so that the file goes to the temporary folder.
        LayoutFiles::Layouts = _folder;
        Json layout = Json::Parse(ReadFile(BUILD_FOLDER "/assets/QV_Data_Location_01.json").value());
        Json& things = layout["mapObjects"];
        // Only the objects are replaced. Everything else in the layout stays as it was read.
        things = Json::Object();
        for (int i = 0; i < Things; ++i) {
            // Sixty things to a row, two cells apart: thing 125 stands at (10, 4).
            const Json place = Json::Object{{"x", i % 60 * 2}, {"y", i / 60 * 2}};
            // A new identifier as the key keeps the things from replacing one another.
            things[Guid::New().ToString()] = Json::Object{{"Type", "Decor_2"}, {"Position", place}};
        }
        WriteFile(LayoutFiles::LayoutFile("Location_01"), layout.Write());
        _editor = Template::Load("Editor/Scene")->Instantiate().Get<ContextInitializer>();
        // The editor gets one frame before its windows are closed, so they aren't part of the
        // frames measured later.
        _engine.Step();
        _editor->Hub().Window().CloseAll();
    }
    ~FullLocation() {
        ToolFolder::Path.clear();
        std::filesystem::remove_all(_folder);
    }

    // Loading goes on over several frames, so this steps until the state is no longer Load. It
    // relies on the director having entered that state when its call returns.
    void Load() {
        Hub().Location().Director().Load("Location_01");
        while (Hub().State().Current() == EditorState::Load)
            _engine.Step();
    }
    ManagersHub& Hub() { return _editor->Hub(); }
    Engine& GetEngine() { return _engine; }

private:
    const std::string _folder = std::filesystem::temp_directory_path() / "tidewick-editor-bench";
    // Declared after the folder, which its settings use, and before the editor, so it's already
    // running in the constructor's body.
    Engine _engine{{.DataFolder = _folder, .ResourcesFolder = BUILD_FOLDER "/assets", .Window = false}};
    Ref<ContextInitializer> _editor;
};

void EditorLoads3000(benchmark::State& state) {
    FullLocation location;
    for (auto _ : state)
        location.Load();
}
BENCHMARK(EditorLoads3000)->Unit(benchmark::kMillisecond);

void EditorMovesOneOf3000(benchmark::State& state) {
    FullLocation location;
    location.Load();
    // Thing 1500, from the middle of the list. The location must be loaded first.
    LocationItem& item =
        *location.Hub().Location().Director().Location()->GetItems<LocationObject>()[FullLocation::Things /
                                                                                     2];
    int step = 0;
    for (auto _ : state) {
        // x goes from 21 to 39 and then back to 20, so each iteration is a real move. Row 21 is
        // odd, while the things were placed on even rows.
        item.MoveTo({20 + ++step % 20, 21});
        location.GetEngine().Step();
    }
}
BENCHMARK(EditorMovesOneOf3000)->Unit(benchmark::kMillisecond);

void EditorSwitchesItsStateWith3000(benchmark::State& state) {
    FullLocation location;
    location.Load();
    for (auto _ : state) {
        // One iteration covers both switches and a frame after each, so the reported time is for
        // the pair.
        for (const EditorState next : {EditorState::Edit, EditorState::Navigate}) {
            location.Hub().State().Load(next);
            location.GetEngine().Step();
        }
    }
}
BENCHMARK(EditorSwitchesItsStateWith3000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace editor
