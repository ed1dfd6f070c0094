#include "net/NetCommands.h"

#include <algorithm>
#include <iterator>
#include <set>
#include <stdexcept>
#include <string>

#include "core/data/LocalDataManager.h"
#include "core/log/Log.h"
#include "core/states/GameStateManager.h"
#include "engine/base/Json.h"
#include "net/DesignModelManager.h"
#include "net/NetCommandDefaultErrorHandler.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/design/DesignModel.h"
#include "net/records/InboxRecords.h"
#include "net/records/Messages.h"
#include "profile/UserManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

void Require(bool condition) {
    if (!condition) throw std::runtime_error("the answer lacks what makes it one");
}

// These throw when an answer lacks what the game can't do without. All else may be empty.
void Check(const AuthResult& result) {
    Require(result.ServerTime != DateTime() && result.SessionToken != Guid() &&
            !result.LastUsedDeviceId.empty());
}
void Check(const Link<DesignModel>& model) {
    Require(!model->GameObjectsSettings.Resources.empty() || !model->AppVersionSettings.Versions.empty());
}
void Check(const TopScoreCompleteEventResult& result) {
    Require(result.NextLeague > 0 || result.Place > 0);  // a server may count places from 0
}
template <class T>
void Check(const T&) {}

// Whether the answer is an object without any member: the game's server writes at least an "$id".
bool IsBareObject(std::string_view text) {
    std::string rest;
    // Leaves out white space and a byte order mark, be a char signed or not.
    std::ranges::copy_if(text.substr(0, 100), std::back_inserter(rest),
                         [](char c) { return c > ' ' && c <= '~'; });
    return rest == "{}";
}

// The name of the list that a request asks for. The server writes the list even when it is empty.
template <class T>
constexpr std::string_view ListOf;
template <>
constexpr std::string_view ListOf<TopScoreGetLeaderboardResult> = "Members";
template <>
constexpr std::string_view ListOf<PublicProfileResponse> = "Profiles";

template <class T>
T Read(const NetData& data, const JsonRules& rules = LocalDataManager::SerializerWithTypes) {
    auto record = LocalDataManager::Deserialize<T>(data.Data, rules);
    Require(record && !IsBareObject(data.Data));
    if constexpr (!ListOf<T>.empty()) {
        const Json answer = Json::Parse(data.Data);
        Require(!answer[ListOf<T>].IsNull());
    }
    Check(*record);
    return *std::move(record);
}

// The letters are read together, since they may share their gifts. If one is of a kind that only newer
// versions know, each is read by itself, so that the others are not lost.
template <>
GetInboxResponse Read(const NetData& data, const JsonRules& rules) {
    const Json answer = Json::Parse(data.Data);
    const Json& items = answer["Items"].Find("$values") ? answer["Items"]["$values"] : answer["Items"];
    Require(items.IsArray());
    GetInboxResponse inbox;
    try {
        inbox = LocalDataManager::Deserialize<GetInboxResponse>(data.Data, rules).value_or(inbox);
        std::erase(inbox.Items, nullptr);
        return inbox;
    } catch (const JsonError&) {
    }
    for (const Json& item : items.Items()) {
        const std::string text = item.Write();
        std::shared_ptr<ServerInboxItem> letter;
        try {
            letter = LocalDataManager::Deserialize<std::shared_ptr<ServerInboxItem>>(text, rules)
                         .value_or(nullptr);
        } catch (const JsonError&) {
            letter = std::make_shared<UnknownInboxItem>();
            letter->Id = Guid::Parse(item["Id"].AsString()).value_or(Guid());
        }
        if (letter) inbox.Items.push_back(std::move(letter));
    }
    return inbox;
}

// Without a conflict the account is linked. The server need not repeat the token, which the game has. An
// object with other members, from a proxy say, is no answer.
template <>
RegisterResult Read(const NetData& data, const JsonRules& rules) {
    auto result = LocalDataManager::Deserialize<RegisterResult>(data.Data, rules).value_or(RegisterResult());
    if (result.ConflictProfile) {
        Require(result.ConflictProfile->Id != Guid());
    } else if (result.AuthToken == Guid()) {
        const Json answer = Json::Parse(data.Data);
        const auto isEmpty = [](const auto& member) {
            return member.first == "$id" || member.second.IsNull();
        };
        Require(answer.Find("$id") && std::ranges::all_of(answer.Members(), isEmpty));
    }
    return result;
}

