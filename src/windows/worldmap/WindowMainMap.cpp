/*
 * Shows the world map as a horizontal list with one page per cell, and starts journeys from it.
 * The mediator is the source of the list: for a page it takes items from the pool of the cell,
 * fills them by the status of their location and listens to their clicks. A click ends in a note,
 * a question in another window or a load. While the window is open, time updates rewrite only the
 * timers, whereas a closed location reloads the cells. The current page is kept in _pageId, which
 * JumpToPage alone changes.
 */
#include "windows/worldmap/WindowMainMap.h"

#include <algorithm>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/worldmap/MainMapWindows.h"

namespace game {

static const Windows<WindowMainMapMediator> windows;
static const Components<LocationTextHandlerByStatus, WindowMainMapLocationItemView, WindowMainMapPageView>
    components;

constexpr float ScrollTweenTime = 0.4f;  // seconds
constexpr LocationType Home = LocationType::Location_01;
constexpr const char* LampQuest = "Location_01_quest_0020";  // after it the lighthouse shines again

// --- a location ---

void LocationTextHandlerByStatus::Bind(Binder& bind) {
    bind("status", _status)("_locationText", _locationText);
}

void LocationTextHandlerByStatus::Show(std::string_view title, LocationManagementStatus current) {
    _locationText->SetText(title);
    // An item can hold several of these labels, each with its own list of states. All get the same
    // title, and those whose list lacks the current status are hidden.
    Object().SetActive(Contains(_status, current));
}

void WindowMainMapLocationItemView::Bind(Binder& bind) {
    _grayscaleSwitcher = &bind.Needs<GrayscaleSwitcher>();
    bind("_locationIcon", _locationIcon)("_lampLight", _lampLight)("_locationButton", _locationButton);
    bind("_checkMarkImage", _checkMarkImage)("_lockedImage", _lockedImage);
    bind("_timerHandler", _timerHandler)("_timerText", _timerText);
    _locationButton->CLICK.Add(on<&WindowMainMapLocationItemView::Click>(this));
}

void WindowMainMapLocationItemView::SetView(LocationType type, std::shared_ptr<const Sprite> icon,
                                            LocationManagementStatus status) {
    using enum LocationManagementStatus;
    _type = type;
    _lockedImage->SetActive(status == Locked);
    _checkMarkImage->SetActive(status == Closed);
    _timerHandler->SetActive(status == ProcessOfClosing);
    _locationIcon->SetSprite(std::move(icon));
    // Labels that an earlier call switched off must be reached as well, or they could not come
    // back when the status changes.
    for (auto* text : Object().GetAllInChildren<LocationTextHandlerByStatus>(true))
        text->Show(LocationTitle(type), status);
    _grayscaleSwitcher->Switch(status == Closed);
}

void WindowMainMapLocationItemView::Click() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    OnLocationClicked.Invoke(_type);
}

void ReadValue(const Json& json, LocationButtonData& value) {
    const Json::Array& parts = json.Items();
    // Anything but exactly three parts leaves the value as it was, which for a fresh one means
    // Location_None at its default position. With ["Location_01", 120, -40] the position becomes
    // 120, -40.
    if (parts.size() != 3) return;
    ReadValue(parts[0], value.LocationType);
    value.Position = {float(parts[1].AsDouble()), float(parts[2].AsDouble())};
}

void WindowMainMapPageView::Bind(Binder& bind) {
    bind("_pool", Pool)("buttons", Buttons);
}

// --- the window ---

void WindowMainMapView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_pages", Pages)("_nextPageButton", NextPageButton)("_previousPageButton", PreviousPageButton);
    bind("_returnButton", ReturnButton)("_flynote", Flynote)("_scroller", Scroller);
}

void WindowMainMapMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Map_Opened);
}

