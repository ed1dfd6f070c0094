/*
 * Adds two tile maps under the location's view: one marks the cells that its scenes use, the other
 * is a faint grid. The marks follow the editor's state and are seen only in Spawn and Edit, while
 * the grid is left on in all states.
 */
#include "editor/location/LocationCharactersScenariosPoints.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/location/LocationManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "location/view/LocationView.h"

namespace editor {

void LocationCharactersScenariosPoints::Initialize(LocationView& view, const std::string& location) {
    _pointsMap = &view.Object().AddChild("CharactersScenariosPointsTilemap").Add<TileMap>();
    _pointsMap->SetTint({1, 235 / 255.f, 4 / 255.f});
    _pointsMap->SetOrder(1);
    for (const Vec2Int cell : Hub().Location().CharactersScenariosPoints().GetPoints(location))
        _pointsMap->SetTile(cell, view.BuildIndicatorTile());

    TileMap& grid = view.Object().AddChild("Tilemap_GridDevelop").Add<TileMap>();
    // Far below the order of the marks, which is 1, so the grid can't cover them.
    grid.SetOrder(-50);
    grid.SetTint({1, 1, 1, 0.15f});
    grid.Fill({{-200, -200}, {400, 400}}, Engine::Assets().Resource<Tile>("Palette/Grid"));

    _subscriptions.Add(Hub().State().Change, on<&LocationCharactersScenariosPoints::OnStateChange>(this));
    // The event brings only later changes; without this call the marks would show in whatever
    // state the location is loaded in.
    OnStateChange(Hub().State().Current());
}

void LocationCharactersScenariosPoints::OnStateChange(EditorState state) {
    _pointsMap->Object().SetActive(state == EditorState::Spawn || state == EditorState::Edit);
}

}  // namespace editor
