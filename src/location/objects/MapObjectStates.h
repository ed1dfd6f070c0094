#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace engine {
class Animator;
}

namespace game {

class MapObjectBase;

// One look of a map object, at the root of the look's template. Looks that move derive from it.
class MapObjectStateBase : public Component {
public:
    void Initialize(std::string stateName, MapObjectBase& owner);

    const std::string& StateName() const { return _stateName; }
    bool IsTransitionState() const;  // "State_0_1"

    // What each does is up to the kind of look. The callbacks come in any case.
    virtual void PlayIdleAnimation() {}
    virtual void PlayActionAnimation() {}
    virtual void PlayActionAnimationOnce(std::function<void()> done) { Call(done); }
    virtual void PlayDoneAnimation() {}
    virtual void PlayTransitionAnimation(std::function<void()> done) { Call(done); }
    virtual void StopAllAnimation() {}

    // Some looks have parts that only make sense on one side.
    void UpdateSide(bool isRightSide);

    void Fade();    // stands half in the fog
    void UnFade();  // comes out of it
    void DisableCollider();

protected:
    virtual void PostInitialize() {}
    static void Call(const std::function<void()>& done) {
        if (done) done();
    }

    Ref<MapObjectBase> _mapObject;

private:
    std::string _stateName;
    Ref<SceneObject> _leftSide;
    Ref<SceneObject> _rightSide;
    Ref<SceneObject> _collider;
};

// A look that has an animator, or is a plain picture. The animator's clips are "Idle", "Action", "Done" and
// "Transition"; none of them is needed.
class MapObjectState : public MapObjectStateBase {
public:
    void PlayIdleAnimation() override { Play("Idle"); }
    void PlayActionAnimation() override { Play("Action"); }
    void PlayActionAnimationOnce(std::function<void()> done) override { PlayOnce("Action", std::move(done)); }
    void PlayDoneAnimation() override { Play("Done"); }
    void PlayTransitionAnimation(std::function<void()> done) override {
        PlayOnce("Transition", std::move(done));
    }
    void StopAllAnimation() override;

protected:
    void PostInitialize() override;

private:
    void Play(std::string_view clip);
    void PlayOnce(std::string_view clip, std::function<void()> done);

    Ref<Animator> _animator;
};

// Mark the parts of a look that are shown only when the object is not flipped, or only when it is. What is on
// the right is mirrored back, so that writing on it can be read.
class MapObjectContentLeftSide : public Component {};
class MapObjectContentRightSide : public Component {
public:
    void OnCreate() override;
};

}  // namespace game
