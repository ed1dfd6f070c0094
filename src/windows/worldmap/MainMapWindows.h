#pragma once

#include <functional>
#include <string>
#include <utility>

#include "core/types/LocationType.h"
#include "engine/ui/Image.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowMainMapData.h"

namespace game {

// The small windows above the map of the world. Each shows a location.
class MainMapNoticeView : public BaseWindowView {
public:
    Ref<Image> LocationImage;
    Ref<Label> Description;
    Ref<Button> ApplyButton;

    void Bind(Binder& bind) override;
};

std::string LocationTitle(LocationType location);

// UI_Window_MainMap_LocationClosed: a location has closed since the player looked last.
class WindowLocationClosedMainMapView : public MainMapNoticeView {};

class WindowLocationClosedMainMapMediator : public WindowMediator<WindowLocationClosedMainMapView> {
public:
    void ShowStart() override;
};

// UI_Window_MainMap_NewJourney: asks before a journey that lets an earlier location close.
struct WindowMainMapNewJourneyData : WindowData {
    explicit WindowMainMapNewJourneyData(LocationType locationToClose = {},
                                         std::function<void()> onApply = {})
        : LocationToClose(locationToClose), OnApplyButtonClick(std::move(onApply)) {}

    LocationType LocationToClose;
    std::function<void()> OnApplyButtonClick;
};

class WindowMainMapNewJourneyView : public MainMapNoticeView {
public:
    Ref<Button> CancelButton;

    void Bind(Binder& bind) override;
};

class WindowMainMapNewJourneyMediator
    : public WindowMediator<WindowMainMapNewJourneyView, WindowMainMapNewJourneyData> {
public:
    void ShowStart() override;

private:
    void Apply();
};

// UI_Window_DownloadLocation: asks before the game starts anew to download a location.
class WindowDownloadLocationView : public MainMapNoticeView {};

class WindowDownloadLocationMediator
    : public WindowMediator<WindowDownloadLocationView, WindowDownloadLocationData> {
public:
    void ShowStart() override;

private:
    void Download();
};

}  // namespace game
