// What the market offers: how many of each type the player may have, and what the next one costs.
#include <algorithm>
#include <map>
#include <optional>
#include <string_view>
#include <utility>

#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

// How far the player has come.
struct Reached {
    // Kept apart from the values, so that GetBuildingsByLevel can ask what an earlier level
    // allowed with the same points.
    int Level;
    // A reference, not a copy: a Reached must not outlive the handler it was made from.
    const AllGameValuesHandler& Values;

    bool Has(const ResourceAmountModel& points) const { return Values.Get(points.Resource) >= points.Amount; }
};

// On which terms the player may have one more of a type. Each copy has its own.
struct CopyTerms {
    int Number = 0;
    int UnlockLevel = 0;
    // Stays at its default for prices that know no exploration points.
    ResourceAmountModel Points;
};

// One template serves all price types, though some of them have no exploration points.
template <class Price>
std::vector<CopyTerms> TermsOf(const std::vector<Price>& prices) {
    std::vector<CopyTerms> terms;
    for (const Price& price : prices) {
        terms.push_back({price.Number, price.UnlockLevel, {}});
        // Checked at compile time for each price type, so a type without that field skips the
        // block instead of failing to compile.
        if constexpr (requires { price.RequiredExplorationPoints; }) {
            terms.back().Points = DesignModelExtension::ToModel(price.ExplorationPointResource,
                                                                price.RequiredExplorationPoints);
        }
    }
    // CountUnlocked stops at the first building that lacks points, so the copies must be in the
    // order of their numbers. Copies with equal numbers keep the order of the settings.
    std::ranges::stable_sort(terms, {}, &CopyTerms::Number);
    return terms;
}

// The kinds differ in what missing exploration points do. A common copy is skipped by
// CountUnlocked but counted by SetLevels, a plot is left out by both, and a building also locks
// the copies after it.
enum class CopyKind { Common, Plot, Building };

// The terms of all copies of a type; nothing for a type that the player may have any number of.
std::optional<std::pair<std::vector<CopyTerms>, CopyKind>> CopiesOf(
    std::string_view type, const GameObjectsDesignModelSettings& settings) {
    if (const auto field = settings.GetFieldSettings(type))
        return {{TermsOf(field->Prices), CopyKind::Common}};
    if (const auto plot = settings.GetFieldTreeSettings(type))
        return {{TermsOf(plot->Prices), CopyKind::Plot}};
    if (const auto animal = settings.GetAnimalSettings(type))
        return {{TermsOf(animal->MarketPrices), CopyKind::Common}};
    if (const auto building = settings.GetCommonBuildingsSettings(type, true))
        return {{TermsOf(building->Prices), CopyKind::Building}};
    return std::nullopt;
}

// Sets how many copies the levels have allowed so far, and which levels are the last and the next to allow
// more. Plots that wait for exploration points don't count yet; buildings do.
void SetLevels(StoreItemSettings& item, const std::vector<CopyTerms>& copies, CopyKind kind,
               const Reached& player) {
    // The map sorts the levels and joins copies that open together. For copies from levels 1, 1, 5
    // and 8 and a player at level 6, the walk adds 2 and 1, so CurrentMaxAmount grows by 3,
    // PreviousOpeningLevel is 5 and NextOpeningLevel is 8. A plot that lacks points adds 0 but
    // still puts its level on the map.
    std::map<int, int> openByLevel;
    for (const CopyTerms& copy : copies)
        openByLevel[copy.UnlockLevel] += kind != CopyKind::Plot || player.Has(copy.Points);
    for (const auto& [level, open] : openByLevel) {
        if (level <= 0) continue;
        if (level > player.Level) {
            item.NextOpeningLevel = level;
            break;
        }
        item.CurrentMaxAmount += open;
        item.PreviousOpeningLevel = level;
        // Only plots can get here. If level 3 opens one plot and the plot of level 5 lacks its
        // points, a player at level 7 gets one plot and 5 as the previous level; later levels
        // aren't looked at, and no next level is set.
        if (open == 0) break;
    }
}

// How many copies the player may have now. A building that waits for exploration points locks the later ones.
int CountUnlocked(const std::vector<CopyTerms>& copies, CopyKind kind, const Reached& player) {
    int unlocked = 0;
    for (const CopyTerms& copy : copies) {
        // Skipped rather than ended, since the copies are sorted by number and a later one may
        // have a lower level.
        if (copy.UnlockLevel > player.Level) continue;
        // If three copies have the level but the second lacks its points, a common type has 2
        // unlocked, while a building has 1.
        if (player.Has(copy.Points)) {
            ++unlocked;
        } else if (kind == CopyKind::Building) {
            break;
        }
    }
    return unlocked;
}

