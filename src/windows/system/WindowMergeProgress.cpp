/*
 * Fills two panels of the same kind, one from the values in the running game and one from the
 * conflicting profile in the window's data, and passes the player's pick on through the callbacks
 * in that data. A pick locks both buttons. After that, the manager's End event closes the window,
 * or its Error event unlocks the buttons for another try.
 */
#include "windows/system/WindowMergeProgress.h"

#include <string>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "core/types/LocationType.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "net/NetData.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/data/CommonInfoWindowData.h"

namespace game {

static const Windows<MergeProgressMediator> windows;
static const Components<ProgressItemView> components;

void ProgressItemView::Bind(Binder& bind) {
    bind("_timeLabel", TimeLabel)("_locationIcon", LocationIcon)("_locationLabel", LocationLabel);
    bind("_levelLabel", LevelLabel)("_xpLabel", XpLabel);
    bind("_softLabel", SoftLabel)("_hardLabel", HardLabel)("_epLabel", EpLabel);
    bind("_buttonSelect", ButtonSelect);
}

void MergeProgressView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_local", Local)("_server", Server);
}

void MergeProgressMediator::ShowStart() {
    using Self = MergeProgressMediator;
    // Error and End are the two ways out of the locked state that a pick leaves behind. Without
    // them the buttons would stay off and the window open.
    Subscribe(MergeProgressManager().Error(), on<&Self::OnRegisterFail>(this));
    Subscribe(MergeProgressManager().End(), on<&Self::CloseSelf>(this));
    Subscribe(Target().Local->ButtonSelect->CLICK, on<&Self::SelectLocalProgress>(this));
    Subscribe(Target().Server->ButtonSelect->CLICK, on<&Self::SelectServerProgress>(this));
    // A pick turns the buttons off and a failure turns them on again, so each opening starts by
    // turning them on.
    SelectInteractable(true);
    Fill(*Target().Local, LocalProfile());
    Fill(*Target().Server, Data().ConflictProfile);
}

// Puts the current values into the same record that the server's side comes in, so that Fill can
// treat both panels alike. The place is the name of the last opened location. Id is left unset,
// since the local callback takes none.
PublicProfile MergeProgressMediator::LocalProfile() const {
    const game::GameValuesManager& values = GameValuesManager();
    PublicProfile profile;
    profile.ModifiedOn = UserManager().LastProfileSavedTime();
    profile.Location = NameOf(LocationType(LocationManager().Management().LastOpenedLocationId()));
    profile.Level = values.Level().Value();
    profile.Experience = values.Xp().Value();
    profile.Soft = values.Soft().Value();
    profile.Hard = values.Hard().Value();
    profile.ExplorationPoints = values.ExplorationPoints().Value();
    return profile;
}

void MergeProgressMediator::Fill(ProgressItemView& item, const PublicProfile& profile) const {
    using Keys = LocalizationKeys::UI;
    // A progress that was never saved has neither a date nor, on the server, a place.
    const bool isSaved = profile.ModifiedOn != DateTime();
    item.TimeLabel->SetText(isSaved ? FormatDate(profile.ModifiedOn, "HH:mm:ss\ndd/MM/yy") : "");
    // Location may be empty, so the sprite is looked up with TryGet, and the label below gets an
    // empty text instead of a title.
    item.LocationIcon->SetSprite(ResourcesManager().Sprite().TryGet(profile.Location));
    item.LocationLabel->SetText(profile.Location.empty() ? ""
                                                         : TitleOf(profile.Location, LocalesCategory::UI));
    item.LevelLabel->SetText(Keys::TXT_LEVEL(profile.Level));
    item.XpLabel->SetText(Keys::TXT_XP(profile.Experience));
    item.SoftLabel->SetText(std::to_string(profile.Soft));
    item.HardLabel->SetText(std::to_string(profile.Hard));
    item.EpLabel->SetText(std::to_string(profile.ExplorationPoints));
}

// The buttons are locked before the callback runs, so that a second click can't send another
// choice while this one is under way.
void MergeProgressMediator::SelectLocalProgress() {
    SelectInteractable(false);
    SendAnalytics(0);
    if (Data().SelectLocal) Data().SelectLocal();
}

// Works like the local pick, except that the callback needs the id of the conflicting profile to
// know which one to take.
void MergeProgressMediator::SelectServerProgress() {
    SelectInteractable(false);
    SendAnalytics(1);
    if (Data().SelectServer) Data().SelectServer(Data().ConflictProfile.Id);
}

// The result is 0 for the local progress and 1 for the server's. The level comes from the
// conflicting profile whichever side was picked, and is sent one higher: a stored 4 is reported as
// 5.
void MergeProgressMediator::SendAnalytics(int result) const {
    AnalyticsManager().AnalyticsHandler().FaceBookConflictProgress(Data().ConflictProfile.Level + 1, result);
}

// The choice didn't get through, so the buttons are unlocked and the message opens above this
// window, which stays for another try.
void MergeProgressMediator::OnRegisterFail(const NetData& data) {
    SelectInteractable(true);
    OpenWindowAbove(WindowType::UI_Window_CommonInfo,
                    data.IsConnectionLost() ? LostConnectionInfoWindowData() : ServerErrorInfoWindowData());
}

// Both buttons change together, so that after one pick the other progress can't be picked either.
void MergeProgressMediator::SelectInteractable(bool interactable) {
    Target().Local->ButtonSelect->SetInteractable(interactable);
    Target().Server->ButtonSelect->SetInteractable(interactable);
}

}  // namespace game
