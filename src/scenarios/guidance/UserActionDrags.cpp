#include "scenarios/guidance/UserActionDrags.h"

#include <algorithm>
#include <initializer_list>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/ui/Control.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/UILayers.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/MovableImage.h"

namespace game {
namespace {

using enum UILinkKey;

// The buttons that would lead away from what the player is being shown.
constexpr std::initializer_list<UILinkKey> CraftButtons = {Window_Craft_Close_Button,
                                                           Window_Craft_BuyAdditionalCell_Button};
constexpr std::initializer_list<UILinkKey> MarketButtons = {Window_FeedContainer_Close_Button,
                                                            Window_BuildingStore_Close_Button1};
constexpr std::initializer_list<UILinkKey> PlacementButtons = {Window_BuildingPlacement_Cancel_Button};

void SetInteractable(const ManagersGetters& game, std::initializer_list<UILinkKey> controls,
                     bool interactable) {
    for (const UILinkKey key : controls)
        if (auto* control = game.UILinkStorageManager().Get<engine::Control>(key))
            control->SetInteractable(interactable);
}

}  // namespace

// --- workshops ---

void UserActionCraft::OnRun() {
    _subscriptions.Add(LocationManager().DataHandler().OnCraftResourceAdded,
                       on<&UserActionCraft::OnCraftResourceAdded>(this));
    _subscriptions.Add(WindowsManager().OPEN(), on<&UserActionCraft::OnWindowOpened>(this));
    _hand.InitializeBinder(Managers());
    _hand.OnItem = [this](const MovableImage* item) { SetInteractable(*this, CraftButtons, !item); };
    _hand.Start(Data->MovableObject.Key, [this](const MovableImage&) {
        std::vector<Vec2> way;
        // The picture of a free slot, which is not shown.
        if (const Component* slot = UILinkStorageManager().Get(Data->Target.Key))
            way.push_back(GuidancePoints(*this, UILayer::POPUP).Control(*slot));
        return way;
    });
}

// What it takes is missing. The player has seen how it is done, and is not kept here.
void UserActionCraft::OnWindowOpened(WindowType type) {
    if (type != WindowType::UI_Window_Craft) Complete();
}

void UserActionCraft::OnComplete() {
    _subscriptions.Clear();
    _hand.Stop();
}

// --- buildings ---

void UserActionBuilding::OnRun() {
    _subscriptions.Add(WindowsManager().OPEN(), on<&UserActionBuilding::OnWindowOpened>(this));
    _hand.InitializeBinder(Managers());
    _hand.OnItem = [this](const MovableImage* item) { OnItem(item); };
    _hand.Start(Data->MovableObject.Key, [this](const MovableImage& item) {
        // Across the middle of the screen, to where the map is.
        const Vec2 from = GuidancePoints(*this, UILayer::POPUP).Control(item);
        return std::vector{Vec2{from.X, -from.Y / 2}};
    });
}

void UserActionBuilding::OnItem(const MovableImage* item) {
    Unlock();
    if (!item) return;
    // What can't be had yet can't be asked for.
    const auto* card = dynamic_cast<const MovableImageWithScroller*>(item);
    if (card && card->IsLocked()) return Complete();
    SetInteractable(*this, MarketButtons, false);
    _list = item->Object().GetInParents<ScrollList>();
    if (_list) _list->SetEnabled(false);
    _locker = &ScreenBlocker::Cover(*this, UILayer::OVERLAY, "ScreenLocker");
    _locker->Exception = &item->Object();
}

void UserActionBuilding::Unlock() {
    if (_locker) _locker->Object().Destroy();
    if (_list) _list->SetEnabled(true);
    _list = nullptr;
    SetInteractable(*this, MarketButtons, true);
}

void UserActionBuilding::OnWindowOpened(WindowType type) {
    if (type != WindowType::UI_Window_BuildingPlacement) return;
    _hand.Stop();
    Unlock();
    SetInteractable(*this, PlacementButtons, false);
    _subscriptions.Add(LocationManager().DataHandler().OnMapObjectApplyOnGrid,
                       on<&UserActionBuilding::OnApplied>(this));
}

void UserActionBuilding::OnComplete() {
    _subscriptions.Clear();
    _hand.Stop();
    Unlock();
    SetInteractable(*this, PlacementButtons, true);
    CloseMap(*this);
}

// --- fields ---

template <class Record>
MapObjectBase* UserActionFields<Record>::Find(const Guid& field) const {
    return this->LocationManager().DataHandler().TryGet(field);
}

template <class Record>
void UserActionFields<Record>::OnRun() {
    using This = UserActionFields;
    for (const LocationIdTargetData& target : this->Data->Targets) {
        const MapObjectBase* field = Find(target.Id);
        if (field && (IsPlanting ? !field->IsInUse() : !field->GetReadyProducts().empty()))
            _targets.push_back(target.Id);
    }
    if (_targets.empty()) return this->Complete();

    OpenMap(*this);
    LocationDataHandler& data = this->LocationManager().DataHandler();
    _subscriptions.Add(IsPlanting ? data.OnPlantCreated : data.OnFieldCollectContent,
                       on<&This::OnDone>(this));
    _subscriptions.Add(this->LocationManager().Input().OnStateChanged, on<&This::OnStateChanged>(this));
    _subscriptions.Add(this->WindowsManager().CLOSE_ALL(), on<&This::OnWindowsClosed>(this));

    _blocker = &ScreenBlocker::Cover(*this, UILayer::LOCATION, "FieldsScreenBlocker");
    _blocker->Object().SetAsFirstSibling();
    _hand.InitializeBinder(this->Managers());
    _hand.OnDrag = [this](PointerEvent& event) { OnDrag(event); };
    _hand.Start(this->Data->MovableObject.Key, [this](const MovableImage&) { return Way(); });
}

template <class Record>
std::vector<Vec2> UserActionFields<Record>::Way() const {
    std::vector<Vec2> way;
    for (const Guid& id : _targets)
        if (const MapObjectBase* field = Find(id))
            way.push_back(GuidancePoints(*this, UILayer::POPUP).Ground(*field));
    return way;
}

// The blocker hides the fields from the finger, so it is told here which one it passes.
template <class Record>
void UserActionFields<Record>::OnDrag(PointerEvent& event) const {
    for (const Ref<SceneObject>& hit : Engine::Input().RaycastAll(event.Position)) {
        for (const Guid& id : _targets) {
            MapObjectBase* field = Find(id);
            if (!field || !hit || !hit->IsChildOf(field->Object())) continue;
            Input::Execute(&field->Object(), event, PointerKind::Enter);
            return;
        }
    }
}

template <class Record>
void UserActionFields<Record>::OnDone(MapObjectBase& field, MapObjectBase&) {
    std::erase(_targets, field.Id());
}

// The finger has let go. While fields are left, the next one offers its seeds or the sickle again.
template <class Record>
void UserActionFields<Record>::OnStateChanged(LocationInputHandlerState state) {
    constexpr WindowType Window =
        IsPlanting ? WindowType::UI_Window_PlantContainer : WindowType::UI_Window_HarvestReap;
    if (state != LocationInputHandlerState::Normal) return;
    std::erase_if(_targets, [&](const Guid& id) { return !Find(id); });
    if (_targets.empty()) return this->Complete();
    if (this->WindowsManager().CurrentType() != Window) Find(_targets.front())->OnPointerUp(nullptr);
    _hand.Refresh();
}

template <class Record>
void UserActionFields<Record>::OnWindowsClosed() {
    OnStateChanged(this->LocationManager().Input().State());
}

template <class Record>
void UserActionFields<Record>::OnComplete() {
    _subscriptions.Clear();
    _hand.Stop();
    if (_blocker) _blocker->Object().Destroy();
    CloseMap(*this);
}

template class UserActionFields<UserActionPlantData>;
template class UserActionFields<UserActionHarvestData>;

}  // namespace game
