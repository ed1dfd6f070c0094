#pragma once

#include <memory>
#include <vector>

#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/ScreenBlocker.h"
#include "scenarios/guidance/TapGuide.h"

namespace game {

// What the player has been asked to tap in this scene so far, and so how one gets to where the scene is now.
using GuidanceTrail = std::vector<std::shared_ptr<const UserActionClickData>>;

// What all acts have in common that ask the player to do something. A scene goes on when the game itself
// tells that it has happened; the player's own taps and drags do it, and nothing is done in their place.
//
// While such an act waits, nothing but what it asks for takes touches, unless it has no mask. Yet nobody who
// taps at random can lock the game: in every frame Look tells what chance the player has, and Chance says
// what follows. Where the player can do nothing else, many taps in vain end the scene.
//
// However an act ends, nothing of it stays on the screen.
class GuidedAction : public ScenarioActAction {
public:
    std::shared_ptr<GuidanceTrail> Trail;

    // The player sees what is to be done, or is doing it.
    bool IsInSight() const { return _isShown || _isBusy; }

    // How things stand with what the player is asked to do, and what follows.
    enum class Chance {
        Now,    // what is to be done is in sight: hands, masks, arrows and bubbles show it
        Away,   // it isn't: when no window is open, the player is led back, or the scene ends if that fails
        Later,  // it will come by itself: nothing is shown until then
        Busy,   // the player is at it: only arrows and bubbles stay
        Done,   // or not needed: the scene goes on
        Never,  // it can't be done any more: the scene ends, and the player is free
    };

protected:
    // --- for the kinds ---

    virtual void Begin() {}
    virtual Chance Look() = 0;  // asked every frame
    virtual void Show() = 0;    // how it is done
    virtual void Hide() = 0;    // may come twice
    virtual bool IsMasked() const { return true; }
    // Whether the map has to be free: what the player is just placing there is put back then. An act at a
    // button leaves it, since the button may belong to the placing.
    virtual bool TakesMap() const { return true; }
    // Brings the player back to where it can be done. False when there is no way.
    virtual bool LeadBack();
    void GetOn() { _vainTaps = 0; }  // the player has done a part of it
    // Whether a window of this type shows that the player can't do it, as when something is missing. Once one
    // has opened, the chance is Never.
    virtual bool IsHinderedBy(WindowType) const { return false; }

    // Keeps all touches but those on this object.
    void LeaveOnly(const SceneObject& object);
    ScreenBlocker* Blocker() const { return _blocker.Get(); }

    void OnRun() final;
    void OnComplete() override;

private:
    void Watch();
    bool IsTriedInVain();
    void SetShown(bool isShown);
    void OnWindowOpened(WindowType type);
    void GiveUp();

    Subscriptions _watching;
    TapGuide _back;
    ShowMaskAction _reminder;     // of what is to be dragged
    Ref<ScreenBlocker> _cover;    // of the map
    Ref<ScreenBlocker> _blocker;  // of everything
    bool _isShown = false;
    bool _isBusy = false;
    bool _isHindered = false;
    bool _isTouched = false;
    int _vainTaps = 0;        // since it began, or the player last got on
    float _sinceVainTap = 0;  // seconds
    // While the chance is Away:
    int _timesLedBack = 0;
    float _secondsLost = 0;     // without any window
    float _secondsCovered = 0;  // by windows
};

template <class T>
class GuidedActionOf : public GuidedAction {
public:
    using Record = T;
    static constexpr bool TakesTime = true;

    std::shared_ptr<const T> Data;
};

}  // namespace game
