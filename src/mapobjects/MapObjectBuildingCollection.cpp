/*
 * Lets the player hand in complete sets of resources for a reward. The building listens to
 * resources coming and going and keeps a count of complete collections, which decides when to open
 * the window that announces one. Handing in comes in two parts: ApplyCollection takes the
 * resources and reports the reward, while the reward window is opened separately. An id is an
 * index into the list that Collections returns, and one out of range throws from at().
 */
#include "mapobjects/MapObjectBuildingCollection.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>

#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/CollectionWindowsData.h"
#include "windows/data/WindowRewardData.h"

namespace game {

static const Components<MapObjectBuildingCollection> components;

const std::vector<Link<Collection>>& MapObjectBuildingCollection::Collections() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetCollectionBuildingSettings(Type()))
        .Collections;
}

bool MapObjectBuildingCollection::IsComplete(int id) const {
    // A single piece of each resource is enough. A collection without resources would count as
    // complete.
    return std::ranges::all_of(Collections().at(size_t(id))->Resources, [&](const Link<Resource>& resource) {
        return GameValuesManager().All().IsEnough(DesignModelExtension::ToGameValue(resource), 1);
    });
}

int MapObjectBuildingCollection::CompletedCollectionCount() const {
    int count = 0;
    for (int id = 0; id < int(Collections().size()); ++id)
        count += IsComplete(id);
    return count;
}

ResourceAmountModel MapObjectBuildingCollection::GetReward(int id) const {
    const Collection& collection = *Collections().at(size_t(id));
    return DesignModelExtension::ToModel(collection.RewardResource, collection.RewardResourceAmount);
}

void MapObjectBuildingCollection::ApplyCollection(int id) {
    // Nothing is checked here, so the caller has to make sure first that IsComplete(id) holds.
    for (const Link<Resource>& resource : Collections().at(size_t(id))->Resources) {
        const GameValue value = DesignModelExtension::ToGameValue(resource);
        GameValuesManager().All().Remove(value, 1);
        DataHandler().OnResourceSpendCallback.Invoke(*this, value, 1);
    }
    const ResourceAmountModel reward = GetReward(id);
    // Only tells the listeners about the reward; this method adds nothing to the player's values.
    DataHandler().OnResourceCollectedCallback.Invoke(*this, reward.Resource, reward.Amount);
}

std::shared_ptr<WindowRewardData> MapObjectBuildingCollection::RewardWindowData(int id) const {
    return std::make_shared<WindowRewardData>(
        std::vector{GetReward(id)},
        RewardSource{LocationOpenType::MapObjectBuildingCollection, std::to_string(id)});
}

void MapObjectBuildingCollection::ApplyCollectionWithRewardWindow(int id) {
    WindowsManager().Open(WindowType::UI_Window_Rewards, RewardWindowData(id));
}

// --- as a map object ---

void MapObjectBuildingCollection::PostInit() {
    // Counted before subscribing, so that collections already complete at this point aren't
    // announced as new.
    _currentCompletedCollections = CompletedCollectionCount();
    _subscriptions.Add(GameValuesManager().All().OnResourceAdded(),
                       on<&MapObjectBuildingCollection::OnResourceAdded>(this));
    _subscriptions.Add(GameValuesManager().All().OnResourceRemoved(),
                       on<&MapObjectBuildingCollection::OnResourceRemoved>(this));
}

void MapObjectBuildingCollection::OnDispose() {
    _subscriptions.Clear();
    MapObjectBuilding::OnDispose();
}

// Tells the player that a collection is complete, but only of the first one.
void MapObjectBuildingCollection::OnResourceAdded(GameValue, int) {
    // The count stays 0 when the building is still a ruin or can't be used. A collection completed
    // in that time is therefore announced with the first resource that arrives afterwards, if it
    // is still complete.
    if (_currentCompletedCollections > 0 || !Interactable() || !IsReconstructed()) return;
    _currentCompletedCollections = CompletedCollectionCount();
    if (_currentCompletedCollections == 0) return;
    int first = 0;
    // The count above is more than 0, so the search ends before the index leaves the list. With
    // several complete at once, the window gets the one with the lowest index.
    while (!IsComplete(first))
        ++first;
    WindowsManager().Open(WindowType::UI_Window_CollectionComplete,
                          std::make_shared<WindowCollectionCompleteData>(this, first));
}

// Without any complete collection left, the player hears of the next one again.
void MapObjectBuildingCollection::OnResourceRemoved(GameValue, int) {
    // Losing a resource can't complete anything, so a count of 0 needs no recount. Going from 2 to
    // 1 keeps the announcement off; only 0 turns it on again.
    if (_currentCompletedCollections > 0) _currentCompletedCollections = CompletedCollectionCount();
}

void MapObjectBuildingCollection::Use() {
    WindowsManager().Open(WindowType::UI_Window_Collections, std::make_shared<WindowCollectionsData>(this));
}

}  // namespace game
