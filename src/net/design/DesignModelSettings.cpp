/*
 * Answers questions about app versions, daily bonuses and inbox letters by searching the current
 * model on each call. Nothing is cached, so a new model takes effect with the next call.
 */
#include "net/design/DesignModelSettings.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Console.h"

namespace game {

bool AppVersionsDesignModelSettings::IsValid(std::string_view appVersion) const {
    const std::vector<AppVersion>& versions = _data.Model->AppVersionSettings.Versions;
    for (const AppVersion& version : versions)
        Console::Log("====================== Setting.Version = " + version.Version);
    return std::ranges::any_of(versions, [&](const AppVersion& version) {
        // Both must hold for the same entry: a matching version listed for another platform
        // doesn't count. With no versions at all the answer is false.
        return version.Version == appVersion && IsForThisPlatform(version.Platforms);
    });
}

Link<DailyBonus> DailyBonusDesignModelSettings::GetDaySettings(int index) const {
    for (const Link<DailyBonus>& bonus : _data.Model->GameObjectsSettings.DailyBonuses) {
        // Compares the Day field and not the place in the list, so the entries may come in any
        // order.
        if (bonus->Day == index) return bonus;
    }
    throw std::logic_error("no daily bonus is configured for day " + std::to_string(index));
}

std::vector<Guid> InboxDesignModelSettings::AllIds() const {
    std::vector<Guid> ids;
    for (const InboxInfoBase* item : Settings().All())
        ids.push_back(item->Id);
    return ids;
}

bool InboxDesignModelSettings::TryGet(InboxContentUpdateInfo& item) const {
    const auto& items = Settings().ContentUpdateItems;
    const auto found = std::ranges::find_if(items, &InboxInfoBase::IsForThisBuild);
    // Takes the first letter for this build. `item` is left untouched when there is none.
    if (found != items.end()) item = *found;
    return found != items.end();
}

bool InboxDesignModelSettings::TryGet(std::vector<InboxNewsFeedReward>& items) const {
    // The caller's list is replaced before the filtering, so its old content is gone even when the
    // answer is false.
    items = Settings().NewsFeedRewards;
    std::erase_if(items, [](const InboxInfoBase& item) { return !item.IsForThisBuild(); });
    return !items.empty();
}

bool InboxDesignModelSettings::TryGet(std::vector<InboxNewsFeedInfo>& items) const {
    items = Settings().NewsFeedInfos;
    std::erase_if(items, [](const InboxInfoBase& item) { return !item.IsForThisBuild(); });
    return !items.empty();
}

std::shared_ptr<InboxInfoBase> InboxDesignModelSettings::Get(const Guid& id) const {
    std::shared_ptr<InboxInfoBase> result;
    const auto search = [&]<class Item>(const std::vector<Item>& items) {
        const auto found = std::ranges::find(items, id, &Item::Id);
        // Copies the letter as its own type, so nothing of it is cut off behind the base pointer.
        // Letters for other builds are found as well.
        if (!result && found != items.end()) result = std::make_shared<Item>(*found);
    };
    search(Settings().ContentUpdateItems);
    search(Settings().NewsFeedInfos);
    search(Settings().NewsFeedRewards);
    return result;
}

}  // namespace game
