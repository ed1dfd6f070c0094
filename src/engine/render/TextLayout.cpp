/*
 * Turns a rich text into letters with widths, breaks them into lines inside an area and draws
 * them. The work has two steps, both put off until a result is asked for: Layout::Set parses and
 * shapes the text at full size, then Layout::Place flows, shrinks, balances and cuts the lines.
 * SetText and SetStyle can undo the first step, SetArea only the second, and Current brings both
 * up to date. Letters keep their full size and Factor scales them, so shrinking needs no new
 * shaping. Draw remembers the last transform, to tell a resting text from a moving one.
 */
#include "engine/render/TextLayout.h"

#include <unicode/ubrk.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <utility>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/render/FontFace.h"
#include "engine/render/Painter.h"
#include "engine/render/RichText.h"

namespace engine {
namespace {

constexpr float Endless = std::numeric_limits<float>::max();
constexpr float Tolerance = 0.01f;

// A part of the height of a text that pictures take, and where the middle of capital letters is.
constexpr float PictureHeight = 1.25f;
constexpr float MiddleOfCapitals = 0.36f;

// The places in a text where letters end, or lines may.
std::vector<size_t> Boundaries(UBreakIteratorType type, const std::string& text) {
    UErrorCode error = U_ZERO_ERROR;
    // Both iterators are opened on the first call and then only set to each new text. Over UTF-8
    // they count in bytes, as the letters' Begin and End do.
    static UBreakIterator* iterators[2] = {ubrk_open(UBRK_CHARACTER, "", nullptr, 0, &error),
                                           ubrk_open(UBRK_LINE, "", nullptr, 0, &error)};
    UBreakIterator* iterator = iterators[type == UBRK_LINE];
    UText* source = utext_openUTF8(nullptr, text.data(), int64_t(text.size()), &error);
    ubrk_setUText(iterator, source, &error);
    std::vector<size_t> boundaries;
    // The start of the text is not among the boundaries, but its end is: "ab cd" gives 3 and 5 for
    // lines, so a line may end behind the space. An empty text gives none.
    for (int32_t end = ubrk_next(iterator); end != UBRK_DONE; end = ubrk_next(iterator))
        boundaries.push_back(size_t(end));
    utext_close(source);
    return boundaries;
}

std::u32string CodePoints(std::string_view text) {
    std::u32string result;
    for (size_t i = 0; i < text.size();) {
        UChar32 character = 0;
        U8_NEXT(text.data(), i, text.size(), character);
        result += char32_t(character);
    }
    return result;
}

}  // namespace

struct TextLayout::Layout {
    // What readers take for one letter. Lengths are those of the style's full size.
    struct Letter {
        size_t Begin, End;  // in the plain text
        const FontFace* Face = nullptr;
        std::shared_ptr<const Sprite> Picture;
        float Size = 0;
        float Advance = 0;
        size_t FirstGlyph = 0, GlyphEnd = 0;
        Color Tint;
        bool HasColor = false;
        bool Underlined = false, StruckThrough = false;
        bool Space = false;
        bool EndsParagraph = false;
        bool MayBreak = false;  // a line may end behind it
    };
    struct Line {
        size_t Begin, End;  // its letters; spaces at its end included
        float Width = 0;    // without those spaces
        float Ascent = 0, Descent = 0, Height = 0;
        bool Cut = false;  // shows an ellipsis behind its last letter
        // Of the line's start on the base line, in the area's space.
        Vec2 Origin;
    };
    struct Block {
        std::vector<Line> Lines;
        Vec2 Size;
        bool BreaksWords = false;

        // The height is the first line's ascent, the Height of each later line and the last one's
        // descent. With an ascent of 8, a descent of 2 and a Height of 12, one line takes 10 and
        // two take 22. Place steps down by the same amounts.
        void Add(const Line& line) {
            Size.X = std::max(Size.X, line.Width);
            Size.Y += Lines.empty() ? line.Ascent : line.Height - Lines.back().Descent;
            Size.Y += line.Descent;
            Lines.push_back(line);
        }
    };

    struct Brush;

