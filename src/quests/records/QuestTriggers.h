/*
 * Holds the conditions for opening quests as data, without the code that checks them. Each class
 * derives from QuestTriggerBase, adds the values its condition needs and names its kind in
 * Target(). No two classes here return the same kind, so Target() tells which class a base pointer
 * leads to.
 */
#pragma once

#include <string>

#include "core/records/Record.h"
#include "core/types/LocationType.h"
#include "engine/base/Guid.h"

namespace game {

// What must have happened before a quest opens. All triggers of a quest have to be met.

enum class QuestTriggerType : int {
    // The values follow the order, from None as 0 to LocationAvailable as 7, so a kind put in
    // between shifts those after it. No trigger here returns None.
    None,
    Quest,
    MapObjectUpgrade,
    MapObjectRemove,
    OpenFog,
    LevelUp,
    Scenario,
    LocationAvailable,
};

struct QuestTriggerBase {
    virtual ~QuestTriggerBase() = default;
    virtual QuestTriggerType Target() const = 0;

    std::string QuestIDToOpen;

    static constexpr auto members() {
        // Target follows from the class, so it is described by its getter and has no field.
        return describe(fields<&QuestTriggerBase::QuestIDToOpen>, &QuestTriggerBase::Target, "Target");
    }
};

struct QuestTriggerQuest : QuestTriggerBase {
    // The quest that has to come first; QuestIDToOpen in the base is a separate id.
    std::string RequiredQuestId;

    QuestTriggerType Target() const override { return QuestTriggerType::Quest; }
    static constexpr auto members() {
        return describe(base<QuestTriggerBase>(), fields<&QuestTriggerQuest::RequiredQuestId>);
    }
};

struct QuestTriggerUpgradeMapObject : QuestTriggerBase {
    Guid ObjectID;
    int RequiredState = 0;

    QuestTriggerType Target() const override { return QuestTriggerType::MapObjectUpgrade; }
    static constexpr auto members() {
        return describe(
            base<QuestTriggerBase>(),
            fields<&QuestTriggerUpgradeMapObject::ObjectID, &QuestTriggerUpgradeMapObject::RequiredState>);
    }
};

struct QuestTriggerRemoveMapObject : QuestTriggerBase {
    // Names one object. A quest that waits for several needs a trigger for each, as all of them
    // have to be met.
    Guid ObjectID;

    QuestTriggerType Target() const override { return QuestTriggerType::MapObjectRemove; }
    static constexpr auto members() {
        return describe(base<QuestTriggerBase>(), fields<&QuestTriggerRemoveMapObject::ObjectID>);
    }
};

struct QuestTriggerOpenFog : QuestTriggerBase {
    int RequiredFogId = 0;
    // Goes with the fog id, as in OpenFogTask, where both have to match. The field hides the enum
    // of its name, hence game::.
    game::LocationType LocationType = game::LocationType::Location_None;

    QuestTriggerType Target() const override { return QuestTriggerType::OpenFog; }
    static constexpr auto members() {
        return describe(base<QuestTriggerBase>(),
                        fields<&QuestTriggerOpenFog::RequiredFogId, &QuestTriggerOpenFog::LocationType>);
    }
};

struct QuestTriggerLevelUp : QuestTriggerBase {
    int RequiredLevel = 0;

    QuestTriggerType Target() const override { return QuestTriggerType::LevelUp; }
    static constexpr auto members() {
        return describe(base<QuestTriggerBase>(), fields<&QuestTriggerLevelUp::RequiredLevel>);
    }
};

struct QuestTriggerScenario : QuestTriggerBase {
    LocationType Location = LocationType::Location_None;
    // Names a scenario only together with Location; ScenarioDirector compares both, too.
    int RequiredScenarioID = 0;

    QuestTriggerType Target() const override { return QuestTriggerType::Scenario; }
    static constexpr auto members() {
        return describe(base<QuestTriggerBase>(),
                        fields<&QuestTriggerScenario::Location, &QuestTriggerScenario::RequiredScenarioID>);
    }
};

struct QuestTriggerLocationAvailable : QuestTriggerBase {
    game::LocationType LocationType = game::LocationType::Location_None;

    QuestTriggerType Target() const override { return QuestTriggerType::LocationAvailable; }
    static constexpr auto members() {
        return describe(base<QuestTriggerBase>(), fields<&QuestTriggerLocationAvailable::LocationType>);
    }
};

}  // namespace game
