#include "core/data/LostProgress.h"

#include <exception>

#include "core/data/ConstPath.h"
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

bool LostProgress::ExpectOnServer() {
    try {
        Progress().SayOutdated();
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

}  // namespace game
