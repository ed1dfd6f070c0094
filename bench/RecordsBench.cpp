/*
 * Times the reading and writing of JSON for two kinds of data: a catalogue whose entries link to
 * one another, and a location that is a table of plain objects. The record types describe their
 * own fields, and WriteJson and ReadJson are called with them directly. Each benchmark makes its
 * input before the loop, so only the conversion is measured.
 */
#include <benchmark/benchmark.h>

#include "core/records/Define.h"
#include "core/records/Json.h"

using namespace game;

namespace {

// A catalogue like the game's configuration: entries that name one another as prices and rewards.
struct BenchResource;

// Refers to the resource through a link, which is why a forward declaration of BenchResource is
// enough here although the two types name each other.
struct BenchAmount {
    game::Guid Id;
    int Order = 0;
    Link<BenchResource> Resource;
    int Amount = 0;

    static constexpr auto members() {
        using A = BenchAmount;
        // Pairs of a member pointer and its name in the text. A field that is left out here isn't
        // described to the reader and writer.
        return describe(&A::Id, "Id", &A::Order, "Order", &A::Resource, "Resource", &A::Amount, "Amount");
    }
};

struct BenchResource {
    game::Guid Id;
    std::string DesignName = "!!! NONAME";
    std::string AssetName = "!!! NONAME";
    int UnlockLevel = 0;
    game::Duration ProduceTime;
    double ExchangeValue = 0;
    Link<BenchResource> PriceResource;
    int PriceResourceAmount = 0;
    // Filled with the odd amounts of each resource, while the rewards get the even ones.
    std::vector<Link<BenchAmount>> CraftResources;
    std::vector<Link<BenchAmount>> GenerationRewards;

    static constexpr auto members() {
        using R = BenchResource;
        return describe(&R::Id, "Id", &R::DesignName, "DesignName", &R::AssetName, "AssetName",
                        &R::UnlockLevel, "UnlockLevel", &R::ProduceTime, "ProduceTime", &R::ExchangeValue,
                        "ExchangeValue", &R::PriceResource, "PriceResource", &R::PriceResourceAmount,
                        "PriceResourceAmount", &R::CraftResources, "CraftResources", &R::GenerationRewards,
                        "GenerationRewards");
    }
};

struct BenchCatalogue {
    std::vector<Link<BenchResource>> Resources;
    static constexpr auto members() { return describe(&BenchCatalogue::Resources, "Resources"); }
};

// A location's save.
struct BenchObject {
    std::string Type;
    int StateId = 0;
    Vec3 Position;
    bool Flip = false;
    // Set for only some of the objects, so both the present and the absent case are measured.
    std::optional<Table<std::string, std::string>> Data;

    static constexpr auto members() {
        using O = BenchObject;
        return describe(&O::Type, "Type", &O::StateId, "StateId", &O::Position, "Position", &O::Flip, "Flip",
                        &O::Data, "Data");
    }
};

struct BenchLocation {
    Table<game::Guid, BenchObject> MapObjects;
    static constexpr auto members() { return describe(&BenchLocation::MapObjects, "MapObjects"); }
};

// Names the two root types that the benchmarks below read and write.
const Records<Link<BenchCatalogue>, BenchLocation> records;

Link<BenchCatalogue> MakeCatalogue() {
    return MakeLinked<BenchCatalogue>([](BenchCatalogue& catalogue, LinkedDocument& document) {
        // Plain pointers to what the document has made, kept so that later entries can link to
        // earlier ones by index.
        std::vector<BenchResource*> resources;
        for (int i = 0; i < 3500; ++i) {
            BenchResource* resource = resources.emplace_back(document.Make<BenchResource>());
            resource->Id = game::Guid::New();
            resource->DesignName = "A resource that is crafted " + std::to_string(i);
            resource->AssetName = "Resource_" + std::to_string(i);
            resource->UnlockLevel = i % 50;
            resource->ProduceTime = game::Duration::Minutes(i % 90);
            resource->ExchangeValue = i * 0.25;
            // For the first resource this is a link to itself.
            resource->PriceResource = Link<BenchResource>(resources.front(), &document);
            resource->PriceResourceAmount = 1 + i % 9;
            // Twelve amounts for each resource, six to each list, which makes 42,000 amounts in
            // all.
            for (int k = 0; k < 12; ++k) {
                auto* amount = document.Make<BenchAmount>();
                amount->Id = game::Guid::New();
                amount->Order = k;
                // As k is at most 11, the index never exceeds i, and resource i is already in the
                // list. With i = 1200 and k = 6 it's 600, so the links spread over everything made
                // so far.
                amount->Resource = Link<BenchResource>(resources[size_t(i * k / 12)], &document);
                amount->Amount = 1 + k;
                (k % 2 ? resource->CraftResources : resource->GenerationRewards)
                    .emplace_back(amount, &document);
            }
            catalogue.Resources.emplace_back(resource, &document);
        }
    });
}

BenchLocation MakeLocation() {
    BenchLocation location;
    for (int i = 0; i < 2000; ++i) {
        // Object 125 becomes "Debris_5" in state 2 at (5, 2), not flipped: 60 objects fill a row
        // before the next one begins.
        BenchObject object{
            "Debris_" + std::to_string(i % 40), i % 3, {float(i % 60), float(i / 60)}, i % 2 == 0, {}};
        // The value is itself JSON in a string, so its quotes have to be escaped when written and
        // restored when read. 667 of the 2000 objects have one.
        if (i % 3 == 0)
            object.Data.emplace().Set("Data", R"({"$id":"1","StartTime":"2024-01-01T10:00:00Z"})");
        location.MapObjects.Set(game::Guid::New(), std::move(object));
    }
    return location;
}

void ReadConfiguration(benchmark::State& state) {
    const std::string text = WriteJson(MakeCatalogue());
    for (auto _ : state)
        benchmark::DoNotOptimize(ReadJson<Link<BenchCatalogue>>(text));
    // The size is widened before it's multiplied by the iterations, so the product is computed in
    // 64 bits.
    state.SetBytesProcessed(int64_t(text.size()) * state.iterations());
    state.counters["bytes"] = double(text.size());
}
BENCHMARK(ReadConfiguration)->Unit(benchmark::kMillisecond);

void WriteConfiguration(benchmark::State& state) {
    // Made once and only read in the loop, so every iteration writes the same text.
    const Link<BenchCatalogue> catalogue = MakeCatalogue();
    for (auto _ : state)
        benchmark::DoNotOptimize(WriteJson(catalogue));
}
BENCHMARK(WriteConfiguration)->Unit(benchmark::kMillisecond);

void WriteLocation(benchmark::State& state) {
    const BenchLocation location = MakeLocation();
    for (auto _ : state)
        benchmark::DoNotOptimize(WriteJson(location));
}
BENCHMARK(WriteLocation)->Unit(benchmark::kMillisecond);

void ReadLocation(benchmark::State& state) {
    // The temporary location is gone after this line, and the loop parses the text alone.
    const std::string text = WriteJson(MakeLocation());
    for (auto _ : state)
        benchmark::DoNotOptimize(ReadJson<BenchLocation>(text));
}
BENCHMARK(ReadLocation)->Unit(benchmark::kMillisecond);

}  // namespace
