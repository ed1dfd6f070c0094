/*
 * Walks the design settings to tell where a resource can come from, and which resources break the
 * rules about that. SourcesOf prepares a candidate for each kind of source, fills in the asset
 * names that match, and returns the candidates that have some. ResourcesWithoutSource calls it for
 * the resources it checks and keeps those with an empty answer. ResourcesThatOutliveTheirLocation
 * looks the other way, at what a resource is used for. All three only read the settings and
 * compare resources by asset name.
 */
#include "net/design/ResourceSources.h"

#include <algorithm>

#include "net/design/GameObjectsSettings.h"

namespace game {

std::vector<ResourceSource> SourcesOf(const GameObjectsSettings& settings, std::string_view resource) {
    // A link may be unset, so it is tested before it is followed.
    const auto isIt = [&](const Link<Resource>& link) { return link && link->AssetName == resource; };
    const auto isIn = [&](const std::vector<ResourceAmount>& amounts) {
        return std::ranges::any_of(amounts, isIt, &ResourceAmount::Resource);
    };
    // Takes any states that have a ResourceDrop. The chance itself isn't looked at, so a rare drop
    // counts as much as a sure one.
    const auto drops = [&](const auto& states) {
        return std::ranges::any_of(states, [&](const auto& state) {
            return std::ranges::any_of(state.ResourceDrop, isIn, &ResourceDropChance::Resources);
        });
    };
    const auto makes = [&](const auto& entry) { return isIt(entry.Product); };
    // Adds the entries for which `gives` is true.
    const auto add = [](ResourceSource& source, const auto& entries, auto gives) {
        // The links in these lists have to be set, as they are followed without a test.
        for (const auto& entry : entries)
            if (gives(*entry)) source.Types.push_back(entry->AssetName);
    };
    // Adds the fields or plots that the resource grows on. `plants` is their list of what can grow there.
    const auto addGrounds = [&](ResourceSource& source, const auto& grounds, auto plants) {
        add(source, grounds, [&](const auto& ground) {
            const auto& all = ground.*plants;
            const auto plant = std::ranges::find_if(all, [&](const auto& each) { return makes(*each); });
            if (plant == all.end()) return false;
            // Written for each ground that matches, so with several of them Types names them all,
            // but Plant is the one from the last.
            source.Plant = (*plant)->AssetName;
            return true;
        });
    };

    // Debris has two candidates, because a guaranteed drop belongs at the front of the result and
    // a mere chance at the end.
    ResourceSource debris{ResourceSource::Debris}, maybeDebris{ResourceSource::Debris};
    add(debris, settings.Debris, [&](const Debris& entry) {
        // The highest Order decides, not the place in the list: with Orders 2, 0, 1 it is the
        // first state. Without states this is end(), which must not be followed.
        const auto last = std::ranges::max_element(entry.States, {}, &DebrisState::Order);
        return last != entry.States.end() && isIt(last->GuaranteedDrop);
    });
    add(maybeDebris, settings.Debris, [&](const Debris& entry) { return drops(entry.States); });
    ResourceSource animals{ResourceSource::Animal}, leftovers{ResourceSource::Leftover},
        leaving{ResourceSource::Animal};
    add(animals, settings.Animals, makes);
    // An animal whose treasure drops the resource counts twice: the treasure as a leftover, and
    // the animal as the way to get that treasure.
    for (const Link<Animal>& animal : settings.Animals) {
        if (!animal->Treasure || !drops(animal->Treasure->States)) continue;
        leftovers.Types.push_back(animal->Treasure->AssetName);
        leaving.Types.push_back(animal->AssetName);
    }
    ResourceSource buildings{ResourceSource::Building};
    // A crafting building is matched by the resources it has animations for, not by recipes.
    add(buildings, settings.CraftingBuildings, [&](const CraftingBuilding& entry) {
        return std::ranges::any_of(entry.CraftResourceAnimations, isIt,
                                   &CraftBuildingResourceAnimation::Resource);
    });
    add(buildings, settings.ExchangeBuildings,
        [&](const ExchangeBuilding& entry) { return isIt(entry.ResourceDrop); });
    add(buildings, settings.TreasureBuildings, makes);
    ResourceSource fields{ResourceSource::Field}, plots{ResourceSource::Plot};
    // The pointer to a member tells addGrounds which list to search, since fields keep Plants and
    // plots keep Trees.
    addGrounds(fields, settings.Fields, &Field::Plants);
    addGrounds(plots, settings.Plots, &Plot::Trees);
    ResourceSource wheels{ResourceSource::RescueWheel};
    add(wheels, settings.RescueWheels, [&](const RescueWheel& entry) { return isIn(entry.Rewards); });
    ResourceSource treasures{ResourceSource::Treasure};
    add(treasures, settings.Treasures, [&](const Treasure& entry) { return drops(entry.States); });
    ResourceSource camps{ResourceSource::Pet};
    add(camps, settings.AdventureCampBuildings, [&](const AdventureCampBuilding& entry) {
        return std::ranges::any_of(entry.Adventures, isIt, &Adventure::RewardResource);
    });

    // This order is the one callers get, whatever the order of filling above. Leftovers stand
    // before the animals that have yet to leave one.
    std::vector<ResourceSource> sources{debris,    animals, buildings, fields, plots,      wheels,
                                        leftovers, leaving, treasures, camps,  maybeDebris};
    // Keeps the order of the rest, and makes an empty result mean that there is no source at all.
    std::erase_if(sources, [](const ResourceSource& source) { return source.Types.empty(); });
    return sources;
}

std::vector<std::string> ResourcesWithoutSource(const GameObjectsSettings& settings) {
    // Materials, crops, goods, and extras like tools and tokens. Only the last may be had for gems alone.
    constexpr int First = 1, Extras = 4;
    std::vector<std::string> found;
    for (const Link<Resource>& resource : settings.Resources) {
        // Both ends are included: categories 1 to 4 are checked, 0 and 5 are not.
        if (resource->Category < First || resource->Category > Extras) continue;
        // In category 4 a price is enough, but a resource of category 3 needs a source even if it
        // has one.
        if (resource->Category == Extras && resource->PriceResource) continue;
        if (SourcesOf(settings, resource->AssetName).empty()) found.push_back(resource->AssetName);
    }
    return found;
}

std::vector<std::string> ResourcesThatOutliveTheirLocation(const GameObjectsSettings& settings) {
    std::vector<std::string> found;
    for (const Link<Resource>& resource : settings.Resources) {
        // Without a location there is none whose closing could take the resource away.
        if (resource->Location.empty()) continue;
        const auto isIt = [&](const Link<Resource>& link) {
            return link && link->AssetName == resource->AssetName;
        };
        const auto isIn = [&](const std::vector<ResourceAmount>& amounts) {
            return std::ranges::any_of(amounts, isIt, &ResourceAmount::Resource);
        };
        // A product of the same location doesn't count. One with an empty location does, as it
        // differs from that of the resource.
        const auto isMadeInto = [&](const Link<Resource>& product) {
            return product->Location != resource->Location && isIn(product->CraftResources);
        };
        // Buildings count wherever they stand; no location is compared here.
        const auto isBuiltInto = [&](const Link<Building>& building) {
            return std::ranges::any_of(building->Prices, [&](const BuildingPrice& price) {
                return std::ranges::any_of(price.Upgrades, isIn, &BuildingUpgrade::UpgradeResources);
            });
        };
        const auto isTraded = [&](const Link<Trader>& trader) {
            return trader->Location != resource->Location &&
                   std::ranges::any_of(trader->Proposals, isIt, &TraderProposal::RequiredResource);
        };
        // One use is enough, so each resource is added at most once, and the short test comes
        // before the searches.
        if (!resource->GenerationRewards.empty() || std::ranges::any_of(settings.Resources, isMadeInto) ||
            std::ranges::any_of(settings.GetAllBuildings(), isBuiltInto) ||
            std::ranges::any_of(settings.Traders, isTraded))
            found.push_back(resource->AssetName);
    }
    return found;
}

}  // namespace game
