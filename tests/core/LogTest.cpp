/*
 * Follows a message from MVC::Log through the channel filter to the console and into the ring of
 * kept entries. The fixture listens to the console and gathers the text and stack of each message
 * in one string, which Take() hands over and empties. RenovationLoggerExtension::Init chooses the
 * channels, so tests call it before they write, and switch printing off again afterwards. The
 * production logger is driven directly, without Init.
 */
#include "core/log/Log.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/Settings.h"
#include "core/log/ColorDebug.h"
#include "core/log/RenovationLoggerExtension.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/scene/Scenes.h"

namespace game {
namespace {

class LogTest : public testing::Test {
protected:
    void SetUp() override { Console::SetPrinting(false); }
    void TearDown() override {
        // Listening ends first, so that nothing is added while the logger is being set back.
        stop();
        RenovationLoggerExtension::Init({});
    }
    std::string Take() { return std::exchange(shown, ""); }

    Engine engine{{.Window = false}, std::make_unique<SteppedClock>()};
    // Has to stand before the listener, which appends to it from the moment it is made.
    std::string shown;
    std::function<void()> stop =
        Console::Listen([this](const ConsoleMessage& m) { shown += m.Text + m.Stack; });
};

TEST_F(LogTest, DevelopersSeeTheChannelsThatTheyChose) {
    RenovationLoggerExtension::Init(std::vector{Channel::Core, Channel::Info});
    Console::SetPrinting(false);
    MVC::Log::Info(Channel::Core, "{0} of {1}", 1, "two");
    EXPECT_EQ(Take(), "TidewickAdventure <b>[Core]</b>: 1 of two");
    // Without arguments the text isn't treated as a format, so braces survive.
    MVC::Log::Info(Channel::Core, "as {0} stands");
    EXPECT_EQ(Take(), "TidewickAdventure <b>[Core]</b>: as {0} stands");
    // The object's path through the scene is put behind the message.
    SceneObject& button = Engine::Scenes().AddObject("Window").AddChild("Button");
    MVC::Log::Warning(Channel::Core, button, "lacks a {0}; ", "text");
    EXPECT_EQ(Take(), "TidewickAdventure <b>[Core]</b>: lacks a text; Window/Button");
    // Analytics wasn't chosen, and neither was Exceptions, so even errors stay hidden here.
    MVC::Log::Info(Channel::Analytics, "hidden");
    MVC::Log::Error(Channel::Analytics, "hidden");
    MVC::Log::Error("hidden");
    EXPECT_EQ(Take(), "");
    ColorDebug::OrangeSolid("{0}");
    EXPECT_EQ(Take(), "TidewickAdventure <b>[Info]</b>: <b><color=#FF6600FF>{0}</color></b>");

    // Exceptions lets errors of the other channels through, but not their warnings.
    RenovationLoggerExtension::Init(std::vector{Channel::Exceptions});
    Console::SetPrinting(false);
    MVC::Log::Error(Channel::Analytics, "shown");
    EXPECT_EQ(Take(), "TidewickAdventure <b>[Analytics]</b>: shown");
    MVC::Log::Warning(Channel::Analytics, "hidden");
    EXPECT_EQ(Take(), "");

    // The console hands the line back, and the ring knows its channel.
    const auto entries = MVC::Log::Current().Entries();
    // Neither the hidden warning nor the lines from before the second Init are in the ring.
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(entries[0].Channel, Channel::Analytics);
}

TEST_F(LogTest, PlayersSeeNothingAndTheLastThousandTroublesAreKept) {
    MVC::ProductionThreadLogger logger;
    EXPECT_FALSE(logger.Takes(MessageType::Log, Channel::Core));
    int heard = 0;
    // The bool adds 0 or 1, so only warnings are counted.
    const auto stopHearing =
        logger.OnLogged([&](MessageType type) { heard += type == MessageType::Warning; });
    for (int i = 0; i < 999; ++i)
        logger.Write(MessageType::Warning, Channel::Core, std::to_string(i), {});
    EXPECT_EQ(logger.Index(), 999u);
    EXPECT_EQ(Take(), "");

    // From another thread, as the engine's own messages may come.
    std::thread([] { Console::Write(MessageType::Error, "text", "stack"); }).join();
    // The thousandth entry has filled the last place, and the index of the next one wraps to 0.
    // Nothing is lost yet.
    EXPECT_EQ(logger.Index(), 0u);
    EXPECT_EQ(logger.Entries().front().Data, "0");
    EXPECT_EQ(logger.Entries().back().Data, "text\nstack");
    EXPECT_EQ(logger.Entries().back().Channel, std::nullopt);

    logger.Write(MessageType::Warning, Channel::Core, "newest", {});
    // The 1001st entry has taken the place of "0", which makes "1" the oldest.
    EXPECT_EQ(logger.Entries().front().Data, "1");
    EXPECT_EQ(logger.Entries().back().Data, "newest");
    // 999 warnings and "newest"; the error from the other thread isn't one of them.
    EXPECT_EQ(heard, 1000);
    // The counter is destroyed before the logger, so the function that writes to it has to go
    // first.
    stopHearing();
}

TEST_F(LogTest, SettingsChooseTheChannels) {
    EXPECT_EQ(RenovationLoggerExtension::GetAllChannels().size(), 49u);
    // A repeated name counts once, and the order is kept.
    Settings::Set("log", Json::Array{"Launch", "Launch", "Core"});
    RenovationLoggerExtension::InitFromSettings();
    EXPECT_EQ(RenovationLoggerExtension::GetActiveChannels(), (std::vector{Channel::Launch, Channel::Core}));
    // A misspelt channel is an error, not a channel that silently stays quiet.
    Settings::Set("log", Json::Array{"Lunch"});
    EXPECT_THROW(RenovationLoggerExtension::InitFromSettings(), std::runtime_error);
    Settings::Set("log", Json());
}

}  // namespace
}  // namespace game
