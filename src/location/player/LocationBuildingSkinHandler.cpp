/*
 * Keeps the player's building skins in the saved profile, from the arrival of a skin's resource to
 * the end of its time. A gain of such a resource leads through OnChanged to OpenSkin, which adds
 * the skin or improves the one already owned. UpgradeToSkin starts the time of a limited skin, and
 * a one-second tick then takes out those that have run out. Changes to an owned skin go through
 * OnSkinUpdate, which saves, tells the listeners and makes sure that the tick runs. The tick is
 * held in _ticking, and its being empty is what tells TryStartTimer that no tick is running.
 */
#include "location/player/LocationBuildingSkinHandler.h"

#include <algorithm>

#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "location/objects/MapObjectBase.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

// A StartTime of zero ticks means that no building has worn the skin yet, so its time has not
// begun.
bool HasStarted(const SkinData& skin) {
    return skin.StartTime.Ticks != 0;
}

Duration TimeLeft(const SkinData& skin) {
    return skin.StartTime + skin.Duration - DateHelper::TimeUtcNow();
}

bool IsExpired(const SkinData& skin) {
    return skin.Type == BuildingSkinType::Limited && HasStarted(skin) &&
           TimeLeft(skin) < Duration::Seconds(1) && DateHelper::IsConfirmed();
}

}  // namespace

void LocationBuildingSkinHandler::OnInitialize() {
    GameValuesManager().All().Changed().Add(on<&LocationBuildingSkinHandler::OnChanged>(this));
    // Parse calls this too; whichever comes second finds the tick running and does nothing.
    TryStartTimer();
}

void LocationBuildingSkinHandler::OnDispose() {
    GameValuesManager().All().Changed().Remove(on<&LocationBuildingSkinHandler::OnChanged>(this));
    _ticking.Clear();
}

void LocationBuildingSkinHandler::Parse(const ClientProfile& profile) {
    ProfileBlockHandler::Parse(profile);
    // The new data may hold limited skins, even some that ran out while the game was off. Starting
    // the tick checks them at once.
    TryStartTimer();
}

// --- what there is ---

std::vector<GameValue> LocationBuildingSkinHandler::SkinResourceList() const {
    return DesignModelManager().GameObjectsSettings.GetBuildingSkinsResources();
}

Link<BuildingSkin> LocationBuildingSkinHandler::BuildingSkinSetting(GameValue skinResource) const {
    return DesignModelManager().GameObjectsSettings.GetBuildingSkinByResources(skinResource);
}

std::string LocationBuildingSkinHandler::GetBuildingSkinIcon(std::string_view building, int skinId) const {
    return DesignModelManager().GameObjectsSettings.GetBuildingSkinIcon(building, skinId);
}

std::shared_ptr<const Sprite> LocationBuildingSkinHandler::GetIconSkin(std::string_view building,
                                                                       int skinId) const {
    // The icon name comes from the settings and may be empty; the sprite store is not asked then.
    const std::string icon = GetBuildingSkinIcon(building, skinId);
    return icon.empty() ? nullptr : ResourcesManager().Sprite().Get(icon);
}

std::shared_ptr<const Sprite> LocationBuildingSkinHandler::GetIconSkinDefault(
    std::string_view building) const {
    // The building's own look has its sprite under the building's type, so no settings are needed.
    return ResourcesManager().Sprite().Get(building);
}

// --- what the player owns ---

std::vector<int> LocationBuildingSkinHandler::GetBuildingSkinStates(std::string_view building) const {
    std::vector<int> states;
    if (const BuildingSkinData* skins = Data().BuildingSkinSettings.Find(building)) {
        for (const auto& [id, skin] : skins->SkinData)
            states.push_back(id);
    }
    // Sorted here, so that callers don't depend on the order in which the skins are stored.
    std::ranges::sort(states);
    return states;
}

const SkinData* LocationBuildingSkinHandler::GetSkinData(std::string_view building, int skinId) const {
    const BuildingSkinData* skins = Data().BuildingSkinSettings.Find(building);
    return skins ? skins->SkinData.Find(skinId) : nullptr;
}

// The counterpart of GetSkinData for changes. Whoever changes the skin through it must call
// OnSkinUpdate afterwards, or the change is neither saved nor announced.
SkinData* LocationBuildingSkinHandler::FindSkin(std::string_view building, int skinId) {
    BuildingSkinData* skins = Data().BuildingSkinSettings.Find(building);
    return skins ? skins->SkinData.Find(skinId) : nullptr;
}

int LocationBuildingSkinHandler::TimeToUpdate(std::string_view building, int skinId) const {
    const SkinData* skin = GetSkinData(building, skinId);
    return skin && skin->Type == BuildingSkinType::Limited ? int(TimeLeft(*skin).TotalSeconds()) : 0;
}

int LocationBuildingSkinHandler::AmountNewSkin(const MapObjectBase& building) const {
    const BuildingSkinData* skins = Data().BuildingSkinSettings.Find(building.Type());
    if (!skins) return 0;
    return int(std::ranges::count_if(skins->SkinData, [](const auto& entry) { return entry.second.IsNew; }));
}

bool LocationBuildingSkinHandler::IsCanEditSkin(const MapObjectBase& building) const {
    return building.IsCanEditCustomSkin();
}

