#pragma once

#include <memory>
#include <mutex>
#include <string>
#include <string_view>

#include "engine/base/Json.h"
#include "engine/base/Time.h"

namespace server {

// Dates that content files leave to the server: "today" is the start of the current day in UTC, and
// "today+1.12:00:00" or "today-06:00:00" lie that far from it. With a name behind it, "today/regatta", it is
// an identifier that belongs to that day.
std::string FillDates(std::string text, engine::DateTime now);

inline constexpr std::string_view UsualUrl = "http://127.0.0.1:8343/";

// The game's configuration as it is handed to the clients: a file, read anew whenever it changes.
class Configuration {
public:
    struct Document {
        std::string Text;
        std::string Tag;  // names this very text; with its quotes, as it stands in headers
        engine::Json Model;
    };

    explicit Configuration(std::string path) : _path(std::move(path)) {}
    // Tells where this server's pages are. The file has links to them at the UsualUrl; clients get them with
    // this address.
    void SetUrl(std::string url) { _url = std::move(url); }

    // Null when there is no such file.
    std::shared_ptr<const Document> Get(engine::DateTime now);
    // Gives the configuration a new tag, so that clients take it for a new one.
    void Change();

private:
    std::string _path;
    std::string _url = std::string(UsualUrl);
    std::mutex _mutex;
    int _revision = 0;
    std::string _state;  // what the document was made from
    std::shared_ptr<const Document> _document;
};

}  // namespace server
