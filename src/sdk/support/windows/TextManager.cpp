/*
 * Rewrites a plain text into the label's markup and lays pictures of emoji over the blanks left
 * for them. SetText runs Parse, which fills _parsed, notes where each emoji sits and moves the
 * links from bytes of the given text to bytes of the label's; then it gives the label its text and
 * asks the service for the pictures. OnUpdate places them once the layout has a size, and a click
 * looks for the link nearest to it. Answers carry the value of _text they were asked under and are
 * dropped when it has moved on.
 */
#include "sdk/support/windows/TextManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/input/PointerEvent.h"
#include "engine/render/Font.h"
#include "engine/render/FontFace.h"
#include "engine/scene/Binder.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/UiRect.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/SupportEvents.h"
#include "sdk/support/lib/KelvorinDebug.h"

namespace KelvorinSDK {

using engine::Rect;
using engine::Vec2;

namespace {

constexpr std::string_view EMOJI_SPACE = "\u2001";  // as wide as the letters are high
constexpr std::string_view Joiner = "\u2060";       // invisible; keeps a tag from being read as one
constexpr char32_t Selector = 0xFE0F;
constexpr int MAX_REQUEST_COUNT = 5;

}  // namespace

void TextManager::Bind(engine::Binder& bind) {
    bind.Needs<engine::Label>();
    bind("_emojiPlace", _emojiPlace)("_linkColor", _linkColor)("_boundsOffset", _boundsOffset);
    bind("_normalImageSize", _normalImageSize)("_bigImageSize", _bigImageSize);
    bind("_isEnableTags", _isEnableTags);
    bind("_underlineTags", _underline.tags)("_lineThroughTags", _lineThrough.tags);
}

engine::Label& TextManager::Label() const {
    return *Object().Get<engine::Label>();
}

void TextManager::SetText(EmojiService& emojiService, std::string_view text, std::vector<Link> links) {
    ++_text;
    _emojiService = &emojiService;
    _links = std::move(links);
    // Even if the new text leaves the label's size as it was, OnUpdate then places the pictures
    // anew.
    _placedFor = {};
    for (const EmojiPosition& emoji : std::exchange(_emojis, {})) {
        if (emoji.image) emoji.image->Object().Destroy();
    }
    Parse(text);
    Label().SetText(_parsed);
    // Only now that Parse has added the last emoji do the entries stay where they are; AddImage
    // takes their index from their address.
    for (EmojiPosition& emoji : _emojis)
        AddImage(emoji);
    // With neither pictures to place nor links to click, the component has nothing to do until the
    // next text.
    SetEnabled(!_emojis.empty() || !_links.empty());
}

void TextManager::Parse(std::string_view text) {
    _parsed.clear();
    _underline.end = _lineThrough.end = {};
    bool isOnlyEmoji = true;
    auto link = _links.begin();
    bool isInLink = false;
    // The extra round at at == text.size() closes a link that reaches to the end of the text.
    for (size_t at = 0; at <= text.size();) {
        // A link is closed before the next is opened, so that two that touch do not mix. The
        // comparisons use >= because a tag or an emoji may carry at past the border in one step.
        if (isInLink && at >= link->end) {
            link->end = _parsed.size();
            _parsed += "</color>";
            isInLink = false;
            ++link;
        }
        if (link != _links.end() && !isInLink && at >= link->begin) {
            _parsed += "<color=" + _linkColor + ">";
            // Taken after the colour tag is written, so the link covers its letters and not the
            // markup.
            link->begin = _parsed.size();
            isInLink = true;
        }
        if (at == text.size()) break;

        if (const size_t tag = ParseTag(text.substr(at))) {
            isOnlyEmoji = false;
            at += tag;
            continue;
        }
        const size_t start = at;
        const char32_t character = engine::NextCharacter(text, at);
        // It shows nothing by itself, so it is dropped without ending isOnlyEmoji: an emoji
        // followed by it still counts as alone.
        if (character == Selector) continue;
        const bool isSymbol = character > 0xFFFF || engine::IsOtherSymbol(character);
        const auto emoji = isSymbol ? _emojiService->FindEmoji(text.substr(start)) : std::nullopt;
        if (emoji) {
            _emojis.push_back({.position = _parsed.size(), .emoji = std::string(emoji->name)});
            // An emoji may consist of several characters; all of them are skipped and one blank
            // stands for them.
            at = start + emoji->length;
        }
        if (emoji || (isSymbol && !HasLetter(character))) {
            _parsed += EMOJI_SPACE;
        } else {
            isOnlyEmoji = false;
            _parsed += text.substr(start, at - start);
            // "<b>" typed by a player becomes "<", the joiner and "b>", which the label shows as
            // letters.
            if (character == '<') _parsed += Joiner;
        }
    }
    _imageSize = _normalImageSize;
    // An emoji that is the whole text is drawn large.
    if (isOnlyEmoji && _emojis.size() == 1) {
        _imageSize = _bigImageSize;
        constexpr std::string_view Large = "<size=200%>";
        _parsed.insert(0, Large);
        // The inserted tag is 11 bytes long, so an emoji whose blank was at 0 now has it at 11.
        _emojis[0].position += Large.size();
    }
}

bool TextManager::HasLetter(char32_t character) const {
    // A face may be offered that lacks the character too, so it is asked once more.
    const engine::FontFace* face = Label().Style().Font->FaceFor({&character, 1}, false);
    return face && face->Has(character);
}

// Swallows the tag and returns its length, whether or not it had an effect. A second opening tag
// inside an open span, and a closing one that does not belong to the open span, write nothing.
size_t TextManager::ParseTag(std::string_view text) {
    if (!_isEnableTags) return 0;
    for (Line* line : {&_underline, &_lineThrough}) {
        // Tags go in pairs; an odd one at the end of the list is ignored.
        for (size_t i = 0; i + 1 < line->tags.size(); i += 2) {
            const std::string &open = line->tags[i], &close = line->tags[i + 1];
            if (text.starts_with(open)) {
                // A tag that is never closed does nothing.
                if (line->end.empty() && text.find(close) != text.npos) {
                    // This is a view into line->tags, so that list must not change while a text is
                    // being parsed. Parse resets it at the start.
                    line->end = close;
                    _parsed += line->opens;
                }
                return open.size();
            }
            if (text.starts_with(close)) {
                if (line->end == close) {
                    line->end = {};
                    _parsed += line->closes;
                }
                return close.size();
            }
        }
    }
    return 0;
}

void TextManager::AddImage(EmojiPosition& emoji) {
    engine::SceneObject& object = Object().AddChild("RawImage_" + std::to_string(&emoji - _emojis.data()));
    emoji.image = &object.Add<engine::Image>();
    emoji.image->SetSprite(nullptr);
    // A tap on the picture is left to the label, where the emoji may be part of a link.
    emoji.image->TakesTouches = false;
    const size_t index = size_t(&emoji - _emojis.data());
    _emojiService->LoadEmojiTexture(emoji.emoji)
        .Done(engine::whileAlive(this, [this, index, text = _text](const ServerResponse<Picture>& response) {
            // The text is compared before the index is used, as a later text may have fewer emoji.
            if (text == _text) ShowEmoji(index, response);
        }));
}

// Takes every answer, first or repeated. requests counts the failures: the first is reported and
// retried with a delay of 0, the next three with a delay of 1, and the fifth ends it, so one emoji
// is asked for five times at most and leaves its blank.
void TextManager::ShowEmoji(size_t index, const ServerResponse<Picture>& response) {
    EmojiPosition& emoji = _emojis[index];
    if (response.data) {
        emoji.image->SetSprite(std::make_shared<engine::Sprite>(*response.data));
        return;
    }
    if (emoji.requests == 0) {
        const std::string url = _emojiService ? _emojiService->UrlOf(emoji.emoji) : "";
        KelvorinDebug::LogError(SupportConstants::LOG_TYPE,
                                engine::Format("Emoji didn`t load! Place: {0}, Url {1}, ServerError: {2}",
                                               _emojiPlace, url, response.httpStatusCode));
        SupportEvents::SupportErrorEvent().Invoke("SupportError",
                                                  {{"Type", "Emoji"}, {"Place", _emojiPlace}, {"Url", url}},
                                                  {{"ServerError", response.httpStatusCode}});
    }
    if (++emoji.requests >= MAX_REQUEST_COUNT) return;
    const auto retry = [this, index, text = _text] {
        // If the label is inactive at this moment the chain ends, and only another SetText starts
        // loading again.
        if (text != _text || !IsActive() || !_emojiService) return;
        _emojiService->ReloadEmojiTexture(_emojis[index].emoji)
            .Done(engine::whileAlive(this, [=, this](const ServerResponse<Picture>& answer) {
                if (text == _text) ShowEmoji(index, answer);
            }));
    };
    engine::Engine::Tweens().Delay(this, emoji.requests == 1 ? 0 : 1, retry);
}

// The pictures follow the layout, which is known once the label has its size.
void TextManager::OnUpdate() {
    const Vec2 size = Object().Rectangle()->Size();
    if (size == _placedFor) return;
    _placedFor = size;
    const engine::TextLayout& layout = Label().Layout();
    for (const EmojiPosition& emoji : _emojis) {
        const Rect place = layout.Characters()[layout.IndexOf(emoji.position)].Area;
        engine::UiRect& rect = *emoji.image->Object().Rectangle();
        // Without a size from the template the picture is as wide as its blank.
        const float side = _imageSize > 0 ? _imageSize : place.Width;
        rect.SetSize({side, side});
        emoji.image->Object().SetLocalPosition({place.Center().X, place.Center().Y, 0});
    }
}

// The nearest one within reach.
const TextManager::Link* TextManager::FindLink(Vec2 point) const {
    const engine::TextLayout& layout = Label().Layout();
    const Link* found = nullptr;
    float nearest = 0;
    for (const Link& link : _links) {
        for (size_t letter = layout.IndexOf(link.begin); letter < layout.IndexOf(link.end); ++letter) {
            const Rect& area = layout.Characters()[letter].Area;
            // How far the point lies outside the letter on each axis, 0 if it is within. For a
            // letter from 10 to 20 and a point at 23 that is 3, which counts if _boundsOffset.X is
            // 3 or more.
            const Vec2 beside{std::max({area.X - point.X, point.X - area.Right(), 0.f}),
                              std::max({area.Y - point.Y, point.Y - area.Top(), 0.f})};
            if (beside.X > _boundsOffset.X || beside.Y > _boundsOffset.Y) continue;
            // At equal distance the letter that was found first stays.
            if (found && beside.Length() >= nearest) continue;
            found = &link;
            nearest = beside.Length();
        }
    }
    return found;
}

void TextManager::OnPointerClick(engine::PointerEvent& event) {
    const Link* link = FindLink(Object().Rectangle()->FromScreen(event.Position));
    if (!link) return;
    const auto action = link->action;  // it may give this label another text
    action();
}

}  // namespace KelvorinSDK
