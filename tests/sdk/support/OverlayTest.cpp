/*
 * Plays a person who uses the support client from the outside: it taps, types and presses keys,
 * reads what the open canvas shows and compares that with what a local server has stored.
 * OverlayTest begins a session in its constructor; Sees and IsGone step frames until a text has
 * come or gone, which lets tests wait for answers without counting frames. Faults are added to the
 * server before the action that is to meet them, and HoldAnswers, AreHeld and LetGo use them to
 * stop a request halfway. EndInBackground starts the client again with just the drafts that were
 * saved by the pause.
 */
#include <filesystem>

#include "engine/base/Console.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiRect.h"
#include "sdk/support/Support.h"
#include "sdk/support/SupportEvents.h"
#include "sdk/support/lib/Localization.h"
#include "sdk/support/overlay/CanvasWindow.h"
#include "sdk/support/windows/QuestionWindow.h"
#include "sdk/support/windows/TicketWindow.h"
#include "sdk/support/windows/TicketWindows.h"
#include "support/LocalServer.h"

namespace KelvorinSDK {
namespace {

using engine::Duration;
using engine::Engine;
using engine::Json;
using engine::Key;
using engine::SceneObject;

// A player with a finger who needs help, without any game, and the support's server.
class OverlayTest : public LocalServerTest {
protected:
    // Begin comes last, because it needs the address of the running server.
    OverlayTest() {
        engine::Console::SetPrinting(false);
        options.PicturesFolder = BUILD_FOLDER "/assets";
        options.EmojiFolder = BUILD_FOLDER "/emoji";
        Restart();
        Engine::Device().PicturesFolder = folder / "photos";
        Localization::SetLanguage("en");
        Begin("player");
    }
    ~OverlayTest() override { Support::Dispose(); }

    void Begin(const char* player) {
        std::string host = server->Url();
        // The address ends in a slash, and the paths appended below bring their own.
        host.pop_back();
        Support::Init({.AppId = "310", .UID = player, .InitMode = SupportInitMode::UID},
                      {.Api = host + "/api/v2", .Attachments = host, .Emoji = host});
    }
    // As a phone ends a program in the background: what it does after the pause leaves no trace.
    void EndInBackground(const char* next = "player") {
        Engine::Frame().NotifyPause(true);
        // The drafts as they are at the pause. Disposing may write the file again, so this copy is
        // put back afterwards, and the next session finds what a program that was ended at the
        // pause would have left.
        const std::string drafts = Drafts();
        Support::Dispose();
        engine::WriteFile(folder / "game/Support/Drafts.json", drafts);
        Engine::Frame().NotifyPause(false);
        Begin(next);
    }
    // As long as nothing was saved there is no file, which counts as an empty record.
    std::string Drafts() { return engine::ReadFile(folder / "game/Support/Drafts.json").value_or("{}"); }

    void TakePhoto(const std::string& name, int width, int height) {
        const std::vector<uint32_t> pixels(size_t(width) * size_t(height), 0xff3080c0);
        engine::WriteFile(folder / "photos/" + name,
                          engine::Texture::FromPixels(width, height, pixels)->EncodePng());
    }

