/*
 * Lists the locations as rows to pick from and loads the picked one. The rows are made once, when
 * the mediator is set up, so a location added later does not appear in them. A click on a row goes
 * through its Click event to Choose, which moves the mark and enables the load button; OnLoadClick
 * then hands the remembered name to the director.
 */
#include "editor/windows/LoadLocationWindow.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/location/LayoutFiles.h"
#include "editor/location/LocationManager.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<LoadLocationWindowView, LoadLocationWindowItem> components;

void LoadLocationWindowItem::Bind(Binder& bind) {
    bind("button", _button)("text", _text)("mark", _mark);
}

void LoadLocationWindowItem::Initialize(const std::string& locationName) {
    _locationName = locationName;
    _text->SetText(locationName);
    _button->CLICK.Add(on<&LoadLocationWindowItem::OnClick>(this));
    // This switches on the row itself, while the SetActive below touches only its mark.
    Object().SetActive(true);
    SetActive(false);
}

void LoadLocationWindowItem::SetActive(bool active) {
    _mark->SetActive(active);
}

void LoadLocationWindowView::Bind(Binder& bind) {
    WindowView::Bind(bind);
    bind("container", Container)("item", ItemPrefab)("load", Load);
}

void LoadLocationWindowMediator::OnMediate() {
    for (const std::string& name : LayoutFiles::Locations()) {
        auto& item = *Template::Copy(View().ItemPrefab->Object(), View().Container.Get())
                          .Get<LoadLocationWindowItem>();
        item.Initialize(name);
        item.Click.Add(on<&LoadLocationWindowMediator::Choose>(this));
        _items[name] = &item;
    }
    Subscribe(View().Load->CLICK, on<&LoadLocationWindowMediator::OnLoadClick>(this));
}

bool LoadLocationWindowMediator::IsFirst() const {
    return Hub().State().Current() == EditorState::Load;
}

void LoadLocationWindowMediator::OnShow() {
    // The close button and Escape are both blocked in the Load state, which leaves the load button
    // as this window's own way out.
    View().SetCloseButtonActivity(!IsFirst());
    // Clears the choice left from an earlier showing, since the same mediator and rows are used
    // again.
    Choose("");
}

void LoadLocationWindowMediator::OnEscapeClick() {
    if (!IsFirst()) Close();
}

void LoadLocationWindowMediator::Choose(const std::string& name) {
    // Every row is visited, so the mark of the former choice goes off as the new one comes on.
    for (const auto& [location, item] : _items)
        item->SetActive(location == name);
    _chosenLocationName = name;
    View().Load->SetInteractable(!name.empty());
}

void LoadLocationWindowMediator::OnLoadClick() {
    // Calls Close directly and so works in the Load state too, where OnEscapeClick would refuse.
    Close();
    Hub().Location().Director().Load(_chosenLocationName);
}

}  // namespace editor
