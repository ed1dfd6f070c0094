#pragma once

#include <string>
#include <vector>

#include "sdk/support/api/SupportBridge.h"
#include "sdk/support/api/SupportRecords.h"
#include "sdk/support/lib/Requester.h"

namespace KelvorinSDK {

// What a player writes into the form for a new ticket, with the addresses of the uploaded pictures.
struct NewTicket {
    std::string name;
    TicketType type = TicketType::Unknown;
    std::string message;
    std::string faqId;  // the question that did not help, if any
    std::string email;
    std::string subject;
    std::optional<std::vector<std::string>> images;
};

// The support server: makes a request for each thing that it can do. Nothing is sent before Send.
class SupportServer {
public:
    using Anything = engine::Json;  // an answer that nobody reads

    // The token takes the place of the bridge's.
    SupportServer(SupportHosts hosts, SupportBridge bridge, std::string token);

    ServerRequest<Faq> Init() const;
    ServerRequest<std::vector<Topic>> LoadFaq(const std::string& url) const;
    ServerRequest<Anything> LikeQuestion(const std::string& faqId) const;
    ServerRequest<Anything> DislikeQuestion(const std::string& faqId) const;
    ServerRequest<Anything> ViewQuestion(const std::string& faqId) const;

    ServerRequest<std::vector<Ticket>> GetTickets() const;
    ServerRequest<std::vector<Message>> GetMessages(const std::string& ticketId) const;
    ServerRequest<Ticket> CreateTicket(const NewTicket& ticket) const;
    ServerRequest<Anything> SendMessage(const std::string& ticketId, const std::string& message,
                                        MessageType type, const std::vector<std::string>& images = {}) const;
    ServerRequest<Anything> RateTicket(const std::string& ticketId, uint8_t rating) const;
    ServerRequest<Anything> ReadTicket(const std::string& ticketId) const;

    ServerRequest<Picture> LoadImage(const std::string& url) const;
    ServerRequest<ImageUrl> UploadImage(const std::string& fileName, std::string bytes) const;
    // The address of an emoji's picture, by the emoji's name.
    std::string EmojiUrl(std::string_view name) const;

private:
    template <class T>
    ServerRequest<T> Get(std::string url) const;
    template <class T>
    ServerRequest<T> Post(std::string_view path, engine::Json::Object data) const;
    WebRequest Make(WebRequest::Kind kind, std::string url) const;
    std::string Url(std::string_view path) const;
    engine::Json DescribeDevice() const;

    SupportHosts _hosts;
    SupportBridge _bridge;
    std::string _token;
};

}  // namespace KelvorinSDK
