#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "net/records/Amounts.h"
#include "ui/WindowData.h"

namespace game {

// For UI_Window_TopScore.
struct WindowTopScoreData : WindowData {
    // The race is over: called with the player's place when the window closes, if that is known by then.
    std::function<void(int place)> OnClose;
};

// For UI_Window_TopScore_Reward.
struct WindowTopScoreRewardData : WindowData {
    explicit WindowTopScoreRewardData(std::string playerScore = {}, int playerPosition = 0,
                                      std::vector<ResourceAmountModel> playerRewards = {})
        : PlayerScore(std::move(playerScore)),
          PlayerPosition(playerPosition),
          PlayerRewards(std::move(playerRewards)) {}

    std::string PlayerScore;
    int PlayerPosition;  // from 1 on
    std::vector<ResourceAmountModel> PlayerRewards;
};

}  // namespace game
