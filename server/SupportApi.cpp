/*
 * Answers the game's support requests from two JSON values held in memory, tickets and opinions,
 * which are written whole to support.json after each change. Answer looks up the path in a table,
 * runs the member function found there under the mutex, and turns a thrown Refusal into a JSON
 * error. Act changes tickets on behalf of agents under the same mutex, and both sides add messages
 * through AddMessage, which keeps the ticket's time, last text and unread count in step. Addresses
 * are stored with placeholders such as {url} and filled in on the way out, so saved tickets don't
 * depend on where the server runs. Attach and Serve work on files alone and take no lock.
 */
#include "server/SupportApi.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Guid.h"
#include "engine/base/Text.h"
#include "server/PathGuard.h"
#include "server/SavedJson.h"

namespace server {

using engine::DateTime;
using engine::Duration;
using engine::Guid;
using engine::Json;
using engine::ReplaceAll;

namespace {

// The numbers that the client knows.
enum Role { User = 1, Agent = 2, Bot = 3, System = 4 };
// A Plain message holds words; the other three carry a small JSON object, written as a string, in
// their text.
enum MessageType { Plain = 1, Rating = 3, Merge = 4, StatusChange = 10 };
// A status is stored as its place in this list counted from 1, so the order must not change:
// "Solved" is the sixth and is stored as 6. The constants below repeat three of these numbers.
constexpr std::string_view Statuses[] = {"New",          "Open",   "Pending",  "OnHold",
                                         "Reassignment", "Solved", "Rejected", "Closed"};
constexpr int New = 1, Open = 2, Closed = 8;

// Counted in bytes, so text outside ASCII reaches the limit with fewer letters.
constexpr size_t LongestText = 10'000;

// Thrown to end a request early, and turned into a reply by Answer. It is no std::exception, so
// handlers for that type let it pass. Message is not owned and should be a literal.
struct Refusal {
    int Status;
    int Code;
    const char* Message;
};

void Require(bool condition, const Refusal& refusal) {
    if (!condition) throw refusal;
}

}  // namespace

// Ties a path to the member function that answers it. These functions don't lock; they count on
// Answer holding the mutex, which can't be locked twice by one thread.
struct SupportApi::Endpoint {
    std::string_view Path;
    Json (SupportApi::*Answer)(const Request& request, const Json& body);
};

// _version is computed by calling _now, so _now must stay declared before it in the class: members
// are initialized in the order of their declaration.
SupportApi::SupportApi(SupportFolders folders, std::function<DateTime()> now)
    : _folders(std::move(folders)), _now(std::move(now)), _version(Milliseconds() / 1000) {
    const Json saved = ReadSaved(_folders.Data + "/support.json");
    // Without a saved file both values start out as null.
    _tickets = saved["Tickets"];
    _opinions = saved["Opinions"];
    _tickets.Items();
    _opinions.Members();
}

// Reads both values, so once requests are running the caller must hold the mutex.
void SupportApi::Save() const {
    engine::WriteFile(_folders.Data + "/support.json",
                      Json(Json::Object{{"Tickets", _tickets}, {"Opinions", _opinions}}).Write(true),
                      engine::Durable::Yes);
}

// Whole milliseconds since 1970, with the rest cut off: one and a half seconds after its start
// gives 1500.
int64_t SupportApi::Milliseconds() const {
    return (_now() - DateTime::FromUnix(0)).Ticks / Duration::TicksPerMillisecond;
}

SupportApi::Reply SupportApi::Answer(const Request& request) {
    static constexpr Endpoint Endpoints[] = {
        {"support.init", &SupportApi::LookUp},        {"faq.like", &SupportApi::CountOpinion},
        {"faq.dislike", &SupportApi::CountOpinion},   {"faq.view", &SupportApi::CountOpinion},
        {"ticket.list", &SupportApi::ListTickets},    {"ticket.messages", &SupportApi::ListMessages},
        {"ticket.create", &SupportApi::CreateTicket}, {"ticket.post", &SupportApi::PostMessage},
        {"ticket.rate", &SupportApi::RateTicket},     {"ticket.read", &SupportApi::ReadTicket},
    };
    const std::lock_guard lock(_mutex);
    try {
        const auto endpoint = std::ranges::find(Endpoints, request.Path, &Endpoint::Path);
        // The path is checked before the player, so an unknown path gives 404 whoever asks.
        Require(endpoint != std::end(Endpoints), {404, 1, "no such path"});
        Require(!request.Player.empty(), {401, 2, "the player is not known"});
        Json body;
        try {
            // An empty body is allowed and leaves the value null, which suits requests without
            // fields such as ticket.list.
            if (!request.Body.empty()) body = Json::Parse(request.Body);
        } catch (const std::exception&) {
            throw Refusal{400, 3, "the body is no JSON"};
        }
        std::string answer = (this->*endpoint->Answer)(request, body).Write();
        answer = ReplaceAll(std::move(answer), "{host}", request.Url.substr(request.Url.find("//") + 2));
        return {200, ReplaceAll(std::move(answer), "{url}", request.Url)};
    } catch (const Refusal& refusal) {
        return {refusal.Status, Json(Json::Object{{"code", refusal.Code}, {"msg", refusal.Message}}).Write()};
    }
}

// --- common questions ---

Json SupportApi::LookUp(const Request& request, const Json& body) {
    int64_t unread = 0, tickets = 0;
    for (const Json& ticket : _tickets.Items()) {
        if (ticket["player"].AsString() != request.Player) continue;
        ++tickets;
        unread += ticket["unread"].AsInt();
    }
    std::string language = body["language"].AsString();
    // The language becomes part of a file path, so it has to pass IsInside before the disk is
    // asked. A language without a file of its own falls back to English.
    if (!IsInside(language) || !std::filesystem::exists(_folders.Faq + "/" + language + ".json"))
        language = "en";
    return Json::Object{
        {"faq", Json::Object{{"url", "{url}support/faq/" + language + ".json"}, {"modified", _version}}},
        {"cache", true},
        {"messagesUnread", unread},
        {"tickets", tickets}};
}

// Serves three endpoints, and the path tells which count to raise: "faq.like" without its first
// four letters is "like", so the count for question "q7" is kept under "q7", then "like". Question
// ids may have at most 99 bytes, as they become keys in the saved file.
Json SupportApi::CountOpinion(const Request& request, const Json& body) {
    const std::string& question = body["faq_id"].AsString();
    Require(!question.empty() && question.size() < 100, {400, 4, "no such question"});
    Json& count = _opinions[question][request.Path.substr(4)];
    count = count.AsInt() + 1;
    Save();
    return Json::Object();
}

// --- tickets ---

Json& SupportApi::FindTicket(const Request& request, const Json& body) {
    // The player has to match as well, so another player's ticket gets the same 404 as one that
    // doesn't exist. The result refers to the stored ticket itself, so changes made through it are
    // what Save writes; use it only while the mutex is held.
    const auto found = std::ranges::find_if(_tickets.Items(), [&](const Json& ticket) {
        return ticket["id"] == body["ticket_id"] && ticket["player"].AsString() == request.Player;
    });
    Require(found != _tickets.Items().end(), {404, 5, "no such ticket"});
    return *found;
}

// As the client knows it.
Json SupportApi::Describe(const Json& ticket) const {
    // Works on a copy, so the stored ticket keeps its messages. The client gets their number here
    // and the messages themselves from ticket.messages.
    Json result = ticket;
    result["messages"] = int64_t(ticket["messages"].Items().size());
    result.Remove("player");
    result.Remove("metadata");
    return result;
}

Json SupportApi::ListTickets(const Request& request, const Json&) {
    Json::Array list;
    for (const Json& ticket : _tickets.Items()) {
        if (ticket["player"].AsString() == request.Player) list.push_back(Describe(ticket));
    }
    // Latest change first; the stable sort leaves tickets with equal times in the order they were
    // created.
    std::ranges::stable_sort(list, std::ranges::greater(),
                             [](const Json& ticket) { return ticket["updated"].AsInt(); });
    return list;
}

Json SupportApi::ListMessages(const Request& request, const Json& body) {
    return FindTicket(request, body)["messages"];
}

Json& SupportApi::AddMessage(Json& ticket, Json message) {
    message["id"] = Guid::New().ToString();
    message["time"] = Milliseconds();
    // Every kind of message moves the ticket up in the player's list, while the last text and the
    // unread count below follow Plain messages alone.
    ticket["updated"] = Milliseconds();
    if (message["type"].AsInt() == Plain) ticket["lastmessage"] = message["text"];
    // The player's own messages are not news to the player. An agent's answer takes the count from
    // 0 to 1, and ReadTicket sets it back.
    if (message["type"].AsInt() == Plain && message["role"].AsInt() != User)
        ticket["unread"] = ticket["unread"].AsInt() + 1;
    return ticket["messages"].Items().emplace_back(std::move(message));
}

namespace {

// What a player says, with the pictures that were uploaded before.
Json MakeMessage(const Json& body, const std::string& name) {
    const std::string& text = body["message"].AsString();
    Require(text.size() <= LongestText, {400, 6, "the message is too long"});
    Json::Array attachments;
    for (const Json& address : body["attachment"].Items()) {
        const std::string& url = address.AsString();
        const std::string file = url.substr(url.rfind('/') + 1);
        // The client puts "https://" before the path.
        attachments.push_back(
            Json::Object{{"path", "{host}support/attached/"}, {"file", file}, {"type", "image"}});
    }
    // A picture without words is enough, so this check has to come after the attachments are
    // gathered.
    Require(!text.empty() || !attachments.empty(), {400, 7, "the message is empty"});
    return Json::Object{{"name", name},
                        {"text", text},
                        {"role", User},
                        {"type", Plain},
                        {"attachment", std::move(attachments)}};
}

}  // namespace

Json SupportApi::CreateTicket(const Request& request, const Json& body) {
    const std::string& name = body["name"].AsString();
    // Made before the ticket is added, so that a refused message leaves no empty ticket behind.
    Json message = MakeMessage(body, name);
    // The first ticket gets 1001 and the third 1003. The numbers stay unique because tickets are
    // never removed here; Act finds tickets by them.
    const int64_t issue = 1001 + int64_t(_tickets.Items().size());
    Json& ticket = _tickets.Items().emplace_back(Json::Object{{"id", Guid::New().ToString()},
                                                              {"issue", issue},
                                                              {"created", Milliseconds()},
                                                              {"subject", body["subject"].AsString()},
                                                              {"unread", 0},
                                                              {"status", New},
                                                              {"type", body["type"].AsInt()},
                                                              {"player", request.Player},
                                                              {"metadata", body["metadata"]}});
    // Also gives the new ticket its "messages" and "updated" fields, which Describe and the
    // sorting read.
    AddMessage(ticket, std::move(message));
    Save();
    return Describe(ticket);
}

Json SupportApi::PostMessage(const Request& request, const Json& body) {
    Json& ticket = FindTicket(request, body);
    Require(ticket["status"].AsInt() != Closed, {409, 8, "the ticket is closed"});
    // The name comes from the first message, which CreateTicket put there, so the client needn't
    // send it again. MakeMessage runs before AddMessage, so a refusal leaves the ticket unchanged.
    AddMessage(ticket, MakeMessage(body, ticket["messages"].Items()[0]["name"].AsString()));
    // Writing again reopens a ticket in any state but Closed, such as Solved or Pending.
    ticket["status"] = Open;
    Save();
    return Json::Object();
}

Json SupportApi::RateTicket(const Request& request, const Json& body) {
    Json& ticket = FindTicket(request, body);
    const int64_t rating = body["rating"].AsInt();
    Require(rating >= 1 && rating <= 5, {400, 9, "one to five stars"});
    ticket["rating"] = rating;
    // A rating ends the conversation: from now on PostMessage refuses with 409.
    ticket["status"] = Closed;
    AddMessage(ticket, Json::Object{{"text", Json(Json::Object{{"rating", rating}}).Write()},
                                    {"role", User},
                                    {"type", Rating}});
    Save();
    return Json::Object();
}

Json SupportApi::ReadTicket(const Request& request, const Json& body) {
    FindTicket(request, body)["unread"] = 0;
    Save();
    return Json::Object();
}

// --- agents ---

bool SupportApi::Act(const Json& order) {
    const std::lock_guard lock(_mutex);
    Json::Array& tickets = _tickets.Items();
    const int64_t wanted = order["Ticket"].AsInt();
    // Without a number: the one that was written to last.
    const auto ticket =
        wanted == 0
            ? std::ranges::max_element(tickets, {}, [](const Json& t) { return t["updated"].AsInt(); })
            : std::ranges::find(tickets, wanted, [](const Json& t) { return t["issue"].AsInt(); });
    // Covers both searches: no ticket has the wanted number, or there are no tickets to take the
    // latest from.
    if (ticket == tickets.end()) return false;

    const std::string agent = order.Find("Agent") ? order["Agent"].AsString() : "Marlen";
    // The common part of up to two messages, the answer and the merge notice. AddMessage takes its
    // message by value, so the id and time it sets don't come back into this one.
    Json message = Json::Object{{"name", agent}, {"role", Agent}};
    // The agent's name becomes part of the picture's address, so a name that fails this check goes
    // without a photo.
    if (IsInside(agent)) {
        message["agentPhoto"] = "{url}support/pictures/UIIcon/QV_UI_Icon_Character_" + agent + ".png";
    }
    if (order.Find("Text") || order.Find("Picture")) {
        message["type"] = Plain;
        message["text"] = order["Text"].AsString();
        if (order.Find("Picture")) {
            message["attachment"].Items().push_back(Json::Object{{"path", "{host}support/pictures/"},
                                                                 {"file", order["Picture"].AsString()},
                                                                 {"type", "image"}});
        }
        AddMessage(*ticket, message);
    }
    if (order.Find("MergedWith")) {
        message["type"] = Merge;
        message["text"] =
            Json(Json::Object{{"from", (*ticket)["issue"]}, {"to", order["MergedWith"]}}).Write();
        // The answer above may have left a picture in the shared message.
        message.Remove("attachment");
        AddMessage(*ticket, message);
    }
    // An order whose status is not in the list leaves the ticket's status as it is.
    const auto status = std::ranges::find(Statuses, order["Status"].AsString());
    if (status != std::end(Statuses)) {
        const int64_t number = status - std::begin(Statuses) + 1;
        // Has to be built before the status is overwritten, since "from" is read from the ticket.
        // Solving an open ticket gives from 2 to 6.
        const Json change = Json::Object{{"from", (*ticket)["status"]}, {"to", number}};
        AddMessage(*ticket, Json::Object{{"role", System}, {"type", StatusChange}, {"text", change.Write()}});
        (*ticket)["status"] = number;
    }
    Save();
    return true;
}

// --- files ---

SupportApi::Reply SupportApi::Attach(std::string bytes, const std::string& url) {
    // Judges by the first bytes, which mark a JPEG or a PNG, and not by anything the sender says
    // about the file.
    const bool isPicture = bytes.starts_with("\xff\xd8") || bytes.starts_with("\x89PNG");
    if (!isPicture) return {415, R"({"code":10,"msg":"this is no picture"})"};
    // A new Guid for each upload keeps two of them from writing to the same file.
    const std::string file = Guid::New().ToString() + ".jpg";
    engine::WriteFile(_folders.Data + "/attached/" + file, bytes);
    return {200, Json(Json::Object{{"url", url + "support/attached/" + file}}).Write()};
}

SupportApi::Reply SupportApi::Serve(std::string_view path, const std::string& url,
                                    const std::string& pages) const {
    const std::string_view kind = path.substr(0, path.find('/'));
    // "faq/en.json" splits into "faq" and "en.json". Without a slash the kind is the whole path,
    // and std::min keeps the start at its end, where substr gives an empty view instead of
    // throwing.
    const std::string_view file = path.substr(std::min(kind.size() + 1, path.size()));
    const std::string folder = kind == "faq"        ? _folders.Faq
                               : kind == "pictures" ? _folders.Pictures
                               : kind == "emoji"    ? _folders.Emoji
                               : kind == "attached" ? _folders.Data + "/attached"
                                                    : "";
    // An unknown kind has an empty folder and is answered like a missing file.
    auto bytes =
        folder.empty() || !IsInside(file) ? std::nullopt : engine::ReadFile(folder + "/" + std::string(file));
    if (!bytes) return {404, ""};
    // Placeholders are filled in for questions alone; pictures must go out byte for byte.
    if (kind == "faq") *bytes = ReplaceAll(ReplaceAll(std::move(*bytes), "{url}", url), "{pages}", pages);
    return {200, std::move(*bytes)};
}

}  // namespace server
