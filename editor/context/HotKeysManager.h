#pragma once

#include "editor/context/ContextItem.h"
#include "engine/input/RawInput.h"

namespace editor {

// The keys that work everywhere. While a text is being typed they belong to it.
class HotKeysManager : public Manager {
public:
    Event<> Escape;
    Event<> Duplicate;  // Control and D

    // True even when the key and Control were both let go again within the frame.
    static bool WentDownWithControl(Key key);

protected:
    void OnInitialize() override;

private:
    void OnUpdate();
};

}  // namespace editor
