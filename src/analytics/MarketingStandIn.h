#pragma once

#include <map>
#include <vector>

#include "analytics/MarketingService.h"
#include "analytics/ServiceRecord.h"
#include "engine/base/Ref.h"

namespace game {

// Takes the marketing service's place on machines that have none. What it does stands in the settings:
//
//     "marketing": {"standIn": {
//         "delay": 0.3,                                          seconds until it has started
//         "variables": {"ABGroup": 2}}},
//     "marketingMessages": [
//         {"after": 60, "once": true,                            for each player, not with every start
//          "name": "PromoStarterPack", "values": {"StarterPackDuration": 3600}}]
class MarketingStandIn : public MarketingService, public Tracked {
public:
    void Start(const Keys& keys, std::function<void()> started) override;
    void DefineVariable(std::string_view name, int defaultValue) override;
    int GetVariable(std::string_view name) const override;
    void DefineMessage(std::string_view name, Json defaults, Message received) override;
    void SetUserId(const std::string& id) override {
        _userId = id;
        Told("user", id);
    }
    void SetAttribute(std::string_view name, double value) override { Told(name, value); }
    void AdvanceTo(std::string_view state, std::string_view info) override { Told(state, info); }
    void Track(std::string_view event, double value) override { Told(event, value); }
    void TrackPurchase(std::string_view event, double price, std::string_view currency) override;

    // Sends a message to the game, as the service's own people would.
    void Send(const std::string& name, const Json& values);

    // What it was told of late, one line each: "Level 7".
    const std::vector<std::string>& Record() const { return _record.Lines(); }

private:
    template <class Value>
    void Told(std::string_view about, const Value& value);

    struct MessageKind {
        Json Defaults;
        Message Received;
    };

    std::map<std::string, int, std::less<>> _variables;
    std::map<std::string, MessageKind, std::less<>> _messages;
    std::string _userId;
    ServiceRecord _record{"Marketing"};
};

}  // namespace game
