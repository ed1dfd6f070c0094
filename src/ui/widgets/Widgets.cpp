/*
 * Gives small shared parts of windows their behaviour, each working on its own object and on the
 * nodes that Bind finds for it. Most of the work happens on request: a note flies up on a tween,
 * switchers show or grey nodes, and an amount is coloured and passes its result to a GroupSwitcher
 * beside it. ButtonLabel instead follows the state of its Button in each late update.
 * RaycastableButton picks a target at each press and forwards its pointer events there.
 */
#include "ui/widgets/Widgets.h"

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/Control.h"
#include "engine/ui/UiRect.h"
#include "ui/UILinkStorageManager.h"

namespace game {

static const Components<ButtonLabel, ClickableImage, Flynote, GrayscaleSwitcher, GroupSwitcher,
                        ProductFilterView, PunchAnimationComponent, RaycastableButton, RewardResourceItem,
                        SelectedText>
    components;

void RewardResourceItem::Bind(Binder& bind) {
    bind("_resourceIcon", _resourceIcon)("_resourceCounterText", _resourceCounterText);
}

void Flynote::Bind(Binder& bind) {
    bind("_flynoteHandler", _flynoteHandler)("_label", _label);
}

void Flynote::OpenFlynote(std::string_view text) {
    constexpr float Height = 200, FlyTime = 3;
    if (_flynoteHandler->IsActive() && _label->Text() == text) return;
    _tween.Kill();
    _label->SetText(text);
    _flynoteHandler->SetActive(true);
    const Vec2 start = _flynoteHandler->Rectangle()->AnchoredPosition();
    _tween = Engine::Tweens().MoveAnchoredY(_flynoteHandler, start.Y + Height, FlyTime).OnEnd([this, start] {
        _flynoteHandler->Rectangle()->SetAnchoredPosition(start);
        _flynoteHandler->SetActive(false);
    });
}

void Flynote::ToggleFlynote(bool shown) {
    if (!shown) _tween.Kill();
    _flynoteHandler->SetActive(shown);
}

void ProductFilterView::Bind(Binder& bind) {
    bind("id", _id)("_toggle", _toggle)("_titleEnableText", _titleEnableText);
    bind("_titleDisableText", _titleDisableText)("_notificationHandler", _notificationHandler);
    bind("_notificationText", _notificationText);
}

void ProductFilterView::OnCreate() {
    _toggle->VALUE_CHANGED.Add(on<&ProductFilterView::OnToggleChanged>(this));
}

void ProductFilterView::OnToggleChanged(bool on) {
    // Being switched off is a change too, but not a choice, so listeners aren't told.
    if (on) _selectEvent.Invoke(_id);
}

void ProductFilterView::SetTitle(std::string_view title) {
    _titleEnableText->SetText(title);
    _titleDisableText->SetText(title);
}

void ProductFilterView::Link(UILinkKey key, UILinkStorageManager& storage) const {
    storage.Link(key, _toggle);
}

void GrayscaleSwitcher::Bind(Binder& bind) {
    bind.Optional("_immunableObjects", _immunableObjects);
}

void GrayscaleSwitcher::Switch(bool isLocked) {
    // Only a change of state walks through the children. A graphic added later therefore keeps its
    // own look until the next change.
    if (std::exchange(_isLocked, isLocked) == isLocked) return;
    for (Graphic* graphic : Object().GetAllInChildren<Graphic>(true)) {
        if (!_immunableObjects || !graphic->Object().IsChildOf(*_immunableObjects))
            graphic->Greyed = isLocked;
    }
}

void GroupSwitcher::Bind(Binder& bind) {
    bind("_groupActive", _groupActive).Optional("_groupDeactive", _groupDeactive);
}

void GroupSwitcher::Switch(bool flag) {
    _groupActive->SetActive(flag);
    if (_groupDeactive) _groupDeactive->SetActive(!flag);
}

void AmountColors::Show(Label& label, int owned, int required) const {
    const bool isEnough = owned >= required;
    // Only the owned amount is coloured: 3 of 5 gives "<color=#b8341f>3</color>/5", while 5 of 5
    // counts as enough.
    label.SetText(Format("<color={0}>{1}</color>/{2}", isEnough ? Enough : TooLittle, owned, required));
    if (auto* marks = label.Object().Get<GroupSwitcher>()) marks->Switch(isEnough);
}

void PunchAnimationComponent::Bind(Binder& bind) {
    bind("_icon", _icon)("_strength", _strength)("_duration", _duration)("_vibrato", _vibrato);
}

void PunchAnimationComponent::PlayPunchAnimation() {
    if (!_tween.IsRunning()) _tween = Engine::Tweens().PunchScale(_icon, _strength, _duration, _vibrato);
}

void ButtonLabel::Bind(Binder& bind) {
    bind.Needs<Button>();
    bind.Optional("_text", _text);
    bind("_pressedTextColor", _pressedTextColor)("_disabledTextColor", _disabledTextColor);
}

void ButtonLabel::OnCreate() {
    if (!_text) _text = Object().GetInChildren<Label>(true);
    // The normal colour is not bound but taken from the text itself, once, before OnLateUpdate
    // starts to tint it. A tint that other code sets later is overwritten.
    _enabledTextColor = _text->GetTint();
}

void ButtonLabel::OnLateUpdate() {
    const auto& button = *Object().Get<Button>();
    // Being unusable comes before being pressed, so a disabled button never shows the pressed
    // colour.
    _text->SetTint(!button.IsInteractable() ? _disabledTextColor
                   : button.IsPressed()     ? _pressedTextColor
                                            : _enabledTextColor);
    // Undone each time, so that greying from outside, as by a GrayscaleSwitcher above, doesn't
    // cover the colour chosen here.
    _text->Greyed = false;
}

void SelectedText::Bind(Binder& bind) {
    // OnLateUpdate uses the Label of this object without a check, so it is required here.
    bind.Needs<Label>();
    bind("_text", _text);
}

void RaycastableButton::OnPointerDown(PointerEvent& event) {
    const auto hits = Engine::Input().RaycastAll(event.Position);
    // Goes through the hits from the last one towards this button and stops there, keeping the one
    // visited just before. With hits of a child of this button, A and B, it visits B, then A, and
    // A becomes the target.
    for (auto hit = hits.rbegin(); hit != hits.rend() && !(*hit)->IsChildOf(Object()); ++hit)
        _newTarget = *hit;
    PassOn(event, PointerKind::Down);
}

void RaycastableButton::OnPointerClick(PointerEvent& event) {
    // The target gets the click before the listeners of OnClick do.
    PassOn(event, PointerKind::Click);
    Console::Error("CLICK: " + Object().Name());
    OnClick.Invoke();
}

void RaycastableButton::PassOn(PointerEvent& event, PointerKind kind) const {
    // The target stays the one from the latest press, even if the finger has since moved over
    // something else.
    Input::Execute(_newTarget.Get(), event, kind);
}

}  // namespace game
