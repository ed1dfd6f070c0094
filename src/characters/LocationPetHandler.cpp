/*
 * Keeps a record for each configured pet in the player's profile and moves it between the states
 * of PetState. Gaining a shard unlocks a pet, buying it brings it to Rest, and a task sets it to
 * Working until a one-second tick finds that the time is up. The finished task then waits in
 * CompletedReward until CollectTask pays it out. The records are separate from the figures in
 * _pets, so a pet can change state or finish a task while it has no figure on the location.
 * Changes to the records are reported through DataUpdated.
 */
#include "characters/LocationPetHandler.h"

#include <algorithm>
#include <utility>

#include "analytics/AnalyticsEventsConstant.h"
#include "characters/CharacterNPC.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

bool IsIn(const PetData& pet, PetState state) {
    return pet.State == NameOf(state);
}

bool IsShardOf(const Pet& pet, GameValue value) {
    return pet.ShardToUnlock && pet.ShardToUnlock->AssetName == NameOf(value);
}

// Null when the configuration has no such adventure any more.
const Adventure* AdventureOf(const GameObjectsDesignModelSettings& settings, const PetTask& task) {
    // A task stores no reference to its adventure, so it is looked up again by camp and reward. If
    // two adventures of a camp give the same resource, the first one in the list is taken.
    const auto camp = settings.GetAdventureCampBuildingSettings(task.AdventureCampBuildingType, true);
    if (!camp) return nullptr;
    const auto found = std::ranges::find_if(camp->Adventures, [&](const Adventure& adventure) {
        return adventure.RewardResource && adventure.RewardResource->AssetName == NameOf(task.Reward);
    });
    return found != camp->Adventures.end() ? &*found : nullptr;
}

DateTime EndOf(const GameObjectsDesignModelSettings& settings, const PetTask& task) {
    const Adventure* adventure = AdventureOf(settings, task);
    // A task started at 10:00 with a timer of two hours ends at 12:00. Without an adventure the
    // duration is zero, so it ends at 10:00 and the next tick brings the pet back instead of
    // leaving it away for good.
    return task.TaskStartTime + (adventure ? adventure->Timer : Duration());
}

}  // namespace

void LocationPetHandler::OnInitialize() {
    AddMissingPets();
    DesignModelManager().OnLoaded().Add(on<&LocationPetHandler::OnDesignLoaded>(this));
    GameValuesManager().All().OnResourceAdded().Add(on<&LocationPetHandler::OnGameValuesChanged>(this));
}

void LocationPetHandler::OnDispose() {
    DesignModelManager().OnLoaded().Remove(on<&LocationPetHandler::OnDesignLoaded>(this));
    GameValuesManager().All().OnResourceAdded().Remove(on<&LocationPetHandler::OnGameValuesChanged>(this));
    // The tick is listened to just while a task is active, but that may be the case now, and the
    // timer must not call a handler that is gone.
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(on<&LocationPetHandler::TimerTick>(this));
}

void LocationPetHandler::Parse(const ClientProfile& profile) {
    ProfileBlockHandler::Parse(profile);
    // Has to follow the base class, which takes in the profile's own records; a pet that is
    // missing among them gets a Locked one.
    AddMissingPets();
}

void LocationPetHandler::OnDesignLoaded() {
    DesignModelManager().OnLoaded().Add(on<&LocationPetHandler::OnDesignLoaded>(this));
    AddMissingPets();
}

// Every pet of the configuration has a record, from when it is first heard of.
void LocationPetHandler::AddMissingPets() {
    for (const Link<Pet>& pet : DesignModelManager().GameObjectsSettings.GetPetSettings()) {
        if (Find(pet->AssetName)) continue;
        // Growing the vector can move its elements, so a pointer that Find returned earlier must
        // not be used after this.
        Data().PetsData.push_back({.Type = pet->AssetName, .State = std::string(NameOf(PetState::Locked))});
        DataUpdated();
    }
}