    void Set(const std::string& text, const TextStyle& style);
    void FindLetters(const TextStyle& style);
    void Shape(const TextStyle& style);
    void SetEllipsis(const TextStyle& style);
    Block Flow(const TextStyle& style, float width, float factor) const;
    size_t FillLastLine(size_t above, size_t begin, size_t end, float room) const;
    void Balance(const TextStyle& style, float width);
    void Cut(const TextStyle& style, const Rect& area);
    void Place(const TextStyle& style, const Rect& area);
    // Fonts leave some air above and below the letters. That may go outside.
    float Room(const TextStyle& style, const Rect& area) const {
        // Ascent and descent are parts of the size: 0.95 and 0.25 make 1.2, of which 0.2 is air,
        // so a text of size 20 may be 4 higher than the area.
        const float air = std::max(0.f, BaseFace->Ascent() + BaseFace->Descent() - 1);
        return area.Height + air * style.Size * Factor + Tolerance;
    }
    void ListCharacters();

    RichText Source;
    std::vector<Letter> Letters;
    std::vector<FontFace::Glyph> Glyphs;  // offsets are from the letter
    const FontFace* BaseFace = nullptr;
    Letter Ellipsis;

    bool Placed = false;
    float Factor = 1;  // of the sizes, to make the text fit
    Block Text;
    std::vector<Character> Characters;

