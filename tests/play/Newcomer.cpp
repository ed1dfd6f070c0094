/*
 * Plays through the quests as a new player would, mostly by taps on the screen. DoQuest takes the
 * first active quest, follows its hint, does each task through Do and collects the reward in
 * Claim. Do picks the work by the type of the task and leads to journeys, debris, fog,
 * restorations and orders. What makes going on impossible ends in GiveUp, which throws, while
 * lesser faults of the game are gathered in Troubles. Any frame may remove a map object, so
 * methods hold a Ref and test it again after each wait.
 */
#include "play/Newcomer.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "engine/base/Contains.h"
#include "engine/render/Renderer.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/MapObjectDecor.h"
#include "mapobjects/farm/MapObjectAnimalBase.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "quests/hints/MapReach.h"
#include "quests/records/QuestTaskProgress.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "ui/widgets/DraggableList.h"
#include "windows/data/WindowMainMapData.h"
#include "windows/location/WindowEditorMap.h"
#include "windows/location/WindowUpgradeMapObject.h"
#include "windows/orders/WindowDelivery.h"
#include "windows/orders/WindowOrderBoard.h"
#include "windows/pets/WindowPetsHouse.h"
#include "windows/worldmap/MainMapWindows.h"

namespace game {
namespace {

using enum WindowType;

ManagersContexts& Managers() {
    return *Context::Managers();
}
ScenarioDirector& Director() {
    return Managers().Scenarios->Director();
}
QuestProgressDataHandler& Progress() {
    return Managers().QuestManager->QuestProgressData();
}

LocationType LocationOf(const std::string& quest) {
    // The part of the quest's name before "_quest" has to be the name of a location.
    return *ValueOf<LocationType>(quest.substr(0, quest.find("_quest")));
}

// The text is also the key by which _hidden remembers debris, so it must stay the same for as long
// as the object stands there. The position is cut to whole cells.
std::string Describe(const MapObjectBase& object) {
    const Vec3 at = object.Position();
    return object.Type() + " at " + std::to_string(int(at.X)) + "," + std::to_string(int(at.Y));
}

}  // namespace

Newcomer::Newcomer(PlayedGame& game) : _game(game), _finger(game), _start(game.Clock->SteadyUtc()) {
    // This is how TapOn and TapHint learn which object a tap has really reached: they clear
    // _touched, tap, and look at it afterwards.
    _game.Locations().Input().PointerMapObjectClick.Add(on<&Newcomer::OnTouched>(this));
}

// Seconds on the game's clock since this player was made, not time on the wall. All limits in
// WaitFor are measured with it.
double Newcomer::Now() const {
    return double(_game.Clock->SteadyUtc().Ticks - _start.Ticks) / Duration::TicksPerSecond;
}

AllGameValuesHandler& Newcomer::Values() const {
    return Managers().GameValuesManager->All();
}
WindowsManager& Newcomer::Windows() const {
    return *Managers().WindowsManager;
}
LocationMapObjectSettingsHandler& Newcomer::Settings() const {
    return _game.Locations().MapObjectSettings();
}
const GameObjectsDesignModelSettings& Newcomer::Design() const {
    return Managers().DesignModelManager->GameObjectsSettings;
}
LocationType Newcomer::Here() const {
    return _game.Locations().Loader().LoadedLocation();
}
void Newcomer::GiveUp(const std::string& why) const {
    // Never returns, and callers rely on that: they go on to use what they have just checked.
    throw std::runtime_error(_quest + ": " + why);
}

// --- quests ---

bool Newcomer::IsStoryOver() const {
    // Quests that are not active yet count as well, so a moment without an active quest doesn't
    // end the story.
    return Progress().ActiveQuests().empty() && Managers().QuestManager->GetDataNotActive().empty();
}

std::string Newcomer::DoQuest() {
    try {
        return DoNewestQuest();
    } catch (const IslandIsClosed&) {
        // Tried again only once: if an island is closed in the second run too, the exception goes
        // to the caller.
        return DoNewestQuest();  // what was left to do there counts as done, or is elsewhere now
    }
}

std::string Newcomer::DoNewestQuest() {
    Settle();
    const QuestProgressActiveData* quest = Progress().GetProgressDataByIdx(0);
    if (!quest) GiveUp("there is no quest to do");
    _quest = quest->QuestID;
    // Debris that was hidden during the last quest may be free now, and the waiting times are
    // counted for each quest anew.
    _hidden.clear();
    Waits.clear();
    for (const std::shared_ptr<QuestTaskProgress>& task : quest->Tasks()) {
        _depth = 0;
        if (task->IsCompleted()) continue;
        FollowHint(*task);
        Do(_quest, *task);
        Settle();
        // The count may lag behind the deed. Either sign is enough, the quest's or the task's.
        WaitFor(
            "the count", [&] { return Progress().IsQuestCompleted(_quest) || task->IsCompleted(); }, 10);
    }
    Claim(_quest);
    return _quest;
}

// Opens the quest's hint, and taps where the arrow points.
void Newcomer::FollowHint(const QuestTaskProgress& task) {
    std::string wrong;
    for (int attempt = 0; attempt < 3; ++attempt) {  // a window may come by itself in between
        Settle();
        Windows().Open(UI_Window_QuestDescriptions);
        _finger.Wait(1);
        // A task offers one button or the other. Without either, the window is opened again on the
        // next attempt.
        if (!TapLink(UILinkKey::Window_QuestDescriptions_TaskItem_Go_Button) &&
            !TapLink(UILinkKey::Window_QuestDescriptions_TaskItem_Loupe_Button))
            continue;
        wrong = TapHint(task);
        Settle();
        if (wrong.empty() || task.IsCompleted()) return;
    }
    // A bad hint is noted but doesn't stop the quest, because Do finds its way without it. Only
    // the last reason is kept.
    Troubles.push_back(_quest + ": " + task.QuestConfiguration->SpriteName + ": " + wrong);
}

std::string Newcomer::TapHint(const QuestTaskProgress& task) {
    // Returns an empty text when the hint was good, and otherwise what was wrong with it.
    const LocationTooltipHintHandler& hint = _game.Locations().Hint().TooltipHint();
    // Waits up to 80 times 0.1 seconds for an arrow or a window, as the camera may still be moving
    // there.
    for (int i = 0; i < 80 && !FindArrow() && Windows().CurrentType() == None; ++i)
        _finger.Wait(0.1);
    if (Windows().CurrentType() != None) return "";  // the window shows the way
    const std::optional<Vec2> arrow = FindArrow();
    if (!arrow) return "there is no hint";
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    // The screen without a margin of 60 on each side: 1280 by 720 leaves 60 to 1220 across and 60
    // to 660 down.
    const Rect free{60, 60, float(screen.X) - 120, float(screen.Y) - 120};
    const Ref<const MapObjectBase> target = hint.Target();
    if (!target) {
        // The arrow points at a control that leads elsewhere.
        _finger.Tap(*arrow);
        return Windows().CurrentType() != None ? "" : "the arrow points at nothing";
    }
    const std::string name = Describe(*target);
    if (!free.Contains(*arrow)) return name + " is at the edge of the screen";
    // For fog, the arrow must point at one of the objects that hold this very zone shut.
    if (const auto* fog = dynamic_cast<const OpenFogTask*>(task.QuestConfiguration.get());
        fog && !_game.Locations().Zones().Triggers().CheckTrigger(fog->RequiredFogId, target->Id()))
        return name + " doesn't open the fog";
    if (const auto* debris = dynamic_cast<const DebrisRemoveTask*>(task.QuestConfiguration.get());
        debris && std::ranges::count(debris->RequiredTypes,
                                     ValueOf<MapDebris>(target->Type()).value_or(MapDebris{})) == 0)
        return name + " is not asked for";
    _touched = nullptr;
    _finger.Tap(*arrow - Vec2{0, 10});
    // A target that is gone was cleared by the tap, which is as good as having touched it.
    if (!target || _touched == target.Get()) return "";
    if (_touched) return name + " lies behind " + Describe(*_touched);
    // A tap that reaches no object may still hit something over the target, and counts if a window
    // or a tooltip answers it.
    const bool hasAnswered = Windows().CurrentType() != None || Managers().TooltipManager->IsTooltipsExist();
    return hasAnswered ? "" : "a tap on " + name + " does nothing";
}

std::optional<Vec2> Newcomer::FindArrow() const {
    const SceneObject& layer = Managers().UILayersManager->GetLayer(UILayer::TOOLTIP).Object();
    // The layer may hold other tooltips too; only one with a part named "arrow" is a hint.
    for (const TooltipMediator* arrow : layer.GetAllInChildren<TooltipMediator>())
        if (arrow->Object().FindBelow("arrow"))
            return Camera::Ui().WorldToScreen(arrow->Object().WorldPosition().XY());
    return std::nullopt;
}

// Each branch repeats its work until the task itself counts as completed, not a fixed number of
// times. A kind of task without a branch ends in GiveUp, so a new one has to be added here.
void Newcomer::Do(const std::string& quest, const QuestTaskProgress& task) {
    // Kept here, as a journey replaces the task's configuration.
    const std::shared_ptr<QuestTask> configuration = task.QuestConfiguration;
    const QuestTask* wanted = configuration.get();
    const auto isDone = [&] { return task.IsCompleted(); };
    if (const auto* debris = dynamic_cast<const DebrisRemoveTask*>(wanted)) {
        const auto counts = [&](const MapObjectDebris& each) {
            const auto type = ValueOf<MapDebris>(each.Type());
            return type && Contains(debris->RequiredTypes, *type);
        };
        // First on the quest's own island, then wherever there is some.
        std::vector<LocationType> islands = _game.Locations().Management().GetActiveLocations();
        // The partition is stable: the other islands keep their order behind the quest's own.
        std::ranges::stable_partition(islands, [&](LocationType each) { return each == LocationOf(quest); });
        for (const LocationType island : islands) {
            if (isDone()) break;
            Travel(island);
            // ClearAny does one piece at a time, so the task is checked in between and no more is
            // cleared than needed.
            while (!isDone() && ClearAny(counts)) {
            }
        }
        if (!isDone()) GiveUp("there is too little of that debris");
    } else if (const auto* placing = dynamic_cast<const MapObjectPlaceTask*>(wanted)) {
        const std::string& type = placing->MapObjectKey;
        // Plants and trees are sown several at a time, and anything else is placed one by one.
        const bool grows = ValueOf<MapPlant>(type) || ValueOf<MapPlantTree>(type);
        while (!isDone())  // as many as there is room for at a time
            grows ? Sow(type, placing->RequiredCount) : TakeOut(type);
    } else if (const auto* fog = dynamic_cast<const OpenFogTask*>(wanted)) {
        Travel(fog->LocationType);
        OpenFog(fog->RequiredFogId);
    } else if (dynamic_cast<const SendOrderTask*>(wanted)) {
        while (!isDone())
            SendOrder();
    } else if (const auto* scene = dynamic_cast<const SceneMapObjectReconstructTask*>(wanted)) {
        for (const auto& part : scene->ReconstructConfigurations) {
            // Restore takes the island it is called on as the home of the object, so the journey
            // has to come first. Restoring the part before may have led elsewhere.
            Travel(LocationOf(quest));
            Restore(part.ObjectId, part.RequiredStage);
        }
    } else if (const auto* journey = dynamic_cast<const LocationSwitchTask*>(wanted)) {
        Travel(journey->TargetLocation);
    } else if (const auto* resource = dynamic_cast<const ResourceCollectTask*>(wanted)) {
        while (!isDone()) {
            // Goods from these two buildings can't be made like others: one comes from loading the
            // airship, the other from inviting a pet.
            if (resource->SourceType == "Building_DeliveryPlatform") {
                LoadAirship();
            } else if (resource->SourceType == "Building_Pethouse") {
                InvitePet();
            } else {
                const auto* counted = dynamic_cast<const ITaskWithProgress*>(&task);
                // Only what is still lacking is made: with 10 required and 4 counted, it is 6.
                Make(resource->RequiredResourceType,
                     counted->RequiredProgressCount() - counted->ClaimedProgressCount());
                Settle();
            }
        }
    } else {
        GiveUp("Newcomer::Do has yet to learn a " + std::string(NameOf(wanted->TaskType())) + "Task");
    }
}

void Newcomer::Claim(const std::string& quest) {
    if (!Progress().IsQuestCompleted(quest)) GiveUp("it is not done");
    // A reference to the live list, which grows as rewards are taken. The loop ends when the quest
    // appears in it.
    const std::vector<std::string>& claimed = Progress().Data().CompletedQuestIds;
    // Another finished quest may come first in the list, and a new level may get in between.
    for (int attempt = 0; attempt < 5 && !std::ranges::count(claimed, quest); ++attempt) {
        Settle();
        if (!TapLink(UILinkKey::HUD_Tasks_Button)) {
            Troubles.push_back(quest + ": the list of quests is not in sight");
            Windows().Open(UI_Window_QuestCards);
        }
        _finger.Wait(1);
        const size_t before = claimed.size();
        // From here on, coins is the balance that is expected in the end. With 100 before, a
        // reward of 30 and 20 from a new level, it has to be 150.
        int coins = Values().GetWithFlyBuffer(GameValue::Soft);
        // Only a longer list proves that the tap took a reward. Otherwise the next attempt begins
        // with a settled screen.
        if (!TapLink(UILinkKey::Window_QuestCards_CompleteQuest_Button) || claimed.size() == before) continue;
        // The reward belongs to the last quest in the list, which may be another one than the one
        // to be claimed.
        for (const ResourceAmount& reward : Design().GetQuestRewards(claimed.back()))
            if (reward.Resource->AssetName == NameOf(GameValue::Soft)) coins += reward.Amount;
        WaitFor(
            "a reward",
            [&] {
                const WindowType first = Windows().CurrentType();
                // Windows for earlier events come first, and what a new level gives isn't the quest's.
                if (first == UI_Window_LevelUp || first == UI_Window_RateUs ||
                    first == UI_Window_CollectionComplete) {
                    const int before = Values().GetWithFlyBuffer(GameValue::Soft);
                    CloseWindow();
                    // What changes while such a window closes is added to the expectation, so that
                    // it isn't mistaken for a wrong reward.
                    coins += Values().GetWithFlyBuffer(GameValue::Soft) - before;
                }
                return Windows().CurrentType() == UI_Window_Rewards;
            },
            10);
        CloseWindow();
        if (Values().GetWithFlyBuffer(GameValue::Soft) != coins)
            Troubles.push_back(claimed.back() + ": its reward is not what was promised");
    }
    // Asks for exactly one entry, so a quest that was claimed twice fails too.
    if (std::ranges::count(claimed, quest) != 1) GiveUp("its reward can't be taken");
}

// --- the finger ---

void Newcomer::WaitFor(std::string what, const Condition& isDone, double atMost) {
    // The condition is tested before the first frame, so what is already true takes no time.
    const double start = Now();
    while (!isDone()) {
        if (Now() - start > atMost) GiveUp("waited in vain for " + what);
        // The first moments in short frames, the rest in long ones.
        _game.Step(Now() - start < 3 ? Duration::Milliseconds(32) : Duration::Milliseconds(250));
    }
    // Waits for the same thing add up over a quest. One that fails is not recorded, as GiveUp has
    // thrown by then.
    Waits[what] += Now() - start;
}

bool Newcomer::TapLink(UILinkKey key) {
    const Component* control = Managers().UILinkStorageManager->Get(key);
    // A control that is absent or switched off gives false. True says only that it was tapped, and
    // callers check the effect themselves.
    if (!control || !control->IsActive()) return false;
    _finger.Tap(Finger::On(*control));
    return true;
}

void Newcomer::CloseWindow() {
    // Meant to be called with a window open: without one, Escape would be pressed three times for
    // nothing. The loop stops as soon as the type changes, so a window that was waiting behind
    // this one stays open.
    const WindowType type = Windows().CurrentType();
    for (int i = 0; i < 3 && Windows().CurrentType() == type; ++i) {
        Engine::Input().Tap(Key::Escape);
        _finger.Wait(0.7);
    }
    if (Windows().CurrentType() != type) return;
    // Some windows may ignore Escape, and then the close button is tried. If that fails too, the
    // window is still open on return.
    const Ref<Button>& close = ViewOf<BaseWindowView>(type).CloseButton;
    if (close && close->IsActive()) _finger.Tap(Finger::On(*close));
}

void Newcomer::Settle() {
    // The screen has to be free for 12 turns in a row, which is 0.6 seconds, because windows and
    // scenarios often follow one another. Each interruption starts the count again.
    for (int i = 0, calm = 0; calm < 12; ++i) {
        if (i > 2000) GiveUp("the map is never free: " + std::string(NameOf(Windows().CurrentType())));
        // A running scenario goes before an open window, as the window may be part of it. One that
        // is to be left alone doesn't hold up the rest.
        if (Director().IsAnyActiveScenarioExist() && !_onlooker.IsLeftAlone()) {
            _onlooker.Act();
        } else if (Windows().CurrentType() != None) {
            CloseWindow();
        } else {
            _finger.Wait(0.05);
            ++calm;
            continue;
        }
        calm = 0;
    }
}

// Scrolls until the item is in sight.
const DraggableListCell* Newcomer::Find(DraggableList& list, int index) {
    // A negative index stands for something not found. The result may still be null after
    // scrolling, so callers have to check it.
    if (index < 0) return nullptr;
    if (!list.CellAt(index)) {
        list.Object().GetInChildren<ScrollList>()->JumpToDataIndex(index, 0);
        _finger.Wait(0.1);
    }
    return list.CellAt(index);
}

// Brings the object into the middle and taps where something of it is seen. False when it is hidden.
bool Newcomer::TapOn(MapObjectBase& object) {
    // Settle runs frames, and the object may be cleared away meanwhile; the reference passed in
    // must not be used after that.
    const Ref<MapObjectBase> target = &object;
    Settle();
    if (!target) return false;
    const Vec2 foot = target->Object().WorldPosition().XY(), top = target->GetTooltipPosition().XY();
    const Vec3 size = target->Size();
    // Turns fractions of the object's base into a point on the plane: 0.5 and 0.5 of a 4 by 2 base
    // lie 2 and 1 cells from its corner.
    const auto ground = [&](float x, float y) {
        return IsoWorld::ToPlane(target->Position() + Vec3(size.X * x, size.Y * y));
    };
    _game.Locations().CameraOptions().MoveTo((foot + top) * 0.5f, 0.2f);
    _finger.Wait(0.3);
    if (!target) return true;  // a worker has just cleared it away
    // Goes from the likeliest place to the less likely: the middle of the picture, the middle of
    // the ground, high up, two opposite corners, and last the point that ReachOf has worked out.
    for (const Vec2 place :
         {(foot + top) * 0.5f, ground(0.5f, 0.5f), Lerp(foot, top, 0.8f), ground(0.15f, 0.85f),
          ground(0.85f, 0.15f), ReachOf(*target).Point.value_or(foot)}) {
        _touched = nullptr;
        // The place is kept because Clear taps the same spot a second time.
        _place = Camera::Main()->WorldToScreen(place);
        // Press and release get a frame each, so the game sees them one after the other.
        Engine::Input().Press(_place);
        _game.Step();
        Engine::Input().Release(_place);
        _game.Step();
        if (!target || _touched == target.Get()) return true;
        _finger.Wait(0.1);
        // The tap may have hit something else and opened its window, which must be gone before the
        // next try.
        Settle();
        if (!target) return true;
    }
    return false;
}

// A place on the screen where a finger reaches the object, or its middle if there is none.
Vec2 Newcomer::PlaceOn(const MapObjectBase& object) {
    const std::optional<Vec2> place = ReachOf(object).Point;
    return place ? Camera::Main()->WorldToScreen(*place) : Finger::On(object);
}

// For an object that a tap can't reach: moves away the house or the like that hides all of it, and taps
// again. False when the object stays hidden, as behind something that can't be moved.
bool Newcomer::Uncover(MapObjectBase& object) {
    const MapReach reach = ReachOf(object);
    const Ref<MapObjectBase> target = &object, cover = reach.Cover;
    // Moving helps only if nothing of the object can be reached and what covers it can be moved.
    if (reach.Point || !cover || !cover->IsMovable()) return false;
    _finger.LookAt(*cover);
    // Holding the finger on a building opens the editor, in which it can be dragged.
    _finger.Hold(PlaceOn(*cover));
    if (Windows().CurrentType() != UI_Window_EditorMap) return false;
    const Vec3 room = FindRoomBeside(*cover);
    // The room may be out of sight: then the house is dragged as far as the screen allows, and on from there.
    for (int i = 0; i < 10 && Windows().CurrentType() == UI_Window_EditorMap; ++i) {
        _game.Locations().CameraOptions().MoveTo(cover->Object().WorldPosition().XY(), 0.2f);
        _finger.Wait(0.3);
        // Half a cell is added to aim at the middle of the cell and not at its corner.
        const Vec2 to = Camera::Main()->WorldToScreen(IsoWorld::ToPlane(room + Vec3(0.5f, 0.5f)));
        // The drag stays away from the edges. If the room lies at x = 1500, the building goes to
        // 1180, and the next turn brings it back into the middle and drags on.
        _finger.Drag({Finger::On(*cover), {std::clamp(to.X, 100.f, 1180.f), std::clamp(to.Y, 100.f, 560.f)}});
        // Confirmed only at the exact place. The window then closes, which ends the loop.
        if (cover->Position() == room)
            _finger.Tap(Finger::On(*ViewOf<WindowEditorMapView>(UI_Window_EditorMap).ApplyButton));
    }
    return !target || TapOn(*target);
}

// The nearest place with room for the object, left or right of it on the screen. If there is none, its own.
Vec3 Newcomer::FindRoomBeside(const MapObjectBase& object) const {
    constexpr int Farthest = 20;
    const CharactersPathBuilder& grid = _game.Locations().Path().CharactersPath();
    const Vec3 size = object.GridSize();
    Vec3 nearest;
    // On the screen, x leads up to the right and y up to the left.
    for (int x = -Farthest; x <= Farthest; ++x) {
        for (int y = -Farthest; y <= Farthest; ++y) {
            const Vec3 way{float(x), float(y)};
            // A zero vector means that nothing was found yet. It can't be a real result, as the
            // distance asked for below rules out staying in place.
            const bool isNearer = nearest == Vec3() || way.Length() < nearest.Length();
            // The difference of x and y is the shift to the side on the screen. A 3 by 2 building
            // must move by at least 5, as with 3 and -2, so that it no longer covers what was
            // behind it.
            if (isNearer && std::abs(x - y) >= int(size.X + size.Y) &&
                grid.MapObjectOnGridCanPut(object.Position() + way, size))
                nearest = way;
        }
    }
    return object.Position() + nearest;
}

bool Newcomer::Touch(MapObjectBase& object, const Condition& isDone) {
    const Ref<MapObjectBase> target = &object;
    // Success is what isDone says, not that the tap hit. The loop also ends when the object is
    // gone, and then isDone decides.
    for (int attempt = 0; attempt < 3 && target; ++attempt) {
        // TapOn can return false because the object vanished, so the object is checked again
        // before it is called hidden.
        if (!TapOn(*target) && target) {
            const bool isAnimal = dynamic_cast<const MapObjectAnimalBase*>(target.Get());
            if (!isAnimal) Troubles.push_back(_quest + ": " + Describe(*target) + " is hidden");
            // Animals swim behind things, and come out again.
            if ((isAnimal || !Uncover(*target)) && target)
                target->OnPointerUp(nullptr);  // as a tap on what hangs over it does
        }
        // Gives the window or the effect of the tap time to appear.
        _finger.Wait(0.8);
        if (isDone()) return true;
    }
    return isDone();
}

std::vector<std::string> Newcomer::FindHidden() {
    // The objects are collected before the first tap, since tapping changes the map. The Refs show
    // which of them are gone when their turn comes.
    std::vector<Ref<MapObjectBase>> all;
    for (MapObjectDebris* debris : _game.Data().World().GetAllInChildren<MapObjectDebris>())
        if (debris->Interactable()) all.push_back(debris);
    for (auto* object : _game.Data().World().GetAllInChildren<MapObjectWithTooltipReconstruct>())
        if (object->Interactable() && !object->IsReconstructed()) all.push_back(object);
    std::vector<std::string> hidden;
    for (const Ref<MapObjectBase>& object : all) {
        if (!object) continue;  // a tap beside it has cleared it
        // If the last tap has touched no object, somebody who walks about was in the way.
        const bool isHidden = !TapOn(*object) && _touched;
        // Debris in front isn't reported, only other objects that hide something.
        if (object && isHidden && !dynamic_cast<const MapObjectDebris*>(_touched))
            hidden.push_back(Describe(*object) + " behind " + Describe(*_touched));
        Settle();
    }
    return hidden;
}

// --- the map ---

void Newcomer::Travel(LocationType location) {
    if (Here() == location) return;
    Settle();
    // The map is opened directly if its button can't be tapped, so the journey goes on and the
    // missing button is noted.
    if (!TapLink(UILinkKey::HUD_Map_Button)) {
        Troubles.push_back(_quest + ": there is no way to the map of the world");
        Windows().Open(UI_Window_MainMap);
    }
    _finger.Wait(1);
    // Another window may open first, and the map may say that a location has closed.
    for (int i = 0; i < 3 && Windows().CurrentType() != UI_Window_MainMap; ++i)
        Windows().CurrentType() == None ? _finger.Wait(1) : CloseWindow();
    // Thrown up to DoQuest, which starts again with the quest that is then the first. The check
    // comes after the map has opened, as that may close a location.
    if (_game.Locations().Management().IsClosed(location))
        throw IslandIsClosed(std::string(NameOf(location)));
    _game.Load([&] {
        if (!TapLink(WindowMainMapData::LinkKeyOf(location))) GiveUp("the map doesn't show where to go");
        _finger.Wait(0.5);
        // Some journeys ask for a confirmation first.
        if (Windows().CurrentType() == UI_Window_MainMap_NewJourney)
            _finger.Tap(Finger::On(*ViewOf<MainMapNoticeView>(UI_Window_MainMap_NewJourney).ApplyButton));
    });
    if (Here() != location) GiveUp("the journey ended elsewhere");
    _finger.Wait(3);
    Settle();
}

MapObjectDebris* Newcomer::FindDebris(const std::function<bool(MapObjectDebris&)>& isWanted) const {
    std::vector<std::pair<float, MapObjectDebris*>> found;
    // Distances are measured from a fixed cell on each kind of island, so the ground is cleared
    // outwards from there. At home, debris at 20,24 is 5 away from 17,20.
    const Vec3 from = Here() == Home ? Vec3{17, 20} : Vec3{12, 8};
    for (MapObjectDebris* debris : _game.Data().World().GetAllInChildren<MapObjectDebris>()) {
        // Skips what is still in fog, what is already being cleared and what Clear has found
        // hidden.
        if (debris->Interactable() && !debris->IsDestroyed() && !debris->IsUpgrading() && isWanted(*debris) &&
            !_hidden.contains(Describe(*debris)))
            found.emplace_back((debris->Position() - from).Length(), debris);
    }
    return found.empty()
               ? nullptr
               : std::ranges::min_element(found, {}, [](const auto& each) { return each.first; })->second;
}

// Clears the debris by one state.
void Newcomer::Clear(MapObjectDebris& object) {
    const Ref<MapObjectDebris> debris = &object;
    const std::string name = Describe(object);
    // The hit points are also the energy that clearing costs, which is why they are compared with
    // it below. Energy comes back with time, so the wait may last up to an hour of game time.
    const int state = debris->CurrentStateId(), energy = debris->HP();
    WaitFor(
        "energy", [&] { return Values().Get(GameValue::Energy) >= energy; }, 3600);
    // Debris may have several states. A change to the next one is enough here, and callers come
    // back for the rest.
    const auto isGone = [&] { return !debris || debris->IsDestroyed() || debris->CurrentStateId() != state; };
    for (int attempt = 0; attempt < 3 && !isGone(); ++attempt) {
        // When neither a tap nor moving the cover helps, the debris is set aside and the method
        // returns as if all were well. FindDebris then offers another piece, which may free this
        // one.
        if (!TapOn(*debris) && !(debris && Uncover(*debris))) {  // the first tap chooses it
            _hidden.insert(name);                                // hidden by other debris, for now
            return;
        }
        // The second tap at the same place starts the work.
        _finger.Tap(_place);
        // Waits up to 200 times 0.05 seconds, but no longer once a window opens, since the next
        // TapOn closes it.
        for (int i = 0; i < 200 && !isGone() && Windows().CurrentType() == None; ++i)
            _finger.Wait(0.05);
    }
    if (!isGone()) GiveUp(name + " can't be cleared away");
}

// Clears the nearest of the wanted debris, or else opens the fog over some. False when there is none.
bool Newcomer::ClearAny(const std::function<bool(const MapObjectDebris&)>& isWanted) {
    Settle();
    // True means that it is worth calling again, even if the piece turned out to be hidden: it is
    // in _hidden now and won't be offered next time.
    if (MapObjectDebris* next = FindDebris(isWanted)) {
        Clear(*next);
        return true;
    }
    for (const MapObjectDebris* each : _game.Data().World().GetAllInChildren<MapObjectDebris>())
        if (!each->IsDestroyed() && isWanted(*each) && ComeOutOfFog(*each)) return true;
    return false;
}

bool Newcomer::ComeOutOfFog(const MapObjectBase& object) {
    const Vec3 at = object.Position();
    // A negative zone means that no fog lies over the object, and the result is false.
    const int zone = _game.Locations().Zones().Cells().GetZone({int(at.X), int(at.Y)});
    if (zone >= 0) OpenFog(zone);
    return zone >= 0;
}

void Newcomer::OpenFog(int zone) {
    LocationZonesHandler& zones = _game.Locations().Zones();
    // A zone opens when the objects that hold it are gone; these are its triggers.
    const auto holds = [&](const MapObjectBase& object) {
        return zones.Triggers().CheckTrigger(zone, object.Id());
    };
    // Each turn removes one obstacle and looks at the map afresh, until no object holds the zone
    // any more.
    for (int patience = 5;;) {
        const auto all = _game.Data().World().GetAllInChildren<MapObjectBase>();
        const auto next = std::ranges::find_if(all, [&](const MapObjectBase* each) { return holds(*each); });
        if (next == all.end()) return;
        if (MapObjectDebris* debris = FindDebris(holds)) {
            Clear(*debris);
            Settle();
        } else if (ComeOutOfFog(**next)) {
            continue;
        } else if (--patience > 0) {  // a worker is busy with it, or somebody stands before it
            _hidden.clear();
            _finger.Wait(2);
        } else {
            GiveUp(Describe(**next) + ", which keeps the fog there, can't be reached");
        }
    }
}

void Newcomer::Restore(Guid id, int stage) {
    // Remembered because making the materials may lead to other islands.
    const LocationType where = Here();
    // The object is looked up anew by its id each time, as journeys and frames can make an older
    // pointer useless.
    const auto object = [&] {
        MapObjectBase* found = _game.Data().TryGet(id);
        if (!found) GiveUp("what is to be restored is not there");
        return found;
    };
    // Goes up stage by stage, as each has a price of its own.
    while (object()->CurrentStateId() < stage) {
        const MapObjectBase* it = object();
        const int state = it->CurrentStateId();
        if (!it->Interactable()) GiveUp(it->Type() + " can't be reached");
        UpgradeStage next;
        int level = 0;  // below this level nothing over the object tells that it can be restored
        if (const auto* building = dynamic_cast<const MapObjectBuildingBase*>(it)) {
            level =
                Settings().GetBuildingPriceBySerialNumber(it->Type(), building->SerialNumber())->UnlockLevel;
            next = Settings().GetBuildingUpgrade(it->Type(), building->SerialNumber(), state);
        } else if (dynamic_cast<const MapObjectDecorBridge*>(it)) {
            next = Settings().GetDecorBridgeUpgrade(it->Type(), state);
        } else {
            next = Settings().GetDecorUpgrade(it->Type(), state);
            level = Design().GetDecorSettings(it->Type(), true)->UnlockLevel;
        }
        // Only noted: the quest asks for something that the game doesn't yet show as possible at
        // this level. Bridges have no such level and stay at 0.
        if (level > Values().Get(GameValue::Level))
            Troubles.push_back(_quest + ": " + it->Type() + " is for level " + std::to_string(level) +
                               ", it is " + std::to_string(Values().Get(GameValue::Level)));
        for (int i = 0; i < 2; ++i)  // making one thing may have used up another
            for (const ResourceAmountModel& price : next.Resources)
                Have(price.Resource, price.Amount);
        // Have may have ended on another island, and the object can only be tapped on its own.
        Travel(where);
        if (!Touch(*object(), [&] { return Windows().CurrentType() == UI_Window_UpgradeMapObject; }))
            GiveUp("a tap on " + object()->Type() + " doesn't offer to restore it");
        _finger.Wait(0.5);
        _finger.Tap(
            Finger::On(*ViewOf<WindowUpgradeMapObjectView>(UI_Window_UpgradeMapObject).CompleteButton));
        // Any change of state will do, and the loop above decides whether another stage is needed.
        WaitFor(
            "a restoration", [&] { return object()->CurrentStateId() != state; }, 60);
        Settle();
    }
}

// --- neighbours ---

void Newcomer::SendOrder() {
    Travel(Home);
    LocationOrderBoardHandler& board = _game.Locations().OrderBoard();
    int slot = -1;
    // Takes the first slot that has an order and asks for something.
    for (size_t i = 0; i < board.Orders().size() && slot < 0; ++i)
        if (!board.Orders()[i].IsRemoved && !board.Orders()[i].RequiredResources.empty()) slot = int(i);
    if (slot < 0) GiveUp("nobody orders anything");
    // A copy, because the orders on the board may change while the goods are being made.
    const auto wanted = board.Orders()[size_t(slot)].RequiredResources;
    // Two rounds, since making the second item can use up some of the first.
    for (int i = 0; i < 2; ++i)
        for (const ResourceAmountModel& amount : wanted)
            Have(amount.Resource, amount.Amount);
    Travel(Home);
    // The counter moves when an order is sent, and is watched below as the sign of it.
    const int sent = board.Data().CounterOrdersForGenerateAds;
    if (!Touch(Fetch("Building_OrderBoard"), [&] { return Windows().CurrentType() == UI_Window_OrderBoard; }))
        GiveUp("the order board doesn't open");
    _finger.Wait(0.5);
    auto& view = ViewOf<WindowOrderBoardView>(UI_Window_OrderBoard);
    _finger.Tap(
        Finger::On(*view.Cards->Object().GetAllInChildren<WindowOrderBoardOrderCard>().at(size_t(slot))));
    _finger.Tap(Finger::On(*view.SendButton));
    WaitFor(
        "an order on its way", [&] { return board.Data().CounterOrdersForGenerateAds != sent; }, 20);
    Settle();
}

// Loads a box, unless the airship leaves before the goods for that are there. The next airship wants others.
void Newcomer::LoadAirship() {
    Travel(Home);
    LocationDeliveryHandler& delivery = _game.Locations().Delivery();
    WaitFor("the airship", [&] { return !delivery.IsOrderOnCooldown(); });
    // The number tells one airship from the next. It is compared again after the goods are made,
    // which may take longer than the airship stays.
    const int number = delivery.Data().AnalyticsDeliveryId;
    const auto& crates = delivery.DeliveryProposes();
    for (size_t crate = 0; crate < crates.size(); ++crate) {
        for (size_t box = 0; box < crates[crate].ItemsData.size(); ++box) {
            // A copy, as the list may be replaced when another airship comes.
            const DeliveryItemData item = crates[crate].ItemsData[box];
            if (item.IsComplete) continue;
            Have(item.RequiredResource.Resource, item.RequiredResource.Amount);
            Travel(Home);
            if (!Touch(Fetch("Building_DeliveryPlatform"),
                       [&] { return Windows().CurrentType() == UI_Window_Delivery; }))
                GiveUp("the airship can't be loaded");
            _finger.Wait(0.5);
            // The goods were for an airship that has left. Do calls again while the task is open,
            // and then reads the new list.
            if (delivery.Data().AnalyticsDeliveryId != number) return Settle();
            auto& view = ViewOf<WindowDeliveryView>(UI_Window_Delivery);
            const auto orders = view.Orders->Object().GetAllInChildren<WindowDeliveryOrderItem>();
            _finger.Tap(
                Finger::On(*orders.at(crate)->Object().GetAllInChildren<WindowDeliveryBoxItem>().at(box)));
            _finger.Tap(Finger::On(*view.LoadButton));
            // One box for each call, so that Do can check the task in between.
            return Settle();
        }
    }
    // Reached only when no open box was found in any crate.
    GiveUp("the airship is full, and that was not enough");
}

void Newcomer::OpenPetHouse() {
    // Leaves the window open, and the caller has to act on it before anything calls Settle, which
    // would close it.
    Travel(Home);
    if (!Touch(Fetch("Building_Pethouse"), [&] { return Windows().CurrentType() == UI_Window_PetsHouse; }))
        GiveUp("the pet house doesn't open");
    _finger.Wait(0.5);
}

void Newcomer::InvitePet() {
    OpenPetHouse();
    if (!TapLink(UILinkKey::Window_PetsHouse_Activate_Button)) GiveUp("no pet can be invited");
    // Closes the window again, so the next turn of the loop in Do starts from a free map.
    Settle();
}

}  // namespace game
