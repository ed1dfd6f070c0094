#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "location/objects/MapObjectKinds.h"

namespace game {

class MapObjectBase;

using MapObjects = std::vector<Ref<MapObjectBase>>;

// The live objects of one kind, by type. Objects that are gone may still be in its lists, as empty
// references.
class MapObjectPoolBase {
public:
    explicit MapObjectPoolBase(std::string prefix) : _prefix(std::move(prefix)) {}

    MapObjects All() const;
    // Changes with the map: copy it before a loop that places or removes objects.
    const MapObjects& Get(std::string_view type) const;

private:
    friend class MapObjectPools;

    bool Takes(std::string_view type) const { return type.starts_with(_prefix); }
    MapObjects& ListOf(const std::string& type);

    std::string _prefix;  // "Building_"
    std::unordered_map<std::string, MapObjects> _lists;
    std::vector<std::string> _order;  // in which the types came
};

template <class Kind>
class MapObjectPool : public MapObjectPoolBase {
public:
    using MapObjectPoolBase::MapObjectPoolBase;

    const MapObjects& Get(Kind type) const { return MapObjectPoolBase::Get(NameOf(type)); }
};

// The pools of all kinds:
//
//     for (const Ref<MapObjectBase>& board : data.MapBuildingPool().Get(MapBuilding::Building_OrderBoard))
//     ...
class MapObjectPools {
public:
#define POOL(kind)                                  \
    const MapObjectPool<kind>& kind##Pool() const { \
        return _##kind##Pool;                       \
    }
    POOLED_MAP_OBJECT_KINDS(POOL)
#undef POOL

    int CountOf(std::string_view type) const;  // of those that stand on the map
    // Of these types, whatever their kinds.
    std::vector<MapObjectBase*> LiveObjectsOf(const std::vector<std::string>& types) const;

protected:
    // An object belongs to the kind that its type begins with.
    void AddToPool(MapObjectBase& object);
    void RemoveFromPool(MapObjectBase& object);
    void ClearPools();

private:
    MapObjectPoolBase& Find(std::string_view type) const;

#define POOL(kind) MapObjectPool<kind> _##kind##Pool{std::string(&#kind[3]) + "_"};  // after "Map"
    POOLED_MAP_OBJECT_KINDS(POOL)
#undef POOL
    MapObjectPoolBase _otherKinds{""};
#define POOL(kind) &_##kind##Pool,
    const std::vector<MapObjectPoolBase*> _pools{POOLED_MAP_OBJECT_KINDS(POOL) & _otherKinds};
#undef POOL
};

}  // namespace game
