#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// Something that the library or the game reports, by SDK::Track. Each kind is a class of its own, and is
// called by the class's name: "app_launch" for AppLaunch.
class Event {
public:
    virtual ~Event() = default;

    std::string Identifier() const;
    // False for an event on the configuration's black list: it is not reported.
    bool IsEnabled() const;

    // What is known of the event: its own fields by their names, and what goes with every event.
    virtual Json GetAllProperties() const;

    // Goes with every event from now on.
    static void SetExtraProperty(const std::string& key, Json value);
    static void SetExtraProperties(const Json& values);

protected:
    virtual Json::Object Fields() const { return {}; }
    static void AddExtraProperties(Json& properties);
};

// An event that its sender names.
class CustomEvent : public Event {
public:
    CustomEvent() = default;
    CustomEvent(std::string name, Json properties)
        : EventName(std::move(name)), EventProperties(std::move(properties)) {}

    std::string EventName;
    Json EventProperties;

    Json GetAllProperties() const override;
};

// --- what the library reports itself ---

struct AppLaunch : Event {
    std::string InstallId;
    bool FirstLaunch = false;

    Json::Object Fields() const override { return {{"InstallId", InstallId}, {"FirstLaunch", FirstLaunch}}; }
};

struct SessionStart : Event {
    std::string InstallId;

    Json::Object Fields() const override { return {{"InstallId", InstallId}}; }
};
struct FocusIn : Event {};
struct FocusOut : Event {};
struct Heartbeat : Event {};

struct LocationChange : Event {
    std::string LocationNext;
    std::string LocationPrev;

    Json::Object Fields() const override {
        return {{"LocationNext", LocationNext}, {"LocationPrev", LocationPrev}};
    }
};

// Tells how the start of a part of the library goes.
struct ServiceStatus : Event {
    explicit ServiceStatus(std::string name) : ServiceName(std::move(name)) {}
    std::string ServiceName;

    Json::Object Fields() const override { return {{"ServiceName", ServiceName}}; }
};
struct ServiceWillInit : ServiceStatus {
    using ServiceStatus::ServiceStatus;
};
struct ServiceDidInit : ServiceStatus {
    using ServiceStatus::ServiceStatus;
};
struct ServiceFailedInit : ServiceStatus {
    using ServiceStatus::ServiceStatus;
    std::string Error;

    Json::Object Fields() const override { return {{"ServiceName", ServiceName}, {"Error", Error}}; }
};

}  // namespace Ambercrest
