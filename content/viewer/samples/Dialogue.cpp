/*
 * Registers a sample dialogue of one line with four characters and a central image, built anew
 * each time the window is shown.
 */
#include "content/viewer/Stage.h"
#include "windows/data/WindowDialogueData.h"

namespace game {

// Marlen speaks, and three listen.
static std::shared_ptr<WindowData> Dialogue(ManagersContexts&) {
    auto line = std::make_shared<DialogueDataPackage>();
    line->TextData->Text = "TXT_LOCATION_01_SCENE_0005_04";
    using enum UICharacterType;
    using enum DialogueSide;
    // Each of the four sides has one actor, and only one actor is marked as talking.
    line->Actors = {
        {.ActorName = QV_UI_Character_Tidewick, .Side = left, .Emotion = "Quest_Surprised"},
        {.ActorName = QV_UI_Character_Marlen, .Side = right, .Emotion = "Happy", .IsTalking = true},
        {.ActorName = QV_UI_Character_Zeppo, .Side = leftback, .Emotion = "Quest_Sad"},
        {.ActorName = QV_UI_Character_Pinchley, .Side = rightback, .Emotion = "Quest_Default"}};
    line->CentralImage = std::make_shared<DialogueCentralImage>();
    line->CentralImage->Image = "Splinter";
    // Every call makes a new Guid, so dialogues shown one after another don't share an id.
    return std::make_shared<WindowDialogueData>(Guid::New(), line);
}

static const Samples samples{{WindowType::UI_Window_Dialogue, Dialogue}};

}  // namespace game
