/*
 * Runs three windows around a race for points: its announcement, the leaderboard and the reward at
 * the end. GameEventTopScoreHandler supplies the target, the time left and the members, and the
 * mediators put them into their views. The leaderboard subscribes, asks for the members and waits;
 * the answer is sorted, turned into scroll list rows and pinned copies of the player's row, and
 * yields the place that Close reports. The last window passes its place back to the handler when
 * it is hidden.
 */
#include "windows/events/TopScoreWindows.h"

#include <algorithm>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/scene/Binder.h"
#include "net/design/DesignModelExtension.h"
#include "profile/UserManager.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

static const Windows<WindowTopScoreMediator, WindowTopScoreDeliveryTimeMediator, WindowTopScoreRewardMediator>
    windows;
static const Components<TopScoreRewardBox, WindowTopScorePlayerItem> components;

namespace {

// Gives an empty text without a target, which the announcement uses to hide its panel. Goods are
// strung together as icon and score, so two goods worth 5 and 10 read as icon, 5, icon, 10, with
// two spaces after each score.
std::string WhatBringsPoints(const TopScoreTarget* target) {
    constexpr LocalizationKey Orders{"TXT_LEADERBOARD_ORDERS", LocalesCategory::UI};
    constexpr LocalizationKey Harvest{"TXT_LEADERBOARD_HARVEST", LocalesCategory::UI};
    if (!target) return {};
    if (target->Type == TopScoreTargetType::OrderBoard) return Orders(target->TargetScore);
    std::string goods;
    for (const TopScoreResourceTargetScore& each : target->TargetResources)
        goods += RichTextIconExtension::GetImageResource(each.Resource ? each.Resource->AssetName : "") +
                 std::to_string(each.Score) + "  ";
    return Harvest(goods);
}

}  // namespace

// --- the chest ---

void TopScoreRewardBox::Bind(Binder& bind) {
    bind("_rewardBoxButton", _rewardBoxButton)("_rewardBoxImage", _rewardBoxImage);
    bind("_rewardTooltip", _rewardTooltip)("_rewardsFactory", _rewardsFactory);
    _rewardBoxButton->CLICK.Add(on<&TopScoreRewardBox::Tap>(this));
}

void TopScoreRewardBox::Show(std::string_view icon, const std::vector<ResourceAmountModel>& rewards,
                             const SpriteResources& sprites) {
    // A chest may be shown again for another place; a timer left from the former one would close a
    // tooltip opened since.
    _hiding.Kill();
    _rewardTooltip->SetActive(false);
    _rewardBoxButton->Object().SetActive(!icon.empty());
    if (!icon.empty())
        _rewardBoxImage->SetSprite(Engine::Assets().Resource<Sprite>("UIIcon/" + std::string(icon)));
    ShowRewards(*_rewardsFactory, rewards, sprites);
}

void TopScoreRewardBox::Tap() {
    // Runs a copy, so the function stays alive even if the call leads to SetAction or to the end
    // of this chest.
    if (const auto action = _action) return action();
    // A second tap starts the two seconds anew.
    _hiding.Kill();
    _rewardTooltip->SetActive(true);
    _hiding = Engine::Tweens().Delay(this, 2, [this] { _rewardTooltip->SetActive(false); }).Unscaled();
}

// --- the board ---

void WindowTopScorePlayerItem::Bind(Binder& bind) {
    bind("_playerIcon", _playerIcon)("_playerName", _playerName)("_playerScore", _playerScore);
    bind("_selected", _selected)("_medals", _medals)("_placeText", _placeText)("_rewardBox", _rewardBox);
}

void WindowTopScorePlayerItem::SetData(const LeaderboardMember& member, int place,
                                       std::function<void()> onReward) {
    const SpriteResources& sprites = ResourcesManager().Sprite();
    const bool isPlayer = member.PlayerId == UserManager().UserId();
    const auto icon = sprites.TryGet(member.Icon);
    _playerIcon->SetSprite(icon ? icon : sprites.Get(NameOf(GameValue::Resource_Avatar_1)));
    _playerName->SetText(member.Name);
    _playerScore->SetText(std::to_string(member.Score));
    _selected->SetActive(isPlayer);
    // Places count from 1 and medals from 0: with three medals, place 2 lights the one at index 1,
    // and place 4 gets its number instead.
    for (size_t i = 0; i < _medals.size(); ++i)
        _medals[i]->Object().SetActive(int(i) + 1 == place);
    const bool hasMedal = place <= int(_medals.size());
    _placeText->Object().SetActive(!hasMedal);
    _placeText->SetText(std::to_string(place));

    const GameEventTopScoreHandler& event = GameEventManager().GameEventTopScoreHandler();
    _rewardBox->Show(event.GetRewardIconName(place),
                     DesignModelExtension::ToModel(event.GetRewardsForPlace(place)), sprites);
    // Null matters too: it takes away the action that a row used before may still have, so the
    // chest shows its tooltip again.
    _rewardBox->SetAction(isPlayer ? std::move(onReward) : nullptr);
}

