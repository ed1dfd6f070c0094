// The location editor. It edits the layouts that the game of the same build loads.
#include <cstdio>
#include <exception>
#include <filesystem>

#include "core/Settings.h"
#include "core/data/CryptoHelper.h"
#include "editor/Editor.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/scene/Template.h"

int main(int count, char** arguments) {
    if (count > 2) {
        std::fprintf(stderr, "location_editor [LOCATION]\n");
        return 2;
    }
    try {
        game::Settings::Load(BUILD_FOLDER "/assets/settings.json");
        game::SaveCipher::FromSettings();
        engine::Engine engine({.DataFolder = std::filesystem::temp_directory_path() / "tidewick-editor",
                               .ResourcesFolder = BUILD_FOLDER "/assets",
                               .Title = "Locations"});
        const auto scene =
            engine::Template::Read(engine::ReadFile(EDITOR_FOLDER "/Editor.json").value(), "Editor");
        auto* editor = scene->Instantiate().Get<editor::Editor>();
        engine.Step();
        if (count == 2) editor->Load(arguments[1]);
        engine.Run();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "location_editor: %s\n", error.what());
        return 1;
    }
}
