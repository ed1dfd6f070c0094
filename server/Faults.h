#pragma once

#include <condition_variable>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Time.h"

namespace server {

// Something that goes wrong with an answer.
struct Fault {
    std::string Path;        // "inbox/get", "content/common.pack"; empty: any
    int Times = 1;           // how many answers it spoils; 0: all until the faults are cleared
    engine::Duration Delay;  // before the answer
    int Status = 0;          // an error status in place of the answer
    std::string Location;    // where that status sends the client
    std::string Body;        // what is said in place of the answer
    bool Drop = false;       // the connection breaks in the middle of the answer
    bool Damage = false;     // a body that is no JSON, or a file with wrong bytes
};

// The faults that are set. Tests set them, and so does whoever plays with the server.
class Faults {
public:
    void Add(Fault fault);
    // Also lets go the answers that are being delayed.
    void Clear();

    // Returns the fault that spoils the answer that is being made, after waiting for its delay. Without one
    // it is a Fault that does nothing.
    Fault Strike(std::string_view path);
    // How many answers were spoiled until now.
    int Count();
    // Waits, but no longer than until the faults are cleared.
    void Wait(engine::Duration time);

private:
    std::mutex _mutex;
    std::condition_variable _cleared;
    int _clearings = 0;
    int _count = 0;
    std::vector<Fault> _faults;
};

}  // namespace server
