/*
 * Registers made-up data for the daily bonus congratulations and for the window that edits a name;
 * the resource is looked up only when the sample is made.
 */
#include "content/viewer/Stage.h"
#include "windows/daily/WindowDailyBonus.h"
#include "windows/profile/WindowProfileEditName.h"

namespace game {

using enum WindowType;

static const Samples samples{
    {UI_Window_DailyBonusCongratulations,
     [](auto&) {
         return std::make_shared<WindowDailyBonusCongratulationsData>(
             ResourceAmountModel{.Resource = GameValueOf("Resource_GB_6001"), .Amount = 1}, 5);
     }},
    {UI_Window_ProfileEditName, [](auto&) { return std::make_shared<WindowProfileEditNameData>("Marlen"); }},
};

}  // namespace game
