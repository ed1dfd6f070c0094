#pragma once

#include "engine/ui/ScrollList.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/CollectionWindowsData.h"

namespace game {

// A thing that belongs to a collection, grey until the player has one.
class WindowCollectionsCollectionItemView : public Component {
public:
    void SetData(std::shared_ptr<const Sprite> icon, int count);

    void Bind(Binder& bind) override;

private:
    Ref<GrayscaleSwitcher> _grayscaleSwitcher;
    Ref<Image> _icon;
    Ref<Label> _countText;
    Ref<SceneObject> _completeHandler;
};

// A collection, with what it brings.
class WindowCollectionsCollectionView : public Component {
public:
    void SetCollectionView(const MapObjectBuildingCollection& building, int index);

    OneListener<int> CollectClicked;  // with its place in the list

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void OnClick() { CollectClicked.Invoke(_id); }

    int _id = 0;
    Ref<ComponentBasePoolFactory> _collectionItemsFactory;
    Ref<Label> _collectionNameText;
    Ref<Label> _rewardCountText;
    Ref<Image> _rewardIcon;
    Ref<Button> _exchangeButton;
};

class WindowCollectionsView : public BaseWindowView {
public:
    Ref<Label> CollectionsAmountText;
    Ref<ScrollList> Scroller;
    Ref<WindowCollectionsCollectionView> ScrollerCell;

    void Bind(Binder& bind) override;
};

// All collections of the museum. Complete ones can be swapped for their rewards.
class WindowCollectionsMediator : public WindowMediator<WindowCollectionsView, WindowCollectionsData>,
                                  public ScrollListSource {
public:
    void ShowStart() override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void GetReward(int index);
    void Update(GameValue, int);
    void ShowCount();
};

class WindowCollectionCompleteView : public BaseWindowView {
public:
    Ref<Label> DescriptionText;
    Ref<Image> ResourceIcon;
    Ref<Label> ResourceCounter;
    Ref<Button> ApplyButton;

    void Bind(Binder& bind) override;
};

// Tells the player that a collection is complete, and leads to the museum, where it can be swapped.
class WindowCollectionCompleteMediator
    : public WindowMediator<WindowCollectionCompleteView, WindowCollectionCompleteData> {
public:
    void ShowStart() override;

private:
    void Apply();
};

}  // namespace game
