#pragma once

#include <string>
#include <string_view>

#include "core/managers/BaseHandler.h"

namespace game {

// One value among the device's preferences. It is on the disk when a call that changes it returns.
class BasePrefsHandler : public BaseHandler {
public:
    explicit BasePrefsHandler(std::string_view key) : _key(key) {}

    std::string_view Key() const { return _key; }
    bool HasKey() const;
    int GetInt(int defaultValue = 0) const;
    std::string GetString(std::string defaultValue = {}) const;
    void SetInt(int value);
    void SetString(std::string value);
    void Clear();

private:
    std::string_view _key;
};

// Whether the game has ever been loaded to its end.
class FirstLaunchPrefsHandler : public BasePrefsHandler {
public:
    FirstLaunchPrefsHandler() : BasePrefsHandler("FirstLaunch") {}

    bool IsFirstLaunch() const { return !HasKey(); }
    void SetFirstLaunch() {
        if (!HasKey()) SetInt(1);
    }
};

// Whether the opening film was shown, until the player begins anew.
class IntroVideoPrefsHandler : public BasePrefsHandler {
public:
    IntroVideoPrefsHandler() : BasePrefsHandler("IntroVideo") {}

    bool IsSeen() const { return HasKey(); }
    void SetSeen() {
        if (!HasKey()) SetInt(1);
    }
};

// Which version of the privacy policy the player has accepted; 0 for none.
class PrivacyPolicyPrefsHandler : public BasePrefsHandler {
public:
    PrivacyPolicyPrefsHandler() : BasePrefsHandler("PrivacyPolicy") {}

    int LastPrivacyPolicyVersion() const { return GetInt(); }
    void SetPrivacyPolicyVersion(int version) { SetInt(version); }
};

// Whether the player is older than thirteen: yes, until the player says otherwise.
class UserOlderThirteenPrefsHandler : public BasePrefsHandler {
public:
    UserOlderThirteenPrefsHandler() : BasePrefsHandler("UserOlderThirteen") {}

    bool GetUserOlderThirteen() const { return GetInt(1) == 1; }
    void SetUserOlderThirteen(bool older) { SetInt(older ? 1 : 0); }
};

}  // namespace game