void WindowTopScoreView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_infoButton", InfoButton)("_retryButton", RetryButton)("_timerText", TimerText);
    bind("_targetText", TargetText)("_noInternet", NoInternet)("_loading", Loading)("_scroller", Scroller);
    bind("_playerCell", PlayerCell)("_playerTopCell", PlayerTopCell)("_playerBottomCell", PlayerBottomCell);
}

void WindowTopScoreMediator::ShowStart() {
    using This = WindowTopScoreMediator;
    GameEventTopScoreHandler& event = GameEventManager().GameEventTopScoreHandler();
    Subscribe(Target().InfoButton->CLICK, on<&This::OnInfoClicked>(this));
    Subscribe(Target().RetryButton->CLICK, on<&This::RequestLeaderBoard>(this));
    Subscribe(Target().Scroller->SCROLLED, on<&This::OnScrolled>(this));
    // Subscribed before RequestLeaderBoard below, so an answer can't come too early to be heard.
    Subscribe(event.OnLeaderboardReceived(), on<&This::OnSuccess>(this));
    Subscribe(event.OnLeaderboardReceivedFailed(), on<&This::OnFailure>(this));
    Subscribe(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(), on<&This::TimerTick>(this));
    Target().PlayerTopCell->Object().SetActive(false);
    Target().PlayerBottomCell->Object().SetActive(false);
    // Until an answer has come, OnScrolled and Close treat the place as unknown.
    _playerPosition = -1;
    Target().TargetText->SetText(WhatBringsPoints(event.Target()));
    TimerTick();
    RequestLeaderBoard();
}

// Also serves the retry button, so it takes back the notice that OnFailure put up.
void WindowTopScoreMediator::RequestLeaderBoard() {
    Target().Loading->SetActive(true);
    Target().NoInternet->SetActive(false);
    GameEventManager().GameEventTopScoreHandler().RequestLeaderBoard();
}

void WindowTopScoreMediator::TimerTick() {
    const int seconds = GameEventManager().GameEventTopScoreHandler().TimeLeftEvent();
    Target().TimerText->SetText(seconds > 0 ? TimeFormatManager().FormatLeft(seconds)
                                            : std::string(LocalizationKeys::UI::TITLE_EVENT_ENDS));
}

void WindowTopScoreMediator::OnSuccess(const std::vector<LeaderboardMember>& members) {
    Target().Loading->SetActive(false);
    _members = members;
    // Stable, so members with equal scores keep the order in which they came. The index after
    // sorting is the place minus one.
    std::ranges::stable_sort(_members, std::greater(), &LeaderboardMember::Score);
    const auto player = std::ranges::find(_members, UserManager().UserId(), &LeaderboardMember::PlayerId);
    _playerPosition = player != _members.end() ? int(player - _members.begin()) : -1;
    // Comes after the sorting, because the list takes its rows from _members by index.
    Target().Scroller->SetSource(this);
    if (_playerPosition < 0) return;
    // Both copies are filled once per answer; OnScrolled then just switches them on and off.
    Fill(*Target().PlayerTopCell, _playerPosition);
    Fill(*Target().PlayerBottomCell, _playerPosition);
    OnScrolled(0);
}

void WindowTopScoreMediator::OnFailure() {
    Target().Loading->SetActive(false);
    Target().NoInternet->SetActive(true);
}

void WindowTopScoreMediator::OnInfoClicked() {
    OpenWindowAbove(WindowType::UI_Window_TopScoreInfo,
                    std::make_shared<WindowPageInfoData>("TXT_LEADERBOARD_EVENT_INFO_"));
}

// Rows share the height of the template, and OnScrolled relies on that to compute where the
// player's row lies.
float WindowTopScoreMediator::GetCellViewSize(ScrollList&, int) {
    return Target().PlayerCell->Object().Rectangle()->Size().Y;
}

