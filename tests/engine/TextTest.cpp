/*
 * Checks how text is parsed, broken into lines, measured and placed, without drawing it. The
 * layout tests change the fixture's style, hand it to the layout together with an area and a text,
 * and read back lines, characters and bounds. Character offsets count bytes in the source text,
 * tags included, and one entry past the last character marks the end. The last test leaves the
 * layout out and looks at the parser's plain text and spans alone.
 */
#include <gtest/gtest.h>

#include <array>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/render/RichText.h"
#include "engine/render/TextLayout.h"

namespace engine {
namespace {

class TextTest : public testing::Test {
protected:
    Engine engine{{.ResourcesFolder = BUILD_FOLDER "/resources",
                   .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                   .Window = false},
                  std::make_unique<SteppedClock>()};
    // The engine must be declared before the style, since members are initialised in order and the
    // font comes from the engine's assets. They are destroyed in reverse, so style and layout let
    // go before the engine does.
    TextStyle style{.Font = Engine::Assets().Resource<Font>("Fonts/Text"), .Size = 40};
    TextLayout layout;

    // The style is handed over anew with every text, so a test only has to change the style member
    // before its next call.
    void Set(std::string_view text, const Rect& area = {0, 0, 500, 300}) {
        layout.SetStyle(style);
        layout.SetArea(area);
        layout.SetText(text);
    }
    // The texts of the lines, without the spaces at their ends.
    std::vector<std::string> Lines() const {
        std::vector<std::string> lines(size_t(layout.LineCount()));
        const auto& characters = layout.Characters();
        // A character's bytes reach from its offset to the next one's, which the end entry
        // provides for the last character too. Slicing this way keeps letters of several bytes
        // whole.
        for (size_t i = 0; i + 1 < characters.size(); ++i) {
            const size_t begin = characters[i].Offset;
            lines[size_t(characters[i].Line)] +=
                layout.Text().substr(begin, characters[i + 1].Offset - begin);
        }
        // For a line of spaces alone the search finds nothing and returns npos; adding 1 wraps it
        // to 0, and the whole line is erased.
        for (std::string& line : lines)
            line.erase(line.find_last_not_of(" \n") + 1);
        return lines;
    }
};

using Strings = std::vector<std::string>;

TEST_F(TextTest, BreaksLinesWhereReadersExpectIt) {
    Set("Clear the debris, then rebuild the lighthouse", {0, 0, 400, 300});
    EXPECT_EQ(Lines(), (Strings{"Clear the debris,", "then rebuild the", "lighthouse"}));
    // A line break at the end opens one more, empty line, and an empty text still has one line.
    Set("one\n\ntwo\n");
    EXPECT_EQ(Lines(), (Strings{"one", "", "two", ""}));
    Set("");
    EXPECT_EQ(layout.LineCount(), 1);
    // A word that is too long is broken between letters, never within one.
    Set("Достопримечательность", {0, 0, 200, 300});
    EXPECT_GT(layout.LineCount(), 1);
    // The top two bits of a continuation byte in UTF-8 are 10, which is 2 after the shift. The
    // cast matters because char may be signed.
    for (const std::string& line : Lines())
        EXPECT_NE(uint8_t(line.front()) >> 6, 2) << line;  // it begins with a character's first byte
    // In the middle no line is left with a single word.
    const std::string text = "Your island will be here when you come back";
    Set(text, {0, 0, 800, 300});
    EXPECT_EQ(Lines(), (Strings{"Your island will be here", "when you come back"}));
    // The setting before this evened out the lines, five words over four. Left-aligned text fills
    // the first line as far as it goes, seven words, and leaves two.
    style.Align = TextAlign::Left;
    Set(text, {0, 0, 800, 300});
    EXPECT_EQ(Lines(), (Strings{"Your island will be here when you", "come back"}));
    style.Wrap = false;
    Set("Clear the debris, then rebuild the lighthouse", {0, 0, 400, 300});
    EXPECT_EQ(layout.LineCount(), 1);
}

TEST_F(TextTest, HiddenAndColouredLettersKeepTheirPlaces) {
    const std::string text = "Today we set sail for Avalon, and we won't be back before tomorrow";
    Set(text, {0, 0, 400, 300});
    // A copy, because the layout overwrites its characters with every new text.
    const auto whole = layout.Characters();
    // The tag is put before each letter in turn, as when a text is typed out with its rest hidden.
    // Line breaks and spacing must not depend on where it stands, or the letters would jump while
    // they appear.
    for (size_t typed = 0; typed < text.size(); ++typed) {
        Set(text.substr(0, typed) + "<alpha=#00>" + text.substr(typed), {0, 0, 400, 300});
        const auto& characters = layout.Characters();
        ASSERT_EQ(characters.size(), whole.size());
        for (size_t i = 0; i < whole.size(); ++i)
            ASSERT_EQ(characters[i].Area, whole[i].Area) << typed;
        // The tag is 11 bytes long, so the letter right after it starts that much further on in
        // the source.
        EXPECT_EQ(characters[typed].Offset, typed + 11);
    }
}

TEST_F(TextTest, AnEmojiOrAccentedLetterIsOneCharacter) {
    // Several of these consist of more than one code point: a letter with a combining breve, a
    // thumb with a skin tone, two emoji joined into one, a flag made of two letters, and a heart
    // with a variation selector.
    const std::array letters = {"a", "й", "и\u0306", "👍🏽", "👩‍🌾", "🇬🇧", "❤️"};
    std::string text;
    std::vector<size_t> offsets;
    for (const char* letter : letters) {
        offsets.push_back(text.size());
        text += letter;
    }
    Set(text);
    ASSERT_EQ(layout.Characters().size(), letters.size() + 1);
    for (size_t i = 0; i < letters.size(); ++i) {
        EXPECT_EQ(layout.Characters()[i].Offset, offsets[i]);
        // At size 40 these limits rule out both a letter without width and an emoji whose parts
        // stand side by side.
        EXPECT_GT(layout.Characters()[i].Area.Width, 10) << letters[i];
        EXPECT_LT(layout.Characters()[i].Area.Width, 60) << letters[i];
    }
    const Rect third = layout.Characters()[3].Area;
    // A point far above or below the line still finds the character by its horizontal place.
    // Beyond the end of the line the answer is the end entry, which is 7 here.
    EXPECT_EQ(layout.CharacterAt(third.Center() + Vec2{-5, 500}), 3u);
    EXPECT_EQ(layout.CharacterAt({1000, 0}), letters.size());
}

TEST_F(TextTest, ShrinksToItsAreaWhenItMay) {
    const std::string text = "Buy a bag of golden coins";
    const Rect area{0, 0, 300, 50};
    Set(text, area);
    EXPECT_GT(layout.Bounds().Height, area.Height);

    // A minimum size lets the text shrink from 40 until it fits. The check on the height leaves
    // some room; the width is held strictly.
    style.MinSize = 15;
    Set(text, area);
    EXPECT_LT(layout.FittedSize(), 40);
    EXPECT_GT(layout.FittedSize(), 15);
    EXPECT_LE(layout.Bounds().Height, area.Height + 20);
    EXPECT_LE(layout.Bounds().Width, area.Width + 0.1f);
    // A text that fits keeps the full size, and nothing remains of the smaller size found for the
    // text before.
    Set("OK", area);
    EXPECT_EQ(layout.FittedSize(), 40);

    // Even at 35 the text is too long for the area, so shrinking stops there and the text is cut
    // to one line.
    style.MinSize = 35;
    style.Ellipsis = true;
    Set(text, area);
    EXPECT_EQ(layout.FittedSize(), 35);
    EXPECT_EQ(layout.LineCount(), 1);
    EXPECT_LE(layout.Bounds().Width, area.Width + 0.1f);

    // After two lines the text ends with the given tail, however high the area is.
    style.MinSize = 0;
    style.MaxLines = 2;
    style.Tail = " more";
    Set(text, {0, 0, 200, 900});
    EXPECT_EQ(layout.LineCount(), 2);
    EXPECT_LE(layout.Bounds().Width, 200.1f);
    // The preferred height heeds the limit on lines as well, so it matches the two lines shown and
    // not the whole text.
    EXPECT_EQ(layout.PreferredHeight(200), layout.Bounds().Height);
}

TEST_F(TextTest, StandsWhereItIsAligned) {
    const Rect area{100, 50, 500, 300};
    for (int x = 0; x < 3; ++x) {
        for (int y = 0; y < 3; ++y) {
            style.Align = TextAlign(x);
            // The vertical values run against Y, so 2 - y puts the text at the low edge for y = 0.
            // The space left over is then split as 0, a half or all of it before the text.
            style.VerticalAlign = TextVerticalAlign(2 - y);
            Set("two\nlines", area);
            const Rect bounds = layout.Bounds();
            EXPECT_NEAR(bounds.X - area.X, (area.Width - bounds.Width) * float(x) / 2, 0.1f);
            EXPECT_NEAR(bounds.Y - area.Y, (area.Height - bounds.Height) * float(y) / 2, 0.1f);
        }
    }
    // A rectangle of the preferred size holds the text as it is.
    const Vec2 size = layout.PreferredSize();
    // Rounding in the measured width must not force another line break when the area is exactly
    // that wide.
    Set("two\nlines", {0, 0, size.X, size.Y});
    EXPECT_EQ(Lines(), (Strings{"two", "lines"}));
    EXPECT_EQ(layout.PreferredHeight(1000), size.Y);
}

TEST_F(TextTest, NarrowSpacesCanBeSeen) {
    Set("m0");
    const float glued = layout.PreferredSize().X;
    Set("m\u202F0");
    // U+202F is the narrow no-break space. At size 40 it has to widen the text by more than 6
    // units.
    EXPECT_GT(layout.PreferredSize().X - glued, 0.15f * style.Size);
}

// The store tells prices with the signs of each country.
TEST_F(TextTest, AFontKnowsWhatItLacks) {
    for (const char* name : {"Fonts/Text", "Fonts/Title"}) {
        const auto font = Engine::Assets().Resource<Font>(name);
        // Some prices hold no-break spaces, narrow or of normal width, and the font must have
        // these as well as the signs.
        for (const char* price : {"$4.99", "4,99\u202f€", "1\u00a0290,00\u00a0₸", "₹449.00", "₪17.90"})
            EXPECT_TRUE(font->Has(price)) << name << ' ' << price;
        // The digits are there, as the prices above show, so the fullwidth yen sign alone must
        // make the answer false.
        EXPECT_FALSE(font->Has("￥120")) << name;
    }
}

TEST_F(TextTest, PicturesStandAmongTheLetters) {
    int errors = 0;
    const auto stop = Console::Listen([&](const ConsoleMessage&) { ++errors; });
    Set("5<sprite name=QV_UI_Icon_Building_AdventureCamp_Resource_1001>");
    // The digit, the picture and the end entry: the whole tag counts as one character.
    ASSERT_EQ(layout.Characters().size(), 3u);
    EXPECT_NEAR(layout.Characters()[1].Area.Width, 79, 1);  // the picture's sides are 11 : 7
    EXPECT_EQ(errors, 0);
    // A picture that is not found keeps its place as a character but takes no width. Laying the
    // text out again for another area must not report it a second time.
    Set("5<sprite name=Bill>");
    EXPECT_EQ(layout.Characters()[1].Area.Width, 0);
    layout.SetArea({0, 0, 100, 100});
    EXPECT_EQ(layout.LineCount(), 1);
    EXPECT_EQ(errors, 1);
    stop();
}

TEST(RichTextTest, ObeysTagsAndLeavesTheRest) {
    // With tags off the source stays as it is. Names and values may be quoted and in any case,
    // unknown tags and colours remain as text, and closing tags without an opening one vanish.
    // Spans are counted by runs of text, so three nested tags around "[x]" make one.
    struct {
        std::string_view Source;
        bool Tags;
        std::string_view Plain;
        size_t Spans;
    } const cases[] = {
        {"a<color=red>b</color>c", true, "abc", 3},
        {"a<color=red>b</color>c", false, "a<color=red>b</color>c", 1},
        {"<color=\"Red\"><size=\"20\"><b>[x]</b></size></color>", true, "[x]", 1},
        {"1 < 2 > 0 <3", true, "1 < 2 > 0 <3", 1},
        {"<blink>a</blink> <color=nocolor>", true, "<blink>a</blink> <color=nocolor>", 1},
        {"</color>a</b>", true, "a", 1},
        {"a\xff\xd0", true, "a\uFFFD\uFFFD", 1},
        {"a\r\nb", true, "a\nb", 1},
    };
    for (const auto& [source, tags, plain, spans] : cases) {
        const RichText text = RichText::Parse(source, tags);
        EXPECT_EQ(text.Plain, plain);
        EXPECT_EQ(text.Spans.size(), spans) << source;
        // The end of the plain text maps to the end of the source, also where tags follow the last
        // letter.
        EXPECT_EQ(text.SourceOf(text.Plain.size()), source.size());
    }

    // Each letter gets a span of its own. The alpha tag multiplies the alpha of the colour, so "c"
    // has 128/255 twice over, about 0.25. Closing the colour brings back the first one while the
    // alpha tag stays in force, so "d" looks like "b".
    const RichText text =
        RichText::Parse("<color=#EF5906>a<alpha=#80>b<color=#00ff0080>c</color>d<size=50%>e", true);
    ASSERT_EQ(text.Spans.size(), 5u);
    EXPECT_FLOAT_EQ(text.Spans[0].Tint.R, 239 / 255.f);
    EXPECT_FLOAT_EQ(text.Spans[1].Tint.A, 128 / 255.f);
    EXPECT_FLOAT_EQ(text.Spans[2].Tint.A, 128 * 128 / 255.f / 255);
    EXPECT_EQ(text.Spans[3].Tint, text.Spans[1].Tint);
    EXPECT_EQ(text.Spans[4].Factor, 0.5f);
    // The first tag takes 15 bytes, "a" one and the alpha tag 11, so "b" stands at byte 27 of the
    // source.
    EXPECT_EQ(text.SourceOf(1), 27u);
}

}  // namespace
}  // namespace engine
