/*
 * Answers requests one at a time under a mutex. Answer takes the configuration that holds now, and
 * Serve finds the handler by method and path, the player by session token where one is needed, and
 * saves the players after a POST that went through. A handler refuses by throwing a Refusal, which
 * Answer alone turns into a status and a JSON error. The two logins give out the session token
 * that the other handlers depend on. Leaderboards are made anew for each call from the event, the
 * settings and the player's score, so only that score is stored.
 */
#include "server/GameApi.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Contains.h"
#include "engine/base/Crypto.h"
#include "engine/base/Files.h"

namespace server {

using engine::Guid;
using engine::Json;

namespace {

// The numbers go out to clients in the error body, so a changed number changes what they are told.
enum class ErrorCode {
    Unknown = 0,
    InvalidSocialToken = 1,
    AccountNotFound = 2,
    TopScoreNoPlayerEvent = 5,
    TopScoreEventNotFound = 9,
};

// Thrown by value and not derived from std::exception, so only a handler for this type catches it.
// Message isn't owned: pass literals, as all callers here do.
struct Refusal {
    int Status;
    ErrorCode Code;
    const char* Message;
};

// A throw undoes nothing that a handler did before it, so a check belongs ahead of the changes
// that depend on it.
void Require(bool condition, const Refusal& refusal) {
    if (!condition) throw refusal;
}

// A short text that a client chose. The game leaves out what is empty.
std::string GetText(const Json& body, std::string_view name) {
    const std::string& text = body[name].AsString();
    // The bytes are compared as unsigned: as signed ones, the bytes of UTF-8 letters beyond ASCII
    // would be negative and count as control characters.
    const bool isPlain = std::ranges::none_of(text, [](unsigned char c) { return c < ' '; });
    Require(text.size() <= 1000 && isPlain, {400, ErrorCode::Unknown, "a text is too long or not plain"});
    return text;
}

Guid GetGuid(const Json& json) {
    // A missing identifier becomes the empty Guid, which the searches in Players answer with
    // nobody. Only text that is there and can't be read is refused.
    if (json.IsNull()) return {};
    const auto guid = Guid::Parse(json.AsString());
    Require(guid.has_value(), {400, ErrorCode::Unknown, "an identifier is not valid"});
    return *guid;
}

// An entity of the configuration by its name. It stands in full where it is first mentioned, which may be
// deep inside another one.
const Json* FindByName(const Json& json, std::string_view name) {
    // An object with the right name but no "Id" is a mere mention, so the search goes on, depth
    // first. The result points into the document that was passed in and lasts no longer than it.
    if (json["AssetName"].AsString() == name && json.Find("Id")) return &json;
    for (const Json& item : json.Items()) {
        if (const Json* found = FindByName(item, name)) return found;
    }
    for (const auto& [key, value] : json.Members()) {
        if (const Json* found = FindByName(value, name)) return found;
    }
    return nullptr;
}

// Meant for another player's eyes: a copy of the public part with the identifiers added, and
// without the tokens.
Json DescribePublicly(const Player& player) {
    Json result = player.Public;
    result["Id"] = player.Id.ToString();
    if (!player.FacebookId.empty()) result["FacebookId"] = player.FacebookId;
    return result;
}

}  // namespace

// A row of the table in Serve. Answer gets a null player when NeedsSession is false, and a null
// body when the method is GET.
struct GameApi::Endpoint {
    std::string_view Method;
    std::string_view Path;
    bool NeedsSession;
    Json (GameApi::*Answer)(Player* player, const Json& body);
};

GameApi::GameApi(const std::string& folder, Configuration& configuration, const std::string& seedsFile,
                 const std::string& seed, std::function<engine::DateTime()> now)
    : _players(folder),
      _configuration(configuration),
      _seedsFile(seedsFile),
      _seed(seed),
      _now(std::move(now)) {
    // The seeds are read here only to stop the start when the file or the named seed is missing.
    // AddGuest reads the file again for each guest, so edits to it count without a restart.
    const auto seeds = engine::ReadFile(seedsFile);
    if (!seeds) throw std::runtime_error("there is no file " + seedsFile);
    if (!Json::Parse(*seeds)["Players"].Find(seed))
        throw std::runtime_error("there is no seed " + seed + " in " + seedsFile);
}

GameApi::Reply GameApi::Answer(const Request& request) {
    const std::lock_guard lock(_mutex);
    // Held in a member for the whole request, so that all parts of an answer come from the same
    // configuration and references from Model() stay valid until the next request.
    _model = _configuration.Get(_now());
    // Set before anything can be refused, so error replies carry the current tag too.
    Reply reply{.Model = _model ? _model->Tag : ""};
    try {
        if (request.Method == "GET" && request.Path == "settings/design") {
            Require(_model != nullptr, {404, ErrorCode::Unknown, "this server has no configuration"});
            // A client that already has this tag gets 304 and no text; with another tag or none it
            // gets 200 and the whole text.
            const bool isKnown = request.KnownTag == _model->Tag;
            reply.Status = isKnown ? 304 : 200;
            reply.Tag = _model->Tag;
            if (!isKnown) reply.Body = _model->Text;
        } else if (const Json answer = Serve(request); !answer.IsNull()) {
            reply.Body = answer.Write();
        }
    } catch (const Refusal& refusal) {
        // For example, an unknown token at "auth/internal" becomes status 401 with ErrorCode 2,
        // while a bad session becomes 401 with ErrorCode 0.
        const Json error = Json::Object{{"ErrorCode", int(refusal.Code)}, {"Message", refusal.Message}};
        reply.Status = refusal.Status;
        reply.Body = error.Write();
    }
    return reply;
}

Json GameApi::Serve(const Request& request) {
    static constexpr Endpoint Endpoints[] = {
        {"POST", "auth/guest", false, &GameApi::LogInAsGuest},
        {"POST", "auth/internal", false, &GameApi::LogInWithToken},
        {"POST", "auth/register/facebook", true, &GameApi::RegisterFacebook},
        {"GET", "diag/coffee", true, &GameApi::CheckSession},
        {"GET", "profile/client", true, &GameApi::GetProgress},
        {"POST", "profile/client", true, &GameApi::SaveProgress},
        {"POST", "inbox/get", true, &GameApi::GetInbox},
        {"POST", "inbox/delete", true, &GameApi::DeleteFromInbox},
        {"POST", "topscore/finishlevel", true, &GameApi::ReportScore},
        {"POST", "topscore/leaderboard", true, &GameApi::GetLeaderboard},
        {"POST", "topscore/complete", true, &GameApi::CompleteEvent},
    };
    // Path and method must both fit, so a GET on a path that takes only POST ends in 404 as well.
    const auto endpoint = std::ranges::find_if(Endpoints, [&](const Endpoint& other) {
        return other.Path == request.Path && other.Method == request.Method;
    });
    Require(endpoint != std::end(Endpoints), {404, ErrorCode::Unknown, "no such path"});

    Player* player = nullptr;
    if (endpoint->NeedsSession) {
        constexpr std::string_view Scheme = "Bearer ";
        const std::string_view header = request.Authorization;
        // A header without the scheme gives the empty Guid, and one with unreadable text gives no
        // value, which turns into the empty Guid below. FindBySession finds nobody for it, so each
        // of these cases ends in the same 401.
        const auto token = header.starts_with(Scheme) ? Guid::Parse(header.substr(Scheme.size())) : Guid();
        player = _players.FindBySession(token.value_or(Guid()));
        Require(player, {401, ErrorCode::Unknown, "the session is not valid"});
    }
    // Leaves before the save below, so a handler for GET must not change players: the change would
    // reach the disk only with some later POST.
    if (request.Method == "GET") return (this->*endpoint->Answer)(player, {});

    Json body;
    try {
        body = Json::Parse(request.Body);
    } catch (const std::exception&) {
        // Told below, together with other kinds of wrong bodies.
    }
    // Text that didn't parse left the body null, so it is refused here along with arrays and plain
    // values.
    Require(body.IsObject(), {400, ErrorCode::Unknown, "the body is not a JSON object"});
    Json answer = (this->*endpoint->Answer)(player, body);
    // Comes before the answer is handed back, and is skipped when the handler refuses.
    _players.Save();
    return answer;
}

std::string GameApi::ModelTag() {
    const std::lock_guard lock(_mutex);
    // Asks the configuration anew, since _model belongs to the last request and may be out of date
    // by now.
    const auto model = _configuration.Get(_now());
    return model ? model->Tag : "";
}

void GameApi::PretendOtherDevice() {
    const std::lock_guard lock(_mutex);
    // Stays set until the next LogIn takes it, whichever player that is.
    _pretendsOtherDevice = true;
}

// Without a configuration this is a null value that lives forever, so callers can look things up
// in it without a check of their own. They then fall back on their defaults or find empty lists.
const Json& GameApi::Model() const {
    static const Json none;
    return _model ? _model->Model : none;
}

// --- login ---

Json GameApi::LogInAsGuest(Player*, const Json& body) {
    const std::string device = GetText(body, "DeviceId");
    Require(!device.empty(), {400, ErrorCode::Unknown, "the device has no name"});
    Player* player = _players.FindByDevice(device);
    // With CreateNew a known device gets a fresh player too. The old one is kept and can still be
    // reached by its token or its Facebook account.
    const bool isNew = !player || body["CreateNew"].AsBool();
    if (isNew) player = &AddGuest();
    _players.Bind(device, *player);
    // The game logs in as a guest when it has started over: another device's name would make it do so again.
    player->LastUsedDevice = device;
    // A player who begins with the progress of a seed doesn't count as new: there is something to fetch.
    return LogIn(*player, device, isNew && !_players.Progress(*player));
}

Json GameApi::LogInWithToken(Player*, const Json& body) {
    const std::string device = GetText(body, "DeviceId");
    Require(!device.empty(), {400, ErrorCode::Unknown, "the device has no name"});
    // A missing AuthToken arrives as the empty Guid, finds nobody and is refused like an unknown
    // one.
    Player* player = _players.FindByToken(GetGuid(body["AuthToken"]));
    Require(player, {401, ErrorCode::AccountNotFound, "no player has this token"});
    // On another device than the last the game starts over and logs in as a guest: it is to find this player.
    if (player->LastUsedDevice != device) _players.Bind(device, *player);
    // Has to come after the comparison above, because it overwrites LastUsedDevice.
    return LogIn(*player, device);
}

// The common end of both logins. It replaces the session token, so a session that the player had
// on another device gets 401 from then on.
Json GameApi::LogIn(Player& player, const std::string& device, bool isNew) {
    const std::string lastDevice =
        std::exchange(_pretendsOtherDevice, false) ? "another-device" : player.LastUsedDevice;
    // The old name was read first: if the player was on device A and now logs in with a token on
    // B, the answer names A and the next one names B.
    player.LastUsedDevice = device;
    player.SessionToken = Guid::New();
    return Json::Object{
        {"ServerTime", _now().ToString()},
        {"AuthToken", player.AuthToken.ToString()},
        {"SessionToken", player.SessionToken.ToString()},
        {"IsNew", isNew},
        {"LastUsedDeviceId", lastDevice},
        {"Profile", Json::Object{{"Id", player.Id.ToString()}}},
    };
}

Player& GameApi::AddGuest() {
    // Done for each guest, so that the dates in the seed are filled in from the moment this guest
    // is made.
    const Json seeds = Json::Parse(FillDates(engine::ReadFile(_seedsFile).value_or(""), _now()));
    const Json& seed = seeds["Players"][_seed];
    Player& player = _players.Add();
    for (Json item : seed["Inbox"].Items()) {
        // Each guest gets copies with identifiers of their own, and DeleteFromInbox goes by these.
        item["Id"] = Guid::New().ToString();
        item["CreatedOn"] = _now().ToString();
        player.Inbox.push_back(std::move(item));
    }
    // A seed without "Progress" leaves the new player with no progress file, and that makes
    // LogInAsGuest report the player as new.
    if (const Json* progress = seed.Find("Progress")) {
        _players.SetProgress(player, progress->Write());
        player.Public = seed["Public"];
        player.Public["ModifiedOn"] = _now().ToString();
    }
    return player;
}

Json GameApi::RegisterFacebook(Player* player, const Json& body) {
    const std::string id = GetText(body, "FacebookId");
    Require(!id.empty() && !GetText(body, "FacebookToken").empty(),
            {400, ErrorCode::InvalidSocialToken, "the social account is not known"});
    // Which player the client wants to keep. When it doesn't say, this is the empty Guid and
    // matches neither, so a conflict is reported first.
    const Guid kept = GetGuid(body["ResolveProfileId"]);
    Player* other = _players.FindByFacebook(id);
    if (other && other != player && kept != player->Id) {
        if (kept != other->Id) {
            // Nothing is changed yet. The client gets both sides and calls again with
            // ResolveProfileId set to one of them: its own goes on to the link below, the other
            // one's hands the device over.
            return Json::Object{{"AuthToken", player->AuthToken.ToString()},
                                {"ConflictProfile", DescribePublicly(*other)}};
        }
        // The device goes over to the other player, and finds it when it logs in as a guest.
        _players.Bind(player->LastUsedDevice, *other);
        return Json::Object{{"AuthToken", other->AuthToken.ToString()}};
    }
    // An account belongs to one player at most, as FindByFacebook returns the first match. If
    // other is this same player, the next line sets the account again.
    if (other) other->FacebookId.clear();
    player->FacebookId = id;
    return Json::Object{{"AuthToken", player->AuthToken.ToString()}};
}

// Serve has already refused a session that isn't valid, so getting here is the whole check.
Json GameApi::CheckSession(Player*, const Json&) {
    return {};
}

// --- progress ---

Json GameApi::GetProgress(Player* player, const Json&) {
    Json answer = Json::Object{{"$id", "1"}};
    // Goes out as a string, just as SaveProgress took it in, and is left out when nothing was
    // saved.
    if (const auto progress = _players.Progress(*player)) answer["Profile"] = *progress;
    return answer;
}

Json GameApi::SaveProgress(Player* player, const Json& body) {
    const std::string& progress = body["Profile"].AsString();
    Require(!progress.empty(), {400, ErrorCode::Unknown, "there is no profile"});
    // Gathered in full before anything is stored: if GetText refuses a name, both the old progress
    // and the old description remain.
    Json description = Json::Object{{"ModifiedOn", _now().ToString()}};
    for (const char* name : {"Name", "Icon", "Location"}) {
        description[name] = GetText(body, name);
    }
    for (const char* name : {"Level", "Experience", "Soft", "Hard", "ExplorationPoints"}) {
        description[name] = body[name].AsInt();
    }
    _players.SetProgress(*player, progress);
    player->Public = std::move(description);
    return {};
}

// --- inbox ---

Json GameApi::GetInbox(Player* player, const Json&) {
    Json::Array items;
    // A copy, so that the stored gifts keep their names when the answer replaces them with
    // identifiers.
    for (Json item : player->Inbox) {
        // Gifts are kept by name: the configuration may give them another identifier later.
        for (Json& gift : item["Gifts"].Items()) {
            const Json* resource =
                FindByName(Model()["GameObjectsSettings"]["Resources"], gift["Resource"].AsString());
            gift.Remove("Resource");
            // A name that the configuration doesn't know becomes the empty Guid, and the gift
            // stays in the list.
            gift["ResourceId"] = resource ? (*resource)["Id"] : Json(Guid().ToString());
        }
        items.push_back(std::move(item));
    }
    return Json::Object{{"Items", std::move(items)}};
}

Json GameApi::DeleteFromInbox(Player* player, const Json& body) {
    Json::Array deleted;
    for (const Json& item : body["Items"].Items()) {
        // Parsed and written again, so that the client's spelling of the identifier becomes the
        // one that AddGuest stored. The comparison below is by text.
        const std::string id = GetGuid(item).ToString();
        const auto hasId = [&](const Json& other) { return other["Id"].AsString() == id; };
        // Only what was really removed is reported: the same identifier sent again is not in the
        // second answer.
        if (std::erase_if(player->Inbox, hasId) > 0) deleted.push_back(id);
    }
    return Json::Object{{"Items", std::move(deleted)}};
}

// --- leaderboard ---

// An event that the player takes part in counts even when it is no longer in the schedule.
Guid GameApi::FindEvent(const Player& player, const Json& body) const {
    const Guid event = GetGuid(body["EventId"]);
    const Json::Array& schedule = Model()["TopScoreSettings"]["Schedule"].Items();
    const bool isKnown =
        player.Scores.contains(event) || std::ranges::any_of(schedule, [&](const Json& occurrence) {
            // An Id that can't be parsed gives no value here, which equals no event.
            return Guid::Parse(occurrence["Id"].AsString()) == event;
        });
    Require(isKnown, {404, ErrorCode::TopScoreEventNotFound, "there is no such event"});
    return event;
}

// The players of an event, best first. All but one are made up.
struct GameApi::Board {
    Json::Array Members;
    // Counts from 1 for the best, so the last place equals the number of members.
    int64_t Place;
};

GameApi::Board GameApi::MakeBoard(Player& player, const Guid& event) {
    const Json& settings = Model()["TopScoreSettings"];
    const Json::Array& names = Model()["ServerSettings"]["BotNames"].Items();
    // GroupSize includes the player: 12 gives 11 bots. The limits leave between 1 and 99 of them.
    const int64_t bots = std::clamp<int64_t>(settings["GroupSize"].AsInt(12), 2, 100) - 1;
    const int64_t least = settings["MinBotScore"].AsInt(10);
    // Never below the least score, so the spread between them can't be negative.
    const int64_t most = std::max(settings["MaxBotScore"].AsInt(1000), least);
    Json::Array members;
    for (int64_t i = 0; i < bots; ++i) {
        // Made from the event and the number of the bot, so each call shows the same bots under
        // the same identifiers. The 16 bytes of the digest fill the Guid.
        const std::string digest = engine::Md5(event.ToString() + std::to_string(i));
        Guid id;
        std::ranges::copy(digest, id.Bytes.begin());
        // The scores rise evenly from the least and stay below the most: with 11 bots between 10
        // and 1000 they are 10, 100, 190 and so on up to 910.
        members.push_back(Json::Object{{"PlayerId", id.ToString()},
                                       {"LastUpdate", _now().StartOfDay().ToString()},
                                       {"Name", names.empty() ? "Player" + std::to_string(100 + i * 37)
                                                              : names[size_t(i) % names.size()].AsString()},
                                       {"Icon", "Resource_Avatar_" + std::to_string(1 + i % 5)},
                                       {"Score", least + (most - least) * i / bots}});
    }
    // Indexing Scores adds an entry of 0 when there is none, so merely making the board lets the
    // player take part in the event.
    members.push_back(Json::Object{{"PlayerId", player.Id.ToString()},
                                   {"LastUpdate", _now().ToString()},
                                   {"Name", player.Public["Name"]},
                                   {"Icon", player.Public["Icon"]},
                                   {"Score", player.Scores[event]}});
    // Equal scores keep their order, and the player was added last, so a tie puts the player
    // behind the bot. With the scores above, 100 points come after ten bots: place 11.
    std::ranges::stable_sort(members, std::ranges::greater(),
                             [](const Json& member) { return member["Score"].AsInt(); });
    const auto own = std::ranges::find(members, Json(player.Id.ToString()),
                                       [](const Json& member) { return member["PlayerId"]; });
    // Worked out before the members are moved away below, while the iterator still belongs to this
    // array.
    const int64_t place = own - members.begin() + 1;
    return {std::move(members), place};
}

Json GameApi::ReportScore(Player* player, const Json& body) {
    const Guid event = FindEvent(*player, body);
    // The latest report replaces the earlier one, even a higher one, and a negative score becomes
    // 0. The event was checked first, because a stored score makes it count as known from then on.
    player->Scores[event] = std::max<int64_t>(body["Score"].AsInt(), 0);
    const Board board = MakeBoard(*player, event);
    return Json::Object{
        {"GroupId", 1}, {"UserPower", player->Public["Level"].AsDouble()}, {"Place", board.Place}};
}

Json GameApi::GetLeaderboard(Player* player, const Json& body) {
    return Json::Object{{"Members", MakeBoard(*player, FindEvent(*player, body)).Members}};
}

Json GameApi::CompleteEvent(Player* player, const Json& body) {
    const Guid event = FindEvent(*player, body);
    Require(player->Scores.contains(event),
            {404, ErrorCode::TopScoreNoPlayerEvent, "the player takes no part in this event"});
    // Needs the score, so it comes before the erase; the other way round it would put an entry of
    // 0 back. The check above must in turn come before it, since it adds a missing entry.
    const Board board = MakeBoard(*player, event);
    player->Scores.erase(event);
    const Json::Array& leagues = Model()["TopScoreSettings"]["Leagues"].Items();
    const auto getOrder = [](const Json& league) { return league["Order"].AsInt(); };
    // A league that the configuration no longer has leads down to the next.
    while (player->League > 0 && !leagues.empty() && !std::ranges::count(leagues, player->League, getOrder))
        --player->League;
    const auto league = std::ranges::find(leagues, player->League, getOrder);
    if (league != leagues.end()) {
        const bool isFirst = player->League == 0;
        const bool isLast = !engine::Contains(leagues, player->League + 1, getOrder);
        const int64_t last = int64_t(board.Members.size());
        // Of 12 members with 3 places each way, places 1 to 3 go up and 10 to 12 go down, as 12 -
        // 3 is 9. Where the two ranges overlap, going up wins. The lowest league has no way down
        // and the highest none up.
        if (!isLast && board.Place <= (*league)["PromotePlaces"].AsInt()) {
            ++player->League;
        } else if (!isFirst && board.Place > last - (*league)["DemotePlaces"].AsInt()) {
            --player->League;
        }
    }
    return Json::Object{{"NextLeague", player->League}, {"Place", board.Place}};
}

}  // namespace server
