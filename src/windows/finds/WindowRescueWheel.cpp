/*
 * Runs the spin of a rescue wheel from the click to the filled bar. A click merely asks the wheel
 * on the map to spin; the wheel answers through OnRotationStart with the sector, and StartRotation
 * turns the picture there. The end of the turn leads to AddFillValue, which fills the bar up to
 * the wheel's progress, and the end of the filling leads to Complete. _isTurning is set for that
 * whole stretch and keeps UpdateButton from enabling the button again.
 */
#include "windows/finds/WindowRescueWheel.h"

#include <algorithm>
#include <string>

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "mapobjects/finds/MapObjectRescueWheel.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowRescueWheelMediator, WindowRescueWheelInfoMediator> windows;

namespace {

constexpr float CameraTime = 1;
constexpr float RotationTime = 1.5f;
// Has to be a whole number: full turns lengthen the spin without changing where it stops, while
// 2.5 would stop half a circle away from the sector.
constexpr float ExtraTurns = 2;
constexpr float FullBarTime = 2;
constexpr Color SectorColors[] = {{1, 0.48f, 0.4f},      {1, 0.82f, 0.29f},     {0.37f, 0.8f, 0.89f},
                                  {0.58f, 0.84f, 0.36f}, {0.71f, 0.55f, 0.94f}, {1, 0.62f, 0.77f},
                                  {0.31f, 0.64f, 0.94f}, {1, 0.66f, 0.29f}};

}  // namespace

void WindowRescueWheelView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_wheelItemsPool", WheelItemsPool)("_sectorDeviderPoolFactory", SectorDeviderPoolFactory);
    bind("_wheel", Wheel)("_pointer", Pointer)("_sparks", Sparks)("_blockPanel", BlockPanel);
    bind("_backgroundCloseButton", BackgroundCloseButton)("_infoButton", InfoButton);
    bind("_startRotationButton", StartRotationButton);
    bind("_buyResourceImage", BuyResourceImage)("_buyResourceCounter", BuyResourceCounter);
    bind("_progressBar", ProgressBarSlider)("_fillValueCounter", FillValueCounter);
}

void WindowRescueWheelMediator::ShowStart() {
    using This = WindowRescueWheelMediator;
    // The rest of the method works through a plain reference to the wheel, so an empty one has to
    // end here.
    if (!Data().Wheel) return CloseSelf();
    MapObjectRescueWheel& wheel = *Data().Wheel;
    WindowRescueWheelView& view = Target();
    view.SetTitle(TitleOf(wheel.Type(), LocalesCategory::UI));
    // The picture turns on the wheel's own event and not on the click, because the sector is known
    // from that event.
    Subscribe(wheel.OnRotationStart(), on<&This::StartRotation>(this));
    Subscribe(view.StartRotationButton->CLICK, on<&This::OnStartRotationClick>(this));
    Subscribe(view.BackgroundCloseButton->CLICK, on<&This::OnBackgroundClick>(this));
    Subscribe(view.InfoButton->CLICK, on<&This::OpenInfoWindow>(this));
    Subscribe(GameValuesManager().All().Changed(), on<&This::OnGameValueChanged>(this));
    UILinkStorageManager().Link(UILinkKey::Window_RescueWheel_StartButton, view.StartRotationButton);
    // HideStart leaves the flag and the panel as they were, even in the middle of a spin. Both are
    // reset here, before UpdateButton, which would return at once while the flag is set.
    _isTurning = false;
    view.BlockPanel->SetActive(false);
    InitializeContainers();
    view.BuyResourceImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(wheel.SpinCost().Resource)));
    ShowProgress(float(wheel.CurrentProgressAmount()));
    UpdateButton();
    LocationManager().CameraOptions().MoveTo(wheel.GetCenterPosition().XY(), CameraTime);
    LocationManager().CameraOptions().ZoomTo(wheel.ZoomPercent(), CameraTime);
}

// Completes the wheel if the window was closed during the spin that filled the bar.
void WindowRescueWheelMediator::ShowEnd() {
    if (Data().Wheel) Data().Wheel->TryComplete();
}

void WindowRescueWheelMediator::HideStart() {
    // The tweens are stopped first, or a turn still running could move the wheel after its angle
    // is put back to 0.
    _rotation.Kill();
    _filling.Kill();
    WindowRescueWheelView& view = Target();
    view.Wheel->Object().SetLocalAngle(0);
    view.WheelItemsPool->ReleaseAllInstances();
    view.SectorDeviderPoolFactory->ReleaseAllInstances();
}

