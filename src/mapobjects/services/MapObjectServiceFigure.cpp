/*
 * Places figures beside service buildings and runs their animations. PlaceBeside looks for a free
 * cell near the building and creates the figure there. Once it exists, PlayOnce plays a single
 * clip and then by default hands over to StandAbout, which keeps choosing idle clips, while
 * PlayLoop holds one clip. Figures without a visible part are tolerated throughout.
 */
#include "mapobjects/services/MapObjectServiceFigure.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "core/utils/Randomizer.h"
#include "engine/animation/Figure.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/LocationDataHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"

namespace game {

void MapObjectServiceFigure::Bind(Binder& bind) {
    MapObjectStanding::Bind(bind);
    bind("_idleAnimation", _idleAnimation);
    bind("_appearAnimation", _appearAnimation)("_actionAnimation", _actionAnimation);
}

void MapObjectServiceFigure::PlaceBeside(const MapObjectBase& building, const std::string& type,
                                         const Vec3& offset) {
    constexpr Vec3 Size{1, 1, 1};
    constexpr int Radius = 3;
    LocationDataHandler& data = building.LocationManager().DataHandler();
    // One figure of a type is enough for a location, so a repeated call places no second one.
    if (data.CountOf(type) > 0) return;
    const CharactersPathBuilder& grid = building.LocationManager().Path().CharactersPath();
    Vec3 place = building.Position() + offset;
    if (!grid.MapObjectOnGridCanPut(place, Size)) {
        // Rather nearer to the building than farther away, or the figure seems to belong elsewhere.
        std::vector<Vec2Int> cells =
            GetCellsAround(ToCell(building.Position()), ToCell(building.Size()), Radius);
        // The squared distance orders the cells just as the real one would, without a root. With
        // (10, 7) wanted, (12, 7) scores 4 and comes before (11, 9) with 5. Cells equally far away
        // keep the order in which they were gathered.
        std::ranges::stable_sort(cells, {}, [wanted = ToCell(place)](Vec2Int cell) {
            const Vec2Int away = cell - wanted;
            return away.X * away.X + away.Y * away.Y;
        });
        for (const Vec2Int cell : cells) {
            const Vec3 near{float(cell.X), float(cell.Y)};
            if (!grid.MapObjectOnGridCanPut(near, Size)) continue;
            place = near;
            break;
        }
    }
    // When no cell around is free, place is still the wanted one, and the figure is created there
    // all the same.
    data.CreateAndApplyNewMapObject(type, place, 0, false);
}

Figure* MapObjectServiceFigure::GetFigure() const {
    return Object().GetInChildren<Figure>();
}

void MapObjectServiceFigure::PlayOnce(std::string_view animation, std::function<void()> then) {
    if (!then) then = [this] { StandAbout(); };
    Figure* figure = GetFigure();
    // If the clip can't be played, the figure goes to its idle clips at once and the follow-up
    // isn't called. whileAlive drops the follow-up when the figure is gone before the clip ends.
    if (!figure || !figure->Play(animation, false, whileAlive(this, std::move(then)))) StandAbout();
}

void MapObjectServiceFigure::PlayLoop(std::string_view animation) {
    if (Figure* figure = GetFigure()) figure->Play(animation, true);
}

void MapObjectServiceFigure::StandAbout() {
    const auto* idle = Randomizer::GetWeightedElement(_idleAnimation, &WalkingFigure::Clip::Weight);
    // Not looped, so that each clip's end draws the next one by weight and the figure varies. With
    // no idle clip to choose, the chain stops here.
    if (Figure* figure = GetFigure(); figure && idle)
        figure->Play(idle->Name, false, whileAlive(this, [this] { StandAbout(); }));
}

}  // namespace game