    // How it was drawn last.
    std::optional<Affine> DrawnAt;
    float DrawnScale = 0;
};

// Finds the letters, their fonts and their widths.
void TextLayout::Layout::Set(const std::string& text, const TextStyle& style) {
    // Letters and Glyphs are only added to, so this must run once, on a fresh Layout. Without a
    // font both stay empty and BaseFace stays null, which Flow and Place check for.
    Source = RichText::Parse(text, style.Rich);
    BaseFace = style.Font ? style.Font->FaceFor(U"x", false) : nullptr;
    if (!BaseFace) return;
    FindLetters(style);
    Shape(style);
    if (style.Ellipsis) SetEllipsis(style);
}

// Walks along three sorted lists at once: the ends of letters, the line breaks and the spans. A
// letter takes the style of the span that it begins in. The spans must cover the whole plain text
// in order, because the search for one has no other stop.
void TextLayout::Layout::FindLetters(const TextStyle& style) {
    const std::string& plain = Source.Plain;
    const std::vector<size_t> breaks = Boundaries(UBRK_LINE, plain);
    auto nextBreak = breaks.begin();
    auto span = Source.Spans.begin();
    size_t begin = 0;
    for (const size_t end : Boundaries(UBRK_CHARACTER, plain)) {
        while (span->End <= begin)
            ++span;
        while (nextBreak != breaks.end() && *nextBreak < end)
            ++nextBreak;
        const std::u32string points = CodePoints(std::string_view(plain).substr(begin, end - begin));
        Letter letter{begin, end};
        letter.Size = (span->Size > 0 ? span->Size : style.Size) * span->Factor;
        letter.Tint = span->Tint;
        letter.HasColor = span->HasColor;
        letter.Underlined = span->Underlined;
        letter.StruckThrough = span->StruckThrough;
        letter.EndsParagraph = points.front() == '\n';
        letter.Space = letter.EndsParagraph || points.front() == ' ' || points.front() == '\t';
        letter.MayBreak = nextBreak != breaks.end() && *nextBreak == end;
        if (!span->Picture.empty()) {
            letter.Picture = Engine::Assets().Resource<Sprite>("UIIcon/" + span->Picture);
            if (letter.Picture) {
                const Vec2 size = letter.Picture->Size();
                // A picture keeps its proportions: 64 by 32 at size 20 becomes 25 high and 50
                // wide. One that is not found leaves a letter without a face or a width, which
                // still counts as a character.
                letter.Advance = letter.Size * PictureHeight * size.X / size.Y;
            } else {
                Console::Error("There is no picture " + span->Picture + " for a text");
            }
        } else if (!letter.EndsParagraph) {
            letter.Face = style.Font->FaceFor(points, span->Bold);
        }
        Letters.push_back(std::move(letter));
        begin = end;
    }
}

// Neighbours of one font and size are set together, whatever their colours: letters that are typed out or
// marked must not move.
void TextLayout::Layout::Shape(const TextStyle& style) {
    for (size_t first = 0; first < Letters.size();) {
        size_t last = first + 1;
        while (last < Letters.size() && Letters[last].Face == Letters[first].Face &&
               Letters[last].Size == Letters[first].Size)
            ++last;
        if (const FontFace* face = Letters[first].Face) {
            size_t glyph = Glyphs.size();
            // The new glyphs go to the end of Glyphs and are then handed out in order: a letter
            // takes those whose Offset lies before its End. This needs offsets that do not fall. A
            // glyph that covers two letters goes to the first, and the second has an empty range.
            face->Shape(Source.Plain, Letters[first].Begin, Letters[last - 1].End, Glyphs);
            for (size_t i = first; i < last; ++i) {
                Letter& letter = Letters[i];
                letter.FirstGlyph = glyph;
                const float weight = face->IsColored() || letter.Space ? 0 : style.Font->Weight();
                for (; glyph < Glyphs.size() && Glyphs[glyph].Offset < letter.End; ++glyph) {
                    // Place is in parts of the size but Advance is in units, hence the division.
                    // At size 20 and without weight, a glyph with an advance of 0.5 brings the
                    // letter to 10, and its next glyph is moved by 0.5.
                    Glyphs[glyph].Place.X += letter.Advance / letter.Size + weight;
                    letter.Advance += Glyphs[glyph].Advance * letter.Size;
                }
                // DrawGlyphs thickens the glyphs by the weight, so a letter needs that much more
                // room on its left and on its right.
                letter.Advance += 2 * weight * letter.Size;
                letter.GlyphEnd = glyph;
            }
        }
        first = last;
    }
}

// The ellipsis is a letter of its own with its glyphs in the same list, so DrawLetter can treat it
// like the others. Its Begin and End count in the Tail, not in the text, and it has the style's
// size whatever letters it follows.
void TextLayout::Layout::SetEllipsis(const TextStyle& style) {
    Ellipsis = {0, style.Tail.size()};
    Ellipsis.Size = style.Size;
    Ellipsis.Face = style.Font->FaceFor(CodePoints(style.Tail), false);
    Ellipsis.FirstGlyph = Glyphs.size();
    Ellipsis.Face->Shape(style.Tail, 0, style.Tail.size(), Glyphs);
    Ellipsis.GlyphEnd = Glyphs.size();
    for (size_t i = Ellipsis.FirstGlyph; i < Ellipsis.GlyphEnd; ++i) {
        Glyphs[i].Place.X += Ellipsis.Advance / style.Size;
        Ellipsis.Advance += Glyphs[i].Advance * style.Size;
    }
}

// A paragraph does not end with a short word alone: the one before comes along, if it leaves company behind.
// Given where the last two lines begin, it says where the last one should.
size_t TextLayout::Layout::FillLastLine(size_t above, size_t begin, size_t end, float room) const {
    const auto width = [&](size_t from, size_t to) {
        float sum = 0;
        for (size_t i = from; i < to; ++i)
            sum += Letters[i].Advance;
        return sum;
    };
    for (size_t i = begin; i + 1 < end; ++i)
        if (Letters[i].MayBreak && !Letters[i + 1].Space) return begin;  // there are more words
    // Only a single word at most half as wide as the line above gets company. If the words above
    // are 30, 30 and 40 wide and the last one is 20, the 40 moves down and both lines are 60 wide,
    // provided there is room for that.
    if (width(begin, end) > width(above, begin) / 2) return begin;
    size_t words = 0, last = begin;
    for (size_t i = begin - 1; i-- > above;) {
        if (!Letters[i].MayBreak || Letters[i + 1].Space) continue;
        if (words++ == 0) last = i + 1;
    }
    const float filled = width(last, end);
    // With more than one break above, at least two words stay there. With just one break a single
    // word stays, which will do only if it is as wide as the new last line.
    const bool hasCompany = words > 1 || (words == 1 && width(above, last) >= filled);
    return hasCompany && filled <= room ? last : begin;
}

// Breaks the letters into lines without changing the layout, so it can be tried at many widths and
// factors. Letters keep their full size and the room is enlarged instead: a width of 100 at a
// factor of 0.5 has room for 200. The finished lines are then multiplied by the factor.
TextLayout::Layout::Block TextLayout::Layout::Flow(const TextStyle& style, float width, float factor) const {
    Block block;
    if (!BaseFace) return block;
    // What rounding adds must not break a line that was measured to fit.
    const float room = style.Wrap ? width / factor * 1.0001f + Tolerance : Endless;

    const auto add = [&](size_t begin, size_t end) {
        Line line{begin, end};
        float size = begin == end ? style.Size : 0;
        float written = 0;
        for (size_t i = begin; i < end; ++i) {
            written += Letters[i].Advance;
            if (!Letters[i].Space) line.Width = written;
            size = std::max(size, Letters[i].Size);
        }
        line.Width *= factor;
        line.Ascent = BaseFace->Ascent() * size * factor;
        line.Descent = BaseFace->Descent() * size * factor;
        line.Height = (line.Ascent + line.Descent + BaseFace->LineGap() * size * factor) * style.LineSpacing;
        block.Add(line);
    };

    size_t begin = 0;
    // A line is held back until the next one ends, because the last line of a paragraph may still
    // take a word from it. Letters before above are in the block already, those from above to
    // begin are waiting, and those from begin on fill the current line.
    size_t above = 0;  // where the line before begins; the same when it is none of this paragraph
    const auto endParagraph = [&](size_t end) {
        if (above != begin) {
            const size_t last = style.Rich ? FillLastLine(above, begin, end, room) : begin;
            add(above, last);
            begin = last;
        }
        add(begin, end);
        begin = above = end;
    };
    size_t breakAt = 0;  // the last place where the line may end; its start when there is none
    float written = 0;
    for (size_t i = 0; i < Letters.size(); ++i) {
        const Letter& letter = Letters[i];
        // A space never starts a new line but hangs over the edge. The test for i > begin keeps a
        // letter that is wider than the room from leaving an empty line before it.
        if (!letter.Space && written + letter.Advance > room && i > begin) {
            // Without a place to break since the line's start, the word itself is split.
            // BreaksWords then lets Place try a smaller size and Balance refuse the width.
            block.BreaksWords |= breakAt == begin;
            const size_t end = breakAt == begin ? i : breakAt;
            if (above != begin) add(above, begin);
            above = begin;
            begin = breakAt = end;
            written = 0;
            // Letters behind the break are already part of the new line. With letters 10 wide and
            // room for 50, "ab cdefg" overflows at the e: the line ends behind the space, and c
            // and d begin the next one with 20.
            for (size_t k = begin; k < i; ++k)
                written += Letters[k].Advance;
        }
        written += letter.Advance;
        if (letter.EndsParagraph) {
            endParagraph(i + 1);
            breakAt = begin;
            written = 0;
        } else if (letter.MayBreak) {
            breakAt = i + 1;
        }
    }
    // What follows the last paragraph end is a line too, even if it is empty: a text that ends
    // with a line feed has one more line behind it, and an empty text has one line.
    if (begin < Letters.size() || Letters.empty() || Letters.back().EndsParagraph)
        endParagraph(Letters.size());
    return block;
}

// Takes away what does not fit, and makes room for the ellipsis.
void TextLayout::Layout::Cut(const TextStyle& style, const Rect& area) {
    // Keeps what fits beside the ellipsis: in a width of 100, with an ellipsis of 12 and letters
    // of 10, eight letters stay and the line is 92 wide. Spaces right before the ellipsis go too.
    // If not even one letter fits, the ellipsis stands alone.
    const auto shorten = [&](Line& line) {
        line.Cut = true;
        const float room = area.Width - Ellipsis.Advance * Factor;
        line.Width = 0;
        float written = 0;
        size_t end = line.Begin;
        for (size_t i = line.Begin; i < line.End; ++i) {
            written += Letters[i].Advance * Factor;
            if (written > room) break;
            if (Letters[i].Space) continue;
            end = i + 1;
            line.Width = written;
        }
        line.End = end;
        line.Width += Ellipsis.Advance * Factor;
    };
    Block whole = std::exchange(Text, {});
    for (Line& line : whole.Lines) {
        if (!style.Wrap && line.Width > area.Width + Tolerance) shorten(line);
        // Each line is tried on a copy first. When one is too many or reaches too low, it stays
        // out with all that follow, and the last line kept gets the ellipsis. The first line is
        // kept however high it is.
        Block longer = Text;
        longer.Add(line);
        const bool isOneTooMany = style.MaxLines > 0 && longer.Lines.size() > size_t(style.MaxLines);
        if ((isOneTooMany || longer.Size.Y > Room(style, area)) && !Text.Lines.empty()) {
            shorten(Text.Lines.back());
            break;
        }
        Text = std::move(longer);
    }
    Text.Size.X = 0;
    for (const Line& line : Text.Lines)
        Text.Size.X = std::max(Text.Size.X, line.Width);
}

// Centred lines look best when they are about equally long, and none is left with a single word.
void TextLayout::Layout::Balance(const TextStyle& style, float width) {
    const size_t count = Text.Lines.size();
    if (count < 2 || Text.BreaksWords) return;
    // Searches between half the width and all of it for the narrowest width that needs no more
    // lines and splits no word. For 400, six steps shrink the range from 200 to about 3. Text
    // holds the last try that passed, and Place still centres it in the whole area.
    float low = width / 2;
    for (int step = 0; step < 6; ++step) {
        const float middle = (low + width) / 2;
        Block narrower = Flow(style, middle, Factor);
        if (narrower.Lines.size() > count || narrower.BreaksWords) {
            low = middle;
        } else {
            width = middle;
            Text = std::move(narrower);
        }
    }
}

void TextLayout::Layout::Place(const TextStyle& style, const Rect& area) {
    Placed = true;
    Text = {};
    if (!BaseFace) return ListCharacters();
    Factor = 1;
    Text = Flow(style, area.Width, 1);
    const auto fits = [&] {
        return Text.Size.X <= area.Width + Tolerance && Text.Size.Y <= Room(style, area) && !Text.BreaksWords;
    };
    // Searches for the largest factor that fits. With a Size of 40 and a MinSize of 20 the range
    // is 0.5 to 1, the first try is 0.75, and seven steps leave about 0.004. If no try fits, low
    // stays at MinSize. The last try may have failed, so the text is flowed once more at low.
    if (style.MinSize > 0 && style.MinSize < style.Size && !fits()) {
        float low = style.MinSize / style.Size, high = 1;
        for (int step = 0; step < 7; ++step) {
            Factor = (low + high) / 2;
            Text = Flow(style, area.Width, Factor);
            (fits() ? low : high) = Factor;
        }
        Factor = low;
        Text = Flow(style, area.Width, Factor);
    }
    // Balance must come before Cut: it flows the whole text again and would bring back what was
    // cut.
    if (style.Align == TextAlign::Center && style.Rich) Balance(style, area.Width);
    if (style.Ellipsis) Cut(style, area);

    const float above =
        (area.Height - Text.Size.Y) * (style.VerticalAlign == TextVerticalAlign::Top      ? 0
                                       : style.VerticalAlign == TextVerticalAlign::Middle ? 0.5f
                                                                                          : 1);
    float y = area.Top() - above;
    for (size_t i = 0; i < Text.Lines.size(); ++i) {
        Line& line = Text.Lines[i];
        // The first base line lies one ascent below the top and the later ones a Height apart,
        // just as Block::Add has counted.
        y -= i == 0 ? line.Ascent : line.Height;
        const float left = (area.Width - line.Width) * (style.Align == TextAlign::Left     ? 0
                                                        : style.Align == TextAlign::Center ? 0.5f
                                                                                           : 1);
        line.Origin = {area.X + left, y};
    }
    ListCharacters();
}

// Lists one character for each letter, cut off or not, and one for the end of the text. The list
// is never left empty, and IndexOf and CharacterAt rely on that.
void TextLayout::Layout::ListCharacters() {
    Characters.clear();
    size_t next = 0;
    for (size_t i = 0; i < Text.Lines.size(); ++i) {
        const Line& line = Text.Lines[i];
        float x = line.Origin.X;
        const auto add = [&](size_t offset, float width) {
            const Rect area{x, line.Origin.Y - line.Descent, width, line.Ascent + line.Descent};
            Characters.push_back({Source.SourceOf(offset), int(i), area});
            x += width;
        };
        for (; next < line.End; ++next)
            add(Letters[next].Begin, Letters[next].Advance * Factor);
        // Letters that were cut off have their place where the line would go on.
        const size_t cutEnd = i + 1 < Text.Lines.size() ? Text.Lines[i + 1].Begin : Letters.size();
        for (; next < cutEnd; ++next)
            add(Letters[next].Begin, 0);
        if (i + 1 == Text.Lines.size()) add(Source.Plain.size(), 0);
    }
    if (Characters.empty()) Characters.emplace_back();  // without a font there still is an end
}

TextLayout::TextLayout() : _layout(std::make_unique<Layout>()) {}
TextLayout::~TextLayout() = default;

void TextLayout::SetText(std::string_view text) {
    if (_text == text) return;
    _text = text;
    // The next call of Set makes a fresh Layout. That has no DrawnAt either, so a new text counts
    // as at rest when it is first drawn.
    _isSet = false;
}

void TextLayout::SetStyle(const TextStyle& style) {
    // Colours and effects take no room.
    TextStyle measured = style;
    // These take their old values for the comparison, so a change in them alone keeps the layout;
    // Draw reads them from _style anyway. The &= below keeps a change of text that is still
    // waiting from being forgotten.
    measured.Tint = _style.Tint;
    measured.Outline = _style.Outline;
    measured.OutlineTint = _style.OutlineTint;
    measured.ShadowOffset = _style.ShadowOffset;
    measured.ShadowBlur = _style.ShadowBlur;
    measured.ShadowTint = _style.ShadowTint;
    _isSet &= measured == _style;
    _style = style;
}

void TextLayout::SetArea(const Rect& area) {
    if (_area == area) return;
    _area = area;
    // Letters and glyphs do not depend on the area, so only the placing is done again.
    _layout->Placed = false;
}

const TextLayout::Layout& TextLayout::Set() const {
    if (!_isSet) {
        _isSet = true;
        _layout = std::make_unique<Layout>();
        _layout->Set(_text, _style);
    }
    return *_layout;
}

TextLayout::Layout& TextLayout::Current() const {
    // This has to come first, as it may replace _layout with one that is not placed yet.
    Set();
    if (!_layout->Placed) _layout->Place(_style, _area);
    return *_layout;
}

Vec2 TextLayout::PreferredSize() const {
    // Measured at full size and without regard to the area: only paragraph ends start new lines
    // here.
    return Set().Flow(_style, Endless, 1).Size;
}
float TextLayout::PreferredHeight(float width) const {
    const Layout::Block whole = Set().Flow(_style, width, 1);
    // Cut limits the lines to MaxLines only when there is an ellipsis, so the height follows the
    // same rule.
    if (!_style.Ellipsis || _style.MaxLines <= 0) return whole.Size.Y;
    Layout::Block shown;
    for (const Layout::Line& line : whole.Lines)
        if (shown.Lines.size() < size_t(_style.MaxLines)) shown.Add(line);
    return shown.Size.Y;
}

Rect TextLayout::Bounds() const {
    const Layout& layout = Current();
    if (layout.Text.Lines.empty()) return {_area.X, _area.Y, 0, 0};
    float left = Endless;
    for (const Layout::Line& line : layout.Text.Lines)
        left = std::min(left, line.Origin.X);
    const Layout::Line& last = layout.Text.Lines.back();
    return {left, last.Origin.Y - last.Descent, layout.Text.Size.X, layout.Text.Size.Y};
}

float TextLayout::FittedSize() const {
    return _style.Size * Current().Factor;
}
const std::vector<TextLayout::Character>& TextLayout::Characters() const {
    return Current().Characters;
}
size_t TextLayout::IndexOf(size_t offset) const {
    const std::vector<Character>& characters = Characters();
    // This needs offsets in rising order. An offset at which no character starts gives the next
    // character, and one behind the text gives the end.
    const auto found = std::ranges::lower_bound(characters, offset, {}, &Character::Offset);
    return std::min(size_t(found - characters.begin()), characters.size() - 1);
}

int TextLayout::LineCount() const {
    return int(Current().Text.Lines.size());
}

size_t TextLayout::CharacterAt(Vec2 point) const {
    // The nearest line counts first, then the nearest edge.
    const auto distance = [&](const Character& character) {
        const Rect& area = character.Area;
        const float above = std::max({0.f, area.Y - point.Y, point.Y - area.Top()});
        // Pairs are compared by their first part, so the line decides before the edge. Only left
        // edges count: with edges at 10 and 20, a point at 13 gives the first and one at 16 the
        // second, as a cursor between letters would.
        return std::pair(above, std::abs(area.X - point.X));
    };
    const std::vector<Character>& characters = Characters();
    return size_t(std::ranges::min_element(characters, {}, distance) - characters.begin());
}

// Draws a layout at one place.
struct TextLayout::Layout::Brush {
    enum Pass { Shadow, Outline, Face };

