/*
 * Carries a map object from its saved record to its place on the grid, through edits there, and
 * off the map again. Init takes over the record, then either puts the object on the grid or leaves
 * it in the mode New, in edit if the player places it. An edit starts with a snapshot in
 * _previous, reports each move to the path builder, and ends in apply, cancel or removal. The flag
 * _isEdited ties these together: while it is set, saving answers from the snapshot. Saves pass
 * through SaveProgress, which skips objects still in the mode New.
 */
#include "location/objects/MapObjectBase.h"

#include <algorithm>
#include <cmath>

#include "content/AddressablesPath.h"
#include "content/LocalizationKeys.h"
#include "core/device/Defines.h"
#include "core/records/Define.h"
#include "core/types/GameValue.h"
#include "engine/base/Console.h"
#include "engine/render/Drawable.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectFogController.h"
#include "location/objects/MapObjectStates.h"
#include "location/objects/MapObjectTouchController.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "net/DesignModelManager.h"
#include "net/records/Amounts.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {
namespace {

// Lets EmptyData go through WriteData like the record of a kind, so that "Data" holds a serialized
// text. NoData differs: its entry is nullopt.
struct EmptyRecord {
    static constexpr auto members() { return fields<>; }
};
const Records<EmptyRecord> records;

constexpr int OrderWhileEdited = 5;
constexpr int OrderUnderground = -50;
constexpr Vec3 PlaceOfContent{0, 0, -0.01f};  // just in front of what it lies in

}  // namespace

// Defined here because the header only forward-declares MapObjectFogController, and the unique_ptr
// in _fog needs the complete type to delete it.
MapObjectBase::MapObjectBase() = default;
MapObjectBase::~MapObjectBase() = default;

void MapObjectBase::Bind(Binder& bind) {
    bind("_type", _type)("_statesName", _statesName)("_statesNameSkin", _statesNameSkin);
    bind("_skinNode", _skinNode).Optional("_tooltipPivot", _tooltipPivot);
}

LocationDataHandler& MapObjectBase::DataHandler() const {
    return LocationManager().DataHandler();
}
LocationPathHandler& MapObjectBase::PathHandler() const {
    return LocationManager().Path();
}
LocationInputHandler& MapObjectBase::InputHandler() const {
    return LocationManager().Input();
}

std::string MapObjectBase::DesignName() const {
    return DesignModelManager().GameObjectsSettings.DesignName(_type);
}

// --- where it is ---

Vec3 MapObjectBase::Position() const {
    return _isoObject->Position();
}

void MapObjectBase::SetPosition(const Vec3& position) {
    _isoObject->SetPosition(position);
}

Vec3 MapObjectBase::Size() const {
    return _isoObject->Size();
}

// X comes from the pivot, or from the object itself without one; the height comes from the top of
// the shown look if it has one. With the pivot at (3, 1.5) and the top at (3.2, 2.4), the tooltip
// stands at (3, 2.4).
Vec3 MapObjectBase::GetTooltipPosition() const {
    Vec3 position = (_tooltipPivot ? *_tooltipPivot : Object()).WorldPosition();
    if (const SceneObject* top = _state ? _state->Top() : nullptr) position.Y = top->WorldPosition().Y;
    return position;
}

bool MapObjectBase::Interactable() const {
    return _mapObjectTouchController && _mapObjectTouchController->IsEnabled() &&
           !_mapObjectTouchController->IsNoTouch();
}

// Objects marked as no-touch are left alone, so nothing that toggles touches can switch them on
// again.
void MapObjectBase::SetInteractable(bool interactable) {
    if (_mapObjectTouchController && !_mapObjectTouchController->IsNoTouch())
        _mapObjectTouchController->SetEnabled(interactable);
}

// --- its life ---

