/*
 * Takes a marked-up text apart into the plain text, spans of one look each, and a table that leads
 * back to places in the source. RichText::Parse walks over the source once: at a '<' TagAt cuts
 * out a possible tag, State keeps what is open, and the next character added begins a new span
 * with what State::Look tells. A tag that State refuses is taken as plain characters. SourceOf
 * searches the table, and Parse already asks it while the table grows.
 */
#include "engine/render/RichText.h"

#include <unicode/utf8.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>
#include <utility>

namespace engine {
namespace {

constexpr std::string_view PicturePlace = "\uFFFC";
constexpr std::string_view Unreadable = "\uFFFD";

struct NamedColor {
    std::string_view Name;
    uint32_t Rgb;
};
constexpr std::array NamedColors = {
    NamedColor{"black", 0x000000}, NamedColor{"blue", 0x0000ff},   NamedColor{"green", 0x008000},
    NamedColor{"grey", 0x808080},  NamedColor{"orange", 0xff8000}, NamedColor{"purple", 0xa020f0},
    NamedColor{"red", 0xff0000},   NamedColor{"white", 0xffffff},  NamedColor{"yellow", 0xffeb04},
};

// Setting bit 0x20 makes an ASCII capital small: 'R' (0x52) and 'r' (0x72) compare equal. Texts of
// different length do not.
bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, [](char x, char y) { return (x | 0x20) == (y | 0x20); });
}

// The bytes of "#rrggbb" and its kin; empty when it is none.
std::vector<float> ParseHex(std::string_view text) {
    std::vector<float> bytes;
    // '#' and whole pairs of digits make an odd length: "#ff8000" has 7 characters and gives 3
    // bytes.
    if (text.empty() || text.front() != '#' || text.size() % 2 == 0) return bytes;
    for (size_t i = 1; i < text.size(); i += 2) {
        unsigned byte = 0;
        const char* end = text.data() + i + 2;
        // Both digits must be used up; one bad pair voids the whole value, not just its byte.
        if (std::from_chars(text.data() + i, end, byte, 16).ptr != end) return {};
        bytes.push_back(float(byte) / 255);
    }
    return bytes;
}

// "<name=value>" in its parts. `<sprite name=x>` has the name "sprite name".
struct Tag {
    // Both point into the source text and are valid only as long as it is.
    std::string_view Name, Value;
    size_t Length = 0;
};

std::optional<Tag> TagAt(std::string_view text) {
    const size_t end = text.find('>');
    if (end == std::string_view::npos) return {};
    std::string_view inside = text.substr(1, end - 1);
    // In "1 < 2 <b>x" the first '<' would otherwise reach to the end of the real tag and swallow
    // it.
    if (inside.find('<') != std::string_view::npos) return {};
    Tag tag{inside, {}, end + 1};
    if (const size_t equals = inside.find('='); equals != std::string_view::npos) {
        tag.Name = inside.substr(0, equals);
        tag.Value = inside.substr(equals + 1);
        if (tag.Value.size() >= 2 && tag.Value.front() == '"' && tag.Value.back() == '"') {
            tag.Value = tag.Value.substr(1, tag.Value.size() - 2);
        }
    }
    return tag;
}

// What the tags have said up to a place in the text.
class State {
public:
    // Whether the tag is one of ours.
    bool Obey(const Tag& tag) {
        const auto is = [&](std::string_view name) { return EqualsIgnoringCase(tag.Name, name); };
        if (is("color")) return SetColor(tag.Value);
        if (is("size")) return SetSize(tag.Value);
        if (is("alpha")) {
            const std::vector<float> bytes = ParseHex(tag.Value);
            if (bytes.size() != 1) return false;
            _alpha = bytes[0];
            return true;
        }
        // Counted, so that in "<b><b>x</b>y</b>" the y is still bold. A closing tag too many
        // leaves the count at 0.
        for (const auto& [name, count] :
             {std::pair("b", &_bold), std::pair("u", &_underlined), std::pair("s", &_struck)}) {
            if (is(name)) return ++*count, true;
            if (tag.Name.starts_with('/') && EqualsIgnoringCase(tag.Name.substr(1), name))
                return *count = std::max(0, *count - 1), true;
        }
        if (is("/color")) return Close(_colors);
        if (is("/size")) return Close(_sizes);
        return false;
    }