    void Draw(Pass pass) const {
        for (const Line& line : Drawn.Text.Lines) {
            Vec2 pen = line.Origin;
            for (size_t i = line.Begin; i < line.End; ++i) {
                DrawLetter(pass, Drawn.Letters[i], pen);
                pen.X += Drawn.Letters[i].Advance * Drawn.Factor;
            }
            if (line.Cut) DrawLetter(pass, Drawn.Ellipsis, pen);
            if (pass != Face) continue;
            DrawBars(line, &Letter::Underlined, Style.UnderlineShift);
            DrawBars(line, &Letter::StruckThrough, Style.LineThroughShift);
        }
    }

    void DrawLetter(Pass pass, const Letter& letter, Vec2 pen) const {
        const float alpha = letter.Tint.A * Style.Tint.A;
        if (alpha <= 0) return;
        if (letter.Picture) {
            if (pass != Face) return;
            const float height = letter.Size * PictureHeight * Drawn.Factor;
            // At size 20 a picture is 25 high and centred 7.2 above the base line, so it reaches
            // from 5.3 below that line to 19.7 above it.
            const float middle = pen.Y + letter.Size * MiddleOfCapitals * Drawn.Factor;
            Target.Quad(letter.Picture->Picture.get(), Placement,
                        {pen.X, middle - height / 2, letter.Advance * Drawn.Factor, height},
                        letter.Picture->Uv(), {1, 1, 1, alpha});
            return;
        }
        if (!letter.Face) return;
        const bool colored = letter.Face->IsColored();
        if (pass == Face) {
            Color tint = letter.HasColor ? letter.Tint : Style.Tint;
            if (colored) tint = Color();
            DrawGlyphs(letter, pen, 0, 0, tint.WithAlpha(alpha));
        } else if (!colored) {
            const Color tint = pass == Shadow ? Style.ShadowTint : Style.OutlineTint;
            // The shadow gets the outline's thickness too, so it matches the outlined letter and
            // not just its face.
            DrawGlyphs(letter, pass == Shadow ? pen + Style.ShadowOffset * Drawn.Factor : pen,
                       Style.Outline * Drawn.Factor, pass == Shadow ? Style.ShadowBlur * Drawn.Factor : 0,
                       tint.WithAlpha(tint.A * alpha));
        }
    }

