#pragma once

#include "location/objects/MapObjectBase.h"

namespace game {

// A building or decoration that makes room in the second view of the location (see LocationHideModeHandler):
// there it shows "State_HideMode" in place of its own look. One without such a look has no node
// "_skinHideModeNode" in its template.
class MapObjectHideModeBase : public MapObjectBase {
public:
    void SetShowMode(bool defaultView) override;
    bool CanBeHided() const { return bool(_skinHideModeNode); }
    Vec3 GetTooltipPosition() const override;

    void Bind(Binder& bind) override;

protected:
    void Initialization() const override;
    void UpdateFogShowMode(bool visible) override;
    void UpdateLeftRightContentFlip() override;
    void DeleteUnusedSkin(int state) override;

private:
    Ref<SceneObject> _skinHideModeNode;
    Ref<SceneObject> _hideModeTooltipPivot;  // for tooltips in that view
    bool _isHidedByFog = false;
    bool _isHideModeInstantiated = false;
};

// An object that keeps all looks it ever had, as roads do when they are turned round and round.
class MapObjectDontDestroyStateBase : public MapObjectBase {
protected:
    void DeleteUnusedSkin(int) override {}
};

}  // namespace game
