#pragma once

#include "sdk/support/api/SupportRecords.h"
#include "sdk/support/screens/BaseViewState.h"
#include "sdk/support/windows/FaqHeaderWindow.h"
#include "sdk/support/windows/QuestionWindow.h"

namespace KelvorinSDK {

// Fetches the common questions, unless the device has their present version.
class FaqLoadingScreenState : public BaseViewState {
protected:
    void OnEnterState() override;

private:
    void OnInit(const ServerResponse<Faq>& response);
    void Load(const FaqAddress& address, bool isNeedCache);
    void Show(std::vector<Topic> topics);
    // Players who can't read the questions can still write to the support.
    void GoToForm() { TransitionToForm(nullptr, ""); }

    std::string _language;  // in which they are asked for
};

// What the screens with common questions share: the search and the ways on.
class BaseFaqState : public BaseViewState {
public:
    using BaseViewState::BaseViewState;

protected:
    // Fills the window's search and connects both windows.
    void Open(FaqHeaderWindow& header, BaseFaqListWindow& window, const std::string& title,
              const std::string& categoryTitle);
    void OnBackButtonClick() override;
    // The question about which the player may want to write.
    virtual std::string FaqId() const { return {}; }

    void OnQuestionSelected(const std::string& id);
    // Makes the header small while a list is scrolled down. Above an answer it always is, so this isn't
    // called there.
    void OnScrollChange(bool isScrollState);

private:
    void OnTicketsClick();
    void OnAskQuestion();

    engine::Ref<FaqHeaderWindow> _header;
};

// Shows the topics of the common questions.
class FaqListState : public BaseFaqState {
protected:
    void OnEnterState() override;

private:
    void OnTopicSelected(const std::string& id);
};

// Shows the questions of a topic.
class TopicState : public BaseFaqState {
public:
    TopicState(Pointer previous, Topic topic) : BaseFaqState(std::move(previous)), _topic(std::move(topic)) {}

protected:
    void OnEnterState() override;

private:
    Topic _topic;
};

// Shows a question with its answer.
class QuestionState : public BaseFaqState {
public:
    QuestionState(Pointer previous, std::string questionId, PictureMap images)
        : BaseFaqState(std::move(previous)), _questionId(std::move(questionId)), _images(std::move(images)) {}

protected:
    void OnEnterState() override;
    std::string FaqId() const override { return _questionId; }

private:
    void OnEvaluateQuestion(bool like);
    void OnLinkClick(const std::string& questionId);
    void OnImageClick(const Sprites& sprites, int page);
    void OnCreateTicket() { TransitionToForm(shared_from_this(), _questionId); }

    std::string _questionId;
    PictureMap _images;
};

}  // namespace KelvorinSDK
