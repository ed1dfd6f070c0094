/*
 * Puts a speech bubble on the screen for the length of a scenario act group and keeps it off what
 * the player has to see. Running the act builds the bubble from its prefab, fills it and leaves it
 * hidden. From then on a timer tick drives everything: it hides the bubble while the lesson is out
 * of sight, and otherwise lets the view find a clear place before showing it. The wished anchor
 * and offset stay stored in the view, because each new search for a place starts from them.
 */
#include "scenarios/guidance/TutorialTooltipScenarioHandler.h"

#include <algorithm>

#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/resources/PrefabResources.h"
#include "content/resources/UICharacterResources.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "scenarios/ColoredWords.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/ScenarioActHandlersContainer.h"
#include "scenarios/guidance/BubblePlace.h"
#include "scenarios/guidance/UserActionScenarioHandler.h"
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

void TutorialTooltipView::SetPosition(Vec2 anchor, Vec2 offset) {
    _anchor = anchor;
    _offset = offset;
    _panel->SetAnchors(anchor, anchor);
    _panel->SetAnchoredPosition(offset);
}

// The bubble's size at the time of the call is the upper limit, so a further call can narrow it
// but not widen it again.
void TutorialTooltipView::SetText(std::string_view text) const {
    constexpr float Narrowest = 480, Step = 20;
    _label->SetText(text);
    UiRect& bubble = *_label->Object().Parent()->Rectangle();
    // The label's size delta is negative when it is stretched inside the bubble, so its negation
    // gives the margins on both sides together.
    const Vec2 widest = bubble.Size(), margins = _label->Object().Rectangle()->SizeDelta() * -1;
    float width = Narrowest;
    while (width < widest.X && _label->Layout().PreferredHeight(width - margins.X) > widest.Y - margins.Y)
        width += Step;
    // The steps can overshoot: with a widest of 650 they go from 640 to 660, and this brings the
    // width back to 650. It also covers a bubble narrower than 480 from the start.
    width = std::min(width, widest.X);
    bubble.SetSizeDelta({width, widest.Y});
    // The panel loses exactly what the bubble lost, so the space beside the bubble stays the same.
    _panel->SetSizeDelta(_panel->SizeDelta() - Vec2{widest.X - width, 0});
}

Rect TutorialTooltipView::Area() const {
    return _panel->Object().World().Around(_panel->Area());
}

void TutorialTooltipView::KeepClear(const ManagersGetters& game) {
    constexpr float Time = 0.25f;
    // A slide under way is left to finish, so no new place is chosen from a position halfway.
    if (_moving.IsRunning()) return;
    // The bubble's full size, even while it still grows.
    const SceneObject& canvas = Object();
    // Measured through the canvas transform, which leaves out the panel's own animated scale.
    const Vec2 size = canvas.World().Around({0, 0, _panel->Size().X, _panel->Size().Y}).Size();
    const Rect whole = canvas.Rectangle()->Area();
    const Vec2 wish = canvas.ToWorld(whole.Min() + whole.Size() * _anchor + _offset);
    const Vec2 now = _panel->Object().WorldPosition().XY();
    const Vec2 place = BubblePlace(game).Find(size, wish, now);
    if (place == now) return;
    const Vec2 local = canvas.World().Inverse().Apply(place);
    // A visible bubble slides to its new place, while a hidden one jumps there and so appears in
    // the right spot.
    if (IsActive()) {
        _moving = Engine::Tweens().MoveLocal(&_panel->Object(), local, Time);
    } else {
        _panel->Object().SetLocalPosition(local);
    }
}

void TutorialTooltipView::Remind() {
    constexpr float Growth = 0.15f, Time = 0.5f;
    const auto* animator = Object().Get<Animator>();
    if (animator && animator->IsPlaying()) return;  // the bubble still grows, and would stop there
    // Ends an earlier punch first, so that the new one doesn't start from a half-scaled panel.
    _growing.Complete();
    _growing = Engine::Tweens().PunchScale(&_panel->Object(), {Growth, Growth}, Time, 1, 0);
}

// With no character both arrows are hidden too; otherwise exactly one shows.
void TutorialTooltipView::SetCharacter(const Figure* character, bool leftSide) const {
    _characterHandler->SetActive(character != nullptr);
    _leftArrowHandler->SetActive(character && leftSide);
    _rightArrowHandler->SetActive(character && !leftSide);
    if (!character) return;
    character->Object().SetLocalScale({0.5f, 0.5f});
    character->Object().SetLocalPosition({});
    // Whoever stands first in the row is on the left.
    leftSide ? _characterHandler->SetAsFirstSibling() : _characterHandler->SetAsLastSibling();
}

// Y counts upwards, so TopLeft gives {0.25, 0.75}. Values without a case of their own land in the
// middle.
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
        // Equal insets cancel out; 40 on the left and none on the right give -20 in X.
        offset += Vec2{insets.Right - insets.Left, insets.Top - insets.Bottom} / 2;
    }
    _view->SetPosition(PositionToAnchorPosition(Data->Position), offset);
    const Figure* character = nullptr;
    if (Data->Character != UICharacterType::None)
        character = ResourcesManager().UICharacter().TryGetInstance(NameOf(Data->Character),
                                                                    &_view->CharacterParent());
    _view->SetCharacter(character, Data->LeftSide);
    _view->SetText(ColoredWords::In(StringExtensions::Localize(Data->Text, LocalesCategory::Scenarios)));
    _view->Object().SetActive(false);
    _watching.Add(GlobalTimersManagers().TimerManager().TICK(), on<&ShowTutorialTooltipAction::Look>(this));
}

// The time starts again whenever the lesson goes out of sight, so the delay has to pass without a
// break. With ticks of 0.04 seconds a hidden bubble waits at 0.04 and 0.08 and appears at 0.12.
// Once visible, it looks for a better place about every quarter of a second.
void ShowTutorialTooltipAction::Look() {
    constexpr float Delay = 0.1f, Pause = 0.25f;  // what is pointed at has to appear first
    if (!_view) return;
    if (!Scenarios().Acts().Get<UserActionScenarioHandler>().IsLessonInSight(Data->IsUITutorialTooltip)) {
        _view->Object().SetActive(false);
        _time = 0;
        return;
    }
    _time += Engine::Frame().UnscaledDelta();
    if (_time < (_view->IsActive() ? Pause : Delay)) return;
    _time = 0;
    // Has to come before the activation, since the view decides by its active state whether to
    // jump or to slide.
    _view->KeepClear(*this);
    _view->Object().SetActive(true);
}

void ShowTutorialTooltipAction::OnGroupComplete() {
    // Stops the ticks before the view they work on is destroyed.
    _watching.Clear();
    if (_view) _view->Object().Destroy();
}

void TutorialTooltipScenarioHandler::OnRunAct(TutorialTooltipDataPackage&, const ScenarioAct& act) {
    RunActionFor<ShowTutorialTooltipAction>(act.Data, act, false);
}

}  // namespace game
