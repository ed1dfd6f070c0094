#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

class IsoObject;

// The ground that the objects of a location stand on, seen at a slant: x runs up and right, y up and left, z
// up. A tile is a square of 1 x 1 there and a diamond of 1.6 x 0.8 in the plane that is drawn.
//
// It sees to it that what stands behind is drawn first. Only what has moved looks for its place anew, among
// its neighbours, and only while the camera sees it; everything else keeps its own.
class IsoWorld : public Component {
public:
    static constexpr float TileWidth = 1.6f, TileHeight = 0.8f;
    static constexpr float LevelHeight = 0.4f;  // a z of 1

    static constexpr Vec2 ToPlane(Vec3 position) {
        return {(position.X - position.Y) * TileWidth / 2,
                (position.X + position.Y) * TileHeight / 2 + position.Z * LevelHeight};
    }
    static constexpr Vec2 FromPlane(Vec2 point) {  // on the ground
        const float across = point.X / TileWidth, up = point.Y / TileHeight;
        return {up + across, up - across};
    }

    // Puts what has moved in its place. Happens by itself before each frame is drawn.
    void Sort();

    void OnLateUpdate() override { Sort(); }
    LateOrder GetLateOrder() const override { return LateOrder::Last; }

private:
    friend class IsoObject;

    // Takes the object out of its place; the next Sort finds it a new one.
    void Lift(IsoObject& object);
    void Remove(IsoObject& object);
    bool Sees(const IsoObject& object, const Rect& view) const;
    void Place(IsoObject& object);
    void PushBack(IsoObject& object);
    // Calls the function for every cell that the object touches, or comes that near to in depth.
    template <class Function>
    void VisitCells(const IsoObject& object, float reach, Function function);
    template <class Function>
    void VisitNeighbours(const IsoObject& object, Function function);

    std::vector<IsoObject*> _lifted;  // null for one that is gone
    // What stands on the ground, by where it is on the screen.
    std::unordered_map<uint64_t, std::vector<IsoObject*>> _cells;
    // The farthest that any object was moved from the depth of its middle, to fit in between its neighbours.
    float _largestShift = 0;
};

// Something that stands in an isometric world, on a rectangle of the ground; its object is at the lower (the
// nearest) corner of that. It lies directly below the IsoWorld's object in the tree. One that is switched off
// leaves its object where it is.
//
// What has no height lies on the ground, below everything that stands. A walker's "offset" places it within
// the tile that its position names.
class IsoObject : public Component {
public:
    Vec3 Position() const { return _position; }
    void SetPosition(Vec3 position);
    Vec3 Size() const { return _size; }  // in tiles along x and y, and the height
    void SetSize(Vec3 size);

    void Bind(Binder& bind) override;  // "position", "size", "offset"
    void OnEnable() override;
    void OnDisable() override;
    void OnReparent() override;

private:
    friend class IsoWorld;

    static constexpr uint32_t Placed = UINT32_MAX;

    void Change(Vec3& value, Vec3 to);
    void Settle();
    bool IsFlat() const { return _size.Z <= 0; }
    // Whether this one covers the other where they meet on the screen.
    bool IsBefore(const IsoObject& other) const;
    float OwnDepth() const;
    void SetDepth(float depth);

    Vec3 _position;
    Vec3 _size{1, 1, 1};
    Vec3 _offset;

    Ref<IsoWorld> _world;
    Vec2 _near, _far;  // the corners of its rectangle
    float _depth = 0;
    uint32_t _lifted = Placed;  // or its index among the objects that wait for a place
    bool _isNew = true;
};

}  // namespace engine