void WindowRescueWheelMediator::InitializeContainers() {
    const auto& segments = Data().Wheel->Segments();
    // Without sectors the step would divide by zero, and the second loop, which runs once even
    // then, would take a remainder by zero.
    if (segments.empty()) return;
    const float step = 360 / float(segments.size());
    for (size_t i = 0; i < segments.size(); ++i) {
        auto* value = Target().WheelItemsPool->Get<UiRect>();
        // Sector i has its middle at -i steps: with 8 sectors the step is 45, so sector 3 stands
        // at -135.
        value->Object().SetLocalAngle(-float(i) * step);
        value->Object().GetInChildren<Label>(true)->SetText(std::to_string(segments[i].Value));
    }
    // The last sector covers half of the first divider, so that divider is drawn again on top.
    for (size_t i = 0; i <= segments.size(); ++i) {
        auto* devider = Target().SectorDeviderPoolFactory->Get<UiRect>();
        // Dividers lie half a step past the middle of a sector. With 8 sectors the first is at
        // -22.5, between sector 0 at 0 and sector 1 at -45.
        devider->Object().SetLocalAngle(-step / 2 - float(i) * step);
        auto* next = devider->Object().GetInChildren<Image>(true);  // the sector that begins there
        // A sector fills its share of the circle, 0.125 for 8 sectors; the extra divider gets 0
        // and so covers nothing.
        next->FillAmount = i < segments.size() ? step / 360 : 0;
        // The first remainder leads from the last divider back to sector 0, the second repeats the
        // eight colours: of ten sectors, sector 8 is coloured like sector 0.
        next->SetTint(SectorColors[(i + 1) % segments.size() % std::size(SectorColors)]);
    }
}

// Runs on any change of a game value, so also on one that comes during a spin; the early return
// then keeps the button disabled.
void WindowRescueWheelMediator::UpdateButton() {
    if (_isTurning || !Data().Wheel) return;
    Target().StartRotationButton->SetInteractable(Data().Wheel->CanSpin());
    ShowStock();
}

void WindowRescueWheelMediator::ShowStock() {
    const ResourceAmountModel cost = Data().Wheel->SpinCost();
    Target().BuyResourceCounter->SetText(
        Format("{0}/{1}", GameValuesManager().All().Get(cost.Resource), cost.Amount));
}

void WindowRescueWheelMediator::ShowProgress(float progress) {
    if (!Data().Wheel) return;
    const int whole = Data().Wheel->ProgressBarAmount();
    Target().ProgressBarSlider->SetRange(0, float(whole));
    // The slider takes the fraction, for a smooth filling, while the counter cuts it off: 12.7 of
    // 50 reads 12/50.
    Target().ProgressBarSlider->SetValue(progress);
    Target().FillValueCounter->SetText(Format("{0}/{1}", int(progress), whole));
}

void WindowRescueWheelMediator::OpenInfoWindow() {
    OpenWindowAbove(WindowType::UI_Window_RescueWheel_Info);
}

// --- a spin ---

void WindowRescueWheelMediator::OnStartRotationClick() {
    if (Data().Wheel && !_isTurning) Data().Wheel->TryStartSpin();
}

void WindowRescueWheelMediator::StartRotation(int sector) {
    WindowRescueWheelView& view = Target();
    _isTurning = true;
    view.BlockPanel->SetActive(true);
    view.StartRotationButton->SetInteractable(false);
    // Called directly, since UpdateButton does nothing while _isTurning is set and the counter
    // would keep its old amount.
    ShowStock();
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Rescue_Wheel_Spin);
    // Turning by the sector's own angle cancels its place on the wheel. For sector 3 of 8 that is
    // 135 - 720 = -585, which ends at the same place as 135 and brings the label at -135 to 0.
    const float angle = float(sector) * 360 / float(Data().Wheel->Segments().size()) - ExtraTurns * 360;
    _rotation = Engine::Tweens()
                    .Turn(&view.Wheel->Object(), angle, RotationTime)
                    .With(Ease::OutCubic)
                    .OnComplete(on<&WindowRescueWheelMediator::AddFillValue>(this));
}

void WindowRescueWheelMediator::AddFillValue() {
    if (!Data().Wheel) return CloseSelf();
    MapObjectRescueWheel& wheel = *Data().Wheel;
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Rescue_Wheel_Stop);
    Target().Pointer->PlayPunchAnimation();
    Target().Sparks->Play();
    // The bar still shows the amount from before the spin, so the filling starts there and ends at
    // what the wheel now counts.
    const float before = Target().ProgressBarSlider->Value();
    const auto after = float(wheel.CurrentProgressAmount());
    // The time follows the gain: from 40 to 65 on a bar of 100 takes 2 * 25 / 100 = 0.5 seconds.
    // The lower limit of 1 prevents a division by zero.
    const float time = FullBarTime * (after - before) / float(std::max(wheel.ProgressBarAmount(), 1));
    _filling = Engine::Tweens()
                   .Between(this, before, after, time, [this](float value) { ShowProgress(value); })
                   .OnComplete(on<&WindowRescueWheelMediator::Complete>(this));
}

void WindowRescueWheelMediator::Complete() {
    // Cleared before UpdateButton, which would otherwise return without enabling the button.
    _isTurning = false;
    Target().BlockPanel->SetActive(false);
    UpdateButton();
    if (Data().Wheel) Data().Wheel->TryComplete();
}

}  // namespace game
