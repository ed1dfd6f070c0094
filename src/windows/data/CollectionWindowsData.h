#pragma once

#include "mapobjects/MapObjectBuildingCollection.h"
#include "ui/WindowData.h"

namespace game {

// What the museum hands over to its windows.

// UI_Window_Collections
struct WindowCollectionsData : WindowData {
    explicit WindowCollectionsData(Ref<MapObjectBuildingCollection> building) : MapObject(building) {}
    Ref<MapObjectBuildingCollection> MapObject;
};

// UI_Window_CollectionComplete
struct WindowCollectionCompleteData : WindowCollectionsData {
    WindowCollectionCompleteData(Ref<MapObjectBuildingCollection> building, int collection)
        : WindowCollectionsData(building), Collection(collection) {}
    int Collection;  // its place in the building's list
};

}  // namespace game
