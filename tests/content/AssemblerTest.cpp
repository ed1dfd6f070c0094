/*
 * Feeds small JSON sources to the Assembler and checks the configuration it writes, the problems
 * it lists, and the steps that lack a picture. Assemble is the path for the first two tests: it
 * adds one source, writes the document, and reads that back as a DesignModel with the problems
 * beside it. The last test adds two sources and compares the resulting model with the assets of
 * the build.
 */
#include <gtest/gtest.h>

#include "content/designer/Assembler.h"
#include "content/designer/Steps.h"
#include "core/records/Json.h"
#include "net/design/DesignModel.h"

using namespace game;

namespace {

struct Assembled {
    Link<DesignModel> Model;
    std::vector<std::string> Problems;
};

Assembled Assemble(std::string_view source) {
    Assembler assembler;
    assembler.Add("test.json", Json::Parse(source));
    const std::string document = assembler.Write();
    // An empty document stands for no model, so Model is null then and only Problems can be used.
    // The problems are fetched after Write, so those found while writing are among them.
    return {document.empty() ? Link<DesignModel>() : *ReadJson<Link<DesignModel>>(document),
            assembler.Problems()};
}

}  // namespace

TEST(Assembler, WritesOutWhatDesignersLeaveOut) {
    // The entry "*" holds defaults for its section: Planks names no Category and gets 3. "Like"
    // copies another entry, so Rope takes over the CraftResources of Planks but keeps its own
    // ProduceTime. The "//" member is a remark and must not be reported.
    const Assembled result = Assemble(R"({
      "//": "for readers",
      "Resources": {
        "*": {"Category": 3, "SellResource": "2 Soft"},
        "Planks": {"CraftResources": "2 Soft, 1 Planks", "ProduceTime": "1m 30s", "GenerationAmounts": {"1-3": 5, "4": 6}},
        "Soft": {"Category": 1},
        "Rope": {"Like": "Planks", "ProduceTime": "2s"}
      },
      "Decors": {"Bench": {"Upgrades": [{"KeyType": "Build"}, {}]}},
      "Debris": {"Stone": {"States": [{"RemovalRequirement": "3 Soft", "ResourceDrop": {"1 Soft, 2 Rope": 300, "1 Rope": 100}}]}},
      "DeliverySettings": {"GenerationCohorts": [{"Level": "2-3", "CohortsWeights": {"1-4": 100}}]},
      "MarketSettings": {"Tabs": [{"Decors": "Bench"}, {}]}
    })");
    ASSERT_EQ(result.Problems, std::vector<std::string>());
    const GameObjectsSettings& settings = result.Model->GameObjectsSettings;
    // Entries keep the order of the source, and "*" takes no place among them.
    const Link<Resource> planks = settings.Resources[0], soft = settings.Resources[1],
                         rope = settings.Resources[2];
    EXPECT_EQ(planks->AssetName, "Planks");
    EXPECT_EQ(planks->Category, 3);
    // "2 Soft" is split into a link and an amount. Soft stands after Planks in the source, so
    // names may refer to later entries.
    EXPECT_EQ(planks->SellResource, soft);
    EXPECT_EQ(planks->SellResourceAmount, 2);
    // Planks even names itself, and the link leads back to the same resource. Order counts from 0
    // in this list.
    EXPECT_EQ(planks->CraftResources[1].Resource, planks);
    EXPECT_EQ(planks->CraftResources[1].Order, 1);
    EXPECT_EQ(planks->ProduceTime, Duration::Seconds(90));
    // The range "1-3" is written out as levels 1, 2 and 3 with 5 each, and "4" follows with 6.
    // That makes four entries, and index 2 is level 3.
    ASSERT_EQ(planks->GenerationAmounts.size(), 4u);
    EXPECT_EQ(planks->GenerationAmounts[2].Level, 3);
    EXPECT_EQ(planks->GenerationAmounts[2].Amount, 5);
    EXPECT_EQ(rope->CraftResources.size(), 2u);
    EXPECT_EQ(rope->ProduceTime, Duration::Seconds(2));
    // The id is derived from the section and the name, so it stays the same as long as neither of
    // them changes.
    EXPECT_EQ(rope->Id, Guid::FromName("Resources/Rope"));

    const Link<Decor> bench = settings.Decors[0];
    // Upgrades are numbered from 1, so index 1 has Order 2, while the tabs below are numbered from
    // 0. An upgrade that names no KeyType becomes a Repair.
    EXPECT_EQ(bench->Upgrades[1].Order, 2);
    EXPECT_EQ(bench->Upgrades[0].KeyType, BuildingKeyType::Build);
    EXPECT_EQ(bench->Upgrades[1].KeyType, BuildingKeyType::Repair);
    EXPECT_EQ(settings.MarketSettings.Tabs[0].Decors[0], bench);
    EXPECT_EQ(settings.MarketSettings.Tabs[1].Order, 1);

    const DebrisState& state = settings.Debris[0]->States[0];
    EXPECT_EQ(state.RemovalResourceAmount, 3);
    EXPECT_EQ(state.ResourceDrop[0].Weight, 300);
    // The key "1 Soft, 2 Rope" turns into a list of resources, and its value 300 into the weight
    // of that drop.
    EXPECT_EQ(state.ResourceDrop[0].Resources[1].Amount, 2);
    // Level "2-3" gives two cohorts, so index 1 is level 3. Of the inner range "1-4" the upper end
    // is checked.
    const GenerationCohort& cohort = settings.DeliverySettings.GenerationCohorts[1];
    EXPECT_EQ(cohort.Level, 3);
    EXPECT_EQ(cohort.CohortsWeights[0].MaxCohortLevel, 4);
}

