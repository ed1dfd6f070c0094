/*
 * Lists what can be placed, narrowed by location, category and name, and tells the spawner which
 * type and state was chosen. The assets are read once into _entries; Filter puts the indices of
 * those that pass into _shown, and the list fills its rows from there. Clicks come back with the
 * index of the entry, not of the row. Selection itself is kept by the spawner, so a choice made
 * elsewhere shows here as well.
 */
#include "editor/hud/LocationWarehouseHud.h"

#include <algorithm>

#include "editor/context/ManagersHub.h"
#include "editor/context/ResourceManager.h"
#include "editor/location/LayoutFiles.h"
#include "editor/location/LocationManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<LocationWarehouseHudView, LocationWarehouseHudItem, LocationWarehouseItemState>
    components;

// --- a row ---

void LocationWarehouseItemState::Bind(Binder& bind) {
    bind("toggle", _toggle)("stateLabel", _label);
    _toggle->CLICK.Add(on<&LocationWarehouseItemState::OnClick>(this));
}

void LocationWarehouseItemState::Initialize(int state, bool isOn) {
    _state = state;
    _label->SetText(std::to_string(state));
    _toggle->SetOnSilently(isOn);
}

void LocationWarehouseHudItem::Bind(Binder& bind) {
    bind("title", Title)("counter", Counter)("icon", Icon)("border", Border)("badge", Badge);
    bind("choose", _choose)("states", _statesPool);
    _choose->CLICK.Add(on<&LocationWarehouseHudItem::OnClick>(this));
}

// GetCellView adds listeners whenever it fills a row. Without this a row used again would report
// one click several times.
void LocationWarehouseHudItem::OnDisable() {
    Click.RemoveAll();
    StateChosen.RemoveAll();
}

void LocationWarehouseHudItem::ShowStates(const std::vector<int>& states, int current) {
    _statesPool->ReleaseAllInstances();
    // With no state or a single one there is nothing to choose, so the toggles are hidden. States
    // 1, 2 and 3 with 2 as current give three toggles, the second on.
    _statesPool->Object().SetActive(states.size() > 1);
    if (states.size() < 2) return;
    for (const int state : states) {
        auto* toggle = _statesPool->Get<LocationWarehouseItemState>();
        toggle->Initialize(state, state == current);
        toggle->Chosen.Add(on<&LocationWarehouseHudItem::OnState>(this));
    }
}

// --- the list ---

void LocationWarehouseHudView::Bind(Binder& bind) {
    bind("list", List)("item", Item)("locationFilter", LocationFilter)("categoryFilter", CategoryFilter);
    bind("nameFilter", NameFilter)("nothing", Nothing);
}

void LocationWarehouseHudMediator::OnMediate() {
    std::vector<std::string> categories, locations{"All"};
    for (PlaceableAsset& asset : Hub().PlatformBridge().Platform().FindAssets()) {
        categories.push_back(asset.Category);
        // Read before the asset is moved from below. A type without states gets 0.
        const int state = asset.States.empty() ? 0 : asset.States.front();
        _entries.push_back({std::move(asset), state});
    }
    std::ranges::sort(categories);
    // Removes neighbours only, hence the sort before. "Decor", "Building", "Decor" ends as "All",
    // "Building", "Decor"; "All" is put in afterwards to be at 0, which Filter takes as no
    // restriction.
    categories.erase(std::unique(categories.begin(), categories.end()), categories.end());
    categories.insert(categories.begin(), "All");
    std::ranges::copy(LayoutFiles::Locations(), std::back_inserter(locations));
    View().CategoryFilter->SetOptions(std::move(categories));
    View().LocationFilter->SetOptions(std::move(locations));

    using This = LocationWarehouseHudMediator;
    Subscribe(View().LocationFilter->VALUE_CHANGED, on<&This::OnChoice>(this));
    Subscribe(View().CategoryFilter->VALUE_CHANGED, on<&This::OnChoice>(this));
    Subscribe(View().NameFilter->VALUE_CHANGED, on<&This::OnNameFilter>(this));
    View().List->SetSource(this);
    // Fills _shown for the first time; until then it is empty.
    Filter();
}

void LocationWarehouseHudMediator::OnShow() {
    using This = LocationWarehouseHudMediator;
    // Counts are not followed while the panel is hidden, so the rows are refreshed below on each
    // showing.
    SubscribeWhileShown(Hub().Location().Items().OnRegister, on<&This::OnCount>(this));
    SubscribeWhileShown(Hub().Location().Items().OnUnregister, on<&This::OnCount>(this));
    SubscribeWhileShown(Hub().Location().Spawner().SelectionChange, on<&This::Refresh>(this));
    SubscribeWhileShown(Hub().Location().Spawner().SelectionChange, on<&This::JumpToSelected>(this));
    // With "All" chosen, what stands on the map doesn't decide which rows pass, and refreshing
    // them is enough.
    if (View().LocationFilter->Value() != 0) Filter();  // things have come and gone since
    Refresh();
    JumpToSelected();
}

