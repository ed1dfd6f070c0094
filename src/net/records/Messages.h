/*
 * Plain data for each request and answer, with a static members() that lists the fields as member
 * pointers. A derived record puts its base's fields before its own through describe() and
 * base<>(). A sign-in request leads to an AuthResult with tokens; a request to link an account
 * leads to a RegisterResult, whose conflict the player settles by a further request with
 * ResolveProfileId. A field that is added to a struct has to be added to its members() as well, or
 * the description leaves it out.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/records/Record.h"

namespace game {

// Declaring the type is enough here, because GetInboxResponse holds items through shared_ptr. Code
// that looks inside an item needs the full definition.
struct ServerInboxItem;

// What the game and its server say to one another. Tokens are credentials: these records are never logged.

// --- Authorisation ---------------------------------------------------------------------------------------

struct AuthData {
    std::string DeviceId;

    static constexpr auto members() { return fields<&AuthData::DeviceId>; }
};

// Signs in by device alone. With CreateNew left at false, the request does not ask for a new
// account.
struct GuestAuthData : AuthData {
    bool CreateNew = false;  // a new account, also when this device has one

    // base<AuthData>() brings in DeviceId. Without it the list would hold CreateNew alone, since
    // this members() hides the inherited one.
    static constexpr auto members() { return describe(base<AuthData>(), fields<&GuestAuthData::CreateNew>); }
};

// Signs in with a token besides the device id. AuthResult and RegisterResult each carry an
// AuthToken of the same type.
struct InternalAuthData : AuthData {
    Guid AuthToken;

    static constexpr auto members() {
        return describe(base<AuthData>(), fields<&InternalAuthData::AuthToken>);
    }
};

struct ServerProfile {
    Guid Id;

    static constexpr auto members() { return fields<&ServerProfile::Id>; }
};

struct AuthResult {
    DateTime ServerTime;
    Guid AuthToken;
    Guid SessionToken;
    bool IsNew = false;            // the account was made just now
    std::string LastUsedDeviceId;  // when it is another one, the game starts over
    // Empty when the answer brings no profile, which a ServerProfile with a default Id could not
    // say clearly.
    std::optional<ServerProfile> Profile;

    static constexpr auto members() {
        return fields<&AuthResult::ServerTime, &AuthResult::AuthToken, &AuthResult::SessionToken,
                      &AuthResult::IsNew, &AuthResult::LastUsedDeviceId, &AuthResult::Profile>;
    }
};

// --- Linking a social account ----------------------------------------------------------------------------

struct RegisterCommon {
    // This is a plain Guid and not an optional, so the field is also part of a request made before
    // any conflict is known.
    Guid ResolveProfileId;  // after a conflict, the profile that the player keeps

    static constexpr auto members() { return fields<&RegisterCommon::ResolveProfileId>; }
};

// The id says which account is meant, and the token goes with it as the credential. RegisterGoogle
// is built the same way.
struct RegisterFacebook : RegisterCommon {
    std::string FacebookId;
    std::string FacebookToken;

    static constexpr auto members() {
        return describe(base<RegisterCommon>(),
                        fields<&RegisterFacebook::FacebookId, &RegisterFacebook::FacebookToken>);
    }
};

struct RegisterGoogle : RegisterCommon {
    std::string GoogleId;
    std::string GoogleToken;

    static constexpr auto members() {
        return describe(base<RegisterCommon>(),
                        fields<&RegisterGoogle::GoogleId, &RegisterGoogle::GoogleToken>);
    }
};

// Has no token like the other two. A signature takes its place, together with the key's URL, the
// salt and the timestamp.
struct RegisterApple : RegisterCommon {
    std::string AppleId;
    std::string AppBundleId;
    std::string PublicKeyUrl;
    std::string Signature;
    std::string Salt;
    // Keep the 64 bits: a plain int would end at 2147483647.
    uint64_t Timestamp = 0;

    static constexpr auto members() {
        using T = RegisterApple;
        return describe(
            base<RegisterCommon>(),
            fields<&T::AppleId, &T::AppBundleId, &T::PublicKeyUrl, &T::Signature, &T::Salt, &T::Timestamp>);
    }
};

// What others may see of a player.
struct PublicProfile {
    Guid Id;
    DateTime ModifiedOn;
    std::string Name;
    std::string Icon;
    int Level = 0;
    std::string Location;
    int Experience = 0;
    int Soft = 0;
    int Hard = 0;
    int ExplorationPoints = 0;
    std::string FacebookId;
    std::string GoogleId;
    std::string AppleId;

    // The alias is local to the function, so each record can use the same short name without a
    // clash.
    static constexpr auto members() {
        using T = PublicProfile;
        return fields<&T::Id, &T::ModifiedOn, &T::Name, &T::Icon, &T::Level, &T::Location, &T::Experience,
                      &T::Soft, &T::Hard, &T::ExplorationPoints, &T::FacebookId, &T::GoogleId, &T::AppleId>;
    }
};

struct RegisterResult {
    Guid AuthToken;
    // Empty when there is no conflict. A PublicProfile held directly would always look like some
    // player, one of level 0 with no name.
    std::optional<PublicProfile> ConflictProfile;  // is linked to the social account already

    static constexpr auto members() {
        return fields<&RegisterResult::AuthToken, &RegisterResult::ConflictProfile>;
    }
};

// --- Errors ----------------------------------------------------------------------------------------------

enum class ErrorCode : int {
    // No enumerator has a number of its own, so they count up from 0: InvalidSocialToken is 1 and
    // TopScoreEventNotFinished is 10. Inserting or reordering one shifts the numbers of those
    // after it, so a new code belongs at the end unless both sides change together.
    Unknown,
    InvalidSocialToken,
    AccountNotFound,
    TopScoreNotEnabled,
    TopScoreNotActive,
    TopScoreNoPlayerEvent,
    TopScoreNoPlayerGroup,
    TopScoreNoLeagueToPromote,
    TopScoreNoLeagueToDemote,
    TopScoreEventNotFound,
    TopScoreEventNotFinished,
};

struct ErrorResponse {
    // The field has the same name as its type, so the type is written with game:: in front. The
    // default makes a response to which no code was given read as Unknown.
    game::ErrorCode ErrorCode = game::ErrorCode::Unknown;
    std::string Message;

    static constexpr auto members() { return fields<&ErrorResponse::ErrorCode, &ErrorResponse::Message>; }
};

// --- Profiles --------------------------------------------------------------------------------------------

struct SaveClientProfileRequest {
    // The profile travels as one string inside the record. The fields after it stand beside that
    // text, so they can be read without parsing it.
    std::string Profile;  // a ClientProfile as JSON text
    std::string Name;
    std::string Icon;
    int Level = 0;
    std::string Location;
    int Experience = 0;
    int Soft = 0;
    int Hard = 0;
    int ExplorationPoints = 0;
    bool IsPayer = false;  // never set

    static constexpr auto members() {
        using T = SaveClientProfileRequest;
        // The order follows the declarations, which makes a forgotten field easy to spot.
        return fields<&T::Profile, &T::Name, &T::Icon, &T::Level, &T::Location, &T::Experience, &T::Soft,
                      &T::Hard, &T::ExplorationPoints, &T::IsPayer>;
    }
};

struct GetClientProfileResult {
    std::string Profile;  // a ClientProfile as JSON text

    static constexpr auto members() { return fields<&GetClientProfileResult::Profile>; }
};

struct PublicProfileBySocialIdRequest {
    // Each list is optional by itself, so a list that is absent differs from one that is present
    // but empty.
    std::optional<std::vector<std::string>> FacebookIds;
    std::optional<std::vector<std::string>> GoogleIds;
    std::optional<std::vector<std::string>> AppleIds;

    static constexpr auto members() {
        return fields<&PublicProfileBySocialIdRequest::FacebookIds,
                      &PublicProfileBySocialIdRequest::GoogleIds, &PublicProfileBySocialIdRequest::AppleIds>;
    }
};

struct PublicProfileRequest {
    // Not optional, unlike the lists of social ids: asking for nobody is simply an empty vector.
    std::vector<Guid> ProfileIds;

    static constexpr auto members() { return fields<&PublicProfileRequest::ProfileIds>; }
};

// The answer to both of these requests.
struct PublicProfileResponse {
    std::vector<PublicProfile> Profiles;

    static constexpr auto members() { return fields<&PublicProfileResponse::Profiles>; }
};

// --- Inbox -----------------------------------------------------------------------------------------------

struct GetInboxRequest {
    // The request has no content, yet it offers members() like the other records, with an empty
    // list.
    static constexpr auto members() { return fields<>; }
};

struct GetInboxResponse {
    // Pointers, because an item is one of several derived kinds. A vector of ServerInboxItem
    // values would cut off what the derived kinds add.
    std::vector<std::shared_ptr<ServerInboxItem>> Items;

    static constexpr auto members() { return fields<&GetInboxResponse::Items>; }
};

struct DeleteInboxItemRequest {
    // One request can name several items.
    std::vector<Guid> Items;

    static constexpr auto members() { return fields<&DeleteInboxItemRequest::Items>; }
};

struct DeleteInboxItemResponse {
    // The answer has its own list of ids, so it need not be the same as the one in the request.
    std::vector<Guid> Items;

    static constexpr auto members() { return fields<&DeleteInboxItemResponse::Items>; }
};

// --- The race for places ---------------------------------------------------------------------------------

struct TopScoreFinishLevelRequest {
    Guid EventId;
    // The score goes in with the event's id, and the answer tells the player's group and place.
    int Score = 0;

    static constexpr auto members() {
        return fields<&TopScoreFinishLevelRequest::EventId, &TopScoreFinishLevelRequest::Score>;
    }
};

struct TopScoreFinishLevelResult {
    int GroupId = 0;
    // A double, unlike the whole numbers around it, so it can hold fractions.
    double UserPower = 0;
    int Place = 0;

    static constexpr auto members() {
        return fields<&TopScoreFinishLevelResult::GroupId, &TopScoreFinishLevelResult::UserPower,
                      &TopScoreFinishLevelResult::Place>;
    }
};

struct TopScoreCompleteEventRequest {
    Guid EventId;

    static constexpr auto members() { return fields<&TopScoreCompleteEventRequest::EventId>; }
};

struct TopScoreCompleteEventResult {
    // The league and the place both start at 0, so a zero may also mean that nothing was filled
    // in.
    int NextLeague = 0;
    int Place = 0;

    static constexpr auto members() {
        return fields<&TopScoreCompleteEventResult::NextLeague, &TopScoreCompleteEventResult::Place>;
    }
};

struct TopScoreGetLeaderboardRequest {
    Guid EventId;

    static constexpr auto members() { return fields<&TopScoreGetLeaderboardRequest::EventId>; }
};

struct LeaderboardMember {
    Guid PlayerId;
    // Starts at the greatest time, so a member without a recorded update compares as later than
    // those that have one.
    DateTime LastUpdate = DateTime::Max();
    std::string Name;
    std::string Icon;
    int Score = 0;

    static constexpr auto members() {
        return fields<&LeaderboardMember::PlayerId, &LeaderboardMember::LastUpdate, &LeaderboardMember::Name,
                      &LeaderboardMember::Icon, &LeaderboardMember::Score>;
    }
};

struct TopScoreGetLeaderboardResult {
    // The members carry no place of their own, only a score and a time.
    std::vector<LeaderboardMember> Members;

    static constexpr auto members() { return fields<&TopScoreGetLeaderboardResult::Members>; }
};

}  // namespace game
