#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "sdk/support/lib/JsonFields.h"

// What the support server tells. The members are named as it names them.
namespace KelvorinSDK {

// --- common questions ---

enum class ArticleType { Text = 0, Title = 1, Image = 2, List = 3 };
enum class ListType { Dash = 0, Number = 1 };

// A part of an answer.
struct Article {
    ArticleType type = ArticleType::Text;
    std::string text;
    std::vector<std::string> list;    // of a list
    std::vector<std::string> images;  // addresses, of pictures
    ListType listType = ListType::Dash;
};

struct Question {
    std::string id, title, text, keywords;
    std::vector<Article> article;

    // --- the client's own ---
    std::optional<bool> IsHelpful;  // what the player said, while the program runs
    std::string TopicTitle;
};

struct Topic {
    std::string title;
    std::vector<Question> questions;
};

struct FaqAddress {
    std::string url;
    std::optional<int> modified;  // another one for each version of the questions
};

// What the server has for this player.
struct Faq {
    FaqAddress faq;
    bool cache = false;  // whether the questions may be kept on the device
    int messagesUnread = 0;
    int tickets = 0;
};

// --- tickets ---

enum class TicketStatus {
    New = 1,
    Open = 2,
    Pending = 3,
    OnHold = 4,
    Reassignment = 5,
    Solved = 6,
    Rejected = 7,
    Closed = 8
};
enum class TicketType {
    Unknown = 0,
    Purchases = 1,
    TechnicalIssues = 2,
    Gameplay = 3,
    Update = 4,
    Other = 5
};

struct Ticket {
    std::string id;
    int issue = 0;                      // its number, as the player sees it
    uint64_t created = 0, updated = 0;  // milliseconds since 1970
    std::string subject, lastmessage;
    unsigned messages = 0;
    int unread = 0;
    TicketStatus status = TicketStatus::New;
    TicketType type = TicketType::Unknown;
    std::optional<int> rating;
};

enum class MessageRole { User = 1, Suppport = 2, Bot = 3, System = 4 };
enum class MessageType {
    Message = 1,
    InstantReplay = 2,
    Rating = 3,
    Merge = 4,
    Assign = 5,
    Reassign = 6,
    Rules = 7,
    ReOpen = 8,
    GameServerUpdate = 9,
    Status = 10
};

// A picture that belongs to a message.
struct ImageLinksData {
    std::string path, file, thumb, type;

    std::string Address() const { return "https://" + path + file; }
};

struct Message {
    std::string id, name;
    uint64_t time = 0;  // milliseconds since 1970
    std::string text;
    MessageRole role = MessageRole::User;
    MessageType type = MessageType::Message;
    std::string agentPhoto;
    std::vector<ImageLinksData> attachment;

    // The text of some messages is a record itself. Nothing when it can't be read.
    template <class T>
    std::optional<T> GetServiceData() const {
        T data;
        return ReadServiceData([&](const engine::Json& json) { Read(json, data); }) ? std::optional(data)
                                                                                    : std::nullopt;
    }

private:
    bool ReadServiceData(const std::function<void(const engine::Json&)>& read) const;
};

struct Rating {
    int rating = 0;  // stars
};
// What a message says about a merge: this ticket is now a part of ticket `to`, or ticket `from` a part of
// this one. In a message about the status they are the old and the new one.
struct ServiceMessage {
    int from = 0, to = 0;
};

// Where an uploaded picture can be found.
struct ImageUrl {
    std::string url;
};

void Read(const engine::Json& json, Article& article);
void Read(const engine::Json& json, Question& question);
void Read(const engine::Json& json, Topic& topic);
void Read(const engine::Json& json, FaqAddress& address);
void Read(const engine::Json& json, Faq& faq);
void Read(const engine::Json& json, Ticket& ticket);
void Read(const engine::Json& json, ImageLinksData& links);
void Read(const engine::Json& json, Message& message);
void Read(const engine::Json& json, Rating& rating);
void Read(const engine::Json& json, ServiceMessage& message);
void Read(const engine::Json& json, ImageUrl& url);

}  // namespace KelvorinSDK
