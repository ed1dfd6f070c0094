#pragma once

#include <memory>

#include "engine/tween/Tweens.h"
#include "engine/ui/Slider.h"
#include "mapobjects/production/MapObjectBuildingExchange.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/ProductionWindowsData.h"
#include "windows/location/SkinViewComponent.h"
#include "windows/production/WorkerFigure.h"

namespace game {

// A resource that can be given away. Kept pressed, it clicks again and again, faster and faster, and gives
// one each time. A GroupSwitcher beside the "_amount" tells whether there is any.
class WindowExchangeItem : public Button {
public:
    OneListener<GameValue> OnItemClick;

    GameValue Value() const { return _value; }
    void Show(GameValue value, std::shared_ptr<const Sprite> picture);
    void SetAmount(int amount);

    void Bind(Binder& bind) override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnPointerClick(PointerEvent&) override {}  // it has clicked when it was let go

private:
    void OnClick() { OnItemClick.Invoke(_value); }
    void SetPressed(bool pressed);

    static constexpr float ClickDelay = 0.2f;

    GameValue _value = GameValue::None;
    bool _isHeld = false;
    float _delay = ClickDelay;  // until the next one
    float _scaler = 1;
    Tween _pressing;
    Ref<Image> _icon;
    Ref<Image> _background;
    Ref<Label> _amount;
};

class WindowExchangeView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> Items;
    Ref<Slider> FillSlider;
    Ref<SceneObject> CooldownHolder;
    Ref<Slider> CooldownSlider;
    Ref<Label> TimerText;
    Ref<Image> RewardImage;
    Ref<Label> RewardAmount;
    Ref<Button> SkipButton;
    Ref<Label> SkipAmount;
    Ref<Image> SkipImage;
    Ref<SceneObject> Tooltip;
    Ref<Label> TooltipTitle;
    Ref<Button> InfoButton;
    Ref<WorkerFigure> Worker;
    Ref<game::SkinViewComponent> SkinViewComponent;

    void Bind(Binder& bind) override;
};

// Lets the player give away what there is too much of, until the scale is full and the reward comes.
class WindowExchangeMediator : public WindowMediator<WindowExchangeView, WindowExchangeData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    MapObjectBuildingExchange& Building() const { return *Data().MapObject; }

    void SpawnItems();
    void OnResourceTap(GameValue resource);
    void UpdateSlider(float value);
    void ToggleCooldown(bool isOn);
    void ShowTime();
    void OnExchangeComplete();
    void OnValueChanged(GameValue value, int amount);
    void SkipCooldown();
    void OpenInfoPopUp();

    Tween _filling;
};

}  // namespace game
