/*
 * Procures goods for an automated player by working the game through its windows, with touches,
 * taps and drags. Have works out what is lacking and Make picks a way to get it: crafting, fields,
 * trees, animals, debris or, last of all, a pet's adventure. Crafting and feeding call Have again
 * for what they use up, so a request runs down the whole chain of production, with _depth counting
 * the levels. Amounts handed down are increases, which most producers turn into a fixed goal at
 * the start and then recount in a loop. Success is judged by counters and object states, and a
 * step without effect ends in GiveUp.
 */
#include "play/Newcomer.h"

#include <algorithm>

#include "characters/LocationPetHandler.h"
#include "engine/base/Contains.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/farm/MapObjectAnimalBase.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "mapobjects/farm/MapObjectPlantBase.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/design/ResourceSources.h"
#include "windows/farm/WindowFeedObjectContainer.h"
#include "windows/farm/WindowHarvestReap.h"
#include "windows/farm/WindowPlantingContainer.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/market/WindowMarket.h"
#include "windows/pets/WindowAdventureCamp.h"
#include "windows/pets/WindowAdventureCampSelectPet.h"
#include "windows/pets/WindowPetsHouse.h"
#include "windows/production/WindowCraftBuilding.h"

namespace game {
namespace {

using enum WindowType;

// Skips empty references but keeps the result of the cast unchecked. Callers use the entries
// directly, so the pool must hold nothing but field objects.
std::vector<MapObjectFieldBase*> PlotsIn(const MapObjectPoolBase& pool) {
    std::vector<MapObjectFieldBase*> plots;
    for (const Ref<MapObjectBase>& plot : pool.All()) {
        if (plot) plots.push_back(dynamic_cast<MapObjectFieldBase*>(plot.Get()));
    }
    return plots;
}
// Null when the plot is empty or holds something that is no plant, such as the stump of a withered
// tree, so callers that look at arbitrary plots must test it.
MapObjectPlantBase* PlantOn(const MapObjectFieldBase& plot) {
    return dynamic_cast<MapObjectPlantBase*>(plot.ContentMapObject());
}

// Gives -1 for a name that isn't listed. Callers use the position as the index of a cell in a
// window, so the list must be in the order in which that window shows it.
int IndexOf(const auto& entries, std::string_view name) {
    const auto found =
        std::ranges::find_if(entries, [&](const auto& each) { return each->AssetName == name; });
    return found != entries.end() ? int(found - entries.begin()) : -1;
}

}  // namespace

// --- goods ---

void Newcomer::Have(GameValue value, int amount) {
    // Goods still flying to their counter are counted as owned, so they aren't made twice. With 10
    // wanted, 4 in the counter and 3 flying, only 3 are made. The wait below then looks at the
    // counter alone, so everything has landed on return.
    const int missing = amount - Values().GetWithFlyBuffer(value);
    if (missing > 0) Make(value, missing);
    WaitFor(
        "flying " + std::string(NameOf(value)), [&] { return Values().Get(value) >= amount; }, 20);
}

// The amount comes on top of what is owned already. Sources are tried in the order SourcesOf lists
// them, and the first usable one does the whole job.
void Newcomer::Make(GameValue value, int amount) {
    const std::string name(NameOf(value));
    // Have and Make call each other through recipes and feed. A thirteenth nested level is taken
    // as a circle in the configuration.
    if (++_depth > 12) GiveUp(name + " needs itself");
    // The destructor lowers the counter on every way out from here on, which the many early
    // returns below rely on.
    struct Depth {
        int& Value;
        ~Depth() { --Value; }
    } depth{_depth};
    for (const ResourceSource& source : SourcesOf(*Design().Settings(), name)) {
        // This ends the search instead of skipping one entry, so sources listed later aren't tried
        // either and the debris below gets its turn.
        if (source.From == ResourceSource::Leftover) break;  // an animal's last present: nobody waits for it
        const std::string& type = source.Types.front();
        if (source.From == ResourceSource::Field) return Grow(source.Plant, value, amount);
        if (source.From == ResourceSource::Plot) return GrowTrees(source.Plant, value, amount);
        if (source.From == ResourceSource::Animal) return KeepAnimals(type, value, amount);
        // A source of yet another kind counts only if its type is a crafting building. Otherwise
        // the next one is looked at.
        if (Design().GetCraftingBuildingSettings(type)) return Craft(type, value, amount);
    }

    // Other resources are found under debris, on this island or at home.
    const int goal = Values().GetWithFlyBuffer(value) + amount;
    // Only the reward of the present state counts, as the same debris may give something else in
    // another state.
    const auto gives = [&](const MapObjectDebris& debris) {
        return Settings().GetDebrisGuaranteedReward(debris.Type(), debris.CurrentStateId()).Resource == value;
    };
    // One piece of debris may give less than is needed, so the loop counts again after each. If 5
    // are missing and each gives 2, three pieces are cleared.
    while (Values().GetWithFlyBuffer(value) < goal) {
        MapObjectDebris* debris = FindDebris(gives);
        if (!debris && Here() != Home) {
            Travel(Home);
            debris = FindDebris(gives);
        }
        // The pet is asked only for the rest: with 5 wanted and 2 found under debris, it has to
        // bring 3.
        if (!debris) return SendPet(value, goal - Values().GetWithFlyBuffer(value));
        Clear(*debris);
    }
}

// Gains experience by clearing debris while there is enough energy for it, and otherwise by
// sending orders. Returns at once, without noting any trouble, if the level is there already.
void Newcomer::ReachLevel(int level, const std::string& why) {
    if (Values().Get(GameValue::Level) >= level) return;
    Troubles.push_back(_quest + ": " + why + " needs level " + std::to_string(level) + ", it is " +
                       std::to_string(Values().Get(GameValue::Level)));
    const double start = Now();
    while (Values().Get(GameValue::Level) < level) {
        const MapObjectBase* board = _game.Data().TryGet("Building_OrderBoard");
        MapObjectDebris* debris = FindDebris([](const MapObjectDebris&) { return true; });
        // The hit points of the debris are taken as the energy that clearing it needs.
        if (debris && Values().Get(GameValue::Energy) >= debris->HP()) {
            // At home an order needs a restored board. Without one, the next branch starts on the
            // debris although the energy doesn't cover it yet.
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
    // All waits for levels add up under this one key, whatever they were needed for.
    Waits["a level"] += Now() - start;
}

// Works in batches that fit the queue of the workshop. Each batch gathers its ingredients, drags
// the product into the queue piece by piece and is collected before the next one starts.
void Newcomer::Craft(const std::string& building, GameValue product, int amount) {
    const std::string name(NameOf(product));
    const Link<Resource> recipe = Design().GetResourcesSettings(name, true);
    ReachLevel(recipe->UnlockLevel, name);
    Travel(Home);
    const MapObjectBase& object = Fetch(building);
    if (!object.IsReconstructed()) Restore(object.Id(), 2);
    // Looked up anew at each use, so that no pointer has to outlive the waits, journeys and
    // touches in between.
    const auto workshop = [&] {
        return dynamic_cast<MapObjectBuildingCraft*>(_game.Data().TryGet(building));
    };
    // Waits for the work in progress, then collects what is ready. Every touch has to lower the
    // number of ready products, or else the loop would never end. The check after the drags counts
    // on a queue that was empty before.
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
        // With 7 to make and 3 places in the queue, the batches are 3, 3 and 1.
        const int batch = std::min(left, workshop()->CurrentCraftSlotAmount());
        // Getting a later ingredient may use up an earlier one, so a second pass fills the gaps.
        // It makes nothing if all is still there.
        for (int i = 0; i < 2; ++i)
            for (const ResourceAmount& part : recipe->CraftResources)
                Have(GameValueOf(part.Resource->AssetName), part.Amount * batch);
        Travel(Home);
        if (!Touch(*workshop(), [&] { return Windows().CurrentType() == UI_Window_Craft; }))
            GiveUp(building + " doesn't open");
        _finger.Wait(0.5);
        DraggableList& products = *ViewOf<WindowCraftBuildingView>(UI_Window_Craft).Products;
        // The position in the configured list serves as the index of the cell, so both must have
        // the same order.
        const DraggableListCell* cell =
            Find(products, IndexOf(Settings().GetCraftingResources(building), name));
        if (!cell) GiveUp(building + " doesn't offer " + name);
        const Vec2 from = Finger::On(cell->Icon());
        const int before = Values().GetWithFlyBuffer(product);
        // Each drag puts one piece into the queue.
        for (int i = 0; i < batch; ++i)
            _finger.Drag({from, from + Vec2{0, 220}});
        // Products that take no time are there already.
        const int made = Values().GetWithFlyBuffer(product) - before;
        // Pieces in the queue and pieces already delivered must add up to the batch. For a batch
        // of 3 that takes no time, the queue holds 0 and 3 are made. This has to be checked before
        // the queue is emptied below.
        if (int(workshop()->ResourcesOnCraft().size()) + made != batch) GiveUp(name + " can't be made");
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
        // Reckons with two pieces from a plot and rounds up, so 5 missing pieces take 3 plots. If
        // the harvest is smaller, or fewer plots were free, the loop sows again.
        Sow(plant, (missing + 1) / 2);
        Reap();
    }
}

// Earns coins, if that is the price. Gems are there from the start.
void Newcomer::Earn(const ResourceAmountModel& price) {
    // One order may bring less than the price, so the balance is read again after each. A price in
    // anything but Soft skips the loop.
    while (price.Resource == GameValue::Soft && Values().Get(GameValue::Soft) < price.Amount)
        SendOrder();
}

// Takes one out of the storage, or else buys it in the market, and puts it on the map.
void Newcomer::TakeOut(const std::string& type) {
    Settle();
    // The storage tab comes first, so nothing is bought while one lies in the storage. Only if the
    // type isn't listed there does the market tab that sells it take over, after the price has
    // been earned.
    int tab = Settings().GetStorageTabId();
    std::vector<StoreItemSettings> items = Settings().GetMarketSettingsTab(tab);
    if (!Contains(items, type, &StoreItemSettings::Type)) {
        const Table<std::string, int> tabs = Settings().GetMarketMapObjectTypes();
        if (!tabs.Contains(type)) GiveUp("there is no " + type);
        Earn(Settings().GetMapObjectPrice(type).value_or(ResourceAmountModel()));
        tab = *tabs.Find(type);
        items = Settings().GetMarketSettingsTab(tab);
    }
    // The position in this list becomes the index of the card in the window, so it has to be
    // sorted as the window sorts it.
    SortForMarket(items);
    const auto item = std::ranges::find(items, type, &StoreItemSettings::Type);
    const int before = _game.Data().CountOf(type);
    Windows().Open(UI_Window_Market, std::make_shared<WindowMarketData>(tab));
    _finger.Wait(1);
    const auto* cell = Find(*ViewOf<WindowMarketView>(UI_Window_Market).Cards, int(item - items.begin()));
    const Vec2 card = Finger::On(cell->Icon());
    _finger.Drag({card, {card.X, 40}, {640, 360}});
    const CharactersPathBuilder& grid = _game.Locations().Path().CharactersPath();
    for (MapObjectBase* object : _game.Data().World().GetAllInChildren<MapObjectBase>()) {
        if (object->MapObjectMode() != MapObjectMode::New) continue;
        // Tries the cells of a 40 by 40 square row by row until the grid accepts the object; step
        // 85, for example, moves it to x 5, y 2. The place where it was dropped is tested first,
        // so it doesn't move if it fits there.
        for (int i = 0; i < 1600 && !grid.MapObjectOnGridCanPut(*object); ++i)
            object->EditMapObjectMove(Vec3{float(i % 40), float(i / 40)});
    }
    _onlooker.Act();  // puts it down there
    Settle();
    // The number on the map is the proof: it stays the same if no cell was accepted and the object
    // wasn't put down.
    if (_game.Data().CountOf(type) == before) GiveUp("there is no room for " + type);
}

// The second lookup relies on TakeOut, which gives up if nothing was added to the map.
MapObjectBase& Newcomer::Fetch(const std::string& type) {
    if (!_game.Data().TryGet(type)) TakeOut(type);
    return *_game.Data().TryGet(type);
}

// The plots that can be reached. When all lie in the fog, the first one is freed.
std::vector<MapObjectFieldBase*> Newcomer::FindPlots(bool isForTrees) {
    const MapObjectPoolBase& pool =
        isForTrees ? static_cast<const MapObjectPoolBase&>(_game.Data().MapFieldTreePool())
                   : _game.Data().MapFieldPool();
    // Evaluated anew at each call, because placing a plot or freeing one from the fog changes the
    // result.
    const auto find = [&] {
        std::vector<MapObjectFieldBase*> plots = PlotsIn(pool);
        std::erase_if(plots, [](const auto* plot) { return !plot->Interactable(); });
        return plots;
    };
    // Without any plot on the map, one is put there first. The next line reads the pool again and
    // so takes it into account.
    if (PlotsIn(pool).empty()) TakeOut(isForTrees ? "FieldTree_1" : "Field_1");
    if (const auto all = PlotsIn(pool); find().empty() && !all.empty()) ComeOutOfFog(*all[0]);
    return find();
}

// Plants as many plots as are free, up to this number.
void Newcomer::Sow(const std::string& plant, int plots) {
    // A name that is a value of MapPlantTree means a tree, any other a field crop. Exactly one of
    // the two links below is set, and each later choice between them depends on that.
    const bool isTree = ValueOf<MapPlantTree>(plant).has_value();
    const Link<Plant> crop = isTree ? Link<Plant>() : Design().GetPlantSettings(plant, true);
    const Link<Tree> tree = isTree ? Design().GetPlantTreeSettings(plant, true) : Link<Tree>();
    ReachLevel(crop ? crop->UnlockLevel : tree->UnlockLevel, plant);
    Travel(Home);
    if (!isTree) Reap();
    std::vector<MapObjectFieldBase*> free;
    // When all plots are taken, one harvest or one picked tree may free some, so it looks again. A
    // tree that still bears keeps its plot, which can take several rounds.
    for (;;) {
        free = FindPlots(isTree);
        if (free.empty()) GiveUp("there is no plot for " + plant);
        std::erase_if(free, &MapObjectBase::IsInUse);
        if (!free.empty()) break;
        isTree ? PickFruit() : Reap();
    }
    // Only ever shortens the list: of 5 free plots, 3 stay if 3 are wanted, while 2 free ones stay
    // 2.
    free.resize(std::min(free.size(), size_t(plots)));
    const Link<Resource>& currency = crop ? crop->PriceResource : tree->PriceResource;
    const int price = crop ? crop->PriceResourceAmount : tree->PriceResourceAmount;
    // The price of all chosen plots has to be there before the window opens, as one stroke plants
    // them all. Three plots at 10 each need 30.
    Earn({.Resource = GameValueOf(currency->AssetName), .Amount = price * int(free.size())});

    if (!Touch(*free[0], [&] { return Windows().CurrentType() == UI_Window_PlantContainer; }))
        GiveUp("nothing can be planted");
    _finger.Wait(0.5);
    const int index = isTree ? IndexOf(Settings().GetAvailableTreesForFieldTree(free[0]->Type()), plant)
                             : IndexOf(Settings().GetAvailablePlantsForField(free[0]->Type()), plant);
    const DraggableListCell* cell =
        Find(*ViewOf<WindowPlantingContainerView>(UI_Window_PlantContainer).Plants, index);
    if (!cell) GiveUp("the list doesn't offer " + plant);
    const Vec2 seed = Finger::On(cell->Icon());
    // One drag picks up the seed, pulls it away from the list and then passes over every chosen
    // plot.
    std::vector<Vec2> way{seed, seed + Vec2{0, 120}};
    for (const auto* plot : free)
        way.push_back(PlaceOn(*plot));
    _finger.Drag(way);
    // One planted plot is enough to go on. Grow and GrowTrees count their product again and make
    // up for the others.
    if (std::ranges::none_of(free, &MapObjectBase::IsInUse)) GiveUp(plant + " is not planted");
    Settle();
}

// Waits until everything is ripe, and cuts it in one stroke.
void Newcomer::Reap() {
    std::vector<MapObjectFieldBase*> ripe = PlotsIn(_game.Data().MapFieldPool());
    // Leaves out fields in the fog, which can't be touched, and empty ones. What is left must
    // carry a plant, since the wait below uses it without a test.
    std::erase_if(ripe, [](const auto* field) { return !field->IsInUse() || !field->Interactable(); });
    if (ripe.empty()) return;
    WaitFor("the harvest", [&] {
        return std::ranges::all_of(ripe, [](const auto* field) { return PlantOn(*field)->IsPlantGrown(); });
    });
    if (!Touch(*ripe[0], [&] { return Windows().CurrentType() == UI_Window_HarvestReap; }))
        GiveUp("nothing can be harvested");
    _finger.Wait(0.5);
    // The stroke begins on the tool in the window and leads over each ripe field.
    std::vector<Vec2> way{Finger::On(*ViewOf<WindowHarvestReapView>(UI_Window_HarvestReap).Tool)};
    for (const auto* field : ripe)
        way.push_back(PlaceOn(*field));
    _finger.Drag(way);
    Settle();
}

// Picks the fruit of one tree, or clears away one that is withered.
void Newcomer::PickFruit() {
    // A stump is dealt with first and ends the call without any fruit, so callers must check what
    // they have and call again.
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
    // Picking may take the tree away with its fruit, so a reference that has become null counts as
    // success just like a plant that is no longer grown.
    const Ref<MapObjectPlantBase> plant = PlantOn(**ripe());
    if (!Touch(**ripe(), [&] { return !plant || !plant->IsPlantGrown(); }))
        GiveUp("the fruit can't be picked");
}

// Sows only when no tree plot is in use. Each round then does one thing, picking a tree or
// clearing a stump, so trees of another kind are used up step by step until the wanted one can be
// planted.
void Newcomer::GrowTrees(const std::string& tree, GameValue product, int amount) {
    const int goal = Values().GetWithFlyBuffer(product) + amount;
    while (Values().GetWithFlyBuffer(product) < goal) {
        Travel(Home);
        // Another kind of tree may still stand there from before.
        if (std::ranges::none_of(FindPlots(true), &MapObjectBase::IsInUse)) Sow(tree, 2);
        PickFruit();
    }
}

// Sees to the building, the animal and its feed, then collects one present per round until the
// goal is reached.
void Newcomer::KeepAnimals(const std::string& animal, GameValue product, int amount) {
    const Link<Animal> kind = Design().GetAnimalSettings(animal, true);
    // The last character of the animal's name selects its building: a name ending in 2 leads to
    // Building_Farm_2.
    const std::string home = "Building_Farm_" + animal.substr(animal.size() - 1);
    const GameValue feed = GameValueOf(kind->Feed->Resource->AssetName);
    const int goal = Values().GetWithFlyBuffer(product) + amount;
    while (Values().GetWithFlyBuffer(product) < goal) {
        Travel(Home);
        const auto pool = [&] { return &Fetch(home); };
        if (!pool()->IsReconstructed()) Restore(pool()->Id(), 2);
        if (!_game.Data().CountOf(animal)) TakeOut(animal);
        // Finds the first animal of this kind that meets the condition, or null. The cast is
        // unchecked, so the type must belong to an animal.
        const auto find = [&](auto isIt) -> MapObjectBase* {
            for (const Ref<MapObjectBase>& each : _game.Data().MapAnimalPool().All())
                if (each && each->Type() == animal && isIt(static_cast<const MapObjectAnimalBase&>(*each)))
                    return each.Get();
            return nullptr;
        };
        const auto ready = [&] {
            return find([](const auto& each) { return !each.GetReadyProducts().empty(); });
        };
        // Feed lying on the map, a present waiting to be taken or an animal at work each mean that
        // no more feed is needed now.
        const auto isFed = [&] {
            return _game.Data().CountOf(kind->Feed->AssetName) || ready() ||
                   find([](const auto& each) { return each.WorkEnd() != DateTime(); });
        };
        if (!isFed()) {
            Have(feed, 1);
            Travel(Home);
            for (int attempt = 0; attempt < 20 && !isFed(); ++attempt) {
                if (!Touch(*pool(), [&] { return Windows().CurrentType() == UI_Window_FeedObjectContainer; }))
                    GiveUp(home + " shows no feed");
                _finger.Wait(0.5);
                const Vec2 from =
                    Finger::On(*ViewOf<WindowFeedObjectContainerView>(UI_Window_FeedObjectContainer).Feed);
                // The feed may not fit at the first place, so 20 places around the building are
                // tried, 4 across and 5 down. Attempt 6 aims 25 to the right of its centre and 60
                // off in y, on the negative side.
                const Vec2 away{float(attempt % 4) * 50 - 75, float(attempt / 4) * 60 - 120};
                _finger.Drag({from, from + Vec2{0, 120}, Finger::On(*pool()) + away});
                // This window may come up after the drop, and then the place has to be confirmed.
                if (Windows().CurrentType() == UI_Window_BuildingPlacement)
                    _finger.Tap(Finger::On(
                        *ViewOf<WindowBuildingPlacementView>(UI_Window_BuildingPlacement).ApplyButton));
                Settle();
            }
            if (!isFed()) GiveUp("there is no room for feed");
        }
        // Also ends when the feed is gone and no animal is at work, as no present would ever come.
        // The loop then feeds again.
        WaitFor("an animal", [&] { return ready() || !isFed(); });
        if (MapObjectBase* full = ready()) {
            const int before = Values().GetWithFlyBuffer(product);
            if (!Touch(*full, [&] { return Values().GetWithFlyBuffer(product) > before; }))
                GiveUp("the " + animal + " keeps its gift");
        }
    }
}

// The last resort of Make. Takes the first camp and the first adventure that rewards this product,
// and gives up if there is no such adventure, no camp within reach or no pet.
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
    // The list has to jump to the entry first, so that its cell is there to be tapped.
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
        // An adventure that is under way or waiting to be collected is finished first. Its reward
        // may be something else, in which case the loop starts the wanted one in the next round.
        if (!pets.GetActiveAndCompletedTasksCount()) {  // else one is out already
            // A first pet in the active state is sent to rest in the pet house before the camp is
            // opened, as it is the one chosen below.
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
        // Collects the first task in the queue, which the wait above has seen through.
        press(*ViewOf<WindowAdventureCampView>(UI_Window_AdventureCamp).TaskQueueScroller, 0,
              "_collectButton");
        Settle();
    }
}

}  // namespace game
