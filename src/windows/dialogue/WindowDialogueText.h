#pragma once

#include <string>
#include <string_view>

#include "core/events/OneListener.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "windows/dialogue/TextHandler.h"

namespace game {

enum class DialogueSide;

// The bubble of a dialogue. It pops up on the side of a new speaker and types what is said.
class WindowDialogueText : public Component {
public:
    // The text may be a key of the scenarios' texts.
    void ShowText(std::string_view text, bool otherTalker, DialogueSide side);
    // The bubble is gone at once; NEXT follows as late as if it had faded.
    void HideText();
    void StopAnimationAndShowAllText();
    bool IsTextAnimationPlaying() const;

    Listeners<>& NEXT() { return _onNextListener; }

    // "animTime" in seconds
    void Bind(Binder& bind) override;
    void OnUpdate() override { _textHandler.Update(); }
    void OnDisable() override;

private:
    void Pop(DialogueSide side);
    void StopBubble();

    Ref<SceneObject> _textObject;
    Ref<Image> _textBackground;
    Ref<CanvasGroup> _alphaBackground;
    Ref<Label> _label;
    float _animTime = 0.5f;
    std::string _text;
    TextHandler _textHandler;
    OneListener<> _onNextListener;
};

}  // namespace game
