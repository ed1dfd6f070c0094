#pragma once

#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/records/Amounts.h"
#include "ui/widgets/ComponentBasePoolFactory.h"

namespace game {

class AllGameValuesHandler;
class BaseWindowMediator;

// What an ItemBubble tells of a thing. What is left out is not shown.
struct ItemBubbleData {
    std::string Name;                     // of a resource, a plant
    GameValue Product = GameValue::None;  // that the player may have some of
    Duration Time;                        // until it is there
    std::optional<ResourceAmountModel> Price;
    std::vector<ResourceAmountModel> Ingredients;
    int UnlockLevel = 0;
    int ExplorationPoints = 0;
};

// An ingredient of the thing, and how much of it there is. What is missing can be looked for.
class ItemBubbleRow : public Component {
public:
    OneListener<GameValue> OnFind;

    void Show(const BaseWindowMediator& window, const ResourceAmountModel& required);
    void ShowOwned(const AllGameValuesHandler& values);

    void Bind(Binder& bind) override;

private:
    void Find() { OnFind.Invoke(_required.Resource); }

    ResourceAmountModel _required;
    Ref<Image> _icon;
    Ref<Label> _amount;
    Ref<Label> _name;
    Ref<Button> _findButton;
};

// Hangs over a picture in a window and tells what that is, what it takes, and what the player has to reach
// first.
class ItemBubble : public Component {
public:
    // Called with an ingredient. The listener closes the window and shows where to find more.
    OneListener<GameValue> OnFind;

    // False while the player may not have it yet.
    static bool IsUnlocked(const BaseWindowMediator& window, int level, int explorationPoints);

    void Show(BaseWindowMediator& window, const ItemBubbleData& data, const SceneObject& picture);
    void Hide();

    void Bind(Binder& bind) override;

private:
    void Find(GameValue resource) { OnFind.Invoke(resource); }
    void OnGameValueChanged(GameValue, int) { ShowOwned(); }  // things may still be flying to the player
    void ShowOwned();

    Ref<AllGameValuesHandler> _values;
    Subscriptions _following;  // while it is shown
    GameValue _product = GameValue::None;
    Ref<Label> _title;
    Ref<SceneObject> _facts;
    Ref<SceneObject> _timeHolder;
    Ref<Label> _time;
    Ref<SceneObject> _priceHolder;
    Ref<Label> _price;
    Ref<Image> _priceIcon;
    Ref<Label> _owned;
    Ref<Label> _levelLock;
    Ref<SceneObject> _pointsLock;
    Ref<Label> _points;
    Ref<ComponentBasePoolFactory> _rows;
};

}  // namespace game
