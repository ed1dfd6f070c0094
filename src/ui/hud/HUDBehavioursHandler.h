#pragma once

#include "core/managers/BaseHandler.h"
#include "core/types/LocationType.h"
#include "ui/WindowType.h"
#include "ui/hud/HUDItem.h"

namespace game {

struct Scenario;

// What the items of the HUD are told.
enum class HUDSignal {
    LocationLoad,    // another location is coming
    LocationChange,  // the other location is about to begin
    Triggered,       // a window has opened, or the last one has closed: look again
    Show,            // a scenario shows or hides the whole HUD
    Hide,
    ShowItem,  // or one item
    HideItem,
    ScenarioShowsItem,    // as ShowItem, but also while the scenario lets the player play on
    AppearanceTriggered,  // the player has come further: an item may appear for the first time
};

enum class HUDBehaviourType { Default, Scenario, ScenarioPrediction };

// Turns what happens in the game into signals for the items of the HUD. While the player plays they follow
// the windows; while a story scene runs, or is about to, the HUD is hidden but for what the scene shows.
class HUDBehavioursHandler : public BaseHandler {
public:
    // The item is None where the signal is for all.
    Listeners<HUDSignal, HUDItem>& Signals() { return _signals; }

    // --- for scenarios ---

    void Show() { FromScenario(HUDSignal::Show); }
    void Hide() { FromScenario(HUDSignal::Hide); }
    void Show(HUDItem item);
    void Hide(HUDItem item) { FromScenario(HUDSignal::HideItem, item); }

    // To be called when an offer or an event has come, whose item may now appear. What quests, scenarios,
    // levels and bonuses bring is noticed here.
    void CheckAppearance() { Raise(HUDSignal::AppearanceTriggered); }
    // The same, but with no window open the item appears at once, not only after the next one has closed.
    void CheckAppearanceNow() {
        CheckAppearance();
        OnTriggered();
    }

    void OnInitialize() override;

private:
    void Raise(HUDSignal signal, HUDItem item = HUDItem::None) { _signals.Invoke(signal, item); }
    void FromScenario(HUDSignal signal, HUDItem item = HUDItem::None);
    void SetBehaviour(HUDBehaviourType type);

    void OnLocationLoad() { Raise(HUDSignal::LocationLoad); }
    void OnLocationChange() { Raise(HUDSignal::LocationChange); }
    void OnWindowClose(WindowType type);
    void OnWindowOpen(WindowType);
    void OnTriggered();
    void OnScenarioRan(const Scenario&) { SetBehaviour(HUDBehaviourType::Scenario); }
    void OnScenarioComplete(const Scenario&);
    // A scenario is likely to start within moments; or will not after all.
    void OnScenarioPredicted();
    void OnScenarioUnlikely();
    void OnScenarioProgress(LocationType, int) { CheckAppearanceNow(); }
    void OnQuestProgress(const std::string&) { CheckAppearanceNow(); }
    void OnLevelUp(int) { CheckAppearance(); }

    HUDBehaviourType _behaviour = HUDBehaviourType::Default;
    OneListener<HUDSignal, HUDItem> _signals;
};

}  // namespace game
