#pragma once

#include <map>
#include <memory>
#include <vector>

#include "editor/ui/Mediator.h"
#include "editor/ui/UIMapper.h"

namespace editor {

using HudMapper = UIMapper<EditorHudName, BaseHudMediator, HudView>;

// Makes the panels from their templates, each once.
class HudProvider : public ManagersInjector {
public:
    HudProvider();

    BaseHudMediator* TryGet(EditorHudName name);  // null: there is none

private:
    HudMapper _map;
    std::map<EditorHudName, std::unique_ptr<BaseHudMediator>> _cache;
};

// Shows the panels that go with the editor's state, while no window is open.
class HudManager : public Manager {
protected:
    void OnInitialize() override;

private:
    void Show(EditorState state);
    void ShowCurrent();
    void Hide();
    void OnOpened(EditorWindowName) { Hide(); }

    HudProvider _provider;
    std::vector<BaseHudMediator*> _actives;
};

}  // namespace editor
