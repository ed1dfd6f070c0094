// Makes the locations that the game loads from the drawings in locations/: for each its view and its layout,
// and beside them the templates of everything that can stand there.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <set>
#include <stdexcept>

#include "content/map/Changes.h"
#include "content/map/LayoutCheck.h"
#include "content/map/LocationText.h"
#include "content/map/Types.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/render/Sprite.h"
#include "engine/world/IsoWorld.h"
#include "location/objects/MapObjectKinds.h"

namespace fs = std::filesystem;
using engine::IsoWorld;
using engine::Json;
using engine::Vec2;

namespace map {
namespace {

constexpr float Storey = 0.92f;  // in the world's units
// Shared by the four ground pictures and the collider of the path, so a change moves both.
constexpr int GroundOrder = -100;
constexpr int OrderInTheAir = 100;
constexpr std::string_view Mill = "Building_Craft_3";  // its sails turn; the others only rattle
constexpr int FirstSkin = 101;                         // those that players buy are states of their own
constexpr const char* Sea = "#2aa7c4";

// People and animals that leave their tile.
bool IsWalker(const Type& type) {
    // The component decides, not the name. FigureOf gives walkers with a figure of their own a
    // WalkingFigure in place of the skeletal state, and MakeTemplates adds an offset to their
    // template.
    constexpr std::string_view all[] = {"MapObjectAnimalMovable", "MapObjectDailyTask",
                                        "MapObjectDecorWander", "MapObjectPasserby"};
    return std::ranges::count(all, type.Component) > 0;
}

Json Pair(Vec2 vector) {
    return Json::Array{vector.X, vector.Y};
}
Json Node(const char* name, Json::Object rest) {
    rest.insert(rest.begin(), {"name", name});
    return rest;
}

// Makes the files of a run and remembers their keys. Each JSON file for the game has to go through
// Write: one that was written past it would be missing in the record, and would stay in the
// content folder when nothing makes it any more.
class Maker {
public:
    Maker(fs::path sources, fs::path content, fs::path record)
        : _sources(std::move(sources)), _content(std::move(content)), _record(std::move(record)) {}

    void Make() {
        // Removal comes last because it needs the keys of the whole run. If something throws
        // before, nothing is removed and the old record stays. Scenery gets no templates, as
        // ViewOf puts it straight into the view.
        for (const Type& type : Types()) {
            if (!type.Component.empty() && type.Component != Character) {
                if (!game::IsMapObjectType(type.Name))
                    throw std::runtime_error("src/location/objects/MapObjectKinds.cpp must list " +
                                             type.Name);
                MakeTemplates(type);
            }
        }
        MakeFog();
        for (const auto& entry : fs::directory_iterator(_sources))
            if (entry.path().extension() == ".txt") MakeLocation(entry.path());
        RemoveOld();
    }

private:
    void Write(const std::string& key, const Json& json) {
        const fs::path path = _content / (key + ".json");
        const std::string text = json.Write();
        // An unchanged file isn't touched, so it keeps its time. A missing one compares unequal
        // and is written. The key is recorded either way, or RemoveOld would delete a file that is
        // still wanted.
        if (engine::ReadFile(path) != text) engine::WriteFile(path, text);
        _made.insert(key);
    }

    // Removes what the last run has made, but this one has not.
    void RemoveOld() const {
        Json keys;
        for (const std::string& key : _made)
            keys.Items().emplace_back(key);
        // On the first run there is no record and so nothing to remove. For a file that is already
        // gone, fs::remove just returns false.
        if (const auto old = engine::ReadFile(_record); old && !old->empty()) {
            const Json before = Json::Parse(*old);
            for (const Json& key : before.Items())
                if (!_made.contains(key.AsString())) fs::remove(_content / (key.AsString() + ".json"));
        }
        // Written after the removals: if one of them throws, the old record remains and the next
        // run tries again.
        engine::WriteFile(_record, keys.Write());
    }

    bool HasPicture(const std::string& name) const { return fs::exists(_content / (name + ".png")); }

    // --- things ---