// The server leaves out null members: if it has no progress of the player, it may answer with an "$id" alone.
// Any other object without a profile, from a proxy say, must not be taken for such an answer.
GetClientProfileResult ReadProfile(const NetData& data) {
    auto result = Read<GetClientProfileResult>(data);
    if (!result.Profile.empty()) return result;
    const Json answer = Json::Parse(data.Data);
    const Json* profile = answer.Find("Profile");
    Require(profile ? profile->IsNull() || profile->IsString()
                    : answer.Find("$id") && answer.Members().size() == 1);
    return {.Profile = "{}"};
}

// Only checks that the answer is a text or empty: nobody needs what it says.
void CheckText(const NetData& data) {
    LocalDataManager::Deserialize<std::string>(data.Data);
}

// The URLs of refused requests that have made the game start over.
std::set<std::string> refused;

// Closes the error window and asks again.
template <auto Ask>
auto Retry(const ManagersBinder& managers) {
    return [managers = ManagersBinder(managers.Managers())] {
        managers.WindowsManager().CloseAll();
        Ask(managers);
    };
}

// Blocks the game with an error window, which then logs in again.
void OfferLogin(const ManagersBinder& managers, const NetData& data) {
    NetCommand::ExecuteErrorBase(managers, data);
    NetCommandDefaultErrorHandler(managers).ExecuteBlockError(
        data, Retry<[](const ManagersBinder& again) { again.UserManager().AuthorizeUser(); }>(managers));
}

// A player who has played on this device can go on without the server.
void GoOnOrLogin(const ManagersBinder& managers, const NetData& data) {
    managers.UserManager().ParseAuthError(data);
    if (managers.UserManager().AuthToken() != Guid() && !managers.UserManager().IsProfileMissing()) {
        managers.UserManager().ParseError();
        managers.NetManager().AuthParseError();
        return;
    }
    OfferLogin(managers, data);
}

// A command that hands the answer to those who listen to the reply.
template <auto Requests, auto Reply>
struct Relay {
    static auto& To(const ManagersBinder& managers) { return ((managers.NetManager().*Requests)().*Reply)(); }
    template <class T>
    static void Give(NetReply<T>& reply, const NetData& data) {
        reply.Give(Read<T>(data));
    }

    static void ExecuteData(const ManagersBinder& managers, const NetData& data) { Give(To(managers), data); }
    static void ExecuteError(const ManagersBinder& managers, const NetData& data) {
        NetCommand::ExecuteErrorBase(managers, data);
        To(managers).Fail(data);
    }
};
template <auto Requests, auto Reply>
constexpr NetCommand MakeRelay(std::string_view name) {
    return {name, Relay<Requests, Reply>::ExecuteData, Relay<Requests, Reply>::ExecuteError};
}

}  // namespace

void NetCommand::ExecuteErrorBase(const ManagersBinder& managers, const NetData& data) {
    if (data.Status != StatusCode::UNAUTHORIZED) return;
    // A game that is still loading can't start over: whoever has asked offers to try again.
    const bool isPlaying = managers.GameStateManager().Current().Is({GameState::Renovation});
    if (isPlaying && !refused.insert(data.Url).second) {
        // The login brings a new session, or tells that the player goes on with another device.
        if (managers.NetManager().IsAuthorized()) managers.UserManager().AuthorizeUser();
        return;
    }
    managers.NetManager().AuthParseError();
    if (isPlaying) managers.GameStateManager().SetCurrent(GameState::Restart);
}

void NetCommand::Succeeded(const std::string& url) {
    refused.erase(url);
}

const NetCommand AuthCommand{
    "AuthCommand",
    [](const ManagersBinder& managers, const NetData& data) {
        const auto result = Read<AuthResult>(data);
        const bool isKnown = managers.UserManager().AuthToken() != Guid();
        Require(isKnown || (result.AuthToken != Guid() && result.Profile && result.Profile->Id != Guid()));
        managers.NetManager().Time().Parse(result.ServerTime);
        managers.UserManager().Parse(result);
    },
    GoOnOrLogin};

const NetCommand SessionCommand{"SessionCommand",
                                [](const ManagersBinder&, const NetData& data) { CheckText(data); }};

