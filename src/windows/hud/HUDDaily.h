#pragma once

#include "ui/hud/BaseHUDMediator.h"

namespace game {

// The buttons for what there is to win beside the quests.

// The location's challenge. Marked while a reward waits there.
class MainHUDAdventureChallengeMediator : public BaseHUDMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;

private:
    Ref<SceneObject> _readyIndicator;
};

// The way to the community, until the player has joined it. Marked until it was tapped once.
class MainHUDDiscordMediator : public BaseHUDMediator {
public:
    void Bind(Binder& bind) override;

protected:
    void OnClick() override;

private:
    Ref<SceneObject> _badge;
};

}  // namespace game
