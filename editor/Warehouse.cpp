/*
 * Lists the templates that can be placed, narrows the list by the filters and keeps what is
 * chosen. Initialize gathers the entries once, from the template files and the layouts, and must
 * come after Bind. Filter then picks indices into the entries, and the scroll list asks for a cell
 * for each of them. A click in a cell comes back with its entry's index and goes through Select,
 * which redraws the list before it tells the listeners.
 */
#include "editor/Warehouse.h"

#include <algorithm>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<Warehouse, WarehouseItem> components;

void WarehouseItem::Bind(Binder& bind) {
    bind("title", Title)("counter", Counter)("icon", Icon)("border", Border)("stateLabel", State);
    bind("choose", _choose)("state", _state);
    _choose->CLICK.Add(on<&WarehouseItem::OnClick>(this));
    _state->CLICK.Add(on<&WarehouseItem::OnStateClick>(this));
}

// GetCellView adds its handlers each time it fills a cell. Left in place, they would answer one
// click twice, and the second would undo the choice made by the first.
void WarehouseItem::OnDisable() {
    Click.RemoveAll();
    StateClick.RemoveAll();
}

void Warehouse::Bind(Binder& bind) {
    bind("list", _list)("item", _item)("locationFilter", _locationFilter)("categoryFilter", _categoryFilter);
    bind("nameFilter", _nameFilter);
}

void Warehouse::Initialize(LocationDirector& director) {
    _director = &director;
    constexpr std::string_view Prefix = "QV_Loc_", Kind = "MapObject";
    std::vector<std::string> categories{"All"};
    for (const auto& file :
         std::filesystem::directory_iterator(Engine::Settings().ResourcesFolder + "/Prefab")) {
        const std::string name = file.path().stem();
        // Templates of single states are only looks for the things themselves, so they aren't
        // listed.
        if (!name.starts_with(Prefix) || name.find("State_") != name.npos) continue;
        const auto source = Engine::Assets().Resource<Template>("Prefab/" + name);
        if (!source) continue;
        for (const auto& [component, values] : source->Source().Members()) {
            // Only a component that names its states makes the template an entry.
            if (!values.Find("_statesName")) continue;
            // Both prefixes are cut: QV_Loc_Barrel with MapObjectProp gives type Barrel in
            // category Prop. The bare type is also what LocationItem::Make expects.
            Entry entry{name.substr(Prefix.size()), component.substr(Kind.size()), {}, 0};
            for (const Json& state : values["_statesName"].Items()) {
                // The number follows the first underscore, so State_12 gives 12. A name with
                // anything but digits there is left out.
                const std::string number = state.AsString().substr(state.AsString().find('_') + 1);
                if (std::ranges::all_of(number, [](char c) { return c >= '0' && c <= '9'; }))
                    entry.States.push_back(std::stoi(number));
            }
            if (std::ranges::find(categories, entry.Category) == categories.end())
                categories.push_back(entry.Category);
            _entries.push_back(std::move(entry));
        }
    }
    std::vector<std::string> locations{"All"};
    for (const std::string& location : LocationDirector::Locations()) {
        const std::string layout = ReadFile(LocationDirector::LayoutFile(location)).value_or("");
        locations.push_back(location);
        for (Entry& entry : _entries)
            if (layout.find('"' + entry.Type + '"') != layout.npos) entry.Locations.push_back(location);
    }
    // Sorted before the first Filter, because the shown list and the cells hold indices into the
    // entries; the order must not change after that.
    std::ranges::sort(_entries, {}, &Entry::Type);
    // All stays in front, since Filter takes option 0 to mean no restriction.
    std::sort(categories.begin() + 1, categories.end());
    _categoryFilter->SetOptions(std::move(categories));
    _locationFilter->SetOptions(std::move(locations));
    _locationFilter->VALUE_CHANGED.Add(on<&Warehouse::OnChoice>(this));
    _categoryFilter->VALUE_CHANGED.Add(on<&Warehouse::OnChoice>(this));
    _nameFilter->VALUE_CHANGED.Add(on<&Warehouse::OnNameFilter>(this));
    director.ITEMS_CHANGED.Add(on<&Warehouse::Refresh>(this));
    _list->SetSource(this);
    Filter();
}

void Warehouse::Filter() {
    const std::string category = _categoryFilter->Caption(), part = ToLower(_nameFilter->Text());
    _shown.clear();
    for (size_t i = 0; i < _entries.size(); ++i) {
        const Entry& entry = _entries[i];
        if (_categoryFilter->Value() != 0 && entry.Category != category) continue;
        if (_locationFilter->Value() != 0 &&
            std::ranges::find(entry.Locations, _locationFilter->Caption()) == entry.Locations.end())
            continue;
        // Both sides are in lower case, so the case typed doesn't matter, and an empty filter is
        // found in every name.
        if (ToLower(entry.Type).find(part) != std::string::npos) _shown.push_back(i);
    }
    _list->Reload();
}

float Warehouse::GetCellViewSize(ScrollList&, int) {
    return _item->Object().Rectangle()->Size().Y;
}

Component* Warehouse::GetCellView(ScrollList& list, int dataIndex, int) {
    WarehouseItem* item = list.GetCell(_item);
    // The row number counts only what is shown; the cell keeps the entry's own index, so its
    // clicks hold whatever the filters are.
    item->Index = _shown[size_t(dataIndex)];
    const Entry& entry = _entries[item->Index];
    const int count = _director->GetCount(entry.Type);
    item->Title->SetText(entry.Type);
    item->Counter->SetText(count > 0 ? std::to_string(count) : "");
    // A thing without states is shown, and chosen, as state 0.
    item->State->SetText("State " + std::to_string(entry.States.empty() ? 0 : entry.States[entry.State]));
    item->Icon->SetSprite(Engine::Assets().Resource<Sprite>("UIIcon/QV_UI_Icon_" + entry.Type));
    item->Border->SetActive(entry.Type == _selected.Type);
    item->Click.Add(on<&Warehouse::OnClick>(this));
    item->StateClick.Add(on<&Warehouse::OnStateClick>(this));
    return item;
}

void Warehouse::Select(const MapObjectItemDataOriginal& record) {
    // Set before the rest, as the redrawn borders and the listeners both read it.
    _selected = record;
    Refresh();
    CHANGED.Invoke();
}

// The chosen one again: nothing is chosen any more.
void Warehouse::OnClick(size_t index) {
    const Entry& entry = _entries[index];
    if (entry.Type == _selected.Type) return Select({});
    Select({.Type = entry.Type, .StateId = entry.States.empty() ? 0 : entry.States[entry.State]});
}

void Warehouse::OnStateClick(size_t index) {
    Entry& entry = _entries[index];
    if (entry.States.empty()) return;
    // Goes round: with states 0, 2 and 5, the one after 5 is 0. The entry remembers it when
    // filtered out. Unlike a click on the thing, this always leaves it chosen.
    entry.State = (entry.State + 1) % entry.States.size();
    Select({.Type = entry.Type, .StateId = entry.States[entry.State]});
}

}  // namespace editor