// Calls `add` with each list of a tab, and with what it is sorted by.
template <class Function>
void ForEachList(const MarketTab& tab, Function add) {
    constexpr auto ByName = [](const auto& entry) { return std::string_view(entry->AssetName); };
    constexpr auto ByLevel = [](const auto& entry) { return entry->UnlockLevel; };
    // The same key for all entries, so that the stable sort leaves them in the order of the
    // settings.
    constexpr auto AsItIs = [](const auto&) { return 0; };
    // The order of these calls is the order of the kinds within a tab.
    add(tab.Fields, ByName);
    add(tab.Decors, ByLevel);
    add(tab.DecorRoads, ByLevel);
    add(tab.Plots, ByName);
    add(tab.Animals, ByName);
    add(tab.AnimalBuildings, ByName);
    add(tab.CraftingBuildings, ByName);
    add(tab.ExchangeBuildings, ByName);
    add(tab.WorkerBuildings, ByName);
    add(tab.TreasureBuildings, ByName);
    add(tab.PetBuildings, AsItIs);
    add(tab.CollectionBuildings, AsItIs);
    add(tab.AdventureCampBuildings, AsItIs);
}

std::vector<std::string> TypesOf(const MarketTab& tab) {
    std::vector<std::string> types;
    // The list is taken by value, so erasing and sorting leave the settings as they are.
    ForEachList(tab, [&](auto entries, auto order) {
        // Empty links must go first, because the sort keys read through them.
        std::erase_if(entries, [](const auto& entry) { return !entry; });
        std::ranges::stable_sort(entries, {}, order);
        for (const auto& entry : entries)
            types.push_back(entry->AssetName);
    });
    return types;
}

}  // namespace

void SortForMarket(std::vector<StoreItemSettings>& items) {
    // The status comes first, in the order of its enumerators. Locked items then follow by the
    // level that opens more, so one for level 5 stands before one for level 8; the others all get
    // 0 and keep their order.
    std::ranges::stable_sort(items, {}, [](const StoreItemSettings& item) {
        const bool isLocked = item.StoreItemStatus == StoreItemStatus::Locked;
        return std::pair(item.StoreItemStatus, isLocked ? item.NextOpeningLevel : 0);
    });
}

std::vector<StoreItemSettings> LocationMapObjectSettingsHandler::GetMarketSettingsTab(int tabId) const {
    // tabId is a position among the sorted tabs, not the Order of a tab.
    const std::vector<MarketTab> tabs = SortedByOrder(Settings().Settings()->MarketSettings.Tabs);
    if (tabId < 0 || tabId >= int(tabs.size())) return {};
    if (tabId == GetStorageTabId()) return GetStorageSettingsTab();
    std::vector<StoreItemSettings> items;
    for (const std::string& type : TypesOf(tabs[size_t(tabId)])) {
        // A type without a price yields nothing and is left out of the tab.
        if (auto item = GetItemSettings(type)) items.push_back(std::move(*item));
    }
    // The sort is stable, so items of equal status stay in the order that TypesOf gave them.
    std::ranges::stable_sort(items, {}, &StoreItemSettings::StoreItemStatus);
    return items;
}

int LocationMapObjectSettingsHandler::GetStorageTabId() const {
    // The storage takes the last position of the sorted tabs. Without tabs this is -1, which
    // GetMarketSettingsTab has turned away before it compares.
    return int(Settings().Settings()->MarketSettings.Tabs.size()) - 1;
}

std::vector<StoreItemSettings> LocationMapObjectSettingsHandler::GetStorageSettingsTab() const {
    std::vector<StoreItemSettings> items;
    for (const auto& [type, stored] : LocationManager().LocationStorage().LocationStorageData()) {
        // What is stored belongs to the player already, so no level or points are asked for, and
        // all stored copies can be placed.
        items.push_back({.Type = type,
                         .Price = {.Resource = GameValue::Hard},
                         .CurrentMaxAmount = int(stored.size()),
                         .CountToPlace = int(stored.size()),
                         .StoreItemStatus = StoreItemStatus::Storage});
    }
    return items;
}

Table<std::string, int> LocationMapObjectSettingsHandler::GetMarketMapObjectTypes() const {
    Table<std::string, int> tabs;
    for (const MarketTab& tab : Settings().Settings()->MarketSettings.Tabs) {
        // A type that is in several tabs ends up with the Order of the last one read.
        for (const std::string& type : TypesOf(tab))
            tabs[type] = tab.Order;
    }
    return tabs;
}

