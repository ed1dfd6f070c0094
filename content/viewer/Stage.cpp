/*
 * Puts windows and map objects on the screen for the viewer, and keeps the table of samples that
 * windows open with. Samples objects fill the table as they are constructed, and ShowWindow later
 * asks it for data through Samples::For. Without data it looks for a matching thing at home and
 * taps it, or else opens the window with none. ShowMapObject clears a patch of ground, lays out
 * the states in rows and centres the camera on them.
 */
#include "content/viewer/Stage.h"

#include <map>

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

// Sample files register from static objects, and the order of those between files is not fixed. A
// static inside the function is constructed on the first call, so the map exists whichever file
// comes first.
std::map<WindowType, Sample>& AllSamples() {
    static std::map<WindowType, Sample> samples;
    return samples;
}

// A meadow at home, from which everything is removed for the thing that is shown.
constexpr Vec3 Meadow{4, 8};
constexpr float MeadowWidth = 9, MeadowHeight = 9;

}  // namespace

Samples::Samples(std::initializer_list<std::pair<WindowType, Sample>> samples) {
    for (const auto& [type, sample] : samples)
        AllSamples().insert_or_assign(type, sample);
}

std::shared_ptr<WindowData> Samples::For(WindowType type, ManagersContexts& game) {
    const auto sample = AllSamples().find(type);
    return sample != AllSamples().end() ? sample->second(game) : nullptr;
}

MapObjectBase* VisitAtHome(ManagersContexts& game, std::string_view type) {
    MapObjectBase* object = game.LocationManager->DataHandler().TryGet(type);
    if (object) game.LocationManager->CameraOptions().MoveTo(object->Object().WorldPosition().XY(), 0.1f);
    return object;
}

void ShowWindow(ManagersContexts& game, WindowType type) {
    game.WindowsManager->CloseAll();
    const std::shared_ptr<WindowData> sample = Samples::For(type, game);
    // "UI_Window_TreasureTime" is what a tap on "TreasureTime_1" opens.
    const std::string thing(NameOf(type).substr(NameOf(type).rfind("Window_") + 7));
    MapObjectBase* object = sample ? nullptr : VisitAtHome(game, thing + "_1");
    if (object) return object->OnPointerUp(nullptr);
    game.WindowsManager->ForceOpen(type, sample);
}

bool ShowMapObject(ManagersContexts& game, const std::string& type) {
    LocationDataHandler& objects = game.LocationManager->DataHandler();
    for (const IsoObject* thing : objects.World().GetAllInChildren<IsoObject>()) {
        // Measured from Meadow, so X from 0 to 13 and Y from 4 to 17 are cleared, borders
        // excluded.
        const Vec3 at = thing->Position() - Meadow;
        if (at.X > -4 && at.Y > -4 && at.X < MeadowWidth && at.Y < MeadowHeight) thing->Object().Destroy();
    }
    Vec3 place = Meadow, middle;
    float depth = 0;
    int states = 1;
    // The number of states is known only once an object exists, so the loop starts with one and
    // corrects the limit after each creation.
    for (int state = 0; state < states; ++state) {
        MapObjectBase* object = objects.CreateAndApplyNewMapObject(type, place, state, false);
        if (!object) return state > 0;
        // Some objects begin in another state, as ripe crops and whole cottages do.
        if (object->CurrentStateId() != state) object->UpgradeToState(state, {}, true);
        states = object->GetMaximumDefaultState() + 1;
        middle = middle + object->Position() + object->Size() * 0.5f;
        depth = std::max(depth, object->Size().Y);
        place.X += object->Size().X + 1;
        // With objects 3 wide, X goes 4, 8, and then 12, where the right edge would be 15, past
        // 13, so a new row begins at X 4. Depth is the largest so far: at 3 deep, Y goes from 8 to
        // 12.
        if (place.X + object->Size().X > Meadow.X + MeadowWidth) place = {Meadow.X, place.Y + depth + 1, 0};
    }
    LocationCameraOptionsHandler& camera = game.LocationManager->CameraOptions();
    camera.ZoomTo(0.7f, 0.1f);
    // The sum of the objects' centres divided by their number is the middle of the group.
    camera.MoveTo(IsoWorld::ToPlane(middle.XY() / float(states)), 0.1f);
    return true;
}

}  // namespace game
