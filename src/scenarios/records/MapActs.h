/*
 * Plain records of what is to happen on the map; they carry values and defaults but do nothing
 * themselves. The packages for the camera, a character, a map object and an animal each tie an
 * actor to a shared pointer, and the concrete type behind it says what to do. Such an action may
 * point to a further record, as the camera's movement does to its target. Fields are declared and
 * then named again in a static members() list, and the two have to be kept in step.
 */
#pragma once

#include <memory>
#include <string>

#include "core/types/CharacterType.h"
#include "engine/base/Math.h"
#include "location/objects/LocationCharacter.h"
#include "location/objects/MapObjectKinds.h"
#include "location/walking/MovingComponent.h"
#include "scenarios/records/ActTargets.h"

namespace game {

// Acts on the map: the camera, the characters, and what stands there. Positions are cells, times seconds.

// --- camera ---

struct ICameraMovementTarget : ScenarioRecord {
    // Has no fields of its own, so the list is empty; the derived targets give theirs.
    static constexpr auto members() { return describe(); }
};

struct CameraMovementPositionTargetData : ICameraMovementTarget {
    Vec2Int Position;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&CameraMovementPositionTargetData::Position>; }
};

struct CameraMovementMapObjectTargetData : ICameraMovementTarget {
    // Takes different kinds of target, such as an object by its id or the first of a type. It is
    // null until set.
    std::shared_ptr<IActTargetData> MapObject;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&CameraMovementMapObjectTargetData::MapObject>; }
};

struct ICameraActionData : ScenarioRecord {
    static constexpr auto members() { return describe(); }
};

struct CameraMovementData : ICameraActionData {
    std::shared_ptr<ICameraMovementTarget> Target;
    float Duration = 0;
    // In whole cells, like the positions, so a shift by half a cell can't be expressed.
    Vec2Int Offset;

    std::string ToString() const override;
    static constexpr auto members() {
        using T = CameraMovementData;
        return fields<&T::Target, &T::Duration, &T::Offset>;
    }
};

struct CameraZoomData : ICameraActionData {
    // Since it refers to the starting size and not to the present one, two zooms to 50 in a row
    // end at 50 percent, not at 25.
    float Size = 0;  // percent of the size that the camera starts with; less is nearer
    float Duration = 0;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&CameraZoomData::Size, &CameraZoomData::Duration>; }
};

// The camera follows a character while the acts go on that are played with this one.
struct CameraFollowData : ICameraActionData {
    // Named here because a camera package, unlike CharacterDataPackage, doesn't say which
    // character is meant.
    CharacterType Character = CharacterType::Character_None;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&CameraFollowData::Character>; }
};

// The player may lead the camera while the acts go on that are played with this one.
struct CameraFreeData : ICameraActionData {
    // There is nothing to set: the type of the record is the whole instruction.
    std::string ToString() const override { return "[Free]"; }
    static constexpr auto members() { return describe(); }
};

struct CameraDataPackage : ActData<ScenarioActor::Camera> {
    std::shared_ptr<ICameraActionData> Action;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&CameraDataPackage::Action>; }
};

// --- characters ---

struct ICharacterActionData : ScenarioRecord {
    static constexpr auto members() { return describe(); }
};

enum class MovingType { Teleportation, Walk };

struct CharacterMovementData : ICharacterActionData {
    Vec2Int Position;
    // A record that leaves the type out moves the character at once instead of letting it walk.
    MovingType MoveType = MovingType::Teleportation;
    float FadeTime = 0;  // before and after a teleportation
    float UnFadeTime = 0;

    std::string ToString() const override;
    static constexpr auto members() {
        using T = CharacterMovementData;
        return fields<&T::Position, &T::MoveType, &T::FadeTime, &T::UnFadeTime>;
    }
};

struct CharacterRotationData : ICharacterActionData {
    // Starts with whatever direction has the number 0. A record without a direction therefore
    // can't be told from one that asks for that direction.
    MovementDirection Direction = MovementDirection(0);

    std::string ToString() const override;
    static constexpr auto members() { return fields<&CharacterRotationData::Direction>; }
};

enum class CharacterTooltipActionType { None, Set, Remove };

// A picture of what the character speaks of, over its head.
struct CharacterTooltipActionData : ICharacterActionData {
    // By default the record asks neither to set a picture nor to remove one, so the type has to be
    // given.
    CharacterTooltipActionType TooltipActionType = CharacterTooltipActionType::None;
    std::string Icon;

