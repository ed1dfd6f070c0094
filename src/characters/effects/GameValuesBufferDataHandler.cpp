/*
 * Moves rewards through two saved tables, one for icons in flight and one for rewards that a
 * window has yet to show, into the player's balance. RemoveValue, CreditPending and the check at
 * the start take amounts out and pass them to Credit. Parse and OnPostInitialize copy the tables
 * to _remaining, which is credited once quests and location have both reported. Because a profile
 * from the server can replace the tables, each of these paths looks first whether its entry is
 * still there.
 */
#include "characters/effects/GameValuesBufferDataHandler.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "core/log/Log.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/QuestManager.h"

namespace game {

// An entry that drops to 0 is gone.
void GameValuesBufferDataHandler::Change(Values& values, GameValue gameValue, int amount) {
    // What goes below zero is dropped, not kept as a debt: with 5 held, a change of -7 gives -2
    // and removes the entry.
    if ((values[gameValue] += amount) <= 0) values.Remove(gameValue);
}

void GameValuesBufferDataHandler::AddValues(std::span<const ResourceAmountModel> rewards) {
    for (const ResourceAmountModel& reward : rewards)
        Change(Data().BufferData, reward.Resource, reward.Amount);
    DataUpdated(true);
}

void GameValuesBufferDataHandler::RemoveValue(GameValue gameValue, int amount) {
    if (!Data().BufferData.Find(gameValue)) {
        // A profile from the server has replaced the buffer meanwhile.
        MVC::Log::Info(Channel::Info, "Buffer Data not contains value for: {0}", NameOf(gameValue));
        return;
    }
    Change(Data().BufferData, gameValue, -amount);
    Credit(gameValue, amount, true);
}

void GameValuesBufferDataHandler::Credit(GameValue gameValue, int amount, bool isSeen) {
    // The buffer is marked as changed first, so that it is saved together with the new balance.
    DataUpdated();
    AllGameValuesHandler& values = GameValuesManager().All();
    values.Add(gameValue, amount, isSeen);
    // No arriving icon announces this credit, so the counter is refreshed here. It is the counter
    // of the value granted, which need not be gameValue itself.
    if (!isSeen)
        values.UpdateUIValue(DesignModelManager().GameObjectsSettings.GetInstantResource(gameValue).first);
}

int GameValuesBufferDataHandler::GetValue(GameValue gameValue) const {
    const Values& buffer = Data().BufferData;
    if (gameValue != GameValue::Energy) {
        const int* amount = buffer.Find(gameValue);
        return amount ? *amount : 0;
    }
    int energy = 0;
    for (const auto& [value, amount] : buffer) {
        const auto [granted, each] = DesignModelManager().GameObjectsSettings.GetInstantResource(value);
        // A reward that turns into energy counts by what it grants: 3 held of one that grants 10
        // each add 30.
        if (granted == GameValue::Energy) energy += amount * each;
    }
    return energy;
}

void GameValuesBufferDataHandler::AddPending(std::span<const ResourceAmountModel> rewards) {
    for (const ResourceAmountModel& reward : rewards)
        Change(Data().PendingData, reward.Resource, reward.Amount);
    DataUpdated(true);
}

void GameValuesBufferDataHandler::RemovePending(std::span<const ResourceAmountModel> rewards) {
    for (const ResourceAmountModel& reward : rewards)
        Change(Data().PendingData, reward.Resource, -reward.Amount);
    DataUpdated();
}

void GameValuesBufferDataHandler::CreditPending(std::span<const ResourceAmountModel> rewards) {
    for (const ResourceAmountModel& reward : rewards) {
        if (!Data().PendingData.Find(reward.Resource)) continue;  // replaced by the server's profile
        Change(Data().PendingData, reward.Resource, -reward.Amount);
        Credit(reward.Resource, reward.Amount, false);
    }
}

// --- what the player needs only once ---

// Skins are not kept among the player's values.
bool GameValuesBufferDataHandler::IsOwnedForGood(GameValue gameValue) const {
    const LocationBuildingSkinHandler& skins = LocationManager().BuildingSkin();
    const auto resource = DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(gameValue));
    const Link<BuildingSkin> skin = skins.BuildingSkinSetting(gameValue);
    const SkinData* owned = skin ? skins.GetSkinData(skin->BuildingAssetName, skin->SkinId) : nullptr;
    if (owned && owned->Type == BuildingSkinType::Unlimited)
        return true;  // the same skin for a week adds nothing
    // Something lasting also counts while it is only pending or held as a value, which the skin
    // data above doesn't tell. Anything else, such as a skin for a week, can be won again.
    const bool isLasting = skin ? skin->SkinType == BuildingSkinType::Unlimited
                                : resource && resource->Category == Resource::Avatars;
    return isLasting &&
           (Data().PendingData.Find(gameValue) || GameValuesManager().All().GetWithFlyBuffer(gameValue) > 0);
}

void GameValuesBufferDataHandler::ReplaceOwned(std::vector<ResourceAmountModel>& rewards) const {
    for (ResourceAmountModel& reward : rewards)
        if (IsOwnedForGood(reward.Resource)) reward.Resource = GameValue::ResourceUnique;
}

// --- what the last run of the game has left ---

void GameValuesBufferDataHandler::Parse(const ClientProfile& profile) {
    ProfileOwner::Parse(profile);
    // Copied after the base has read the profile, so that it holds the new tables; the earlier
    // copy no longer matches them.
    _remaining = Data();
}

void GameValuesBufferDataHandler::OnPostInitialize() {
    _remaining = Data();
    // Whoever counts rewards from these events on has subscribed in an earlier pass, and hears them first.
    Subscribe(QuestManager().OnConfigGenerated(), on<&GameValuesBufferDataHandler::OnQuestsReady>(this));
    Subscribe(LocationManager().Loader().Instantiated(),
              on<&GameValuesBufferDataHandler::OnLocationReady>(this));
}

void GameValuesBufferDataHandler::OnQuestsReady() {
    // The two events may come in either order, and the second starts the check. The flags stay
    // set, so later events run it again, but _remaining is empty then unless Parse has filled it.
    _areQuestsReady = true;
    if (_isLocationReady) CheckRemainingResources();
}

void GameValuesBufferDataHandler::OnLocationReady() {
    _isLocationReady = true;
    if (_areQuestsReady) CheckRemainingResources();
}

void GameValuesBufferDataHandler::CheckRemainingResources() {
    const auto credit = [this](const Values& remaining, Values& values) {
        for (const auto& [gameValue, left] : remaining) {
            // A profile from the server may have replaced the buffer meanwhile.
            const int* held = values.Find(gameValue);
            // Rewards of this run may share the entry while their icons still fly: 5 left over and
            // 8 held credits 5 and leaves 3 for them. With only 2 held, 2 are credited.
            const int amount = held ? std::min(left, *held) : 0;
            if (amount <= 0) continue;
            Change(values, gameValue, -amount);
            Credit(gameValue, amount, false);
        }
    };
    try {
        // Emptied before anything is credited, so that a repeated call can't credit it twice. The
        // loops walk this copy, so Change may remove entries from the tables meanwhile. After an
        // exception, what was not reached stays in the buffer for the next start.
        const GameValuesBufferData remaining = std::exchange(_remaining, {});
        credit(remaining.BufferData, Data().BufferData);
        credit(remaining.PendingData, Data().PendingData);
    } catch (const std::exception& error) {
        MVC::Log::Error(Channel::Info, "[GameValuesBufferDataHandler]: Can't get remaining resources: {0}",
                        error.what());
    }
}

}  // namespace game
