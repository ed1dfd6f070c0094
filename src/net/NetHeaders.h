#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/managers/ManagersBinder.h"

namespace game {

// The headers of requests to the game's server. Made anew for each request when it is sent, so that one
// that had to wait carries the session that it waited for.
class NetHeaders : public ManagersBinder {
public:
    using List = std::vector<std::pair<std::string, std::string>>;
    using Set = List (NetHeaders::*)() const;

    using ManagersBinder::ManagersBinder;

    List Default() const;
    List Authorization() const;
    List DesignModel() const;
};

}  // namespace game
