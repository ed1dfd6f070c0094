/*
 * Keeps the editor in one state at a time and tells listeners through Change. A load makes a new
 * state object, hands it a callback that raises Change, and executes it; Change therefore follows
 * the state's completion. The first state is loaded during initialisation.
 */
#include "editor/context/EditorStateManager.h"

#include "core/records/Define.h"
#include "editor/context/ManagersHub.h"
#include "editor/windows/WindowsManager.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"

namespace editor {
namespace {

const Records<EditorState, EditorWindowName, EditorHudName, UILayer> records;

template <EditorState Value>
class StateOf : public State {
public:
    EditorState Name() const override { return Value; }
};

// The editor begins with the choice of a location.
class InitializeState : public StateOf<EditorState::Initialize> {
protected:
    // Load makes itself current before the window opens. This state completes after both.
    bool OnExecute() override {
        Hub().State().Load(EditorState::Load);
        Hub().Window().Open(EditorWindowName::LoadLocation);
        return true;
    }
};

template <class T>
std::shared_ptr<editor::State> Make() {
    return std::make_shared<T>();
}

}  // namespace

void State::Initialize(ManagersHub& hub, std::function<void()> completed) {
    Inject(hub);
    _load = std::move(completed);
}

void State::Dispose() {
    // A state that completes after this no longer raises Change.
    _load = nullptr;
    OnDispose();
}

void EditorStateManager::OnInitialize() {
    using enum EditorState;
    // Holds functions, not states, so each load starts with a fresh object. All but the first
    // state add just their name and complete at once.
    _statesMap = {
        {Initialize, Make<InitializeState>}, {Load, Make<StateOf<Load>>}, {Navigate, Make<StateOf<Navigate>>},
        {Spawn, Make<StateOf<Spawn>>},       {Edit, Make<StateOf<Edit>>}, {Lock, Make<StateOf<Lock>>},
        {Zones, Make<StateOf<Zones>>},
    };
    LoadState(EditorState::Initialize);
}

void EditorStateManager::OnDispose() {
    if (_current) _current->Dispose();
}

void EditorStateManager::Load(EditorState next) {
    if (next != Current()) LoadState(next);
}

void EditorStateManager::LoadState(EditorState next) {
    const auto state = _statesMap.find(next);
    if (state == _statesMap.end())
        return Console::Error(Format("There is no state {0} in mapper", NameOf(next)));
    // Kept here as well, since the state may load the next one itself.
    const std::shared_ptr<State> current = _current = state->second();
    // Current() is read when the callback runs: the first state, completing after it has loaded
    // Load, reports Load and not Initialize.
    current->Initialize(Hub(), [this] { Change.Invoke(Current()); });
    current->Execute();
}

}  // namespace editor