    void MakeTemplates(const Type& type) {
        // Writes a template for each state and transition, and at the end the thing's own, which
        // lists those it uses by their short names: State_0 in the list stands for the file whose
        // key is that of the thing with _State_0 added.
        const std::string &name = type.Name, key = "Prefab/QV_Loc_" + name;
        Json::Array states, skins;
        // A figure has a single state and no pictures to count, so count stays 0 and the loops
        // over the states below do nothing.
        if (!type.Figure.empty()) {
            states.emplace_back("State_0");
            Write(key + "_State_0", FigureOf(type));
        }
        int count = 0;
        // States are counted up to the first picture that is missing: with pictures 0, 1 and 2,
        // count becomes 3.
        for (; type.Figure.empty() && HasPicture(PictureOf(type, count)); ++count)
            states.emplace_back(MakeState(type, count));
        if (states.empty()) throw std::runtime_error(name + " has no pictures");
        // A ruin that becomes another building ends with its first step.
        if (type.Component == "MapObjectBuildingEvolution") {
            // State_0 alone is kept in the list, and with a count of 2 the loop below adds
            // State_0_1 and no more, however many pictures there are.
            count = 2;
            states.resize(1);
        }
        if (type.Component.starts_with("MapObjectBuilding") || type.Component == "MapObjectDecor" ||
            type.Component == "MapObjectDecorBridge" || type.Component == "MapObjectTreasureSuper") {
            // One transition fewer than states: three states give State_0_1 and State_1_2.
            for (int i = 0; i < count - 1; ++i)
                states.emplace_back(MakeRebuilding(type, i, i + 1));
        } else if (type.Component == "MapObjectDebris") {
            // One transition for each state, as the last one leads to nothing: two states give
            // State_0_1 and State_1_2, and the second clears the debris away.
            for (int i = 0; i < count; ++i)
                states.emplace_back(MakeClearing(type, i));
        } else if (type.Component.starts_with("MapObjectDynamite")) {
            states.emplace_back("State_0_1");
            Write(key + "_State_0_1",
                  Json::Object{
                      {"base", "Parts/Blast"},
                      {"parts", Json::Object{{"blast", Json::Object{{"position", Pair(MiddleOf(type))}}},
                                             {"bits", Json::Object{{"position", Pair(MiddleOf(type))}}}}}});
        }
        // The find is shown in its last ordinary state. A type with a figure has a count of 0, and
        // max keeps the index from falling to -1.
        if (type.Component.starts_with("MapObjectTreasure") || type.Component == "MapObjectRescueWheel" ||
            type.Component == "MapObjectLandExpansion" || type.Component == "MapObjectBuildingTreasure")
            MakeOpening(type, std::max(count - 1, 0));
        // A building that wears one skin may change to any other, or back.
        std::vector<int> finished{count - 1};
        // With three ordinary states and the skins 101 and 102, finished starts with 2. Skin 101
        // is paired with 2, then 102 with 2 and with 101, each in both directions, which makes six
        // transitions. A skin joins the list after its own pairs, so it is never paired with
        // itself.
        for (int i = FirstSkin; HasPicture(PictureOf(type, i)); ++i) {
            skins.emplace_back(MakeState(type, i));
            for (const int other : finished) {
                states.emplace_back(MakeRebuilding(type, i, other));
                states.emplace_back(MakeRebuilding(type, other, i));
            }
            finished.push_back(i);
        }

        const float height = type.Height * Storey;
        const Vec2 top = MiddleOf(type) + Vec2{0, height};
        Json::Array children{Node("_skinNode", {}), Node("_tooltipPivot", {{"position", Pair(top)}})};
        // Things that hide others are shown flat in the mode in which buildings make room.
        if (height > Storey && type.X * type.Y > 1 &&
            (type.Component.starts_with("MapObjectBuilding") || type.Component == "MapObjectDecor")) {
            MakeHidden(type);
            children.emplace_back(Node("_skinHideModeNode", {}));
            // In that mode the thing lies flat, so its tooltip hangs half a storey over the middle
            // instead of at the full height.
            const Vec2 low = MiddleOf(type) + Vec2{0, Storey / 2};
            children.emplace_back(Node("_hideModeTooltipPivot", {{"position", Pair(low)}}));
        }
        if (type.Component.starts_with("MapObjectField") || type.Component == "MapObjectTreasureLockField")
            children.emplace_back(Node("_contentTransform", {}));
        Json place = SizeOf(type);
        if (IsWalker(type)) place["offset"] = Json::Array{1, 1, 0};
        Write(key, Json::Object{{type.Component, Json::Object{{"_type", name},
                                                              {"_statesName", std::move(states)},
                                                              {"_statesNameSkin", std::move(skins)}}},
                                {"IsoObject", std::move(place)},
                                {"MapObjectTouchController", Json::Object()},
                                {"children", std::move(children)}});
    }

