#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <string_view>

#include "server/Configuration.h"
#include "server/Players.h"

namespace server {

// What the game's server answers: logins, progress, inbox, leaderboards and the configuration. Knows
// nothing of connections; may be called on any thread.
class GameApi {
public:
    struct Request {
        std::string Method;
        std::string Path;  // "auth/guest"
        std::string Body;
        std::string Authorization;  // the two headers that matter here
        std::string KnownTag;
    };
    struct Reply {
        int Status = 200;
        std::string Body;
        std::string Tag;    // of the configuration that this is
        std::string Model;  // tag of the configuration that holds now
    };

    // New guests start as the seed of that name, from seeds.json.
    GameApi(const std::string& folder, Configuration& configuration, const std::string& seedsFile,
            const std::string& seed, std::function<engine::DateTime()> now);

    Reply Answer(const Request& request);
    std::string ModelTag();  // as in every reply

    // The next login is told, once, that the player was last seen on another device.
    void PretendOtherDevice();

private:
    using Json = engine::Json;
    struct Endpoint;
    struct Board;

    Json Serve(const Request& request);  // null: an empty body

    Json LogInAsGuest(Player* player, const Json& body);
    Json LogInWithToken(Player* player, const Json& body);
    Json RegisterFacebook(Player* player, const Json& body);
    Json CheckSession(Player* player, const Json& body);
    Json GetProgress(Player* player, const Json& body);
    Json SaveProgress(Player* player, const Json& body);
    Json GetInbox(Player* player, const Json& body);
    Json DeleteFromInbox(Player* player, const Json& body);
    Json ReportScore(Player* player, const Json& body);
    Json GetLeaderboard(Player* player, const Json& body);
    Json CompleteEvent(Player* player, const Json& body);

    Player& AddGuest();
    Json LogIn(Player& player, const std::string& device, bool isNew = false);
    engine::Guid FindEvent(const Player& player, const Json& body) const;
    Board MakeBoard(Player& player, const engine::Guid& event);
    const Json& Model() const;

    std::mutex _mutex;
    Players _players;
    Configuration& _configuration;
    std::shared_ptr<const Configuration::Document> _model;  // for the request that is being answered
    std::string _seedsFile;
    std::string _seed;
    std::function<engine::DateTime()> _now;
    bool _pretendsOtherDevice = false;
};

}  // namespace server
