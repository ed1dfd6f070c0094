// What tweens do to scene objects and to what is tinted.

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Tinted.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

constexpr int PathSamples = 10;  // between two points

// The ways to say where an object is.
struct Placement {
    Vec2 (*Get)(const SceneObject&);
    void (*Set)(SceneObject&, Vec2);
};

// Each Set writes back the present Z, because a Placement deals in X and Y only and would
// otherwise change the object's depth.
constexpr Placement World = {[](const SceneObject& object) { return object.WorldPosition().XY(); },
                             [](SceneObject& object, Vec2 position) {
                                 object.SetWorldPosition({position.X, position.Y, object.WorldPosition().Z});
                             }};
constexpr Placement Local = {[](const SceneObject& object) { return object.LocalPosition().XY(); },
                             [](SceneObject& object, Vec2 position) {
                                 object.SetLocalPosition({position.X, position.Y, object.LocalPosition().Z});
                             }};
constexpr Placement Anchored = {[](const SceneObject& object) {
                                    const UiRect* rectangle = object.Rectangle();
                                    // Without a rectangle the place reads as zero and setting it
                                    // does nothing, so an anchored tween runs on such an object
                                    // without moving it.
                                    return rectangle ? rectangle->AnchoredPosition() : Vec2();
                                },
                                [](SceneObject& object, Vec2 position) {
                                    if (UiRect* rectangle = object.Rectangle())
                                        rectangle->SetAnchoredPosition(position);
                                }};

// The cast is unchecked. It holds because the motions that use it are started with a
// Ref<SceneObject>; a motion for components, such as TintMotion, must not call it.
SceneObject& AsObject(Tracked* target) {
    return static_cast<SceneObject&>(*target);
}

// Leaves an axis alone that it doesn't move, so two tweens can share an object.
class MoveMotion : public Tweens::Motion {
public:
    MoveMotion(const Placement& place, Vec2 to, bool x, bool y) : _place(place), _to(to), _x(x), _y(y) {}

    void Begin(Tracked* target) override { _from = _place.Get(AsObject(target)); }
    void Place(Tracked* target, float progress) override {
        // The present place is needed only if an axis is left alone. When only X moves, Y is read
        // anew each time and written back as it is, so a tween of Y running alongside keeps its
        // progress.
        const Vec2 now = _x && _y ? Vec2() : _place.Get(AsObject(target));
        // At the end the target is used as given, so no rounding from Lerp remains.
        const Vec2 next = progress == 1 ? _to : Lerp(_from, _to, progress);
        _place.Set(AsObject(target), {_x ? next.X : now.X, _y ? next.Y : now.Y});
    }

private:
    // A reference to one of this file's constants, which outlive the motions; a temporary
    // Placement would be left dangling.
    const Placement& _place;
    Vec2 _from;
    Vec2 _to;
    bool _x;
    bool _y;
};

// Moves evenly along a line through points. Equal steps of the curve's parameter cover unequal
// distances, so Begin measures the way up to each sample, and Place looks up by length which
// parameter belongs to the progress.
class PathMotion : public Tweens::Motion {
public:
    PathMotion(const Placement& place, std::vector<Vec2> points, Tweens::Path path)
        : _place(place), _points(std::move(points)), _path(path) {}

    void Begin(Tracked* target) override {
        // The way starts where the object is now. Each call inserts a further point, so Begin must
        // run once per motion.
        _points.insert(_points.begin(), _place.Get(AsObject(target)));
        // Two given points make three with the start, hence 2 * 10 = 20 samples and 21 lengths
        // with the leading 0. With no points given there is just that 0, and the object stays
        // where it is.
        const size_t samples = (_points.size() - 1) * PathSamples;
        _lengths.assign(1, 0);
        Vec2 last = _points.front();
        for (size_t i = 1; i <= samples; ++i) {
            const Vec2 next = At(float(i) / PathSamples);
            _lengths.push_back(_lengths.back() + (next - last).Length());
            last = next;
        }
    }

