/*
 * Describes, as plain data, the conditions under which scenarios start. Each condition is a class
 * derived from IScenarioTrigger: the base says which scenario is meant, and the class adds what
 * must have happened. Target gives the kind of event, and ScenarioTriggers groups the triggers by
 * that same enum. Conditions on map objects sit one level deeper, in a small hierarchy of their
 * own behind a pointer. A trigger class must name its base in members(), or the inherited fields
 * drop out of its description.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/records/Record.h"
#include "core/types/LocationType.h"
#include "ui/WindowType.h"

namespace game {

// What starts scenarios. Of those that fit what has happened only the first one counts.

enum class TriggerTarget { None, Quest, MapObject, LocationArea, OpenLocation, ScenarioComplete, OpenWindow };

struct IScenarioTrigger {
    virtual ~IScenarioTrigger() = default;
    // Each trigger class here answers with a value of its own, and none of them answers None.
    virtual TriggerTarget Target() const = 0;

    // An id alone does not name a scenario, since Scenario::FileName needs the location as well.
    int ScenarioId = 0;
    LocationType LocationId = LocationType::Location_None;

    static constexpr auto members() {
        return fields<&IScenarioTrigger::ScenarioId, &IScenarioTrigger::LocationId>;
    }
};

enum class QuestTriggerCondition { Open, Complete };

struct QuestScenarioTrigger : IScenarioTrigger {
    std::string Id;
    QuestTriggerCondition Condition = QuestTriggerCondition::Open;

    TriggerTarget Target() const override { return TriggerTarget::Quest; }
    static constexpr auto members() {
        return describe(fields<&QuestScenarioTrigger::Id, &QuestScenarioTrigger::Condition>,
                        base<IScenarioTrigger>());
    }
};

struct IMapObjectTrigger {
    virtual ~IMapObjectTrigger() = default;
    static constexpr auto members() { return describe(); }
};

// The last of them has left the map.
struct RemoveMapObjectTrigger : IMapObjectTrigger {
    // All of them must be gone: with three ids, two removed objects are not enough.
    std::vector<Guid> Ids;

    static constexpr auto members() { return fields<&RemoveMapObjectTrigger::Ids>; }
};

struct UpgradeMapObjectTrigger : IMapObjectTrigger {
    Guid Id;
    int Stage = 0;  // reached, or passed

    static constexpr auto members() {
        return fields<&UpgradeMapObjectTrigger::Id, &UpgradeMapObjectTrigger::Stage>;
    }
};

struct MapObjectScenarioTrigger : IScenarioTrigger {
    // Null until filled. The class behind it tells a removal from an upgrade, while Target says
    // MapObject for both.
    std::shared_ptr<IMapObjectTrigger> Data;

    TriggerTarget Target() const override { return TriggerTarget::MapObject; }
    static constexpr auto members() {
        return describe(fields<&MapObjectScenarioTrigger::Data>, base<IScenarioTrigger>());
    }
};

// A zone has come out of the fog.
struct LocationAreaScenarioTrigger : IScenarioTrigger {
    // Where the zone lies; it is a separate field from the inherited LocationId and may differ
    // from it.
    LocationType Location = LocationType::Location_None;
    int AreaId = 0;

    TriggerTarget Target() const override { return TriggerTarget::LocationArea; }
    static constexpr auto members() {
        return describe(fields<&LocationAreaScenarioTrigger::Location, &LocationAreaScenarioTrigger::AreaId>,
                        base<IScenarioTrigger>());
    }
};

// The player has come into a location.
struct OpenLocationScenarioTrigger : IScenarioTrigger {
    LocationType Location = LocationType::Location_None;

    TriggerTarget Target() const override { return TriggerTarget::OpenLocation; }
    static constexpr auto members() {
        return describe(fields<&OpenLocationScenarioTrigger::Location>, base<IScenarioTrigger>());
    }
};

struct ScenarioCompleteScenarioTrigger : IScenarioTrigger {
    LocationType Location = LocationType::Location_None;
    // The scenario that has been completed, not the one to start, which is the inherited
    // ScenarioId.
    int Scenario = 0;

    TriggerTarget Target() const override { return TriggerTarget::ScenarioComplete; }
    static constexpr auto members() {
        using T = ScenarioCompleteScenarioTrigger;
        return describe(fields<&T::Location, &T::Scenario>, base<IScenarioTrigger>());
    }
};

struct OpenWindowScenarioTrigger : IScenarioTrigger {
    WindowType Window = WindowType::None;

    TriggerTarget Target() const override { return TriggerTarget::OpenWindow; }
    static constexpr auto members() {
        return describe(fields<&OpenWindowScenarioTrigger::Window>, base<IScenarioTrigger>());
    }
};

// The file of all triggers.
struct ScenarioTriggers {
    // Pointers to the base let triggers of different classes share the table. Reordering a list
    // can change which scenario starts.
    Table<TriggerTarget, std::vector<std::shared_ptr<IScenarioTrigger>>> Triggers;

    static constexpr auto members() { return fields<&ScenarioTriggers::Triggers>; }
};

}  // namespace game
