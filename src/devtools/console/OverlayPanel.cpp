/*
 * Draws two draggable developer panels over the game: one for frame rate and memory, one for
 * counts of windows and popups. Both take their dragging from OverlayPanel, which remembers on
 * pointer down how far the panel lies from the pointer and keeps that distance while dragging.
 * FPSPanel refreshes its labels from a routine started on enabling, while WindowCounter counts
 * down in its own update.
 */
#include "devtools/console/OverlayPanel.h"

#include <cmath>

#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/device/Device.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "ui/UILayersManager.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

static const Components<FPSPanel, WindowCounter> components;

namespace {

constexpr double Frequency = 0.5;  // seconds between two measurements

// Rounds down to hundredths, so 59.999 becomes 59.99 and a value just short of a limit is never
// shown as having reached it.
float Cut(float value) {
    return std::floor(value * 100) / 100;
}

// Measured in the parent's rectangle because that stays put while the panel moves. The panel
// therefore needs a parent.
Vec2 PointerIn(const OverlayPanel& panel, const PointerEvent& event) {
    return panel.Object().Parent()->Rectangle()->FromScreen(event.Position);
}

}  // namespace

// With the panel at (100, 50) and the pointer at (120, 60) the offset is (-20, -10). Dragging the
// pointer to (150, 90) then puts the panel at (130, 80), without a jump at the start.
void OverlayPanel::OnPointerDown(PointerEvent& event) {
    _offsetPosition = Object().Rectangle()->AnchoredPosition() - PointerIn(*this, event);
}

void OverlayPanel::OnDrag(PointerEvent& event) {
    Object().Rectangle()->SetAnchoredPosition(_offsetPosition + PointerIn(*this, event));
}

// --- frame rate ---

std::string FPSPanel::ExtendedFormatValue(float fps) {
    return Format("{0} fps [{1:0.00}%]", FormatValue(fps), Cut(fps) / 60);
}

std::string FPSPanel::FormatValue(float value) {
    return Format("{0:0.##}", Cut(value));
}

// Each limit belongs to the better colour: 10 is already yellow, 30 green and 45 white.
Color FPSPanel::ColorOf(float fps) {
    if (fps < 10) return {1, 0, 0};
    if (fps < 30) return {1, 235 / 255.f, 4 / 255.f};
    return fps < 45 ? Color{0, 1, 0} : Color{1, 1, 1};
}

void FPSPanel::Bind(Binder& bind) {
    bind("_fpsLabel", _fpsLabel)("_descriptionLabel", _descriptionLabel);
}

void FPSPanel::OnEnable() {
    StartRoutine(Measure());
}

Routine FPSPanel::Measure() {
    for (const engine::Frame& frame = Engine::Frame();;) {
        const int64_t count = frame.Count();
        const double time = frame.RealTime();
        co_await Seconds(Frequency);
        // Divides by the time that really passed, since the wait ends with some frame after the
        // half second: 33 frames in 0.55 seconds are still 60 fps.
        const auto fps = float(double(frame.Count() - count) / (frame.RealTime() - time));
        _fpsLabel->SetTint(ColorOf(fps));
        _fpsLabel->SetText(ExtendedFormatValue(fps));
        ShowMemory();
    }
}

void FPSPanel::ShowMemory() {
    constexpr float Megabyte = 1024 * 1024;
    const Device& device = Engine::Device();
    const Device::HeapUse heap = device.Heap();
    const auto reserved = int64_t(float(heap.Reserved) / Megabyte);
    // The text is rebuilt only when the reserved memory changes by a whole megabyte, so a move
    // from 300.2 to 300.7 leaves all figures as they were. The initial -1 lets the first call
    // through.
    if (std::exchange(_shownMemory, reserved) == reserved) return;
    _descriptionLabel->SetText(Format(
        "<color=#00EAFFFF>Reserved memory: {0} mb\nAllocated memory: {1} mb\nUnused memory: {2} mb\n"
        "System Memory Size: {3} gb\nGraphics Memory Size: {4} gb</color>",
        FormatValue(float(heap.Reserved) / Megabyte), FormatValue(float(heap.Allocated) / Megabyte),
        FormatValue(float(heap.Reserved - heap.Allocated) / Megabyte),
        FormatValue(float(device.MemoryMb) / 1024), FormatValue(float(device.GraphicsMemoryMb) / 1024)));
}

// --- windows ---

void WindowCounter::Bind(Binder& bind) {
    bind("_updateTime", _updateTime)("_prefabCount", _prefabCount);
}

// With _updateTime at 0.5 and frames of 0.25 seconds, two frames count down to 0 and the third
// counts the windows. _curTime starts at 0, so the first update counts at once.
void WindowCounter::OnUpdate() {
    if (_updateTime != 0 && _curTime > 0) {
        _curTime -= Engine::Frame().UnscaledDelta();
        return;
    }
    _curTime = _updateTime;
    const ManagersContexts* managers = Context::Managers();
    const auto count = [&](UILayer layer) {
        // Without managers there are no layers to ask, and the panel shows zeros.
        if (!managers) return size_t(0);
        return managers->UILayersManager->GetLayer(layer)
            .Object()
            .GetAllInChildren<BaseWindowView>(true)
            .size();
    };
    const size_t windows = count(UILayer::WINDOWS), popups = count(UILayer::POPUP);
    _prefabCount->SetText(Format("Windows:{0} Popup:{1} Total:{2}", windows, popups, windows + popups));
}

}  // namespace game
