#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"
#include "engine/base/TypeName.h"

namespace engine {
class SceneObject;
}

namespace game {

// Keeps touches away from everything but tooltips and what lies above them. Each locker has a lock of its
// own, and the screen is free when all are open:
//
//     LockScreenManager().Lock(*this);
//     LockScreenManager().Unlock(*this);
class LockScreenManager : public BaseManager {
public:
    void Lock(std::string_view key);
    void Unlock(std::string_view key);
    bool IsLocked(std::string_view key) const;

    // The lock that all objects of the owner's class share.
    void Lock(const Tracked& owner) { Lock(TypeName(owner)); }
    void Unlock(const Tracked& owner) { Unlock(TypeName(owner)); }
    bool IsLocked(const Tracked& owner) const { return IsLocked(TypeName(owner)); }

    void DisableAll();
    void OnDispose() override { DisableAll(); }

private:
    void Switch(std::string_view key, bool locked);

    std::map<std::string, Ref<SceneObject>, std::less<>> _lockScreensDict;
};

}  // namespace game
