/*
 * Checks how dates saved under a wrong clock are moved to the right time. ExpectAllCorrected fills
 * a whole record with samples, corrects it and compares the dates in its JSON before and after, so
 * no member has to be named. The other tests check single dates and a date inside a text.
 */
#include <gtest/gtest.h>

#include "core/clock/TimeCorrection.h"
#include "core/records/Json.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "net/records/ClientProfile.h"
#include "net/records/InboxRecords.h"
#include "net/records/LocationHoldings.h"
#include "profile/PlayerData.h"
#include "tests/net/SampleRecords.h"

namespace game {
namespace {

// Right is computed from Wrong and has to be defined after it.
const DateTime Wrong = DateTime::FromUnix(1'700'000'000);  // of the samples, and some seconds later
const DateTime Right = Wrong - Duration::Days(365);

std::vector<DateTime> DatesIn(const std::string& text) {
    std::vector<DateTime> dates;
    // The search stops at closing quotes too, so the text between two strings is tried as well.
    // That does no harm, as it doesn't parse as a date.
    for (size_t at = text.find('"'); at != std::string::npos; at = text.find('"', at + 1)) {
        const std::string value = text.substr(at + 1, text.find('"', at + 1) - at - 1);
        // A date with a time down to the second, like 2023-11-14T22:13:20, has 19 characters;
        // anything shorter is skipped.
        if (const auto date = value.size() > 18 ? DateTime::Parse(value) : std::nullopt)
            dates.push_back(*date);
    }
    return dates;
}

template <class T>
void ExpectAllCorrected() {
    const JsonRules rules{.TypeNames = true};
    T record = SampleOf<T>();
    const std::vector<DateTime> before = DatesIn(WriteJson(record, rules));
    // Without this check, a record with no dates would pass without testing anything.
    ASSERT_FALSE(before.empty());
    EXPECT_TRUE(TimeCorrection(Wrong, Wrong, Right).Correct(record));
    const std::vector<DateTime> after = DatesIn(WriteJson(record, rules));
    // Dates are compared by position, so both texts must list equally many.
    ASSERT_EQ(after.size(), before.size());
    for (size_t i = 0; i < after.size(); ++i)
        EXPECT_EQ(after[i], before[i] - Duration::Days(365)) << i;
}

// A date that is added to these records later is found as well.
TEST(TimeCorrection, FindsEveryDateThatIsSaved) {
    const Engine engine({.DataFolder = BUILD_FOLDER "/test-data",
                         .ResourcesFolder = BUILD_FOLDER "/resources",
                         .Window = false},
                        std::make_unique<SteppedClock>());
    ExpectAllCorrected<ClientProfile>();
    ExpectAllCorrected<PlayerData>();
    ExpectAllCorrected<InboxData>();
}

TEST(TimeCorrection, LeavesWhatWasRight) {
    const auto corrected = [](DateTime date, Duration ahead) {
        // The arguments are the moment from which the clock was wrong, the wrong time now and the
        // right time now. Here an hour has passed since the first.
        TimeCorrection(Wrong, Wrong + Duration::Hours(1), Wrong + Duration::Hours(1) - ahead).Correct(date);
        return date - Wrong;
    };
    using D = Duration;
    EXPECT_EQ(corrected(Wrong - D::Hours(2), D::Minutes(30)), D::Hours(-2)) << "begun by the right clock";
    // 50 minutes less the 30 that the clock was ahead leaves 20.
    EXPECT_EQ(corrected(Wrong + D::Minutes(50), D::Minutes(30)), D::Minutes(20));
    // The date precedes the wrong clock and isn't shifted, but it would lie after the right time
    // now, so it is brought back to that.
    EXPECT_EQ(corrected(Wrong - D::Hours(2), D::Days(9)), D::Hours(1) - D::Days(9)) << "not in the future";
    // The clock was 5 hours behind: 50 + 300 minutes make 350.
    EXPECT_EQ(corrected(Wrong + D::Minutes(50), D::Hours(-5)), D::Minutes(350)) << "a clock that was behind";
    DateTime never;
    // A date that was never set has nothing to correct.
    EXPECT_FALSE(TimeCorrection(Wrong, Wrong, Right).Correct(never));
}

TEST(TimeCorrection, FindsDatesInWhatIsKeptAsText) {
    LocationStorageData storage;
    const std::string began = (Wrong + Duration::Minutes(5)).ToString();
    storage.StorageData["Animal_1"] = {
        {.Type = "Animal_1", .Data = {{{"Data", R"({"StartTime":")" + began + R"(","ReadyProducts":2})"}}}}};
    // The date lies 4 minutes before the wrong time now, and must end up 4 minutes before the
    // right one. The rest of the text stays as it is.
    EXPECT_TRUE(TimeCorrection(Wrong, Wrong + Duration::Minutes(9), Right).Correct(storage));
    EXPECT_EQ(**(*storage.StorageData.Find("Animal_1"))[0].Data->Find("Data"),
              R"({"StartTime":")" + (Right - Duration::Minutes(4)).ToString() + R"(","ReadyProducts":2})");
}

}  // namespace
}  // namespace game
