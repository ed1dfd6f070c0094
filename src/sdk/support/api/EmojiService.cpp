/*
 * Finds emoji at the start of a text and gets their pictures from the PictureStore. The
 * constructor reads the platform's list of hexadecimal names and maps the UTF-8 bytes of each
 * emoji to its name, noting the greatest length. FindEmoji searches that map within this length,
 * and the name it returns is what the loading methods expect.
 */
#include "sdk/support/api/EmojiService.h"

#include <algorithm>
#include <charconv>
#include <vector>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/KelvorinDebug.h"

namespace KelvorinSDK {

namespace {

constexpr std::string_view Selector = "\uFE0F";  // "as a picture"; people's texts often lack it

}  // namespace

std::string EmojiService::GetConvertedString(std::string_view name) {
    std::string emoji;
    while (!name.empty()) {
        const std::string_view part = name.substr(0, name.find('-'));
        uint32_t character = 0;
        std::from_chars(part.data(), part.data() + part.size(), character, 16);
        engine::AppendCharacter(emoji, character);
        // The last part has no dash behind it, so the step is limited to what is left.
        name.remove_prefix(std::min(part.size() + 1, name.size()));
    }
    return emoji;
}

EmojiService::EmojiService(PictureStore& pictures) : _pictures(pictures) {
    // Any platform other than Android gets the iOS set.
    const bool isAndroid = engine::Engine::Device().Platform == "Android";
    const std::string path =
        std::string("Settings/Emoji/") + (isAndroid ? "AndroidSet" : "IOSSet") + "/InfoList.txt";
    // Without the list the map stays empty, and FindEmoji finds nothing.
    const std::string list = engine::Engine::Assets().ReadFile(path).value_or("");
    for (std::string_view rest = list; !rest.empty();) {
        const std::string_view name = rest.substr(0, rest.find('\n'));
        // A line of at most one byte, such as an empty one, ends the list; nothing after it is
        // read.
        if (name.size() <= 1) break;
        std::string emoji = GetConvertedString(name);
        _longest = std::max(_longest, emoji.size());
        _emojiCollection.emplace(std::move(emoji), name);
        rest.remove_prefix(std::min(name.size() + 1, rest.size()));
    }
}

std::optional<EmojiService::Emoji> EmojiService::FindEmoji(std::string_view text) const {
    std::vector<size_t> ends;
    // Collects the byte offsets at which characters end, so that a candidate never stops inside
    // one. Long texts are not read beyond the longest known emoji.
    for (size_t at = 0; at < std::min(text.size(), _longest);) {
        engine::NextCharacter(text, at);
        ends.push_back(at);
    }
    // Goes from long to short: a text that starts with 1f468-200d-1f469 must give this one, if it
    // is listed, and not the plain 1f468.
    for (; !ends.empty(); ends.pop_back()) {
        std::string candidate(text.substr(0, ends.back()));
        auto found = _emojiCollection.find(candidate);
        if (found == _emojiCollection.end()) found = _emojiCollection.find(candidate.append(Selector));
        // The length is measured in the text, without the selector that was added for the search.
        // A bare U+2764 listed as 2764-fe0f gives 3 bytes, not 6. The name is a view into the map
        // and lasts as long as the service.
        if (found != _emojiCollection.end()) return Emoji{found->second, ends.back()};
    }
    return {};
}

Promise<ServerResponse<Picture>> EmojiService::LoadEmojiTexture(std::string_view name) {
    const std::string url = UrlOf(name);
    KelvorinDebug::LogDebug(SupportConstants::LOG_TYPE, "LoadEmojiTexture url: " + url);
    return _pictures.Load(url);
}

}  // namespace KelvorinSDK
