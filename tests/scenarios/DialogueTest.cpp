// What people say in the scenes, read with a finger.
#include "engine/base/Contains.h"
#include "location/Finger.h"
#include "scenarios/ColoredWords.h"
#include "scenarios/ScenesFixture.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/dialogue/TextHandler.h"
#include "windows/dialogue/WindowDialogue.h"

namespace game {
namespace {

// The second argument is how many letters are fully visible. The next two are fainter, two more
// fainter still, and the rest is in the text with no opacity at all: with 2 of ten letters that is
// ab, cd, ef and ghij. With 6 the two fading pairs reach the end, so the plain text comes back
// without tags. Letters are counted in UTF-32, so Cyrillic ones, which take two bytes in UTF-8,
// are never cut in half.
TEST(Typing, FadesInLetterByLetter) {
    EXPECT_EQ(TextHandler::Typed(U"abcdefghij", 2), "ab<alpha=#CC>cd<alpha=#44>ef<alpha=#00>ghij");
    EXPECT_EQ(TextHandler::Typed(U"abcdefghij", 4), "abcd<alpha=#CC>ef<alpha=#44>gh<alpha=#00>ij");
    EXPECT_EQ(TextHandler::Typed(U"abcdefghij", 6), "abcdefghij") << "near the end all of it is there";
    EXPECT_EQ(TextHandler::Typed(U"Привет, мир!", 2), "Пр<alpha=#CC>ив<alpha=#44>ет<alpha=#00>, мир!");
    // Brackets never show, and give their colour once they are passed.
    EXPECT_EQ(TextHandler::Typed(U"[ab] cdefghij", 2),
              "<color=#EF5906>a<alpha=#CC>b <alpha=#44>c<alpha=#00>defghij");
    // The whole line at once has both colour tags. In the half typed line above, the opening
    // bracket counts as a letter: of the first 2, only the a is seen.
    EXPECT_EQ(ColoredWords::In("[ab] cd"), "<color=#EF5906>ab</color> cd");
    // Unpaired and neighbouring brackets are included. Counting on past the length covers the last
    // steps of the fading too: for [a] the values are 2, 4 and 6.
    for (const std::u32string_view line : {U"[a]", U"a [b] c [d] e", U"]][[", U"ab[c][d][e][f]"})
        for (size_t printed = 2; printed < line.size() + 4; printed += 2)
            EXPECT_EQ(TextHandler::Typed(line, printed).find('['), std::string::npos);
}

class DialogueTest : public ScenesTest {
protected:
    // The result of TryGet is used unchecked, so a scene must have brought up the dialogue window
    // before this is called.
    WindowDialogueView& View() {
        return static_cast<WindowDialogueView&>(
            managers.WindowsManager->Provider().TryGet(WindowType::UI_Window_Dialogue)->View());
    }
    bool IsOpen() const { return managers.WindowsManager->CurrentType() == WindowType::UI_Window_Dialogue; }
    // Gives the figure of the first actor on that side, or null when nobody stands there. The
    // tests use it unchecked, so they ask only for sides where someone has already spoken.
    const Figure* On(DialogueSide side) {
        for (const auto& actor : View().Actors)
            if (actor->Side() == side) return actor->Object().GetInChildren<Figure>();
        return nullptr;
    }
    std::string Text() { return View().Text->Object().GetInChildren<Label>()->Text(); }
    void Tap(const Component& control) { finger.Tap(Finger::On(control)); }

    Finger finger{game};
};

TEST_F(DialogueTest, IsReadLineByLine) {
    // Must exist before the scene starts, since its lines are checked at the very end.
    const ShownLog log{Channel::Scenario};
    Play(R"([{"Say": "A long and winding line that takes a while", "By": "Tidewick"},
             {"Say": "B", "By": "Marlen", "Side": "right", "Mood": "Happy"},
             {"Say": "C", "By": "Marlen"}, {"Say": "D", "By": "Borlo", "Mood": "Nonsense"}])");
    ASSERT_TRUE(IsOpen());
    finger.Wait(0.6);
    EXPECT_TRUE(View().Text->IsTextAnimationPlaying());
    // Pressed and released by hand so that only two frames pass. The long line cannot finish
    // typing in that time, so it is the tap that completes it.
    Engine::Input().Press(Finger::On(*View().NextArea));
    game.Step();
    Engine::Input().Release(Finger::On(*View().NextArea));
    game.Step();
    EXPECT_FALSE(View().Text->IsTextAnimationPlaying()) << "the first tap shows the whole line";
    EXPECT_EQ(Text(), "A long and winding line that takes a while");

    Tap(*View().NextArea);
    finger.Wait(1);
    EXPECT_EQ(Text(), "B");
    EXPECT_EQ(On(DialogueSide::right)->Playing(), "Happy");
    EXPECT_LT(On(DialogueSide::left)->GetTint().R, 0.7f) << "who listens is dim";
    EXPECT_EQ(On(DialogueSide::right)->GetTint().R, 1);
    // Escape must not close a conversation, or the scene would lose the lines that are left.
    Engine::Input().Tap(Key::Escape);
    finger.Wait(0.1);
    EXPECT_TRUE(IsOpen());

