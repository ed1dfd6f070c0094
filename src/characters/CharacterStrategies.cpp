/*
 * Decides how a character walks, works and follows, depending on its role. The base class picks
 * tiles and paths and leaves the walking to MovingComponent; on arrival OnMovementFinished plays
 * the work, if there is any, and reports back through CharacterNPC::FinishMovement. Two flags hold
 * off other orders: _isAtWork until the work has its effect, _isDestroyingDebris until its
 * animation is over. The hero walks where the player taps, and friends choose tiles near the
 * hero's goal. ReInit adds a role's listeners and Leave removes them, so a change of role needs
 * both.
 */
#include "characters/CharacterStrategies.h"

#include <algorithm>
#include <cstdlib>
#include <utility>
#include <vector>

#include "characters/CharacterAnimation.h"
#include "characters/CharacterNPC.h"
#include "characters/CharacterStrategyPet.h"
#include "characters/LocationCharacterHandler.h"
#include "core/utils/Randomizer.h"
#include "engine/base/Contains.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationSaveDataHandler.h"

namespace game {

CharacterStrategyBase::CharacterStrategyBase(CharacterNPC& character, IsoObject& figure,
                                             bool canMoveDiagonally, float movementSpeed)
    : MovingComponent(character.Managers(), figure, canMoveDiagonally, movementSpeed),
      _character(character) {}

void CharacterStrategyBase::SaveCharacter() {
    LocationManager().LocationSaveData().Save(_character);
}

// --- walking ---

void CharacterStrategyBase::MoveToTile(const Vec3& tile, bool scenario) {
    // Neither a scenario's walk nor work without its effect yet gives way to a new order. Once the
    // effect has happened and only the rest of the animation plays, a tap is still ignored, but a
    // scenario may already lead the character away.
    if (_scenarioMoving || _isAtWork || (!scenario && _isDestroyingDebris)) return;
    _scenarioMoving = scenario;
    MoveToTileBase(tile, scenario);
}

// Tells whether the character could stand on the tile: the ground has to be free, and no other
// character may stand there or be on the way there. The character itself doesn't count, so its own
// tile can be free for it.
bool CharacterStrategyBase::HasRoom(Vec2Int tile) const {
    const auto isTaken = [&](const CharacterNPC* other) {
        return other != &_character &&
               (other->Goal() == tile || ToCell(other->Position()) + Vec2Int{1, 1} == tile);
    };
    const auto hasAnimal = [&](const Ref<MapObjectBase>& animal) {
        // An animal's cell is compared as it is, without the step of (1, 1) that is added for
        // characters.
        return animal && ToCell(animal->Position()) == tile;
    };
    return LocationManager().Path().CharactersPath().CheckTileIsFreeForCharacterMove(tile) &&
           std::ranges::none_of(LocationManager().Characters().GetAllCharacters(), isTaken) &&
           std::ranges::none_of(LocationManager().DataHandler().MapAnimalPool().All(), hasAnimal);
}

// Collects the free tiles around the position, then narrows them down by one wish after another
// and picks one of the rest at random. The centre itself is left out, since the one who is
// followed will stand there.
Vec3 CharacterStrategyBase::ChooseTileNear(const Vec3& position) const {
    constexpr int reach = 3;
    const Vec2Int center = ToCell(position);
    const CharactersPathBuilder& path = LocationManager().Path().CharactersPath();
    std::vector<Vec2Int> tiles;
    // The upper bound is excluded: around x = 10 this covers 7 to 12, so the square has 36 tiles,
    // one of them the centre.
    for (int x = center.X - reach; x < center.X + reach; ++x) {
        for (int y = center.Y - reach; y < center.Y + reach; ++y) {
            const Vec2Int tile{x, y};
            if (tile != center && HasRoom(tile)) tiles.push_back(tile);
        }
    }
    // Drops the bad tiles only if a good one remains, so a wish never empties the list. Earlier
    // wishes outrank later ones, which choose only among the tiles still left.
    const auto avoid = [&](const auto& isBad) {
        if (!std::ranges::all_of(tiles, isBad)) std::erase_if(tiles, isBad);
    };
    // Not straight before or behind anybody: from the front that looks like one on the other's shoulders. All
    // set out at once, so it counts where the others are going.
    std::vector<Vec2Int> others{center};
    for (const CharacterNPC* other : LocationManager().Characters().GetAllCharacters())
        if (other != &_character) others.push_back(other->Goal());
    avoid([&](Vec2Int tile) {
        return std::ranges::any_of(others, [&](Vec2Int other) {
            const Vec2Int way = tile - other;
            // Equal differences mean the same diagonal: with somebody at (10, 10), tile (12, 12)
            // differs by (2, 2) and is avoided, while (12, 11) is kept.
            return way.X == way.Y && std::abs(way.X) <= reach;
        });
    });
    // Nor right behind a thing, which would hide the figure until it walks on.
    avoid([&](Vec2Int tile) { return !path.CheckTileIsFreeForCharacterMove(tile - Vec2Int{1, 1}); });
    // Rather where it can walk than where it would have to leap.
    avoid([&](Vec2Int tile) { return GetPath(tile).empty(); });
    // With no free tile around, the character stays where it is.
    const Vec2Int tile = tiles.empty() ? Tile() : Randomizer::GetRandomElement(tiles);
    return {float(tile.X), float(tile.Y)};
}

void CharacterStrategyBase::OnWalk(MovementDirection direction) {
    _character.Animation().PlayWalk(direction);
}

void CharacterStrategyBase::OnMovementToTileStarted(const Vec3& tile) {
    _character.StartMovement(tile);
}

void CharacterStrategyBase::Fade(const std::function<void()>& done, float time) {
    // The scenario's walk is over as soon as the figure begins to fade, so the flag no longer
    // holds off new orders.
    _scenarioMoving = false;
    _character.Animation().Fade(done, time);
}

void CharacterStrategyBase::UnFade(const std::function<void()>& done, float time) {
    _character.Animation().UnFade(done, time);
}

void CharacterStrategyBase::MakeWay(bool atOnce) {
    // The goal counts, not the present place: a character on its way has to give way if something
    // was put where it is going.
    const Vec2Int at = Goal();
    const MapObjectBase* object = LocationManager().Path().CharactersPath().GetMapObjectByTilePosition(at);
    // Nothing needs to be done if the tile is empty or its object lets characters through. A
    // character at work stays until it has finished.
    if (!object || object->IsCharacterCanMoveOnThisTile() || _isAtWork || _isDestroyingDebris) return;
    const Vec2Int room = FindRoomNear(at, {1, 1});
    if (atOnce) return PlaceOn(room);
    std::vector<Node> path = GetPath(room);
    if (path.empty()) {  // the figure stands in the middle of a large thing
        const Vec2Int here = Tile();
        // A path of two nodes, from here straight to the free tile, takes the figure out of the
        // object where the search finds no way.
        path = {{.tileX = here.X, .tileY = here.Y}, {.tileX = room.X, .tileY = room.Y}};
    }
    _character.StartMovement({float(room.X), float(room.Y)});
    _isMoving = true;
    MoveToAnimated(path);
}

// --- working ---

void CharacterStrategyBase::MoveToMapObject(Ref<MapObjectBase> object, std::function<void()> onAction) {
    // Both flags are set together but cleared apart: _isAtWork in ActionFinished, when the effect
    // happens, and _isDestroyingDebris in GoToNextAction, when the animation has ended.
    _isDestroyingDebris = _isAtWork = true;
    _mapObject = object;
    _onAction = std::move(onAction);
    // Without an object there is nothing to walk to, so the callback runs at once and the
    // character is free for the next work.
    if (!object) {
        OnMovementFinished();
        return;
    }
    // The tiles behind the object, first along x, then along y.
    const Vec3 position = object->Position(), size = object->Size();
    const Vec2Int corner{int(position.X), int(position.Y)}, length{int(size.X), int(size.Y)};
    std::vector<Vec2Int> tiles;
    tiles.reserve(size_t(length.X + length.Y));
    // For a corner at (4, 4) and a size of 2 by 2 this loop gives (3, 6) and (4, 6), and the next
    // one (6, 3) and (6, 4). These are the places for which CharacterAnimation knows how to face
    // the object.
    for (int i = 0; i < length.X; ++i)
        tiles.push_back(corner + Vec2Int{i - 1, length.Y});
    for (int i = 0; i < length.Y; ++i)
        tiles.push_back(corner + Vec2Int{length.X, i - 1});

    std::vector<Node> best;
    for (const Vec2Int tile : tiles) {
        if (!HasRoom(tile)) continue;
        std::vector<Node> path = GetPath(tile);
        // The path with the fewest nodes wins. On a tie the earlier tile stays, because the
        // comparison is strict.
        if (!path.empty() && (best.empty() || path.size() < best.size())) best = std::move(path);
    }
    // Without a way to any of these, the character goes as near as it can; without any way it leaps.
    Vec2Int goal;
    if (best.empty()) {
        goal = FindPlaceToWork(corner, length);
        best = GetPath(goal);
    } else {
        goal = {best.back().tileX, best.back().tileY};
    }
    // Announced before the walk or the leap begins, so that friends set out together with the
    // hero.
    _character.StartMovement({float(goal.X), float(goal.Y)});
    if (best.empty()) {
        MoveToImmediately(goal);
    } else {
        _isMoving = true;
        MoveToAnimated(best);
    }
}

// A free tile beside the object, or as near as there is room; if possible one that can be walked to.
Vec2Int CharacterStrategyBase::FindRoomNear(Vec2Int corner, Vec2Int size) const {
    constexpr int reach = 8;
    CharactersPathBuilder& path = LocationManager().Path().CharactersPath();
    std::vector<Vec2Int> tiles = GetCellsAround(corner, size, reach);
    // The side corner is put in front and so is tried before the others: for a corner at (4, 4)
    // and a size of 2 by 2 it is (6, 3).
    tiles.insert(tiles.begin(), corner + Vec2Int{size.X, -1});
    std::erase_if(tiles, [&](Vec2Int tile) { return !HasRoom(tile); });
    // With no room within reach the answer is the character's own tile, so callers get a tile in
    // any case.
    if (tiles.empty()) return Tile();
    const auto reached = std::ranges::find_if(
        tiles, [&](Vec2Int tile) { return !path.GetCharacterPath(Tile(), tile, false).empty(); });
    // If none of the free tiles can be walked to, the first one is still returned, and the caller
    // has to manage without a path.
    return reached != tiles.end() ? *reached : tiles.front();
}

// Nobody works from afar. If FindRoomNear's tile is further away than `reach`, the character takes one beside
// the object all the same: on its own side of the water, and where somebody stands only if there is no other.
Vec2Int CharacterStrategyBase::FindPlaceToWork(Vec2Int corner, Vec2Int size) const {
    constexpr int reach = 2;
    const CharactersPathBuilder& path = LocationManager().Path().CharactersPath();
    std::vector<Vec2Int> near = GetCellsAround(corner, size, reach);
    const Vec2Int room = FindRoomNear(corner, size);
    if (Contains(near, room)) return room;
    // Free tiles move to the front and keep their order among themselves, so the search below
    // comes to a taken one only after all the free ones have failed.
    std::stable_partition(near.begin(), near.end(), [&](Vec2Int tile) { return HasRoom(tile); });
    const auto beside = std::ranges::find_if(near, [&](Vec2Int tile) {
        return path.CheckTileIsFreeForCharacterMove(tile) && path.IsOnOneBank(Tile(), tile);
    });
    // If no tile beside the object will do, the distant one from FindRoomNear is better than none.
    return beside != near.end() ? *beside : room;
}

void CharacterStrategyBase::OnMovementFinished() {
    _scenarioMoving = false;
    // The object may be gone by the time the character arrives. Then there is no animation, but
    // the callback still runs and the next action follows.
    if (_isAtWork && _mapObject) {
        _character.HushSteps();
        // The first callback is for the moment of the effect, the second for the end of the
        // animation. Both are bound to the life of this strategy.
        _character.Animation().PlayAction(*_mapObject, Tile(), whileAlive(this, [this] { ActionFinished(); }),
                                          whileAlive(this, [this] { GoToNextAction(); }));
    } else {
        ActionFinished();
        GoToNextAction();
    }
}

// May be called twice for the same work, once by StopAction and once by the animation; the second
// call finds no callback. The state is cleared before the callback runs, so that new work ordered
// from within it isn't wiped.
void CharacterStrategyBase::ActionFinished() {
    _isAtWork = false;
    _mapObject = nullptr;
    if (const auto onAction = std::exchange(_onAction, nullptr)) onAction();
}

// Breaks off a walk as if the character had arrived. Work isn't looked at here, because
// CharacterNPC::UpdateNpcType has already completed it through StopAction.
void CharacterStrategyBase::EndWay() {
    if (!IsMoving()) return;
    StopCharacter();
    _scenarioMoving = false;
    GoToNextAction();
}

void CharacterStrategyBase::GoToNextAction() {
    // Cleared before FinishMovement, which asks for the next object and so may set the flag again
    // for new work.
    _isDestroyingDebris = false;
    _character.Animation().PlayIdle();
    _character.FinishMovement();
}

// --- the hero ---

void CharacterStrategyMain::PostInit() {
    _character.CharacterInit();
}

void CharacterStrategyMain::ReInit() {
    LocationManager().Input().OnPointerClickUpOnGrid.Add(on<&CharacterStrategyMain::OnTap>(this));
    // The hero's position is announced at once, without waiting for the first step, so that
    // listeners know it from the start.
    OnMoved();
}

void CharacterStrategyMain::Leave() {
    LocationManager().Input().OnPointerClickUpOnGrid.Remove(on<&CharacterStrategyMain::OnTap>(this));
}

void CharacterStrategyMain::OnTap(Vec2Int cell) {
    // In any other state of the input a tap has a different purpose, and the hero stays.
    if (LocationManager().Input().State() == LocationInputHandlerState::Normal)
        MoveToTile({float(cell.X), float(cell.Y)}, false);
}

void CharacterStrategyMain::OnMoved() {
    LocationManager().Characters().OnMainCharacterMovement.Invoke(_isoObject->Position());
}

// --- friends ---

bool CharacterStrategyCompanion::FindMainCharacter() {
    if (!_mainCharacter) _mainCharacter = LocationManager().Characters().Find(NPCType::Main);
    return bool(_mainCharacter);
}

void CharacterStrategyCompanion::PostInit() {
    // A friend appears only when there is a hero, whatever the order in which the characters are
    // created.
    if (FindMainCharacter()) {
        Appear();
    } else {
        LocationManager().Characters().OnCharacterCreated.Add(
            on<&CharacterStrategyCompanion::OnCharacterCreated>(this));
    }
}

void CharacterStrategyCompanion::OnCharacterCreated(CharacterType) {
    // The character just created may be somebody else. The listener stays until the hero is found.
    if (!FindMainCharacter()) return;
    LocationManager().Characters().OnCharacterCreated.Remove(
        on<&CharacterStrategyCompanion::OnCharacterCreated>(this));
    Appear();
}

void CharacterStrategyCompanion::Appear() {
    _character.CharacterInit();
    // Needed again for a friend who came before the hero: when UpdateNpcType called ReInit, there
    // was nobody to listen to yet.
    ReInit();
}

void CharacterStrategyCompanion::ReInit() {
    // A Static character appears like a friend but doesn't follow.
    if (_character.NpcType() != NPCType::Static && FindMainCharacter())
        _mainCharacter->MovementToTileStarted.Add(on<&CharacterStrategyCompanion::OnHeroWalks>(this));
}

void CharacterStrategyCompanion::Leave() {
    // The friend may leave while still waiting for the hero, so this listener has to go as well as
    // the one on the hero.
    LocationManager().Characters().OnCharacterCreated.Remove(
        on<&CharacterStrategyCompanion::OnCharacterCreated>(this));
    if (_mainCharacter)
        _mainCharacter->MovementToTileStarted.Remove(on<&CharacterStrategyCompanion::OnHeroWalks>(this));
}

void CharacterStrategyCompanion::Follow(const Vec3& tile) {
    // A friend who is on the way to the very tile that the hero has chosen looks for another one.
    if (!IsMoving() || Goal() == ToCell(tile)) MoveToTile(ChooseTileNear(tile), false);
}

// --- all of them ---

std::unique_ptr<CharacterStrategyBase> MakeCharacterStrategy(NPCType role, CharacterNPC& character,
                                                             IsoObject& figure, bool canMoveDiagonally,
                                                             float movementSpeed) {
    if (role == NPCType::Main)
        return std::make_unique<CharacterStrategyMain>(character, figure, canMoveDiagonally, movementSpeed);
    if (role == NPCType::Pet)
        return std::make_unique<CharacterStrategyPet>(character, figure, canMoveDiagonally, movementSpeed);
    // Every role other than the hero's and the pet's gets this strategy, Helper and Static
    // included. The role None doesn't come here, since UpdateNpcType returns before.
    return std::make_unique<CharacterStrategyCompanion>(character, figure, canMoveDiagonally, movementSpeed);
}

}  // namespace game
