#pragma once

#include <cstdint>

#include "sdk/publisher/Once.h"

namespace Ambercrest {

// The time as the publisher's server has it. All times are in milliseconds since 1970, in UTC; a time that is
// not known is not a number.
class TimeKeeper {
public:
    // Forgets the server's time and asks for it.
    static void Reset();
    static IOnce<> ServerTimeReady();

    static double Local();  // the device's clock
    static double Diff();   // how far the server is ahead of it
    static double Server();
    static double LocalToServer(double localTime) { return localTime + Diff(); }

    static int64_t LocalInt64();
    static int64_t ServerInt64();
    // Unchanged while the server's time is not known.
    static int64_t LocalToServerInt64(int64_t localTime);
};

}  // namespace Ambercrest
