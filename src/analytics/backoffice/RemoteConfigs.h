#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/base/Event.h"
#include "engine/base/Json.h"
#include "engine/base/Time.h"

namespace game {

// The test group that the back office has put the player into, with the values that hold there.
class AbConfig {
public:
    explicit AbConfig(Json data) : _data(std::move(data)) {}

    const std::string& GetKey() const { return _data["key"].AsString(); }
    int GetId() const { return int(_data["id"].AsInt()); }
    int GetGroupId() const { return int(_data["gid"].AsInt()); }
    const std::string& GetCharacterGroupId() const { return _data["g"].AsString(); }
    std::optional<DateTime> GetEndTime() const;
    // Null when the group has no such value. Without a name, the one that the test is about.
    const Json* Find(std::string_view name = "$") const { return _data["v"].Find(name); }

    const Json& Data() const { return _data; }

private:
    Json _data;
};

// Values that the back office sets for the game, for everybody or for a test group. They are kept on the
// device, encrypted. What it needs to know stands in the settings, under "backOffice/remoteConfigs".
// This game asks for none of them so far: the class belongs to the library's interface.
class RemoteConfigs {
public:
    // Reads what is kept. Nothing else works before.
    static void Init(std::string applicationVersion);

    // Gets what the client does and what goes wrong, and every exchange with the server in full.
    using Logger = std::function<void(bool isError, const std::string& text)>;
    static void SetLogger(Logger logger);

    static bool IsInitialized();

    // A null value when nobody has set it. What holds for the test group goes first.
    static const Json& Get(std::string_view name);
    // Null without a group.
    static const AbConfig* GetAbConfig();

    // Bits of the server's answer. With Keep, the player stays in the test group.
    enum Flags { Keep = 1, Filtered = 2, Missed = 4 };
    struct Response {
        bool Success = false;
        std::optional<AbConfig> NewAbConfig;  // waits for ApplyAb
        int Flags = 0;
    };
    // Asks for what is new. The filters describe the player; only texts, numbers and bools.
    static void FetchConfigs(Json filters = Json::Object());
    static Event<const Response&>& FetchCompleted();

    // The player goes over to the group that the last fetch has brought.
    static void ApplyAb();
    static void ResetAb();
    static void ResetAll();

    // For testers: takes a group from one device to another.
    static std::string ExportAb();
    static bool ImportAb(const std::string& text);
};

}  // namespace game
