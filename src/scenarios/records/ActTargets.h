#pragma once

#include <string>

#include "engine/base/Math.h"
#include "scenarios/records/Scenario.h"
#include "ui/UILinkKey.h"

namespace game {

// What an act is about: something on the map, in the user interface, or a cell.
struct IActTargetData : ScenarioRecord {
    static constexpr auto members() { return describe(); }
};

struct LocationIdTargetData : IActTargetData {
    Guid Id;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&LocationIdTargetData::Id>; }
};

// The first of its type, "Building_Craft_1".
struct LocationTypeTargetData : IActTargetData {
    std::string Type;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&LocationTypeTargetData::Type>; }
};

struct UITargetData : IActTargetData {
    UILinkKey Key = UILinkKey(0);

    std::string ToString() const override;
    static constexpr auto members() { return fields<&UITargetData::Key>; }
};

struct MapTargetData : IActTargetData {
    Vec2Int Position;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&MapTargetData::Position>; }
};

}  // namespace game
