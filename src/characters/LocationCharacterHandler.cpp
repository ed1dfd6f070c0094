/*
 * Registers the characters of a location and matches waiting orders with characters who are free
 * to work. An order goes from _inWait to _inUse when MoveToNextMapObject pairs it with the front
 * of _activeCharacters, and the callback given to the character reports the work and counts it
 * off. AddToQueue brings a character back and ends its entry in _inUse. Loading another location,
 * or the start of a scenario, cancels what still waits.
 */
#include "characters/LocationCharacterHandler.h"

#include <algorithm>
#include <utility>

#include "characters/CharacterNPC.h"
#include "core/log/Log.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {
namespace {

// Keeps everybody but the hero and the helpers out of the work queue; AddToQueue and FillQueue
// both rely on it.
bool CanWork(const CharacterNPC& character) {
    return character.NpcType() == NPCType::Main || character.NpcType() == NPCType::Helper;
}

}  // namespace

void LocationCharacterHandler::OnInitialize() {
    // Runs before the next location loads, so that characters and orders of the old one are not
    // carried over.
    Subscribe(LocationManager().Loader().PreLoad(), on<&LocationCharacterHandler::ClearAll>(this));
    Subscribe(LocationManager().Loader().Initialized(), on<&LocationCharacterHandler::OnLoaded>(this));
    Subscribe(LocationManager().DataHandler().OnMapObjectApplyOnGrid,
              on<&LocationCharacterHandler::OnObjectPlaced>(this));
    Subscribe(Scenarios().Director().Ran(), on<&LocationCharacterHandler::OnScenarioRan>(this));
    Subscribe(Scenarios().Director().CompleteAll(), on<&LocationCharacterHandler::MakeWay>(this));
}

void LocationCharacterHandler::Dispose() {
    ClearAll();
}

// --- who is there ---

void LocationCharacterHandler::Add(CharacterNPC& character) {
    const CharacterType type = character.Type();
    const bool isNew = !_characters.Contains(type);
    if (!isNew) MVC::Log::Info(Channel::Warning, "Character {0} already exist!", NameOf(type));
    // A second character of the same type takes the place of the first, and the creation event is
    // not sent again. The table is filled before the event, so listeners can already look the
    // character up.
    _characters.Set(type, &character);
    AddToQueue(character);
    if (isNew) OnCharacterCreated.Invoke(type);
}

void LocationCharacterHandler::TryRemove(CharacterType type) {
    // Entries whose character no longer exists are dropped along the way.
    std::erase_if(_activeCharacters, [&](const Ref<CharacterNPC>& character) {
        return !character || character->Type() == type;
    });
    _characters.Remove(type);
}

CharacterNPC* LocationCharacterHandler::TryGet(CharacterType type) const {
    const Ref<CharacterNPC>* found = _characters.Find(type);
    // The entry can outlive its character; an empty reference counts as not found.
    if (found && *found) return found->Get();
    MVC::Log::Info(Channel::Warning, "Character {0} NOT FOUND!", NameOf(type));
    return nullptr;
}

CharacterNPC* LocationCharacterHandler::TryGet(NPCType role) const {
    CharacterNPC* character = Find(role);
    if (!character) MVC::Log::Info(Channel::Warning, "Character {0} NOT FOUND!", NameOf(role));
    return character;
}

CharacterNPC* LocationCharacterHandler::Find(NPCType role) const {
    const std::vector<CharacterNPC*> all = GetAllCharacters();
    const auto found = std::ranges::find(all, role, &CharacterNPC::NpcType);
    return found != all.end() ? *found : nullptr;
}

CharacterType LocationCharacterHandler::GetMain() const {
    const CharacterNPC* main = TryGet(NPCType::Main);
    return main ? main->Type() : CharacterType::Character_None;
}

std::vector<CharacterNPC*> LocationCharacterHandler::GetAllCharacters() const {
    // The result is a separate list without empty references, so callers can use each pointer
    // unchecked and don't walk the table itself while they call into characters.
    std::vector<CharacterNPC*> all;
    for (const auto& [type, character] : _characters) {
        if (character) all.push_back(character.Get());
    }
    return all;
}

// A character has the position of the tile before its own, in x and in y.
bool LocationCharacterHandler::CanMoveCharacter(const Vec3& tile) const {
    // A character at (4, 6) occupies tile (5, 7), as (4, 6) + (1, 1) - (5, 7) is zero. Halfway to
    // the next tile, at (4.5, 6), it is 0.5 off and blocks neither. The small tolerance absorbs
    // rounding.
    return std::ranges::none_of(_characters, [&](const auto& entry) {
        return entry.second && (entry.second->Position() + Vec3{1, 1} - tile).Length() < 1e-5f;
    });
}

// Nobody disappears under what the player builds. In a scene everybody stands where the scene wants it, even
// if something was built there, and steps aside after the scene.
void LocationCharacterHandler::MakeWay() {
    // Objects placed during loading are passed over here; OnLoaded then deals with all characters
    // in one go.
    if (!LocationManager().Loader().IsLoaded() || Scenarios().Director().Processing()) return;
    for (CharacterNPC* character : GetAllCharacters())
        character->MakeWay(false);
}

void LocationCharacterHandler::OnLoaded() {
    for (CharacterNPC* character : GetAllCharacters())
        character->MakeWay(true);
}

void LocationCharacterHandler::SaveCharacters() {
    MVC::Log::Info(Channel::Character, "Save Character All {0}",
                   NameOf(LocationManager().Management().CurrentLocationType()));
    for (CharacterNPC* character : GetAllCharacters())
        character->SaveCharacter();
}

