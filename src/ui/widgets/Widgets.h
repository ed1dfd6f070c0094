#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "core/events/OneListener.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/UILinkKey.h"

namespace game {

class UILinkStorageManager;

// The small parts that many windows share.

// A picture that can be tapped. Listeners are let go when it is switched off, so that an item of a pool
// starts afresh.
class ClickableImage : public Component {
public:
    Listeners<>& OnImagePointerClick() { return _click; }

    void OnPointerClick(PointerEvent&) override { _click.Invoke(); }
    void OnDisable() override { _click.RemoveAll(); }

private:
    OneListener<> _click;
};

// A picture with an amount: a reward, a price, a part of an offer.
class RewardResourceItem : public Component {
public:
    void SetResourceImage(std::shared_ptr<const Sprite> sprite) {
        _resourceIcon->SetSprite(std::move(sprite));
    }
    void SetResourceCount(std::string_view count) { _resourceCounterText->SetText(count); }
    const SceneObject& Icon() const { return _resourceIcon->Object(); }

    void Bind(Binder& bind) override;

private:
    Ref<Image> _resourceIcon;
    Ref<Label> _resourceCounterText;
};

// A note that floats up and goes.
class Flynote : public Component {
public:
    // Replaces a note that is still in the air, unless that says the same.
    void OpenFlynote(std::string_view text);
    void ToggleFlynote(bool shown);
    bool IsInUse() const { return _flynoteHandler->IsActive(); }

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _flynoteHandler;
    Ref<Label> _label;
    Tween _tween;
};

// A tab, with a badge for what is new behind it. "id" is what its listeners are told.
class ProductFilterView : public Component {
public:
    Listeners<int>& SelectEvent() { return _selectEvent; }  // when the player chooses it
    int Type() const { return _id; }

    void SetToggle(bool on) { _toggle->SetOnSilently(on); }
    void SetTitle(std::string_view title);
    void ToggleNotification(bool shown) { _notificationHandler->SetActive(shown); }
    void SetNotificationCount(std::string_view count) { _notificationText->SetText(count); }
    void Link(UILinkKey key, UILinkStorageManager& storage) const;

    void Bind(Binder& bind) override;
    void OnCreate() override;

private:
    void OnToggleChanged(bool on);

    int _id = 0;
    Ref<Toggle> _toggle;
    Ref<Label> _titleEnableText;
    Ref<Label> _titleDisableText;
    Ref<SceneObject> _notificationHandler;
    Ref<Label> _notificationText;
    OneListener<int> _selectEvent;
};

// Greys everything below its object, except for what "_immunableObjects" holds.
class GrayscaleSwitcher : public Component {
public:
    void Switch(bool isLocked);
    bool IsLocked() const { return _isLocked; }

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _immunableObjects;
    bool _isLocked = false;
};

// Shows one node with all below it, or another, which a template may do without:
//
//     "GroupSwitcher": {"_groupActive": "_checkMark", "_groupDeactive": "_timer"}
class GroupSwitcher : public Component {
public:
    void Switch(bool flag);
    bool IsActive() const { return _groupActive->IsActiveSelf(); }  // of the first node, not of this

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _groupActive, _groupDeactive;
};

// The colours of enough and of too little, for texts such as "3/5". A GroupSwitcher beside the label tells
// the same.
struct AmountColors {
    std::string Enough = "#2f7a1c", TooLittle = "#b8341f";
    void Show(Label& label, int owned, int required) const;
};

// Lets its icon jump for a moment, to catch the eye.
class PunchAnimationComponent : public Component {
public:
    void PlayPunchAnimation();  // nothing while it still jumps

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _icon;
    Vec2 _strength{0.5f, 0.5f};  // how much it grows, as a part of its size
    float _duration = 0.5f;      // seconds
    int _vibrato = 1;            // swings in a second
    Tween _tween;
};

// Beside a Button: the colours of its text while it is pressed, and while it can't be used:
//
//     "ButtonLabel": {"_pressedTextColor": "#ffffff", "_disabledTextColor": "#8a7a66"}
//
// Of several texts it is the first, unless "_text" names another.
class ButtonLabel : public Component {
public:
    void Bind(Binder& bind) override;
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    Ref<Label> _text;
    Color _enabledTextColor, _pressedTextColor, _disabledTextColor;
};

// Beside a Label below the mark of what is chosen: while that is shown, this text takes the place of another
// one and says the same, in a look of its own:
//
//     "SelectedText": {"_text": "_playerName"}
//
// What comes after the mark in the template lies over this text. If that hides it, as on the cards of the
// storage, move the mark to the end.
class SelectedText : public Component {
public:
    void Bind(Binder& bind) override;
    void OnEnable() override { _text->SetEnabled(false); }
    void OnLateUpdate() override { Object().Get<Label>()->SetText(_text->Text()); }
    void OnDisable() override {
        if (_text) _text->SetEnabled(true);
    }

private:
    Ref<Label> _text;
};

// Hears when it is tapped, and passes all touches on to what is right behind it.
class RaycastableButton : public Component {
public:
    OneListener<> OnClick;

    void OnPointerEnter(PointerEvent& event) override { PassOn(event, PointerKind::Enter); }
    void OnPointerExit(PointerEvent& event) override { PassOn(event, PointerKind::Exit); }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override { PassOn(event, PointerKind::Up); }
    void OnPointerClick(PointerEvent& event) override;

private:
    void PassOn(PointerEvent& event, PointerKind kind) const;

    Ref<SceneObject> _newTarget;
};

}  // namespace game
