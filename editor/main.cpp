// The location editor. It edits the layouts that the game of the same build loads.
#include <cstdio>
#include <exception>
#include <filesystem>

#include "core/Settings.h"
#include "core/data/CryptoHelper.h"
#include "editor/context/ContextInitializer.h"
#include "editor/context/HotKeysManager.h"
#include "editor/location/LocationManager.h"
#include "editor/windows/ConfirmationWindow.h"
#include "editor/windows/WindowsManager.h"
#include "engine/Engine.h"
#include "engine/assets/ToolFolder.h"
#include "engine/scene/Template.h"

namespace {

// Asks whether the window should really close, if there are changes that would be lost.
bool MayClose(engine::Engine& engine, const editor::ManagersHub& hub) {
    // An item that the designer still holds goes back to where it was.
    if (hub.Window().IsSameWindowOpened(editor::EditorWindowName::EditMapObject))
        hub.HotKeys().Escape.Invoke();
    // Checked only after the held item has been put back, so that an unfinished move is not what
    // the answer rests on.
    if (!hub.Location().Director().HasChanges()) return true;
    bool isMeant = false;
    // Other windows go first, because the loop below waits until none is open at all.
    hub.Window().CloseAll();
    hub.Window().Open(editor::EditorWindowName::Confirmation,
                      std::make_shared<editor::ConfirmationWindowData>(
                          "There are changes that are not saved. Close the editor and drop them?",
                          [&isMeant] { isMeant = true; }));
    // Frames are run from here so that the question can be answered before this function returns,
    // which also keeps isMeant alive for the action that refers to it. The confirm button closes
    // its window and then runs the action within the same click, so the flag is set by the time
    // this condition is read again.
    while (hub.Window().IsAnyOpened())
        engine.Step();
    // Still false when the window was closed by Escape or its close button, and the editor then
    // goes on.
    return isMeant;
}

}  // namespace

int main(int count, char** arguments) {
    // The count includes the program itself: 1 means no location was given, 2 means one was, and 3
    // or more gets the usage line and exit code 2.
    if (count > 2) {
        std::fprintf(stderr, "location_editor [LOCATION]\n");
        return 2;
    }
    try {
        game::Settings::Load(BUILD_FOLDER "/assets/settings.json");
        game::SaveCipher::FromSettings();
        engine::ToolFolder::Path = EDITOR_FOLDER "/content";
        engine::Engine engine({.DataFolder = std::filesystem::temp_directory_path() / "tidewick-editor",
                               .ResourcesFolder = BUILD_FOLDER "/assets",
                               .Title = "Locations"});
        auto* editor =
            engine::Template::Load("Editor/Scene")->Instantiate().Get<editor::ContextInitializer>();
        engine.Step();
        if (count == 2) {
            // The argument has already made the choice, so whatever window the first step has left
            // open is closed before loading.
            editor->Hub().Window().CloseAll();
            editor->Hub().Location().Director().Load(arguments[1]);
        }
        // When the designer declines to close, the same engine is run again with the scene as it
        // stands.
        do {
            engine.Run();
        } while (!MayClose(engine, editor->Hub()));
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "location_editor: %s\n", error.what());
        return 1;
    }
}
