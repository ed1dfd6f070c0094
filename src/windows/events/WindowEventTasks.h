#pragma once

#include <string>
#include <vector>

#include "engine/ui/Slider.h"
#include "net/records/GameEventRecords.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class GameEventTaskDataHandler;
class SpriteResources;

// A task of the pack that the wheel has picked.
class WindowEventTasksItem : public Component {
public:
    void SetData(const GameEventSectorTaskProgress& task, std::shared_ptr<const Sprite> icon);

    OneListener<const TreasureMapTask&> OnHintButtonClick;

    void Bind(Binder& bind) override;
    void OnDisable() override { OnHintButtonClick.RemoveAll(); }

private:
    void OnHint() { OnHintButtonClick.Invoke(_taskData); }

    TreasureMapTask _taskData;
    Ref<Button> _hintButton;
    Ref<Label> _title;
    Ref<Image> _icon;
    Ref<SceneObject> _checkMark;
    Ref<Slider> _slider;
    Ref<Label> _sliderValue;
};

// A sector of the wheel.
class WindowEventTasksWheelItem : public Component {
public:
    // The share is that of the whole wheel.
    void SetData(const GameEventTaskSectorData& sector, std::shared_ptr<const Sprite> icon, float share);

    OneListener<const GameEventTaskSectorData&> OnItemButtonClick;

    void Bind(Binder& bind) override;  // "easyColor", "mediumColor", "hardColor"
    void OnDisable() override { OnItemButtonClick.RemoveAll(); }

private:
    void OnClick() { OnItemButtonClick.Invoke(_sector); }

    GameEventTaskSectorData _sector;
    Ref<Button> _itemButton;
    Ref<Image> _taskImage;
    Ref<SceneObject> _completed;
    Ref<SceneObject> _backLight;
    Ref<Image> _wedge;  // in the colour of the difficulty
    Color _colors[3] = {{0.58f, 0.84f, 0.36f}, {1, 0.82f, 0.29f}, {1, 0.48f, 0.4f}};
    std::vector<Ref<Image>> _stars;
};

// A chest on the ship's way. Unless it can be opened, it shows what is in it while a finger holds it.
class WindowEventTasksRewardItem : public Component {
public:
    void SetData(const GameEventTasksReward& reward, bool canClaim, size_t index,
                 const SpriteResources& sprites);

    OneListener<size_t> OnClick;

    void Bind(Binder& bind) override;
    void OnDisable() override;
    void OnPointerDown(PointerEvent&) override { _tooltipHandler->SetActive(!_canClaim); }
    void OnPointerUp(PointerEvent&) override;

private:
    size_t _index = 0;
    bool _canClaim = false;
    Tween _shaking;
    std::vector<Ref<Image>> _chests;  // by the type of the reward
    Ref<SceneObject> _place;          // the parent of _chests
    Ref<Label> _score;
    Ref<SceneObject> _claimed;
    Ref<SceneObject> _light;
    Ref<SceneObject> _tooltipHandler;
    Ref<ComponentBasePoolFactory> _rewardFactory;
};

class WindowEventTasksView : public BaseWindowView {
public:
    Ref<SceneObject> TimerHandler;
    Ref<Label> TimerText;
    Ref<Button> BtnInfo;
    Ref<Flynote> Note;

    Ref<SceneObject> Wheel;
    Ref<ComponentBasePoolFactory> WheelItems;

    Ref<Label> TaskTitle;
    Ref<Label> Difficulty;
    Ref<ComponentBasePoolFactory> TaskItems;
    Ref<SceneObject> CompletedCheckMark;
    Ref<Button> SpinButton;
    Ref<Label> SpinButtonLabel;
    Ref<Label> SpinTimer;
    Ref<Button> ClaimButton;

    Ref<ComponentBasePoolFactory> RewardItems;
    Ref<SceneObject> Ship;
    // The way that the template draws for the ship: a node for where the ship comes from, one for the start
    // and one for each chest, with the points that lead there. Without nodes, the ship sails over the waves
    // from chest to chest.
    Ref<SceneObject> ShipPathList;
    Ref<Label> TotalScore;
    Ref<SceneObject> TooltipArrow;  // to the chests, when a pack is done

    // As the template draws it, or empty.
    std::vector<Vec2> GetPath(int startIndex, int endIndex) const;

    void Bind(Binder& bind) override;
};

// Shows the voyage: its wheel, its tasks and its chests. Whenever the GameEventTaskDataHandler tells of a
// change, the window reads them all anew from there.
class WindowEventTasksMediator : public WindowMediator<WindowEventTasksView> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    GameEventTaskDataHandler& Event() const;

    void UpdateWindow();
    void OnStateUpdated(GameEventTaskState) { UpdateWindow(); }
    void UpdateTimer();
    void SetTasks();
    void SetSpinButton();
    void SetWheel();
    void SetRewards();
    float PlaceOfReward(int reached) const;
    void Sail();

    void SpinClick();
    std::string SpinPrice() const;  // with its picture; nothing for a free one
    void BuySpin(bool asksFirst);
    void Spin();
    void OnSpinCompleted();
    void OnSectorClick(const GameEventTaskSectorData& sector);
    void OnHintClick(const TreasureMapTask& task);
    void GetReward(size_t index);
    void ClaimRemainingReward();
    void OpenInfoWindow();

    Tween _turning;
    Tween _sailing;
};

class WindowEventTasksIntroView : public BaseWindowView {
public:
    Ref<Button> GoButton;

    void Bind(Binder& bind) override;
};

// Presents the voyage when one begins.
class WindowEventTasksIntroMediator : public WindowMediator<WindowEventTasksIntroView> {
public:
    void ShowStart() override;

private:
    void OnGoButtonClick();
};

}  // namespace game
