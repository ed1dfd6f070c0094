/*
 * Puts a new map object on the map: ShowStart connects the buttons and the grid to the view, Apply
 * checks the place and has the payment agreed, and OnApplyConfirm takes the price and puts the
 * object down. After that the window closes, and SpawnNextBuilding opens it again for the next
 * object with a count that is one lower. The other ways out end in HideStart, where _isPlaced
 * decides whether the object is taken off the map. _feedsCounter is carried from one showing to
 * the next, so that a row of feeds is reported once, when it ends.
 */
#include "windows/location/WindowBuildingPlacement.h"

#include <string>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/AnalyticsManager.h"
#include "content/LocalizationKeys.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"
#include "windows/location/MapObjectPlacing.h"

namespace game {

static const Windows<WindowBuildingPlacementMediator> windows;

constexpr LocalizationKey OneMore{"TXT_ONE_MORE", LocalesCategory::UI};

void WindowBuildingPlacementView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_applyButton", ApplyButton)("_applyReach", ApplyReach);
    bind("_flipButton", FlipButton)("_cancelButton", CancelButton);
    // The apply button's scene object is bound a second time, for the component that turns it
    // grey.
    bind("_informationText", InformationText)("_applyButton", ButtonApplyGrayscaleSwitcher);
}

void WindowBuildingPlacementView::SetInformationText(std::string_view text) {
    InformationText->SetText(text);
    InformationText->Object().SetActive(!text.empty());
}

void WindowBuildingPlacementMediator::ShowStart() {
    using This = WindowBuildingPlacementMediator;
    // Must be reset on each showing: a true left from the object before would make HideStart keep
    // an object that was given up.
    _isPlaced = false;
    const Ref<MapObjectBase> object = Data().MapObject;
    // The count goes on while feeds follow each other. Without an object, or with one that is no
    // feed, it starts again at zero.
    if (!object || ToMapObjectType<MapFeed>(object->Type()) == MapFeed::Feed_None) _feedsCounter = 0;
    // The window may have waited for others, and the map may be needed for something else by now.
    if (!object || LocationManager().Input().State() != LocationInputHandlerState::CreateNewMapObject)
        return CloseSelf();

    WindowBuildingPlacementView& view = Target();
    UILinkStorageManager().Link(UILinkKey::Window_BuildingPlacement_Apply_Button, view.ApplyButton);
    UILinkStorageManager().Link(UILinkKey::Window_BuildingPlacement_Cancel_Button, view.CancelButton);
    Subscribe(view.ApplyButton->CLICK, on<&This::Apply>(this));
    Subscribe(view.CancelButton->CLICK, on<&This::Cancel>(this));
    Subscribe(view.FlipButton->CLICK, on<&This::Flip>(this));
    Subscribe(LocationManager().Input().OnStateChanged, on<&This::OnInputStateChanged>(this));
    CharactersPathBuilder& grid = LocationManager().Path().CharactersPath();
    Subscribe(grid.OnMapObjectOnGridEdit, on<&WindowBuildingPlacementView::UpdateOnBuildingEdit>(&view));
    // Comes after the subscription above, so that a notice raised by this call already sets the
    // look of the apply button for the place where the object stands now.
    grid.MapObjectOnGridEdit(*object);
    view.FlipButton->Object().SetActive(object->IsFlippable());
    // A tap beside the tick must not spend anything, unless a lesson asks for that.
    view.ApplyReach->SetActive(IsFromStorage() || Scenarios().Director().Processing());
    SetDescription();
}

void WindowBuildingPlacementMediator::SetDescription() {
    std::string text;
    if (IsFromStorage()) {
        // The count includes the object in hand: with three to place, the windows say 3, then 2,
        // then 1.
        text = LocalizationKeys::UI::TXT_STORAGE(Data().CountToPlace);
    } else if (Data().StoreItemStatus != StoreItemStatus::None) {
        // Only the second and later objects of a row get these words before the price.
        if (Data().IsNext) text = std::string(OneMore) + " ";
        text += std::string(LocalizationKeys::UI::TITLE_PRICE) +
                RichTextIconExtension::GetImageResource(NameOf(Data().ResourceType)) +
                std::to_string(Data().Price);
    }
    Target().SetInformationText(text);
}