// Returns a pointer into the profile's vector itself, so writing through it changes the record. A
// caller that changes something also has to call DataUpdated, directly or by way of
// UpdatePetState.
PetData* LocationPetHandler::Find(std::string_view type) {
    const auto found = std::ranges::find(Data().PetsData, type, &PetData::Type);
    return found != Data().PetsData.end() ? &*found : nullptr;
}

// Sorts a copy, which leaves the order in the profile alone and lets callers loop over the result
// while records change. The copies still share their PetTask objects with the records.
std::vector<PetData> LocationPetHandler::GetAllData() const {
    std::vector<PetData> pets = Data().PetsData;
    std::ranges::sort(pets, {}, &PetData::Type);
    return pets;
}

std::vector<PetData> LocationPetHandler::GetPetDataWithActiveTasks() const {
    std::vector<PetData> pets = GetAllData();
    std::erase_if(pets, [](const PetData& pet) { return !pet.PetTask; });
    return pets;
}

std::vector<PetData> LocationPetHandler::GetPetDataWithUnclaimedResources() const {
    std::vector<PetData> pets = GetAllData();
    std::erase_if(pets, [](const PetData& pet) { return pet.CompletedReward.empty(); });
    return pets;
}

// --- their states ---

void LocationPetHandler::OnGameValuesChanged(GameValue value, int) {
    bool isShard = false, isChanged = false;
    for (const Link<Pet>& settings : DesignModelManager().GameObjectsSettings.GetPetSettings()) {
        if (!IsShardOf(*settings, value)) continue;
        // Noted before the state is checked, so listeners hear of a shard even when its pet has
        // long been unlocked.
        isShard = true;
        PetData* pet = Find(settings->AssetName);
        // Just a Locked pet moves on; more shards must not throw a resting or working pet back to
        // Unlocked.
        if (!pet || !IsIn(*pet, PetState::Locked)) continue;
        pet->State = NameOf(PetState::Unlocked);
        isChanged = true;
    }
    if (isShard) OnPetsStateUpdate.Invoke();
    if (isChanged) DataUpdated();
}

bool LocationPetHandler::CanBuyPet(CharacterType type) const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetPetSettings(NameOf(type), true);
    // A pet without a SpendResource costs nothing and can be had at once.
    return settings && (!settings->SpendResource ||
                        GameValuesManager().All().IsEnough(GameValueOf(settings->SpendResource->AssetName),
                                                           settings->SpendResourceAmount));
}

void LocationPetHandler::BuyPet(CharacterType type) {
    const auto settings = DesignModelManager().GameObjectsSettings.GetPetSettings(NameOf(type), true);
    // Checked before anything is taken, so a failed purchase changes neither the resources nor the
    // pet.
    if (!settings || !CanBuyPet(type)) return;
    if (settings->SpendResource) {
        GameValuesManager().All().Remove(GameValueOf(settings->SpendResource->AssetName),
                                         settings->SpendResourceAmount, AnalyticsEventsConstant::PM_PETS,
                                         settings->DesignName, 1, true, true);
    }
    UpdatePetState(type, PetState::Rest);
}

void LocationPetHandler::UpdatePetState(CharacterType type, PetState state) {
    // The figure is told first and may be missing, as for a pet that is not on this location; the
    // record below is changed either way.
    if (const Ref<CharacterNPC>* pet = _pets.Find(type); pet && *pet) (*pet)->UpdateState(state);
    PetData* pet = Find(NameOf(type));
    if (!pet) return;
    pet->State = NameOf(state);
    // Listeners are called after the record has its new state, so they can read it back through
    // GetPetData.
    OnPetsStateUpdate.Invoke();
    DataUpdated();
}

