/*
 * Shows the lines of a scene in the dialogue window, opening it when needed and updating it while
 * it is open, until an act with CloseDialogue closes it.
 */
#include "scenarios/DialogueScenarioHandler.h"

#include "ui/WindowsManager.h"

namespace game {

static const ScenarioHandlers<DialogueScenarioHandler> handlers;

void DialogueScenarioHandler::Skip(const Guid& actId) {
    // Set before Complete, which may start the next act at once.
    _skip = true;
    Complete(actId);
}

void DialogueScenarioHandler::OnRunAct(DialogueDataPackage& data, const ScenarioAct& act) {
    const bool isOpen = WindowsManager().CurrentType() == WindowType::UI_Window_Dialogue;
    // Comes before the test of _skip, as the closing act ends the skipping and still has to close
    // the window.
    if (data.CloseDialogue) {
        _skip = false;
        if (isOpen) WindowsManager().Close();
        return Complete(act.Id);
    }
    if (_skip) return Complete(act.Id);
    const auto line = std::make_shared<WindowDialogueData>(
        act.Id, std::static_pointer_cast<const DialogueDataPackage>(act.Data));
    if (isOpen) {
        _updateListener.Invoke(line);
    } else {
        WindowsManager().ForceOpen(WindowType::UI_Window_Dialogue, line);
    }
}

void DialogueScenarioHandler::OnSkipAct(DialogueDataPackage& data, const ScenarioAct& act) {
    // Makes this a closing act, so OnRunAct shows no line and completes it.
    data.CloseDialogue = true;
    OnRunAct(data, act);
}

}  // namespace game
