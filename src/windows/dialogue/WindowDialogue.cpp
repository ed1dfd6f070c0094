/*
 * Shows one line of a scene at a time, with its actors, backgrounds and central image. ShowStart
 * subscribes to the buttons and draws the line that the window was opened with; after that, each
 * UPDATE from the scenarios replaces the data and redraws in the same window. Taps go through
 * OnNext, which first finishes the typing and only then completes the act by its id. The mediator
 * doesn't choose the next line itself.
 */
#include "windows/dialogue/WindowDialogue.h"

#include <algorithm>

#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/DialogueScenarioHandler.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowDialogueMediator> windows;
static const Components<WindowDialogueBackground, WindowDialogueCentralImageView> components;

// --- the view ---

void WindowDialogueBackground::Bind(Binder& bind) {
    bind("_image", _image)("_backgroundObject", _backgroundObject);
}

void WindowDialogueBackground::Show(std::shared_ptr<const Sprite> picture, Vec2 side) {
    constexpr float Aside = 1024;
    // Leaves the slot as it is, so a picture from the line before would stay unless Hide was
    // called first, as ShowDialogue does.
    if (!picture) return;
    _image->SetSprite(std::move(picture));
    // Only the two exact sides move the image: (1, 0) puts it at (1024, 0) and (-1, 0) at (-1024,
    // 0). With another value it keeps its current position.
    if (side == Vec2{1, 0} || side == Vec2{-1, 0}) _image->Object().SetLocalPosition(side * Aside);
    _backgroundObject->SetActive(true);
}

void WindowDialogueBackground::Hide() {
    // A tween still running from the last line must not go on changing the image when the slot is
    // used again.
    Engine::Tweens().Kill(_image);
    _backgroundObject->SetActive(false);
}

void WindowDialogueBackground::CompleteTweens() {
    Engine::Tweens().Complete(_image);
}

void WindowDialogueCentralImageView::Bind(Binder& bind) {
    bind("_container", _container)("_image", _image);
    // Remembered once, so that offsets don't add up from line to line: with a base of (10, 20), an
    // offset of (5, 0) gives (15, 20) however often it is shown.
    if (_container) _baseOffset = _container->LocalPosition().XY();
}

void WindowDialogueCentralImageView::Show(std::shared_ptr<const Sprite> picture, Vec2 offset) {
    const Vec2 place = _baseOffset + offset;
    // Must come before the picture is moved into the image below, since the pointer is null after
    // that.
    _container->SetActive(picture != nullptr);
    _container->SetLocalPosition({place.X, place.Y, _container->LocalPosition().Z});
    _image->SetSprite(std::move(picture));
    if (_image->GetSprite()) _image->SetNativeSize();
}

void WindowDialogueView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_actors", Actors)("_backgrounds", Backgrounds)("_text", Text)("centralImage", CentralImage);
    bind("_skipButton", SkipButton)("_nextArea", NextArea)("_nextButton", NextButton);
    bind("_topBackground", _topBackground)("_bottomBackground", _bottomBackground);
}

// NextButton is not switched here; it keeps its own state.
void WindowDialogueView::SetButtonsInteractible(bool interactable) const {
    SkipButton->SetInteractable(interactable);
    NextArea->SetInteractable(interactable);
}

void WindowDialogueView::SetDialogueVisible(bool visible) const {
    _topBackground->SetActive(visible);
    _bottomBackground->SetActive(visible);
    SkipButton->Object().SetActive(visible);
}

// --- the dialogue ---

void WindowDialogueMediator::OnMediate() {
    for (const auto& actor : Target().Actors)
        actor->InitializeBinder(Managers());
    _actorsController.Initialize(Target().Actors);
}

void WindowDialogueMediator::ShowStart() {
    constexpr float SkipDelay = 0.5f;
    using This = WindowDialogueMediator;
    WindowDialogueView& view = Target();
    Subscribe(view.SkipButton->CLICK, on<&This::OnSkip>(this));
    Subscribe(view.NextArea->CLICK, on<&This::OnTap>(this));
    Subscribe(view.NextButton->CLICK, on<&This::OnTap>(this));
    // A line without words ends by itself.
    Subscribe(view.Text->NEXT(), on<&This::OnNext>(this));
    ShowDialogue();
    // An empty tween that serves as a timer: OnTap and OnSkip ask whether it still runs. A tap
    // after 0.3 s on a fully typed line is ignored, one after 0.6 s completes the act. Being
    // unscaled, it doesn't depend on the game's time scale.
    _appearing = Engine::Tweens().Delay(this, SkipDelay, [] {}).Unscaled();
    Subscribe(Scenarios().Dialogue().UPDATE(), on<&This::UpdateData>(this));
}

