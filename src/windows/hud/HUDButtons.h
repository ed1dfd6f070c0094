#pragma once

#include "core/types/GameValue.h"
#include "engine/ui/Label.h"
#include "ui/hud/BaseHUDMediator.h"

namespace game {

// The buttons in the corners of the HUD, which lead the player somewhere.

class MainHUDHomeMediator : public BaseHUDMediator {
protected:
    void OnClick() override;
};

class MainHUDMapMediator : public BaseHUDMediator {
protected:
    void OnClick() override;
};

// Opens the market, and shows how many things are new there.
class MainHUDMarketMediator : public BaseHUDMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;

private:
    void ShowCount(int count);

    Ref<SceneObject> _badge;
    Ref<Label> _badgeLabel;
};

// Opens the quests, and is marked while one of them is complete or new.
class MainHUDTasksMediator : public BaseHUDMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;

private:
    void OnQuestCompleted(const std::string&) { Refresh(); }
    void OnQuestOpened(const std::string&);

    Ref<SceneObject> _completeQuestBadge;
    Ref<SceneObject> _newQuestBadge;
};

// Opens the inventory. Rewards that have no place of their own in the HUD fly here.
class MainHUDInventoryMediator : public BaseRecipientListenerHudMediator {
protected:
    void OnMediate() override;
    void OnClick() override;
    std::span<const UILinkKey> RecipientLinkKeys() const override;

private:
    void OnReceived(GameValue value, int amount);
};

// Opens a small panel with the settings, the inbox and the switch that lets buildings make room.
class MainHUDSettingsMediator : public BaseHUDMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnHide() override;
    void OnClick() override;

private:
    void UpdateDropdown(float seconds);
    void OpenSettings();
    void OpenInbox();
    void ChangeShowMode();
    void UpdateShowMode(bool isDefaultMode) { _hideModeRedStick->SetActive(isDefaultMode); }

    Ref<Button> _openSettingsButton;
    Ref<Button> _openInboxButton;
    Ref<Button> _hideModeButton;
    Ref<SceneObject> _hideModeRedStick;
    Ref<UiRect> _dropdown;
    Ref<SceneObject> _arrow;
    // New letters: a mark on the closed panel, and their number.
    Ref<SceneObject> _notification;
    Ref<SceneObject> _inboxCount;
    Ref<Label> _inboxCountLabel;
    bool _isOpen = false;
    Tween _dropdownTween;
};

}  // namespace game
