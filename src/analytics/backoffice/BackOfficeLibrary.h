#pragma once

#include <memory>
#include <string_view>

#include "core/Game.h"
#include "engine/base/Json.h"

namespace game {

// The library of the studio's back office, which belongs to the device. It has operations with names; what it
// says by itself arrives as a message to BackOffice::ReceiveInitialize, in a later frame.
class BackOfficeLibrary {
public:
    virtual ~BackOfficeLibrary() = default;
    // The one for this build.
    static std::unique_ptr<BackOfficeLibrary> Create();

    // Null for an operation that answers nothing.
    virtual Json Call(std::string_view operation, const Json::Array& arguments) = 0;
};

}  // namespace game
