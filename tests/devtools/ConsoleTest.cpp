// The debug console: what it records, who can open it, and what it shows.
#include "devtools/console/ConsoleActivator.h"
#include "devtools/console/ConsoleCommands.h"
#include "devtools/console/ConsoleWindow.h"
#include "devtools/console/ConsoleWindowLogger.h"
#include "devtools/console/OverlayPanel.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/UiRect.h"
#include "ui/UiGame.h"

namespace game {
namespace {

// The logger behind Current() outlives a single test, so the constructor empties it before it adds
// an activator; the counts below start from zero. The window is found by Open() alone, so Press,
// TextOf and Rows need an Open() before them.
class ConsoleTest : public UiGame {
protected:
    ConsoleTest() {
        ConsoleWindowLogger::Current().Clear();
        AddActivator();
        Step();
    }

    // The settings are spliced into the template as the JSON of the ConsoleActivator component, so
    // they must be a complete object; the default sets nothing.
    static void AddActivator(const std::string& settings = "{}") {
        Template::Read(R"({"name": "NetLogAndConsoleActivator", "ConsoleActivator": )" + settings + "}",
                       "activator")
            ->Instantiate();
    }
    // The texts are numbered from 0, so 150 messages end with "text 149". Each carries the same
    // stack, which the saved log is searched for.
    static void Write(MessageType type, int times, std::string_view text = "text") {
        for (int i = 0; i < times; ++i)
            Console::Write(type, Format("{0} {1}", text, i), "stack");
    }
    // Places are fractions of the screen, so the same code works at any resolution; y grows from
    // Bottom at 0.01 to Top at 0.99.
    void TapCode(std::initializer_list<Vec2> places) {
        const Vec2Int screen = Engine::Renderer().ScreenSize();
        for (const Vec2 place : places)
            Tap({place.X * float(screen.X), place.Y * float(screen.Y)});
    }
    static constexpr Vec2 Left{0.01f, 0.5f}, Top{0.5f, 0.99f}, Right{0.99f, 0.5f}, Bottom{0.5f, 0.01f};
    // Nine taps make up the default code. The component is looked up only after the 0.2 step, once
    // the console has had time to appear.
    void Open() {
        TapCode({Left, Top, Right, Bottom, Left, Bottom, Right, Top, Left});
        Step(0.2);
        window = Engine::Scenes().FindComponent<ConsoleWindow>();
    }
    void Press(std::string_view button) { Tap(*window->Object().FindBelow(button)->Get<Control>()); }
    std::string TextOf(std::string_view label) {
        return window->Object().FindBelow(label)->Get<Label>()->Text();
    }
    // Drops what precedes the text of a row, up to the first bracket. Without a bracket find()
    // gives npos, and npos + 1 is 0, so the whole text stays.
    std::vector<std::string> Rows() {
        std::vector<std::string> rows;
        for (const Label* row : window->Object().FindBelow("rows")->GetAllInChildren<Label>())
            rows.push_back(row->Text().substr(row->Text().find(']') + 1));
        return rows;
    }

