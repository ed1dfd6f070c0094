/*
 * Checks the built design data, the English texts and the story files against each other and
 * against the names, icons and prefabs that the game looks up. The Design fixture loads the design
 * and the texts once; its tests share them, start from All() and use HasIcon and HasText for what
 * must exist outside the design. Small lambdas hold a rule and are applied to lists of different
 * types. An EXPECT lets a run go on and report further mistakes, while an ASSERT stands where the
 * lines after it depend on its result. The DesignRules test builds small designs of its own
 * instead.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <functional>
#include <limits>
#include <map>
#include <regex>
#include <set>

#include "core/records/Json.h"
#include "core/records/Record.h"
#include "core/types/CharacterType.h"
#include "core/types/LocationType.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "location/objects/MapObjectKinds.h"
#include "net/design/Choices.h"
#include "net/design/GameObjectsDesignModelSettings.h"
#include "net/design/ResourceSources.h"
#include "server/Configuration.h"

// The rules that the files in content/design must obey. What a test says is meant for those who write them.

using namespace game;

namespace {

constexpr int LastLevel = 12;  // that the demo is made for

// A fixed moment instead of the clock, so that a run gives the same result on any day. The dates
// in design.json are filled in for it and EventsAreOn asks what is running at it, so both must use
// the same value.
const DateTime Now = DateTime::FromUnix(1'767'225'600) + Duration::Hours(15);

// The members are static because googletest makes a new Design object for each test, while the
// files need to be read only once. A test that changed them would change what the tests after it
// see.
class Design : public testing::Test {
protected:
    // Runs once before the first test of the suite. The dates must be filled in before the JSON is
    // read, and data must exist before settings, which is built from it.
    static void SetUpTestSuite() {
        const auto text = ReadFile(BUILD_FOLDER "/design.json");
        data =
            new DesignModelData{.Model = *ReadJson<Link<DesignModel>>(server::FillDates(text.value(), Now))};
        settings = new GameObjectsDesignModelSettings(*data);
        texts = Json::Parse(ReadFile(SOURCE_FOLDER "/content/texts/en.json").value());
    }
    static void TearDownTestSuite() {
        // Goes first, in the reverse order of the setup, as it was built from data.
        delete settings;
        delete data;
    }

    // The reference points into data, so it holds only until the suite is torn down.
    static const GameObjectsSettings& All() { return data->Model->GameObjectsSettings; }

    // Looks for the file among the built assets, so the assets must have been built before the
    // tests run. The name is used as it is, upper and lower case included.
    static bool HasIcon(const std::string& name) {
        return std::filesystem::exists(BUILD_FOLDER "/assets/UIIcon/QV_UI_Icon_" + name + ".png");
    }
    // Only the key is put into upper case, not the category: "UI" and "TXT_DAILY_TASK_Anna" look
    // up "UI/TXT_DAILY_TASK_ANNA". The key is taken by value, as it is changed in place.
    static bool HasText(std::string_view category, std::string key) {
        // toupper is undefined for negative values, which a plain char can have, hence the
        // unsigned char.
        std::ranges::transform(key, key.begin(), [](unsigned char c) { return char(std::toupper(c)); });
        return texts.Find(std::string(category) + "/" + key) != nullptr;
    }

    static inline DesignModelData* data;
    static inline GameObjectsDesignModelSettings* settings;
    static inline Json texts;
};

// Takes the number out of each entry and keeps the order of the list. Compared with CountFrom,
// this finds gaps, duplicates and entries in the wrong place at once, and googletest prints both
// lists when they differ.
template <class Entry>
std::vector<int> OrdersOf(const std::vector<Entry>& entries, int Entry::*number) {
    std::vector<int> orders;
    for (const Entry& entry : entries)
        orders.push_back(entry.*number);
    return orders;
}
// CountFrom(1, 3) gives 1, 2, 3. A count of 0 gives an empty list, which equals OrdersOf of an
// empty list, so lists without entries pass unless a test forbids them.
std::vector<int> CountFrom(int first, size_t count) {
    std::vector<int> numbers;
    for (size_t i = 0; i < count; ++i)
        numbers.push_back(first + int(i));
    return numbers;
}

// Calls the function with each list of the record and all it holds, and where it stands.
void ForEachList(const TypeInfo& type, const void* at, const std::string& place,
                 const std::function<void(const TypeInfo&, const void*, const std::string&)>& visit) {
    // The list itself is visited before what it holds, so a list of lists is reported from the
    // outside in.
    if (type.Kind == TypeKind::List) {
        visit(type, at, place);
        // The element type is known only at run time, so the items are reached by stepping through
        // the bytes of the list, one element size at a time. This relies on the items lying next
        // to each other.
        const auto* item = static_cast<const std::byte*>(type.List->Data(at));
        for (size_t i = 0; i < type.List->Size(at); ++i, item += type.Element->Size)
            ForEachList(*type.Element, item, place + "/" + std::to_string(i), visit);
    } else if (type.Kind == TypeKind::Record) {
        for (const MemberInfo& member : type.Record().Members) {
            // Members with Access set are left out; the others are read at their place within the
            // record.
            if (!member.Access) ForEachList(*member.Type, member.At(at), place + "/" + member.Name, visit);
        }
    } else if (type.Kind == TypeKind::Link && type.Element->Name != "Resource" &&
               place.find("Tabs") == place.npos) {
        // A null link ends the walk. The place stays the same across a link, and an entry that
        // several links share is visited once for each of them. Nothing remembers what was
        // visited, so the links that are followed must not form a circle; links to a Resource and
        // anything below "Tabs" are not followed.
        if (const void* entry = type.Pointer->Get(at)) ForEachList(*type.Element, entry, place, visit);
    }
}

}  // namespace

// Scenes point at these things, and quests ask for them.
TEST_F(Design, NothingThatTheStoryNeedsCanBeSold) {
    // Finds a quote followed by @ and captures the name behind it, without the location that may
    // stand in front: both "@Lamp and "@Location_02/Lamp give Lamp. The name ends at the first
    // character that is no letter, digit or underscore.
    const std::regex thing("\"@(?:Location_\\d+/)?(\\w+)");
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/content/story")) {
        if (file.path().extension() != ".json") continue;
        const std::string text = ReadFile(file.path().string()).value();
        for (std::sregex_iterator found(text.begin(), text.end(), thing), end; found != end;
             ++found, ++count) {
            // Names that are no movable and sellable object give nothing here and pass, so the
            // story may point at other things with the same @ sign.
            const auto object = settings->GetMovableAndSellableMapObject((*found)[1].str());
            EXPECT_FALSE(object && object->SellResourceAmount > 0) << (*found)[1] << " in " << file.path();
        }
    }
    // Guards the test itself: if the folder or the way of writing references changed, the loop
    // would find nothing and everything would pass.
    EXPECT_GT(count, 20);
}

// Names in the design are plain strings, while the code knows them as enum values or by how they
// begin. Each is turned into its enum value or compared with its prefix, so that a misspelt name
// is found here.
TEST_F(Design, ThingsHaveNamesThatTheGameKnows) {
    for (const Link<Resource>& resource : All().Resources) {
        EXPECT_NE(GameValueOf(resource->AssetName), GameValue::None)
            << resource->AssetName << " is no GameValue (core/types/GameValue.h)";
        // An empty Location is allowed and means that the resource is bound to none.
        EXPECT_TRUE(resource->Location.empty() || ValueOf<LocationType>(resource->Location))
            << resource->Location;
    }
    for (const Link<Pet>& pet : All().Pets)
        EXPECT_TRUE(ValueOf<CharacterType>(pet->AssetName)) << pet->AssetName << " is no CharacterType";
    // A copy, to which the locations of portals, traders and tasks are added, so that one loop
    // checks them all.
    std::vector<std::string> locations = All().GeneralSettings.AvailableLocations;
    for (const Link<PortalBuilding>& portal : All().PortalBuildings)
        locations.push_back(portal->Location);
    for (const Link<Trader>& trader : All().Traders)
        locations.push_back(trader->Location);
    for (const Link<ResourceTask>& task : All().ResourceTasks)
        locations.push_back(task->Location);
    for (const std::string& location : locations) {
        EXPECT_TRUE(ValueOf<LocationType>(location)) << location << " is no LocationType";
        // As AvailableLocations is itself part of the list, this also finds a location that stands
        // there twice: its count is then 2.
        EXPECT_EQ(std::ranges::count(All().GeneralSettings.AvailableLocations, location), 1)
            << location << " is not among AvailableLocations";
    }

    // Takes the entries as auto, since each list holds links to another type that has an
    // AssetName.
    const auto starts = [](std::string_view kind, const auto& entries) {
        for (const auto& entry : entries)
            EXPECT_TRUE(entry->AssetName.starts_with(kind))
                << entry->AssetName << " must begin with " << kind;
    };
    for (const auto& building : All().GetAllBuildings())
        EXPECT_TRUE(IsMapObjectType(building->AssetName)) << building->AssetName;
    starts("Animal_", All().Animals);
    starts("Feed_", All().Feeds);
    starts("Plant_", All().Plants);
    starts("PlantTree_", All().Trees);
    starts("Field_", All().Fields);
    starts("FieldTree_", All().Plots);
    starts("Debris_", All().Debris);
    starts("Treasure_", All().Treasures);
    starts("TreasureTime_", All().TreasureTime);
    starts("TreasureLock_", All().TreasureLockedCommon.Treasures);
    starts("Decor_", All().Decors);
    starts("DecorRoad_", All().DecorRoads);
    starts("DecorBridge_", All().DecorBridges);
    starts("DecorWander_", All().DecorWanders);
    starts("Dynamite_", All().Dynamites);
    starts("RescueWheel_", All().RescueWheels);
    starts("Trader_", All().Traders);
}

// Builds the file names and text keys from the names in the design and looks each of them up. A
// new kind of entry that players see needs a line of its own among the calls of check.
TEST_F(Design, WhatPlayersSeeHasAnIconAndAText) {
    const auto check = [](const auto& entries) {
        for (const auto& entry : entries) {
            EXPECT_TRUE(HasIcon(entry->AssetName)) << entry->AssetName << " has no icon (docs/art.md)";
            EXPECT_TRUE(HasText("Resources", "TITLE_" + entry->AssetName))
                << entry->AssetName << " has no Resources/TITLE_... (content/texts)";
        }
    };
    check(All().Resources);
    check(All().GetAllBuildings());
    check(All().Debris);
    check(All().DecorBridges);
    check(All().Animals);
    check(All().Plants);
    check(All().Trees);
    check(All().Fields);
    check(All().Plots);
    check(All().Decors);
    check(All().DecorRoads);
    for (const Link<Resource>& resource : All().Resources) {
        if (resource->GenerationRewards.empty()) continue;  // no order asks for it
        EXPECT_TRUE(HasText("Resources", "TXT_DESCRIPTION_" + resource->AssetName))
            << resource->AssetName << " has no Resources/TXT_DESCRIPTION_... (content/texts)";
    }
    // Here the design holds the key itself, so nothing is put in front of it.
    for (const Link<Collection>& collection : All().Collections)
        EXPECT_TRUE(HasText("Collections", collection->LocalizationKey)) << collection->LocalizationKey;
    for (const Link<LocalNotification>& notification : All().Notifications) {
        for (const LocalNotificationMessage& message : notification->Messages) {
            EXPECT_TRUE(HasText("Notifications", message.Title)) << message.Title;
            EXPECT_TRUE(HasText("Notifications", message.Body)) << message.Body;
        }
    }
    // The letters come as pointers to their common base, which has all the texts and the image
    // that are checked here.
    for (const InboxInfoBase* letter : data->Model->InboxSettings.All()) {
        for (const std::string& key : {letter->Title, letter->Body, letter->Button})
            EXPECT_TRUE(HasText("UI", key)) << "the inbox has no text for " << key;
        EXPECT_TRUE(HasIcon(letter->PreviewImage)) << "the inbox has no icon " << letter->PreviewImage;
    }
}

// Compares the numbers of each list with the numbers counted from its first allowed value. Prices,
// upgrades and levels begin at 1; states of debris, segments, proposals, leagues and land
// expansions begin at 0.
TEST_F(Design, StepsAndCopiesAreCountedWithoutGaps) {
    // The type of a step is taken from front() within decltype, which is never evaluated, so an
    // empty list of upgrades does no harm. It passes, as both sides are then empty.
    const auto steps = [](const std::string& name, const auto& upgrades) {
        using Step = std::decay_t<decltype(upgrades.front())>;
        // The order within the list counts too: upgrades numbered 2, 1 fail just as 1, 3 do.
        EXPECT_EQ(OrdersOf(upgrades, &Step::Order), CountFrom(1, upgrades.size()))
            << "the upgrades of " << name << " must lead to the states 1, 2...";
    };
    for (const Link<Building>& building : All().GetAllBuildings()) {
        // Other tests read Prices.front() of a building without asking, so an empty list must be
        // reported here.
        EXPECT_FALSE(building->Prices.empty())
            << building->AssetName << " needs Prices, if only for its UnlockLevel";
        EXPECT_EQ(OrdersOf(building->Prices, &BuildingPrice::Number), CountFrom(1, building->Prices.size()))
            << "the Prices of " << building->AssetName;
        for (const BuildingPrice& price : building->Prices) {
            steps(building->AssetName, price.Upgrades);
            EXPECT_TRUE(price.ExplorationPointResource)
                << building->AssetName
                << R"( needs an ExplorationPointResource, if only "0 ExplorationPoints")";
        }
    }
    for (const Link<Decor>& decor : All().Decors) {
        steps(decor->AssetName, decor->Upgrades);
        EXPECT_TRUE(decor->ExplorationPointResource)
            << decor->AssetName << R"( needs an ExplorationPointResource, if only "0 ExplorationPoints")";
    }
    for (const Link<DecorRoad>& road : All().DecorRoads)
        EXPECT_TRUE(road->ExplorationPointResource)
            << road->AssetName << " needs an ExplorationPointResource";
    for (const Link<DecorBridge>& bridge : All().DecorBridges)
        steps(bridge->AssetName, bridge->Upgrades);
    for (const Link<Debris>& debris : All().Debris)
        EXPECT_EQ(OrdersOf(debris->States, &DebrisState::Order), CountFrom(0, debris->States.size()))
            << debris->AssetName;
    for (const Link<RescueWheel>& wheel : All().RescueWheels)
        EXPECT_EQ(OrdersOf(wheel->Segments, &RescueWheelSegment::Order), CountFrom(0, wheel->Segments.size()))
            << wheel->AssetName;
    for (const Link<ResourceTask>& task : All().ResourceTasks)
        EXPECT_EQ(OrdersOf(task->CommonProposals, &ResourceTaskProposal::Order),
                  CountFrom(0, task->CommonProposals.size()))
            << "the ResourceTasks of " << task->Location;
    // Unlike the lists above, this one has a fixed length: exactly the levels 1 to LastLevel.
    // Raising LastLevel asks for more LevelUps here and for more checks in
    // OrdersFindResourcesAtEveryLevel.
    EXPECT_EQ(OrdersOf(All().GeneralSettings.LevelUps, &GameLevelUp::Level), CountFrom(1, LastLevel))
        << "LevelUps";
    EXPECT_EQ(OrdersOf(data->Model->TopScoreSettings.Leagues, &TopScoreLeague::Order),
              CountFrom(0, data->Model->TopScoreSettings.Leagues.size()))
        << "players begin in league 0";
    EXPECT_LE(All().DailyBonuses.size(), 7u) << "the window of the daily gifts has room for 7 days";
    // The bonuses may stand in any order. With 5 of them, each of the days 1 to 5 must occur
    // exactly once, which leaves no room for another day.
    for (int day = 1; day <= int(All().DailyBonuses.size()); ++day)
        EXPECT_EQ(std::ranges::count(All().DailyBonuses, day, [](const auto& bonus) { return bonus->Day; }),
                  1)
            << "the daily bonus of day " << day;
    // The number must equal the position in the list, so the list has to be sorted as well.
    for (int number = 0; number < int(All().LandExpansionSettings.LandExpansions.size()); ++number)
        EXPECT_EQ(All().LandExpansionSettings.LandExpansions[size_t(number)].Number, number)
            << "land expansions count from 0";
}

// With small weights the first outcome comes too often and the last too rarely.
TEST_F(Design, WeightsAreAtLeastAHundred) {
    // Starts at the model itself, behind its link, with an empty place. Places in messages thus
    // look like "/GameObjectsSettings/..." followed by member names and positions. Lists added to
    // the design later are covered without a change here, if they are reached by the walk.
    ForEachList(*typeInfo<Link<DesignModel>>().Element, data->Model.get(), "",
                [](const TypeInfo& type, const void* at, const std::string& place) {
                    // A list with a single entry has nothing to choose from, so its weight doesn't
                    // matter. Lists of anything but records have no members to look at.
                    if (type.Element->Kind != TypeKind::Record || type.List->Size(at) < 2) return;
                    const auto& members = type.Element->Record().Members;
                    // Members are found by their names, so only a member that is called exactly
                    // "Weight" makes a list one of outcomes.
                    const auto weight = std::ranges::find(members, "Weight", &MemberInfo::Name);
                    // With a level beside it, the weight is a chance in percent.
                    if (weight == members.end() || std::ranges::count(members, "Level", &MemberInfo::Name))
                        return;
                    const auto* item = static_cast<const std::byte*>(type.List->Data(at));
                    // The weight is read through its type information, as the record type isn't
                    // known here; LoadInteger takes care of the type in which it is stored.
                    for (size_t i = 0; i < type.List->Size(at); ++i, item += type.Element->Size)
                        EXPECT_GE(LoadInteger(*weight->Type, weight->At(item)), 100) << place << "/" << i;
                });
}

// Each state of the debris must cost something and name one of four kinds of work. Debris without
// states passes here.
TEST_F(Design, DebrisCanBeCleared) {
    for (const Link<Debris>& debris : All().Debris) {
        for (const DebrisState& state : debris->States) {
            EXPECT_GT(state.RemovalResourceAmount, 0) << debris->AssetName << " costs nothing";
            const bool known =
                std::ranges::count(std::array{"Work_Trees", "Work_Stones", "Work_Soft", "Work_Hard"},
                                   state.AnimationName) == 1;
            EXPECT_TRUE(known) << debris->AssetName << ": nobody can " << state.AnimationName;
        }
    }
}

TEST_F(Design, TreesGrow) {
    for (const Link<Tree>& tree : All().Trees) {
        // With -1 as the start, the first stage must have an Index of at least 1. After that each
        // must be 2 or more above the one before: 1, 3, 6 passes, while 0, 2 fails at the 0 and 1,
        // 2 at the 2.
        int last = -1;
        for (const TreeGrowStage& stage : tree->GrowStages) {
            EXPECT_GE(stage.Index, last + 2)
                << "the stages of " << tree->AssetName << " lie too close together";
            last = stage.Index;
        }
        EXPECT_TRUE(tree->Debris) << tree->AssetName << " must leave some Debris";
    }
}

// Looks for the home from the other side: an animal doesn't name its building, but both name the
// same Feed.
TEST_F(Design, AnimalsHaveAHomeAndAPresent) {
    for (const Link<Animal>& animal : All().Animals) {
        EXPECT_TRUE(std::ranges::any_of(All().AnimalBuildings,
                                        [&](const auto& farm) { return farm->Feed == animal->Feed; }))
            << animal->AssetName << ": no AnimalBuilding has its Feed";
        EXPECT_TRUE(animal->Treasure) << animal->AssetName << " must leave a Treasure";
        // EverythingCanBeHadWhenItIsAskedFor reads the first of these prices and needs it to
        // exist.
        EXPECT_FALSE(animal->MarketPrices.empty()) << animal->AssetName;
    }
}

// Nobody gets poorer by making things, loading them onto the airship or keeping animals.
TEST_F(Design, WorkPays) {
    // What the amounts would bring if they were sold one by one. The empty list is worth 0.
    const auto sold = [](const std::vector<ResourceAmount>& amounts) {
        int coins = 0;
        for (const ResourceAmount& each : amounts)
            coins += each.Amount * each.Resource->SellResourceAmount;
        return coins;
    };
    // The coins that an order pays for one piece of the resource. Without a reward in "Soft" it is
    // 0.
    const auto ordered = [](const Resource& resource) {
        for (const ResourceAmount& reward : resource.GenerationRewards)
            if (reward.Resource->AssetName == "Soft") return reward.Amount;
        return 0;
    };
    for (const Link<Resource>& resource : All().Resources) {
        // Only goods that can be sold and are made of something are compared with their parts.
        // Selling for exactly the same is not enough.
        if (resource->SellResource && !resource->CraftResources.empty()) {
            EXPECT_GT(resource->SellResourceAmount, sold(resource->CraftResources))
                << resource->DesignName << " sells for no more than what it is made of";
        }
        // The payment is cut down to whole coins before it is compared. With a Coefficient of 0.5,
        // 3 pieces asked and a reward of 5 each, 7.5 becomes 7: enough if a piece sells for 2,
        // which makes 6, but not if it sells for 3, which makes 9.
        for (const ResourceGenerationAmount& asked : resource->GenerationAmounts)
            EXPECT_GE(int(All().DeliverySettings.Coefficient * float(asked.Amount * ordered(*resource))),
                      asked.Amount * resource->SellResourceAmount)
                << "the airship pays less for " << resource->DesignName << " than it sells for";
    }
    for (const Link<Animal>& animal : All().Animals) {
        // Divides and rounds up, as a feed that is only partly used must still be made in full: a
        // capacity of 10 with 4 HealthPoints per feed gives 9 / 4 + 1 = 3, and a capacity of 8
        // gives 7 / 4 + 1 = 2.
        const int feeders = (animal->ProductCapacity - 1) / animal->Feed->HealthPoints + 1;
        // Each further copy of an animal has to pay for itself at its own price. With a capacity
        // of 10, one product at a time and a reward of 12, orders bring 120; a price of 90 and 3
        // feeds worth 8 each cost 114, which passes. A price of 96 makes 120 and fails.
        for (const MarketPrice& price : animal->MarketPrices)
            EXPECT_GT(animal->ProductCapacity * animal->ProductAmount * ordered(*animal->Product),
                      price.ResourceAmount + feeders * sold(animal->Feed->Resource->CraftResources))
                << "orders for all that a " << animal->DesignName << " gives don't bring back its price";
    }
}

TEST_F(Design, WhatSpeedsThingsUpCanBeFound) {
    // A set, because many entries share a booster and each should be looked for and reported once.
    std::set<std::string> boosters;
    // Entries without a Booster are skipped, since they can't be sped up this way.
    const auto add = [&](const auto& entries) {
        for (const auto& entry : entries)
            if (entry->Booster) boosters.insert(entry->Booster->AssetName);
    };
    add(All().Animals);
    add(All().Plants);
    add(All().Trees);
    add(All().Resources);
    add(All().ExchangeBuildings);
    add(All().TreasureBuildings);
    for (const std::string& booster : boosters) {
        // It is enough that some level of the order board can drop the booster, whatever the
        // chance. If none does, the map must have a source for it.
        const bool isDrawn =
            std::ranges::any_of(All().OrderBoardSettings.GenerationAdditionalDrops, [&](const auto& level) {
                return std::ranges::any_of(level.ResourceDropChances, [&](const ResourceDropChance& chance) {
                    return std::ranges::any_of(chance.Resources, [&](const ResourceAmount& amount) {
                        return amount.Resource->AssetName == booster;
                    });
                });
            });
        EXPECT_TRUE(isDrawn || !SourcesOf(All(), booster).empty())
            << booster << " speeds something up, but no order and nothing on the map gives it";
    }
}

// Tools keep coming when all land is open.
TEST_F(Design, ToolsThatAreLeftOverCanBeSold) {
    EXPECT_GT(All().LandExpansionSettings.Booster->SellResourceAmount, 0);
    for (const LandExpansion& land : All().LandExpansionSettings.LandExpansions)
        for (const ResourceAmount& tool : land.UnlockResources)
            EXPECT_GT(tool.Resource->SellResourceAmount, 0) << tool.Resource->DesignName;
}

// The milestones only announce what opens, while the things themselves say how many points they
// need. The two numbers are kept in different places of the design and must be the same.
TEST_F(Design, TheExplorationTrackNamesTheRightPoints) {
    for (const Link<ExplorationPoints>& milestone : All().ExplorationPoints) {
        // A milestone may leave out any of the kinds, so nothing at all passes. For a building or
        // plot it is enough that one of its prices asks for exactly these points, as further
        // copies may ask for more.
        const auto needs = [&](const auto& thing) {
            return !thing || std::ranges::count(thing->Prices, milestone->Points, [](const auto& price) {
                return price.RequiredExplorationPoints;
            });
        };
        const auto isTold = [](const auto& thing) {
            return !thing || HasText("Resources", "TXT_DESCRIPTION_" + thing->AssetName);
        };
        for (const ExplorationPointUnlock& unlock : milestone->Unlock) {
            // A resource states its points directly and is compared by itself; the others state
            // them in their prices.
            EXPECT_TRUE(
                (!unlock.Resource || unlock.Resource->ExplorationPointsResourceAmount == milestone->Points) &&
                needs(unlock.CraftingBuilding) && needs(unlock.WorkerBuilding) && needs(unlock.Plot))
                << "what is named at " << milestone->Points << " points needs another number of them";
            EXPECT_TRUE(isTold(unlock.Resource) && isTold(unlock.CraftingBuilding) &&
                        isTold(unlock.WorkerBuilding) && isTold(unlock.Plot))
                << "what is named at " << milestone->Points << " points has no Resources/TXT_DESCRIPTION_...";
        }
    }
}

// A queue grows from StartQueueCapacity to MaxQueueCapacity one place at a time, and each place
// has its own price. Starting with 2 and ending with 5 takes 3 prices.
TEST_F(Design, EveryPlaceInAQueueHasAPrice) {
    for (const Link<CraftingBuilding>& building : All().CraftingBuildings)
        EXPECT_EQ(int(building->QueueCellPrices.size()),
                  building->MaxQueueCapacity - building->StartQueueCapacity)
            << "QueueCellPrices of " << building->AssetName;
    // Here the prices carry numbers, too. A camp that starts with 2 places and ends with 5 needs
    // exactly the numbers 3, 4, 5 in this order.
    for (const Link<AdventureCampBuilding>& camp : All().AdventureCampBuildings)
        EXPECT_EQ(OrdersOf(camp->QueueCellPrices, &QueueCellPrice::Number),
                  CountFrom(camp->StartQueueCapacity + 1,
                            size_t(camp->MaxQueueCapacity - camp->StartQueueCapacity)))
            << "QueueCellPrices of " << camp->AssetName << " are numbered by the place that is bought";
}

TEST_F(Design, RuinsBeginBelowTheLastStateOfWhatTheyBecome) {
    for (const Link<EvolutionBuilding>& ruin : All().EvolutionBuildings) {
        const auto building = settings->GetCommonBuildingsSettings(ruin->BuildingAssetName, false);
        // An ASSERT, as the next line reads the building and can't do so if there is none.
        ASSERT_TRUE(building) << ruin->AssetName << " becomes " << ruin->BuildingAssetName
                              << ", which there is not";
        // Upgrades lead to the states 1, 2 and so on, so their count is also the last state. With
        // 3 upgrades a ruin may begin at 0, 1 or 2; at 3 nothing would be left to build.
        EXPECT_LT(ruin->BuildingState, int(building->Prices.front().Upgrades.size())) << ruin->AssetName;
    }
}

// Counts how often each name occurs across all tabs and kinds of things. A name has to be unique
// in the whole market, not only within its kind.
TEST_F(Design, MarketOffersEachThingOnce) {
    const std::vector<MarketTab>& tabs = All().MarketSettings.Tabs;
    EXPECT_EQ(OrdersOf(tabs, &MarketTab::Order), CountFrom(0, 7)) << "the market's window has 7 tabs";
    std::map<std::string, int> offers;
    for (const MarketTab& tab : tabs) {
        const size_t before = offers.size();
        // Takes any number of lists of different types and adds each in turn. A new kind of list
        // in MarketTab has to be named in the call below, or its entries are not counted.
        const auto count = [&](const auto&... lists) {
            const auto add = [&](const auto& list) {
                for (const auto& entry : list)
                    ++offers[entry->AssetName];
            };
            (add(lists), ...);
        };
        count(tab.Fields, tab.Plots, tab.Animals, tab.Decors, tab.DecorRoads, tab.AnimalBuildings,
              tab.CraftingBuildings, tab.ExchangeBuildings, tab.WorkerBuildings, tab.TreasureBuildings,
              tab.PetBuildings, tab.CollectionBuildings, tab.AdventureCampBuildings);
        // Compares addresses to recognise the last tab, which works because tab refers to the
        // entry in tabs itself. New names there make the map grow; a name already offered
        // elsewhere does not, but its count becomes 2 and the loop below reports it.
        EXPECT_TRUE(&tab != &tabs.back() || offers.size() == before)
            << "the last tab is the player's storage";
    }
    for (const auto& [name, count] : offers) {
        // The same name twice within one tab also gives 2 and fails.
        EXPECT_EQ(count, 1) << name << " stands in several tabs";
        EXPECT_TRUE(HasText("InfoTips", "TXT_MARKET_INFO_" + name))
            << name << " has no InfoTips/TXT_MARKET_INFO_... (content/texts)";
    }
}

TEST_F(Design, NeighboursCanComeWithTheirTasks) {
    // Neighbours come from two lists, the ready-made tasks and the tables for drawn ones, and need
    // the same things in both cases.
    const auto comes = [](const std::string& neighbour) {
        EXPECT_TRUE(
            std::filesystem::exists(BUILD_FOLDER "/assets/Prefab/QV_Loc_DailyTask_" + neighbour + ".json"))
            << neighbour << " never comes with a task of the day, for want of a Prefab/QV_Loc_DailyTask_...";
        EXPECT_TRUE(HasText("UI", "TXT_DAILY_TASK_" + neighbour)) << neighbour << " has nothing to say";
    };
    for (const Link<DailyTask>& task : All().DailyTasks) {
        comes(task->Character);
        // A ready-made task is shown as it is, so it may hold 3 parts at most. The tables below
        // are only drawn from, and OrdersFindResourcesAtEveryLevel wants at least 4 there.
        EXPECT_LE(task->SubTasks.size(), 3u) << "the task of " << task->Character;
    }
    for (const Link<DailyTaskGenerationLevel>& table : All().DailyTaskGenerationLevels)
        std::ranges::for_each(table->Characters, comes);
}

// Skins and gift boxes name what they belong to by its AssetName alone, so nothing but this lookup
// tells whether it exists.
TEST_F(Design, SkinsAndGiftsBelongToSomething) {
    for (const Link<BuildingSkin>& skin : All().BuildingSkins) {
        EXPECT_TRUE(settings->GetCommonBuildingsSettings(skin->BuildingAssetName, false))
            << skin->BuildingAssetName;
        EXPECT_TRUE(skin->SkinResource) << "a skin of " << skin->BuildingAssetName << " is opened by nothing";
    }
    for (const Link<GiftBox>& box : All().GiftBoxes) {
        // The type of the box decides where its name is looked up. All types other than Building,
        // Animal and Decor end up among the treasures, so a new type needs its own case here.
        const bool found =
            box->Type == GiftBoxType::Building
                ? bool(settings->GetCommonBuildingsSettings(box->AssetName, false))
            : box->Type == GiftBoxType::Animal ? bool(settings->GetAnimalSettings(box->AssetName))
            : box->Type == GiftBoxType::Decor  ? bool(settings->GetDecorSettings(box->AssetName))
                                               : bool(settings->GetTreasureSettings(box->AssetName));
        EXPECT_TRUE(found) << "a gift box holds " << NameOf(box->Type) << " " << box->AssetName
                           << ", which there is not";
    }
}

TEST_F(Design, NewPlayersHaveWhatTheyNeed) {
    std::map<std::string, int> start;
    // If a resource is listed twice, the last amount counts.
    for (const ResourceAmount& amount : All().GeneralSettings.NewPlayerResources)
        start[amount.Resource->AssetName] = amount.Amount;
    for (const char* name :
         {"Level", "Energy", "EnergyMax", "Soft", "Hard", "Workers", "WorkersTotal", "Resource_Avatar_1"})
        EXPECT_GT(start[name], 0) << "NewPlayerResources must hold " << name;
    // The checks by level begin at 1, as do the LevelUps.
    EXPECT_EQ(start["Level"], 1);
}

// Whatever an order draws, there must be something to ask for.
TEST_F(Design, OrdersFindResourcesAtEveryLevel) {
    // Looks at each range that can be drawn on this level, not only at the likely ones, since even
    // a small weight comes up some day.
    const auto check = [](const char* who, const std::vector<GenerationCohort>& cohorts, int level) {
        const GenerationCohort* cohort = EntryForLevel(cohorts, level);
        // Ends only the lambda, so the other levels and the other askers are still checked.
        ASSERT_TRUE(cohort && !cohort->CohortsWeights.empty()) << who << " has no GenerationCohorts";
        for (const CohortWeight& range : cohort->CohortsWeights) {
            const bool found = std::ranges::any_of(All().Resources, [&](const Link<Resource>& resource) {
                // A resource counts only if it opens within the range, has a reward and has an
                // amount above 0 for this very level. On level 5 with the range 2 to 4, one that
                // opens at 3 will do if its amount for level 5 is positive.
                const auto* amount = EntryForLevel(resource->GenerationAmounts, level);
                return resource->UnlockLevel >= range.MinCohortLevel &&
                       resource->UnlockLevel <= range.MaxCohortLevel &&
                       !resource->GenerationRewards.empty() && amount && amount->Amount > 0;
            });
            EXPECT_TRUE(found) << who << " finds nothing at level " << level
                               << " among what opens at the levels " << range.MinCohortLevel << " to "
                               << range.MaxCohortLevel;
            // The range must end at the player's level or below: 4 to 6 on level 5 could draw
            // goods that open at 6.
            EXPECT_LE(range.MaxCohortLevel, level)
                << who << " asks players of level " << level << " for what they can't have";
        }
    };
    for (int level = 1; level <= LastLevel; ++level) {
        check("the order board", All().OrderBoardSettings.GenerationCohorts, level);
        check("the delivery", All().DeliverySettings.GenerationCohorts, level);
        // Takes the first table as the one for the lowest level, so the tables must begin with it.
        if (level < All().DailyTaskGenerationLevels.front()->Level) continue;  // nobody comes by yet
        // From then on each level up to LastLevel needs a table with exactly its number; a table
        // of a lower level doesn't stand in for it.
        const auto tasks = std::ranges::find_if(All().DailyTaskGenerationLevels,
                                                [&](const auto& table) { return table->Level == level; });
        ASSERT_NE(tasks, All().DailyTaskGenerationLevels.end()) << "no daily tasks for level " << level;
        EXPECT_GE((*tasks)->SubTasks.size(), 4u)
            << "daily tasks of level " << level << " need more SubTasks to draw from";
    }
    EXPECT_GT(All().DeliverySettings.ActiveTime, Duration());
    EXPECT_GT(All().DeliverySettings.ReturnTime, Duration());
}

// A price for orders is useless for goods that no order asks for. Goods that take long must not be asked for
// before the story ends on level 12, as its quests need the workshops.
TEST_F(Design, OrdersAskForAllThatTheyPayFor) {
    const auto& cohorts = All().OrderBoardSettings.GenerationCohorts;
    for (const Link<Resource>& resource : All().Resources) {
        if (resource->GenerationRewards.empty()) continue;
        // Tells whether the cohort has a range that holds the level at which the resource opens.
        // Its weight plays no part.
        const auto isDrawn = [&](const auto& cohort) {
            return std::ranges::any_of(cohort.CohortsWeights, [&](const CohortWeight& range) {
                return resource->UnlockLevel >= range.MinCohortLevel &&
                       resource->UnlockLevel <= range.MaxCohortLevel;
            });
        };
        EXPECT_TRUE(std::ranges::any_of(cohorts, isDrawn))
            << "no order ever asks for " << resource->DesignName;
        // Goods that the cohort of level 12 can draw may take 180 seconds at most to make; one
        // that takes 181 must open outside its ranges.
        if (isDrawn(*EntryForLevel(cohorts, 12))) {
            EXPECT_LE(resource->ProduceTime.TotalSeconds(), 180) << resource->DesignName;
        }
    }
}

TEST_F(Design, OrdersCanBeShown) {
    // A character needs three texts, which end in nothing, "_2" and "_3". The name itself must be
    // a CharacterType, as it is written by hand in the design.
    const auto asks = [](const std::string& character) {
        EXPECT_TRUE(ValueOf<CharacterType>(character)) << character << " is no CharacterType";
        for (const char* line : {"", "_2", "_3"})
            EXPECT_TRUE(HasText("UI", "TXT_ORDER_" + character + line))
                << character << " has too little to say to orders";
    };
    const OrderBoardSettings& board = All().OrderBoardSettings;
    const DeliverySettings& delivery = All().DeliverySettings;
    for (const OrderBoardCell& cell : board.Cells)
        EXPECT_LE(cell.Number, 6) << "the board has room for 6 orders";
    // Characters appear in fixed orders and in the tables from which they are drawn, so both are
    // gone through.
    for (const OrderBoardOrder& order : board.Orders)
        asks(order.Character);
    for (const OrderBoardGenerationCharacter& table : board.GenerationCharacters) {
        for (const OrderBoardGenerationCharacterWeight& character : table.CharacterWeights)
            asks(character.Character);
    }
    // Crates are filled either from fixed packs or by a drawn number of tasks, and the limit of 3
    // holds for both.
    for (const DeliveryPack& pack : delivery.Packs)
        EXPECT_LE(pack.Items.size(), 3u) << "a crate has room for 3 resources: level " << pack.Level;
    for (const GenerationAmountOfTasks& table : delivery.GenerationAmountOfTasks) {
        for (const AmountOfTasksWeight& drawn : table.TasksWeights)
            EXPECT_LE(drawn.AmountOfTasks, 3) << "a crate has room for 3 resources: level " << table.Level;
    }
}

TEST_F(Design, AdventuresAreToldApartByWhatTheyBring) {
    // A missing resource is not energy, so an adventure without one fails. Pets may go without,
    // which is why their check asks for the link first.
    const auto isEnergy = [](const Link<Resource>& resource) {
        return resource && resource->AssetName == "Energy";
    };
    for (const Link<Pet>& pet : All().Pets)
        EXPECT_TRUE(!pet->SpendResource || isEnergy(pet->SpendResource))
            << pet->AssetName << " must cost energy, or nothing";
    for (const Link<AdventureCampBuilding>& camp : All().AdventureCampBuildings) {
        std::set<std::string> found;
        for (const Adventure& adventure : camp->Adventures) {
            const std::string& reward = adventure.RewardResource->AssetName;
            EXPECT_TRUE(isEnergy(adventure.RequiredResource)) << "adventures must cost energy: " << reward;
            // insert tells whether the name was new to this camp. Different camps may offer the
            // same reward, as the set begins empty for each.
            EXPECT_TRUE(found.insert(reward).second) << "two adventures bring " << reward;
            EXPECT_TRUE(HasIcon("Building_AdventureCamp_" + reward))
                << "the adventure that brings " << reward << " has no icon Building_AdventureCamp_" << reward;
        }
    }
}

// Follows every resource back to where it comes from, as a player would, level by level.
TEST_F(Design, EverythingCanBeHadWhenItIsAskedFor) {
    // Stands for "not known to be reachable" and must stay above all real levels, so that any of
    // them counts as an improvement.
    constexpr int Never = 1000;
    // Keyed by address, which works because all links to a resource lead to the same object.
    std::map<const Resource*, int> from;  // the first level at which players can get it
    const auto levelOf = [&](const Link<Resource>& resource) {
        // Uses find rather than brackets, which would add an entry of 0 and make an unreachable
        // resource look like one that everybody has.
        const auto known = from.find(resource.get());
        return known != from.end() ? known->second : Never;
    };
    for (const ResourceAmount& amount : All().GeneralSettings.NewPlayerResources)
        from[amount.Resource.get()] = 1;
    // Points are earned by playing and have no source on the map, so they are put in by hand.
    for (const char* value : {"XP", "ExplorationPoints"})
        from[settings->GetResourcesSettings(value).get()] = 1;

    // The first level at which this one source can give the product, judged by what is known so
    // far. It may return Never now and a real level in a later pass, once the parts are known.
    const auto levelAt = [&](const ResourceSource& source, const std::string& type, const Resource& product) {
        switch (source.From) {
            case ResourceSource::Debris:
                return 1;
            case ResourceSource::Field:
                return settings->GetPlantSettings(source.Plant)->UnlockLevel;
            case ResourceSource::Plot:
                return settings->GetPlantTreeSettings(source.Plant)->UnlockLevel;
            case ResourceSource::Animal: {
                const auto animal = settings->GetAnimalSettings(type);
                // The animal must be on sale and its feed must be at hand, so the later of the two
                // levels counts. The first price is the one for the first copy.
                return std::max(levelOf(animal->Feed->Resource), animal->MarketPrices.front().UnlockLevel);
            }
            case ResourceSource::Treasure:
            case ResourceSource::Leftover:
            case ResourceSource::RescueWheel:
                return Never;  // with some luck, or once: nobody can rely on them
            case ResourceSource::Building:
            // Pets share the way of buildings below, as their type is looked up among the
            // buildings, too.
            case ResourceSource::Pet:
                break;
        }
        // The building must be open and, if it makes the product itself, so must the product. A
        // pet's finds don't wait for the product's UnlockLevel.
        int level = std::max({1, settings->GetCommonBuildingsSettings(type, true)->Prices.front().UnlockLevel,
                              source.From == ResourceSource::Building ? product.UnlockLevel : 1});
        // The latest part decides. A building from level 2, a product from level 3 and a part from
        // level 5 give 5; a part that can't be had yet gives Never.
        for (const ResourceAmount& part : product.CraftResources)
            level = std::max(level, levelOf(part.Resource));
        return level;
    };
    // Goes over all resources until a pass changes nothing, as a product may stand before its
    // parts. Say it opens at 3, its building at 2, and its part grows from level 2 but is listed
    // later: the first pass finds only the part, the second gives the product 3, the third changes
    // nothing. Each change lowers a level, so the loop comes to an end.
    for (bool changed = true; changed;) {
        changed = false;
        for (const Link<Resource>& resource : All().Resources) {
            for (const ResourceSource& source : SourcesOf(All(), resource->AssetName)) {
                for (const std::string& type : source.Types) {
                    const int level = levelAt(source, type, *resource);
                    // Keeps the lowest level of all sources. It also drops Never, so a resource
                    // that can't be had gets no entry in the map.
                    if (level >= levelOf(resource)) continue;
                    from[resource.get()] = level;
                    changed = true;
                }
            }
        }
    }

    for (const Link<Resource>& resource : All().Resources) {
        // Things that no order asks for and that aren't made of anything may be matters of luck,
        // so they are left out.
        if (resource->GenerationRewards.empty() && resource->CraftResources.empty()) continue;
        // Must come before the brackets below, which would add a missing resource with level 0.
        ASSERT_TRUE(from.contains(resource.get()))
            << resource->AssetName << " (" << resource->DesignName << ") can't be had";
        // Being had earlier than it opens is fine; only the other way round would leave players
        // with a thing they are shown but can't get.
        EXPECT_LE(from[resource.get()], resource->UnlockLevel)
            << resource->AssetName << " (" << resource->DesignName << ") opens at level "
            << resource->UnlockLevel << ", but can only be had from level " << from[resource.get()];
    }
    for (const Link<Building>& building : All().GetAllBuildings()) {
        for (const BuildingPrice& price : building->Prices) {
            for (const BuildingUpgrade& upgrade : price.Upgrades) {
                for (const ResourceAmount& part : upgrade.UpgradeResources)
                    EXPECT_TRUE(from.contains(part.Resource.get()) &&
                                from[part.Resource.get()] <= price.UnlockLevel)
                        << building->AssetName << " needs " << part.Resource->DesignName
                        << ", which players don't have at level " << price.UnlockLevel;
            }
        }
    }
    for (const OrderBoardOrder& order : All().OrderBoardSettings.Orders) {
        for (const ResourceAmount& part : order.RequiredResources)
            EXPECT_TRUE(from.contains(part.Resource.get()) && from[part.Resource.get()] <= order.Level)
                << "an order of level " << order.Level << " asks for " << part.Resource->DesignName
                << ", which players don't have then: it never comes";
    }
    for (const Link<Trader>& trader : All().Traders) {
        // Traders have no level here, so it is enough that the resource can be had at some time.
        for (const TraderProposal& proposal : trader->Proposals)
            EXPECT_TRUE(from.contains(proposal.RequiredResource.get()))
                << "the merchant wants " << proposal.RequiredResource->DesignName << ", which nobody has";
    }
    for (const Link<DailyTaskGenerationLevel>& table : All().DailyTaskGenerationLevels) {
        for (const DailySubTask& task : table->SubTasks)
            EXPECT_TRUE(!task.Resource || from[task.Resource.get()] <= table->Level)
                << "the task of the day asks players of level " << table->Level << " for "
                << task.Resource->DesignName;
    }
}

// What players have gathered there is exchanged when a location closes.
TEST(DesignRules, NobodyElsewhereAsksForWhatGoesWithALocation) {
    // Puts a small design together and counts what the rule finds. The text breaks off inside the
    // resource Glass of Location_02, so that uses can add members to it, close it and go on with
    // other entries; the last two braces close the settings and the model.
    const auto faults = [](std::string_view uses) {
        const std::string text = R"({"GameObjectsSettings": {"Resources": [
            {"$id": "1", "AssetName": "Glass", "Location": "Location_02")" +
                                 std::string(uses) + "}}";
        return ResourcesThatOutliveTheirLocation((*ReadJson<Link<DesignModel>>(text))->GameObjectsSettings)
            .size();
    };
    // Refers to Glass by its $id and serves wherever a list of resource amounts is wanted.
    const std::string list = R"([{"Resource": {"$ref": "1"}}])";
    EXPECT_EQ(faults("}]"), 0u);
    // Vase belongs to the same location and goes with it, so it may use Glass. Lamp in the next
    // check names no location, stays behind and makes one fault.
    EXPECT_EQ(
        faults(R"(}, {"AssetName": "Vase", "Location": "Location_02", "CraftResources": )" + list + "}]"),
        0u);
    EXPECT_EQ(faults(R"(}, {"AssetName": "Lamp", "CraftResources": )" + list + "}]"), 1u);
    EXPECT_EQ(faults(R"(, "GenerationRewards": [{}]}])"), 1u) << "anybody may order it";
    // The same trader is harmless in Location_02 and a fault in Location_01. The comparison gives
    // false or true, which equal 0 and 1 as counts.
    for (const std::string location : {"Location_02", "Location_01"}) {
        EXPECT_EQ(faults(R"(}], "Traders": [{"Location": ")" + location +
                         R"(", "Proposals": [{"RequiredResource": {"$ref": "1"}}]}])"),
                  location == "Location_01");
    }
    // A building whose upgrade needs Glass is a fault as well, so uses are also found deep within
    // prices.
    EXPECT_EQ(faults(R"(}], "CraftingBuildings": [{"Prices": [{"Upgrades": [{"UpgradeResources": )" + list +
                     "}]}]}]"),
              1u);
}

TEST_F(Design, EventsAreOn) {
    // Counts the events whose time includes Now. Both none and two at once are wrong, hence the
    // comparison with exactly 1.
    const auto running = [](const auto& schedule) {
        return std::ranges::count_if(schedule,
                                     [](const ScheduleEntity& event) { return event.IsRunning(Now); });
    };
    EXPECT_EQ(running(data->Model->TopScoreSettings.Schedule), 1) << "one regatta a day";
    EXPECT_EQ(running(data->Model->TreasureMapEventSettings.Schedule), 1) << "one wheel a day";
    // Each regatta names its target by id, which must lead to one target and no more, whether the
    // event is running or not.
    for (const TopScoreEventSchedule& event : data->Model->TopScoreSettings.Schedule)
        EXPECT_EQ(
            std::ranges::count(data->Model->TopScoreSettings.Targets, event.TargetId, &TopScoreTarget::Id),
            1);
    // Each day's event has an id of its own, which it keeps when the day has come.
    std::set<Guid> ids;
    for (const ScheduleEntity& event : data->Model->TreasureMapEventSettings.Schedule)
        ids.insert(event.Id);
    // Ids that occur twice melt into one in the set and make it smaller than the schedule.
    EXPECT_EQ(ids.size(), data->Model->TreasureMapEventSettings.Schedule.size());
    // Both texts mean the same day, one written a day ahead and one when it has come. They must be
    // filled in alike, so what FillDates puts there may depend on the day that is meant, but not
    // on when it was asked.
    EXPECT_EQ(server::FillDates(R"(["today+1.00:00:00/wheel"])", Now),
              server::FillDates(R"(["today/wheel"])", Now + Duration::Days(1)));
    for (const PlayerLevel& level : data->Model->TreasureMapEventSettings.Levels)
        EXPECT_EQ(level.Rewards.size(), 4u) << "the ship calls at four chests";
}

TEST_F(Design, OffersCanBeSold) {
    // Stands outside of check so that it is shared by both calls: a key may not occur in the bank
    // and again among the special offers.
    std::set<std::string> keys;
    const auto check = [&](const auto& offers) {
        for (const auto& offer : offers) {
            EXPECT_GT(offer->BasicPrice, 0) << offer->AssetName;
            EXPECT_TRUE(keys.insert(offer->ProductKeyGoogle).second)
                << offer->AssetName << " has the key of another offer";
        }
    };
    check(All().BankHardOffers);
    check(All().SpecialOffers);
    // Goes through the types by number, from 0 to LeaderboardEventEnd. It relies on the values
    // having no gaps, and a type added behind that one needs a new end here.
    for (int type = 0; type <= int(LocalNotificationType::LeaderboardEventEnd); ++type) {
        const auto found = settings->GetLocalNotificationsSettings(LocalNotificationType(type), false);
        EXPECT_FALSE(found.empty()) << NameOf(LocalNotificationType(type));
        for (const Link<LocalNotification>& reminder : found)
            EXPECT_FALSE(reminder->Messages.empty()) << NameOf(reminder->Type);
    }
}

// Bonuses and struck-out amounts are measured by what the dearest offer gives for the same price.
TEST_F(Design, BonusesAreTrue) {
    // The price is given as a pointer to a member, because the two kinds of offers keep it under
    // different names.
    const auto check = [](const auto& offers, auto price) {
        const auto rate = [&](const auto& offer, int amount) { return amount / double((*offer).*price); };
        // The lowest amount per unit of price is the regular one. If 100 cost 5 and 300 cost 10,
        // the rates are 20 and 30, and 20 is regular.
        double regular = std::numeric_limits<double>::max();
        for (const auto& offer : offers)
            regular = std::min(regular, rate(offer, offer->MainResourceAmount));
        for (const auto& offer : offers) {
            const int base = offer->MainResourceBaseAmount;
            // The tolerance applies to the rate, not to the amount. With a regular rate of 20, an
            // offer for 10 may strike out 195 to 205, which leaves room for round numbers.
            EXPECT_NEAR(rate(offer, base), regular, 0.5)
                << offer->AssetName << " doesn't strike out what the same price regularly buys";
            if (offer->BonusType == BankOfferBonusType::Relative) {
                // Whole numbers are divided, so the percentage is cut, not rounded: 300 instead of
                // 200 gives 150 - 100 = 50, and 311 gives 155 - 100 = 55.
                EXPECT_EQ(offer->BonusValue, 100 * offer->MainResourceAmount / base - 100)
                    << offer->AssetName;
            }
        }
    };
    check(All().BankHardOffers, &BankHardOffer::BasicPrice);
    check(All().BankSoftOffers, &BankSoftOffer::PriceResourceAmount);
}

// A pack strikes out what the bank asks for the same things at its lowest prices, in whole dollars; what the
// bank doesn't sell by itself counts for nothing. The bonus is what one gets more for the same money, in
// steps of ten percent.
TEST_F(Design, PacksSaveWhatTheyClaim) {
    // Holds the lowest known price of each thing in "Hard", which is itself the measure. It is
    // filled step by step below, and each step uses what the ones before have put in.
    std::map<std::string, double> gems = {{"Hard", 1}};  // for one of each
    // Things without a price get 0 from the brackets and so add nothing to the sum.
    const auto worth = [&](const std::vector<ResourceAmount>& amounts) {
        double sum = 0;
        for (const ResourceAmount& each : amounts)
            sum += each.Amount * gems[each.Resource->AssetName];
        return sum;
    };
    const auto sells = [&](const Link<Resource>& thing, int amount, double price) {
        // 0 means that no price is known yet, so the first one is taken as it is and later ones
        // only if they are lower. 100 for 50 and then 500 for 200 leave 0.4 after 0.5 if the first
        // number is the amount.
        double& least = gems[thing->AssetName];
        if (least == 0 || price / amount < least) least = price / amount;
    };
    for (const auto* packs : {&All().EnergyShopPacks, &All().TNTShopPacks}) {
        for (const Link<ShopPack>& pack : *packs)
            sells(pack->PackResource, pack->PackResourceAmount, pack->PriceResourceAmount);
    }
    // Comes after the packs, as the extras in an offer are priced by them. Their worth is taken
    // off first, so that only the rest counts as the price of the main resource.
    for (const Link<BankSoftOffer>& offer : All().BankSoftOffers)
        sells(offer->MainResource, offer->MainResourceAmount,
              offer->PriceResourceAmount - worth(offer->SecondaryResources));

    double gem = std::numeric_limits<double>::max();  // in dollars
    // Extras count as if they were gems: an offer for 10 dollars with 70 gems and extras worth 10
    // makes 10 / 80 = 0.125 dollars for a gem. All prices in gems must be known by now.
    for (const Link<BankHardOffer>& offer : All().BankHardOffers)
        gem =
            std::min(gem, offer->BasicPrice / (offer->MainResourceAmount + worth(offer->SecondaryResources)));

    for (const Link<SpecialOffer>& pack : All().SpecialOffers) {
        const double all =
            pack->MainResourceAmount * gems[pack->MainResource->AssetName] + worth(pack->SecondaryResources);
        // Cut down to whole dollars: a pack worth 204 gems at 0.125 dollars makes 25.5 and strikes
        // out 25.
        const double price = std::floor(gem * all);
        EXPECT_EQ(pack->FullPrice, price) << "the bank sells what is in " << pack->AssetName << " for that";
        // Cut down to tens of percent: 25 dollars struck out at a price of 20 make 0.25, ten times
        // that is 2.5, cut to 2, so the pack must claim 20.
        EXPECT_EQ(pack->BonusValue, 10 * int(10 * (price / pack->BasicPrice - 1))) << pack->AssetName;
        // A pack that saves less than ten percent comes out as 0 above and fails here.
        EXPECT_GT(pack->BonusValue, 0) << pack->AssetName << " saves nothing";
    }
}

// Its sectors are all of one size.
TEST_F(Design, TheWinchIsFair) {
    for (const Link<RescueWheel>& wheel : All().RescueWheels) {
        // All are compared with the first segment, which is read only when there is one, as the
        // loop doesn't run for an empty wheel.
        for (const RescueWheelSegment& segment : wheel->Segments)
            EXPECT_EQ(segment.Weight, wheel->Segments.front().Weight) << wheel->AssetName;
    }
}

// The look of a skin is a prefab whose name is made of the building and the skin's number: SkinId
// 5 needs a file that ends in "_State_5.json". Without this check the missing file would not show
// in the design itself.
TEST_F(Design, SkinsHaveLooks) {
    for (const Link<BuildingSkin>& skin : All().BuildingSkins) {
        const std::string look = skin->BuildingAssetName + "_State_" + std::to_string(skin->SkinId);
        EXPECT_TRUE(std::filesystem::exists(BUILD_FOLDER "/assets/Prefab/QV_Loc_" + look + ".json")) << look;
    }
}
