#include "play/Newcomer.h"

#include <algorithm>
#include <stdexcept>

#include "characters/LocationPetHandler.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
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
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "mapobjects/farm/MapObjectPlantBase.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/design/ResourceSources.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "quests/records/QuestTaskProgress.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "windows/data/WindowMainMapData.h"
#include "windows/farm/WindowFeedObjectContainer.h"
#include "windows/farm/WindowHarvestReap.h"
#include "windows/farm/WindowPlantingContainer.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/location/WindowUpgradeMapObject.h"
#include "windows/market/WindowMarket.h"
#include "windows/orders/WindowDelivery.h"
#include "windows/orders/WindowOrderBoard.h"
#include "windows/pets/WindowAdventureCamp.h"
#include "windows/pets/WindowAdventureCampSelectPet.h"
#include "windows/pets/WindowPetsHouse.h"
#include "windows/production/WindowCraftBuilding.h"
#include "windows/worldmap/MainMapWindows.h"

namespace game {
namespace {

using enum WindowType;

constexpr LocationType Home = LocationType::Location_01;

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
    return *ValueOf<LocationType>(quest.substr(0, quest.find("_quest")));
}

std::vector<MapObjectFieldBase*> PlotsIn(const MapObjectPoolBase& pool) {
    std::vector<MapObjectFieldBase*> plots;
    for (const Ref<MapObjectBase>& plot : pool.All()) {
        if (plot) plots.push_back(dynamic_cast<MapObjectFieldBase*>(plot.Get()));
    }
    return plots;
}
MapObjectPlantBase* PlantOn(const MapObjectFieldBase& plot) {
    return dynamic_cast<MapObjectPlantBase*>(plot.ContentMapObject());
}

std::string Describe(const MapObjectBase& object) {
    const Vec3 at = object.Position();
    return object.Type() + " at " + std::to_string(int(at.X)) + "," + std::to_string(int(at.Y));
}

int IndexOf(const auto& entries, std::string_view name) {
    const auto found =
        std::ranges::find_if(entries, [&](const auto& each) { return each->AssetName == name; });
    return found != entries.end() ? int(found - entries.begin()) : -1;
}

}  // namespace

Newcomer::Newcomer(PlayedGame& game) : _game(game), _finger(game), _start(game.Clock->SteadyUtc()) {
    _game.Locations().Input().PointerMapObjectClick.Add(on<&Newcomer::OnTouched>(this));
}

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
    throw std::runtime_error(_quest + ": " + why);
}

// --- quests ---

bool Newcomer::IsStoryOver() const {
    return Progress().ActiveQuests().empty() && Managers().QuestManager->GetDataNotActive().empty();
}

std::string Newcomer::DoQuest() {
    try {
        return DoNewestQuest();
    } catch (const IslandIsClosed&) {
        return DoNewestQuest();  // what was wanted there is wanted no more, or of another island
    }
}

std::string Newcomer::DoNewestQuest() {
    Settle();
    const QuestProgressActiveData* quest = Progress().GetProgressDataByIdx(0);
    if (!quest) GiveUp("there is no quest to do");
    _quest = quest->QuestID;
    _hidden.clear();
    Waits.clear();
    for (const std::shared_ptr<QuestTaskProgress>& task : quest->Tasks()) {
        _depth = 0;
        if (task->IsCompleted()) continue;
        FollowHint(*task);
        Do(_quest, *task);
        Settle();
        WaitFor(
            "the count", [&] { return Progress().IsQuestCompleted(_quest) || task->IsCompleted(); }, 10);
    }
    Claim(_quest);
    return _quest;
}

// Asks where to go, and does there what the arrow says.
void Newcomer::FollowHint(const QuestTaskProgress& task) {
    std::string wrong;
    for (int attempt = 0; attempt < 3; ++attempt) {  // a window may come by itself in between
        Settle();
        Windows().Open(UI_Window_QuestDescriptions);
        _finger.Wait(1);
        if (!TapLink(UILinkKey::Window_QuestDescriptions_TaskItem_Go_Button) &&
            !TapLink(UILinkKey::Window_QuestDescriptions_TaskItem_Loupe_Button))
            continue;
        wrong = TapHint(task);
        Settle();
        if (wrong.empty() || task.IsCompleted()) return;
    }
    Troubles.push_back(_quest + ": " + task.QuestConfiguration->SpriteName + ": " + wrong);
}

