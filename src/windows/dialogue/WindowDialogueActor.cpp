/*
 * Moves the characters of a dialogue on and off the stage. The controller compares a line's actors
 * with those of the line before, sends away whoever no longer stands on a side, and hands the rest
 * to the place with that side, together with flags for what is new. A place then builds the figure
 * and either slides it in or blends it between speaker and listener. Sliding, tint and scale are
 * separate tweens that may still run when the next line begins.
 */
#include "windows/dialogue/WindowDialogueActor.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/resources/UICharacterResources.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {
namespace {

const Components<WindowDialogueActor> components;

constexpr const char* CalmTalk = "Dialogue_Default";

// "QV_UI_Character_Borlo" is called "UI/TITLE_CHARACTER_BORLO".
std::string NameOfCharacter(UICharacterType character) {
    constexpr std::string_view Prefix = "QV_UI_";
    const std::string_view name = NameOf(character);
    if (!name.starts_with(Prefix)) return std::string(name);
    return TitleOf(name.substr(Prefix.size()), LocalesCategory::UI);
}

// The first actor on that side, or null. The pointer goes into the vector and holds good just
// until that vector changes; the controller replaces _previousData after its last use of one.
const DialogueActorData* FindOn(DialogueSide side, const std::vector<DialogueActorData>& actors) {
    const auto found = std::ranges::find(actors, side, &DialogueActorData::Side);
    return found != actors.end() ? &*found : nullptr;
}

}  // namespace

void WindowDialogueActor::Bind(Binder& bind) {
    bind("_actorObject", _actorObject)("_skeletonParent", _skeletonParent);
    bind("_nameBack", _nameBack)("_characterName", _characterName);
    bind("side", _dialogueSide, {"left", "right", "leftback", "rightback"});
    bind("talkScale", _talkScale)("silentScale", _silentScale);
    bind("talkColor", _talkColor)("silentColor", _silentColor);
    bind("animationDuration", _animationDuration)("startTalkingAnimation", _startTalkingAnimation);
    // Read here, before a slide has moved the holder: later its position may be that of a slide
    // under way.
    if (_skeletonParent) _visiblePosition = _skeletonParent->Rectangle()->AnchoredPosition();
}

void WindowDialogueActor::Show(const DialogueActorData& data, Changes changes) {
    // A slide out that is still running turns this line into an entrance, even for the same
    // character. SlideIn then kills it, so that OnSlidOut can't hide the newcomer.
    changes.Enters |= _isLeaving;
    _isTalking = data.IsTalking;
    _characterName->SetText(NameOfCharacter(data.ActorName));
    PrepareSkeleton(data, changes);
    _actorObject->SetActive(true);
    if (changes.Enters) {
        SlideIn();
    } else if (changes.Talking) {
        data.IsTalking ? StartTalking() : EndTalking();
    } else {
        StartPendingEmotion();
    }
    _nameBack->SetActive(data.IsTalking);
}

// --- the figure ---

void WindowDialogueActor::PrepareSkeleton(const DialogueActorData& data, const Changes& changes) {
    // The exchange stores the new character and compares the old one, so a change of character
    // throws the old figure out once.
    if (std::exchange(_lastCharacter, data.ActorName) != data.ActorName) {
        _skeletonParent->DestroyChildren();
        _skeleton = nullptr;
    }
    const bool isNew = !_skeleton;
    if (isNew)
        _skeleton =
            ResourcesManager().UICharacter().TryGetInstance(NameOf(data.ActorName), _skeletonParent.Get());
    if (!_skeleton) return;
    _skeleton->SetSkin(data.ShowSkin ? data.SkinName : "Normal");
    _pendingEmotion.clear();
    // A figure that is new or about to enter starts its emotion at once. One that stays keeps it
    // pending until Show has decided whether they speak or listen.
    if (isNew || changes.Enters) {
        Play(data.Emotion);
    } else if (changes.Emotion) {
        _pendingEmotion = data.Emotion;
    }
}

void WindowDialogueActor::Play(const std::string& emotion) const {
    if (!_skeleton || _skeleton->Play(emotion, true)) return;
    MVC::Log::Info(Channel::Warning, "CANNOT FIND ANIMATION {0} FOR CHARACTER {1}", emotion,
                   NameOf(_lastCharacter));
    _skeleton->Play(CalmTalk, true);
}

void WindowDialogueActor::StartPendingEmotion() {
    // Emptied before it plays, so the StartTalking or EndTalking at the end of a slide doesn't
    // start the same emotion again.
    if (const std::string emotion = std::exchange(_pendingEmotion, {}); !emotion.empty()) Play(emotion);
}

// --- speaking and listening ---

void WindowDialogueActor::StartTalking() {
    _changingColor.Kill();
    _changingScale.Kill();
    if (_skeleton) {
        StartPendingEmotion();
        BlendTo(_talkColor, _talkScale, _startTalkingAnimation);
        Object().SetAsLastSibling();
    }
    _nameBack->SetActive(true);
}