void WindowDialogueMediator::UpdateData(const std::shared_ptr<WindowDialogueData>& data) {
    // Comes first, because ShowDialogue draws from Data(), and OnNext and OnSkip take the act's id
    // from it.
    SetData(data);
    ShowDialogue();
}

void WindowDialogueMediator::ShowDialogue() {
    // The new line may have fewer pictures than the last, and the code below touches only those
    // that it has.
    HidePictures();
    const DialogueDataPackage* package = Data().DataPackage.get();
    // Without text there is nothing to tap through or skip, so both are disabled until a line with
    // text arrives.
    Target().SetButtonsInteractible(package && package->TextData);
    Target().SetDialogueVisible(true);
    if (!package) {
        Target().Text->HideText();
        Console::Error("DIALOG SYSTEM DATA NULL!!!");
        return;
    }
    ShowText(*package);  // before the actors: it asks who spoke last
    _actorsController.Show(package->Actors);
    ShowBackgrounds(*package);
    if (package->CentralImage)
        Target().CentralImage->Show(ResourcesManager().Sprite().TryGet(package->CentralImage->Image),
                                    package->CentralImage->Offset);
}

void WindowDialogueMediator::ShowText(const DialogueDataPackage& package) {
    if (!package.TextData) return Target().Text->HideText();
    // The first actor marked as talking counts as the speaker. If nobody is, a default actor
    // stands in, and its side is used for the text.
    const auto found = std::ranges::find(package.Actors, true, &DialogueActorData::IsTalking);
    const DialogueActorData talking = found != package.Actors.end() ? *found : DialogueActorData();
    Target().Text->ShowText(package.TextData->Text, _actorsController.IsOtherTalker(talking), talking.Side);
}

void WindowDialogueMediator::ShowBackgrounds(const DialogueDataPackage& package) const {
    const auto& slots = Target().Backgrounds;
    // Bounded by both lists: three backgrounds for two slots show the first two, and one
    // background leaves the second slot hidden.
    for (size_t i = 0; i < std::min(slots.size(), package.Backgrounds.size()); ++i) {
        const DialogueBackgroundData& data = package.Backgrounds[i];
        slots[i]->Show(ResourcesManager().Sprite().TryGet(data.Sprite), data.Side);
    }
}

void WindowDialogueMediator::HidePictures() const {
    for (const auto& background : Target().Backgrounds)
        background->Hide();
    Target().CentralImage->Hide();
}

void WindowDialogueMediator::OnNext() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Dialogue_Next_Phrase);
    // A tap during typing only completes the text and the background tweens; it takes another to
    // complete the act.
    if (Target().Text->IsTextAnimationPlaying()) {
        Target().Text->StopAnimationAndShowAllText();
        for (const auto& background : Target().Backgrounds)
            background->CompleteTweens();
    } else {
        Scenarios().Dialogue().CompleteAct(Data().ActId);
    }
}

// While the dialogue appears, a tap may be meant for the map: it shows all of the first line, but doesn't
// lead on to the next.
void WindowDialogueMediator::OnTap() {
    if (!_appearing.IsRunning() || Target().Text->IsTextAnimationPlaying()) OnNext();
}

// While the dialogue appears, a tap may be meant for a button of a window that the scene has just closed.
void WindowDialogueMediator::OnSkip() {
    if (_appearing.IsRunning()) return;
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Scenarios().Dialogue().Skip(Data().ActId);
}

void WindowDialogueMediator::HideStart() {
    // Actors are sent off as the window starts to hide, whereas HideEnd deals with the pictures
    // alone.
    _actorsController.HideAll();
    HidePictures();
}

void WindowDialogueMediator::HideEnd() {
    HidePictures();
}

void WindowDialogueMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Dialogue_Window_Open);
}

// Completes and skips no act, so the scene stays at the same line.
void WindowDialogueMediator::BackButtonClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Dialogue_Window_Close);
}

}  // namespace game
