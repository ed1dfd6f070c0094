#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "location/Finger.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/records/QuestRecords.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/records/QuestTasks.h"
#include "scenarios/Onlooker.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsProvider.h"

namespace game {

class DraggableList;
class DraggableListCell;
class MapObjectDebris;
class MapObjectFieldBase;

struct IslandIsClosed : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Somebody who has just installed the game and plays its story with one finger: does what the quests ask for,
// makes what that takes out of what the islands give, watches the scenes, and spends no real money.
class Newcomer : public Tracked {
public:
    explicit Newcomer(PlayedGame& game);

    // Does the newest open quest, takes its reward and tells which it was. An island may close in between.
    // Throws std::runtime_error when there is no way on.
    std::string DoQuest();
    // Takes the reward of a quest whose tasks are done.
    void Claim(const std::string& quest);
    // Whether every quest of the story is done and rewarded.
    bool IsStoryOver() const;

    double Now() const;  // seconds of play so far
    // How many seconds of the present quest were spent waiting, and for what.
    std::map<std::string, double> Waits;
    // What the player could not have known or done. Each text begins with the quest.
    std::vector<std::string> Troubles;

    void Travel(LocationType location);  // throws IslandIsClosed
    // What can be cleared away or restored on this island, but is covered on all sides by things that stay.
    std::vector<std::string> FindHidden();
    // Closes whatever is open and plays along with a scene, until the map is free.
    void Settle();

private:
    using Condition = std::function<bool()>;

    static constexpr LocationType Home = LocationType::Location_01;

    std::string DoNewestQuest();

    // --- the finger ---

    bool TapOn(MapObjectBase& object);
    static Vec2 PlaceOn(const MapObjectBase& object);
    bool Uncover(MapObjectBase& object);
    Vec3 FindRoomBeside(const MapObjectBase& object) const;
    bool Touch(MapObjectBase& object, const Condition& isDone);
    const DraggableListCell* Find(DraggableList& list, int index);
    bool TapLink(UILinkKey key);
    void WaitFor(std::string what, const Condition& isDone, double atMost = 600);
    void CloseWindow();

    // --- what a quest asks for ---

    void Do(const std::string& quest, const QuestTaskProgress& task);
    void FollowHint(const QuestTaskProgress& task);
    std::string TapHint(const QuestTaskProgress& task);  // what is wrong with it, if anything
    std::optional<Vec2> FindArrow() const;               // its tip
    void OpenFog(int zone);
    bool ComeOutOfFog(const MapObjectBase& object);  // false when it isn't in the fog
    void Restore(Guid id, int stage);
    void SendOrder();
    void LoadAirship();
    void OpenPetHouse();
    void InvitePet();

    // --- where things come from ---

    void Have(GameValue value, int amount);
    void Make(GameValue value, int amount);
    void Craft(const std::string& building, GameValue product, int amount);
    void Grow(const std::string& plant, GameValue product, int amount);
    std::vector<MapObjectFieldBase*> FindPlots(bool isForTrees);
    void Earn(const ResourceAmountModel& price);
    void TakeOut(const std::string& type);
    MapObjectBase& Fetch(const std::string& type);  // on the map, else from the storage or the market
    void Sow(const std::string& plant, int plots);
    void Reap();
    void PickFruit();
    void GrowTrees(const std::string& tree, GameValue product, int amount);
    void KeepAnimals(const std::string& animal, GameValue product, int amount);
    void SendPet(GameValue product, int amount);
    void Clear(MapObjectDebris& debris);
    bool ClearAny(const std::function<bool(const MapObjectDebris&)>& isWanted);
    MapObjectDebris* FindDebris(const std::function<bool(MapObjectDebris&)>& isWanted) const;
    void ReachLevel(int level, const std::string& why);

    void OnTouched(MapObjectBase& object) { _touched = &object; }
    [[noreturn]] void GiveUp(const std::string& why) const;
    AllGameValuesHandler& Values() const;
    WindowsManager& Windows() const;
    LocationMapObjectSettingsHandler& Settings() const;
    const GameObjectsDesignModelSettings& Design() const;
    LocationType Here() const;
    template <class View>
    View& ViewOf(WindowType type) const {
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }

    PlayedGame& _game;
    Finger _finger;
    Onlooker _onlooker{_game, _finger};
    DateTime _start;
    std::string _quest;
    const MapObjectBase* _touched = nullptr;  // by the last tap, at this place:
    Vec2 _place;
    std::set<std::string> _hidden;  // debris that no finger reaches now
    int _depth = 0;
};

}  // namespace game
