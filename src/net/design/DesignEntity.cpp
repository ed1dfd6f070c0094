/*
 * Labels an entry for messages by its first name that isn't blank, or else by its class and Id.
 */
#include "net/design/DesignEntity.h"

namespace game {

std::string EntityText(std::string_view className, const DesignEntity& entity) {
    return std::string(className) + "/" + entity.Id.ToString();
}

std::string EntityText(std::string_view className, const GameObject& object) {
    for (const std::string* name : {&object.DesignName, &object.AssetName}) {
        if (name->find_first_not_of(" \t\r\n") != std::string::npos) return *name;
    }
    // Without the cast this overload would call itself forever.
    return EntityText(className, static_cast<const DesignEntity&>(object));
}

}  // namespace game