TEST(Assembler, SaysWhatIsWrongAndWhere) {
    // A message names the file, then the path down to the faulty member, then the reason. For a
    // member that doesn't exist the path ends at the object that holds it.
    const struct {
        const char* Source;
        const char* Problem;
    } cases[] = {
        {R"({"Animals": {"Animal_1": {"Feed": "Feed_9"}}})",
         R"(test.json: Animals/Animal_1/Feed: there is no Feed called "Feed_9")"},
        {R"({"Animals": {"Animal_1": {"Fed": "Feed_9"}}})",
         R"(test.json: Animals/Animal_1: Animal has no member "Fed")"},
        {R"({"Animal": {}})", "test.json: Animal: the configuration has no such section"},
        {R"({"Animals": {"A": {"ProduceTime": "soon"}}})",
         R"(test.json: Animals/A/ProduceTime: "soon" is no duration like "90s", "5m", "1h 30m" or "2d")"},
        {R"({"Pets": {"A": {"BonusAction": "Sleep"}}})",
         R"(test.json: Pets/A/BonusAction: "Sleep" isn't one of ResourceDrop, RemoveDebris)"},
        {R"({"Animals": {"A": {"Movable": "yes"}}})",
         "test.json: Animals/A/Movable: this must be true or false"},
        {R"({"Animals": {"A": {"ProductStack": 1.5}}})",
         "test.json: Animals/A/ProductStack: this must be a whole number"},
        {R"({"Animals": {"A": {}, "A": {}}})", "test.json: Animals/A: another Animal has this name already"},
        {R"({"Animals": {"A": {"Like": "B"}}})",
         R"(test.json: Animals/A: Like names "B", which isn't in this list)"},
        {R"({"Resources": {"Soft": {}}, "Animals": {"A": {"Booster": "2 Soft"}}})",
         "test.json: Animals/A/Booster: this must be the name of a resource, without an amount"},
    };
    // The whole list is compared, so a single fault must not cause a second message. That is why
    // the last source defines Soft: the amount is then all that is wrong.
    for (const auto& [source, problem] : cases)
        EXPECT_EQ(Assemble(source).Problems, std::vector<std::string>{problem}) << source;
}

// Against the pictures that there are: three of a workshop and a cottage, two of a bridge and the vault.
TEST(Assembler, FindsStepsWithoutAPicture) {
    // An empty problem means that each step has its picture. In the second case two prices reach
    // step 3, yet it is reported once. Steps are counted by the upgrades unless an Order is given,
    // by Index for trees, and for roads by AmountOfStates, where 2 means steps 0 and 1.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {R"({"CraftingBuildings": {"Building_Craft_1": {"Prices": [{"Upgrades": [{}, {}]}]}}})", ""},
        {R"({"CraftingBuildings": {"Building_Craft_1": {"Prices": [
            {"Upgrades": [{}, {}]}, {"Upgrades": [{}, {}, {}]}, {"Upgrades": [{}, {}, {}]}]}}})",
         "Building_Craft_1: step 3 has no picture World/Building_Craft_1_State_3"},
        {R"({"Decors": {"Decor_11": {"Upgrades": [{}, {"Order": 5}]}}})",
         "Decor_11: step 5 has no picture World/Decor_11_State_5"},
        {R"({"Decors": {"Undrawn": {"Upgrades": [{}]}}})",
         "Undrawn: step 1 has no picture World/Undrawn_State_1"},
        {R"({"DecorBridges": {"DecorBridge_2001": {"Upgrades": [{}, {}]}}})",
         "DecorBridge_2001: step 2 has no picture World/DecorBridge_2001_State_2"},
        {R"({"Treasures": {"Treasure_Super_3001": {"Upgrades": [{}, {}]}}})",
         "Treasure_Super_3001: step 2 has no picture World/Treasure_Super_3001_State_2"},
        {R"({"Trees": {"PlantTree_1": {"GrowStages": [{"Index": 4}]}}})",
         "PlantTree_1: step 4 has no picture World/PlantTree_1_State_4"},
        {R"({"DecorRoads": {"DecorRoad_1": {"AmountOfStates": 2}}})",
         "DecorRoad_1: step 1 has no picture World/DecorRoad_1_State_1"},
        {R"({"EvolutionBuildings": {"Building_EvolutionCraft_1": {"Prices": [{"Upgrades": [{}]}]}}})", ""},
        {R"({"EvolutionBuildings": {"Building_EvolutionCraft_1": {"Prices": [{"Upgrades": [{}, {}]}]}}})",
         "Building_EvolutionCraft_1: step 2 is never reached: a ruin becomes another building with step 1"},
    };
    for (const auto& [source, problem] : cases) {
        Assembler assembler;
        assembler.Add("things.json", Json::Parse(source));
        // With a second file in play, the expected prefix "things.json: " shows that a problem is
        // traced to the file its building came from.
        assembler.Add("other.json", Json::Parse(R"({"Decors": {"Decor_8": {}}})"));
        const Link<DesignModel> model = ReadJson<Link<DesignModel>>(assembler.Write()).value();
        EXPECT_EQ(StepsWithoutPicture(model->GameObjectsSettings, assembler, BUILD_FOLDER "/assets"),
                  problem.empty() ? std::vector<std::string>()
                                  : std::vector{"things.json: " + std::string(problem)})
            << source;
    }
}