void LocationPetHandler::OpenAllPetsByCheats() {
    for (const Link<Pet>& settings : DesignModelManager().GameObjectsSettings.GetPetSettings()) {
        const PetData* pet = Find(settings->AssetName);
        if (!pet || !IsIn(*pet, PetState::Locked) || !settings->ShardToUnlock) continue;
        // Hands out the shards and leaves the unlocking to OnGameValuesChanged, the same way as in
        // normal play.
        GameValuesManager().All().Add(GameValueOf(settings->ShardToUnlock->AssetName),
                                      settings->ShardToUnlockAmount, true);
    }
}

// --- those that are on the location ---

void LocationPetHandler::Initialize() {
    for (const PetData& pet : GetAllData()) {
        if (IsIn(pet, PetState::Active)) LocationManager().DataHandler().CreateNewPet(pet.Type, {});
    }
    // Tasks from the profile may have run out while the game was closed; starting the timer also
    // checks them at once.
    TryStartTimer();
}

void LocationPetHandler::Add(CharacterNPC& pet) {
    const Ref<CharacterNPC>* old = _pets.Find(pet.Type());
    // A second figure of the same type is reported but still takes the place of the first.
    if (old && *old) MVC::Log::Info(Channel::Warning, "Pet {0} already exist!", NameOf(pet.Type()));
    _pets.Set(pet.Type(), &pet);
}

CharacterNPC* LocationPetHandler::TryGet(CharacterType type) const {
    const Ref<CharacterNPC>* pet = _pets.Find(type);
    // An entry can be there while its Ref is empty, so both are tested.
    if (pet && *pet) return pet->Get();
    MVC::Log::Info(Channel::Warning, "Pet {0} NOT FOUND!", NameOf(type));
    return nullptr;
}

// Adds the spent energy to Xp and trades it for an ability when there is enough. With 8 Xp, 5
// spent and 10 needed, the sum 13 leaves 3 Xp and one more ability. One call grants one ability at
// most; what is left over stays in Xp for the next call.
bool LocationPetHandler::CountEnergy(CharacterType type, int spent, int needed) {
    PetData* pet = Find(NameOf(type));
    if (!pet) return false;
    pet->Xp += spent;
    const bool isReady = pet->Xp >= needed;
    if (isReady) {
        pet->Xp -= needed;
        ++pet->ReadyAbilityCount;
    }
    DataUpdated();
    return isReady;
}

void LocationPetHandler::UpdatePetAbilityCount(CharacterType type, int delta) {
    PetData* pet = Find(NameOf(type));
    if (!pet) return;
    // The count stops at zero: 1 with a delta of -3 gives 0.
    pet->ReadyAbilityCount = std::max(pet->ReadyAbilityCount + delta, 0);
    DataUpdated();
}

// Uses up the ability of the pet that has earned it, which may be resting by now.
void LocationPetHandler::UseDebrisAbility() {
    for (PetData& pet : Data().PetsData) {
        const auto settings = DesignModelManager().GameObjectsSettings.GetPetSettings(pet.Type, true);
        if (pet.ReadyAbilityCount <= 0 || !settings || settings->BonusAction != BonusActionType::RemoveDebris)
            continue;
        // The count goes down before the figure is looked up, so the ability is used up even if no
        // figure is there to show it. The return below ends the search, so one call costs one
        // ability of one pet.
        --pet.ReadyAbilityCount;
        DataUpdated();
        const auto type = ValueOf<CharacterType>(pet.Type);
        const Ref<CharacterNPC>* figure = type ? _pets.Find(*type) : nullptr;
        if (figure && *figure) (*figure)->UseDebrisAbility();
        return;
    }
}

// --- adventures ---

void LocationPetHandler::StartTask(CharacterType type, GameValue reward,
                                   const std::string& adventureCampBuilding) {
    PetData* pet = Find(NameOf(type));
    if (!pet) return;
    // The task is stored before the state changes, because listeners of UpdatePetState may ask for
    // it and TryStartTimer starts nothing unless a pet has one.
    pet->PetTask =
        std::make_shared<PetTask>(PetTask{DateHelper::TimeUtcNow(), reward, adventureCampBuilding});
    UpdatePetState(type, PetState::Working);
    TryStartTimer();
}

