/*
 * Plays the animations of a jointed figure and draws it as flat pictures sorted by depth. Play
 * picks a clip and a direction, Advance moves the shared clock _time forward and raises events,
 * and Draw samples the tracks at that time. Channel values come in two layers: Stance gives what
 * the direction holds, and Moves gives what the clip changes, blended for a moment with the pose
 * kept in _before. Draw merges both, places the bones from parent to child and hands each part to
 * DrawPicture or DrawLimb. Skins and parts are looked up in the model while drawing, so nothing
 * about them is cached here.
 */
#include "engine/animation/Figure.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

constexpr float Eighth = std::numbers::pi_v<float> / 4;
constexpr float Degree = Eighth / 45;
constexpr float TakeOverTime = 0.12f;
// Marks a channel that no track drives. NaN differs even from itself, so test for it with
// std::isnan, not with ==.
constexpr float Unmoved = std::numeric_limits<float>::quiet_NaN();

float Or(float moved, float held) {
    return std::isnan(moved) ? held : moved;
}

// From the figure's space to the screen: what is nearer to the viewer lies lower, as on the ground.
Vec2 Flat(Vec3 point) {
    // Half of the depth goes into the height: a point 10 nearer is drawn 5 lower.
    return {point.X, point.Y - point.Z / 2};
}

}  // namespace

// A bone in the view: x runs to the right, y up, z towards the viewer.
struct Figure::Pose {
    Vec3 At;
    Vec3 Left, Up, Ahead;  // where its axes point
    // Scales this bone's own picture and the distances to its direct children. Draw sets it anew
    // for each bone, so it doesn't pass on to grandchildren.
    Vec2 Size{1, 1};

    Vec3 Direction(Vec3 v) const { return Left * v.X + Up * v.Y + Ahead * v.Z; }
    // Rotates two axes in their common plane: at 90 degrees `from` arrives where `to` was, and
    // `to` points opposite to the old `from`. Hence the copy, as `from` is overwritten first.
    static void Turn(Vec3& from, Vec3& to, float degrees) {
        if (degrees == 0) return;
        const float c = std::cos(degrees * Degree), s = std::sin(degrees * Degree);
        const Vec3 old = from;
        from = from * c + to * s;
        to = to * c - old * s;
    }
};

// The animation's name goes straight into _playing without a call to Play; OnEnable starts it
// later.
void Figure::Bind(Binder& bind) {
    Drawable::Bind(bind);
    bind("model", _model)("skin", _skinName)("animation", _playing)("color", _tint)("speed", Speed);
}

// A clip that was already chosen resumes at its old _time. Only a figure without one starts the
// name in _playing, as a loop.
void Figure::OnEnable() {
    Drawable::OnEnable();
    if (_clip.Moves) {
        Wake();
    } else if (!_playing.empty()) {
        Play(std::string(_playing), true);
    }
}

const FigureModel::Skin* Figure::FindSkin(std::string_view name) const {
    if (!_model) return nullptr;
    const auto found = std::ranges::find(_model->Skins, name, &FigureModel::Skin::Name);
    return found != _model->Skins.end() ? &*found : nullptr;
}

bool Figure::SetSkin(std::string_view name) {
    if (!FindSkin(name)) return false;
    _skinName = name;
    return true;
}

// "Right/Right_Walk" gives facing 2 and the plain name "Walk"; the direction must stand on both
// sides of the slash, with a name after it. The plain clip has to exist even if "Right_Walk" does,
// for it identifies the action across directions. Moves then prefers the clip drawn up for that
// direction.
Figure::Found Figure::FindClip(std::string_view name) const {
    if (!_model) return {};
    int facing = _model->Facing;
    if (const size_t slash = name.find('/'); slash != name.npos) {
        const std::string_view turned = name.substr(0, slash);
        const auto drawn = std::ranges::find(FigureModel::Facings, turned);
        name.remove_prefix(slash + 1);
        if (drawn == FigureModel::Facings.end() || !name.starts_with(turned) || name.size() < slash + 2) {
            return {};
        }
        name.remove_prefix(slash + 1);
        facing = int(drawn - FigureModel::Facings.begin());
    }
    const Clip* const action = _model->FindClip(name);
    if (!action) return {};
    const Clip* const own =
        _model->FindClip(std::string(FigureModel::Facings[size_t(facing)]) + "_" + std::string(name));
    return {own ? own : action, action, facing};
}

float Figure::Length(std::string_view name) const {
    const Clip* clip = FindClip(name).Moves;
    return clip ? clip->Length : 0;
}

