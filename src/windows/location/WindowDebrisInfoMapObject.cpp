/*
 * Fills a small window with the name, durability and guaranteed reward of a piece of debris, then
 * keeps it on the debris at each late update until no finger is down or the debris is gone.
 */
#include "windows/location/WindowDebrisInfoMapObject.h"

#include <algorithm>
#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "mapobjects/MapObjectDebris.h"
#include "ui/UIAnchor.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowDebrisInfoMapObjectMediator> windows;

void WindowDebrisInfoMapObjectView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_durabilityLabel", DurabilityLabel)("_resourceIcon", ResourceIcon);
}

void WindowDebrisInfoMapObjectMediator::ShowStart() {
    if (!Data().Debris) return CloseSelf();
    FillDebrisInfo(*Data().Debris);
    // Done once right away, so that the window needn't wait for the first late update to be in
    // place.
    SetPosition();
    Subscribe(Target().OnLateUpdateNotice, on<&WindowDebrisInfoMapObjectMediator::TryHide>(this));
    Subscribe(Target().OnLateUpdateNotice, on<&WindowDebrisInfoMapObjectMediator::SetPosition>(this));
}

void WindowDebrisInfoMapObjectMediator::FillDebrisInfo(const MapObjectDebris& debris) {
    Target().SetTitle(TitleOf(debris.Type()));
    Target().DurabilityLabel->SetText(LocalizationKeys::UI::TXT_DEBRIS_DURABILITY(debris.HP()));
    const ResourceAmountModel reward = LocationManager().MapObjectSettings().GetDebrisGuaranteedReward(
        debris.Type(), debris.CurrentStateId());
    // Without a reward the icon is hidden and no sprite is looked up.
    const bool hasReward = reward.Resource != GameValue::None;
    Target().ResourceIcon->Object().SetActive(hasReward);
    if (hasReward) Target().ResourceIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(reward.Resource)));
}

void WindowDebrisInfoMapObjectMediator::TryHide() {
    // With two fingers down, lifting one keeps the window open. An empty list of touches counts as
    // all lifted.
    if (!Data().Debris || std::ranges::all_of(Engine::Input().Touches(), &Touch::IsOver)) CloseSelf();
}

void WindowDebrisInfoMapObjectMediator::SetPosition() {
    // Checked here too, since this listener may run after TryHide has found the debris gone.
    if (!Data().Debris) return;
    // Without a position the window stays where it was.
    if (const auto at = UIAnchor(*Data().Debris).Position())
        Target().WindowCore->Object().SetWorldPosition({at->X, at->Y, 0});
}

}  // namespace game
