#pragma once

#include "core/types/GameValue.h"
#include "core/types/LocationOpenType.h"
#include "ui/WindowData.h"

namespace game {

enum class WindowBankTabType { Offer, Soft, Hard };

// The tab that sells what the player has too little of.
constexpr WindowBankTabType TabFor(GameValue missing) {
    return missing == GameValue::Hard ? WindowBankTabType::Hard : WindowBankTabType::Soft;
}

// For UI_Window_Bank: the tab that it opens with, who opened it, and what the player lacks, if it is neither
// gems nor coins.
struct WindowBankData : WindowData {
    explicit WindowBankData(WindowBankTabType tabId = WindowBankTabType::Offer,
                            LocationOpenType openType = LocationOpenType::None,
                            GameValue wanted = GameValue::None)
        : TabId(tabId), OpenType(openType), Wanted(wanted) {}

    WindowBankTabType TabId;
    LocationOpenType OpenType;
    GameValue Wanted;
};

// For UI_Window_EnergyBank.
struct WindowEnergyBankData : WindowData {
    explicit WindowEnergyBankData(LocationOpenType openType = LocationOpenType::None) : OpenType(openType) {}

    LocationOpenType OpenType;
};

}  // namespace game
