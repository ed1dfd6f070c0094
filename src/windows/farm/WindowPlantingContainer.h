#pragma once

#include "ui/widgets/DraggableList.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/FarmWindowsData.h"
#include "windows/production/ItemBubble.h"

namespace game {

class MapObjectBase;

class WindowPlantingContainerView : public BaseWindowView {
public:
    Ref<engine::CanvasGroup> Panel;  // hidden while the player plants, but for the plant under the finger
    Ref<DraggableList> Plants;
    Ref<ItemBubble> Bubble;

    void Bind(Binder& bind) override;
};

// Offers seeds or saplings. The finger takes one out and goes over all plots that it is to be planted in; the
// window makes room for that once the finger has left it.
class WindowPlantingContainerMediator
    : public WindowMediator<WindowPlantingContainerView, WindowPlantingContainerData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    void OnPressed(int) { Target().Bubble->Hide(); }
    void OnAsked(int index, bool isLocked);
    void OnTakenOut(int index, PointerEvent&);
    void OnTakenBack(int index);
    void OnReleased(int);
    void OnPlantCreated(MapObjectBase&, MapObjectBase&);
    void OnPlantFailed();
    void OnPointerDeselect();
    void SetVisible(bool isVisible);

    bool _isPlanting = false;  // the finger has planted something
};

}  // namespace game
