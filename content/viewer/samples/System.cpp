/*
 * Pairs the download, world map, merge, and privacy windows with functions that make their data.
 * Most only wrap constants; the one for a closed location changes the location's stored state and
 * lets the game work out the rest.
 */
#include "content/LocalizationKeys.h"
#include "content/viewer/Stage.h"
#include "core/device/Defines.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "windows/data/MergeWindowsData.h"
#include "windows/data/WindowMainMapData.h"
#include "windows/system/WindowPrivacyPolicy.h"
#include "windows/worldmap/MainMapWindows.h"

namespace game {

using enum WindowType;

static const Samples samples{
    {UI_Window_DownloadLocation,
     [](auto&) { return std::make_shared<WindowDownloadLocationData>(LocationType::Location_02); }},
    {UI_Window_MainMap_LocationClosed,
     [](ManagersContexts& game) {
         // A global switch that isn't set back here, so it stays on for the samples shown
         // afterwards. It has to be on before PrepareLoad below.
         Defines::TIME_CHEAT = true;  // without a server the time is never confirmed
         LocationManagementHandler& management = game.LocationManager->Management();
         // The record is stored under the location's name and must be there before PrepareLoad.
         // Only the status is given; the other fields keep their defaults.
         management.Data().ManagementData.Set(NameOf(LocationType::Location_02),
                                              {.Status = LocationManagementStatus::ProcessOfClosing});
         management.PrepareLoad();  // the time of the location was up long ago
         // No data is needed from here, as the sample's work is the state it left in the
         // management handler.
         return nullptr;
     }},
    {UI_Window_MainMap_NewJourney,
     [](auto&) { return std::make_shared<WindowMainMapNewJourneyData>(LocationType::Location_02); }},
    {UI_Window_MergeProgress,
     [](auto&) {
         // An invented profile fills the window; the two remaining arguments are left null.
         return std::make_shared<MergeWindowsData>(
             PublicProfile{.Name = "Marlen", .Level = 7, .Location = "Location_02", .Soft = 1250, .Hard = 40},
             nullptr, nullptr);
     }},
    {UI_Window_PrivacyPolicy,
     [](auto&) {
         return std::make_shared<WindowPrivacyPolicyData>(LocalizationKeys::UI::TITLE_AGE_PRIVACY,
                                                          LocalizationKeys::UI::TXT_ACCEPT_INFO_NEW);
     }},
};

}  // namespace game
