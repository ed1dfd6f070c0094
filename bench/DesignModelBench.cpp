/*
 * Times two operations on one large design model made in memory: parsing it from JSON text and
 * finding a debris entry by its name. Both benchmarks build the model before their loop, so making
 * thousands of linked entries isn't part of the result.
 */
#include <benchmark/benchmark.h>

#include "core/records/Json.h"
#include "net/design/GameObjectsDesignModelSettings.h"

using namespace game;

namespace {

// Five megabytes of the real configuration's entries, which name one another as prices and rewards.
Link<DesignModel> MakeModel() {
    return MakeLinked<DesignModel>([](DesignModel& model, LinkedDocument& document) {
        auto& resources = model.GameObjectsSettings.Resources;
        const auto amount = [&](size_t index, int count) {
            ResourceAmount result;
            result.Id = Guid::New();
            // The index wraps round the resources made so far, so there must be at least one. For
            // resource 5 and k = 3 it's 15 % 6 = 3.
            result.Resource = resources[index % resources.size()];
            result.Amount = count;
            return result;
        };
        for (int i = 0; i < 600; ++i) {
            auto* resource = document.Make<Resource>();
            // Added before its amounts are made, as they pick from this list and may pick the
            // resource itself.
            resources.emplace_back(resource, &document);
            resource->Id = Guid::New();
            resource->AssetName = "Resource_" + std::to_string(i);
            resource->ProduceTime = Duration::Minutes(i % 90);
            // The first resource has itself as its price, so the links contain a cycle.
            resource->PriceResource = resources.front();
            resource->PriceResourceAmount = 3;
            for (int k = 0; k < 8; ++k) {
                resource->CraftResources.push_back(amount(size_t(i * k), k + 1));
                resource->GenerationAmounts.emplace_back().Level = k;
            }
        }
        for (int i = 0; i < 1500; ++i) {
            auto* debris = document.Make<Debris>();
            model.GameObjectsSettings.Debris.emplace_back(debris, &document);
            debris->Id = Guid::New();
            debris->AssetName = "Debris_" + std::to_string(i);
            for (int k = 0; k < 3; ++k) {
                DebrisState& state = debris->States.emplace_back();
                state.Id = Guid::New();
                // Needs the loop above to have made at least four resources.
                state.RemovalRequirement = resources[3];
                state.RemovalResourceAmount = 5;
                state.AnimationName = "Work_Stones";
                for (int drop = 0; drop < 5; ++drop)
                    state.ResourceDrop.emplace_back().Resources.push_back(amount(size_t(i + drop), drop + 1));
            }
        }
    });
}

void ReadDesignModel(benchmark::State& state) {
    const std::string text = WriteJson(MakeModel());
    for (auto _ : state)
        benchmark::DoNotOptimize(ReadJson<Link<DesignModel>>(text));
    state.counters["bytes"] = double(text.size());
}
BENCHMARK(ReadDesignModel)->Unit(benchmark::kMillisecond);

void FindDebris(benchmark::State& state) {
    DesignModelData data{.Model = MakeModel()};
    const GameObjectsDesignModelSettings settings(data);
    int i = 0;
    // Goes through 1, 2 and so on to 1499, then 0, so each name asked for exists. Building the
    // name is part of the measured time.
    for (auto _ : state)
        benchmark::DoNotOptimize(settings.GetDebrisSettings("Debris_" + std::to_string(++i % 1500)));
}
BENCHMARK(FindDebris);

}  // namespace