std::string Newcomer::TapHint(const QuestTaskProgress& task) {
    const LocationTooltipHintHandler& hint = _game.Locations().Hint().TooltipHint();
    for (int i = 0; i < 80 && !FindArrow() && Windows().CurrentType() == None; ++i)
        _finger.Wait(0.1);
    if (Windows().CurrentType() != None) return "";  // which shows it
    const std::optional<Vec2> arrow = FindArrow();
    if (!arrow) return "there is no hint";
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    const Rect free{60, 60, float(screen.X) - 120, float(screen.Y) - 120};
    const Ref<const MapObjectBase> target = hint.Target();
    if (!target) {
        // A control that leads elsewhere.
        _finger.Tap(*arrow);
        return Windows().CurrentType() != None ? "" : "the arrow points at nothing";
    }
    const std::string name = Describe(*target);
    if (!free.Contains(*arrow)) return name + " is at the edge of the screen";
    if (const auto* fog = dynamic_cast<const OpenFogTask*>(task.QuestConfiguration.get());
        fog && !_game.Locations().Zones().Triggers().CheckTrigger(fog->RequiredFogId, target->Id()))
        return name + " doesn't open the fog";
    if (const auto* debris = dynamic_cast<const DebrisRemoveTask*>(task.QuestConfiguration.get());
        debris && std::ranges::count(debris->RequiredTypes,
                                     ValueOf<MapDebris>(target->Type()).value_or(MapDebris{})) == 0)
        return name + " is not asked for";
    _touched = nullptr;
    _finger.Tap(*arrow - Vec2{0, 10});
    if (!target || _touched == target.Get()) return "";
    if (_touched) return name + " lies behind " + Describe(*_touched);
    const bool hasAnswered = Windows().CurrentType() != None || Managers().TooltipManager->IsTooltipsExist();
    return hasAnswered ? "" : "a tap on " + name + " does nothing";
}

std::optional<Vec2> Newcomer::FindArrow() const {
    const SceneObject& layer = Managers().UILayersManager->GetLayer(UILayer::TOOLTIP).Object();
    for (const TooltipMediator* arrow : layer.GetAllInChildren<TooltipMediator>())
        if (arrow->Object().FindBelow("arrow"))
            return Camera::Ui().WorldToScreen(arrow->Object().WorldPosition().XY());
    return std::nullopt;
}

void Newcomer::Do(const std::string& quest, const QuestTaskProgress& task) {
    const std::shared_ptr<QuestTask> configuration = task.QuestConfiguration;  // a journey brings another one
    const QuestTask* wanted = configuration.get();
    const auto isDone = [&] { return task.IsCompleted(); };
    if (const auto* debris = dynamic_cast<const DebrisRemoveTask*>(wanted)) {
        const auto counts = [&](const MapObjectDebris& each) {
            const auto type = ValueOf<MapDebris>(each.Type());
            return type && std::ranges::find(debris->RequiredTypes, *type) != debris->RequiredTypes.end();
        };
        // Where the quest is from, then wherever there is some.
        std::vector<LocationType> islands = _game.Locations().Management().GetActiveLocations();
        std::ranges::stable_partition(islands, [&](LocationType each) { return each == LocationOf(quest); });
        for (const LocationType island : islands) {
            if (isDone()) break;
            Travel(island);
            while (!isDone() && ClearAny(counts)) {
            }
        }
        if (!isDone()) GiveUp("there is too little of that debris");
    } else if (const auto* placing = dynamic_cast<const MapObjectPlaceTask*>(wanted)) {
        while (!isDone())  // as many as there is room for at a time
            Sow(placing->MapObjectKey, placing->RequiredCount);
    } else if (const auto* fog = dynamic_cast<const OpenFogTask*>(wanted)) {
        Travel(fog->LocationType);
        OpenFog(fog->RequiredFogId);
    } else if (dynamic_cast<const SendOrderTask*>(wanted)) {
        while (!isDone())
            SendOrder();
    } else if (const auto* scene = dynamic_cast<const SceneMapObjectReconstructTask*>(wanted)) {
        for (const auto& part : scene->ReconstructConfigurations) {
            Travel(LocationOf(quest));
            Restore(part.ObjectId, part.RequiredStage);
        }
    } else if (const auto* journey = dynamic_cast<const LocationSwitchTask*>(wanted)) {
        Travel(journey->TargetLocation);
    } else if (const auto* resource = dynamic_cast<const ResourceCollectTask*>(wanted)) {
        while (!isDone()) {
            if (resource->SourceType == "Building_DeliveryPlatform") {
                LoadAirship();
            } else if (resource->SourceType == "Building_Pethouse") {
                InvitePet();
            } else {
                const auto* counted = dynamic_cast<const ITaskWithProgress*>(&task);
                Make(resource->RequiredResourceType,
                     counted->RequiredProgressCount() - counted->ClaimedProgressCount());
                Settle();
            }
        }
    } else {
        GiveUp("nobody knows how to do this task");
    }
}

void Newcomer::Claim(const std::string& quest) {
    if (!Progress().IsQuestCompleted(quest)) GiveUp("it is not done");
    const std::vector<std::string>& claimed = Progress().Data().CompletedQuestIds;
    // Another one that is done may lie above it, and a new level come in between.
    for (int attempt = 0; attempt < 5 && !std::ranges::count(claimed, quest); ++attempt) {
        Settle();
        if (!TapLink(UILinkKey::HUD_Tasks_Button)) {
            Troubles.push_back(quest + ": the list of quests is not in sight");
            Windows().Open(UI_Window_QuestCards);
        }
        _finger.Wait(1);
        const size_t before = claimed.size();
        int coins = Values().GetWithFlyBuffer(GameValue::Soft);
        if (!TapLink(UILinkKey::Window_QuestCards_CompleteQuest_Button) || claimed.size() == before) continue;
        for (const ResourceAmount& reward : Design().GetQuestRewards(claimed.back()))
            if (reward.Resource->AssetName == NameOf(GameValue::Soft)) coins += reward.Amount;
        WaitFor(
            "a reward",
            [&] {
                if (Windows().CurrentType() == UI_Window_LevelUp) {  // comes first, with its own
                    const int before = Values().GetWithFlyBuffer(GameValue::Soft);
                    CloseWindow();
                    coins += Values().GetWithFlyBuffer(GameValue::Soft) - before;
                }
                return Windows().CurrentType() == UI_Window_Rewards;
            },
            10);
        CloseWindow();
        if (Values().GetWithFlyBuffer(GameValue::Soft) != coins)
            Troubles.push_back(claimed.back() + ": its reward is not what was promised");
    }
    if (std::ranges::count(claimed, quest) != 1) GiveUp("its reward can't be taken");
}

