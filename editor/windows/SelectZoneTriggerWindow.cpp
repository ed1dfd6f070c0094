/*
 * Defines the static component list that holds this window's view.
 */
#include "editor/windows/SelectZoneTriggerWindow.h"

#include "engine/scene/Template.h"

namespace editor {

static const Components<SelectZoneTriggerWindowView> components;

}  // namespace editor
