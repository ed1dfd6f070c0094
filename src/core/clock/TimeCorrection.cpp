/*
 * Walks a value by its type description, finds the dates in it, including those inside JSON text,
 * and shifts the wrong ones. Every path ends in the DateTime overload, which decides whether a
 * date is wrong and tracks the earliest result. The walk changes values in place and reports
 * whether it changed any, so a caller can tell if there is something new to save.
 */
#include "core/clock/TimeCorrection.h"

#include <algorithm>

namespace game {

bool TimeCorrection::Correct(DateTime& date) {
    // A date from before `_since` is wrong only when it lies in the future.
    const bool isWrong = date != DateTime() && (date >= _since || date > _right);
    if (!isWrong) return false;
    // With since 10:00, wrong 12:00 and right 09:00, the shift is -3 hours: 11:30 becomes 08:30. A
    // date of 09:30 lies before since but after right, so it becomes 09:00. A default DateTime
    // counts as unset and stays.
    date = date >= _since ? date + _by : _right;
    _earliest = std::min(_earliest, date);
    return true;
}

bool TimeCorrection::Correct(const TypeInfo& type, void* value) {
    bool isAny = false;
    const auto correct = [&](const TypeInfo& part, const void* at) {
        // Null stands for an empty optional or pointer and is skipped. The |= still makes the call
        // when isAny is already true, so later parts are corrected too.
        if (at) isAny |= Correct(part, const_cast<void*>(at));
    };
    switch (type.Kind) {
        case TypeKind::Date:
            return Correct(*static_cast<DateTime*>(value));
        case TypeKind::Text:
            return CorrectText(*static_cast<std::string*>(value));
        case TypeKind::Record:
            for (const MemberInfo& member : type.Record().Members)
                if (!member.Access) correct(*member.Type, member.At(value));
            break;
        case TypeKind::Optional:
            correct(*type.Element, type.Optional->Get(value));
            break;
        case TypeKind::Shared: {
            const Pointed pointed = Follow(type, value);
            correct(*pointed.Type, pointed.Record);
            break;
        }
        case TypeKind::List: {
            const auto* items = static_cast<const std::byte*>(type.List->Data(value));
            for (size_t i = 0; i < type.List->Size(value); ++i)
                correct(*type.Element, items + i * type.Element->Size);
            break;
        }
        case TypeKind::Table:
            type.Table->Visit(value, [&](const void*, const void* entry) { correct(*type.Element, entry); });
            break;
        default:  // other plain values, and links: the configuration has its dates from the server
            break;
    }
    return isAny;
}

bool TimeCorrection::CorrectTexts(Table<std::string, std::optional<std::string>>& texts) {
    bool isAny = false;
    for (auto& [name, text] : texts)
        isAny |= text && CorrectText(*text);
    return isAny;
}

bool TimeCorrection::CorrectText(std::string& text) {
    // Only text that begins like a JSON object is searched; a date standing alone as text is left
    // as it is.
    if (!text.starts_with('{')) return false;
    bool isAny = false;
    for (size_t quote = text.find('"'); quote != std::string::npos;) {
        const size_t end = text.find('"', quote + 1);
        if (end == std::string::npos) break;
        const size_t size = end - quote - 1;
        constexpr size_t Shortest = std::string_view("2026-12-31T23:59:59").size();
        // Pieces under 19 characters are not parsed, so "2026-12-31" with its 10 is no candidate.
        auto date =
            size < Shortest ? std::nullopt : DateTime::Parse(std::string_view(text).substr(quote + 1, size));
        if (date && Correct(*date)) {
            text.replace(quote + 1, size, date->ToString());
            isAny = true;
            // The new date may differ in length, which makes the old end stale, so the closing
            // quote is searched for again. Either way the walk resumes from a closing quote,
            // trying whatever lies between neighbouring quotes, separators included.
            quote = text.find('"', quote + 1);
        } else {
            quote = end;
        }
    }
    return isAny;
}

}  // namespace game