// --- the finger ---

void Newcomer::WaitFor(std::string what, const Condition& isDone, double atMost) {
    const double start = Now();
    while (!isDone()) {
        if (Now() - start > atMost) GiveUp("waited in vain for " + what);
        // The first moments as they are seen, the rest faster.
        _game.Step(Now() - start < 3 ? Duration::Milliseconds(32) : Duration::Milliseconds(250));
    }
    Waits[what] += Now() - start;
}

bool Newcomer::TapLink(UILinkKey key) {
    const Component* control = Managers().UILinkStorageManager->Get(key);
    if (!control || !control->IsActive()) return false;
    _finger.Tap(Finger::On(*control));
    return true;
}

void Newcomer::CloseWindow() {
    const WindowType type = Windows().CurrentType();
    for (int i = 0; i < 3 && Windows().CurrentType() == type; ++i) {
        Engine::Input().Tap(Key::Escape);
        _finger.Wait(0.7);
    }
    if (Windows().CurrentType() != type) return;
    const Ref<Button>& close = ViewOf<BaseWindowView>(type).CloseButton;
    if (close && close->IsActive()) _finger.Tap(Finger::On(*close));
}

void Newcomer::Settle() {
    for (int i = 0, calm = 0; calm < 12; ++i) {
        if (i > 2000) GiveUp("the map is never free: " + std::string(NameOf(Windows().CurrentType())));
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

// Scrolls until it is in sight.
const DraggableListCell* Newcomer::Find(DraggableList& list, int index) {
    if (index < 0) return nullptr;
    if (!list.CellAt(index)) {
        list.Object().GetInChildren<ScrollList>()->JumpToDataIndex(index, 0);
        _finger.Wait(0.1);
    }
    return list.CellAt(index);
}

// Brings the object into the middle and taps where something of it is seen. False when it is hidden.
bool Newcomer::TapOn(MapObjectBase& object) {
    const Ref<MapObjectBase> target = &object;
    Settle();
    if (!target) return false;
    const Vec2 foot = target->Object().WorldPosition().XY(), top = target->GetTooltipPosition().XY();
    const Vec3 size = target->Size();
    const auto ground = [&](float x, float y) {
        return IsoWorld::ToPlane(target->Position() + Vec3(size.X * x, size.Y * y));
    };
    _game.Locations().CameraOptions().MoveTo((foot + top) * 0.5f, 0.2f);
    _finger.Wait(0.3);
    if (!target) return true;  // a worker was still at it
    for (const Vec2 place : {(foot + top) * 0.5f, ground(0.5f, 0.5f), Lerp(foot, top, 0.8f),
                             ground(0.15f, 0.85f), ground(0.85f, 0.15f)}) {
        _touched = nullptr;
        _place = Camera::Main()->WorldToScreen(place);
        Engine::Input().Press(_place);
        _game.Step();
        Engine::Input().Release(_place);
        _game.Step();
        if (!target || _touched == target.Get()) return true;
        _finger.Wait(0.1);
        Settle();
        if (!target) return true;
    }
    return false;
}

bool Newcomer::Touch(MapObjectBase& object, const Condition& isDone) {
    const Ref<MapObjectBase> target = &object;
    for (int attempt = 0; attempt < 3 && target; ++attempt) {
        if (!TapOn(*target) && target) {
            if (!dynamic_cast<const MapObjectAnimalBase*>(target.Get()))  // which swims behind things
                Troubles.push_back(_quest + ": " + Describe(*target) + " is hidden");
            target->OnPointerUp(nullptr);  // a tap on what hangs over it
        }
        _finger.Wait(0.8);
        if (isDone()) return true;
    }
    return isDone();
}

std::vector<std::string> Newcomer::FindHidden() {
    std::vector<Ref<MapObjectBase>> all;
    for (MapObjectDebris* debris : _game.Data().World().GetAllInChildren<MapObjectDebris>())
        if (debris->Interactable()) all.push_back(debris);
    for (auto* object : _game.Data().World().GetAllInChildren<MapObjectWithTooltipReconstruct>())
        if (object->Interactable() && !object->IsReconstructed()) all.push_back(object);
    std::vector<std::string> hidden;
    for (const Ref<MapObjectBase>& object : all) {
        if (!object) continue;                              // a tap beside it has cleared it
        const bool isHidden = !TapOn(*object) && _touched;  // else by somebody who walks about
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
    if (!TapLink(UILinkKey::HUD_Map_Button)) {
        Troubles.push_back(_quest + ": there is no way to the map of the world");
        Windows().Open(UI_Window_MainMap);
    }
    _finger.Wait(1);
    // It tells first what has closed since.
    if (Windows().CurrentType() == UI_Window_MainMap_LocationClosed) CloseWindow();
    if (_game.Locations().Management().IsClosed(location))
        throw IslandIsClosed(std::string(NameOf(location)));
    _game.Load([&] {
        if (!TapLink(WindowMainMapData::LinkKeyOf(location))) GiveUp("the map doesn't show where to go");
        _finger.Wait(0.5);
        if (Windows().CurrentType() == UI_Window_MainMap_NewJourney)
            _finger.Tap(Finger::On(*ViewOf<MainMapNoticeView>(UI_Window_MainMap_NewJourney).ApplyButton));
    });
    if (Here() != location) GiveUp("the journey ended elsewhere");
    _finger.Wait(3);
    Settle();
}

MapObjectDebris* Newcomer::FindDebris(const std::function<bool(MapObjectDebris&)>& isWanted) const {
    std::vector<std::pair<float, MapObjectDebris*>> found;
    const Vec3 from = Here() == Home ? Vec3{17, 20} : Vec3{12, 8};
    for (MapObjectDebris* debris : _game.Data().World().GetAllInChildren<MapObjectDebris>()) {
        if (debris->Interactable() && !debris->IsDestroyed() && !debris->IsUpgrading() && isWanted(*debris) &&
            !_hidden.contains(Describe(*debris)))
            found.emplace_back((debris->Position() - from).Length(), debris);
    }
    return found.empty()
               ? nullptr
               : std::ranges::min_element(found, {}, [](const auto& each) { return each.first; })->second;
}

// One state of it.
void Newcomer::Clear(MapObjectDebris& object) {
    const Ref<MapObjectDebris> debris = &object;
    const std::string name = Describe(object);
    const int state = debris->CurrentStateId(), energy = debris->HP();
    WaitFor(
        "energy", [&] { return Values().Get(GameValue::Energy) >= energy; }, 3600);
    const auto isGone = [&] { return !debris || debris->IsDestroyed() || debris->CurrentStateId() != state; };
    for (int attempt = 0; attempt < 3 && !isGone(); ++attempt) {
        if (!TapOn(*debris)) {     // the first tap chooses it
            _hidden.insert(name);  // by other debris, for now
            return;
        }
        _finger.Tap(_place);
        for (int i = 0; i < 200 && !isGone() && Windows().CurrentType() == None; ++i)
            _finger.Wait(0.05);
    }
    if (!isGone()) GiveUp(name + " can't be cleared away");
}

// The nearest, or else one that lies in the fog. False when there is none.
bool Newcomer::ClearAny(const std::function<bool(const MapObjectDebris&)>& isWanted) {
    Settle();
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
    const int zone = _game.Locations().Zones().Cells().GetZone({int(at.X), int(at.Y)});
    if (zone >= 0) OpenFog(zone);
    return zone >= 0;
}

void Newcomer::OpenFog(int zone) {
    LocationZonesHandler& zones = _game.Locations().Zones();
    const auto holds = [&](const MapObjectBase& object) {
        return zones.Triggers().CheckTrigger(zone, object.Id());
    };
    for (int patience = 5;;) {
        const auto all = _game.Data().World().GetAllInChildren<MapObjectBase>();
        const auto next = std::ranges::find_if(all, [&](const MapObjectBase* each) { return holds(*each); });
        if (next == all.end()) return;
        if (MapObjectDebris* debris = FindDebris(holds)) {
            Clear(*debris);
            Settle();
        } else if (ComeOutOfFog(**next)) {
            continue;
        } else if (--patience > 0) {  // somebody is at it, or stands before it
            _hidden.clear();
            _finger.Wait(2);
        } else {
            GiveUp(Describe(**next) + ", which keeps the fog there, can't be reached");
        }
    }
}

void Newcomer::Restore(Guid id, int stage) {
    const LocationType where = Here();
    const auto object = [&] {
        MapObjectBase* found = _game.Data().TryGet(id);
        if (!found) GiveUp("what is to be restored is not there");
        return found;
    };
    while (object()->CurrentStateId() < stage) {
        const MapObjectBase* it = object();
        const int state = it->CurrentStateId();
        if (!it->Interactable()) GiveUp(it->Type() + " can't be reached");
        UpgradeStage next;
        int level = 0;  // below it nothing over the object tells that it can be restored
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
        if (level > Values().Get(GameValue::Level))
            Troubles.push_back(_quest + ": " + it->Type() + " is for level " + std::to_string(level) +
                               ", it is " + std::to_string(Values().Get(GameValue::Level)));
        for (int i = 0; i < 2; ++i)  // one may have been used for another
            for (const ResourceAmountModel& price : next.Resources)
                Have(price.Resource, price.Amount);
        Travel(where);
        if (!Touch(*object(), [&] { return Windows().CurrentType() == UI_Window_UpgradeMapObject; }))
            GiveUp("a tap on " + object()->Type() + " doesn't offer to restore it");
        _finger.Wait(0.5);
        _finger.Tap(
            Finger::On(*ViewOf<WindowUpgradeMapObjectView>(UI_Window_UpgradeMapObject).CompleteButton));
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
    for (size_t i = 0; i < board.Orders().size() && slot < 0; ++i)
        if (!board.Orders()[i].IsRemoved && !board.Orders()[i].RequiredResources.empty()) slot = int(i);
    if (slot < 0) GiveUp("nobody orders anything");
    const auto wanted = board.Orders()[size_t(slot)].RequiredResources;
    for (int i = 0; i < 2; ++i)
        for (const ResourceAmountModel& amount : wanted)
            Have(amount.Resource, amount.Amount);
    Travel(Home);
    const int sent = board.Data().CounterOrdersForGenerateAds;
    if (!Touch(*_game.Data().TryGet("Building_OrderBoard"),
               [&] { return Windows().CurrentType() == UI_Window_OrderBoard; }))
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

void Newcomer::LoadAirship() {
    Travel(Home);
    LocationDeliveryHandler& delivery = _game.Locations().Delivery();
    WaitFor("the airship", [&] { return !delivery.IsOrderOnCooldown(); });
    const auto& crates = delivery.DeliveryProposes();
    for (size_t crate = 0; crate < crates.size(); ++crate) {
        for (size_t box = 0; box < crates[crate].ItemsData.size(); ++box) {
            const DeliveryItemData item = crates[crate].ItemsData[box];
            if (item.IsComplete) continue;
            Have(item.RequiredResource.Resource, item.RequiredResource.Amount);
            Travel(Home);
            if (!Touch(*_game.Data().TryGet("Building_DeliveryPlatform"),
                       [&] { return Windows().CurrentType() == UI_Window_Delivery; }))
                GiveUp("the airship can't be loaded");
            _finger.Wait(0.5);
            auto& view = ViewOf<WindowDeliveryView>(UI_Window_Delivery);
            const auto orders = view.Orders->Object().GetAllInChildren<WindowDeliveryOrderItem>();
            _finger.Tap(
                Finger::On(*orders.at(crate)->Object().GetAllInChildren<WindowDeliveryBoxItem>().at(box)));
            _finger.Tap(Finger::On(*view.LoadButton));
            return Settle();
        }
    }
    GiveUp("the airship is full, and that was not enough");
}

void Newcomer::OpenPetHouse() {
    Travel(Home);
    if (!Touch(*_game.Data().TryGet("Building_Pethouse"),
               [&] { return Windows().CurrentType() == UI_Window_PetsHouse; }))
        GiveUp("the pet house doesn't open");
    _finger.Wait(0.5);
}

void Newcomer::InvitePet() {
    OpenPetHouse();
    if (!TapLink(UILinkKey::Window_PetsHouse_Activate_Button)) GiveUp("no pet can be invited");
    Settle();
}

// --- goods ---

void Newcomer::Have(GameValue value, int amount) {
    const int missing = amount - Values().GetWithFlyBuffer(value);
    if (missing > 0) Make(value, missing);
    WaitFor(
        "flying " + std::string(NameOf(value)), [&] { return Values().Get(value) >= amount; }, 20);
}

void Newcomer::Make(GameValue value, int amount) {
    const std::string name(NameOf(value));
    if (++_depth > 12) GiveUp(name + " needs itself");
    struct Depth {
        int& Value;
        ~Depth() { --Value; }
    } depth{_depth};
    for (const ResourceSource& source : SourcesOf(*Design().Settings(), name)) {
        if (source.From == ResourceSource::Leftover) break;  // nobody waits for that
        const std::string& type = source.Types.front();
        if (source.From == ResourceSource::Field) return Grow(source.Plant, value, amount);
        if (source.From == ResourceSource::Plot) return GrowTrees(source.Plant, value, amount);
        if (source.From == ResourceSource::Animal) return KeepAnimals(type, value, amount);
        if (Design().GetCraftingBuildingSettings(type)) return Craft(type, value, amount);
    }

    // Under the debris, here or at home.
    const int goal = Values().GetWithFlyBuffer(value) + amount;
    const auto gives = [&](const MapObjectDebris& debris) {
        return Settings().GetDebrisGuaranteedReward(debris.Type(), debris.CurrentStateId()).Resource == value;
    };
    while (Values().GetWithFlyBuffer(value) < goal) {
        MapObjectDebris* debris = FindDebris(gives);
        if (!debris && Here() != Home) {
            Travel(Home);
            debris = FindDebris(gives);
        }
        if (!debris) return SendPet(value, goal - Values().GetWithFlyBuffer(value));
        Clear(*debris);
    }
}

void Newcomer::ReachLevel(int level, const std::string& why) {
    if (Values().Get(GameValue::Level) >= level) return;
    Troubles.push_back(_quest + ": " + why + " needs level " + std::to_string(level) + ", it is " +
                       std::to_string(Values().Get(GameValue::Level)));
    const double start = Now();
    while (Values().Get(GameValue::Level) < level) {
        const MapObjectBase* board = _game.Data().TryGet("Building_OrderBoard");
        MapObjectDebris* debris = FindDebris([](const MapObjectDebris&) { return true; });
        if (debris && Values().Get(GameValue::Energy) >= debris->HP()) {
            Clear(*debris);
        } else if (Here() != Home || (board && board->IsReconstructed())) {
            SendOrder();
        } else if (debris) {
            Clear(*debris);
        } else {
            GiveUp("there is nothing to learn from");
        }
        Settle();
    }
    Waits["a level"] += Now() - start;
}

void Newcomer::Craft(const std::string& building, GameValue product, int amount) {
    const std::string name(NameOf(product));
    const Link<Resource> recipe = Design().GetResourcesSettings(name, true);
    ReachLevel(recipe->UnlockLevel, name);
    Travel(Home);
    const MapObjectBase* object = _game.Data().TryGet(building);
    if (!object) GiveUp("there is no " + building);
    if (!object->IsReconstructed()) Restore(object->Id(), 2);
    const auto workshop = [&] {
        return dynamic_cast<MapObjectBuildingCraft*>(_game.Data().TryGet(building));
    };
    const auto empty = [&] {
        WaitFor(
            "a workshop", [&] { return workshop()->ResourcesOnCraft().empty(); }, 3600);
        while (!workshop()->GetReadyProducts().empty()) {
            const size_t ready = workshop()->GetReadyProducts().size();
            if (!Touch(*workshop(), [&] { return workshop()->GetReadyProducts().size() < ready; }))
                GiveUp(building + " keeps what it has made");
        }
    };
    empty();
    WaitFor(
        "workers", [&] { return workshop()->IsWorkerEnough(); }, 3600);
    for (int left = amount; left > 0;) {
        const int batch = std::min(left, workshop()->CurrentCraftSlotAmount());
        for (int i = 0; i < 2; ++i)
            for (const ResourceAmount& part : recipe->CraftResources)
                Have(GameValueOf(part.Resource->AssetName), part.Amount * batch);
        Travel(Home);
        if (!Touch(*workshop(), [&] { return Windows().CurrentType() == UI_Window_Craft; }))
            GiveUp(building + " doesn't open");
        _finger.Wait(0.5);
        DraggableList& products = *ViewOf<WindowCraftBuildingView>(UI_Window_Craft).Products;
        const DraggableListCell* cell =
            Find(products, IndexOf(Settings().GetCraftingResources(building), name));
        if (!cell) GiveUp(building + " doesn't offer " + name);
        const Vec2 from = Finger::On(cell->Icon());
        for (int i = 0; i < batch; ++i)
            _finger.Drag({from, from + Vec2{0, 220}});
        if (int(workshop()->ResourcesOnCraft().size()) != batch) GiveUp(name + " can't be made");
        Settle();
        empty();
        left -= batch;
    }
}

// --- the farm ---

void Newcomer::Grow(const std::string& plant, GameValue product, int amount) {
    const int goal = Values().GetWithFlyBuffer(product) + amount;
    while (Values().GetWithFlyBuffer(product) < goal) {
        Travel(Home);
        Reap();
        const int missing = goal - Values().GetWithFlyBuffer(product);
        if (missing <= 0) return;
        Sow(plant, (missing + 1) / 2);
        Reap();
    }
}

// Of the storage, onto the map.
void Newcomer::TakeOut(const std::string& type) {
    Settle();
    const int tab = Settings().GetStorageTabId();
    std::vector<StoreItemSettings> items = Settings().GetMarketSettingsTab(tab);
    SortForMarket(items);
    const auto item = std::ranges::find(items, type, &StoreItemSettings::Type);
    if (item == items.end()) GiveUp("there is no " + type);
    const CharactersPathBuilder& grid = _game.Locations().Path().CharactersPath();
    for (int i = 0; i < 1600; ++i) {
        const Vec3 at{float(i % 40), float(i / 40)};
        if (!grid.MapObjectOnGridCanPut(at, {3, 3, 1})) continue;
        Camera::Main()->Object().SetWorldPosition(IsoWorld::ToPlane(at + Vec3(0.5f, 0.5f)));
        break;
    }
    Windows().Open(UI_Window_Market, std::make_shared<WindowMarketData>(tab));
    _finger.Wait(1);
    const auto* cell = Find(*ViewOf<WindowMarketView>(UI_Window_Market).Cards, int(item - items.begin()));
    const Vec2 card = Finger::On(cell->Icon());
    _finger.Drag({card, {card.X, 40}, {640, 360}});
    _onlooker.Act();  // finds room for it
    Settle();
    if (!_game.Data().CountOf(type)) GiveUp("there is no room for " + type);
}

// Those that can be reached. When all lie in the fog, the first one is freed.
std::vector<MapObjectFieldBase*> Newcomer::FindPlots(bool isForTrees) {
    const MapObjectPoolBase& pool =
        isForTrees ? static_cast<const MapObjectPoolBase&>(_game.Data().MapFieldTreePool())
                   : _game.Data().MapFieldPool();
    const auto find = [&] {
        std::vector<MapObjectFieldBase*> plots = PlotsIn(pool);
        std::erase_if(plots, [](const auto* plot) { return !plot->Interactable(); });
        return plots;
    };
    if (PlotsIn(pool).empty()) TakeOut(isForTrees ? "FieldTree_1" : "Field_1");
    if (const auto all = PlotsIn(pool); find().empty() && !all.empty()) ComeOutOfFog(*all[0]);
    return find();
}

// As many as there is room for.
void Newcomer::Sow(const std::string& plant, int plots) {
    const bool isTree = ValueOf<MapPlantTree>(plant).has_value();
    const Link<Plant> crop = isTree ? Link<Plant>() : Design().GetPlantSettings(plant, true);
    const Link<Tree> tree = isTree ? Design().GetPlantTreeSettings(plant, true) : Link<Tree>();
    ReachLevel(crop ? crop->UnlockLevel : tree->UnlockLevel, plant);
    Travel(Home);
    if (!isTree) Reap();
    std::vector<MapObjectFieldBase*> free;
    for (;;) {
        free = FindPlots(isTree);
        if (free.empty()) GiveUp("there is no plot for " + plant);
        std::erase_if(free, &MapObjectBase::IsInUse);
        if (!free.empty()) break;
        isTree ? PickFruit() : Reap();
    }
    free.resize(std::min(free.size(), size_t(plots)));
    const int price = (crop ? crop->PriceResourceAmount : tree->PriceResourceAmount) * int(free.size());
    while (Values().Get(GameValue::Soft) < price)
        SendOrder();

    if (!Touch(*free[0], [&] { return Windows().CurrentType() == UI_Window_PlantContainer; }))
        GiveUp("nothing can be planted");
    _finger.Wait(0.5);
    const int index = isTree ? IndexOf(Settings().GetAvailableTreesForFieldTree(free[0]->Type()), plant)
                             : IndexOf(Settings().GetAvailablePlantsForField(free[0]->Type()), plant);
    const DraggableListCell* cell =
        Find(*ViewOf<WindowPlantingContainerView>(UI_Window_PlantContainer).Plants, index);
    if (!cell) GiveUp("the list doesn't offer " + plant);
    const Vec2 seed = Finger::On(cell->Icon());
    std::vector<Vec2> way{seed, seed + Vec2{0, 120}};
    for (const auto* plot : free)
        way.push_back(Finger::On(*plot));
    _finger.Drag(way);
    // Something may stand before one of them.
    if (std::ranges::none_of(free, &MapObjectBase::IsInUse)) GiveUp(plant + " is not planted");
    Settle();
}

// Waits until everything is ripe, and cuts it in one stroke.
void Newcomer::Reap() {
    std::vector<MapObjectFieldBase*> ripe = PlotsIn(_game.Data().MapFieldPool());
    std::erase_if(ripe, [](const auto* field) { return !field->IsInUse() || !field->Interactable(); });
    if (ripe.empty()) return;
    WaitFor("the harvest", [&] {
        return std::ranges::all_of(ripe, [](const auto* field) { return PlantOn(*field)->IsPlantGrown(); });
    });
    if (!Touch(*ripe[0], [&] { return Windows().CurrentType() == UI_Window_HarvestReap; }))
        GiveUp("nothing can be harvested");
    _finger.Wait(0.5);
    std::vector<Vec2> way{Finger::On(*ViewOf<WindowHarvestReapView>(UI_Window_HarvestReap).Tool)};
    for (const auto* field : ripe)
        way.push_back(Finger::On(*field));
    _finger.Drag(way);
    Settle();
}

// Of one tree, which may be its last.
void Newcomer::PickFruit() {
    const std::vector<MapObjectFieldBase*> plots = FindPlots(true);
    for (MapObjectFieldBase* plot : plots)
        if (auto* stump = dynamic_cast<MapObjectDebris*>(plot->ContentMapObject())) return Clear(*stump);
    const auto ripe = [&] {
        return std::ranges::find_if(plots, [](const auto* plot) {
            const MapObjectPlantBase* plant = PlantOn(*plot);
            return plant && plant->IsPlantGrown();
        });
    };
    WaitFor("fruit", [&] { return ripe() != plots.end(); });
    const Ref<MapObjectPlantBase> plant = PlantOn(**ripe());
    if (!Touch(**ripe(), [&] { return !plant || !plant->IsPlantGrown(); }))
        GiveUp("the fruit can't be picked");
}

void Newcomer::GrowTrees(const std::string& tree, GameValue product, int amount) {
    const int goal = Values().GetWithFlyBuffer(product) + amount;
    while (Values().GetWithFlyBuffer(product) < goal) {
        Travel(Home);
        // Another kind of tree may still stand there from before.
        if (std::ranges::none_of(FindPlots(true), &MapObjectBase::IsInUse)) Sow(tree, 2);
        PickFruit();
    }
}

void Newcomer::KeepAnimals(const std::string& animal, GameValue product, int amount) {
    const Link<Animal> kind = Design().GetAnimalSettings(animal, true);
    const std::string home = "Building_Farm_" + animal.substr(animal.size() - 1);
    const GameValue feed = GameValueOf(kind->Feed->Resource->AssetName);
    const int goal = Values().GetWithFlyBuffer(product) + amount;
    while (Values().GetWithFlyBuffer(product) < goal) {
        Travel(Home);
        const auto pool = [&] { return _game.Data().TryGet(home); };
        if (!pool()->IsReconstructed()) Restore(pool()->Id(), 2);
        if (!_game.Data().CountOf(animal)) GiveUp("there is no " + animal);
        const auto ready = [&]() -> MapObjectBase* {
            for (const Ref<MapObjectBase>& each : _game.Data().MapAnimalPool().All())
                if (each && each->Type() == animal && !each->GetReadyProducts().empty()) return each.Get();
            return nullptr;
        };
        if (!ready() && !_game.Data().CountOf(kind->Feed->AssetName)) {
            Have(feed, 1);
            Travel(Home);
            for (int attempt = 0; attempt < 12 && !_game.Data().CountOf(kind->Feed->AssetName); ++attempt) {
                if (!Touch(*pool(), [&] { return Windows().CurrentType() == UI_Window_FeedObjectContainer; }))
                    GiveUp(home + " shows no feed");
                _finger.Wait(0.5);
                const Vec2 from =
                    Finger::On(*ViewOf<WindowFeedObjectContainerView>(UI_Window_FeedObjectContainer).Feed);
                const Vec2 away{float(attempt % 4) * 50 - 75, float(attempt / 4) * 60 - 120};
                _finger.Drag({from, from + Vec2{0, 120}, Finger::On(*pool()) + away});
                if (Windows().CurrentType() == UI_Window_BuildingPlacement)
                    _finger.Tap(Finger::On(
                        *ViewOf<WindowBuildingPlacementView>(UI_Window_BuildingPlacement).ApplyButton));
                Settle();
            }
            if (!_game.Data().CountOf(kind->Feed->AssetName)) GiveUp("there is no room for feed");
        }
        WaitFor("an animal", [&] { return ready() || !_game.Data().CountOf(kind->Feed->AssetName); });
        if (MapObjectBase* full = ready()) {
            const int before = Values().GetWithFlyBuffer(product);
            if (!Touch(*full, [&] { return Values().GetWithFlyBuffer(product) > before; }))
                GiveUp("the " + animal + " keeps its gift");
        }
    }
}

void Newcomer::SendPet(GameValue product, int amount) {
    const auto camps = Design().GetAdventureCampBuildingSettings();
    const auto& adventures = camps.front()->Adventures;
    const auto trip = std::ranges::find_if(
        adventures, [&](const Adventure& each) { return each.RewardResource->AssetName == NameOf(product); });
    if (trip == adventures.end()) GiveUp(std::string(NameOf(product)) + " is nowhere to be had");
    const int goal = Values().GetWithFlyBuffer(product) + amount;
    Travel(Home);
    const auto camp = [&] { return _game.Data().TryGet(camps.front()->AssetName); };
    if (!camp() || !camp()->Interactable())
        GiveUp("the adventure camp can't be reached for " + std::string(NameOf(product)));
    if (!camp()->IsReconstructed()) Restore(camp()->Id(), 2);
    if (_game.Locations().PetHandler().GetAllData().empty())
        GiveUp("there is no pet to look for " + std::string(NameOf(product)));
    LocationPetHandler& pets = _game.Locations().PetHandler();
    const auto press = [&](ScrollList& list, int index, const char* button) {
        list.JumpToDataIndex(index, 0);
        _finger.Wait(0.1);
        _finger.Tap(Finger::On(*list.CellAt(index)->Object().FindBelow(button)));
    };
    while (Values().GetWithFlyBuffer(product) < goal) {
        WaitFor(
            "energy", [&] { return Values().Get(GameValue::Energy) >= trip->RequiredResourceAmount; }, 3600);
        const auto open = [&] {
            if (!Touch(*camp(), [&] { return Windows().CurrentType() == UI_Window_AdventureCamp; }))
                GiveUp("the adventure camp doesn't open");
            _finger.Wait(0.5);
        };
        if (!pets.GetActiveAndCompletedTasksCount()) {  // else one is out already
            if (pets.GetAllData().front().State == NameOf(PetState::Active)) {
                OpenPetHouse();
                const auto cards = ViewOf<PetsHouseWindowView>(UI_Window_PetsHouse)
                                       .Scroller->Object()
                                       .GetAllInChildren<PetsHouseWindowPetCardView>();
                _finger.Tap(Finger::On(*cards.front()->Object().FindBelow("_restButton")));
                Settle();
            }
            open();
            press(*ViewOf<WindowAdventureCampView>(UI_Window_AdventureCamp).TaskScroller,
                  int(trip - adventures.begin()), "_startTaskButton");
            auto& choice = ViewOf<WindowAdventureCampSelectPetView>(UI_Window_AdventureCampSelectPet);
            press(*choice.ListScroller, 0, "_startTaskButton");
            _finger.Tap(Finger::On(*choice.StartTaskButton));
        }
        if (!pets.GetActiveAndCompletedTasksCount()) GiveUp("no pet goes on an adventure");
        Settle();
        WaitFor("a pet on an adventure", [&] { return pets.IsAnyTaskCompleted(); });
        open();
        press(*ViewOf<WindowAdventureCampView>(UI_Window_AdventureCamp).TaskQueueScroller, 0,
              "_collectButton");
        Settle();
    }
}

}  // namespace game