std::unique_ptr<MapObjectBase> MapObjectBase::Read(ManagersContexts& game, const Guid& id,
                                                   const MapObjectItemDataSave& record) {
    const auto source = Template::Load(AddressablesPath::PrefabPath(record.Type));
    if (!source) return nullptr;
    // The template doesn't say which of its components is the kind, so each known one is made and
    // tested; the first that derives from MapObjectBase is kept, the others are dropped.
    for (const auto& [name, properties] : source->Source().Members()) {
        const ComponentType* type = ComponentTypes::Find(name);
        std::unique_ptr<Component> component = type ? type->Make() : nullptr;
        if (!dynamic_cast<MapObjectBase*>(component.get())) continue;
        std::unique_ptr<MapObjectBase> object(static_cast<MapObjectBase*>(component.release()));
        // Init isn't run here, so _isoObject stays unset: Position and Size must not be called on
        // such an object. InitData has to manage without them too.
        object->InitializeBinder(game);
        object->_id = id;
        object->_type = record.Type;
        object->_currentStateId = record.StateId;
        object->InitData(record.Data);
        return object;
    }
    return nullptr;
}

void MapObjectBase::Init(game::MapObjectMode mode, const Guid& id, const MapObjectItemDataSave& record,
                         bool isPlacedByPlayer) {
    // Fetched before anything else, since SetPosition and Size below go through _isoObject.
    _isoObject = Object().Get<IsoObject>();
    _mapObjectTouchController = Object().Get<MapObjectTouchController>();
    if (!_isoObject || !_skinNode) throw std::runtime_error("its template lacks an IsoObject or a _skinNode");
    if (!Defines::PRODUCTION) Initialization();

    // A saved object keeps its id, under which others may refer to it; an empty one means a new
    // object.
    _id = id.IsEmpty() ? Guid::New() : id;
    _currentStateId = record.StateId;
    SetPosition(ToVec3(record.Position));
    _mode = mode;
    _flip = record.Flip;
    _isPlayerMapObject = record.IsPlayerMapObject;
    // The kind can already read id, state, position and flip here, but Size is still unturned: the
    // swap for flipped objects follows below.
    InitData(record.Data);

    if (IsNoTouch() && _mapObjectTouchController) _mapObjectTouchController->SetNoTouch();
    if (_flip) {
        // The template gives the unturned footprint, so a flipped 2 x 3 x 1 becomes 3 x 2 x 1.
        const Vec3 size = Size();
        _isoObject->SetSize({size.Y, size.X, size.Z});
    }
    if (record.IsUnderground) {
        _isUnderground = true;
        Object().Add<SortingGroup>().SetOrder(OrderUnderground);
    }
    // The object around it does the placing: the IsoObject is switched off, the tile isn't
    // claimed, and the local position replaces the one from the record.
    if (record.IsContent) {
        _isContent = true;
        _isNeedDeleteTileInPath = false;
        _isoObject->SetEnabled(false);
        Object().SetLocalPosition(PlaceOfContent);
    }
    // Comes after size and flags are final, as the grid is handed the object here, and before
    // PostInit, which counts on it standing there.
    if (mode != game::MapObjectMode::New) {
        PathHandler().CharactersPath().MapObjectOnGridApply(*this, false);
        SetFogController();
    } else {
        // Otherwise it stays in the mode New without an edit, until
        // ApplyGameObjectOnGrindWithoutCheckPlace puts it down.
        if (isPlacedByPlayer) {
            InputHandler().SetState(LocationInputHandlerState::CreateNewMapObject, this);
            BeginEdit();
            PathHandler().CharactersPath().MapObjectOnGridEdit(*this);
        }
        SetStateFromDataBase();
    }
    PostInit();
    InitTooltipReconstruct();
}

// The scale of the _skinNode tells to which side the object is turned.
void MapObjectBase::Initialization() const {
    if (_skinNode->LocalScale() != Vec2{1, 1})
        Console::Error(Type() + ": its _skinNode must have the scale 1");
}

void MapObjectBase::SetFogController() {
    _fog = std::make_unique<MapObjectFogController>(*this);
}

