#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/Game.h"
#include "engine/render/Sprite.h"

namespace game {

// The social network where the player logs in with an account of their own. The token that it gives proves to
// the game's server who they are. Answers come in a later frame.
class SocialLogin {
public:
    virtual ~SocialLogin() = default;
    // The one for this build.
    static std::unique_ptr<SocialLogin> Create();

    // Starts the service and answers whether it can be used. With the player's consent, it also learns that
    // the game runs.
    virtual void Initialize(std::function<void(bool)> done) = 0;

    struct Result {
        std::string UserId;
        std::string Token;  // proves it to the game's server; never logged
        std::string Error;
        bool IsCanceled = false;  // by the player

        bool IsSuccess() const { return !IsCanceled && Error.empty() && !UserId.empty() && !Token.empty(); }
    };
    // Asks for the permissions "public_profile" and "email".
    virtual void LogIn(std::function<void(const Result&)> done) = 0;
    virtual void LogOut() = 0;
    virtual bool IsLoggedIn() const = 0;  // false when the login has run out

    // What the service tells about the player who is logged in, by the address of the question:
    // "/me/friends".
    struct Reply {
        std::string Text;                        // JSON
        std::shared_ptr<const Texture> Picture;  // in place of a text, if one was asked for
        std::string Error;
        bool IsCanceled = false;
    };
    virtual void Ask(const std::string& path, std::function<void(const Reply&)> done) = 0;
};

}  // namespace game
