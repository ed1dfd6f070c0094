/*
 * Runs a tooltip from opening to closing. Show stores the data, lets the kind fill itself while
 * the object is still inactive, then activates and places it and starts the delay that closes it.
 * Close raises a counter, and a TooltipRef compares that with the count it took when it was made,
 * so it tests false once the object is reused.
 */
#include "ui/tooltips/TooltipMediator.h"

#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "core/records/Enum.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/ui/UiRect.h"
#include "ui/TooltipManager.h"
#include "ui/UILinkKey.h"
#include "ui/UILinkStorageManager.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

TooltipRef::TooltipRef(const TooltipMediator* tooltip)
    : _tooltip(tooltip), _showing(tooltip ? tooltip->Showing() : 0) {}

TooltipMediator* TooltipRef::Get() const {
    TooltipMediator* tooltip = _tooltip.Get();
    return tooltip && tooltip->Showing() == _showing ? tooltip : nullptr;
}

void TooltipMediator::Bind(Binder& bind) {
    bind("link", _link)("playTime", _playTime);
    bind.Optional("_button", _button).Optional("_icon", _icon).Optional("_label", _label);
}

void TooltipMediator::Show(TooltipType type, std::any data) {
    // Comes first, as CommonData reads what is stored here. The std::any must hold exactly the T
    // of the kind: any_cast throws for another type, even one derived from T.
    SetData(std::move(data));
    _type = type;
    const TooltipData& common = CommonData();
    if (!common.Icon.empty()) SetIcon(common.Icon);
    if (_label && !common.Text.empty()) _label->SetText(common.Text);
    if (_button) Subscribe(_button->CLICK, on<&TooltipMediator::OnClick>(this));
    ShowStart();
    Object().SetActive(true);
    Place();
    if (_button) UILinkStorageManager().Link(_link, _button);
    // The time in the data wins over that of the template. When neither is above 0 no delay
    // starts, and the tooltip stays until it is closed from outside.
    const float playTime = common.PlayTime > 0 ? common.PlayTime : _playTime;
    if (playTime > 0) {
        _closing = Engine::Tweens().Delay(this, playTime, on<&TooltipMediator::CloseSelf>(this)).Unscaled();
    }
    ShowEnd();
}

void TooltipMediator::Close() {
    // Raised before HideStart, so references to this showing already test false there.
    ++_showing;
    _closing.Kill();
    _subscriptions.Clear();
    HideStart();
    Object().SetActive(false);
}

void TooltipMediator::CloseSelf() {
    TooltipManager().Close(_type, this);
}

void TooltipMediator::SetIcon(std::string_view name) {
    if (_icon) _icon->SetSprite(ResourcesManager().Sprite().Get(name));
}

Rect TooltipMediator::Area() const {
    return Object().World().Around(Object().Rectangle()->Area());
}

void TooltipMediator::Place() {
    const float scale = _scale * CommonData().Anchor.Scale();
    if (Object().LocalScale() != Vec2{scale, scale}) Object().SetLocalScale({scale, scale});
    SetPosition();
}

void TooltipMediator::SetPosition() {
    if (const auto position = CommonData().Anchor.Position()) Object().SetWorldPosition(*position);
}

void TooltipMediator::OnClick() {
    if (const auto onTap = CommonData().OnTap) onTap();  // a copy: it may close the tooltip
}

}  // namespace game
