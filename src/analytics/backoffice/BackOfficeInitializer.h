#pragma once

#include <string_view>

#include "core/events/OneListener.h"
#include "core/managers/BaseHandler.h"

namespace game {

// Starts the back office as soon as it is known who plays, and opens the game there.
class BackOfficeInitializer : public BaseHandler {
public:
    // From now on the back office takes events.
    Listeners<>& Initialized() { return _initialized; }

    // Which of the back office's two data sets the game writes to.
    static std::string_view AppId();

    void OnPostInitialize() override;

private:
    void TryInitialize();
    void OnInitializationComplete(bool);
    void SetAppOpen();

    OneListener<> _initialized;
};

}  // namespace game
