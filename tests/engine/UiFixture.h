/*
 * Runs the engine without a window and lets a test act as both the clock and the player's finger.
 * The touch methods hand an event to the input and then step a frame, so a test can check the
 * effect as soon as they return. Time moves only in Step, by 16 milliseconds a frame.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace engine {

// Templates on a canvas, a clock that is stepped by hand, and a finger.
class UiTest : public testing::Test {
protected:
    SceneObject& Make(std::string_view json) { return Template::Read(json, "test")->Instantiate(); }

    void Step(int frames = 1) {
        for (; frames > 0; --frames) {
            clock->Advance(Duration::Milliseconds(16));
            engine.Step();
        }
    }

    // The middle of the object, moved by that much of its size, on the screen.
    static Vec2 At(const SceneObject& object, Vec2 offset = {}) {
        const Rect area = object.Rectangle()->Area();
        // The offset counts in sizes from the middle, so {0.5, 0} lies on the edge of the area.
        return Camera::Ui().WorldToScreen(object.ToWorld(area.Center() + area.Size() * offset));
    }
    static std::set<uint32_t> ColorsSeen() {
        std::vector<uint32_t> pixels = Engine::Renderer().Capture();
        // Here unique drops just the equal neighbours, which spares the set many inserts; the set
        // drops the other repeats.
        return {pixels.begin(), std::unique(pixels.begin(), pixels.end())};
    }
    void Press(Vec2 at) {
        Engine::Input().Press(at);
        Step();
    }
    void Move(Vec2 to) {
        Engine::Input().Move(to);
        Step();
    }
    void Release(Vec2 at) {
        Engine::Input().Release(at);
        Step();
    }
    void Tap(const SceneObject& object) {
        Press(At(object));
        Release(At(object));
    }
    void Drag(Vec2 from, Vec2 to, int frames = 10) {
        Press(from);
        for (int i = 1; i <= frames; ++i)
            Move(Lerp(from, to, float(i) / float(frames)));
        Release(to);
    }

    // The engine owns the clock. This pointer must be declared first, because the engine's
    // initializer reads it.
    SteppedClock* clock = new SteppedClock;
    Engine engine{{.ResourcesFolder = BUILD_FOLDER "/resources",
                   .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                   .Window = false},
                  std::unique_ptr<Clock>(clock)};
};

}  // namespace engine
