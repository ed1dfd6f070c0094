#pragma once

#include <vector>

#include "engine/tween/Tweens.h"
#include "location/objects/MapObjectBase.h"

namespace game {

struct Scenario;

// Somebody who crosses the map from end to end for ever, over houses, water and clouds alike, so the figure
// should fly. It stays away during story scenes.
//
// Its IsoObject has the offset of a walker.
class MapObjectPasserby : public MapObjectBase {
public:
    Vec3 Position() const override { return _start; }  // where the location has put it
    bool IsNeedDeleteTileInPath() const override { return false; }
    SavedState GetData() const override { return std::nullopt; }
    void UnBlockByScenario() override;

    void Bind(Binder& bind) override;

protected:
    void SetPosition(const Vec3& position) override;
    void InitData(const SavedState&) override {}
    void PostInit() override;
    void OnDispose() override { _anim.Kill(); }

private:
    Vec2Int Tile() const;
    void GetPath();
    void Move();
    void BlockByScenarioRun(const Scenario&);

    float _movementSpeed = 0.3f;      // seconds for a tile
    std::vector<Vec2Int> _pathQueue;  // the corners of its way, the last one first
    Tween _anim;
    Vec3 _start;
    bool _isAway = false;  // during a story scene
};

}  // namespace game
