#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "characters/effects/RewardsEffectHandler.h"
#include "core/types/LocationType.h"
#include "engine/ui/ScrollList.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class SpriteResources;

// Rewards that were earned while the player was away, for the two windows below. They are the player's as
// soon as the window is asked for, and go to UI_Window_Rewards however it is closed.
struct WindowDelayedRewardData : WindowData {
    explicit WindowDelayedRewardData(std::vector<ResourceAmountModel> rewards = {}, RewardSource source = {},
                                     std::string bodyText = {}, std::function<void()> onClaimed = {})
        : Rewards(std::move(rewards)),
          Source(std::move(source)),
          BodyText(std::move(bodyText)),
          OnClaimed(std::move(onClaimed)) {}

    void OnRequest(ManagersContexts& managers) override;
    void OnDropped(ManagersContexts& managers) override;
    // When the window closes.
    void HandOver(ManagersContexts& managers) const;

    std::vector<ResourceAmountModel> Rewards;
    RewardSource Source;
    std::string BodyText;  // the key of a text; there is a common one for an empty key
    std::function<void()> OnClaimed;
};

// For a location that has closed: what the player had gathered there, and gets something else for.
struct WindowDelayedRewardEchangeData : WindowDelayedRewardData {
    WindowDelayedRewardEchangeData() = default;
    WindowDelayedRewardEchangeData(std::vector<ResourceAmountModel> rewards,
                                   std::vector<ResourceAmountModel> exchangeResources, RewardSource source,
                                   game::LocationType location)
        : WindowDelayedRewardData(std::move(rewards), std::move(source)),
          ExchangeResources(std::move(exchangeResources)),
          LocationType(location) {}

    std::vector<ResourceAmountModel> ExchangeResources;
    game::LocationType LocationType = game::LocationType::Location_None;
};

class WindowDelayedRewardView : public BaseWindowView {
public:
    Ref<Label> InformationText;
    Ref<Button> ClaimButton;
    Ref<ComponentBasePoolFactory> ItemPoolFactory;

    void Bind(Binder& bind) override;
};

// A row of a list below.
class WindowDelayedRewardCellView : public Component {
public:
    // From this one on, as many as there is room for.
    void SetData(const std::vector<ResourceAmountModel>& resources, size_t start, SpriteResources& sprites);

    void Bind(Binder& bind) override;

private:
    std::vector<Ref<RewardResourceItem>> _items;
};

// Fills a list with resources, three to a row.
class WindowDelayedRewardScrollDelegate : public Component, public ScrollListSource {
public:
    void SetData(std::vector<ResourceAmountModel> resources, SpriteResources& sprites);

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

    void Bind(Binder& bind) override;

private:
    Ref<ScrollList> _scroller;
    Ref<WindowDelayedRewardCellView> _row;
    std::vector<ResourceAmountModel> _resources;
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
    void HideStart() override { Data().HandOver(Managers()); }
};

}  // namespace game
