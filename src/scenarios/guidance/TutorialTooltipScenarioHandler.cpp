#include "scenarios/guidance/TutorialTooltipScenarioHandler.h"

#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/resources/PrefabResources.h"
#include "content/resources/UICharacterResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "scenarios/ColoredWords.h"
#include "ui/UILayers.h"
#include "ui/widgets/SafeArea.h"

namespace game {

static const Components<TutorialTooltipView> components;
static const ScenarioHandlers<TutorialTooltipScenarioHandler> handlers;

void TutorialTooltipView::Bind(Binder& bind) {
    bind("_panel", _panel)("_characterParent", _characterParent)("_characterHandler", _characterHandler);
    bind("_leftArrowHandler", _leftArrowHandler)("_rightArrowHandler", _rightArrowHandler);
    bind("_label", _label);
}

void TutorialTooltipView::SetPosition(Vec2 anchor, Vec2 offset) const {
    _panel->SetAnchors(anchor, anchor);
    _panel->SetAnchoredPosition(offset);
}

void TutorialTooltipView::SetCharacter(const Figure* character, bool leftSide) const {
    _characterHandler->SetActive(character != nullptr);
    _leftArrowHandler->SetActive(character && leftSide);
    _rightArrowHandler->SetActive(character && !leftSide);
    if (!character) return;
    character->Object().SetLocalScale({0.5f, 0.5f});
    character->Object().SetLocalPosition({});
    // Who stands first in the row is on the left.
    leftSide ? _characterHandler->SetAsFirstSibling() : _characterHandler->SetAsLastSibling();
}

Vec2 ShowTutorialTooltipAction::PositionToAnchorPosition(TutorialTooltipPosition position) {
    using enum TutorialTooltipPosition;
    constexpr float Low = 0.25f, Middle = 0.5f, High = 0.75f;
    switch (position) {
        case Top:
            return {Middle, High};
        case Right:
            return {High, Middle};
        case Bottom:
            return {Middle, Low};
        case Left:
            return {Low, Middle};
        case TopRight:
            return {High, High};
        case TopLeft:
            return {Low, High};
        case BottomRight:
            return {High, Low};
        case BottomLeft:
            return {Low, Low};
        default:
            return {Middle, Middle};
    }
}

void ShowTutorialTooltipAction::OnRun() {
    _view = ResourcesManager().Prefab().TryGetInstance<TutorialTooltipView>(PrefabName::QV_UI_TutorialTooltip,
                                                                            UILayer::TOOLTIP);
    if (!_view) return;
    Vec2 offset = Data->Offset;
    if (!Data->IsUITutorialTooltip) {
        const Edges insets = SafeArea::Insets();
        offset += Vec2{insets.Right - insets.Left, insets.Top - insets.Bottom} / 2;
    }
    _view->SetPosition(PositionToAnchorPosition(Data->Position), offset);
    const Figure* character = nullptr;
    if (Data->Character != UICharacterType::None)
        character = ResourcesManager().UICharacter().TryGetInstance(NameOf(Data->Character),
                                                                    &_view->CharacterParent());
    _view->SetCharacter(character, Data->LeftSide);
    _view->SetText(ColoredWords::In(StringExtensions::Localize(Data->Text, LocalesCategory::Scenarios)));
}

void ShowTutorialTooltipAction::OnGroupComplete() {
    if (_view) _view->Object().Destroy();
}

void TutorialTooltipScenarioHandler::OnRunAct(TutorialTooltipDataPackage&, const ScenarioAct& act) {
    RunActionFor<ShowTutorialTooltipAction>(act.Data, act, false);
}

}  // namespace game