bool Figure::Play(std::string_view name, bool loop, std::function<void()> done) {
    const Found found = FindClip(name);
    if (!found.Moves) return false;
    // Going from "Right/Right_Walk" to "Down/Down_Walk" keeps the action "Walk", so _time and
    // _nextEvent carry on.
    const bool onlyTurns = loop && _loops && found.Action == _clip.Action;
    if (_clip.Moves && (!onlyTurns || found.Moves != _clip.Moves)) {
        // Must come before _time and _clip change, as both functions read them. If a blend is
        // still under way, its intermediate values are captured, so an interrupted change doesn't
        // jump.
        _before = Moves(Stance());
        _sinceBefore = 0;
    }
    if (!onlyTurns) {
        _time = 0;
        _nextEvent = 0;
    }
    _playing = name;
    _clip = found;
    _loops = loop;
    _done = std::move(done);
    if (IsActive()) Wake();
    return true;
}

// Returns whether there is more to play. The blend's clock runs on unscaled seconds and so lasts
// equally long at any Speed; a negative Speed holds the clip still.
bool Figure::Advance(float seconds) {
    if (!_clip.Moves) return false;
    const Clip* const clip = _clip.Moves;
    _sinceBefore += seconds;
    _time += seconds * std::max(Speed, 0.f);
    // False when a listener has begun another animation: this one is then over.
    const auto raiseEvents = [&](float until) {
        const size_t count = clip->Events.size();
        while (_nextEvent < count && clip->Events[_nextEvent].Time <= until) {
            // Counted up before the call, so that a listener which restarts this very clip is
            // noticed: Play sets _nextEvent to 0, while `next` is at least 1.
            const size_t next = ++_nextEvent;
            const float time = _time;
            EVENT.Invoke(clip->Events[next - 1].Name);
            if (_clip.Moves != clip || _nextEvent != next || _time != time) return false;
        }
        return true;
    };
    // A loop of length 0 is a held pose. It has to stay in this branch, since std::fmod by 0 below
    // would make the time NaN.
    if (_time < clip->Length || (_loops && clip->Length <= 0)) {
        raiseEvents(_time);
        return true;
    }
    if (!raiseEvents(clip->Length)) return true;
    if (_loops) {
        // With a length of 1, a time of 1.25 becomes 0.25. Events up to the end were raised above,
        // and those up to 0.25 follow for the new round.
        _time = std::fmod(_time, clip->Length);
        _nextEvent = 0;
        raiseEvents(_time);
        return true;
    }
    _time = clip->Length;
    // Emptied before the call, because the callback may itself call Play and store a new one.
    if (const auto done = std::exchange(_done, nullptr)) done();
    // Looks at _clip again instead of `clip`: if the callback has begun another animation, that
    // one still has to run.
    return _time < _clip.Moves->Length || _loops;
}

// One flat array, eight channels per bone: Nod (4) of bone 2 is at 2 * 8 + 4 = 20. Scales start at
// 1, or bones without a stance would shrink to nothing. Needs a model.
PooledList<float> Figure::Stance() const {
    PooledList<float> values(_model->Bones.size() * FigureModel::ChannelCount);
    for (size_t i = 0; i < values.size(); i += FigureModel::ChannelCount)
        values[i + FigureModel::Wide] = values[i + FigureModel::Tall] = 1;
    for (const FigureModel::Track& track : _model->Stances[size_t(_clip.Facing)])
        values[size_t(track.Bone) * FigureModel::ChannelCount + track.Changes] = track.At(_time, 0);
    return values;
}

PooledList<float> Figure::Moves(const std::vector<float>& stance) const {
    PooledList<float> values;
    values.resize(stance.size(), Unmoved);
    if (!_clip.Moves) return values;
    for (const FigureModel::Track& track : _clip.Moves->Tracks) {
        values[size_t(track.Bone) * FigureModel::ChannelCount + track.Changes] =
            track.At(_time, _clip.Moves->Length);
    }
    if (_sinceBefore < TakeOverTime && !_before.empty()) {
        for (size_t i = 0; i < values.size(); ++i) {
            if (std::isnan(values[i]) && std::isnan(_before[i])) continue;
            // A side that doesn't move the channel counts with its stance. Halfway through, 10
            // before and an unmoved channel with stance 2 give 6; afterwards the channel is NaN
            // again.
            values[i] =
                Lerp(Or(_before[i], stance[i]), Or(values[i], stance[i]), _sinceBefore / TakeOverTime);
        }
    }
    return values;
}

