#pragma once

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"
#include "engine/world/TileMap.h"

namespace game {
class LocationView;
}

namespace editor {

// Marks the cells where scenes make characters stand or walk to, so that nothing is put there by mistake; and
// the grid below everything.
class LocationCharactersScenariosPoints : public ManagersInjector {
public:
    explicit LocationCharactersScenariosPoints(ManagersHub& hub) { Inject(hub); }

    void Initialize(LocationView& view, const std::string& location);

private:
    void OnStateChange(EditorState state);

    Ref<TileMap> _pointsMap;
    Subscriptions _subscriptions;
};

}  // namespace editor
