#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"
#include "core/records/Enum.h"
#include "core/types/LocationType.h"

namespace game {

// The keys of everything in the game's content, and where that is downloaded from. The content is packed
// under these very keys, so none of them is put together anywhere else.
class AddressablesPath {
public:
    static constexpr std::string_view LOCATION_IDENTIFIER = "QV_Loc_";
    static constexpr std::string_view LOCATION_NAME_PREFIX = "QV_Data_";
    static constexpr std::string_view AudioMixer = "QV_AudioMixer";

    // --- content hosts, one for each flavour of the build ---

    static std::string ADDRESSABLES_DEV_PATH();
    static std::string ADDRESSABLES_PROD_PATH();
    static std::string ADDRESSABLES_PRED_PROD_PATH();
    static std::string ADDRESSABLES_LOAD_PATH();  // that of the running build

    // --- locations and what stands on them ---

    static std::string LocationPath(LocationType name) { return Join("QV_", NameOf(name)); }
    static std::string LocationData(LocationType location) {
        return Join(LOCATION_NAME_PREFIX, NameOf(location));
    }
    static std::string Quests(LocationType location) { return Join("QV_Quest_", NameOf(location)); }
    static std::string Scenario(LocationType location, std::string_view fileName) {
        return Join("QV_Scenario_", NameOf(location), "/Json/").append(fileName).append(".json");
    }
    // The same scene in binary form, for the location editor.
    static std::string ScenarioBytes(LocationType location, std::string_view fileName) {
        return Join("QV_Scenario_", NameOf(location), "/Bytes/").append(fileName).append(".bytes");
    }
    static constexpr std::string_view ScenarioTriggers = "QV_Loc_ScenarioTriggers.json";
    static std::string PrefabPath(std::string_view name) { return Join("Prefab/QV_Loc_", name, ".prefab"); }
    static std::string StateName(std::string_view mapObjectName, std::string_view stateName) {
        return PrefabPath(Join(mapObjectName, "_", stateName));
    }
    static std::string Palette(std::string_view name) { return Join("Palette/", name, ".asset"); }

    // --- user interface ---

    static std::string UIPath(std::string_view name) { return Join("Prefab/", name, ".prefab"); }
    static std::string SpriteUIPath(std::string_view name) {
        return Join("UIIcon/QV_UI_Icon_", name, ".png");
    }
    static std::string SpriteFromTextureQuestBackground(std::string_view name) {
        return Join("UIIconAtlas[", name, "]");
    }
    static std::string SpriteFromTextureMail(std::string_view name) {
        return Join("UIIconAtlasMail[QV_UI_Icon_", name, "]");
    }

    // --- sounds, films and texts ---

    static std::string SoundPath(std::string_view name) { return Join("Sound/", name, ".ogg"); }
    static std::string VideoPath(std::string_view name) { return Join("Video/", name, ".mp4"); }
    static std::string CensureLabel(std::string_view languageCode) {
        return Join("Censure/Censure_", languageCode, ".txt");
    }
    static std::string Localization(std::string_view name) { return Join("Localizations/", name, ".asset"); }

private:
    static std::string Join(std::string_view a, std::string_view b, std::string_view c = {}) {
        return std::string(a).append(b).append(c);
    }
};

}  // namespace game
