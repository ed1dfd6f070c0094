#pragma once

#include <memory>
#include <string>
#include <vector>

#include "editor/context/ContextItem.h"

namespace editor {

// Something that can be placed, as the content has it.
struct PlaceableAsset {
    std::string Name;      // its type
    std::string Category;  // its kind: "Decor", "Building"
    std::vector<int> States;
};

// The editor's way to the content that there is.
class PlatformBridge {
public:
    virtual ~PlatformBridge() = default;

    virtual std::vector<PlaceableAsset> FindAssets() = 0;
    // Whether some of that type stand on the location, as it was saved last.
    virtual bool IsUsedOn(const std::string& location, const std::string& type) = 0;
    // After a layout was written: reads it anew.
    virtual void Refresh() = 0;
};

class PlatformsBridgeManager : public Manager {
public:
    PlatformsBridgeManager();

    PlatformBridge& Platform() const { return *_platform; }

private:
    std::unique_ptr<PlatformBridge> _platform;
};

}  // namespace editor
