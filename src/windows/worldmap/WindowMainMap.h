#pragma once

#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/ui/ScrollList.h"
#include "net/records/LocationProgress.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowMainMapData.h"

namespace game {

// Names the location while that is in one of the states that the template lists. The name of a closed one is
// grey, unless the GrayscaleSwitcher of the location leaves it out.
class LocationTextHandlerByStatus : public Component {
public:
    void Show(std::string_view title, LocationManagementStatus current);

    void Bind(Binder& bind) override;

private:
    std::vector<LocationManagementStatus> _status;
    Ref<Label> _locationText;
};

// A location on the map: what it is, how far the player is there, and when it closes.
class WindowMainMapLocationItemView : public Component {
public:
    void SetView(LocationType type, std::shared_ptr<const Sprite> icon, LocationManagementStatus status);
    void SetLampLit(bool isLit) { _lampLight->SetActive(isLit); }
    void SetTime(std::string_view time) { _timerText->SetText(time); }
    LocationType Type() const { return _type; }
    const Ref<Button>& LocationButton() const { return _locationButton; }

    OneListener<LocationType> OnLocationClicked;

    void Bind(Binder& bind) override;

private:
    void Click();

    LocationType _type = LocationType::Location_None;
    Ref<GrayscaleSwitcher> _grayscaleSwitcher;
    Ref<Image> _locationIcon;
    Ref<SceneObject> _lampLight;  // of the lighthouse
    Ref<Button> _locationButton;
    Ref<SceneObject> _checkMarkImage;
    Ref<SceneObject> _lockedImage;
    Ref<SceneObject> _timerHandler;
    Ref<Label> _timerText;
};

// Where a location lies on its page.
struct LocationButtonData {
    game::LocationType LocationType = game::LocationType::Location_None;
    Vec2 Position;
};
void ReadValue(const Json& json, LocationButtonData& value);  // ["Location_01", x, y]

class WindowMainMapPageView : public Component {
public:
    Ref<ComponentBasePoolFactory> Pool;
    std::vector<LocationButtonData> Buttons;

    void Bind(Binder& bind) override;
};

class WindowMainMapView : public BaseWindowView {
public:
    std::vector<Ref<WindowMainMapPageView>> Pages;
    Ref<Button> NextPageButton;
    Ref<Button> PreviousPageButton;
    Ref<Button> ReturnButton;  // home
    Ref<game::Flynote> Flynote;
    Ref<ScrollList> Scroller;

    void Bind(Binder& bind) override;
};

// The map of the world, from which the player travels. It has a page for each chapter.
class WindowMainMapMediator : public WindowMediator<WindowMainMapView, WindowMainMapData>,
                              public ScrollListSource {
public:
    void ShowStart() override;
    void ShowEnd() override;
    void HideStart() override;
    void PlayOpenPopupSound() const override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void GoToNextPage() { Turn(1); }
    void GoToPreviousPage() { Turn(-1); }
    void Turn(int pages);
    void JumpToPage(int page, float seconds);
    int PageOf(LocationType location) const;  // -1: none

    void OnReturnButtonClick();
    void OnLocationClick(LocationType location);
    void LoadLocation(LocationType location);
    void ShowNote(std::string text);
    void SetLocationsTime();
    void ShowTime(WindowMainMapLocationItemView& item) const;
    void OnLocationClosed(LocationType) { Target().Scroller->ReloadKeepingPosition(); }

    int _pageId = 0;
};

}  // namespace game
