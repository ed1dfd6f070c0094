/*
 * Works on UTF-8 text through ICU. The character functions walk the bytes with NextCharacter,
 * which moves an offset, so counting, cutting and searching agree on where a character starts.
 * Case conversion and breaking go to ICU's language rules, and their errors come out as
 * std::runtime_error. Break iterators are kept for each thread and used again.
 */
#include "engine/base/Text.h"

#include <unicode/brkiter.h>
#include <unicode/casemap.h>
#include <unicode/locid.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>
#include <unicode/utext.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <map>
#include <memory>
#include <stdexcept>

namespace engine {
namespace {

void Check(UErrorCode error) {
    if (U_FAILURE(error)) throw std::runtime_error(u_errorName(error));
}

icu::StringPiece PieceOf(std::string_view text) {
    return {text.data(), int32_t(text.size())};
}

using MapCase = void (*)(const char*, uint32_t, icu::StringPiece, icu::ByteSink&, icu::Edits*, UErrorCode&);

// The result may differ in length from the text, as when "ß" becomes "SS", so it grows through a
// sink and the text's size is only a hint. The language is copied because ICU wants it
// zero-terminated.
std::string Convert(std::string_view text, std::string_view language, MapCase map) {
    std::string result;
    icu::StringByteSink<std::string> sink(&result, int32_t(text.size()));
    UErrorCode error = U_ZERO_ERROR;
    map(std::string(language).c_str(), 0, PieceOf(text), sink, nullptr, error);
    Check(error);
    return result;
}

// Made once for each language: that costs more than most texts take to be broken.
icu::BreakIterator& FindIterator(TextBreaks breaks, std::string_view language) {
    // An iterator holds a text and a position, so threads must not share one. Within a thread, the
    // next call with the same breaks and language gives the same iterator, and setting a text
    // there ends the earlier use.
    thread_local std::map<std::pair<TextBreaks, std::string>, std::unique_ptr<icu::BreakIterator>> iterators;
    std::unique_ptr<icu::BreakIterator>& found = iterators[{breaks, std::string(language)}];
    if (!found) {
        UErrorCode error = U_ZERO_ERROR;
        const icu::Locale locale = icu::Locale::createCanonical(std::string(language).c_str());
        switch (breaks) {
            case TextBreaks::Letters:
                found.reset(icu::BreakIterator::createCharacterInstance(locale, error));
                break;
            case TextBreaks::Words:
                found.reset(icu::BreakIterator::createWordInstance(locale, error));
                break;
            case TextBreaks::Lines:
                found.reset(icu::BreakIterator::createLineInstance(locale, error));
                break;
        }
        Check(error);
    }
    return *found;
}

}  // namespace

std::string ToUpper(std::string_view text, std::string_view language) {
    return Convert(text, language, icu::CaseMap::utf8ToUpper);
}
std::string ToLower(std::string_view text, std::string_view language) {
    return Convert(text, language, icu::CaseMap::utf8ToLower);
}

// The offset must be below the text's size.
char32_t NextCharacter(std::string_view text, size_t& offset) {
    const size_t start = offset;
    int32_t index = 0;
    // No character is longer than U8_MAX_LENGTH bytes, so looking no further is enough, and the
    // length fits into int32_t however long the text is.
    const int32_t length = int32_t(std::min<size_t>(text.size() - start, U8_MAX_LENGTH));
    UChar32 character = 0;
    U8_NEXT(text.data() + start, index, length, character);
    // ICU may step over several bytes of a broken sequence; index is then ignored and the offset
    // moves by one, so that a good character behind the damage is not lost.
    offset = start + (character < 0 ? 1 : size_t(index));
    return character < 0 ? 0xfffd : char32_t(character);
}

void AppendCharacter(std::string& text, char32_t character) {
    char bytes[U8_MAX_LENGTH];
    int32_t length = 0;
    UBool failed = false;
    U8_APPEND(bytes, length, U8_MAX_LENGTH, character, failed);
    // Surrogates and values above 0x10ffff can't be encoded. U+FFFD can, so the second call ends
    // there.
    if (failed) return AppendCharacter(text, 0xfffd);
    text.append(bytes, size_t(length));
}

// Counts code points, not what readers see as letters: an "e" with a separate accent is 2.
// FindBreaks with Letters keeps them together.
size_t CountCharacters(std::string_view text) {
    size_t count = 0;
    for (size_t at = 0; at < text.size(); ++count)
        NextCharacter(text, at);
    return count;
}

std::string_view FirstCharacters(std::string_view text, size_t count) {
    size_t at = 0;
    while (count-- > 0 && at < text.size())
        NextCharacter(text, at);
    return text.substr(0, at);
}

std::string_view Trim(std::string_view text) {
    size_t begin = 0, end = text.size();
    // begin follows only after a blank was read, so it stops in front of the first other
    // character. In a text of blanks it reaches end, and the result is empty.
    for (size_t at = 0; at < end && IsWhiteSpace(NextCharacter(text, at));)
        begin = at;
    while (end > begin) {
        int32_t at = int32_t(end);
        UChar32 character = 0;
        // Reads backwards, but not past begin. Damaged bytes give a negative character, which is
        // no white space, so they stay in the text.
        U8_PREV(text.data(), int32_t(begin), at, character);
        if (!IsWhiteSpace(char32_t(character))) break;
        end = size_t(at);
    }
    return text.substr(begin, end - begin);
}

// The search goes on behind what was pasted, so a paste that contains the removed text is not
// replaced again: "a" by "aa" turns "a-a" into "aa-aa".
std::string ReplaceAll(std::string text, std::string_view remove, std::string_view paste) {
    for (size_t at = 0; (at = text.find(remove, at)) != text.npos; at += paste.size())
        text.replace(at, remove.size(), paste);
    return text;
}

std::u16string ToUtf16(std::string_view text) {
    const icu::UnicodeString converted = icu::UnicodeString::fromUTF8(PieceOf(text));
    return {converted.getBuffer(), size_t(converted.length())};
}

bool IsLetter(char32_t character) {
    return u_isalpha(UChar32(character));
}
bool IsDigit(char32_t character) {
    return u_isdigit(UChar32(character));
}
bool IsWhiteSpace(char32_t character) {
    return u_isUWhiteSpace(UChar32(character));
}
bool IsSpaceSeparator(char32_t character) {
    return u_charType(UChar32(character)) == U_SPACE_SEPARATOR;
}
bool IsOtherSymbol(char32_t character) {
    return u_charType(UChar32(character)) == U_OTHER_SYMBOL;
}

// Tries each character from the offset on as a start. For "xAb" and "aB", the "x" fails, then both
// characters match from offset 1, which gives offset 1 and length 2.
std::optional<TextSpan> FindIgnoringCase(std::string_view text, std::string_view word, size_t offset) {
    const auto fold = [](std::string_view from, size_t& at) {
        // Simple folding turns one character into one, without regard to language, so "ß" does not
        // match "ss".
        return u_foldCase(UChar32(NextCharacter(from, at)), U_FOLD_CASE_DEFAULT);
    };
    while (offset < text.size()) {
        size_t end = offset;
        size_t matched = 0;
        while (matched < word.size() && end < text.size()) {
            size_t next = end;
            size_t nextMatched = matched;
            if (fold(text, next) != fold(word, nextMatched)) break;
            end = next;
            matched = nextMatched;
        }
        // The length is measured in the text, since it can differ from the word's: the Kelvin sign
        // takes 3 bytes and matches a "k" of 1.
        if (matched == word.size()) return TextSpan{offset, end - offset};
        NextCharacter(text, offset);
    }
    return std::nullopt;
}

std::vector<size_t> FindBreaks(std::string_view text, TextBreaks breaks, std::string_view language) {
    UErrorCode error = U_ZERO_ERROR;
    const std::unique_ptr<UText, decltype(&utext_close)> source(
        utext_openUTF8(nullptr, text.data(), int64_t(text.size()), &error), utext_close);
    icu::BreakIterator& iterator = FindIterator(breaks, language);
    iterator.setText(source.get(), error);
    // One check serves both calls: ICU functions do nothing when handed an error that is already
    // set.
    Check(error);
    std::vector<size_t> ends;
    // The start of the text is not reported, and an empty text gives an empty list. Blanks are
    // pieces too: "a b" broken into words ends at 1, 2 and 3, into lines at 2 and 3.
    while (iterator.next() != icu::BreakIterator::DONE)
        ends.push_back(size_t(iterator.current()));
    return ends;
}

}  // namespace engine
