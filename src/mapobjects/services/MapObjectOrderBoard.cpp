/*
 * Shows the orders of the location on the map, with LocationOrderBoardHandler as the source for
 * all parts. The building raises a cloud when an order is ready and opens the window. The cards
 * are laid out anew from the list of orders at each update. The figure beside the board plays a
 * clip when an order is completed. The parts don't know of each other's state; they meet only in
 * the handler's events.
 */
#include "mapobjects/services/MapObjectOrderBoard.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/TooltipType.h"
#include "windows/data/OrderWindowsData.h"

namespace game {

static const Components<MapObjectBuildingOrderBoard, OrderBoardItem, OrderBoardCards,
                        MapObjectOrderBoardWorker>
    components;

constexpr size_t ColumnsCount = 3;

// --- the board ---

void MapObjectBuildingOrderBoard::PostInit() {
    // Subscribed even while the board is a ruin. ToggleCloudInformation drops what comes too
    // early.
    _subscriptions.Add(LocationManager().OrderBoard().OnOrderReady,
                       on<&MapObjectBuildingOrderBoard::ToggleCloudInformation>(this));
}

void MapObjectBuildingOrderBoard::OnDispose() {
    _cloud.Show(*this, std::nullopt);
    MapObjectBuilding::OnDispose();
}

void MapObjectBuildingOrderBoard::ToggleCloudInformation(bool isOrderReady) {
    // Returns before _isOrderReady is touched, so an order that became ready too early still
    // counts as news later.
    if (!IsReconstructed() || !Interactable()) return;
    _cloud.Show(*this, isOrderReady ? std::optional(CloudInformationType::Tooltip_CheckMark) : std::nullopt);
    // The exchange stores the new state and yields the old one, so the sound marks only the change
    // from not ready to ready. Reports of true, true, false, true play it twice, while the cloud
    // is set each time.
    if (std::exchange(_isOrderReady, isOrderReady) || !isOrderReady) return;
    SoundController::PlaySound(SoundsLocationName::QV_Sound_Loc_Order_Board_Ready);
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialSeedAnalytics();
}

void MapObjectBuildingOrderBoard::Use() {
    WindowsManager().Open(WindowType::UI_Window_OrderBoard, std::make_shared<WindowOrderBoardData>(this));
}

void MapObjectBuildingOrderBoard::CompleteFullReconstruction() {
    MapObjectBuilding::CompleteFullReconstruction();
    // Events that came before the restoration were dropped, so the orders are asked directly. This
    // must follow the call to the base class, as the toggle does nothing on a board that isn't
    // restored. An empty list counts as not ready.
    ToggleCloudInformation(
        std::ranges::any_of(LocationManager().OrderBoard().Orders(), &OrderBoardData::IsReady));
    MapObjectServiceFigure::PlaceBeside(*this, std::string(NameOf(MapOrderBoardWorker::OrderBoardWorker_1)),
                                        {0, -3});
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialRepairOBAnalytics();
}

// --- the orders on it ---

void OrderBoardItem::Bind(Binder& bind) {
    // Show uses the SpriteView without checking for it, so it is demanded here.
    bind.Needs<SpriteView>();
    bind("_checkmark", _checkmark);
}

// Each place has a paper of its own colour.
void OrderBoardItem::Show(size_t slot, bool isReady) {
    constexpr size_t Colors = 4;
    // The paper goes with the place and not with the order: places 0 to 3 use notes 0 to 3, and
    // place 5 uses note 1 again.
    Object().Get<SpriteView>()->SetSprite(
        Engine::Assets().Resource<Sprite>("World/OrderNote_" + std::to_string(slot % Colors)));
    _checkmark->SetActive(isReady);
}

void OrderBoardCards::Bind(Binder& bind) {
    bind.Needs<ComponentBasePoolFactory>();
    bind("_column", _column)("_row", _row);
}

void OrderBoardCards::OnEnable() {
    const auto* board = Object().GetInParents<MapObjectBase>();
    // Where the cards are shown without a map object above them there is no handler to ask, and
    // they stay empty.
    if (!board) return;
    _orders = &board->LocationManager().OrderBoard();
    _subscriptions.Add(_orders->OnOrderUpdated, on<&OrderBoardCards::UpdateOrderList>(this));
    // The event reports only later changes, so the first filling is done by hand.
    UpdateOrderList();
}

void OrderBoardCards::UpdateOrderList() {
    auto& cards = *Object().Get<ComponentBasePoolFactory>();
    // All cards go back to the pool first. Thus the cards of orders that are gone vanish, and no
    // card has to be matched to its former order.
    cards.ReleaseAllInstances();
    const std::vector<OrderBoardData>& orders = _orders->Orders();
    for (size_t i = 0; i < orders.size(); ++i) {
        auto* card = cards.Get<OrderBoardItem>();
        // Fills a row before the next one begins: order 4 has 4 % 3 = 1 and 4 / 3 = 1, so it lies
        // one column and one row from the first.
        card->Object().SetLocalPosition(_column * float(i % ColumnsCount) + _row * float(i / ColumnsCount));
        card->Show(i, orders[i].IsReady);
    }
}

// --- who takes them away ---

void MapObjectOrderBoardWorker::PostInit() {
    _subscriptions.Add(LocationManager().OrderBoard().OnOrderCompleted,
                       on<&MapObjectOrderBoardWorker::OnOrderCompleted>(this));
    // PlayOnce gets no follow-up here, so the figure goes over to its idle clips afterwards.
    PlayOnce(_appearAnimation);
}

void MapObjectOrderBoardWorker::OnOrderCompleted() {
    SoundController::PlaySound(SoundsLocationName::QV_Sound_Loc_Order_Board_Delivery);
    PlayOnce(_actionAnimation);
}

}  // namespace game