    // Checks before it steps, so what is true already costs no frame. After the first hundred
    // frames it also sleeps, 399 times 10 ms at the longest, about four seconds. Giving up is
    // reported as false, so the caller has to check the result.
    template <class Condition>
    bool StepUntil(Condition&& condition) {
        for (int i = 0; i < 500; ++i) {
            if (condition()) return true;
            Step();
            // Pictures are decoded by other threads, in their own time.
            if (i > 100) std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        return false;
    }

    // Null while the client is closed. Tests wait for that to know that it has gone for good.
    static SceneObject* Canvas() {
        auto* canvas = Engine::Scenes().FindComponent<CanvasWindow>();
        return canvas ? &canvas->Object() : nullptr;
    }
    // Something in sight that shows this text, or has this name.
    static SceneObject* Find(std::string_view text) {
        // The search goes on after a match, so of several objects the last one visited is
        // returned. The test of the swipes counts on this to get the strip of the large view
        // instead of the one beneath it.
        SceneObject* found = nullptr;
        if (!Canvas()) return found;
        Canvas()->Visit([&](const SceneObject& object) {
            // What is switched off counts as gone, even if the object still exists.
            if (!object.IsActive()) return;
            const auto* label = object.Get<engine::Label>();
            // A name has to match as a whole, a text in part: "Letter #1001" finds a label that
            // says more than that.
            if (object.Name() == text || (label && label->Text().find(text) != std::string::npos)) {
                found = const_cast<SceneObject*>(&object);
            }
        });
        return found;
    }
    bool Sees(std::string_view text) {
        return StepUntil([&] { return Find(text) != nullptr; });
    }
    // Also true once the canvas itself is gone, since Find then returns null.
    bool IsGone(std::string_view text) {
        return StepUntil([&] { return Find(text) == nullptr; });
    }

    // Thirty frames for movements to end, so that places measured afterwards hold.
    void Rest() {
        for (int i = 0; i < 30; ++i)
            Step();
    }
    // Waits for the text, then for the waiting notice to go. A notice with an OK button is
    // answered at once instead. A failed assertion leaves this helper only; the test itself goes
    // on.
    void Tap(std::string_view text) {
        ASSERT_TRUE(Sees(text)) << text;
        ASSERT_TRUE(Find("OK") || IsGone("One moment"));
        Rest();
        // Looked up anew, as the window may have been rebuilt during the rest.
        TapAt(*Find(text), Find(text)->Rectangle()->Area().Center());
    }
    // The words, within a longer text: a thumb comes down a little below them.
    void TapWords(std::string_view words) {
        ASSERT_TRUE(Sees(words)) << words;
        Rest();
        auto& label = *Find(words)->Get<engine::Label>();
        const engine::TextLayout& layout = label.Layout();
        // Text positions and laid-out characters may differ, so the place of the words is
        // converted first.
        const size_t first = layout.IndexOf(label.Text().find(words));
        const engine::Rect letter = layout.Characters()[first + 1].Area;
        // The left edge of the second letter, and ten units below its lower edge.
        TapAt(label.Object(), {letter.X, letter.Y - 10});
    }
    // `place` is in the object's own coordinates. Pressing and releasing fall into different
    // frames, as with a real finger.
    void TapAt(const SceneObject& object, engine::Vec2 place) {
        const engine::Vec2 at = engine::Camera::Ui().WorldToScreen(object.ToWorld(place));
        Engine::Input().Press(at);
        Step();
        Engine::Input().Release(at);
        Step();
    }
    void Press(Key key) {
        Engine::Input().Tap(key);
        Step();
        Step();
    }
    void Type(std::string_view text) {
        Engine::Input().Type(text);
        Step();
    }
    // The server keeps its answers back until they are let go.
    void HoldAnswers(const char* path, int times = 1, int status = 0) {
        // Switched off for as long as answers are kept back; LetGo switches it on again.
        Engine::Http().SetWaiting(false);
        // The server counts the answers it has spoiled. With 2 behind it and one more to hold, the
        // count to wait for is 3.
        held = server->GetFaults().Count() + times;
        server->GetFaults().Add(
            {.Path = path, .Times = times, .Delay = Duration::Hours(1), .Status = status});
    }
    // True as soon as the requests have reached the server. From then on a test may leave the page
    // or end the program and know that they were under way.
    bool AreHeld() {
        return StepUntil([&] { return server->GetFaults().Count() == held; });
    }
    // Clears every fault, not just the held ones, so a fault that is meant for later has to be
    // added after this call.
    void LetGo() {
        Engine::Http().SetWaiting(true);
        server->GetFaults().Clear();
    }

    void Open() {
        Support::ShowFaq();
        ASSERT_TRUE(Sees("First steps on the island"));
    }
    // Opens the client and sends letter #1001.
    void SendLetter() {
        Open();
        Tap("_ticketsButton");
        Tap("Write to us");
        Tap("_message");
        Type("A crab");
        // Returns without waiting for the answer. The next Tap or Sees of a test does the waiting.
        Tap("Send");
    }
    // Reads the server's own file, which shows what has arrived, whatever the client displays.
    Json Saved() { return Json::Parse(*engine::ReadFile(folder / "server/support.json")); }

    int held = 0;  // how many answers will have been spoiled by then
};

TEST_F(OverlayTest, ThePlayerFindsAnAnswer) {
    Open();
    EXPECT_EQ(Find("Support."), nullptr);  // a text that is missing

    Tap("_searcher");
    // Capitals make no difference, and the word need not stand in the question's title.
    Type("PLANK");  // one of the words by which the question can be found
    ASSERT_TRUE(Sees("1 found"));
    Press(Key::Escape);  // leaves the search only
    ASSERT_TRUE(IsGone("found"));
    Tap("_searcher");
    Type("rainbow");
    ASSERT_TRUE(Sees("0 found"));
    ASSERT_TRUE(Sees("Write to us"));
    Tap("_clearButton");

    Tap("First steps on the island");
    Tap("I have no energy left");
    // The words are a link inside the answer and lead to another question.
    TapWords("How do orders work?");
    ASSERT_TRUE(Sees("order board"));
    Tap("Yes");
    ASSERT_TRUE(IsGone("Did this help?"));
    // Back to the answer about energy, which hasn't been rated yet; the "No" below belongs to that
    // one.
    Press(Key::Escape);
    Tap("No");
    ASSERT_TRUE(Sees("Shall we look into it together?"));
    Press(Key::Escape);
    Tap("I have no energy left");  // asked once, not again
    ASSERT_TRUE(Sees("Clearing debris"));
    EXPECT_EQ(Find("Did this help?"), nullptr);

    // Gives the opinions time to reach the server's file.
    Rest();
    const Json opinions = Saved()["Opinions"];
    EXPECT_EQ(opinions["orders"]["like"], 1);
    EXPECT_EQ(opinions["orders"]["view"], 1);
    EXPECT_EQ(opinions["energy"]["dislike"], 1);
}

TEST_F(OverlayTest, ATapBesideTwoLinksFollowsTheNearerOne) {
    // Replaces the server's questions by three, of which the first has two links side by side with
    // a single space between them.
    server->GetFaults().Add({.Path = "support/faq/en.json", .Body = R"([{"title": "Maps", "questions": [
        {"id": "map", "title": "Where is it?", "article": [
            {"text": "See <a href=\"hills\">Hills</a> <a href=\"islets\">islets</a>"}]},
        {"id": "hills", "title": "Up there", "article": [{"text": "Climb"}]},
        {"id": "islets", "title": "Out there", "article": [{"text": "Swim"}]}]}])"});
    Support::ShowFaq();
    Tap("Maps");
    Tap("Where is it?");
    // The finger comes down below the words and hits neither link, so the distance has to decide.
    TapWords("islets");
    EXPECT_TRUE(Sees("Swim"));
}

TEST_F(OverlayTest, SwipesTurnThePicturesOfAnAnswer) {
    Open();
    Tap("First steps on the island");
    Tap("How do I repair");
    ASSERT_TRUE(Sees("A building comes back"));
    Rest();
    // Kept as a reference, because Find will return another strip once the large view is open.
    const SceneObject& strip = *Find("strip");
    const engine::Vec2 at =
        engine::Camera::Ui().WorldToScreen(strip.ToWorld(strip.Rectangle()->Area().Center()));
    // Swipes by `way` pixels in `frames` frames. The finger leaves in the frame after its last move.
    const auto page = [&](float way, int frames) {
        Engine::Input().Press(at);
        for (int i = 1; i <= frames; ++i) {
            // A step before each move gives every move its own frame. The speed of the swipe is
            // `way` divided by `frames`.
            Step();
            Engine::Input().Move({at.X + way * float(i) / float(frames), at.Y});
        }
        Step();
        Engine::Input().Release({at.X + way, at.Y});
        Rest();
        return strip.Get<engine::ScrollView>()->NormalizedPosition().X;
    };
    // Position 0 is the first picture and 1 the last. A long pull turns the page by its length.
    EXPECT_GT(page(-at.X / 2, 10), 0.99f);
    // 60 pixels in 4 frames are 15 a frame, quick enough to turn the page. The same way in 60
    // frames is 1 a frame, and the page springs back.
    EXPECT_LT(page(60, 4), 0.01f) << "a flick turns the page back";
    EXPECT_LT(page(-60, 60), 0.01f) << "a slow, short swipe doesn't turn the page";
    // Leaves the second picture in front, which is the one that the tap below has to open.
    EXPECT_GT(page(-60, 4), 0.99f);

    TapAt(strip, strip.Rectangle()->Area().Center());
    ASSERT_TRUE(Sees("Close"));
    Rest();
    ASSERT_NE(Find("strip"), &strip);
    EXPECT_GT(Find("strip")->Get<engine::ScrollView>()->NormalizedPosition().X, 0.99f)
        << "the large view begins with the tapped picture";
}

TEST_F(OverlayTest, PicturesAreFetchedOnce) {
    for (const bool isFirst : {true, false}) {
        Open();
        Tap("First steps on the island");
        // From the second round on the server refuses the picture. It must appear all the same,
        // from what the first round has kept.
        if (!isFirst)
            server->GetFaults().Add({.Path = "support/pictures/UI/LaunchIsland.png", .Status = 500});
        Tap("half of the island in fog");
        ASSERT_TRUE(Sees("The storm left it"));
        EXPECT_TRUE(Sees("_imagePrefab")) << isFirst;
        Tap("_imagePrefab");
        ASSERT_TRUE(Sees("Close"));
        // The key closes the large view and leaves the answer beneath it open.
        Press(Key::Escape);
        ASSERT_TRUE(IsGone("Close"));
        ASSERT_TRUE(Sees("The storm left it"));
        Support::Service()->ShowFaq();  // it is open already
        Tap("_quitButton");
        ASSERT_TRUE(StepUntil([] { return !Canvas(); }));
    }
}

TEST_F(OverlayTest, QuestionsAreKeptUntilThereAreNewOnes) {
    const std::string file = folder / "game/Support/FAQ_en.byte";
    // Fetches the questions without opening a window. The file shows that they have arrived.
    Support::InitFaq();
    ASSERT_TRUE(StepUntil([&] { return std::filesystem::exists(file); }));
    // From here on the server has no questions to give.
    server->GetFaults().Add({.Path = "support/faq/en.json", .Times = 0, .Status = 500});
    Open();
    // Disposed with the window open. The destructor disposes once more, so a second call must do
    // no harm.
    Support::Dispose();
}

TEST_F(OverlayTest, ALetterIsWrittenAnsweredAndRated) {
    TakePhoto("one two.png", 3000, 100);
    TakePhoto("three.png", 40, 40);
    Open();
    Tap("_ticketsButton");
    Tap("Write to us");
    // An empty letter is refused by the form itself, with a word about what is wanted.
    Tap("Send");
    ASSERT_TRUE(Sees("Tell us at least a little"));
    Tap("_message");
    Type("The <b>crab</b> took my hat\n\n");
    for (int i = 0; i < 2; ++i) {
        Tap("_addFileButton");
        Tap("cell");
    }
    Tap("_email");
    Type("me@home");
    Tap("Send");
    ASSERT_TRUE(Sees("can't be right"));
    Tap("_email");
    Type(".org ");  // as keyboards complete it
    Tap("Send");
    ASSERT_TRUE(Sees("Letter #1001"));
    Json ticket = Saved()["Tickets"].Items()[0];
    EXPECT_EQ(ticket["messages"].Items()[0]["attachment"].Items().size(), 2);
    EXPECT_EQ(ticket["messages"].Items()[0]["text"], "The <b>crab</b> took my hat") << "without empty lines";

    Tap("Letter #1001");
    ASSERT_TRUE(Sees("took my hat"));
    // The player's tags are shown as text and not applied: the sentence has 27 characters with
    // them and 20 without.
    EXPECT_GT(Find("took my hat")->Get<engine::Label>()->Layout().Characters().size(), 27);  // with its tags
    Tap("_messageInput");
    Type("It was green\n");
    Tap("_sendMessageButton");
    ASSERT_TRUE(Sees("It was green"));

    // An agent answers. The player sees it by and by, and whatever was begun stays.
    Type("And I mis");
    ASSERT_TRUE(
        server->AnswerTicket(Json::Object{{"Text", "We have found it 😀 (№1)"}, {"Status", "Solved"}}));
    EXPECT_EQ(Find("We have found it"), nullptr);
    // An open talk looks for news once a minute, and 61 seconds take it past the next look.
    Step(Duration::Seconds(61));
    ASSERT_TRUE(Sees("We have found it"));
    EXPECT_TRUE(Find("№1")) << "a symbol that the font has";
    // The label sits two levels below the object that stands for its side of the talk.
    EXPECT_EQ(Find("We have found it")->Parent()->Parent()->Name(), "_agentSide");
    EXPECT_EQ(Find("It was green")->Parent()->Parent()->Name(), "_userSide");
    EXPECT_TRUE(Sees("And I mis"));
    ASSERT_TRUE(Sees("How did we do?"));
    // Sends the words that were begun. Writing to a solved letter must not take the question about
    // the rating away.
    Tap("_sendMessageButton");
    Step(Duration::Seconds(61));
    ASSERT_TRUE(Sees("How did we do?")) << "whoever writes once more may still rate";

    const SceneObject& stars = *Find("_starButtons");
    Rest();
    // The fourth star, index 3, which the server stores as a rating of 4.
    TapAt(*stars.Children()[3], {});
    Tap("Add a few words");
    Type("Thanks!\n");
    Rest();
    // A rating with words takes two requests, the words first. If the words fail, they stay in the
    // field. If the rating fails after them, they have been delivered, and the next Send repeats
    // the rating alone.
    for (const char* path : {"v2/ticket.post", "v2/ticket.rate"}) {
        server->GetFaults().Add({.Path = path, .Status = 500});
        Tap("Send");
        ASSERT_TRUE(Sees("[500]"));
        EXPECT_EQ(Find("Thanks!") != nullptr, path == std::string_view("v2/ticket.post"))
            << "the words are sent only once";
        Tap("OK");
        ASSERT_TRUE(IsGone("OK"));
    }
    Tap("Send");
    ASSERT_TRUE(Sees("Thank you!"));
    EXPECT_EQ(Find("_messageInput"), nullptr);
    Rest();
    ticket = Saved()["Tickets"].Items()[0];
    EXPECT_EQ(ticket["rating"], 4);
    EXPECT_EQ(ticket["messages"].Items()[1]["text"], "It was green") << "without an empty line";
    // The entry of the rating comes after the words, so they are the last message but one.
    EXPECT_EQ(ticket["messages"].Items().end()[-2]["text"], "Thanks!") << "the rating is the last word";

    // The back key leads from the talk to the list, and from there to where the player came from.
    Press(Key::Escape);
    ASSERT_TRUE(Sees("Your letters"));
    Press(Key::Escape);
    ASSERT_TRUE(Sees("First steps on the island"));
}

TEST_F(OverlayTest, AClosedLetterTakesMessagesOnceItIsOpenedAgain) {
    SendLetter();
    Tap("Letter #1001");
    ASSERT_TRUE(Sees("_messageInput"));
    for (const char* closed : {"Closed", "Rejected"}) {
        // Solved keeps the field, the closing status takes it away, and Open brings it back, for
        // both ways of closing.
        for (const char* status : {"Solved", closed, "Open"}) {
            ASSERT_TRUE(server->AnswerTicket(Json::Object{{"Status", status}}));
            Step(Duration::Seconds(61));
            // Compares pointers, which works because the list holds `closed` itself.
            EXPECT_TRUE(status == closed ? IsGone("_messageInput") : Sees("_messageInput")) << status;
        }
    }
    ASSERT_TRUE(server->AnswerTicket(Json::Object{{"Status", "Solved"}}));
    Step(Duration::Seconds(61));
    ASSERT_TRUE(Sees("_starButtons"));
    Rest();
    TapAt(*Find("_starButtons")->Children()[3], {});
    // Rating closes the letter, so the field goes here as well.
    Tap("Send");
    ASSERT_TRUE(IsGone("_messageInput"));
    Rest();
    ASSERT_TRUE(server->AnswerTicket(Json::Object{{"Status", "Open"}}));
    Step(Duration::Seconds(61));
    EXPECT_TRUE(Sees("_messageInput")) << "also once it was rated";
}

TEST_F(OverlayTest, AMergedLetterNamesTheOtherIfItIsKnown) {
    SendLetter();
    // Three notices of the same type: one with both numbers, one with an empty record and one that
    // isn't JSON at all.
    server->GetFaults().Add({.Path = "v2/ticket.messages", .Body = R"([
        {"type": 4, "role": 2, "text": "{\"from\": 1001, \"to\": 1002}"},
        {"type": 4, "role": 2, "text": "{}"},
        {"type": 4, "role": 2, "text": "merged"}])"});
    Tap("Letter #1001");
    // The open letter is number 1001, the one in `from`, so it tells where it goes on.
    ASSERT_TRUE(Sees("This letter continues in number"));
    EXPECT_EQ(Find("This now includes"), nullptr) << "no letter has number 0";
}

// With a keyboard that takes half of the screen.
TEST_F(OverlayTest, WhatIsTypedAndWhatIsNewStaysInSight) {
    // The keyboard will take the lower half of the screen.
    Engine::Device().ScreenKeyboard = 0.5f;
    // The lower edge, from the keyboard's upper one.
    const auto above = [](std::string_view name) {
        // A result above 0 means that even the object's lower edge is clear of the keyboard. The
        // object has to be in sight, since the result of Find is used unchecked.
        const SceneObject& object = *Find(name);
        const engine::Vec2 corner{0, object.Rectangle()->Area().Y};
        return engine::Camera::Ui().WorldToScreen(object.ToWorld(corner)).Y -
               Engine::Input().KeyboardHeight();
    };
    Open();
    Tap("_ticketsButton");
    Tap("Write to us");
    Tap("_message");
    Rest();
    EXPECT_GT(Engine::Input().KeyboardHeight(), 0);
    EXPECT_GT(above("_message"), 0);
    Type("Help!");
    EXPECT_TRUE(Sees("What happened?")) << "it stands above the text";
    // Tapping needs a place on the screen, and the field may have been scrolled out of it.
    Engine::Scenes().FindComponent<TicketFormWindow>()->Object().GetInChildren<engine::ScrollView>()->Reveal(
        *Find("_email")->Rectangle());
    Tap("_email");
    Rest();
    EXPECT_GT(above("_email"), 0);
    Type("nobody");
    Tap("Send");
    ASSERT_TRUE(Sees("can't be right"));
    Rest();
    EXPECT_GT(above("_emailError"), 0) << "the form goes to what is wrong";
    Tap("_email");
    Type("@example.org");
    Tap("Send");
    Tap("Letter #1001");
    ASSERT_TRUE(Sees("_messageInput"));
    auto& talk = *Engine::Scenes().FindComponent<TicketWindow>();
    Tap("_messageInput");
    // Ten messages are meant to outgrow the view. After each the talk has to be at its end, and
    // the field above the keyboard.
    for (int i = 0; i < 10; ++i) {
        Type("Hello? " + std::to_string(i));
        Tap("_sendMessageButton");
        ASSERT_TRUE(Sees("Hello? " + std::to_string(i)));
        Rest();
        ASSERT_TRUE(talk.IsAtBottom()) << i;
        ASSERT_GT(above("_messageInput"), 0);
    }
    const auto hear = [&](const char* text) {
        ASSERT_TRUE(server->AnswerTicket(Json::Object{{"Text", text}}));
        Step(Duration::Seconds(61));
        ASSERT_TRUE(Sees(text));
        Rest();
    };
    // A reader at the end of the talk is taken along to the new message.
    hear("An answer");
    EXPECT_TRUE(talk.IsAtBottom());
    // One who has scrolled up stays there, because jumping to the end would take away what is
    // being read.
    talk.ScrollToTop();
    hear("Another one");
    EXPECT_FALSE(talk.IsAtBottom()) << "the player is reading something else";
}

TEST_F(OverlayTest, NothingTypedIsLostWhenTheServerFails) {
    Open();
    Tap("_ticketsButton");
    Tap("Write to us");
    Tap("_message");
    Type("Help!");
    // Sends, expects the notice, dismisses it and makes sure that the text is still in the form.
    const auto fail = [&](const char* notice) {
        Tap("Send");
        ASSERT_TRUE(Sees(notice));
        Tap("OK");
        ASSERT_TRUE(IsGone("OK"));
        ASSERT_TRUE(Sees("Help!"));
    };
    server->GetFaults().Add({.Path = "v2/ticket.create", .Status = 500});
    fail("[500]");
    // How many letters the server should have so far. It is also the last digit of the newest
    // number, which works up to 9.
    int letters = 0;
    // Checks the server's count along with the number, so a letter that was stored twice would be
    // noticed.
    const auto arrives = [&](int number) {
        Tap("Send");
        ASSERT_TRUE(Sees("Letter #100" + std::to_string(letters = number)));
        EXPECT_EQ(Saved()["Tickets"].Items().size(), letters);
    };
    const auto writeAnother = [&] {
        Tap("Write to us");
        Tap("_message");
        Type("Help!");
    };
    // The letter is stored both times, but its answer is cut off in one round and garbled in the
    // other. The client can't know whether it has arrived.
    for (const bool isDropped : {true, false}) {  // only the answer is lost
        server->GetFaults().Add({.Path = "v2/ticket.create", .Drop = isDropped, .Damage = !isDropped});
        fail("can't be reached");
        // Before sending again the client looks whether the letter is there already. Here that
        // look fails, too, so it must not send yet.
        server->GetFaults().Add({.Path = "v2/ticket.messages", .Drop = isDropped, .Damage = !isDropped});
        fail("can't be reached");  // nor can it be looked for
        // Now the look succeeds and finds the letter, so the count goes up by one for three
        // presses of Send.
        arrives(letters + 1);
        writeAnother();
    }
    server->GetFaults().Add({.Path = "v2/ticket.create", .Drop = true});
    fail("can't be reached");
    // With an address it is no longer the same letter. The stored one without it doesn't stand for
    // this one, and both are counted.
    Tap("_email");
    Type("ann@example.org");
    const int port = server->Port();
    server.reset();
    fail("can't be reached");
    // The same port as before, because the client keeps the address it was given in Begin.
    Start(port);
    arrives(letters + 2);  // the first one has arrived, too, without the address
    writeAnother();
    // This one has not arrived, although others read the same.
    server.reset();
    // Nothing was stored this time. The earlier letters with the same text must not be taken for
    // this one, or it would be lost.
    fail("can't be reached");
    Start(port);
    arrives(letters + 1);
    Tap("Letter #1005");
    server->GetFaults().Add({.Path = "v2/ticket.post", .Status = 503});
    Tap("_messageInput");
    Type("Hello?");
    Tap("_sendMessageButton");
    ASSERT_TRUE(Sees("[503]"));
    Tap("OK");
    ASSERT_TRUE(IsGone("OK"));
    EXPECT_EQ(Find("typed")->Get<engine::Label>()->Text(), "Hello?");
    // The text is back in a field where it can be edited, not among the messages of the talk.
    EXPECT_TRUE(Find("typed")->GetInParents<engine::InputField>());
}

// The player writes on, or is elsewhere, when it turns out that something did not arrive.
TEST_F(OverlayTest, MessagesThatFailComeBackToTheirField) {
    // The text that a field holds now, whether it was typed, restored or put back after a failure.
    const auto field = [](std::string_view name) {
        return Find(name)->GetInChildren<engine::InputField>(true)->Text();
    };
    const auto write = [&](const char* letter) {
        Tap("_message");
        Type(letter);
        Tap("Send");
        ASSERT_TRUE(Sees("Your letters"));
    };
    Open();
    Tap("_ticketsButton");
    Tap("Write to us");
    write("A crab");
    Tap("Write to us");
    write("A gull");
    Tap("Letter #1001");
    ASSERT_TRUE(Sees("_messageInput"));

    // Keeps the answer to the first message back; once let go it will be a failure.
    HoldAnswers("v2/ticket.post", 1, 503);
    Tap("_messageInput");
    // Messages go out one after the other: "Second" isn't sent while "First" has no answer.
    for (const char* text : {"First", "Second"}) {
        Type(text);
        Tap("_sendMessageButton");
    }
    Type("Third");
    ASSERT_TRUE(AreHeld());
    LetGo();
    // Added after LetGo, which would have cleared it.
    server->GetFaults().Add({.Path = "v2/ticket.post", .Status = 503});  // the second waited for the first
    ASSERT_TRUE(Sees("[503]"));
    Type("!");  // the text that was begun goes on
    Tap("OK");
    ASSERT_TRUE(IsGone("OK"));
    // What failed comes back in the order in which it was sent, a line for each message, and
    // before the words that were begun meanwhile.
    EXPECT_EQ(field("_messageInput"), "First\nSecond\nThird!");

    // An empty answer is an answer, too.
    server->GetFaults().Add({.Path = "v2/ticket.post", .Body = "null"});
    Tap("_sendMessageButton");
    ASSERT_TRUE(Sees("Third"));
    Rest();
    EXPECT_EQ(Find("OK"), nullptr);
    EXPECT_EQ(field("_messageInput"), "");

    HoldAnswers("v2/ticket.post", 1, 503);
    Type("Lost on the way");
    Tap("_sendMessageButton");
    Type("Begun");
    Press(Key::Escape);
    Tap("Letter #1002");
    ASSERT_TRUE(Sees("_messageInput"));
    // Unsent text belongs to its talk and doesn't show up in another one.
    EXPECT_EQ(field("_messageInput"), "");
    ASSERT_TRUE(AreHeld());
    LetGo();
    ASSERT_TRUE(Sees("[503]")) << "the failure is told on other pages, too";
    Tap("OK");
    ASSERT_TRUE(IsGone("OK"));
    Press(Key::Escape);
    Tap("Letter #1001");
    ASSERT_TRUE(Sees("_messageInput"));
    // The message failed while another letter was open, and still went back to the talk where it
    // was written.
    EXPECT_EQ(field("_messageInput"), "Lost on the way\nBegun");

    // If the server's answer has no messages, the known ones stay.
    server->GetFaults().Add({.Path = "v2/ticket.messages", .Body = "[]"});
    Step(Duration::Seconds(61));
    Rest();
    EXPECT_TRUE(Find("A crab"));

    // What is on its way stays in sight when an answer comes meanwhile.
    HoldAnswers("v2/ticket.post");
    // Sends the text that came back, "Lost on the way" and "Begun", as one message.
    Tap("_sendMessageButton");
    ASSERT_TRUE(AreHeld());
    ASSERT_TRUE(server->AnswerTicket(Json::Object{{"Ticket", 1001}, {"Text", "Found it"}}));
    // Makes the client look for news now, instead of after a minute.
    SupportEvents::MessageCameEvent().Invoke(1);
    // A hundred frames, half a second or more, for the news to arrive. The message on its way has
    // to be there in each of them, not just at the end.
    for (int i = 0; i < 100; ++i) {
        Step();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        ASSERT_TRUE(Find("Begun"));
    }
    LetGo();
    ASSERT_TRUE(Sees("Found it")) << "without waiting for the next look";
    EXPECT_TRUE(Find("Begun"));
}

// After a letter was sent, and on the way back from one.
TEST_F(OverlayTest, KnownLettersAreShownBeforeTheListComes) {
    Open();
    Tap("_ticketsButton");
    Tap("Write to us");
    Tap("_message");
    Type("A crab");
    // Two lists are kept back: the one asked for after sending, and the one asked for on the way
    // back from the letter.
    HoldAnswers("v2/ticket.list", 2);
    Tap("Send");
    // The list hasn't come yet, so this entry is made from what the client knows itself.
    Tap("Letter #1001");
    ASSERT_TRUE(Sees("_messageInput"));
    Press(Key::Escape);
    ASSERT_TRUE(Sees("Your letters"));
    EXPECT_TRUE(Find("Letter #1001"));
    ASSERT_TRUE(AreHeld());
    LetGo();
    Rest();  // until the server has heard that the letter was read

    ASSERT_TRUE(server->AnswerTicket(Json::Object{{"Ticket", 1001}, {"Text", "Which one?"}}));
    SupportEvents::MessageCameEvent().Invoke(1);
    ASSERT_TRUE(Sees("_unreadIcon"));
    Tap("Letter #1001");
    ASSERT_TRUE(Sees("_messageInput"));
    // The new list is held, so the mark has to go by the client's own knowledge that the letter
    // was opened.
    HoldAnswers("v2/ticket.list");
    Press(Key::Escape);
    ASSERT_TRUE(Sees("Your letters"));
    EXPECT_EQ(Find("_unreadIcon"), nullptr) << "it has been read";
    LetGo();
}

TEST_F(OverlayTest, ALetterIsSentOnce) {
    Open();
    Tap("_ticketsButton");
    Tap("Write to us");
    Tap("_message");
    Type("A crab");
    // Sends and gives up waiting while the answer is held. The request has reached the server by
    // then and can't be taken back.
    const auto sendSlowly = [&] {
        HoldAnswers("v2/ticket.create");
        Tap("Send");
        ASSERT_TRUE(Sees("One moment"));
        ASSERT_TRUE(AreHeld());
        Press(Key::Escape);
        ASSERT_TRUE(IsGone("One moment"));
    };
    sendSlowly();
    Press(Key::Escape);
    Tap("_ticketsButton");
    Tap("Write to us");
    // The same text again while the first request is still open. It has to join that request and
    // not make a second letter.
    Tap("Send");
    Rest();
    LetGo();
    ASSERT_TRUE(Sees("Letter #1001"));
    EXPECT_EQ(Saved()["Tickets"].Items().size(), 1);

    // The player goes on typing before the answer comes: that is another letter.
    Tap("Write to us");
    Tap("_message");
    Type("A gull");
    sendSlowly();
    Tap("_message");
    // Changes the text while "A gull" is on its way. The answer then concerns the old text and
    // must not empty the field.
    Type(" and a cat");
    LetGo();
    Rest();
    EXPECT_EQ(Saved()["Tickets"].Items().size(), 2);
    EXPECT_TRUE(Sees("A gull and a cat"));
    // The form stays open as well, because its letter isn't the one that has arrived.
    EXPECT_TRUE(Find("_message"));
}

TEST_F(OverlayTest, UnsentTextOutlivesTheProgram) {
    const auto field = [](std::string_view name) {
        return Find(name)->GetInChildren<engine::InputField>(true)->Text();
    };
    const auto openForm = [&] {
        Support::Service()->ShowCreateTicket();
        ASSERT_TRUE(Sees("_message"));
        ASSERT_TRUE(IsGone("One moment"));
        Rest();
    };
    const auto openTalk = [&] {
        Support::Service()->ShowTicketList();
        Tap("Letter #1001");
        ASSERT_TRUE(Sees("_messageInput"));
        Rest();
    };
    const std::string lines = "It was green\nand had\na feather";
    openForm();
    Tap("_message");
    Type("My hat");
    EXPECT_EQ(Drafts().find("My hat"), std::string::npos) << "drafts aren't written with every key";
    // Saving follows some time after the last key, and two seconds are enough for it.
    Step(Duration::Seconds(2));
    Step();
    EXPECT_NE(Drafts().find("My hat"), std::string::npos);
    // No time passes after these words, so it is the pause that has to save them.
    Type(" is gone");
    EndInBackground("somebody else");
    openForm();
    // Drafts are kept by player. The next one sees nothing of them, and typing here doesn't
    // overwrite them, as the return to the first player shows.
    EXPECT_EQ(field("_message"), "");
    Tap("_message");
    Type("Mine");
    EndInBackground();
    openForm();
    EXPECT_EQ(field("_message"), "My hat is gone");
    Tap("_message");
    Press(Key::End);
    // Empty lines at the end aren't sent, so the draft differs from the letter that the server
    // will have. It must be recognised all the same.
    Type("\n");

    // First the letter doesn't arrive. Then it does, but the program ends before the answer comes.
    for (const int status : {503, 0}) {
        HoldAnswers("v2/ticket.create", 1, status);
        Tap("Send");
        ASSERT_TRUE(AreHeld());
        EndInBackground();
        LetGo();
        Support::Service()->ShowCreateTicket();
        // The second time the letter has arrived, so the client shows it in the list and doesn't
        // offer the form.
        if (status == 0) break;
        ASSERT_TRUE(Sees("My hat is gone"));
        ASSERT_TRUE(IsGone("One moment"));
    }
    ASSERT_TRUE(Sees("Letter #1001"));
    EXPECT_EQ(Saved()["Tickets"].Items().size(), 1);

    // The same in a talk, where the second waits for the answer to the first.
    Tap("Letter #1001");
    Tap("_messageInput");
    HoldAnswers("v2/ticket.post");
    // The same words twice on purpose. One has arrived when the program ends and the other hasn't,
    // so comparing texts alone would drop both.
    for (const std::string& text : {std::string("Hello?"), std::string("Hello?"), lines}) {
        Type(text);
        Tap("_sendMessageButton");
    }
    Type("Begun");
    ASSERT_TRUE(AreHeld());
    EndInBackground();
    LetGo();
    // On a phone the program is gone and sends no more messages. Here it goes on, so the server refuses them.
    server->GetFaults().Add({.Path = "v2/ticket.post", .Times = 2, .Status = 503});
    // Goes on from the count of the held answer: two refusals more, one for each message that was
    // waiting.
    held += 2;
    ASSERT_TRUE(AreHeld());
    openTalk();
    // One "Hello?" is gone, as it was delivered. The other comes back with the remaining message
    // and the words that were begun.
    EXPECT_EQ(field("_messageInput"), "Hello?\n" + lines + "\nBegun");
    const float height = Find("_messageInput")->Rectangle()->Size().Y;
    Tap("_messageInput");
    Press(Key::End);
    Type("!");
    Rest();
    // Another character on the last line needs no more room. An equal height shows that the field
    // had its full size as soon as the talk was opened.
    EXPECT_EQ(Find("_messageInput")->Rectangle()->Size().Y, height) << "the field has grown with its text";
    Tap("_sendMessageButton");
    ASSERT_TRUE(Sees("Begun!"));
    Step(Duration::Seconds(2));
    Rest();
    EXPECT_EQ(Drafts().find("Hello?"), std::string::npos) << "what has arrived is not kept";

    // The words that go with a rating are kept, too.
    ASSERT_TRUE(server->AnswerTicket(Json::Object{{"Text", "Found"}, {"Status", "Solved"}}));
    Step(Duration::Seconds(61));
    ASSERT_TRUE(Sees("How did we do?"));
    Rest();
    TapAt(*Find("_starButtons")->Children()[3], {});
    Tap("Add a few words");
    Type("Thanks!");
    EndInBackground();
    openTalk();
    EXPECT_EQ(field("_rateMessage"), "Thanks!");
    EXPECT_FALSE(Find("_rateMessage")->GetInChildren<engine::InputField>()->IsFocused())
        << "no keyboard covers the answer";
    TapAt(*Find("_starButtons")->Children()[3], {});
    // The words of the rating are refused, and the program ends before it learns of that.
    HoldAnswers("v2/ticket.post", 1, 503);
    Tap("_sendRateButton");
    ASSERT_TRUE(AreHeld());
    EndInBackground();
    LetGo();
    openTalk();
    EXPECT_EQ(field("_rateMessage"), "Thanks!");
    // They come back to the field of the rating and not to the one for messages.
    EXPECT_EQ(field("_messageInput"), "");
}

TEST_F(OverlayTest, EachTalkShowsItsOwnPictures) {
    TakePhoto("hat.png", 300, 200);
    Open();
    Tap("_ticketsButton");
    Tap("Write to us");
    Tap("_message");
    Type("My hat");
    Tap("_addFileButton");
    Tap("cell");
    Tap("Send");
    ASSERT_TRUE(Sees("Your letters"));
    Tap("Write to us");
    Tap("_message");
    Type("No hat");
    Tap("Send");
    ASSERT_TRUE(Sees("Letter #1002"));

    // Counts the pictures that can be seen: views in use whose image has come. A view that still
    // waits for its image doesn't count.
    const auto pictures = [] {
        const auto& talk = Engine::Scenes().FindComponent<TicketWindow>()->Object();
        return std::ranges::count_if(talk.GetAllInChildren<ImageView>(), [](const ImageView* view) {
            const auto* image = view->Object().FindBelow("_image")->Get<engine::Image>();
            return view->Object().IsActive() && image->GetSprite();
        });
    };
    // Opens a letter, waits for its number of pictures and goes back to the list, ready for the
    // next look.
    const auto look = [&](const char* letter, const char* text, int count) {
        Tap(letter);
        ASSERT_TRUE(Sees("_messageInput"));
        ASSERT_TRUE(Sees(text));
        EXPECT_TRUE(StepUntil([&] { return pictures() == count; })) << letter;
        Press(Key::Escape);
        ASSERT_TRUE(Sees("Your letters"));
    };
    // A picture that failed to come is fetched again.
    const std::string picture =
        Saved()["Tickets"].Items()[0]["messages"].Items()[0]["attachment"].Items()[0]["file"].AsString();
    // Fails once. The first look has no picture, and the second has to ask again instead of
    // remembering the failure.
    server->GetFaults().Add({.Path = "support/attached/" + picture, .Status = 500});
    look("Letter #1001", "My hat", 0);
    look("Letter #1001", "My hat", 1);
    // Right after a talk with a picture: nothing of it may be left in this one.
    look("Letter #1002", "No hat", 0);
    look("Letter #1001", "My hat", 1);

    Tap("Letter #1002");
    Tap("_addFileButton");
    Tap("cell");
    // No text was typed, so the message consists of the picture alone.
    Tap("_sendMessageButton");
    EXPECT_TRUE(StepUntil([&] { return pictures() == 1; })) << "an answer may be a picture";
}

TEST_F(OverlayTest, TheSearchFieldHidesForLongListsOnly) {
    std::string words;
    // 500 times 10 letters make an answer that is longer than the screen, just like the list of
    // questions. The length can't be what makes the difference.
    for (int i = 0; i < 500; ++i)
        words += "and so on ";
    const Json article(Json::Object{{"type", int(ArticleType::Text)}, {"text", words}});
    Json::Array questions;
    // Two digits for each number, so that no title is part of another.
    for (int i = 10; i < 40; ++i) {
        const std::string title = "Tale " + std::to_string(i);
        questions.push_back(Json::Object{{"id", title}, {"title", title}, {"article", Json::Array{article}}});
    }
    const Json topic(Json::Object{{"title", "Tales"}, {"questions", questions}});
    server->GetFaults().Add({.Path = "support/faq/en.json", .Body = Json(Json::Array{topic}).Write()});
    const auto scrollToEnd = [this] {
        // Rests before, so that the list has its final size, and after, so that the field has time
        // to hide.
        Rest();
        Find("_scrollView")->Get<engine::ScrollView>()->SetNormalizedPosition({0, 0});
        Rest();
    };
    Support::ShowFaq();
    Tap("Tales");
    ASSERT_TRUE(Sees("Tale 10"));
    scrollToEnd();
    EXPECT_FALSE(Find("_searcher"));
    Tap("Tale 39");
    ASSERT_TRUE(Sees("and so on"));
    scrollToEnd();
    EXPECT_TRUE(Find("_searcher"));
    EXPECT_TRUE(Find("_ticketsButton"));
    Press(Key::Escape);
    // Back on the list, which had hidden the field, it has to be in sight again.
    ASSERT_TRUE(Sees("Tale 10"));
    Rest();
    EXPECT_TRUE(Find("_searcher")) << "the page begins anew";
}

// Even if hardly anything of the list is out of sight.
TEST_F(OverlayTest, AListRestsWhereItIsDragged) {
    constexpr size_t Most = 16;
    Json::Array questions;
    for (size_t i = 1; i <= Most; ++i) {
        // Titles of 1 to 16 letters x, so the length of the search text decides how many of them
        // match.
        const std::string title(i, 'x');
        questions.push_back(Json::Object{{"id", title}, {"title", title}});
    }
    const Json topic(Json::Object{{"title", "Tales"}, {"questions", questions}});
    server->GetFaults().Add({.Path = "support/faq/en.json", .Body = Json(Json::Array{topic}).Write()});
    Support::ShowFaq();
    ASSERT_TRUE(Sees("Tales"));
    auto& window = *Engine::Scenes().FindComponent<FaqListWindow>();
    for (size_t found = 1; found <= Most; ++found) {
        // Sixteen letters match one title and a single letter matches all sixteen. The list grows
        // by one question a round, from too short to scroll onwards, and passes the lengths that
        // barely exceed the view.
        window.SearchText(std::string(Most + 1 - found, 'x'));
        Rest();
        const SceneObject& list = *Find("_searchScrollView");
        const engine::Vec2 at =
            engine::Camera::Ui().WorldToScreen(list.ToWorld(list.Rectangle()->Area().Center()));
        Engine::Input().Press(at);
        // The finger moves up by 300 pixels, which pulls the list towards its end.
        for (const float way : {0.f, 20.f, 300.f}) {
            Engine::Input().Move({at.X, at.Y + way});
            Step();
        }
        Engine::Input().Release({at.X, at.Y + 300});
        Rest();
        Rest();
        // Less than one unit may be hidden below. The list must stay at its end and not slip back
        // after the finger has left.
        EXPECT_LT(list.Get<engine::ScrollView>()->Hidden().Bottom, 1) << found << " questions";
    }
}

TEST_F(OverlayTest, QuestionsBelongToTheLanguageInWhichTheyWereAskedFor) {
    Support::InitFaq();
    // Changes the language while the request is under way. The answer is English and has to be
    // saved as such.
    Localization::SetLanguage("ru");
    ASSERT_TRUE(StepUntil([&] { return std::filesystem::exists(folder / "game/Support/FAQ_en.byte"); }));
    EXPECT_FALSE(std::filesystem::exists(folder / "game/Support/FAQ_ru.byte"));
    // The language is kept outside this test's objects, so it is set back.
    Localization::SetLanguage("en");
}

TEST_F(OverlayTest, WhoCantReadTheQuestionsCanStillWrite) {
    // The client can't begin its session, so there are no questions to show, and the form takes
    // their place.
    server->GetFaults().Add({.Path = "v2/support.init", .Status = 500});
    Support::ShowFaq();
    ASSERT_TRUE(Sees("[500]"));
    Tap("OK");
    ASSERT_TRUE(Sees("A letter to us"));
    // No page lies behind the form in this case, so one press leads out.
    Press(Key::Escape);
    ASSERT_TRUE(StepUntil([] { return !Canvas(); }));
}

TEST_F(OverlayTest, WhoHearsThatItHasClosedCanOpenItAgain) {
    Open();
    auto& closed = Support::Service()->SupportOverlayCloseEvent;
    // Opens the client from inside the event that tells of its closing, before the closing has
    // come to an end.
    const auto open = engine::on<&SupportService::ShowFaq>(Support::Service());
    closed.Add(open);
    Press(Key::Escape);
    // Taken away at once. Otherwise the next closing, at the end of the test, would open the
    // client again.
    closed.Remove(open);
    EXPECT_TRUE(StepUntil([] { return Support::IsOpen(); }));
}

// However early the player turns back, the way out is free and nothing is left behind.
TEST_F(OverlayTest, TheBackKeyAlwaysLeadsOut) {
    Engine::Http().SetWaiting(false);
    // Twenty rounds with 33 to 90 frames before the key is pressed, so that it falls into
    // different moments of the opening.
    for (int frames = 1; frames < 60; frames += 3) {
        server->GetFaults().Clear();
        // Without a path the fault meets every request, and without a limit it stays until it is
        // cleared.
        server->GetFaults().Add({.Times = 0, .Delay = Duration::Hours(1)});
        Support::ShowFaq();
        for (int i = 0; i < 32 + frames; ++i)
            Step();
        ASSERT_TRUE(Support::IsOpen());
        Press(Key::Escape);
        // Checked right after the key: closing must not wait for the requests that are still held.
        EXPECT_FALSE(Support::IsOpen()) << frames;
    }
    server->GetFaults().Clear();
    Engine::Http().SetWaiting(true);
    ASSERT_TRUE(StepUntil([] { return !Canvas(); }));

    Open();
    Tap("First steps on the island");
    Rest();
    Engine::Http().SetWaiting(false);
    server->GetFaults().Add({.Times = 0, .Delay = Duration::Hours(1)});
    // The answer has pictures, and they are held like everything else, so the page can't be shown
    // yet.
    Tap("How do I repair");
    ASSERT_TRUE(Sees("One moment"));
    Press(Key::Escape);  // ends the wait
    ASSERT_TRUE(IsGone("One moment"));
    ASSERT_TRUE(Sees("How do I repair"));
    // From here each press goes one page back: from the questions to the topics, and from the
    // topics out of the client.
    Press(Key::Escape);
    ASSERT_TRUE(Sees("Your progress"));
    Press(Key::Escape);
    EXPECT_FALSE(Support::IsOpen());
    server->GetFaults().Clear();
}

}  // namespace
}  // namespace KelvorinSDK
