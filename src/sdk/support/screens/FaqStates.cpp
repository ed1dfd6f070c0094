/*
 * Runs the screens for the common questions, from the first request to a single answer.
 * FaqLoadingScreenState asks the server for the state of the questions, takes them from the cache
 * or downloads them, and hands them to the controller. The list, topic and question screens read
 * them from there and build their windows, while BaseFaqState::Open wires up what they share. Each
 * step forward passes shared_from_this() as the way back, which keeps the earlier screen alive.
 * Pictures are collected before a question is shown.
 */
#include "sdk/support/screens/FaqStates.h"

#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/api/CacheUtility.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/lib/Localization.h"
#include "sdk/support/screens/SupportOverlayController.h"
#include "sdk/support/windows/NoticeWindows.h"

namespace KelvorinSDK {

using engine::on;
using Names = SupportViewNames;

namespace {

std::string GetText(std::string_view key) {
    return Localization::GetText(key, SupportConstants::SUPPORT_SHEET);
}

// A picture that the device keeps; null when it has none that can be read.
Picture FindKeptPicture(const std::string& url) {
    // Both a missing and an unreadable picture give null, which puts the url on the caller's list
    // of pictures to load.
    try {
        if (const auto bytes = CacheUtility::LoadPicture(url)) return engine::Texture::ReadLater(*bytes, url);
    } catch (const std::exception&) {
        // It is fetched again.
    }
    return nullptr;
}

}  // namespace

// --- loading ---

void FaqLoadingScreenState::OnEnterState() {
    DoWithLoadingScreen(Names::START_LOADING_SCREEN, [this] {
        // Kept for the whole loading, so that the version check, the cached questions and the
        // later save refer to the same language.
        _language = Localization::GetLanguage();
        Controller().Server().Init().Send().Done(
            WhileHere([this](const ServerResponse<Faq>& response) { OnInit(response); }));
    });
}

void FaqLoadingScreenState::OnInit(const ServerResponse<Faq>& response) {
    // GoToForm is handed over as the way on for a response that is not valid; nothing below runs
    // then.
    if (!Controller().IsResponseValid(response, on<&FaqLoadingScreenState::GoToForm>(this))) return;
    const FaqAddress& address = response.data->faq;
    // Without a version or an address there is nothing to load. The overlay closes once the player
    // has dismissed the notification.
    if (!address.modified || address.url.empty()) {
        Controller().OpenNotificationWindow(0, "", on<&SupportOverlayController::Close>(&Controller()));
        return;
    }
    // Set before any further screen opens: the header shows this number, and the ways to tickets
    // branch on it.
    Controller().TicketsCount = response.data->tickets;
    Controller().Service().SetUnreadMessages(response.data->messagesUnread);
    // The kept questions do if they are at least as new as the server's. With modified = 12, a
    // kept version 12 is shown and 11 is loaded anew. Without the response's cache flag the
    // device's copy is neither read nor, later in Load, written.
    if (response.data->cache && CacheUtility::FaqVersion(_language) >= *address.modified) {
        // The version can be known while the data can't be read. The code then falls through to
        // Load instead of showing an empty list.
        if (auto topics = CacheUtility::LoadFaq(_language)) return Show(std::move(*topics));
        KelvorinDebug::LogWarning(SupportConstants::LOG_TYPE, "Error: faq data is null! Try load faq.");
    }
    Load(address, response.data->cache);
}

void FaqLoadingScreenState::Load(const FaqAddress& address, bool isNeedCache) {
    // The version is copied into the callback because `address` refers into the response of Init,
    // which may be gone when the questions arrive.
    const auto take = [this, isNeedCache,
                       version = *address.modified](const ServerResponse<std::vector<Topic>>& faq) {
        if (!Controller().IsResponseValid(faq, on<&FaqLoadingScreenState::GoToForm>(this))) return;
        // Saves the bytes as they came, together with the version that OnInit compares at the next
        // start.
        if (isNeedCache) CacheUtility::SaveFaq(_language, faq.byteData, version);
        Show(*faq.data);
    };
    Controller().Server().LoadFaq(address.url).Send().Done(WhileHere(take));
}

void FaqLoadingScreenState::Show(std::vector<Topic> topics) {
    Controller().SetTopics(std::move(topics));
    // No previous state is passed, so the way back from the list does not lead to this loading
    // screen.
    Controller().Transition(std::make_shared<FaqListState>());
}

// --- what all have ---

void BaseFaqState::Open(FaqHeaderWindow& header, BaseFaqListWindow& window, const std::string& title,
                        const std::string& categoryTitle) {
    // Until this is set, OnBackButtonClick and OnScrollChange find no header and do without one.
    _header = &header;
    Subscribe(header.SearcherTextChangeEvent, on<&BaseFaqListWindow::SearchText>(&window));
    Subscribe(header.TicketsClickEvent, on<&BaseFaqState::OnTicketsClick>(this));
    Subscribe(window.SearchElementSelectEvent, on<&BaseFaqState::OnQuestionSelected>(this));
    Subscribe(window.AskQuestionEvent, on<&BaseFaqState::OnAskQuestion>(this));
    header.SetData(title, categoryTitle, Controller().TicketsCount);
    header.Open();
    // Comes after SetData and Open, so that the height is read from the filled and opened header.
    SetHeaderHeight(header.Height());
    // The search covers the questions of all topics, also on a screen that lists just one topic.
    window.SetQuestionIds(Controller().QuestionIds());
    window.Open();
}

// While the player searches, the way back leads out of the search.
void BaseFaqState::OnBackButtonClick() {
    // A true result from ClearSearch uses up the click; the next one, with no search left, leaves
    // the screen.
    if (!_header || !_header->ClearSearch()) BaseViewState::OnBackButtonClick();
}

void BaseFaqState::OnScrollChange(bool isScrollState) {
    if (!_header) return;
    _header->SwitchAnimationState(isScrollState);
    // The canvas follows the header's new height over 0.2 seconds instead of jumping.
    SetHeaderHeight(_header->Height(), 0.2f);
}

void BaseFaqState::OnTicketsClick() {
    TransitionToListWithConfirm(shared_from_this(), Names::LOADING_SCREEN);
}

void BaseFaqState::OnAskQuestion() {
    TransitionToFormWithConfirm(shared_from_this(), FaqId());
}

void BaseFaqState::OnQuestionSelected(const std::string& id) {
    const Question* question = Controller().FindQuestion(id);
    // Questions without articles are refused here, before pictures are loaded or a transition
    // starts.
    if (!question || question->article.empty()) {
        engine::Console::Error("The question does not contain articles!");
        return;
    }
    // Shared, because the callbacks below fill it after this method has returned.
    const auto images = std::make_shared<PictureMap>();
    std::vector<std::string> missing;
    for (const Article& article : question->article) {
        if (article.type != ArticleType::Image) continue;
        for (const std::string& url : article.images) {
            // Takes each url once, however often the articles name it. For a, a, b with b on the
            // device, `missing` becomes {a} and `images` holds b.
            if (url.empty() || images->contains(url) || engine::Contains(missing, url)) continue;
            if (Picture kept = FindKeptPicture(url)) {
                images->emplace(url, std::move(kept));
            } else {
                missing.push_back(url);
            }
        }
    }
    const auto show = [this, id, images] {
        // QuestionState takes the map by value and so has its own copy, independent of the
        // callbacks that share this one.
        Controller().Transition(std::make_shared<QuestionState>(shared_from_this(), id, *images));
    };
    // With everything on the device the question opens without a loading screen.
    if (missing.empty()) return show();

    DoWithLoadingScreen(Names::LOADING_SCREEN, [this, images, missing, show] {
        std::vector<Promise<>> loaded;
        for (const std::string& url : missing) {
            const auto request = Controller().Server().LoadImage(url).Send();
            // Captures the map and the url but not this screen, so a picture that arrives after
            // the screen was left is still saved for next time.
            request.Done([images, url](const ServerResponse<Picture>& response) {
                if (!response.data) return;  // the question is shown without it
                images->emplace(url, *response.data);
                CacheUtility::SavePicture(url, response.byteData);
            });
            loaded.push_back(request);
        }
        // The question waits for the whole group, so one slow picture holds it back. WhileWaiting
        // ties `show` to the waiting screen.
        WhenAll(loaded).Done(WhileWaiting(show));
    });
}

// --- the screens ---

void FaqListState::OnEnterState() {
    auto& header = Take<FaqHeaderWindow>(Names::FAQ_HEADER);
    auto& window = Take<FaqListWindow>(Names::FAQ_LIST);
    Subscribe(window.ElementSelectEvent, on<&FaqListState::OnTopicSelected>(this));
    Subscribe(window.ScrollChangeStateEvent, on<&FaqListState::OnScrollChange>(this));
    std::vector<SupportButtonData> buttons;
    for (const Topic& topic : Controller().Topics()) {
        // The id is the topic's index in Topics(), taken before the button is added: the first
        // gets "0", the third "2". OnTopicSelected turns it back into an index, so the order here
        // must match Topics().
        SupportButtonData& button = buttons.emplace_back(std::to_string(buttons.size()), topic.title);
        for (const Question& question : topic.questions)
            button.questions.push_back(question.title);
    }
    window.SetButtons(buttons);
    Open(header, window, GetText("Support.FAQ"), GetText("Support.Help"));
}

void FaqListState::OnTopicSelected(const std::string& id) {
    // Throws if the id is not a number or lies outside the list. Ids come from the buttons made in
    // OnEnterState.
    const Topic& topic = Controller().Topics().at(size_t(std::stoul(id)));
    Controller().Transition(std::make_shared<TopicState>(shared_from_this(), topic));
}

void TopicState::OnEnterState() {
    auto& header = Take<FaqHeaderWindow>(Names::TOPIC_HEADER);
    auto& window = Take<FaqListWindow>(Names::TOPIC_WINDOW);
    // Buttons here carry real question ids, unlike the indices of FaqListState, so a click can go
    // straight to OnQuestionSelected.
    Subscribe(window.ElementSelectEvent, on<&TopicState::OnQuestionSelected>(this));
    Subscribe(window.ScrollChangeStateEvent, on<&TopicState::OnScrollChange>(this));
    std::vector<SupportButtonData> buttons;
    for (const Question& question : _topic.questions)
        buttons.push_back({question.id, question.title, question.keywords, {}});
    window.SetButtons(buttons);
    Open(header, window, GetText("Support.Category"), _topic.title);
}

void QuestionState::OnEnterState() {
    // The id has to be known to the controller, since the result is dereferenced below.
    // OnQuestionSelected looks it up before it makes this state.
    const Question* question = Controller().FindQuestion(_questionId);
    auto& header = Take<FaqHeaderWindow>(Names::QUESTION_HEADER);
    auto& window = Take<QuestionWindow>(Names::QUESTION_WINDOW);
    Subscribe(window.EvaluateQuestionEvent, on<&QuestionState::OnEvaluateQuestion>(this));
    Subscribe(window.LinkClickEvent, on<&QuestionState::OnLinkClick>(this));
    Subscribe(window.OpenImageEvent, on<&QuestionState::OnImageClick>(this));
    Subscribe(window.CreateNewTicketEvent, on<&QuestionState::OnCreateTicket>(this));
    // Both titles stay empty on this screen.
    Open(header, window, "", "");
    window.SetQuestion(Controller().Emoji(), *question, _images);
    // Tells the server that the question was viewed; nothing here waits for the answer.
    Controller().Server().ViewQuestion(_questionId).Send();
}

void QuestionState::OnEvaluateQuestion(bool like) {
    // Written into the controller's own question, so the choice is still there when the question
    // is opened again during the same set of topics.
    Controller().FindQuestion(_questionId)->IsHelpful = like;
    const SupportServer& server = Controller().Server();
    (like ? server.LikeQuestion(_questionId) : server.DislikeQuestion(_questionId)).Send();
}

void QuestionState::OnLinkClick(const std::string& questionId) {
    if (Controller().FindQuestion(questionId)) {
        // A linked question takes the same way as a selected one, pictures included, and its way
        // back leads to this question.
        OnQuestionSelected(questionId);
    } else {
        KelvorinDebug::LogError(SupportConstants::LOG_TYPE, "Didn`t find question with id: " + questionId);
    }
}

void QuestionState::OnImageClick(const Sprites& sprites, int page) {
    // The picture lies over the question without a transition. The controller's OnBackClick closes
    // it before the click reaches this state.
    auto& window = Take<ImageWindow>(Names::OPEN_IMAGE_WINDOW);
    window.SetSprites(sprites, page);
    window.Open();
}

}  // namespace KelvorinSDK
