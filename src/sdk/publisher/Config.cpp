/*
 * Holds the build's settings in one resident state and answers questions about them. The state
 * reads the JSON resource when it is made, and Config::Apply lays further settings over that
 * through the same State::Apply. Keys are found by their path in the groups, hosts and switches by
 * name. Changes stay in memory; a tool that wants them in the resource takes them from
 * LocalSettings. Optional settings can be changed one by one only while the edit mode is on.
 */
#include "sdk/publisher/Config.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"

namespace Ambercrest {
namespace {

struct State : Tracked {
    State() {
        const std::string file = std::string(Config::ConfigAssetName) + ".json";
        if (const auto text = Engine::Assets().ReadFile(file)) Apply(Json::Parse(*text));
    }

    // Hosts and switches are replaced name by name, but not merged any deeper: new
    // "optionalSettings" take the place of the old ones as a whole.
    void Apply(const Json& settings) {
        for (const auto& [name, value] : settings["hosts"].Members())
            Hosts[name] = value;
        for (const auto& [name, value] : settings["local"].Members())
            Local[name] = value;
        // Without this test, settings that bring only hosts would wipe out the keys read from the
        // resource.
        if (!settings.Find("groups")) return;
        Groups.clear();
        for (const Json& group : settings["groups"].Items()) {
            ConfigGroup& added = Groups.emplace_back();
            for (const Json& name : group["path"].Items())
                added.Path.push_back(name.AsString());
            for (const auto& [key, value] : group["items"].Members())
                added.Items.push_back({key, value.AsString()});
        }
    }

    std::vector<ConfigGroup> Groups;
    Json Hosts;
    Json Local;
    bool IsEdited = false;
};

State& GetState() {
    return Engine::Resident<State>();
}
// A game that is running can't change the optional settings of its build.
bool MayEdit() {
    if (!GetState().IsEdited) Console::Error("Attempt to set settings in Play mode!");
    return GetState().IsEdited;
}
const Json& Local(std::string_view name) {
    return std::as_const(GetState().Local)[name];
}

}  // namespace

const ConfigItem* ConfigGroup::FindKey(const std::vector<std::string>& fullPath) const {
    // For a group with the path other, pellix the full path other, pellix, api_key fits, as 3 == 2
    // + 1. An empty full path fails the size test, so front() is never called on it.
    if (fullPath.size() != Path.size() + 1 || fullPath.front().empty()) return nullptr;
    if (!std::equal(Path.begin(), Path.end(), fullPath.begin())) return nullptr;
    const auto item = std::ranges::find(Items, fullPath.back(), &ConfigItem::Key);
    return item != Items.end() ? &*item : nullptr;
}

void Config::Apply(const Json& settings) {
    GetState().Apply(settings);
}

std::optional<std::string> Config::GetKey(const std::vector<std::string>& path) {
    // The first group that has the key wins; one with the same path but without the key doesn't
    // end the search.
    for (const ConfigGroup& group : GetState().Groups) {
        if (const ConfigItem* item = group.FindKey(path)) return item->Value;
    }
    return std::nullopt;
}

std::string Config::Host(std::string_view service) {
    return std::as_const(GetState().Hosts)[service].AsString();
}

bool Config::SandboxMode() {
    return Local("isSandbox").AsBool();
}

void Config::SetSandboxMode(bool sandbox) {
    GetState().Local["isSandbox"] = sandbox;
}

bool Config::IsBlackListed(std::string_view event) {
    const Json::Array& events = Local("blackListedEvents").Items();
    return std::ranges::any_of(events, [&](const Json& entry) { return entry.AsString() == event; });
}

Json Config::GetOptionalSetting(std::string_view id, Json fallback) {
    const Json* setting = Local("optionalSettings").Find(id);
    return setting ? *setting : fallback;
}

void Config::SetEditMode(bool on) {
    GetState().IsEdited = on;
}

bool Config::SetOptionalSetting(std::string_view id, Json value, bool overrideSetting) {
    if (!MayEdit()) return false;
    // An empty id gives npos too, so it is refused like one made of blanks.
    if (id.find_first_not_of(" \t\n") == id.npos) {
        Console::Error("Attempt to set settings with id == 'null' or empty!");
        return false;
    }
    Json& settings = GetState().Local["optionalSettings"];
    if (settings.Find(id) && !overrideSetting) return false;
    settings[id] = std::move(value);
    return true;
}

// True means that editing was allowed, not that there was such a setting.
bool Config::DeleteOptionalSetting(std::string_view id) {
    if (!MayEdit()) return false;
    GetState().Local["optionalSettings"].Remove(id);
    return true;
}

const Json& Config::LocalSettings() {
    return GetState().Local;
}

}  // namespace Ambercrest
