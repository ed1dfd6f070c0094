#pragma once

#include <string>
#include <vector>

#include "editor/context/PlatformsBridgeManager.h"
#include "editor/ui/Mediator.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/ComponentBasePoolFactory.h"

namespace editor {

// One of the looks that a listed thing has, by its number.
class LocationWarehouseItemState : public Component {
public:
    Event<int> Chosen;

    void Initialize(int state, bool isOn);

    void Bind(Binder& bind) override;
    void OnDisable() override { Chosen.RemoveAll(); }

private:
    void OnClick() { Chosen.Invoke(_state); }

    int _state = 0;
    Ref<Toggle> _toggle;
    Ref<Label> _label;
};

// A thing that can be placed, as the warehouse lists it.
class LocationWarehouseHudItem : public Component {
public:
    size_t Index = 0;
    Event<size_t> Click;             // chosen
    Event<size_t, int> StateChosen;  // in that state

    Ref<Label> Title, Counter;
    Ref<Image> Icon;
    Ref<SceneObject> Border, Badge;

    void ShowStates(const std::vector<int>& states, int current);

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void OnClick() { Click.Invoke(Index); }
    void OnState(int state) { StateChosen.Invoke(Index, state); }

    Ref<Button> _choose;
    Ref<ComponentBasePoolFactory> _statesPool;
};

class LocationWarehouseHudView : public HudView {
public:
    Ref<ScrollList> List;
    Ref<LocationWarehouseHudItem> Item;
    Ref<Dropdown> LocationFilter, CategoryFilter;
    Ref<InputField> NameFilter;
    Ref<SceneObject> Nothing;  // seen while the filters leave nothing

    void Bind(Binder& bind) override;
};

// Lists all that can be placed on a location, with pictures and how many there are. A location where it
// stands, a category and a part of the name narrow the list.
class LocationWarehouseHudMediator : public HudMediator<LocationWarehouseHudView>, public ScrollListSource {
public:
    int GetNumberOfCells(ScrollList&) override { return int(_shown.size()); }
    float GetCellViewSize(ScrollList&, int) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

protected:
    void OnMediate() override;
    void OnShow() override;

private:
    struct Entry : PlaceableAsset {
        int State = 0;  // the chosen one
    };

    void Refresh() { View().List->ReloadKeepingPosition(); }
    void JumpToSelected();
    bool IsUsedOn(const std::string& location, const std::string& type) const;
    void Filter();
    void OnNameFilter(const std::string&) { Filter(); }
    void OnChoice(int) { Filter(); }
    void OnCount(const std::string&, int) { Refresh(); }
    void Select(const Entry& entry);
    void OnClick(size_t index);
    void OnStateChosen(size_t index, int state);

    std::vector<Entry> _entries;
    std::vector<size_t> _shown;
};

}  // namespace editor
