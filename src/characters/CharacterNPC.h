#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "core/events/OneListener.h"
#include "location/objects/LocationCharacter.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

class CharacterAnimation;
class CharacterStrategyBase;
class MapObjectBase;
struct Scenario;
enum class MovementDirection;
enum class PetState : int;

// What is saved of a character.
struct CharacterData {
    game::CharacterType CharacterType = game::CharacterType::Character_None;
    NPCType NpcType = NPCType::None;
    std::string SkinName;

    static constexpr auto members() {
        return fields<&CharacterData::CharacterType, &CharacterData::NpcType, &CharacterData::SkinName>;
    }
};

// One of the characters of a location: the hero, a friend who follows or helps, a pet. What they do by
// themselves depends on their role (CharacterStrategies.h), which may change; scenarios lead them step by
// step.
//
// Its template has a CharacterAnimation and an IsoObject beside it:
//
//     "CharacterNPC": {"_type": "Character_Tidewick", "_npcType": "Main", "_movementSpeed": 0.3}
class CharacterNPC : public LocationCharacter {
public:
    CharacterNPC();
    ~CharacterNPC() override;

    CharacterType Type() const override { return _data.CharacterType; }
    NPCType NpcType() const { return _data.NpcType; }
    Vec3 Position() const override;
    Vec2Int Goal() const;  // the tile where it is going, or stands
    bool IsDestroyed() const override { return _isDestroyed; }
    bool IsDestroyingDebris() const;
    Vec3 GetTooltipPosition() const;
    CharacterAnimation& Animation() const;

    OneListener<const Vec3&> MovementToTileStarted;  // sets out by itself; followers come along
    OneListener<> MovementFinished;

    // --- its life ---

    void Init(const SavedState& data, const Vec3& position) override;
    void Init(CharacterType type, NPCType role, const Vec3& position, const std::string& skin) override;
    void UpdateNpcType(NPCType role);
    void UpdateState(PetState state);  // of a pet
    void UseDebrisAbility();           // of a pet
    SavedState GetData() const override;
    void SaveCharacter();
    void DestroyCharacter() override;

    // --- for scenarios ---

    void MoveToTile(Vec2Int tile);
    void MoveToImmediately(Vec2Int tile, float fadeTime, float unFadeTime);
    void Rotate(MovementDirection direction);
    void UpdateSkin(const std::string& skin);
    // A picture of what it speaks of, over its head.
    void SetTooltip(const std::string& icon);
    void RemoveTooltip();

    // --- work ---

    // `onAction` is called at the moment when the work has its effect.
    void MoveToMapObject(Ref<MapObjectBase> object, std::function<void()> onAction);
    void StopAction();
    void MakeWay(bool atOnce);  // leaves its tile if something was put there

    // --- for its role ---

    void CharacterInit();  // comes into sight
    void StartMovement(const Vec3& tile);
    void FinishMovement();
    void HushSteps();  // ends the sound of steps, unless somebody else still walks

    void Bind(Binder& bind) override;
    void OnDestroy() override;

private:
    void Start(const char* source, const Vec3& position);
    void SaveCharacterAfterScenario(const Scenario& scenario);

    CharacterData _data;
    bool _canMoveDiagonally = true;
    float _movementSpeed = 0.3f;  // seconds for a tile
    Ref<CharacterAnimation> _animation;
    Ref<SceneObject> _tooltipPivot;
    // The roles that it has had; the present one is among them.
    std::map<NPCType, std::unique_ptr<CharacterStrategyBase>> _strategies;
    CharacterStrategyBase* _strategy = nullptr;
    TooltipRef _tooltip;
    bool _isDestroyed = false;
    Subscriptions _subscriptions;
};

}  // namespace game
