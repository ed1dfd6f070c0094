/*
 * Passes each question and order to the kept folder that saves under "Profile" go to, and holds no
 * state of its own; the path must stay the same as theirs.
 */
#include "core/data/LostProgress.h"

#include "core/data/ConstPath.h"
#include "engine/base/Console.h"
#include "engine/base/KeptFolder.h"

namespace game {
namespace {

KeptFolder& Progress() {
    return KeptFolder::At(ConstPath::APPLICATION() + "/Profile");
}

}  // namespace

bool LostProgress::Exists() {
    return Progress().IsIncomplete();
}

void LostProgress::Settle() {
    Progress().Settle();
}

uint64_t LostProgress::LastSave() {
    return Progress().LastSave();
}

void LostProgress::ExpectOnServer(uint64_t save) {
    guarded("saved files", [&] { Progress().SayOutdated(save); });
}

}  // namespace game
