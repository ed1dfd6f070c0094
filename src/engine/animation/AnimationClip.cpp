/*
 * Reads clips from JSON and works out the value of a track at a given time. Read turns each
 * property of each node into a track with its keys in order of time, which the binary search in
 * Track::At relies on. A malformed key, event or property name throws, and no clip is returned.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Json.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Binder.h"

namespace engine {
namespace {

// In the order of AnimationClip::Property, because Read turns the index found here into the enum
// value: "angle" at index 2 is Property::Angle.
constexpr std::string_view PropertyNames[] = {"position", "scale",  "angle", "alpha",
                                              "color",    "active", "sprite"};

AnimationClip::Key ReadKey(AnimationClip::Property property, const Json& json) {
    const Json::Array& parts = json.Items();
    if (parts.size() < 2) throw std::runtime_error("a key needs a time and a value");
    AnimationClip::Key key;
    key.Time = float(parts[0].AsDouble());
    if (parts.size() > 2) key.Easing = FindEase(parts[2].AsString());
    const Json& value = parts[1];
    if (property == AnimationClip::Property::Sprite) {
        ReadValue(value, key.Picture);
    } else if (property == AnimationClip::Property::Color) {
        Color color;
        ReadValue(value, color);
        key.Value = {color.R, color.G, color.B, color.A};
    } else if (value.IsArray()) {
        // At most four numbers are taken; places that aren't given stay 0.
        for (size_t i = 0; i < std::min(value.Items().size(), key.Value.size()); ++i)
            ReadValue(value.Items()[i], key.Value[i]);
    } else {
        // One number fills all four places, so a scale of 0.7 sets both x and y. A switch becomes
        // 1 or 0.
        key.Value.fill(value.IsBool() ? float(value.AsBool()) : float(value.AsDouble()));
    }
    return key;
}

}  // namespace

std::shared_ptr<const AnimationClip> AnimationClip::Read(std::string_view bytes, const std::string&) {
    return Read(Json::Parse(bytes));
}

std::shared_ptr<const AnimationClip> AnimationClip::Read(const Json& json) {
    auto clip = std::make_shared<AnimationClip>();
    for (const auto& [node, properties] : json["nodes"].Members()) {
        for (const auto& [name, keys] : properties.Members()) {
            const auto found = std::ranges::find(PropertyNames, std::string_view(name));
            if (found == std::end(PropertyNames)) throw std::runtime_error("a clip can't change " + name);
            Track track{node, Property(found - std::begin(PropertyNames)), {}};
            for (const Json& key : keys.Items())
                track.Keys.push_back(ReadKey(track.Changes, key));
            // Track::At returns the first key without a check, so a track without keys must not
            // get into the clip.
            if (track.Keys.empty()) continue;
            // Stable, so of two keys with the same time the one written later stays later and wins
            // from that time on.
            std::ranges::stable_sort(track.Keys, {}, &Key::Time);
            clip->Length = std::max(clip->Length, track.Keys.back().Time);
            clip->Tracks.push_back(std::move(track));
        }
    }
    for (const Json& event : json["events"].Items()) {
        const Json::Array& parts = event.Items();
        if (parts.size() != 2) throw std::runtime_error("an event needs a time and a name");
        clip->Events.push_back({float(parts[0].AsDouble()), parts[1].AsString()});
        clip->Length = std::max(clip->Length, clip->Events.back().Time);
    }
    std::ranges::stable_sort(clip->Events, {}, &Event::Time);
    // A given "length" replaces the one gathered from keys and events, even if it is shorter.
    clip->Length = float(json["length"].AsDouble(clip->Length));
    clip->Loops = json["loop"].AsBool();
    return clip;
}

AnimationClip::Key AnimationClip::Track::At(float time) const {
    // The first key later than the given time. Before the first key its value already holds, and
    // after the last key that one's value remains.
    const auto next = std::ranges::upper_bound(Keys, time, {}, &Key::Time);
    if (next == Keys.begin()) return Keys.front();
    const Key& last = next[-1];
    if (next == Keys.end() || Changes == Property::Active || Changes == Property::Sprite) return last;
    // The ease belongs to the key being approached. With alpha keys at 0 and 0.2 seconds, time
    // 0.05 gives 0.25 before easing. The divisor is above 0, since next is later than time and
    // last is not.
    const float progress = Apply(next->Easing, (time - last.Time) / (next->Time - last.Time));
    Key between = last;
    for (size_t i = 0; i < between.Value.size(); ++i)
        between.Value[i] += (next->Value[i] - last.Value[i]) * progress;
    return between;
}

}  // namespace engine
