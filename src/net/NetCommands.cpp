#include "net/NetCommands.h"

#include <stdexcept>
#include <string>

#include "core/data/LocalDataManager.h"
#include "core/log/Log.h"
#include "core/states/GameStateManager.h"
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

template <class T>
T read(const NetData& data, const JsonRules& rules = LocalDataManager::SerializerWithTypes) {
    auto record = LocalDataManager::Deserialize<T>(data.Data, rules);
    if (!record) throw std::runtime_error("the answer is empty");
    return *std::move(record);
}

// Some answers are a text that nobody needs, or nothing at all.
void checkText(const NetData& data) {
    LocalDataManager::Deserialize<std::string>(data.Data);
}

// Closes the error window and asks again.
template <auto Ask>
auto retry(const ManagersBinder& managers) {
    return [managers = ManagersBinder(managers.Managers())] {
        managers.WindowsManager().CloseAll();
        Ask(managers);
    };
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
    managers.NetManager().AuthParseError();
    managers.GameStateManager().SetCurrent(GameState::Restart);
}

const NetCommand AuthCommand{
    "AuthCommand",
    [](const ManagersBinder& managers, const NetData& data) {
        const auto result = read<AuthResult>(data);
        managers.NetManager().Time().Parse(result.ServerTime);
        managers.UserManager().Parse(result);
    },
    [](const ManagersBinder& managers, const NetData& data) {
        if (managers.UserManager().AuthToken() != Guid()) {
            // Who has played before can go on without the server.
            managers.UserManager().ParseError();
            managers.NetManager().AuthParseError();
            return;
        }
        NetCommand::ExecuteErrorBase(managers, data);
        NetCommandDefaultErrorHandler(managers).ExecuteBlockError(
            data, retry<[](const ManagersBinder& again) { again.UserManager().AuthorizeUser(); }>(managers));
    }};

const NetCommand SessionCommand{"SessionCommand",
                                [](const ManagersBinder&, const NetData& data) { checkText(data); }};

const NetCommand GetDesignModelCommand{
    "GetDesignModelCommand",
    [](const ManagersBinder& managers, const NetData& data) {
        const auto tag = data.Headers.find("ETag");
        managers.DesignModelManager().Parse(
            read<Link<DesignModel>>(data, LocalDataManager::SerializerSettings),
            tag == data.Headers.end() ? "" : tag->second);
    },
    [](const ManagersBinder& managers, const NetData& data) {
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
        managers.NetManager().Profile().Parse(read<GetClientProfileResult>(data));
    },
    [](const ManagersBinder& managers, const NetData& data) {
        NetCommand::ExecuteErrorBase(managers, data);
        managers.UserManager().ParseError();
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
