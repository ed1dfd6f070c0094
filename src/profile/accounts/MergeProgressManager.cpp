#include "profile/accounts/MergeProgressManager.h"

#include <memory>
#include <utility>

#include "core/records/Define.h"
#include "core/states/GameStateManager.h"
#include "net/NetCommandDefaultErrorHandler.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "profile/UserManager.h"
#include "profile/accounts/FacebookManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/MergeWindowsData.h"

namespace game {

static const Records<MergePlatform, MergeProgress> records;

void MergeProgressManager::Initialize() {
    BaseDataManager::Initialize();
    NetReply<RegisterResult>& reply = NetManager().Facebook().Registered();
    Subscribe(reply.Received(), on<&MergeProgressManager::Parse>(this));
    Subscribe(reply.Failed(), on<&MergeProgressManager::ParseError>(this));
    Subscribe(FacebookManager().OnLoginSuccess(), on<&MergeProgressManager::OnLogin>(this));
}

bool MergeProgressManager::CheckUnfinishedMerge() {
    if (!IsActiveMerge() && _data.Platform == MergePlatform::None) return false;
    // Without a profile there is no choice. The player's own was chosen, and is here now.
    const bool isOpen = _data.Platform == MergePlatform::Facebook && IsActiveMerge() &&
                        _data.Result->ConflictProfile &&
                        _data.Result->ConflictProfile->Id != UserManager().UserId();
    if (!isOpen) {
        Save({});
        return false;
    }
    return TryOpenMergeWindow(*_data.Result->ConflictProfile);
}

// `kept` is the profile that the player has chosen, if they had to.
void MergeProgressManager::Register(const Guid& kept, bool startsAnew) {
    _startsAnew = startsAnew;
    NetManager().Facebook().Register(kept);
}

void MergeProgressManager::Parse(const RegisterResult& result) {
    if (result.ConflictProfile) {
        Save({MergePlatform::Facebook, result});
        TryOpenMergeWindow(*result.ConflictProfile);
        return;
    }
    if (std::exchange(_startsAnew, false)) {
        // The choice stays open until the other progress is here, in case the game is killed before.
        _end.Invoke();
        GameStateManager().SetCurrent(GameState::Reset);
        return;
    }
    Save({});
    _end.Invoke();
    _complete.Invoke();
}

void MergeProgressManager::ParseError(const NetData& data) {
    _startsAnew = false;
    if (!IsActiveMerge()) {
        // Nothing is linked. Logged out, the player sees that and can try again.
        FacebookManager().LogOutWithoutRestart();
        NetCommandDefaultErrorHandler(*this).ExecuteInfoError(data);
    }
    _error.Invoke(data);
}

bool MergeProgressManager::TryOpenMergeWindow(const PublicProfile& profile) {
    WindowsManager().ForceOpen(WindowType::UI_Window_MergeProgress,
                               std::make_shared<MergeWindowsData>(
                                   profile, whileAlive(this, [this] { Register(UserManager().UserId()); }),
                                   whileAlive(this, [this](const Guid& id) { Register(id, true); })));
    return WindowsManager().CurrentType() == WindowType::UI_Window_MergeProgress;
}

void MergeProgressManager::Save(MergeProgress data) {
    _data = std::move(data);
    DataUpdated(true);
}

}  // namespace game