// --- the buttons ---

void WindowBuildingPlacementMediator::Apply() {
    const Ref<MapObjectBase> object = Data().MapObject;
    if (!object) return CloseSelf();
    // Where the object can't stand, the window stays open and nothing is paid, so the player can
    // go on moving it.
    if (!CanPutDown(*object)) return;
    SoundController::PlayMarketSound(Data().OpenType, object->Type());
    // Free objects and those from the storage skip the question and the payment.
    if (!IsPaid()) return OnApplyConfirm();
    const LocalizationKey question(Data().ConfirmationInfoKey, LocalesCategory::UI);
    // Only the agreement is sought here. The price is taken in Pay, after OnApplyConfirm has
    // checked the place once more.
    ConfirmPayment(*this,
                   {.Amount = Data().Price,
                    .Currency = Data().ResourceType,
                    .Question = question(TitleOf(object->Type())),
                    .Picture = Data().ConfirmationImage,
                    .AsksFirst = Data().IsConfirmationNeeded,
                    .OpenType = Data().OpenType},
                   [this] { OnApplyConfirm(); });
}

void WindowBuildingPlacementMediator::OnApplyConfirm() {
    const Ref<MapObjectBase> object = Data().MapObject;
    if (!object || !CanPutDown(*object)) return;  // the place may have been taken while the player was asked
    // Set before the calls below, as they may change the input state or close windows.
    // OnInputStateChanged and HideStart would otherwise treat the object as given up.
    _isPlaced = true;
    if (ToMapObjectType<MapFeed>(object->Type()) != MapFeed::Feed_None) ++_feedsCounter;
    Pay();
    if (IsFromStorage()) LocationManager().LocationStorage().TryRemove(object->Type(), object->Id());
    object->ApplyGameObjectOnGrind();
    // The new object may have started something that closed all windows.
    if (Status() != StatusWindow::Open) return SendFeedsSpendAnalytics(Data());
    // The next object is made only after this window has closed, because it opens a window of the
    // same type. The data is handed to the function for that reason, rather than read from the
    // mediator.
    CloseThen([this](const WindowBuildingPlacementData& data) { SpawnNextBuilding(data); });
}

// Relies on OnApplyConfirm having checked that the object exists. The source and the design are
// filled in only for objects with a store status.
void WindowBuildingPlacementMediator::Pay() {
    if (!IsPaid()) return;
    std::string source, design;
    if (Data().StoreItemStatus != StoreItemStatus::None) {
        source = AnalyticsManager().AnalyticsHelper().GetTriggerSourceId(Data().OpenType);
        design = Data().MapObject->DesignName();
    }
    GameValuesManager().All().Remove(Data().ResourceType, Data().Price, source, design, 1, true, true);
}

// Closing is enough: HideStart takes the object off the map and calls OnCancel.
void WindowBuildingPlacementMediator::Cancel() {
    PlayPlacingClick();
    CloseSelf();
}

void WindowBuildingPlacementMediator::Flip() {
    PlayPlacingClick();
    if (Data().MapObject) Data().MapObject->EditMapObjectRotate();
}

void WindowBuildingPlacementMediator::OnInputStateChanged(LocationInputHandlerState state) {
    // Putting the object down may itself change the state. _isPlaced keeps that from closing the
    // window before OnApplyConfirm does so in its own way.
    if (state != LocationInputHandlerState::CreateNewMapObject && !_isPlaced) CloseSelf();
}

void WindowBuildingPlacementMediator::HideStart() {
    // A placed object stays, and its feeds are reported by OnApplyConfirm or SpawnNextBuilding,
    // depending on whether the row goes on.
    if (_isPlaced) return;
    if (Data().MapObject) Data().MapObject->CancelGameObjectOnGrind();
    // Feeds placed earlier in the row still count: if two stand and the third is given up, two are
    // reported.
    SendFeedsSpendAnalytics(Data());
    // The function is copied first, so it outlives a change that it makes to the window's data.
    if (const auto onCancel = Data().OnCancel) onCancel();
}

