#include "profile/InboxManager.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "core/clock/DateHelper.h"
#include "core/data/StorageManager.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "engine/base/Contains.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/records/ClientProfile.h"
#include "net/records/Messages.h"
#include "profile/UserManager.h"

namespace game {
namespace {

// Forgets letters that are no longer listed, but not removed ones: an answer that was already on its way, or
// the next configuration, may list those once more.
template <class Letters>
void KeepOnly(Letters& letters, const std::vector<Guid>& ids) {
    letters.RemoveIf(
        [&](const Guid& id, const auto& letter) { return !letter.Removed && !Contains(ids, id); });
}

// False when there is no such letter, or it has the mark already.
template <class Letter>
bool Mark(Table<Guid, Letter>& letters, const Guid& id, bool Letter::*flag) {
    Letter* letter = letters.Find(id);
    return letter && !std::exchange(letter->*flag, true);
}

}  // namespace

void InboxManager::InitializeHandlers() {
    _storage = &AddHandler(std::make_unique<InboxStorage>());
    _remote = &AddHandler(std::make_unique<RemoteInbox>(*_storage));
    _local = &AddHandler(std::make_unique<LocalInbox>(*_storage));
}

void InboxStorage::Parse(const ClientProfile& profile) {
    if (!profile.TakenLettersData) return;
    for (auto& [id, letter] : Data().Remote)
        letter.Removed = false;  // the progress that was taken over may lack its gifts
    for (const Guid& id : profile.TakenLettersData->Letters)
        Data().Remote.Set(id, {.Read = true, .Removed = true});
    DataUpdated();
}

void InboxStorage::Give(ClientProfile& profile) const {
    profile.TakenLettersData = std::make_shared<TakenLettersData>();
    for (const auto& [id, letter] : Data().Remote)
        if (letter.Removed) profile.TakenLettersData->Letters.push_back(id);
}

int InboxHandler::NewItemsCount() const {
    return int(std::ranges::count_if(Items(), &InboxItemData::New));
}

// --- from the server ---

void RemoteInbox::OnInitialize() {
    Subscribe(NetManager().OnSessionTokenChange(), on<&RemoteInbox::OnSession>(this));
    Subscribe(NetManager().Inbox().Items().Received(), on<&RemoteInbox::Parse>(this));
    Subscribe(NetManager().Inbox().Items().Failed(), on<&RemoteInbox::OnFailed>(this));
    Subscribe(NetManager().Inbox().Deleted().Received(), on<&RemoteInbox::ParseDeleted>(this));
    Subscribe(NetManager().Profile().Stored(), on<&RemoteInbox::DeleteTaken>(this));
    Subscribe(ApplicationBehaviourManager().RESUME(), on<&RemoteInbox::Fetch>(this));
}

// Each new session fetches the letters. If its first request is refused, the server refuses the inbox and not
// the session. Then the next session doesn't ask, or one login would follow another for ever.
void RemoteInbox::OnSession() {
    _isFirst = !std::exchange(_isRefused, false);
    if (_isFirst) Fetch();
}

void RemoteInbox::OnFailed(const NetData& data) {
    _isRefused = std::exchange(_isFirst, false) && data.Status == StatusCode::UNAUTHORIZED;
}

void RemoteInbox::Fetch() {
    // A new player may come back to the game before the first login is over, and has no account yet.
    if (!NetManager().IsAuthorized() && UserManager().AuthToken() == Guid()) return;
    NetManager().Inbox().Get();
}

void RemoteInbox::Parse(const GetInboxResponse& response) {
    _isFirst = false;
    auto& letters = _storage.Data().Remote;
    std::vector<Guid> ids;
    for (const auto& item : response.Items) {
        ids.push_back(item->Id);
        if (!letters.Find(item->Id)) letters.Set(item->Id, {});
    }
    KeepOnly(letters, ids);
    _storage.DataUpdated(true);
    _onServer = std::move(ids);
    _items.assign(response.Items.begin(), response.Items.end());
}

// A letter is deleted only when its gifts are both on the server and on the disk. Else another device, or
// this one after its battery died, might have neither the letter nor the gifts.
void RemoteInbox::DeleteTaken() {
    std::vector<Guid> taken;
    std::ranges::copy_if(_onServer, std::back_inserter(taken), [&](const Guid& id) {
        const RemoteInboxItem* letter = _storage.Data().Remote.Find(id);
        return letter && letter->Removed;
    });
    if (!taken.empty() && StorageManager().SaveToDisk()) NetManager().Inbox().Delete(std::move(taken));
}

void RemoteInbox::ParseDeleted(const DeleteInboxItemResponse& response) {
    std::erase_if(_onServer, [&](const Guid& id) { return std::ranges::count(response.Items, id) > 0; });
}

std::vector<InboxItemData> RemoteInbox::Items() const {
    std::vector<InboxItemData> items;
    for (const auto& item : _items) {
        const RemoteInboxItem* letter = _storage.Data().Remote.Find(item->Id);
        if (letter && !letter->Removed && item->IsActive(DateHelper::TimeUtcNow()))
            items.push_back({!letter->Read, item});
    }
    return items;
}

void RemoteInbox::MarkAsRead(const Guid& id) {
    if (Mark(_storage.Data().Remote, id, &RemoteInboxItem::Read)) _storage.DataUpdated(true);
}

void RemoteInbox::MarkAsRemove(const Guid& id) {
    if (!Mark(_storage.Data().Remote, id, &RemoteInboxItem::Removed)) return;
    _storage.DataUpdated(true);
    NetManager().Profile().SendFull();
}

// --- from the configuration ---

void LocalInbox::OnInitialize() {
    Subscribe(UserManager().OnProfileAppVersionChange(), on<&LocalInbox::OnUpdated>(this));
    Subscribe(DesignModelManager().OnLoaded(), on<&LocalInbox::ForgetOldItems>(this));
    Subscribe(DesignModelManager().SERVER_DATA_CHANGED(), on<&LocalInbox::CreateItems>(this));
}

// Remembers that the letter about the update is due. Without a connection it can't come yet: the
// configuration is still the old version's, which lacks it.
void LocalInbox::OnUpdated() {
    _storage.Data().IsUpdateLetterDue = true;
    _storage.DataUpdated(true);
    CreateItems();
}

void LocalInbox::ForgetOldItems() {
    KeepOnly(_storage.Data().Local, DesignModelManager().InboxSettings.AllIds());
    _storage.DataUpdated();
}

void LocalInbox::CreateItems() {
    const InboxDesignModelSettings& settings = DesignModelManager().InboxSettings;
    if (!settings.Enabled()) return;
    InboxContentUpdateInfo update;
    if (_storage.Data().IsUpdateLetterDue && settings.TryGet(update)) {
        _storage.Data().IsUpdateLetterDue = false;
        CreateItem(update.Id);
    }
    const auto create = [&]<class Item>(std::vector<Item> items) {
        settings.TryGet(items);
        for (const Item& item : items)
            CreateItem(item.Id);
    };
    create(std::vector<InboxNewsFeedReward>());
    create(std::vector<InboxNewsFeedInfo>());
}

void LocalInbox::CreateItem(const Guid& id) {
    auto& letters = _storage.Data().Local;
    if (letters.Find(id)) return;
    letters.Set(id, {.CreatedOn = DateHelper::TimeUtcNow()});
    _storage.DataUpdated(true);
}

std::vector<InboxItemData> LocalInbox::Items() const {
    std::vector<InboxItemData> items;
    for (const auto& [id, letter] : _storage.Data().Local) {
        const auto item = letter.Removed ? nullptr : DesignModelManager().InboxSettings.Get(id);
        if (!item || !item->IsActive(DateHelper::TimeUtcNow())) continue;
        item->CreatedOn = letter.CreatedOn;
        items.push_back({!letter.Read, item});
    }
    return items;
}

void LocalInbox::MarkAsRead(const Guid& id) {
    if (Mark(_storage.Data().Local, id, &LocalInboxItem::Read)) _storage.DataUpdated(true);
}

void LocalInbox::MarkAsRemove(const Guid& id) {
    if (Mark(_storage.Data().Local, id, &LocalInboxItem::Removed)) _storage.DataUpdated(true);
}

}  // namespace game
