/*
 * Shows what is said in a bubble. For another speaker the bubble first grows from their side and
 * the typing starts when it is full; otherwise TextHandler types at once. A new text begins with
 * StopBubble, which drops running tweens and their callbacks, so a half-finished appearance or
 * disappearance can't act on the next text.
 */
#include "windows/dialogue/WindowDialogueText.h"

#include <algorithm>

#include "content/StringExtensions.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/UiRect.h"
#include "scenarios/records/StageActs.h"

namespace game {

static const Components<WindowDialogueText> components;

void WindowDialogueText::Bind(Binder& bind) {
    bind("_textObject", _textObject)("_textBackground", _textBackground);
    bind("_alphaBackground", _alphaBackground)("_label", _label)("animTime", _animTime);
}

void WindowDialogueText::OnDisable() {
    StopBubble();
    _textHandler.EndOfPrinting(false);
}

// Ends whatever the bubble is doing without calling anybody, and shows it in full.
void WindowDialogueText::StopBubble() {
    Tweens& tweens = Engine::Tweens();
    tweens.Kill(&_textBackground->Object());
    tweens.Kill(_textBackground);
    tweens.Kill(_alphaBackground);
    _textBackground->Object().SetLocalScale({1, 1});
    _textBackground->SetAlpha(1);
    _alphaBackground->SetAlpha(1);
}

void WindowDialogueText::ShowText(std::string_view text, bool otherTalker, DialogueSide side) {
    StopBubble();
    _textObject->SetActive(true);
    _textHandler.EndOfPrinting(false);
    std::string key(text);
    // Keys of these two kinds are looked up without their spaces; other text keeps them.
    if (key.find("Tmpl:") != key.npos || key.find("Scen:") != key.npos) std::erase(key, ' ');
    _text = StringExtensions::Localize(key, LocalesCategory::Scenarios);
    if (otherTalker) {
        // The old words would otherwise be seen while the bubble grows.
        _label->SetText("");
        Pop(side);
    } else {
        _textHandler.ShowText(*_label, _text);
    }
}

void WindowDialogueText::Pop(DialogueSide side) {
    _alphaBackground->SetAlpha(0);
    Engine::Tweens().Fade(_alphaBackground, 1, _animTime);

    // It grows out of the corner where the speaker is.
    SceneObject& bubble = _textBackground->Object();
    const bool isLeft = side == DialogueSide::left || side == DialogueSide::leftback;
    UiRect& rect = *bubble.Rectangle();
    // Moving the pivot alone would shift the bubble; writing the old offsets back keeps it in
    // place while it scales from its upper left or upper right corner.
    const Vec2 min = rect.OffsetMin(), max = rect.OffsetMax();
    rect.SetPivot({isLeft ? 0.f : 1.f, 1});
    rect.SetOffsets(min, max);
    bubble.SetLocalScale({0, 0});
    Engine::Tweens().Scale(&bubble, 1, _animTime).OnComplete([this] {
        _textHandler.ShowText(*_label, _text);
    });
}

void WindowDialogueText::HideText() {
    StopBubble();
    Engine::Tweens().Fade(_textBackground, 0, _animTime);
    // NEXT hangs on this tween, so a ShowText or OnDisable before its end cancels the call.
    Engine::Tweens().Scale(&_textBackground->Object(), 0, _animTime).OnComplete([this] {
        _onNextListener.Invoke();
    });
    _textObject->SetActive(false);
    _textHandler.EndOfPrinting(false);
}

void WindowDialogueText::StopAnimationAndShowAllText() {
    // Silently, because the callback of Pop would start the typing that is started and ended right
    // here.
    Engine::Tweens().CompleteSilently(&_textBackground->Object());
    Engine::Tweens().CompleteSilently(_alphaBackground);
    _textHandler.ShowText(*_label, _text);
    _textHandler.EndOfPrinting(true);
}

bool WindowDialogueText::IsTextAnimationPlaying() const {
    const Tweens& tweens = Engine::Tweens();
    // The growth counts as well, as the typing hasn't begun yet then.
    return _textHandler.IsTextAnimationPlaying() || tweens.IsTweening(&_textBackground->Object()) ||
           tweens.IsTweening(_alphaBackground);
}

}  // namespace game
