#include "windows/dialogue/TextHandler.h"

#include <algorithm>
#include <utility>

#include "engine/base/Text.h"
#include "scenarios/ColoredWords.h"

namespace game {
namespace {

constexpr size_t PrintCharForOneUpdate = 2;

constexpr std::u32string_view FadeTag = U"<alpha=#00>";
constexpr std::u32string_view FadeTag33 = U"<alpha=#44>";
constexpr std::u32string_view FadeTag66 = U"<alpha=#CC>";
const std::u32string ColorStart(ColoredWords::Start.begin(), ColoredWords::Start.end());
const std::u32string ColorFinish(ColoredWords::Finish.begin(), ColoredWords::Finish.end());

std::u32string Characters(std::string_view text) {
    std::u32string result;
    for (size_t at = 0; at < text.size();)
        result += NextCharacter(text, at);
    return result;
}

std::string Utf8(std::u32string_view text) {
    std::string result;
    for (const char32_t character : text)
        AppendCharacter(result, character);
    return result;
}

// How many brackets are among the next characters. They won't be seen, so as many more characters are shown.
size_t BracketsIn(std::u32string_view text, size_t from) {
    const auto next = text.substr(from, PrintCharForOneUpdate);
    return size_t(next.find(U'[') != next.npos) + size_t(next.find(U']') != next.npos);
}

// Replaces each `bracket` before `end` with the tag, and removes the others. Returns the number of tags.
size_t Replace(std::u32string& text, char32_t bracket, std::u32string_view tag, size_t end) {
    std::u32string result;
    size_t count = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != bracket) {
            result += text[i];
        } else if (i < end) {
            result += tag;
            ++count;
        }
    }
    text = std::move(result);
    return count;
}

}  // namespace

void TextHandler::ShowText(Label& label, std::string_view text) {
    _label = &label;
    _text = text;
    _characters = Characters(text);
    _printedCounter = 0;
    // All of it is laid out from the start, so that no word jumps to the next line while it is typed.
    _label->SetText(Utf8(FadeTag) + _text);
    _isPrinting = true;
}

void TextHandler::EndOfPrinting(bool show) {
    _isPrinting = false;
    if (_label) _label->SetText(show ? ColoredWords::In(_text) : "");
}

void TextHandler::Update() {
    if (!_isPrinting) return;
    _printedCounter += PrintCharForOneUpdate;
    if (_printedCounter >= _characters.size() + 2 * PrintCharForOneUpdate) {
        EndOfPrinting(true);
    } else {
        _label->SetText(Typed(_characters, _printedCounter));
    }
}

std::string TextHandler::Typed(std::u32string_view text, size_t printed) {
    constexpr size_t N = PrintCharForOneUpdate;
    std::u32string result(text);
    if (printed + N < text.size()) {
        const size_t next = printed + N + BracketsIn(text, printed);
        if (next + N < text.size()) {
            const size_t hidden = std::min(printed + 2 * N + BracketsIn(text, next), text.size());
            result.insert(std::max(hidden, next), FadeTag);
            result.insert(next, FadeTag33);
            result.insert(printed, FadeTag66);
        }
    }
    const size_t colored = Replace(result, U'[', ColorStart, printed);
    Replace(result, U']', ColorFinish, colored * ColorStart.size() + printed - 1);
    return Utf8(result);
}

}  // namespace game