void WindowDialogueActor::EndTalking() {
    _changingColor.Complete();
    _changingScale.Complete();
    _nameBack->SetActive(false);
    if (!_skeleton) return;
    StartPendingEmotion();
    BlendTo(_silentColor, _silentScale, _animationDuration);
}

void WindowDialogueActor::BlendTo(Color color, float scale, float seconds) {
    Tweens& tweens = Engine::Tweens();
    _changingColor = tweens.Tint(_skeleton, color.WithAlpha(_skeleton->GetTint().A), seconds);
    // A negative X scale mirrors the figure and has to survive: a scale of 0.7 becomes {-0.7, 0.7}
    // on a mirrored holder.
    const float mirror = _skeletonParent->LocalScale().X < 0 ? -1.f : 1.f;
    _changingScale = tweens.Scale(_skeletonParent, Vec2{scale * mirror, scale}, seconds);
}

// --- coming and going ---

void WindowDialogueActor::SlideIn() {
    _sliding.Kill();
    _isLeaving = false;
    // With a resting X of 200 the holder starts at -200 and moves to 200; SlideOut goes the same
    // way back.
    _skeletonParent->Rectangle()->SetAnchoredPosition({-_visiblePosition.X, _visiblePosition.Y});
    _nameBack->SetActive(false);
    _sliding = Engine::Tweens()
                   .MoveAnchoredX(_skeletonParent, _visiblePosition.X, _animationDuration)
                   .OnComplete([this] { _isTalking ? StartTalking() : EndTalking(); });
}

void WindowDialogueActor::SlideOut() {
    _sliding.Complete();
    _nameBack->SetActive(false);
    _isLeaving = true;
    _sliding = Engine::Tweens()
                   .MoveAnchoredX(_skeletonParent, -_visiblePosition.X, _animationDuration)
                   .OnComplete([this] { OnSlidOut(); });
}

void WindowDialogueActor::OnSlidOut() {
    _isLeaving = false;
    HideAtOnce();
    // Puts the holder back in its resting place at a speaker's size: the same character may be
    // shown next without an entrance, and then nothing else would move it there. The scale tween
    // is killed first, or it would write over the scale set here.
    _changingScale.Kill();
    const float mirror = _skeletonParent->LocalScale().X < 0 ? -1.f : 1.f;
    _skeletonParent->SetLocalScale({_talkScale * mirror, _talkScale});
    _skeletonParent->Rectangle()->SetAnchoredPosition(_visiblePosition);
    if (!_skeleton) return;
    SceneObject& character = _skeleton->Object();
    MVC::Log::Info(Channel::Renovation, character, "Destroy character: {0}", character.Name());
    character.Destroy();
}

void WindowDialogueActor::HideAtOnce() {
    _actorObject->SetActive(false);
    _nameBack->SetActive(false);
}

// --- from line to line ---

void WindowDialogueActorsController::Initialize(std::vector<Ref<WindowDialogueActor>> actors) {
    _actors = std::move(actors);
    for (const auto& actor : _actors)
        actor->HideAtOnce();
}

// Has to be asked before Show, which replaces _previousData. A listener on the same side who now
// speaks counts as another talker too.
bool WindowDialogueActorsController::IsOtherTalker(const DialogueActorData& talking) const {
    const DialogueActorData* before = FindOn(talking.Side, _previousData);
    return !before || before->ActorName != talking.ActorName || before->IsTalking != talking.IsTalking;
}

void WindowDialogueActorsController::Show(const std::vector<DialogueActorData>& actors) {
    // Must run first: it clears _characters, which the loop below fills again, and starts the
    // slides that Show may turn into entrances.
    HideMissing(actors);
    for (const DialogueActorData& data : actors) {
        const auto slot = std::ranges::find_if(
            _actors, [&](const Ref<WindowDialogueActor>& actor) { return actor->Side() == data.Side; });
        if (slot == _actors.end()) {
            Console::Error("Side " + std::string(NameOf(data.Side)) + " not found!");
            continue;
        }
        // Listeners get their emotion and the dimming with each line, a speaker just when
        // something differs. A missing entry makes isSame false, so the other checks don't touch a
        // null pointer.
        const DialogueActorData* before = FindOn(data.Side, _previousData);
        const bool isSame = before && before->ActorName == data.ActorName;
        (*slot)->Show(data, {.Enters = !isSame,
                             .Emotion = !isSame || before->Emotion != data.Emotion || !data.IsTalking,
                             .Talking = !isSame || before->IsTalking != data.IsTalking || !data.IsTalking});
        _characters[size_t(data.Side)] = data.ActorName;
    }
    _previousData = actors;
}

void WindowDialogueActorsController::HideMissing(const std::vector<DialogueActorData>& actors) {
    for (const auto& actor : _actors) {
        UICharacterType& standing = _characters[size_t(actor->Side())];
        const DialogueActorData* next = FindOn(actor->Side(), actors);
        if (standing == UICharacterType::None) {
            actor->HideAtOnce();
        } else if (!next || next->ActorName != standing) {
            actor->SlideOut();
        }
        standing = UICharacterType::None;
    }
}

}  // namespace game
