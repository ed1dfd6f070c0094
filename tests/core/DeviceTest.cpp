/*
 * Checks the helpers that describe the device to the rest of the game, together with three small
 * utilities: the price of a skipped wait, a map with a fallback and a random pick. The device
 * cases write made-up values into the Device that the running engine hands out, then ask AppUtils
 * what it makes of them. They also flip the platform flags in Defines, which outlive a single
 * test, so a test that changes them has to set them back at its end.
 */
#include <gtest/gtest.h>

#include "core/device/AppUtils.h"
#include "core/device/Defines.h"
#include "core/device/IOSKeyChainStorage.h"
#include "core/utils/FormulasUtility.h"
#include "core/utils/Mapper.h"
#include "core/utils/Randomizer.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"

namespace game {
namespace {

// Parts are compared as numbers, so "1.9" is below "1.10", and of two versions that agree so far
// the one with fewer parts is smaller. A part that is no number or is too large pulls the whole
// version down: "1.0a" ranks below "0.1" although it starts with 1.
TEST(AppUtils, ComparesVersions) {
    const struct {
        const char *Current, *Compared;
        bool IsSmaller;
    } cases[] = {
        {"1.9", "1.10", true}, {"1.10", "1.9", false}, {"1.2", "1.2.0", true},  {"1.2.0", "1.2", false},
        {"1.2", "1.2", false}, {"1.", "1.1", true},    {"", "1.0", true},       {"1.0", "", false},
        {"1.0a", "0.1", true}, {"1.-.2", "0.1", true}, {"0.1", "1.-.2", false}, {"99999999999", "1", true},
    };
    for (const auto& c : cases)
        EXPECT_EQ(AppUtils::IsAppVersionSmaller(c.Current, c.Compared), c.IsSmaller)
            << c.Current << " against " << c.Compared;
}

TEST(AppUtils, TellsAboutTheDevice) {
    engine::Engine engine{{.Window = false}};
    Device& device = Engine::Device();
    device.SetUniqueId("id");
    device.Model = "Model";
    device.GraphicsId = 12;
    device.GraphicsVendorId = 34;
    // The four values are joined in this order without separators: "id", "Model", "12", "34".
    EXPECT_EQ(AppUtils::GetUniqueDeviceID(), "idModel1234");

    // Only the version between the system's name and the slash is wanted; a text of another shape
    // comes back whole.
    device.OperatingSystem = "Android OS 9.1.2 / API-28";
    EXPECT_EQ(AppUtils::GetMobileOSVersion(), "9.1.2");
    device.OperatingSystem = "Something";
    EXPECT_EQ(AppUtils::GetMobileOSVersion(), "Something");
    // The é takes two bytes in UTF-8 and so becomes two escapes.
    EXPECT_EQ(AppUtils::EscapeURL("a b+c/é"), "a%20b%2Bc%2F%C3%A9");

    // The first identifier outlives a new installation.
    Defines::ANDROID = false;
    Defines::IOS = true;
    EXPECT_EQ(AppUtils::GetUniqueDeviceID(), "id");
    // The new id goes unnoticed, because the first call has left the old one in the key store.
    device.SetUniqueId("another");
    EXPECT_EQ(AppUtils::GetUniqueDeviceID(), "id");
    // An entry that can't be read is given up in favour of the device's present id.
    device.WriteKeyStore({"rlvmnmoi", "damaged"});
    EXPECT_EQ(AppUtils::GetUniqueDeviceID(), "another");
    Defines::ANDROID = true;
    Defines::IOS = false;
}

TEST(Utils, ThePriceOfSkippingAWaitFollowsTheTimeLeft) {
    EXPECT_EQ(FormulasUtility::GetValueByTimeDependence(100, 0, 3600), 1);
    EXPECT_EQ(FormulasUtility::GetValueByTimeDependence(100, 1800, 3600), 50);
    // 100 * 1801 / 3600 is 50.03, and a started unit is charged in full. The price never falls
    // below 1 in these cases, not even with no time left.
    EXPECT_EQ(FormulasUtility::GetValueByTimeDependence(100, 1801, 3600), 51);
    // A total of zero must not lead to a division.
    EXPECT_EQ(FormulasUtility::GetValueByTimeDependence(100, 1801, 0), 1);
    // The product is 4'000'000'000, more than a 32-bit int can hold.
    EXPECT_EQ(FormulasUtility::GetValueByTimeDependence(20'000, 200'000, 200'000), 20'000);
}

TEST(Utils, AMapperMayHaveADefault) {
    Mapper<int, std::string> mapper("other", {{1, "one"}});
    mapper.Map(2, "two");
    EXPECT_EQ(mapper[1] + mapper[2] + mapper[3], "onetwoother");
    // Without a default, a missing key gives a value-initialized result.
    EXPECT_EQ((Mapper<std::string, int>()["missing"]), 0);
}

TEST(Utils, ChoosesEveryElementEquallyOften) {
    const std::vector<int> items = {0, 1, 2};
    int counts[3] = {};
    // A fixed seed makes the counts repeatable. Their standard deviation is about 26, so the
    // margin of 150 below leaves ample room for chance.
    Random::Shared().Seed(1);
    for (int i = 0; i < 3000; ++i)
        ++counts[Randomizer::GetRandomElement(items)];
    for (const int count : counts)
        EXPECT_NEAR(count, 1000, 150);
    // An empty list gives a default-made element instead of an access out of range.
    EXPECT_EQ(Randomizer::GetRandomElement(std::vector<std::string>()), "");
}

}  // namespace
}  // namespace game
