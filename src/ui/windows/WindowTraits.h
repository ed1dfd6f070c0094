#pragma once

#include "ui/UILayers.h"
#include "ui/WindowType.h"

namespace game {

// What of the HUD stays in sight over a window. It can be used only where Everything does.
enum class HUDOver { Nothing, Counters, CountersAndAvatar, Everything };

// What a window does to the game around it. One that has no row in WindowTraits.cpp is like most: it darkens
// the game, and hides the HUD.
struct WindowTraits {
    WindowType Type = WindowType::None;
    HUDOver Hud = HUDOver::Nothing;
    bool IsDarkening = true;
    UILayer Layer = UILayer::WINDOWS;  // the canvas that it is on
};

const WindowTraits& TraitsOf(WindowType type);

}  // namespace game
