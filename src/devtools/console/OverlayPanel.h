#pragma once

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

namespace game {

// A small panel over the game that can be dragged out of the way.
class OverlayPanel : public Component {
public:
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

private:
    Vec2 _offsetPosition;
};

// Shows the frame rate, in a colour that judges it, and the memory in use.
class FPSPanel : public OverlayPanel {
public:
    static std::string ExtendedFormatValue(float fps);  // "30 fps [0.50%]", a part of 60
    static std::string FormatValue(float value);        // cut to two decimals
    static Color ColorOf(float fps);

    void Bind(Binder& bind) override;
    void OnEnable() override;

private:
    Routine Measure();
    void ShowMemory();

    Ref<Label> _fpsLabel, _descriptionLabel;
    int64_t _shownMemory = -1;  // reserved, in megabytes
};

// Counts the windows and popups that have been made, hidden ones too.
class WindowCounter : public OverlayPanel {
public:
    void Bind(Binder& bind) override;  // "_updateTime", in seconds; 0 counts in every frame
    void OnUpdate() override;

private:
    float _updateTime = 0;
    float _curTime = 0;
    Ref<Label> _prefabCount;
};

}  // namespace game
