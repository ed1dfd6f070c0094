#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/LocalDataManager.h"
#include "core/managers/ComponentManagersBinder.h"
#include "engine/base/Event.h"
#include "engine/base/Guid.h"
#include "engine/base/Math.h"
#include "net/records/LocationDataSave.h"

namespace engine {
class IsoObject;
class PointerEvent;
class SceneObject;
class SortingGroup;
}  // namespace engine

namespace game {

class LocationDataHandler;
class LocationInputHandler;
class LocationPathHandler;
class MapObjectFogController;
class MapObjectStateBase;
class MapObjectTouchController;
class TimeCorrection;
struct ResourceAmountModel;
enum class GameValue : int;

enum class MapObjectMode {
    Original = 1,  // from the layout
    Player,        // placed by the player, or by the game for the player
    New,           // being placed; not on the grid yet
};

// Everything that stands on a location's map. The base knows where the object is, what it looks like in each
// of its states, and how it is placed, moved, saved and removed. A kind (src/mapobjects/) adds what happens
// to it, in the operations that are marked for that.
//
// A template has a component of the kind's class, with the object's type and the names of its looks:
//
//     "MapObjectDebris": {"_type": "Debris_Stone_M_1", "_statesName": ["State_0", "State_1", "State_0_1"]},
//     "IsoObject": {"size": [1, 1, 1]}, "MapObjectTouchController": {},
//     "children": [{"name": "_skinNode"}, {"name": "_tooltipPivot", "position": [0, 1.5]}]
//
// Each look is a template of its own, "Prefab/QV_Loc_<type>_<name of the look>", and is made when it is first
// shown. "State_0_1" is the transition from one to the other. An object that reaches a state without a look
// is gone: that is how harvested crops, cleared debris and opened chests leave the map.
class MapObjectBase : public ComponentManagersBinder {
public:
    using UpgradeCallback = std::function<void(const Guid& id, int newState, int oldState)>;

    static constexpr int LastNormalState = 100;  // those above are skins that were bought

    MapObjectBase();
    ~MapObjectBase() override;

    // --- what it is ---

    const Guid& Id() const { return _id; }
    const std::string& Type() const { return _type; }
    std::string DesignName() const;
    int CurrentStateId() const { return _currentStateId; }
    game::MapObjectMode MapObjectMode() const { return _mode; }
    bool Flip() const { return _flip; }
    bool IsPlayerMapObject() const { return _isPlayerMapObject; }
    bool IsDestroyed() const { return _isDestroyed; }
    bool IsContent() const { return _isContent; }  // lies in another object, which places it
    bool IsUnderground() const { return _isUnderground; }
    bool Interactable() const;

    // --- where it is, in tiles: the first one of its footprint ---

    virtual Vec3 Position() const;
    // What is saved: while the object is moved that is still where it stood.
    virtual Vec3 PositionForSave() const { return _isEdited ? _previous.Position : Position(); }
    bool FlipForSave() const { return _isEdited ? _previous.Flip : _flip; }
    Vec3 Size() const;  // already turned when the object is flipped
    virtual Vec3 GridSize() const { return Size(); }
    // Whether nobody else can stand there, and whether characters walk over it.
    virtual bool IsNeedDeleteTileInPath() const { return _isNeedDeleteTileInPath; }
    virtual bool IsCharacterCanMoveOnThisTile() const { return _isCharacterCanMoveOnThisTile; }
    // Whether hints lead over it through the fog.
    virtual bool IsPassableInFog() const { return false; }
    virtual Vec3 GetTooltipPosition() const;  // in the world

    // --- its life ---

    // An object as its record tells, without a place on any map: so those of other locations can be asked,
    // too. Null when it has no template.
    static std::unique_ptr<MapObjectBase> Read(ManagersContexts& game, const Guid& id,
                                               const MapObjectItemDataSave& record);
    // Right after the template was instantiated. `record` is what was saved, or what a new object starts
    // with. An object in the mode New waits to be applied to the grid; the player may place it meanwhile.
    void Init(game::MapObjectMode mode, const Guid& id, const MapObjectItemDataSave& record,
              bool isPlacedByPlayer = false);
    // Lets go of everything outside. Called at the latest when the object is destroyed, and then not again.
    void Dispose();
    void SaveProgress();  // not before it is placed
    // What the kind wants to be saved with the object.
    virtual SavedState GetData() const = 0;
    void CorrectDates(TimeCorrection& correction);

