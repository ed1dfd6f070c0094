#pragma once

#include "engine/Engine.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Scenes.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// The component of this type that is somewhere in the scenes, or a new one on an object of its own, which
// outlives them.
template <class T>
T& GetEngineComponent() {
    if (T* found = Engine::Scenes().FindComponent<T>()) return *found;
    SceneObject& object = Engine::Scenes().AddObject(TypeName(typeid(T)));
    object.SurviveSceneLoads();
    return object.Add<T>();
}

}  // namespace Ambercrest
