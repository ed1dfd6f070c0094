/*
 * Describes the goals of quests as data. Each kind adds its fields to QuestTask, names its
 * TaskType and lists the fields in members(), after those of its base. Needed() is the target that
 * the counting progress records work towards, and IsAlike tells whether two tasks are about the
 * same thing. How far the player has come is kept in the progress, not here.
 */
#pragma once

#include <string>
#include <vector>

#include "core/records/Record.h"
#include "core/types/GameValue.h"
#include "core/types/LocationType.h"
#include "location/objects/MapObjectKinds.h"
#include "net/records/QuestRecords.h"

namespace game {

// What a quest can ask for. Each kind has its progress in QuestTaskProgress.h, a place in three lists of
// QuestRecords.cpp, a handler in QuestTaskHandlersContainer.cpp that counts it, and a hint in
// LocationHintHandler::UseHint. The names of the classes stand in saved files.

struct ResourceBaseTask : QuestTask {
    GameValue RequiredResourceType = GameValue::None;
    int RequiredResourceAmount = 0;

    // The progress is limited to this: with 100 needed, a count of 130 is kept as 100.
    int Needed() const override { return RequiredResourceAmount; }
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        // Descriptions build on each other: ResourceCollectTask takes in ResourceSourceTask, which
        // takes in this one, which takes in QuestTask. A new field has to be listed here to be
        // part of the record.
        return describe(
            base<QuestTask>(),
            fields<&ResourceBaseTask::RequiredResourceType, &ResourceBaseTask::RequiredResourceAmount>);
    }
};

// Resources from or for a certain type of map object, or wherever they come from.
struct ResourceSourceTask : ResourceBaseTask {
    // For collecting, this turns the buy button off; for spending, it turns the hint on.
    bool IsSpecificSourceNeeded = false;
    std::string SourceType;

    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        return describe(base<ResourceBaseTask>(),
                        fields<&ResourceSourceTask::IsSpecificSourceNeeded, &ResourceSourceTask::SourceType>);
    }
};

struct ResourceCollectTask : ResourceSourceTask {
    // The method hides the enum of the same name, so the return type needs game::. In front of ::
    // functions are ignored, so the body does without it.
    game::TaskType TaskType() const override { return TaskType::ResourceCollect; }
    static constexpr auto members() { return describe(base<ResourceSourceTask>()); }
};

struct ResourceSpendTask : ResourceSourceTask {
    game::TaskType TaskType() const override { return TaskType::ResourceSpend; }
    // Has the same fields as ResourceCollectTask, so the class and its TaskType alone tell the two
    // apart.
    static constexpr auto members() { return describe(base<ResourceSourceTask>()); }
};

// Things are ordered in a building; whether they are ever finished doesn't count.
struct CraftPlaceTask : ResourceBaseTask {
    // IsAlike comes from ResourceBaseTask, so two of these are alike when the resource is the
    // same.
    game::TaskType TaskType() const override { return TaskType::CraftPlace; }
    static constexpr auto members() { return describe(base<ResourceBaseTask>()); }
};

struct MapObjectRemoveTask : QuestTask {
    std::vector<Guid> Ids;

    game::TaskType TaskType() const override { return TaskType::MapObjectRemove; }
    // This is the total that the player sees; whether the task is done is checked id by id in
    // MapObjectRemoveTaskWithProgress.
    int Needed() const override { return int(Ids.size()); }
    std::vector<Guid> BlockedMapObjects() const override { return Ids; }
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() { return describe(base<QuestTask>(), fields<&MapObjectRemoveTask::Ids>); }
};

struct MapObjectPlaceTask : QuestTask {
    std::string MapObjectKey;  // the type of map object
    // With 0 the task is complete from the start, as a count of 0 already reaches it.
    int RequiredCount = 0;

    game::TaskType TaskType() const override { return TaskType::MapObjectPlace; }
    int Needed() const override { return RequiredCount; }
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        return describe(base<QuestTask>(),
                        fields<&MapObjectPlaceTask::MapObjectKey, &MapObjectPlaceTask::RequiredCount>);
    }
};

// One of that type is placed, and then restored to a stage.
struct PlacedMapObjectReconstructTask : QuestTask {
    std::string MapObjectKey;
    int RequiredStage = 0;

