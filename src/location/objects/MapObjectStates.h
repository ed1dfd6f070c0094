#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "core/Game.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class Animator;
class Figure;
}  // namespace engine

namespace game {

class MapObjectBase;

// One look of a map object, at the root of the look's template. Looks that move derive from it.
class MapObjectStateBase : public Component {
public:
    void Initialize(std::string stateName, MapObjectBase& owner);

    const std::string& StateName() const { return _stateName; }
    bool IsTransitionState() const;  // "State_0_1"

    // The clips are "Idle", "Action", "Done" and "Transition"; none of them is needed. The callbacks come in
    // any case, unless another clip or a stop comes first.
    void PlayIdleAnimation() { Play("Idle", true); }
    void PlayActionAnimation() { Play("Action", true); }
    void PlayActionAnimationOnce(std::function<void()> done) { PlayOnce("Action", std::move(done)); }
    void PlayDoneAnimation() { Play("Done", true); }
    void PlayTransitionAnimation(std::function<void()> done);
    void StopAllAnimation();

    // Some looks have parts that only make sense on one side.
    void UpdateSide(bool isRightSide);

    void Fade();    // stands half in the fog
    void UnFade();  // comes out of it
    void DisableCollider();
    // The node that marks the upper end of the look, where tooltips go: ruins are lower than the restored
    // building. Null when the template has none.
    const SceneObject* Top() const { return _top.Get(); }

protected:
    virtual void PostInitialize() = 0;
    virtual void Show(std::string_view clip, bool loop) = 0;
    virtual float Length(std::string_view clip) const = 0;  // in seconds; 0 without such a clip
    virtual void Stop() {}

private:
    void Play(std::string_view clip, bool loop);
    void PlayOnce(std::string_view clip, std::function<void()> done);

    Ref<MapObjectBase> _mapObject;
    std::string _stateName;
    Ref<SceneObject> _leftSide;
    Ref<SceneObject> _rightSide;
    Ref<SceneObject> _collider;
    Ref<SceneObject> _top;
};

// A look that has an animator, or is a plain picture.
class MapObjectState : public MapObjectStateBase {
protected:
    void PostInitialize() override;
    void Show(std::string_view clip, bool loop) override;
    float Length(std::string_view clip) const override;
    void Stop() override;

private:
    Ref<Animator> _animator;
};

// A look with a figure in it, such as an animal.
class MapObjectStateSkeletal : public MapObjectStateBase {
protected:
    void PostInitialize() override;
    void Show(std::string_view clip, bool loop) override;
    float Length(std::string_view clip) const override;

private:
    Ref<Figure> _figure;
};

// Splinters and dust of a transition, in Particles at this object or below. They outlast it: what has changed
// is seen while they still fly. Their object goes with the last of them.
class MapObjectStateTransitionParticle : public Component {
public:
    void OnEnable() override;

private:
    Routine DestroyAfterLast();
};

// Mark the parts of a look that are shown only when the object is not flipped, or only when it is. What is on
// the right is mirrored back, so that writing on it can be read.
class MapObjectContentLeftSide : public Component {};
class MapObjectContentRightSide : public Component {
public:
    void OnCreate() override;
};

}  // namespace game
