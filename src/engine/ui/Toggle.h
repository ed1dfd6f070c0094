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

    ToggleGroup* Group() const;  // the one above it, or null

    void Bind(Binder& bind) override;  // "on", "mark", "offMark"
    void OnPointerClick(PointerEvent& event) override;

private:
    friend class ToggleGroup;

    void Set(bool on, bool tell);
    void ShowMarks();

    bool _on = false;
    Ref<SceneObject> _mark, _offMark;
};

// Of the toggles below its object only one is on at a time. A click on that one leaves it on.
class ToggleGroup : public Component {
public:
    Toggle* Current() const;  // the one that is on, or null

private:
    friend class Toggle;

    std::vector<Toggle*> Members() const;
};

}  // namespace engine
