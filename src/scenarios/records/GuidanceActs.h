/*
 * Records of the acts that teach the player: an arrow, a speaker's bubble, and a request to do
 * something, with the mask that may go with it. They hold values and defaults, while the drawing
 * and waiting happen elsewhere. In a request, the concrete type behind Action decides which action
 * class UserActionScenarioHandler runs, and that class reads its target and mask from the same
 * record. Fields are named again in members(), so a new one has to be added there as well.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/types/UICharacterType.h"
#include "scenarios/records/ActTargets.h"
#include "ui/WindowType.h"

namespace game {

// Acts that show the player what to do.

struct ArrowDataPackage : ActData<ScenarioActor::Arrow> {
    std::shared_ptr<IActTargetData> Target;
    Vec2 Offset;
    float Rotation = 0;  // degrees
    // One, not zero, so that an act that leaves the scale out keeps the arrow's own size.
    Vec2 Scale{1, 1};

    std::string ToString() const override;
    static constexpr auto members() {
        using T = ArrowDataPackage;
        return fields<&T::Target, &T::Offset, &T::Rotation, &T::Scale>;
    }
};

enum class TutorialTooltipPosition {
    Center,
    Top,
    Right,
    Bottom,
    Left,
    TopRight,
    TopLeft,
    BottomRight,
    BottomLeft,
};

// A bubble in which somebody speaks.
struct TutorialTooltipDataPackage : ActData<ScenarioActor::TutorialTooltip> {
    UICharacterType Character = UICharacterType::None;
    bool LeftSide = true;  // of the bubble, where the speaker is
    TutorialTooltipPosition Position = TutorialTooltipPosition::Center;
    std::string Text;  // the key of a text among those of scenarios
    Vec2 Offset;
    bool IsUITutorialTooltip = false;

    std::string ToString() const override;
    static constexpr auto members() {
        using T = TutorialTooltipDataPackage;
        // LeftSide is passed by itself with its name, which splits the other fields into two
        // groups. Together they keep the order of the declarations.
        return describe(fields<&T::Character>, always(&T::LeftSide), "LeftSide",
                        fields<&T::Position, &T::Text, &T::Offset, &T::IsUITutorialTooltip>);
    }
};

// --- what the player is asked to do ---

enum class MaskBorderMode { Simple, Sliced, Tiled };
enum class MaskSizeMode { Native, Custom };

// Darkens all but a part of the screen.
struct UserActionMaskDataPackage {
    // Off by default. ShowMaskAction::TryShow then still removes the mask that was there before,
    // but puts up no new one.
    bool Enable = false;
    std::string Image;  // the shape of the hole
    // Added to the point of the target as it is; Scale doesn't enlarge it.
    Vec2 Offset;
    float Rotation = 0;  // degrees
    // Applied on top of the size, margins included: a hole 290 wide with a scale of 1.5 darkens
    // all but 435. If a bubble is to be shown as well, the hole is stretched over both instead.
    Vec2 Scale{1, 1};
    // Its number is the index into the table Modes in UserActionMaskView::OpenHole, so the enum
    // and that table must keep the same order.
    MaskBorderMode BorderMode = MaskBorderMode::Simple;
    MaskSizeMode SizeMode = MaskSizeMode::Native;
    // Read only with MaskSizeMode::Custom, and then as a minimum: the hole grows to the target
    // plus 45 on each side. With a size of 100 x 100 and a control of 200 x 40, it becomes 290 x
    // 130.
    Vec2Int Size;

    std::string ToString() const { return Enable ? "Mask: Enable" : "Mask: Disable"; }
    static constexpr auto members() {
        using T = UserActionMaskDataPackage;
        return fields<&T::Enable, &T::Image, &T::Offset, &T::Rotation, &T::Scale, &T::BorderMode,
                      &T::SizeMode, &T::Size>;
    }
};

struct IUserActionTypeData : ScenarioRecord {
    static constexpr auto members() { return describe(); }
};

struct UserActionClickData : IUserActionTypeData {
    std::shared_ptr<IActTargetData> Target;
    UserActionMaskDataPackage Mask;

    std::string ToString() const override;
    static constexpr auto members() {
        return fields<&UserActionClickData::Target, &UserActionClickData::Mask>;
    }
};

struct UserActionCraftData : IUserActionTypeData {
    UITargetData MovableObject;
    UITargetData Target;

    std::string ToString() const override;
    static constexpr auto members() {
        return fields<&UserActionCraftData::MovableObject, &UserActionCraftData::Target>;
    }
};

struct UserActionBuildingData : IUserActionTypeData {
    // The key also chooses the lesson: with HUD_Dynamit_MovableObject the handler runs
    // UserActionDynamite instead of the usual action for buildings.
    UITargetData MovableObject;
    WindowType TargetWindow = WindowType::None;

    std::string ToString() const override;
    static constexpr auto members() {
        return fields<&UserActionBuildingData::MovableObject, &UserActionBuildingData::TargetWindow>;
    }
};

// Something is dragged over all these fields.
struct UserActionFieldsData : IUserActionTypeData {
    UITargetData MovableObject;
    std::vector<LocationIdTargetData> Targets;

    static constexpr auto members() {
        return fields<&UserActionFieldsData::MovableObject, &UserActionFieldsData::Targets>;
    }
};
struct UserActionPlantData : UserActionFieldsData {
    std::string ToString() const override;
    // This members() hides the inherited one, so the fields of the base have to be brought in by
    // name.
    static constexpr auto members() { return describe(base<UserActionFieldsData>()); }
};
struct UserActionHarvestData : UserActionFieldsData {
    std::string ToString() const override;
    static constexpr auto members() { return describe(base<UserActionFieldsData>()); }
};

struct UserActionScreenClickData : IUserActionTypeData {
    std::string ToString() const override { return "Type: ScreenClick;"; }
    static constexpr auto members() { return describe(); }
};

struct UserActionCollectProductData : IUserActionTypeData {
    std::shared_ptr<IActTargetData> Target;
    UserActionMaskDataPackage Mask;

    std::string ToString() const override;
    static constexpr auto members() {
        return fields<&UserActionCollectProductData::Target, &UserActionCollectProductData::Mask>;
    }
};

struct UserActionLongTapData : IUserActionTypeData {
    // Held by value and not as a pointer to some target, so this act can name its building only by
    // id, and FindTarget never gets null from it.
    LocationIdTargetData Target;
    UserActionMaskDataPackage Mask;

    std::string ToString() const override;
    static constexpr auto members() {
        return fields<&UserActionLongTapData::Target, &UserActionLongTapData::Mask>;
    }
};

struct UserActionDataPackage : ActData<ScenarioActor::UserAction> {
    std::shared_ptr<IUserActionTypeData> Action;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&UserActionDataPackage::Action>; }
};

}  // namespace game
