/*
 * Lists the trigger groups of the active zone and tints their objects on the map in the colour of
 * the group. The handler builds the list anew from pooled views when the zone tool or the groups
 * change. The add and remove buttons do not touch the list themselves: they call the triggers
 * administrator, and its Change event leads back to FillTriggers. Destroying a ZoneTriggersGroup
 * gives back its rows and takes the tint off.
 */
#include "editor/zones/ZoneTriggersPanel.h"

#include "characters/camera/CameraMoveTo.h"
#include "editor/context/ManagersHub.h"
#include "editor/context/ResourceManager.h"
#include "editor/location/LocationManager.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/tween/Tweens.h"

namespace editor {

static const Components<ZoneTriggerView, ZoneTriggersGroupView, ZoneTriggersGroupsPanelView> components;

namespace {

Color ColorOfGroup(size_t group) {
    constexpr Color Colors[] = {
        {1, 0.92156863f, 0.015686275f}, {1, 0, 1}, {0, 1, 0}, {0, 1, 1}, {0, 0, 1}, {1, 0, 0}};
    // Six colours for a MaxGroups of 6, so the groups the panel allows do not share one.
    return Colors[group % std::size(Colors)];
}

// Lets the thing pulse once, and moves the camera to it unless it is near the middle.
void FocusOn(LocationObject& object) {
    constexpr float Seconds = 0.35f;
    Tweens& tweens = Engine::Tweens();
    // Ends a pulse still running, so that quick clicks do not add up.
    tweens.Complete(&object.Object());
    tweens.PunchScale(&object.Object(), {1.1f, 1.1f}, Seconds, 0, 0);
    const Vec3 place = object.Object().WorldPosition();
    const Rect view = Camera::Main()->View();
    // Leaves out a quarter of the view on each side: in a view of 16 by 8 from the origin, a thing
    // within 4 to 12 across and 2 to 6 in height leaves the camera where it is.
    const Vec2 middle{view.Width / 4, view.Height / 4};
    if (!Rect{view.X + middle.X, view.Y + middle.Y, view.Width / 2, view.Height / 2}.Contains(
            {place.X, place.Y}))
        Camera::Main()->Object().GetOrAdd<game::CameraMoveTo>().MoveTo({place.X, place.Y}, Seconds / 3);
}

}  // namespace

// --- views ---

void ZoneTriggerView::Bind(Binder& bind) {
    bind("triggerName", Name)("triggerIcon", Icon)("focus", _focus)("remove", _remove);
    _focus->CLICK.Add(on<&ZoneTriggerView::OnFocusClick>(this));
    _remove->CLICK.Add(on<&ZoneTriggerView::OnRemoveClick>(this));
}

// Rows are reused, and each Show adds listeners. Removing them here keeps a row from calling the
// group it served before.
void ZoneTriggerView::OnDisable() {
    Focus.RemoveAll();
    Remove.RemoveAll();
}

void ZoneTriggersGroupView::Bind(Binder& bind) {
    bind("addTrigger", Add)("groupTitle", Title)("groupMark", Mark)("rows", Pool);
}

void ZoneTriggersGroupsPanelView::Bind(Binder& bind) {
    bind("addGroup", Add)("groups", Pool);
}

// --- a group ---

ZoneTriggersGroup::ZoneTriggersGroup(int zoneId, size_t groupId, ZoneTriggersGroupView& view,
                                     ManagersHub& hub)
    : _zoneId(zoneId), _groupId(groupId), _view(&view) {
    Inject(hub);
    _subscriptions.Add(view.Add->CLICK, on<&ZoneTriggersGroup::OnAddClick>(this));
}

ZoneTriggersGroup::~ZoneTriggersGroup() {
    if (_view) _view->Pool->ReleaseAllInstances();
    // An object can be gone by now, hence the check of each reference.
    for (const Ref<LocationObject>& object : _tinted)
        if (object) object->SetColor({});
}

void ZoneTriggersGroup::Show(const std::vector<Guid>& triggers) {
    const Color color = ColorOfGroup(_groupId);
    _view->Title->SetText(Format("Group {0}", _groupId + 1));
    _view->Mark->SetTint(color);
    for (const Guid& id : triggers) {
        auto* row = _view->Pool->Get<ZoneTriggerView>();
        row->Id = id;
        row->Focus.Add(on<&ZoneTriggersGroup::OnFocus>(this));
        row->Remove.Add(on<&ZoneTriggersGroup::OnRemove>(this));
        LocationObject* object = Hub().Location().Director().TryGet(id);
        row->Name->SetText(object ? object->Type() : "It is gone");
        row->Icon->SetSprite(object ? Hub().Resource().Sprites().Get(object->Type()) : nullptr);
        // A row without its object stays in the list, so that the designer can still remove the
        // id.
        if (!object) continue;
        object->SetColor(color);
        _tinted.emplace_back(object);
    }
}

void ZoneTriggersGroup::OnAddClick() {
    Hub().Location().Zones()->Triggers().Add(_zoneId, _groupId);
}

void ZoneTriggersGroup::OnFocus(ZoneTriggerView& row) {
    if (LocationObject* object = Hub().Location().Director().TryGet(row.Id)) FocusOn(*object);
}

void ZoneTriggersGroup::OnRemove(ZoneTriggerView& row) {
    const Guid id = row.Id;  // the panel is filled anew
    // Change reaches FillTriggers during this call and destroys this group, so no member may be
    // used afterwards.
    Hub().Location().Zones()->Triggers().Remove(_zoneId, _groupId, id);
}

// --- all of them ---

ZoneTriggersGroupsHandler::ZoneTriggersGroupsHandler(ZoneTriggersGroupsPanelView& view, ManagersHub& hub)
    : _view(&view) {
    Inject(hub);
}

void ZoneTriggersGroupsHandler::Initialize() {
    LocationZones& zones = *Hub().Location().Zones();
    _subscriptions.Add(zones.State().Change, on<&ZoneTriggersGroupsHandler::OnStateChange>(this));
    _subscriptions.Add(zones.Triggers().Change, on<&ZoneTriggersGroupsHandler::FillTriggers>(this));
    _subscriptions.Add(_view->Add->CLICK, on<&ZoneTriggersGroupsHandler::OnAddClick>(this));
    // Change tells of later states only, so the present one is applied by hand.
    OnStateChange(zones.State().Current());
}

void ZoneTriggersGroupsHandler::Dispose() {
    _subscriptions.Clear();
    Clear();
}

void ZoneTriggersGroupsHandler::OnStateChange(LocationZonesState state) {
    LocationZones& zones = *Hub().Location().Zones();
    const bool isShown = state == LocationZonesState::Triggers && zones.ZoneId() > 0;
    _view->Object().SetActive(isShown);
    Clear();
    if (isShown) FillTriggers(zones.Triggers().Get(zones.ZoneId()));
}

void ZoneTriggersGroupsHandler::FillTriggers(const Groups& groups) {
    // With five groups one more may be added, with six the button is off.
    _view->Add->SetInteractable(groups.size() < LocationZonesTriggersAdministrator::MaxGroups);
    Clear();
    for (size_t group = 0; group < groups.size(); ++group) {
        auto& view = *_view->Pool->Get<ZoneTriggersGroupView>();
        const int zone = Hub().Location().Zones()->ZoneId();
        // The position in the list is the group's id for Add and Remove, so a removal that shifts
        // the groups needs them built anew.
        _groups.push_back(std::make_unique<ZoneTriggersGroup>(zone, group, view, Hub()));
        _groups.back()->Show(groups[group]);
    }
}

void ZoneTriggersGroupsHandler::OnAddClick() {
    LocationZones& zones = *Hub().Location().Zones();
    // Nothing is added yet: the new group appears after an object has been clicked on the map.
    zones.Triggers().Add(zones.ZoneId());
}

void ZoneTriggersGroupsHandler::Clear() {
    // First, because the destructors still use the views that the pool takes back below.
    _groups.clear();
    _view->Pool->ReleaseAllInstances();
}

}  // namespace editor
