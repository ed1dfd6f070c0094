#pragma once

#include "core/types/LocationOpenType.h"
#include "ui/WindowData.h"

namespace game {

enum class WindowBankTabType { Offer, Soft, Hard };

// For UI_Window_Bank: the tab that it opens with, and who opened it.
struct WindowBankData : WindowData {
    explicit WindowBankData(WindowBankTabType tabId = WindowBankTabType::Offer,
                            LocationOpenType openType = LocationOpenType::None)
        : TabId(tabId), OpenType(openType) {}

    WindowBankTabType TabId;
    LocationOpenType OpenType;
};

// For UI_Window_EnergyBank.
struct WindowEnergyBankData : WindowData {
    explicit WindowEnergyBankData(LocationOpenType openType = LocationOpenType::None) : OpenType(openType) {}

    LocationOpenType OpenType;
};

}  // namespace game