void LocationPetHandler::TryStartTimer() {
    auto& tick = GlobalTimersManagers().TimerManager().ONE_SECOND_TICK();
    const auto listener = on<&LocationPetHandler::TimerTick>(this);
    // The Contains test keeps a second task from adding the listener twice, which would run the
    // tick twice a second.
    if (tick.Contains(listener) || GetPetDataWithActiveTasks().empty()) return;
    tick.Add(listener);
    // Runs once right away, so a task that is already over does not wait another second.
    TimerTick();
}

void LocationPetHandler::TimerTick() {
    const auto& settings = DesignModelManager().GameObjectsSettings;
    const DateTime now = DateHelper::TimeUtcNow();
    // Goes over copies, since the loop clears PetTask and calls listeners that may change the
    // records.
    for (const PetData& away : GetPetDataWithActiveTasks()) {
        // A task that ends exactly now counts as over. One whose pet is not in Working is passed
        // over and keeps its place.
        if (!IsIn(away, PetState::Working) || EndOf(settings, *away.PetTask) > now) continue;
        PetData& pet = *Find(away.Type);
        // Moves the task from active to completed in one step, before listeners hear of the
        // return, so it is not counted twice.
        pet.CompletedReward.push_back(std::exchange(pet.PetTask, nullptr));
        UpdatePetState(ValueOf<CharacterType>(away.Type).value_or(CharacterType::Character_None),
                       PetState::Rest);
        OnPetsResourceCollected.Invoke();
    }
    OnSecondTickCallback.Invoke();
    // Asked again after the callbacks, since one of them may have sent a pet away; TryStartTimer
    // adds the listener anew when it is needed.
    if (GetPetDataWithActiveTasks().empty()) {
        GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(
            on<&LocationPetHandler::TimerTick>(this));
    }
}

// If the configuration no longer has the adventure, the player gets one piece of its reward.
void LocationPetHandler::CollectTask(CharacterType type, std::shared_ptr<PetTask> task) {
    PetData* pet = Find(NameOf(type));
    // Erasing compares pointers, so this has to be the very task object from the record. It goes
    // before the reward is paid: a second call with the same task finds nothing and pays nothing.
    // The by-value parameter keeps the task alive afterwards.
    if (!pet || std::erase(pet->CompletedReward, task) == 0) return;
    DataUpdated();
    const Adventure* adventure = AdventureOf(DesignModelManager().GameObjectsSettings, *task);
    const int amount = adventure ? adventure->RewardResourceAmount : 1;
    GameValuesManager().All().Add(task->Reward, amount, true);
    LocationDataHandler& map = LocationManager().DataHandler();
    if (MapObjectBase* camp = map.TryGet(task->AdventureCampBuildingType))
        map.OnResourceCollectedCallback.Invoke(*camp, task->Reward, amount);
    OnPetsStateUpdate.Invoke();
    OnPetsResourceCollected.Invoke();
}

bool LocationPetHandler::IsTaskCompleted(CharacterType type, const std::shared_ptr<PetTask>& task) const {
    const PetData* pet = GetPetData(type);
    return pet && Contains(pet->CompletedReward, task);
}

int LocationPetHandler::GetPetRemainingTime(CharacterType type) const {
    const PetData* pet = GetPetData(type);
    if (!pet || !pet->PetTask) return 0;
    const DateTime end = EndOf(DesignModelManager().GameObjectsSettings, *pet->PetTask);
    // The fraction is cut off, so 59.9 seconds give 59. Between the end of a task and the tick
    // that completes it, the result can be zero or below.
    return int((end - DateHelper::TimeUtcNow()).TotalSeconds());
}

// A pet with two uncollected rewards and a running task counts as three.
int LocationPetHandler::GetActiveAndCompletedTasksCount() const {
    int count = 0;
    for (const PetData& pet : Data().PetsData)
        count += int(pet.CompletedReward.size()) + (pet.PetTask ? 1 : 0);
    return count;
}

}  // namespace game
