/*
 * Moves and draws two effects: sprites that fly on their own, and a ribbon through the places an
 * object has passed. Play or enabling wakes them, Advance changes the list of particles or places
 * by the seconds that went by, and Draw turns that list into quads or triangles. Particles are
 * placed in the world when they are sent, so their drawing no longer asks where the object is,
 * while Trail does ask for its scale. Disabling empties the list.
 */
#include "engine/animation/Particles.h"

#include <cmath>
#include <numbers>

#include "engine/base/Random.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;

// Not the shared dice: what happens in the game must not depend on what is seen.
Random dice(1);

float Between(Vec2 range) {
    return dice.Float(range.X, range.Y);
}

Vec2 Towards(float degrees) {
    return {std::cos(degrees * Degree), std::sin(degrees * Degree)};
}

// Time runs from 0 to 1 over the whole list. With three colors, 0.75 gives place 1.5, halfway
// between the second and the third; 1 gives place 2, the last, which has no neighbour to blend
// with.
Color ColorAt(const std::vector<Color>& colors, float time) {
    if (colors.empty()) return {};
    const float place = time * float(colors.size() - 1);
    const size_t index = std::min(size_t(place), colors.size() - 1);
    return index + 1 < colors.size() ? Lerp(colors[index], colors[index + 1], place - float(index))
                                     : colors.back();
}

Rect Around(Vec2 middle, float reach) {
    return {middle.X - reach, middle.Y - reach, 2 * reach, 2 * reach};
}

}  // namespace

void Particles::Bind(Binder& bind) {
    Drawable::Bind(bind);
    Settings& is = Behaviour;
    bind("sprites", is.Sprites)("burst", is.Burst)("rate", is.Rate)("duration", is.Duration)("loop", is.Loop);
    bind("autoplay", is.Autoplay)("life", is.Life)("area", is.Area)("round", is.IsRound);
    bind("direction", is.Direction)("spread", is.Spread)("speed", is.Speed)("gravity", is.Gravity)("drag",
                                                                                                   is.Drag);
    bind("size", is.Size)("growth", is.Growth)("turn", is.Turn)("angle", is.Angle);
    bind("colors", is.Colors)("material", is.Look);
}

void Particles::OnEnable() {
    Drawable::OnEnable();
    if (Behaviour.Autoplay) Play();
}

void Particles::OnDisable() {
    Drawable::OnDisable();
    _flying.clear();
    _isSending = false;
}

void Particles::Play() {
    // Send and Draw use the pictures without a test for null.
    std::erase(Behaviour.Sprites, nullptr);  // another version's content may lack some
    if (!IsActive() || Behaviour.Sprites.empty()) return;
    _isSending = true;
    _time = 0;
    // The burst is only owed here; the next Advance sends it.
    _due = float(Behaviour.Burst);
    Wake();
}

void Particles::Send() {
    const Settings& is = Behaviour;
    const Affine placement = UnitPlacement();
    _scale = placement.Y.Length();
    Vec2 start;
    // For an oval, points in the corners of the square are thrown again, which keeps the rest
    // evenly spread.
    do {
        start = {dice.Float(-1, 1), dice.Float(-1, 1)};
    } while (is.IsRound && start.Length() > 1);
    const float direction = is.Direction + dice.Float(-0.5f, 0.5f) * is.Spread;

    Particle& particle = _flying.emplace_back();
    // A bare pointer: someone, such as Behaviour.Sprites, must hold the sprite for as long as the
    // particle flies.
    particle.Picture = is.Sprites[size_t(dice.Int(0, int(is.Sprites.size())))].get();
    particle.Position = placement.Apply(start * is.Area / 2);
    particle.Speed = placement.Direction(Towards(direction)) * Between(is.Speed);
    particle.Angle = Between(is.Angle);
    particle.Turn = Between(is.Turn);
    particle.Size = Between(is.Size);
    particle.Age = 0;
    // Draw divides by the life, so it must not be 0.
    particle.Life = std::max(Between(is.Life), 0.01f);
}