    Ref<ConsoleWindow> window;
};

TEST_F(ConsoleTest, KeepsTheLastMessagesOfEachType) {
    // How many of the 150 messages written below are kept for each type. For asserts that is all
    // of them.
    const std::tuple<MessageType, size_t> limits[] = {{MessageType::Error, 101},
                                                      {MessageType::Assert, 150},
                                                      {MessageType::Warning, 20},
                                                      {MessageType::Log, 100},
                                                      {MessageType::Exception, 101}};
    for (const auto& [type, limit] : limits) {
        Write(type, 150);
        Step();
        const auto& logs = ConsoleWindowLogger::Current().Logs();
        EXPECT_EQ(std::ranges::count(logs, type, &ConsoleWindowLoggerLog::type), limit);
        // The first exception is recorded once more when the log is sent in for it.
        const int expected = type == MessageType::Assert ? 0 : type == MessageType::Exception ? 151 : 150;
        // The counter goes on past the limit: 150 warnings count as 150 though 20 are kept.
        // Asserts are the reverse, kept but not counted.
        EXPECT_EQ(ConsoleWindowLogger::Current().Count(type), expected);
        // The newest message is still there, so it is the oldest ones that make room.
        EXPECT_NE(logs.back().value.find("text 149"), std::string::npos);
    }
    // All of it is in the log that is saved, with the stacks of all but plain messages.
    Write(MessageType::Error, 1, "not implemented");
    Step();
    const std::string log = ConsoleActivator::Log();
    // The first warning left the list long ago, as only 20 are kept. Finding it here shows that
    // the saved log isn't cut to those limits.
    EXPECT_NE(log.find("\nWarning:\ntext 0\nstack\n"), std::string::npos);
    // The text ends the log, although a stack was passed with this message too.
    EXPECT_TRUE(log.ends_with("]not implemented 0\n")) << log.substr(log.size() - 100);
}

TEST_F(ConsoleTest, OpensForTheAccessCodeOnly) {
    // Without the code, even a direct call leaves the console inactive.
    ConsoleActivator::OpenConsole();
    EXPECT_FALSE(ConsoleActivator::IsActive());
    // The fifth tap should be Left. The four after it would go on from there, one short of the
    // full nine. Open() then enters the whole code at once, so leftover taps mustn't spoil a new
    // attempt.
    TapCode({Left, Top, Right, Bottom, Right});  // one wrong: from the start again
    TapCode({Left, Bottom, Right, Top});
    EXPECT_FALSE(ConsoleActivator::IsActive());
    Open();
    EXPECT_TRUE(ConsoleActivator::IsActive());
    Press("hideButton");
    EXPECT_FALSE(ConsoleActivator::IsActive());

    // A restart brings another activator, which gives way.
    AddActivator();
    // If both activators listened, this one warning would be counted twice.
    Write(MessageType::Warning, 1);
    Step();
    EXPECT_EQ(ConsoleWindowLogger::Current().Count(MessageType::Warning), 1);
}

TEST_F(ConsoleTest, OpensForTheCodeOfItsTemplate) {
    // The fixture's activator has to go first, since a second one gives way to it and its own code
    // would never be asked for.
    Engine::Scenes().FindComponent<ConsoleActivator>()->Object().Destroy();
    // Four zones but three taps: "None" asks for no tap. The tap at 0.01, 0.01, near the same edge
    // as Bottom, is the one that counts for "TopLeft".
    AddActivator(R"({"_unlockZone": ["CenterRight", "None", "TopLeft", "BottomCenter"]})");
    TapCode({Right, {0.01f, 0.01f}, Bottom});
    EXPECT_TRUE(ConsoleActivator::IsActive());
}

TEST_F(ConsoleTest, ListsTheChosenTypesOfMessages) {
    Write(MessageType::Log, 1, "first");
    Write(MessageType::Warning, 25, "Careful");
    Open();
    // The console opens with plain messages chosen, so none of the 25 warnings is listed.
    EXPECT_EQ(Rows(), std::vector<std::string>{"first 0\n"});
    Write(MessageType::Log, 1, std::string(3000, 'x'));
    Step();
    EXPECT_EQ(Rows().size(), 2);
    // A text of 3000 characters is cut short in its row, and the mark takes the place of the rest,
    // line end included.
    EXPECT_TRUE(Rows()[1].ends_with(R"(x<color="white"><b>[...]</b></color>)"));

    Press("warningButton");
    // The choice replaces the earlier one: the two plain messages are gone. The rows stop at the
    // 20 kept, while the button counts all 25.
    EXPECT_EQ(Rows().size(), 20);
    EXPECT_EQ(TextOf("_warningCountText"), "25");
    // Warnings 5 to 24 are kept. Regardless of case, "careful 2" fits 20 to 24, which makes five;
    // number 2 itself is no longer there.
    window->Object().FindBelow("_filterText")->Get<InputField>()->SetText("careful 2");
    Press("filterButton");
    EXPECT_EQ(Rows().size(), 5);
    // The filter works at the press of its button and not on later arrivals, so this row is added
    // although it doesn't fit.
    Write(MessageType::Warning, 1, "unfiltered");
    Step();
    EXPECT_EQ(Rows().size(), 6);

    window->Object().FindBelow("_filterText")->Get<InputField>()->SetText("");
    window->Object().FindBelow("_commandText")->Get<InputField>()->SetText("/status");
    Press("sendButton");
    Press("consoleButton");
    // A command that was sent is listed under a type of its own.
    EXPECT_EQ(Rows(), std::vector<std::string>{"/status\n"});
    Press("clearButton");
    EXPECT_TRUE(Rows().empty());
    // Clearing also resets the counters of types that aren't being shown.
    EXPECT_EQ(TextOf("_warningCountText"), "0");
}

TEST_F(ConsoleTest, ManyCommandsShareAWindow) {
    const SceneObject& list = Template::Read(R"({"children": [
        {"name": "names",
         "ConsoleCommandsComponent": {"commands": [{"name": "status"}, {"name": "secret", "acccessLevel": 1},
             {"name": "give", "paramsData": [{"name": "value"}, {"name": "amount"}]}]},
         "children": [{"name": "_instantiateObject", "active": false, "Button": {},
             "ConsoleCommandComponent": {"_commandWindow": "shared"},
             "children": [{"name": "text", "Label": {}}]}]},
        {"name": "shared", "ConsoleCommandWindow": {}, "children": [
            {"name": "_command", "Label": {}}, {"name": "_description", "Label": {}},
            {"name": "_sendButton", "Button": {}},
            {"children": [{"name": "_parameter", "active": false, "base": "Parts/InputField"}]}]}]})",
                                             "list")
                                  ->Instantiate();
    // Three commands give two buttons: "secret", with its access level of 1, isn't offered, and
    // the inactive pattern isn't counted. So names[1] is "give".
    const auto names = list.FindBelow("names")->GetAllInChildren<Button>();
    ASSERT_EQ(names.size(), 2);
    names[1]->CLICK.Invoke();
    // One field for each parameter of "give", made from the inactive pattern and in the order of
    // paramsData.
    const auto fields = list.GetAllInChildren<InputField>();
    ASSERT_EQ(fields.size(), 2);
    fields[0]->SetText("Soft");
    fields[1]->SetText("5");
    std::string sent;
    // The lambda refers to a local string, so the selector must be emptied before the test
    // returns.
    ConsoleCore::Selector = [&](std::string_view message) { sent = message; };
    list.FindBelow("_sendButton")->Get<Button>()->CLICK.Invoke();
    ConsoleCore::Selector = nullptr;
    EXPECT_EQ(sent, "/give Soft 5");
}

