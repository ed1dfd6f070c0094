/*
 * Shows the lines of a conversation one by one in the dialogue window. OnRunAct stores the line,
 * then hands it to the open window or opens one through Show. While a line is stored, Show also
 * brings the window back after CLOSE_ALL. After Skip, lines are completed unseen until an act with
 * CloseDialogue ends the conversation.
 */
#include "scenarios/acts/DialogueScenarioHandler.h"

#include "core/log/Log.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowDialogueData.h"

namespace game {

static const ScenarioHandlers<DialogueScenarioHandler> handlers;

// A message of the game may have taken the window's place. The conversation goes on when it is gone.
void DialogueScenarioHandler::OnInitialize() {
    Subscribe(WindowsManager().CLOSE_ALL(), on<&DialogueScenarioHandler::Show>(this));
}

void DialogueScenarioHandler::CompleteAct(const Guid& actId) {
    // Compared by id, so that a late report on an earlier line doesn't drop the current one.
    if (_windowData && _windowData->ActId == actId) _windowData.reset();
    Complete(actId);
}

void DialogueScenarioHandler::Skip(const Guid& actId) {
    // Set first, since completing the act may already run the next one.
    _skip = true;
    CompleteAct(actId);
}

void DialogueScenarioHandler::OnRunAct(DialogueDataPackage& data, const ScenarioAct& act) {
    const bool isOpen = WindowsManager().CurrentType() == WindowType::UI_Window_Dialogue;
    if (data.CloseDialogue) {
        _skip = false;
        // Emptied before Close, so that Show has nothing to reopen if CLOSE_ALL follows.
        _windowData.reset();
        if (isOpen) WindowsManager().Close();
        return Complete(act.Id);
    }
    if (_skip) return Complete(act.Id);
    for (const DialogueActorData& actor : data.Actors)
        MVC::Log::Info(Channel::Scenario, actor.ToString());
    _windowData = std::make_shared<WindowDialogueData>(
        act.Id, std::static_pointer_cast<const DialogueDataPackage>(act.Data));
    isOpen ? _updateListener.Invoke(_windowData) : Show();
}

void DialogueScenarioHandler::Show() {
    if (_windowData) WindowsManager().ForceOpen(WindowType::UI_Window_Dialogue, _windowData);
}

void DialogueScenarioHandler::OnSkipAct(DialogueDataPackage& data, const ScenarioAct& act) {
    // Leads OnRunAct into its closing branch, which shuts the window, ends the skipping and
    // completes the act.
    data.CloseDialogue = true;
    OnRunAct(data, act);
}

}  // namespace game
