#pragma once

#include "core/Game.h"
#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/Layout.h"

namespace game {

// Keeps a panel that fills the screen within the part of it that no notch or rounded corner covers.
// Everything on the canvases lies on such a panel. Also tells the size of the screen in canvas units.
class SafeArea : public Component {
public:
    static constexpr float TARGET_WIDTH = 2732;
    static constexpr float TARGET_HEIGHT = 1536;

    static float SCREEN_WIDTH() { return ScreenSize().X; }
    static float SCREEN_HEIGHT() { return ScreenSize().Y; }
    // What has room on every screen, in canvas units. It is higher where something is covered above or below.
    static Vec2 CANVAS_REFFERENCE_RESOLUTION();
    // What is covered at each edge of the screen, in canvas units.
    static Edges Insets();

    static Event<>& OnSafeAreaChanged();

    void OnEnable() override { OnUpdate(); }
    void OnUpdate() override;

protected:
    virtual void SetSafeArea(const Edges& insets);

private:
    static float UnitsPerPixel();
    static Vec2 ScreenSize();

    Rect _lastSafeArea;
    Vec2Int _lastScreenSize;
};

// Extends what lies on a SafeArea to the true edges of the screen, on each side where its anchors are at the
// panel's edge.
class SafeAreaIgnore : public SafeArea {
protected:
    void SetSafeArea(const Edges& insets) override;

private:
    Edges _insets;  // that it already reaches over
};

}  // namespace game
