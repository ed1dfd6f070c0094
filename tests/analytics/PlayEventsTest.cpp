#include <algorithm>
#include <array>

#include "analytics/AnalyticsManager.h"
#include "characters/CharactersFixture.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"

namespace game {
namespace {

// Plays the game at home and reads everything that analytics hear of it.
class PlayEventsTest : public CharactersTest {
protected:
    // The events since the last call, a line for each, with what it alone tells. What many events tell, and
    // what is empty, is left out.
    std::string Told() {
        constexpr std::array common = {"CDN",
                                       "Level",
                                       "Experience",
                                       "EpisodeID",
                                       "QuestID",
                                       "Scene",
                                       "MaxPayment",
                                       "ABGroup",
                                       "UserCost",
                                       "LevelId",
                                       "DesignModelID",
                                       "SecondaryLevelId",
                                       "GemBalance",
                                       "CoinsBalance",
                                       "TotalWorkers",
                                       "BundleVersion",
                                       "TNTboosterBalance"};
        std::string text;
        const std::vector<AnalyticsEvent>& record = Context::Managers()->AnalyticsManager->Sink().Record();
        for (; _read < record.size(); ++_read) {
            text += record[_read].Name;
            for (const auto& [key, value] : record[_read].Parameters) {
                const std::string shown =
                    std::visit([](const auto& each) { return Format("{0}", each); }, value);
                if (std::ranges::find(common, key) == common.end() && shown != "Empty" && shown != "0")
                    text += " " + key + "=" + shown;
            }
            text += '\n';
        }
        return text;
    }

private:
    size_t _read = 0;
};

TEST_F(PlayEventsTest, ComingHomeTellsWhatStandsThere) {
    EXPECT_EQ(Told(), "ReefHollowBalance FieldsBalance=4\n");
    game.Reload();
    EXPECT_EQ(Told(), "ReefHollowBalance FieldsBalance=4\n");
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    EXPECT_EQ(Told(), "Tutorial TutorialID=53\n");
}

}  // namespace
}  // namespace game
