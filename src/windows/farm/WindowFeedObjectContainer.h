#pragma once

#include "ui/widgets/MovableImage.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/FarmWindowsData.h"

namespace game {

class WindowFeedObjectContainerView : public BaseWindowView {
public:
    Ref<MovableImage> Feed;
    Ref<UiRect> MoveZone;
    Ref<Button> HintButton;
    Ref<Label> NameText;
    Ref<Label> StockText;
    Ref<Label> PriceText;

    void Bind(Binder& bind) override;
};

// Offers a portion of feed, which the player drags to where the animals are, and buys there if none is left.
class WindowFeedObjectContainerMediator
    : public WindowMediator<WindowFeedObjectContainerView, WindowFeedObjectContainerData> {
public:
    void ShowStart() override;

private:
    void ShowStock();
    void OnGameValueChanged(GameValue, int) { ShowStock(); }  // feed may still be flying to the player
    void OnRectDrag(PointerEvent& event);
    void OnPointerDeselect() { CloseSelf(); }
    void UseHint();
};

}  // namespace game