    void Place(Tracked* target, float progress) override {
        // Clamped, so an ease that overshoots waits at the end of the path instead of leaving it.
        const float wanted = std::clamp(progress, 0.0f, 1.0f) * _lengths.back();
        const auto after = std::ranges::lower_bound(_lengths, wanted);
        float sample = float(after - _lengths.begin());
        // Goes back from the sample found by the share of the last piece that is too much. With
        // lengths 0, 10, 30 and 15 wanted, that is 2 - 15 / 20 = 1.25. The divisor is above zero,
        // as lower_bound leaves the length before smaller than the wanted one and this one not.
        if (after != _lengths.begin()) sample -= (*after - wanted) / (*after - after[-1]);
        _place.Set(AsObject(target), progress == 1 ? _points.back() : At(sample / PathSamples));
    }

private:
    // 0 is the first point, 1 the second.
    Vec2 At(float position) const {
        // The whole part picks the piece and the rest the way along it: 1.25 is a quarter of the
        // way from the second point to the third. The last point has no piece after it and is
        // returned directly.
        const size_t last = _points.size() - 1;
        const size_t i = std::min(size_t(position), last);
        const float t = position - float(i);
        if (i == last) return _points[last];
        const Vec2 b = _points[i];
        const Vec2 c = _points[i + 1];
        if (_path == Tweens::Path::Linear) return Lerp(b, c, t);
        // Beyond both ends the curve goes on as it would in a mirror.
        const Vec2 a = i > 0 ? _points[i - 1] : b * 2 - c;
        const Vec2 d = i + 2 <= last ? _points[i + 2] : c * 2 - b;
        // A Catmull-Rom curve: it passes through b at t = 0 and c at t = 1, while the neighbours a
        // and d only shape the direction there, so the pieces join without a kink.
        return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
                (b * 3 - a - c * 3 + d) * (t * t * t)) *
               0.5f;
    }

    const Placement& _place;
    std::vector<Vec2> _points;
    std::vector<float> _lengths;  // of the way up to each sample
    Tweens::Path _path;
};

// Goes straight from the present angle to the given one and doesn't look for the shorter way: from
// 350 to 10 it turns back by 340 degrees.
class TurnMotion : public Tweens::Motion {
public:
    explicit TurnMotion(float to) : _to(to) {}

    void Begin(Tracked* target) override { _from = AsObject(target).LocalAngle(); }
    void Place(Tracked* target, float progress) override {
        // Whole turns are taken off at the end: they can't be seen, and the next turn need not undo them.
        const float rest = std::fabs(_to) < 360 ? _to : _to - 360 * std::floor(_to / 360);
        // A turn to 450 ends at 90 and one to -450 at 270, since floor rounds down to -2 turns.
        // Angles within a single turn, such as -90, stay as given.
        AsObject(target).SetLocalAngle(progress == 1 ? rest : Lerp(_from, _to, progress));
    }

private:
    float _from = 0;
    float _to;
};

class JumpMotion : public Tweens::Motion {
public:
    // At least one jump, as with none the object would only slide along the ground.
    JumpMotion(Vec2 to, float height, int jumps) : _to(to), _height(height), _jumps(std::max(jumps, 1)) {}

    void Begin(Tracked* target) override { _from = Local.Get(AsObject(target)); }
    void Place(Tracked* target, float progress) override {
        const float jump = progress * float(_jumps);
        // The way through the present jump, from 0 to 1. With 2 jumps, a progress of 0.25 gives
        // 0.5, the top of the first one. At the end it is 0, so the object lands exactly on the
        // target.
        const float t = jump - std::floor(jump);
        const Vec2 ground = progress == 1 ? _to : Lerp(_from, _to, progress);
        // 4 * t * (1 - t) is a parabola that is 0 at both ends and 1 in the middle, so each jump
        // reaches the full height.
        Local.Set(AsObject(target), ground + Vec2{0, _height * 4 * t * (1 - t)});
    }

private:
    Vec2 _from;
    Vec2 _to;
    float _height;
    int _jumps;
};

// Lets the motions made for places work on the scale as well, for Scale and PunchScale.
constexpr Placement Size = {[](const SceneObject& object) { return object.LocalScale(); },
                            [](SceneObject& object, Vec2 scale) { object.SetLocalScale(scale); }};

// Goes from peak to peak around a place of rest, and always ends there.
class SwingMotion : public Tweens::Motion {
public:
    // Vibrato counts swings per second: 0.5 seconds at 10 give 5. It takes at least two, one out
    // and one back; a single swing would go from rest to rest and show nothing.
    SwingMotion(const Placement& place, float seconds, int vibrato)
        : _place(place), _swings(std::max(2, int(std::lround(seconds * float(vibrato))))) {}

