/*
 * Swaps an object's own look for a second one when the location leaves its default view. The looks
 * hang under separate nodes, and SetShowMode turns one on and the other off. Fog comes first:
 * while its flag is set SetShowMode does nothing, and UpdateFogShowMode applies the current view
 * once the flag is cleared.
 */
#include "location/objects/MapObjectHideModeBase.h"

#include "content/AddressablesPath.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/view/LocationHideModeHandler.h"

namespace game {

void MapObjectHideModeBase::Bind(Binder& bind) {
    MapObjectBase::Bind(bind);
    bind.Optional("_skinHideModeNode", _skinHideModeNode);
    bind.Optional("_hideModeTooltipPivot", _hideModeTooltipPivot);
}

void MapObjectHideModeBase::Initialization() const {
    MapObjectBase::Initialization();
    if (!CanBeHided()) return;
    if (!_hideModeTooltipPivot) Console::Error(Type() + ": it has no _hideModeTooltipPivot");
    if (!Engine::Assets().Has<Template>(AddressablesPath::StateName(Type(), "State_HideMode")))
        Console::Error("=== MapObjectHideModeBase: please create hide mode state for mapObject " + Type());
}

Vec3 MapObjectHideModeBase::GetTooltipPosition() const {
    const bool isHidden = _hideModeTooltipPivot && !LocationManager().HideMode().IsDefaultMode();
    return isHidden ? _hideModeTooltipPivot->WorldPosition() : MapObjectBase::GetTooltipPosition();
}

void MapObjectHideModeBase::SetShowMode(bool defaultView) {
    if (_isHidedByFog || !CanBeHided()) return;
    if (!defaultView && !_isHideModeInstantiated) {
        // The flag is set before loading, so a missing template is reported here once and not at
        // every change of view.
        _isHideModeInstantiated = true;
        if (const auto look = Template::Load(AddressablesPath::StateName(Type(), "State_HideMode"))) {
            look->Instantiate(_skinHideModeNode.Get());
        } else {
            Console::Error(Type() + " has no template for State_HideMode");
        }
    }
    _skinNode->SetActive(defaultView);
    _skinHideModeNode->SetActive(!defaultView);
    // During an upgrade the transition keeps its own animation.
    if (defaultView && !IsUpgrading()) UpdatePlayAnimation();
}

// An object in fog keeps its look when the location's view changes, and gets the right one when it comes out.
void MapObjectHideModeBase::UpdateFogShowMode(bool visible) {
    _isHidedByFog = !visible;
    SetShowMode(LocationManager().HideMode().IsDefaultMode());
}

void MapObjectHideModeBase::UpdateLeftRightContentFlip() {
    MapObjectBase::UpdateLeftRightContentFlip();
    // The base method has just flipped _skinNode, so copying its scale afterwards keeps both looks
    // facing the same way.
    if (_skinHideModeNode) _skinHideModeNode->SetLocalScale(_skinNode->LocalScale());
}

void MapObjectHideModeBase::DeleteUnusedSkin(int state) {
    MapObjectBase::DeleteUnusedSkin(state);
    // Once no state is left, the second look must go too, or it would stay visible until the
    // object is destroyed.
    if (_skinHideModeNode && !IsAnyMapStateExist()) _skinHideModeNode->SetActive(false);
}

}  // namespace game
