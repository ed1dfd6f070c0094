#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/managers/ComponentManagersBinder.h"
#include "core/types/UICharacterType.h"
#include "engine/animation/Figure.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Label.h"
#include "scenarios/records/StageActs.h"

namespace game {

// One of the four places where somebody stands in a dialogue: they slide in from their side, step forward and
// get their name when they speak, and go dim when others do.
class WindowDialogueActor : public ComponentManagersBinder {
public:
    DialogueSide Side() const { return _dialogueSide; }

    // What is new since the line before.
    struct Changes {
        bool Enters = false;
        bool Emotion = false;
        bool Talking = false;
    };
    void Show(const DialogueActorData& data, Changes changes);
    void SlideOut();
    void HideAtOnce();

    // "side", "talkScale", "silentScale", "talkColor", "silentColor", and in seconds "animationDuration",
    // "startTalkingAnimation"
    void Bind(Binder& bind) override;

private:
    void PrepareSkeleton(const DialogueActorData& data, const Changes& changes);
    void Play(const std::string& emotion) const;
    void SlideIn();
    void OnSlidOut();
    void StartTalking();
    void EndTalking();
    void BlendTo(Color color, float scale, float seconds);
    void StartPendingEmotion();

    Ref<SceneObject> _actorObject;
    Ref<SceneObject> _skeletonParent;
    Ref<SceneObject> _nameBack;
    Ref<Label> _characterName;
    DialogueSide _dialogueSide{};
    Color _silentColor{0.65f, 0.65f, 0.65f, 1};
    Color _talkColor;
    float _silentScale = 0.65f;
    float _talkScale = 0.7f;
    float _animationDuration = 0.5f;
    float _startTalkingAnimation = 0.6f;

    Ref<Figure> _skeleton;
    UICharacterType _lastCharacter = UICharacterType::None;
    std::string _pendingEmotion;  // begins when the character has turned to speaker or listener
    bool _isTalking = false;      // by now: the next line may begin while the character still slides in
    bool _isLeaving = false;
    Vec2 _visiblePosition;  // of the holder; the opposite is beyond the edge of the screen
    Tween _changingColor;
    Tween _changingScale;
    Tween _sliding;
};

// Decides who comes, goes and stays from one line to the next.
class WindowDialogueActorsController {
public:
    void Initialize(std::vector<Ref<WindowDialogueActor>> actors);

    // Whether this is another speaker, or another place of theirs, than in the line before.
    bool IsOtherTalker(const DialogueActorData& talking) const;
    void Show(const std::vector<DialogueActorData>& actors);
    void HideAll() { HideMissing({}); }

private:
    void HideMissing(const std::vector<DialogueActorData>& actors);

    std::vector<Ref<WindowDialogueActor>> _actors;
    std::array<UICharacterType, 4> _characters{};  // who stands on each side
    // Outlives the dialogue: who stood there at the end of the last one need not come in again.
    std::vector<DialogueActorData> _previousData;
};

}  // namespace game
