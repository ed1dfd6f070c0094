#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "location/loading/LocationLayout.h"

namespace engine {
class SceneObject;
class Sprite;
class SpriteView;
}  // namespace engine

namespace game {

// A cloud of the fog: how many cells it covers, and how it may look.
struct FogConfig {
    Vec2Int _size;  // x counts the cells along y, and y those along x
    std::vector<std::string> _sprites;

    static constexpr auto members() { return fields<&FogConfig::_size, &FogConfig::_sprites>; }
};

// "QV_Loc_FogConfig" in the content: the clouds, those that are preferred first. The last is for one cell.
struct LocationZoneFogConfig {
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const LocationZoneFogConfig> Read(std::string_view bytes, const std::string& key);

    std::vector<FogConfig> _fogs;
    std::vector<std::string> _heaps, _wisps;  // what lies over and around these

    static constexpr auto members() {
        using T = LocationZoneFogConfig;
        return fields<&T::_fogs, &T::_heaps, &T::_wisps>;
    }
};

// Pictures that lie over a closed zone and fade away together.
class ZoneSprites {
public:
    ZoneSprites(SceneObject& parent, const std::string& name);
    ~ZoneSprites();
    ZoneSprites(const ZoneSprites&) = delete;
    ZoneSprites& operator=(const ZoneSprites&) = delete;

    // Higher layers cover lower ones.
    SpriteView& Add(const std::string& name, Vec2 position, std::shared_ptr<const Sprite> sprite,
                    int layer = 0);
    void FadeOut();  // after which they are gone

private:
    Ref<SceneObject> _container;
};

// Where the clouds of a zone lie. They are laid one by one, each the first that fits on cells that are still
// free; when the pictures of all have been used up, all begin anew.
struct ZoneCloud {
    Vec2Int Cell;
    const std::string* Sprite;
};
std::vector<ZoneCloud> LayClouds(std::vector<Vec2Int> cells, const std::vector<FogConfig>& shapes);

// Covers the closed zones with clouds, and draws them away when a zone opens. The scenery there comes out
// then.
class LocationZonesFog : public BaseHandler {
public:
    // Nothing but the scenery may stand on the location yet.
    void SetData(const ZonesData& zones);

    void OnInitialize() override;
    void Dispose() override;

private:
    void HideScenery();
    void OnOpen(int zone);
    // The closed zone whose clouds lie where the scenery stands, but for the one that opens; -1: none.
    int ZoneOver(const SceneObject& scenery, int opened = -1) const;

    std::map<int, ZoneSprites> _data;
    std::multimap<int, Ref<SceneObject>> _scenery;
};

// Hides the straight borders of the closed zones under heaps of clouds that tower over the others, with wisps
// before them and shade below.
class LocationZonesShadow : public BaseHandler {
public:
    // The cells must know the zones already.
    void SetData(const ZonesData& zones);

    void OnInitialize() override;
    void Dispose() override;

private:
    void Lay(const std::vector<Vec2Int>& cells, const std::set<Vec2Int>& scenery, ZoneSprites& sprites);
    void OnOpen(int zone);

    ZonesData _zones;
    std::map<int, ZoneSprites> _data;
};

}  // namespace game
