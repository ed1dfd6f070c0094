#pragma once

#include <memory>
#include <string>
#include <unordered_set>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "core/types/LocationType.h"
#include "location/loading/LocationLayout.h"
#include "quests/records/QuestTriggers.h"

namespace game {

class MapObjectBase;

// Opens each quest as soon as all its triggers are met. An event asks only for the quests that wait for it;
// after every load all are looked at, since much may have happened elsewhere.
class QuestTriggerHandlerContainer : public BaseHandler {
public:
    void OnInitialize() override;

private:
    void SetData();
    void OnMapDataReady(const MapObjectsData& all);

    void OnQuestCompleted(const std::string& questId);
    void OnLevelChanged(int level);
    void OnScenarioCompleted(LocationType location, int id);
    void OnMapObjectRemoved(MapObjectBase& object);
    void OnMapObjectUpgraded(MapObjectBase& object);
    void OnZoneOpened(int zone);

    // Tries to open the quests that have a trigger of this class for which `matches` is true.
    template <class Trigger>
    void Triggered(auto matches);
    void TryOpen(const std::unordered_set<std::string>& questIds);
    bool IsTriggerCompleted(const QuestTriggerBase& trigger) const;
    bool IsQuestOver(const std::string& questId) const;
    int StageOf(const Guid& object) const;

    std::vector<std::shared_ptr<QuestTriggerBase>> _triggers;  // of the quests that wait
    // All that stands on the active locations, with its stage, and what has changed since that was read.
    std::unordered_map<Guid, int> _stages;
    std::unordered_set<Guid> _removed;
    bool _isMapDataReady = false;
};

}  // namespace game
