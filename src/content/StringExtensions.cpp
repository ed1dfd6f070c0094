/*
 * Turns keys into texts through Localization, shortens large numbers, and cuts the last part from
 * dotted names.
 */
#include "content/StringExtensions.h"

#include "content/Localization.h"
#include "core/records/Define.h"

namespace game {

namespace {

const Records<LocalesCategory> records;

constexpr int Thousand = 1'000;
constexpr int Million = 1'000'000;

}  // namespace

std::string StringExtensions::Localize(std::string_view key, LocalesCategory category) {
    if (key.empty()) return {};
    std::string term(key);
    if (category != LocalesCategory::Default) {
        term = std::string(NameOf(category)) + "/" + term;
    }
    const std::string* text = Localization::Find(term);
    // An empty text counts as missing. The fallback is the bare key: without a text for
    // "UI/BTN_OK" the result is "BTN_OK".
    return text && !text->empty() ? *text : std::string(key);
}

std::string StringExtensions::FormatCountString(int count) {
    // The largest unit is tested first. Division cuts off the rest: 1999999 gives "1 M". Negative
    // numbers pass both tests and are written out.
    if (count >= Million) return std::to_string(count / Million) + " M";
    if (count >= 100 * Thousand) return std::to_string(count / Thousand) + " K";
    return std::to_string(count);
}

std::string StringExtensions::FormatCountStringFromThousand(int count) {
    if (count >= Million) return std::to_string(count / Million) + "M";
    // Begins at a thousand, not a hundred thousand, and has no space: 1999 gives "1K".
    if (count >= Thousand) return std::to_string(count / Thousand) + "K";
    return std::to_string(count);
}

std::string StringExtensions::GetAnalyticsLastNameFromDot(std::string_view value) {
    // Without a point, rfind gives npos, and npos + 1 wraps to 0, so the whole value is taken.
    // "a." gives an empty name, hence the check below.
    std::string name(value.substr(value.rfind('.') + 1));
    if (!name.empty() && name[0] >= 'a' && name[0] <= 'z') name[0] += 'A' - 'a';
    return name;
}

}  // namespace game
