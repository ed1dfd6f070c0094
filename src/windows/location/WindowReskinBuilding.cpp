/*
 * Lists the looks of a building, previews the one that is tapped and keeps it only if the player
 * applies it. Skin id 0 stands for the default look throughout. ReloadScroller builds _looks and
 * sets the choice, from which the scroller asks for its cells; a tap then changes _selectedSkinId
 * and updates the cells in place. _isOwnChange is true during the window's own calls to the skin
 * handler, so that their update notices don't rebuild the list.
 */
#include "windows/location/WindowReskinBuilding.h"

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "content/LocalizationKeys.h"
#include "content/StringExtensions.h"
#include "content/audio/SoundController.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowReskinBuildingMediator> windows;
static const Components<WindowReskinBuildingItem> components;

void WindowReskinBuildingItem::Bind(Binder& bind) {
    bind("_selectButton", _selectButton)("_title", _title)("_timer", _timer)("_icon", _icon);
    bind("_selectedObject", _selectedObject)("_limitedObject", _limitedObject);
    bind("_newPlank", _newPlank)("_activeStyleMark", _activeStyleMark);
    _selectButton->CLICK.Add(on<&WindowReskinBuildingItem::Click>(this));
}

void WindowReskinBuildingView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_applyButton", ApplyButton)("_applyButtonText", ApplyButtonText)("_scroller", Scroller);
    bind("_item", Item)("_emptyItem", EmptyItem);
    bind("_zoomPercent", ZoomPercent)("_cameraOffset", CameraOffset);
}

LocationBuildingSkinHandler& WindowReskinBuildingMediator::Skins() const {
    return LocationManager().BuildingSkin();
}

int WindowReskinBuildingMediator::WornSkin() const {
    const MapObjectBase& building = *Data().MapObject;
    const int state = building.CurrentStateId();
    // A building's state id also serves as its skin id. If it is 3 and there is no skin 3 for this
    // type, the building wears the default look, 0. The callers must have checked that the
    // building exists.
    return Skins().IsSkinExistInData(building.Type(), state) ? state : 0;
}

void WindowReskinBuildingMediator::ShowStart() {
    if (!Data().MapObject) return CloseSelf();
    WindowReskinBuildingView& view = Target();
    view.SetTitle(std::string(LocalizationKeys::UI::TITLE_BUILDING_CUSTOM_SCREEN));
    Subscribe(view.ApplyButton->CLICK, on<&WindowReskinBuildingMediator::ApplySkin>(this));
    Subscribe(Skins().OnSkinDataUpdated(), on<&WindowReskinBuildingMediator::ReloadScroller>(this));
    Subscribe(Skins().OnSecondTickCallback(), on<&WindowReskinBuildingMediator::UpdateTimers>(this));
    ReloadScroller();
    SetCamera();
    Data().MapObject->SetShowMode(true);  // while buildings make room, they show no skins
}

// However the window closes, the building keeps only what was applied.
void WindowReskinBuildingMediator::HideStart() {
    // Done before the check, so that the cells go even when the building is gone.
    Target().Scroller->Clear();
    if (!Data().MapObject) return;
    Skins().ResetSkin(*Data().MapObject);
    // Undoes the forced show mode from ShowStart, in line with the hide mode that holds now.
    Data().MapObject->SetShowMode(LocationManager().HideMode().IsDefaultMode());
}

void WindowReskinBuildingMediator::SetCamera() {
    constexpr float CAMERA_MOVE_TIME = 1;
    const Vec2 building = Data().MapObject->Object().WorldPosition().XY();
    // The offset moves the building away from the camera's target: with the building at (10, 5)
    // and an offset of (0, -2), the camera goes to (10, 7).
    LocationManager().CameraOptions().MoveTo(building - Target().CameraOffset, CAMERA_MOVE_TIME);
    LocationManager().CameraOptions().ZoomTo(Target().ZoomPercent, CAMERA_MOVE_TIME);
}

// --- the list ---

// Called also when the player's skins have changed: then the building gets back the skin that it wears.
void WindowReskinBuildingMediator::ReloadScroller() {
    if (_isOwnChange || !Data().MapObject) return;
    Skins().ResetSkin(*Data().MapObject);
    _looks = Skins().GetBuildingSkinStates(Data().MapObject->Type());
    // The handler's list is used for the skins alone, so the default look is put in front: 2 and 5
    // become 0, 2 and 5.
    _looks.insert(_looks.begin(), 0);
    // A choice that wasn't applied is lost in a reload.
    _selectedSkinId = WornSkin();
    UpdateButtonLocale();
    // Last, because the cells are filled from _looks and _selectedSkinId.
    Target().Scroller->SetSource(this);
}

int WindowReskinBuildingMediator::GetNumberOfCells(ScrollList&) {
    // One more for the empty cell at the end: three looks make four cells, and index 3 is the
    // empty one.
    return int(_looks.size()) + 1;
}

