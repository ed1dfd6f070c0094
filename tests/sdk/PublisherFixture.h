/*
 * Runs the publisher library against a local server and records the events it reports. The
 * constructor points the library at the server and connects the record before a test can call
 * SDK::Start, so events of the start are caught too. Time passes only as a test steps it.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/base/Console.h"
#include "engine/base/TypeName.h"
#include "engine/store/StoreStandIn.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/SDK.h"
#include "support/LocalServer.h"

namespace Ambercrest {

// The library against a development server, without any game.
class PublisherTest : public LocalServerTest {
protected:
    PublisherTest() {
        Console::SetPrinting(false);
        const std::string url = server->Url() + "publisher/";
        // The first group has no path, so its key stands at the top; the second is reached through
        // "other" and "pellix".
        Config::Apply(
            Json::Object{{"groups", Json::Array{Json::Object{{"items", Json::Object{{"xg_api_key", "key"}}}},
                                                Json::Object{{"path", Json::Array{"other", "pellix"}},
                                                             {"items", Json::Object{{"api_key", "rates"}}}}}},
                         {"hosts", Json::Object{{"registration", url + "registration"},
                                                {"time", url + "time"},
                                                {"currency", url + "currency"},
                                                {"legal", url + "legal"}}}});
        SDK::OnEventTracked().Add(on<&EventRecord::Take>(&events));
    }

    // Goes in frames of 100 ms and rounds up: 250 ms become three steps.
    void StepFor(Duration time) {
        for (Duration passed; passed < time; passed = passed + Duration::Milliseconds(100))
            Step(Duration::Milliseconds(100));
    }

    struct EventRecord : Tracked {
        void Take(const std::shared_ptr<const Event>& event, const Json& changes) {
            Names.push_back(event->Identifier());
            Properties.push_back(event->GetAllProperties());
            Changes.push_back(changes);
        }
        // Empties the names only. Properties and Changes keep counting from the first event, so
        // after three names have been taken the next event is Names[0] but Changes[3].
        std::vector<std::string> TakeNames() { return std::exchange(Names, {}); }

        std::vector<std::string> Names;
        std::vector<Json> Properties;
        std::vector<Json> Changes;
    };
    EventRecord events;
};

}  // namespace Ambercrest
