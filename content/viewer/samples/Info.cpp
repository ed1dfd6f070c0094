/*
 * Registers samples for windows that show a message or pages of information. Most differ only in
 * their texts, so Pages makes a sample from a single string, and two windows share the same kind
 * of attention data with other keys.
 */
#include "content/LocalizationKeys.h"
#include "content/viewer/Stage.h"
#include "windows/data/CommonInfoWindowData.h"
#include "windows/data/WindowWarningBlockData.h"
#include "windows/info/WindowAttention.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

using enum WindowType;
using Keys = LocalizationKeys::UI;

// The returned sample keeps the pointer, not a copy of the text, and runs long after registration.
// The argument must live as long as the program, as string literals do.
static Sample Pages(const char* texts) {
    return [texts](auto&) { return std::make_shared<WindowPageInfoData>(texts); };
}

static const Samples samples{
    {UI_Window_Attention,
     [](auto&) {
         return std::make_shared<WindowAttentionData>(Keys::TITLE_NOT_ENOUGH_STORAGE, Keys::TXT_SAVE_FAILED,
                                                      Keys::BTN_OK);
     }},
    {UI_Window_EventTasks_RefreshTask,
     [](auto&) {
         return std::make_shared<WindowAttentionData>(
             Keys::TITLE_EVENT_TASKS_REFRESH, Keys::TXT_EVENT_TASKS_REFRESH_DESCRIPTION, Keys::BTN_REFRESH);
     }},
    {UI_Window_CommonInfo, [](auto&) { return LostConnectionInfoWindowData(); }},
    {UI_Window_PurchaseCanceled, [](auto&) { return WindowPurchaseFailInfoData(); }},
    {UI_Window_WarningBlock, [](auto&) { return BundleLoadingWarningBlockData(nullptr); }},
    {UI_Window_LandExpansion_Info, Pages("TXT_INFO_EXPANSION_")},
    {UI_Window_ExplorationPoints_Info, Pages("TXT_INFO_EXPPOINTS_")},
    {UI_Window_DailyTask_Info, Pages("TXT_DT_")},
    {UI_Window_AdventureCampInfo, Pages("TXT_ADVENTURE_CAMP_INFO_")},
    {UI_Window_EventTasksInfo, Pages("TXT_EVENT_TASKS_INFO_")},
    {UI_Window_Exchange_Info, Pages("TXT_EXCHANGE_BUILDING_")},
    {UI_Window_TopScoreInfo, Pages("TXT_LEADERBOARD_EVENT_INFO_")},
};

}  // namespace game
