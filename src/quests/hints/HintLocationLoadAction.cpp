/*
 * Guides the player to `_location` by pointing at one control after another. Do() subscribes to
 * loads, scenarios, windows and map pages, then Guide() picks the first control; from there on the
 * events move `_step` forward, and handlers ignore what does not fit the current step.
 * OnWindowOpened and OnMapPageOpened carry the route across the map. OnArrived runs the callback
 * at the target, or calls Guide() again when only the parent location is reached.
 */
#include "quests/hints/HintLocationLoadAction.h"

#include <utility>

#include "core/log/Log.h"
#include "engine/base/Contains.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "net/DesignModelManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowMainMapData.h"

namespace game {

bool HintLocationLoadAction::Do() {
    using Self = HintLocationLoadAction;
    MVC::Log::Info(Channel::Info, "HintLocationLoadAction start hint action {0}", NameOf(_location));
    // Comes before the subscriptions, so that windows closed here at once are not taken for
    // something the player did.
    WindowsManager().CloseAll();
    _subscriptions.Add(LocationManager().Loader().Instantiated(), on<&Self::OnArrived>(this));
    _subscriptions.Add(Scenarios().Director().Ran(), on<&Self::OnScenarioRan>(this));
    _subscriptions.Add(WindowsManager().OPEN(), on<&Self::OnWindowOpened>(this));
    _subscriptions.Add(WindowsManager().CLOSE(), on<&Self::OnWindowClosed>(this));
    _subscriptions.Add(LocationManager().Hint().MainMapOpened(), on<&Self::OnMapPageOpened>(this));
    Guide();
    // Nothing is finished yet: Complete() is called later, from OnArrived or when a scenario runs.
    return false;
}

void HintLocationLoadAction::Guide() {
    const LocationType current = LocationManager().Loader().LoadedLocation();
    const LocationType parent = LocationManagementHandler::GetParentSubLocation(current);
    const LocationType targetParent = LocationManagementHandler::GetParentSubLocation(_location);
    // A location inside another one is entered and left through a building.
    const bool isInside = targetParent == current;
    // Two places that share a parent are left through the portal to that parent, where OnArrived
    // calls Guide() again. Without the check for Location_None, two top-level locations would pass
    // for such a pair.
    const bool isOutside =
        parent == _location || (targetParent != LocationType::Location_None && parent == targetParent);
    // If no such portal stands here, the HUD buttons below are the fallback.
    if (isInside && PointAtPortal(_location)) return;
    if (isOutside && PointAtPortal(parent)) return;
    if (_location == LocationType::Location_01) {
        PointAt(Step::HomeButton, UILinkKey::HUD_HomeButton);
    } else {
        PointAt(Step::MapButton, UILinkKey::HUD_Map_Button);
    }
}

bool HintLocationLoadAction::PointAtPortal(LocationType to) {
    for (const Link<PortalBuilding>& portal :
         DesignModelManager().GameObjectsSettings.GetPortalBuildingSettings()) {
        if (portal->Location != NameOf(to) || !LocationManager().DataHandler().TryGet(portal->AssetName))
            continue;
        _step = Step::Portal;
        MVC::Log::Info(Channel::Info, "HintLocationLoadAction start hint action {0}", NameOf(to));
        LocationManager().Hint().FindMapObjectByType(portal->AssetName);
        return true;
    }
    return false;
}

// The step is set even when the control cannot be found, so the route goes on without an arrow.
void HintLocationLoadAction::PointAt(Step step, UILinkKey key) {
    _step = step;
    MVC::Log::Info(Channel::Info, "HintLocationLoadAction start {0} action",
                   step == Step::MapButton  ? "HintOpenMapAction"
                   : step == Step::Location ? "HintSelectLocationAction"
                                            : "HintOpenMainLocationAction");
    if (const Component* control = UILinkStorageManager().Get(key))
        LocationManager().Hint().TooltipHint().ShowHintAt(UIAnchor::Above(control->Object()));
}

void HintLocationLoadAction::Stop() {
    // The step is reset together with the check, so a second call leaves a tooltip alone that
    // someone else has opened since.
    if (std::exchange(_step, Step::None) != Step::None)
        LocationManager().Hint().TooltipHint().CloseHintTooltip();
}

void HintLocationLoadAction::OnWindowOpened(WindowType type) {
    if (type != WindowType::UI_Window_MainMap || _step == Step::HomeButton) return Stop();
    if (_step != Step::MapButton) return;
    Stop();
    // Opens the map anew, on the page that shows the location.
    _step = Step::MapPage;
    // The step is already MapPage, so the events of this closing and opening change nothing. With
    // MapButton still set, the opening would lead back here and the map would be reopened again
    // and again.
    WindowsManager().Close(WindowType::UI_Window_MainMap);
    WindowsManager().Open(WindowType::UI_Window_MainMap, std::make_shared<WindowMainMapData>(_location));
}

void HintLocationLoadAction::OnMapPageOpened(const std::vector<LocationType>& page) {
    const LocationType parent = LocationManagementHandler::GetParentSubLocation(_location);
    // On the map a location inside another one is sought under its parent; the portal there does
    // the rest.
    const LocationType shown = parent != LocationType::Location_None ? parent : _location;
    if (_step != Step::MapPage || !Contains(page, shown)) return;
    PointAt(Step::Location, WindowMainMapData::LinkKeyOf(shown));
}

void HintLocationLoadAction::OnWindowClosed(WindowType type) {
    if (_step == Step::Location && type == WindowType::UI_Window_MainMap) Stop();
}

void HintLocationLoadAction::OnArrived() {
    const LocationType current = LocationManager().Loader().LoadedLocation();
    if (current == _location) {
        // The callback is taken out of the field before it runs, so it cannot run twice.
        if (_callback) std::exchange(_callback, {})();
        Complete();
    } else if (LocationManagementHandler::GetParentSubLocation(_location) == current) {
        Guide();  // half of the way
    } else {
        // Any other location ends the action, and the callback is never run.
        Complete(false);
    }
}

}  // namespace game