void WindowMainMapMediator::ShowStart() {
    using Self = WindowMainMapMediator;
    Target().Flynote->ToggleFlynote(false);
    Target().ReturnButton->Object().SetActive(LocationManager().Management().CurrentLocationType() != Home);
    Subscribe(Target().ReturnButton->CLICK, on<&Self::OnReturnButtonClick>(this));
    Subscribe(Target().NextPageButton->CLICK, on<&Self::GoToNextPage>(this));
    Subscribe(Target().PreviousPageButton->CLICK, on<&Self::GoToPreviousPage>(this));
    Subscribe(LocationManager().Management().OnLocationTimeUpdate(), on<&Self::SetLocationsTime>(this));
    Subscribe(LocationManager().Management().OnLocationClosed(), on<&Self::OnLocationClosed>(this));
    Target().Scroller->SetSource(this);
    // The list needs its source before it can jump. PageOf gives -1 for a location that is on no
    // page, and the map then opens on the first one.
    JumpToPage(std::max(0, PageOf(Data().ChapterLocation)), 0);
}

// The notice about a closed location waits until the map has opened, and is posted to the frame
// rather than opened from within this call. The guard drops it if the map is gone by then.
void WindowMainMapMediator::ShowEnd() {
    if (LocationManager().Management().LastClosedLocationType() != LocationType::Location_None)
        Engine::Frame().Post(
            whileAlive(this, [this] { OpenWindowAbove(WindowType::UI_Window_MainMap_LocationClosed); }));
}

void WindowMainMapMediator::HideStart() {
    Target().Scroller->Clear();
}

// --- pages ---

int WindowMainMapMediator::GetNumberOfCells(ScrollList&) {
    return int(Target().Pages.size());
}

float WindowMainMapMediator::GetCellViewSize(ScrollList& list, int) {
    // A cell is as wide as the list itself, so one page fills the view and a data index is also a
    // page number.
    return list.Object().Rectangle()->Size().X;
}

Component* WindowMainMapMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    // The entry in Pages serves as the template and the source of the button data, while the items
    // go into the cell that the list returns for it.
    const Ref<WindowMainMapPageView>& page = Target().Pages[size_t(dataIndex)];
    WindowMainMapPageView* view = list.GetCell(page);
    // A cell may come back with the items of its last use. They return to the pool first, or a
    // reload would put a second set on top of them.
    view->Pool->ReleaseAllInstances();
    std::vector<LocationType> shown;
    for (const LocationButtonData& data : page->Buttons) {
        auto* item = view->Pool->Get<WindowMainMapLocationItemView>();
        item->Object().Rectangle()->SetAnchoredPosition(data.Position);
        const LocationManagementStatus status = LocationManager().Management().GetStatus(data.LocationType);
        std::string icon(NameOf(data.LocationType));
        // Only a locked location has a picture of its own. A closed one keeps the usual sprite and
        // is greyed by SetView.
        if (status == LocationManagementStatus::Locked) icon += "_Locked";
        item->SetView(data.LocationType, ResourcesManager().Sprite().Get(icon), status);
        ShowTime(*item);
        // Set for every item, not just for home, because a pooled item may still have its lamp lit
        // from an earlier use.
        item->SetLampLit(data.LocationType == Home &&
                         QuestManager().QuestProgressData().IsQuestCompleted(LampQuest));
        item->OnLocationClicked.Add(on<&WindowMainMapMediator::OnLocationClick>(this));
        const UILinkKey key = WindowMainMapData::LinkKeyOf(data.LocationType);
        if (key != UILinkKey::None) UILinkStorageManager().Link(key, item->LocationButton());
        shown.push_back(data.LocationType);
    }
    // Told once per built cell, after the items exist and their buttons are linked, with all
    // locations of that page. A reload tells it again.
    LocationManager().Hint().MainMapChapterOpened(shown);
    return view;
}

// The click sounds even when the turn is refused. That happens while the list still moves, and
// beyond either end: from page 0, a turn by -1 gives -1 and changes nothing.
void WindowMainMapMediator::Turn(int pages) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    const int page = _pageId + pages;
    if (!Target().Scroller->IsTweening() && page >= 0 && page < int(Target().Pages.size()))
        JumpToPage(page, ScrollTweenTime);
}

