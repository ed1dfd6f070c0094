#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/records/Record.h"
#include "core/types/LocationType.h"

namespace game {

// A played scene: acts that lead the camera and the characters, speak to the player and show what to do. Each
// is a file of the content, which the build makes of those in content/story/ (the README there tells how).

// Default: a story scene, which keeps the player and all saving waiting. A soft tutorial leaves the player in
// charge, and can be cut short.
enum class ScenarioType { Default = 0, SoftTutorial = 1 };

// Who carries out an act.
enum class ScenarioActor {
    Camera = 0,
    Character = 1,
    Dialogue = 2,
    Blackout = 10,
    Cutscene = 15,
    Hud,
    TutorialTooltip,
    Arrow,
    UserAction,
    Wait,
    BlackBars,
    Window,
    Analytics,
    Animal,
    TutorialTimer,
    MapObject,
    LockScreen,
};

enum class ScenarioActState { toDo, inProgress, done };

// A part of a scenario's file. Its text is for the log.
struct ScenarioRecord {
    virtual ~ScenarioRecord() = default;
    virtual std::string ToString() const = 0;
};

// What an actor is to do. Each actor has a class of its own.
struct IActData : ScenarioRecord {
    virtual ScenarioActor GetActor() const = 0;
    static constexpr auto members() { return describe(); }
};
template <ScenarioActor Who>
struct ActData : IActData {
    static constexpr ScenarioActor Actor = Who;
    ScenarioActor GetActor() const final { return Who; }
};

struct ScenarioAct {
    ScenarioActor Actor = ScenarioActor::Camera;
    ScenarioActState State = ScenarioActState::toDo;
    std::shared_ptr<IActData> Data;
    Guid Id = Guid::New();           // of this act in this run
    bool WaitForPrevious = false;    // it is the last of those that are played together
    bool WaitForCompletion = false;  // it counts as done when its effect has ended, not when that has begun

    std::string ToString() const;

    static constexpr auto members() {
        using T = ScenarioAct;
        return fields<&T::Actor, &T::State, &T::Data, &T::WaitForPrevious, &T::WaitForCompletion>;
    }
};

struct Scenario {
    int Id = 0;
    LocationType Location = LocationType::Location_None;
    std::vector<ScenarioAct> Acts;
    ScenarioType Type = ScenarioType::Default;

    // "Scenario_01_0007"
    std::string FileName() const { return FileName(Location, Id); }
    static std::string FileName(LocationType location, int id);

    static constexpr auto members() {
        return fields<&Scenario::Id, &Scenario::Location, &Scenario::Acts, &Scenario::Type>;
    }
};

}  // namespace game
