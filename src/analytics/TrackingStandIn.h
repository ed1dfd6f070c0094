#pragma once

#include "analytics/ServiceRecord.h"
#include "core/Game.h"
#include "sdk/publisher/events/BaseTracker.h"

namespace game {

// Takes the place of the service that follows all events of the publisher's library, and writes them down.
// What it does stands in the settings; without them there is none:
//
//     "tracking": {"standIn": {"delay": 0.5,        seconds until it is ready, which the events wait for
//                              "fails": false}}     whether it never will be
class TrackingStandIn : public Ambercrest::BaseTracker {
public:
    static void Start();

    const ServiceRecord& Record() const { return _record; }

private:
    const Ambercrest::IBinOnce<>& TrackerReady() override { return _ready; }
    void TrackerSetup() override;
    void OnChangedProps(const Json& changedProps) override;
    void OnEvent(const std::string& name, const Json& data) override;

    ServiceRecord _record{"Tracking"};
    Ambercrest::BinOnce<> _ready;
};

}  // namespace game
