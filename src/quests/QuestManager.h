#pragma once

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "net/records/ClientProfile.h"
#include "net/records/QuestRecords.h"

namespace game {

using QuestProgressDataHandler = ProfileBlockHandler<&ClientProfile::QuestProgressData>;

// Opens quests, counts their tasks and keeps their progress.
class QuestManager : public BaseManager {
public:
    void InitializeHandlers() override {
        _questProgressData = &AddHandler(std::make_unique<QuestProgressDataHandler>(
            "LocationProgressQuests", LocalDataManager::SerializerWithTypes));
    }

    QuestProgressDataHandler& QuestProgressData() { return *_questProgressData; }

private:
    QuestProgressDataHandler* _questProgressData = nullptr;
};

}  // namespace game
