/*
 * Gives the HUD's corner buttons their actions and keeps their marks up to date. The mediators
 * share one pattern: Bind finds the parts by name, OnMediate adds listeners, Refresh draws the
 * marks from the managers' current data, and OnClick opens a window, a location or the settings
 * panel. The counts and quest states are read from the managers when needed, so Refresh can be
 * repeated freely. The settings panel is different in that its open state is kept here, in
 * _isOpen.
 */
#include "windows/hud/HUDButtons.h"

#include <algorithm>

#include "content/audio/SoundController.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationMarketNotificationHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/InboxManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowMainMapData.h"

namespace game {

static const Components<MainHUDHomeMediator, MainHUDInventoryMediator, MainHUDMapMediator,
                        MainHUDMarketMediator, MainHUDSettingsMediator, MainHUDTasksMediator>
    components;

void MainHUDHomeMediator::OnClick() {
    LocationManager().Loader().LoadLocation(LocationType::Location_01);
}

void MainHUDMapMediator::OnClick() {
    LocationManagementHandler& locations = LocationManager().Management();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Map_Open);
    // The window learns through its data which location was opened last; the stored id is cast to
    // LocationType for that.
    WindowsManager().Open(WindowType::UI_Window_MainMap, std::make_shared<WindowMainMapData>(
                                                             LocationType(locations.LastOpenedLocationId())));
    locations.ForceUpdateTimer();
}

// --- market ---

void MainHUDMarketMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_badge", _badge)("_badgeLabel", _badgeLabel);
}

void MainHUDMarketMediator::OnMediate() {
    // The event brings the new count along, so ShowCount takes it straight; Refresh has to ask the
    // handler for it.
    LocationManager().LocationMarketNotification().OnDataUpdated.Add(
        on<&MainHUDMarketMediator::ShowCount>(this));
}

void MainHUDMarketMediator::Refresh() {
    ShowCount(LocationManager().LocationMarketNotification().GetAllNotificationCount());
}

void MainHUDMarketMediator::ShowCount(int count) {
    // At zero the badge is hidden, so the "0" written next is not meant to be seen.
    _badge->SetActive(count > 0);
    _badgeLabel->SetText(std::to_string(count));
}

void MainHUDMarketMediator::OnClick() {
    WindowsManager().Open(WindowType::UI_Window_Market);
}

// --- quests ---

void MainHUDTasksMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_completeQuestBadge", _completeQuestBadge)("_newQuestBadge", _newQuestBadge);
}

void MainHUDTasksMediator::OnMediate() {
    QuestProgressDataHandler& quests = QuestManager().QuestProgressData();
    quests.OnQuestCompleted().Add(on<&MainHUDTasksMediator::OnQuestCompleted>(this));
    quests.OnQuestOpen().Add(on<&MainHUDTasksMediator::OnQuestOpened>(this));
    // A claim needs a full Refresh: the claimed quest may have been the last complete one, and
    // then the mark for a new quest may appear.
    quests.OnQuestClaimed().Add(on<&MainHUDTasksMediator::Refresh>(this));
}

void MainHUDTasksMediator::Refresh() {
    const QuestProgressData& quests = QuestManager().QuestProgressData().Data();
    const bool isAnyComplete =
        std::ranges::any_of(quests.ActiveQuestData, &QuestProgressActiveData::IsCompleted);
    // At most one mark is lit here, and completion wins: with one complete quest and a new one,
    // just the first badge shows. With no active quests any_of is false, so IsNewQuestAdded alone
    // decides.
    _completeQuestBadge->SetActive(isAnyComplete);
    _newQuestBadge->SetActive(!isAnyComplete && quests.IsNewQuestAdded);
}

// A new quest is marked even while another one is complete: the latest news comes first.
void MainHUDTasksMediator::OnQuestOpened(const std::string&) {
    // Lasts until the next Refresh, which puts a complete quest first again.
    _completeQuestBadge->SetActive(false);
    _newQuestBadge->SetActive(true);
}

void MainHUDTasksMediator::OnClick() {
    WindowsManager().Open(WindowType::UI_Window_QuestCards);
    QuestProgressDataHandler& quests = QuestManager().QuestProgressData();
    // Has to come before Refresh, which would light the mark for a new quest again. A mark for a
    // complete quest stays after the click.
    quests.SetNewQuestAdded(false);
    Refresh();
}

// --- inventory ---

