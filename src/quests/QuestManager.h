#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Opens quests, counts their tasks and keeps their progress.
class QuestManager : public BaseManager {};

}  // namespace game
