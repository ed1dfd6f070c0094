#pragma once

#include "editor/ui/Mediator.h"

namespace editor {

class SelectZoneTriggerWindowView : public WindowView {};

// Asks for a click on a thing on the map, which stays free for that. Only its button closes it.
class SelectZoneTriggerWindowMediator : public WindowMediator<SelectZoneTriggerWindowView> {
protected:
    void OnEscapeClick() override {}
};

}  // namespace editor
