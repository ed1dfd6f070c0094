/*
 * Gathers the cells that the location's scenarios send characters to, and marks them on a tilemap
 * that stays hidden until SetShown. All of it happens once, in the constructor, so scenarios
 * changed later aren't seen. A cell named by several acts is listed as often.
 */
#include "editor/ScenarioPoints.h"

#include <filesystem>

#include "core/data/LocalDataManager.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"
#include "scenarios/records/MapActs.h"

namespace editor {
namespace {

std::vector<Vec2Int> CellsOf(const Scenario& scenario) {
    std::vector<Vec2Int> cells;
    for (const ScenarioAct& act : scenario.Acts) {
        // Acts of other kinds, or without an action, end up as null here and match neither cast
        // below.
        const auto* data = dynamic_cast<const CharacterDataPackage*>(act.Data.get());
        const ScenarioRecord* action = data ? data->Action.get() : nullptr;
        if (const auto* move = dynamic_cast<const CharacterMovementData*>(action))
            cells.push_back(move->Position);
        if (const auto* creation = dynamic_cast<const CharacterCreationData*>(action))
            cells.push_back({int(creation->Position.X), int(creation->Position.Y)});
    }
    return cells;
}

}  // namespace

ScenarioPoints::ScenarioPoints(LocationDirector& director) {
    const std::filesystem::path folder =
        LocationDirector::Layouts + "/QV_Scenario_" + director.Name() + "/Json";
    std::error_code none;
    // With an error code given, a folder that can't be opened yields an empty range instead of an
    // exception: such a location just has no points.
    for (const auto& file : std::filesystem::directory_iterator(folder, none)) {
        guarded(file.path().string(), [&] {
            const auto scenario = LocalDataManager::Deserialize<Scenario>(ReadFile(file.path()).value(),
                                                                          LocalDataManager::ScenarioSettings);
            // Reached only once the whole file has been read, so no file adds half its cells.
            for (const Vec2Int cell : CellsOf(*scenario))
                _cells.push_back(cell);
        });
    }
    SceneObject& object = director.View().Object().AddChild("CharactersScenariosPointsTilemap");
    _map = &object.Add<TileMap>();
    for (const Vec2Int cell : _cells) {
        _map->SetTile(cell, director.View().BuildIndicatorTile());
        _map->SetColor(cell, {1, 0.92f, 0.016f});
    }
    object.SetActive(false);
}

}  // namespace editor
