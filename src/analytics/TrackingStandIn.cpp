/*
 * Plays a tracker from the settings: after the scripted delay it reports itself ready or failed,
 * and it writes the events and player properties it receives to its record.
 */
#include "analytics/TrackingStandIn.h"

#include "core/Settings.h"
#include "engine/Engine.h"
#include "engine/tween/Tweens.h"

namespace game {

void TrackingStandIn::Start() {
    // Asking for the resident object is what creates it, so without the settings entry no tracker
    // comes into being.
    if (!Settings::Get("tracking/standIn").IsNull()) Engine::Resident<TrackingStandIn>();
}

void TrackingStandIn::TrackerSetup() {
    const Json& script = Settings::Get("tracking/standIn");
    Engine::Tweens()
        .Delay(this, float(script["delay"].AsDouble()),
               [this, fails = script["fails"].AsBool()] {
                   if (fails) {
                       _ready.CompleteFalse();
                   } else {
                       _ready.CompleteTrue();
                   }
               })
        .Unscaled();
}

void TrackingStandIn::OnChangedProps(const Json& changedProps) {
    // A change without any properties leaves no line.
    if (!changedProps.Members().empty()) _record.Write("player " + changedProps.Write());
}

void TrackingStandIn::OnEvent(const std::string& name, const Json& data) {
    _record.Write(name + ' ' + data.Write());
}

}  // namespace game
