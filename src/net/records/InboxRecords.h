#pragma once

#include <string>
#include <vector>

#include "net/records/Amounts.h"

namespace game {

// The letters of the inbox, and what is remembered of each.

enum class InboxItemType : int {
    SupportInfo,
    SupportReward,
    ContentUpdateInfo,
    NewsFeedReward,
    NewsFeedInfo
};

// When a letter without gifts goes away.
enum class DeleteCondition : int {
    Manual,  // once its link was opened, or at once when it has none
    Auto,
    ByExpiration,
};

// Any letter, be it from the server or from the configuration (net/design/GeneralSections.h).
struct IInboxItem {
    virtual ~IInboxItem() = default;
    virtual InboxItemType Type() const = 0;
    virtual bool IsActive(DateTime now) const = 0;

    Guid Id;
    DateTime CreatedOn;
    std::string Title;
    std::string PreviewImage;

    static constexpr auto members() {
        using T = IInboxItem;
        return fields<&T::Id, &T::CreatedOn, &T::Title, &T::PreviewImage, &T::Type>;
    }
};

struct ServerInboxItem : IInboxItem {};

struct SupportInboxItemBase : ServerInboxItem {
    std::string Body;  // like the title the key of a text
    std::string Button;
    std::string Image;

    static constexpr auto members() {
        return describe(
            base<ServerInboxItem>(),
            fields<&SupportInboxItemBase::Body, &SupportInboxItemBase::Button, &SupportInboxItemBase::Image>);
    }
};

struct SupportRewardInboxItem : SupportInboxItemBase {
    std::vector<ResourceReward> Gifts;

    InboxItemType Type() const override { return InboxItemType::SupportReward; }
    bool IsActive(DateTime) const override { return !Gifts.empty(); }

    static constexpr auto members() {
        return describe(base<SupportInboxItemBase>(), fields<&SupportRewardInboxItem::Gifts>);
    }
};

struct SupportInfoInboxItem : SupportInboxItemBase {
    game::DeleteCondition DeleteCondition = game::DeleteCondition::Manual;
    DateTime ExpirationDate;  // still active at this very moment
    std::string Link;

    InboxItemType Type() const override { return InboxItemType::SupportInfo; }
    bool IsActive(DateTime now) const override { return ExpirationDate >= now; }

    static constexpr auto members() {
        return describe(base<SupportInboxItemBase>(),
                        fields<&SupportInfoInboxItem::DeleteCondition, &SupportInfoInboxItem::ExpirationDate,
                               &SupportInfoInboxItem::Link>);
    }
};

// A letter of a kind that this version does not know. It waits for a version that does.
struct UnknownInboxItem : ServerInboxItem {
    InboxItemType Type() const override { return InboxItemType::SupportInfo; }
    bool IsActive(DateTime) const override { return false; }
};

struct RemoteInboxItem {
    bool Read = false;
    bool Removed = false;

    static constexpr auto members() { return fields<&RemoteInboxItem::Read, &RemoteInboxItem::Removed>; }
};

struct LocalInboxItem {
    bool Read = false;
    bool Removed = false;
    DateTime CreatedOn;  // when it was first listed

    static constexpr auto members() {
        return fields<&LocalInboxItem::Read, &LocalInboxItem::Removed, &LocalInboxItem::CreatedOn>;
    }
};

// The player's letters, by their ids.
struct InboxData {
    Table<Guid, LocalInboxItem> Local;    // from the configuration
    Table<Guid, RemoteInboxItem> Remote;  // from the server
    bool IsUpdateLetterDue = false;  // the game was updated, and the configuration had no letter for that

    static constexpr auto members() {
        return fields<&InboxData::Local, &InboxData::Remote, &InboxData::IsUpdateLetterDue>;
    }
};

// Letters of the server that were put away, and whose gifts are in the progress. The server may still keep
// them.
struct TakenLettersData {
    std::vector<Guid> Letters;

    static constexpr auto members() { return fields<&TakenLettersData::Letters>; }
};

}  // namespace game
