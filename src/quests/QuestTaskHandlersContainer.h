#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "quests/QuestTaskRecount.h"

namespace game {

class MapObjectBase;
struct QuestConfigData;

// Hears what the player does and counts it for the tasks of the open quests. Each event looks for the tasks
// that it matters to, changes their progress, and reports once if there were any.
class QuestTaskHandlersContainer : public BaseHandler {
public:
    void OnInitialize() override;

private:
    void SetData();
    void OnQuestOpened(const std::string&) { SetData(); }
    void OnConfigLoaded(const std::vector<QuestConfigData>&) { CatchUp(); }
    void CatchUp();

    void OnResourceAdded(GameValue resource, int amount);
    void OnResourceCollected(MapObjectBase& source, GameValue resource, int amount);
    void OnResourceRemoved(GameValue resource, int amount);
    void OnResourceSpent(MapObjectBase& target, GameValue resource, int amount);
    void OnCraftAdded(GameValue product);
    void OnMapObjectPlaced(MapObjectBase& object);
    void OnMapObjectRemoved(MapObjectBase& object);
    void OnMapObjectUpgraded(MapObjectBase& object);
    void OnZoneOpened(int zone);
    void OnLocationClosed(LocationType) { CatchUp(); }
    void OnOrderCompleted();

    template <class Progress>
    void Count(auto matches, auto change);
    void Report(bool isAnyCompleted);

    std::vector<std::shared_ptr<QuestTaskProgress>> _tasks;  // those that are not done yet
    QuestTaskRecount _recount;
};

}  // namespace game
