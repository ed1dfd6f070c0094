#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/Json.h"
#include "engine/base/Time.h"
#include "server/Faults.h"

namespace server {

struct ServerOptions {
    std::string DataFolder;         // accounts and the certificate
    std::string ConfigurationFile;  // the design model that clients get
    std::string ContentFolder;      // what can be downloaded
    std::string PicturesFolder;     // what the support shows in its answers
    std::string EmojiFolder;
    std::string Seed = "new";    // how new guests start: "new" or "advanced"
    int Port = 0;                // 0: any that is free
    int64_t BytesPerSecond = 0;  // of each download; 0: as fast as it goes
    bool Log = false;            // writes a line for each answer
    // The server's clock; called on its threads.
    std::function<engine::DateTime()> Now;
};

// The game's server and content host for development: answers on this machine only, over HTTPS, from when
// it is made until it is destroyed. Tests run it in their own process.
//
//   /api/...       what the game's server answers (GameApi)
//   /publisher/... what the publisher's services answer (PublisherApi)
//   /api/v2/...    what the support server answers (SupportApi)
//   /attach/..., /support/..., /emoji/...      its pictures and questions
//   /backoffice/configs   what the back office sets for the game
//   /content/...   the files of the content folder; a download can go on where it stopped
//   /control       takes faults and changes while the server runs (see docs/server.md)
//   /2/files/upload                stores a log in the folder "logs" of the data folder
//   /privacy.html, /terms.html     what the player agrees to
//   /faq.html                      answers to common questions
//   /news.html, /community.html    what letters and invitations lead to
//   /store.html                    where players rate the game and update it
//   /              an empty page: the server is there
//
// The pages come by plain HTTP as well, since players open them in browsers, which don't know the
// certificate.
class DevServer {
public:
    // Throws std::runtime_error when the port is taken or a file is missing.
    explicit DevServer(ServerOptions options);
    ~DevServer();

    std::string Url() const;       // "https://127.0.0.1:8443/"
    std::string PagesUrl() const;  // "http://127.0.0.1:8343/"
    int Port() const;
    const std::string& CertificateFile() const;

    Faults& GetFaults();
    // Makes clients fetch the configuration again.
    void ChangeConfiguration();
    // Tells the next login that the player was last seen on another device.
    void PretendOtherDevice();
    void SetSpeed(int64_t bytesPerSecond);
    // Lets a support agent answer a ticket, by an order as in docs/server.md.
    bool AnswerTicket(const engine::Json& order);

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace server