    static std::string PictureOf(const Type& type, int state) {
        // The same form that Collect in Types.cpp takes apart: Decor_12 and 0 give
        // World/Decor_12_State_0.
        return "World/" + type.Name + "_State_" + std::to_string(state);
    }

    std::string MakeState(const Type& type, int state) {
        Json::Array parts{Node("Collider", {{"Collider", Json::Object()}}),
                          Node("Top", {{"position", Pair(TopOf(type, state))}})};
        // The last ordinary state is done, as no picture follows it, and so is every skin, even
        // when another skin follows. Earlier states get no effects, so a building that isn't
        // finished doesn't smoke.
        const bool isDone = !HasPicture(PictureOf(type, state + 1)) || state >= FirstSkin;
        if (isDone) AddEffects(type, parts);
        const bool hasSails = isDone && type.Name == Mill && state < FirstSkin;  // among its effects
        // The turning sails are a part of their own, MillSails, which AddEffects has just added,
        // so the finished mill takes another picture to go with them. Skins keep their own
        // pictures.
        const std::string picture = hasSails ? "World/" + type.Name + "_State_Still" : PictureOf(type, state);
        const std::string name = "State_" + std::to_string(state);
        Json look = Json::Object{{"MapObjectState", Json::Object()},
                                 {"SpriteView", Json::Object{{"sprite", picture}}},
                                 {"children", std::move(parts)}};
        if (type.Component == "MapObjectRescueWheel")
            look["Animator"] = Json::Object{{"clips", Json::Object{{"Action", "Animations/WheelSpin"}}}};
        // The mill gets Animations/MillWork and Animations/MillRest, the other workshops
        // Animations/WorkshopWork and Animations/WorkshopRest. Done and Idle share the clip for
        // rest.
        if (type.Component == "MapObjectBuildingCraft" && isDone) {
            const std::string clips = hasSails ? "Animations/Mill" : "Animations/Workshop";
            look["Animator"] = Json::Object{{"clips", Json::Object{{"Action", clips + "Work"},
                                                                   {"Done", clips + "Rest"},
                                                                   {"Idle", clips + "Rest"}}}};
        }
        Write("Prefab/QV_Loc_" + type.Name + "_" + name, look);
        // The caller puts this short name into its list, and decides whether it counts as a state
        // or as a skin.
        return name;
    }

    // The upper end of the picture over the middle of the thing.
    Vec2 TopOf(const Type& type, int state) const {
        const Vec2 middle = MiddleOf(type);
        const auto picture = engine::Engine::Assets().Resource<engine::Sprite>(PictureOf(type, state));
        const engine::Texture& texture = *picture->Picture;
        const std::vector<uint32_t> pixels = texture.Pixels();
        // The sprite's pivot is a fraction of the picture, and is needed in pixels here. Its y
        // counts from the bottom, unlike the rows of pixels.
        const Vec2 pivot{picture->Pivot.X * float(texture.Width()),
                         picture->Pivot.Y * float(texture.Height())};
        // A strip around the middle is searched, 0.4 units to each side: at 100 pixels to a unit,
        // 40 columns left and 40 right. The loop keeps it inside the picture.
        const int center = int(pivot.X + middle.X * picture->PixelsPerUnit);
        const int half = int(picture->PixelsPerUnit * 0.4f);
        for (int y = 0; y < texture.Height(); ++y) {
            for (int x = std::max(center - half, 0); x < std::min(center + half, texture.Width()); ++x) {
                // The alpha is in the upper eight bits. Pixels that are less than half opaque,
                // such as a soft edge, don't count as part of the thing.
                if (pixels[size_t(y) * size_t(texture.Width()) + size_t(x)] >> 24 < 128) continue;
                // Turns the row into units over the pivot: row 30 of 200, with the pivot at 50 and
                // 100 pixels to a unit, gives (200 - 30 - 50) / 100 = 1.2. Rows are searched from
                // the top, so the first hit is the highest.
                return {middle.X, (float(texture.Height() - y) - pivot.Y) / picture->PixelsPerUnit};
            }
        }
        // With nothing opaque in the strip, the top falls back to the middle of the tiles.
        return middle;
    }

