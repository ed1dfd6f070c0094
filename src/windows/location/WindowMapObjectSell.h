#pragma once

#include <functional>
#include <string>

#include "engine/ui/Image.h"
#include "location/objects/MapObjectBase.h"
#include "ui/WindowData.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// For UI_Window_MapObjectSell.
struct WindowMapObjectSellData : WindowData {
    Ref<MapObjectBase> MapObject;
    std::string SellObjectSpriteKey;
    std::string SellObjectDescriptionKey;   // a question with a place for the price
    std::function<void()> OnMapObjectSell;  // the player has agreed; the object is still there
};

class WindowMapObjectSellView : public BaseWindowView {
public:
    Ref<Label> SellDescriptionText;
    Ref<Label> SellButtonLabelText;
    Ref<Label> DiscardButtonLabelText;
    Ref<Image> SellItemImage;
    Ref<Button> SellButton;
    Ref<Button> DiscardButton;

    void Bind(Binder& bind) override;
};

// Asks before a map object is sold.
class WindowMapObjectSellMediator : public WindowMediator<WindowMapObjectSellView, WindowMapObjectSellData> {
public:
    void ShowStart() override;

private:
    void Sell();
};

}  // namespace game
