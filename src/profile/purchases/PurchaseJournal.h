#pragma once

#include <string>
#include <vector>

#include "core/data/BaseDataHandler.h"

namespace game {

struct PurchaseJournalData {
    std::vector<std::string> Transactions;  // the newest comes last

    static constexpr auto members() { return fields<&PurchaseJournalData::Transactions>; }
};

// Remembers which purchases the player has been given. It is saved together with the goods, so that a
// purchase that the store delivers again is neither lost nor given twice.
class PurchaseJournal : public BaseDataHandler<PurchaseJournalData> {
public:
    bool Contains(const std::string& transaction) const;
    void Add(const std::string& transaction);

protected:
    std::string FILE_NAME() const override { return "Purchases"; }
};

}  // namespace game
