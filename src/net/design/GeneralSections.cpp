/*
 * Tells whether a letter suits the running build, and gathers all letters in one list. All()
 * filters nothing, neither by build nor by time.
 */
#include "net/design/GeneralSections.h"

#include "core/device/Defines.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"

namespace game {

static const Records<AppVersionSettings, InboxSettings, ServerSettings, JoinUsSettings> records;

bool IsForThisPlatform(Platform platforms) {
    // On iOS, All gives 3 & 2 = 2 and passes, while Android gives 1 & 2 = 0 and fails.
    return (int(platforms) & int(Defines::IOS ? Platform::iOs : Platform::Android)) != 0;
}

bool InboxInfoBase::IsForThisBuild() const {
    return ClientVersion == Engine::Device().ApplicationVersion && IsForThisPlatform(Platform);
}

std::vector<const InboxInfoBase*> InboxSettings::All() const {
    std::vector<const InboxInfoBase*> all;
    const auto add = [&](const auto& items) {
        // Taken by reference, since the stored addresses must point into the vectors of these
        // settings; they are valid only while those stay unchanged.
        for (const InboxInfoBase& item : items)
            all.push_back(&item);
    };
    add(ContentUpdateItems);
    add(NewsFeedInfos);
    add(NewsFeedRewards);
    return all;
}

}  // namespace game
