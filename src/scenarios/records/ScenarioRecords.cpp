/*
 * Lists the concrete types a scenario file may hold, one table for each base type, and turns
 * scenario records into text for the log. That text is built from the outside in:
 * ScenarioAct::ToString names the actor and asks its data package, which in turn asks the action,
 * wait or target it holds. The Text helpers let an absent record come out as empty text or a short
 * note. The ToString methods only read their own record, so logging an act does not change it.
 */
#include "content/StringExtensions.h"
#include "core/records/Define.h"
#include "engine/base/Format.h"
#include "scenarios/records/GuidanceActs.h"
#include "scenarios/records/MapActs.h"
#include "scenarios/records/Scenario.h"
#include "scenarios/records/StageActs.h"

namespace game {
namespace {

// The order within each kind gives the numbers of the binary form.
const Records<Scenario, ScenarioActor, DialogueSide, CharacterAnimationType, MovementDirection, MovingType,
              TutorialTooltipPosition>
    records;
// A new package goes at the end: one put in between would shift the number of each later one, and
// data already built would be read as the wrong type. The void in fifth place stands for no class
// and keeps CutsceneDataPackage sixth; without it everything from there on would move up by one.
// The order is not that of ScenarioActor, where Camera comes before Character, so the two
// numberings must not be mixed.
const Kinds<IActData, CharacterDataPackage, CameraDataPackage, BlackoutDataPackage, DialogueDataPackage, void,
            CutsceneDataPackage, HudDataPackage, TutorialTooltipDataPackage, ArrowDataPackage,
            UserActionDataPackage, WaitDataPackage, BlackBarsDataPackage, WindowDataPackage,
            AnalyticsDataPackage, AnimalDataPackage, TutorialTimerDataPackage, MapObjectDataPackage,
            LockScreenDataPackage>
    packages;
const Kinds<IActTargetData, LocationIdTargetData, LocationTypeTargetData, UITargetData, MapTargetData>
    targets;
const Kinds<ICameraActionData, CameraMovementData, CameraZoomData, CameraFollowData, CameraFreeData>
    cameraActions;
const Kinds<ICameraMovementTarget, CameraMovementPositionTargetData, CameraMovementMapObjectTargetData>
    cameraTargets;
const Kinds<ICharacterActionData, CharacterMovementData, CharacterRotationData, CharacterTooltipActionData,
            CharacterCreationData, CharacterDestroyData, CharacterAnimationData,
            CharacterSetCompanionTypeData, CharacterChangeSkinData>
    characterActions;
const Kinds<IMapObjectData, MapObjectUpgradeData> mapObjectActions;
const Kinds<IAnimalActionData, BlockAnimalData, UnBlockAnimalData> animalActions(
    "Managers.ScenariosManager.Data.Acts");
const Kinds<IUserActionTypeData, UserActionClickData, UserActionCraftData, UserActionBuildingData,
            UserActionPlantData, UserActionHarvestData, UserActionScreenClickData,
            UserActionCollectProductData, UserActionLongTapData>
    userActions;
// A class derived from IWaitData gets its number from its place in this table, so a new wait has
// to be added here, after the last one.
const Kinds<IWaitData, WaitTimeData, WaitWindowData, WaitResourceData, WaitMapObjectData> waits;
const Kinds<IWindowActionData, WindowCloseAllData> windowActions;
const Kinds<IAnalyticsActionData, AnalyticsTutorialData> analyticsActions;

// --- texts for the log ---

std::string Text(Vec2 value) {
    // Two decimals are written, so (1.5, 2) reads "(1.50, 2.00)". Values that differ by less than
    // that can look equal in the log.
    return Format("({0:F2}, {1:F2})", value.X, value.Y);
}
std::string Text(const Vec3& value) {
    return Format("({0:F2}, {1:F2}, {2:F2})", value.X, value.Y, value.Z);
}
std::string Text(Vec2Int value) {
    return Format("({0}, {1})", value.X, value.Y);
}
// Takes a pointer to any type with a ToString, and the virtual call picks the text of the concrete
// class. A null pointer gives the fallback instead, which is empty unless the caller passes one.
template <class Record>
std::string Text(const std::shared_ptr<Record>& record, std::string_view none = "") {
    return record ? record->ToString() : std::string(none);
}
// Looks the key up among the texts of scenarios, so the log shows the words of the scene and not
// their key.
std::string Scene(const std::string& key) {
    return StringExtensions::Localize(key, LocalesCategory::Scenarios);
}

}  // namespace

// Uses the number of the location and not its name, so renumbering LocationType changes which file
// a scenario is looked for under. Location 2 with id 35 gives "Scenario_02_0035".
std::string Scenario::FileName(LocationType location, int id) {
    return Format("Scenario_{0:D2}_{1:D4}", int(location), id);
}

// An act without data is still logged: Text gives an empty string for null, and the line ends
// after the actor and the separator.
std::string ScenarioAct::ToString() const {
    return Format("{0}; {1}", NameOf(Actor), Text(Data));
}

// --- targets ---

std::string LocationIdTargetData::ToString() const {
    return Format("Location Id: {0}", Id);
}
std::string LocationTypeTargetData::ToString() const {
    return Format("Location Type: {0}", Type);
}
std::string UITargetData::ToString() const {
    return Format("UI Key: {0}", NameOf(Key));
}
std::string MapTargetData::ToString() const {
    return Format("Map Position: {0}", Text(Position));
}

// --- the stage ---

std::string BlackBarsDataPackage::ToString() const {
    return Format("{0}; Duration: {1}", Show ? "SHOW" : "HIDE", Duration);
}
// Inside this method Text is the field with the key and hides the helpers of that name, so only
// Scene can be called on it. A closing act logs just "CLOSE", whatever pictures and text it
// carries, and FadeTime is written in neither case.
std::string BlackoutDataPackage::ToString() const {
    return Enable ? Format("OPEN; BackgroundRight: {0}; BackgroundLeft:{1}; Text: {2}", BackgroundRight,
                           BackgroundLeft, Scene(Text))
                  : "CLOSE";
}
// HUDItem::None means the whole HUD and is written as "ALL", so Show false with None gives "HIDE
// ALL".
std::string HudDataPackage::ToString() const {
    return Format("{0} {1}", Show ? "SHOW" : "HIDE", Item == HUDItem::None ? "ALL" : NameOf(Item));
}
std::string DialogueActorData::ToString() const {
    return Format("SIDE: {0} NAME: {1} EMOTION: {2} TALK: {3}", NameOf(Side), NameOf(ActorName), Emotion,
                  IsTalking);
}
// Closing is tested first, so the other fields of such an act do not reach the log. Otherwise the
// lists are given by their size alone. TextData is tested for null before its Text is read, and a
// null pointer and an empty key both come out as "Not Set!".
std::string DialogueDataPackage::ToString() const {
    if (CloseDialogue) return "Close Dialogue";
    return Format("Characters: {0}; Backgrounds: {1}; Text: {2}; Central Image: {3}", Actors.size(),
                  Backgrounds.size(), TextData && !TextData->Text.empty() ? "Is Set" : "Not Set!",
                  CentralImage ? "Exist" : "Empty");
}
std::string CutsceneDataPackage::ToString() const {
    return Format("Type: {0}, FileName: {1}", Type == CutsceneType::Engine ? "Engine" : "Video", FileName);
}

std::string WaitTimeData::ToString() const {
    return Format("Wait Time: {0}", Duration);
}
std::string WaitWindowData::ToString() const {
    // Closing all windows concerns no single one, so this returns before Name is written.
    if (Type == WaitWindowActionType::CloseAll) return "Window CloseAll";
    // The names follow the order of WaitWindowActionType and must change with it. The mask keeps
    // the index from 0 to 3: OpenAny is 3 and takes the last name, while a stray 5 becomes 5 & 3 =
    // 1 and reads "Close" instead of going past the array. With a fifth name the mask would no
    // longer fit.
    constexpr const char* Types[] = {"Open", "Close", "CloseAll", "OpenAny"};
    return Format("Window {0}: {1}", Types[int(Type) & 3], NameOf(Name));
}
// Type is left out of the text, as Collect is the only value it has.
std::string WaitResourceData::ToString() const {
    return Format("Resource Collect: {0}", NameOf(Value));
}
std::string WaitMapObjectData::ToString() const {
    return Format("Map Object {0}: {1}", NameOf(Type), Id.ToString());
}
std::string WaitDataPackage::ToString() const {
    return Text(Action);
}
std::string WindowDataPackage::ToString() const {
    return Text(Action);
}
std::string AnalyticsTutorialData::ToString() const {
    return Format("[Tutorial] Id: {0}", Id);
}
std::string AnalyticsDataPackage::ToString() const {
    return Text(Action);
}

// --- the map ---

std::string CameraMovementPositionTargetData::ToString() const {
    return Format("Position: {0}", Text(Position));
}
std::string CameraMovementMapObjectTargetData::ToString() const {
    return Format("MapObject: {0}", Text(MapObject));
}
std::string CameraMovementData::ToString() const {
    return Format("[Movement] {0}; Offset: {1}; Duration: {2}", Text(Target), Text(Offset), Duration);
}
std::string CameraZoomData::ToString() const {
    return Format("[Zoom] Size: {0}%; Duration: {1}", Size, Duration);
}
std::string CameraFollowData::ToString() const {
    return Format("[Follow] Character: {0}", NameOf(Character));
}
std::string CameraDataPackage::ToString() const {
    return Text(Action);
}

std::string CharacterMovementData::ToString() const {
    return Format("[Movement] Position: {0}; Type: {1}", Text(Position), NameOf(MoveType));
}
std::string CharacterRotationData::ToString() const {
    return Format("[Rotation] Direction: {0}", NameOf(Direction));
}
// Icon is written for Set alone. The last branch takes every value other than Set and Remove, so a
// new type would read as None until it gets a branch.
std::string CharacterTooltipActionData::ToString() const {
    if (TooltipActionType == CharacterTooltipActionType::Set)
        return Format("[Tooltip] Type: Set; Icon: {0};", Icon);
    return TooltipActionType == CharacterTooltipActionType::Remove ? "[Tooltip] Type: Remove;"
                                                                   : "[Tooltip] Type: None;";
}
std::string CharacterCreationData::ToString() const {
    return Format("[Creation] Behaviour: {0}; Position: {1}; Skin: {2}", NameOf(NPCType), Text(Position),
                  SkinType);
}
// Stop is written without its time, and Play is the one case that gives the animation, direction
// and loop flag. Other types share the default branch, so a new one is logged by name and time
// with no change here.
std::string CharacterAnimationData::ToString() const {
    switch (Type) {
        case CharacterAnimationType::Stop:
            return "[Animation] Stop;";
        case CharacterAnimationType::Play:
            return Format("[Animation] Animation: {0}; Direction: {1} Loop: {2}; Time: {3};", Animation,
                          NameOf(Direction), Loop, Time);
        default:
            return Format("[Animation] {0}; Time: {1};", NameOf(Type), Time);
    }
}
std::string CharacterSetCompanionTypeData::ToString() const {
    return Format("[Set Behaviour Type] Type: {0};", NameOf(NpcType));
}
std::string CharacterChangeSkinData::ToString() const {
    return Format("[Skin] Skin: {0};", Type);
}
// Passes its own fallback to Text, so a null action is spelled out after the character's name and
// not left blank.
std::string CharacterDataPackage::ToString() const {
    return Format("{0}; {1}", NameOf(CharacterId), Text(Action, "Action is empty"));
}

std::string MapObjectUpgradeData::ToString() const {
    return Format("[Upgrade] State: {0}", State);
}
std::string MapObjectDataPackage::ToString() const {
    return Format("{0} {1}", Text(Target), Text(Action));
}
std::string BlockAnimalData::ToString() const {
    return Format("[Block Animal] Animal: {0};", NameOf(Type));
}
std::string UnBlockAnimalData::ToString() const {
    return Format("[UnBlock Animal] Animal: {0};", NameOf(Type));
}
std::string AnimalDataPackage::ToString() const {
    return Text(Action, "Action is empty");
}

// --- guidance ---

std::string ArrowDataPackage::ToString() const {
    return Format("{0}; Offset: {1}; Rotation: {2}; Scale: {3}", Text(Target), Text(Offset), Rotation,
                  Text(Scale));
}
// As in BlackoutDataPackage, Text is here the field with the key and not a helper.
std::string TutorialTooltipDataPackage::ToString() const {
    return Format("Character: {0}; Position: {1}; Text: {2}", NameOf(Character), NameOf(Position),
                  Scene(Text));
}
std::string UserActionClickData::ToString() const {
    return Format("Type: Click; Target: {0}; {1}", Text(Target), Mask.ToString());
}
std::string UserActionCraftData::ToString() const {
    return Format("Type: Craft; MovableObject: {0}; Target: {1};", MovableObject.ToString(),
                  Target.ToString());
}
std::string UserActionBuildingData::ToString() const {
    return Format("Type: Building; MovableObject: {0}; Window: {1}", MovableObject.ToString(),
                  NameOf(TargetWindow));
}
// Only the number of targets is written, so two acts with different targets but equal counts look
// the same in the log.
std::string UserActionPlantData::ToString() const {
    return Format("Type: Plant; MovableObject: {0}; Targets: {1}", MovableObject.ToString(), Targets.size());
}
std::string UserActionHarvestData::ToString() const {
    return Format("Type: Harvest; MovableObject: {0}; Targets: {1}", MovableObject.ToString(),
                  Targets.size());
}
std::string UserActionCollectProductData::ToString() const {
    return Format("Type: CollectProduct; Target: {0}; {1}", Text(Target), Mask.ToString());
}
std::string UserActionLongTapData::ToString() const {
    return Format("Type: LongTap; Target: {0}; Mask: {1}", Target.ToString(), Mask.ToString());
}
// The action's own text already names the kind of input, such as "Type: Click", so the package
// adds nothing to it.
std::string UserActionDataPackage::ToString() const {
    return Text(Action);
}

}  // namespace game
