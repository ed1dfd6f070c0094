#pragma once

#include <memory>

#include "editor/context/ManagersHub.h"
#include "engine/scene/Component.h"

namespace editor {

// Starts the editor with its scene, and ends it with that. The editor's canvases lie below its object.
class ContextInitializer : public Component {
public:
    ManagersHub& Hub() const { return *_hub; }

    void OnStart() override;
    void OnDestroy() override;

private:
    std::unique_ptr<ManagersHub> _hub;
};

}  // namespace editor
