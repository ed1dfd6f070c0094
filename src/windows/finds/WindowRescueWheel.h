#pragma once

#include "core/types/GameValue.h"
#include "engine/animation/Particles.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/FindsWindowsData.h"

namespace game {

class WindowRescueWheelView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> WheelItemsPool;            // the value of each sector, turned to its place
    Ref<ComponentBasePoolFactory> SectorDeviderPoolFactory;  // each sector's colour, and the line before it
    Ref<Image> Wheel;
    Ref<Button> BackgroundCloseButton;
    Ref<Button> StartRotationButton;
    Ref<Button> InfoButton;
    Ref<Image> BuyResourceImage;
    Ref<Label> BuyResourceCounter;
    Ref<Slider> ProgressBarSlider;
    Ref<Label> FillValueCounter;
    Ref<PunchAnimationComponent> Pointer;
    Ref<Particles> Sparks;
    Ref<SceneObject> BlockPanel;  // nothing can be touched while the wheel turns

    void Bind(Binder& bind) override;
};

// Spins a wheel that stands on the map. It stops at a sector, whose value fills the bar.
class WindowRescueWheelMediator : public WindowMediator<WindowRescueWheelView, WindowRescueWheelData> {
public:
    void ShowStart() override;
    void ShowEnd() override;
    void HideStart() override;

private:
    void InitializeContainers();
    void UpdateButton();
    void ShowStock();
    void ShowProgress(float progress);
    void OnGameValueChanged(GameValue, int) { UpdateButton(); }
    void OnBackgroundClick() { Close(); }
    void OpenInfoWindow();
    void OnStartRotationClick();
    void StartRotation(int sector);
    void AddFillValue();
    void Complete();

    bool _isTurning = false;
    Tween _rotation, _filling;
};

// Explains what such a wheel is for.
class WindowRescueWheelInfoView : public BaseWindowView {};
class WindowRescueWheelInfoMediator : public WindowMediator<WindowRescueWheelInfoView> {};

}  // namespace game
