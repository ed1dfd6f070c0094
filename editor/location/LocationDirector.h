#pragma once

#include <memory>
#include <string>

#include "editor/context/ContextItem.h"
#include "editor/location/EditorLocationMediator.h"

namespace editor {

// Loads a location, one at a time, and saves it.
class LocationDirector : public Handler {
public:
    Event<const std::string&> OnLoad;
    Event<EditorLocationMediator&> Loaded;

    LocationDirector();
    ~LocationDirector() override;

    // Its things come within the next frames; then the editor goes to Navigate. Without such a location there
    // is an error in the console, and another one can be chosen.
    void Load(const std::string& locationName);
    // False, and an error in the console, when it can't. What is saved may still be unfit for the game: then
    // the console says why.
    bool Save();
    bool Clash() const;       // whether saving would undo what others have changed
    bool HasChanges() const;  // that are not saved

    LocationObject* TryGet(const Guid& id) const;
    std::string GetCurrentLocationName() const { return _location ? _location->Name() : std::string(); }
    EditorLocationMediator* Location() const { return _location.get(); }  // null: none is loaded
    LocationInput& Input() const { return _location->Input(); }
    int PathCellsCount() const { return _location ? _location->PathCellsCount() : 0; }

protected:
    void OnDispose() override;

private:
    void Refuse(const std::string& reason);
    void OnPlaced();

    std::unique_ptr<EditorLocationMediator> _location;
    LocationDataOriginal _saved;  // as the file has it
    bool _isPlaced = false;       // all that it consists of
};

}  // namespace editor
