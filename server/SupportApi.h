#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <string_view>

#include "engine/base/Json.h"
#include "engine/base/Time.h"

namespace server {

struct SupportFolders {
    std::string Data;      // tickets and what players have attached to them
    std::string Faq;       // common questions, a file for each language
    std::string Pictures;  // for the answers, and of the agents
    std::string Emoji;     // a picture of each
};

// What the support server answers: common questions, and tickets with their messages. Agents act by orders
// (see docs/server.md). Knows nothing of connections; may be called on any thread.
class SupportApi {
public:
    struct Request {
        std::string Path;  // "ticket.create"
        std::string Body;
        std::string Player;
        std::string Url;  // where this server can be reached: "https://127.0.0.1:8443/"
    };
    struct Reply {
        int Status = 200;
        std::string Body;
    };

    SupportApi(SupportFolders folders, std::function<engine::DateTime()> now);

    Reply Answer(const Request& request);
    // Keeps a picture and tells its address.
    Reply Attach(std::string bytes, const std::string& url);
    // "faq/en.json", "pictures/...", "emoji/...", "attached/...": their bytes, or the status 404.
    Reply Serve(std::string_view path, const std::string& url, const std::string& pages) const;

    // Lets an agent answer. False when there is no such ticket.
    bool Act(const engine::Json& order);

private:
    using Json = engine::Json;
    struct Endpoint;

    Json LookUp(const Request& request, const Json& body);
    Json CountOpinion(const Request& request, const Json& body);
    Json ListTickets(const Request& request, const Json& body);
    Json ListMessages(const Request& request, const Json& body);
    Json CreateTicket(const Request& request, const Json& body);
    Json PostMessage(const Request& request, const Json& body);
    Json RateTicket(const Request& request, const Json& body);
    Json ReadTicket(const Request& request, const Json& body);

    Json& FindTicket(const Request& request, const Json& body);
    Json& AddMessage(Json& ticket, Json message);
    Json Describe(const Json& ticket) const;
    int64_t Milliseconds() const;
    void Save() const;

    SupportFolders _folders;
    std::function<engine::DateTime()> _now;
    int64_t _version;  // of the questions: their pictures' addresses are good until the server ends

    mutable std::mutex _mutex;
    Json _tickets;   // each as the client gets it, with its player and messages
    Json _opinions;  // by question
};

}  // namespace server
