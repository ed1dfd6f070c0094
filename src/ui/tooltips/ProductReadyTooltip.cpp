/*
 * Lays out product icons from a pool as a fan and widens the tooltip to hold them. Each update
 * releases the old icons and starts afresh.
 */
#include "ui/tooltips/ProductReadyTooltip.h"

#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/types/GameValue.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "ui/widgets/ComponentBasePoolFactory.h"

namespace game {

static const Components<ProductReadyTooltipMediator> components;

void ProductReadyTooltipMediator::Bind(Binder& bind) {
    TooltipMediator::Bind(bind);
    bind("_imagePool", _imagePool);
    // Taken before any update changes the size, so that later ones do not add up.
    _sizeForOne = Object().Rectangle()->SizeDelta();
}

void ProductReadyTooltipMediator::UpdateProducts(const std::vector<GameValue>& products) {
    constexpr float Step = 50;
    _imagePool->ReleaseAllInstances();
    for (size_t i = 0; i < products.size(); ++i) {
        Image* image = _imagePool->Get<Image>(0);
        image->SetSprite(ResourcesManager().Sprite().Get(NameOf(products[i])));
        // Products 0 to 4 are 0, 50, 50, 100 and 100 away, odd ones to the left, and as far up as
        // aside.
        const float away = Step * float((i + 1) / 2);
        image->Object().SetLocalPosition({i % 2 ? -away : away, away});
    }
    // Three products reach 50 to each side, so the tooltip grows by 100 in width and 50 in height.
    const float widest = Step * float(products.size() / 2);
    Object().Rectangle()->SetSizeDelta(_sizeForOne + Vec2{widest * 2, widest});
}

void ProductReadyTooltipMediator::HideStart() {
    _imagePool->ReleaseAllInstances();
}

void ProductReadyTooltipMediator::OnClick() {
    // Copied first, so the sound does not depend on the data after the click is handled.
    const std::string type = Data().Type;
    Engine::Input().EndTapSeries(Object().Parent());  // a tap too many may only hit another tooltip
    TooltipMediator::OnClick();
    if (!type.empty()) SoundController::PlayCollectProductSound(type);
}

}  // namespace game
