#pragma once

#include <span>
#include <string_view>
#include <unordered_map>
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
    MapObjectPoolBase(const EnumNames& types);

    MapObjects All() const;

private:
    friend class MapObjectPools;

    bool Takes(std::string_view type) const { return type.starts_with(_prefix); }
    MapObjects& ListOf(std::string_view type);
    int CountOf(std::string_view type) const;

    const EnumNames& _types;
    std::string_view _prefix;  // "Building_"

protected:
    std::unordered_map<int64_t, MapObjects> _lists;
    std::vector<int64_t> _order;  // in which the types came
};

template <class Kind>
class MapObjectPool : public MapObjectPoolBase {
public:
    MapObjectPool() : MapObjectPoolBase(enumNames<Kind>()) {}

    // Changes with the map: copy it before a loop that places or removes objects.
    const MapObjects& Get(Kind type) const {
        static const MapObjects none;
        const auto list = _lists.find(int64_t(type));
        return list != _lists.end() ? list->second : none;
    }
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

protected:
    // An object belongs to the kind that its type begins with; one of another kind is in no pool.
    void AddToPool(MapObjectBase& object);
    void RemoveFromPool(MapObjectBase& object);
    void ClearPools();

private:
    MapObjectPoolBase* Find(std::string_view type) const;

#define POOL(kind) MapObjectPool<kind> _##kind##Pool;
    POOLED_MAP_OBJECT_KINDS(POOL)
#undef POOL
#define POOL(kind) &_##kind##Pool,
    const std::vector<MapObjectPoolBase*> _pools{POOLED_MAP_OBJECT_KINDS(POOL)};
#undef POOL
};

}  // namespace game
