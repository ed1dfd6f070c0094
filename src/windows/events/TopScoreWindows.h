#pragma once

#include <functional>
#include <vector>

#include "core/managers/ComponentManagersBinder.h"
#include "engine/ui/ScrollList.h"
#include "net/records/Messages.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowTopScoreData.h"

namespace game {

class SpriteResources;

// The windows of the race for places.

// The chest that a place earns. A tap shows for two seconds what is in it.
class TopScoreRewardBox : public Component {
public:
    // Without an icon there is no chest.
    void Show(std::string_view icon, const std::vector<ResourceAmountModel>& rewards,
              const SpriteResources& sprites);
    // What a tap does instead, if there is something.
    void SetAction(std::function<void()> action) { _action = std::move(action); }

    void Bind(Binder& bind) override;

private:
    void Tap();

    Ref<Button> _rewardBoxButton;
    Ref<Image> _rewardBoxImage;
    Ref<SceneObject> _rewardTooltip;
    Ref<ComponentBasePoolFactory> _rewardsFactory;
    std::function<void()> _action;
    Tween _hiding;
};

// A row of the leaderboard. That of the player looks different.
class WindowTopScorePlayerItem : public ComponentManagersBinder {
public:
    void SetData(const LeaderboardMember& member, int place, std::function<void()> onReward);

    void Bind(Binder& bind) override;

private:
    Ref<Image> _playerIcon;
    Ref<Label> _playerName;
    Ref<Label> _playerScore;
    Ref<SceneObject> _selected;
    std::vector<Ref<Image>> _medals;  // of the first places
    Ref<Label> _placeText;            // of the others
    Ref<TopScoreRewardBox> _rewardBox;
};

class WindowTopScoreView : public BaseWindowView {
public:
    Ref<Button> InfoButton;
    Ref<Button> RetryButton;
    Ref<Label> TimerText;
    Ref<Label> TargetText;
    Ref<SceneObject> NoInternet;
    Ref<SceneObject> Loading;
    Ref<ScrollList> Scroller;
    Ref<WindowTopScorePlayerItem> PlayerCell;
    // The player's row again, for as long as the list is scrolled away from it.
    Ref<WindowTopScorePlayerItem> PlayerTopCell;
    Ref<WindowTopScorePlayerItem> PlayerBottomCell;

    void Bind(Binder& bind) override;
};

// The leaderboard: shows how the player and the others are doing.
class WindowTopScoreMediator : public WindowMediator<WindowTopScoreView, WindowTopScoreData>,
                               public ScrollListSource {
public:
    void ShowStart() override;
    void Close() override;
    void HideStart() override;

    int GetNumberOfCells(ScrollList&) override { return int(_members.size()); }
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void RequestLeaderBoard();
    void TimerTick();
    void OnSuccess(const std::vector<LeaderboardMember>& members);
    void OnFailure();
    void OnInfoClicked();
    void OnScrolled(double position);
    void Fill(WindowTopScorePlayerItem& row, int index);

    std::vector<LeaderboardMember> _members;  // the best first
    int _playerPosition = -1;                 // among them; -1: not known
};

class WindowTopScoreDeliveryTimeView : public BaseWindowView {
public:
    Ref<SceneObject> TargetPanel;
    Ref<Label> TargetText;
    Ref<Button> GoButton;

    void Bind(Binder& bind) override;
};

// Tells that a race has begun.
class WindowTopScoreDeliveryTimeMediator : public WindowMediator<WindowTopScoreDeliveryTimeView> {
public:
    void ShowStart() override;

private:
    void GoButtonClicked();
};

class WindowTopScoreRewardView : public BaseWindowView {
public:
    Ref<Label> PlayerPositionText;
    Ref<Label> PlayerScoreText;
    Ref<Button> ClaimButton;
    Ref<TopScoreRewardBox> RewardBox;
    Ref<ComponentBasePoolFactory> Factory;

    void Bind(Binder& bind) override;
};

// Shows what the player's place has earned. It is credited however the window closes.
class WindowTopScoreRewardMediator
    : public WindowMediator<WindowTopScoreRewardView, WindowTopScoreRewardData> {
public:
    void ShowStart() override;
    void HideStart() override;
};

}  // namespace game
