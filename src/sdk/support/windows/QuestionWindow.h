#pragma once

#include <map>
#include <string>

#include "sdk/support/api/SupportRecords.h"
#include "sdk/support/windows/BaseFaqListWindow.h"
#include "sdk/support/windows/ImagesScrollHelper.h"
#include "sdk/support/windows/TapTarget.h"
#include "sdk/support/windows/TextManager.h"

namespace KelvorinSDK {

// Pictures by their addresses.
using PictureMap = std::map<std::string, Picture>;

// One question with its answer. Below it the player says whether that was of help; to whom it was not, it
// offers to write to the support.
class QuestionWindow : public BaseFaqListWindow {
public:
    engine::Event<bool> EvaluateQuestionEvent;
    engine::Event<const std::string&> LinkClickEvent;   // to another question, by its id
    engine::Event<const Sprites&, int> OpenImageEvent;  // and which of them was in sight
    engine::Event<> CreateNewTicketEvent;

    void Open() override;
    void SetQuestion(EmojiService& emojiService, const Question& question, const PictureMap& images);

    // "_rateAnimation": an animator whose clips "ShowLike" and "ShowDislike" play when the question below the
    // answer changes
    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    void AddArticle(EmojiService& emojiService, const Article& article, const PictureMap& images);
    void AddText(EmojiService& emojiService, std::string text);
    void AddImages(const std::vector<std::string>& addresses, const PictureMap& images);
    engine::SceneObject& AddElement(engine::SceneObject& prefab);
    void LikeClick();
    void DislickeClick();
    void SwitchLikeState(bool isLike);

    engine::Ref<engine::Label> _topicTitle, _title, _rateText, _likeText, _dislikeText;
    engine::Ref<engine::SceneObject> _rateRoot, _imagePrefab;
    engine::Ref<engine::Button> _likeQuestionButton, _dislikeQuestionButton;
    engine::Ref<TextManager> _textPrefab;
    engine::Ref<ImagesScrollHelper> _imagesScrollPrefab;
    engine::Ref<engine::Animator> _rateAnimation;

    std::vector<engine::Ref<engine::SceneObject>> _articlesElements;
    bool _isLikeState = true;
};

// A text without its markup, and the parts of it that lead somewhere.
struct LinkedText {
    struct Link {
        size_t begin, end;  // by the bytes of the text
        std::string target;
    };
    std::string text;
    std::vector<Link> links;

    // Understands <a href="...">...</a>. What is not well formed stays as it is.
    static LinkedText Convert(std::string_view source);
};

}  // namespace KelvorinSDK
