/*
 * Lists the message types of Messages.h, and the kinds of inbox items, in two static objects that
 * are built when the program starts.
 */
#include "net/records/Messages.h"

#include "core/records/Define.h"
#include "net/records/InboxRecords.h"

namespace game {

// Records that occur only as a base or inside another one, such as AuthData or LeaderboardMember,
// are not named here themselves.
static const Records<GuestAuthData, InternalAuthData, AuthResult, RegisterFacebook, RegisterGoogle,
                     RegisterApple, RegisterResult, ErrorResponse, ErrorCode, SaveClientProfileRequest,
                     GetClientProfileResult, PublicProfileBySocialIdRequest, PublicProfileRequest,
                     PublicProfileResponse, GetInboxRequest, GetInboxResponse,
                     std::shared_ptr<ServerInboxItem>, DeleteInboxItemRequest, DeleteInboxItemResponse,
                     TopScoreFinishLevelRequest, TopScoreFinishLevelResult, TopScoreCompleteEventRequest,
                     TopScoreCompleteEventResult, TopScoreGetLeaderboardRequest, TopScoreGetLeaderboardResult>
    records;
// ServerInboxItem comes first, then the kinds that an item can be.
static const Kinds<ServerInboxItem, SupportInfoInboxItem, SupportRewardInboxItem> items("Core.Protocol.Dto");

}  // namespace game
