#pragma once

#include "editor/context/ContextItem.h"

namespace editor {

// The keys that work everywhere. While a text is being typed they belong to it.
class HotKeysManager : public Manager {
public:
    Event<> Escape;
    Event<> Duplicate;  // Control and D

protected:
    void OnInitialize() override;

private:
    void OnUpdate();
};

}  // namespace editor
