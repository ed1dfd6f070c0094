#pragma once

#include <string>

#include "core/types/GameValue.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "net/records/LocationProgress.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class LocationDailyTaskHandler;

// A wish, with how far the player is.
class WindowDailyTaskItem : public Component {
public:
    OneListener<const DailySubTaskData&> OnHintClicked;

    // `resource` is None for orders.
    void Show(const BaseWindowMediator& window, const DailySubTaskData& task, GameValue resource);

    void Bind(Binder& bind) override;
    void OnDisable() override { OnHintClicked.RemoveAll(); }

private:
    void Search() { OnHintClicked.Invoke(DailySubTaskData(_task)); }

    DailySubTaskData _task;
    Ref<Image> _icon;
    Ref<Button> _searchButton;
    Ref<Label> _taskText;
    Ref<SceneObject> _checkMark;
    Ref<Slider> _slider;
    Ref<Label> _sliderText;
};

class WindowDailyTaskView : public BaseWindowView {
public:
    Ref<Button> InfoButton;
    Ref<Label> TimerValue;
    Ref<SceneObject> CharacterContainer;
    Ref<Label> Speech;
    Ref<ComponentBasePoolFactory> Tasks;
    Ref<ComponentBasePoolFactory> Rewards;

    void Bind(Binder& bind) override;
};

// Shows the task of the day. When all of it is done, the window closes by itself, and the player gets the
// reward.
class WindowDailyTaskMediator : public WindowMediator<WindowDailyTaskView> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    LocationDailyTaskHandler& Handler() const;
    GameValue ResourceOf(const DailySubTaskData& task) const;
    void ShowTask();
    void ShowProgress(GameValue, int);
    void ShowCharacter(const std::string& character);
    void OnNewTask(const std::string&) { ShowTask(); }
    void UpdateTimer(int timeLeft);
    void UseHint(const DailySubTaskData& task);
    void OnInfoClick();

    bool _isClaiming = false;  // the task is done, and its reward is due when the window closes
    Tween _closing;
};

}  // namespace game