// --- dressing a building ---

void LocationBuildingSkinHandler::PreviewSkin(MapObjectBase& building, int skinId) {
    // The preview itself doesn't need the skin to be owned. Only the mark below does, and it is
    // cleared at the first look, so later previews save nothing.
    building.PreviewSkin(skinId);
    SkinData* skin = FindSkin(building.Type(), skinId);
    if (!skin || !skin->IsNew) return;
    skin->IsNew = false;
    OnSkinUpdate();
}

void LocationBuildingSkinHandler::PreviewSkinDefault(MapObjectBase& building) {
    building.PreviewSkin(building.GetMaximumDefaultState());
}

void LocationBuildingSkinHandler::ResetSkin(MapObjectBase& building) {
    building.ResetSkin();
}

void LocationBuildingSkinHandler::UpgradeToSkin(MapObjectBase& building, int skinId) {
    building.UpgradeCustomSkin(skinId, {});
    SkinData* skin = FindSkin(building.Type(), skinId);
    // Time begins with the first wearing only. Putting the skin on again, or on a second building
    // of this type, leaves StartTime as it is.
    if (!skin || skin->Type != BuildingSkinType::Limited || HasStarted(*skin)) return;
    skin->StartTime = DateHelper::TimeUtcNow();
    OnSkinUpdate();
}

void LocationBuildingSkinHandler::UpgradeToSkiDefault(MapObjectBase& building) {
    building.UpgradeCustomSkin(building.GetMaximumDefaultState(), {});
}

// --- how skins come ---

// Turns the resource of a skin into that skin. Several at once are one skin.
void LocationBuildingSkinHandler::OnChanged(GameValue resource, int amount) {
    // Only a gain brings a skin. Losses are passed over, the removal at the end of this method
    // among them.
    if (amount <= 0) return;
    const Link<BuildingSkin> setting = BuildingSkinSetting(resource);
    if (!setting) return;
    OpenSkin(*setting);
    // The skin is saved before its resource is taken, so that a break between the two steps can't
    // lose both.
    DataUpdated(true);
    GameValuesManager().All().Remove(resource, amount);
}

void LocationBuildingSkinHandler::OpenSkin(const BuildingSkin& setting) {
    auto& skins = Data().BuildingSkinSettings[setting.BuildingAssetName].SkinData;
    SkinData* skin = skins.Find(setting.SkinId);
    if (!skin) {
        // No StartTime is given, so a limited skin waits unused for as long as the player likes.
        skins.Set(setting.SkinId, {.Type = setting.SkinType, .Duration = setting.Duration, .IsNew = true});
        return;
    }
    // A skin owned for good can't get better, and a limited one arriving later must not turn it
    // back.
    if (skin->Type == BuildingSkinType::Unlimited) return;
    if (setting.SkinType == BuildingSkinType::Unlimited) {
        skin->Type = BuildingSkinType::Unlimited;
        // No real length: IsExpired and TimeToUpdate look at the type first and never reach it.
        skin->Duration = Duration::Seconds(-1);
    } else {
        // The start stays and the end moves: a skin of 3 days that gets 2 more lasts 5 days from
        // its StartTime.
        skin->Duration = skin->Duration + setting.Duration;
    }
    OnSkinUpdate();
}

void LocationBuildingSkinHandler::OnSkinUpdate() {
    DataUpdated();
    _onSkinDataUpdated.Invoke();
    TryStartTimer();
}

// --- how they go ---

bool LocationBuildingSkinHandler::HasLimitedSkin() const {
    return std::ranges::any_of(Data().BuildingSkinSettings, [](const auto& building) {
        return std::ranges::any_of(building.second.SkinData, [](const auto& skin) {
            return skin.second.Type == BuildingSkinType::Limited;
        });
    });
}

void LocationBuildingSkinHandler::TryStartTimer() {
    if (!_ticking.IsEmpty() || !HasLimitedSkin()) return;
    // Subscribed before the first check below. That check can remove a skin and come back here
    // through OnSkinUpdate; _ticking is no longer empty then, which ends the circle.
    _ticking.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                 on<&LocationBuildingSkinHandler::OnSecondsTick>(this));
    OnSecondsTick();
}

void LocationBuildingSkinHandler::OnSecondsTick() {
    RemoveExpired();
    if (HasLimitedSkin()) {
        _onSkinTimeUpdated.Invoke();
    } else {
        _ticking.Clear();
    }
}

// Each expired skin is announced by itself. Listeners may change the skins, so they are looked up anew.
void LocationBuildingSkinHandler::RemoveExpired() {
    // Collected first, because removing skins while going through them would upset the loops.
    std::vector<std::pair<std::string, int>> expired;
    for (const auto& [building, skins] : Data().BuildingSkinSettings) {
        for (const auto& [id, skin] : skins.SkinData) {
            if (IsExpired(skin)) expired.emplace_back(building, id);
        }
    }
    for (const auto& [building, id] : expired) {
        const SkinData* skin = GetSkinData(building, id);
        if (!skin || !IsExpired(*skin)) continue;
        // Find can't give null here: GetSkinData has just found the skin under this building.
        Data().BuildingSkinSettings.Find(building)->SkinData.Remove(id);
        OnSkinUpdate();
    }
}

}  // namespace game
