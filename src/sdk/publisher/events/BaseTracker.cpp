/*
 * Receives the events that the SDK tracks and brings them into the form a derived tracker takes.
 * EventTracked holds each event back until TrackerReady ends well, then Pass gives it either to
 * the handler for its type or, with its properties flattened and renamed, to OnEvent. TrackerSetup
 * runs on a separate path, once consent to data collection is given.
 */
#include "sdk/publisher/events/BaseTracker.h"

#include <stdexcept>
#include <typeinfo>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Text.h"
#include "engine/scene/Frame.h"
#include "sdk/publisher/SDK.h"
#include "sdk/publisher/events/SnakeCase.h"
#include "sdk/publisher/purchasing/PurchaseEvents.h"

namespace Ambercrest {
namespace {

// Some senders give the store's whole receipt in place of its payload.
std::string InnerReceipt(const std::string& receipt) {
    // A receipt that is not valid JSON is taken to be the payload already and goes back unchanged.
    try {
        const Json envelope = Json::Parse(receipt);
        const std::string& payload = envelope["Payload"].AsString();
        // All three members must be there, so a payload that happens to be JSON itself is not
        // mistaken for the envelope.
        if (payload.empty() || !envelope.Find("Store") || !envelope.Find("TransactionID")) return receipt;
        Console::Warning(
            "[XG BaseTracker] Wrong receipt parameter detected. Replacing it with Receipt.Payload");
        return payload;
    } catch (const std::runtime_error&) {
        return receipt;
    }
}

}  // namespace

BaseTracker::BaseTracker() {
    SDK::OnEventTracked().Add(on<&BaseTracker::EventTracked>(this));
    // In the next frame, since the tracker that derives from this is still being made.
    Engine::Frame().Post(whileAlive(
        this, [this] { SDK::DataConsent().OnGiven(whileAlive(this, [this] { TrackerSetup(); })); }));
}

void BaseTracker::EventTracked(const std::shared_ptr<const Event>& event, const Json& changedProps) {
    // Fetched here and not in the constructor, where the virtual call would still reach this
    // class's empty version.
    if (!_customEventDelegates) _customEventDelegates = CustomEventDelegates();
    // The lambda holds its own copies of the shared pointer and the properties, since it may run
    // after this method has returned.
    TrackerReady().OnTrue(whileAlive(this, [=, this] { Pass(*event, changedProps); }));
}

void BaseTracker::Pass(const Event& event, const Json& changedProps) {
    OnChangedProps(changedProps);
    // The match is on the exact class: a handler for a base class does not get events of classes
    // derived from it.
    if (const auto handler = _customEventDelegates->find(typeid(event));
        handler != _customEventDelegates->end()) {
        if (typeid(event) == typeid(IapTransactionDidSucceed)) {
            // Changes a copy, because the event is const and shared with whoever else listens.
            auto purchase = static_cast<const IapTransactionDidSucceed&>(event);
            purchase.Receipt = InnerReceipt(purchase.Receipt);
            handler->second(purchase, changedProps);
        } else {
            handler->second(event, changedProps);
        }
        return;
    }

    const auto* custom = dynamic_cast<const CustomEvent*>(&event);
    const std::string name = custom ? custom->EventName : event.Identifier();
    if (name.find_first_not_of(" \t\r\n") == std::string::npos) {
        Console::Error("Custom event with empty name will not be tracked.");
        return;
    }
    Json data{Json::Object()};
    const Json properties = event.GetAllProperties();
    for (const auto& [key, value] : properties.Members()) {
        // An economy change that is null stays an ordinary property, so only a value of the wrong
        // kind is reported as an error.
        if (value.IsNull() || ToLower(key) != "economychange") {
            data[ToSnakeCase(key)] = value;
        } else if (value.IsObject()) {
            SerializeEconomyChange(data, EconomyChange::Read(value));
        } else {
            Console::Error("Error tracking event's EconomyChange");
        }
    }
    OnEvent(name, data);
}

// An item {"currency", "gems", 100} becomes "economy_change.currency_gems" with the value 100, and
// adds "currency" to the types and "gems" to the names. The two lists run in parallel, in the
// order of the items.
void BaseTracker::SerializeEconomyChange(Json& data, const EconomyChange& change) {
    if (!change.OfferId().empty()) data["economy_offer_id"] = change.OfferId();
    Json::Array types, names;
    for (const EconomyItem& item : change.ItemChanges()) {
        const std::string prefix = "economy_change." + item.Type + "_" + item.Name;
        data[prefix] = item.Value;
        for (const auto& [key, value] : item.CustomData)
            data[prefix + "." + ToSnakeCase(key)] = value;
        types.emplace_back(item.Type);
        names.emplace_back(item.Name);
    }
    data["economy_types"] = std::move(types);
    data["economy_names"] = std::move(names);
}

}  // namespace Ambercrest
