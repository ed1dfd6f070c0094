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
#include "net/records/Messages.h"
#include "profile/UserManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

void require(bool condition) {
    if (!condition) throw std::runtime_error("the answer lacks what makes it one");
}

// What an answer can't do without. The others may as well be empty.
void check(const AuthResult& result) {
    require(result.ServerTime != DateTime() && result.AuthToken != Guid() && result.SessionToken != Guid() &&
            !result.LastUsedDeviceId.empty() && result.Profile && result.Profile->Id != Guid());
}
void check(const RegisterResult& result) {
    require(result.AuthToken != Guid() && (!result.ConflictProfile || result.ConflictProfile->Id != Guid()));
}
void check(const Link<DesignModel>& model) {
    require(!model->GameObjectsSettings.Resources.empty() || !model->AppVersionSettings.Versions.empty());
}
template <class T>
void check(const T&) {}

// An object without any member. Whoever keeps to the protocol writes at least its "$id".
bool isBareObject(std::string_view text) {
    std::string rest;
    std::ranges::copy_if(text.substr(0, 100), std::back_inserter(rest), [](char c) { return c > ' '; });
    return rest == "{}";
}

template <class T>
T read(const NetData& data, const JsonRules& rules = LocalDataManager::SerializerWithTypes) {
    auto record = LocalDataManager::Deserialize<T>(data.Data, rules);
    require(record && !isBareObject(data.Data));
    check(*record);
    return *std::move(record);
}

// Some answers are a text that nobody needs, or nothing at all.
void checkText(const NetData& data) {
    LocalDataManager::Deserialize<std::string>(data.Data);
}

// The server says that it has no progress of the player. A page of somebody on the way does not.
bool isNothingStored(const NetData& data) {
    if (data.Status == StatusCode{204}) return true;
    if (data.Status != StatusCode::NOT_FOUND) return false;
    try {
        LocalDataManager::Deserialize<ErrorResponse>(data.Data);
        return true;
    } catch (const JsonError&) {
        return false;
    }
}

// Requests that have started the game over, by their URLs.
std::set<std::string> refused;

// Closes the error window and asks again.
template <auto Ask>
auto retry(const ManagersBinder& managers) {
    return [managers = ManagersBinder(managers.Managers())] {
        managers.WindowsManager().CloseAll();
        Ask(managers);
    };
}

// Holds the player until there is an answer.
void offerLogin(const ManagersBinder& managers, const NetData& data) {
    NetCommand::ExecuteErrorBase(managers, data);
    NetCommandDefaultErrorHandler(managers).ExecuteBlockError(
        data, retry<[](const ManagersBinder& again) { again.UserManager().AuthorizeUser(); }>(managers));
}

// A command that hands the answer to those who listen to the reply.
template <auto Requests, auto Reply>
struct Relay {
    static auto& To(const ManagersBinder& managers) { return ((managers.NetManager().*Requests)().*Reply)(); }
    template <class T>
    static void Give(NetReply<T>& reply, const NetData& data) {
        reply.Give(read<T>(data));
    }

    static void ExecuteData(const ManagersBinder& managers, const NetData& data) { Give(To(managers), data); }
    static void ExecuteError(const ManagersBinder& managers, const NetData& data) {
        NetCommand::ExecuteErrorBase(managers, data);
        To(managers).Fail(data);
    }
};
template <auto Requests, auto Reply>
constexpr NetCommand relay(std::string_view name) {
    return {name, Relay<Requests, Reply>::ExecuteData, Relay<Requests, Reply>::ExecuteError};
}

}  // namespace

void NetCommand::ExecuteErrorBase(const ManagersBinder& managers, const NetData& data) {
    if (data.Status != StatusCode::UNAUTHORIZED) return;
    // A game that is still loading can't start over: whoever has asked offers to try again.
    const bool isPlaying = managers.GameStateManager().Current().Is({GameState::Renovation});
    if (isPlaying && !refused.insert(data.Url).second) return;
    managers.NetManager().AuthParseError();
    if (isPlaying) managers.GameStateManager().SetCurrent(GameState::Restart);
}

void NetCommand::Succeeded(const std::string& url) {
    refused.erase(url);
}

const NetCommand AuthCommand{
    "AuthCommand",
    [](const ManagersBinder& managers, const NetData& data) {
        const auto result = read<AuthResult>(data);
        managers.NetManager().Time().Parse(result.ServerTime);
        managers.UserManager().Parse(result);
    },
    [](const ManagersBinder& managers, const NetData& data) {
        if (managers.UserManager().AuthToken() != Guid() && !managers.UserManager().IsProfileMissing()) {
            // Who has played on this device can go on without the server.
            managers.UserManager().ParseError();
            managers.NetManager().AuthParseError();
            return;
        }
        offerLogin(managers, data);
    }};

const NetCommand SessionCommand{"SessionCommand",
                                [](const ManagersBinder&, const NetData& data) { checkText(data); }};

const NetCommand GetDesignModelCommand{
    "GetDesignModelCommand",
    [](const ManagersBinder& managers, const NetData& data) {
        const auto tag = data.Headers.find("ETag");
        auto model = read<Link<DesignModel>>(data, LocalDataManager::SerializerSettings);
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
            retry<[](const ManagersBinder& again) { again.NetManager().Configs().DesignModel(); }>(managers));
    }};

const NetCommand GetFullProfileCommand{
    "GetFullProfileCommand",
    [](const ManagersBinder& managers, const NetData& data) {
        const auto result = read<GetClientProfileResult>(data);
        if (result.Profile.empty()) {
            // There is none, and not some other answer: one that is empty is left out.
            const Json answer = Json::Parse(data.Data);
            require(answer.Find("Profile") || (answer.Find("$id") && answer.Members().size() == 1));
        }
        managers.NetManager().Profile().Parse(result);
    },
    [](const ManagersBinder& managers, const NetData& data) {
        if (isNothingStored(data)) {
            managers.NetManager().Profile().Parse({});
        } else {
            offerLogin(managers, data);
        }
    }};

const NetCommand SendFullProfileCommand{"SendFullProfileCommand",
                                        [](const ManagersBinder& managers, const NetData& data) {
                                            checkText(data);
                                            managers.UserManager().ProfileSaved();
                                        }};

const NetCommand PublicProfileCommand{"PublicProfileCommand",
                                      [](const ManagersBinder& managers, const NetData& data) {
                                          managers.UserManager().Parse(read<PublicProfileResponse>(data));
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
        const auto profiles = read<PublicProfileResponse>(data).Profiles;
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
    relay<&NetManager::Facebook, &FacebookNetRequests::Registered>("FacebookRegistrationCommand");
const NetCommand GetInboxCommand = relay<&NetManager::Inbox, &InboxNetRequests::Items>("GetInboxCommand");
const NetCommand DeleteInboxCommand =
    relay<&NetManager::Inbox, &InboxNetRequests::Deleted>("DeleteInboxCommand");
const NetCommand GetTopScoreFinishLevelCommand =
    relay<&NetManager::TopScore, &TopScoreNetRequests::FinishLevel>("GetTopScoreFinishLevelCommand");
const NetCommand GetTopScoreLeaderboardCommand =
    relay<&NetManager::TopScore, &TopScoreNetRequests::Leaderboard>("GetTopScoreLeaderboardCommand");
const NetCommand TopScoreCompleteCommand =
    relay<&NetManager::TopScore, &TopScoreNetRequests::Completed>("TopScoreCompleteCommand");

}  // namespace game
