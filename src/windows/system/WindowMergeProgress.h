/*
 * Declares a window that sets two progresses side by side and takes one pick. The view holds the
 * same item type twice, and the mediator fills each from a PublicProfile, so a new value needs a
 * label in the item, a line in its Bind and one in Fill.
 */
#pragma once

#include "engine/ui/Image.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/MergeWindowsData.h"

namespace game {

struct NetData;

// One of the two progresses.
class ProgressItemView : public Component {
public:
    Ref<Label> TimeLabel;
    Ref<Image> LocationIcon;
    Ref<Label> LocationLabel;
    Ref<Label> LevelLabel;
    Ref<Label> XpLabel;
    Ref<Label> SoftLabel;
    Ref<Label> HardLabel;
    Ref<Label> EpLabel;
    Ref<Button> ButtonSelect;

    void Bind(Binder& bind) override;
};

class MergeProgressView : public BaseWindowView {
public:
    Ref<ProgressItemView> Local;
    Ref<ProgressItemView> Server;

    void Bind(Binder& bind) override;
};

// Lets the player choose between two progresses, and stays until the server has heard of the choice.
class MergeProgressMediator : public WindowMediator<MergeProgressView, MergeWindowsData> {
public:
    void ShowStart() override;
    // This and the next handler are empty on purpose, so that neither dismisses the window before
    // a progress is picked.
    void BackButtonClick() override {}
    void OnMisClick() override {}

private:
    PublicProfile LocalProfile() const;
    void Fill(ProgressItemView& item, const PublicProfile& profile) const;
    void SelectLocalProgress();
    void SelectServerProgress();
    // Takes 0 for the local progress and 1 for the server's.
    void SendAnalytics(int result) const;
    void OnRegisterFail(const NetData& data);
    void SelectInteractable(bool interactable);
};

}  // namespace game
