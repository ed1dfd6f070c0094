#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/base/Json.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

class Consent;
class Properties;

enum class PropertyRule {
    Plain,
    Kept,  // remembered on the device
    Held,  // others hear of it only when the player is known to be old enough
};

// One of the facts that Properties holds: a bool, int, double or text.
template <class T>
class Property {
public:
    Property(Properties& owner, std::string_view name, PropertyRule rule = PropertyRule::Plain);

    T Get() const;
    void Set(const T& value) const;
    bool IsSet() const;

private:
    bool IsKept() const { return _rule == PropertyRule::Kept; }

    Properties& _owner;
    std::string _name;
    std::string _key;
    PropertyRule _rule;
};

// What is known of the player, the device and this installation. Those who follow the library's events get
// with each of them what has changed since the one before.
//
//     SDK::Properties().UserId.Set(id);
class Properties : public Tracked {
public:
    explicit Properties(Consent& age) : _age(age) {}

    using Text = Property<std::string>;
    static constexpr PropertyRule Kept = PropertyRule::Kept;
    static constexpr PropertyRule Held = PropertyRule::Held;

private:
    Consent& _age;
    std::map<std::string, Json, std::less<>> _store;
    std::set<std::string, std::less<>> _held;  // the keys of those that are
    std::map<std::string, engine::Event<const Json&>, std::less<>> _listeners;
    engine::Event<const std::string&> _propertyChanged;
    Json _changed = Json::Object();

public:
    // --- the player ---

    Text UserId{*this, "UserId"};
    Text UserIdGamecenter{*this, "UserIdGamecenter", Held};
    Text UserIdGoogleplay{*this, "UserIdGoogleplay", Held};
    Text UserIdFacebook{*this, "UserIdFacebook", Held};
    Text UserCsLevel{*this, "UserCsLevel"};
    Property<int> UserTotalAdsWatched{*this, "UserTotalAdsWatched", Kept};
    Property<int> UserTotalSessions{*this, "UserTotalSessions", Kept};
    Property<double> UserTotalSpend{*this, "UserTotalSpend", Kept};  // in US dollars
    Property<double> UserHighestSpend{*this, "UserHighestSpend", Kept};
    Property<int> UserTotalPurchases{*this, "UserTotalPurchases", Kept};
    Property<int> DaysSinceLastPurchase{*this, "DaysSinceLastPurchase"};  // counted back: never above 0
    Text LastPurchaseDate{*this, "LastPurchaseDate", Kept};
    Property<bool> ConsentAds{*this, "ConsentAds"};
    Property<bool> ConsentAge{*this, "ConsentAge"};
    Text Location{*this, "Location"};  // in the game; set by SetLocation
    Text LocationPrev{*this, "LocationPrev"};

    // --- the game ---

    Text GameBundleId{*this, "GameBundleId"};
    Text GameVersionName{*this, "GameVersionName"};
    Text GameVersionCode{*this, "GameVersionCode"};
    Text GameEnvironment{*this, "GameEnvironment"};
    Text GameInstallMode{*this, "GameInstallMode"};
    Text GameName{*this, "GameName"};
    Text GameId{*this, "GameId"};
    Text GameEngine{*this, "GameEngine"};
    Text GameEngineVersion{*this, "GameEngineVersion"};
    Text GameBuildId{*this, "GameBuildId"};
    Text GameSourceStore{*this, "GameSourceStore"};
    Property<bool> GameIsTestflight{*this, "GameIsTestflight"};
    Property<bool> GameValidApp{*this, "GameValidApp"};

    // --- the device ---

    Text PlatformName{*this, "PlatformName"};
    Text PlatformVersion{*this, "PlatformVersion"};
    Text DeviceLanguage{*this, "DeviceLanguage"};
    Text DeviceModel{*this, "DeviceModel"};
    Text DeviceMake{*this, "DeviceMake"};
    Text DeviceFamily{*this, "DeviceFamily"};
    Text DeviceLocale{*this, "DeviceLocale", Held};
    Text DeviceCountry{*this, "DeviceCountry", Held};
    Text DeviceVendorId{*this, "DeviceVendorId", Held};
    Text DeviceAdvertisingId{*this, "DeviceAdvertisingId", Held};
    Text DeviceAppHardwareId{*this, "DeviceAppHardwareId", Held};
    Property<bool> DeviceIsTest{*this, "DeviceIsTest"};
    Text Xgdid{*this, "Xgdid"};  // the publisher's own name for it

    // --- the installation ---

    Text InstallId{*this, "InstallId"};
    Text InstallDate{*this, "InstallDate"};
    Property<int> InstallAge{*this, "InstallAge"};                 // in days
    Property<double> InstallTimestamp{*this, "InstallTimestamp"};  // in milliseconds since 1970
    Text AppsflyerId{*this, "AppsflyerId"};
    Text AdjustId{*this, "AdjustId"};

    // --- all of them ---

    // Any of them by its name, or another that the game adds. Null when nobody has set it. What is permanent
    // is remembered on the device: texts, whole numbers and others.
    Json Get(std::string_view name, bool permanent = false);
    // False when it has that value already.
    bool Set(std::string_view name, const Json& value, bool permanent = false);

    // Called with each new value of the property, before everybody else.
    engine::Event<const Json&>& OnChange(std::string_view name);
    // A property of this name has changed, and others may hear of it.
    engine::Event<const std::string&>& PropertyChanged() { return _propertyChanged; }
    // The properties that have changed since the last call, by their keys, as far as others may hear of them.
    Json TakeChanges();

    // Also reports the change of place, by an event.
    void SetLocation(const std::string& location);
    // Updates the properties that purchases change. The sums may follow later, when the rate of the currency
    // is known.
    void CountPurchase(double price, const std::string& currency);
    void CountDaysSinceLastPurchase();

private:
    template <class T>
    friend class Property;

    const Json* Find(const std::string& key) const;
    bool Store(const std::string& name, const std::string& key, const Json& value);
    static void Keep(const std::string& name, const std::string& key, const Json& value);
};

}  // namespace Ambercrest
