#pragma once

#include <any>
#include <concepts>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "core/managers/BaseManager.h"
#include "ui/tooltips/TooltipMediator.h"
#include "ui/tooltips/TooltipRef.h"
#include "ui/tooltips/TooltipType.h"

namespace engine {
class CanvasGroup;
class Template;
}  // namespace engine

namespace game {

// Shows the small panels that point at something on the map or the screen, and keeps them for reuse:
//
//     _tooltip = TooltipManager().Open(TooltipType::UI_Window_NoFeed,
//                                      {.Anchor = *this, .OnTap = on<&Animal::OpenFeedStore>(this)});
//     TooltipManager().Close(TooltipType::UI_Window_NoFeed, _tooltip);
class TooltipManager : public BaseManager {
public:
    // Null when the tooltip has no template, or is shown already and there is only one of its kind.
    template <std::derived_from<TooltipData> Data = TooltipData>
    TooltipMediator* Open(TooltipType type, Data data) {
        return _pools.at(type).Open(type, std::move(data), Managers());
    }
    // A short note at the top of the screen, above windows too.
    void Announce(std::string text);
    // Does nothing for one that is closed already.
    void Close(TooltipType type, const TooltipRef& tooltip) { _pools.at(type).Close(tooltip.Get()); }
    void Close(TooltipType type) { _pools.at(type).CloseAll(); }
    void CloseAllTooltips();
    bool IsTooltipsExist() const;
    // Shows or hides the tooltips that offer something on the map. While they are hidden, they open and close
    // all the same. Others, such as speech and countdowns, stay.
    void ShowOffers(bool areShown) const;
    // The area that the map's tooltips at this anchor cover, in the world of the user interface. Without any
    // it is the anchor's point.
    std::optional<Rect> AreaOver(const UIAnchor& anchor) const;
    // Where an arrow for this anchor points: just below the upper edge of the tooltips over it, or of the
    // thing itself, so that a tap at its tip hits them.
    std::optional<Vec2> TipOver(const UIAnchor& anchor, float depth = 0.3f) const;
    // Puts the tooltips at this anchor in front of the others.
    void BringToFront(const UIAnchor& anchor) const;

    void Initialize() override;
    void OnDispose() override { CloseAllTooltips(); }

private:
    // All tooltips of a type: as many as were ever shown at once.
    struct Pool {
        TooltipMediator* Open(TooltipType type, std::any data, ManagersContexts& context);
        void Close(const Ref<TooltipMediator>& tooltip);
        void CloseAll();

        std::shared_ptr<const Template> Prefab;
        Ref<SceneObject> Canvas;
        bool IsSingle = false;
        std::deque<Ref<TooltipMediator>> Idle;
        std::vector<Ref<TooltipMediator>> Shown;
    };

    Ref<CanvasGroup> _offers;
    std::map<TooltipType, Pool> _pools;
};

}  // namespace game
