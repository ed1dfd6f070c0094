#include "mapobjects/MapObjectStanding.h"

#include "content/LocalizationKeys.h"
#include "engine/scene/Template.h"
#include "mapobjects/MapObjectBuilding.h"
#include "ui/TooltipManager.h"

namespace game {

void ShowComingSoon(const MapObjectBase& object) {
    object.TooltipManager().Open(TooltipType::UI_Window_Flynote,
                                 {.Anchor = object, .Text = LocalizationKeys::UI::TXT_COMING_SOON});
}

// The kinds that have no classes of their own yet. Who writes one has nothing to do here: it takes the place
// of its stand-in.

// Buildings that can be restored, and then only stand there.
static const StandInFor<MapObjectBuilding> buildings{
    "MapObjectBuildingAdventureCamp", "MapObjectBuildingCollection", "MapObjectBuildingPetHouse"};

// What the player expects nothing of.
static const StandInFor<MapObjectStanding> standing{"MapObjectDecorWander", "MapObjectPasserby"};

static const StandInFor<MapObjectComing> coming{"MapObjectDailyTask", "MapObjectTrader"};

}  // namespace game
