/*
 * Holds one character of a location: the data that is saved, its figure, and the strategy of its
 * present role, to which most orders are passed on. Both forms of Init fill the data and end in
 * Start, which places the figure, chooses the strategy and arranges when to save. The strategy
 * calls back through CharacterInit, StartMovement and FinishMovement. With the role None there is
 * no strategy, and orders that need one do nothing.
 */
#include "characters/CharacterNPC.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "characters/CharacterAnimation.h"
#include "characters/CharacterStrategies.h"
#include "characters/LocationCharacterHandler.h"
#include "characters/LocationPetHandler.h"
#include "content/audio/SoundController.h"
#include "core/data/LocalDataManager.h"
#include "core/log/Log.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "core/records/Define.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/TooltipManager.h"

namespace game {

static const Components<CharacterNPC> components;

namespace {

const Records<CharacterData, NPCType> records;

constexpr const char* DataName = "Data";
constexpr const char* NormalSkin = "Normal";

}  // namespace

CharacterNPC::CharacterNPC() = default;
CharacterNPC::~CharacterNPC() = default;

void CharacterNPC::Bind(Binder& bind) {
    bind.Needs<IsoObject>();
    bind("_type", _data.CharacterType)("_npcType", _data.NpcType);
    // The template gives no skin, so this is the one that stays unless saved data or a scenario
    // names another.
    _data.SkinName = NormalSkin;
    bind("_canMoveDiagonally", _canMoveDiagonally)("_movementSpeed", _movementSpeed);
    bind("_tooltipPivot", _tooltipPivot);
}

Vec3 CharacterNPC::Position() const {
    return Object().Get<IsoObject>()->Position();
}

Vec2Int CharacterNPC::Goal() const {
    // The tile of a standing figure is one further along both axes than the cell of its position:
    // at (4, 7) it stands on tile (5, 8). CharacterStrategyBase::HasRoom counts in the same way,
    // and the two have to agree.
    return _strategy ? _strategy->Goal() : ToCell(Position()) + Vec2Int{1, 1};
}

Vec3 CharacterNPC::GetTooltipPosition() const {
    return (_tooltipPivot ? *_tooltipPivot : Object()).WorldPosition();
}

bool CharacterNPC::IsDestroyingDebris() const {
    return _strategy && _strategy->IsDestroyingDebris();
}

CharacterAnimation& CharacterNPC::Animation() const {
    return *_animation;
}

// --- its life ---

void CharacterNPC::Init(const SavedState& data, const Vec3& position) {
    const auto* text = data ? data->Find(DataName) : nullptr;
    // Without saved text, or with text that can't be read, the values from the template stay.
    if (text && *text) _data = LocalDataManager::Deserialize<CharacterData>(**text).value_or(_data);
    Start("Save", position);
}

void CharacterNPC::Init(game::CharacterType type, NPCType role, const Vec3& position,
                        const std::string& skin) {
    _data = {type, role, skin.empty() ? NormalSkin : skin};
    Start("Scenario", position);
}

// The character stays out of sight until its role lets it in.
void CharacterNPC::Start(const char* source, const Vec3& position) {
    const auto log = [&](const std::string& what) {
        MVC::Log::Info(Channel::Info, what + " {0} ({1:F2}, {2:F2}, {3:F2})", NameOf(Type()), position.X,
                       position.Y, position.Z);
    };
    log(std::string("Character Init From ") + source);
    // The animation is looked up before a role is chosen, since strategies reach it through
    // Animation(), which dereferences it without a check.
    _animation = Object().GetInChildren<CharacterAnimation>(true);
    Object().SetActive(false);
    // The position is set before the role, because the hero's ReInit announces it to listeners at
    // once.
    Object().Get<IsoObject>()->SetPosition(position);
    UpdateNpcType(_data.NpcType);
    // A character without a role stays hidden, isn't registered with the location and isn't saved.
    if (!_strategy) return;

    MVC::Log::Info(Channel::Info, "Save Character Post Init {0} {1}", NameOf(Type()),
                   NameOf(LocationManager().Management().CurrentLocationType()));
    log("Character PostInit");
    LocationManager().Characters().Add(*this);
    _subscriptions.Add(Scenarios().Director().Complete(),
                       on<&CharacterNPC::SaveCharacterAfterScenario>(this));
    _subscriptions.Add(ApplicationBehaviourManager().PAUSE(), on<&CharacterNPC::SaveCharacter>(this));
    _subscriptions.Add(ApplicationBehaviourManager().QUIT(), on<&CharacterNPC::SaveCharacter>(this));
    _animation->SetSkin(_data.SkinName);
    // The hero comes into sight here. A friend does so only if the hero is there already, and
    // otherwise waits until the hero has been created.
    _strategy->PostInit();
    SaveCharacter();
}

// Changes the role at any time, also in the middle of a walk or of work. The former strategy is
// wound up first, then the new one is set up, and only after that is the old walk ended.
void CharacterNPC::UpdateNpcType(NPCType role) {
    _data.NpcType = role;
    CharacterStrategyBase* former = _strategy;
    if (former) {
        StopAction();  // the work is done at once, since nobody else would do it
        LocationManager().PetHandler().Remove(Type());
        LocationManager().Characters().TryRemove(Type());
        // Takes the former role's listeners away; otherwise a hero who became a helper would still
        // walk to where the player taps.
        former->Leave();
        _strategy = nullptr;
    }
    if (role == NPCType::None) return;
    // Strategies stay in the map after a change of role. That keeps `former` valid for the call of
    // EndWay below, and a role that returns gets its old object back.
    auto& strategy = _strategies[role];
    if (!strategy) {
        strategy = MakeCharacterStrategy(role, *this, *Object().Get<IsoObject>(), _canMoveDiagonally,
                                         _movementSpeed);
    }
    _strategy = strategy.get();
    if (role == NPCType::Main || role == NPCType::Helper) LocationManager().Characters().AddToQueue(*this);
    if (role == NPCType::Pet) {
        LocationManager().PetHandler().Add(*this);
        _strategy->UpdateState(PetState::Active);
    }
    _strategy->ReInit();
    // Ending the walk leads to FinishMovement, which puts the character into the queue and asks
    // for the next object, so the new strategy has to be in place by then. If the role is the same
    // as before, the walk simply goes on.
    if (former && former != _strategy) former->EndWay();
}

void CharacterNPC::UpdateState(PetState state) {
    if (_strategy) _strategy->UpdateState(state);
}

void CharacterNPC::UseDebrisAbility() {
    if (_strategy) _strategy->UseDebrisAbility();
}

void CharacterNPC::CharacterInit() {
    Object().SetActive(true);
    if (NpcType() == NPCType::Main)
        LocationManager().DataHandler().OnMainCharacterInitialized.Invoke(Object().WorldPosition().XY());
}

SavedState CharacterNPC::GetData() const {
    // Packs the data as one text under the same key that Init reads.
    return SavedState::value_type{{DataName, LocalDataManager::Serialize(_data)}};
}

void CharacterNPC::SaveCharacter() {
    if (_strategy) _strategy->SaveCharacter();
}

void CharacterNPC::SaveCharacterAfterScenario(const Scenario& scenario) {
    // A scenario that belongs to another location leaves this character's save as it is.
    if (scenario.Location != LocationManager().Management().CurrentLocationType()) return;
    MVC::Log::Info(Channel::Info, "Save Character After Scenario {0}", NameOf(scenario.Location));
    SaveCharacter();
}

void CharacterNPC::DestroyCharacter() {
    StopAction();  // the work is done at once, since nobody else would do it
    // Set before saving, so that IsDestroyed() already answers true when the character is handed
    // over to be saved.
    _isDestroyed = true;
    LocationManager().Characters().TryRemove(Type());
    MVC::Log::Info(Channel::Character, "Save Character Destroy Character");
    SaveCharacter();
    Object().Destroy();
}

void CharacterNPC::OnDestroy() {
    _subscriptions.Clear();
    if (_tooltip) RemoveTooltip();
    if (_strategy && _strategy->IsMoving())
        SoundController::StopSound(SoundsLocationName::QV_Sound_Loc_Steps_1);
    // Removes the listeners that point to the strategy, which is about to go together with this
    // object.
    if (_strategy) _strategy->Leave();
}

// --- for scenarios ---

void CharacterNPC::MoveToTile(Vec2Int tile) {
    if (_strategy) _strategy->MoveToTile(tile);
}

void CharacterNPC::MoveToImmediately(Vec2Int tile, float fadeTime, float unFadeTime) {
    if (_strategy) _strategy->MoveToImmediately(tile, fadeTime, unFadeTime);
}

void CharacterNPC::Rotate(MovementDirection direction) {
    // Goes to the animation and not to the strategy, so it works without a role too. Work in
    // progress is finished first by CharacterAnimation::Rotate.
    _animation->Rotate(direction);
}

void CharacterNPC::UpdateSkin(const std::string& skin) {
    _data.SkinName = skin;
    MVC::Log::Info(Channel::Info, "Save Character Update Skin {0}",
                   NameOf(LocationManager().Management().CurrentLocationType()));
    SaveCharacter();
    _animation->SetSkin(skin);
}

void CharacterNPC::SetTooltip(const std::string& icon) {
    // An open tooltip only changes its picture, so a character has one at most.
    if (_tooltip) {
        _tooltip->SetIcon(icon);
    } else {
        _tooltip = TooltipManager().Open(TooltipType::UI_Window_Speacher, {.Anchor = *this, .Icon = icon});
    }
}

void CharacterNPC::RemoveTooltip() {
    // The field is already empty when Close runs, so a later SetTooltip opens a new window.
    TooltipManager().Close(TooltipType::UI_Window_Speacher, std::exchange(_tooltip, nullptr));
}

// --- work ---

void CharacterNPC::MoveToMapObject(Ref<MapObjectBase> object, std::function<void()> onAction) {
    if (_strategy) _strategy->MoveToMapObject(object, std::move(onAction));
}

void CharacterNPC::StopAction() {
    // This doesn't cancel the work but completes it: the callback with its effect runs now. When
    // the animation reaches its own event later, the callback is gone and the effect doesn't
    // happen twice.
    if (_strategy) _strategy->ActionFinished();
}

void CharacterNPC::MakeWay(bool atOnce) {
    if (_strategy) _strategy->MakeWay(atOnce);
}

// --- for its role ---

void CharacterNPC::StartMovement(const Vec3& tile) {
    SoundController::PlaySound(SoundsLocationName::QV_Sound_Loc_Steps_1, true);
    // Friends listen to the hero's event and set out for tiles near this one while the hero is
    // still on the way.
    MovementToTileStarted.Invoke(tile);
}

void CharacterNPC::HushSteps() {
    // All characters share one sound of steps. The list isn't filtered, so a character that still
    // counts as moving keeps the sound on, even if it is the one that called.
    const std::vector<CharacterNPC*> all = LocationManager().Characters().GetAllCharacters();
    const auto walks = [](const CharacterNPC* each) {
        return each->_strategy && each->_strategy->IsMoving();
    };
    if (std::ranges::none_of(all, walks))
        SoundController::StopSound(SoundsLocationName::QV_Sound_Loc_Steps_1);
}

void CharacterNPC::FinishMovement() {
    HushSteps();
    MovementFinished.Invoke();
    MVC::Log::Info(Channel::Info, "Character GoToNextAction NPC {0}", NameOf(Type()));
    // The character goes back into the queue before the next object is given out, so that it can
    // be considered for that work itself.
    LocationManager().Characters().AddToQueue(*this);
    LocationManager().Characters().MoveToNextMapObject();
}

}  // namespace game