float WindowReskinBuildingMediator::GetCellViewSize(ScrollList&, int) {
    // The empty cell gets the height of an item as well.
    return Target().Item->Object().Rectangle()->Size().Y;
}

Component* WindowReskinBuildingMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    if (size_t(dataIndex) >= _looks.size()) return list.GetCell(Target().EmptyItem);
    WindowReskinBuildingItem* item = list.GetCell(Target().Item);
    item->SkinId = _looks[size_t(dataIndex)];
    Fill(*item);
    item->OnItemSelected.Add(on<&WindowReskinBuildingMediator::OnItemSelected>(this));
    return item;
}

void WindowReskinBuildingMediator::Fill(WindowReskinBuildingItem& item) {
    const std::string& type = Data().MapObject->Type();
    const SkinData* skin = Skins().GetSkinData(type, item.SkinId);
    // Without skin data the icon and the title are the building's own: type "Decor_2" gives the
    // key "TITLE_DECOR_2", while skin 5 gives "TXT_BUILDING_SKIN_5".
    item.SetIcon(skin ? Skins().GetIconSkin(type, item.SkinId) : Skins().GetIconSkinDefault(type));
    item.SetTitle(StringExtensions::Localize(
        skin ? "TXT_BUILDING_SKIN_" + std::to_string(item.SkinId) : "TITLE_" + ToUpper(type),
        LocalesCategory::Resources));
    item.EnableNewTitle(skin && skin->IsNew);
    // The mark shows what the building wears, the selection what is being tried on. The two differ
    // until the choice is applied.
    item.SetActiveMark(item.SkinId == WornSkin());
    item.SelectItem(item.SkinId == _selectedSkinId);
    UpdateTimer(item);
}

void WindowReskinBuildingMediator::UpdateTimer(WindowReskinBuildingItem& item) const {
    const std::string& type = Data().MapObject->Type();
    const SkinData* skin = Skins().GetSkinData(type, item.SkinId);
    const bool isLimited = skin && skin->Type == BuildingSkinType::Limited;
    // A default StartTime means that the limited skin hasn't been started. It then shows its full
    // duration and no frame; once started, it shows the time that is left.
    const bool isRunning = isLimited && skin->StartTime != DateTime();
    item.SetLimitedFrame(isRunning);
    if (!isLimited) return item.SetTimer(std::string(LocalizationKeys::UI::TXT_BUILDING_SKIN_PERIOD_UNLIM));
    const double seconds =
        isRunning ? Skins().TimeToUpdate(type, item.SkinId) : skin->Duration.TotalSeconds();
    item.SetTimer(TimeFormatManager().FormatLeft(seconds));
}

void WindowReskinBuildingMediator::ForEachItem(auto function) {
    for (int i = 0; i < int(_looks.size()); ++i) {
        // The scroller may have no cell for an index, and the cast then gives null. The empty cell
        // is left out by the range of the loop.
        if (auto* item = dynamic_cast<WindowReskinBuildingItem*>(Target().Scroller->CellAt(i)))
            function(*item);
    }
}

void WindowReskinBuildingMediator::UpdateTimers() {
    // Only the timers change with each second, so the icons and titles aren't filled again.
    ForEachItem([this](WindowReskinBuildingItem& item) { UpdateTimer(item); });
}

// --- choosing ---

void WindowReskinBuildingMediator::OnItemSelected(WindowReskinBuildingItem& selected) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    if (!Data().MapObject) return;
    _selectedSkinId = selected.SkinId;
    // A new skin is saved as no longer new when it is chosen. The list needn't be filled anew for that.
    _isOwnChange = true;
    if (_selectedSkinId != 0) {
        Skins().PreviewSkin(*Data().MapObject, _selectedSkinId);
    } else {
        Skins().PreviewSkinDefault(*Data().MapObject);
    }
    // Cleared at once, so that changes from elsewhere rebuild the list again.
    _isOwnChange = false;
    // Taken off by hand, since the reload that would have done it was held back.
    selected.EnableNewTitle(false);
    // All items are gone through, so that the one chosen before loses its selection.
    ForEachItem([this](WindowReskinBuildingItem& item) { item.SelectItem(item.SkinId == _selectedSkinId); });
    UpdateButtonLocale();
}

void WindowReskinBuildingMediator::UpdateButtonLocale() {
    Target().ApplyButtonText->SetText(std::string(
        _selectedSkinId == WornSkin() ? LocalizationKeys::UI::TXT_USING : LocalizationKeys::UI::BTN_USE));
}

void WindowReskinBuildingMediator::ApplySkin() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    if (const Ref<MapObjectBase> building = Data().MapObject) {
        // A reload in the middle of the upgrade would reset the building and the choice.
        _isOwnChange = true;
        if (_selectedSkinId != 0) {
            Skins().UpgradeToSkin(*building, _selectedSkinId);
        } else {
            Skins().UpgradeToSkiDefault(*building);
        }
        _isOwnChange = false;
    }
    // Closes also when the building is gone. HideStart then finds the applied skin as the one to
    // keep.
    Close();
}

}  // namespace game
