#include "location/objects/MapObjectPools.h"

#include <algorithm>

#include "location/objects/MapObjectBase.h"

namespace game {

MapObjectPoolBase::MapObjectPoolBase(const EnumNames& types) : _types(types) {
    const std::string_view none = types.Find(0);  // "Building_None"
    _prefix = none.substr(0, none.find('_') + 1);
}

MapObjects MapObjectPoolBase::All() const {
    MapObjects all;
    for (const int64_t type : _order) {
        const MapObjects& list = _lists.at(type);
        all.insert(all.end(), list.begin(), list.end());
    }
    return all;
}

MapObjects& MapObjectPoolBase::ListOf(std::string_view type) {
    const int64_t value = _types.Find(type).value_or(0);
    const auto [list, isNew] = _lists.try_emplace(value);
    if (isNew) _order.push_back(value);
    return list->second;
}

int MapObjectPoolBase::CountOf(std::string_view type) const {
    const auto list = _lists.find(_types.Find(type).value_or(0));
    if (list == _lists.end()) return 0;
    return int(std::ranges::count_if(list->second, [](const auto& object) { return bool(object); }));
}

int MapObjectPools::CountOf(std::string_view type) const {
    const MapObjectPoolBase* pool = Find(type);
    return pool ? pool->CountOf(type) : 0;
}

MapObjectPoolBase* MapObjectPools::Find(std::string_view type) const {
    const auto pool = std::ranges::find_if(_pools, [&](const auto* each) { return each->Takes(type); });
    return pool != _pools.end() ? *pool : nullptr;
}

void MapObjectPools::AddToPool(MapObjectBase& object) {
    MapObjectPoolBase* pool = Find(object.Type());
    if (!pool) return;
    MapObjects& list = pool->ListOf(object.Type());
    const Ref<MapObjectBase> ref = &object;
    if (std::ranges::find(list, ref) == list.end()) list.push_back(ref);
}

void MapObjectPools::RemoveFromPool(MapObjectBase& object) {
    MapObjectPoolBase* pool = Find(object.Type());
    if (pool) std::erase(pool->ListOf(object.Type()), Ref<MapObjectBase>(&object));
}

void MapObjectPools::ClearPools() {
    for (MapObjectPoolBase* pool : _pools) {
        pool->_lists.clear();
        pool->_order.clear();
    }
}

}  // namespace game
