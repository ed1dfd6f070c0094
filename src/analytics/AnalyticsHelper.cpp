/*
 * Records when each LoadingPoint was passed, turns those moments into milliseconds, and gives
 * events the ids of the places they come from. SetTime fills the array that GetTime reads, so
 * Start has to be recorded before a later time is asked for. The ids come from the Sources table,
 * with the name of the enum value as the fallback.
 */
#include "analytics/AnalyticsHelper.h"

#include <algorithm>
#include <cctype>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsEventsConstant.h"
#include "core/log/Log.h"
#include "core/records/Enum.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"

namespace game {
namespace {

using enum LocationOpenType;
using Names = AnalyticsEventsConstant;

// A row of two values stands for a fixed id. A third value of true makes GetTriggerSourceId put
// the scene in front.
struct Source {
    LocationOpenType OpenType;
    std::string_view Id;
    bool IsPartOfScene = false;  // the id begins with the name of the location
};

// Every other place goes by its own name.
constexpr Source Sources[] = {
    {WindowDelivery, Names::PM_DELIVERY},
    {LocationDelivery, Names::PM_DELIVERY},
    {WindowInventory, Names::PM_PRODUCT_SELL},
    {WindowMoreTNT, Names::PM_TNT_STORE},
    {WindowQuestCards, Names::PM_QUEST},
    {WindowQuestDescriptions, Names::PM_QUEST},
    {WindowLevelUp, Names::PM_LEVEL_UP},
    {WindowWorkerShop, Names::PM_HIRE_TEMPARARY_WORKERS},
    {WindowMarketBuildings, Names::PM_STORE_BUILDINGS},
    {WindowMarketExpPoints, Names::PM_STORE_EXPPOINTS},
    {WindowMarketAnimals, Names::PM_STORE_ANIMALS},
    {WindowMarketWorkers, Names::PM_STORE_WORKERS},
    {WindowMarketDecoration, Names::PM_STORE_DECORATION},
    {WindowMarketFences, Names::PM_STORE_FENCES},
    {MapObjectDebris, Names::PM_DEBRIS},
    {MapObjectDebrisNoMoreEnergy, Names::PM_NO_MORE_ENERGY},
    {MapObjectTreasure, Names::PM_TREASURES},
    {MapObjectTreasureTime, Names::PM_TREASURES},
    {MapObjectTreasureLock, Names::PM_TREASURES},
    {MapObjectTrader, Names::PM_TRADER},
    {MapObjectPlant, "Field", true},
    {MapObjectField, "Field", true},
    {MapObjectPlantTree, "Tree", true},
    {MapObjectBuildingCraft, "Building", true},
    {MapObjectBuildingTreasure, "Building", true},
    {MapObjectBuildingCollection, Names::PM_COLLECTIONS},
    {MapObjectAnimal, "Animal", true},
    {MapObjectDynamiteStatic, Names::PM_TNT_LOCATION},
    {CharacterStrategyPet, Names::PM_PETS},
    {LocationDailyBonus, Names::PM_DAILY_BONUS},
    {LocationDailyTask, Names::PM_DAILY_TASK},
    {LocationOrderBoard, Names::PM_ORDERBOARD},
    {SoftIcon, Names::PM_COINS_STORE_ICON},
    {HardIcon, Names::PM_BANK_ICON},
    {EnergyIcon, Names::PM_ENERGYBAR_ICON},
    {TNTIcon, Names::PM_TNT_ICON},
    {JoinUsRewardAction, Names::PM_SOCIAL_JOIN},
    {StarterPackIcon, Names::PM_SP_ICON},
    {StarterPackSessionStart, Names::PM_SP_SESSION_START},
    {StarterPackLocationChange, Names::PM_SP_LOCATION_CHANGE},
    {PromoPackIcon, Names::PM_PROMO_ICON},
    {PromoPackSessionStart, Names::PM_PROMO_SESSION_START},
    {PromoPackLocationChange, Names::PM_PROMO_LOCATION_CHANGE},
};

}  // namespace

// A second call for the same point overwrites the first time. Count is the size of the array, not
// a point, and would index past its end.
void AnalyticsHelper::SetTime(LoadingPoint point) {
    _times[size_t(point)] = Engine::Clock().SteadyUtc();
}

double AnalyticsHelper::GetTime(DateTime time) const {
    // A point that was not reached still holds a default DateTime, and subtracting from that would
    // give a meaningless span. With Start at 10.0 s and a point at 12.5 s, the 2.5 seconds become
    // 2500.
    if (time == DateTime()) return 0;
    return (time - _times[size_t(LoadingPoint::Start)]).TotalSeconds() * 1000;
}

std::string AnalyticsHelper::GetTriggerSourceId(LocationOpenType openType) const {
    const auto source = std::ranges::find(Sources, openType, &Source::OpenType);
    if (source == std::end(Sources)) return std::string(NameOf(openType));
    // MapObjectAnimal in a scene called ReefHollow gives ReefHollow_Animal.
    return source->IsPartOfScene ? Format("{0}_{1}", _data.Scene(), source->Id) : std::string(source->Id);
}

std::string AnalyticsHelper::ReplaceWhitespace(std::string_view text) {
    if (text.empty()) {
        MVC::Log::Info(Channel::Analytics, "[AnalyticsHelper] Can't replace text! Text is null or empty");
        return std::string(Names::EMPTY);
    }
    std::string result(text);
    // isspace is undefined for negative values other than EOF, which bytes beyond ASCII can be
    // where char is signed; hence the unsigned char. Blanks are dropped, not substituted: "Big Red
    // Barn" becomes "BigRedBarn".
    std::erase_if(result, [](unsigned char c) { return std::isspace(c); });
    return result;
}

}  // namespace game
