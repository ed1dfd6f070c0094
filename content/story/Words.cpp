/*
 * Picks the kind of a target from its spelling: a leading @ means a thing on the map, "12,8" a
 * cell, and other text must be a UILinkKey, or OneOf throws.
 */
#include "content/story/Words.h"

using namespace game;

std::shared_ptr<IActTargetData> Words::Target(const char* name) {
    const std::string text = Text(name);
    if (text.starts_with('@')) {
        auto target = std::make_shared<LocationIdTargetData>();
        target->Id = IdOf(text);
        return target;
    }
    if (Places::IsCell(text)) {
        auto target = std::make_shared<MapTargetData>();
        target->Position = Places::Cell(text);
        return target;
    }
    auto target = std::make_shared<UITargetData>();
    target->Key = OneOf<UILinkKey>(text);
    return target;
}
