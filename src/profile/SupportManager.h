#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The way to the support desk.
class SupportManager : public BaseManager {
public:
    // The answers to common questions.
    void ShowFaq();
};

}  // namespace game
