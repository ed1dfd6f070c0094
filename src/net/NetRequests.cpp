/*
 * Turns each thing the game can ask for into a message and an endpoint, and gives both to the
 * RequestManager. Nothing is returned here: the endpoint names the command that gets the answer.
 * Besides the calls from other code, SessionNetRequest listens for the game's focus and asks by
 * itself.
 */
#include "net/NetRequests.h"

#include <utility>

#include "analytics/MirabeamSdkInitialize.h"
#include "core/device/AppUtils.h"
#include "core/device/Defines.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/RequestManager.h"
#include "net/records/Messages.h"
#include "profile/UserManager.h"
#include "profile/accounts/FacebookManager.h"

namespace game {

void SessionNetRequest::OnInitialize() {
    ApplicationBehaviourManager().FOCUS().Add(on<&SessionNetRequest::OnFocus>(this));
}

void SessionNetRequest::Dispose() {
    ApplicationBehaviourManager().FOCUS().Remove(on<&SessionNetRequest::OnFocus>(this));
}

void SessionNetRequest::OnFocus(bool isFocused) {
    // Without a token there is no session to ask about, and in the editor the focus changes all
    // the time.
    if (isFocused && NetManager().IsAuthorized() && !Defines::ENGINE_EDITOR) Check();
}

void SessionNetRequest::Check() {
    _requests.Get(NetUrl::SESSION_CHECK);
}

void AuthNetRequests::Guest() {
    GuestAuthData data;
    data.DeviceId = AppUtils::GetUniqueDeviceID();
    // Reads the flag and clears it in one step, so a second guest login does not ask for a new
    // player again.
    data.CreateNew = std::exchange(Defines::NEW_USER, false);
    _requests.Post(NetUrl::GUEST_AUTH, data);
}

void AuthNetRequests::Internal() {
    InternalAuthData data;
    data.DeviceId = AppUtils::GetUniqueDeviceID();
    data.AuthToken = UserManager().AuthToken();
    _requests.Post(NetUrl::INTERNAL_AUTH, data);
    // This player has logged in before, so a later guest login must not ask for a new one either.
    Defines::NEW_USER = false;
}

void ConfigsNetRequests::DesignModel() {
    // Without a configuration there is no game, so the first one is given time.
    const auto silence = DesignModelManager().IsExistModel() ? Duration() : Duration::Seconds(60);
    // The group's number ends the URL: group 3 asks for "settings/design?id=3". A zero silence
    // means the usual limit.
    _requests.Get(NetUrl::DESIGN_MODEL, std::to_string(MirabeamSdkInitialize::IdABGroup()), silence);
}

void FacebookNetRequests::Register(const Guid& resolveProfileId) {
    RegisterFacebook data;
    data.ResolveProfileId = resolveProfileId;
    data.FacebookId = FacebookManager().Data().id;
    data.FacebookToken = FacebookManager().Data().token;
    _requests.Post(NetUrl::FACEBOOK_REGISTRATION, data);
}

void FacebookNetRequests::Friends(std::vector<std::string> facebookIds) {
    // The Google request below has the same path and message type; the list that is filled tells
    // them apart.
    _requests.Post(NetUrl::GET_PROFILE_BY_FACEBOOK_IDS,
                   PublicProfileBySocialIdRequest{.FacebookIds = std::move(facebookIds)});
}

void PlayServiceNetRequests::Friends(std::vector<std::string> googleIds) {
    _requests.Post(NetUrl::GET_PROFILE_BY_GOOGLE_IDS,
                   PublicProfileBySocialIdRequest{.GoogleIds = std::move(googleIds)});
}

void InboxNetRequests::Get() {
    _requests.Post(NetUrl::INBOX, GetInboxRequest());
}

void InboxNetRequests::Delete(std::vector<Guid> items) {
    _requests.Post(NetUrl::INBOX_DELETE, DeleteInboxItemRequest{std::move(items)});
}

void TopScoreNetRequests::GetFinishLevel(int score, const Guid& eventId) {
    // The message is filled by position, with the event before the score, the reverse of the
    // parameters.
    _requests.Post(NetUrl::TOP_SCORE_GET_FINISH, TopScoreFinishLevelRequest{eventId, score});
}

void TopScoreNetRequests::GetLeaderboard(const Guid& eventId) {
    _requests.Post(NetUrl::TOP_SCORE_LEADERBOARD, TopScoreGetLeaderboardRequest{eventId});
}

void TopScoreNetRequests::Complete(const Guid& eventId) {
    _requests.Post(NetUrl::TOP_SCORE_COMPLETE, TopScoreCompleteEventRequest{eventId});
}

}  // namespace game
