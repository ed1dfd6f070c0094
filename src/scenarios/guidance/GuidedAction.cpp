#include "scenarios/guidance/GuidedAction.h"

#include <ranges>
#include <utility>

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "scenarios/guidance/LessonView.h"
#include "ui/UILayers.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowTraits.h"

namespace game {

void GuidedAction::OnRun() {
    _back.InitializeBinder(Managers());
    _reminder.InitializeBinder(Managers());
    _cover = &ScreenBlocker::Cover(*this, UILayer::WINDOWS_UNDERHUD, "GuidanceCover");
    _cover->Object().SetAsFirstSibling();
    _watching.Add(GlobalTimersManagers().TimerManager().TICK(), on<&GuidedAction::Watch>(this));
    _watching.Add(WindowsManager().OPEN(), on<&GuidedAction::OnWindowOpened>(this));
    if (TakesMap() || !IsPlacing(*this)) OpenMap(*this);
    Begin();
    Watch();
}

void GuidedAction::Watch() {
    const Chance chance = _isHindered ? Chance::Never : Look();
    if (chance == Chance::Done) return Complete();
    if (chance == Chance::Busy) GetOn();
    if (chance == Chance::Never || IsTriedInVain()) return GiveUp();
    SetShown(chance == Chance::Now);
    _isBusy = chance == Chance::Busy;
    // Without the map the player couldn't put down what is being placed.
    if (_cover) _cover->Object().SetActive(IsMasked() && !IsPlacing(*this));
    if (chance != Chance::Away) {
        _timesLedBack = 0;
        _secondsLost = _secondsCovered = 0;
        return _back.Hide();
    }

    // What is to be done is out of sight. The player is led back soon after all windows have closed.
    constexpr float Patience = 0.5f, Longest = 3;
    constexpr int MostTimesLedBack = 3;
    if (_back.IsShown()) return;  // the player is on the way
    if (WindowsManager().State() != StateWindowManager::Free || WindowsManager().IsQueueExist()) {
        _secondsLost = 0;
        _secondsCovered += TimeSeen();
        if (_secondsCovered <= Longest) return;
        // Windows are left to the player. But some close only by a tap on the map; since the map is covered,
        // they are closed here.
        _secondsCovered = 0;
        LocationManager().Input().PointerDeselect();
        return;
    }
    _secondsCovered = 0;
    _secondsLost += TimeSeen();
    if (_secondsLost < Patience) return;
    if (_timesLedBack < MostTimesLedBack && LeadBack()) {
        ++_timesLedBack;
        _secondsLost = 0;
    } else if (_secondsLost > Longest) {
        GiveUp();
    }
}

// The last way out when the player can't do what is asked for, whatever the reason: after many taps in vain
// the scene ends. By then even children who tap at random have long found what to do.
bool GuidedAction::IsTriedInVain() {
    constexpr int MostTaps = 60;
    constexpr float Pause = 3;  // seconds in which only one tap counts
    if (!IsMasked() && !Scenarios().Director().Processing()) return false;  // the player is free
    const bool isTouched = !Engine::Input().Touches().empty();
    _sinceVainTap += TimeSeen();
    if (isTouched && !_isTouched && _sinceVainTap >= Pause) {
        ++_vainTaps;
        _sinceVainTap = 0;
    }
    _isTouched = isTouched;
    return _vainTaps >= MostTaps && !isTouched;
}

void GuidedAction::SetShown(bool isShown) {
    if (std::exchange(_isShown, isShown) == isShown) return;
    if (isShown) {
        _back.Hide();
        Show();
    } else {
        Hide();
        if (_blocker) _blocker->Object().Destroy();
        _reminder.Hide();
    }
}

bool GuidedAction::LeadBack() {
    if (!Trail) return false;
    for (const auto& tap : *Trail | std::views::reverse) {
        _back.Aim(tap);
        if (!_back.IsInReach()) continue;
        _back.Show([] {});
        return true;
    }
    return false;
}

void GuidedAction::OnWindowOpened(WindowType type) {
    // Windows on the overlay, such as the choice between two progresses, have nothing to do with a lesson.
    if (TraitsOf(type).Layer != UILayer::OVERLAY && IsHinderedBy(type)) _isHindered = true;
}

void GuidedAction::GiveUp() {
    MVC::Log::Info(Channel::Scenario, "The player can't do that");
    Scenarios().Director().CutShort();
}

void GuidedAction::LeaveOnly(const SceneObject& object) {
    if (_blocker) _blocker->Object().Destroy();
    _blocker = &ScreenBlocker::Cover(*this, UILayer::POPUP, "GuidanceBlocker");
    _blocker->Exception = &object;
    _blocker->OnPressed = [this](bool) { _reminder.Hide(); };
    _blocker->OnTap = [this] {
        if (_blocker->Exception && _blocker->Exception->Rectangle()) _reminder.Flash(*_blocker->Exception);
        LessonView::RemindAll(_blocker->Object());
    };
}

void GuidedAction::OnComplete() {
    _watching.Clear();
    _back.Hide();
    _reminder.Hide();
    if (std::exchange(_isShown, false)) Hide();
    if (_blocker) _blocker->Object().Destroy();
    if (_cover) _cover->Object().Destroy();
    if (LocationManager().Input().State() == LocationInputHandlerState::Normal) CloseMap(*this);
}

}  // namespace game
