/*
 * Links taps and placing to the state numbers of decorations, roads and bridges, with the steps
 * and limits read from the settings. A tap on a decoration or bridge first asks whether a quest
 * keeps it, and then offers the next upgrade stage unless the object is restored already. A
 * decoration that is being placed takes its final state in PostInit and is upgraded to it when it
 * is applied on the grid. For a road the state is the piece it shows, so turning it is a change of
 * state.
 */
#include "mapobjects/MapObjectDecor.h"

#include <memory>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "mapobjects/StageUpgrade.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {

static const Components<MapObjectDecor, MapObjectDecorBridge, MapObjectDecorRoad, MapObjectDecorWall>
    components;

namespace {

// Tells the player which quest will need the object; false when none does.
bool IsKeptForQuest(const MapObjectBase& object) {
    // An empty name means that no quest needs the object. Opening the window is part of this
    // check, so callers must stop when it returns true.
    const std::string quest = object.QuestManager().BlockedMapObjects().IsMapObjectBlocked(object.Id());
    if (quest.empty()) return false;
    object.WindowsManager().Open(WindowType::UI_Window_Inaccessible,
                                 std::make_shared<WindowInaccessibleData>(quest, object.Id()));
    return true;
}

}  // namespace

// --- decorations ---

int MapObjectDecor::MaxDecorUpgradableState() const {
    return LocationManager().MapObjectSettings().DecorCompleteReconstructionState(Type());
}

UpgradeStage MapObjectDecor::GetUpgradeStage() const {
    return LocationManager().MapObjectSettings().GetDecorUpgrade(Type(), CurrentStateId());
}

int MapObjectDecor::GetCurrentLevelUnlock() const {
    // Without settings the level is 0, so a missing entry doesn't hold the decoration back.
    const Link<Decor> settings = DesignModelManager().GameObjectsSettings.GetDecorSettings(Type(), true);
    return settings ? settings->UnlockLevel : 0;
}

bool MapObjectDecor::HasLevel() const {
    return GameValuesManager().Level().Value() >= GetCurrentLevelUnlock();
}

bool MapObjectDecor::IsMovable() const {
    return MapObjectWithTooltipReconstruct::IsMovable() && HasLevel();
}

bool MapObjectDecor::IsStorable() const {
    return MapObjectWithTooltipReconstruct::IsStorable() && HasLevel();
}

void MapObjectDecor::OnPointerUp(PointerEvent*) {
    // The quest is asked first, so even a restored decoration shows the quest's window when one
    // keeps it.
    if (IsKeptForQuest(*this) || IsReconstructed()) return;
    const auto stageAfter = [this](int state) {
        return LocationManager().MapObjectSettings().GetDecorUpgrade(Type(), state);
    };
    OfferUpgradeStage(*this, stageAfter, MaxDecorUpgradableState(), [this] {
        // A step may leave others to do, so the cloud is ended for good only when the last state
        // is reached.
        if (IsReconstructed()) CompleteFullReconstruction();
    });
}

void MapObjectDecor::PostInit() {
    // Decorations that are loaded with the location keep their saved state; the final look is for
    // those being placed.
    if (IsReconstructed() || MapObjectMode() != game::MapObjectMode::New) return;
    SetState(MaxDecorUpgradableState());
    _placing.Add(DataHandler().OnMapObjectApplyOnGrid, on<&MapObjectDecor::OnMapObjectApplyOnGrid>(this));
}

void MapObjectDecor::OnMapObjectApplyOnGrid(MapObjectBase& object) {
    // The handler hears of other objects on the grid too.
    if (&object != this) return;
    _placing.Clear();
    UpgradeToState(MaxDecorUpgradableState(), {}, true);  // it looks like that already
}

void MapObjectDecor::OnDispose() {
    _placing.Clear();
    MapObjectWithTooltipReconstruct::OnDispose();
}

// --- roads ---

void MapObjectDecorRoad::EditMapObjectRotate() {
    // The states form a ring: with 4 of them, state 2 turns to 3, and state 3 to 0, since 4 is out
    // of range. Without settings the piece goes to state 0.
    const Link<DecorRoad> settings =
        DesignModelManager().GameObjectsSettings.GetDecorRoadSettings(Type(), true);
    const int next = CurrentStateId() + 1;
    UpgradeToState(settings && next < settings->AmountOfStates ? next : 0);
}

bool MapObjectDecorRoad::IsStorable() const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(Type());
    // The settings alone decide here; unlike a decoration, a road isn't held back by the player's
    // level.
    return settings && settings->Storage;
}

// --- bridges ---

int MapObjectDecorBridge::MaxBridgeUpgradableState() const {
    return LocationManager().MapObjectSettings().BridgeCompleteReconstructionState(Type());
}

void MapObjectDecorBridge::OnPointerUp(PointerEvent*) {
    if (IsKeptForQuest(*this) || IsReconstructed()) return;
    const auto stageAfter = [this](int state) {
        return LocationManager().MapObjectSettings().GetDecorBridgeUpgrade(Type(), state);
    };
    OfferUpgradeStage(*this, stageAfter, MaxBridgeUpgradableState());
}

// Characters can walk over a restored bridge. Nothing else can ever stand there, since there is water below.
void MapObjectDecorBridge::OnStateChanged() {
    // IsCharacterCanMoveOnThisTile depends on the state, so the paths have to hear of each change.
    PathHandler().CharactersPath().Occupy(*this);
}

}  // namespace game
