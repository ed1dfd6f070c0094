#pragma once

#include "editor/context/ContextItem.h"
#include "engine/scene/Component.h"

namespace editor {

class EngineBridgeView : public Component {
public:
    void OnUpdate() override { Updated.Invoke(); }

    Event<> Updated;
};

// Tells the other managers of every frame, since they are no components.
class EngineBridgeManager : public Manager {
public:
    Event<> Update;

protected:
    void OnInitialize() override;

private:
    void OnUpdate() { Update.Invoke(); }
};

}  // namespace editor
