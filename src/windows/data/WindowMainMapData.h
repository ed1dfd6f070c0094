#pragma once

#include "core/types/LocationType.h"
#include "ui/WindowData.h"

namespace game {

// For UI_Window_MainMap: the location whose page is shown first. None: the first page.
struct WindowMainMapData : WindowData {
    explicit WindowMainMapData(LocationType chapterLocation = LocationType::Location_None)
        : ChapterLocation(chapterLocation) {}

    LocationType ChapterLocation;
};

}  // namespace game
