#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Control.h"
#include "location/objects/MapObjectBase.h"

namespace game {

class LocationBuildingSkinHandler;
class WindowsManager;

// The button in the window of a building that leads to the building's skins. It is there only for buildings
// that can wear one, and marked while there is a skin that the player has not looked at yet.
class SkinViewComponent : public Component {
public:
    void Init(MapObjectBase& mapObject, const LocationBuildingSkinHandler& skins, WindowsManager& windows);
    void OpenBuildingSkinWindow();

    void Bind(Binder& bind) override;

private:
    Ref<Button> _skinButton;
    Ref<SceneObject> _newSkinNotification;
    Ref<MapObjectBase> _mapObject;
    WindowsManager* _windows = nullptr;
};

}  // namespace game
