/*
 * Keeps the records that the editor's tools share about a location: what is to be placed, what
 * stands there, which things its quests name and which cells its scenes use. The spawner places
 * nothing itself but sends a request, and the counts change through Register and Unregister. Quest
 * ids are gathered anew at each load, while scene cells are read once for each location and kept.
 */
#include "editor/location/LocationHandlers.h"

#include <filesystem>

#include "core/data/FileSystem.h"
#include "editor/context/ManagersHub.h"
#include "editor/location/LayoutFiles.h"
#include "editor/location/LocationManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "quests/records/QuestConfigData.h"
#include "scenarios/records/MapActs.h"

namespace editor {

// --- placing ---

void LocationSpawner::SetSelected(const MapObjectItemDataOriginal& record) {
    _selected = record;
    SelectionChange.Invoke();
}

void LocationSpawner::Spawn(Vec2Int cell) {
    if (_selected.Type.empty()) return;
    // The cell goes into a copy, so the selection stays as it was and can be placed again
    // elsewhere.
    MapObjectItemDataOriginal record = _selected;
    record.Position = {float(cell.X), float(cell.Y), 0};
    SpawnRequest.Invoke(record);
}

// --- counting ---

void LocationItems::Register(LocationItem& item) {
    // Every item is counted by its type, but only a LocationObject can be found by its id.
    if (auto* object = dynamic_cast<LocationObject*>(&item)) _objects[object->Id] = object;
    // Counted up before the event is sent, so listeners get the new number: 1 for the first of a
    // type.
    OnRegister.Invoke(item.Type(), ++_items[item.Type()]);
}

void LocationItems::Unregister(LocationItem& item) {
    if (auto* object = dynamic_cast<LocationObject*>(&item)) _objects.erase(object->Id);
    // Relies on an earlier Register with the same type; without one the count would go from 0 to
    // -1. When the last of a type goes, the type stays in the map with 0.
    OnUnregister.Invoke(item.Type(), --_items[item.Type()]);
}

LocationObject* LocationItems::Find(const Guid& id) const {
    const auto found = _objects.find(id);
    return found == _objects.end() ? nullptr : found->second.Get();
}

int LocationItems::GetCount(const std::string& type) const {
    const auto found = _items.find(type);
    return found == _items.end() ? 0 : found->second;
}

// Adds up the types that have the part anywhere in their name, with upper and lower case told
// apart. With 3 of "DebrisA" and 2 of "DebrisB", the part "Debris" gives 5.
int LocationItems::CountOf(std::string_view part) const {
    int count = 0;
    for (const auto& [type, number] : _items)
        if (type.find(part) != std::string::npos) count += number;
    return count;
}

// --- quests ---

void QuestLocationItems::OnInitialize() {
    Subscribe(Hub().Location().Director().OnLoad, on<&QuestLocationItems::OnLoad>(this));
}

void QuestLocationItems::OnLoad(const std::string& location) {
    // Cleared before the early returns, so a location without quests doesn't keep the ids of the
    // one before it.
    _items.clear();
    const std::string key = "QV_Quest_" + location;
    if (!Engine::Assets().Has<QuestConfigurations>(key)) return;
    const auto quests = Engine::Assets().Resource<QuestConfigurations>(key);
    if (!quests) return;
    for (const QuestConfigData& quest : quests->Quests) {
        // Tasks and triggers come as base pointers, and each cast picks one kind that names things
        // on the map; others give null and are passed over. A new kind that names things needs its
        // own cast here, or Contains won't know them.
        for (const auto& task : quest.Tasks) {
            if (const auto* remove = dynamic_cast<const MapObjectRemoveTask*>(task.get()))
                _items.insert(remove->Ids.begin(), remove->Ids.end());
            if (const auto* restore = dynamic_cast<const SceneMapObjectReconstructTask*>(task.get()))
                for (const auto& object : restore->ReconstructConfigurations)
                    _items.insert(object.ObjectId);
        }
        for (const auto& trigger : quest.QuestTriggers) {
            if (const auto* upgrade = dynamic_cast<const QuestTriggerUpgradeMapObject*>(trigger.get()))
                _items.insert(upgrade->ObjectID);
            if (const auto* remove = dynamic_cast<const QuestTriggerRemoveMapObject*>(trigger.get()))
                _items.insert(remove->ObjectID);
        }
    }
}

// --- scenes ---

namespace {

// Collects the target of each move and the place of each creation, in the order of the acts. An
// act with other data, or without an action, passes through the casts as null and adds nothing.
void AddCells(const Scenario& scenario, std::vector<Vec2Int>& cells) {
    for (const ScenarioAct& act : scenario.Acts) {
        const auto* data = dynamic_cast<const CharacterDataPackage*>(act.Data.get());
        const ScenarioRecord* action = data ? data->Action.get() : nullptr;
        if (const auto* move = dynamic_cast<const CharacterMovementData*>(action))
            cells.push_back(move->Position);
        // A creation has its position in fractions, and the conversion cuts them off: 4.5 becomes
        // 4.
        if (const auto* creation = dynamic_cast<const CharacterCreationData*>(action))
            cells.push_back({int(creation->Position.X), int(creation->Position.Y)});
    }
}

}  // namespace

// The first call for a location reads its scenes, and later ones return the same list, so scenes
// that change on the disk meanwhile are not seen. The reference stays valid when other locations
// are added, as a std::map doesn't move its entries.
const std::vector<Vec2Int>& CharactersScenariosPoints::GetPoints(const std::string& location) {
    const auto [points, isNew] = _points.try_emplace(location);
    if (!isNew) return points->second;
    const std::filesystem::path folder = LayoutFiles::Layouts + "/QV_Scenario_" + location + "/Bytes";
    std::error_code none;
    // With the error code a missing folder doesn't throw but gives nothing to go through, and the
    // empty list is kept as the answer. A scene that doesn't load is skipped.
    for (const auto& file : std::filesystem::directory_iterator(folder, none))
        if (const auto scenario = FileSystem<Scenario>::Load(folder / file.path().stem()))
            AddCells(*scenario, points->second);
    return points->second;
}

}  // namespace editor
