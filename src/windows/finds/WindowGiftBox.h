#pragma once

#include <string>
#include <vector>

#include "core/types/GameValue.h"
#include "net/design/MapFeatures.h"
#include "ui/widgets/DraggableList.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class WindowGiftBoxView : public BaseWindowView {
public:
    Ref<DraggableList> Gifts;

    void Bind(Binder& bind) override;
};

// Everything that waits in gift boxes. It is dragged onto the map, where placing it uses the box up.
class WindowGiftBoxMediator : public WindowMediator<WindowGiftBoxView> {
public:
    void ShowStart() override;

private:
    struct Gift {
        GameValue Value;
        std::string ObjectName;
    };
    std::string GetObjectAssetName(const GiftBox& gift) const;  // empty when there is no such thing
    void OnTakenOut(int index, PointerEvent& finger);

    std::vector<Gift> _giftBoxes;  // one for each that the player owns
};

}  // namespace game
