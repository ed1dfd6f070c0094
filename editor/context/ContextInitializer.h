#pragma once

#include <memory>

#include "editor/context/ManagersHub.h"
#include "engine/scene/Component.h"

namespace editor {

// Starts the editor with its scene, whose canvases lie below, and ends it with that.
class ContextInitializer : public Component {
public:
    ManagersHub& Hub() const { return *_hub; }

    void OnStart() override;
    void OnDestroy() override;

private:
    std::unique_ptr<ManagersHub> _hub;
};

}  // namespace editor