Rect Figure::Bounds() const {
    return _model ? UnitPlacement().Around(_model->Area) : Rect();
}

void Figure::Draw(Painter& painter) {
    const FigureModel::Skin* skin = FindSkin(_skinName);
    if (!skin || _tint.A <= 0) return;

    PooledList<float> channels = Stance();
    const PooledList<float> moves = Moves(channels);
    std::ranges::transform(moves, channels, channels.begin(), Or);
    PooledList<Pose> poses(_model->Bones.size());
    Pose root{{}, {1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    // For facing 2 this is 90 degrees: Ahead then points to the right of the screen and Left away
    // from the viewer.
    Pose::Turn(root.Ahead, root.Left, float(_clip.Facing) * 45);
    for (size_t i = 0; i < poses.size(); ++i) {
        const FigureModel::Bone& bone = _model->Bones[i];
        const float* value = &channels[i * FigureModel::ChannelCount];
        // The parent's pose must be finished by now, so parents have to stand before their
        // children in Bones.
        const Pose& parent = bone.Parent < 0 ? root : poses[size_t(bone.Parent)];
        const Vec3 at = bone.At + Vec3{value[FigureModel::X], value[FigureModel::Y], value[FigureModel::Z]};
        Pose& pose = poses[i] = parent;
        pose.At =
            parent.At + parent.Direction({at.X * parent.Size.X, at.Y * parent.Size.Y, at.Z * parent.Size.X});
        // The order matters: Nod tips Up towards the Ahead that Turn has just moved, and Lean then
        // tips the result towards Left.
        Pose::Turn(pose.Ahead, pose.Left, value[FigureModel::Turn]);
        Pose::Turn(pose.Up, pose.Ahead, value[FigureModel::Nod]);
        Pose::Turn(pose.Up, pose.Left, value[FigureModel::Lean]);
        pose.Size = {value[FigureModel::Wide], value[FigureModel::Tall]};
    }

    struct Shown {
        const FigureModel::Part* Part;
        const FigureModel::Look* Look;
        float Nearness;
    };
    PooledList<Shown> shown;
    for (size_t i = 0; i < _model->Parts.size(); ++i) {
        const FigureModel::Part& part = _model->Parts[i];
        const std::vector<FigureModel::Look>& looks = skin->Looks[i];
        if (looks.empty()) continue;
        const FigureModel::Look* look = &looks.front();
        if (_clip.Moves) {
            for (const FigureModel::LookTrack& track : _clip.Moves->Looks) {
                if (track.Part != int(i)) continue;
                for (const auto& [time, name] : track.Keys) {
                    // Stops at the first later key, so the keys must stand in order of time. The
                    // last one reached wins.
                    if (time > _time) break;
                    const auto found = std::ranges::find(looks, name, &FigureModel::Look::Name);
                    // A name that this skin lacks hides the part until a later key names a look it
                    // has.
                    look = found != looks.end() ? &*found : nullptr;
                }
            }
        }
        if (!look) continue;
        float nearness = poses[size_t(part.Bone)].At.Z;
        // A limb counts with the middle of its ends: depths 4 and 8 give 6.
        if (part.To >= 0) nearness = (nearness + poses[size_t(part.To)].At.Z) / 2;
        shown.push_back({&part, look, nearness + part.Front});
    }
    // Farthest first, so nearer parts cover them. Equal depths keep the order of the model's
    // parts.
    std::ranges::stable_sort(shown, {}, &Shown::Nearness);
    // Transparency belongs to the layer alone, and the parts are drawn with alpha 1. Applied to
    // each part, it would let the ones behind shine through.
    painter.PushLayer(_tint.A);
    for (const Shown& item : shown) {
        const Pose& pose = poses[size_t(item.Part->Bone)];
        if (item.Part->To < 0) {
            DrawPicture(painter, pose, *item.Part, *item.Look);
        } else {
            DrawLimb(painter, pose, poses[size_t(item.Part->To)], *item.Part, *item.Look);
        }
    }
    painter.PopLayer();
}

void Figure::DrawPicture(Painter& painter, const Pose& pose, const FigureModel::Part& part,
                         const FigureModel::Look& look) const {
    // The direction that the part faces, in eighths of a turn from the viewer. Its left axis tells: a tool
    // that strikes swings the others to and fro, but not that one.
    const int turned = int(std::lround(std::atan2(-pose.Left.Z, pose.Left.X) / Eighth)) & 7;
    // Pictures exist for 0 to 4; the rest are mirrored. An angle of -1 eighth becomes 7 through
    // the mask and uses picture 1, flipped.
    const bool isMirrored = turned > 4;
    const Sprite* sprite = look.Pictures[size_t(isMirrored ? 8 - turned : turned)].get();
    if (!sprite) return;

    Vec2 up = Flat(pose.Up);
    const float length = up.Length();
    // An axis that flattens to almost nothing has no direction on the screen, and dividing by its
    // length would blow up; the picture then stands upright.
    up = length > 0.01f ? up / length : Vec2{0, 1};
    const Vec2 right{up.Y, -up.X};
    const Affine placement{right * (isMirrored ? -pose.Size.X : pose.Size.X),
                           up * pose.Size.Y * (part.Foreshortened ? std::max(length, 0.4f) : 1),
                           Flat(pose.At)};
    // Puts the pivot on the bone: a pivot of (0.5, 0) in a picture of 40 by 60 gives the corner
    // (-20, 0).
    const Vec2 size = sprite->Size(), corner = sprite->Pivot * size * -1;
    const auto draw = [&](Color tint, Material material) {
        painter.Quad(sprite->Picture.get(), UnitPlacement() * placement, {corner.X, corner.Y, size.X, size.Y},
                     sprite->Uv(), tint, material);
    };
    draw(_tint.WithAlpha(1), Material::Normal);
    if (Light > 0) draw(_tint.WithAlpha(Light), Material::Additive);
}

// A strip along a curve, so that an arm is one smooth thing however it bends.
void Figure::DrawLimb(Painter& painter, const Pose& from, const Pose& to, const FigureModel::Part& part,
                      const FigureModel::Look& look) const {
    const Sprite* sprite = look.Pictures[0].get();
    if (!sprite) return;
    const float distance = (to.At - from.At).Length();
    // How far the limb bulges: with length 10 and ends 6 apart, 8. Ends farther apart than the
    // length give 0, a straight limb.
    const float slack = std::sqrt(std::max(0.f, part.Length * part.Length - distance * distance));
    const Vec2 a = Flat(from.At), c = Flat(to.At);
    const float half = sprite->Size().X / 2;
    Vec2 elbow = Flat(from.Direction(part.Bend) * slack);
    // The tightest bend has the radius area² / out³: less than the limb's width would crease its picture.
    const float out = elbow.Length(), area = ((c.X - a.X) * elbow.Y - (c.Y - a.Y) * elbow.X) / 2;
    const float most = area * area, tight = 2 * half * out * out * out;
    // Scaling by k = most / tight divides the radius by k, which makes it exactly the width. With
    // area 10, out 5 and half 1, the radius 0.8 grows to 2 through k = 0.4.
    if (tight > most) elbow = elbow * (most / tight);
    const Vec2 b = (a + c) * 0.5f + elbow;

    constexpr int Steps = 6;
    const Affine placement = UnitPlacement();
    const Rect uv = sprite->Uv();
    const Color tint = _tint.WithAlpha(1);
    std::array<Vertex, 2 * (Steps + 1)> vertices;
    std::array<uint16_t, 6 * Steps> indices;
    // Serves until a step has a usable direction; where the curve has none, the previous side is
    // kept.
    Vec2 side{half, 0};
    for (int i = 0; i <= Steps; ++i) {
        const float t = float(i) / Steps;
        // Repeated interpolation gives the point on the quadratic curve from a to c with control
        // point b; bc - ab points along the curve there.
        const Vec2 ab = Lerp(a, b, t), bc = Lerp(b, c, t), at = Lerp(ab, bc, t), along = bc - ab;
        if (const float length = along.Length(); length > 0.001f)
            side = Vec2{-along.Y, along.X} * (half / length);
        const float v = uv.Y + uv.Height * t;
        vertices[size_t(2 * i)] = {placement.Apply(at - side), {uv.X, v}, tint};
        vertices[size_t(2 * i + 1)] = {placement.Apply(at + side), {uv.Right(), v}, tint};
        if (i == Steps) break;
        // Each cross-section adds two vertices, and neighbouring quads share them: step 1 uses 2,
        // 3, 4 and 4, 3, 5.
        const uint16_t corners[] = {0, 1, 2, 2, 1, 3};
        for (int k = 0; k < 6; ++k)
            indices[size_t(6 * i + k)] = uint16_t(2 * i + corners[k]);
    }
    painter.Triangles(sprite->Picture.get(), vertices, indices);
    if (Light <= 0) return;
    for (Vertex& vertex : vertices)
        vertex.Tint.A *= Light;
    painter.Triangles(sprite->Picture.get(), vertices, indices, Material::Additive);
}

}  // namespace engine
