#include <csignal>
#include <iostream>
#include <limits>
#include <map>
#include <optional>
#include <sstream>
#include <utility>

#include "core/data/StorageManager.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/MapObjectDecor.h"
#include "mapobjects/finds/MapObjectTreasure.h"
#include "play/Player.h"
#include "support/FailingDisk.h"
#include "support/FullDisk.h"
#include "support/Seeds.h"

namespace game {
namespace {

constexpr const char* BarrelsType = "Decor_7";

// The experience that debris gives in a state in any case, whatever is drawn.
int Experience(const std::string& debris, int state) {
    const auto& settings = Context::Managers()->DesignModelManager->GameObjectsSettings;
    int least = std::numeric_limits<int>::max();
    for (const ResourceDropChance& chance :
         settings.GetDebrisSettings(debris)->States[size_t(state)].ResourceDrop) {
        int amount = 0;
        for (const ResourceAmount& drop : chance.Resources)
            if (drop.Resource->AssetName == "XP") amount += drop.Amount;
        least = std::min(least, amount);
    }
    return least;
}

// What the player has of each value, less the price of all that can still be restored or cleared on the map,
// plus what that will earn. Playing doesn't change the sum. What debris drops by chance is left out.
std::map<GameValue, int> Wealth(PlayedGame& game) {
    std::map<GameValue, int> wealth;
    const LocationMapObjectSettingsHandler& settings = game.Locations().MapObjectSettings();
    const auto count = [&](const UpgradeStage& stage) {
        for (const ResourceAmountModel& price : stage.Resources)
            wealth[price.Resource] -= price.Amount;
        wealth[stage.Reward.Resource] += stage.Reward.Amount;
    };
    for (const MapObjectBase* object : game.Data().World().GetAllInChildren<MapObjectBase>()) {
        if (object->IsDestroyed()) continue;
        if (const auto* debris = dynamic_cast<const MapObjectDebris*>(object)) {
            const int states = settings.GetDebrisStateAmount(debris->Type());
            for (int state = debris->CurrentStateId(); state < states; ++state)
                count({.Resources = {settings.GetDebrisRemoveRequirements(debris->Type(), state)},
                       .Reward = {.Resource = GameValue::XP, .Amount = Experience(debris->Type(), state)}});
        } else if (const auto* building = dynamic_cast<const MapObjectBuildingBase*>(object)) {
            for (int state = object->CurrentStateId();;) {
                const UpgradeStage stage =
                    settings.GetBuildingUpgrade(object->Type(), building->SerialNumber(), state);
                if (stage.NextState <= state) break;
                count(stage);
                state = stage.NextState;
            }
            // The old cabin becomes another building, which can be restored further.
            const auto& all = Context::Managers()->DesignModelManager->GameObjectsSettings;
            if (const auto old = all.GetEvolutionBuildingSettings(object->Type()))
                count(settings.GetBuildingUpgrade(old->BuildingAssetName, 1, old->BuildingState));
        } else if (dynamic_cast<const MapObjectDecor*>(object)) {
            const int complete = settings.DecorCompleteReconstructionState(object->Type());
            for (int state = object->CurrentStateId(); state < complete; ++state)
                count(settings.GetDecorUpgrade(object->Type(), state));
        }
    }
    const AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    for (const GameValue value : ValuesOf<GameValue>())
        wealth[value] += values.Get(value);
    std::erase_if(wealth, [](const auto& entry) {
        const std::string_view name = NameOf(entry.first);
        return entry.first == GameValue::Soft || entry.first == GameValue::Hard ||
               name.starts_with("Workers") ||  // they move in with a house that is restored
               name.starts_with("Resource_1") || name.starts_with("Resource_4");
    });
    return wealth;
}

// How many barrels the player has, on the map and in the storage. Nothing may be in both.
int Barrels(PlayedGame& game) {
    int count = game.Data().CountOf(BarrelsType);
    for (const auto& [type, items] : game.Locations().LocationStorage().LocationStorageData()) {
        for (const LocationStorageItem& item : items) {
            if (game.Data().ContainsMapObject(item.Id)) return -1;
            count += type == BarrelsType;
        }
    }
    return count;
}

// Where each barrel on the map stands, and where it stood before, as far as that was saved.
class Places {
public:
    explicit Places(std::string file) : _file(std::move(file)) {
        std::istringstream lines(ReadFile(_file).value_or(""));
        for (std::string id, now, before; lines >> id >> now >> before;)
            _places[id] = {now, before};
    }
    void Save(PlayedGame& game) {
        for (const auto& [id, place] : Now(game)) {
            auto& [now, before] = _places[id];
            if (now != place) before = std::exchange(now, place);
        }
        std::string text;
        for (const auto& [id, place] : _places)
            text += id + ' ' + place.first + ' ' + (place.second.empty() ? "-" : place.second) + '\n';
        WriteFile(_file, text);
    }
    // The barrels that stand again where they were before.
    std::string Returned(PlayedGame& game) const {
        std::string text;
        for (const auto& [id, place] : Now(game)) {
            const auto found = _places.find(id);
            if (found != _places.end() && place == found->second.second)
                text += Format("{0} was moved from {1} to {2}\n", id, place, found->second.first);
        }
        return text;
    }

private:
    static std::map<std::string, std::string> Now(PlayedGame& game) {
        std::map<std::string, std::string> places;
        for (const MapObjectDecor* object : game.Data().World().GetAllInChildren<MapObjectDecor>()) {
            const Vec3 at = object->Position();
            if (object->Type() == BarrelsType && !object->IsDestroyed())
                places[object->Id().ToString()] = Format("{0}/{1}", int(at.X), int(at.Y));
        }
        return places;
    }