// OnDestroy calls this again after an earlier call, hence the flag, set first so that nested calls
// return as well. Subscriptions go before the rest, so that no event reaches a half-disposed
// object.
void MapObjectBase::Dispose() {
    if (_isDisposed) return;
    _isDisposed = true;
    _subscriptions.Clear();
    _fog.reset();
    if (IsContextInitialized()) OnDispose();
}

void MapObjectBase::SaveProgress() {
    if (_mode == game::MapObjectMode::New) return;
    LocationManager().LocationSaveData().Save(*this);
}

SavedState MapObjectBase::EmptyData() {
    return WriteData(EmptyRecord());
}

// Works on what would be saved now and feeds it back if a date changed. InitData can therefore run
// a second time on a living object, and a kind must allow for that.
void MapObjectBase::CorrectDates(TimeCorrection& correction) {
    SavedState data = GetData();
    if (data && correction.CorrectTexts(*data)) InitData(data);
}

void MapObjectBase::CollectProducts() {
    if (_isEdited) return;  // the products can be collected when it is put down
    OnCollectProducts();
    DataHandler().OnProductCollected.Invoke(*this);
}

// --- editing on the grid ---

bool MapObjectBase::IsNoTouch() const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(_type);
    return settings && settings->NoTouch;
}

// What came with the location has to be restored before it can be moved; what belongs to the
// player, by its record, can be moved at once.
bool MapObjectBase::IsMovable() const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(_type);
    return settings && settings->Movable && (_isPlayerMapObject || IsReconstructed());
}

bool MapObjectBase::IsFlippable() const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(_type);
    return settings && settings->Flip;
}

bool MapObjectBase::IsStorable() const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(_type);
    return settings && settings->Storage && !IsInUse() && !IsUnfinished();
}

// An amount of 0 means not for sale. The required level itself is enough: with 5 required, level 5
// may sell and level 4 may not.
bool MapObjectBase::IsCanBeSold() const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(_type);
    return settings && settings->SellResourceAmount > 0 &&
           GameValuesManager().Level().Value() >= settings->RequiredLevelToSell;
}

std::optional<ResourceAmountModel> MapObjectBase::GetSalePrice() const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(_type);
    if (!settings || !settings->SellResource) return std::nullopt;
    return ResourceAmountModel{.Resource = GameValueOf(settings->SellResource->AssetName),
                               .Amount = settings->SellResourceAmount};
}

void MapObjectBase::SellMapObject() {
    // RemoveMapObject sets this flag, so a second call neither pays nor removes again. Without a
    // price the object still goes, for nothing.
    if (_isDestroyed) return;
    if (const auto price = GetSalePrice())
        GameValuesManager().All().Add(price->Resource, price->Amount, true);
    RemoveMapObject();
}

void MapObjectBase::PutToStorageMapObject() {
    if (_isDestroyed) return;
    // Has to be taken before the removal. Position and flip aren't kept.
    LocationManager().LocationStorage().Add({_type, _id, _currentStateId, GetData()});
    RemoveMapObject();
}

void MapObjectBase::OfferMove() {
    WindowsManager().Open(WindowType::UI_Window_ArrowHoldMapObject,
                          std::make_shared<WindowArrowHoldMapObjectData>(this));
}

void MapObjectBase::TellCantMove() {
    TooltipManager().Open(TooltipType::UI_Window_Flynote,
                          {.Anchor = *this, .Text = LocalizationKeys::UI::TXT_FLYNOTE_CANT_EDIT});
}

// Must run before the first move or turn, because RestoreEdit, PositionForSave and FlipForSave
// rely on this snapshot. The size belongs to it, since turning swaps it.
void MapObjectBase::BeginEdit() {
    _isEdited = true;
    _previous = {Position(), Size(), _flip};
    SetLifted(true);
}

// A lifted object is drawn above all that stands around it.
void MapObjectBase::SetLifted(bool isLifted) {
    for (SceneObject* part : {_skinNode.Get(), ContentNode()}) {
        if (!part) continue;
        // The group is kept and only disabled afterwards, so later edits reuse it.
        SortingGroup& group = part->GetOrAdd<SortingGroup>();
        group.SetOrder(OrderWhileEdited);
        group.SetEnabled(isLifted);
    }
}

