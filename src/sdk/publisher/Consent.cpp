/*
 * Keeps a player's answer in the preferences and reports when the resulting value changes.
 * SetValue, Reset and a change in a dependency lead to CheckChange, which compares the value with
 * the last one reported, runs the waiting actions or raises the revoked event, and then raises the
 * changed event. Dependencies are held as plain pointers and must outlive the consent.
 */
#include "sdk/publisher/Consent.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/device/Preferences.h"

namespace Ambercrest {

Consent::Consent(std::string key, bool enabled, std::initializer_list<Consent*> dependencies)
    : _consentKey(std::move(key)), _dependencies(dependencies), _defaultEnabled(enabled), _enabled(enabled) {
    if (Engine::Preferences().Has(_consentKey)) {
        _hasConsent = Engine::Preferences().GetInt(_consentKey) != 0;
    }
    for (Consent* dependency : _dependencies)
        dependency->OnChanged().Add(on<&Consent::CheckChange>(this));
    RememberReported();
}

bool Consent::Value() const {
    if (!_enabled) return true;
    return _hasConsent.value_or(false) && std::ranges::all_of(_dependencies, &Consent::Value);
}

void Consent::SetValue(bool answer) {
    // An unanswered consent equals neither yes nor no, so a first no is stored and reported too.
    if (!_enabled || _hasConsent == answer) return;
    _hasConsent = answer;
    Engine::Preferences().SetInt(_consentKey, answer ? 1 : 0);
    CheckChange();
}

void Consent::Reset() {
    _hasConsent.reset();
    Engine::Preferences().Delete(_consentKey);
    RememberReported();
    CheckChange();
}

void Consent::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    // The switch itself raises no event: the value it leads to is noted as if it had been
    // reported.
    RememberReported();
}

void Consent::RememberReported() {
    _oldValue = _hasConsent ? std::optional(Value()) : std::nullopt;
}

void Consent::CheckChange(bool) {
    const bool value = Value();
    if (_oldValue == value) return;
    RememberReported();
    if (value) {
        // The list is taken out first, since an action may lead back to it. Each action is emptied
        // before it runs, and a withdrawn one is skipped.
        for (const auto& action : std::exchange(_given, {})) {
            if (const auto run = std::exchange(*action, nullptr)) run();
        }
    } else {
        _onRevoked.Invoke();
    }
    _onChanged.Invoke(value);
}

std::function<void()> Consent::OnGiven(std::function<void()> action) {
    if (IsSet() && Value()) {
        action();
        return [] {};
    }
    const auto kept = std::make_shared<std::function<void()>>(std::move(action));
    _given.push_back(kept);
    return [kept] { *kept = nullptr; };
}

}  // namespace Ambercrest
