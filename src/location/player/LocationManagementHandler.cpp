/*
 * Moves locations through their states and saves each step in ManagementData, where an entry is
 * found by the location's name. Quests lead to UnlockLocation, the first visit in OpenLocation
 * opens a location and sets the previous one closing, and a one-second tick closes it when
 * ClosingTime has passed. A location without an entry is locked. The tick runs only while
 * something is closing; PrepareLoad takes it up again after a restart. The relations between
 * locations are worked out from their names and from the order of the enum, so new values must fit
 * both.
 */
#include "location/player/LocationManagementHandler.h"

#include <algorithm>
#include <charconv>

#include "content/AddressablesCDNHandler.h"
#include "content/AddressablesManager.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"
#include "engine/base/Contains.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"

namespace game {
namespace {

using Status = LocationManagementStatus;

constexpr std::string_view NamePrefix = "Location_";
constexpr Duration ClosingTime = Duration::Days(2);

// Saved names that the enum doesn't know become None, which the callers treat as no location.
LocationType FromName(std::string_view name) {
    return ValueOf<LocationType>(name).value_or(LocationType::Location_None);
}

// Counts down the number in the name: "Location_03" gives 3, then 2, then "Location_02". The
// number is padded to two digits again, or the name would not be found.
LocationType PreviousLocation(LocationType type) {
    std::string_view name = NameOf(type);
    if (!name.starts_with(NamePrefix)) return LocationType::Location_None;
    name.remove_prefix(NamePrefix.size());
    int number = 0;
    const auto [end, error] = std::from_chars(name.begin(), name.end(), number);
    // The whole rest must be a number. In "Location_06_1" reading stops at the second underscore,
    // so a sub-location has no previous one.
    if (error != std::errc() || end != name.end()) return LocationType::Location_None;
    return FromName(Format("Location_{0:D2}", number - 1));
}

}  // namespace

// --- which location belongs to which ---

bool LocationManagementHandler::IsSubLocation(LocationType type) {
    // Rests on the order of the enum: sub-locations stand between the two borders, which are not
    // locations themselves.
    return type > LocationType::SubLoction_LowerBorder && type < LocationType::Event_Location_LowerBorder;
}

LocationType LocationManagementHandler::GetParentSubLocation(LocationType type) {
    if (!IsSubLocation(type)) return LocationType::Location_None;
    // "Location_06_1" lies in "Location_06".
    const std::string_view name = NameOf(type);
    // The search starts behind the prefix, at index 9, so it finds the underscore at 11 and keeps
    // the first 11 characters.
    return FromName(name.substr(0, name.find('_', NamePrefix.size())));
}

std::vector<LocationType> LocationManagementHandler::GetSubLocationsByParent(LocationType parent) {
    std::vector<LocationType> found;
    // GetParentSubLocation gives None for main locations, so without this check a question about
    // None would return all of them.
    if (parent == LocationType::Location_None) return found;
    for (const LocationType type : ValuesOf<LocationType>()) {
        if (GetParentSubLocation(type) == parent) found.push_back(type);
    }
    return found;
}

// The result is written to previous even when the answer is false. Location_03 gives Location_02
// and true; Location_02 gives Location_01 and false.
bool LocationManagementHandler::TryGetPreviousLocation(LocationType current, LocationType& previous) {
    previous = PreviousLocation(current);
    return previous >= LocationType::Location_02;
}

// --- questions ---

LocationManagementItem* LocationManagementHandler::Find(LocationType type) {
    return Data().ManagementData.Find(NameOf(type));
}

// Returns a list of its own, so callers may change the entries while they go through it.
template <class Condition>
std::vector<LocationType> LocationManagementHandler::Select(Condition condition) const {
    std::vector<LocationType> found;
    for (const auto& [name, item] : Data().ManagementData) {
        const LocationType type = FromName(name);
        if (type != LocationType::Location_None && condition(item)) found.push_back(type);
    }
    return found;
}

LocationType LocationManagementHandler::CurrentLocationType() const {
    return FromName(Data().CurrentLocation);
}

Status LocationManagementHandler::GetStatus(LocationType type) const {
    const LocationManagementItem* item = Find(type);
    return item ? item->Status : Status::Locked;
}

bool LocationManagementHandler::IsClosed(LocationType type) const {
    // Closing a parent doesn't touch the status of its sub-locations, so the parent has to be
    // asked as well.
    return GetStatus(type) == Status::Closed || GetStatus(GetParentSubLocation(type)) == Status::Closed;
}

int LocationManagementHandler::GetTimeLeftForCloseLocation(LocationType type) const {
    const LocationManagementItem* item = Find(type);
    // A default StartTime means that closing never began.
    if (!item || item->StartTime == DateTime()) return 0;
    return DateHelper::SecondsLeft(item->StartTime + ClosingTime);
}

LocationType LocationManagementHandler::TryGetSubLocation(LocationType type) const {
    const LocationManagementItem* item = Find(type);
    const LocationType sub = item ? FromName(item->CurrentSubLocation) : LocationType::Location_None;
    return sub != LocationType::Location_None ? sub : type;
}

std::vector<LocationType> LocationManagementHandler::GetActiveLocations() const {
    std::vector<LocationType> active = Select([](const LocationManagementItem& item) {
        // Takes in every status from Unlocked to ProcessOfClosing, so the order of the status
        // values matters here.
        return item.Status >= Status::Unlocked && item.Status <= Status::ProcessOfClosing;
    });
    std::erase_if(active, [this](LocationType type) { return IsClosed(type); });  // closed with its parent
    return active;
}

std::vector<LocationType> LocationManagementHandler::GetClosedLocations() const {
    return Select([](const LocationManagementItem& item) { return item.Status == Status::Closed; });
}

std::vector<LocationType> LocationManagementHandler::GetLocationsWithNotReceivedRewards() const {
    return Select([](const LocationManagementItem& item) {
        return item.Status == Status::Closed && !item.IsRewardsForCloseLocationReceived;
    });
}

bool LocationManagementHandler::IsAnyClosing() const {
    return std::ranges::any_of(Data().ManagementData, [](const auto& entry) {
        return entry.second.Status == Status::ProcessOfClosing;
    });
}

// --- changes ---

bool LocationManagementHandler::OpenLocation(LocationType type) {
    const LocationType parent = GetParentSubLocation(type);
    const bool isSub = parent != LocationType::Location_None;
    // A sub-location is entered on its parent's entry: it is enough that the parent is unlocked,
    // and the place is remembered there.
    LocationManagementItem* item = Find(isSub ? parent : type);
    if (!item) {
        MVC::Log::Warning(Channel::Renovation, "{0} is locked", NameOf(type));
        return false;
    }
    Data().CurrentLocation = NameOf(type);
    // For a main location this stores the name of None, which TryGetSubLocation reads as the
    // location itself.
    item->CurrentSubLocation = NameOf(isSub ? type : LocationType::Location_None);
    // Unlocked lasts only until this visit, so what follows happens once for a location. Going
    // straight into a sub-location doesn't count as the first visit.
    const bool isFirstVisit = !isSub && item->Status == Status::Unlocked;
    if (isFirstVisit) {
        *item = {.Status = Status::Opened};
        for (const LocationType sub : GetSubLocationsByParent(type))
            Data().ManagementData.Set(NameOf(sub), {.Status = Status::Opened});

        LocationType previous;
        // The first visit to Location_04 sets Location_03 closing, while that to Location_02
        // closes nothing.
        if (TryGetPreviousLocation(type, previous)) {
            // A previous location that was never unlocked has no entry and is left alone.
            if (LocationManagementItem* closing = Find(previous)) {
                closing->Status = Status::ProcessOfClosing;
                closing->StartTime = DateHelper::TimeUtcNow();
                StartTimer();
            }
        }
    }
    DataUpdated(true);
    return true;
}

void LocationManagementHandler::UnlockLocation(LocationType type) {
    // An existing entry stays as it is. Quests can name the same target repeatedly, and a new
    // entry would throw an opened or closed location back to Unlocked.
    if (Find(type)) return;
    Data().ManagementData.Set(NameOf(type), {.Status = Status::Unlocked});
    // Keeps the highest main location unlocked so far; sub-locations and events lie above the
    // border and would spoil the maximum.
    if (type < LocationType::SubLoction_LowerBorder)
        Data().LastOpenedLocationId = std::max(Data().LastOpenedLocationId, int(type));
    DataUpdated(true);
}

void LocationManagementHandler::RewardsForCloseLocationReceived(LocationType type) {
    LocationManagementItem* item = Find(type);
    if (!item) return;
    // From now on GetLocationsWithNotReceivedRewards leaves it out. This is saved before the
    // content is removed.
    item->IsRewardsForCloseLocationReceived = true;
    DataUpdated(true);
    AddressablesManager().AddressablesCDN().RemoveLocation(type);
}

// --- closing ---

void LocationManagementHandler::PrepareLoad() {
    // Must come before the check below: starting the tick closes at once what ran out while the
    // game was off, and that may be the current location.
    if (IsAnyClosing()) StartTimer();
    if (!IsClosed(CurrentLocationType())) return;
    // Location_01 is a sure place to go, since TryGetPreviousLocation never offers it for closing.
    Data().CurrentLocation = NameOf(LocationType::Location_01);
    DataUpdated(true);
}

void LocationManagementHandler::OnInitialize() {
    Subscribe(QuestManager().QuestProgressData().OnQuestProgressGenerated(),
              on<&LocationManagementHandler::UnlockTargets>(this));
    Subscribe(QuestManager().OnConfigLoaded(), on<&LocationManagementHandler::OnQuestsLoaded>(this));
}

// A quest that sends the player somewhere opens the way there.
void LocationManagementHandler::UnlockTargets(const QuestConfigData& quest) {
    for (const std::shared_ptr<QuestTask>& task : quest.Tasks) {
        if (const auto* journey = dynamic_cast<const LocationSwitchTask*>(task.get()))
            UnlockLocation(journey->TargetLocation);
    }
}

// An update may have added a journey to a quest that was open before.
void LocationManagementHandler::OnQuestsLoaded(const std::vector<QuestConfigData>& quests) {
    // Completed quests count too, because their journey may still be the only way to a location.
    const std::vector<std::string> opened = QuestManager().QuestProgressData().ActiveAndCompleteQuestIds();
    for (const QuestConfigData& quest : quests)
        if (Contains(opened, quest.QuestID)) UnlockTargets(quest);
}

void LocationManagementHandler::OnDispose() {
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(
        on<&LocationManagementHandler::UpdateTimer>(this));
}

void LocationManagementHandler::ForceUpdateTimer() {
    if (IsAnyClosing()) _onLocationTimeUpdate.Invoke();
}

void LocationManagementHandler::StartTimer() {
    Listeners<>& tick = GlobalTimersManagers().TimerManager().ONE_SECOND_TICK();
    const auto update = on<&LocationManagementHandler::UpdateTimer>(this);
    // One subscription is enough for all closing locations, and a second would run UpdateTimer
    // twice a second.
    if (tick.Contains(update)) return;
    tick.Add(update);
    UpdateTimer();
}

void LocationManagementHandler::UpdateTimer() {
    const DateTime now = DateHelper::TimeUtcNow();
    const auto isOver = [&](const LocationManagementItem& item) {
        return item.Status == Status::ProcessOfClosing && item.StartTime + ClosingTime <= now;
    };
    // Until the clock is confirmed no location closes, since closing can't be undone; the time
    // left is still announced below.
    for (const LocationType type : DateHelper::IsConfirmed() ? Select(isOver) : std::vector<LocationType>()) {
        // Closed and saved before the event, so listeners already see the new status.
        CloseLocation(type);
        _onLocationClosed.Invoke(type);
    }
    // Asked again after the loop, as the last closing location may just have closed.
    if (IsAnyClosing()) {
        _onLocationTimeUpdate.Invoke();
    } else {
        GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(
            on<&LocationManagementHandler::UpdateTimer>(this));
    }
}

void LocationManagementHandler::CloseLocation(LocationType type) {
    Data().ManagementData[NameOf(type)].Status = Status::Closed;
    // Holds a single location: if two close in the same tick the later one stays, though
    // OnLocationClosed is raised for both.
    _lastClosedLocationType = type;
    DataUpdated(true);
}

}  // namespace game
