#pragma once

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "net/records/ClientProfile.h"
#include "net/records/QuestRecords.h"
#include "quests/BlockedMapObjectHandler.h"

namespace game {

using QuestProgressDataHandler = ProfileBlockHandler<&ClientProfile::QuestProgressData>;

// Opens quests, counts their tasks and keeps their progress.
class QuestManager : public BaseManager {
public:
    void InitializeHandlers() override {
        _questProgressData = &AddHandler(std::make_unique<QuestProgressDataHandler>(
            "LocationProgressQuests", LocalDataManager::SerializerWithTypes));
        _blockedMapObjects = &AddHandler(std::make_unique<BlockedMapObjectHandler>());
    }

    QuestProgressDataHandler& QuestProgressData() { return *_questProgressData; }
    BlockedMapObjectHandler& BlockedMapObjects() { return *_blockedMapObjects; }

private:
    QuestProgressDataHandler* _questProgressData = nullptr;
    BlockedMapObjectHandler* _blockedMapObjects = nullptr;
};

}  // namespace game
