#pragma once

#include "ui/widgets/AnchoredPanel.h"
#include "ui/widgets/MovableImage.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/FarmWindowsData.h"

namespace game {

class WindowHarvestReapView : public BaseWindowView {
public:
    Ref<MovableImage> Tool;
    Ref<UiRect> MoveZone;
    Ref<AnchoredPanel> Content;

    void Bind(Binder& bind) override;
};

// Offers the sickle beside a ripe crop. The finger takes it and goes over all fields that are to be cut.
class WindowHarvestReapMediator : public WindowMediator<WindowHarvestReapView, WindowHarvestReapData> {
public:
    void ShowStart() override;
    void HideEnd() override;

private:
    void OnImagePointerDown(MovableImage&);
    void OnImageDrag(PointerEvent& event);
    void OnImagePointerUp();
    void OnPointerDeselect();

    bool _isInUse = false;
};

}  // namespace game