    void DrawGlyphs(const Letter& letter, Vec2 pen, float outline, float blur, Color tint) const {
        const float size = letter.Size * Drawn.Factor;
        outline += Style.Font->Weight() * size;
        for (size_t i = letter.FirstGlyph; i < letter.GlyphEnd; ++i) {
            const FontFace::Glyph& glyph = Drawn.Glyphs[i];
            const Vec2 at = pen + glyph.Place * size;
            // Sizes are rounded to eighths of a pixel, and the places of small letters to quarters, so that
            // few drawings serve for all.
            FontFace::Drawing drawing{glyph.Index, std::round(size * Pixels * 8) / 8,
                                      std::round(outline * Pixels * 4) / 4, std::round(blur * Pixels)};
            if (IsCrisp && !letter.Face->IsColored()) {
                // Places the image in screen pixels. A small letter at 10.3 goes to 10.25: its
                // image is drawn with a Shift of 0.25 and laid at 10. Letters of 40 pixels or more
                // go to whole pixels. FromScreen then undoes the painter's own transform.
                Vec2 pixel = ToScreen.Apply(at);
                const float steps = drawing.Size < 40 ? 4 : 1;
                pixel.X = std::round(pixel.X * steps) / steps;
                drawing.Shift = pixel.X - std::floor(pixel.X);
                const FontFace::Image& image = letter.Face->Draw(drawing);
                if (!image.Picture) continue;
                const Rect area{std::floor(pixel.X) + image.Area.X, std::round(pixel.Y) + image.Area.Y,
                                image.Area.Width, image.Area.Height};
                Target.Quad(image.Picture, FromScreen, area, image.Uv, tint);
            } else {
                const FontFace::Image& image = letter.Face->Draw(drawing);
                if (!image.Picture) continue;
                const Rect area{at.X + image.Area.X / Pixels, at.Y + image.Area.Y / Pixels,
                                image.Area.Width / Pixels, image.Area.Height / Pixels};
                Target.Quad(image.Picture, Placement, area, image.Uv, tint);
            }
        }
    }

