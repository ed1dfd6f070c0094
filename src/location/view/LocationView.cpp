/*
 * Ties the fields of a location's template to members by their names and hands out the parts as
 * references.
 */
#include "location/view/LocationView.h"

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/world/TileMap.h"

namespace game {

static const Components<LocationView> components;

void LocationView::Bind(Binder& bind) {
    // The names must match the template's to the letter; the two for the camera have no
    // underscore.
    bind("_isoWorld", _isoWorld)("_tileMapPath", _tileMapPath)("_tileMapIndicator", _tileMapIndicator);
    bind("_fogHintTilemap", _fogHintTilemap);
    bind("_pathTile", _pathTile)("_buildIndicatorTile", _buildIndicatorTile);
    bind("cameraBounds", _cameraBounds)("defaultCameraSizePercent", _defaultCameraSizePercent);
}

SceneObject& LocationView::IsoWorld() const {
    // Like the getters below, this dereferences without a test, so IsComplete must be true first.
    return *_isoWorld;
}
SceneObject& LocationView::Ground() const {
    return _tileMapPath->Object();
}
TileMap& LocationView::TileMapPath() const {
    return *_tileMapPath;
}
TileMap& LocationView::TileMapIndicator() const {
    return *_tileMapIndicator;
}
TileMap& LocationView::FogHintTilemap() const {
    return *_fogHintTilemap;
}

// The tiles aren't part of this, so PathTile and BuildIndicatorTile may still be null.
bool LocationView::IsComplete() const {
    return _isoWorld && _tileMapPath && _tileMapIndicator && _fogHintTilemap;
}

}  // namespace game
