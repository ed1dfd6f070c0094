#pragma once

#include "ui/WindowData.h"

namespace game {

// For UI_Window_Market: the tab that it opens with, and the place of an object in it to point at.
struct WindowMarketData : WindowData {
    explicit WindowMarketData(int tabId = 0, int objectId = -1) : TabId(tabId), ObjectId(objectId) {}

    int TabId;
    int ObjectId;  // -1: none
};

}  // namespace game
