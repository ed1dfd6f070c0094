#pragma once

#include "sdk/publisher/Once.h"

namespace Ambercrest {

// Tells the publisher of this device, which gets an id there. It tries until there is an answer.
class DeviceRegistration {
public:
    static void Start();
    // Ends badly when the answer can't be read.
    static const IBinOnce<>& Registered();
};

}  // namespace Ambercrest
