/*
 * Gathers repeated calls into one pending record for each kind of event and passes the records to
 * AnalyticsHandler when the input state becomes Normal. The first call of a kind fills the record,
 * and later ones raise its count. All three kinds share one subscription to the input state, added
 * by Listen and removed when the records are sent.
 */
#include "analytics/AnalyticsLocationHandler.h"

#include <utility>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"

namespace game {

void AnalyticsLocationHandler::Listen() {
    // A pending record means that the subscription is already there. Callers therefore run Listen
    // before they fill a record; the other way round, the first call would find its own record and
    // not subscribe.
    if (_started || _completed || _spent) return;
    LocationManager().Input().OnStateChanged.Add(on<&AnalyticsLocationHandler::OnStateChanged>(this));
}

void AnalyticsLocationHandler::ProductionStart(std::string_view buildingName, GameValue productName,
                                               std::vector<ResourceAmount> requiredResources) {
    Listen();
    if (!_started)
        _started = Production{std::string(buildingName), productName, std::move(requiredResources)};
    ++_started->Count;
}

void AnalyticsLocationHandler::ProductionComplete(std::string_view productionSource, GameValue productName) {
    Listen();
    if (!_completed) _completed = Production{std::string(productionSource), productName, {}};
    ++_completed->Count;
    OnStateChanged(LocationManager().Input().State());  // a tree is picked by a tap, without a gesture
}

void AnalyticsLocationHandler::ResourceSpend(GameValue key, int value, std::string_view triggerSourceId,
                                             std::string_view triggerId) {
    Listen();
    if (!_spent) _spent = Spending{key, std::string(triggerSourceId), std::string(triggerId)};
    // Only the first call sets the key and the ids. Three calls with a value of 2 end as a sum of
    // 6 and a count of 3.
    _spent->Sum += value;
    ++_spent->Count;
}

void AnalyticsLocationHandler::OnStateChanged(LocationInputHandlerState state) {
    if (state != LocationInputHandlerState::Normal) return;
    LocationManager().Input().OnStateChanged.Remove(on<&AnalyticsLocationHandler::OnStateChanged>(this));
    AnalyticsHandler& events = AnalyticsManager().AnalyticsHandler();
    // The record is emptied as it is taken, so the next gesture counts from zero and Listen can
    // subscribe again.
    if (const auto started = std::exchange(_started, {})) {
        events.ProductionStart(started->Source, started->Product, started->RequiredResources, started->Count);
    }
    if (const auto completed = std::exchange(_completed, {})) {
        events.ProductionComplete(completed->Source, completed->Product, completed->Count);
    }
    if (const auto spent = std::exchange(_spent, {})) {
        events.SendSpendAnalytics(spent->Key, spent->Sum, spent->Count, spent->TriggerSourceId,
                                  spent->TriggerId);
    }
}

}  // namespace game
