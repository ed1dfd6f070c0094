#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "net/design/Buildings.h"
#include "ui/widgets/AnchoredPanel.h"
#include "ui/widgets/CellSwipe.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/OrderWindowsData.h"
#include "windows/location/SkinViewComponent.h"

namespace game {

class WindowWorkersBuildingView : public BaseWindowView {
public:
    Ref<AnchoredPanel> Content;
    Ref<Label> BuildingName;
    Ref<Label> AmountWorkers;
    Ref<Label> WorkersAvailable;
    Ref<Label> TotalWorkers;
    Ref<game::SkinViewComponent> SkinViewComponent;

    void Bind(Binder& bind) override;
};

// Shows over a house of workers how many live there, how many of their kind are free, and how many workers
// the player has in all.
class WindowWorkersBuildingMediator
    : public WindowMediator<WindowWorkersBuildingView, WindowWorkerBuildingData> {
public:
    void ShowStart() override;

private:
    void ShowWorkers();
    void OnPointerDeselect() { CloseSelf(); }
};

// An offer of the shop: some workers, for a time and a price.
class WindowWorkerShopCell : public Component {
public:
    OneListener<int> OnHireButtonPress;  // with its place in the shop

    void Show(int index, const WorkersShopItem& pack, const ManagersGetters& game);

    void Bind(Binder& bind) override;

private:
    void Hire() { OnHireButtonPress.Invoke(_index); }

    int _index = 0;
    Ref<Image> _workersImage;
    Ref<Label> _workersCount;
    Ref<Label> _workersDuration;
    Ref<Button> _hireButton;
    Ref<Label> _price;
    Ref<Image> _currencyImage;
};

class WindowWorkerShopView : public BaseWindowView {
public:
    Ref<ScrollList> Scroller;
    Ref<WindowWorkerShopCell> Cell;

    void Bind(Binder& bind) override;
};

// Offers workers for hire when a workshop has too few.
class WindowWorkerShopMediator : public WindowMediator<WindowWorkerShopView, WindowWorkerShopData>,
                                 public ScrollListSource {
public:
    void ShowStart() override;

    int GetNumberOfCells(ScrollList&) override { return int(_packs.size()); }
    float GetCellViewSize(ScrollList&, int) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void OnBeginDrag(PointerEvent&);
    void OnEndDrag(PointerEvent&);
    void Hire(int index);

    std::vector<Link<WorkersShopItem>> _packs;  // by their order
    CellSwipe _swipe;
    int _current = 0;  // the first that is in sight
};

}  // namespace game