    // Lines under or through letters that follow one another and look alike.
    void DrawBars(const Line& line, bool Letter::*marked, float height) const {
        float x = 0;
        for (size_t i = line.Begin; i < line.End;) {
            const Letter& first = Drawn.Letters[i];
            const float begin = x;
            for (; i < line.End; ++i) {
                const Letter& letter = Drawn.Letters[i];
                if (letter.*marked != first.*marked || letter.Size != first.Size || letter.Tint != first.Tint)
                    break;
                // Letters without a mark move x on as well, so that a later bar begins in the
                // right place.
                x += letter.Advance * Drawn.Factor;
            }
            if (!(first.*marked)) continue;
            const float size = first.Size * Drawn.Factor;
            const Color tint = first.HasColor ? first.Tint : Style.Tint;
            Target.Quad(nullptr, Placement,
                        {line.Origin.X + begin, line.Origin.Y + height * size,
                         std::min(x, line.Width) - begin, Style.BarThickness * size},
                        {}, tint.WithAlpha(first.Tint.A * Style.Tint.A));
        }
    }

    const Layout& Drawn;
    const TextStyle& Style;
    Painter& Target;
    Affine Placement, ToScreen, FromScreen;
    float Pixels;  // in a unit
    bool IsCrisp;
};

void TextLayout::Draw(Painter& painter, const Affine& placement) {
    using Brush = Layout::Brush;
    Layout& layout = Current();
    const Affine toScreen = painter.Screen() * placement;
    const float scale = std::sqrt(std::abs(toScreen.X.X * toScreen.Y.Y - toScreen.X.Y * toScreen.Y.X));
    if (scale <= 0) return;

    // A text at rest has its letters drawn for the very pixels that they are on. One that moves, grows or
    // is turned is smoothed instead, which does not jump from pixel to pixel.
    const bool atRest = !layout.DrawnAt || *layout.DrawnAt == toScreen;
    const bool upright = toScreen.X.Y == 0 && toScreen.Y.X == 0 && toScreen.X.X > 0 &&
                         std::abs(toScreen.X.X - toScreen.Y.Y) < 0.001f * scale;
    // Only the last drawing is compared, so a change of the painter's Screen counts as movement
    // too, and a layout drawn at two places in turn is not at rest after its first drawing.
    layout.DrawnAt = toScreen;
    // A moving text keeps the scale its letters were drawn at until it is too far off: from 2 they
    // last up to 2.6, while 2.7 has them drawn anew. At first DrawnScale is 0 and growth is
    // infinite, but atRest is true then and sets it.
    const float growth = scale / layout.DrawnScale;
    if (atRest || !(growth > 0.75f && growth < 1.34f)) layout.DrawnScale = scale;

    const Brush brush{.Drawn = layout,
                      .Style = _style,
                      .Target = painter,
                      .Placement = placement,
                      .ToScreen = toScreen,
                      .FromScreen = painter.Screen().Inverse(),
                      .Pixels = layout.DrawnScale,
                      .IsCrisp = atRest && upright};
    // Each pass goes over the whole text, so the shadow or outline of one letter does not cover
    // the face of its neighbour.
    if (_style.ShadowTint.A > 0) brush.Draw(Brush::Shadow);
    if (_style.Outline > 0) brush.Draw(Brush::Outline);
    brush.Draw(Brush::Face);
}

}  // namespace engine
