#include "core/data/LostProgress.h"

#include "core/data/ConstPath.h"
#include "engine/base/Console.h"
#include "engine/base/KeptFolder.h"

namespace game {
namespace {

KeptFolder Progress() {
    return KeptFolder(ConstPath::APPLICATION() + "/Profile");
}

}  // namespace

bool LostProgress::Exists() {
    return Progress().IsIncomplete();
}

void LostProgress::Settle() {
    guarded("lost progress", [] { Progress().Settle(); });
}

}  // namespace game
