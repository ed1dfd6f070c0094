#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "sdk/support/api/PictureStore.h"

namespace KelvorinSDK {

// Knows the emoji and where their pictures are.
class EmojiService : public engine::Tracked {
public:
    explicit EmojiService(PictureStore& pictures);

    // The name of the emoji with which the text begins, and its length in bytes; nothing when there is none.
    struct Emoji {
        std::string_view name;
        size_t length = 0;
    };
    std::optional<Emoji> FindEmoji(std::string_view text) const;

    std::string UrlOf(std::string_view name) const { return _pictures.Server().EmojiUrl(name); }
    Promise<ServerResponse<Picture>> LoadEmojiTexture(std::string_view name);
    Promise<ServerResponse<Picture>> ReloadEmojiTexture(std::string_view name) {
        return _pictures.Reload(UrlOf(name));
    }

    // The emoji of a name, which is its characters in hexadecimal: "1f468-200d-1f469".
    static std::string GetConvertedString(std::string_view name);

private:
    PictureStore& _pictures;
    std::unordered_map<std::string, std::string> _emojiCollection;  // names by emoji
    size_t _longest = 0;
};

}  // namespace KelvorinSDK
