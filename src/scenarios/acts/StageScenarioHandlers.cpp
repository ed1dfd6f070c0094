/*
 * Plays the acts that change the stage rather than the map: black bars, blackout, HUD, screen
 * lock, windows and analytics. Most of these finish within the call and complete their act at
 * once. Bars and blackout take time, and hold the scene up only if the act has WaitForCompletion
 * set. The screen lock outlasts its own act and is released when the whole group is done.
 */
#include <algorithm>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "engine/Engine.h"
#include "engine/tween/Tweens.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/acts/BlackBars.h"
#include "scenarios/acts/TutorialTimerScenarioHandler.h"
#include "scenarios/records/StageActs.h"
#include "ui/BlackoutManager.h"
#include "ui/HUDManager.h"
#include "ui/LockScreenManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/HUDBehavioursHandler.h"

namespace game {
namespace {

class BlackBarsScenarioHandler : public ScenarioHandlerOf<BlackBarsDataPackage> {
    void OnInitialize() override { _blackBars.InitializeBinder(Managers()); }
    void OnDispose() override { _blackBars.Hide(0); }

    void OnRunAct(BlackBarsDataPackage& data, const ScenarioAct& act) override {
        // The next scene would show the bars again at once.
        if (!data.Show && Scenarios().Director().IsStorySceneNext()) return Complete(act.Id);
        // The id is captured by value, because the callback can run after this method has returned
        // and the reference to the act may no longer hold.
        const auto done = whileAlive(this, [this, id = act.Id] { Complete(id); });
        data.Show ? _blackBars.Show(data.Duration, done) : _blackBars.Hide(data.Duration, done);
        if (!act.WaitForCompletion) Complete(act.Id);
    }
    void OnSkipAct(BlackBarsDataPackage&, const ScenarioAct& act) override {
        // Skipping leaves the bars hidden at once, even if the act was to show them.
        _blackBars.Hide(0);
        Complete(act.Id);
    }

    BlackBarsHolder _blackBars;
};

class BlackoutScenarioHandler : public ScenarioHandlerOf<BlackoutDataPackage> {
    // The first act starts only after this frame. A scene that begins in the dark is darkened here, or the
    // map would be seen for a moment.
    void OnNewScenario(const Scenario& scenario) override {
        // Acts of the black bars don't count as the beginning. With bars, then a blackout, the
        // scene is darkened here; with bars, then a character, it isn't, since the first act that
        // counts has other data and the cast gives null.
        const auto first = std::ranges::find_if(
            scenario.Acts, [](const ScenarioAct& act) { return act.Actor != ScenarioActor::BlackBars; });
        if (first == scenario.Acts.end()) return;
        const auto* dark = dynamic_cast<const BlackoutDataPackage*>(first->Data.get());
        // Only a blackout without a fade is brought forward. One with a fade is meant to be seen
        // coming, so it waits for its act. The act itself calls Show again with the same data.
        if (dark && dark->Enable && dark->FadeTime == 0) Show(*dark);
    }
    void Show(const BlackoutDataPackage& data) const {
        BlackoutManager().Show(data.FadeTime, data.BackgroundLeft, data.BackgroundRight, data.Text);
    }
    void OnRunAct(BlackoutDataPackage& data, const ScenarioAct& act) override {
        if (data.Enable) {
            Show(data);
        } else {
            BlackoutManager().Hide(data.FadeTime);
        }
        // The fade goes on either way. With a FadeTime of 0.5 a waiting act completes 0.5 seconds
        // later, any other right now.
        if (!act.WaitForCompletion) return Complete(act.Id);
        Engine::Tweens().Delay(this, data.FadeTime, [this, id = act.Id] { Complete(id); });
    }
    void OnSkipAct(BlackoutDataPackage&, const ScenarioAct& act) override {
        // A skipped blackout ends in the light, whether the act was to darken the screen or not.
        BlackoutManager().Hide(0);
        Complete(act.Id);
    }
};

class HudScenarioHandler : public ScenarioHandlerOf<HudDataPackage> {
    void OnRunAct(HudDataPackage& data, const ScenarioAct& act) override {
        HUDBehavioursHandler& hud = HUDManager().Behaviours();
        // None stands for the HUD as a whole, any other item for that part alone.
        if (data.Item == HUDItem::None) {
            data.Show ? hud.Show() : hud.Hide();
        } else {
            data.Show ? hud.Show(data.Item) : hud.Hide(data.Item);
        }
        Complete(act.Id);
    }
};

class LockScreenScenarioHandler : public ScenarioHandlerOf<LockScreenDataPackage> {
    void OnRunAct(LockScreenDataPackage&, const ScenarioAct& act) override {
        LockScreenManager().Lock(*this);
        // Completing the act doesn't unlock the screen: the lock covers the other acts of the
        // group too, until OnGroupComplete.
        Complete(act.Id);
    }
    void OnGroupComplete() override {
        // The end of a group is announced to all handlers, also when no act of it locked the
        // screen, so the lock is checked first.
        if (LockScreenManager().IsLocked(*this)) LockScreenManager().Unlock(*this);
    }
};

// --- windows ---

struct WindowCloseAllAction : ScenarioActActionOf<WindowCloseAllData> {
    void OnRun() override { WindowsManager().CloseAll(); }
};

class WindowScenarioHandler : public ScenarioHandlerOf<WindowDataPackage> {
    void OnRunAct(WindowDataPackage& data, const ScenarioAct& act) override {
        // The action never calls Complete itself, hence the false. The handler of waits passes
        // true, as its actions complete themselves.
        RunActionFor<WindowCloseAllAction>(data.Action, act, false);
    }
};

// --- analytics ---

struct AnalyticsTutorialAction : ScenarioActActionOf<AnalyticsTutorialData> {
    void OnRun() override { AnalyticsManager().AnalyticsHandler().Tutorial(Data->Id); }
};

class AnalyticsScenarioHandler : public ScenarioHandlerOf<AnalyticsDataPackage> {
    void OnRunAct(AnalyticsDataPackage& data, const ScenarioAct& act) override {
        RunActionFor<AnalyticsTutorialAction>(data.Action, act, false);
    }
};

const ScenarioHandlers<BlackBarsScenarioHandler, BlackoutScenarioHandler, HudScenarioHandler,
                       LockScreenScenarioHandler, WindowScenarioHandler, AnalyticsScenarioHandler,
                       TutorialTimerScenarioHandler>
    handlers;

}  // namespace
}  // namespace game