    static Json FigureOf(const Type& type) {
        // The game supplies this figure itself, so the state gets no model, collider or
        // animations.
        if (type.Figure == Nobody) return Json::Object{{"MapObjectState", Json::Object()}};
        const Vec2 middle = MiddleOf(type);
        const float width = 0.4f, height = type.Height * Storey;
        Json::Array corners;
        // A rectangle 0.8 units wide, from the feet to the full height: 1.2 storeys are 1.104
        // units. The collider is placed at the middle like the figure, so these points count from
        // there.
        for (const Vec2 corner : {Vec2{-width, 0}, {width, 0}, {width, height}, {-width, height}})
            corners.emplace_back(Pair(corner));
        Json figure = Json::Object{{"model", "Figures/" + std::string(type.Figure)}};
        if (!type.Skin.empty()) figure["skin"] = type.Skin;
        Json state = Json::Object();
        if (IsWalker(type)) {
            state["MapObjectState"] = Json::Object();
            state["WalkingFigure"] =
                Json::Object{{"_idleAnimation", Clips("Idle")}, {"_walkAnimation", Clips("Walk")}};
        } else {
            state["MapObjectStateSkeletal"] = Json::Object();
        }
        Json::Array children{Json::Object{{"position", Pair(middle)}, {"Figure", std::move(figure)}}};
        // A passerby gets a sorting order of its own and no collider; the other figures get a
        // collider and no such order.
        if (type.Component == "MapObjectPasserby") {
            state["SortingGroup"] = Json::Object{{"order", OrderInTheAir}};
        } else {
            children.emplace_back(Json::Object{{"position", Pair(middle)},
                                               {"Collider", Json::Object{{"points", std::move(corners)}}}});
        }
        state["children"] = std::move(children);
        return state;
    }

    static Json Clips(const char* name) { return Json::Array{Json::Array{name, 100}}; }

    static void AddEffects(const Type& type, Json::Array& parts) {
        for (const Effect& effect : Effects()) {
            if (effect.Type != type.Name) continue;
            // The tiles become a point on the plane, and the height is added to it in storeys:
            // 1.17 for Decor_1 lifts the spray by about 1.08 units.
            const Vec2 at = IsoWorld::ToPlane({effect.At.X, effect.At.Y}) + Vec2{0, effect.At.Z * Storey};
            parts.emplace_back(Json::Object{{"base", "Parts/" + std::string(effect.Part)},
                                            {"position", Json::Array{at.X, at.Y, -0.05f}}});
        }
    }

    static Vec2 MiddleOf(const Type& type) {
        // For 2 by 2 tiles this is the point 1,1, where the four tiles meet; for a single tile it
        // is 0.5,0.5.
        return IsoWorld::ToPlane({float(type.X) / 2, float(type.Y) / 2});
    }