// --- who is free ---

bool LocationCharacterHandler::IsQueued(const CharacterNPC& character) const {
    return Contains(_activeCharacters, Ref<CharacterNPC>(&character));
}

void LocationCharacterHandler::AddToQueue(CharacterNPC& character) {
    MVC::Log::Info(Channel::Character, "Try Add Queue{0} {1}", NameOf(character.Type()),
                   _activeCharacters.size());
    // Done even if the character is queued already, so that its object is no longer reported as
    // being worked on. This method starts no waiting order; that takes a call of
    // MoveToNextMapObject.
    if (_inUse.Remove(character.Type())) TellChange();
    if (IsQueued(character)) return;
    MVC::Log::Info(Channel::Character, "Added To Queue{0} {1}", NameOf(character.Type()),
                   _activeCharacters.size());
    if (CanWork(character)) _activeCharacters.emplace_back(&character);
}

// Brings back workers who were taken from the queue without getting an order, as happens in
// MoveToNextMapObject when nothing waits.
void LocationCharacterHandler::FillQueue() {
    for (CharacterNPC* character : GetAllCharacters()) {
        if (CanWork(*character) && !character->IsDestroyingDebris() && !IsQueued(*character))
            _activeCharacters.emplace_back(character);
    }
}

// --- work ---

void LocationCharacterHandler::MoveToMapObject(Order order) {
    _inWait.push_back(std::move(order));
    TellChange();
    // Counted before the order can be handed out, because the callback of that order counts it
    // down again.
    ++_debrisToBeRemovedCounter;
    MoveToNextMapObject();
    OnDebrisAddedToQueue.Invoke();
}

// The character that is taken here comes back to the queue after its next way, or when the queue is empty.
void LocationCharacterHandler::MoveToNextMapObject() {
    // Characters may be gone since they were queued; without this the front one below could be an
    // empty reference.
    std::erase_if(_activeCharacters, [](const Ref<CharacterNPC>& character) { return !character; });
    if (_activeCharacters.empty()) FillQueue();
    if (_activeCharacters.empty()) {
        // Orders may still be waiting at this point; they stay in _inWait for a later call.
        OnAllDebrisRemoved.Invoke();
        return;
    }
    const Ref<CharacterNPC> character = _activeCharacters.front();
    _activeCharacters.pop_front();
    // The character has left the queue by now, even though there is nothing for it to do.
    if (_inWait.empty()) return;

    const Order order = std::move(_inWait.front());
    _inWait.pop_front();
    _inUse.Set(character->Type(), order.Object);
    MVC::Log::Info(Channel::Character, "Move To Map Object From Queue{0} {1}", NameOf(character->Type()),
                   _activeCharacters.size());
    // The type is captured by value, so the callback does not need the character itself. With
    // three orders the counter goes 2, 1, 0, and the third one sends OnAllDebrisRemoved. If
    // ClearQueue has set it to 0 in the meantime, a late callback reaches -1, which is put back to
    // 0, and the event is sent then too.
    character->MoveToMapObject(order.Object, whileAlive(this, [this, order, type = character->Type()] {
                                   const auto* object = order.Object.Get();
                                   // After this stroke the object is still there, but nobody works on it.
                                   if (object && object->CurrentStateId() < object->GetMaximumDefaultState())
                                       _inUse.Set(type, {});
                                   if (order.OnAction) order.OnAction();
                                   if (--_debrisToBeRemovedCounter > 0) return;
                                   _debrisToBeRemovedCounter = 0;
                                   OnAllDebrisRemoved.Invoke();
                               }));
}

void LocationCharacterHandler::CancelWaiting() {
    while (!_inWait.empty()) {
        const Order order = std::move(_inWait.front());
        // The order is off the list before OnCancel runs, so a callback that looks at or changes
        // the queue does not meet it again.
        _inWait.pop_front();
        --_debrisToBeRemovedCounter;
        if (order.OnCancel) order.OnCancel();
    }
    TellChange();
}

void LocationCharacterHandler::ClearQueue() {
    // Only waiting orders are cancelled; whoever is already sent out keeps its order, and its
    // callback can still come.
    CancelWaiting();
    OnAllDebrisRemoved.Invoke();
    _debrisToBeRemovedCounter = 0;
}

// Before a scenario begins. Those who are on their way or at work finish that.
void LocationCharacterHandler::FinishActions() {
    // A copy, so the loop stays valid even if stopping a character changes the queue.
    const auto free = _activeCharacters;
    for (const Ref<CharacterNPC>& character : free) {
        if (character && _inUse.Contains(character->Type())) character->StopAction();
    }
    // Cleared before CancelWaiting, whose closing TellChange then reports an empty list.
    _inUse.Clear();
    CancelWaiting();
}

void LocationCharacterHandler::ClearAll() {
    // Has to come first, as it needs the queue of free characters to find those it must stop.
    FinishActions();
    _characters.Clear();
    _activeCharacters.clear();
    _debrisToBeRemovedCounter = 0;
}

void LocationCharacterHandler::TellChange() {
    std::vector<Ref<MapObjectBase>> objects;
    for (const Order& order : _inWait)
        objects.push_back(order.Object);
    // An entry emptied after an unfinished stroke is passed on as an empty reference, so listeners
    // have to expect those.
    for (const auto& [type, object] : _inUse)
        objects.push_back(object);
    MapObjectsChanged.Invoke(objects);
}

}  // namespace game
