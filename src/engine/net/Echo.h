#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Time.h"

namespace engine {

// Asks another machine for a sign of life: sends one ICMP echo when it is made, and is then asked once a
// frame whether the answer is there. Many systems forbid programs to do this; there is then no answer.
class Echo {
public:
    // The address in numbers, of either kind of IP.
    explicit Echo(const std::string& address);
    ~Echo();  // gives up when there is no answer yet
    Echo(const Echo&) = delete;
    Echo& operator=(const Echo&) = delete;

    // Looks for the answer. True once it has come.
    bool IsDone();
    // How long the answer took: always more than zero. Zero while there is none.
    Duration Time() const { return _time; }

private:
    int _socket = -1;
    int64_t _sentAt;
    Duration _time;
};

}  // namespace engine
