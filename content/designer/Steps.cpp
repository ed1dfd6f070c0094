/*
 * Compares the steps in the settings with the states that the prefabs name, and reports steps that
 * have no picture. StepsWithoutPicture sends written upgrades straight to one check, and makes up
 * steps for things that have just a number of states. The Assembler must have taken in the files
 * beforehand, since the messages get their file names from it. HasStage asks about a single stage
 * and is less strict.
 */
#include "content/designer/Steps.h"

#include <algorithm>
#include <set>

#include "content/designer/Assembler.h"
#include "engine/base/Files.h"
#include "net/design/GameObjectsSettings.h"

namespace game {
namespace {

// For the type "Mill" this reads Prefab/QV_Loc_Mill.json. A file that can't be read counts as
// having no looks. One component that lists the state is enough.
bool HasLook(const std::filesystem::path& content, const std::string& type, const std::string& look) {
    const Json thing =
        Json::Parse(ReadFile((content / "Prefab" / ("QV_Loc_" + type + ".json")).string()).value_or("{}"));
    return std::ranges::any_of(thing.Members(), [&](const Json::Member& component) {
        return std::ranges::count(component.second["_statesName"].Items(), look, &Json::AsString) > 0;
    });
}

}  // namespace

// Stage 3 is there if the prefab has "State_3" or "State_2_3". Stage 0 needs no look.
bool HasStage(const std::filesystem::path& content, const std::string& type, int stage) {
    const std::string name = std::to_string(stage);
    return stage == 0 || HasLook(content, type, "State_" + name) ||
           HasLook(content, type, "State_" + std::to_string(stage - 1) + "_" + name);
}

std::vector<std::string> StepsWithoutPicture(const GameObjectsSettings& settings, const Assembler& assembler,
                                             const std::filesystem::path& content) {
    std::set<std::string> problems;  // each once, though every copy of a building has its own steps
    const auto check = [&](const std::string& type, const auto& steps) {
        // Ruins are known by their AssetName being among the EvolutionBuildings. Their pictures
        // aren't looked for; just the number of the step is checked.
        const bool isRuin = std::ranges::any_of(settings.EvolutionBuildings,
                                                [&](const auto& ruin) { return ruin->AssetName == type; });
        for (const auto& step : steps) {
            const std::string number = std::to_string(step.Order);
            const std::string place = assembler.FileOf(type) + ": " + type + ": step " + number;
            if (isRuin) {
                if (step.Order != 1)
                    problems.insert(place + " is never reached: a ruin becomes another building with step 1");
            } else if (!HasLook(content, type, "State_" + number)) {
                problems.insert(place + " has no picture World/" + type + "_State_" + number);
            }
        }
    };
    for (const Link<Building>& building : settings.GetAllBuildings())
        for (const BuildingPrice& price : building->Prices)
            check(building->AssetName, price.Upgrades);
    for (const Link<Decor>& decor : settings.Decors)
        check(decor->AssetName, decor->Upgrades);
    for (const Link<DecorBridge>& bridge : settings.DecorBridges)
        check(bridge->AssetName, bridge->Upgrades);
    for (const Link<Treasure>& treasure : settings.Treasures)
        check(treasure->AssetName, treasure->Upgrades);

    // Makes steps 1 to last, so that these things pass through the same check. With a last of 0 or
    // less there are none.
    const auto checkStates = [&](const std::string& type, int last) {
        std::vector<Upgrade> states;
        for (int state = 1; state <= last; ++state)
            states.emplace_back().Order = state;
        check(type, states);
    };
    // States are counted from 0 and the first isn't checked: 4 states give steps 1 to 3.
    for (const Link<DecorRoad>& road : settings.DecorRoads)
        checkStates(road->AssetName, road->AmountOfStates - 1);
    // The size becomes an int before 1 is taken off, so an empty list gives -1 and no steps, not a
    // huge unsigned number.
    for (const Link<Debris>& debris : settings.Debris)
        checkStates(debris->AssetName, int(debris->States.size()) - 1);
    // Stages overlap, as a stage with Index 3 also checks 1 and 2; the set drops the repeated
    // messages.
    for (const Link<Tree>& tree : settings.Trees)
        for (const TreeGrowStage& stage : tree->GrowStages)
            checkStates(tree->AssetName, stage.Index);
    // The set sorts by text, so step 10 comes before step 2.
    return {problems.begin(), problems.end()};
}

}  // namespace game
