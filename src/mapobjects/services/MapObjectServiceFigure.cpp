#include "mapobjects/services/MapObjectServiceFigure.h"

#include <utility>

#include "core/utils/Randomizer.h"
#include "engine/animation/Figure.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

constexpr struct {
    const char* Animation;
    int Weight;
} Idle[] = {{"Idle", 300}, {"Idle_Look", 200}, {"Wave", 100}};

}  // namespace

Figure* MapObjectServiceFigure::GetFigure() const {
    return Object().GetInChildren<Figure>();
}

void MapObjectServiceFigure::PlayOnce(std::string_view animation, std::function<void()> then) {
    if (!then) then = [this] { StandAbout(); };
    Figure* figure = GetFigure();
    if (!figure || !figure->Play(animation, false, whileAlive(this, std::move(then)))) StandAbout();
}

void MapObjectServiceFigure::PlayLoop(std::string_view animation) {
    if (Figure* figure = GetFigure()) figure->Play(animation, true);
}

void MapObjectServiceFigure::StandAbout() {
    const auto* idle = Randomizer::GetWeightedElement(Idle, [](const auto& each) { return each.Weight; });
    if (Figure* figure = GetFigure())
        figure->Play(idle->Animation, false, whileAlive(this, [this] { StandAbout(); }));
}

}  // namespace game