    game::TaskType TaskType() const override { return TaskType::PlacedMapObjectReconstruct; }
    // Stages are the unit: for stage 3 the progress runs from 0 to 3 and stays at 3 if a higher
    // count is set.
    int Needed() const override { return RequiredStage; }
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        return describe(base<QuestTask>(), fields<&PlacedMapObjectReconstructTask::MapObjectKey,
                                                  &PlacedMapObjectReconstructTask::RequiredStage>);
    }
};

struct SceneMapObjectReconstructConfiguration {
    Guid ObjectId;  // an object of the location's layout
    int RequiredStage = 0;

    static constexpr auto members() {
        return fields<&SceneMapObjectReconstructConfiguration::ObjectId,
                      &SceneMapObjectReconstructConfiguration::RequiredStage>;
    }
};

struct SceneMapObjectReconstructTask : QuestTask {
    bool IsAllReconstructionsNeeded = false;
    int RequiredReconstructionsCount = 0;  // when not all are needed
    std::vector<SceneMapObjectReconstructConfiguration> ReconstructConfigurations;

    game::TaskType TaskType() const override { return TaskType::SceneMapObjectReconstruct; }
    int Needed() const override {
        // With three objects listed and all needed this is 3, whatever
        // RequiredReconstructionsCount says; otherwise that field alone decides.
        return IsAllReconstructionsNeeded ? int(ReconstructConfigurations.size())
                                          : RequiredReconstructionsCount;
    }
    // Gives the ids of all listed objects, even when only some have to be reconstructed.
    std::vector<Guid> BlockedMapObjects() const override;
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        using T = SceneMapObjectReconstructTask;
        return describe(base<QuestTask>(),
                        fields<&T::IsAllReconstructionsNeeded, &T::RequiredReconstructionsCount,
                               &T::ReconstructConfigurations>);
    }
};

struct OpenFogTask : QuestTask {
    int RequiredFogId = 0;  // a zone
    game::LocationType LocationType = game::LocationType::Location_None;

    // There is no Needed() here, as the progress keeps no count, only IsAreaOpened.
    game::TaskType TaskType() const override { return TaskType::OpenFog; }
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        return describe(base<QuestTask>(), fields<&OpenFogTask::RequiredFogId, &OpenFogTask::LocationType>);
    }
};

// Orders of the order board.
struct SendOrderTask : QuestTask {
    int RequiredOrderCount = 0;

    // Has no IsAlike of its own, as it adds nothing but a count; the one of QuestTask decides.
    game::TaskType TaskType() const override { return TaskType::SendOrder; }
    int Needed() const override { return RequiredOrderCount; }

    static constexpr auto members() {
        return describe(base<QuestTask>(), fields<&SendOrderTask::RequiredOrderCount>);
    }
};

struct DebrisRemoveTask : QuestTask {
    // Two tasks are alike as soon as their lists share one type; an empty list is like none.
    std::vector<MapDebris> RequiredTypes;  // any of them counts
    int RequiredCount = 0;

    game::TaskType TaskType() const override { return TaskType::DebrisRemove; }
    int Needed() const override { return RequiredCount; }
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        return describe(base<QuestTask>(),
                        fields<&DebrisRemoveTask::RequiredTypes, &DebrisRemoveTask::RequiredCount>);
    }
};

struct LocationSwitchTask : QuestTask {
    // Named unlike its enum, so LocationType still means the type in this class and needs no
    // game::.
    LocationType TargetLocation = LocationType::Location_None;

    game::TaskType TaskType() const override { return TaskType::LocationSwitch; }
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        return describe(base<QuestTask>(), fields<&LocationSwitchTask::TargetLocation>);
    }
};

struct EvolutionBuildingReconstructTask : QuestTask {
    int RequiredCount = 0;
    std::string MapObjectKey;
    // Compared by IsAlike together with MapObjectKey, while RequiredCount isn't: the same building
    // with 1 or 3 needed is alike.
    Guid EvolutionBuildingId;

    game::TaskType TaskType() const override { return TaskType::EvolutionBuildingReconstruct; }
    int Needed() const override { return RequiredCount; }
    bool IsAlike(const QuestTask& other) const override;

    static constexpr auto members() {
        using T = EvolutionBuildingReconstructTask;
        return describe(base<QuestTask>(),
                        fields<&T::RequiredCount, &T::MapObjectKey, &T::EvolutionBuildingId>);
    }
};

}  // namespace game
