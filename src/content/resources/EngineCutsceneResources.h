#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "core/managers/BaseHandler.h"

namespace engine {
class Template;
}

namespace game {

// The played scenes that ship with the game: the templates in "GameConfiguration/Cutscenes", named in lower
// case.
class EngineCutsceneResources : public BaseHandler {
public:
    // Calls back once, at once; with null when there is no such scene.
    void Get(std::string_view name,
             const std::function<void(std::shared_ptr<const Template>)>& callback) const;
};

}  // namespace game
