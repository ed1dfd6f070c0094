#include "content/viewer/Stage.h"
#include "windows/data/MergeWindowsData.h"
#include "windows/system/WindowPrivacyPolicy.h"

namespace game {

using enum WindowType;

static const Samples samples{
    {UI_Window_MergeProgress,
     [](auto&) {
         return std::make_shared<MergeWindowsData>(
             PublicProfile{.Name = "Marlen", .Level = 7, .Soft = 1250, .Hard = 40}, nullptr, nullptr);
     }},
    {UI_Window_PrivacyPolicy,
     [](auto&) {
         return std::make_shared<WindowPrivacyPolicyData>(
             "Welcome aboard!", "Please read how we treat your data before you set sail.");
     }},
};

}  // namespace game
