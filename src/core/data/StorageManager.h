#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Decides when everything that changed is written to disk. Owners of data listen to Save and write what
// they have changed since.
class StorageManager : public BaseManager {
public:
    Listeners<>& Save() { return _save; }

    void TrySave() { _save.Invoke(); }

private:
    OneListener<> _save;
};

}  // namespace game