// Keeps page number, arrows, list and title in step, so page changes should go through here. Pages
// count from 0 and titles from 1: with three pages, page 2 hides the next button, since 3 < 3
// fails, and shows TITLE_CHAPTER_3. The page must be valid, as nothing is clamped here.
void WindowMainMapMediator::JumpToPage(int page, float seconds) {
    _pageId = page;
    Target().NextPageButton->Object().SetActive(page + 1 < int(Target().Pages.size()));
    Target().PreviousPageButton->Object().SetActive(page > 0);
    Target().Scroller->JumpToDataIndex(page, seconds);
    Target().SetTitle(
        StringExtensions::Localize("TITLE_CHAPTER_" + std::to_string(page + 1), LocalesCategory::UI));
}

int WindowMainMapMediator::PageOf(LocationType location) const {
    // A sub-location is looked up by its parent, so the map opens on the page where the parent
    // lies.
    if (LocationManagementHandler::IsSubLocation(location))
        location = LocationManagementHandler::GetParentSubLocation(location);
    const auto& pages = Target().Pages;
    const auto page = std::ranges::find_if(pages, [&](const Ref<WindowMainMapPageView>& each) {
        return Contains(each->Buttons, location, &LocationButtonData::LocationType);
    });
    return page != pages.end() ? int(page - pages.begin()) : -1;
}

// --- travelling ---

void WindowMainMapMediator::OnReturnButtonClick() {
    LocationManager().Loader().LoadLocation(Home);
}

// The order of the cases matters: closed and locked are answered before the location is compared
// with the current one. A player in a sub-location counts as being in its parent too. The question
// is asked only for an unlocked location that has a previous one, which TryGetPreviousLocation
// writes into closing. Other states, such as ProcessOfClosing, load at once.
void WindowMainMapMediator::OnLocationClick(LocationType location) {
    const LocationManagementHandler& management = LocationManager().Management();
    const LocationType current = management.CurrentLocationType();
    const LocationManagementStatus status = management.GetStatus(location);
    LocationType closing = LocationType::Location_None;
    if (status == LocationManagementStatus::Closed) {
        ShowNote(LocalizationKeys::UI::TXT_FLYNOTE_MAP_COMPLETED);
    } else if (status == LocationManagementStatus::Locked) {
        ShowNote(LocalizationKeys::UI::TXT_FLYNOTE_LOCKED_MAP);
    } else if (location == current || location == LocationManagementHandler::GetParentSubLocation(current)) {
        ShowNote(LocalizationKeys::UI::TXT_FLYNOTE_CURRENT_MAP);
    } else if (status == LocationManagementStatus::Unlocked &&
               LocationManagementHandler::TryGetPreviousLocation(location, closing)) {
        OpenWindowAbove(WindowType::UI_Window_MainMap_NewJourney,
                        std::make_shared<WindowMainMapNewJourneyData>(
                            closing, whileAlive(this, [this, location] { LoadLocation(location); })));
    } else {
        LoadLocation(location);
    }
}

// The loader may be given a sub-location in place of the one clicked, but the download window is
// opened for the clicked location itself. The guard matters because the loader may call back after
// the map has closed.
void WindowMainMapMediator::LoadLocation(LocationType location) {
    LocationManager().Loader().LoadLocation(
        LocationManager().Management().TryGetSubLocation(location), whileAlive(this, [this, location] {
            OpenWindowAbove(WindowType::UI_Window_DownloadLocation,
                            std::make_shared<WindowDownloadLocationData>(location));
        }));
}

void WindowMainMapMediator::ShowNote(std::string text) {
    Target().Flynote->OpenFlynote(text);
}

void WindowMainMapMediator::SetLocationsTime() {
    // Only the current page is refreshed. The cast holds because GetCellView returns nothing but
    // page views, and without a cell there is nothing to update.
    const auto* page = static_cast<WindowMainMapPageView*>(Target().Scroller->CellAt(_pageId));
    if (!page) return;
    for (auto* item : page->Object().GetAllInChildren<WindowMainMapLocationItemView>(true))
        ShowTime(*item);
}

// Used both for new items and on time updates, so a fresh cell shows its time without waiting for
// the next update.
void WindowMainMapMediator::ShowTime(WindowMainMapLocationItemView& item) const {
    const int left = LocationManager().Management().GetTimeLeftForCloseLocation(item.Type());
    item.SetTime(TimeFormatManager().FormatLeft(left));
}

}  // namespace game
