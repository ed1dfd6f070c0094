#include "location/walking/WalkingFigure.h"

#include <utility>

#include "core/utils/Randomizer.h"
#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<WalkingFigure> components;

void ReadValue(const Json& json, WalkingFigure::Clip& clip) {
    ReadValue(json.Items()[0], clip.Name);
    ReadValue(json.Items()[1], clip.Weight);
}

void WalkingFigure::Bind(Binder& bind) {
    bind("_idleAnimation", _idle)("_walkAnimation", _walk);
}

void WalkingFigure::OnCreate() {
    _figure = Object().GetInChildren<Figure>(true);
}

void WalkingFigure::OnEnable() {
    ChangeDirection(_direction);
    PlayIdle();
}

Figure* WalkingFigure::GetFigure() const {
    return _figure.Get();
}

// A figure that looks to the left is the mirror image of one that looks to the right. Scenes may leave the
// direction out.
void WalkingFigure::ChangeDirection(MovementDirection direction) {
    using enum MovementDirection;
    _direction = direction >= Top && direction <= TopLeft ? direction : Down;
    if (_figure) _figure->Object().SetLocalScale({_direction > Down ? -1.f : 1.f, 1});
}

bool WalkingFigure::Play(std::string_view animation, Callback ended, bool loop) {
    constexpr std::string_view drawn[] = {"Top",  "TopRight",  "Right", "DownRight",
                                          "Down", "DownRight", "Right", "TopRight"};
    const std::string direction(drawn[size_t(_direction) - 1]);
    const std::string name = direction + "/" + direction + "_" + std::string(animation);
    return _figure && _figure->Play(name, loop, std::move(ended));
}

// --- standing and walking ---

void WalkingFigure::PlayIdle() {
    PlayOneOf(_idle);
}

void WalkingFigure::PlayWalk(MovementDirection direction) {
    ChangeDirection(direction);
    PlayOneOf(_walk);
}

// A single animation loops. If it were started again at its end, its first step would slide.
void WalkingFigure::PlayOneOf(const std::vector<Clip>& clips) {
    if (const Clip* clip = Randomizer::GetWeightedElement(clips, &Clip::Weight))
        Play(clip->Name, whileAlive(this, [this, &clips] { PlayOneOf(clips); }), clips.size() == 1);
}

// --- fading ---

void WalkingFigure::Fade(float from, float to, Callback done, float time, float delay) {
    _fade.Kill();
    if (!_figure || time <= 0) {
        if (_figure) _figure->SetTint({});
        if (done) done();
        return;
    }
    _figure->SetTint(Color().WithAlpha(from));
    _fade = Engine::Tweens().Fade(Ref<Component>(_figure), to, time).After(delay).OnComplete(std::move(done));
}

}  // namespace game
