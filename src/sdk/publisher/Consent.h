#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// One yes or no of the player that the library must respect. It is remembered on the device, and counts as a
// yes only while the consents that it depends on are given too.
class Consent : public Tracked {
public:
    // One that is not enabled is not asked for: it counts as given.
    Consent(std::string key, bool enabled, std::initializer_list<Consent*> dependencies = {});

    bool Value() const;
    void SetValue(bool answer);
    // Whether the player has answered, or need not.
    bool IsSet() const { return !_enabled || _hasConsent; }
    // Forgets the answer.
    void Reset();

    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    void ResetEnabledState() { SetEnabled(_defaultEnabled); }

    // Runs the action when the consent is given, or at once if it is; in any case only once. The returned
    // function withdraws it.
    std::function<void()> OnGiven(std::function<void()> action);
    engine::Event<bool>& OnChanged() { return _onChanged; }  // with the new value
    engine::Event<>& OnRevoked() { return _onRevoked; }

private:
    void CheckChange(bool = false);
    void RememberReported();

    const std::string _consentKey;
    const std::vector<Consent*> _dependencies;
    const bool _defaultEnabled;
    bool _enabled;
    std::optional<bool> _hasConsent;  // the player's answer
    std::optional<bool> _oldValue;    // the value that was last reported
    std::vector<std::shared_ptr<std::function<void()>>> _given;
    engine::Event<bool> _onChanged;
    engine::Event<> _onRevoked;
};

}  // namespace Ambercrest
