/*
 * Checks which location follows or contains another, and when an old one closes. The first test
 * uses only static rules and needs no game. The others boot a game, enter locations, move the
 * clock forward and collect the closings that the handler announces. PrepareLoad then has to lead
 * the player out of a location that can no longer be loaded.
 */
#include "location/player/LocationManagementHandler.h"

#include "core/clock/DateHelper.h"
#include "location/LocationFixture.h"
#include "net/NetManager.h"

namespace game {
namespace {

using enum LocationType;
using Status = LocationManagementStatus;
using Rules = LocationManagementHandler;

TEST(LocationRules, KnowWhichLocationBelongsToWhich) {
    // Each row holds the type, whether it is a sub-location, its parent, the one before it, and
    // whether that one closes when this is entered. Location_02 has a previous location but a
    // false at the end, as home stays open.
    for (const auto& [type, isSub, parent, previous, closes] :
         {std::tuple{Location_01, false, Location_None, Location_None, false},
          {Location_02, false, Location_None, Location_01, false},
          {Location_03, false, Location_None, Location_02, true},
          {Location_11, false, Location_None, Location_10, true},
          {Location_06_1, true, Location_06, Location_None, false},
          {Location_10_2, true, Location_10, Location_None, false},
          {SubLoction_LowerBorder, false, Location_None, Location_None, false},
          {Event_Location_LowerBorder, false, Location_None, Location_None, false},
          {Location_None, false, Location_None, Location_None, false}}) {
        SCOPED_TRACE(NameOf(type));
        EXPECT_EQ(Rules::IsSubLocation(type), isSub);
        EXPECT_EQ(Rules::GetParentSubLocation(type), parent);
        // Left unset on purpose: the function has to write it in every case, also when it returns
        // false. Location_02 gets Location_01 and a false, and Location_None stays Location_None.
        LocationType found;
        EXPECT_EQ(Rules::TryGetPreviousLocation(type, found), closes);
        EXPECT_EQ(found, previous);
    }
    EXPECT_EQ(Rules::GetSubLocationsByParent(Location_09),
              (std::vector{Location_09_1, Location_09_2, Location_09_3, Location_09_4}));
    EXPECT_TRUE(Rules::GetSubLocationsByParent(Location_03).empty());
    EXPECT_TRUE(Rules::GetSubLocationsByParent(Location_None).empty());
}

class LocationManagement : public testing::Test, public Tracked {
protected:
    // The members are initialised before this body runs, so the game is booted and management is
    // valid here.
    LocationManagement() { management->OnLocationClosed().Add(on<&LocationManagement::OnClosed>(this)); }
    void OnClosed(LocationType type) { closed.push_back(type); }
    void Open(LocationType type) {
        management->UnlockLocation(type);
        EXPECT_TRUE(management->OpenLocation(type));
    }
    // Adds two seconds to the given time. The small steps after the large one leave the handler
    // further frames in which to notice the deadline and announce it.
    void Pass(Duration time) {
        game.Step(time);
        game.Step(Duration::Seconds(1));
        game.Step(Duration::Seconds(1));
    }

    BootedGame game{BootedGame::OwnFolder(), ""};
    // The game must be declared above this member, as the initialiser boots it. The clock of the
    // server is set too, since closing depends on the time.
    LocationManagementHandler* management = [this] {
        game.Boot();
        Context::Managers()->NetManager->Time().Parse(game.Clock->SteadyUtc());  // as after a login
        return &Context::Managers()->LocationManager->Management();
    }();
    std::vector<LocationType> closed;
};

TEST_F(LocationManagement, ClosesALocationTwoDaysAfterTheNextOneWasEntered) {
    EXPECT_EQ(management->CurrentLocationType(), Location_01);
    EXPECT_EQ(management->GetActiveLocations(), std::vector{Location_01});
    EXPECT_EQ(management->GetTimeLeftForCloseLocation(Location_01), 0);
    EXPECT_FALSE(management->OpenLocation(Location_02)) << "it is locked";
    EXPECT_EQ(management->CurrentLocationType(), Location_01);

    Open(Location_02);
    EXPECT_EQ(management->GetStatus(Location_01), Status::Opened) << "home never closes";
    // Entering Location_03 starts the countdown of Location_02. Unlocking it alone is not what
    // counts.
    Open(Location_03);
    EXPECT_EQ(management->LastOpenedLocationId(), 3);
    EXPECT_TRUE(management->IsProcessOfClosing(Location_02));
    EXPECT_EQ(management->GetTimeLeftForCloseLocation(Location_02), 2 * 24 * 3600);
    EXPECT_TRUE(management->OpenLocation(Location_02)) << "it can be visited until then";
    EXPECT_TRUE(management->IsProcessOfClosing(Location_02));

    // With the extra two seconds of Pass, this ends 8 seconds before the deadline. The next call
    // adds 9 + 2 = 11 seconds and ends 3 seconds after it.
    Pass(Duration::Days(2) - Duration::Seconds(10));
    EXPECT_TRUE(closed.empty());
    Pass(Duration::Seconds(9));
    EXPECT_EQ(closed, std::vector{Location_02});
    EXPECT_EQ(management->LastClosedLocationType(), Location_02);
    // A closed location stays in this list until its rewards are reported as received, so they
    // can't get lost when the game ends in between.
    EXPECT_EQ(management->GetLocationsWithNotReceivedRewards(), std::vector{Location_02});
    management->RewardsForCloseLocationReceived(Location_02);
    EXPECT_TRUE(management->GetLocationsWithNotReceivedRewards().empty());

    management->PrepareLoad();
    EXPECT_EQ(management->CurrentLocationType(), Location_01) << "nobody loads into a closed location";
    // Closing is final: unlocking the location once more must not bring it back.
    management->UnlockLocation(Location_02);
    EXPECT_TRUE(management->IsClosed(Location_02));
}

TEST_F(LocationManagement, TakesSubLocationsWithTheirParent) {
    Open(Location_06);
    // The sub-location opens without being unlocked first, as it goes with its parent.
    EXPECT_TRUE(management->OpenLocation(Location_06_1));
    EXPECT_EQ(management->TryGetSubLocation(Location_06), Location_06_1);
    Open(Location_07);
    Pass(Duration::Days(3));
    EXPECT_EQ(closed, std::vector{Location_06});
    // The closing is announced for the parent alone, and the sub-location keeps its status.
    // Whoever asks only for the status would take it for playable, so PrepareLoad has to look at
    // the parent too.
    EXPECT_EQ(management->GetStatus(Location_06_1), Status::Opened);
    // The parent's content is removed, and that of the location inside it as well.
    EXPECT_TRUE(management->OpenLocation(Location_06_1));
    management->PrepareLoad();
    EXPECT_EQ(management->CurrentLocationType(), Location_01);
}

}  // namespace
}  // namespace game
