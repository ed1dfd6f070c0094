#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/records/Record.h"

namespace game {

// How far the player is with quests and scenarios. The kinds of tasks live with the quests.

enum class TaskType : int {
    None,
    ResourceCollect,
    ResourceSpend,
    MapObjectRemove,
    MapObjectPlace,
    PlacedMapObjectReconstruct,
    SceneMapObjectReconstruct,
    CraftPlace,
    OpenFog,
    SendOrder,
    DebrisRemove,
    LocationSwitch,
    EvolutionBuildingReconstruct,
};

// What a task asks for, as it was when its quest opened.
struct QuestTask {
    virtual ~QuestTask() = default;
    virtual game::TaskType TaskType() const = 0;

    std::string SpriteName;
    int Order = 0;

    // Tasks are alike when they are of one kind, whatever they ask for.
    friend bool operator==(const QuestTask& a, const QuestTask& b) {
        return typeid(a) == typeid(b) && a.TaskType() == b.TaskType();
    }

    static constexpr auto members() {
        return describe(fields<&QuestTask::SpriteName, &QuestTask::Order>, &QuestTask::TaskType, "TaskType");
    }
};

struct QuestTaskProgress {
    virtual ~QuestTaskProgress() = default;
    virtual bool IsBuyButtonUsed() const { return false; }
    virtual bool IsHintUsed() const { return true; }
    virtual bool CompleteCondition() const = 0;
    bool IsCompleted() const { return Completed || CompleteCondition(); }

    std::shared_ptr<QuestTask> QuestConfiguration;
    bool Completed = false;
    bool Exclude = false;  // a newer configuration has taken the task out

    static constexpr auto members() {
        return fields<&QuestTaskProgress::QuestConfiguration, &QuestTaskProgress::Completed,
                      &QuestTaskProgress::Exclude>;
    }
};

// An open quest.
struct QuestProgressActiveData {
    std::string QuestID;
    std::string QuestGiver;
    std::string QuestBackground;
    std::string QuestGiverAnimation;
    std::string QuestGiverSkin;
    std::vector<std::shared_ptr<QuestTaskProgress>> AllTasks;
    bool IsEventQuestCompletedSend = false;

    // Those that count.
    std::vector<std::shared_ptr<QuestTaskProgress>> Tasks() const;
    bool IsCompleted() const;

    static constexpr auto members() {
        using T = QuestProgressActiveData;
        return describe(fields<&T::QuestID, &T::QuestGiver, &T::QuestBackground, &T::QuestGiverAnimation,
                               &T::QuestGiverSkin, &T::IsEventQuestCompletedSend, &T::IsCompleted>,
                        &T::AllTasks, "Tasks");
    }
};

struct QuestProgressData {
    std::vector<QuestProgressActiveData> ActiveQuestData;
    std::vector<std::string> CompletedQuestIds;
    bool IsNewQuestAdded = false;

    static constexpr auto members() {
        return fields<&QuestProgressData::ActiveQuestData, &QuestProgressData::CompletedQuestIds,
                      &QuestProgressData::IsNewQuestAdded>;
    }
};

struct ActiveScenario {
    std::string Location;  // a LocationType
    int Id = 0;

    static constexpr auto members() { return fields<&ActiveScenario::Location, &ActiveScenario::Id>; }
};

struct ScenariosProgressData {
    Table<std::string, std::vector<int>> Completed;  // by location, in the order of completion
    std::optional<ActiveScenario> Active;            // runs again when the game was ended in between

    static constexpr auto members() {
        return fields<&ScenariosProgressData::Completed, &ScenariosProgressData::Active>;
    }
};

}  // namespace game
