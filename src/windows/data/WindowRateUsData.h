#pragma once

#include <functional>
#include <string>
#include <utility>

#include "ui/WindowData.h"

namespace game {

// For UI_Window_RateUs.
struct WindowRateUsData : WindowData {
    explicit WindowRateUsData(std::string url = {}, std::function<void()> onRatedUs = {})
        : URL(std::move(url)), OnRatedUs(std::move(onRatedUs)) {}

    std::string URL;                  // the game's page in the store
    std::function<void()> OnRatedUs;  // the player has gone there
};

}  // namespace game
