/*
 * Rewrites a configuration at random, as if somebody else had balanced the game. DesignOtherwise
 * parses the text, notes how coins and gems are referred to and draws for each decision whether it
 * applies. Decide then carries a chosen decision to every object in the tree, where it looks for
 * the members it knows and leaves other entries alone. Decisions work on the same tree one after
 * another, so later ones see what earlier ones have changed.
 */
#include "play/OtherDesign.h"

#include "engine/base/Json.h"

namespace game {
namespace {

using engine::Json;

struct Currencies {
    Json Coins, Gems;  // as others refer to them
};

// What another designer may have decided. A decision is applied to every entry of the configuration.
struct Decision {
    const char* Name;
    void (*Make)(Json& entry, const Currencies& currencies);
};

// Only replaces a member that is there, so entries of other kinds don't gain settings that they
// never had.
void Change(Json& entry, const char* member, const Json& value) {
    if (entry.Find(member)) entry[member] = value;
}

constexpr Decision Decisions[] = {
    {"more is made at a time",
     [](Json& entry, const Currencies&) {
         Change(entry, "ProductAmount", 3);
         Change(entry, "ProductDropAmount", 5);
     }},
    {"more can wait to be taken", [](Json& entry, const Currencies&) { Change(entry, "ProductStack", 5); }},
    {"less is made in a lifetime",
     [](Json& entry, const Currencies&) { Change(entry, "ProductCapacity", 2); }},
    {"gems and coins are exchanged",
     [](Json& entry, const Currencies& currencies) {
         for (const char* member : {"PriceResource", "FastBuyResource"}) {
             const Json* price = entry.Find(member);
             if (!price) continue;
             // The two cases exclude each other, so a price that has just been exchanged isn't
             // turned back.
             if (*price == currencies.Coins) {
                 entry[member] = currencies.Gems;
             } else if (*price == currencies.Gems) {
                 entry[member] = currencies.Coins;
             }
         }
     }},
    {"things cost half",
     [](Json& entry, const Currencies&) {
         // Whole numbers round down, so 5 becomes 2 and a price of 1 becomes 0.
         if (const Json* price = entry.Find("PriceResourceAmount"))
             entry["PriceResourceAmount"] = price->AsInt() / 2;
     }},
    {"nothing can be sped up",
     [](Json& entry, const Currencies&) {
         // A booster that is written out here has to stay, as other entries refer to it. That of new land
         // speeds nothing up.
         const Json* booster = entry.Find("Booster");
         if (booster && booster->Find("$ref") && !entry.Find("LandExpansions")) entry.Remove("Booster");
     }},
    {"others can be stored",
     [](Json& entry, const Currencies&) {
         if (entry.Find("Movable")) entry["Storage"] = !entry["Storage"].AsBool();
     }},
    {"queues have all their places",
     [](Json& entry, const Currencies&) {
         // A queue starts with its highest capacity, so no place is left to be unlocked.
         if (const Json* most = entry.Find("MaxQueueCapacity")) entry["StartQueueCapacity"] = *most;
     }},
    {"work takes no time",
     [](Json& entry, const Currencies&) {
         for (const char* member : {"ProduceTime", "GrowTime", "Timer"})
             Change(entry, member, "00:00:00");
     }},
    {"trees bear once",
     [](Json& entry, const Currencies&) {
         if (entry.Find("GrowStages")) entry["GrowStages"].Items().resize(1);
     }},
    {"events and offers are short",
     [](Json& entry, const Currencies&) {
         if (entry.Find("ReturnTime")) return;  // the airship, which takes time to load
         for (const char* member : {"Duration", "ActiveTime", "ActivePeriod"})
             Change(entry, member, "00:02:00");
     }},
};

// Changes an object before it goes on to its members, so the walk already covers what the decision
// has put in and no longer meets what it has removed. Plain values are left to the object that
// holds them.
void Decide(Json& part, const Decision& decision, const Currencies& currencies) {
    if (part.IsArray()) {
        for (Json& item : part.Items())
            Decide(item, decision, currencies);
    } else if (part.IsObject()) {
        decision.Make(part, currencies);
        for (auto& [name, member] : part.Members())
            Decide(member, decision, currencies);
    }
}

}  // namespace

std::string DesignOtherwise(std::string_view configuration, engine::Random& random,
                            const std::function<void(const std::string&)>& tell) {
    Json design = Json::Parse(configuration);
    Currencies currencies;
    for (const Json& resource : design["GameObjectsSettings"]["Resources"].Items()) {
        // Built in the same form as the price members, an object with nothing but a $ref, so that
        // the two can be compared directly.
        const Json reference(Json::Object{{"$ref", resource["$id"]}});
        if (resource["AssetName"].AsString() == "Soft") currencies.Coins = reference;
        if (resource["AssetName"].AsString() == "Hard") currencies.Gems = reference;
    }
    for (const Decision& decision : Decisions) {
        // Each decision is drawn on its own, so several may come together or none at all. The same
        // state of the generator leads to the same design.
        if (random.Int(0, 3) != 0) continue;
        tell(decision.Name);
        Decide(design, decision, currencies);
    }
    return design.Write();
}

}  // namespace game
