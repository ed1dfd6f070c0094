#pragma once

namespace game {
class LocationView;
}

namespace editor {

class LocationInput;
class ManagersHub;

// The camera of the loaded location. The middle and the right mouse button move it, and the left one where it
// paints nothing; the wheel brings it nearer to what is under the pointer.
class LocationCamera {
public:
    static void Initialize(const game::LocationView& view, LocationInput& input, ManagersHub& hub);
};

}  // namespace editor