    // How a thing looks while it makes room: its tiles, with a small icon on them.
    void MakeHidden(const Type& type) {
        const std::string& name = type.Name;
        Json::Array parts;
        for (int i = 0; i < type.X * type.Y; ++i) {
            // Counts through the tiles row by row: of 3 by 2 tiles, number 4 is at 1,1. The
            // division has to be done in whole numbers, before the conversion to float.
            const Vec2 tile = IsoWorld::ToPlane({float(i % type.X), float(i / type.X)});
            parts.emplace_back(Json::Object{{"position", Pair(tile)},
                                            {"SpriteView", Json::Object{{"sprite", "World/TileMarked"}}}});
        }
        parts.emplace_back(
            Json::Object{{"position", Json::Array{MiddleOf(type).X, MiddleOf(type).Y, -0.1f}},
                         {"scale", 0.3f},
                         {"SpriteView", Json::Object{{"sprite", "UIIcon/QV_UI_Icon_" + name}}}});
        // The collider follows the outline of the tiles, corner after corner, and leaves out the
        // height, which the thing doesn't show in this mode.
        Json::Array corners;
        const float x = float(type.X), y = float(type.Y);
        for (const Vec2 corner : {Vec2{0, 0}, {x, 0}, {x, y}, {0, y}})
            corners.emplace_back(Pair(IsoWorld::ToPlane(corner)));
        Write("Prefab/QV_Loc_" + name + "_State_HideMode",
              Json::Object{{"Collider", Json::Object{{"points", std::move(corners)}}},
                           {"children", std::move(parts)}});
    }

    // How a find is opened, in light and sparks, and disappears when it has given everything.
    void MakeOpening(const Type& type, int last) {
        // A picture of the opened find is optional; without one the picture of the given state is
        // used.
        const std::string open = "World/" + type.Name + "_State_Open";
        Json look{Json::Object{
            {"SpriteView", Json::Object{{"sprite", HasPicture(open) ? open : PictureOf(type, last)}}}}};
        Json::Array parts;
        AddEffects(type, parts);
        if (!parts.empty()) look["children"] = std::move(parts);
        const Vec2 middle = MiddleOf(type) + Vec2{0, type.Height * Storey / 3};
        Write("Prefab/QV_Loc_" + type.Name + "_Opening",
              Json::Object{{"base", "Parts/Opening"},
                           {"parts", Json::Object{{"find", std::move(look)},
                                                  {"burst", Json::Object{{"position", Pair(middle)}}}}}});
    }

    // The transition to the next state: what splinters off debris as a part of it goes.
    std::string MakeClearing(const Type& type, int state) {
        // The burst grows with the mean of both sides: its scale is 1 for a single tile and 2 for
        // 2 by 2.
        const std::string transition = "State_" + std::to_string(state) + "_" + std::to_string(state + 1);
        Write("Prefab/QV_Loc_" + type.Name + "_" + transition,
              Json::Object{
                  {"base", "Parts/Clearing"},
                  {"parts", Json::Object{{"burst", Json::Object{{"position", Pair(MiddleOf(type))},
                                                                {"scale", float(type.X + type.Y) / 2}}},
                                         {"bits", Json::Object{{"Particles", BitsOf(type)}}}}}});
        return transition;
    }

    static Json BitsOf(const Type& debris) {
        constexpr struct {
            std::string_view Material, Sprite, Color;
        } all[] = {{"Stone", "Chip", "#ffffff"},      {"Coral", "Chip", "#ff7d86"},
                   {"Kelp", "LeafBit", "#ffffff"},    {"WiltKelp", "Splinter", "#e8c98c"},
                   {"Bamboo", "Splinter", "#d8c39a"}, {"", "Splinter", "#ffffff"}};
        const std::string_view name = debris.Name, material = name.substr(name.find('_') + 1);
        // The material is what follows the first underscore of the name, and the first entry that
        // it begins with decides. The last entry is empty and fits everything, so the search
        // always finds one; it must stay at the end, or it would hide those after it. WiltKelp
        // isn't caught by Kelp, as the comparison starts at the beginning.
        const auto& bits =
            *std::ranges::find_if(all, [&](const auto& each) { return material.starts_with(each.Material); });
        const std::string color(bits.Color);
        // The same color three times, the last with 00 added for its alpha.
        return Json::Object{{"sprites", Json::Array{"World/" + std::string(bits.Sprite)}},
                            {"colors", Json::Array{color, color, color + "00"}}};
    }

    // The transition from a state to another, in a cloud of dust.
    std::string MakeRebuilding(const Type& type, int from, int to) {
        // Both looks are bare pictures without effects or colliders. Skins are numbered like other
        // states here: from 101 to 2 is State_101_2.
        const auto look = [&](int state) {
            return Json::Object{{"SpriteView", Json::Object{{"sprite", PictureOf(type, state)}}}};
        };
        const std::string transition = "State_" + std::to_string(from) + "_" + std::to_string(to);
        Write("Prefab/QV_Loc_" + type.Name + "_" + transition,
              Json::Object{
                  {"base", "Parts/Rebuilding"},
                  {"parts", Json::Object{{"before", look(from)},
                                         {"after", look(to)},
                                         {"dust", Json::Object{{"position", Pair(MiddleOf(type))},
                                                               {"scale", float(type.X + type.Y) / 6}}}}}});
        return transition;
    }

