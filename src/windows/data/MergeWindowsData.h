#pragma once

#include <functional>
#include <utility>

#include "net/records/Messages.h"
#include "ui/WindowData.h"

namespace game {

// For UI_Window_MergeProgress, where the player chooses between the progress on this device and another one,
// which the server has.
struct MergeWindowsData : WindowData {
    MergeWindowsData(PublicProfile conflictProfile, std::function<void()> selectLocal,
                     std::function<void(const Guid&)> selectServer)
        : ConflictProfile(std::move(conflictProfile)),
          SelectLocal(std::move(selectLocal)),
          SelectServer(std::move(selectServer)) {}

    PublicProfile ConflictProfile;
    std::function<void()> SelectLocal;
    std::function<void(const Guid& profile)> SelectServer;
};

}  // namespace game
