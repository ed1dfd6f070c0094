#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Guid.h"
#include "engine/base/Json.h"

namespace server {

struct Player {
    engine::Guid Id;
    engine::Guid AuthToken;     // proves the player; stays the same
    engine::Guid SessionToken;  // proves the latest login
    std::string LastUsedDevice;
    std::string FacebookId;
    engine::Json Public;  // name, icon, level and the like, as the last upload gave them
    engine::Json::Array Inbox;
    std::map<engine::Guid, int64_t> Scores;  // by leaderboard event
    int64_t League = 0;

    engine::Json Write() const;
    static Player Read(const engine::Json& json);
};

// The accounts, kept in a folder: one file for all of them, and the progress of each player in a file of
// its own.
class Players {
public:
    explicit Players(std::string folder);

    Player& Add();
    Player* FindById(const engine::Guid& id);
    Player* FindBySession(const engine::Guid& token);
    Player* FindByToken(const engine::Guid& token);
    Player* FindByFacebook(std::string_view id);

    // The account that a device gets as a guest.
    Player* FindByDevice(const std::string& device);
    void Bind(const std::string& device, const Player& player);

    // What the game stored, as it came; nothing before the first time.
    std::optional<std::string> Progress(const Player& player) const;
    void SetProgress(const Player& player, std::string_view text);

    void Save() const;

private:
    template <class Value>
    Player* Find(Value Player::*member, const auto& value);
    std::string ProgressPath(const Player& player) const;

    std::string _folder;
    std::map<engine::Guid, Player> _players;
    std::map<std::string, engine::Guid> _devices;
};

}  // namespace server
