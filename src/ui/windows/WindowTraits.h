#pragma once

#include "ui/UILayers.h"
#include "ui/WindowType.h"

namespace game {

// What of the HUD stays in sight over a window. Only where all of it does can it be used.
enum class HUDOver { Nothing, Counters, CountersAndAvatar, Everything };

// What is true of a window for those around it. One that has no row in WindowTraits.cpp is like most: it
// darkens the game, and hides the HUD.
struct WindowTraits {
    WindowType Type = WindowType::None;
    HUDOver Hud = HUDOver::Nothing;
    bool IsDarkening = true;
    UILayer Layer = UILayer::WINDOWS;  // the canvas that it is on
};

const WindowTraits& TraitsOf(WindowType type);

}  // namespace game
