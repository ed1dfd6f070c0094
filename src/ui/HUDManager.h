#pragma once

#include <memory>
#include <vector>

#include "core/managers/BaseManager.h"
#include "ui/hud/HUDItem.h"

namespace engine {
class SceneObject;
}

namespace game {

class BaseHUDMediator;
class HUDBehavioursHandler;
class HUDItemController;
struct HUDItemConfig;

// The counters and buttons around the map, and when each of them shows. They themselves are in
// windows/hud/, for they open windows.
class HUDManager : public BaseManager {
public:
    HUDManager();
    ~HUDManager() override;

    HUDBehavioursHandler& Behaviours() const { return *_behaviours; }
    // Null until the first location has loaded that the item belongs to.
    BaseHUDMediator* Item(HUDItem item) const;

    void InitializeHandlers() override;
    void Initialize() override;
    void OnDispose() override;

private:
    friend class HUDItemController;

    // Makes the item and puts it into its panel. Null, and an error in the log, when it has no good template.
    BaseHUDMediator* LoadItem(const HUDItemConfig& config);

    HUDBehavioursHandler* _behaviours = nullptr;
    Ref<SceneObject> _container;
    std::vector<std::unique_ptr<HUDItemController>> _items;
};

}  // namespace game
