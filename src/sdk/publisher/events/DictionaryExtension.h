#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Json.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// A text as it is, anything else in JSON.
std::string TextOf(const Json& value);

// What trackers need for maps of properties, which are JSON objects.
struct DictionaryExtension {
    // All members; of those that several have, the first counts.
    static Json Merge(const Json& source, std::initializer_list<Json> others);
    // The same members with texts for values; a missing value stays missing.
    static Json ToStringVals(const Json& source);
    // Nothing when there is no such member.
    static std::optional<std::string> TryGetString(const Json& source, std::string_view key);
};

}  // namespace Ambercrest
