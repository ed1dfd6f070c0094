#include "core/data/StorageManager.h"
#include "core/device/Defines.h"
#include "engine/store/StoreStandIn.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/design/DesignModel.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PayerStatusManager.h"
#include "profile/purchases/PurchaseJournal.h"
#include "server/Configuration.h"
#include "support/FailingDisk.h"
#include "tests/net/ClientTest.h"

namespace game {
namespace {

// Sells gems for real money, to a player who is about to play.
class BuyerTest : public ClientTest {
protected:
    // Has to be spelled as in the design file, for Configure looks it up there; replace throws if
    // it is not found.
    static constexpr std::string_view Product = "tidewick.gems.20";

    BuyerTest() {
        Engine::Store().Describe(Json::Object{{"products", Json::Object{{std::string(Product), "0.99"}}}});
        TakeShippedSettings("marketing");
    }

    void Configure(bool hasGems = true) {
        // Filled in once per process, with the clock of whichever test comes first; later calls
        // start from the same text.
        static const std::string all =
            server::FillDates(ReadFile(BUILD_FOLDER "/design.json").value(), clock->SteadyUtc());
        std::string design = all;
        if (!hasGems) design.replace(design.find(Product), Product.size(), "none");
        managers->DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(design), hasGems ? "all" : "first");
        Settle();
    }
    // What the player has at the start menu.
    int Gems() {
        // A new start has no design yet, so this comes before the login. The login is checked with
        // EXPECT because ASSERT cannot be used in a function that returns a value.
        Configure();
        EXPECT_TRUE(LogIn());
        managers->GameStateManager->SetCurrent(GameState::Startup);
        Settle();
        return Has(GameValue::Hard);
    }
    void Buy() {
        managers->AmbercrestSdkManager->IAPHandler().OnPurchase("BankHard_3", LocationOpenType::HardIcon);
        Settle();
    }
    size_t Unconfirmed() { return static_cast<const StoreStandIn&>(Engine::Store()).Purchases().size(); }
    void Upload() {
        managers->NetManager->Profile().SendFull();
        Settle();
    }
};

// The progress is lost, or another device takes over, before the server has heard of the purchase.
TEST_F(BuyerTest, WhatIsPaidForOutlivesTheProgress) {
    const int before = Gems();
    // Gives the server a profile from before the purchase, so the 20 gems are not in it when the
    // progress is lost.
    Upload();
    Buy();
    ASSERT_EQ(Has(GameValue::Hard), before + 20);
    // Already confirmed, so the store will not offer the purchase again and the device itself has
    // to remember it.
    EXPECT_EQ(Unconfirmed(), 0u);
    for (int i = 0; i < 2; ++i) {
        Reinstall();
        EXPECT_EQ(Gems(), before + 20) << "and not once more at the next loss";
    }
    // Now the server's count includes the 20 gems. Adding them from the device as well would show
    // before + 40.
    Upload();
    Reinstall();
    EXPECT_EQ(Gems(), before + 20) << "the server has it now";
    EXPECT_EQ(managers->PayerStatusManager->Data().PaymentsCount, 1);
}

// Somebody else plays on the device, and then the player comes back. The server may have heard of the
// purchase or not, and so may the store.
TEST_F(BuyerTest, WhatIsPaidForBelongsToItsBuyer) {
    const int before = Gems();
    int gems = before;
    // Ties the account to whoever is logged in, then reinstalls. The token is read at the time of
    // the call, so the client must still be logged in.
    const auto playAs = [&](const std::string& account) {
        Ask({.Url = server->Url() + "api/auth/register/facebook",
             .Method = "POST",
             .Headers = {{"Authorization", "Bearer " + managers->NetManager->SessionToken().ToString()}},
             .Body = account});
        Reinstall();
    };
    const auto account = [&](const char* name) {
        return Json(Json::Object{{"FacebookId", name},
                                 {"FacebookToken", "token"},
                                 {"ResolveProfileId", managers->UserManager->UserId().ToString()}})
            .Write();
    };
    // Written while Ann is the current player, since it takes in her user id; made later, it would
    // name somebody else.
    const std::string ann = account("Ann");
    Upload();
    const std::pair<const char*, server::Fault> uploads[] = {
        {"answer lost", {.Drop = true}}, {"not uploaded", {.Status = 500}}, {"uploaded", {}}};
    for (const auto& [upload, fault] : uploads) {
        for (const bool isConfirmed : {true, false}) {
            SCOPED_TRACE(std::string(upload) + (isConfirmed ? "" : ", not confirmed"));
            {
                // Optional so that only some rounds have the fault, and inside the block so that
                // the disk works again before the reinstall. If this file cannot be written, the
                // purchase stays unconfirmed.
                std::optional<FailingDisk> disk;
                if (!isConfirmed)
                    disk.emplace(folder / "game/Profile/files.copy", 0, FailingDisk::Fails::ForGood);
                Buy();
                EXPECT_EQ(Unconfirmed(), isConfirmed ? 0u : 1u);
                server->GetFaults().Add(
                    {.Path = "profile/client", .Status = fault.Status, .Drop = fault.Drop});
                Upload();
            }
            // Ann's total over all rounds: three uploads times two confirmations make six
            // purchases, 120 gems in the end.
            gems += 20;
            playAs(ann);  // the account is Ann's from here on
            Defines::NEW_USER = true;
            // The next player gets none of Ann's gems, even though her open purchase is settled
            // with the store during this session.
            EXPECT_EQ(Gems(), before);
            EXPECT_EQ(Unconfirmed(), 0u);
            PurchaseJournal& journal = managers->AmbercrestSdkManager->PurchaseJournal();
            for (int i = 0; i < 50; ++i) {  // the next player buys as much as the device remembers
                // A new id each time makes 50 separate purchases, all marked as uploaded. They
                // must not push out Ann's, which the server may not have.
                journal.Add(Guid::New().ToString(), "BankHard_3");
                journal.OnUploaded(journal.Data());
            }
            Upload();
            playAs(ann);
            EXPECT_EQ(Gems(), gems);
            Upload();
        }
    }
}

// Either folder may have no room, and the server may get the goods or not.
TEST_F(BuyerTest, WhatIsBoughtOnAFullDiskIsGivenOnce) {
    int gems = Gems();
    for (const char* full : {"game/Profile", "game/Library"}) {
        for (const bool isUploaded : {false, true}) {
            SCOPED_TRACE(std::string(full) + (isUploaded ? ", uploaded" : ""));
            // Saved while there is still room, so that the purchase is the only thing missing from
            // the disk.
            managers->StorageManager->SaveToDisk();
            {
                const FailingDisk disk(folder / full, 0, FailingDisk::Fails::ForGood,
                                       FailingDisk::Operations::Filling);
                Buy();
                EXPECT_EQ(Has(GameValue::Hard), gems + 20);
                // The player has the gems at once, but the store is not told until they are saved,
                // so it can offer the purchase again.
                EXPECT_EQ(Unconfirmed(), 1u);
                if (isUploaded) Upload();
                // Closed while the disk is still full; otherwise the last save could succeed and
                // hide the loss.
                Context::Dispose();
            }
            gems += 20;
            // The first start has to recover the purchase, or recognise it if the server has it.
            // The second shows that it is not given again.
            for (int i = 0; i < 2; ++i) {
                Reopen();
                EXPECT_EQ(Gems(), gems);
                EXPECT_EQ(Unconfirmed(), 0u);
            }
        }
    }
}

TEST_F(BuyerTest, ANewConfigurationBringsNewProducts) {
    // The product is missing at first. Gems() then configures the full design, and the purchase
    // works only if the new product is taken up without a restart.
    Configure(false);
    const int before = Gems();
    Buy();
    EXPECT_EQ(Has(GameValue::Hard), before + 20);
}

}  // namespace
}  // namespace game
