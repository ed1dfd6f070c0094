#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Slider.h"
#include "net/design/Progression.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// A chest at a milestone. Held down, it shows what is in it.
class WindowExplorationPointsChest : public Component {
public:
    Ref<GrayscaleSwitcher> Grayscale;
    Ref<ComponentBasePoolFactory> RewardPoolFactory;
    Ref<Button> ClaimButton;
    Ref<SceneObject> Icon;

    void Bind(Binder& bind) override;
};

// Something that can be had from a milestone on. Held down, it says what it is.
class WindowExplorationPointsObject : public Component {
public:
    Ref<Image> Icon;
    Ref<Label> ObjectLvl;
    Ref<SceneObject> ObjectLock;
    Ref<GrayscaleSwitcher> Grayscale;

    void Bind(Binder& bind) override;
};

// What a milestone gives, over the track or below it.
class WindowExplorationPointsItem : public Component {
public:
    Ref<WindowExplorationPointsChest> Chest;
    Ref<ComponentBasePoolFactory> ObjectFactory;

    void SetLockView(bool isReached, bool isClaimed);
    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _checkMarkComplete;
    Ref<SceneObject> _backgroundLock;
};

// A milestone on the track, and the way to it.
class WindowExplorationPointsCellView : public Component {
public:
    Ref<WindowExplorationPointsItem> TopItem;
    Ref<WindowExplorationPointsItem> BottomItem;
    Ref<Label> ExplorationCount;
    Ref<Slider> ProgressSlider;
    Ref<SceneObject> FillPoint;
    OneListener<int> OnClaimClick;  // with the milestone's place in the list

    void SetIndex(int index) { _index = index; }
    void Bind(Binder& bind) override;
    void OnCreate() override;

private:
    void Click() { OnClaimClick.Invoke(_index); }

    int _index = 0;
};

class WindowExplorationPointsView : public BaseWindowView {
public:
    Ref<Button> InfoButton;
    Ref<Label> ExplorationCounter;
    Ref<ScrollList> ListScroller;
    Ref<WindowExplorationPointsCellView> Cell;

    void Bind(Binder& bind) override;
};

// The milestones of exploration along a track: chests to be claimed, and what can be had from then on.
class WindowExplorationPointsMediator : public WindowMediator<WindowExplorationPointsView>,
                                        public ScrollListSource {
public:
    void ShowStart() override;

    int GetNumberOfCells(ScrollList&) override { return int(_milestones.size()); }
    float GetCellViewSize(ScrollList&, int) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    int Points() const;
    void OnPointsChanged(int);
    void ShowChest(const ExplorationPoints& milestone, WindowExplorationPointsItem& item);
    void ShowObjects(const ExplorationPoints& milestone, WindowExplorationPointsItem& item);
    // True when the player can have it already.
    bool ShowObject(const std::string& name, int level, bool isReached, WindowExplorationPointsItem& item);
    int UnlockLevelOf(const ExplorationPointUnlock& unlock) const;
    void ClaimReward(int index);
    void ShowInfoWindow();

    std::vector<Link<ExplorationPoints>> _milestones;
};

}  // namespace game
