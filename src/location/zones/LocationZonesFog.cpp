/*
 * Covers closed zones with clouds and takes them away when a zone opens. One handler tiles the
 * cells of each zone with cloud pictures and hides the scenery beneath; the other strews larger
 * heaps, wisps and shades by distance from the border, leaving room for land that is in use. Both
 * keep their sprites in one container for each zone, and a container that fades out is detached
 * from its owner and destroyed later. Both also ask LocationZonesCells which cells are closed, so
 * its data has to be set before theirs.
 */
#include "location/zones/LocationZonesFog.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <set>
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
#include "engine/world/TileMap.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/view/LocationView.h"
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
    // The assets keep the configuration alive for longer than the caller needs it.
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

// After FadeOut the reference is empty, so the destructor leaves a fading container alone.
ZoneSprites::~ZoneSprites() {
    if (_container) _container->Destroy();
}

SpriteView& ZoneSprites::Add(const std::string& name, Vec2 position, std::shared_ptr<const Sprite> sprite,
                             int layer) {
    constexpr float LayerDepth = 1000;  // more than any location is high
    SceneObject& object = _container->AddChild(name);
    SpriteView& view = object.Add<SpriteView>();
    view.SetOrder(Order);
    // The sprite must be set before its bounds are read. A higher layer gives a smaller depth:
    // with 6 from place and picture, layer 0 stays at 6 and layer 2 gets -1994.
    view.SetSprite(std::move(sprite));
    // The depth lets each cloud cover the shaded foot of those behind it, also of other zones.
    object.SetLocalPosition(
        {position.X, position.Y, position.Y + view.Bounds().Center().Y - float(layer) * LayerDepth});
    return view;
}

