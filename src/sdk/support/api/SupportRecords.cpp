/*
 * Fills the records from the server's JSON. Each Read names the keys of one record; JsonFields
 * looks them up and calls the Read that fits the member, so a Faq leads on to its FaqAddress.
 * Errors pass through to whoever started the reading.
 */
#include "sdk/support/api/SupportRecords.h"

#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/KelvorinDebug.h"

namespace KelvorinSDK {

// Parsing and reading share the try, so text that is no JSON and a field of the wrong type both
// end in a log line and false. GetServiceData then drops the record, even if some of its fields
// were filled by then.
bool Message::ReadServiceData(const std::function<void(const engine::Json&)>& read) const {
    try {
        read(engine::Json::Parse(text));
        return true;
    } catch (const std::exception& error) {
        KelvorinDebug::LogError(SupportConstants::LOG_TYPE,
                                "PARSE ERROR\ntext:" + text + "\nexception:" + error.what());
        return false;
    }
}

// `type` and `listType` come as numbers, 3 giving a List; one without an enumerator is stored as
// it is.
void Read(const engine::Json& json, Article& article) {
    JsonFields{json}("type", article.type)("text", article.text)("list", article.list)(
        "images", article.images)("listType", article.listType);
}

void Read(const engine::Json& json, Question& question) {
    JsonFields{json}("id", question.id)("title", question.title)("text", question.text)(
        "keywords", question.keywords)("article", question.article);
}

void Read(const engine::Json& json, Topic& topic) {
    JsonFields{json}("title", topic.title)("questions", topic.questions);
}

void Read(const engine::Json& json, FaqAddress& address) {
    JsonFields{json}("url", address.url)("modified", address.modified);
}

void Read(const engine::Json& json, Faq& faq) {
    JsonFields{json}("faq", faq.faq)("cache", faq.cache)("messagesUnread", faq.messagesUnread)("tickets",
                                                                                               faq.tickets);
}

// `rating` stays unset when the server sends none, which differs from a rating of 0.
void Read(const engine::Json& json, Ticket& ticket) {
    JsonFields{json}("id", ticket.id)("issue", ticket.issue)("created", ticket.created)(
        "updated", ticket.updated)("subject", ticket.subject)("lastmessage", ticket.lastmessage)(
        "messages", ticket.messages)("unread", ticket.unread)("status", ticket.status)("type", ticket.type)(
        "rating", ticket.rating);
}

void Read(const engine::Json& json, ImageLinksData& links) {
    JsonFields{json}("path", links.path)("file", links.file)("thumb", links.thumb)("type", links.type);
}

void Read(const engine::Json& json, Message& message) {
    JsonFields{json}("id", message.id)("name", message.name)("time", message.time)("text", message.text)(
        "role", message.role)("type", message.type)("agentPhoto", message.agentPhoto)("attachment",
                                                                                      message.attachment);
}

void Read(const engine::Json& json, Rating& rating) {
    JsonFields{json}("rating", rating.rating);
}

// {"to": 12} leaves `from` at 0, so the two directions of a merge can be told apart.
void Read(const engine::Json& json, ServiceMessage& message) {
    JsonFields{json}("from", message.from)("to", message.to);
}

void Read(const engine::Json& json, ImageUrl& url) {
    JsonFields{json}("url", url.url);
}

}  // namespace KelvorinSDK
