#include "ui/widgets/Widgets.h"

#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "ui/UILinkStorageManager.h"

namespace game {

static const Components<ClickableImage, Flynote, GrayscaleSwitcher, GroupSwitcher, ProductFilterView,
                        RewardResourceItem>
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
    if (std::exchange(_isLocked, isLocked) == isLocked) return;
    for (Graphic* graphic : Object().GetAllInChildren<Graphic>(true)) {
        if (!_immunableObjects || !graphic->Object().IsChildOf(*_immunableObjects))
            graphic->Greyed = isLocked;
    }
}

void GroupSwitcher::Bind(Binder& bind) {
    bind("_groupActive", _groupActive)("_groupDeactive", _groupDeactive);
}

void GroupSwitcher::Switch(bool flag) {
    _groupActive->SetActive(flag);
    _groupDeactive->SetActive(!flag);
}

}  // namespace game
