#pragma once

#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"
#include "net/records/LocationProgress.h"

namespace game {

// Handlers of the location that only keep their record, each in a file of its own.

#define RECORD_HANDLER(name, file, block)                            \
    class name : public ProfileBlockHandler<&ClientProfile::block> { \
    public:                                                          \
        name() : ProfileBlockHandler(file) {}                        \
    };
#undef RECORD_HANDLER

}  // namespace game
