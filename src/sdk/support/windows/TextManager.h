#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "sdk/support/api/EmojiService.h"

namespace KelvorinSDK {

// Writes what people and servers say into the label beside it, whatever it holds: tags are taken literally,
// each emoji becomes a picture, and links can be clicked. A symbol that is no known emoji, nor in the font,
// leaves a blank. If the template enables tags, those that it lists underline what is between them or strike
// it through.
class TextManager : public engine::Component {
public:
    // A part of the text, by its bytes, and what a click on it does. Links are given in their order.
    struct Link {
        size_t begin, end;
        std::function<void()> action;
    };

    void SetText(EmojiService& emojiService, std::string_view text, std::vector<Link> links = {});

    // "_emojiPlace" (its name in error reports), "_linkColor", "_boundsOffset" (how far beside a link a tap
    // counts), "_normalImageSize" and "_bigImageSize" (of emoji among letters, and of one alone; 0: as large
    // as the letters, which make no more room for them), "_isEnableTags", "_underlineTags" and
    // "_lineThroughTags": each opening one with its closing one behind it
    void Bind(engine::Binder& bind) override;
    void OnUpdate() override;
    void OnPointerClick(engine::PointerEvent& event) override;
    bool TakesPointer() const override { return !_links.empty(); }

private:
    struct EmojiPosition {
        size_t position;  // of its blank in the label's text
        std::string emoji;
        engine::Ref<engine::Image> image;
        int requests = 0;
    };
    // Tags of one kind, the engine's own for it, and which one will close the span that is open.
    struct Line {
        std::vector<std::string> tags;
        std::string_view opens, closes;
        std::string_view end = {};
    };
    void Parse(std::string_view text);
    bool HasLetter(char32_t character) const;  // in the label's font
    // How long the tag is that the text begins with; 0: it begins with none.
    size_t ParseTag(std::string_view text);
    const Link* FindLink(engine::Vec2 point) const;
    void AddImage(EmojiPosition& emoji);
    void ShowEmoji(size_t index, const ServerResponse<Picture>& response);
    engine::Label& Label() const;

    engine::Ref<EmojiService> _emojiService;
    std::string _emojiPlace, _linkColor = "#1a6ba8";
    engine::Vec2 _boundsOffset;
    float _normalImageSize = 0, _bigImageSize = 0, _imageSize = 0;  // the last: in this text
    bool _isEnableTags = false;
    Line _underline{{"<u>", "</u>"}, "<u>", "</u>"};
    Line _lineThrough{{"<s>", "</s>"}, "<s>", "</s>"};
    std::string _parsed;
    std::vector<EmojiPosition> _emojis;
    std::vector<Link> _links;  // by the bytes of the label's text
    engine::Vec2 _placedFor;   // the label's size, when the pictures were put in their places
    int _text = 0;  // counts the texts: an answer that was meant for an earlier one comes to nothing
};

}  // namespace KelvorinSDK
