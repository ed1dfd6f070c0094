/*
 * Records given purchases twice, in the player's progress and in a list on the device. Add writes
 * both, OnUploaded marks what the server has, and Lost compares the two to find what this player's
 * progress lacks.
 */
#include "profile/purchases/PurchaseJournal.h"

#include <algorithm>
#include <iterator>

#include "core/records/Define.h"
#include "engine/base/Contains.h"
#include "profile/UserManager.h"

namespace game {
namespace {

const Records<UnsentPurchasesData> records;

// The store forgets a purchase as soon as it is confirmed, so only the latest can come again.
constexpr size_t MaxPurchases = 50;

template <class T>
void Remember(std::vector<T>& purchases, T purchase) {
    // Drops the front entry, so the order of the list decides what is forgotten.
    if (purchases.size() >= MaxPurchases) purchases.erase(purchases.begin());
    purchases.push_back(std::move(purchase));
}

}  // namespace

bool PurchaseJournal::Contains(const std::string& transaction) const {
    // This player's own entry on the device doesn't count as given. If the progress lacks it, the
    // purchase has to be given again.
    const auto isOthers = [&](const GivenPurchase& purchase) {
        return purchase.Transaction == transaction && purchase.Player != UserManager().UserId();
    };
    return engine::Contains(Data().Transactions, transaction) ||
           std::ranges::any_of(_unsent.Data().Purchases, isOthers);
}

void PurchaseJournal::Add(const std::string& transaction, const std::string& product) {
    std::vector<GivenPurchase>& unsent = _unsent.Data().Purchases;
    if (!engine::Contains(unsent, transaction, &GivenPurchase::Transaction)) {
        Remember(unsent, {transaction, product, UserManager().UserId()});
        _unsent.DataUpdated();
    }
    // False for a purchase just added above, since that entry is this player's own. One recorded
    // for another player stays out of this progress.
    if (!Contains(transaction)) {
        Remember(Data().Transactions, transaction);
        DataUpdated(true);
    }
}

std::vector<GivenPurchase> PurchaseJournal::Lost() const {
    std::vector<GivenPurchase> lost;
    std::ranges::copy_if(_unsent.Data().Purchases, std::back_inserter(lost),
                         [this](const GivenPurchase& purchase) {
                             // Contains is true for other players' purchases, so only this
                             // player's are returned.
                             return !purchase.IsUploaded && !Contains(purchase.Transaction);
                         });
    return lost;
}

void PurchaseJournal::OnUploaded(const PurchaseJournalData& journal) {
    for (GivenPurchase& purchase : _unsent.Data().Purchases) {
        if (purchase.IsUploaded || purchase.Player != UserManager().UserId()) continue;
        purchase.IsUploaded = engine::Contains(journal.Transactions, purchase.Transaction);
        if (purchase.IsUploaded) _unsent.DataUpdated(true);
    }
    // The first purchase makes room for a new one. That must not be one that the server still lacks.
    std::ranges::stable_partition(_unsent.Data().Purchases, &GivenPurchase::IsUploaded);
}

}  // namespace game
