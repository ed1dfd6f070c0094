/*
 * Opens a list of copies of one item node, one for each option, and turns a click on a copy into a
 * choice. The position of a copy in _items is the index of its option, which is how a click finds
 * its value. When another object is selected, or the dropdown is disabled, the copies are
 * destroyed and the list is hidden.
 */
#include "engine/ui/Dropdown.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

namespace engine {

constexpr int ListOrder = 30'000;  // over every canvas of the game

void Dropdown::Bind(Binder& bind) {
    Control::Bind(bind);
    bind("options", _options)("value", _value);
    bind("caption", _caption)("list", _list)("item", _item);
    if (_list) _list->SetActive(false);
    if (_item) _item->SetActive(false);
    if (_caption) _caption->SetText(Caption());
}

void Dropdown::OnEnable() {
    Control::OnEnable();
    Engine::Input().SELECTION_CHANGED.Add(on<&Dropdown::OnSelectionChanged>(this));
}

void Dropdown::OnDisable() {
    Control::OnDisable();
    Engine::Input().SELECTION_CHANGED.Remove(on<&Dropdown::OnSelectionChanged>(this));
    Close();
}

void Dropdown::OnSelectionChanged() {
    if (Engine::Input().Selected() != &Object()) Close();
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    Close();
    _options = std::move(options);
    _value = 0;
    if (_caption) _caption->SetText(Caption());
}

std::string Dropdown::Caption() const {
    // The cast makes a negative value huge, so one comparison rules out both ends.
    return size_t(_value) < _options.size() ? _options[size_t(_value)] : "";
}

void Dropdown::Set(int value, bool tell) {
    // With three options 5 becomes 2; with none the inner max keeps the upper bound at 0, as clamp
    // needs it no lower than the other.
    value = std::clamp(value, 0, std::max(0, int(_options.size()) - 1));
    if (value == _value) return;
    _value = value;
    if (_caption) _caption->SetText(Caption());
    if (tell) VALUE_CHANGED.Invoke(value);
}

void Dropdown::Open() {
    if (_open || !_list || !_item) return;
    _open = true;
    // Added at the first opening and kept for later ones.
    if (!_list->Get<Canvas>()) {
        Canvas& canvas = _list->Add<Canvas>();
        canvas.SetOwnOrder(true);
        canvas.SetOrder(ListOrder);
    }
    for (size_t i = 0; i < _options.size(); ++i) {
        SceneObject& item = Template::Copy(*_item, _item->Parent());
        if (Label* label = item.GetInChildren<Label>(true)) label->SetText(_options[i]);
        if (SceneObject* mark = item.FindChild("mark")) mark->SetActive(int(i) == _value);
        item.SetActive(true);
        _items.emplace_back(&item);
    }
    _list->SetActive(true);
}

void Dropdown::Close() {
    if (!_open) return;
    _open = false;
    for (const Ref<SceneObject>& item : std::exchange(_items, {})) {
        if (item) item->Destroy();
    }
    if (_list) _list->SetActive(false);
}

// Clicks on the items come here too, as they have no use for them.
void Dropdown::OnPointerClick(PointerEvent& event) {
    if (!IsInteractable()) return;
    if (!_open) return Open();
    const auto item = std::ranges::find_if(_items, [&](const Ref<SceneObject>& candidate) {
        return candidate && event.Over && event.Over->IsChildOf(*candidate);
    });
    // Taken before Close empties _items, after which the iterator is no longer valid. A click on
    // the dropdown itself matches no copy and only closes the list.
    const auto index = int(item - _items.begin());
    const bool chosen = item != _items.end();
    Close();
    if (chosen) SetValue(index);
}

}  // namespace engine
