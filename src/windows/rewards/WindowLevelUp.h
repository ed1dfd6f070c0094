#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "net/records/Amounts.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class IAutoWindowTrigger;

// The level whose rewards UI_Window_LevelUp shows and gives.
struct WindowLevelUpData : WindowData {
    explicit WindowLevelUpData(int level) : Level(level) {}

    void OnRequest(ManagersContexts& managers) override;

    int Level;
    bool IsOwed = false;  // when it was asked for, the player had not had the level's rewards yet
};

// One of the main rewards.
class WindowLevelUpRewardView : public Component {
public:
    static constexpr float SIZE = 450;

    void SetView(std::shared_ptr<const Sprite> icon, std::string_view count);

    void Bind(Binder& bind) override;

private:
    Ref<Image> _icon;
    Ref<Label> _countText;
};

// A further reward, or something that can be bought from this level on: for the first time, or more of it.
class WindowLevelUpOpenedItemView : public Component {
public:
    static constexpr float SIZE = 300;

    void SetView(std::shared_ptr<const Sprite> icon, int count, bool isNew, bool isReward);

    void Bind(Binder& bind) override;

private:
    Ref<Image> _icon;
    Ref<Label> _countText, _newText, _maxText;
    Ref<SceneObject> _countHolder, _newHolder, _maxHolder;
};

class WindowLevelUpView : public BaseWindowView {
public:
    Ref<Label> LevelText;
    Ref<Label> LevelLabel;
    Ref<Label> AwesomeButtonLabel;
    Ref<ScrollList> MainList;
    Ref<ScrollList> AdditionalList;
    Ref<UiRect> MainRect;
    Ref<UiRect> AdditionalRect;
    Ref<WindowLevelUpRewardView> MainCell;
    Ref<WindowLevelUpOpenedItemView> AdditionalCell;

    void Bind(Binder& bind) override;
};

// Celebrates a new level. The player gets its rewards when the window closes, however it does.
class WindowLevelUpMediator : public WindowMediator<WindowLevelUpView, WindowLevelUpData>,
                              public ScrollListSource {
public:
    void ShowStart() override;
    void HideEnd() override;
    void PlayOpenPopupSound() const override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    struct OpenedItem {
        std::string Icon;
        int Count;
        bool IsNew;
        bool IsReward;
    };

    bool IsMain(const ScrollList& list) const { return Target().MainList == &list; }
    void FindRewards();
    void UpdateContainerSize();
    void PayRewards() const;

    std::vector<ResourceAmountModel> _rewards;  // all, as they are configured
    std::vector<ResourceAmountModel> _mainRewards;
    std::vector<OpenedItem> _openedItems;
    bool _isShown = false;  // the rewards have to be given when the window closes
};

// Opens the window whenever the player has reached a level.
std::unique_ptr<IAutoWindowTrigger> LevelUpAutoWindowTrigger();

}  // namespace game
