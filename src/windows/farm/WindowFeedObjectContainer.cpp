/*
 * Fills the feed window from the design entry of its feed type and the player's stock, then turns
 * a drag that leaves the move zone into a placement on the location. ShowStart sets picture, name
 * and price once, while ShowStock runs there and again after game value changes, so the window can
 * switch between stock and price while open. OnRectDrag reads the stock afresh instead of relying
 * on the labels. Both it and UseHint leave through CloseThen, which hands their callbacks the
 * window's data.
 */
#include "windows/farm/WindowFeedObjectContainer.h"

#include <algorithm>
#include <memory>
#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/location/MapObjectPlacing.h"
#include "windows/location/WindowBuildingPlacement.h"

namespace game {

static const Windows<WindowFeedObjectContainerMediator> windows;

void WindowFeedObjectContainerView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_feed", Feed)("_moveZone", MoveZone)("_hintButton", HintButton);
    bind("_name", NameText)("_stock", StockText)("_price", PriceText);
}

void WindowFeedObjectContainerMediator::ShowStart() {
    using This = WindowFeedObjectContainerMediator;
    WindowFeedObjectContainerView& view = Target();
    const std::string_view name = NameOf(Data().Resource);
    const Feed& feed =
        EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetFeedSettings(Data().FeedType));
    view.Feed->GetImage().SetSprite(ResourcesManager().Sprite().Get(name));
    view.NameText->SetText(TitleOf(name));
    ShowStock();
    view.PriceText->SetText(RichTextIconExtension::GetImageResource(
                                NameOf(DesignModelExtension::ToGameValue(feed.FastBuyResource))) +
                            " " + std::to_string(feed.FastBuyResourceAmount));
    // The unlock level itself counts: with HintLevelUnlock at 5, a player at level 5 sees the
    // button and one at level 4 does not.
    view.HintButton->Object().SetActive(GameValuesManager().Level().Value() >= feed.HintLevelUnlock);

    UILinkStorageManager().Link(UILinkKey::Window_FeedContainer_MovableObject, view.Feed);
    UILinkStorageManager().Link(UILinkKey::Window_FeedContainer_Close_Button, view.CloseButton);
    Subscribe(view.Feed->OnImageDrag(), on<&This::OnRectDrag>(this));
    Subscribe(view.HintButton->CLICK, on<&This::UseHint>(this));
    Subscribe(LocationManager().Input().OnPointerDeselect, on<&This::OnPointerDeselect>(this));
    Subscribe(GameValuesManager().All().Changed(), on<&This::OnGameValueChanged>(this));
}

// Shows how much feed the player has, or else the price.
void WindowFeedObjectContainerMediator::ShowStock() {
    const WindowFeedObjectContainerView& view = Target();
    const int owned = GameValuesManager().All().Get(Data().Resource);
    // Stock and price exclude each other: 3 owned shows the stock label, 0 shows the price that
    // ShowStart has already written.
    view.StockText->Object().SetActive(owned > 0);
    view.StockText->SetText(std::string(LocalizationKeys::UI::TITLE_INVENTORY_RESOURCE_AMOUNT) +
                            std::to_string(owned));
    view.PriceText->Object().SetActive(owned <= 0);
}

void WindowFeedObjectContainerMediator::OnRectDrag(PointerEvent& event) {
    // Drag events inside the zone change nothing here; the first one outside goes on to close the
    // window and start placing.
    if (Target().MoveZone->ContainsScreen(event.Position)) return;
    const GameValue resource = Data().Resource;
    const int owned = GameValuesManager().All().Get(resource);
    const Feed& feed =
        EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetFeedSettings(Data().FeedType));

    auto placement = std::make_shared<WindowBuildingPlacementData>();
    // With nothing owned there is still one portion to place, the one to be bought: 0 owned gives
    // 1, 7 owned gives 7.
    placement->CountToPlace = std::max(owned, 1);
    // ResourceType and Price together say what is paid. Owned feed costs 1 of itself; with none
    // left and a FastBuyResourceAmount of 5, the price is 5 of the fast-buy resource, and
    // confirmation is needed.
    placement->ResourceType = owned > 0 ? resource : DesignModelExtension::ToGameValue(feed.FastBuyResource);
    placement->Price = owned > 0 ? 1 : feed.FastBuyResourceAmount;
    placement->StoreItemStatus = owned > 0 ? StoreItemStatus::None : StoreItemStatus::Available;
    placement->OpenType = LocationOpenType::WindowFeedObject;
    placement->IsConfirmationNeeded = owned <= 0;
    placement->ConfirmationImage = ResourcesManager().Sprite().Get(NameOf(resource));
    placement->PurchasedResourceType = resource;
    // The callback captures the local placement by reference, so it has to run before this method
    // returns.
    CloseThen([&](const WindowFeedObjectContainerData& data) {
        PlaceFromWindow(LocationManager(), data.FeedType, event, placement);
    });
}

void WindowFeedObjectContainerMediator::UseHint() {
    CloseThen([this](const WindowFeedObjectContainerData& data) {
        LocationManager().Hint().FindResource(data.Resource);
    });
}

}  // namespace game
