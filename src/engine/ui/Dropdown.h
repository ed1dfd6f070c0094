#pragma once

#include <string>
#include <vector>

#include "engine/ui/Control.h"

namespace engine {

class Label;

// A choice from a list that opens at a click. "caption" names the label with the present choice, "list" the
// node that opens, "item" the node in it that is copied for every option. An item shows its option in the
// first label below it, and a node "mark", if it has one, while it is the present choice.
class Dropdown : public Control {
public:
    Dropdown() : Control(1) {}

    const std::vector<std::string>& Options() const { return _options; }
    // Also chooses the first of them.
    void SetOptions(std::vector<std::string> options);

    int Value() const { return _value; }  // the index of the option
    void SetValue(int value) { Set(value, true); }
    void SetValueSilently(int value) { Set(value, false); }
    std::string Caption() const;

    Event<int> VALUE_CHANGED;

    bool IsOpen() const { return _open; }
    void Open();
    void Close();

    // "options", "value", "caption", "list", "item"
    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void OnSelectionChanged();
    void Set(int value, bool tell);

    std::vector<std::string> _options;
    int _value = 0;
    bool _open = false;
    Ref<Label> _caption;
    Ref<SceneObject> _list, _item;
    std::vector<Ref<SceneObject>> _items;  // while it is open
};

}  // namespace engine