void ZoneSprites::FadeOut() {
    // Taking the reference out lets the owner be erased at once while the pictures still fade, and
    // makes a second call do nothing.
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
        // The sides are swapped: _size.Y counts cells along X, and _size.X along Y.
        return cell.X >= base.X && cell.X < base.X + shape._size.Y && cell.Y >= base.Y &&
               cell.Y < base.Y + shape._size.X;
    };
    while (!cells.empty()) {
        // Ends on a cell that has no other at or below it in both X and Y, so a shape can grow
        // from it towards larger coordinates. One pass is enough, as each change moves to a cell
        // no larger in either.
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
            // A shape fits when the cells it would cover are still bare: one of 2 by 3 needs a
            // count of 6. The first fit in the order of the configuration wins.
            if (covered == shape._size.X * shape._size.Y) break;
        }
        if (i < shapes.size()) {
            // The cloud points into `shapes`, which must therefore outlive the result.
            clouds.push_back({base, &shapes[i]._sprites[used[i]++]});
            std::erase_if(cells, [&](Vec2Int cell) { return isIn(shapes[i], base, cell); });
            isRefilled = false;
        } else if (isRefilled) {
            std::erase(cells, base);  // no cloud is small enough
        } else {
            // Each picture is used once before one repeats. After a refill without success the
            // base cell is dropped instead, so every round either removes cells or is followed by
            // one that does, and the loop ends.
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
    // The object's own cell goes first, so its own zone is preferred to a neighbouring one.
    near.insert(near.begin(), cell);
    for (const Vec2Int each : near) {
        const int zone = LocationManager().Zones().Cells().GetZone(each);
        // The opened zone is skipped by number, because the cells handler listens to the same
        // trigger and may not have dropped it yet.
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
    // Extracting gives this function the sprites, so a zone that opens twice fades and is reported
    // once.
    auto entry = _data.extract(zone);
    if (entry) {
        entry.mapped().FadeOut();
        AnalyticsManager().AnalyticsTutorialHelper().SendZoneOpenTutorial(zone);
    }
    const auto [first, last] = _scenery.equal_range(zone);
    // A copy is needed, since the loop may put objects back into _scenery under another zone.
    const std::vector<std::pair<int, Ref<SceneObject>>> covered(first, last);
    _scenery.erase(first, last);
    for (const auto& [id, object] : covered) {
        SpriteView* view = object ? object->Get<SpriteView>() : nullptr;
        if (!view) continue;
        // Clouds of a closed neighbour may still cover the object; it then stays hidden and waits
        // for that zone.
        if (const int other = ZoneOver(*object, zone); other >= 0) {
            _scenery.emplace(other, object);
            continue;
        }
        object->SetActive(true);
        view->SetTint(view->GetTint().WithAlpha(0));
        Engine::Tweens().Fade(view, 1, FadeTime);
    }
}

// --- heaps and wisps ---

namespace {

// The distance of each cell in an area to the nearest of the given cells.
class Distances {
public:
    // Measures in two sweeps: the first takes distances from neighbours with smaller coordinates,
    // the second runs over the mirrored cells and takes them from the other side. This needs
    // ForEachCell to go row by row, with X changing fastest. The cells in `from` must lie inside
    // the area, as they are used as indices unchecked. If there are none, each distance stays at
    // 1000.
    Distances(const CellArea& area, const std::vector<Vec2Int>& from)
        : _area(area), _far(size_t(area.Size.X * area.Size.Y), Unknown) {
        for (const Vec2Int cell : from)
            _far[IndexOf(cell)] = 0;
        ForEachCell(area, [&](Vec2Int cell) { Measure(cell, -1); });
        const Vec2Int corners = area.Min + area.Max() - Vec2Int{1, 1};
        ForEachCell(area, [&](Vec2Int cell) { Measure(corners - cell, 1); });
    }
    float At(Vec2Int cell) const { return _area.Contains(cell) ? _far[IndexOf(cell)] : Unknown; }

private:
    static constexpr float Unknown = 1000;

    size_t IndexOf(Vec2Int cell) const {
        const Vec2Int place = cell - _area.Min;
        return size_t(place.Y * _area.Size.X + place.X);
    }
    // Takes the distance from the neighbours that were measured before.
    void Measure(Vec2Int cell, int side) {
        constexpr float Diagonal = 1.414f;
        const auto past = [&](int x, int y, float way) { return At(cell + Vec2Int{x, y}) + way; };
        float& far = _far[IndexOf(cell)];
        // Paths are made of straight and diagonal steps, so a cell 2 across and 1 up is at 2.414
        // rather than the true 2.236.
        far = std::min({far, past(side, 0, 1), past(0, side, 1), past(side, side, Diagonal),
                        past(-side, side, Diagonal)});
    }

    CellArea _area;
    std::vector<float> _far;
};

// Place is the centre in tiles, while Picture is a raw random number that is reduced to the count
// of pictures when the heap is laid.
struct Heap {
    Vec2Int Cell;
    Vec2 Place;
    float Radius;
    size_t Picture;
};

// What lies over the clouds of the zone, and below them.
constexpr int ShadeLayer = -1, WispLayer = 1, HeapLayer = 2;

// A zone, and what lies around it.
CellArea AreaAround(const std::vector<Vec2Int>& cells) {
    constexpr int Margin = 6;
    // Needs at least one cell. A zone from 3 to 5 along X gives an area that starts at -3 and is
    // 15 wide, so it ends at 11, six past the zone.
    Vec2Int min = cells.front(), max = min;
    for (const Vec2Int cell : cells) {
        min = {std::min(min.X, cell.X), std::min(min.Y, cell.Y)};
        max = {std::max(max.X, cell.X), std::max(max.Y, cell.Y)};
    }
    return {min - Vec2Int{Margin, Margin}, max - min + Vec2Int{2 * Margin + 1, 2 * Margin + 1}};
}

}  // namespace

void LocationZonesShadow::OnInitialize() {
    Subscribe(LocationManager().Zones().Triggers().Open(), on<&LocationZonesShadow::OnOpen>(this));
}

void LocationZonesShadow::Dispose() {
    _zones.Clear();
    _data.clear();
}

void LocationZonesShadow::SetData(const ZonesData& zones) {
    _zones = zones;
    _data.clear();
    SceneObject& world = LocationManager().DataHandler().World();
    std::set<Vec2Int> scenery;
    for (const auto& object : world.Children()) {
        const IsoObject* place = object->Get<IsoObject>();
        // Objects that are hidden under clouds don't count as scenery, so the heaps need not make
        // room for them.
        if (place && object->IsActive()) scenery.insert(ToCell(place->Position()));
    }
    for (const auto& [id, zone] : zones) {
        ZoneSprites& sprites = _data.try_emplace(id, world, Format("ZoneShadow_{0}", id)).first->second;
        if (!zone.Cells.empty()) Lay(zone.Cells, scenery, sprites);
    }
}

// Lengths are in tiles.
void LocationZonesShadow::Lay(const std::vector<Vec2Int>& cells, const std::set<Vec2Int>& scenery,
                              ZoneSprites& sprites) {
    const auto config = Engine::Assets().Resource<LocationZoneFogConfig>("QV_Loc_FogConfig");
    // The pictures are chosen modulo the size of these lists, which must not be zero.
    if (!config || config->_heaps.empty() || config->_wisps.empty()) return;
    const auto add = [&](Vec2Int cell, Vec2 place, const std::string& sprite, float size, int layer) {
        SpriteView& view = sprites.Add(NameAt("Shadow_{0}_{1}", cell), IsoWorld::ToPlane({place.X, place.Y}),
                                       SpriteOf(sprite), layer);
        view.Object().SetLocalScale({size, size});
        return &view;
    };

    const CellArea area = AreaAround(cells);
    const Distances toZone(area, cells);
    const LocationZonesCells& closed = LocationManager().Zones().Cells();
    const TileMap& path = LocationManager().DataHandler().View()->TileMapPath();
    std::vector<Vec2Int> outside, taken;  // where something stands, or may stand
    ForEachCell(area, [&](Vec2Int cell) {
        if (toZone.At(cell) == 0) return;
        outside.push_back(cell);
        if (closed.IsOpen(cell) && (path.HasTile(cell) || scenery.contains(cell))) taken.push_back(cell);
    });
    // toBorder is 0 outside the zone and grows inwards. toLand is 1000 everywhere when nothing is
    // taken, which stands for open sea.
    const Distances toBorder(area, outside), toLand(area, taken);

    std::vector<Heap> heaps;
    ForEachCell(area, [&](Vec2Int cell) {
        const float out = toZone.At(cell), in = toBorder.At(cell);
        // Cells of other closed zones are left to those zones' own heaps.
        if (out > 4 || (out > 0 && !closed.IsOpen(cell))) return;
        // The cell is the seed, so that players who come back find the same clouds.
        Random random(uint64_t(cell.X) << 32 | uint32_t(cell.Y));
        // The braces fix the order of the two draws, X before Y. Adding or moving a draw changes
        // all later ones for the cell, and so the clouds that players know.
        const Vec2 place{float(cell.X) + random.Float(0.25f, 0.75f),
                         float(cell.Y) + random.Float(0.25f, 0.75f)};
        const size_t picture = size_t(random.Int(0, 1 << 16));
        // On the open sea the heaps reach far over the border, here more and there less. On land they don't:
        // what stands there would stand on clouds.
        const float inside = in > 0 ? in - 0.5f : 0.5f - out * 1.2f, land = toLand.At(cell);
        const float swell = std::sin(place.X * 0.9f) * std::cos(place.Y * 0.8f);
        // At 2.5 inside and no swell, open sea allows 2.5 + 1.7 = 4.2, but land 3 tiles away
        // allows just 2.5 + 0.3 = 2.8. Two tiles out, even the highest swell gives -1.9 + 2.7 =
        // 0.8, too little for a heap.
        const float room = inside + std::max(0.3f, std::min(land - 1.5f - inside, 1.7f + swell));
        const float radius = std::min(random.Float(3, 3.4f), room);
        if (radius > 0.9f) heaps.push_back({cell, place, radius, picture});
        // Wisps thin out with distance, from 70% at one tile to 35% at two. Near land the limit
        // falls to 1.5, which leaves the cells that touch the zone, diagonal ones included.
        if (out > 0 && out < std::clamp(land - 1, 1.5f, 3.f) && random.Float(0, 1) < 0.7f / out) {
            SpriteView* wisp = add(cell, place, config->_wisps[picture % config->_wisps.size()],
                                   random.Float(0.7f, 1.4f), WispLayer);
            wisp->SetTint(wisp->GetTint().WithAlpha(random.Float(0.35f, 0.8f)));
        }
    });

    // The large ones first, and the others where there is room.
    std::ranges::stable_sort(heaps, std::greater(), &Heap::Radius);
    std::vector<Heap> laid;
    for (const Heap& heap : heaps) {
        const auto isOn = [&](const Heap& other) {
            // Heaps may overlap in part: two of radius 3 need their centres at least 3.48 apart.
            // Since larger ones are already laid, a smaller one gives way.
            return (heap.Place - other.Place).Length() < (heap.Radius + other.Radius) * 0.58f;
        };
        if (std::ranges::any_of(laid, isOn)) continue;
        laid.push_back(heap);
        const float size = heap.Radius / 2.3f;
        add(heap.Cell, heap.Place, config->_heaps[heap.Picture % config->_heaps.size()], size, HeapLayer);
        // A shade is laid where the heap comes near the border, for radius 3 within 3.5 tiles. It
        // is shifted towards smaller X and Y in proportion to the radius.
        if (toBorder.At(heap.Cell) < heap.Radius + 0.5f)
            add(heap.Cell, heap.Place - Vec2{0.35f, 0.8f} * heap.Radius, "World/FogShadow", size, ShadeLayer);
    }
}

// The heaps of the neighbouring zones reach over the open one, so all are laid anew.
void LocationZonesShadow::OnOpen(int zone) {
    if (!_zones.Remove(zone)) return;
    // Fading first empties the containers, so that clearing _data in SetData doesn't cut the old
    // heaps off while they fade.
    for (auto& [id, sprites] : _data)
        sprites.FadeOut();
    // SetData assigns its argument to _zones, so it is given a copy rather than the member itself.
    SetData(ZonesData(_zones));
}

}  // namespace game