    static Json SizeOf(const Type& type) {
        // The sides stay in tiles, but the height goes from storeys to the world's units and then
        // to the levels in which IsoWorld counts.
        return Json::Object{
            {"size", Json::Array{type.X, type.Y, type.Height * Storey / IsoWorld::LevelHeight}}};
    }

    Json::Array PicturesOf(const std::string& name) const {
        Json::Array sprites;
        // Pictures are numbered from 1; the first number that is missing ends the list, so a gap
        // hides those after it.
        for (int i = 1; HasPicture(name + std::to_string(i)); ++i)
            sprites.emplace_back(name + std::to_string(i));
        return sprites;
    }

    // The clouds that there are pictures of, the large ones first.
    void MakeFog() {
        Json::Array clouds;
        for (int area = 16; area > 0; --area) {
            for (int w = 1; w <= area; ++w) {
                // Passes once over each pair of sides with this area: 6 gives 1x6, 2x3, 3x2 and
                // 6x1. Clouds of more than 16 tiles aren't looked for.
                if (area % w) continue;
                const int h = area / w;
                Json::Array sprites =
                    PicturesOf("World/Fog_" + std::to_string(w) + "x" + std::to_string(h) + "_");
                // A size without pictures is left out. The sides change places on the way:
                // Fog_2x3_1 is stored under x 3 and y 2.
                if (!sprites.empty())
                    clouds.emplace_back(Json::Object{{"_size", Json::Object{{"x", h}, {"y", w}}},
                                                     {"_sprites", std::move(sprites)}});
            }
        }
        Write("QV_Loc_FogConfig", Json::Object{{"_fogs", std::move(clouds)},
                                               {"_heaps", PicturesOf("World/FogHeap_")},
                                               {"_wisps", PicturesOf("World/FogWisp_")}});
    }

    // --- locations ---

    void MakeLocation(const fs::path& file) {
        const std::string name = file.stem().string();
        const LocationText location = ReadLocation(file);
        // Must come before the view and the layout are made, since these use the result of
        // FindType without testing it for null.
        for (const Thing& thing : location.Things)
            if (!FindType(thing.Type))
                throw std::runtime_error(name + ": there is no " + thing.Type + " in content/art");
        if (!HasPicture("World/" + name + "_Ground_1"))
            throw std::runtime_error(name + " has no ground: add it in content/art/WorldGround.cpp");
        Write("QV_" + name, ViewOf(name, location));
        Json layout = LayoutOf(name, location);
        const Changes changes = Changes::Read(fs::path(file).replace_extension(".changes"));
        // The order matters: the changes are compared with the layout as drawn, so this has to run
        // before Apply alters it. FaultsOf then looks at the drawing and the changes together.
        std::vector<std::string> faults = StraysOf(name, location, changes.ThingsBeside(layout));
        changes.Apply(layout);
        std::ranges::move(FaultsOf(location, layout), std::back_inserter(faults));
        std::string text;
        // The faults go into one error, a line for each with the file in front, so that one run
        // shows them all. Throwing it leaves the layout unwritten.
        for (const std::string& fault : faults)
            text += (text.empty() ? "" : "\n") + file.string() + ": " + fault;
        if (!text.empty()) throw std::runtime_error(text);
        Write("QV_Data_" + name, layout);
    }