TEST_F(ConsoleTest, SmallPanelsStayWhenItIsHidden) {
    Open();
    Press("settingsButton");
    Press("fpsToggle");
    Press("hideButton");
    Step(1);
    Step();
    // The canvas must stay active, or the small panel would vanish together with the console.
    EXPECT_TRUE(window->Object().Get<Canvas>()->IsActive());
    EXPECT_NE(TextOf("_fpsLabel"), "");

    // The bracket holds the share of 60 frames: 45 / 60 = 0.75. The share is rounded, 9.99 / 60 =
    // 0.1665 to 0.17, but the rate is cut, 29.987 to 29.98. The colour follows the exact rate:
    // 29.987 is still yellow, 30 already green.
    const std::tuple<float, const char*, Color> cases[] = {
        {9.99f, "9.99 fps [0.17%]", {1, 0, 0}},
        {29.987f, "29.98 fps [0.50%]", {1, 235 / 255.f, 4 / 255.f}},
        {30, "30 fps [0.50%]", {0, 1, 0}},
        {45, "45 fps [0.75%]", {1, 1, 1}}};
    for (const auto& [fps, text, color] : cases) {
        EXPECT_EQ(FPSPanel::ExtendedFormatValue(fps), text);
        EXPECT_EQ(FPSPanel::ColorOf(fps), color) << fps;
    }
}

}  // namespace
}  // namespace game
