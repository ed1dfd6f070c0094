#pragma once

#include <memory>
#include <utility>

#include "engine/base/Guid.h"
#include "scenarios/records/StageActs.h"
#include "ui/WindowData.h"

namespace game {

// A line of a conversation, and the act that ends when the player has read it.
struct WindowDialogueData : WindowData {
    WindowDialogueData(const Guid& actId, std::shared_ptr<const DialogueDataPackage> dataPackage)
        : ActId(actId), DataPackage(std::move(dataPackage)) {}

    const Guid ActId;
    const std::shared_ptr<const DialogueDataPackage> DataPackage;
};

}  // namespace game
