#pragma once

#include <string>
#include <string_view>

#include "net/NetCommands.h"
#include "net/NetHeaders.h"

namespace game {

enum class NeedsSession {
    No,
    Yes,         // waits for one
    FailWithout  // fails at once when there is none
};

// One kind of request that the game's server understands, and how it is sent.
struct NetEndpoint {
    std::string_view Path;
    const NetCommand& Command;
    NeedsSession Session = NeedsSession::Yes;
    NetHeaders::Set Headers = &NetHeaders::Authorization;
    bool IsRepeat = false;        // is also sent while another one is on its way
    bool HasCredentials = false;  // what is said there is never logged
    int64_t LargestAnswer = 4 << 20;
};

namespace NetUrl {

inline constexpr NetEndpoint GUEST_AUTH{.Path = "auth/guest",
                                        .Command = AuthCommand,
                                        .Session = NeedsSession::No,
                                        .Headers = &NetHeaders::Default,
                                        .HasCredentials = true};
inline constexpr NetEndpoint INTERNAL_AUTH{.Path = "auth/internal",
                                           .Command = AuthCommand,
                                           .Session = NeedsSession::No,
                                           .Headers = &NetHeaders::Default,
                                           .HasCredentials = true};
inline constexpr NetEndpoint FACEBOOK_REGISTRATION{
    .Path = "auth/register/facebook", .Command = FacebookRegistrationCommand, .HasCredentials = true};
// The number of the player's test group is appended to the path.
inline constexpr NetEndpoint DESIGN_MODEL{.Path = "settings/design?id=",
                                          .Command = GetDesignModelCommand,
                                          .Session = NeedsSession::No,
                                          .Headers = &NetHeaders::DesignModel,
                                          .LargestAnswer = 64 << 20};
inline constexpr NetEndpoint SESSION_CHECK{"diag/coffee", SessionCommand};
inline constexpr NetEndpoint GET_FULL_PROFILE{
    .Path = "profile/client", .Command = GetFullProfileCommand, .IsRepeat = true, .LargestAnswer = 64 << 20};
// IsRepeat, since a download has the same URL. ProfileNetRequests itself sends one upload at a time.
inline constexpr NetEndpoint SEND_FULL_PROFILE{.Path = "profile/client",
                                               .Command = SendFullProfileCommand,
                                               .Session = NeedsSession::FailWithout,
                                               .IsRepeat = true};
inline constexpr NetEndpoint PUBLIC_PROFILE{
    .Path = "profile/public", .Command = PublicProfileCommand, .IsRepeat = true};
inline constexpr NetEndpoint GET_PROFILE_BY_FACEBOOK_IDS{"profile/public/social",
                                                         GetProfilesByFacebookIdsCommand};
inline constexpr NetEndpoint GET_PROFILE_BY_GOOGLE_IDS{"profile/public/social",
                                                       GetProfilesByGoogleIdsCommand};
inline constexpr NetEndpoint INBOX{"inbox/get", GetInboxCommand};
inline constexpr NetEndpoint INBOX_DELETE{
    .Path = "inbox/delete", .Command = DeleteInboxCommand, .IsRepeat = true};
inline constexpr NetEndpoint TOP_SCORE_GET_FINISH{"topscore/finishlevel", GetTopScoreFinishLevelCommand};
inline constexpr NetEndpoint TOP_SCORE_LEADERBOARD{"topscore/leaderboard", GetTopScoreLeaderboardCommand};
inline constexpr NetEndpoint TOP_SCORE_COMPLETE{"topscore/complete", TopScoreCompleteCommand};

// Addresses that a server may know, too. The game sends nothing to them.
inline constexpr std::string_view PLAY_SERVICE_REGISTRATION = "auth/register/google";
inline constexpr std::string_view APPLE_REGISTRATION = "auth/register/apple";
inline constexpr std::string_view FACEBOOK_AUTH = "auth/facebook";
inline constexpr std::string_view FACEBOOK_SOCIAL = "social/connect/facebook";
inline constexpr std::string_view GOOGLE_SOCIAL = "social/connect/google";
inline constexpr std::string_view GET_SERVER_PROFILE = "profile/server";
inline constexpr std::string_view GET_SERVER_INSTRUCTIONS = "instructions";

// The server that this build talks to; ends in a slash.
const std::string& ServerPath();

}  // namespace NetUrl
}  // namespace game
