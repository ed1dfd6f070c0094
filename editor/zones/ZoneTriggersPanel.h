#pragma once

#include <memory>
#include <vector>

#include "editor/context/ContextItem.h"
#include "editor/zones/LocationZones.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/ComponentBasePoolFactory.h"

namespace editor {

class LocationObject;

// A thing of a group.
class ZoneTriggerView : public Component {
public:
    Guid Id;
    Ref<Label> Name;
    Ref<Image> Icon;
    Event<ZoneTriggerView&> Focus, Remove;

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void OnFocusClick() { Focus.Invoke(*this); }
    void OnRemoveClick() { Remove.Invoke(*this); }

    Ref<Button> _focus, _remove;
};

class ZoneTriggersGroupView : public Component {
public:
    Ref<Button> Add;
    Ref<Label> Title;
    Ref<Image> Mark;  // in the colour that its things have on the map
    Ref<ComponentBasePoolFactory> Pool;

    void Bind(Binder& bind) override;
};

class ZoneTriggersGroupsPanelView : public Component {
public:
    Ref<Button> Add;
    Ref<ComponentBasePoolFactory> Pool;

    void Bind(Binder& bind) override;
};

// A group of the active zone on the panel. Its things are tinted while it is there.
class ZoneTriggersGroup : public ManagersInjector {
public:
    ZoneTriggersGroup(int zoneId, size_t groupId, ZoneTriggersGroupView& view, ManagersHub& hub);
    ~ZoneTriggersGroup() override;

    void Show(const std::vector<Guid>& triggers);

private:
    void OnAddClick();
    void OnFocus(ZoneTriggerView& row);
    void OnRemove(ZoneTriggerView& row);

    int _zoneId;
    size_t _groupId;
    Ref<ZoneTriggersGroupView> _view;
    std::vector<Ref<LocationObject>> _tinted;
    Subscriptions _subscriptions;
};

// Fills the panel while the triggers are edited.
class ZoneTriggersGroupsHandler : public ManagersInjector {
public:
    ZoneTriggersGroupsHandler(ZoneTriggersGroupsPanelView& view, ManagersHub& hub);

    void Initialize();
    void Dispose();

private:
    using Groups = LocationZonesTriggersAdministrator::Groups;

    void OnStateChange(LocationZonesState state);
    void FillTriggers(const Groups& groups);
    void OnAddClick();
    void Clear();

    Ref<ZoneTriggersGroupsPanelView> _view;
    std::vector<std::unique_ptr<ZoneTriggersGroup>> _groups;
    Subscriptions _subscriptions;
};

}  // namespace editor
