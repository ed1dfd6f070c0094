#pragma once

#include "engine/base/Ref.h"
#include "profile/accounts/SocialLogin.h"

namespace game {

// Takes the login service's place on machines that have none. What it does stands in the settings:
//
//     "socialLogin": {"standIn": {"delay": 0.5, "userId": "1001", "token": "...",
//                                 "answers": {"/me/friends": {"data": [{"id": "1002"}]},
//                                             "/1002/picture?...": "a/file.png"},
//                                 "outcomes": ["cancel", "no answer"]}}     of the first logins; then they
//                                 succeed
//
// A login runs out when the game starts over.
class SocialLoginStandIn : public SocialLogin, public Tracked {
public:
    void Initialize(std::function<void(bool)> done) override;
    void LogIn(std::function<void(const Result&)> done) override;
    void LogOut() override { _isLoggedIn = false; }
    bool IsLoggedIn() const override { return _isLoggedIn; }
    void Ask(const std::string& path, std::function<void(const Reply&)> done) override;

private:
    size_t _logins = 0;
    bool _isLoggedIn = false;
};

}  // namespace game
