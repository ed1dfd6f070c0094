/*
 * Plays the login service from a script in the settings. Logins and questions settle their outcome
 * at once but hand it over through a tween, after the script's delay; Initialize reports success
 * through the frame's queue instead.
 */
#include "profile/accounts/SocialLoginStandIn.h"

#include "core/Settings.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/scene/Frame.h"
#include "engine/tween/Tweens.h"

namespace game {

std::unique_ptr<SocialLogin> SocialLogin::Create() {
    return std::make_unique<SocialLoginStandIn>();
}

void SocialLoginStandIn::Initialize(std::function<void(bool)> done) {
    Engine::Frame().Post([done = std::move(done)] { done(true); });
}

void SocialLoginStandIn::LogIn(std::function<void(const Result&)> done) {
    const Json& script = Settings::Get("socialLogin/standIn");
    const auto& outcomes = script["outcomes"].Items();
    Result result;
    if (const size_t login = _logins++; login < outcomes.size()) {
        result.IsCanceled = outcomes[login].AsString() == "cancel";
        if (!result.IsCanceled) result.Error = outcomes[login].AsString();
    } else {
        result.UserId = script["userId"].AsString();
        result.Token = script["token"].AsString();
        // Set at once, so IsLoggedIn is already true while the answer still waits for its delay.
        _isLoggedIn = true;
    }
    Engine::Tweens()
        .Delay(this, float(script["delay"].AsDouble()), [done = std::move(done), result] { done(result); })
        .Unscaled();
}

void SocialLoginStandIn::Ask(const std::string& path, std::function<void(const Reply&)> done) {
    const Json& script = Settings::Get("socialLogin/standIn");
    // The whole path is the key, query included: FacebookManager's question for a friend's picture
    // needs an entry "/1002/picture?type=square&height=128&width=128".
    const Json* answer = script["answers"].Find(path);
    const auto picture = answer ? ReadFile(answer->AsString()) : std::nullopt;
    Reply reply;
    // An entry that names a readable file becomes a picture; one that doesn't is written out as
    // JSON text.
    if (picture) {
        reply.Picture = Texture::Read(*picture, path);
    } else if (answer) {
        reply.Text = answer->Write();
    } else {
        reply.Error = "nothing is known about " + path;
    }
    Engine::Tweens()
        .Delay(this, float(script["delay"].AsDouble()), [done = std::move(done), reply] { done(reply); })
        .Unscaled();
}

}  // namespace game
