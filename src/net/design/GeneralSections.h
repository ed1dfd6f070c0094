#pragma once

#include "net/design/DesignEntity.h"
#include "net/records/InboxRecords.h"

namespace game {

// The small sections of the configuration: supported versions, the server, the invitation to the community
// and the letters that every player gets.

// Bits: a thing is meant for a build when all bits of the build are among its own.
enum class Platform : int { None = 0, Android = 1, iOs = 2, All = 3 };
bool IsForThisPlatform(Platform platforms);

struct AppVersion {
    std::string Version;
    Platform Platforms = Platform::None;

    static constexpr auto members() { return fields<&AppVersion::Version, &AppVersion::Platforms>; }
};

struct AppVersionSettings : DesignEntity {
    std::vector<AppVersion> Versions;

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&AppVersionSettings::Versions>);
    }
};

struct ServerSettings : DesignEntity {
    Duration ClientSyncInterval;
    int DesignModelVersion = 0;  // told to analytics
    std::vector<std::string> BotNames;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&ServerSettings::ClientSyncInterval, &ServerSettings::DesignModelVersion,
                               &ServerSettings::BotNames>);
    }
};

struct JoinUsConfiguration : DesignEntity {
    std::string LocationType;  // the button shows once this scenario is completed
    int ScenarioId = 0;
    std::string Link;
    game::IconStack IconStack = game::IconStack::Right;
    int IconPriority = 0;
    std::vector<ResourceAmount> Reward;

    static constexpr auto members() {
        using T = JoinUsConfiguration;
        return describe(
            base<DesignEntity>(),
            fields<&T::LocationType, &T::ScenarioId, &T::Link, &T::IconStack, &T::IconPriority, &T::Reward>);
    }
};

struct JoinUsSettings : DesignEntity {
    JoinUsConfiguration Discord;

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&JoinUsSettings::Discord>);
    }
};

// A letter of the configuration.
struct InboxInfoBase : IInboxItem {
    std::string ClientVersion;  // both must be those of the running build
    game::Platform Platform = game::Platform::None;
    DateTime ActivationTime;
    std::string Body;  // like the title the key of a text
    std::string Button;
    std::string Image;

    bool IsForThisBuild() const;
    bool IsActive(DateTime now) const final { return now >= ActivationTime && IsOnActive(now); }
    virtual bool IsOnActive(DateTime now) const = 0;

    static constexpr auto members() {
        using T = InboxInfoBase;
        return describe(
            base<IInboxItem>(),
            fields<&T::ClientVersion, &T::Platform, &T::ActivationTime, &T::Body, &T::Button, &T::Image>);
    }
};

// Comes after an update of the game.
struct InboxContentUpdateInfo : InboxInfoBase {
    std::string Link;
    std::vector<ResourceAmount> Gifts;

    InboxItemType Type() const override { return InboxItemType::ContentUpdateInfo; }
    bool IsOnActive(DateTime) const override { return !Gifts.empty(); }

    static constexpr auto members() {
        return describe(base<InboxInfoBase>(),
                        fields<&InboxContentUpdateInfo::Link, &InboxContentUpdateInfo::Gifts>);
    }
};

struct InboxNewsFeedReward : InboxInfoBase {
    std::vector<ResourceAmount> Gifts;

    InboxItemType Type() const override { return InboxItemType::NewsFeedReward; }
    bool IsOnActive(DateTime) const override { return !Gifts.empty(); }

    static constexpr auto members() {
        return describe(base<InboxInfoBase>(), fields<&InboxNewsFeedReward::Gifts>);
    }
};

struct InboxNewsFeedInfo : InboxInfoBase {
    std::string Link;
    game::DeleteCondition DeleteCondition = game::DeleteCondition::Manual;
    DateTime ExpirationDate;  // no longer active at this very moment

    InboxItemType Type() const override { return InboxItemType::NewsFeedInfo; }
    bool IsOnActive(DateTime now) const override {
        return DeleteCondition != game::DeleteCondition::ByExpiration || ExpirationDate > now;
    }

    static constexpr auto members() {
        return describe(base<InboxInfoBase>(),
                        fields<&InboxNewsFeedInfo::Link, &InboxNewsFeedInfo::DeleteCondition,
                               &InboxNewsFeedInfo::ExpirationDate>);
    }
};

struct InboxSettings : DesignEntity {
    bool Enabled = false;
    std::vector<InboxContentUpdateInfo> ContentUpdateItems;
    std::vector<InboxNewsFeedReward> NewsFeedRewards;
    std::vector<InboxNewsFeedInfo> NewsFeedInfos;

    // Updates, then infos, then rewards.
    std::vector<const InboxInfoBase*> All() const;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&InboxSettings::Enabled, &InboxSettings::ContentUpdateItems,
                               &InboxSettings::NewsFeedRewards, &InboxSettings::NewsFeedInfos>);
    }
};

}  // namespace game
