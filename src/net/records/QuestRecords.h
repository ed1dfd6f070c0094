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
    virtual int Needed() const { return 1; }  // how many of what the task counts
    // Objects of the layouts that nobody may clear or restore before the quest opens.
    virtual std::vector<Guid> BlockedMapObjects() const { return {}; }

    std::string SpriteName;
    int Order = 0;

    // Tasks are the same when they are about the same things, however many they ask for: that is how a task
    // is found again in a newer configuration.
    friend bool operator==(const QuestTask& a, const QuestTask& b) {
        return typeid(a) == typeid(b) && a.IsAlike(b);
    }

    static constexpr auto members() {
        return describe(fields<&QuestTask::SpriteName, &QuestTask::Order>, &QuestTask::TaskType, "TaskType");
    }

protected:
    virtual bool IsAlike(const QuestTask&) const { return true; }  // `other` is of the same class
};

struct QuestTaskProgress {
    virtual ~QuestTaskProgress() = default;
    virtual bool IsBuyButtonUsed() const { return false; }  // the quest's window can sell what is missing
    virtual bool IsHintUsed() const { return true; }        // the quest's window can show the way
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

    // Without those that a newer configuration has taken out.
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

    friend bool operator==(const ActiveScenario&, const ActiveScenario&) = default;
    static constexpr auto members() { return fields<&ActiveScenario::Location, &ActiveScenario::Id>; }
};

struct ScenariosProgressData {
    Table<std::string, std::vector<int>> Completed;  // by location, in the order of completion
    std::optional<ActiveScenario> Active;            // runs again when the game was ended in between
    std::vector<ActiveScenario> Waiting;             // for their turn, or until the player sees the location

    static constexpr auto members() {
        using T = ScenariosProgressData;
        return fields<&T::Completed, &T::Active, &T::Waiting>;
    }
};

}  // namespace game