    void Begin(Tracked* target) override { _rest = _place.Get(AsObject(target)); }
    void Place(Tracked* target, float progress) override {
        const float position = std::clamp(progress, 0.0f, 1.0f) * float(_swings);
        // At progress 1 the position equals _swings; the limit keeps it in the last swing, at its
        // end, which is the place of rest.
        const int swing = std::min(int(position), _swings - 1);
        const Vec2 offset =
            Lerp(PeakOrRest(swing), PeakOrRest(swing + 1), Apply(Ease::InOutSine, position - float(swing)));
        _place.Set(AsObject(target), _rest + offset);
    }
    // Without this, a swing stopped halfway would leave the object off its place, and the next one
    // would take that for its rest.
    void Stop(Tracked* target) override { _place.Set(AsObject(target), _rest); }

protected:
    virtual Vec2 Peak(int index) const = 0;

private:
    Vec2 PeakOrRest(int index) const {
        if (index == 0 || index == _swings) return {};
        // Peaks shrink evenly: with 5 swings, peaks 1 to 4 have 1, 0.75, 0.5 and 0.25 of their
        // strength.
        return Peak(index) * (1 - float(index - 1) / float(_swings - 1));
    }

    const Placement& _place;
    Vec2 _rest;
    int _swings;
};

class PunchMotion : public SwingMotion {
public:
    PunchMotion(const Placement& place, Vec2 strength, float seconds, int vibrato, float elasticity)
        : SwingMotion(place, seconds, vibrato), _strength(strength), _elasticity(elasticity) {}

protected:
    // Odd peaks go out at full strength, even ones to the other side by the share of elasticity;
    // at 0 the object only comes back to rest. Strength 0.2 and elasticity 0.5 over 5 swings give
    // 0.2, -0.075, 0.1 and -0.025 after shrinking.
    Vec2 Peak(int index) const override { return _strength * (index % 2 == 1 ? 1 : -_elasticity); }

private:
    Vec2 _strength;
    float _elasticity;
};

class ShakeMotion : public SwingMotion {
public:
    ShakeMotion(float seconds, float strength, int vibrato, float randomness)
        : SwingMotion(Local, seconds, vibrato),
          _strength(strength),
          _randomness(randomness),
          _seed(Random::Shared()()) {}

protected:
    // Has to give the same peak for the same index, as each frame asks again and neighbouring
    // swings share one. So the numbers come from the seed anew and not from a running generator.
    Vec2 Peak(int index) const override {
        const float line = Random(_seed).Float(0, 360);
        const float off = Random(_seed + uint64_t(index)).Float(-_randomness, _randomness);
        // Every other peak lies on the opposite side, so the object crosses its place of rest.
        // With a randomness of 0 it stays on one line.
        const float side = index % 2 == 1 ? 0 : 180;
        return Affine::From({}, line + off + side, {_strength, _strength}).X;
    }

private:
    float _strength;
    float _randomness;
    uint64_t _seed;
};

class TintMotion : public Tweens::Motion {
public:
    TintMotion(Color to, bool alphaOnly) : _to(to), _alphaOnly(alphaOnly) {}

    void Begin(Tracked* target) override {
        // Tinted is not derived from Tracked, so only a dynamic cast gets from one to the other.
        // If it fails, Place does nothing.
        _tinted = dynamic_cast<Tinted*>(target);
        if (_tinted) _from = _tinted->GetTint();
    }
    void Place(Tracked*, float progress) override {
        if (!_tinted) return;
        const Color next = progress == 1 ? _to : Lerp(_from, _to, progress);
        // For a fade the present colour is read anew each time and only its alpha replaced, so a
        // colour that others set meanwhile is kept.
        _tinted->SetTint(_alphaOnly ? _tinted->GetTint().WithAlpha(next.A) : next);
    }

private:
    Tinted* _tinted = nullptr;  // is the target, and so as alive as that
    Color _from;
    Color _to;
    bool _alphaOnly;
};

// Further arguments go to the motion's constructor in its order. An empty target gives an empty
// Tween, and no motion is made.
template <class Motion, class Target, class... Args>
Tween Animate(const Ref<Target>& target, float seconds, Ease ease, Args&&... args) {
    if (!target) return {};
    return Engine::Tweens().Start(target.GetHandle(), std::make_unique<Motion>(std::forward<Args>(args)...),
                                  seconds, ease);
}

Tween Move(const Placement& place, const Ref<SceneObject>& object, Vec2 to, float seconds, bool x = true,
           bool y = true) {
    return Animate<MoveMotion>(object, seconds, DefaultEase, place, to, x, y);
}

// An empty component passes without a message here and ends as an empty Tween in Animate, so a
// failure that FindTinted has reported isn't reported twice.
Tween ChangeTint(const Ref<Component>& component, Color color, float seconds, bool alphaOnly) {
    if (component && !dynamic_cast<Tinted*>(component.Get())) {
        Console::Error("A component of " + component->Object().Name() + " has no colour to change");
        return {};
    }
    return Animate<TintMotion>(component, seconds, DefaultEase, color, alphaOnly);
}

