#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/base/Json.h"

namespace game {

// The outside service that sorts players into test groups, sends them offers, and is told how they are
// getting on. Whatever it has to say comes in a later frame.
class MarketingService {
public:
    virtual ~MarketingService() = default;
    // The one for this build.
    static std::unique_ptr<MarketingService> Create();

    struct Keys {
        std::string AppId;
        std::string AccessKey;
        bool DeveloperMode = false;
        std::string ApplicationVersion;  // messages may be for certain versions only
    };
    // Tells when it has started, whether it could reach its server or not.
    virtual void Start(const Keys& keys, std::function<void()> started) = 0;

    // A number that the service may set for this player. To be defined before the start.
    virtual void DefineVariable(std::string_view name, int defaultValue) = 0;
    virtual int GetVariable(std::string_view name) const = 0;

    // A message that the service may send at any time, with the values that it has unless they are given.
    using Message = std::function<void(const Json& values)>;
    virtual void DefineMessage(std::string_view name, Json defaults, Message received) = 0;

    // --- about the player ---

    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetAttribute(std::string_view name, double value) = 0;
    virtual void AdvanceTo(std::string_view state, std::string_view info) = 0;
    virtual void Track(std::string_view event, double value) = 0;
    virtual void TrackPurchase(std::string_view event, double price, std::string_view currency) = 0;
};

}  // namespace game
