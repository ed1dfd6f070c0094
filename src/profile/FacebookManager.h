#pragma once

#include <string>

#include "core/data/BaseDataManager.h"
#include "core/records/Record.h"

namespace game {

// The player's login there. The token is a credential and never logged.
struct FacebookLoginData {
    std::string token;
    std::string id;

    static constexpr auto members() { return fields<&FacebookLoginData::token, &FacebookLoginData::id>; }
};

// The link to the player's social account.
class FacebookManager : public BaseDataManager<FacebookLoginData> {
public:
    const FacebookLoginData& Data() const { return _data; }
    bool IsLoggedIn() const { return !_data.token.empty() && !_data.id.empty(); }
    void ChangeData(std::string id, std::string token) {
        _data = {.token = std::move(token), .id = std::move(id)};
        DataUpdated(true);
    }

private:
    std::string FILE_NAME() const override { return "Facebook"; }
    std::string FOLDER_NAME() const override { return "Facebook"; }
};

}  // namespace game
