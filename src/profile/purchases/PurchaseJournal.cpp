#include "profile/purchases/PurchaseJournal.h"

#include <algorithm>

#include "core/records/Define.h"

namespace game {

static const Records<PurchaseJournalData> records;

// The store forgets a purchase as soon as it is confirmed, so only the latest can come again.
constexpr size_t MaxTransactions = 50;

bool PurchaseJournal::Contains(const std::string& transaction) const {
    return std::ranges::find(Data().Transactions, transaction) != Data().Transactions.end();
}

void PurchaseJournal::Add(const std::string& transaction) {
    std::vector<std::string>& transactions = Data().Transactions;
    if (transactions.size() >= MaxTransactions) transactions.erase(transactions.begin());
    transactions.push_back(transaction);
    DataUpdated(true);
}

}  // namespace game
