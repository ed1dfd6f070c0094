/*
 * Keeps references to map objects in lists by type, with one pool per pooled kind and a last one
 * for other types. Adding, removing and counting pick the pool by the type's prefix and then the
 * list by the full type. Pools also note the order in which types first came, so walks over them
 * don't follow the arbitrary order of the hash map.
 */
#include "location/objects/MapObjectPools.h"

#include <algorithm>

#include "engine/base/Contains.h"
#include "location/objects/MapObjectBase.h"

namespace game {

MapObjects MapObjectPoolBase::All() const {
    MapObjects all;
    for (const std::string& type : _order) {
        // This lookup throws for a missing type, so _order and _lists must change together.
        const MapObjects& list = _lists.at(type);
        all.insert(all.end(), list.begin(), list.end());
    }
    return all;
}

const MapObjects& MapObjectPoolBase::Get(std::string_view type) const {
    // An unknown type gets this shared empty list, so asking for it adds nothing to the pool.
    static const MapObjects none;
    const auto list = _lists.find(std::string(type));
    return list != _lists.end() ? list->second : none;
}

MapObjects& MapObjectPoolBase::ListOf(const std::string& type) {
    const auto [list, isNew] = _lists.try_emplace(type);
    if (isNew) _order.push_back(type);
    return list->second;
}

int MapObjectPools::CountOf(std::string_view type) const {
    return int(std::ranges::count_if(Find(type).Get(type), [](const auto& object) { return bool(object); }));
}

std::vector<MapObjectBase*> MapObjectPools::LiveObjectsOf(const std::vector<std::string>& types) const {
    std::vector<MapObjectBase*> found;
    for (const MapObjectPoolBase* pool : _pools) {
        for (const std::string& type : pool->_order) {
            if (!Contains(types, type)) continue;
            for (const Ref<MapObjectBase>& object : pool->_lists.at(type))
                if (object) found.push_back(object.Get());
        }
    }
    return found;
}

// The last pool takes every type.
MapObjectPoolBase& MapObjectPools::Find(std::string_view type) const {
    // The result is used unchecked because the last prefix is empty and fits any type. The
    // underscore in the prefixes keeps "Decor_" from taking "DecorRoad_1".
    return **std::ranges::find_if(_pools, [&](const auto* each) { return each->Takes(type); });
}

void MapObjectPools::AddToPool(MapObjectBase& object) {
    MapObjects& list = Find(object.Type()).ListOf(object.Type());
    const Ref<MapObjectBase> ref = &object;
    // Adding an object again doesn't list it twice.
    if (!Contains(list, ref)) list.push_back(ref);
}

void MapObjectPools::RemoveFromPool(MapObjectBase& object) {
    std::erase(Find(object.Type()).ListOf(object.Type()), Ref<MapObjectBase>(&object));
}

void MapObjectPools::ClearPools() {
    for (MapObjectPoolBase* pool : _pools) {
        pool->_lists.clear();
        pool->_order.clear();
    }
}

}  // namespace game
