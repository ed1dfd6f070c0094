#include "sdk/publisher/Properties.h"

#include <utility>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/device/Preferences.h"
#include "sdk/publisher/Consent.h"
#include "sdk/publisher/DeviceInfo.h"
#include "sdk/publisher/PellixCurrencyService.h"
#include "sdk/publisher/SDK.h"
#include "sdk/publisher/events/Event.h"
#include "sdk/publisher/events/SnakeCase.h"

namespace Ambercrest {
namespace {

std::string PreferenceOf(const std::string& key) {
    return "ambercrest.sdk." + key;
}

template <class T>
T ValueOf(const Json& value) {
    if constexpr (std::is_same_v<T, bool>) {
        return value.AsBool();
    } else if constexpr (std::is_same_v<T, int>) {
        return int(value.AsInt());
    } else if constexpr (std::is_same_v<T, double>) {
        return value.AsDouble();
    } else {
        return value.AsString();
    }
}

}  // namespace

template <class T>
Property<T>::Property(Properties& owner, std::string_view name, PropertyRule rule)
    : _owner(owner), _name(name), _key(ToSnakeCase(name)), _rule(rule) {}

template <class T>
T Property<T>::Get() const {
    const Json* value = _owner.Find(_key);
    if (!value && _rule == PropertyRule::Kept && Engine::Preferences().Has(PreferenceOf(_key))) {
        // Others hear of it as of a change, since nothing has told them yet in this run.
        const std::string preference = PreferenceOf(_key);
        if constexpr (std::is_same_v<T, int>) {
            _owner.Store(_name, _key, Engine::Preferences().GetInt(preference), false);
        } else if constexpr (std::is_same_v<T, double>) {
            _owner.Store(_name, _key, double(Engine::Preferences().GetFloat(preference)), false);
        } else if constexpr (std::is_same_v<T, std::string>) {
            _owner.Store(_name, _key, Engine::Preferences().GetString(preference), false);
        }
        value = _owner.Find(_key);
    }
    return value ? ValueOf<T>(*value) : T();
}

template <class T>
void Property<T>::Set(const T& value) const {
    if (_rule == PropertyRule::Kept) {
        const std::string preference = PreferenceOf(_key);
        if constexpr (std::is_same_v<T, int>) {
            Engine::Preferences().SetInt(preference, value);
        } else if constexpr (std::is_same_v<T, double>) {
            Engine::Preferences().SetFloat(preference, float(value));
        } else if constexpr (std::is_same_v<T, std::string>) {
            Engine::Preferences().SetString(preference, value);
        }
    }
    _owner.Store(_name, _key, value, _rule == PropertyRule::Held);
}

template <class T>
bool Property<T>::IsSet() const {
    return _owner.Find(_key) ||
           (_rule == PropertyRule::Kept && Engine::Preferences().Has(PreferenceOf(_key)));
}

template class Property<bool>;
template class Property<int>;
template class Property<double>;
template class Property<std::string>;

const Json* Properties::Find(const std::string& key) const {
    const auto found = _store.find(key);
    return found != _store.end() ? &found->second : nullptr;
}

void Properties::Store(const std::string& name, const std::string& key, const Json& value, bool isHeld) {
    const Json* old = Find(key);
    if (old && *old == value) return;
    _store[key] = value;
    if (const auto listeners = _listeners.find(key); listeners != _listeners.end()) {
        listeners->second.Invoke(value);
    }
    const auto tell = [this, name, key, value] {
        _changed[key] = value;
        _propertyChanged.Invoke(name);
    };
    if (isHeld) {
        _age.OnGiven(tell);
    } else {
        tell();
    }
}

engine::Event<const Json&>& Properties::OnChange(std::string_view name) {
    return _listeners[ToSnakeCase(name)];
}

Json Properties::TakeChanges() {
    return std::exchange(_changed, Json(Json::Object()));
}

void Properties::SetLocation(const std::string& location) {
    const std::string previous = Location.Get();
    if (location == previous) return;
    Location.Set(location);
    LocationPrev.Set(previous);
    LocationChange event;
    event.LocationNext = location;
    event.LocationPrev = previous;
    SDK::Track(event);
}

void Properties::CountPurchase(double price, const std::string& currency) {
    UserTotalPurchases.Set(UserTotalPurchases.Get() + 1);
    PellixCurrencyService::ConvertToUSD(price, currency).OnTrue(whileAlive(this, [this](double dollars) {
        UserTotalSpend.Set(UserTotalSpend.Get() + dollars);
        if (dollars > UserHighestSpend.Get()) UserHighestSpend.Set(dollars);
    }));
    CountDaysSinceLastPurchase();
    LastPurchaseDate.Set(WriteDate(Engine::Clock().DeviceUtc()));
}

void Properties::CountDaysSinceLastPurchase() {
    if (const auto last = ReadDate(LastPurchaseDate.Get())) {
        DaysSinceLastPurchase.Set(int((*last - Engine::Clock().DeviceUtc()).Ticks / Duration::TicksPerDay));
    }
}

}  // namespace Ambercrest
