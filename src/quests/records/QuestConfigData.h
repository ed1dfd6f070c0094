/*
 * Holds a location's quests as plain data, with tasks and triggers behind pointers to their base
 * classes so that one list can mix kinds, and turns content bytes into such quests and quest ids
 * into locations.
 */
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/types/UICharacterType.h"
#include "quests/records/QuestTasks.h"
#include "quests/records/QuestTriggers.h"

namespace game {

// A quest as its writers made it.
struct QuestConfigData {
    std::string QuestID;
    int Order = 0;  // within its location
    std::string QuestBackground;
    std::string QuestGiverAnimation;
    std::string QuestGiverSkin;
    std::vector<std::shared_ptr<QuestTriggerBase>> QuestTriggers;
    UICharacterType QuestGiver = UICharacterType::None;
    std::vector<std::shared_ptr<QuestTask>> Tasks;

    // "Location_01_quest_0002"
    static std::string GetQuestId(std::string_view location, int id);
    // Gives Location_None when the part before "_quest_" names no known location.
    static LocationType LocationOf(std::string_view questId);

    static constexpr auto members() {
        using T = QuestConfigData;
        return fields<&T::QuestID, &T::Order, &T::QuestBackground, &T::QuestGiverAnimation,
                      &T::QuestGiverSkin, &T::QuestTriggers, &T::QuestGiver, &T::Tasks>;
    }
};

// The quests of a location: "QV_Quest_<location>" in the content.
struct QuestConfigurations {
    static constexpr std::string_view Extension = ".json";
    // Never returns null: bytes that can't be read give an empty list.
    static std::shared_ptr<const QuestConfigurations> Read(std::string_view bytes, const std::string& key);

    std::vector<QuestConfigData> Quests;
};

}  // namespace game