// --- several in a row ---

void WindowBuildingPlacementMediator::SpawnNextBuilding(const WindowBuildingPlacementData& placed) {
    // The object that was just placed may have started a scenario.
    const bool isMapFree = LocationManager().Input().State() == LocationInputHandlerState::Normal;
    // CountToPlace still includes the object just placed, so 1 means that the row is done. Each
    // way out of this method without a new window must report the feeds.
    if (placed.CountToPlace <= 1 || !placed.MapObject || !isMapFree) return SendFeedsSpendAnalytics(placed);

    const MapObjectBase& object = *placed.MapObject;
    LocationDataHandler& data = LocationManager().DataHandler();
    MapObjectBase* next = placed.StoreItemStatus == StoreItemStatus::Storage
                              ? data.CreateNewMapObjectFromStorage(object.Type(), object.Position())
                              : data.CreateNewMapObject(object.Type(), object.Position(), 0, false);
    if (!next) return SendFeedsSpendAnalytics(placed);
    // The object is made at the place of the last one, which is taken, and has to be moved before
    // the window shows it.
    next->EditMapObjectMove(GetNextPosition(object, *next));

    auto nextData = std::make_shared<WindowBuildingPlacementData>();
    nextData->MapObject = next;
    nextData->IsNext = true;
    nextData->CountToPlace = placed.CountToPlace - 1;
    nextData->ResourceType = placed.ResourceType;
    nextData->Price = placed.Price;
    nextData->StoreItemStatus = placed.StoreItemStatus;
    nextData->OpenType = placed.OpenType;
    // The price may rise with each object of this type that the player has.
    if (placed.StoreItemStatus != StoreItemStatus::None &&
        placed.StoreItemStatus != StoreItemStatus::Storage) {
        // If the settings give no price, the one copied above stays.
        if (const auto price = LocationManager().MapObjectSettings().GetMapObjectPrice(object.Type())) {
            nextData->ResourceType = price->Resource;
            nextData->Price = price->Amount;
        }
    }
    WindowsManager().Open(WindowType::UI_Window_BuildingPlacement, nextData);
}

// Right beside the last object, if possible on a side where there is room.
Vec3 WindowBuildingPlacementMediator::GetNextPosition(const MapObjectBase& placed,
                                                      const MapObjectBase& next) const {
    // To the right and above, the placed object's size is the distance; to the left and below it
    // is the new object's own, so that the edges just meet. With the placed one at (10, 10) and 3
    // by 2 in size, and a new one of 2 by 2, the places are (13, 10), (10, 8), (8, 10) and (10,
    // 12), tried in that order.
    const Vec3 at = placed.Position(), size = placed.GridSize(), own = next.GridSize();
    const Vec3 candidates[] = {at + Vec3(size.X, 0), at - Vec3(0, own.Y), at - Vec3(own.X, 0),
                               at + Vec3(0, size.Y)};
    for (const Vec3& candidate : candidates) {
        if (LocationManager().Path().CharactersPath().MapObjectOnGridCanPut(candidate, own)) return candidate;
    }
    // No side has room. The object still needs a place to start from, and Apply won't put it down
    // there while CanPutDown refuses.
    return candidates[0];
}

void WindowBuildingPlacementMediator::SendFeedsSpendAnalytics(const WindowBuildingPlacementData& data) {
    // Hard doesn't tell which feed was bought, so then the report names what the payment was for.
    const GameValue feed =
        data.ResourceType == GameValue::Hard ? data.PurchasedResourceType : data.ResourceType;
    if (_feedsCounter > 0) AnalyticsManager().AnalyticsHandler().FeedsSpend(feed, _feedsCounter);
    // Cleared after the report, so that a later call can't count the same feeds twice.
    _feedsCounter = 0;
}

}  // namespace game
