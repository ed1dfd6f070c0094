/*
 * Declares two windows that show delayed rewards and hand them over on hiding, with the list parts
 * that the exchange window needs. Its view holds two scroll delegates, each with its own resources
 * and row template, so the two lists share no state.
 */
#pragma once

#include <vector>

#include "engine/ui/ScrollList.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowDelayedRewardData.h"

namespace game {

class SpriteResources;

class WindowDelayedRewardView : public BaseWindowView {
public:
    Ref<Label> InformationText;
    Ref<Button> ClaimButton;
    Ref<ComponentBasePoolFactory> ItemPoolFactory;

    void Bind(Binder& bind) override;
};

// A row of the list that WindowDelayedRewardScrollDelegate fills.
class WindowDelayedRewardCellView : public Component {
public:
    // Shows the resources from `start` on, as many as there is room for.
    void SetData(const std::vector<ResourceAmountModel>& resources, size_t start, SpriteResources& sprites);

    void Bind(Binder& bind) override;

private:
    // Filled by Bind; its size is the number of resources a row can show.
    std::vector<Ref<RewardResourceItem>> _items;
};

// Fills a list with resources, three to a row.
class WindowDelayedRewardScrollDelegate : public Component, public ScrollListSource {
public:
    // Has to be called before the list asks for cells. The vector is taken by value and kept, as
    // rows are filled later, while scrolling.
    void SetData(std::vector<ResourceAmountModel> resources, SpriteResources& sprites);

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

    void Bind(Binder& bind) override;

private:
    Ref<ScrollList> _scroller;
    Ref<WindowDelayedRewardCellView> _row;
    std::vector<ResourceAmountModel> _resources;
    // Not owned, and null until SetData; GetCellView uses it unchecked, so it has to outlive the
    // list's use of this source.
    SpriteResources* _sprites = nullptr;
};

class WindowDelayedRewardExchangeView : public BaseWindowView {
public:
    Ref<Label> InformationText;
    Ref<Button> ClaimButton;
    Ref<WindowDelayedRewardScrollDelegate> ExchangeScroller;
    Ref<WindowDelayedRewardScrollDelegate> RewardsScroller;

    void Bind(Binder& bind) override;
};

class WindowDelayedRewardMediator : public WindowMediator<WindowDelayedRewardView, WindowDelayedRewardData> {
public:
    void ShowStart() override;
    void HideStart() override;
};

class WindowDelayedRewardExchangeMediator
    : public WindowMediator<WindowDelayedRewardExchangeView, WindowDelayedRewardEchangeData> {
public:
    void ShowStart() override;
    // The same hand-over as in the other window, but there are no pooled items to release first.
    void HideStart() override { Data().HandOver(Managers()); }
};

}  // namespace game
