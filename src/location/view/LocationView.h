#pragma once

#include <memory>

#include "core/Game.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
struct Tile;
class TileMap;
}  // namespace engine

namespace game {

// The root of a location's template, "QV_<location>": its ground, and the layers that the game works with.
class LocationView : public Component {
public:
    SceneObject& IsoWorld() const;      // what stands on the ground is below
    SceneObject& Ground() const;        // takes the touches that meet nothing else
    TileMap& TileMapPath() const;       // where one can build and walk
    TileMap& TileMapIndicator() const;  // marks under an object that is placed
    TileMap& FogHintTilemap() const;    // ways through the fog
    const std::shared_ptr<const Tile>& PathTile() const { return _pathTile; }
    const std::shared_ptr<const Tile>& BuildIndicatorTile() const { return _buildIndicatorTile; }

    Rect CameraBounds() const { return _cameraBounds; }  // what the camera may show of the world
    // The size that the camera begins with, in per cent of its usual one.
    float DefaultCameraSizePercent() const { return _defaultCameraSizePercent; }

    void Bind(Binder& bind) override;
    // Whether the template has all of this.
    bool IsComplete() const;

private:
    Ref<SceneObject> _isoWorld;
    Ref<TileMap> _tileMapPath;
    Ref<TileMap> _tileMapIndicator;
    Ref<TileMap> _fogHintTilemap;
    std::shared_ptr<const Tile> _pathTile;
    std::shared_ptr<const Tile> _buildIndicatorTile;
    Rect _cameraBounds;
    float _defaultCameraSizePercent = 100;
};

}  // namespace game
