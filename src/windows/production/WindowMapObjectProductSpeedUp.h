/*
 * Gives the speed-up window its widgets and a mediator that stores nothing itself: the time, the
 * cost and the amounts are read from the window's data, the object and the player's values
 * whenever they are drawn.
 */
#pragma once

#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "location/objects/ISpeedUpUser.h"
#include "ui/widgets/AnchoredPanel.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/ProductionWindowsData.h"

namespace game {

class WindowMapObjectProductSpeedUpView : public BaseWindowView {
public:
    Ref<AnchoredPanel> Content;
    Ref<Image> ProductImage;
    Ref<Label> ProductAmount;
    Ref<Label> TimerText;
    Ref<Label> StagesText;
    Ref<Button> SkipButton;
    Ref<Image> BoosterImage;
    Ref<Label> BoosterAmount;

    void Bind(Binder& bind) override;
};

// Hangs over something that grows or is made, and offers to hasten it.
class WindowMapObjectProductSpeedUpMediator
    : public WindowMediator<WindowMapObjectProductSpeedUpView, WindowMapObjectProductSpeedUpData> {
public:
    void ShowStart() override;
    void ShowEnd() override;

private:
    // Null for an object that can't be sped up, so callers test the result. It is looked up at
    // each call, and no pointer is kept in between.
    ISpeedUpUser* User() const { return dynamic_cast<ISpeedUpUser*>(Data().MapObject.Get()); }
    void SetTime();
    // Which value changed is not checked; the booster may be the one.
    void OnValueChanged(GameValue, int) { SetTime(); }
    void SkipButtonClick();
};

}  // namespace game