    // The coast is drawn round, so a thing on a corner that points at the viewer would stand in the water. If
    // a larger thing is drawn there, its tile stays usable: players may move that thing, and put it back.
    static bool IsFrontCorner(const LocationText& location, Vec2Int cell) {
        const auto thing = std::ranges::find(location.Things, cell, &Thing::Cell);
        if (thing != location.Things.end() && FindType(thing->Type)->X > 1) return false;
        const auto isSea = [&](int x, int y) { return location.GroundAt({cell.X + x, cell.Y + y}) == '~'; };
        // Sea lies on the two sides towards lower x and y, and land on the other two and between
        // them. As GroundAt gives sea beyond the border, a cell at the edge can be a corner too:
        // 0,0 is one if 1,0 and 0,1 and 1,1 are land. Ground drawn as w never is.
        return isSea(-1, 0) && isSea(0, -1) && !isSea(1, 0) && !isSea(0, 1) && !isSea(1, 1) &&
               location.GroundAt(cell) != 'w';
    }

    static Json ViewOf(const std::string& name, const LocationText& location) {
        const Vec2Int size = location.Size();
        Json::Array ground;
        for (int i = 1; i <= 4; ++i) {
            const std::string picture = "World/" + name + "_Ground_" + std::to_string(i);
            ground.emplace_back(
                Json::Object{{"SpriteView", Json::Object{{"sprite", picture}, {"order", GroundOrder}}}});
        }

        // Players can build, and characters walk, wherever there is land without scenery.
        std::vector<std::string> path = location.Ground;
        for (int y = 0; y < size.Y; ++y) {
            for (int x = 0; x < size.X; ++x) {
                char& tile = path[size_t(size.Y - 1 - y)][size_t(x)];
                // IsFrontCorner reads the drawing and not this copy, so tiles that have already
                // been replaced don't affect their neighbours.
                tile = tile == '~' || IsFrontCorner(location, {x, y}) ? ' ' : '#';
            }
        }
        Json::Array scenery;
        for (const Thing& thing : location.Things) {
            const Type* type = FindType(thing.Type);
            // Things with a component go into the layout instead, so the view holds scenery alone.
            if (!type->Component.empty()) continue;
            path[size_t(size.Y - 1 - thing.Cell.Y)][size_t(thing.Cell.X)] = ' ';
            Json iso = SizeOf(*type);
            iso["position"] = Json::Array{thing.Cell.X, thing.Cell.Y, 0};
            scenery.emplace_back(
                Json::Object{{"IsoObject", std::move(iso)},
                             {"SpriteView", Json::Object{{"sprite", "World/" + thing.Type}}}});
        }
        Json::Array rows;
        for (const std::string& row : path)
            rows.emplace_back(row);

        const Vec2 middle = IsoWorld::ToPlane({float(size.X) / 2, float(size.Y) / 2});
        // The map is a diamond on the plane, (x + y) / 2 tiles wide and high, and this is half of
        // that: 20 by 12 tiles reach 8 tile widths to each side of the middle.
        const Vec2 half{float(size.X + size.Y) * IsoWorld::TileWidth / 4,
                        float(size.X + size.Y) * IsoWorld::TileHeight / 4};
        // The camera starts at the hero.
        const auto hero = std::ranges::find(location.Things, "Character_Tidewick", &Thing::Type);
        // Without a hero in the drawing, the camera starts over the middle of the map.
        const engine::Vec3 start = hero != location.Things.end()
                                       ? engine::Vec3(float(hero->Cell.X), float(hero->Cell.Y))
                                       : engine::Vec3(float(size.X) / 2, float(size.Y) / 2);
        // The corner with the smallest coordinates, then the width and the height.
        const Json bounds = Json::Array{middle.X - half.X, middle.Y - half.Y, half.X * 2, half.Y * 2};
        // Only # stands for a tile; where the loops above have left a space, the path has none.
        const Json map =
            Json::Object{{"tiles", Json::Object{{"#", "Palette/Path"}}}, {"rows", std::move(rows)}};
        return Json::Object{
            {"LocationView", Json::Object{{"_pathTile", "Palette/Path"},
                                          {"_buildIndicatorTile", "Palette/Indicator"},
                                          {"cameraBounds", bounds}}},
            {"children",
             Json::Array{
                 Node("Camera", {{"position", Pair(IsoWorld::ToPlane(start))},
                                 {"Camera", Json::Object{{"background", Sea}}}}),
                 Node("Ground", {{"position", Pair(middle)}, {"children", std::move(ground)}}),
                 Node("_tileMapPath",
                      {{"TileMap", Json::Object{{"ground", map}}},
                       {"Collider", Json::Object{{"everywhere", true}, {"order", GroundOrder}}},
                       {"MapObjectTouchController", Json::Object()}}),
                 Node("_tileMapIndicator", {{"TileMap", Json::Object()}}),
                 Node("_fogHintTilemap", {{"TileMap", Json::Object()}}),
                 Node("_isoWorld", {{"IsoWorld", Json::Object()}, {"children", std::move(scenery)}})}}};
    }

