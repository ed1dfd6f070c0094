#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <typeindex>

#include "engine/base/Ref.h"
#include "sdk/publisher/Once.h"
#include "sdk/publisher/events/EconomyChange.h"

namespace Ambercrest {

class Event;

// Passes the library's events on to an outside service, under the names that such services expect. Each
// service has a class of its own, which exists for as long as it is to be told.
class BaseTracker : public Tracked {
public:
    using Handler = std::function<void(const Event& event, const Json& changedProps)>;

protected:
    BaseTracker();

    // Ends well when the service is ready; badly when it never will be.
    virtual const IBinOnce<>& TrackerReady() = 0;
    // Called when the player allows that data is collected.
    virtual void TrackerSetup() = 0;
    // The kinds of events that the tracker takes as they are.
    virtual std::map<std::type_index, Handler> CustomEventDelegates() { return {}; }
    virtual void OnChangedProps(const Json& changedProps) = 0;
    virtual void OnEvent(const std::string& name, const Json& data) = 0;

    // Adds the changes to an event's data, each under a name of its own.
    static void SerializeEconomyChange(Json& data, const EconomyChange& change);

private:
    void EventTracked(const std::shared_ptr<const Event>& event, const Json& changedProps);
    void Pass(const Event& event, const Json& changedProps);

    std::optional<std::map<std::type_index, Handler>> _customEventDelegates;  // once there was an event
};

}  // namespace Ambercrest
