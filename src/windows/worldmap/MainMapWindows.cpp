/*
 * Three notices that share one layout: a picture of a location, a text that names it and a button.
 * Each ShowStart takes its location either from the window's data or from the location management,
 * fills the shared view and subscribes the buttons. The closed notice only closes itself, the
 * journey notice hands control back through a callback in its data, and the download notice closes
 * all windows before it visits the content handler.
 */
#include "windows/worldmap/MainMapWindows.h"

#include "content/AddressablesCDNHandler.h"
#include "content/AddressablesManager.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowLocationClosedMainMapMediator, WindowMainMapNewJourneyMediator,
                     WindowDownloadLocationMediator>
    windows;

std::string LocationTitle(LocationType location) {
    return TitleOf(NameOf(location), LocalesCategory::UI);
}

void MainMapNoticeView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_locationImage", LocationImage)("_description", Description)("_applyButton", ApplyButton);
}

// --- closed ---

void WindowLocationClosedMainMapMediator::ShowStart() {
    LocationManagementHandler& management = LocationManager().Management();
    const LocationType closed = management.LastClosedLocationType();
    // The location is read before this call, so picture and text do not depend on what the handler
    // does with its record once the notice counts as shown.
    management.OnLocationClosedPopUpShowed();
    Target().LocationImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(closed)));
    Target().Description->SetText(LocalizationKeys::UI::TXT_LOCATION_CLOSED(LocationTitle(closed)));
    Subscribe(Target().ApplyButton->CLICK, on<&WindowLocationClosedMainMapMediator::Close>(this));
}

// --- a new journey ---

void WindowMainMapNewJourneyView::Bind(Binder& bind) {
    MainMapNoticeView::Bind(bind);
    bind("_cancelButton", CancelButton);
}

void WindowMainMapNewJourneyMediator::ShowStart() {
    const LocationType closing = Data().LocationToClose;
    Target().LocationImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(closing)));
    Target().Description->SetText(LocalizationKeys::UI::TXT_MAP_CLOSE_TIME(LocationTitle(closing)));
    Subscribe(Target().CancelButton->CLICK, on<&WindowMainMapNewJourneyMediator::Close>(this));
    Subscribe(Target().ApplyButton->CLICK, on<&WindowMainMapNewJourneyMediator::Apply>(this));
}

void WindowMainMapNewJourneyMediator::Apply() {
    // Cancel closes without running the callback, so the journey goes on only from here. The
    // callback is empty by default, and calling an empty std::function would throw.
    CloseThen([](const WindowMainMapNewJourneyData& data) {
        if (data.OnApplyButtonClick) data.OnApplyButtonClick();
    });
}

// --- download ---

void WindowDownloadLocationMediator::ShowStart() {
    const LocationType location = Data().DownloadLocationType;
    Target().LocationImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(location)));
    Target().Description->SetText(LocalizationKeys::UI::TXT_LOCATION_DOWNLOAD(LocationTitle(location)));
    Subscribe(Target().ApplyButton->CLICK, on<&WindowDownloadLocationMediator::Download>(this));
}

// The game starts anew and downloads the location. Without a connection the player stays where he was.
void WindowDownloadLocationMediator::Download() {
    // Copied first, because CloseAll closes this window too and its data should not be needed
    // after that.
    const LocationType location = Data().DownloadLocationType;
    WindowsManager().CloseAll();
    AddressablesManager().AddressablesCDN().Visit(location);
}

}  // namespace game
