#pragma once

#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "net/records/Amounts.h"
#include "ui/widgets/ComponentBasePoolFactory.h"

namespace game {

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

    void Show(BaseWindowMediator& window, const ResourceAmountModel& required);

    void Bind(Binder& bind) override;

private:
    void Find() { OnFind.Invoke(_resource); }

    GameValue _resource = GameValue::None;
    Ref<Image> _icon;
    Ref<Label> _amount;
    Ref<Label> _name;
    Ref<Button> _findButton;
};

// Hangs over a picture in a window and tells what that is, what it takes, and what the player has to reach
// first.
class ItemBubble : public Component {
public:
    // Of an ingredient. Whoever listens closes the window and shows where there is more.
    OneListener<GameValue> OnFind;

    // False while the player may not have it yet.
    static bool IsUnlocked(const BaseWindowMediator& window, int level, int explorationPoints);

    void Show(BaseWindowMediator& window, const ItemBubbleData& data, const SceneObject& picture);
    void Hide() { Object().SetActive(false); }

    void Bind(Binder& bind) override;

private:
    void Find(GameValue resource) { OnFind.Invoke(resource); }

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
