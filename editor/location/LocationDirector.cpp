/*
 * Takes a location through loading, editing and saving, with a copy of its layout as last read or
 * written. Load replaces the mediator and starts the spawning, whose end sets _isPlaced. Until
 * then Save refuses, and HasChanges and Clash answer false, since a layout collected halfway would
 * lack entries and these would look removed.
 */
#include "editor/location/LocationDirector.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/ManagersHub.h"
#include "editor/context/PlatformsBridgeManager.h"
#include "editor/location/LayoutFiles.h"
#include "editor/location/LocationManager.h"
#include "editor/windows/WindowsManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/scene/Template.h"

namespace editor {

LocationDirector::LocationDirector() = default;
LocationDirector::~LocationDirector() = default;

void LocationDirector::OnDispose() {
    _location.reset();
}

void LocationDirector::Load(const std::string& locationName) {
    Hub().State().Load(EditorState::Load);
    _location.reset();
    // Has to be cleared along with the location: HasChanges and Clash check only this flag before
    // they use _location, which stays null when the loading is refused.
    _isPlaced = false;
    // Comes before anything can be refused, so listeners hear the name even of a location that
    // then fails to load.
    OnLoad.Invoke(locationName);
    const auto source = Engine::Assets().Resource<Template>("QV_" + locationName);
    if (!source) return Refuse("Location prefab " + locationName + " not exist");
    try {
        _saved = LayoutFiles::Read(locationName);
    } catch (const std::runtime_error& error) {
        return Refuse("Location config " + locationName + " can't be read: " + error.what());
    } catch (const std::exception&) {
        // For what is not a runtime_error. That type is itself a std::exception, so this handler
        // has to come second.
        return Refuse("Location config " + locationName + " not exist");
    }
    SceneObject& view = source->Instantiate();
    view.SetName(locationName);
    _location = std::make_unique<EditorLocationMediator>(*view.Get<LocationView>(), _saved, Hub());
    // The spawning can end some frames later, so the callback is tied to the life of this object.
    _location->Initialize(whileAlive(this, [this] { OnPlaced(); }));
    // Listeners get the mediator here, though its things may still be on their way; _isPlaced
    // tells when they are there.
    Loaded.Invoke(*_location);
}

void LocationDirector::Refuse(const std::string& reason) {
    Console::Error(reason);
    Hub().Window().ForceOpen(EditorWindowName::LoadLocation);
}

void LocationDirector::OnPlaced() {
    _isPlaced = true;
    Hub().State().Load(EditorState::Navigate);
}

bool LocationDirector::HasChanges() const {
    return _isPlaced && !LayoutFiles::AreEqual(_saved, _location->Collect());
}

bool LocationDirector::Clash() const {
    try {
        return _isPlaced && LayoutFiles::Clash(_location->Name(), _saved, _location->Collect());
    } catch (const std::exception&) {
        return false;  // the same error is reported when the layout is saved
    }
}

bool LocationDirector::Save() {
    if (!_location) return false;
    if (!_isPlaced) {
        Console::Error("the location is still loading");
        return false;
    }
    LocationDataOriginal layout = _location->Collect();
    try {
        LayoutFiles::Write(_location->Name(), _saved, layout);
    } catch (const std::exception& error) {
        Console::Error("the layout can't be saved: " + std::string(error.what()));
        return false;
    }
    // The new base for later comparisons. After a failed write this isn't reached, so the edits
    // still count as unsaved.
    _saved = std::move(layout);
    Hub().PlatformBridge().Platform().Refresh();
    // Faults reads the files on the disk, so it can run only after the writing. A fault doesn't
    // undo the save, and the result is still true. Of three faults the console shows the first and
    // "(and 2 more)".
    if (const std::vector<std::string> faults = LayoutFiles::Faults(_location->Name()); !faults.empty()) {
        const std::string more =
            faults.size() > 1 ? " (and " + std::to_string(faults.size() - 1) + " more)" : "";
        Console::Error("Saved, but the game can't be built with it: " + faults.front() + more);
    }
    return true;
}

LocationObject* LocationDirector::TryGet(const Guid& id) const {
    return Hub().Location().Items().Find(id);
}

}  // namespace editor
