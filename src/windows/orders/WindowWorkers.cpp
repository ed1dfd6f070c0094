/*
 * Runs two windows about workers: a panel that follows a house on the map and keeps its counts
 * current, and a shop that sells extra workers for a limited time. The panel fills itself once,
 * then refreshes from the workers handler's notifications. The shop sorts its packs, then serves
 * as the source of its own scroll list, which asks it for cells by index. A press in a cell comes
 * back to the mediator as that index, and the payment callback charges the player, adds the
 * workers and closes the window.
 */
#include "windows/orders/WindowWorkers.h"

#include <algorithm>
#include <memory>
#include <string>

#include "analytics/AnalyticsEventsConstant.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "mapobjects/services/MapObjectBuildingWorker.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"

namespace game {

// Nothing below reads these two objects; constructing them at static initialisation is all they
// are for.
static const Windows<WindowWorkersBuildingMediator, WindowWorkerShopMediator> windows;
static const Components<WindowWorkerShopCell> components;

// --- a house ---

void WindowWorkersBuildingView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_content", Content)("_buildingName", BuildingName)("_amountWorkers", AmountWorkers);
    bind("_workersAvailable", WorkersAvailable)("_totalWorkers", TotalWorkers);
    bind("_skinView", SkinViewComponent);
}

void WindowWorkersBuildingMediator::ShowStart() {
    // The window cannot do without its house, so it closes before anything is dereferenced or
    // subscribed.
    if (!Data().MapObject) return CloseSelf();
    MapObjectBuildingWorker& house = *Data().MapObject;
    WindowWorkersBuildingView& view = Target();
    view.Content->Follow(house);
    view.BuildingName->SetText(TitleOf(house.Type()));
    view.AmountWorkers->SetText(std::to_string(house.WorkersCapacity()));
    view.SkinViewComponent->Init(house, LocationManager().BuildingSkin(), WindowsManager());
    // The subscription below reports only later changes, so the first counts are filled in by
    // hand.
    ShowWorkers();
    Subscribe(LocationManager().Workers().OnWorkersCountUpdated(),
              on<&WindowWorkersBuildingMediator::ShowWorkers>(this));
    Subscribe(LocationManager().Input().OnPointerDeselect,
              on<&WindowWorkersBuildingMediator::OnPointerDeselect>(this));
}

// Called whenever workers get busy or free, since workshops go on while the window is open.
void WindowWorkersBuildingMediator::ShowWorkers() {
    // This also runs from the subscription, long after the check in ShowStart, so the house is
    // tested again.
    if (!Data().MapObject) return;
    const LocationWorkersHandler& workers = LocationManager().Workers();
    // This count covers only the kind of worker this house provides, while the total below is not
    // narrowed to a kind.
    Target().WorkersAvailable->SetText(
        std::string(LocalizationKeys::UI::TXT_WORKERS_AVAILABLE) + " " +
        std::to_string(workers.WorkersCount(Data().MapObject->WorkersResource())));
    Target().TotalWorkers->SetText(std::string(LocalizationKeys::UI::TXT_WORKERS_TOTAL) + " " +
                                   std::to_string(workers.TotalWorkersCount()));
}

// --- the shop ---

void WindowWorkerShopCell::Bind(Binder& bind) {
    bind("_workersImage", _workersImage)("_workersCount", _workersCount);
    bind("_workersDuration", _workersDuration)("_buyButton", _hireButton)("_price", _price);
    bind("_currencyIcon", _currencyImage);
    // The button is null until the bindings above have filled it, so the click is connected last.
    _hireButton->CLICK.Add(on<&WindowWorkerShopCell::Hire>(this));
}

void WindowWorkerShopCell::Show(int index, const WorkersShopItem& pack, const ManagersGetters& game) {
    // A pack without a picture under its own name gets the general one, so a new pack in the
    // settings still shows something.
    const auto picture = game.ResourcesManager().Sprite().TryGet(pack.Name);
    _index = index;
    _workersImage->SetSprite(picture ? picture : game.ResourcesManager().Sprite().Get("Workers_XL"));
    _workersCount->SetText(std::to_string(pack.WorkerResourceAmount));
    _workersDuration->SetText(game.TimeFormatManager().FormatLeft(pack.ActivePeriod.TotalSeconds(), 1));
    _price->SetText(std::to_string(pack.PriceResourceAmount));
    _currencyImage->SetSprite(
        game.ResourcesManager().Sprite().Get(NameOf(DesignModelExtension::ToGameValue(pack.PriceResource))));
}

