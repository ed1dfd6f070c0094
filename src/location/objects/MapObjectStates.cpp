/*
 * Plays the clips of a map object's look and adapts the look to fog and to the side it faces. The
 * base class does the common work and leaves showing, measuring and stopping a clip to its two
 * variants, for an Animator and for a skeletal Figure. Initialize must run first, since it finds
 * the parts that the rest uses. The end of a clip is a timed delay tied to the state, so starting
 * or stopping another clip cancels it.
 */
#include "location/objects/MapObjectStates.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/animation/Particles.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/scene/Tinted.h"
#include "engine/tween/Tweens.h"
#include "engine/world/Collider.h"
#include "location/objects/MapObjectBase.h"

namespace game {

static const Components<MapObjectState, MapObjectStateSkeletal, MapObjectStateTransitionParticle,
                        MapObjectContentLeftSide, MapObjectContentRightSide>
    components;

namespace {

constexpr float AlphaInFog = 0.2f;
constexpr float UnFadeTime = 0.5f;

template <class T>
SceneObject* ObjectOf(const SceneObject& root) {
    const T* found = root.GetInChildren<T>(true);
    // Null means that the look has no such part, so users of the result must check it.
    return found ? &found->Object() : nullptr;
}

template <class Function>
void ForEachTinted(const SceneObject& root, Function function) {
    root.Visit([&](const SceneObject& object) {
        for (const auto& component : object.Components()) {
            if (auto* tinted = dynamic_cast<Tinted*>(component.get())) function(*component, *tinted);
        }
    });
}

}  // namespace

void MapObjectStateBase::Initialize(std::string stateName, MapObjectBase& owner) {
    _stateName = std::move(stateName);
    _mapObject = &owner;
    _leftSide = ObjectOf<MapObjectContentLeftSide>(Object());
    _rightSide = ObjectOf<MapObjectContentRightSide>(Object());
    _collider = ObjectOf<Collider>(Object());
    _top = Object().FindChild("Top");
    // This comes last, so the variants can rely on the fields set above.
    PostInitialize();
}

bool MapObjectStateBase::IsTransitionState() const {
    return std::ranges::count(_stateName, '_') > 1;
}

void MapObjectStateBase::UpdateSide(bool isRightSide) {
    if (_leftSide) _leftSide->SetActive(!isRightSide);
    if (_rightSide) _rightSide->SetActive(isRightSide);
}

void MapObjectStateBase::Fade() {
    // The alpha is replaced, not multiplied, so fading twice looks the same as fading once.
    ForEachTinted(Object(),
                  [](Component&, Tinted& tinted) { tinted.SetTint(tinted.GetTint().WithAlpha(AlphaInFog)); });
    DisableCollider();
}

void MapObjectStateBase::UnFade() {
    ForEachTinted(Object(), [](Component& component, Tinted& tinted) {
        // The look appears from nothing, not from its faint alpha in fog. The tween belongs to the
        // component, so Play, which kills the tweens of the state, doesn't stop it.
        tinted.SetTint(tinted.GetTint().WithAlpha(0));
        Engine::Tweens().Fade(&component, 1, UnFadeTime);
    });
    if (_collider) _collider->SetActive(true);
}

void MapObjectStateBase::DisableCollider() {
    // An object with IsNoTouch keeps its collider in fog.
    if (_collider && _mapObject && !_mapObject->IsNoTouch()) _collider->SetActive(false);
}

void MapObjectStateBase::Play(std::string_view clip, bool loop) {
    // This also drops the delay of an earlier PlayOnce, whose callback is then not called.
    Engine::Tweens().Kill(this);
    Show(clip, loop);
}

// `done` is called after the length of the clip, even if nobody sees it.
void MapObjectStateBase::PlayOnce(std::string_view clip, std::function<void()> done) {
    // Play must come before the delay is made, since it kills the tweens of this state.
    Play(clip, false);
    if (const float length = Length(clip); length > 0) {
        Engine::Tweens().Delay(this, length, std::move(done));
    } else if (done) {
        // Without a clip to wait for, the callback runs before PlayOnce returns, so callers must
        // be ready for it by then.
        done();
    }
}

void MapObjectStateBase::PlayTransitionAnimation(std::function<void()> done) {
    // The particles move up to the parent because this look is hidden when the transition ends,
    // and they would vanish with it.
    if (auto* particles = Object().GetInChildren<MapObjectStateTransitionParticle>())
        particles->Object().SetParent(Object().Parent());
    PlayOnce("Transition", std::move(done));
}

void MapObjectStateBase::StopAllAnimation() {
    Engine::Tweens().Kill(this);
    Stop();
}

void MapObjectState::PostInitialize() {
    _animator = Object().Get<Animator>();
}

// Whether it loops is up to the animator's clip. A loop ends with its pass, so that whatever moves comes to
// rest where it began.
void MapObjectState::Show(std::string_view clip, bool loop) {
    if (!_animator) return;
    // Stop disables the animator, so it has to be enabled before a clip can play again.
    _animator->SetEnabled(true);
    if (loop) {
        _animator->GoOnWith(clip);
    } else {
        _animator->Play(clip);
    }
}

float MapObjectState::Length(std::string_view clip) const {
    return _animator ? _animator->Length(clip) : 0;
}

void MapObjectState::Stop() {
    if (_animator) _animator->SetEnabled(false);
}

void MapObjectStateSkeletal::PostInitialize() {
    _figure = Object().GetInChildren<Figure>(true);
}

void MapObjectStateSkeletal::Show(std::string_view clip, bool loop) {
    // Here looping is up to the caller, not the clip.
    if (_figure) _figure->Play(clip, loop);
}

float MapObjectStateSkeletal::Length(std::string_view clip) const {
    return _figure ? _figure->Length(clip) : 0;
}

void MapObjectStateTransitionParticle::OnEnable() {
    StartRoutine(DestroyAfterLast());
}

Routine MapObjectStateTransitionParticle::DestroyAfterLast() {
    // At least one frame passes before the first check. Without living particles the object is
    // destroyed right after it.
    do {
        co_await NextFrame();
    } while (std::ranges::any_of(Object().GetAllInChildren<Particles>(), &Particles::IsAlive));
    Object().Destroy();
}

void MapObjectContentRightSide::OnCreate() {
    // This side is shown when the skin node is mirrored, and -1 times -1 is 1, so its content
    // appears unmirrored.
    Object().SetLocalScale({-1, 1});
}

}  // namespace game
