/*
 * Checks the keyboard once a frame, on the engine bridge's Update, and raises events for the
 * editor's shortcuts.
 */
#include "editor/context/HotKeysManager.h"

#include <algorithm>

#include "editor/context/EngineBridgeManager.h"
#include "editor/context/ManagersHub.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"

namespace editor {
namespace {

// Whether the keys belong to what is selected: to a text that is being typed, or to an open list.
bool HasKeys(const SceneObject* selected) {
    if (!selected) return false;
    const auto* field = selected->Get<InputField>();
    const auto* list = selected->Get<Dropdown>();
    // Being selected is not enough: a field without focus or a closed list leaves the shortcuts
    // working.
    return (field && field->IsFocused()) || (list && list->IsOpen());
}

}  // namespace

bool HotKeysManager::WentDownWithControl(Key key) {
    const Input& input = Engine::Input();
    // Control is read from the stroke itself, not from its state now.
    return input.WentDown(key) && std::ranges::any_of(input.Strokes(), [&](const Stroke& stroke) {
               return stroke.Pressed == key && stroke.Control;
           });
}

void HotKeysManager::OnInitialize() {
    Subscribe(Hub().EngineBridge().Update, on<&HotKeysManager::OnUpdate>(this));
}

void HotKeysManager::OnUpdate() {
    Input& input = Engine::Input();
    const bool isTyping = HasKeys(input.Selected());
    // Escape first leaves the text or list. As isTyping was taken before that, Duplicate stays
    // blocked for this frame too.
    if (input.WentDown(Key::Escape)) isTyping ? input.Select(nullptr) : Escape.Invoke();
    if (!isTyping && WentDownWithControl(Key::D)) Duplicate.Invoke();
}

}  // namespace editor
