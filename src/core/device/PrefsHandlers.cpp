/*
 * Passes each call on to the engine's preferences under the handler's own key. Every change is
 * followed by Save, so callers don't have to save themselves.
 */
#include "core/device/PrefsHandlers.h"

#include "engine/Engine.h"
#include "engine/device/Preferences.h"

namespace game {

// _key is a view and not a copy, so the text given to the constructor must outlive the handler.
bool BasePrefsHandler::HasKey() const {
    return Engine::Preferences().Has(_key);
}

int BasePrefsHandler::GetInt(int defaultValue) const {
    return Engine::Preferences().GetInt(_key, defaultValue);
}

std::string BasePrefsHandler::GetString(std::string defaultValue) const {
    return Engine::Preferences().GetString(_key, std::move(defaultValue));
}

void BasePrefsHandler::SetInt(int value) {
    Engine::Preferences().SetInt(_key, value);
    Engine::Preferences().Save();
}

void BasePrefsHandler::SetString(std::string value) {
    Engine::Preferences().SetString(_key, std::move(value));
    Engine::Preferences().Save();
}

// FirstLaunch and IntroVideo look only at whether the key exists, so resetting them takes a
// deletion; writing 0 would still count as set.
void BasePrefsHandler::Clear() {
    Engine::Preferences().Delete(_key);
    Engine::Preferences().Save();
}

}  // namespace game