std::optional<StoreItemSettings> LocationMapObjectSettingsHandler::GetItemSettings(
    const std::string& type) const {
    const std::optional<ResourceAmountModel> price = GetMapObjectPrice(type);
    if (!price) return std::nullopt;
    const Reached player{GameValuesManager().Level().Value(), GameValuesManager().All()};
    StoreItemSettings item{.Type = type, .Price = *price, .CurrentAmount = OwnedAmount(type)};

    // For types that the player may have any number of, from a level on.
    const auto unlimited = [&](const auto& entry, int points) {
        item.CurrentMaxAmount = StoreItemSettings::Unlimited;
        // What is owned is taken off, so that owned and placeable copies together make up
        // Unlimited.
        item.CountToPlace = StoreItemSettings::Unlimited - item.CurrentAmount;
        // There is a single level to reach, so both fields name it whether the player is there or
        // not.
        item.PreviousOpeningLevel = item.NextOpeningLevel = entry.UnlockLevel;
        item.ExplorationPointsRequirement =
            DesignModelExtension::ToModel(entry.ExplorationPointResource, points);
        const bool isOpen =
            player.Level >= entry.UnlockLevel && player.Has(item.ExplorationPointsRequirement);
        item.StoreItemStatus = isOpen ? StoreItemStatus::Available : StoreItemStatus::Locked;
        return item;
    };
    if (const auto decor = Settings().GetDecorSettings(type))
        return unlimited(*decor, decor->RequiredExplorationPoints);
    if (const auto road = Settings().GetDecorRoadSettings(type)) return unlimited(*road, 0);

    if (const auto found = CopiesOf(type, Settings())) {
        const auto& [copies, kind] = *found;
        // The points shown are those of the copy that comes after the owned ones, if there is one.
        if (const CopyTerms* next = EntryForNext(copies, item.CurrentAmount))
            item.ExplorationPointsRequirement = next->Points;
        SetLevels(item, copies, kind, player);
        const int unlocked = CountUnlocked(copies, kind, player);
        // The player may own more than is unlocked now; the count then stays at 0 instead of going
        // negative.
        item.CountToPlace = std::max(unlocked - item.CurrentAmount, 0);
        // With 3 copies of which 2 are unlocked, owning 1 gives Available with 1 to place, and
        // owning 2 gives Locked, as the third is still to come. With all 3 unlocked and owned it
        // is Installed.
        item.StoreItemStatus = item.CountToPlace > 0            ? StoreItemStatus::Available
                               : unlocked == int(copies.size()) ? StoreItemStatus::Installed
                                                                : StoreItemStatus::Locked;
    }
    // This has to follow the status above, which it overrides: without a home the animal is locked
    // even if copies are left to place.
    if (const auto animal = Settings().GetAnimalSettings(type)) {
        item.RequiredBuilding = MissingHomeOf(*animal);
        if (!item.RequiredBuilding.empty()) item.StoreItemStatus = StoreItemStatus::Locked;
    }
    return item;
}

std::vector<UnlockedObject> LocationMapObjectSettingsHandler::GetBuildingsByLevel(int level) const {
    // Both use the present values, so the comparison shows what the level itself brings, not what
    // points have brought since.
    const Reached now{level, GameValuesManager().All()}, before{level - 1, GameValuesManager().All()};
    const auto count = [&](std::string_view type, const Reached& player) {
        const auto found = CopiesOf(type, Settings());
        // Types without a limit have no copies and count as 0, which is why decorations and roads
        // are handled apart.
        return found ? CountUnlocked(found->first, found->second, player) : 0;
    };
    std::vector<UnlockedObject> unlocked;
    const auto addSingle = [&](const std::string& type, int unlockLevel, const ResourceAmountModel& points) {
        // These open once, so they are announced at exactly their level, and not at all if the
        // points are missing then.
        if (unlockLevel == level && now.Has(points)) unlocked.push_back({type, 1, true});
    };
    for (const MarketTab& tab : SortedByOrder(Settings().Settings()->MarketSettings.Tabs)) {
        for (const std::string& type : TypesOf(tab)) {
            if (const auto decor = Settings().GetDecorSettings(type)) {
                addSingle(type, decor->UnlockLevel,
                          DesignModelExtension::ToModel(decor->ExplorationPointResource,
                                                        decor->RequiredExplorationPoints));
                continue;
            }
            if (const auto road = Settings().GetDecorRoadSettings(type)) {
                addSingle(type, road->UnlockLevel, {});
                continue;
            }
            // An animal isn't announced before its home can be had.
            const auto animal = Settings().GetAnimalSettings(type);
            const std::string home = animal ? MissingHomeOf(*animal) : std::string();
            // Here it is enough that the home is unlocked at this level; the player needn't have
            // built it yet.
            if (!home.empty() && count(home, now) == 0) continue;
            const int open = count(type, now), known = count(type, before);
            // Copies that the player already has aren't announced. With 4 open now, 2 open a level
            // before and 3 owned, the smaller of 2 and 1 leaves 1. The last field of the entry is
            // true if the level before allowed none.
            const int more = std::min(open - known, open - OwnedAmount(type));
            if (more > 0) unlocked.push_back({type, more, known == 0});
        }
    }
    return unlocked;
}

// The building whose feed the animal eats, as long as the player has none.
std::string LocationMapObjectSettingsHandler::MissingHomeOf(const Animal& animal) const {
    for (const Link<AnimalBuilding>& home : Settings().GetAnimalBuildingSettings()) {
        // Animal and building are matched by the name of their feed; without a feed on either side
        // there is no match.
        if (!home->Feed || !animal.Feed || home->Feed->AssetName != animal.Feed->AssetName) continue;
        // The first building with that feed decides; others that have the same feed aren't looked
        // at.
        return BuildingAmount(home->AssetName) > 0 ? std::string() : home->AssetName;
    }
    // No building has this feed. The animal's own name stands in for the missing home, so that
    // GetItemSettings still finds a requirement and locks it.
    return animal.AssetName;
}

}  // namespace game
