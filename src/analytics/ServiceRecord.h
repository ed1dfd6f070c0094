#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"

namespace game {

// What the stand-in of an outside service was told, in words that a person can read. All of them write to one
// file in the data folder, "Services.txt", which begins anew with each start of the program.
class ServiceRecord {
public:
    explicit ServiceRecord(std::string service) : _service(std::move(service)) {}

    void Write(std::string line);
    // The latest lines, the oldest first.
    const std::vector<std::string>& Lines() const { return _lines; }

private:
    std::string _service;
    std::vector<std::string> _lines;
};

}  // namespace game