bool Particles::Advance(float seconds) {
    const Settings& is = Behaviour;
    // With a drag of 2 and a step of 0.1 seconds, 0.8 of the speed is kept. The limit of 0 stops a
    // long step from turning the particle round.
    const float kept = std::max(0.f, 1 - is.Drag * seconds);
    for (Particle& particle : _flying) {
        particle.Age += seconds;
        particle.Speed = particle.Speed * kept - Vec2{0, is.Gravity * _scale * seconds};
        particle.Position += particle.Speed * seconds;
        particle.Angle += particle.Turn * seconds;
    }
    std::erase_if(_flying, [](const Particle& particle) { return particle.Age >= particle.Life; });

    if (_isSending) {
        // The rate counts only for what is left of the round: at 0.9 of 1 second, a step of 0.3
        // adds particles for 0.1 seconds. What stays in _due below 1 is carried on, so a low rate
        // keeps its pace.
        const float left = std::max(is.Duration - _time, 0.f);
        _due += is.Rate * std::min(seconds, left);
        _time += seconds;
        for (; _due >= 1; --_due)
            Send();
        if (_time >= is.Duration) {
            // A round without duration can't loop, as fmod would divide by 0. Otherwise the time
            // past the end counts for the next round, whose burst leaves with the next Advance.
            _isSending = is.Loop && is.Duration > 0;
            _time = _isSending ? std::fmod(_time, is.Duration) : 0;
            if (_isSending) _due += float(is.Burst);
        }
    }

    _bounds = {};
    for (const Particle& particle : _flying) {
        // The whole diagonal is enough for the picture at any angle.
        const float reach =
            particle.Picture->Size().Length() * particle.Size * std::max(is.Growth.X, is.Growth.Y);
        const Rect area = Around(particle.Position, reach * _scale);
        _bounds = _bounds.Width > 0 ? _bounds.Union(area) : area;
    }
    Change();
    return IsAlive();
}

void Particles::Draw(Painter& painter) {
    for (const Particle& particle : _flying) {
        const float time = particle.Age / particle.Life;
        const float size = particle.Size * Lerp(Behaviour.Growth.X, Behaviour.Growth.Y, time) * _scale;
        const Vec2 extent = particle.Picture->Size();
        painter.Quad(particle.Picture->Picture.get(),
                     Affine::From(particle.Position, particle.Angle, {size, size}),
                     {-extent.X / 2, -extent.Y / 2, extent.X, extent.Y}, particle.Picture->Uv(),
                     ColorAt(Behaviour.Colors, time), Behaviour.Look);
    }
}

void Trail::Bind(Binder& bind) {
    Drawable::Bind(bind);
    bind("life", Life)("width", Width)("color", Tint)("sprite", Picture)("material", Look);
    bind("autoDestroy", AutoDestroy);
}

void Trail::OnEnable() {
    Drawable::OnEnable();
    Wake();
}

void Trail::OnDisable() {
    Drawable::OnDisable();
    _places.clear();
    _hasMoved = false;
}

bool Trail::Advance(float seconds) {
    for (Place& place : _places)
        place.Age += seconds;
    std::erase_if(_places, [&](const Place& place) { return place.Age > Life; });
    const Vec2 at = Object().WorldPosition().XY();
    // Empty and not moved means a fresh start: the first place is laid down without counting as a
    // move.
    const bool isFirst = _places.empty() && !_hasMoved;
    if (isFirst || (!_places.empty() && (at - _places.back().At).Length() > 0.01f)) {
        _hasMoved |= !isFirst;
        _places.push_back({at, 0});
    } else if (_places.empty() && AutoDestroy) {
        // Reached only after a move, since an empty list without one is a fresh start.
        Object().Destroy();
        return false;
    } else if (_places.empty()) {
        // The next Advance then begins a new ribbon.
        _hasMoved = false;
    } else if (!_hasMoved) {
        _places.back().Age = 0;  // the object has not left this place yet
    }
    Change();
    return true;
}

Rect Trail::Bounds() const {
    const float reach = Width * UnitPlacement().Y.Length();
    Rect bounds = Around(Object().WorldPosition().XY(), reach);
    for (const Place& place : _places)
        bounds = bounds.Union(Around(place.At, reach));
    return bounds;
}

void Trail::Draw(Painter& painter) {
    if (_places.size() < 2) return;
    const float half = Width / 2 * UnitPlacement().Y.Length();
    const Rect uv = Picture ? Picture->Uv() : Rect();
    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
    for (size_t i = 0; i < _places.size(); ++i) {
        // The direction at a place runs from the neighbour before it to the one after it; at the
        // ends the place itself stands in.
        const Vec2 way = _places[std::min(i + 1, _places.size() - 1)].At - _places[i > 0 ? i - 1 : 0].At;
        // Neighbours can coincide when the object turns back, and the length is a divisor.
        const float length = std::max(way.Length(), 1e-5f);
        const float left = 1 - _places[i].Age / Life;
        const Vec2 side = Vec2{-way.Y, way.X} * (half * left / length);
        const Color tint = Tint.WithAlpha(Tint.A * left);
        const float u = uv.X + uv.Width * (1 - left);
        vertices.push_back({_places[i].At - side, {u, uv.Top()}, tint});
        vertices.push_back({_places[i].At + side, {u, uv.Y}, tint});
        if (i == 0) continue;
        // At the second place last is 4, which gives the triangles 0 1 2 and 2 1 3.
        const size_t last = vertices.size();
        for (const size_t back : {4, 3, 2, 2, 3, 1})
            indices.push_back(uint16_t(last - back));
    }
    painter.Triangles(Picture ? Picture->Picture.get() : nullptr, vertices, indices, Look);
}

}  // namespace engine
