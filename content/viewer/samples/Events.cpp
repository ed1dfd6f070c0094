#include "content/viewer/Stage.h"
#include "windows/data/WindowTopScoreData.h"

namespace game {

static const Samples samples{
    {WindowType::UI_Window_TopScore_Reward,
     [](auto&) {
         const std::vector<ResourceAmountModel> rewards{{0, GameValue::Hard, 10}, {1, GameValue::Soft, 200}};
         return std::make_shared<WindowTopScoreRewardData>("180", 1, rewards);
     }},
};

}  // namespace game
