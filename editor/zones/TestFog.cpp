/*
 * Lays the clouds of the game's fog config over the given cells as sprites, and holds them until
 * they fade out or are replaced. Without the config nothing is shown.
 */
#include "editor/zones/TestFog.h"

#include <string>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteView.h"
#include "engine/world/IsoWorld.h"
#include "location/view/LocationView.h"
#include "location/zones/LocationZonesFog.h"

namespace editor {

using namespace game;

constexpr int Order = 2;  // over all that stands there and the marks of the zones

// Defined here because the header only declares ZoneSprites, and unique_ptr needs the full type to
// delete it.
TestFog::TestFog() = default;
TestFog::~TestFog() = default;

void TestFog::Initialize(int zoneId, const std::vector<Vec2Int>& cells, const LocationView& view) {
    // Before the config is looked up, so that the former fog goes even if there is none.
    Dispose();
    const auto config = Engine::Assets().Resource<LocationZoneFogConfig>("QV_Loc_FogConfig");
    if (!config) return;
    _fog = std::make_unique<ZoneSprites>(view.IsoWorld(), "ZoneFog_" + std::to_string(zoneId));
    for (const ZoneCloud& cloud : LayClouds(cells, config->_fogs))
        _fog->Add("Fog", IsoWorld::ToPlane({float(cloud.Cell.X), float(cloud.Cell.Y)}),
                  Engine::Assets().Resource<Sprite>(*cloud.Sprite))
            .SetOrder(Order);
}

void TestFog::Open() {
    if (_fog) _fog->FadeOut();
    _fog.reset();
}

void TestFog::Dispose() {
    _fog.reset();
}

}  // namespace editor
