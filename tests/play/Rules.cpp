/*
 * Checks a running game against a table of rules, each a function that returns what is wrong, or
 * an empty text if the rule holds. BrokenRules runs those that apply at the given moment and joins
 * their answers into one line per rule. Belongings and IsFuseBurning stand apart from the table
 * and describe the state of the game, so that it can be compared with another moment. The managers
 * come from the global Context, so they must exist before anything here is called.
 */
#include "play/Rules.h"

#include <algorithm>
#include <map>
#include <set>

#include "characters/FlyingEffectsManager.h"
#include "characters/LocationPetHandler.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/data/StorageManager.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "location/LocationFixture.h"
#include "location/input/LocationInputHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveManager.h"
#include "location/player/LocationStorageHandler.h"
#include "location/player/LocationTreasureLockHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "mapobjects/finds/MapObjectDynamite.h"
#include "mapobjects/finds/MapObjectTreasureLock.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "profile/AllGameValuesBased.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/BaseHUDMediator.h"
#include "ui/hud/HUDItemConfig.h"

namespace game {
namespace {

ManagersContexts& Managers() {
    return *Context::Managers();
}

// Calls it for each object that stands on a map and has a saved record of that kind.
template <class Record, class Function>
void ForEachSaved(std::string_view type, Function function) {
    // Reads the saved data of every location and not the objects of the loaded map, so work on
    // other islands counts too. The type is a prefix: "Building_Craft_" takes in each type that
    // begins with it. Locations without a save and records that can't be read are passed over.
    for (const LocationType location : ValuesOf<LocationType>()) {
        const LocationDataSave* save = Managers().LocationSaveManager->GetData(location);
        if (!save) continue;
        for (const auto& [id, object] : save->MapObjects) {
            const auto* text = object.Data ? object.Data->Find("Data") : nullptr;
            if (object.IsDestroyed || !object.Type.starts_with(type) || !text || !*text) continue;
            if (const auto record = LocalDataManager::Deserialize<Record>(**text))
                function(id, object.Type, *record);
        }
    }
}

std::string NothingIsNegative(PlayedGame&) {
    const AllGameValuesHandler& values = Managers().GameValuesManager->All();
    std::string text;
    for (const GameValue value : ValuesOf<GameValue>())
        if (const int amount = values.Get(value); amount < 0)
            text += Format("{0} is {1} ", NameOf(value), amount);
    return text;
}

std::string NothingIsInTwoPlaces(PlayedGame& game) {
    std::string text;
    // One set for all types, so an id that is stored under two types is found as well.
    std::set<Guid> stored;
    for (const auto& [type, items] : game.Locations().LocationStorage().LocationStorageData()) {
        for (const LocationStorageItem& item : items) {
            if (!stored.insert(item.Id).second) text += type + " is stored twice ";
            // A destroyed object may still be found by its id. Only one that still stands
            // contradicts the storage.
            const MapObjectBase* object = game.Data().TryGet(item.Id);
            if (object && !object->IsDestroyed()) text += type + " is stored and stands on the map ";
        }
    }
    return text;
}

std::string QuestsAreDoneOnce(PlayedGame&) {
    const QuestProgressData& data = Managers().QuestManager->QuestProgressData().Data();
    // Finished and active quests are counted together. A quest that was claimed once and is active
    // again reaches 2, just like one that was claimed twice.
    std::map<std::string, int> times;
    for (const std::string& quest : data.CompletedQuestIds)
        ++times[quest];
    for (const QuestProgressActiveData& quest : data.ActiveQuestData)
        ++times[quest.QuestID];
    std::string text;
    for (const auto& [quest, count] : times)
        if (count > 1) text += quest + ' ';
    return text;
}

std::string WorkersWorkSomewhere(PlayedGame& game) {
    const auto& design = Managers().DesignModelManager->GameObjectsSettings;
    const auto& hired = game.Locations().Workers().Data().WorkersData;
    // Starts as the places of all workshops that make something. Each hired worker who is busy
    // takes one, and what remains must equal the player's own workers who are not free. If two
    // workshops need 2 and 1 and one hired worker is busy, 2 remain, which fits a total of 5 with
    // 3 free.
    int needed = 0;
    std::set<Guid> working;
    ForEachSaved<MapObjectBuildingCraftData>(
        "Building_Craft_", [&](const Guid& id, const std::string& type, const auto& workshop) {
            if (workshop.ResourcesOnCraft.empty()) return;
            working.insert(id);
            needed += design.GetCraftingBuildingSettings(type)->RequiredWorkersAmount;
        });
    for (const AdditionalWorkersData& worker : hired) {
        if (worker.IsAvailable) continue;
        // The hired worker's building must be among the workshops found above, or the sum could
        // come out right with somebody at the wrong place.
        if (!working.contains(worker.MapObjectId)) return "a hired one works where nothing is made";
        --needed;
    }
    const GameValuesManager& values = *Managers().GameValuesManager;
    const int busy = values.WorkersTotal().Value() - values.All().Get(GameValue::Workers);
    return busy == needed ? "" : Format("{0} are at work, {1} are needed", busy, needed);
}

// Only chests on this island are counted, and none that lie in fog.
std::string LockedChestsExist(PlayedGame& game) {
    int count = 0;
    for (const Ref<MapObjectBase>& field : game.Data().MapTreasureLockFieldPool().All()) {
        const auto* place = dynamic_cast<const MapObjectTreasureLockField*>(field.Get());
        // Adds 1 for a field that can be reached and can't generate a chest now, which is taken as
        // a sign that one lies there.
        count += place && place->Interactable() && !place->IsCanGenerateTreasureLock();
    }
    const int counted = game.Locations().TreasureLock().Data().AmountTreasure;
    // Only too many counted is a breach: 3 counted with 4 there passes, 4 counted with 3 there
    // doesn't.
    return counted <= count ? "" : Format("{0} are counted, {1} are there", counted, count);
}

std::string PetsAreWhereTheySay(PlayedGame& game) {
    std::string text;
    // Fails both ways: for a pet that works without a task, and for one that has a task but is in
    // another state.
    for (const PetData& pet : game.Locations().PetHandler().GetAllData())
        if ((pet.State == NameOf(PetState::Working)) != bool(pet.PetTask))
            text += Format("{0} is {1} ", pet.Type, pet.State);
    return text;
}

std::string WaitingWindowsOpen(PlayedGame&) {
    // A queue is normal while a window is open. At rest none is, so whatever still waits then is
    // stuck.
    return Managers().WindowsManager->IsQueueExist() ? "one waits" : "";
}

std::string TheMapTakesTouches(PlayedGame& game) {
    const LocationInputHandlerState state = game.Locations().Input().State();
    if (state != LocationInputHandlerState::Normal) return "it is in the state " + std::string(NameOf(state));
    for (int i = 0; i < 25; ++i) {
        // Spreads 25 points evenly over 1280 by 720, clear of the edges. For i = 7 the column is 2
        // and the row 1, which gives 640, 240.
        const Vec2 at{float(i % 5 + 1) * 1280 / 6, float(i / 5 + 1) * 720 / 6};
        const auto hits = Engine::Input().RaycastAll(at);
        // What is hit first gets the touch. One point where that isn't part of a Canvas is enough,
        // since buttons may rightly cover others.
        if (!hits.empty() && !hits.front()->GetInParents<Canvas>()) return "";
    }
    return "something invisible lies over it";
}

std::string EarnedButtonsAreThere(PlayedGame& game) {
    const LocationType here = game.Locations().Management().CurrentLocationType();
    std::string text;
    const SceneObject& hud = Managers().UILayersManager->GetLayer(UILayer::HUD).Object();
    // The items sought are inactive ones, so the search has to include those.
    for (const BaseHUDMediator* item : hud.GetAllInChildren<BaseHUDMediator>(true)) {
        const HUDItemConfig& config = item->Config();
        // Works in one direction only: a button that shows without being earned is not reported.
        const bool isEarned = config.Locations.ShouldBeShown(here) && config.IsCanBeShown(game.Locations());
        if (isEarned && !item->Object().IsActive()) text += std::string(NameOf(config.Item)) + ' ';
    }
    return text;
}

std::string TheGameIsSaved(PlayedGame&) {
    return Managers().StorageManager->CanSave() ? "" : "something keeps it from that";
}

std::string RewardsArrive(PlayedGame&) {
    const auto& owed = Managers().FlyingEffectsManager->BufferData().Data();
    std::string text;
    // Both stores must have no entries at all at rest. An entry counts even if its amount is 0.
    for (const auto* values : {&owed.BufferData, &owed.PendingData})
        for (const auto& [value, amount] : *values)
            text += Format("{0} {1} ", amount, NameOf(value));
    return text;
}

constexpr auto Always = Rule::Holds::Always, AtRest = Rule::Holds::AtRest;

// A rule marked Always must hold in the middle of a scene or with a window open too. One that can
// be broken for a moment in normal play belongs under AtRest. The order here is the order of the
// report.
constexpr Rule All[] = {
    {"Nothing is negative", Always, NothingIsNegative},
    {"Nothing is in two places", Always, NothingIsInTwoPlaces},
    {"Quests are done once", Always, QuestsAreDoneOnce},
    {"Workers at work work somewhere", Always, WorkersWorkSomewhere},
    {"Locked chests that are counted exist", Always, LockedChestsExist},
    {"Pets are where they say", Always, PetsAreWhereTheySay},
    {"Waiting windows open", AtRest, WaitingWindowsOpen},
    {"The map takes touches", AtRest, TheMapTakesTouches},
    {"Earned buttons are there", AtRest, EarnedButtonsAreThere},
    {"The game is saved", AtRest, TheGameIsSaved},
    {"Rewards arrive", AtRest, RewardsArrive},
};

}  // namespace

// The table is static, so the span stays valid for the whole run.
std::span<const Rule> Rules() {
    return All;
}

std::string BrokenRules(PlayedGame& game, Rule::Holds when) {
    std::string text;
    for (const Rule& rule : Rules()) {
        // AtRest doesn't include the rules that hold always. To check everything at rest, a caller
        // asks for both.
        if (rule.When != when) continue;
        if (const std::string breach = rule.Breach(game); !breach.empty())
            text += Format("{0}: {1}\n", rule.Name, breach);
    }
    return text;
}

bool IsFuseBurning(PlayedGame& game) {
    const auto all = game.Data().World().GetAllInChildren<MapObjectDynamiteBase>();
    return std::ranges::any_of(all, [](const MapObjectDynamiteBase* stick) {
        // A stick in the mode New is still being placed.
        if (stick->IsDestroyed() || stick->MapObjectMode() == MapObjectMode::New) return false;
        // One that can be moved counts as lit as soon as it is placed, whatever its data says.
        if (dynamic_cast<const MapObjectDynamiteMovable*>(stick)) return true;
        const SavedState data = stick->GetData();  // of a stick that was found on the map
        // Looks for the name in the saved text without reading the record, so its mere presence
        // counts.
        return data && data->Find("Data")->value_or("").find("IsPaid") != std::string::npos;
    });
}

std::string Belongings(bool withPending) {
    // Data can't be reached from outside the handler. The using makes it nameable here, while
    // &Stored::Data remains a pointer to a member of AllGameValuesHandler and so works on the real
    // object, which is no Stored.
    struct Stored : AllGameValuesHandler {
        using AllGameValuesHandler::Data;
    };
    const AllGameValuesHandler& values = Managers().GameValuesManager->All();
    const auto& pending = Managers().FlyingEffectsManager->BufferData().Data().PendingData;
    std::string text;
    for (const GameValue value : ValuesOf<GameValue>()) {
        // Energy comes back with time, workers when their work is done, and levels when experience arrives.
        if (value == GameValue::Energy || value == GameValue::Workers || value == GameValue::Level) continue;
        const int* waiting = withPending ? pending.Find(value) : nullptr;
        // Amounts that are set aside for work which has not begun still belong to the player.
        const int* owned = (values.*&Stored::Data)().GameValues.Find(value);
        // The parts are disjoint: 100 owned, 20 in flight and 5 waiting for a window make 125. A
        // value without an entry counts as 0.
        int amount = (owned ? *owned : 0) + Managers().FlyingEffectsManager->BufferData().GetValue(value) +
                     (waiting ? *waiting : 0);
        // Reaching a level uses up experience, so what the passed levels required is added back.
        // With 40 left at level 3, after levels that took 100 and 200, the sum is 340, and a new
        // level doesn't look like a loss.
        if (value == GameValue::XP)
            for (int level = 1; level < values.Get(GameValue::Level); ++level)
                amount += Managers()
                              .DesignModelManager->GameObjectsSettings.GetLevelSettings(level)
                              ->RequiredResourceAmount;
        // Leaving out zeros makes a value that was spent completely look the same as one that was
        // never owned.
        if (amount != 0) text += Format("{0} {1}, ", NameOf(value), amount);
    }
    return text;
}

}  // namespace game
