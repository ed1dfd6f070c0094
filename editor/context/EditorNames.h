#pragma once

#include "core/records/Enum.h"

namespace editor {

using namespace game;

enum class EditorState {
    Initialize,
    Load,
    Navigate,
    Spawn,
    Edit,
    Lock,  // something is being edited
    Zones
};

// Windows and panels are called as their templates are.
enum class EditorWindowName {
    None,
    LoadLocation,
    Settings,
    EditMapObject,
    Confirmation,
    SelectZoneTrigger,
    LocationInfo
};
enum class EditorHudName { Warehouse, Settings, Tools, Zones };

enum class UILayer { HUD, Windows };

}  // namespace editor
