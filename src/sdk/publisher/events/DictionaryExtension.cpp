/*
 * Merges JSON objects and turns their values into texts, working on copies so that the source
 * stays as it was.
 */
#include "sdk/publisher/events/DictionaryExtension.h"

namespace Ambercrest {

std::string TextOf(const Json& value) {
    return value.IsString() ? value.AsString() : value.Write();
}

Json DictionaryExtension::Merge(const Json& source, std::initializer_list<Json> others) {
    Json merged = source.IsObject() ? source : Json(Json::Object());
    for (const Json& other : others) {
        for (const auto& [key, value] : other.Members())
            if (!merged.Find(key)) merged[key] = value;
    }
    return merged;
}

Json DictionaryExtension::ToStringVals(const Json& source) {
    Json texts = source;
    for (auto& [key, value] : texts.Members())
        if (!value.IsNull()) value = TextOf(value);
    return texts;
}

std::optional<std::string> DictionaryExtension::TryGetString(const Json& source, std::string_view key) {
    const Json* value = source.Find(key);
    return value ? std::optional(TextOf(*value)) : std::nullopt;
}

}  // namespace Ambercrest