void LocationWarehouseHudMediator::Filter() {
    const std::string category = View().CategoryFilter->Caption(),
                      location = View().LocationFilter->Caption();
    const std::string part = ToLower(View().NameFilter->Text());
    _shown.clear();
    for (size_t i = 0; i < _entries.size(); ++i) {
        const Entry& entry = _entries[i];
        // The cheap test goes first, as asking about a location may read its layout file.
        if (View().CategoryFilter->Value() != 0 && entry.Category != category) continue;
        if (View().LocationFilter->Value() != 0 && !IsUsedOn(location, entry.Name)) continue;
        // Capitals don't matter, and an empty text is found in every name. With Barn, Tree and
        // Well, typing "E" leaves the indices 1 and 2.
        if (ToLower(entry.Name).find(part) != std::string::npos) _shown.push_back(i);
    }
    View().Nothing->SetActive(_shown.empty());
    View().List->Reload();
}

// Of the location that is being edited, what stands there now counts; of others, what was saved.
bool LocationWarehouseHudMediator::IsUsedOn(const std::string& location, const std::string& type) const {
    if (location == Hub().Location().Director().GetCurrentLocationName())
        return Hub().Location().Items().GetCount(type) > 0;
    return Hub().PlatformBridge().Platform().IsUsedOn(location, type);
}

// Brings the selected row into sight: it may have been selected by duplicating a thing on the map.
void LocationWarehouseHudMediator::JumpToSelected() {
    const std::string& type = Hub().Location().Spawner().Selected().Type;
    const auto found =
        std::ranges::find_if(_shown, [&](size_t index) { return _entries[index].Name == type; });
    const int place = int(found - _shown.begin());
    // Moves the list only when the row has no cell at present, so choosing a visible row doesn't
    // scroll it. A type that the filters hide is left alone. With _shown as 4, 7, 9 and entry 7
    // selected, the place is 1.
    if (found != _shown.end() && !View().List->CellAt(place)) View().List->JumpToDataIndex(place);
}

float LocationWarehouseHudMediator::GetCellViewSize(ScrollList&, int) {
    // Rows are all as high as the template row.
    return View().Item->Object().Rectangle()->Size().Y;
}

Component* LocationWarehouseHudMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    LocationWarehouseHudItem* item = list.GetCell(View().Item);
    // Translates the place in the list into an index of _entries, which stays right when the
    // filters change while the row's place does not.
    item->Index = _shown[size_t(dataIndex)];
    const Entry& entry = _entries[item->Index];
    const int count = Hub().Location().Items().GetCount(entry.Name);
    item->Title->SetText(entry.Name);
    item->Counter->SetText(std::to_string(count));
    item->Badge->SetActive(count > 0);
    item->ShowStates(entry.States, entry.State);
    auto icon = Hub().Resource().Sprites().Get(entry.Name);
    item->Icon->SetSprite(icon ? icon : Engine::Assets().Resource<Sprite>("UI/SymbolPicture"));
    // Compares the type alone, so the row is marked even if the selected state differs from the
    // one it holds.
    item->Border->SetActive(entry.Name == Hub().Location().Spawner().Selected().Type);
    item->Click.Add(on<&LocationWarehouseHudMediator::OnClick>(this));
    item->StateChosen.Add(on<&LocationWarehouseHudMediator::OnStateChosen>(this));
    return item;
}

void LocationWarehouseHudMediator::Select(const Entry& entry) {
    Hub().Location().Spawner().SetSelected({.Type = entry.Name, .StateId = entry.State});
}

// A click on the selected row deselects it.
void LocationWarehouseHudMediator::OnClick(size_t index) {
    LocationSpawner& spawner = Hub().Location().Spawner();
    const MapObjectItemDataOriginal& selected = spawner.Selected();
    // The state must match too. If a Tree in state 2 is selected while its row holds 1, a click
    // selects state 1 instead of deselecting.
    if (_entries[index].Name == selected.Type && _entries[index].State == selected.StateId)
        return spawner.SetSelected({});
    Select(_entries[index]);
}

void LocationWarehouseHudMediator::OnStateChosen(size_t index, int state) {
    // Kept in the entry, not in the row, so it outlasts scrolling and filtering. Unlike a click on
    // the row, choosing a state never deselects.
    _entries[index].State = state;
    Select(_entries[index]);
}

}  // namespace editor
