/*
 * Decides whether a HUD item may be seen and used, judging by the location, the window on top and
 * the player's progress. The factory functions each pair a predicate with an And or Or operation,
 * and IsCanBeShown combines the results. The predicates ask the managers anew on each call, so an
 * answer can change as the game goes on.
 */
#include "ui/hud/HUDItemConfig.h"

#include <algorithm>

#include "core/records/Define.h"
#include "core/types/GameValue.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "quests/GameEventManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"

namespace game {
namespace {

const Records<HUDItem> records;

// Include admits the values in the list, and any other condition admits those outside it. With an
// empty list, Include therefore admits nothing and the other admits everything.
template <class T>
bool Admits(HUDListCondition condition, const std::vector<T>& list, T value) {
    return Contains(list, value) == (condition == HUDListCondition::Include);
}

}  // namespace

bool HUDLocationsCondition::ShouldBeShown(LocationType location) const {
    return Admits(Condition, Locations, location);
}

HUDAppearanceConfig HUDAppearanceConfig::LevelUp(int requiredLevel) {
    return {HudAppearanceOperationType::Or, [requiredLevel](const ManagersGetters& game) {
                return game.GameValuesManager().All().IsEnough(GameValue::Level, requiredLevel);
            }};
}

// The predicate keeps the view, not the text, so the characters behind questId must live as long
// as the config does. A string literal meets this.
HUDAppearanceConfig HUDAppearanceConfig::QuestComplete(std::string_view questId) {
    return {HudAppearanceOperationType::Or, [questId](const ManagersGetters& game) {
                return game.QuestManager().QuestProgressData().IsQuestCompleted(std::string(questId));
            }};
}

// A completed quest counts too; otherwise the item could go away again when its quest leaves the
// active list.
HUDAppearanceConfig HUDAppearanceConfig::QuestOpen(std::string_view questId) {
    return {HudAppearanceOperationType::Or, [questId](const ManagersGetters& game) {
                const auto& active = game.QuestManager().QuestProgressData().Data().ActiveQuestData;
                return Contains(active, questId, &QuestProgressActiveData::QuestID) ||
                       QuestComplete(questId).IsComplete(game);
            }};
}

// Holds from the start of the scenario onwards, since completion is accepted as well as activity.
HUDAppearanceConfig HUDAppearanceConfig::ScenarioStart(LocationType location, int id) {
    return {HudAppearanceOperationType::Or, [location, id](const ManagersGetters& game) {
                const LocationScenarioProgressHandler& progress = game.LocationManager().ScenarioProgress();
                return progress.IsScenarioActive(location, id) || progress.IsCompleted(location, id);
            }};
}

// Holds when the player owns at least one gift box, or has come far enough in the daily bonus.
// With 7 days, a LastDayNumber of 6 is enough. Without the test for days > 0, an empty calendar
// would give a bound of -1, which a LastDayNumber of 0 would already pass.
HUDAppearanceConfig HUDAppearanceConfig::DailyBonusReward() {
    return {HudAppearanceOperationType::Or, [](const ManagersGetters& game) {
                const auto isOwned = [&](GameValue gift) {
                    return game.GameValuesManager().All().Get(gift) > 0;
                };
                const int days = game.DesignModelManager().DailyBonusSettings.DaysCount();
                return std::ranges::any_of(
                           game.LocationManager().MapObjectSettings().GetGiftBoxResourceValues(), isOwned) ||
                       (days > 0 && game.DailyBonusManager().Data().LastDayNumber >= days - 1);
            }};
}

// And makes the running bonus a requirement: when it ends, the condition fails, whatever the Or
// conditions say.
HUDAppearanceConfig HUDAppearanceConfig::TreasureBonusCount() {
    return {HudAppearanceOperationType::And, [](const ManagersGetters& game) {
                return game.LocationManager().TreasureBonus().HasActiveCounterBonus();
            }};
}

HUDAppearanceConfig HUDAppearanceConfig::TreasureBonusTime() {
    return {HudAppearanceOperationType::And, [](const ManagersGetters& game) {
                return game.LocationManager().TreasureBonus().HasActiveTimerBonus();
            }};
}

// Unlike ScenarioStart, this does not yet hold while the scenario is running.
HUDAppearanceConfig HUDAppearanceConfig::ScenarioComplete(LocationType location, int id) {
    return {HudAppearanceOperationType::Or, [location, id](const ManagersGetters& game) {
                return game.LocationManager().ScenarioProgress().IsCompleted(location, id);
            }};
}

HUDAppearanceConfig HUDAppearanceConfig::StarterPack() {
    return {HudAppearanceOperationType::And, [](const ManagersGetters& game) {
                return game.AmbercrestSdkManager().StarterPackIAPHandler().IsHUDButtonActive();
            }};
}

HUDAppearanceConfig HUDAppearanceConfig::PromoPack() {
    return {HudAppearanceOperationType::And, [](const ManagersGetters& game) {
                return game.AmbercrestSdkManager().PromoPackIAPHandler().IsHUDButtonActive();
            }};
}

// Every state except None satisfies this, not just one particular phase of the event.
HUDAppearanceConfig HUDAppearanceConfig::TopScore() {
    return {HudAppearanceOperationType::And, [](const ManagersGetters& game) {
                return game.GameEventManager().GameEventTopScoreHandler().EventState() !=
                       TopScoreEventState::None;
            }};
}

HUDAppearanceConfig HUDAppearanceConfig::GameEventTask() {
    return {HudAppearanceOperationType::And, [](const ManagersGetters& game) {
                return !game.GameEventManager().GameEventTaskDataHandler().IsEventStateNone();
            }};
}

// This compares positions in the HUDOver enum, so the order of its values is part of the rule;
// reordering them changes which items show over which windows.
bool HUDItemConfig::ShouldBeShown(WindowType window) const {
    return window == WindowType::None || TraitsOf(window).Hud >= Windows;
}

// An item whose Windows is Nothing keeps its buttons working under any window. Others need a
// window that lets Everything through, so an item can be in sight while its buttons are off.
bool HUDItemConfig::ShouldBeInteractable(WindowType window) const {
    return window == WindowType::None || Windows == HUDOver::Nothing ||
           TraitsOf(window).Hud == HUDOver::Everything;
}

// Every And condition must hold and, if there are Or conditions, at least one of those. Or results
// of false and true with an And of true give true; two false Or results give false. An empty list
// gives true, as does a list of nothing but fulfilled And conditions.
bool HUDItemConfig::IsCanBeShown(const ManagersGetters& game) const {
    bool hasOr = false, isOrComplete = false;
    for (const HUDAppearanceConfig& condition : Appearance) {
        if (condition.Operation == HudAppearanceOperationType::Or) {
            hasOr = true;
            // After one Or has held, the rest are not evaluated, but the loop goes on because a
            // later And can still refuse.
            isOrComplete = isOrComplete || condition.IsComplete(game);
        } else if (!condition.IsComplete(game)) {
            return false;
        }
    }
    return isOrComplete || !hasOr;
}

}  // namespace game
