#include "location/zones/LocationZonesFog.h"

#include <algorithm>
#include <stdexcept>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "core/data/LocalDataManager.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"

namespace game {
namespace {

const Records<LocationZoneFogConfig> records;

constexpr float FadeTime = 0.5f;
constexpr int Order = -1;  // on the ground, below what stands there

const std::vector<FogConfig>& Shapes() {
    static const std::vector<FogConfig> none;
    // Held by the assets as long as they are loaded.
    const auto config = Engine::Assets().Resource<LocationZoneFogConfig>("QV_Loc_FogConfig");
    return config ? config->_fogs : none;
}

std::shared_ptr<const Sprite> SpriteOf(const std::string& key) {
    return Engine::Assets().Resource<Sprite>(key);
}

std::string NameAt(const char* pattern, Vec2Int cell) {
    return Format(pattern, cell.X, cell.Y);
}

}  // namespace

std::shared_ptr<const LocationZoneFogConfig> LocationZoneFogConfig::Read(std::string_view bytes,
                                                                         const std::string&) {
    auto config = LocalDataManager::Deserialize<LocationZoneFogConfig>(bytes);
    if (!config) throw std::runtime_error("it is empty");
    return std::make_shared<const LocationZoneFogConfig>(std::move(*config));
}

// --- the pictures of one zone ---

ZoneSprites::ZoneSprites(SceneObject& parent, const std::string& name) : _container(&parent.AddChild(name)) {}

ZoneSprites::~ZoneSprites() {
    if (_container) _container->Destroy();
}

SpriteView& ZoneSprites::Add(const std::string& name, Vec2 position, std::shared_ptr<const Sprite> sprite) {
    SceneObject& object = _container->AddChild(name);
    SpriteView& view = object.Add<SpriteView>();
    view.SetOrder(Order);
    view.SetSprite(std::move(sprite));
    // Each covers the shaded foot of those beyond it, also of other zones.
    object.SetLocalPosition({position.X, position.Y, position.Y + view.Bounds().Center().Y});
    return view;
}

void ZoneSprites::FadeOut() {
    const Ref<SceneObject> container = std::exchange(_container, {});
    if (!container) return;
    for (const auto& sprite : container->Children())
        Engine::Tweens().Fade(sprite.get(), 0, FadeTime);
    Engine::Tweens().Delay(container, FadeTime, [container] { container->Destroy(); });
}

// --- clouds ---

std::vector<ZoneCloud> LayClouds(std::vector<Vec2Int> cells, const std::vector<FogConfig>& shapes) {
    std::vector<ZoneCloud> clouds;
    std::vector<size_t> used(shapes.size());  // pictures of each shape
    bool isRefilled = true;
    const auto isIn = [](const FogConfig& shape, Vec2Int base, Vec2Int cell) {
        return cell.X >= base.X && cell.X < base.X + shape._size.Y && cell.Y >= base.Y &&
               cell.Y < base.Y + shape._size.X;
    };
    while (!cells.empty()) {
        Vec2Int base = cells.front();
        for (const Vec2Int cell : cells) {
            if (base.X >= cell.X && base.Y >= cell.Y) base = cell;
        }
        size_t i = 0;
        for (; i < shapes.size(); ++i) {
            const FogConfig& shape = shapes[i];
            if (used[i] == shape._sprites.size()) continue;
            const auto covered =
                std::ranges::count_if(cells, [&](Vec2Int cell) { return isIn(shape, base, cell); });
            if (covered == shape._size.X * shape._size.Y) break;
        }
        if (i < shapes.size()) {
            clouds.push_back({base, &shapes[i]._sprites[used[i]++]});
            std::erase_if(cells, [&](Vec2Int cell) { return isIn(shapes[i], base, cell); });
            isRefilled = false;
        } else if (isRefilled) {
            std::erase(cells, base);  // no cloud is small enough
        } else {
            std::ranges::fill(used, 0);
            isRefilled = true;
        }
    }
    return clouds;
}

void LocationZonesFog::OnInitialize() {
    Subscribe(LocationManager().Zones().Triggers().Open(), on<&LocationZonesFog::OnOpen>(this));
}

void LocationZonesFog::Dispose() {
    _data.clear();
}

// Clouds reach a tile beyond their zone, and what stands there would stand on them.
int LocationZonesFog::ZoneOver(const SceneObject& scenery, int opened) const {
    const IsoObject* place = scenery.Get<IsoObject>();
    if (!place) return -1;
    const Vec2Int cell = ToCell(place->Position());
    std::vector<Vec2Int> near = GetCellsAround(cell, {1, 1}, 1);
    near.insert(near.begin(), cell);
    for (const Vec2Int each : near) {
        const int zone = LocationManager().Zones().Cells().GetZone(each);
        if (zone >= 0 && zone != opened) return zone;
    }
    return -1;
}

void LocationZonesFog::HideScenery() {
    _scenery.clear();
    for (const auto& object : LocationManager().DataHandler().World().Children()) {
        const int zone = ZoneOver(*object);
        if (zone >= 0) _scenery.emplace(zone, object.get());
    }
    for (const auto& [zone, object] : _scenery)
        object->SetActive(false);
}

void LocationZonesFog::SetData(const ZonesData& zones) {
    _data.clear();
    HideScenery();
    SceneObject& world = LocationManager().DataHandler().World();
    for (const auto& [id, zone] : zones) {
        ZoneSprites& sprites = _data.try_emplace(id, world, Format("ZoneFog_{0}", id)).first->second;
        for (const ZoneCloud& cloud : LayClouds(zone.Cells, Shapes()))
            sprites.Add(NameAt("Fog{0}_{1}", cloud.Cell), LocationInputHandler::CellToWorld(cloud.Cell),
                        SpriteOf(*cloud.Sprite));
    }
}

void LocationZonesFog::OnOpen(int zone) {
    auto entry = _data.extract(zone);
    if (entry) {
        entry.mapped().FadeOut();
        AnalyticsManager().AnalyticsTutorialHelper().SendZoneOpenTutorial(zone);
    }
    const auto [first, last] = _scenery.equal_range(zone);
    const std::vector<std::pair<int, Ref<SceneObject>>> covered(first, last);
    _scenery.erase(first, last);
    for (const auto& [id, object] : covered) {
        SpriteView* view = object ? object->Get<SpriteView>() : nullptr;
        if (!view) continue;
        if (const int other = ZoneOver(*object, zone); other >= 0) {
            _scenery.emplace(other, object);
            continue;
        }
        object->SetActive(true);
        view->SetTint(view->GetTint().WithAlpha(0));
        Engine::Tweens().Fade(view, 1, FadeTime);
    }
}

// --- wisps ---

void LocationZonesShadow::OnInitialize() {
    Subscribe(LocationManager().Zones().Triggers().Open(), on<&LocationZonesShadow::OnOpen>(this));
}

void LocationZonesShadow::Dispose() {
    _data.clear();
}

void LocationZonesShadow::SetData(const ZonesData& zones) {
    _data.clear();
    std::vector<const std::string*> pictures;
    for (const FogConfig& shape : Shapes()) {
        if (shape._size != Vec2Int{1, 1}) continue;
        for (const std::string& sprite : shape._sprites)
            pictures.push_back(&sprite);
    }
    if (pictures.empty()) return;

    constexpr Vec2Int sides[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
    constexpr float Reach = 0.45f;  // in tiles; any further, and what stands there would stand on clouds

    const LocationZonesCells& cells = LocationManager().Zones().Cells();
    SceneObject& world = LocationManager().DataHandler().World();
    Random& random = Random::Shared();
    for (const auto& [id, zone] : zones) {
        ZoneSprites& sprites = _data.try_emplace(id, world, Format("ZoneShadow_{0}", id)).first->second;
        for (const Vec2Int cell : zone.Cells) {
            const Vec2 place = LocationInputHandler::CellToWorld(cell);
            for (const Vec2Int side : sides) {
                if (cells.GetZone(cell + side) == id) continue;
                const Vec2 out = LocationInputHandler::CellToWorld(cell + side) - place;
                const int picture = random.Int(0, int(pictures.size()) - 1);
                SpriteView& view =
                    sprites.Add(NameAt("Shadow_{0}_{1}", cell), place + out * random.Float(0, Reach),
                                SpriteOf(*pictures[size_t(picture)]));
                view.SetTint(view.GetTint().WithAlpha(random.Float(0.4f, 0.8f)));
            }
        }
    }
}

void LocationZonesShadow::OnOpen(int zone) {
    auto entry = _data.extract(zone);
    if (entry) entry.mapped().FadeOut();
}

}  // namespace game
