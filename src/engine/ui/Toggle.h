#pragma once

#include <vector>

#include "engine/ui/Control.h"

namespace engine {

class ToggleGroup;

// A switch that a click turns over. "mark" names what is shown while it is on, "offMark" what is shown
// while it is off; both may be missing.
class Toggle : public Control {
public:
    Toggle() : Control(0.94f) {}

    bool IsOn() const { return _on; }
    void SetOn(bool on) { Set(on, true); }
    void SetOnSilently(bool on) { Set(on, false); }

    Event<bool> VALUE_CHANGED;
    Event<> CLICK;  // also when the click changes nothing

    // The group above it, unless it is put into another.
    ToggleGroup* Group() const;
    void SetGroup(ToggleGroup* group);

    void Bind(Binder& bind) override;  // "on", "mark", "offMark"
    void OnPointerClick(PointerEvent& event) override;

private:
    friend class ToggleGroup;

    void Set(bool on, bool tell);
    void ShowMarks();

    bool _on = false;
    Ref<SceneObject> _mark, _offMark;
    Ref<ToggleGroup> _group;
};

// Toggles of which one is on at a time: those below its object, and those that were put into it.
class ToggleGroup : public Component {
public:
    // Whether a click may turn off the one that is on.
    bool MayBeOff = false;

    Toggle* Current() const;  // the one that is on, or null

    void Bind(Binder& bind) override;  // "mayBeOff"

private:
    friend class Toggle;

    std::vector<Toggle*> Members() const;

    std::vector<Ref<Toggle>> _added;
};

}  // namespace engine
