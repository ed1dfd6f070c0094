/*
 * Lets the player try another name and picture, and writes them to the profile only on Save. The
 * choice is held in _bufferName and _avatarId, which ShowStart fills from the user's data. A tap
 * on a picture or the callback of the name window changes one of them, and the preview and the
 * save buttons are then brought up to date. The pictures come from a scrolling list that asks the
 * mediator for its rows, several pictures to a row.
 */
#include "windows/profile/WindowProfile.h"

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/types/LocationType.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/profile/WindowProfileEditName.h"

namespace game {

static const Windows<WindowProfileMediator> windows;
static const Components<WindowProfileAvatarView, WindowProfileCellView> components;

using Keys = LocalizationKeys::UI;

// --- a picture ---

void WindowProfileAvatarView::Bind(Binder& bind) {
    bind("_icon", _icon)("_lock", _lock)("_selectionFrame", _selectionFrame)("_selectButton", _selectButton);
    // Added once, at binding, though SetData can give the same view another picture later. Select
    // passes the view itself, so the listener reads the picture that it shows at the time of the
    // tap.
    _selectButton->CLICK.Add(on<&WindowProfileAvatarView::Select>(this));
}

void WindowProfileAvatarView::SetData(GameValue avatar, bool isLocked, bool isSelected,
                                      const ManagersGetters& game) {
    _avatarId = avatar;
    _icon->SetSprite(game.ResourcesManager().Sprite().Get(NameOf(avatar)));
    _icon->Greyed = isLocked;
    // This is more than looks: IsLocked() reads the state of this object when the picture is
    // tapped.
    _lock->SetActive(isLocked);
    ToggleSelect(isSelected);
}

void WindowProfileCellView::Bind(Binder& bind) {
    bind("_avatars", AvatarViews);
}

// --- the window ---

void WindowProfileView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    // Its alpha hides the whole window while its objects stay active.
    bind.Needs<engine::CanvasGroup>();
    bind("_avatarImage", AvatarImage)("_userName", UserName)("_level", Level)("_experience", Experience);
    bind("_location", Location)("_editNameButton", EditNameButton);
    bind("_activeSaveButton", ActiveSaveButton)("_inactiveSaveButton", InactiveSaveButton);
    bind("_flynote", Note)("_scroller", Scroller)("_cellView", CellView);
}

void WindowProfileMediator::ShowStart() {
    using Self = WindowProfileMediator;
    const game::GameValuesManager& values = GameValuesManager();
    const std::string_view location = NameOf(LocationManager().Management().CurrentLocationType());
    _bufferName = UserManager().SyncData().UserName;
    _avatarId = UserManager().AvatarId();

    WindowProfileView& view = Target();
    view.UserName->SetText(_bufferName);
    view.Location->SetText(TitleOf(location, LocalesCategory::UI));
    view.Level->SetText(std::to_string(values.Level().Value()));
    const auto level = DesignModelManager().GameObjectsSettings.GetLevelSettings(values.Level().Value());
    // Missing settings or a requirement of 0 give an empty bar, which avoids a null access and a
    // division by zero. With 30 of 120 points the value is 0.25.
    view.Experience->SetValue(level && level->RequiredResourceAmount > 0
                                  ? float(values.Xp().Value()) / float(level->RequiredResourceAmount)
                                  : 0);
    // The button is greyed but still takes presses, which OpenWindowEditName answers with a note.
    view.EditNameButton->Object().Get<Image>()->Greyed = UserManager().IsUserCARU();
    view.Note->ToggleFlynote(false);
    view.CanvasGroup->SetAlpha(1);
    ShowAvatar();
    UpdateButtonView();
    UILinkStorageManager().Link(UILinkKey::Window_Profile_Save_Button, view.ActiveSaveButton);
    Subscribe(view.ActiveSaveButton->CLICK, on<&Self::Save>(this));
    Subscribe(view.InactiveSaveButton->CLICK, on<&Self::ShowFlyNoteInactive>(this));
    Subscribe(view.EditNameButton->CLICK, on<&Self::OpenWindowEditName>(this));
    // Has to follow the setting of _avatarId, since the rows frame the picture that equals it.
    view.Scroller->SetSource(this);
}

// --- the pictures ---

