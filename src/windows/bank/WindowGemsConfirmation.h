#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/types/GameValue.h"
#include "engine/ui/Image.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class ISpeedUpUser;

enum class GemsConfirmationType {
    SkipWait,   // the end of a wait; the price sinks with the time that is left
    GemsSpend,  // something for a fixed price
    Special,    // the same, with a picture of it
};

// For UI_Window_GemsConfirmation. Windows that sell something open it through ConfirmPayment
// (windows/bank/Payment.h).
struct WindowGemsConfirmationData : WindowData {
    GemsConfirmationType Type = GemsConfirmationType::GemsSpend;
    GameValue Currency = GameValue::Hard;
    int Price = 0;
    std::string Question;
    std::shared_ptr<const Sprite> MainIcon;  // null: the type's own
    Ref<Tracked> SpeedUpUser;                // the ISpeedUpUser who waits
    std::function<void()> ApplyCallback;     // takes the price
    std::function<void()> CancelCallback;    // the window has closed in any other way
};

class WindowGemsConfirmationView : public BaseWindowView {
public:
    Ref<Label> InfoText;
    Ref<Button> ConfirmButton;
    Ref<Label> PriceText;
    Ref<Image> PriceResourceImage;
    std::vector<Ref<Image>> MainIcons;  // one for each type

    void Bind(Binder& bind) override;
};

// Asks the player before something is paid for.
class WindowGemsConfirmationMediator
    : public WindowMediator<WindowGemsConfirmationView, WindowGemsConfirmationData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    ISpeedUpUser* SpeedUpUser() const;
    void UpdateSkipCost();
    void OnProductionComplete() { CloseSelf(); }
    void ConfirmClick();

    bool _isApplied = false;
};

}  // namespace game
