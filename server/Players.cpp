/*
 * Holds the players and the devices they play on in memory, loads both from players.json at the
 * start and writes that file as a whole in Save. Callers change the players they are given in
 * place, so a change is kept only once Save runs. Progress is different: it has a file for each
 * player and is read and written directly. There is no lock here, and GameApi calls all of this
 * under its own.
 */
#include "server/Players.h"

#include "engine/base/Files.h"
#include "server/SavedJson.h"

namespace server {

using engine::Guid;
using engine::Json;

namespace {

// Unreadable text becomes the empty Guid instead of an error, and Find treats that as no match.
Guid ToGuid(const Json& json) {
    return Guid::Parse(json.AsString()).value_or(Guid());
}

}  // namespace

// Has to name the same members as Read: one that is missing from either is lost at the next start.
Json Player::Write() const {
    Json scores = Json::Object();
    for (const auto& [event, score] : Scores) {
        scores[event.ToString()] = score;
    }
    return Json::Object{{"Id", Id.ToString()},
                        {"AuthToken", AuthToken.ToString()},
                        {"SessionToken", SessionToken.ToString()},
                        {"LastUsedDevice", LastUsedDevice},
                        {"FacebookId", FacebookId},
                        {"Public", Public},
                        {"Inbox", Inbox},
                        {"Scores", scores},
                        {"League", League}};
}

Player Player::Read(const Json& json) {
    Player player{.Id = ToGuid(json["Id"]),
                  .AuthToken = ToGuid(json["AuthToken"]),
                  .SessionToken = ToGuid(json["SessionToken"]),
                  .LastUsedDevice = json["LastUsedDevice"].AsString(),
                  .FacebookId = json["FacebookId"].AsString(),
                  .Public = json["Public"],
                  .Inbox = json["Inbox"].Items(),
                  .League = json["League"].AsInt()};
    // Keys of a JSON object are text, so the events are turned back into Guids here.
    for (const auto& [event, score] : json["Scores"].Members()) {
        player.Scores[ToGuid(event)] = score.AsInt();
    }
    return player;
}

Players::Players(std::string folder) : _folder(std::move(folder)) {
    const Json json = ReadSaved(_folder + "/players.json");
    for (const Json& item : json["Players"].Items()) {
        const Player player = Player::Read(item);
        // Of two entries with the same Id, the later one wins.
        _players[player.Id] = player;
    }
    for (const auto& [device, id] : json["Devices"].Members()) {
        _devices[device] = ToGuid(id);
    }
}

void Players::Save() const {
    Json::Array players;
    for (const auto& [id, player] : _players) {
        players.push_back(player.Write());
    }
    Json::Object devices;
    for (const auto& [device, id] : _devices) {
        devices.emplace_back(device, id.ToString());
    }
    const Json json = Json::Object{{"Players", std::move(players)}, {"Devices", std::move(devices)}};
    engine::WriteFile(_folder + "/players.json", json.Write(true), engine::Durable::Yes);
}

Player& Players::Add() {
    const Guid id = Guid::New();
    // The session token stays empty until LogIn sets it, so no session leads to this player before
    // that.
    return _players[id] = {.Id = id, .AuthToken = Guid::New(), .Public = Json::Object()};
}

template <class Value>
Player* Players::Find(Value Player::*member, const auto& value) {
    // Many players may have an empty Facebook account or session token, so an empty value must not
    // match the first of them.
    if (value == Value()) return nullptr;
    for (auto& [id, player] : _players) {
        if (player.*member == value) return &player;
    }
    return nullptr;
}

Player* Players::FindById(const Guid& id) {
    return Find(&Player::Id, id);
}
Player* Players::FindBySession(const Guid& token) {
    return Find(&Player::SessionToken, token);
}
Player* Players::FindByToken(const Guid& token) {
    return Find(&Player::AuthToken, token);
}
Player* Players::FindByFacebook(std::string_view id) {
    return Find(&Player::FacebookId, id);
}

Player* Players::FindByDevice(const std::string& device) {
    const auto found = _devices.find(device);
    // A device bound to a player that is gone counts as unknown, and a guest login then makes a
    // new player.
    return found == _devices.end() ? nullptr : FindById(found->second);
}

void Players::Bind(const std::string& device, const Player& player) {
    // A device leads to one player, the last one bound; a player may have several devices.
    _devices[device] = player.Id;
}

std::string Players::ProgressPath(const Player& player) const {
    return _folder + "/progress/" + player.Id.ToString() + ".json";
}

std::optional<std::string> Players::Progress(const Player& player) const {
    // No value when there is no such file, which is how GameApi tells a player without progress.
    return engine::ReadFile(ProgressPath(player));
}

void Players::SetProgress(const Player& player, std::string_view text) {
    // Reaches the file at once, without waiting for Save.
    engine::WriteFile(ProgressPath(player), text);
}

}  // namespace server