const NetCommand GetDesignModelCommand{
    "GetDesignModelCommand",
    [](const ManagersBinder& managers, const NetData& data) {
        const auto tag = data.Headers.find("ETag");
        auto model = Read<Link<DesignModel>>(data, LocalDataManager::SerializerSettings);
        managers.NetManager().Configs().Confirm();
        managers.DesignModelManager().Parse(std::move(model), tag == data.Headers.end() ? "" : tag->second);
    },
    [](const ManagersBinder& managers, const NetData& data) {
        if (data.Status == StatusCode::DATA_NOT_MODIFIED) managers.NetManager().Configs().Confirm();
        if (managers.DesignModelManager().IsExistModel()) {
            managers.DesignModelManager().ParseError();
            return;
        }
        managers.DesignModelManager().ParseError(data);
        NetCommandDefaultErrorHandler(managers).ExecuteBlockError(
            data,
            Retry<[](const ManagersBinder& again) { again.NetManager().Configs().DesignModel(); }>(managers));
    }};

const NetCommand GetFullProfileCommand{
    "GetFullProfileCommand",
    [](const ManagersBinder& managers, const NetData& data) {
        // After two logins both may have asked for the profile: the game has gone on since the first answer.
        if (!managers.UserManager().IsInDoubt() && !managers.UserManager().IsProfileMissing()) return;
        managers.NetManager().Profile().Parse(ReadProfile(data));
    },
    GoOnOrLogin};

const NetCommand SendFullProfileCommand{"SendFullProfileCommand",
                                        [](const ManagersBinder& managers, const NetData& data) {
                                            CheckText(data);
                                            managers.NetManager().Profile().OnSent(data.Status);
                                        },
                                        [](const ManagersBinder& managers, const NetData& data) {
                                            managers.NetManager().Profile().OnSent(data.Status);
                                            NetCommand::ExecuteErrorBase(managers, data);
                                        }};

const NetCommand PublicProfileCommand{"PublicProfileCommand",
                                      [](const ManagersBinder& managers, const NetData& data) {
                                          managers.UserManager().Parse(Read<PublicProfileResponse>(data));
                                      }};

const NetCommand GetProfilesByFacebookIdsCommand{
    "GetProfilesByFacebookIdsCommand",
    Relay<&NetManager::Facebook, &FacebookNetRequests::Profiles>::ExecuteData,
    [](const ManagersBinder& managers, const NetData& data) {
        NetCommand::ExecuteErrorBase(managers, data);
        NetCommandDefaultErrorHandler(managers).ExecuteInfoError(data);
    }};

const NetCommand GetProfilesByGoogleIdsCommand{
    "GetProfilesByGoogleIdsCommand",
    [](const ManagersBinder&, const NetData& data) {
        const auto profiles = Read<PublicProfileResponse>(data).Profiles;
        std::string text =
            Format("[GetProfilesByGoogleIdsCommand] data.Profiles.Count: {0}", profiles.size());
        for (const PublicProfile& profile : profiles) {
            text += Format("\n profile.Id{0} profile.FacebookId{1} profile.GoogleId{2}", profile.Id,
                           profile.FacebookId, profile.GoogleId);
        }
        MVC::Log::Info(Channel::Huddle, text);
    },
    GetProfilesByFacebookIdsCommand.ExecuteError};

const NetCommand FacebookRegistrationCommand =
    MakeRelay<&NetManager::Facebook, &FacebookNetRequests::Registered>("FacebookRegistrationCommand");
const NetCommand GetInboxCommand = MakeRelay<&NetManager::Inbox, &InboxNetRequests::Items>("GetInboxCommand");
const NetCommand DeleteInboxCommand =
    MakeRelay<&NetManager::Inbox, &InboxNetRequests::Deleted>("DeleteInboxCommand");
const NetCommand GetTopScoreFinishLevelCommand =
    MakeRelay<&NetManager::TopScore, &TopScoreNetRequests::FinishLevel>("GetTopScoreFinishLevelCommand");
const NetCommand GetTopScoreLeaderboardCommand =
    MakeRelay<&NetManager::TopScore, &TopScoreNetRequests::Leaderboard>("GetTopScoreLeaderboardCommand");
const NetCommand TopScoreCompleteCommand =
    MakeRelay<&NetManager::TopScore, &TopScoreNetRequests::Completed>("TopScoreCompleteCommand");

const NetCommand UserBoardTypeCommand{"UserBoardTypeCommand", [](const ManagersBinder&, const NetData& data) {
                                          MVC::Log::Info(Channel::Advertisement,
                                                         "SetUserExpensiveStatus: {0}",
                                                         Json::Parse(data.Data)["inuse"].AsBool());
                                      }};

}  // namespace game