Component* WindowTopScoreMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* row = list.GetCell(Target().PlayerCell);
    Fill(*row, dataIndex);
    return row;
}

void WindowTopScoreMediator::Fill(WindowTopScorePlayerItem& row, int index) {
    // The row reaches the managers through this, and SetData needs them for sprites, the user and
    // the event.
    row.InitializeBinder(Managers());
    std::function<void()> claim;
    // Without OnClose the claim stays empty and a tap on the player's chest opens the tooltip.
    // whileAlive keeps a row from closing a window that is gone.
    if (Data().OnClose) claim = whileAlive(this, [this] { Close(); });
    row.SetData(_members[size_t(index)], index + 1, std::move(claim));
}

void WindowTopScoreMediator::OnScrolled(double position) {
    if (_playerPosition < 0) return;
    ScrollList& list = *Target().Scroller;
    const double height = GetCellViewSize(list, 0);
    // The upper edge of the player's row within the visible part. With padding 10, height 100,
    // spacing 5 and index 4 it lies at 430 before scrolling: a view 400 high shows the bottom
    // copy, since 530 is more than 400. At position 500 it is -70, and the top copy appears.
    const double top = list.Padding().Top + _playerPosition * (height + list.Spacing()) - position;
    Target().PlayerTopCell->Object().SetActive(top < 0);
    Target().PlayerBottomCell->Object().SetActive(top + height > list.Object().Rectangle()->Size().Y);
}

// Offline the place isn't known. Then the race doesn't end yet, and the player can come back later.
void WindowTopScoreMediator::Close() {
    // Both are read before the base class closes the window, so the call below doesn't depend on
    // what closing leaves of them. An unknown position of -1 makes place 0 and skips the call.
    const auto onClose = Data().OnClose;
    const int place = _playerPosition + 1;
    WindowMediator::Close();
    if (onClose && place > 0) onClose(place);
}

void WindowTopScoreMediator::HideStart() {
    Target().Scroller->Clear();
}

// --- the beginning ---

void WindowTopScoreDeliveryTimeView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_goButton", GoButton)("_target", TargetPanel)("_targetText", TargetText);
}

void WindowTopScoreDeliveryTimeMediator::ShowStart() {
    UILinkStorageManager().Link(UILinkKey::Window_TopScoreDelivery_CloseButton, Target().CloseButton);
    UILinkStorageManager().Link(UILinkKey::Window_TopScoreDelivery_GoButton, Target().GoButton);
    Subscribe(Target().GoButton->CLICK, on<&WindowTopScoreDeliveryTimeMediator::GoButtonClicked>(this));
    const std::string points = WhatBringsPoints(GameEventManager().GameEventTopScoreHandler().Target());
    Target().TargetText->SetText(points);
    Target().TargetPanel->SetActive(!points.empty());
}

void WindowTopScoreDeliveryTimeMediator::GoButtonClicked() {
    Close();
    GameEventManager().GameEventTopScoreHandler().DeliveryGoButtonClicked();
}

// --- the end ---

void WindowTopScoreRewardView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_playerPositionText", PlayerPositionText)("_playerScoreText", PlayerScoreText);
    bind("_claimButton", ClaimButton)("_rewardBox", RewardBox)("_factory", Factory);
}

void WindowTopScoreRewardMediator::ShowStart() {
    const SpriteResources& sprites = ResourcesManager().Sprite();
    const int place = Data().PlayerPosition;
    Target().PlayerPositionText->SetText(LocalizationKeys::UI::TXT_PLAYER_PLACE(place));
    Target().PlayerScoreText->SetText(Data().PlayerScore);
    // No action is set on this chest, so a tap opens its tooltip.
    Target().RewardBox->Show(GameEventManager().GameEventTopScoreHandler().GetRewardIconName(place),
                             Data().PlayerRewards, sprites);
    ShowRewards(*Target().Factory, Data().PlayerRewards, sprites);
    // Closing is enough to claim, as HideStart does the crediting.
    Subscribe(Target().ClaimButton->CLICK, on<&WindowTopScoreRewardMediator::Close>(this));
}

void WindowTopScoreRewardMediator::HideStart() {
    Target().Factory->ReleaseAllInstances();
    GameEventManager().GameEventTopScoreHandler().FinishEventCollectRewards(Data().PlayerPosition);
}

}  // namespace game
