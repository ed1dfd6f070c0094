#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/types/GameValue.h"
#include "net/design/MapFeatures.h"
#include "ui/widgets/DraggableList.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

struct WindowBuildingPlacementData;

class WindowGiftBoxView : public BaseWindowView {
public:
    Ref<DraggableList> Gifts;

    void Bind(Binder& bind) override;
};

// Everything that waits in gift boxes. It is dragged onto the map, or put into the middle of the screen by a
// tap; placing it uses the box up.
class WindowGiftBoxMediator : public WindowMediator<WindowGiftBoxView> {
public:
    void ShowStart() override;

private:
    struct Gift {
        GameValue Value;
        std::string ObjectName;
    };
    std::string GetObjectAssetName(const GiftBox& gift) const;  // empty when there is no such thing
    std::shared_ptr<WindowBuildingPlacementData> PlacementOf(const Gift& gift) const;
    void OnTakenOut(int index, PointerEvent& finger);
    void OnAsked(int index, bool isLocked);

    std::vector<Gift> _giftBoxes;  // one for each that the player owns
};

}  // namespace game
