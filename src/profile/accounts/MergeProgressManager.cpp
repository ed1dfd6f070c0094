#include "profile/accounts/MergeProgressManager.h"

#include <memory>
#include <utility>

#include "core/records/Define.h"
#include "core/states/GameStateManager.h"
#include "net/InternetConnectionManager.h"
#include "net/NetCommandDefaultErrorHandler.h"
#include "net/NetData.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "profile/UserManager.h"
#include "profile/accounts/FacebookManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/CommonInfoWindowData.h"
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
    // Without the account's profile there is nothing to choose.
    if (_data.Platform == MergePlatform::Facebook && IsActiveMerge() && _data.Result->ConflictProfile) {
        const PublicProfile& other = *_data.Result->ConflictProfile;
        if (other.Id != UserManager().UserId()) return TryOpenMergeWindow(other);
        FacebookManager().ConfirmLink();  // the player has chosen this progress, and it is here now
    }
    if (IsActiveMerge() || _data.Platform != MergePlatform::None) Save({});
    // The server's answer never came, or the login was for another progress. The player can try again.
    if (FacebookManager().IsLoggedIn() && !FacebookManager().IsLinked())
        FacebookManager().LogOutWithoutRestart();
    return false;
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
    FacebookManager().ConfirmLink();
    Save({});
    NetManager().Profile().SendFull();  // another device may ask for it from now on
    _end.Invoke();
    _complete.Invoke();
}

void MergeProgressManager::ParseError(const NetData& data) {
    _startsAnew = false;
    if (IsLoginOver(data)) {
        GiveUp();
        return UserManager().AuthorizeUser();  // the player's next try needs a valid session
    }
    // If the server gives no session at all, the player's choice can't be sent.
    const bool isLockedOut =
        data.Status == StatusCode::SESSION_TOKEN_ERROR && InternetConnectionManager().IsConnected();
    if (data.IsRefused() || isLockedOut) return GiveUp();
    if (!IsActiveMerge()) {
        // Nothing is linked. Logged out, the player sees that and can try again.
        FacebookManager().LogOutWithoutRestart();
        NetCommandDefaultErrorHandler(*this).ExecuteInfoError(data);
    }
    _error.Invoke(data);
}

// Whether the session has ended and nothing else deals with that: a running game starts over after a 401.
bool MergeProgressManager::IsLoginOver(const NetData& data) const {
    const bool isPlaying = GameStateManager().Current().Is({GameState::Renovation, GameState::Restart});
    return data.Status == StatusCode::UNAUTHORIZED && !isPlaying;
}

// Drops the choice, whose window the player could never leave. The account's next login offers it again.
void MergeProgressManager::GiveUp() {
    Save({});
    FacebookManager().LogOutWithoutRestart();
    _end.Invoke();
    WindowsManager().ForceOpen(WindowType::UI_Window_CommonInfo, ServerErrorInfoWindowData());
    // On the launch screen the player may want to log in again before he plays.
    if (GameStateManager().Current() != GameState::Startup) _complete.Invoke();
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
