/*
 * Fills and updates the window that hangs by a map object and offers to skip the rest of its
 * production for a booster. ShowStart writes what stays the same while the window is open, then
 * subscribes to the object, whose ticks keep the time and the cost current and whose completion
 * closes the window. The skip button doesn't close it directly: the callback in the window's data
 * is given a closure that does, and decides when to call it.
 */
#include "windows/production/WindowMapObjectProductSpeedUp.h"

#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowMapObjectProductSpeedUpMediator> windows;

void WindowMapObjectProductSpeedUpView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_content", Content)("_productImage", ProductImage)("_productAmount", ProductAmount);
    bind("_timer", TimerText)("_stages", StagesText)("_skipButton", SkipButton);
    bind("_boosterImage", BoosterImage)("_boosterAmount", BoosterAmount);
}

void WindowMapObjectProductSpeedUpMediator::ShowStart() {
    using This = WindowMapObjectProductSpeedUpMediator;
    // Null when the object doesn't implement ISpeedUpUser. This is tested before the first
    // subscription, so a window that closes at once has subscribed to nothing here.
    ISpeedUpUser* user = User();
    // The window may have waited for others, and the object may be gone.
    if (!user || Data().MapObject->IsDestroyed()) return CloseSelf();
    const WindowMapObjectProductSpeedUpData& data = Data();
    WindowMapObjectProductSpeedUpView& view = Target();
    view.SetTitle(TitleOf(NameOf(data.Product)));
    view.ProductImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(data.Product)));
    view.ProductAmount->SetText("+" + std::to_string(data.ProductAmount));
    // A product without a booster can only be waited for: the button is hidden, and no picture is
    // looked up for None.
    const bool canBeSpedUp = data.Booster != GameValue::None;
    view.SkipButton->Object().SetActive(canBeSpedUp);
    if (canBeSpedUp) view.BoosterImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(data.Booster)));
    view.StagesText->Object().SetActive(data.StagesTotal > 1);
    view.StagesText->SetText(LocalizationKeys::UI::TXT_RESOURCE_LEFT(data.StagesLeft, data.StagesTotal));
    view.Content->Follow(*data.MapObject);
    // Called once by hand, since the labels would otherwise keep their old text until the first
    // tick.
    SetTime();

    Subscribe(view.SkipButton->CLICK, on<&This::SkipButtonClick>(this));
    Subscribe(LocationManager().Input().OnPointerDeselect, on<&This::CloseSelf>(this));
    Subscribe(GameValuesManager().All().Changed(), on<&This::OnValueChanged>(this));
    Subscribe(user->OnProductionComplete(), on<&This::CloseSelf>(this));
    Subscribe(user->OnSecondTickCallback(), on<&This::SetTime>(this));
}

void WindowMapObjectProductSpeedUpMediator::ShowEnd() {
    UILinkStorageManager().Link(UILinkKey::Window_MapObject_SpeedUp_Button, Target().SkipButton);
    Target().Object().SetAsFirstSibling();
}

// Runs on each tick and on each change of the player's values. With 3 boosters owned and a cost of
// 5 the label reads "3/5"; the cost is asked for anew each time, as it may depend on the time
// left.
void WindowMapObjectProductSpeedUpMediator::SetTime() {
    const ISpeedUpUser* user = User();
    if (!user) return;
    Target().TimerText->SetText(TimeFormatManager().FormatLeft(user->GetTimeLeft()));
    Target().BoosterAmount->SetText(std::to_string(GameValuesManager().All().Get(Data().Booster)) + "/" +
                                    std::to_string(user->GetSkipCost()));
}

void WindowMapObjectProductSpeedUpMediator::SkipButtonClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Both are copied out of the window's data, because the callback may close the window while it
    // is still running.
    const Ref<MapObjectBase> object = Data().MapObject;
    const auto skip = Data().OnSkip;
    if (object && skip) skip([this] { CloseSelf(); });
}

}  // namespace game
