#pragma once

namespace game {

// Numbers that change with every build that is handed out.
struct BuildConstant {
    static constexpr int BUILD_NUMBER = 71;  // on the developers' label and in the start-up log
    // In the version text for players and support.
    static constexpr int BuildCode = 190;
    static constexpr int BundleVersion = 19;
};

}  // namespace game
