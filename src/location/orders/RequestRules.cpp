/*
 * Draws what to ask of the player and what to pay for it, by weights from the configuration.
 * DrawRequest picks a range of unlock levels, gathers the resources in it that the supplies can
 * cover, shuffles them and takes some from the front, charging each to a copy of the supplies.
 * AddRewards turns a requested amount into its pay, while DrawRewardTier draws a reward that
 * doesn't depend on the request. Nothing is saved here, and the caller's supplies are left
 * unchanged.
 */
#include "location/orders/RequestRules.h"

#include "core/utils/Randomizer.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

// Resources that open within these levels, and that the supplies allow.
std::vector<ResourceAmountModel> Candidates(int minLevel, int maxLevel, const Supplies& supplies, int times) {
    const int level = supplies.GameValuesManager().Level().Value();
    std::vector<ResourceAmountModel> candidates;
    // Levels the player hasn't reached are cut off: a range of 5 to 12 is searched from 5 to 8 at
    // level 8, and a range that starts at 9 gives nothing.
    for (int unlock = minLevel; unlock <= std::min(maxLevel, level); ++unlock) {
        for (const Link<Resource>& resource :
             supplies.DesignModelManager().GameObjectsSettings.GetResourceByUnlockLevel(unlock)) {
            // A resource without rewards per unit would add nothing to the pay, so it isn't asked
            // for.
            if (resource->GenerationRewards.empty()) continue;
            const ResourceGenerationAmount* amount = EntryForLevel(resource->GenerationAmounts, level);
            if (!amount || amount->Amount <= 0) continue;
            const ResourceAmountModel request{.Resource = GameValueOf(resource->AssetName),
                                              .Amount = amount->Amount};
            if (std::ranges::count(candidates, request.Resource, &ResourceAmountModel::Resource)) continue;
            // Each candidate is tried on a fresh copy, so they don't compete with each other yet.
            // With an amount of 4 and 3 times, 12 must be available, but the request still says 4.
            Supplies left = supplies;
            if (left.Take(request.Resource, request.Amount * times)) candidates.push_back(request);
        }
    }
    return candidates;
}

}  // namespace

std::vector<ResourceAmountModel> DrawRequest(const std::vector<GenerationAmountOfTasks>& amounts,
                                             const std::vector<GenerationCohort>& cohorts,
                                             const Supplies& supplies, int times) {
    const int level = supplies.GameValuesManager().Level().Value();
    std::vector<ResourceAmountModel> candidates;
    // A range of levels that has no candidates isn't drawn again. If no range has any, all levels count.
    const GenerationCohort* cohort = EntryForLevel(cohorts, level);
    // A copy, because ranges that turn out empty are struck from it.
    std::vector<CohortWeight> choices = cohort ? cohort->CohortsWeights : std::vector<CohortWeight>();
    while (candidates.empty() && !choices.empty()) {
        const CohortWeight* choice = Randomizer::GetWeightedElement(choices, &CohortWeight::Weight);
        // When the weights yield no choice, the first range is taken, so each pass still removes
        // one and the loop ends.
        if (!choice) choice = &choices.front();
        candidates = Candidates(choice->MinCohortLevel, choice->MaxCohortLevel, supplies, times);
        // The choice points into this list, so its index is worked out from the address, and it
        // must not be used after the erase.
        choices.erase(choices.begin() + (choice - choices.data()));
    }
    if (candidates.empty()) candidates = Candidates(0, level, supplies, times);
    // Candidates come sorted by unlock level, and the request is filled from the front. Without
    // shuffling, the earliest resources would always win.
    Randomizer::Randomize(candidates);

    const GenerationAmountOfTasks* entry = EntryForLevel(amounts, level);
    const auto drawAmount = [&] {
        const auto* drawn =
            entry ? Randomizer::GetWeightedElement(entry->TasksWeights, &AmountOfTasksWeight::Weight)
                  : nullptr;
        return drawn ? drawn->AmountOfTasks : 0;
    };
    // Each candidate can be had alone, but together they may need the same supplies.
    std::vector<ResourceAmountModel> request;
    Supplies left = supplies;
    for (int index = 0; index < drawAmount(); ++index) {
        if (size_t(index) >= candidates.size()) continue;
        const ResourceAmountModel& candidate = candidates[size_t(index)];
        // Tried on a copy that replaces the remainder only on success. If two candidates need 6
        // each of the same 10, the second is passed over, and a later one that needs 4 still fits.
        Supplies rest = left;
        if (!rest.Take(candidate.Resource, candidate.Amount * times)) continue;
        left = rest;
        request.push_back(candidate);
    }
    return request;
}

void AddRewards(std::vector<ResourceAmountModel>& rewards, const ResourceAmountModel& required,
                float coefficient, const DesignModelManager& design) {
    const Link<Resource> settings =
        design.GameObjectsSettings.GetResourcesSettings(NameOf(required.Resource), true);
    // A resource without settings adds no reward.
    if (!settings) return;
    std::vector<ResourceAmount> perUnit = settings->GenerationRewards;
    std::ranges::stable_sort(perUnit, {}, &ResourceAmount::Order);
    for (const ResourceAmount& reward : perUnit) {
        // The fraction is cut off for each reward separately: 3 per unit for 5 units at a
        // coefficient of 0.5 makes 7.5, which pays 7.
        Combine(rewards, {.Order = int(rewards.size()),
                          .Resource = DesignModelExtension::ToGameValue(reward.Resource),
                          .Amount = int(coefficient * float(reward.Amount * required.Amount))});
    }
}

std::vector<ResourceAmountModel> DrawRewardTier(const std::vector<DeliveryGenerationRewardTier>& tiers) {
    if (tiers.empty()) return {};
    const auto* tier = Randomizer::GetWeightedElement(tiers, &DeliveryGenerationRewardTier::Weight);
    std::vector<ResourceAmountModel> rewards;
    // The first tier stands in when the weights yield none. Each reward in the tier then draws its
    // own amount, and one without a drawn amount stays in the list with 0.
    for (const DeliveryGenerationReward& reward : (tier ? *tier : tiers.front()).Rewards) {
        const auto* amount = Randomizer::GetWeightedElement(reward.AmountWeights,
                                                            &DeliveryGenerationRewardAmountWeight::Weight);
        rewards.push_back({.Order = int(rewards.size()),
                           .Resource = DesignModelExtension::ToGameValue(reward.Resource),
                           .Amount = amount ? amount->Amount : 0});
    }
    return rewards;
}

}  // namespace game
