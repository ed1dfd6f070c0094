#pragma once

#include <string>
#include <string_view>

#include "core/managers/ManagersBinder.h"
#include "net/NetData.h"

namespace game {

// Handles the server's answers to one kind of request: hands the data to whoever owns it. NetListener does
// what all kinds have in common.
struct NetCommand {
    using Step = void (*)(const ManagersBinder& managers, const NetData& data);

    // Starts the game over when the session has ended during play, and ignores other errors. If the same
    // request is refused again before it has succeeded, the player only logs in anew: starting over would
    // never end.
    static void ExecuteErrorBase(const ManagersBinder& managers, const NetData& data);
    static void Succeeded(const std::string& url);  // forgets that the request was refused

    std::string_view Name;
    Step ExecuteData;  // throws when the answer is not what it should be
    Step ExecuteError = ExecuteErrorBase;
};

extern const NetCommand AuthCommand;
extern const NetCommand SessionCommand;
extern const NetCommand GetDesignModelCommand;
extern const NetCommand GetFullProfileCommand;
extern const NetCommand SendFullProfileCommand;
extern const NetCommand GetInboxCommand;
extern const NetCommand DeleteInboxCommand;
extern const NetCommand PublicProfileCommand;
extern const NetCommand GetProfilesByFacebookIdsCommand;
extern const NetCommand GetProfilesByGoogleIdsCommand;
extern const NetCommand FacebookRegistrationCommand;
extern const NetCommand GetTopScoreFinishLevelCommand;
extern const NetCommand GetTopScoreLeaderboardCommand;
extern const NetCommand TopScoreCompleteCommand;
// For a server that tells whether the player is worth much to advertisers. No endpoint has it yet.
extern const NetCommand UserBoardTypeCommand;

}  // namespace game
