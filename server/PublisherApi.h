#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Time.h"

namespace server {

// Answers in the place of the publisher's services, which the game's SDK talks to:
//
//   registration/v3           gives a device its id
//   time/                     the time in UTC, in milliseconds since 1970
//   currency/pellix/v1/EUR    units of a currency for a dollar
//   legal/privacy.txt, legal/terms.txt
class PublisherApi {
public:
    struct Request {
        std::string_view Path;
        std::string Body;
        std::string Authorization;
        std::string Key;  // of the game
    };
    struct Reply {
        int Status = 200;
        std::string Body;
    };

    PublisherApi(std::string pagesFolder, std::function<engine::DateTime()> now)
        : _pagesFolder(std::move(pagesFolder)), _now(std::move(now)) {}

    Reply Answer(const Request& request) const;

private:
    Reply Register(const std::string& body) const;

    std::string _pagesFolder;
    std::function<engine::DateTime()> _now;
};

}  // namespace server
