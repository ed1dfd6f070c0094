#pragma once

#include <string>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

struct GivenPurchase {
    std::string Transaction;
    std::string Product;  // the offer's asset name
    Guid Player;          // several may use the device, one after the other
    bool IsUploaded = false;

    static constexpr auto members() {
        return fields<&GivenPurchase::Transaction, &GivenPurchase::Product, &GivenPurchase::Player,
                      &GivenPurchase::IsUploaded>;
    }
};

struct UnsentPurchasesData {
    std::vector<GivenPurchase> Purchases;  // uploaded ones come first, and the newest of each kind last

    static constexpr auto members() { return fields<&UnsentPurchasesData::Purchases>; }
};

// What was bought on this device last, and whether the server knows of it. It does not belong to the
// progress, and stays when that is given up.
class UnsentPurchases : public BaseDataHandler<UnsentPurchasesData> {
protected:
    std::string FILE_NAME() const override { return "UnsentPurchases"; }
    std::string FOLDER_NAME() const override { return "Library"; }
};

// Remembers which purchases the player has been given. It is saved and uploaded together with the goods, so
// that a purchase that the store delivers again is neither lost nor given twice.
//
// Beside the progress, the device remembers who has bought what. A progress from the server may lack what
// wasn't uploaded, and the store may deliver to the next player what it hasn't seen confirmed.
class PurchaseJournal : public ProfileOwner<BaseDataHandler, &ClientProfile::PurchaseJournalData> {
public:
    explicit PurchaseJournal(UnsentPurchases& unsent) : _unsent(unsent) {}

    // Whether the purchase was given, be it to another player on this device.
    bool Contains(const std::string& transaction) const;
    // Does nothing for what is there already.
    void Add(const std::string& transaction, const std::string& product);

    // Purchases that were given on this device, and are missing in this player's progress.
    std::vector<GivenPurchase> Lost() const;
    // The server has the progress with these purchases.
    void OnUploaded(const PurchaseJournalData& journal);

protected:
    std::string FILE_NAME() const override { return "Purchases"; }

private:
    UnsentPurchases& _unsent;
};

}  // namespace game
