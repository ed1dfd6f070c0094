#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class DownloadNewVersionWindowView : public BaseWindowView {
public:
    Ref<Button> UpdateButton;

    void Bind(Binder& bind) override;
};

// Sends the player to the store, since this version of the game can't be played any more. Nothing closes it.
class DownloadNewVersionWindowMediator : public WindowMediator<DownloadNewVersionWindowView> {
public:
    void ShowStart() override;
    void BackButtonClick() override {}
    void OnMisClick() override {}

private:
    void OnClick();
};

}  // namespace game
