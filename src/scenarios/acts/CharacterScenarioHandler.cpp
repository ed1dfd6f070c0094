#include "characters/CharacterAnimation.h"
#include "characters/CharacterNPC.h"
#include "characters/LocationCharacterHandler.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/tween/Tweens.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/records/MapActs.h"

namespace game {
namespace {

template <class Record>
class CharacterAction : public ScenarioActActionOf<Record> {
public:
    CharacterType Type = CharacterType::Character_None;
    Ref<CharacterNPC> Character;  // null for one who isn't there yet

protected:
    std::function<void()> Done() {
        return whileAlive(this, [this] { this->Complete(); });
    }
};

class CharacterMovementAction : public CharacterAction<CharacterMovementData> {
    void OnRun() override {
        _subscription.Add(Character->MovementFinished, on<&CharacterMovementAction::OnArrived>(this));
        Go();
    }
    void Go() {
        if (Data->MoveType == MovingType::Walk) {
            Character->MoveToTile(Data->Position);
        } else {
            Character->StopAction();  // the work is done at once, since nobody else would do it
            Character->MoveToImmediately(Data->Position, Data->FadeTime, Data->UnFadeTime);
        }
    }
    // A character who was still at work has finished that first, and is now sent again.
    void OnArrived() {
        const Vec3 position = Character->Position() + Vec3(1, 1);
        const bool isThere = Vec2Int{int(position.X), int(position.Y)} == Data->Position;
        isThere || std::exchange(_isSentAgain, true) ? Complete() : Go();
    }
    void OnComplete() override { _subscription.Clear(); }

    Subscriptions _subscription;
    bool _isSentAgain = false;
};

struct CharacterRotationAction : CharacterAction<CharacterRotationData> {
    static constexpr bool TakesTime = false;
    void OnRun() override { Character->Rotate(Data->Direction); }
};

struct CharacterTooltipAction : CharacterAction<CharacterTooltipActionData> {
    static constexpr bool TakesTime = false;
    void OnRun() override {
        switch (Data->TooltipActionType) {
            case CharacterTooltipActionType::Set:
                Character->SetTooltip(Data->Icon);
                break;
            case CharacterTooltipActionType::Remove:
                Character->RemoveTooltip();
                break;
            case CharacterTooltipActionType::None:
                MVC::Log::Info(Channel::Error, "NO Tooltip Action Set!");
        }
    }
};

struct CharacterDestroyAction : CharacterAction<CharacterDestroyData> {
    static constexpr bool TakesTime = false;
    void OnRun() override {
        Character->DestroyCharacter();  // and the location forgets it
    }
};

class CharacterAnimationAction : public CharacterAction<CharacterAnimationData> {
    void OnRun() override {
        CharacterAnimation& animation = Character->Animation();
        switch (Data->Type) {
            case CharacterAnimationType::Play:
                if (!Data->Loop) {
                    _subscription.Add(Character->MovementFinished, on<&CharacterAnimationAction::Play>(this));
                    return Play();
                }
                animation.PlayLoopAnimation(Data->Animation, Data->Direction);
                return Complete();
            case CharacterAnimationType::Stop:
                animation.Rotate(animation.Direction());
                return Complete();
            case CharacterAnimationType::Fade:
                animation.Fade({}, Data->Time);
                return EndInTime();
            case CharacterAnimationType::UnFade:
                animation.UnFade({}, Data->Time);
                return EndInTime();
        }
        throw std::out_of_range("there is no such animation of a character");
    }
    // The act takes the fade's full time, even if something else, such as a new place, ends the fade.
    void EndInTime() {
        Engine::Tweens().Delay(this, Data->Time, [this] { Complete(); });
    }
    // If a walk that isn't over yet cuts the animation short, it is played again on arrival.
    void Play() { Character->Animation().PlayAnimation(Data->Animation, Data->Direction, Done()); }
    void OnComplete() override { _subscription.Clear(); }

    Subscriptions _subscription;
};

struct CharacterSetCompanionTypeAction : CharacterAction<CharacterSetCompanionTypeData> {
    static constexpr bool TakesTime = false;
    // The end of the old role takes the character off the list, so it is added again.
    void OnRun() override {
        Character->UpdateNpcType(Data->NpcType);
        LocationManager().Characters().Add(*Character);
    }
};

struct CharacterChangeSkinAction : CharacterAction<CharacterChangeSkinData> {
    static constexpr bool TakesTime = false;
    void OnRun() override { Character->UpdateSkin(Data->Type); }
};

// A character who is there already is moved to the place.
struct CharacterCreateAction : CharacterAction<CharacterCreationData> {
    static constexpr bool TakesTime = false;
    void OnRun() override {
        LocationCharacterHandler& characters = LocationManager().Characters();
        CharacterNPC* character = Character.Get();
        if (character) {
            character->MoveToImmediately({int(Data->Position.X), int(Data->Position.Y)}, 0, 0);
        } else {
            character = dynamic_cast<CharacterNPC*>(LocationManager().DataHandler().CreateNewCharacter(
                std::string(NameOf(Type)), Data->NPCType, Data->Position, Data->SkinType));
        }
        if (character) characters.AddToQueue(*character);
    }
};

class CharacterScenarioHandler : public ScenarioHandlerOf<CharacterDataPackage> {
    void OnRunAct(CharacterDataPackage& data, const ScenarioAct& act) override {
        CharacterNPC* character = LocationManager().Characters().TryGet(data.CharacterId);
        // A character whom the player hasn't met yet isn't there, and the act is left out.
        if (!character && !dynamic_cast<const CharacterCreationData*>(data.Action.get()))
            return Complete(act.Id);
        RunActionFor<CharacterMovementAction, CharacterRotationAction, CharacterTooltipAction,
                     CharacterCreateAction, CharacterDestroyAction, CharacterAnimationAction,
                     CharacterSetCompanionTypeAction, CharacterChangeSkinAction>(
            data.Action, act, act.WaitForCompletion, [&](auto& action) {
                action.Type = data.CharacterId;
                action.Character = character;
            });
    }
};

const ScenarioHandlers<CharacterScenarioHandler> handlers;

}  // namespace
}  // namespace game
