/*
 * Plays clips on the objects below the animator. Play prepares a clip, shows its beginning and
 * wakes the animator; from then on Advance moves the time, shows the tracks, raises events and
 * goes on to waiting clips. Setting an object active or calling a listener can start or stop a
 * clip in the middle of this. So _plays is raised with each start and stop, and the methods
 * compare it with an earlier copy to see whether their clip is still the present one.
 */
#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Console.h"
#include "engine/base/Json.h"
#include "engine/render/Pictured.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Tinted.h"
#include "engine/ui/UiRect.h"

namespace engine {

void ReadValue(const Json& json, AnimationClips& clips) {
    clips.clear();
    for (const Json::Member& member : json.Members()) {
        const Json& value = member.second;
        std::shared_ptr<const AnimationClip> clip;
        if (value.IsString()) {
            ReadValue(value, clip);
        } else {
            // A clip that can't be read leaves the pointer null and is left out below, so every
            // clip in the list can be used without a check.
            guarded("clip " + member.first, [&] { clip = AnimationClip::Read(value); });
        }
        if (clip) clips.emplace_back(member.first, std::move(clip));
    }
}

void Animator::Bind(Binder& bind) {
    bind("clips", _clips)("autoplay", _autoplay)("speed", Speed);
}

void Animator::OnEnable() {
    if (!_autoplay.empty()) Play(_autoplay);
}

const std::shared_ptr<const AnimationClip>* Animator::FindClip(std::string_view name) const {
    const auto found = std::ranges::find(_clips, name, &AnimationClips::value_type::first);
    return found != _clips.end() ? &found->second : nullptr;
}

const std::shared_ptr<const AnimationClip>& Animator::GetClip(std::string_view name) const {
    static const std::shared_ptr<const AnimationClip> none;
    const auto* clip = FindClip(name);
    return clip ? *clip : none;
}

float Animator::Length(std::string_view name) const {
    const auto* clip = FindClip(name);
    return clip ? (*clip)->Length : 0;
}

// A null clip removes the name. A clip that is playing is held by _clip as well, so replacing or
// removing it here doesn't end it.
void Animator::SetClip(std::string_view name, std::shared_ptr<const AnimationClip> clip) {
    const auto found = std::ranges::find(_clips, name, &AnimationClips::value_type::first);
    if (!clip) {
        if (found != _clips.end()) _clips.erase(found);
    } else if (found != _clips.end()) {
        found->second = std::move(clip);
    } else {
        _clips.emplace_back(name, std::move(clip));
    }
}

bool Animator::Play(std::string_view name) {
    const auto* clip = FindClip(name);
    if (!clip || !IsActive()) return false;
    Prepare(name, *clip);
    _next.clear();
    // Shown at once, so the object isn't seen in its old state until the next Advance.
    Show(0);
    Wake();
    return true;
}

void Animator::PlayNext(std::string_view name) {
    if (IsPlaying()) {
        _next.emplace_back(name);
    } else {
        Play(name);
    }
}

void Animator::GoOnWith(std::string_view name) {
    // With nothing waiting, a looping clip that is playing already keeps looping.
    _next.clear();
    if (!IsPlaying(name)) PlayNext(name);
}

void Animator::Stop() {
    // Tells a Show or RaiseEvents that is still running further up the call stack to leave off.
    // _name is kept for Rewind.
    ++_plays;
    _clip = nullptr;
    _next.clear();
}

void Animator::Rewind(std::string_view name) {
    const auto* clip = FindClip(name.empty() ? std::string_view(_name) : name);
    // The first clip stands in only when no name was given; an unknown name just stops the
    // animator.
    if (!clip && name.empty() && !_clips.empty()) clip = &_clips.front().second;
    if (clip) {
        Prepare(name.empty() ? std::string(_name) : std::string(name), *clip);
        Show(0);
    }
    Stop();
}

void Animator::Prepare(std::string_view name, std::shared_ptr<const AnimationClip> clip) {
    ++_plays;
    _name = name;
    _clip = std::move(clip);
    _time = 0;
    _nextEvent = 0;
    _nodes.clear();
    for (const AnimationClip::Track& track : _clip->Tracks) {
        // Every track gets an entry, even if its object isn't found, because Show uses the same
        // index for tracks and nodes.
        Node& node = _nodes.emplace_back();
        node.Object = track.Node.empty() ? &Object() : Object().FindBelow(track.Node);
        if (!node.Object) continue;
        node.Tint = node.Object->Get<Tinted>();
        // Tint is a plain pointer, so the Ref to its component tells Show whether it may still be
        // used.
        node.Owner = dynamic_cast<Component*>(node.Tint);
    }
}

void Animator::Show(float time) {
    using Property = AnimationClip::Property;
    // Switching an object on or off may end this clip and begin another.
    const std::shared_ptr<const AnimationClip> clip = _clip;
    const int plays = _plays;
    // Once another clip is prepared, _nodes no longer belongs to this one, so the loop ends before
    // touching it again.
    for (size_t i = 0; i < clip->Tracks.size() && plays == _plays; ++i) {
        const AnimationClip::Track& track = clip->Tracks[i];
        SceneObject* object = _nodes[i].Object.Get();
        if (!object) continue;
        Tinted* tinted = _nodes[i].Owner ? _nodes[i].Tint : nullptr;
        const AnimationClip::Key key = track.At(time);
        const auto& [x, y, z, w] = key.Value;
        switch (track.Changes) {
            case Property::Position:
                if (UiRect* rectangle = object->Rectangle()) {
                    rectangle->SetAnchoredPosition({x, y});
                } else {
                    // A clip's position has only x and y, so the depth of an object without a
                    // rectangle is kept.
                    object->SetLocalPosition({x, y, object->LocalPosition().Z});
                }
                break;
            case Property::Scale:
                object->SetLocalScale({x, y});
                break;
            case Property::Angle:
                object->SetLocalAngle(x);
                break;
            case Property::Alpha:
                // Takes the present tint and changes just its alpha, so a colour set elsewhere
                // survives.
                if (tinted) tinted->SetTint(tinted->GetTint().WithAlpha(x));
                break;
            case Property::Color:
                if (tinted) tinted->SetTint({x, y, z, w});
                break;
            case Property::Active:
                object->SetActive(x != 0);
                break;
            case Property::Sprite:
                if (Pictured* picture = object->Get<Pictured>()) picture->SetSprite(key.Picture);
                break;
        }
    }
}

bool Animator::RaiseEvents(float until) {
    const std::shared_ptr<const AnimationClip> clip = _clip;
    const int plays = _plays;
    while (_nextEvent < clip->Events.size() && clip->Events[_nextEvent].Time <= until) {
        // The index moves on before the listener is called. If the listener starts a clip, the 0
        // set by Prepare stays in place.
        EVENT.Invoke(clip->Events[_nextEvent++].Name);
        if (plays != _plays) return false;
    }
    return true;
}

bool Animator::Advance(float seconds) {
    if (!_clip) return false;
    const float length = _clip->Length;
    // A negative Speed counts as 0 and holds the clip where it is.
    _time += seconds * std::max(Speed, 0.0f);
    const bool over = _time >= length;
    // The end of a loop's pass: the remaining events are raised before the time wraps. With a
    // length of 1, a step from 0.95 by 0.1 raises events up to 1 and continues at 0.05.
    if (over && _clip->Loops && _next.empty()) {
        if (!RaiseEvents(length)) return IsPlaying();
        _time = length > 0 ? std::fmod(_time, length) : 0;
        // A loop of length 0 keeps its index; otherwise its events would be raised again in every
        // frame.
        if (length > 0) _nextEvent = 0;
    }
    const int plays = _plays;
    Show(std::min(_time, length));
    // Returning IsPlaying instead of false matters here: a clip that a listener has just started
    // would otherwise drop off the list of awake components.
    if (plays != _plays || !RaiseEvents(_time)) return IsPlaying();
    if (!over || (_clip->Loops && _next.empty())) return true;

    const std::string ended = _name;
    // Taken out beforehand, because both Stop and Play clear _next. The name is copied for a
    // similar reason, as Play overwrites _name.
    std::vector<std::string> next = std::exchange(_next, {});
    Stop();
    if (!next.empty()) {
        Play(next.front());
        next.erase(next.begin());
        // If the next clip can't be played, those waiting behind it are dropped too.
        if (IsPlaying()) _next = std::move(next);
    }
    // Raised last, when the following clip has begun, so a clip that a listener plays replaces
    // that one.
    ENDED.Invoke(ended);
    return IsPlaying();
}

}  // namespace engine
