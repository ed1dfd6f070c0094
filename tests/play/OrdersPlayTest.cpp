// A month of orders and deliveries for somebody who only has what the island gives.
#include <map>

#include "location/orders/LocationDeliveryHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "play/Player.h"

namespace game {
namespace {

// Grows, clears and makes things by what the configuration says about them, without waiting for any of it.
// Debris is gone when it is used up.
class Islander {
public:
    explicit Islander(PlayedGame& game) : _game(game) {}

    // Restores every building that can be restored by this level.
    void Reach(int level) {
        // Never lowers the level: if orders have already raised it to 6, asking for 5 keeps 6.
        level = std::max(level, Values().Get(GameValue::Level));
        _game.SetLevel(level);
        for (MapObjectBase* object : _game.Data().World().GetAllInChildren<MapObjectBase>()) {
            const Link<Building> building = Settings().GetCommonBuildingsSettings(object->Type(), false);
            if (!building || building->Prices.empty() || object->IsReconstructed()) continue;
            const BuildingPrice& terms = building->Prices.front();
            // Only the first price entry decides about the level. Buildings above it are left for
            // a later call.
            if (terms.UnlockLevel > level) continue;
            // The number of upgrades is also the number of the final state, so all steps are taken
            // at once.
            object->UpgradeToState(int(terms.Upgrades.size()), {}, true);
            // The delivery handler is initialised again as soon as its platform stands.
            if (object->Type() == "Building_DeliveryPlatform") _game.Locations().Delivery().PostInit();
        }
    }

    // Debris comes first, and only if it doesn't cover what is missing are things made. False
    // means that the island can't provide it at this level.
    bool Get(GameValue value, int amount) {
        const int missing = amount - Values().Get(value);
        if (missing <= 0) return true;
        if (Clear(value, missing)) return true;
        if (!Make(std::string(NameOf(value)), missing)) return false;
        Values().Add(value, missing, true);
        return true;
    }

private:
    // Tells whether the thing can be had and uses up its ingredients, but leaves it to Get to add
    // the product. Crops and trees need nothing but their level.
    bool Make(const std::string& name, int amount) {
        const int level = Values().Get(GameValue::Level);
        for (const auto& plant : Settings().GetPlantSettings())
            if (plant->Product->AssetName == name) return plant->UnlockLevel <= level;
        for (const auto& tree : Settings().GetPlantTreeSettings())
            if (tree->Product->AssetName == name) return tree->UnlockLevel <= level;
        for (const auto& animal : Settings().GetAnimalSettings()) {
            if (animal->Product->AssetName == name)
                return Get(GameValueOf(animal->Feed->Resource->AssetName), 1) &&
                       Stands("Building_Farm_" + name.substr(name.size() - 1));
        }
        // For this resource the standing building is the only condition.
        if (name == "Resource_2051") return Stands("Building_Exchange_1");
        for (const auto& workshop : Settings().GetCraftingBuildingSettings()) {
            for (const auto& product : workshop->CraftResourceAnimations) {
                if (product.Resource->AssetName != name) continue;
                if (!Stands(workshop->AssetName) || product.Resource->UnlockLevel > level) return false;
                // Ingredients are got through Get, which may make them in turn, and are removed at
                // once. With 2 in a piece and 3 pieces wanted, 6 go. Taking them right away keeps
                // the next ingredient from counting on the same stock.
                for (const ResourceAmount& part : product.Resource->CraftResources) {
                    const GameValue value = GameValueOf(part.Resource->AssetName);
                    if (!Get(value, part.Amount * amount)) return false;
                    Values().Remove(value, part.Amount * amount);
                }
                return true;
            }
        }
        return false;
    }

    bool Stands(const std::string& type) {
        const MapObjectBase* building = _game.Data().TryGet(type);
        return building && building->IsReconstructed();
    }

