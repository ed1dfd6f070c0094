#include "core/data/LostProgress.h"

#include <filesystem>

#include "core/data/ConstPath.h"
#include "engine/base/Files.h"

namespace game {
namespace {

std::string Mark() {
    return ConstPath::APPLICATION() + "/Profile/LostProgress";
}

}  // namespace

bool LostProgress::Exists() {
    return std::filesystem::exists(Mark());
}

void LostProgress::Settle() {
    std::error_code ignored;
    std::filesystem::remove(Mark(), ignored);
}

void LostProgress::Remember() {
    WriteFile(Mark(), "");
}

}  // namespace game
