#pragma once

#include "core/types/LocationType.h"
#include "ui/UILinkKey.h"
#include "ui/WindowData.h"

namespace game {

// For UI_Window_MainMap: the location whose page is shown first. None: the first page.
struct WindowMainMapData : WindowData {
    explicit WindowMainMapData(LocationType chapterLocation = LocationType::Location_None)
        : ChapterLocation(chapterLocation) {}

    LocationType ChapterLocation;

    // The key by which lessons and hints find the location's button.
    static UILinkKey LinkKeyOf(LocationType location) {
        using enum UILinkKey;
        switch (location) {
            case LocationType::Location_01:
                return Window_MainMap_Location1_Button;
            case LocationType::Location_02:
                return Window_MainMap_Location2_Button;
            case LocationType::Location_03:
                return Window_MainMap_Location3_Button;
            case LocationType::Location_04:
                return Window_MainMap_Location4_Button;
            case LocationType::Location_05:
                return Window_MainMap_Location5_Button;
            case LocationType::Location_06:
                return Window_MainMap_Location6_Button;
            case LocationType::Location_07:
                return Window_MainMap_Location7_Button;
            case LocationType::Location_08:
                return Window_MainMap_Location8_Button;
            default:
                return None;
        }
    }
};

// UI_Window_DownloadLocation: its content is not on the device yet.
struct WindowDownloadLocationData : WindowData {
    explicit WindowDownloadLocationData(LocationType download) : DownloadLocationType(download) {}

    LocationType DownloadLocationType;
};

}  // namespace game
