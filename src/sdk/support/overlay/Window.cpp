/*
 * Opens and closes a window by switching its scene object on and off, with an animation in between
 * where there is one. Open and Close set _isOpen and start a clip through Play; OnAnimationEnded
 * then reads _isOpen to decide whether to settle the window or switch it off. OnDisable is the
 * common end of closing and resolves both promises.
 */
#include "sdk/support/overlay/Window.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace KelvorinSDK {

using engine::Animator;

void Window::Bind(engine::Binder& bind) {
    bind("_windowType", _windowType, {"body", "header", "service"});
}

void Window::Open() {
    if (_isOpen) return;
    _isOpen = true;
    _openAnimationPromise = {};
    // If the window is still closing, whoever waits for that now waits until it has closed again.
    if (_disablePromise.State() != PromiseState::Pending) _disablePromise = {};
    Object().SetActive(true);
    // Without a clip OnAnimationEnded will not come, so the promise is resolved here, before
    // OpenEvent.
    if (!Play("OpenWindow")) _openAnimationPromise.Resolve();
    OpenEvent.Invoke();
}

void Window::Close() {
    if (!_isOpen) return;
    _isOpen = false;
    // With a clip the object stays active until OnAnimationEnded switches it off.
    if (!Play("CloseWindow")) Object().SetActive(false);
}

void Window::ForceClose() {
    _isOpen = false;
    Object().SetActive(false);
}

void Window::OnDisable() {
    _isOpen = false;
    if (auto* animator = Object().Get<Animator>()) {
        animator->ENDED.Remove(engine::on<&Window::OnAnimationEnded>(this));
    }
    // A window that was switched off with its parent stays away when the parent comes back.
    if (Object().IsActiveSelf()) Object().SetActive(false);
    _openAnimationPromise.Resolve();
    _disablePromise.Resolve();
}

bool Window::Play(std::string_view clip) {
    auto* animator = Object().Get<Animator>();
    if (!animator) return false;
    const engine::Vec2Int screen = engine::Engine::Renderer().ScreenSize();
    _playing = std::string(clip) + "Portrait";
    // At 1080 x 1920 "OpenWindowPortrait" is played if the animator has it; at 1920 x 1080, or on
    // a square screen, it is "OpenWindow".
    if (screen.X >= screen.Y || !animator->HasClip(_playing)) _playing = clip;
    // Removing first keeps a single subscription when a window is closed while its opening clip
    // still runs.
    animator->ENDED.Remove(engine::on<&Window::OnAnimationEnded>(this));
    if (!animator->Play(_playing)) return false;
    animator->ENDED.Add(engine::on<&Window::OnAnimationEnded>(this));
    return true;
}

void Window::OnAnimationEnded(const std::string& clip) {
    // Ignores the end of other clips, such as "Idle" or one that _playing no longer names.
    if (clip != _playing) return;
    if (!_isOpen) {
        Object().SetActive(false);
        return;
    }
    if (auto* animator = Object().Get<Animator>(); animator->HasClip("Idle")) animator->Play("Idle");
    _openAnimationPromise.Resolve();
}

}  // namespace KelvorinSDK
