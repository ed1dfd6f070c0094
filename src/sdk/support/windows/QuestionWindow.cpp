/*
 * Builds the page of one answer from copies of prefabs and runs the rating row beneath it.
 * SetQuestion throws the former elements away and adds new ones article by article: texts go
 * through LinkedText::Convert and on to a TextManager, pictures through the map of those at hand.
 * Taps on links and pictures, and the two rating buttons, leave the window as events, except that
 * web addresses are opened here. One flag, _isLikeState, decides what both buttons say and do.
 */
#include "sdk/support/windows/QuestionWindow.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "engine/ui/Layout.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/Localization.h"

namespace KelvorinSDK {

using engine::on;

namespace {

constexpr std::string_view START_TAG = "<a href=\"", END_LINK = "\">", END_TAG = "</a>";

constexpr float MaxImageHeight = 620;

bool IsWebAddress(std::string_view link) {
    const std::string scheme = engine::ToLower(link.substr(0, link.find("://")));
    return scheme == "http" || scheme == "https";
}

}  // namespace

// Cuts one link after another off the front of the source. 'See <a href="q7">this</a>.' gives the
// text "See this." and a link from 4 to 8 with the target "q7": the tag starts at 4, the target at
// 13, its closing mark at 15 and the end tag at 21.
LinkedText LinkedText::Convert(std::string_view source) {
    LinkedText result;
    while (true) {
        const size_t start = source.find(START_TAG);
        const size_t target = start + START_TAG.size();
        // Once a search fails, npos is handed on through label to end, so that one check below
        // covers all three parts. The target computed from a missing start is then never used.
        const size_t label = start == source.npos ? start : source.find(END_LINK, target);
        const size_t end = label == source.npos ? label : source.find(END_TAG, label);
        if (end == source.npos) break;
        result.text += source.substr(0, start);
        Link link{.begin = result.text.size(), .target = std::string(source.substr(target, label - target))};
        result.text += source.substr(label + END_LINK.size(), end - label - END_LINK.size());
        link.end = result.text.size();
        result.links.push_back(std::move(link));
        source.remove_prefix(end + END_TAG.size());
    }
    // What is left after the last whole link, or the entire source when there was none.
    result.text += source;
    return result;
}

void QuestionWindow::Bind(engine::Binder& bind) {
    BaseFaqListWindow::Bind(bind);
    bind("_topicTitle", _topicTitle)("_title", _title)("_rateRoot", _rateRoot)("_rateText", _rateText)(
        "_likeText", _likeText)("_dislikeText", _dislikeText)("_likeQuestionButton", _likeQuestionButton)(
        "_dislikeQuestionButton", _dislikeQuestionButton)("_textPrefab", _textPrefab)(
        "_imagePrefab", _imagePrefab)("_imagesScrollPrefab", _imagesScrollPrefab);
    bind.Optional("_rateAnimation", _rateAnimation);
}

void QuestionWindow::OnCreate() {
    BaseFaqListWindow::OnCreate();
    _likeQuestionButton->CLICK.Add(on<&QuestionWindow::LikeClick>(this));
    _dislikeQuestionButton->CLICK.Add(on<&QuestionWindow::DislickeClick>(this));
}

void QuestionWindow::Open() {
    BaseFaqListWindow::Open();
    SwitchLikeState(true);
    ScrollToTop();
}

void QuestionWindow::SetQuestion(EmojiService& emojiService, const Question& question,
                                 const PictureMap& images) {
    _topicTitle->SetText(question.TopicTitle);
    _title->SetText(question.title);
    _rateRoot->SetActive(!question.IsHelpful);
    // The list is emptied as the old elements are taken out of it, so AddElement starts with a
    // list that holds only this question's elements.
    for (const auto& element : std::exchange(_articlesElements, {}))
        element->Destroy();
    for (const Article& article : question.article)
        AddArticle(emojiService, article, images);
    // The copies were added to their prefabs' parents after the row was there, so it has to be
    // moved behind them again.
    _rateRoot->SetAsLastSibling();
}

void QuestionWindow::AddArticle(EmojiService& emojiService, const Article& article,
                                const PictureMap& images) {
    switch (article.type) {
        case ArticleType::Text:
            AddText(emojiService, article.text);
            break;
        // Titles inside an article are passed over; the heading comes from question.title.
        case ArticleType::Title:
            break;
        case ArticleType::Image:
            AddImages(article.images, images);
            break;
        case ArticleType::List:
            for (size_t i = 0; i < article.list.size(); ++i) {
                const std::string mark =
                    article.listType == ListType::Number ? engine::Format("{0}. ", i + 1) : "- ";
                AddText(emojiService, mark + article.list[i]);
            }
            break;
    }
}

engine::SceneObject& QuestionWindow::AddElement(engine::SceneObject& prefab) {
    engine::SceneObject& element = engine::Template::Copy(prefab, prefab.Parent());
    element.SetActive(true);
    return *_articlesElements.emplace_back(&element);
}

// The offsets in the links count the bytes of linked.text, the very text that is passed along with
// them. Each action keeps its own copy of the target, since linked is gone when the player taps.
void QuestionWindow::AddText(EmojiService& emojiService, std::string text) {
    LinkedText linked = LinkedText::Convert(text);
    std::vector<TextManager::Link> links;
    for (const auto& [begin, end, target] : linked.links) {
        links.push_back({begin, end, [this, target] {
                             if (IsWebAddress(target)) {
                                 engine::Engine::Device().OpenAddress(target);
                             } else {
                                 LinkClickEvent.Invoke(target);
                             }
                         }});
    }
    AddElement(_textPrefab->Object())
        .Get<TextManager>()
        ->SetText(emojiService, linked.text, std::move(links));
}

void QuestionWindow::AddImages(const std::vector<std::string>& addresses, const PictureMap& images) {
    Sprites sprites;
    for (const std::string& address : addresses) {
        const auto found = images.find(address);
        // A picture that is not in the map is left out; if none is found, the article adds no
        // element at all.
        if (found != images.end()) sprites.push_back(std::make_shared<engine::Sprite>(found->second));
    }
    if (sprites.empty()) return;
    engine::SceneObject& element =
        AddElement(sprites.size() == 1 ? *_imagePrefab : _imagesScrollPrefab->Object());
    // As high as the first picture is at the full width, if the screen has room for it.
    const engine::Vec2 size = sprites[0]->Size();
    // At a width of 1000, a picture of 800 by 400 gets a height of 500; one of 800 by 600 would
    // need 750 and is held to 620.
    const float width = _title->Object().Rectangle()->Size().X;
    const engine::Ref<ImagesScrollHelper> strip = element.Get<ImagesScrollHelper>();
    if (!strip || strip->TakesPictureShape()) {
        element.Get<engine::LayoutElement>()->SetPreferredSize(
            {-1, std::min(width * size.Y / size.X, MaxImageHeight)});
    }
    if (strip) {
        strip->SetData(sprites);
    } else {
        element.Get<engine::Image>()->SetSprite(sprites[0]);
    }
    // The page is asked for at the tap, not now, so the viewer opens at the picture the player has
    // scrolled to. A single picture has no strip and is page 0.
    element.Get<TapTarget>()->OnTap = [this, sprites, strip] {
        OpenImageEvent.Invoke(sprites, strip ? strip->Page() : 0);
    };
}

// The animation plays only if the state really changes, so Open, which sets the first state each
// time, starts none on a window that is already in it. The labels are written either way.
void QuestionWindow::SwitchLikeState(bool isLike) {
    if (std::exchange(_isLikeState, isLike) != isLike && _rateAnimation)
        _rateAnimation->Play(isLike ? "ShowLike" : "ShowDislike");
    const auto write = [&](engine::Label& label, std::string_view like, std::string_view dislike) {
        label.SetText(Localization::GetText(isLike ? like : dislike, SupportConstants::SUPPORT_SHEET));
    };
    write(*_rateText, "Support.WasHelpful", "Support.NotHelpful");
    write(*_likeText, "Support.Yes", "Support.AskQuestion");
    write(*_dislikeText, "Support.No", "Support.NoThanks");
}

// In the first state this is "yes": the row goes and the answer is reported as helpful. In the
// second it asks for a new ticket and leaves the row as it is.
void QuestionWindow::LikeClick() {
    if (_isLikeState) {
        _rateRoot->SetActive(false);
        EvaluateQuestionEvent.Invoke(true);
    } else {
        CreateNewTicketEvent.Invoke();
    }
}

// The first press reports the answer as not helpful and brings the second state. Pressing again,
// now "no, thanks", goes back to the first and reports nothing.
void QuestionWindow::DislickeClick() {
    SwitchLikeState(!_isLikeState);
    if (!_isLikeState) EvaluateQuestionEvent.Invoke(false);
}

}  // namespace KelvorinSDK
