#pragma once

#include <functional>
#include <memory>

#include "core/types/CharacterType.h"
#include "location/walking/MovingComponent.h"

namespace game {

class CharacterNPC;
class MapObjectBase;
enum class NPCType;
enum class PetState : int;

// How a character behaves by itself, in one of its roles. The character keeps it when it takes up another
// one.
class CharacterStrategyBase : public MovingComponent {
public:
    CharacterStrategyBase(CharacterNPC& character, IsoObject& figure, bool canMoveDiagonally,
                          float movementSpeed);

    // --- its part in the character's life ---

    virtual void PostInit() = 0;  // the character is in the location now, but out of sight
    virtual void ReInit() = 0;    // it takes up the role
    virtual void Leave() = 0;     // it takes up another one, or is gone
    virtual void SaveCharacter();
    virtual void UpdateState(PetState) {}  // for pets
    virtual void UseDebrisAbility() {}

    // --- orders ---

    void MoveToTile(Vec2Int tile) { MoveToTile({float(tile.X), float(tile.Y)}, true); }
    // Walks there, works on it, and calls `onAction` at the moment when that has an effect.
    void MoveToMapObject(Ref<MapObjectBase> object, std::function<void()> onAction);
    void ActionFinished();
    // Stops where it is, as if it had arrived.
    void EndWay();
    // Comes out from under what stands on its tile, or on the one where it is going.
    void MakeWay(bool atOnce);
    bool IsDestroyingDebris() const { return _isDestroyingDebris; }

protected:
    // Does nothing while a scenario leads the character, or while it works.
    void MoveToTile(const Vec3& tile, bool scenario);
    // One of the free tiles near a position, or else the one where the character is.
    Vec3 ChooseTileNear(const Vec3& position) const;

    void OnWalk(MovementDirection direction) override;
    void OnMovementToTileStarted(const Vec3& tile) override;
    void OnMovementFinished() override;
    void Fade(const std::function<void()>& done, float time) override;
    void UnFade(const std::function<void()>& done, float time) override;

    CharacterNPC& _character;

private:
    bool HasRoom(Vec2Int tile) const;  // nobody else stands there, or is going to
    void GoToNextAction();
    Vec2Int FindRoomNear(Vec2Int corner, Vec2Int size) const;
    Vec2Int FindPlaceToWork(Vec2Int corner, Vec2Int size) const;

    Ref<MapObjectBase> _mapObject;  // where it is going to work, or is at work
    std::function<void()> _onAction;
    bool _isAtWork = false;  // or on the way there, until the work has had its effect
    bool _isDestroyingDebris = false;
    bool _scenarioMoving = false;
};

// The hero walks where the player taps.
class CharacterStrategyMain : public CharacterStrategyBase {
public:
    using CharacterStrategyBase::CharacterStrategyBase;

    void PostInit() override;
    void ReInit() override;
    void Leave() override;

protected:
    void OnMoved() override;

private:
    void OnTap(Vec2Int cell);
};

// Whoever is there for the hero's sake: comes into sight with the hero and, if that is in the role, follows.
class CharacterStrategyCompanion : public CharacterStrategyBase {
public:
    using CharacterStrategyBase::CharacterStrategyBase;

    void PostInit() override;
    void ReInit() override;
    void Leave() override;

protected:
    virtual void Appear();
    virtual void Follow(const Vec3& tile);
    bool FindMainCharacter();

    Ref<CharacterNPC> _mainCharacter;

private:
    void OnCharacterCreated(CharacterType);
    void OnHeroWalks(const Vec3& tile) { Follow(tile); }
};

std::unique_ptr<CharacterStrategyBase> MakeCharacterStrategy(NPCType role, CharacterNPC& character,
                                                             IsoObject& figure, bool canMoveDiagonally,
                                                             float movementSpeed);

}  // namespace game
