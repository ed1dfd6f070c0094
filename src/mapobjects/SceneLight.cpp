#include "engine/animation/Animator.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationScenarioProgressHandler.h"

namespace game {

// A light on a thing of the map. It goes on when its scene restores that thing, and burns from then on. Older
// versions of the game know no such lights, and would always show them. So the lighthouse's lamp isn't
// downloaded, but ships with the game.
class SceneLight : public Component {
public:
    void Bind(Binder& bind) override { bind("_light", _light)("_scene", _scene); }

    void OnEnable() override {
        _thing = Object().GetInParents<MapObjectBase>();
        if (!_thing) return;
        _light->SetActive(Scenes().IsCompleted(Location(), _scene));
        _subscriptions.Add(_thing->LocationManager().DataHandler().OnMapObjectUpgrade,
                           on<&SceneLight::OnRestored>(this));
    }
    void OnDisable() override { _subscriptions.Clear(); }

private:
    void OnRestored(MapObjectBase& thing) {
        if (&thing != _thing.Get() || !Scenes().IsScenarioActive(Location(), _scene)) return;
        _light->SetActive(true);
        if (auto* animator = _light->Get<Animator>()) animator->Play("Kindle");
    }

    LocationScenarioProgressHandler& Scenes() const { return _thing->LocationManager().ScenarioProgress(); }
    LocationType Location() const { return _thing->LocationManager().Loader().LoadedLocation(); }

    Ref<MapObjectBase> _thing;
    Ref<SceneObject> _light;
    int _scene = 0;
    Subscriptions _subscriptions;
};
static const Components<SceneLight> components;

}  // namespace game
