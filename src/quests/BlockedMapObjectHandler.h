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
    std::string IsMapObjectBlocked(const Guid& id) const {
        const auto found = _quests.find(id);
        return found != _quests.end() ? found->second : std::string();
    }
    void Block(const Guid& id, const std::string& questId) { _quests.emplace(id, questId); }
    // The quest has begun.
    void Release(const std::string& questId) {
        std::erase_if(_quests, [&](const auto& entry) { return entry.second == questId; });
    }

    void Dispose() override { _quests.clear(); }

private:
    std::unordered_map<Guid, std::string> _quests;  // by the object
};

}  // namespace game
