/*
 * Keeps one Json tree for the whole process, into which Load merges files and Set writes single
 * values. Both finish with Apply, which copies the build flags from the tree into Defines, so code
 * that reads Defines sees a change only after one of them. Get walks the same tree by a
 * slash-separated path.
 */
#include "core/Settings.h"

#include <stdexcept>

#include "core/device/Defines.h"
#include "engine/base/Files.h"

namespace game {
namespace {

Json values;

// Only two objects are merged member by member; any other pair is replaced whole. Laying
// {"a":{"y":3}} over {"a":{"x":1,"y":2}} keeps x at 1 and sets y to 3.
void Merge(Json& into, const Json& from) {
    for (const auto& [name, value] : from.Members()) {
        if (value.IsObject() && into[name].IsObject()) {
            Merge(into[name], value);
        } else {
            into[name] = value;
        }
    }
}

// Splits "a/b" into "a" and "b".
std::string_view TakeName(std::string_view& path) {
    // "hosts/ping" yields "hosts" and leaves "ping"; the next call yields "ping" and leaves an
    // empty path, which ends the callers' loops.
    const size_t end = path.find('/');
    const std::string_view name = path.substr(0, end);
    path = end == std::string_view::npos ? std::string_view() : path.substr(end + 1);
    return name;
}

}  // namespace

void Settings::Load(const std::string& path) {
    const auto text = ReadFile(path);
    if (!text) throw std::runtime_error("there is no settings file " + path);
    try {
        Merge(values, Json::Parse(*text));
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(path + ": " + error.what());
    }
    Apply();
}

const Json& Settings::Get(std::string_view path) {
    const Json* value = &values;
    while (!path.empty())
        value = &std::as_const(*value)[TakeName(path)];
    return *value;
}

void Settings::Set(std::string_view path, Json value) {
    Json* place = &values;
    while (!path.empty())
        place = &(*place)[TakeName(path)];
    *place = std::move(value);
    Apply();
}

void Settings::Apply() {
    const Json& build = Get("build");
    // The flag's present value is the fallback, so a setting that is absent leaves it unchanged.
    const auto take = [&](std::string_view name, bool& flag) { flag = build[name].AsBool(flag); };
    take("android", Defines::ANDROID);
    take("ios", Defines::IOS);
    take("editor", Defines::ENGINE_EDITOR);
    take("production", Defines::PRODUCTION);
    take("preProduction", Defines::PREDPROD);
    take("sandbox", Defines::SANDBOX);
}

}  // namespace game