    std::string ToString() const override;
    static constexpr auto members() {
        using T = CharacterTooltipActionData;
        return fields<&T::TooltipActionType, &T::Icon>;
    }
};

struct CharacterCreationData : ICharacterActionData {
    // The member has the same name as its type and hides it inside the struct, so the type must be
    // written with its namespace. CharacterSetCompanionTypeData does without, as its member is
    // spelled NpcType.
    game::NPCType NPCType = game::NPCType::None;
    // Unlike the position of a movement, this one has fractions and a third coordinate. Copying it
    // into a Vec2Int would lose both.
    Vec3 Position;
    std::string SkinType;

    std::string ToString() const override;
    static constexpr auto members() {
        using T = CharacterCreationData;
        return fields<&T::NPCType, &T::Position, &T::SkinType>;
    }
};

struct CharacterDestroyData : ICharacterActionData {
    std::string ToString() const override { return "[Destroy]"; }
    static constexpr auto members() { return describe(); }
};

enum class CharacterAnimationType { Play, Stop, Fade, UnFade };

struct CharacterAnimationData : ICharacterActionData {
    // One record serves all four kinds, so the fields below are present whichever kind is chosen,
    // and their defaults alone don't show whether they were set.
    CharacterAnimationType Type = CharacterAnimationType::Play;
    std::string Animation;
    bool Loop = false;
    MovementDirection Direction = MovementDirection(0);
    float Time = 0;

    std::string ToString() const override;
    static constexpr auto members() {
        using T = CharacterAnimationData;
        return fields<&T::Type, &T::Animation, &T::Loop, &T::Direction, &T::Time>;
    }
};

// The character takes up another role.
struct CharacterSetCompanionTypeData : ICharacterActionData {
    NPCType NpcType = NPCType::None;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&CharacterSetCompanionTypeData::NpcType>; }
};

struct CharacterChangeSkinData : ICharacterActionData {
    std::string Type;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&CharacterChangeSkinData::Type>; }
};

struct CharacterDataPackage : ActData<ScenarioActor::Character> {
    // Who acts is kept apart from what is done, so the same kinds of action serve every character.
    CharacterType CharacterId = CharacterType::Character_None;
    std::shared_ptr<ICharacterActionData> Action;

    std::string ToString() const override;
    static constexpr auto members() {
        return fields<&CharacterDataPackage::CharacterId, &CharacterDataPackage::Action>;
    }
};

// --- what stands on the map ---

struct IMapObjectData : ScenarioRecord {
    static constexpr auto members() { return describe(); }
};

struct MapObjectUpgradeData : IMapObjectData {
    // A goal and not a number of steps: asking for state 3 twice still means state 3, not 6.
    int State = 0;  // to be reached

    std::string ToString() const override;
    static constexpr auto members() { return fields<&MapObjectUpgradeData::State>; }
};

struct MapObjectDataPackage : ActData<ScenarioActor::MapObject> {
    // Narrower than the camera's target: only an id fits here, neither a type nor a cell.
    std::shared_ptr<LocationIdTargetData> Target;
    std::shared_ptr<IMapObjectData> Action;

    std::string ToString() const override;
    static constexpr auto members() {
        return fields<&MapObjectDataPackage::Target, &MapObjectDataPackage::Action>;
    }
};

// --- animals ---

struct IAnimalActionData : ScenarioRecord {
    // Kept in the base because stopping and releasing both need it. This base therefore lists a
    // field, where the other bases here have an empty list.
    MapAnimal Type = MapAnimal::Animal_None;  // the first of that type

    static constexpr auto members() { return fields<&IAnimalActionData::Type>; }
};

// The first stops the animal, the second lets it walk on.
struct BlockAnimalData : IAnimalActionData {
    std::string ToString() const override;
    // Without the base in this list, the animal's type would be left out, as this members() hides
    // the inherited one.
    static constexpr auto members() { return describe(base<IAnimalActionData>()); }
};
struct UnBlockAnimalData : IAnimalActionData {
    std::string ToString() const override;
    static constexpr auto members() { return describe(base<IAnimalActionData>()); }
};

struct AnimalDataPackage : ActData<ScenarioActor::Animal> {
    // Belongs to the type and not to a single record, so members() doesn't list it. Of the
    // packages here, only this one declares such a name.
    static constexpr std::string_view NameSpace = "Managers.ScenariosManager.Data.Acts.Animals";
    std::shared_ptr<IAnimalActionData> Action;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&AnimalDataPackage::Action>; }
};

}  // namespace game