void WindowWorkerShopView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_scroller", Scroller)("_cell", Cell);
}

void WindowWorkerShopMediator::ShowStart() {
    _packs = DesignModelManager().GameObjectsSettings.Settings()->WorkersShop;
    // The sort works on the window's own list of links, not on the settings. Being stable, it
    // leaves packs with equal Order in the sequence the settings give them.
    std::ranges::stable_sort(_packs, {}, [](const Link<WorkersShopItem>& pack) { return pack->Order; });
    // A short list stands in the middle.
    ScrollList& list = *Target().Scroller;
    const float width = list.Object().Rectangle()->Size().X, count = float(_packs.size());
    // There is one gap fewer than there are cells. In a width of 1000, three cells of 200 with a
    // spacing of 20 use 640, which leaves a margin of 180 on either side. Six such cells would use
    // 1300, and the negative rest becomes a margin of 0.
    const float used = GetCellViewSize(list, 0) * count + list.Spacing() * (count - 1);
    const float margin = std::max(width - used, 0.f) / 2;
    list.SetPadding({margin, 0, margin, 0});
    // The list takes its count and cells from _packs, so the packs are loaded and sorted before
    // this.
    list.SetSource(this);
    _current = 0;
    Subscribe(list.BEGIN_DRAG, on<&WindowWorkerShopMediator::OnBeginDrag>(this));
    Subscribe(list.END_DRAG, on<&WindowWorkerShopMediator::OnEndDrag>(this));
}

void WindowWorkerShopMediator::OnBeginDrag(PointerEvent&) {
    _swipe.Begin(*Target().Scroller);
}

void WindowWorkerShopMediator::OnEndDrag(PointerEvent&) {
    constexpr float SnapTime = 0.2f;
    ScrollList& list = *Target().Scroller;
    const int cells = _swipe.End(list, GetCellViewSize(list, 0));
    // A swipe cannot leave the list: with five packs, three cells onward from index 3 gives 6,
    // which is cut to 4. The inner max keeps the upper bound at 0 for an empty shop, since
    // std::clamp needs bounds in the right order.
    _current = std::clamp(_current + cells, 0, std::max(int(_packs.size()) - 1, 0));
    list.JumpToDataIndex(_current, SnapTime);
}

float WindowWorkerShopMediator::GetCellViewSize(ScrollList&, int) {
    // All cells are as wide as the pattern cell, so the index is ignored. The centring and the
    // swipe both measure with this width too.
    return Target().Cell->Object().Rectangle()->Size().X;
}

Component* WindowWorkerShopMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* cell = list.GetCell(Target().Cell);
    cell->Show(dataIndex, *_packs[size_t(dataIndex)], *this);
    cell->OnHireButtonPress.Add(on<&WindowWorkerShopMediator::Hire>(this));
    return cell;
}

void WindowWorkerShopMediator::Hire(int index) {
    // The link is copied into the callback, which therefore does not depend on the index or on
    // _packs when it runs.
    const Link<WorkersShopItem> pack = _packs[size_t(index)];
    const GameValue currency = DesignModelExtension::ToGameValue(pack->PriceResource);
    ConfirmPayment(
        *this,
        {.Amount = pack->PriceResourceAmount,
         .Currency = currency,
         .AsksFirst = false,
         .OpenType = LocationOpenType::WindowWorkerShop},
        [this, pack, currency] {
            // The callback itself takes the price and hands over the workers. The label is built
            // before AddAdditionalWorkers, so its number is the old total plus one, whatever the
            // size of the pack: a total of 7 gives 8.
            LocationWorkersHandler& workers = LocationManager().Workers();
            const std::string building = Data().MapObject ? Data().MapObject->DesignName() : "";
            GameValuesManager().All().Remove(
                currency, pack->PriceResourceAmount, AnalyticsEventsConstant::PM_HIRE_TEMPARARY_WORKERS,
                building + "_" + std::to_string(workers.TotalWorkersCount() + 1), 1, true, true);
            workers.AddAdditionalWorkers(Data().WorkerType, pack->WorkerResourceAmount, pack->ActivePeriod);
            SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Worker_Buy);
            Close();
        });
}

}  // namespace game
