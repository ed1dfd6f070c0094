#pragma once

#include <functional>
#include <map>
#include <memory>

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"

namespace editor {

// What the editor is doing. Most of what depends on it listens to the manager's Change.
class State : public ManagersInjector {
public:
    void Initialize(ManagersHub& hub, std::function<void()> completed);
    void Execute() {
        if (OnExecute()) Complete();
    }
    void Complete() {
        if (_load) _load();
    }
    void Dispose();

    virtual EditorState Name() const = 0;

protected:
    virtual bool OnExecute() { return true; }  // whether the state is complete at once
    virtual void OnDispose() {}

private:
    std::function<void()> _load;
};

class EditorStateManager : public Manager {
public:
    // Nothing happens when it is the current one.
    void Load(EditorState next);
    EditorState Current() const { return _current ? _current->Name() : EditorState::Initialize; }

    Event<EditorState> Change;

protected:
    void OnInitialize() override;
    void OnDispose() override;

private:
    void LoadState(EditorState next);

    std::shared_ptr<State> _current;
    std::map<EditorState, std::shared_ptr<State> (*)()> _statesMap;
};

}  // namespace editor
