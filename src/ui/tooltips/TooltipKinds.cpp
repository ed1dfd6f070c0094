#include <algorithm>

#include "core/records/Define.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "ui/TooltipManager.h"
#include "ui/tooltips/TooltipType.h"

namespace game {
namespace {

const Records<TooltipType, CloudInformationType> records;

// The arrow of a hint. It stands on top of what hangs over the same thing already.
class MarkerTooltipMediator : public TooltipMediatorOf<TooltipData> {
    void SetPosition() override {
        if (const auto target = Target())
            Object().SetWorldPosition(*target + Vec2{0, TooltipManager().HeightBelow(*this)});
    }
};

// A note that rises over something. It keeps all its text on the screen, and clear of the buttons below.
class FlynoteMediator : public TooltipMediatorOf<TooltipData> {
    static constexpr float Margin = 30, AboveButtons = 270;

    void SetPosition() override {
        const auto target = Target();
        if (!target) return;
        const Rect view = Camera::Ui().View();
        const float scale = Object().World().Around(Rect{0, 0, 1, 1}).Width;
        const float half = std::min((_label->ContentSize(Axis::X) + 2 * Margin) * scale, view.Width) / 2;
        Object().SetWorldPosition({std::clamp(target->X, view.X + half, view.Right() - half),
                                   std::max(target->Y, view.Y + AboveButtons * scale)});
    }
};

const Components<MarkerTooltipMediator, FlynoteMediator> components;
// For kinds that need no more than an icon, a text and a button.
const StandInFor<TooltipMediatorOf<TooltipData>> plain{"TooltipMediator"};

}  // namespace
}  // namespace game
