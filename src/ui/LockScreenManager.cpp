/*
 * Blocks touches with one invisible full-screen object for each key on the POPUP layer. Lock and
 * Unlock both go through Switch, which makes the object at the first lock and later only toggles
 * it. Locks aren't counted: one Unlock undoes any number of Locks with the same key.
 */
#include "ui/LockScreenManager.h"

#include "core/log/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/UiRect.h"
#include "ui/UILayersManager.h"
#include "ui/widgets/SafeArea.h"

namespace game {

void LockScreenManager::Lock(std::string_view key) {
    MVC::Log::Info(Channel::LockScreen, "Lock {0}", key);
    Switch(key, true);
}

void LockScreenManager::Unlock(std::string_view key) {
    MVC::Log::Info(Channel::LockScreen, "Unlock {0}", key);
    Switch(key, false);
}

bool LockScreenManager::IsLocked(std::string_view key) const {
    const auto found = _lockScreensDict.find(key);
    // A known key isn't enough, as blockers stay in the map, inactive, after they are unlocked.
    return found != _lockScreensDict.end() && found->second && found->second->IsActiveSelf();
}

void LockScreenManager::DisableAll() {
    // Unlocking a key that is present adds and removes no entry, so the loop stays valid.
    for (const auto& [key, blocker] : _lockScreensDict)
        Unlock(key);
}

void LockScreenManager::Switch(std::string_view key, bool locked) {
    Ref<SceneObject>& blocker = _lockScreensDict[std::string(key)];
    if (!blocker) {
        if (!locked) return;
        // An invisible area over the whole screen takes the touches.
        SceneObject& object = UILayersManager().GetLayer(UILayer::POPUP).Object().AddChild(std::string(key));
        object.Add<TouchArea>();
        object.Rectangle()->SetAnchors({0, 0}, {1, 1});
        object.Rectangle()->SetOffsets({}, {});
        object.Add<SafeAreaIgnore>();
        blocker = &object;
    }
    blocker->SetActive(locked);
}

}  // namespace game