Ref<Component> FindTinted(const Ref<SceneObject>& object) {
    if (!object) return {};
    if (Tinted* tinted = object->Get<Tinted>()) return dynamic_cast<Component*>(tinted);
    Console::Error(object->Name() + " has no colour to change");
    return {};
}

}  // namespace

Tween Tweens::MoveWorld(Ref<SceneObject> object, Vec2 position, float seconds) {
    return Move(World, object, position, seconds);
}
Tween Tweens::MoveWorldX(Ref<SceneObject> object, float x, float seconds) {
    // The 0 only fills the place of Y, which is never written, as the last argument is false. The
    // other moves along one axis do the same.
    return Move(World, object, {x, 0}, seconds, true, false);
}
Tween Tweens::MoveWorldY(Ref<SceneObject> object, float y, float seconds) {
    return Move(World, object, {0, y}, seconds, false, true);
}
Tween Tweens::MoveLocal(Ref<SceneObject> object, Vec2 position, float seconds) {
    return Move(Local, object, position, seconds);
}
Tween Tweens::MoveLocalX(Ref<SceneObject> object, float x, float seconds) {
    return Move(Local, object, {x, 0}, seconds, true, false);
}
Tween Tweens::MoveLocalY(Ref<SceneObject> object, float y, float seconds) {
    return Move(Local, object, {0, y}, seconds, false, true);
}
Tween Tweens::MoveAnchored(Ref<SceneObject> object, Vec2 position, float seconds) {
    return Move(Anchored, object, position, seconds);
}
Tween Tweens::MoveAnchoredX(Ref<SceneObject> object, float x, float seconds) {
    return Move(Anchored, object, {x, 0}, seconds, true, false);
}
Tween Tweens::MoveAnchoredY(Ref<SceneObject> object, float y, float seconds) {
    return Move(Anchored, object, {0, y}, seconds, false, true);
}

Tween Tweens::MoveWorldAlong(Ref<SceneObject> object, std::vector<Vec2> points, float seconds, Path path) {
    return Animate<PathMotion>(object, seconds, DefaultEase, World, std::move(points), path);
}
Tween Tweens::MoveLocalAlong(Ref<SceneObject> object, std::vector<Vec2> points, float seconds, Path path) {
    return Animate<PathMotion>(object, seconds, DefaultEase, Local, std::move(points), path);
}

// What falls or swings has its own rhythm, hence no ease on top.
Tween Tweens::JumpLocal(Ref<SceneObject> object, Vec2 position, float height, int jumps, float seconds) {
    return Animate<JumpMotion>(object, seconds, Ease::Linear, position, height, jumps);
}
Tween Tweens::PunchScale(Ref<SceneObject> object, Vec2 strength, float seconds, int vibrato,
                         float elasticity) {
    // The seconds are given twice: first as the length of the tween, then for the motion to count
    // its swings. Both must agree, or the vibrato is no longer per second.
    return Animate<PunchMotion>(object, seconds, Ease::Linear, Size, strength, seconds, vibrato, elasticity);
}
Tween Tweens::PunchLocal(Ref<SceneObject> object, Vec2 strength, float seconds, int vibrato,
                         float elasticity) {
    return Animate<PunchMotion>(object, seconds, Ease::Linear, Local, strength, seconds, vibrato, elasticity);
}
Tween Tweens::Shake(Ref<SceneObject> object, float seconds, float strength, int vibrato, float randomness) {
    return Animate<ShakeMotion>(object, seconds, Ease::Linear, seconds, strength, vibrato, randomness);
}

Tween Tweens::Scale(Ref<SceneObject> object, Vec2 scale, float seconds) {
    return Move(Size, object, scale, seconds);
}

Tween Tweens::Turn(Ref<SceneObject> object, float degrees, float seconds) {
    return Animate<TurnMotion>(object, seconds, DefaultEase, degrees);
}

Tween Tweens::Fade(Ref<Component> component, float alpha, float seconds) {
    // Only the alpha of this colour counts; its other parts are never applied.
    return ChangeTint(component, Color().WithAlpha(alpha), seconds, true);
}
Tween Tweens::Fade(Ref<SceneObject> object, float alpha, float seconds) {
    // The tween's target is then the component found, not the object itself.
    return Fade(FindTinted(object), alpha, seconds);
}
Tween Tweens::Tint(Ref<Component> component, Color color, float seconds) {
    return ChangeTint(component, color, seconds, false);
}
Tween Tweens::Tint(Ref<SceneObject> object, Color color, float seconds) {
    return Tint(FindTinted(object), color, seconds);
}

}  // namespace engine