    // Takes debris down state by state and adds each reward. True means that the amount is
    // covered, if need be with some left over: for 3 wanted and 2 from each state, two states go.
    bool Clear(GameValue value, int amount) {
        const LocationMapObjectSettingsHandler& settings = _game.Locations().MapObjectSettings();
        for (MapObjectDebris* debris : _game.Data().World().GetAllInChildren<MapObjectDebris>()) {
            if (!debris->Interactable() || debris->IsDestroyed()) continue;
            while (amount > 0 && !debris->IsDestroyed()) {
                const auto drop =
                    settings.GetDebrisGuaranteedReward(debris->Type(), debris->CurrentStateId());
                // A state that gives something else stops the work on this debris, but the search
                // goes on with the next.
                if (drop.Resource != value) break;
                debris->UpgradeToState(debris->CurrentStateId() + 1, {}, true);
                amount -= drop.Amount;
                Values().Add(value, drop.Amount, true);
            }
        }
        return amount <= 0;
    }

    const GameObjectsDesignModelSettings& Settings() {
        return Context::Managers()->DesignModelManager->GameObjectsSettings;
    }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }

    PlayedGame& _game;
};

TEST(Play, FillsEveryOrderOfAMonth) {
    // A fixed seed repeats the same random choices in every run.
    Random::Shared().Seed(1);
    PlayedGame game;
    Complaints complaints;
    game.PlayAsNew();
    Islander islander(game);
    WindowsManager& windows = *Context::Managers()->WindowsManager;
    LocationOrderBoardHandler& board = game.Locations().OrderBoard();
    LocationDeliveryHandler& delivery = game.Locations().Delivery();
    std::map<std::string, int> sent;
    int loaded = 0;
    // A failed expectation only reports the day and who is asking, and the month goes on.
    const auto get = [&](const ResourceAmountModel& amount, std::string_view who, int day) {
        EXPECT_TRUE(islander.Get(amount.Resource, amount.Amount))
            << "day " << day << ": " << who << " wants " << amount.Amount << " " << NameOf(amount.Resource);
    };
    for (int day = 0; day < 30; ++day) {
        // The level rises evenly with whole numbers: 1 on day 0, 5 on day 10 and 12 on day 29.
        islander.Reach(1 + day * 12 / 30);
        // Two visits with 12 hours after each make up a day.
        for (int visit = 0; visit < 2; ++visit) {
            for (size_t slot = 0; slot < board.Orders().size(); ++slot) {
                // A copy, since completing the order may put another one into the slot, while the
                // character is still needed afterwards.
                const OrderBoardData order = board.Orders()[slot];
                ASSERT_FALSE(order.RequiredResources.empty());
                for (int i = 0; i < 3; ++i) {  // making one thing may have used up another
                    for (const ResourceAmountModel& amount : order.RequiredResources)
                        get(amount, order.Character, day);
                }
                // This counter serves as the proof that an order was sent, as it has to rise with
                // each one.
                const int before = board.Data().CounterOrdersForGenerateAds;
                board.Complete(int(slot));
                ASSERT_GT(board.Data().CounterOrdersForGenerateAds, before) << "the order wasn't sent";
                ++sent[order.Character];
            }
            if (!delivery.IsOrderOnCooldown() && !delivery.DeliveryProposes().empty()) {
                for (int crate = 0; crate < LocationDeliveryHandler::MAX_AMOUNT_ORDER; ++crate) {
                    // Copied as well, because the loop completes these items while it walks
                    // through them.
                    const auto items = delivery.DeliveryProposes()[size_t(crate)].ItemsData;
                    ASSERT_FALSE(items.empty());
                    for (size_t i = 0; i < items.size(); ++i) {
                        get(items[i].RequiredResource, "the airship", day);
                        ASSERT_TRUE(delivery.CompleteOrder(crate, int(i), false));
                    }
                }
                delivery.CompleteDeliveryManual();
                ++loaded;
            }
            // Gives windows up to 600 steps of 200 milliseconds, two minutes of game time, to
            // close, and stops as soon as none is open.
            for (int i = 0; i < 600 && windows.CurrentType() != WindowType::None; ++i)
                game.Step(Duration::Milliseconds(200));
            game.Step(Duration::Hours(12));
        }
    }
    EXPECT_EQ(sent.size(), 4u) << "everybody orders something";
    // With 60 visits in the month, more than half must have found an airship to load.
    EXPECT_GT(loaded, 30);
    EXPECT_EQ(complaints.Text, "");
}

}  // namespace
}  // namespace game
