#pragma once

#include <vector>

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowDialogueData.h"
#include "windows/dialogue/WindowDialogueActor.h"
#include "windows/dialogue/WindowDialogueText.h"

namespace game {

// A picture behind those who speak.
class WindowDialogueBackground : public Component {
public:
    // Stays hidden without a picture. The side is where it stands: (1, 0) right, (-1, 0) left.
    void Show(std::shared_ptr<const Sprite> picture, Vec2 side);
    void Hide();
    void CompleteTweens();

    void Bind(Binder& bind) override;

private:
    Ref<Image> _image;
    Ref<SceneObject> _backgroundObject;
};

// Something that is held up for everybody to see.
class WindowDialogueCentralImageView : public Component {
public:
    // Hidden without a picture.
    void Show(std::shared_ptr<const Sprite> picture, Vec2 offset);
    void Hide() { Show(nullptr, {}); }

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _container;
    Ref<Image> _image;
    Vec2 _baseOffset;
};

class WindowDialogueView : public BaseWindowView {
public:
    std::vector<Ref<WindowDialogueActor>> Actors;
    std::vector<Ref<WindowDialogueBackground>> Backgrounds;
    Ref<WindowDialogueText> Text;
    Ref<WindowDialogueCentralImageView> CentralImage;
    Ref<Button> SkipButton;
    Ref<Button> NextArea;    // the whole screen
    Ref<Button> NextButton;  // shows that there is more

    void SetButtonsInteractible(bool interactable) const;
    void SetDialogueVisible(bool visible) const;

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _topBackground;
    Ref<SceneObject> _bottomBackground;
};

// What people say in the played scenes, line by line; a tap leads on. It stays open from one line to the
// next, and the scene closes it.
class WindowDialogueMediator : public WindowMediator<WindowDialogueView, WindowDialogueData> {
public:
    void OnMediate() override;
    void ShowStart() override;
    void HideStart() override;
    void HideEnd() override;
    void PlayOpenPopupSound() const override;
    void BackButtonClick() override;  // leaves the dialogue open

    void UpdateData(const std::shared_ptr<WindowDialogueData>& data);

private:
    void ShowDialogue();
    void ShowText(const DialogueDataPackage& package);
    void ShowBackgrounds(const DialogueDataPackage& package) const;
    void HidePictures() const;
    void OnNext();
    void OnTap();
    void OnSkip();

    WindowDialogueActorsController _actorsController;
    Tween _appearing;
};

}  // namespace game