    std::string _file;
    std::map<std::string, std::pair<std::string, std::string>> _places;
};

TEST(Play, LeadsFromLevelToLevel) {
    Random::Shared().Seed(1);
    PlayedGame game;
    Complaints complaints;
    game.PlayAsNew();
    AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    const auto ruins = [&] {
        return std::ranges::count_if(game.Data().World().GetAllInChildren<MapObjectWithTooltipReconstruct>(),
                                     [](const auto* object) { return object->CurrentStateId() == 0; });
    };
    const auto ruinsAtFirst = ruins();
    Player player(game);
    for (int i = 0; i < 800 && (values.Get(GameValue::Level) < 5 || ruins() == ruinsAtFirst); ++i)
        player.Act();
    EXPECT_GE(values.Get(GameValue::Level), 5);
    EXPECT_LT(ruins(), ruinsAtFirst);

    player.Wait(10);  // until all work is done and every reward has arrived
    while (Context::Managers()->WindowsManager->CurrentType() != WindowType::None)
        player.Act();  // closes the window of the last level, which pays for it
    const auto wealth = Wealth(game);
    game.Reload();
    EXPECT_EQ(Wealth(game), wealth);
    EXPECT_EQ(complaints.Text, "");
}

// Plays on from what the last life has left on the disk, until the game is killed at a change of its files.
void LiveAndDie(const std::string& folder, int seed, int number) {
    Random::Shared().Seed(uint64_t(seed * 100 + number));
    const bool isFirst = number == 0;
    Complaints complaints;
    PlayedGame game(folder);
    isFirst ? game.PlayAsNew() : game.Play();
    AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    if (isFirst) {
        game.SetLevel(50);  // where the next one is far away
        // Once saved, the crew cabin keeps its number, and so its price, when the old cabin is restored.
        game.Data().TryGet("Building_Worker_1")->SaveProgress();
        // Chests would give what the sum doesn't know.
        for (auto* chest : game.Data().World().GetAllInChildren<MapObjectTreasureBase>())
            chest->UpgradeToState(chest->GetMaximumDefaultState() + 1, {}, true);
        for (const GameValue value : ValuesOf<GameValue>()) {
            if (value == GameValue::Energy || NameOf(value).starts_with("Resource_"))
                values.Add(value, 5000, true);
        }
    }
    Player player(game);
    player.IsTidy = true;
    player.Wait(1);
    for (int x = 0; isFirst && x < 1600; ++x) {
        const Vec3 place{float(x % 40), float(x / 40)};
        if (Barrels(game) < 5 &&
            game.Locations().Path().CharactersPath().MapObjectOnGridCanPut(place, {2, 2, 1}))
            game.Data().CreateAndApplyNewMapObject(BarrelsType, place, 0, false);
    }

    const auto wealth = [&] {
        std::string text = "barrels " + std::to_string(Barrels(game)) + '\n';
        for (const auto& [value, amount] : Wealth(game))
            text += std::string(NameOf(value)) + ' ' + std::to_string(amount) + '\n';
        return text;
    };
    const std::string file = folder + "/wealth";
    Places places(folder + "/places");
    if (const std::string returned = places.Returned(game); !returned.empty()) {
        std::cerr << returned << complaints.Text;
        return;
    }
    if (!isFirst && ReadFile(file) != wealth()) {
        std::cerr << "It was\n" << ReadFile(file).value_or("") << "and is\n" << wealth();
        return;
    }
    // The experience goes back to 0, or a life could reach a new level, whose reward would look like a gain.
    values.Remove(GameValue::XP, values.Get(GameValue::XP), "", "", 1, true, false);
    player.Wait(0.1f);
    WriteFile(file, wealth());
    constexpr int MostChanges = 300;  // in a life
    const FailingDisk disk(folder, Random::Shared().Int(0, MostChanges), FailingDisk::Fails::Deadly,
                           FailingDisk::Operations::Changing);
    for (;;) {
        std::optional<FullDisk> full;
        if (Random::Shared().Int(0, 3) == 0) full.emplace(Random::Shared().Int(0, 50'000));
        player.Act();
        full.reset();
        const StorageManager& storage = *Context::Managers()->StorageManager;
        if (!storage.IsFailing() && storage.CanSave()) places.Save(game);
    }
}

// With PLAY_SEEDS=200 in the environment it plays that many games, with PLAY_SEEDS=200-200 only the last.
TEST(Play, LosesAndDoublesNothingWhenTheGameIsKilledAtAnyMoment) {
    const std::string folder = BootedGame::OwnFolder() + "-lives";  // other runs have theirs
    const auto [from, to] = SeedsToTry("PLAY_SEEDS", 1);
    for (int seed = from; seed <= to; ++seed) {
        SCOPED_TRACE(Format("PLAY_SEEDS={0}-{0} repeats it", seed));
        std::filesystem::remove_all(folder);
        for (int life = 0; life < 12; ++life)
            ASSERT_EXIT(LiveAndDie(folder, seed, life), testing::KilledBySignal(SIGKILL), "") << life;
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace game