    // The innermost open color and size win; they don't add up: "<size=50%>" within another one
    // still gives a factor of 0.5.
    RichText::Span Look() const {
        RichText::Span look;
        look.HasColor = !_colors.empty();
        if (look.HasColor) look.Tint = _colors.back();
        look.Tint.A *= _alpha;
        if (!_sizes.empty()) std::tie(look.Size, look.Factor) = _sizes.back();
        look.Bold = _bold > 0;
        look.Underlined = _underlined > 0;
        look.StruckThrough = _struck > 0;
        return look;
    }

private:
    // True even when nothing was open, so a stray closing tag vanishes from the text too.
    template <class T>
    static bool Close(std::vector<T>& open) {
        if (!open.empty()) open.pop_back();
        return true;
    }

    bool SetColor(std::string_view value) {
        Color color;
        if (const std::vector<float> bytes = ParseHex(value); bytes.size() == 3 || bytes.size() == 4) {
            color = {bytes[0], bytes[1], bytes[2], bytes.size() == 4 ? bytes[3] : 1};
        } else {
            const auto named = std::ranges::find_if(
                NamedColors, [&](const NamedColor& known) { return EqualsIgnoringCase(known.Name, value); });
            if (named == NamedColors.end()) return false;
            const auto part = [&](int shift) { return float(named->Rgb >> shift & 0xff) / 255; };
            color = {part(16), part(8), part(0), 1};
        }
        _colors.push_back(color);
        return true;
    }

    // "20" is stored as {20, 1} and "50%" as {0, 0.5}, where a size of 0 stands for the text's
    // own.
    bool SetSize(std::string_view value) {
        float size = 0;
        const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), size);
        if (error != std::errc() || size <= 0 || size > 1000) return false;
        const bool percent = end != value.data() + value.size() && *end == '%';
        _sizes.emplace_back(percent ? 0 : size, percent ? size / 100 : 1);
        return true;
    }

    std::vector<Color> _colors;
    std::vector<std::pair<float, float>> _sizes;
    float _alpha = 1;
    int _bold = 0, _underlined = 0, _struck = 0;  // how many of the tags are open
};

}  // namespace

RichText RichText::Parse(std::string_view source, bool tags) {
    RichText result;
    State state;
    bool looksNew = true;
    // Spans begin here and not at the tags, so several tags in a row make one span, and tags with
    // nothing behind them make none.
    const auto add = [&](size_t from, std::string_view text) {
        if (looksNew || result._stretches.empty()) {
            Span span = state.Look();
            span.Begin = result.Plain.size();
            result.Spans.push_back(std::move(span));
            looksNew = false;
        }
        // A new stretch is needed only where the source has skipped ahead. In "a<b>c" the c is
        // byte 1 of the plain text but 4 of the source: SourceOf(1) still says 1, so {1, 4} is
        // added.
        if (result._stretches.empty() || result.SourceOf(result.Plain.size()) != from) {
            result._stretches.push_back({result.Plain.size(), from});
        }
        result.Plain += text;
        result.Spans.back().End = result.Plain.size();
    };

    for (size_t i = 0; i < source.size();) {
        if (tags && source[i] == '<') {
            const std::optional<Tag> tag = TagAt(source.substr(i));
            // The flag is set before and after, which gives the picture a span of its own.
            if (tag && EqualsIgnoringCase(tag->Name, "sprite name")) {
                looksNew = true;
                add(i, PicturePlace);
                result.Spans.back().Picture = tag->Value;
                looksNew = true;
                i += tag->Length;
                continue;
            }
            if (tag && state.Obey(*tag)) {
                looksNew = true;
                i += tag->Length;
                continue;
            }
        }
        const size_t begin = i;
        UChar32 character = 0;
        // Moves i behind the character, also when the bytes are malformed; then the character is
        // negative.
        U8_NEXT(source.data(), i, source.size(), character);
        // A carriage return belongs to the line feed behind it.
        if (character == '\r') continue;
        add(begin, character < 0 ? Unreadable : source.substr(begin, i - begin));
    }
    // Leads the end of the plain text to the end of the source, behind closing tags, and gives
    // SourceOf a stretch even for an empty text.
    result._stretches.push_back({result.Plain.size(), source.size()});
    return result;
}

// Finds the last stretch that begins at or before the place. With {0, 0} and {1, 4}, place 1 gives
// 4 + 1 - 1 = 4.
size_t RichText::SourceOf(size_t plain) const {
    const auto next = std::ranges::upper_bound(_stretches, plain, {}, &Stretch::Plain);
    const Stretch& stretch = next == _stretches.begin() ? *next : *(next - 1);
    return stretch.Source + plain - stretch.Plain;
}

}  // namespace engine
