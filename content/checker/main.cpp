// Builds every template as the game does, and fails when one names a component, a property, a node or a
// picture that there is not. A tool's templates are checked by a program that has the tool's components.
#include <cstdio>
#include <exception>
#include <filesystem>
#include <string>

#include "engine/Engine.h"
#include "engine/assets/ToolFolder.h"
#include "engine/base/Console.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

namespace fs = std::filesystem;
using namespace engine;

namespace {

// The folders that are named here hold clips, figures and tiles, which aren't templates.
bool IsTemplate(const fs::path& file) {
    const std::string folder = *file.begin();
    return file.extension() == ".json" && folder != "Animations" && folder != "Figures" &&
           folder != "Palette";
}

int Check(const fs::path& templates, const std::string& content) {
    Engine engine({.DataFolder = fs::temp_directory_path() / "tidewick-checker",
                   .ResourcesFolder = content,
                   .Window = false});
    Console::SetPrinting(false);
    Template::IsStrict = true;
    ToolFolder::Path = templates;
    int faults = 0;
    std::string file;
    const auto stop = Console::Listen([&](const ConsoleMessage& message) {
        if (message.Type == MessageType::Log) return;
        std::fprintf(stderr, "%s: error: %s\n", file.c_str(), message.Text.c_str());
        ++faults;
    });
    for (const auto& entry : fs::recursive_directory_iterator(templates)) {
        fs::path key = entry.path().lexically_relative(templates);
        if (!entry.is_regular_file() || !IsTemplate(key)) continue;
        key.replace_extension();
        file = entry.path();
        guarded("template", [&] {
            // Built inside a scene, as some templates look for their own root.
            const std::string scene =
                R"({"name": "Checked", "children": [{"base": ")" + key.string() + R"("}]})";
            SceneObject object("Checked");
            Template::Read(scene, key)->Build(object);
        });
    }
    stop();
    return faults ? 1 : 0;
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "template_checker TEMPLATES CONTENT\n");
        return 2;
    }
    try {
        return Check(arguments[1], arguments[2]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
