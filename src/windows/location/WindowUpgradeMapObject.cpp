#include "windows/location/WindowUpgradeMapObject.h"

#include <algorithm>
#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/UILinkStorageManager.h"

namespace game {
namespace {

std::string TitleOf(std::string_view name) {
    return StringExtensions::Localize("TITLE_" + ToUpper(name), LocalesCategory::Resources);
}

std::string ButtonText(BuildingKeyType key) {
    switch (key) {
        case BuildingKeyType::Repair:
            return LocalizationKeys::UI::BTN_REPAIR;
        case BuildingKeyType::LetsGo:
            return LocalizationKeys::UI::BTN_LETS_GO;
        default:
            return LocalizationKeys::UI::BTN_BUILD;
    }
}

}  // namespace

void WindowUpgradeMapObjectView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_completeButton", CompleteButton)("_buttonLabel", ButtonLabel)("_buildingIcon", BuildingIcon);
    bind("_upgradeStateText", UpgradeStateText)("_rewardLabelText", RewardLabelText);
    bind("_rewardCount", RewardCount)("_rewardIcon", RewardIcon);
    bind("_upgradeRequirementItemPool", UpgradeRequirementItemPool);
}

void WindowUpgradeRequirementItem::Bind(Binder& bind) {
    bind("_resourceImage", ResourceImage)("_resourceTitle", ResourceTitle);
    bind("_requirementsCounterText", RequirementsCounterText)("_progressBar", ProgressResourceSlider);
    bind("_enoughIcon", EnoughIcon);
}

void WindowUpgradeMapObjectMediator::ShowStart() {
    const WindowUpgradeMapObjectData& data = Data();
    WindowUpgradeMapObjectView& view = Target();
    view.SetTitle(TitleOf(data.MapObjectType));
    view.BuildingIcon->SetSprite(ResourcesManager().Sprite().Get(data.MapObjectType));
    view.UpgradeStateText->SetText(LocalizationKeys::UI::TXT_BUILDING_STAGE(
        std::to_string(data.CurrentStateId + 1) + "/" + std::to_string(data.MaxStateId)));
    view.ButtonLabel->SetText(ButtonText(data.Stage.KeyType));
    view.RewardLabelText->SetText(std::string(LocalizationKeys::UI::TXT_REWARD));
    view.RewardCount->SetText("x" + std::to_string(data.Stage.Reward.Amount));
    view.RewardIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(data.Stage.Reward.Resource)));

    UILinkStorageManager().Link(UILinkKey::Window_UpgradeMapObject_Build_Button, view.CompleteButton);
    Subscribe(view.CompleteButton->CLICK, on<&WindowUpgradeMapObjectMediator::CompleteClick>(this));
    Subscribe(GameValuesManager().All().UIChanged(),
              on<&WindowUpgradeMapObjectMediator::OnGameValuesChanged>(this));
    FillNecessaryResources();
}

void WindowUpgradeMapObjectMediator::FillNecessaryResources() {
    const AllGameValuesHandler& values = GameValuesManager().All();
    ComponentBasePoolFactory& rows = *Target().UpgradeRequirementItemPool;
    rows.ReleaseAllInstances();
    bool isAllThere = true;
    for (const ResourceAmountModel& required : Data().Stage.Resources) {
        const int owned = values.Get(required.Resource);
        const bool isEnough = values.IsEnough(required.Resource, required.Amount);
        isAllThere = isAllThere && isEnough;
        auto* row = rows.Get<WindowUpgradeRequirementItem>();
        row->ResourceImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(required.Resource)));
        row->ResourceTitle->SetText(TitleOf(NameOf(required.Resource)));
        row->RequirementsCounterText->SetText(std::to_string(owned) + "/" + std::to_string(required.Amount));
        row->ProgressResourceSlider->SetValue(float(owned) / float(std::max(required.Amount, 1)));
        row->EnoughIcon->SetActive(isEnough);
    }
    Target().CompleteButton->Object().SetActive(isAllThere);
}

void WindowUpgradeMapObjectMediator::CompleteClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1, false);
    CloseThen([](const WindowUpgradeMapObjectData& data) {
        if (data.UpgradeCallback) data.UpgradeCallback();
    });
}

}  // namespace game
