#pragma once

#include <concepts>
#include <memory>

#include "engine/base/Event.h"
#include "sdk/publisher/Consent.h"
#include "sdk/publisher/Once.h"
#include "sdk/publisher/Properties.h"
#include "sdk/publisher/events/Event.h"

namespace Ambercrest {

// The publisher's library. It registers the device, keeps sessions and properties of the player, and passes
// on what is reported. The program says once that it should start; from then on it needs nothing more, and
// outlives every restart of the game.
//
//     SDK::Track(CustomEvent("quest_done", {...}));
class SDK {
public:
    // Starts as soon as there is a scene.
    static void StartWithFirstScene();
    // Only the first call does anything.
    static void Start();
    static const IBinOnce<>& Started();

    // Reports an event, once the library has started.
    template <std::derived_from<Event> T>
    static void Track(T event) {
        Track(std::shared_ptr<const Event>(std::make_shared<const T>(std::move(event))));
    }
    static void Track(std::shared_ptr<const Event> event);
    // Gets each event, and the properties that have changed since the one before.
    static engine::Event<const std::shared_ptr<const Event>&, const Json&>& OnEventTracked();

    // Whatever is known of the player; to be read and written at any time.
    static Ambercrest::Properties& Properties();

    static Consent& DataConsent();          // data may be collected
    static Consent& Age13OrAboveConsent();  // the player is old enough
    static Consent& AdTargetingConsent();   // advertisements may be chosen for the player

    // Whether the build or the device is a tester's.
    static bool IsTestMode();
};

}  // namespace Ambercrest
