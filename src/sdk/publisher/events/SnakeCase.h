#pragma once

#include <string>
#include <string_view>

#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// "user_total_spend" for "UserTotalSpend". Each capital gets a line of its own: "a_b_c" for "ABC".
std::string ToSnakeCase(std::string_view text);

// For names that people have written: "xml_parser" for "XMLParser", "some_name" for "Some-Name".
std::string ToSnakeCaseName(std::string_view name);

}  // namespace Ambercrest
