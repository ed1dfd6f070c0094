#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Tells the game what the engine tells the application: start, frames, focus, pause and quit. On pause
// and quit the player's data is saved after everybody was told.
class ApplicationBehaviourManager : public BaseManager {
public:
    Listeners<>& PAUSE() { return _pauseListener; }
    Listeners<>& OnUpdate() { return _updateListener; }
    Listeners<>& RESUME() { return _resumeListener; }
    Listeners<>& START() { return _startListener; }
    Listeners<>& QUIT() { return _quitListener; }
    Listeners<bool>& FOCUS() { return _focusListener; }  // true when focus is gained

    void OnStart() { _startListener.Invoke(); }
    void Update() { _updateListener.Invoke(); }
    void OnFocus(bool focus) { _focusListener.Invoke(focus); }
    void OnPause();
    void OnResume() { _resumeListener.Invoke(); }
    void OnQuit();

private:
    OneListener<> _pauseListener;
    OneListener<> _updateListener;
    OneListener<> _resumeListener;
    OneListener<> _startListener;
    OneListener<> _quitListener;
    OneListener<bool> _focusListener;
};

}  // namespace game