std::span<const UILinkKey> MainHUDInventoryMediator::RecipientLinkKeys() const {
    // The span does not own the keys, so the array must be static; a plain local one would be gone
    // when the caller reads it.
    static constexpr UILinkKey Keys[] = {UILinkKey::HUD_Inventory_Button};
    return Keys;
}

void MainHUDInventoryMediator::OnMediate() {
    BaseRecipientListenerHudMediator::OnMediate();
    GameValuesManager().All().OnResourceAdded().Add(on<&MainHUDInventoryMediator::OnReceived>(this));
}

void MainHUDInventoryMediator::OnReceived(GameValue value, int) {
    using enum GameValue;
    // Several of these have a counter of their own in the HUD that answers a gain, and the
    // inventory would answer it a second time.
    for (const GameValue other : {Energy, Hard, Soft, XP, ExplorationPoints, Dynamite})
        if (value == other) return;
    const Link<Resource> resource =
        DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(value));
    // A value without settings passes this check and is still announced; just a known resource of
    // the gift box category stays silent.
    if (resource && resource->Category == Resource::GiftBoxes) return;
    PlayPunchAnimation();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Item_Received);
}

void MainHUDInventoryMediator::OnClick() {
    // Closed first, so that an inventory that is already open starts afresh.
    WindowsManager().Close(WindowType::UI_Window_Inventory);
    WindowsManager().Open(WindowType::UI_Window_Inventory);
}

// --- settings ---

void MainHUDSettingsMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_openSettingsButton", _openSettingsButton)("_openInboxButton", _openInboxButton);
    bind("_hideModeButton", _hideModeButton)("_hideModeRedStick", _hideModeRedStick);
    bind("_dropdown", _dropdown)("_arrow", _arrow);
    bind("_notification", _notification)("_inboxCount", _inboxCount)("_inboxCountLabel", _inboxCountLabel);
}

void MainHUDSettingsMediator::Refresh() {
    const int letters = InboxManager().NewItemsCount();
    _notification->SetActive(letters > 0);
    _inboxCount->SetActive(letters > 0);
    _inboxCountLabel->SetText(std::to_string(letters));
}

void MainHUDSettingsMediator::OnMediate() {
    _openSettingsButton->CLICK.Add(on<&MainHUDSettingsMediator::OpenSettings>(this));
    _openInboxButton->CLICK.Add(on<&MainHUDSettingsMediator::OpenInbox>(this));
    _hideModeButton->CLICK.Add(on<&MainHUDSettingsMediator::ChangeShowMode>(this));
    LocationManager().HideMode().OnViewChanged().Add(on<&MainHUDSettingsMediator::UpdateShowMode>(this));
    // A letter may come at any time.
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(on<&MainHUDSettingsMediator::Refresh>(this));
    // Draws the stick for the default mode until OnViewChanged reports another.
    UpdateShowMode(true);
}

void MainHUDSettingsMediator::OnClick() {
    _isOpen = !_isOpen;
    UpdateDropdown(0.2f);
}

void MainHUDSettingsMediator::OnHide() {
    // Does not close the panel, since _isOpen keeps its value. Zero seconds puts the panel
    // straight to the place that fits this state, instead of leaving it halfway.
    UpdateDropdown(0);
}

// Closed, the panel lies beyond the edge of the screen.
void MainHUDSettingsMediator::UpdateDropdown(float seconds) {
    // After two quick clicks the earlier movement would otherwise pull the panel against the new
    // one.
    _dropdownTween.Kill();
    // The width is read at every call, so the shift follows the panel's size: one 300 wide moves
    // to 300 when closed and to 0 when open.
    const float x = _isOpen ? 0 : _dropdown->Size().X;
    _dropdownTween = Engine::Tweens().MoveAnchoredX(&_dropdown->Object(), x, seconds);
    // A negative scale mirrors the arrow, and it does so at once, without waiting for the panel.
    _arrow->SetLocalScale({_isOpen ? -1.f : 1.f, 1});
}

void MainHUDSettingsMediator::OpenSettings() {
    WindowsManager().Close(WindowType::UI_Window_Settings);
    WindowsManager().Open(WindowType::UI_Window_Settings);
}

void MainHUDSettingsMediator::OpenInbox() {
    WindowsManager().Open(WindowType::UI_Window_Inbox);
}

void MainHUDSettingsMediator::ChangeShowMode() {
    // The red stick is not touched here: it follows through OnViewChanged, and so also shows
    // changes made elsewhere.
    LocationManager().HideMode().ChangeState();
}

}  // namespace game
