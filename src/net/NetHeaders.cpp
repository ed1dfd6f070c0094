/*
 * Builds the header lists for requests, where Authorization and DesignModel each take the list of
 * Default and add one header.
 */
#include "net/NetHeaders.h"

#include "analytics/MirabeamSdkInitialize.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"

namespace game {

NetHeaders::List NetHeaders::Default() const {
    return {{"Content-Type", "application/json"},
            {"X-Application-Version", Engine::Device().ApplicationVersion},
            {"X-AB-Id", std::to_string(MirabeamSdkInitialize::IdABGroup())}};
}

NetHeaders::List NetHeaders::Authorization() const {
    List headers = Default();
    headers.emplace_back("Authorization", "Bearer " + NetManager().SessionToken().ToString());
    return headers;
}

NetHeaders::List NetHeaders::DesignModel() const {
    List headers = Default();
    // Lets the server answer 304 instead of sending the configuration again; GetDesignModelCommand
    // then goes on with the stored one.
    headers.emplace_back("If-None-Match", DesignModelManager().ETag());
    return headers;
}

}  // namespace game
