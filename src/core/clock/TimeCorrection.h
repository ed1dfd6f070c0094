#pragma once

#include <optional>
#include <string>

#include "core/Game.h"
#include "core/records/Table.h"
#include "core/records/TypeInfo.h"
#include "engine/base/Time.h"

namespace game {

// Corrects saved dates when the game's time was wrong and the server has put it right (net/NetTime.h).
// Whatever was dated by the wrong time is dated anew, as long ago as it was: what had half an hour to go
// still has.
//
// This happens by itself to all dates in the player's files. For that they say when something began, never
// when it will end: nobody could tell by which clock an end was counted.
class TimeCorrection {
public:
    // Dates from before `since` were right.
    TimeCorrection(DateTime since, DateTime wrong, DateTime right)
        : _since(since), _right(right), _by(right - wrong) {}

    // Whether the date was wrong.
    bool Correct(DateTime& date);
    // The same for all dates in a record, and in what it holds as text.
    template <class T>
    bool Correct(T& record) {
        return Correct(typeInfo<T>(), &record);
    }
    // The same for what a map object has saved of itself.
    bool CorrectTexts(Table<std::string, std::optional<std::string>>& texts);

    Duration By() const { return _by; }
    // The earliest of the corrected dates, or now if there was none.
    DateTime Earliest() const { return _earliest; }

private:
    bool Correct(const TypeInfo& type, void* value);
    bool CorrectText(std::string& text);

    DateTime _since;
    DateTime _right;
    Duration _by;
    DateTime _earliest = _right;
};

}  // namespace game