    void CollectProducts();
    virtual std::vector<GameValue> GetReadyProducts() const { return {}; }

    // --- its looks ---

    // Goes on to the next state, after the transition to it if there is one and it is not to be skipped. Then
    // the object is saved, or gone if it has no look for that state.
    void UpgradeToState(int nextId, UpgradeCallback callback = {}, bool skip = false);
    bool IsUpgrading() const { return _upgrade.has_value(); }          // the transition is shown
    void FinishUpgrade();                                              // at once
    virtual bool IsMapObjectUpgraded() const { return false; }         // more places in its queue were bought
    virtual bool IsReconstructed() const { return _isReconstructed; }  // fully restored
    // There is something left to restore or to clear away.
    virtual bool IsUnfinished() const { return false; }
    bool IsAnyMapStateExist() const { return _state || !_instantiatedStates.empty(); }
    int GetMaximumDefaultState() const;  // without skins; 0 when there is none
    MapObjectStateBase* CurrentMapObjectState() const;

    // PreviewSkin shows another look without changing the object. ResetSkin shows the object's own again,
    // unless it is changing into another state.
    void PreviewSkin(int stateId) {
        FinishUpgrade();
        SetState(stateId);
    }
    void ResetSkin() {
        if (!IsUpgrading()) SetState(_currentStateId);
    }
    virtual void UpgradeCustomSkin(int /*skinId*/, const UpgradeCallback&) {}
    virtual bool IsCanEditCustomSkin() const { return false; }

    // Switches between the normal view of the location and the one in which buildings make room.
    virtual void SetShowMode(bool /*defaultView*/) {}
    // Called by the MapObjectFogController: hidden in fog, half out of it, coming out of it, never in it.
    void FogControllerInVisible();
    void FogControllerFade();
    void FogControllerUnFade();
    void FogControllerDefault();

    // --- touches, while nothing is being edited ---

    virtual void OnPointerDown(PointerEvent*) {}
    virtual void OnPointerUp(PointerEvent*) {}  // a tap; null for one on the object's tooltip
    virtual void OnHoldPress() {}
    virtual void OnCantMoveObjectTooltip() {}  // tapped to be moved, but it has to stay
    // A finger that plants or harvests passes over the object.
    virtual void OnPlanting() {}
    virtual void OnHarvest() {}
    virtual bool IsNoTouch() const;
    virtual bool HasReach() const { return false; }  // a tap on the ground beside it is meant for it
    virtual bool HasOwnTapSound() const { return false; }
    virtual void BlockByScenario() {}  // a scenario wants it to stand still
    virtual void UnBlockByScenario() {}

    // --- editing on the grid. An edit ends once; whoever ends it again changes nothing ---

    void EditMapObject();  // an object that stands
    void EditMapObjectMove(const Vec3& position);
    virtual void EditMapObjectRotate();
    // An object that can't stand where it is goes back to where the edit began.
    void ApplyGameObjectOnGrind();
    void ApplyGameObjectOnGrindWithoutCheckPlace();
    void CancelGameObjectOnGrind();

    virtual bool IsMovable() const;
    bool IsFlippable() const;
    virtual bool IsStorable() const;
    virtual bool IsCanBeSold() const;
    // Something is made, grows or works there. That would be lost in storage.
    virtual bool IsInUse() const { return false; }
    std::optional<ResourceAmountModel> GetSalePrice() const;
    virtual void SellMapObject();
    void PutToStorageMapObject();

    void Bind(Binder& bind) override;
    void OnDestroy() override { Dispose(); }
    bool TakesPointer() const override { return false; }  // the touch controller does, and calls the above

protected:
    // --- for the kinds ---

