#pragma once

#include "core/records/Enum.h"

namespace game {

// The counters and buttons around the map. The name of each is that of its template, in
// "GameConfiguration/HUD"; scenarios know them by their numbers.
enum class HUDItem {
    None,
    MainHUDAvatar,
    MainHUDEnergy,
    MainHUDBottomLeft,
    MainHUDDynamite,
    MainHUDLeft,
    MainHUDRight,
    MainHUDSettings,
    MainHUDSoftCurrency,
    MainHUDHardCurrency,
    MainHUDMail,
    MainHUDHome,
    MainHUDTasks,
    MainHUDAdventureChallenge,
    MainHUDMarket,
    MainHUDMap,
    MainHUDInventory,
    MainHUDGift,
    MainHUDTreasureBonusTime,
    MainHUDTreasureBonusCount,
    MainHUDExplorationPoints,
    MainHUDDiscord,
    MainHUDStarterPack,
    MainHUDGameEventTasks,
    MainHUDTopScore,
    MainHUDPromoPack,
};

// The panels that the items lie in.
enum class HUDContainerAnchor {
    Top = 1,
    Left,
    Right,
    BottomLeftCorner,
    BottomLeft,
    BottomRightCorner,
    BottomRight
};

}  // namespace game