// The order matters: SaveProgress ignores the mode New, so that changes first, and _isEdited must
// be off for the new place to be saved. Moved from (4, 2) to (7, 2), the object would otherwise be
// saved at (4, 2).
void MapObjectBase::EndEdit() {
    if (_mode == game::MapObjectMode::New) _mode = game::MapObjectMode::Player;
    if (_isEdited) {
        _isEdited = false;
        SetLifted(false);
        ReleaseInput();
    }
    SaveProgress();
}

// Lets the map take normal touches again, unless the edit ends because something else has taken it.
void MapObjectBase::ReleaseInput() {
    const LocationInputHandlerState state = InputHandler().State();
    if (state == LocationInputHandlerState::EditBuilding ||
        state == LocationInputHandlerState::CreateNewMapObject)
        InputHandler().SetState(LocationInputHandlerState::Normal);
}

void MapObjectBase::RestoreEdit() {
    SetPosition(_previous.Position);
    _isoObject->SetSize(_previous.Size);
    _flip = _previous.Flip;
    UpdateLeftRightContent();
}

void MapObjectBase::EditMapObject() {
    SetShowMode(true);
    InputHandler().SetState(LocationInputHandlerState::EditBuilding, this);
    BeginEdit();
    PathHandler().CharactersPath().MapObjectOnGridEditStart(*this);
}

// The grid is told even if the position is the same; the kind hears only of a real change.
void MapObjectBase::EditMapObjectMove(const Vec3& position) {
    const Vec3 before = Position();
    SetPosition(position);
    PathHandler().CharactersPath().MapObjectOnGridEdit(*this);
    if (before != position) OnMapObjectMoved();
}

void MapObjectBase::EditMapObjectRotate() {
    _flip = !_flip;
    const Vec3 size = Size();
    _isoObject->SetSize({size.Y, size.X, size.Z});
    UpdateLeftRightContent();
    PathHandler().CharactersPath().MapObjectOnGridEdit(*this);
}

void MapObjectBase::ApplyGameObjectOnGrind() {
    if (!_isEdited) return;
    // Only the place is given up, not the edit: it still ends normally below, from the restored
    // position.
    if (!PathHandler().CharactersPath().MapObjectOnGridCanPut(*this)) RestoreEdit();
    ApplyGameObjectOnGrindWithoutCheckPlace();
}

void MapObjectBase::ApplyGameObjectOnGrindWithoutCheckPlace() {
    SetShowMode(LocationManager().HideMode().IsDefaultMode());
    // Read before EndEdit, which turns New into Player; afterwards this would be false for every
    // object.
    const bool isNew = _mode == game::MapObjectMode::New;
    EndEdit();
    PathHandler().CharactersPath().MapObjectOnGridApply(*this, isNew);
}

void MapObjectBase::CancelGameObjectOnGrind() {
    if (!_isEdited) return;
    // EndEdit is avoided here, as it would make the object the player's and save it. The edit is
    // closed by hand instead, and the object goes without leaving a record.
    if (_mode == game::MapObjectMode::New) {
        _isEdited = false;
        PathHandler().CharactersPath().MapObjectOnGridCancelCreateNewMapObject();
        ReleaseInput();
        Object().Destroy();
        return;
    }
    // An object that stood before goes back first, so that EndEdit saves, and the grid gets, the
    // old place and turn.
    RestoreEdit();
    EndEdit();
    PathHandler().CharactersPath().MapObjectOnGridApply(*this, false);
    SetShowMode(LocationManager().HideMode().IsDefaultMode());
}

void MapObjectBase::RemoveMapObject() {
    // Set before the steps below, so that whatever they call already finds the object marked as
    // destroyed. EndEdit is still needed to release the input if the object was being edited.
    _isDestroyed = true;
    PathHandler().CharactersPath().RemoveMapObjectFromGrid(*this);
    EndEdit();
    Object().Destroy();
}

}  // namespace game
