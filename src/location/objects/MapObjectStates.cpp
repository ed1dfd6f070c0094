#include "location/objects/MapObjectStates.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Tinted.h"
#include "engine/tween/Tweens.h"
#include "engine/world/Collider.h"
#include "location/objects/MapObjectBase.h"

namespace game {
namespace {

constexpr float AlphaInFog = 0.2f;
constexpr float UnFadeTime = 0.5f;

template <class T>
SceneObject* ObjectOf(const SceneObject& root) {
    const T* found = root.GetInChildren<T>(true);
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
    ForEachTinted(Object(),
                  [](Component&, Tinted& tinted) { tinted.SetTint(tinted.GetTint().WithAlpha(AlphaInFog)); });
    DisableCollider();
}

void MapObjectStateBase::UnFade() {
    ForEachTinted(Object(), [](Component& component, Tinted& tinted) {
        tinted.SetTint(tinted.GetTint().WithAlpha(0));
        Engine::Tweens().Fade(&component, 1, UnFadeTime);
    });
    if (_collider) _collider->SetActive(true);
}

void MapObjectStateBase::DisableCollider() {
    if (_collider && _mapObject && !_mapObject->IsNoTouch()) _collider->SetActive(false);
}

void MapObjectState::PostInitialize() {
    _animator = Object().Get<Animator>();
}

void MapObjectState::Play(std::string_view clip) {
    if (!_animator) return;
    _animator->SetEnabled(true);
    _animator->Play(clip);
}

// The clip counts by its length, so that it ends also when nobody sees it.
void MapObjectState::PlayOnce(std::string_view clip, std::function<void()> done) {
    Play(clip);
    const float length = _animator ? _animator->Length(clip) : 0;
    if (length > 0) {
        Engine::Tweens().Delay(this, length, std::move(done));
    } else {
        Call(done);
    }
}

void MapObjectState::StopAllAnimation() {
    Engine::Tweens().Kill(this);
    if (_animator) _animator->SetEnabled(false);
}

void MapObjectContentRightSide::OnCreate() {
    Object().SetLocalScale({-1, 1});
}

}  // namespace game
