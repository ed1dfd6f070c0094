#pragma once

#include <optional>
#include <string>
#include <vector>

#include "sdk/support/api/SupportRecords.h"
#include "sdk/support/lib/Requester.h"

namespace KelvorinSDK {

// What the client keeps on the device between two runs: the questions of each language with the number of
// their version, the pictures that belong to them, and what players have begun to write.
class CacheUtility {
public:
    // The version of the questions that are kept in the language; 0 when there are none.
    static int FaqVersion(const std::string& language);
    static void SaveFaq(const std::string& language, const std::string& bytes, int version);
    static std::optional<std::vector<Topic>> LoadFaq(const std::string& language);

    // By the picture's address. Some addresses don't end in a name that a file can have: those are not kept.
    static void SavePicture(const std::string& url, const std::string& bytes);
    static std::optional<std::string> LoadPicture(const std::string& url);

    // The drafts of all players; see DraftStore. False when they could not be written.
    static bool SaveDrafts(const engine::Json& drafts);
    static engine::Json LoadDrafts();
};

}  // namespace KelvorinSDK
