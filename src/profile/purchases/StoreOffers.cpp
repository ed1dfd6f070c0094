/*
 * Gathers the bank's gem offers and the special offers into one list of the same form, so that
 * callers can look up a product without knowing its kind.
 */
#include "profile/purchases/StoreOffers.h"

#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"

namespace game {
namespace {

template <class Offer>
void Add(std::vector<StoreOffer>& all, const std::vector<Link<Offer>>& offers) {
    // Order numbers are compared only within one kind, so both kinds may use the same numbers.
    for (const Link<Offer>& offer : SortedByOrder(offers)) {
        // The main resource is always the first reward, and the secondary ones follow it.
        std::vector rewards{DesignModelExtension::ToModel(offer->MainResource, offer->MainResourceAmount)};
        for (const ResourceAmountModel& reward : DesignModelExtension::ToModel(offer->SecondaryResources))
            rewards.push_back(reward);
        all.push_back({offer->AssetName, offer->ProductKeyApple, offer->ProductKeyGoogle, offer->BasicPrice,
                       std::move(rewards)});
    }
}

}  // namespace

std::vector<StoreOffer> StoreOffers(const DesignModelManager& design) {
    std::vector<StoreOffer> offers;
    Add(offers, design.GameObjectsSettings.Settings()->BankHardOffers);
    Add(offers, design.GameObjectsSettings.Settings()->SpecialOffers);
    return offers;
}

}  // namespace game
