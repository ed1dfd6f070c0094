/*
 * Lends out copies of prefabs and reuses them. An item is listed either in _out or in _idle,
 * together with the prefab it came from; Take moves it to the first list or makes a copy, and the
 * release methods move it back. Items are taken from the front of _idle, so the order in that list
 * decides which one is reused next.
 */
#include "ui/widgets/ComponentBasePoolFactory.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<ComponentBasePoolFactory> components;

constexpr float DefaultPrefabSize = 250;

void ComponentBasePoolFactory::Bind(Binder& bind) {
    bind.Optional("_prefab", _prefab).Optional("_prefabs", _prefabs).Optional("_content", _content);
    bind.Optional("_poolStorage", _poolStorage);
    bind("count", _count)("room", _room);
}

void ComponentBasePoolFactory::OnStart() {
    const auto prefabs = Prefabs();
    // Items that were handed out before the start would be taken back by the release below, so
    // nothing is made in advance then.
    if (!_out.empty() || prefabs.empty()) return;
    // They are released together after the loop. Released one by one, the first copy would be
    // handed out again and no second one made.
    for (int i = 0; i < _count; ++i)
        Take(prefabs.front(), SIZE_MAX);
    ReleaseAllInstances();
}

std::vector<Ref<SceneObject>> ComponentBasePoolFactory::Prefabs() const {
    std::vector<Ref<SceneObject>> result;
    if (_prefab) result.emplace_back(_prefab);
    if (_prefabs) {
        for (const auto& child : _prefabs->Children())
            result.emplace_back(child.get());
    }
    return result;
}

SceneObject& ComponentBasePoolFactory::Take(const Ref<SceneObject>& prefab, size_t siblingIndex) {
    // An item is reused just for the prefab it was copied from, and entries whose object is gone
    // are passed over.
    const auto idle =
        std::ranges::find_if(_idle, [&](const Item& item) { return item.Object && item.Prefab == prefab; });
    Ref<SceneObject> object;
    if (idle != _idle.end()) {
        object = idle->Object;
        _idle.erase(idle);
        if (_poolStorage) object->SetParent(&Content());
    } else {
        object = &Template::Copy(*prefab, &Content());
    }
    _out.push_back({object, prefab});
    object->SetActive(true);
    object->SetSiblingIndex(siblingIndex);
    MakeRoom();
    return *object;
}

void ComponentBasePoolFactory::Release(const Component& item) {
    const auto found = std::ranges::find(_out, Ref<SceneObject>(&item.Object()), &Item::Object);
    // This also keeps an item that is released twice from getting into _idle twice.
    if (found == _out.end()) return;
    item.Object().SetActive(false);
    if (_poolStorage) item.Object().SetParent(_poolStorage.Get());
    _idle.push_back(*found);
    _out.erase(found);
    MakeRoom();
}

void ComponentBasePoolFactory::ReleaseAllInstances() {
    for (const Item& item : _out) {
        if (!item.Object) continue;
        item.Object->SetActive(false);
        _idle.push_back(item);
    }
    _out.clear();
}

void ComponentBasePoolFactory::PutInstancesToPool() {
    // They go to the front in their old order: with A and B out and C idle the list becomes A, B,
    // C. A refill in the same order gets the same items back, still active, so they don't flicker.
    // Call HideUnusedInstances after it for those left over.
    _idle.insert(_idle.begin(), _out.begin(), _out.end());
    _out.clear();
}

void ComponentBasePoolFactory::HideUnusedInstances() {
    for (const Item& item : _idle)
        if (item.Object) item.Object->SetActive(false);
}

void ComponentBasePoolFactory::Dispose() {
    // Moves the lent items to _idle first, so that the loop below reaches them as well.
    ReleaseAllInstances();
    for (const Item& item : _idle)
        if (item.Object) item.Object->Destroy();
    _idle.clear();
}

void ComponentBasePoolFactory::MakeRoom() {
    if (_room <= 0) return;
    // With room for 5 and 8 items out the scale is 5 / 8 = 0.625; up to 5 items it is 1.
    const float size = float(_room) / float(std::max(int(_out.size()), _room));
    Object().SetLocalScale({size, size});
}

float ComponentBasePoolFactory::GetPrefabWidth() const {
    const auto prefabs = Prefabs();
    const UiRect* rect = prefabs.empty() ? nullptr : prefabs.front()->Rectangle();
    return rect ? rect->SizeDelta().X : DefaultPrefabSize;
}

float ComponentBasePoolFactory::GetPrefabHeight() const {
    const auto prefabs = Prefabs();
    const UiRect* rect = prefabs.empty() ? nullptr : prefabs.front()->Rectangle();
    return rect ? rect->SizeDelta().Y : DefaultPrefabSize;
}

}  // namespace game
