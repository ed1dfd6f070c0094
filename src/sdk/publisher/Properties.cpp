/*
 * Keeps named facts as Json values in one store, under snake-case keys, and spreads the news of
 * their changes. A typed Property forwards to Properties by name; a permanent value is written to
 * the preferences too, and Get brings it back into the store at its first reading in a run. Store
 * drops what changes nothing, calls the listeners of the key, then notes the change for
 * TakeChanges and raises PropertyChanged, a step that waits for the age consent when the key is
 * held.
 */
#include "sdk/publisher/Properties.h"

#include <algorithm>
#include <limits>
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

// Whole and fractional numbers share one name, so reading an int property that holds 2.5 raises no
// complaint in Property::Get.
std::string_view TypeOf(const Json& value) {
    return value.IsBool() ? "bool" : value.IsNumber() ? "number" : value.IsString() ? "text" : "other";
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
    : _owner(owner), _name(name), _key(ToSnakeCase(name)), _rule(rule) {
    // Runs while the owner is still being built: _held has to be declared ahead of the properties
    // in Properties, or it wouldn't exist yet here.
    if (rule == PropertyRule::Held) owner._held.insert(_key);
}

template <class T>
T Property<T>::Get() const {
    const Json value = _owner.Get(_name, IsKept());
    // Whoever sets a property by its name may give it a value of another type.
    const std::string_view wanted = TypeOf(Json(T())), actual = TypeOf(value);
    if (actual != wanted && !value.IsNull()) {
        Console::Error(IsKept() ? Format("Attempted to cast the cached {0} with type {1} but its type is {2}",
                                         _key, wanted, actual)
                                : Format("attempted to get {0} by wrong type {1}", _key, wanted));
    }
    return value.IsNull() ? T() : ValueOf<T>(value);
}

template <class T>
void Property<T>::Set(const T& value) const {
    _owner.Set(_name, value, IsKept());
}

template <class T>
bool Property<T>::IsSet() const {
    return _owner.Find(_key) || (IsKept() && Engine::Preferences().Has(PreferenceOf(_key)));
}

template class Property<bool>;
template class Property<int>;
template class Property<double>;
template class Property<std::string>;

const Json* Properties::Find(const std::string& key) const {
    const auto found = _store.find(key);
    return found != _store.end() ? &found->second : nullptr;
}

Json Properties::Get(std::string_view name, bool permanent) {
    const std::string key = ToSnakeCase(name), preference = PreferenceOf(key);
    if (const Json* value = Find(key)) return *value;
    const engine::Preferences& kept = Engine::Preferences();
    if (!permanent || !kept.Has(preference)) return {};
    // Preferences give the fallback for a value of another type, so the types are tried one by one.
    constexpr int NoNumber = std::numeric_limits<int>::min();
    const std::string noText = "\a\a\a\a\a\a";
    Json value = kept.GetString(preference, noText);
    // Getting the fallback back rules out a text. A kept 12.5 then gives NoNumber as an int and is
    // read as a float.
    if (value == Json(noText)) {
        const int number = kept.GetInt(preference, NoNumber);
        value = number != NoNumber ? Json(number) : Json(double(kept.GetFloat(preference)));
    }
    // Others hear of it as of a change, since nothing has told them yet in this run.
    Store(std::string(name), key, value);
    return value;
}

bool Properties::Set(std::string_view name, const Json& value, bool permanent) {
    const std::string key = ToSnakeCase(name);
    if (permanent) Keep(std::string(name), key, value);
    return Store(std::string(name), key, value);
}

void Properties::Keep(const std::string& name, const std::string& key, const Json& value) {
    engine::Preferences& kept = Engine::Preferences();
    const std::string preference = PreferenceOf(key);
    if (value.IsString()) {
        kept.SetString(preference, value.AsString());
    } else if (!value.IsNumber()) {
        // Bools and nulls end up here: the preference keeps what it had, and Set still goes on to
        // Store.
        Console::Error("Attempted to set " + name + " to permanent storage with the unsupported type.");
    } else if (value == Json(value.AsInt())) {
        // The lowest int stays unused, because Get takes it for a missing number. A value such as
        // 3,000,000,000 is kept as 2,147,483,647.
        kept.SetInt(preference, int(std::clamp<int64_t>(value.AsInt(), std::numeric_limits<int>::min() + 1,
                                                        std::numeric_limits<int>::max())));
    } else {
        kept.SetFloat(preference, float(value.AsDouble()));
    }
}

bool Properties::Store(const std::string& name, const std::string& key, const Json& value) {
    const Json* old = Find(key);
    // Null never enters the store, and an equal value stops here, so that neither listeners nor
    // TakeChanges see a change.
    if (value.IsNull() || (old && *old == value)) return false;
    _store[key] = value;
    if (const auto listeners = _listeners.find(key); listeners != _listeners.end()) {
        listeners->second.Invoke(value);
    }
    // Copies are captured, as OnGiven may call this after Store has returned and its references
    // are gone.
    const auto tell = [this, name, key, value] {
        _changed[key] = value;
        _propertyChanged.Invoke(name);
    };
    if (_held.contains(key)) {
        _age.OnGiven(tell);
    } else {
        tell();
    }
    return true;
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
    // Has to be asked before Set, which makes it true. Going from "menu" to "shop" puts "menu"
    // into LocationPrev; the very first place leaves LocationPrev alone.
    const bool isFirst = !Location.IsSet();
    Location.Set(location);
    if (!isFirst) LocationPrev.Set(previous);
    LocationChange event;
    event.LocationNext = location;
    event.LocationPrev = previous;
    SDK::Track(event);
}

void Properties::CountPurchase(double price, const std::string& currency) {
    UserTotalPurchases.Set(UserTotalPurchases.Get() + 1);
    // The count above doesn't wait for the rate, but the sums do; if the conversion fails, they
    // stay as they are.
    PellixCurrencyService::ConvertToUSD(price, currency).OnTrue(whileAlive(this, [this](double dollars) {
        UserTotalSpend.Set(UserTotalSpend.Get() + dollars);
        if (dollars > UserHighestSpend.Get()) UserHighestSpend.Set(dollars);
    }));
    // Has to precede the new LastPurchaseDate: the days are counted from the purchase before this
    // one.
    CountDaysSinceLastPurchase();
    LastPurchaseDate.Set(WriteDate(Engine::Clock().DeviceUtc()));
}

void Properties::CountDaysSinceLastPurchase() {
    if (const auto last = ReadDate(LastPurchaseDate.Get())) {
        // The part of a day is dropped: a purchase 60 hours ago gives -2.
        DaysSinceLastPurchase.Set(int((*last - Engine::Clock().DeviceUtc()).Ticks / Duration::TicksPerDay));
    }
}

}  // namespace Ambercrest
