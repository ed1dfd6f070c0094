#pragma once

#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/records/StageActs.h"

namespace game {

struct WindowDialogueData;

// Shows the lines of a conversation in the dialogue window, one an act. It tells when the player has read
// one.
class DialogueScenarioHandler : public ScenarioHandlerOf<DialogueDataPackage> {
public:
    // The next line, for the open window.
    Listeners<const std::shared_ptr<WindowDialogueData>&>& UPDATE() { return _updateListener; }

    // The player has read the line.
    void CompleteAct(const Guid& actId);
    // The player has heard enough: the lines up to the end of the conversation are passed over.
    void Skip(const Guid& actId);

private:
    void OnInitialize() override;
    void OnRunAct(DialogueDataPackage& data, const ScenarioAct& act) override;
    void OnSkipAct(DialogueDataPackage& data, const ScenarioAct& act) override;

    void Show();

    std::shared_ptr<WindowDialogueData> _windowData;  // the line that is being read
    bool _skip = false;
    OneListener<const std::shared_ptr<WindowDialogueData>&> _updateListener;
};

}  // namespace game
