#include <algorithm>

#include "core/records/Define.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "ui/TooltipManager.h"
#include "ui/tooltips/TooltipType.h"

namespace game {
namespace {

const Records<TooltipType, CloudInformationType> records;

// The arrow of a hint. It points at a thing, or at the tooltips that hang over that. "depth" is how far the
// tip reaches into them; 0 for an arrow that points at a place.
class MarkerTooltipMediator : public TooltipMediatorOf<TooltipData> {
    void Bind(Binder& bind) override {
        TooltipMediatorOf::Bind(bind);
        bind("depth", _depth);
    }

    void SetPosition() override {
        if (const auto tip = TooltipManager().TipOver(Data().Anchor, _depth)) Object().SetWorldPosition(*tip);
    }

    float _depth = 0.3f;
};

// A note that rises over something. It keeps all its text on the screen, and clear of the buttons below and
// at the sides. The plate behind it lets it be read over whatever there is.
class FlynoteMediator : public TooltipMediatorOf<TooltipData> {
    static constexpr float AboveButtons = 270, BesideButtons = 230;
    static constexpr Vec2 Margin{44, 22};

    void Bind(Binder& bind) override {
        TooltipMediatorOf::Bind(bind);
        bind("_plate", _plate);
    }

    void SetPosition() override {
        const auto target = Target();
        if (!target) return;
        const Rect text = _label->Layout().Bounds();
        _plate->SetSize({text.Width + 2 * Margin.X, text.Height + 2 * Margin.Y});
        const Rect view = Camera::Ui().View();
        const float scale = Object().World().Around(Rect{0, 0, 1, 1}).Width;
        const float side = std::min((_plate->Size().X / 2 + BesideButtons) * scale, view.Width / 2);
        Object().SetWorldPosition({std::clamp(target->X, view.X + side, view.Right() - side),
                                   std::max(target->Y, view.Y + AboveButtons * scale)});
    }

    Ref<UiRect> _plate;
};

const Components<MarkerTooltipMediator, FlynoteMediator> components;
// For kinds that need no more than an icon, a text and a button.
const StandInFor<TooltipMediatorOf<TooltipData>> plain{"TooltipMediator"};

}  // namespace
}  // namespace game
