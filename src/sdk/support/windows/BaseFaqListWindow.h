#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "sdk/support/windows/BaseSupportListWindow.h"
#include "sdk/support/windows/SupportItem.h"

namespace KelvorinSDK {

// What all windows with common questions share: while the player searches, the questions that fit take the
// place of what is there otherwise; when there are none, the window offers to ask the support.
class BaseFaqListWindow : public BaseSupportListWindow {
public:
    engine::Event<const std::string&> SearchElementSelectEvent;  // the question's id
    engine::Event<> AskQuestionEvent;
    engine::Event<bool> ScrollChangeStateEvent;  // whether the header should make room

    void Open() override;
    void SetQuestionIds(const std::vector<SupportButtonData>& questions);
    void SearchText(const std::string& text);

    // "_minimalZone", "_maximalZone": how far down the header changes. With it go the clips "ScrollStart" and
    // "ScrollFinish" of the animator beside this.
    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    void AskQuestion() { AskQuestionEvent.Invoke(); }
    void OnScrolled(engine::Vec2 position);

    Rows<SupportItem> _searchRows;
    engine::Ref<engine::ScrollView> _searchScrollView;
    engine::Ref<engine::SceneObject> _askQuestionPanel, _resultPanel;
    engine::Ref<engine::Label> _resulText;
    engine::Ref<engine::Button> _askQuestionButton;
    float _minimalZone = 20, _maximalZone = 160;
    bool _isMinimizeState = false;
};

// Rows that lead somewhere: the topics of all questions, or the questions of one topic.
class FaqListWindow : public BaseFaqListWindow {
public:
    engine::Event<const std::string&> ElementSelectEvent;  // the row's id

    void SetButtons(const std::vector<SupportButtonData>& buttons);

    void Bind(engine::Binder& bind) override;

private:
    Rows<SupportItem> _rows;
};

}  // namespace KelvorinSDK
