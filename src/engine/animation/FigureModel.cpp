/*
 * Builds a FigureModel from JSON and samples its tracks during playback. Read starts from a copy
 * of the base, if one is named, and then takes the sections in a fixed order, because parts refer
 * to bones, skins to parts and the wardrobe, and clips to bones and parts. References are resolved
 * by Find, which throws on an unknown name, and stored as indices; Get adds an item or reopens the
 * one of that name. Keys are sorted and given slopes while reading, which Track::At relies on when
 * it interpolates.
 */
#include "engine/animation/FigureModel.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/base/Json.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Binder.h"

namespace engine {
namespace {

using Model = FigureModel;

// Must keep the order of Channel, since a name's position here is cast to the enum.
constexpr std::array<std::string_view, Model::ChannelCount> ChannelNames = {"x",   "y",    "z",    "turn",
                                                                            "nod", "lean", "wide", "tall"};

template <class Items>
int Find(const Items& items, std::string_view name) {
    const auto found =
        std::ranges::find(items, name, [](const auto& item) { return std::string_view(item.Name); });
    if (found == items.end()) throw std::runtime_error("a figure has no \"" + std::string(name) + "\"");
    return int(found - items.begin());
}

// The item of that name, made when there is none.
template <class Items>
auto& Get(Items& items, std::string_view name) {
    // An existing item keeps its place, so indices already stored still point to it. The reference
    // returned holds only until the list grows again.
    const auto found =
        std::ranges::find(items, name, [](const auto& item) { return std::string_view(item.Name); });
    if (found != items.end()) return *found;
    items.emplace_back().Name = name;
    return items.back();
}

int FindFacing(const std::string& name) {
    const auto found = std::ranges::find(Model::Facings, name);
    if (found == Model::Facings.end()) throw std::runtime_error("nothing is drawn for " + name);
    return int(found - Model::Facings.begin());
}

// The parent is looked up before the bone is made, so a new bone stands after its parent, as
// Figure::Draw needs. Without "on" it hangs on the figure's root.
void ReadBone(const Json& json, Model& model, const std::string& name) {
    const int parent = json.Find("on") ? Find(model.Bones, json["on"].AsString()) : -1;
    Model::Bone& bone = Get(model.Bones, name);
    bone.Parent = parent;
    ReadValue(json["at"], bone.At);
}

void ReadPart(const Json& json, Model& model) {
    const std::string& name = json["name"].AsString();
    const Json* bone = json.Find("on");
    Model::Part& part = Get(model.Parts, name);
    // Without "on", the part hangs on the bone that shares its name.
    part.Bone = Find(model.Bones, bone ? bone->AsString() : name);
    part.Front = float(json["front"].AsDouble());
    part.Foreshortened = json["foreshortened"].AsBool();
    if (!json.Find("to")) return;
    part.To = Find(model.Bones, json["to"].AsString());
    part.Length = float(json["length"].AsDouble());
    ReadValue(json["bend"], part.Bend);
}

Model::Look ReadLook(std::string_view name, const std::string& key) {
    Model::Look look{std::string(name), {}};
    // Tells a look that is meant to show nothing from one whose pictures weren't found; ReadSkin
    // fills gaps only in the latter.
    look.IsEmpty = key.empty();
    if (key.empty()) return look;
    const size_t star = key.find('*');
    if (star == key.npos) {
        std::shared_ptr<const Sprite> sprite;
        ReadValue(Json(key), sprite);
        // Without a star there is one picture for all directions.
        look.Pictures.fill(sprite);

        return look;
    }
    bool isSeen = false;
    for (size_t i = 0; i < Model::Facings.size(); ++i) {
        // "Head_*" is tried as "Head_Down", "Head_DownRight" and so on. Single directions may be
        // missing; the warning below comes only when none is found.
        look.Pictures[i] =
            Engine::Assets().Resource<Sprite>(std::string(key).replace(star, 1, Model::Facings[i]));
        isSeen |= look.Pictures[i] != nullptr;
    }
    if (!isSeen) WarnOfMissing(key);
    return look;
}

void ReadWardrobe(const Json& json, Model& model) {
    for (const auto& [name, value] : json.Members()) {
        const int part = Find(model.Parts, name);
        // A plain string becomes the look with the empty name, an object one entry for each look.
        // Any "#" stays in the picture's name until a skin says which folder it wears.
        if (value.IsString()) model.Wardrobe.push_back({part, "", value.AsString()});
        for (const auto& [look, picture] : value.Members())
            model.Wardrobe.push_back({part, look, picture.AsString()});
    }
}

// Builds the skin in layers: the looks of "like", then the wardrobe in the folder of "wears", then
// the parts named directly. The skin in "like" must have been read already or come from the base.
void ReadSkin(const Json& json, Model& model, const std::string& name) {
    std::vector<std::vector<Model::Look>> looks;
    if (const Json* like = json.Find("like")) {
        looks = model.Skins[size_t(Find(model.Skins, like->AsString()))].Looks;
    }
    looks.resize(model.Parts.size());
    if (const Json* folder = json.Find("wears")) {
        for (const auto& [part, look, picture] : model.Wardrobe) {
            std::string key = picture;
            // With "wears" set to "Baker", "#/Head_*" becomes "Baker/Head_*", which ReadLook then
            // spreads over the directions.
            if (const size_t place = key.find('#'); place != key.npos)
                key.replace(place, 1, folder->AsString());
            looks[size_t(part)].push_back(ReadLook(look, key));
        }
    }
    for (const auto& [part, value] : json.Members()) {
        if (part == "like" || part == "wears") continue;
        std::vector<Model::Look>& target = looks[size_t(Find(model.Parts, part))];
        // Naming a part replaces all its looks so far, not just those with the same name.
        target.clear();
        if (value.IsString()) target.push_back(ReadLook("", value.AsString()));
        for (const auto& [look, key] : value.Members())
            target.push_back(ReadLook(look, key.AsString()));
    }
    // A look without a picture for some direction takes that of the usual look: from behind, a laughing head
    // is like any other.
    for (std::vector<Model::Look>& ofPart : looks) {
        for (Model::Look& look : ofPart) {
            // The first look is the usual one, so its own gaps remain, and the part isn't seen
            // from there.
            for (size_t i = 0; i < look.Pictures.size(); ++i)
                if (!look.IsEmpty && !look.Pictures[i]) look.Pictures[i] = ofPart.front().Pictures[i];
        }
    }
    Get(model.Skins, name).Looks = std::move(looks);
}

// Slopes that lead smoothly through the keys without going beyond any of them.
void Smooth(std::vector<Model::Key>& keys) {
    // Needs at least one key, or the subtraction wraps around; the keys must be sorted by time.
    const size_t last = keys.size() - 1;
    // Equal first and last values are taken for a cycle. Both ends then get the same slope, from
    // the last and the first stretch, so that a loop passes its seam without a kink.
    const bool isRound = last > 0 && keys[0].Value == keys[last].Value;
    const auto rise = [&](size_t i) {
        const float time = keys[i + 1].Time - keys[i].Time;
        // Two keys at the same time make a jump, which has no slope to divide out.
        return time > 0 ? (keys[i + 1].Value - keys[i].Value) / time : 0;
    };
    for (size_t i = 0; i <= last; ++i) {
        if ((i == 0 || i == last) && !isRound) continue;
        const float before = rise(i == 0 ? last - 1 : i - 1), after = rise(i == last ? 0 : i);
        // The harmonic mean stays near the flatter side: rises of 1 and 3 give 1.5. Where the
        // direction reverses or a side is level, the slope stays 0, which keeps the curve from
        // overshooting a peak.
        if (before * after > 0) keys[i].Slope = 2 * before * after / (before + after);
    }
}

void ReadBoneTracks(const Json& json, Model::Clip& clip, int bone) {
    for (const auto& [name, keys] : json.Members()) {
        const auto channel = std::ranges::find(ChannelNames, std::string_view(name));
        if (channel == ChannelNames.end()) {
            // An unknown channel is reported and skipped, whereas a malformed key below throws and
            // ends the reading.
            Console::Error("Figure: a bone can't change its " + name);
            continue;
        }
        Model::Track track{bone, Model::Channel(channel - ChannelNames.begin()), {}};
        // A bare number is a single key at 0, which At returns for any time.
        if (keys.IsNumber()) track.Keys.push_back({0, float(keys.AsDouble())});
        for (const Json& item : keys.Items()) {
            const Json::Array& parts = item.Items();
            if (parts.size() < 2) throw std::runtime_error("a key needs a time and a value");
            Model::Key& key = track.Keys.emplace_back();
            key.Time = float(parts[0].AsDouble());
            key.Value = float(parts[1].AsDouble());
            if (parts.size() > 2) key.Easing = FindEase(parts[2].AsString());
        }
        if (track.Keys.empty()) continue;
        // Stable, so that of two keys at the same time the one written later takes effect from
        // that moment. Smooth needs this order too.
        std::ranges::stable_sort(track.Keys, {}, &Model::Key::Time);
        Smooth(track.Keys);
        clip.Length = std::max(clip.Length, track.Keys.back().Time);
        clip.Tracks.push_back(std::move(track));
    }
}

// Gives a bone the tracks of another one, mirrored and some time later: the other leg of a walk, say.
void ReadMirrored(const Json& json, Model::Clip& clip, int source, int bone) {
    const float delay = float(json["after"].AsDouble());
    // Fixed beforehand, because the loop appends to the list it walks through. The source's tracks
    // must already be in the clip, so the source has to be listed first or come from "like".
    const size_t count = clip.Tracks.size();
    for (size_t i = 0; i < count; ++i) {
        if (clip.Tracks[i].Bone != source) continue;
        Model::Track track = clip.Tracks[i];
        track.Bone = bone;
        // Added, not set: a source that is itself delayed passes its delay on.
        track.Delay += delay;
        // Only these channels change sign in a mirror image; height, depth, nod and scale are the
        // same on both sides. Slopes turn with the values, or the curve would swing the wrong way
        // between keys.
        if (track.Changes == Model::X || track.Changes == Model::Turn || track.Changes == Model::Lean) {
            for (Model::Key& key : track.Keys) {
                key.Value = -key.Value;
                key.Slope = -key.Slope;
            }
        }
        clip.Tracks.push_back(std::move(track));
    }
}

void ReadClip(const Json& json, Model& model, const std::string& name) {
    Model::Clip clip;
    if (const Json* like = json.Find("like")) {
        // A copy, so the clip it resembles stays as it is.
        clip = model.Clips[size_t(Find(model.Clips, like->AsString()))];
    }
    clip.Name = name;
    for (const auto& [bone, changes] : json["bones"].Members()) {
        const int index = Find(model.Bones, bone);
        // Listing a bone drops all its inherited tracks, including channels that aren't mentioned
        // anew.
        std::erase_if(clip.Tracks, [&](const Model::Track& track) { return track.Bone == index; });
        if (const Json* source = changes.Find("as")) {
            ReadMirrored(changes, clip, Find(model.Bones, source->AsString()), index);
        } else {
            ReadBoneTracks(changes, clip, index);
        }
    }
    for (const auto& [part, keys] : json["looks"].Members()) {
        Model::LookTrack track{Find(model.Parts, part), {}};
        if (keys.IsString()) track.Keys.emplace_back(0.f, keys.AsString());
        for (const Json& key : keys.Items()) {
            if (key.Items().size() != 2) throw std::runtime_error("a look needs a time and a name");
            track.Keys.emplace_back(float(key.Items()[0].AsDouble()), key.Items()[1].AsString());
        }
        // As with bones, a part that is listed loses its inherited keys. Look keys don't lengthen
        // the clip, while events do.
        std::erase_if(clip.Looks, [&](const Model::LookTrack& old) { return old.Part == track.Part; });
        clip.Looks.push_back(std::move(track));
    }
    for (const Json& event : json["events"].Items()) {
        if (event.Items().size() != 2) throw std::runtime_error("an event needs a time and a name");
        clip.Events.push_back({float(event.Items()[0].AsDouble()), event.Items()[1].AsString()});
        clip.Length = std::max(clip.Length, clip.Events.back().Time);
    }
    // Figure::Advance steps through the events by index and stops at the first later one, so they
    // must be in order. Events from "like" are kept and mixed in.
    std::ranges::stable_sort(clip.Events, {}, &Model::Event::Time);
    // Comes last so that a stated length overrides the one gathered so far: keys up to 0.8 and an
    // event at 1 would give 1.
    clip.Length = float(json["length"].AsDouble(clip.Length));
    Get(model.Clips, name) = std::move(clip);
}

}  // namespace

std::shared_ptr<const FigureModel> FigureModel::Read(std::string_view bytes, const std::string&) {
    const Json json = Json::Parse(bytes);
    auto model = std::make_shared<FigureModel>();
    if (const Json* base = json.Find("base")) {
        // The base is copied whole and the copy changed, so other figures built on it aren't
        // affected.
        const auto origin = Engine::Assets().Resource<FigureModel>(base->AsString());
        if (!origin) throw std::runtime_error("there is no base " + base->AsString());
        *model = *origin;
    }
    if (json.Find("area")) ReadValue(json["area"], model->Area);
    if (const Json* facing = json.Find("facing")) model->Facing = FindFacing(facing->AsString());
    for (const auto& [name, bone] : json["bones"].Members())
        ReadBone(bone, *model, name);
    for (const Json& part : json["parts"].Items())
        ReadPart(part, *model);
    ReadWardrobe(json["wardrobe"], *model);
    // Skins from the base know only its parts. They need an entry, if an empty one, for each part
    // added here, because Figure::Draw indexes them by part.
    for (Skin& skin : model->Skins)
        skin.Looks.resize(model->Parts.size());
    for (const auto& [name, skin] : json["skins"].Members())
        ReadSkin(skin, *model, name);
    for (const auto& [name, clip] : json["animations"].Members())
        ReadClip(clip, *model, name);
    for (const auto& [facing, bones] : json["stances"].Members()) {
        // Only a vessel for ReadBoneTracks: its tracks are kept and replace the whole stance of
        // that direction, while its length is dropped.
        Clip stance;
        for (const auto& [bone, changes] : bones.Members())
            ReadBoneTracks(changes, stance, Find(model->Bones, bone));
        model->Stances[size_t(FindFacing(facing))] = std::move(stance.Tracks);
    }
    return model;
}

// The pointer leads into Clips and is valid only as long as the model lives and that list is
// unchanged.
const FigureModel::Clip* FigureModel::FindClip(std::string_view name) const {
    const auto found =
        std::ranges::find(Clips, name, [](const Clip& clip) { return std::string_view(clip.Name); });
    return found != Clips.end() ? &*found : nullptr;
}

float FigureModel::Track::At(float time, float length) const {
    if (Delay != 0 && length > 0) {
        // Wraps the delayed time into the clip: at 0.2 with a delay of 0.5 and a length of 1, -0.3
        // becomes 0.7. Stances pass a length of 0, which leaves the delay out.
        time = std::fmod(time - Delay, length);
        if (time < 0) time += length;
    }
    // Finds the first key later than `time`, so a.Time <= time < b.Time below and the span can't
    // be 0, even with keys at the same time. Outside the keys, the nearest one holds.
    const auto next = std::ranges::upper_bound(Keys, time, {}, &Key::Time);
    if (next == Keys.begin()) return Keys.front().Value;
    const Key& a = next[-1];
    if (next == Keys.end()) return a.Value;
    const Key& b = *next;
    const float span = b.Time - a.Time, t = (time - a.Time) / span;
    // The easing belongs to the key being approached, and the slopes then play no part.
    if (b.Easing) return Lerp(a.Value, b.Value, Apply(*b.Easing, t));
    const float t2 = t * t, t3 = t2 * t;
    // A cubic Hermite curve; slopes are per second while t runs from 0 to 1, hence the factor
    // span. From 0 to 10 with level slopes, t = 0.25 gives about 1.56.
    return a.Value * (2 * t3 - 3 * t2 + 1) + b.Value * (3 * t2 - 2 * t3) +
           span * (a.Slope * (t3 - 2 * t2 + t) + b.Slope * (t3 - t2));
}

}  // namespace engine
