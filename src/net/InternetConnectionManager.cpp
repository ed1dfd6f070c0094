/*
 * Keeps one state, connected or not, and runs at most one ping at a time for everybody who asks.
 * Check puts the callbacks on two waiting lists and starts a ping; Responce empties both lists,
 * settles the state and calls the list that fits the answer. The state changes in SetConnected,
 * whether the news comes from a ping, from a device without network or from the answers of the
 * game's server.
 */
#include "net/InternetConnectionManager.h"

#include <utility>

#include "core/log/Log.h"
#include "core/log/LogExtension.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "core/tasks/TaskManager.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "net/WebRequest.h"
#include "ui/WindowsManager.h"
#include "windows/data/CommonInfoWindowData.h"

namespace game {

void InternetConnectionManager::Initialize() {
    BaseManager::Initialize();
    Subscribe(ApplicationBehaviourManager().FOCUS(), on<&InternetConnectionManager::OnFocus>(this));
}

void InternetConnectionManager::OnDispose() {
    _endTrueAction.RemoveAll();
    _endFalseAction.RemoveAll();
}

void InternetConnectionManager::OnFocus(bool focus) {
    // Nobody waits for this check, so it must leave a loading window alone that another part of
    // the game may have opened.
    if (focus && !IsConnected()) Check({.CloseLoadingWindow = false});
}

void InternetConnectionManager::Check(const ConnectionCheck& check) {
    // Added before the network is looked at, so that a device without network also answers those
    // who still wait for a running ping.
    _endTrueAction.Add(check.OnSuccess);
    _endFalseAction.Add(check.OnFailure);
    if (!Engine::Device().NetworkReachable) {
        _endTrueAction.RemoveAll();
        // Taken out before the state changes, since a listener of the state may call Check again
        // and would otherwise land in the list being called.
        OneListener<> waiting = std::exchange(_endFalseAction, {});
        SetConnected(false);
        waiting.Invoke();
        return;
    }
    // A check that joins a running one must not take away what the first was to do in the end.
    _closeLoadingWindow |= check.CloseLoadingWindow;
    _showConnectionLost |= check.ShowConnectionLost;

    LogExtension::Info("Start internet connection check");
    MVC::Log::Info(Channel::InternetConnection, "<color=blue>Check Internet Connection!</color>");
    // While a ping runs, a second Check ends here, and the one Responce answers both.
    if (std::exchange(_isChecking, true)) return;
    WebRequest::Ping(TaskManager().TaskScheduler(), on<&InternetConnectionManager::Responce>(this));
}

void InternetConnectionManager::Responce(const NetData& data) {
    _isChecking = false;
    // Taken out first, since a listener may start the next check.
    OneListener<> onSuccess = std::exchange(_endTrueAction, {});
    OneListener<> onFailure = std::exchange(_endFalseAction, {});
    const bool showConnectionLost = std::exchange(_showConnectionLost, false);
    if (std::exchange(_closeLoadingWindow, false)) WindowsManager().Close(WindowType::LoadingAnimationWindow);

    const std::string status = ToString(data.Status);
    MVC::Log::Info(Channel::InternetConnection, "<color=blue>Connection Checking Responce: {0}</color>",
                   status);
    if (data.Status == StatusCode::OK) {
        // Set before the callbacks run, so that they already find the new state in IsConnected.
        SetConnected(true);
        onSuccess.Invoke();
        return;
    }
    MVC::Log::Info(Channel::InternetConnection, "{0}\n{1}", data.Error, status);
    SetConnected(false);
    if (showConnectionLost) {
        WindowsManager().Close(WindowType::LoadingAnimationWindow);
        WindowsManager().Open(WindowType::UI_Window_CommonInfo, LostConnectionInfoWindowData());
    }
    onFailure.Invoke();
    MVC::Log::Info(Channel::InternetConnection, "[InternetConnection][Responce] code {0}", status);
}

void InternetConnectionManager::ParseError(const NetData& data) {
    // A request that was not sent tells nothing about the connection. Any other status but 0 and
    // 408 counts as connected, even 500, because something has answered.
    if (data.Status != StatusCode::SESSION_TOKEN_ERROR) SetConnected(!data.IsConnectionLost());
}

void InternetConnectionManager::SetConnected(bool isConnected) {
    // Listeners hear changes only: ten good answers in a row invoke nothing, and
    // _connectionRestored needs a step from false to true.
    if (isConnected == IsConnected()) return;
    _isConnected.Invoke(isConnected);
    if (isConnected) _connectionRestored.Invoke();
}

}  // namespace game
