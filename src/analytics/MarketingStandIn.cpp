/*
 * Plays a marketing service from a script in the settings. Start sets timers: one fills in the
 * variables and reports the start, and one for each listed message hands it to the callback that
 * DefineMessage stored. What the game tells about the player goes no further than the record.
 * Variables and messages therefore have to be defined before their timers run out.
 */
#include "analytics/MarketingStandIn.h"

#include "core/Settings.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/device/Preferences.h"
#include "engine/tween/Tweens.h"

namespace game {

std::unique_ptr<MarketingService> MarketingService::Create() {
    return std::make_unique<MarketingStandIn>();
}

void MarketingStandIn::Start(const Keys&, std::function<void()> started) {
    const Json& script = Settings::Get("marketing/standIn");
    const auto later = [this](double seconds, std::function<void()> work) {
        Engine::Tweens().Delay(this, float(seconds), std::move(work)).Unscaled();
    };
    // The variables are set before started is called, so a listener that asks for its group there
    // gets the scripted value, say 2, and not the default.
    later(script["delay"].AsDouble(), [this, variables = script["variables"], started] {
        for (const auto& [name, value] : variables.Members())
            _variables[name] = value.AsInt();
        started();
    });
    // These delays count from Start as well, not from the moment the service has started.
    for (const Json& message : Settings::Get("marketingMessages").Items()) {
        later(message["after"].AsDouble(), [this, message] {
            const std::string& name = message["name"].AsString();
            if (message["once"].AsBool()) {
                // The user id is read when the timer fires, so an id set after Start still counts.
                // For player 42 the mark is "PromoStarterPack for 42".
                const std::string sent = Format("{0} for {1}", name, _userId);
                if (Engine::Preferences().Has(sent)) return;
                Engine::Preferences().SetInt(sent, 1);
            }
            Send(name, message["values"]);
        });
    }
}

void MarketingStandIn::DefineVariable(std::string_view name, int defaultValue) {
    _variables.insert_or_assign(std::string(name), defaultValue);
}

int MarketingStandIn::GetVariable(std::string_view name) const {
    const auto found = _variables.find(name);
    return found != _variables.end() ? found->second : 0;
}

void MarketingStandIn::DefineMessage(std::string_view name, Json defaults, Message received) {
    _messages.insert_or_assign(std::string(name), MessageKind{std::move(defaults), std::move(received)});
}

void MarketingStandIn::Send(const std::string& name, const Json& values) {
    const auto found = _messages.find(name);
    if (found == _messages.end()) return;
    // Works on a copy, so the values of one message don't stay behind as defaults for the next.
    // Keys that the message leaves out keep their default.
    Json message = found->second.Defaults;
    for (const auto& [key, value] : values.Members())
        message[key] = value;
    found->second.Received(message);
}

void MarketingStandIn::TrackPurchase(std::string_view event, double price, std::string_view currency) {
    Told(event, Format("{0} {1}", price, currency));
}

template <class Value>
void MarketingStandIn::Told(std::string_view about, const Value& value) {
    _record.Write(Format("{0} {1}", about, value));
}

}  // namespace game
