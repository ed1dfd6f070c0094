/*
 * Copies the text and puts *** in place of each value whose name contains a secret word. It scans
 * from colon to colon instead of parsing, so damaged JSON passes through as well. For each colon
 * NameBefore finds the name, IsSecret judges it, and EndOfValue tells where copying goes on.
 */
#include "core/log/HideSecrets.h"

#include <algorithm>
#include <cctype>

namespace game {
namespace {

constexpr std::string_view Words[] = {"token", "password", "secret"};

bool IsSecret(std::string_view name) {
    // Only the letters of the name are lowered, so the entries in Words must be in lower case.
    // "accessToken" matches "token".
    const auto isSame = [](unsigned char a, char b) { return std::tolower(a) == b; };
    return std::ranges::any_of(Words, [&](std::string_view word) {
        return std::search(name.begin(), name.end(), word.begin(), word.end(), isSame) != name.end();
    });
}

// The name before a colon, whether or not the quotes around it are there.
std::string_view NameBefore(std::string_view text, size_t colon) {
    // Backslashes are skipped as well as quotes, so \"token\" inside an escaped text also gives
    // token.
    const size_t last = text.substr(0, colon).find_last_not_of(" \t\r\n\"\\");
    if (last == std::string_view::npos) return {};
    const size_t before = text.substr(0, last + 1).find_last_of(" \t\r\n\"\\{,[:");
    const size_t first = before == std::string_view::npos ? 0 : before + 1;
    return text.substr(first, last + 1 - first);
}

size_t EndOfValue(std::string_view text, size_t start) {
    const std::string_view value = text.substr(start);
    if (value.starts_with("\\\"")) {  // JSON within a text of JSON
        const size_t quote = value.find("\\\"", 2);
        // Without a closing quote everything up to the end counts as the value and is hidden.
        return quote == std::string_view::npos ? text.size() : start + quote + 2;
    }
    size_t end = 0;
    int depth = 0;  // of lists and objects
    for (bool isText = false; end < value.size(); ++end) {
        const char c = value[end];
        if (c == '\\') {
            // Skips the escaped character, so that an escaped quote doesn't end the text.
            ++end;
        } else if (c == '"') {
            isText = !isText;
        } else if (!isText) {
            // Outside quotes and nested lists, one of these ends the value. In "ab,c", the comma
            // is inside quotes and doesn't.
            if (depth == 0 && (c == ',' || c == '}' || c == ']')) break;
            depth += int(c == '[' || c == '{') - int(c == ']' || c == '}');
        }
    }
    // A backslash at the very end moves end one past the text, hence the limit.
    return start + std::min(end, value.size());
}

}  // namespace

std::string HideSecrets(std::string_view json) {
    std::string shown;
    size_t copied = 0;
    for (size_t colon = 0; (colon = json.find(':', colon)) != std::string_view::npos; ++colon) {
        // Colons inside a value that was just hidden are passed over. {"token":"a:b","n":1}
        // becomes {"token":***,"n":1}.
        if (colon < copied || !IsSecret(NameBefore(json, colon))) continue;
        const size_t value = std::min(json.find_first_not_of(" \t\r\n", colon + 1), json.size());
        shown.append(json.substr(copied, value - copied)).append("***");
        copied = EndOfValue(json, value);
    }
    return shown.append(json.substr(copied));
}

}  // namespace game