    // `data` is what GetData gave when the object was saved; nothing for a new object. What this throws costs
    // the object its place on the map, but not its record in the save.
    virtual void InitData(const SavedState& data) = 0;
    virtual void PostInit() {}  // stands on the grid now, if it is not being placed
    virtual void InitTooltipReconstruct() {}
    virtual void OnDispose() {}
    virtual void OnCollectProducts() {}
    virtual void OnStateChanged() {}
    virtual void OnMapObjectMoved() {}
    virtual void OnUpdateLeftRightContentComplete() {}
    virtual void FogUnFaded() {}
    virtual void UpdateFogShowMode(bool /*visible*/) {}
    virtual void SetFogController();
    virtual void SetPosition(const Vec3& position);
    // Tells designers what is wrong with the template. Players' builds don't ask.
    virtual void Initialization() const;
    virtual SceneObject* ContentNode() const { return nullptr; }  // of one that holds another object

    // What a hold means for most: a ring fills under the finger, after which the object can be moved, or a
    // note says that it has to stay.
    void OfferMove();
    void TellCantMove();

    // The record of a kind lies as text in the object's table.
    template <class Record>
    static Record ReadData(const SavedState& data) {
        const auto* text = data ? data->Find(DataName) : nullptr;
        if (!text || !*text) return {};
        return LocalDataManager::Deserialize<Record>(**text).value_or(Record());
    }
    template <class Record>
    static SavedState WriteData(const Record& record) {
        return KindTable{{DataName, LocalDataManager::Serialize(record)}};
    }
    static SavedState NoData() { return KindTable{{DataName, std::nullopt}}; }
    static SavedState EmptyData();  // a record without members

    // Shows the look of a state, or of the transition to the next one. Then the upgrade follows.
    void SetState(int stateId, int nextStateId = -1, UpgradeCallback callback = {});
    virtual void SetStateFromDataBase() { SetState(_currentStateId); }
    void SetMaximumNormalState() { UpgradeToState(GetMaximumDefaultState()); }
    // Destroys the looks of earlier states, which never come back, and those of skins.
    virtual void DeleteUnusedSkin(int state);
    virtual void UpdateLeftRightContentFlip();
    // Shows what it is doing, whenever its look comes into sight.
    virtual void UpdatePlayAnimation() { PlayIdleAnimation(); }
    void PlayIdleAnimation();
    void PlayActionAnimation();
    void PlayActionAnimationOnce(std::function<void()> callback);
    void PlayDoneAnimation();
    void UpdateAnimationForOneFrame(std::function<void()> callback);  // at the end of this frame

    LocationDataHandler& DataHandler() const;
    LocationPathHandler& PathHandler() const;
    LocationInputHandler& InputHandler() const;

    bool _isNeedDeleteTileInPath = true;
    bool _isCharacterCanMoveOnThisTile = false;
    bool _isReconstructed = false;
    Subscriptions _subscriptions;  // emptied when the object is disposed
    Ref<SceneObject> _skinNode;    // its looks are below
    Ref<SceneObject> _tooltipPivot;

private:
    using KindTable = SavedState::value_type;
    static constexpr const char* DataName = "Data";

    void SetInteractable(bool interactable);
    void BeginEdit();
    void SetLifted(bool isLifted);
    void EndEdit();
    void ReleaseInput();
    void RestoreEdit();
    void RemoveMapObject();
    void UpdateLeftRightContent();
    void CompleteUpgrade(int stateId, const UpgradeCallback& callback);
    Routine DestroyAfterTransition();

    std::string _type;
    std::vector<std::string> _statesName;
    std::vector<std::string> _statesNameSkin;
    Ref<IsoObject> _isoObject;
    Ref<MapObjectTouchController> _mapObjectTouchController;

    Guid _id;
    int _currentStateId = 0;
    game::MapObjectMode _mode = game::MapObjectMode::Original;
    bool _flip = false;
    bool _isPlayerMapObject = false;
    bool _isDestroyed = false;
    bool _isContent = false;
    bool _isUnderground = false;
    bool _isDisposed = false;

    Ref<MapObjectStateBase> _state;  // the one that is shown
    std::vector<Ref<MapObjectStateBase>> _instantiatedStates;
    std::unique_ptr<MapObjectFogController> _fog;

    struct Upgrade {
        int NextId;
        UpgradeCallback Callback;
        Ref<MapObjectStateBase> Transition;
    };
    std::optional<Upgrade> _upgrade;

    struct {
        Vec3 Position, Size;
        bool Flip = false;
    } _previous;  // when the edit began
    bool _isEdited = false;
};

}  // namespace game
