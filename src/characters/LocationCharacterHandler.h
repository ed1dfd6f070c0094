#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "core/records/Table.h"
#include "core/types/CharacterType.h"
#include "engine/base/Math.h"

namespace game {

class CharacterNPC;
class MapObjectBase;
struct Scenario;
enum class NPCType;

// Knows the characters of the loaded location, and gives them their work: what the player wants cleared away
// waits here until one of those who do that is free.
class LocationCharacterHandler : public BaseHandler {
public:
    // --- who is there ---

    void Add(CharacterNPC& character);
    void TryRemove(CharacterType type);
    CharacterNPC* TryGet(CharacterType type) const;  // null, and a warning, when there is none
    CharacterNPC* TryGet(NPCType role) const;        // the first one of that role
    CharacterNPC* Find(NPCType role) const;          // the same without a warning
    CharacterType GetMain() const;                   // Character_None without a hero
    std::vector<CharacterNPC*> GetAllCharacters() const;
    // Whether nobody stands on the tile. Those who are passing don't count.
    bool CanMoveCharacter(const Vec3& tile) const;
    void SaveCharacters();

    OneListener<CharacterType> OnCharacterCreated;
    OneListener<const Vec3&> OnMainCharacterMovement;  // about once a tile

    // --- work ---

    // Work on an object: `onAction` is called when it is done, `onCancel` if nobody will come.
    struct Order {
        Ref<MapObjectBase> Object;
        std::function<void()> OnAction;
        std::function<void()> OnCancel;
    };
    void MoveToMapObject(Order order);
    // Cancels all that waits.
    void ClearQueue();

    // The character is free, and takes up what waits next.
    void AddToQueue(CharacterNPC& character);
    void MoveToNextMapObject();

    OneListener<> OnDebrisAddedToQueue;
    OneListener<> OnAllDebrisRemoved;  // also when nobody is free, and by ClearQueue
    // What waits, in its order, and then what is being worked on.
    OneListener<const std::vector<Ref<MapObjectBase>>&> MapObjectsChanged;

    void OnInitialize() override;
    void Dispose() override;

private:
    bool IsQueued(const CharacterNPC& character) const;
    void FillQueue();
    void CancelWaiting();
    void FinishActions();
    void OnScenarioRan(const Scenario&) { FinishActions(); }
    void ClearAll();
    void OnObjectPlaced(MapObjectBase&) { MakeWay(); }
    void MakeWay();
    void OnLoaded();
    void TellChange();

    Table<CharacterType, Ref<CharacterNPC>> _characters;
    std::deque<Ref<CharacterNPC>> _activeCharacters;  // free to work
    std::deque<Order> _inWait;
    Table<CharacterType, Ref<MapObjectBase>> _inUse;  // what each was sent to last
    int _debrisToBeRemovedCounter = 0;
};

}  // namespace game
