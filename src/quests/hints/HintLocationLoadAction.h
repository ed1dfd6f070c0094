#pragma once

#include <functional>
#include <vector>

#include "core/actions/ActionBase.h"
#include "core/types/LocationType.h"

namespace game {

struct Scenario;

enum class UILinkKey;
enum class WindowType;

// Leads the player to another location by arrows, from control to control: the map button, the page, the
// location; the way home; or the building through which one enters. If the player does something else, the
// arrow goes, but what was to happen in the location still does if the player comes there next, without a
// story scene in between.
class HintLocationLoadAction : public ActionBase {
public:
    HintLocationLoadAction(LocationType location, std::function<void()> callback)
        : _location(location), _callback(std::move(callback)) {}

protected:
    bool Do() override;
    void Dispose() override { _subscriptions.Clear(); }

private:
    // What the arrow points at.
    enum class Step { None, MapButton, MapPage, Location, HomeButton, Portal };

    void Guide();
    bool PointAtPortal(LocationType to);
    void PointAt(Step step, UILinkKey key);
    void Stop();

    void OnWindowOpened(WindowType type);
    void OnWindowClosed(WindowType type);
    void OnMapPageOpened(const std::vector<LocationType>& page);
    void OnArrived();
    void OnScenarioRan(const Scenario&) { Complete(false); }

    LocationType _location;
    std::function<void()> _callback;
    Step _step = Step::None;
    Subscriptions _subscriptions;
};

}  // namespace game
