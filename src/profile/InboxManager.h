#pragma once

#include <memory>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "net/records/InboxRecords.h"

namespace game {

struct ClientProfile;
struct DeleteInboxItemResponse;
struct GetInboxResponse;
struct NetData;

// Remembers which letters the player has read and put away.
class InboxStorage : public BaseDataHandler<InboxData>, public IProfileOwner<ClientProfile> {
public:
    // Which of the server's letters were removed is saved with the progress, as their gifts are: the server
    // deletes them only later, perhaps when another device asks for it.
    void Parse(const ClientProfile& profile) override;
    void Give(ClientProfile& profile) const override;

protected:
    std::string FILE_NAME() const override { return "Inbox"; }
};

struct InboxItemData {
    bool New = false;  // not read yet
    std::shared_ptr<IInboxItem> Item;
};

// One of the two places that letters come from.
class InboxHandler : public BaseHandler {
public:
    explicit InboxHandler(InboxStorage& storage) : _storage(storage) {}

    virtual std::vector<InboxItemData> Items() const = 0;
    int NewItemsCount() const;
    virtual void MarkAsRead(const Guid& id) = 0;
    // Removes the letter for good.
    virtual void MarkAsRemove(const Guid& id) = 0;

protected:
    InboxStorage& _storage;
};

// Letters that people of the support have written to this player. They are fetched after each login,
// and when the player comes back to the game.
class RemoteInbox : public InboxHandler {
public:
    using InboxHandler::InboxHandler;

    std::vector<InboxItemData> Items() const override;
    void MarkAsRead(const Guid& id) override;
    void MarkAsRemove(const Guid& id) override;

    void OnInitialize() override;

private:
    void OnSession();
    void OnFailed(const NetData& data);
    void Fetch();
    void Parse(const GetInboxResponse& response);
    void DeleteTaken();
    void ParseDeleted(const DeleteInboxItemResponse& response);

    std::vector<std::shared_ptr<IInboxItem>> _items;
    std::vector<Guid> _onServer;  // also those that were put away here
    bool _isFirst = false;        // the session's first request has no answer yet
    bool _isRefused = false;      // the session's first request was refused
};

// Letters of the configuration, which every player of this version gets.
class LocalInbox : public InboxHandler {
public:
    using InboxHandler::InboxHandler;

    std::vector<InboxItemData> Items() const override;
    void MarkAsRead(const Guid& id) override;
    void MarkAsRemove(const Guid& id) override;

    void OnInitialize() override;

private:
    void OnUpdated();
    void ForgetOldItems();
    void CreateItems();
    void CreateItem(const Guid& id);
};

// The player's letters: news, answers and gifts.
class InboxManager : public BaseManager {
public:
    RemoteInbox& Remote() const { return *_remote; }
    LocalInbox& Local() const { return *_local; }
    InboxStorage& Storage() const { return *_storage; }
    int NewItemsCount() const { return _remote->NewItemsCount() + _local->NewItemsCount(); }

    void InitializeHandlers() override;

private:
    InboxStorage* _storage = nullptr;
    RemoteInbox* _remote = nullptr;
    LocalInbox* _local = nullptr;
};

}  // namespace game