    Tap(*View().NextArea);
    EXPECT_EQ(Text(), "C") << "nobody new speaks: no bubble pops up";
    Tap(*View().NextArea);
    finger.Wait(1);
    // There is no animation for the mood Nonsense, so the figure falls back to the default one
    // instead of standing still or failing.
    EXPECT_EQ(On(DialogueSide::left)->Playing(), "Dialogue_Default") << "Borlo took Tidewick's place";
    Tap(*View().NextArea);
    EXPECT_FALSE(IsOpen());
    ExpectFree();
    EXPECT_TRUE(Contains(log.Lines, "SIDE: right NAME: QV_UI_Character_Marlen EMOTION: Happy TALK: True"));
}

// The next line may begin while its listener still slides in.
TEST_F(DialogueTest, HighlightsOnlyTheSpeakerForAHurriedReader) {
    Play(R"([{"Say": "A", "By": "Tidewick"}, {"Say": "B", "By": "Borlo", "Side": "right"},
             {"Say": "C", "By": "Tidewick"}])");
    finger.Wait(1);
    // Three taps for three lines end on C and not after it, because a tap on a line that is still
    // being typed only completes it. The first leaves A, the second completes B, the third moves
    // on to C.
    for (int i = 0; i < 3; ++i)
        finger.Touch(Finger::On(*View().NextArea), 0.2);
    finger.Wait(1);
    EXPECT_EQ(Text(), "C");
    EXPECT_EQ(On(DialogueSide::left)->GetTint().R, 1);
    EXPECT_LT(On(DialogueSide::right)->GetTint().R, 0.7f);
}

TEST_F(DialogueTest, IgnoresATapThatWasMeantForTheMap) {
    // The first conversation leaves its text in the window, so the check for A below also proves
    // that the old line has been replaced.
    Play(R"([{"Say": "What was said before", "By": "Tidewick"}])");
    finger.Wait(1);
    Tap(*View().NextArea);
    finger.Wait(1);
    Play(R"([{"Say": "A", "By": "Tidewick"}, {"Say": "B", "By": "Tidewick"}])");
    // A tap 0.2 seconds after the opening changes nothing, while one about half a second later
    // turns to the next line.
    finger.Wait(0.2);
    Tap(*View().NextArea);
    ASSERT_EQ(Text(), "A");
    finger.Wait(0.5);
    Tap(*View().NextArea);
    finger.Wait(0.5);
    EXPECT_EQ(Text(), "B");
}

TEST_F(DialogueTest, CanBeSkipped) {
    // The second tap on the button skips A, B and C together. The Wait ends that conversation, so
    // D belongs to a new one and needs a skip of its own.
    Play(R"([{"Say": "A", "By": "Tidewick"}, {"Say": "B", "By": "Marlen", "Side": "right"},
             {"Say": "C", "By": "Tidewick"}, {"Wait": 0.1}, {"Say": "D", "By": "Tidewick"}])");
    Tap(*View().SkipButton);
    finger.Wait(1);
    EXPECT_EQ(Text(), "A") << "that tap was meant for a window which the scene has closed";
    Tap(*View().SkipButton);
    finger.Wait(1);
    EXPECT_EQ(Text(), "D") << "only up to the end of the conversation";
    Tap(*View().SkipButton);
    ExpectFree();
}

TEST_F(DialogueTest, RefusesScenesWhereALineBlocksAnotherAct) {
    // Each act is put into one group with a line, so both would have to be played at once. Two
    // lines in separate groups are fine, as the other tests show.
    for (const char* beside :
         {R"({"Say": "A", "By": "Marlen"})", R"({"AwaitClosed": true})", R"({"Hold": "@Field_1 7,20"})"}) {
        EXPECT_THROW(Read("[[" + std::string(beside) + R"(, {"Say": "B", "By": "Tidewick"}]])"),
                     std::runtime_error);
    }
}

TEST_F(DialogueTest, SkipsALineWithoutAText) {
    auto scenario = Read(R"([{"Say": "A", "By": "Tidewick"}, {"Say": "B", "By": "Tidewick"}])");
    // Taken away after reading, so the director meets a line without a text while it plays. The
    // cast to a reference throws if the act is not a dialogue.
    dynamic_cast<DialogueDataPackage&>(*scenario->Acts[0].Data).TextData = nullptr;
    director.Play(scenario);
    finger.Wait(0.3);
    // An empty line takes no taps. The next one comes by itself, which is why B is there a second
    // later without any touch.
    EXPECT_FALSE(View().NextArea->IsInteractable());
    finger.Wait(1);
    EXPECT_EQ(Text(), "B");
    Tap(*View().NextArea);
    ExpectFree();
}

}  // namespace
}  // namespace game
