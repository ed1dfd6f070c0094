#pragma once

#include <string>
#include <unordered_map>

#include "core/managers/BaseHandler.h"
#include "engine/base/Guid.h"

namespace game {

// Keeps map objects for the quests that will need them: nobody may clear or restore them before.
class BlockedMapObjectHandler : public BaseHandler {
public:
    // The id of the quest; empty when the object is free.
    std::string IsMapObjectBlocked(const Guid& id) const;

    // An object that two quests want belongs to the first.
    void Block(const Guid& id, const std::string& questId) { _quests.emplace(id, questId); }

    void OnInitialize() override;

private:
    void GetBlockedDebris();
    void OnQuestOpened(const std::string&) { GetBlockedDebris(); }

    std::unordered_map<Guid, std::string> _quests;  // by the object
};

}  // namespace game
