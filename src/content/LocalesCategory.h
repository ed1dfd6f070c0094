#pragma once

#include "core/Game.h"

namespace game {

// The part of the game that a text belongs to. The names are part of the terms in the language files
// ("UI/BTN_OK"), so they stay as they are.
enum class LocalesCategory {
    Default = 0,  // terms without a category
    Tutorial,
    Quests,
    Scenarios,
    Templates,
    Diary,
    Booster,
    Furniture,
    Other,
    HiddenObject,
    UI,
    InfoTips,
    Notifications,
    PrivacyPolicy,
    Languages,
    Subtitles,
    Updates,
    Collections,
    Resources,
};

}  // namespace game