int WindowProfileMediator::GetNumberOfCells(ScrollList&) {
    const size_t perRow = Target().CellView->AvatarViews.size();
    // Rounds up, so that a last row that is partly filled counts too: 10 pictures at 4 to a row
    // give (10 + 3) / 4 = 3 rows. The row has to hold at least one picture view, since its size is
    // the divisor.
    return int((UserManager().AvatarIds().size() + perRow - 1) / perRow);
}

float WindowProfileMediator::GetCellViewSize(ScrollList&, int) {
    return Target().CellView->Object().Rectangle()->Size().Y;
}

Component* WindowProfileMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    const std::vector<GameValue>& avatars = UserManager().AvatarIds();
    auto* row = list.GetCell(Target().CellView);
    // The first picture of this row: with 4 to a row, row 2 starts at index 8.
    size_t index = size_t(dataIndex) * row->AvatarViews.size();
    for (const Ref<WindowProfileAvatarView>& view : row->AvatarViews) {
        const bool isShown = index < avatars.size();
        // Set both ways, because a row that was cut short at the end of the list may be used again
        // for a full one.
        view->Object().SetActive(isShown);
        if (isShown) {
            const GameValue avatar = avatars[index];
            // Pictures are counted among the player's values, and one with an amount below 1 is
            // locked.
            view->SetData(avatar, GameValuesManager().All().Get(avatar) < 1, avatar == _avatarId, *this);
            view->OnItemSelected().Add(on<&WindowProfileMediator::OnItemSelected>(this));
            // Lessons can point at the second picture.
            if (index == 1)
                UILinkStorageManager().Link(UILinkKey::Window_Profile_Avatar_Cell_Button,
                                            view->SelectButton());
        }
        ++index;
    }
    return row;
}

void WindowProfileMediator::OnItemSelected(WindowProfileAvatarView* item) {
    // A locked picture changes nothing, so the earlier choice stands.
    if (item->IsLocked()) return ShowNote(Keys::FLYNOTE_LOCKED_AVATAR);
    _avatarId = item->AvatarId();
    ShowAvatar();
    UpdateButtonView();
    // Filling the rows again moves the frame from the old picture to the new one. It comes last,
    // since item may be given another picture here.
    Target().Scroller->ReloadKeepingPosition();
}

void WindowProfileMediator::ShowAvatar() {
    if (_avatarId != GameValue::None)
        Target().AvatarImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(_avatarId)));
}

// --- the name ---

// This window is hidden until the one for the name closes.
void WindowProfileMediator::OpenWindowEditName() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    if (UserManager().IsUserCARU()) return ShowNote(Keys::TXT_FLYNOTE_CARU_LOGIN);
    // The name window starts from the buffered name, so a second edit goes on from the first even
    // before saving. Its callbacks are tied to the life of this mediator, as they run later. The
    // last one runs whenever that window closes, with or without a new name, and brings this one
    // back.
    OpenWindowAbove(
        WindowType::UI_Window_ProfileEditName,
        std::make_shared<WindowProfileEditNameData>(
            _bufferName, whileAlive(this, [this](const std::string& name) { OnNameUpdated(name); }),
            whileAlive(this, [this] { EnableWindow(); })));
    Target().CanvasGroup->SetAlpha(0);
}

void WindowProfileMediator::EnableWindow() {
    Target().CanvasGroup->SetAlpha(1);
}

void WindowProfileMediator::OnNameUpdated(const std::string& name) {
    _bufferName = name;
    Target().UserName->SetText(name);
    UpdateButtonView();
}

// --- saving ---

void WindowProfileMediator::UpdateButtonView() {
    // Compares values instead of remembering that something was touched: choosing another picture
    // and then the old one again brings back the inactive button.
    const bool isChanged =
        _bufferName != UserManager().SyncData().UserName || _avatarId != UserManager().AvatarId();
    Target().ActiveSaveButton->Object().SetActive(isChanged);
    Target().InactiveSaveButton->Object().SetActive(!isChanged);
}

void WindowProfileMediator::Save() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Only what differs is set, so a new picture alone doesn't set the name again.
    if (_avatarId != UserManager().AvatarId()) UserManager().SetAvatarId(_avatarId);
    if (_bufferName != UserManager().SyncData().UserName) UserManager().SetPlayerName(_bufferName);
    Close();
}

void WindowProfileMediator::ShowFlyNoteInactive() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    ShowNote(Keys::FLYNOTE_NO_CHANGES);
}

void WindowProfileMediator::ShowNote(const std::string& text) {
    Target().Note->OpenFlynote(text);
}

}  // namespace game
