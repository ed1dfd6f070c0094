#pragma once

#include <string>
#include <vector>

#include "editor/LocationDirector.h"
#include "engine/ui/Control.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollList.h"

namespace editor {

// A thing that can be placed, as the warehouse lists it.
class WarehouseItem : public Component {
public:
    size_t Index = 0;
    Event<size_t> Click;       // chosen
    Event<size_t> StateClick;  // in its next state

    Ref<Label> Title, Counter, State;
    Ref<Image> Icon;
    Ref<SceneObject> Border;

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void OnClick() { Click.Invoke(Index); }
    void OnStateClick() { StateClick.Invoke(Index); }

    Ref<Button> _choose, _state;
};

// Lists all that can be placed on a location, with pictures and how many there are. A location where it
// stands, a category and a part of the name narrow the list.
class Warehouse : public Component, public ScrollListSource {
public:
    void Initialize(LocationDirector& director);
    void Refresh() { _list->ReloadKeepingPosition(); }

    // What is to be placed; without a type, nothing.
    const MapObjectItemDataOriginal& Selected() const { return _selected; }
    void Select(const MapObjectItemDataOriginal& record);
    Event<> CHANGED;

    void Bind(Binder& bind) override;
    int GetNumberOfCells(ScrollList&) override { return int(_shown.size()); }
    float GetCellViewSize(ScrollList&, int) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    struct Entry {
        std::string Type, Category;
        std::vector<int> States;
        size_t State = 0;  // the chosen one, as an index
        std::vector<std::string> Locations = {};
    };

    void Filter();
    void OnNameFilter(const std::string&) { Filter(); }
    void OnChoice(int) { Filter(); }
    void OnClick(size_t index);
    void OnStateClick(size_t index);

    LocationDirector* _director = nullptr;
    std::vector<Entry> _entries;
    std::vector<size_t> _shown;
    MapObjectItemDataOriginal _selected;
    Ref<ScrollList> _list;
    Ref<WarehouseItem> _item;
    Ref<Dropdown> _locationFilter, _categoryFilter;
    Ref<InputField> _nameFilter;
};

}  // namespace editor
