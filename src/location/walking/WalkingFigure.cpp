/*
 * Chooses and plays the animations of a walking figure from its direction and a weighted draw, and
 * fades its tint. The direction, from 1 to 8, is the index into both clip tables and the table of
 * names, so it is checked before it is stored. When a clip ends, its callback draws the next one
 * from the same table, with the direction of that moment.
 */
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

// As figures are drawn, for each MovementDirection.
static constexpr std::string_view Directions[] = {"",     "Top",       "TopRight", "Right",   "DownRight",
                                                  "Down", "DownRight", "Right",    "TopRight"};

void ReadValue(const Json& json, WalkingFigure::Clip& clip) {
    const Json::Array& parts = json.Items();
    // Missing parts keep their defaults: ["Idle"] alone has the weight 100.
    if (!parts.empty()) ReadValue(parts[0], clip.Name);
    if (parts.size() > 1) ReadValue(parts[1], clip.Weight);
}

void WalkingFigure::Bind(Binder& bind) {
    // Index 0 has no suffix and holds the clips for all directions. Mirrored directions share a
    // key, so "_walkAnimationRight" fills both index 3 and index 7.
    for (size_t i = 0; i < std::size(Directions); ++i) {
        const std::string direction(Directions[i]);
        bind("_idleAnimation" + direction, _idle[i])("_walkAnimation" + direction, _walk[i]);
    }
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
    // Anything outside 1 to 8 would index past the tables or hit the general entry.
    _direction = direction >= Top && direction <= TopLeft ? direction : Down;
    if (_figure) _figure->Object().SetLocalScale({_direction > Down ? -1.f : 1.f, 1});
}

bool WalkingFigure::Play(std::string_view animation, Callback ended, bool loop) {
    const std::string direction(Directions[size_t(_direction)]);
    // Facing Left, "Walk" becomes "Right/Right_Walk".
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
void WalkingFigure::PlayOneOf(const Clips& clips) {
    const std::vector<Clip>& own = clips[size_t(_direction)];
    const std::vector<Clip>& choice = own.empty() ? clips[0] : own;
    // With weights 300 and 100 the first clip comes up three times in four.
    if (const Clip* clip = Randomizer::GetWeightedElement(choice, &Clip::Weight))
        Play(clip->Name, whileAlive(this, [this, &clips] { PlayOneOf(clips); }), choice.size() == 1);
}

// --- fading ---

void WalkingFigure::Fade(float from, float to, Callback done, float time, float delay) {
    _fade.Kill();
    // Without time the tint goes back to its default, even when fading out, so an instant leap
    // leaves the figure visible.
    if (!_figure || time <= 0) {
        if (_figure) _figure->SetTint({});
        if (done) done();
        return;
    }
    _figure->SetTint(Color().WithAlpha(from));
    _fade = Engine::Tweens().Fade(Ref<Component>(_figure), to, time).After(delay).OnComplete(std::move(done));
}

}  // namespace game
