/*
 * Opens, closes and reuses tooltips through one pool for each type. Initialize must run first: it
 * fills the pools that Open and Close look up, and picks the canvas each type is drawn on. Offers
 * share a canvas group of their own, so they can be hidden together while their pools work on.
 * AreaOver, TipOver and BringToFront find the tooltips of an anchor by comparing positions.
 */
#include "ui/TooltipManager.h"

#include <algorithm>

#include "content/LocalizationKeys.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "ui/UILayersManager.h"

namespace game {
namespace {

// Tooltips that may point at controls lie above the HUD and the windows.
UILayer LayerOf(TooltipType type) {
    const bool isOnControls = type == TooltipType::UI_Window_HintResource ||
                              type == TooltipType::UI_Window_HintPosition ||
                              type == TooltipType::UI_Window_Flynote;
    return isOnControls ? UILayer::TOOLTIP : UILayer::LOCATION;
}

// Whether the tooltip tells what the player can do on the map, or what awaits him there.
bool IsOffer(TooltipType type) {
    using enum TooltipType;
    // These lie on the map's layer too, but ShowOffers leaves them visible.
    constexpr TooltipType Happening[] = {UI_Window_Countdown, UI_Window_TimeSpeedUp, UI_Window_Speacher,
                                         UI_Window_FogNumbers};
    return LayerOf(type) == UILayer::LOCATION && !Contains(Happening, type);
}

}  // namespace

void TooltipManager::Initialize() {
    BaseManager::Initialize();
    SceneObject& offers = UILayersManager().GetLayer(UILayer::LOCATION).Object().AddChild("Offers");
    _offers = &offers.Add<CanvasGroup>();
    offers.GetOrAdd<UiRect>().SetAnchors({0, 0}, {1, 1});
    offers.Rectangle()->SetOffsets({}, {});
    for (const TooltipType type : ValuesOf<TooltipType>()) {
        const std::string name(NameOf(type));
        // Makes the entry even if the template is missing. Open and Close can then rely on at(),
        // and Open returns null for such a type.
        Pool& pool = _pools[type];
        pool.Prefab = Template::Load("GameConfiguration/Tooltips/" + name);
        if (!pool.Prefab) {
            MVC::Log::Error(Channel::Exceptions, "[TooltipProvider] [Load Prefab] windowType:{0} not exist",
                            name);
        }
        pool.Canvas = IsOffer(type) ? &offers : &UILayersManager().GetLayer(LayerOf(type)).Object();
        pool.IsSingle = type == TooltipType::UI_Window_Flynote;
    }
    Engine::Device().CantOpen = whileAlive(this, [this](const std::string& address) {
        Announce(LocalizationKeys::UI::TXT_FLYNOTE_CANT_OPEN(address));
    });
}

void TooltipManager::Announce(std::string text) {
    constexpr float Height = 0.86f;  // between the upper edges of the screen and of most windows
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    // Only one flynote shows at a time, so a text announced while another is up is dropped.
    Open(TooltipType::UI_Window_Flynote,
         {.Anchor = UIAnchor::Screen({float(screen.X) / 2, float(screen.Y) * Height}),
          .Text = std::move(text)});
}

void TooltipManager::CloseAllTooltips() {
    for (auto& [type, pool] : _pools)
        pool.CloseAll();
}

bool TooltipManager::IsTooltipsExist() const {
    return std::ranges::any_of(_pools, [](const auto& entry) { return !entry.second.Shown.empty(); });
}

void TooltipManager::ShowOffers(bool areShown) const {
    _offers->SetAlpha(areShown ? 1.f : 0.f);
    // Alpha only makes the offers unseen, so touches are switched off along with it.
    _offers->TakesTouches = areShown;
}

std::optional<Rect> TooltipManager::AreaOver(const UIAnchor& anchor) const {
    const auto target = anchor.Position();
    if (!target) return std::nullopt;
    // Starts as a point without size and grows with each tooltip found. If none is found, the
    // point itself is the result.
    Rect area{target->X, target->Y};
    for (const auto& [type, pool] : _pools) {
        // Leaves out tooltips above the map's layer, and offers while they are hidden.
        if (LayerOf(type) != UILayer::LOCATION || (IsOffer(type) && _offers->Alpha() == 0)) continue;
        for (const Ref<TooltipMediator>& tooltip : pool.Shown)
            if (tooltip && tooltip->Target() == target) area = area.Union(tooltip->Area());
    }
    return area;
}

std::optional<Vec2> TooltipManager::TipOver(const UIAnchor& anchor, float depth) const {
    const auto target = anchor.Position();
    const auto covered = AreaOver(anchor);
    if (!covered) return std::nullopt;
    // The depth shrinks with the anchor: at a scale of 0.55, a depth of 0.3 puts the tip 0.165
    // below the upper edge.
    return Vec2{target->X, covered->Top() - depth * anchor.Scale()};
}

void TooltipManager::BringToFront(const UIAnchor& anchor) const {
    const auto target = anchor.Position();
    for (const auto& [type, pool] : _pools) {
        // Moves a tooltip to the front only among the children of its own parent, so offers stay
        // within their group.
        for (const Ref<TooltipMediator>& tooltip : pool.Shown)
            if (target && tooltip && tooltip->Target() == target) tooltip->Object().SetAsLastSibling();
    }
}

TooltipMediator* TooltipManager::Pool::Open(TooltipType type, std::any data, ManagersContexts& context) {
    if (!Prefab || (IsSingle && !Shown.empty())) return nullptr;
    // A new instance is made only when none is idle.
    if (Idle.empty()) {
        SceneObject& object = Prefab->Instantiate(Canvas.Get());
        object.SetActive(false);
        auto* tooltip = object.Get<TooltipMediator>();
        tooltip->InitializeBinder(context);
        Idle.emplace_back(tooltip);
    }
    // Copied, not referenced, because pop_front destroys the element.
    const Ref<TooltipMediator> tooltip = Idle.front();
    Idle.pop_front();
    // Listed before Show runs, so that a Close during Show already finds it.
    Shown.push_back(tooltip);
    tooltip->Show(type, std::move(data));
    return tooltip.Get();
}

void TooltipManager::Pool::Close(const Ref<TooltipMediator>& tooltip) {
    // A tooltip that isn't shown must not enter Idle a second time, or two callers could be given
    // the same one.
    if (std::erase(Shown, tooltip) == 0) return;
    // Goes to the back while Open takes from the front, so the one that has been idle longest is
    // reused first.
    Idle.push_back(tooltip);
    if (tooltip) tooltip->Close();
}

void TooltipManager::Pool::CloseAll() {
    // Passes a copy, as Close erases the element from Shown and a reference to it would then no
    // longer name this tooltip.
    while (!Shown.empty())
        Close(Ref(Shown.front()));
}

}  // namespace game
