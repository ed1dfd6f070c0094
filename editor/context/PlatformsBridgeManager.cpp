/*
 * Finds what can be placed by reading the templates in the content's folder, and tells whether a
 * saved layout mentions a type. Layout texts are read on first use and kept until Refresh.
 */
#include "editor/context/PlatformsBridgeManager.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "editor/location/LayoutFiles.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/scene/Template.h"

namespace editor {
namespace {

constexpr std::string_view Prefix = "QV_Loc_", Kind = "MapObject", Person = "Character_";

std::vector<int> StatesOf(const Json& names) {
    std::vector<int> states;
    for (const Json& name : names.Items()) {
        // Takes what follows the first underscore: "State_12" gives 12. Without an underscore npos
        // + 1 wraps to 0 and the whole name is tried, so "7" gives 7. Names with anything but
        // digits there are skipped.
        const std::string number = name.AsString().substr(name.AsString().find('_') + 1);
        if (std::ranges::all_of(number, [](char c) { return c >= '0' && c <= '9'; }))
            states.push_back(std::stoi(number));
    }
    return states;
}

// The templates of the build's content.
class EditorAssetPlatform : public PlatformBridge {
public:
    std::vector<PlaceableAsset> FindAssets() override {
        std::vector<PlaceableAsset> assets;
        for (const auto& file :
             std::filesystem::directory_iterator(Engine::Settings().ResourcesFolder + "/Prefab")) {
            const std::string name = file.path().stem();
            if (!name.starts_with(Prefix) || name.find("State_") != name.npos) continue;
            const auto source = Engine::Assets().Resource<Template>("Prefab/" + name);
            if (!source) continue;
            const std::string type = name.substr(Prefix.size());
            // "QV_Loc_Character_Guard" becomes type "Character_Guard" in the category "Character".
            if (type.starts_with(Person)) assets.push_back({type, "Character", {}});
            for (const auto& [component, values] : source->Source().Members()) {
                // A component with state names makes an entry, its category being its name without
                // the first nine letters: "MapObjectDecor" gives "Decor". One template can thus
                // give several entries.
                if (const Json* states = values.Find("_statesName"))
                    assets.push_back({type, component.substr(Kind.size()), StatesOf(*states)});
            }
        }
        // A directory is listed in no particular order.
        std::ranges::sort(assets, {}, &PlaceableAsset::Name);
        return assets;
    }

    bool IsUsedOn(const std::string& location, const std::string& type) override {
        const auto [layout, isNew] = _layouts.try_emplace(location);
        // A file that can't be read leaves an empty text, so nothing counts as used there.
        if (isNew) layout->second = ReadFile(LayoutFiles::LayoutFile(location)).value_or("");
        // The quotes make it match whole names: "Tree" is not found in "TreeBig".
        return layout->second.find('"' + type + '"') != std::string::npos;
    }

    void Refresh() override {
        // Both copies must go, the texts here and the engine's loaded data, or the old layout
        // would still be seen.
        _layouts.clear();
        Engine::Assets().Forget([](std::string_view file) { return file.starts_with("QV_Data_"); });
    }

private:
    std::map<std::string, std::string> _layouts;  // their texts, by location
};

}  // namespace

PlatformsBridgeManager::PlatformsBridgeManager() : _platform(std::make_unique<EditorAssetPlatform>()) {}

}  // namespace editor
