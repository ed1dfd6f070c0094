/*
 * Declares the window for picking a location, built from a view, its mediator and one row per
 * location. Each row knows its own name and reports it when clicked; the mediator alone decides
 * which row is marked.
 */
#pragma once

#include <map>
#include <string>

#include "editor/ui/Mediator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace editor {

class LoadLocationWindowItem : public Component {
public:
    Event<const std::string&> Click;

    void Initialize(const std::string& locationName);
    // Shows or hides the mark of the choice; the row itself stays visible.
    void SetActive(bool active);

    void Bind(Binder& bind) override;

private:
    void OnClick() { Click.Invoke(_locationName); }

    std::string _locationName;
    Ref<Button> _button;
    Ref<Label> _text;
    Ref<SceneObject> _mark;
};

class LoadLocationWindowView : public WindowView {
public:
    Ref<SceneObject> Container;
    Ref<LoadLocationWindowItem> ItemPrefab;
    Ref<Button> Load;

    void Bind(Binder& bind) override;
};

// Lets the designer choose a location. While none is loaded, one has to be chosen.
class LoadLocationWindowMediator : public WindowMediator<LoadLocationWindowView> {
protected:
    void OnMediate() override;
    void OnShow() override;
    void OnEscapeClick() override;

private:
    bool IsFirst() const;
    void Choose(const std::string& name);
    void OnLoadClick();

    // Rows by location name, filled once and then used to move the mark.
    std::map<std::string, Ref<LoadLocationWindowItem>> _items;
    // Changed only by Choose, so it outlives the closing of the window that comes before loading.
    std::string _chosenLocationName;
};

}  // namespace editor
