#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationClip.h"
#include "engine/base/Event.h"

namespace engine {

class SceneObject;
class Tinted;

using AnimationClips = std::vector<std::pair<std::string, std::shared_ptr<const AnimationClip>>>;
void ReadValue(const Json& json, AnimationClips& clips);

// Plays clips by their names; windows have "Appear" and "Disappear". In a template:
//
//     "Animator": {"clips": {"Appear": "Animations/Appear", "Idle": {"nodes": ...}}, "autoplay": "Idle"}
//
// A clip is given in place or by the key of a resource, which all its users share. Nothing plays while the
// animator is switched off; when it is switched on, it plays the "autoplay" clip, if there is one.
class Animator : public Component, public Animated {
public:
    bool HasClip(std::string_view name) const { return FindClip(name) != nullptr; }
    // In seconds at normal speed; 0 without such a clip.
    float Length(std::string_view name) const;
    // The length of the first clip.
    float Length() const { return _clips.empty() ? 0 : _clips.front().second->Length; }
    // Sets the clip of that name, in place of any before. What is playing goes on.
    void SetClip(std::string_view name, std::shared_ptr<const AnimationClip> clip);
    const std::shared_ptr<const AnimationClip>& GetClip(std::string_view name) const;

    // Plays the clip from its beginning, in place of what is playing. False, and nothing changes, when there
    // is no such clip or the animator is off.
    bool Play(std::string_view name);
    // Plays the clip after the present one and those that wait already, or at once if nothing plays. A loop
    // ends with its pass.
    void PlayNext(std::string_view name);
    // As PlayNext, but drops what was to come next. If this clip is playing already, it just goes on.
    void GoOnWith(std::string_view name);
    // Stops playing. Everything stays as it looks at this moment.
    void Stop();
    // Stops, and shows what the clip (or else the one that was played last, or the first) begins with.
    void Rewind(std::string_view name = {});

    bool IsPlaying() const { return _clip != nullptr; }
    bool IsPlaying(std::string_view name) const { return _clip && _name == name; }

    float Speed = 1;

    engine::Event<const std::string&> EVENT;  // an event of the clip was reached
    engine::Event<const std::string&> ENDED;  // the clip of that name was played to its end

    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override { Stop(); }

protected:
    bool Advance(float seconds) override;

private:
    struct Node {
        Ref<SceneObject> Object;
        Ref<Component> Owner;  // of the tint
        Tinted* Tint = nullptr;
    };

    const std::shared_ptr<const AnimationClip>* FindClip(std::string_view name) const;
    void Prepare(std::string_view name, std::shared_ptr<const AnimationClip> clip);
    void Show(float time);
    // Raises the events up to that time; false when a listener made the animator do something else.
    bool RaiseEvents(float until);

    AnimationClips _clips;
    std::string _autoplay;

    std::shared_ptr<const AnimationClip> _clip;  // null while nothing plays
    std::string _name;                           // of the clip that was played last
    std::vector<Node> _nodes;                    // of the clip's tracks
    std::vector<std::string> _next;
    float _time = 0;
    size_t _nextEvent = 0;
    int _plays = 0;  // how often something was started or stopped
};

}  // namespace engine