    static Json LayoutOf(const std::string& name, const LocationText& location) {
        std::vector<Thing> things;
        std::ranges::copy_if(location.Things, std::back_inserter(things),
                             [](const Thing& thing) { return !FindType(thing.Type)->Component.empty(); });
        // The sort is stable, so things of one type stay in the order in which they were read.
        std::ranges::stable_sort(things, {}, &Thing::Type);
        Json objects = Json::Object(), characters = Json::Object(), zones = Json::Object();
        for (const Thing& thing : things) {
            if (FindType(thing.Type)->Component == Character) {
                // Characters are written one tile lower on both axes than they are drawn: 12,8
                // becomes 11,7. They are kept by type and not by id, so a type has one place at
                // most.
                const Json place = Json::Object{{"x", thing.Cell.X - 1}, {"y", thing.Cell.Y - 1}, {"z", 0}};
                characters[thing.Type] = Json::Object{{"Position", place}};
                continue;
            }
            Json object = Json::Object{{"Type", thing.Type}};
            // Left out when it is 0, as Flip is when it is false, so the layout names just what
            // differs from the defaults of Thing.
            if (thing.State) object["StateId"] = thing.State;
            object["Position"] = Json::Object{{"x", thing.Cell.X}, {"y", thing.Cell.Y}, {"z", 0}};
            if (thing.Flip) object["Flip"] = true;
            objects[IdOf(name, thing)] = std::move(object);
        }
        for (const auto& [id, zone] : location.Zones) {
            Json::Array cells, triggers;
            for (const Vec2Int cell : zone.Cells)
                cells.emplace_back(Json::Object{{"x", cell.X}, {"y", cell.Y}, {"z", 0}});
            for (const std::vector<Vec2Int>& group : zone.Opens) {
                Json::Array ids;
                for (const Vec2Int cell : group) {
                    // The cell has to be the one at which the thing begins: a thing of 2 by 2
                    // tiles at 12,8 isn't found under 13,9. Scenery isn't found either, as it has
                    // been left out of these things.
                    const auto thing = std::ranges::find(things, cell, &Thing::Cell);
                    if (thing == things.end())
                        throw std::runtime_error(name + ": \"opens\" names the cell " +
                                                 std::to_string(cell.X) + "," + std::to_string(cell.Y) +
                                                 ", but no thing begins there");
                    ids.emplace_back(IdOf(name, *thing));
                }
                // Each group stays a list of its own, because the things of one whole group are
                // enough to open the zone.
                triggers.emplace_back(std::move(ids));
            }
            zones[std::to_string(id)] =
                Json::Object{{"Cells", std::move(cells)}, {"Triggers", std::move(triggers)}};
        }
        return Json::Object{{"LocationType", name},
                            {"mapObjects", std::move(objects)},
                            {"characters", std::move(characters)},
                            {"zones", std::move(zones)}};
    }

    fs::path _sources, _content, _record;
    // Keys without .json, as Write gets them. The set keeps them sorted, so the same files give
    // the same record in each run.
    std::set<std::string> _made;
};

}  // namespace
}  // namespace map

int main(int count, char** arguments) {
    // The program's own name is the first of the four.
    if (count != 4) {
        std::fprintf(stderr, "map_builder LOCATIONS CONTENT RECORD\n");
        return 2;
    }
    try {
        // Needed although the variable isn't used by name: TopOf loads pictures through
        // Engine::Assets(). It has to live until Make is done, and it stands inside the try so
        // that an exception from its start is reported too.
        const engine::Engine engine({.ResourcesFolder = arguments[2], .Window = false});
        map::Maker(arguments[1], arguments[2], arguments[3]).Make();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
