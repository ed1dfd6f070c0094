#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "location/objects/MapObjectBase.h"
#include "ui/WindowData.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class LocationBuildingSkinHandler;

// For UI_Window_ReskinBuilding.
struct WindowReskinBuildingData : WindowData {
    explicit WindowReskinBuildingData(Ref<MapObjectBase> mapObject = nullptr) : MapObject(mapObject) {}
    Ref<MapObjectBase> MapObject;
};

// A look that can be chosen.
class WindowReskinBuildingItem : public Component {
public:
    int SkinId = 0;  // 0: the building's own look
    OneListener<WindowReskinBuildingItem&> OnItemSelected;

    void SetTitle(std::string_view title) { _title->SetText(title); }
    void SetIcon(std::shared_ptr<const Sprite> icon) { _icon->SetSprite(std::move(icon)); }
    void SetTimer(std::string_view time) { _timer->SetText(time); }
    void SetLimitedFrame(bool shown) { _limitedObject->SetActive(shown); }  // the skin's time is running
    void SetActiveMark(bool shown) { _activeStyleMark->SetActive(shown); }  // the building wears it
    void EnableNewTitle(bool shown) { _newPlank->SetActive(shown); }
    void SelectItem(bool selected) { _selectedObject->SetActive(selected); }

    void Bind(Binder& bind) override;
    void OnDisable() override { OnItemSelected.RemoveAll(); }

private:
    void Click() { OnItemSelected.Invoke(*this); }

    Ref<Button> _selectButton;
    Ref<Label> _title;
    Ref<Label> _timer;
    Ref<Image> _icon;
    Ref<SceneObject> _selectedObject;
    Ref<SceneObject> _limitedObject;
    Ref<SceneObject> _newPlank;
    Ref<SceneObject> _activeStyleMark;
};

class WindowReskinBuildingView : public BaseWindowView {
public:
    Ref<Button> ApplyButton;
    Ref<Label> ApplyButtonText;
    Ref<ScrollList> Scroller;
    Ref<WindowReskinBuildingItem> Item;
    Ref<UiRect> EmptyItem;  // the last one: there is more to come
    float ZoomPercent = 1;  // of the size that the camera starts with
    Vec2 CameraOffset;      // of the building from the middle of the screen

    void Bind(Binder& bind) override;
};

// Lets the player choose among a building's looks. The chosen one is shown on the building at once, and stays
// if the player applies it.
class WindowReskinBuildingMediator
    : public WindowMediator<WindowReskinBuildingView, WindowReskinBuildingData>,
      public ScrollListSource {
public:
    void ShowStart() override;
    void HideStart() override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    LocationBuildingSkinHandler& Skins() const;
    int WornSkin() const;  // 0: the building's own look
    void Fill(WindowReskinBuildingItem& item);
    void UpdateTimer(WindowReskinBuildingItem& item) const;
    void ForEachItem(auto function);

    void SetCamera();
    void ReloadScroller();
    void OnItemSelected(WindowReskinBuildingItem& item);
    void UpdateTimers();
    void UpdateButtonLocale();
    void ApplySkin();

    std::vector<int> _looks;  // as listed: the building's own, then the player's skins for it
    int _selectedSkinId = 0;
    bool _isOwnChange = false;
};

}  // namespace game
