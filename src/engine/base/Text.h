#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Functions for what the bytes of a UTF-8 text don't show: characters, cases and the places at which a text
// may be broken. Offsets are in bytes. Damaged bytes are read as U+FFFD, one by one, and never end a loop
// early.

// The language, by its code, matters for a few letters (the Turkish i); empty serves for keys and names.
std::string ToUpper(std::string_view text, std::string_view language = {});
std::string ToLower(std::string_view text, std::string_view language = {});

// The character at the offset, which moves behind it:
//     for (size_t at = 0; at < text.size();) Show(NextCharacter(text, at));
char32_t NextCharacter(std::string_view text, size_t& offset);
void AppendCharacter(std::string& text, char32_t character);
size_t CountCharacters(std::string_view text);
// The first `count` characters, or all if there are fewer.
std::string_view FirstCharacters(std::string_view text, size_t count);

// Without the blanks and line ends around it.
std::string_view Trim(std::string_view text);

std::string ReplaceAll(std::string text, std::string_view remove, std::string_view paste);

// For limits that are counted in 16-bit units.
std::u16string ToUtf16(std::string_view text);

bool IsLetter(char32_t character);
bool IsDigit(char32_t character);
bool IsWhiteSpace(char32_t character);
bool IsSpaceSeparator(char32_t character);  // a blank of any width, but no line break or tab
bool IsOtherSymbol(char32_t character);     // most emoji, arrows, notes

struct TextSpan {
    size_t Offset = 0;
    size_t Length = 0;
};
// The first place from the offset on at which the text reads like the word, in whatever case.
std::optional<TextSpan> FindIgnoringCase(std::string_view text, std::string_view word, size_t offset = 0);

enum class TextBreaks {
    Letters,  // as readers see them: a family of emoji is one
    Words,
    Lines  // where a new line may begin
};
// The ends of the pieces that the text falls into; the last is the text's own end.
std::vector<size_t> FindBreaks(std::string_view text, TextBreaks breaks, std::string_view language = {});

}  // namespace engine
