/*
 * Builds the profile window from picture views, rows that group them, and a mediator that is also
 * the source of the scrolling list. A picture view decides nothing about a tap: it passes itself
 * to its listener, and the mediator asks it whether it is locked and which picture it holds.
 */
#pragma once

#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "core/types/GameValue.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Slider.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// A picture that the player may choose.
class WindowProfileAvatarView : public Component {
public:
    void SetData(GameValue avatar, bool isLocked, bool isSelected, const ManagersGetters& game);
    GameValue AvatarId() const { return _avatarId; }
    // The lock object is the only record of this, so the answer means something only after
    // SetData.
    bool IsLocked() const { return _lock->IsActive(); }
    void ToggleSelect(bool selected) { _selectionFrame->SetActive(selected); }
    const Ref<Button>& SelectButton() const { return _selectButton; }

    Listeners<WindowProfileAvatarView*>& OnItemSelected() { return _onItemSelected; }

    void Bind(Binder& bind) override;

private:
    void Select() { _onItemSelected.Invoke(this); }

    GameValue _avatarId = GameValue::None;
    Ref<Image> _icon;
    Ref<SceneObject> _lock;
    Ref<SceneObject> _selectionFrame;
    Ref<Button> _selectButton;
    OneListener<WindowProfileAvatarView*> _onItemSelected;
};

// A row of pictures.
class WindowProfileCellView : public Component {
public:
    // Its size is the number of pictures in a row; the mediator reckons the number of rows and the
    // index of each picture from it.
    std::vector<Ref<WindowProfileAvatarView>> AvatarViews;

    void Bind(Binder& bind) override;
};

class WindowProfileView : public BaseWindowView {
public:
    Ref<Image> AvatarImage;
    Ref<Label> UserName;
    Ref<Label> Level;
    Ref<Slider> Experience;
    Ref<Label> Location;
    Ref<Button> EditNameButton;
    // One of these two is active at a time. The inactive one can still be pressed, and then says
    // that there is nothing to save.
    Ref<Button> ActiveSaveButton;
    Ref<Button> InactiveSaveButton;
    Ref<Flynote> Note;
    Ref<ScrollList> Scroller;
    Ref<WindowProfileCellView> CellView;

    void Bind(Binder& bind) override;
};

// Lets the player change their name and picture. What is chosen here counts once it is saved.
class WindowProfileMediator : public WindowMediator<WindowProfileView>, public ScrollListSource {
public:
    void ShowStart() override;

    // The scroller calls these three once ShowStart has made the mediator its source. Here
    // dataIndex counts rows, not pictures.
    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void ShowAvatar();
    void OnItemSelected(WindowProfileAvatarView* item);
    void OnNameUpdated(const std::string& name);
    void OpenWindowEditName();
    void EnableWindow();
    void UpdateButtonView();
    void Save();
    void ShowFlyNoteInactive();
    void ShowNote(const std::string& text);

    // What would be saved.
    std::string _bufferName;
    GameValue _avatarId = GameValue::None;
};

}  // namespace game
