// The settings and the profile, operated by the finger.
#include "content/LocalesManager.h"
#include "content/audio/SoundController.h"
#include "core/device/Defines.h"
#include "devtools/cheats/CheatsKey.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "location/LocationFixture.h"
#include "profile/CensureManager.h"
#include "profile/UserSettingsHandler.h"
#include "profile/accounts/FacebookManager.h"
#include "support/ShippedSettings.h"
#include "ui/UiGame.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/info/WindowAttention.h"
#include "windows/profile/WindowProfile.h"
#include "windows/profile/WindowProfileEditName.h"
#include "windows/settings/WindowSettings.h"
#include "windows/settings/WindowSettingsAccount.h"
#include "windows/settings/WindowSettingsLanguage.h"
#include "windows/settings/WindowSettingsPolicy.h"

namespace game {
namespace {

using enum WindowType;

// Operates the settings and profile windows with taps, keys and typed text, then compares what the
// views show with what the managers hold. Open asks for a window and leaves the rest to Shown,
// which gives it time to appear, checks that it is the current one and returns its view. A test
// may keep that view across closing and reopening, as the same reference goes on showing the
// window's state.
class SettingsTest : public UiGame {
protected:
    // The cast is unchecked, so View has to fit the type asked for; BaseWindowView serves where
    // the particular view does not matter. A wrong current window is reported, but the test goes
    // on with the view of the requested type.
    template <class View>
    View& Shown(WindowType type) {
        Step();
        Step(0.6);
        EXPECT_EQ(windows.CurrentType(), type);
        return static_cast<View&>(windows.Provider().TryGet(type)->View());
    }
    template <class View>
    View& Open(WindowType type) {
        windows.Open(type);
        return Shown<View>(type);
    }
    // Selecting everything first makes the typed text replace the old one. The text goes through
    // the input queue, so the game has to step before the field holds it.
    void Type(InputField& field, const std::string& text) {
        Tap(field);
        field.SelectAll();
        Engine::Input().Push({.What = InputEvent::Kind::Text, .Text = text});
        Step();
        Step();
    }
};

TEST_F(SettingsTest, SwitchesAreKept) {
    UserSettingsHandler& settings = managers.UserManager->Settings();
    auto& view = Open<WindowSettingsView>(UI_Window_Settings);
    Tap(*view.MusicToggle);
    Tap(*view.SoundToggle);
    EXPECT_FALSE(settings.Music() || settings.Sound() || SoundController::IsMusicOn());

    // The player has to agree before the confirmation of gems is switched off.
    Tap(*view.GemsConfirmationToggle);
    Shown<WindowAttentionView>(UI_Window_Attention);
    // Going back counts as a refusal: the setting stays on, and the toggle that was tapped has to
    // show on again too.
    PressBack();
    EXPECT_TRUE(settings.GemsConfirmation() && view.GemsConfirmationToggle->IsOn());
    Tap(*view.GemsConfirmationToggle);
    Tap(*Shown<WindowAttentionView>(UI_Window_Attention).ApplyButton);
    EXPECT_FALSE(settings.GemsConfirmation() || view.GemsConfirmationToggle->IsOn());
    // Switching the confirmation back on asks nothing, so the setting is checked right after the
    // tap.
    Tap(*view.GemsConfirmationToggle);
    EXPECT_TRUE(settings.GemsConfirmation());

    // Music is off at this point, so the first round turns it on and the second off. Reopening the
    // window shows whether the toggles are filled from the settings; gems stay on and sound stays
    // off throughout.
    for (const bool isMusicOn : {true, false}) {
        Tap(*view.MusicToggle);
        windows.CloseAll();
        Open<WindowSettingsView>(UI_Window_Settings);
        EXPECT_EQ(view.MusicToggle->IsOn(), isMusicOn);
        EXPECT_TRUE(view.GemsConfirmationToggle->IsOn() && !view.SoundToggle->IsOn());
    }

    Tap(*view.PlayerIdButton);
    EXPECT_EQ(Engine::Device().Clipboard(), managers.UserManager->UserId().ToString());
}

TEST_F(SettingsTest, EachReminderHasItsSwitch) {
    using Settings = UserSettingsHandler;
    // Titles are paired with getters, so the test finds out which setting a row changes without
    // relying on the order of the rows.
    constexpr std::pair<std::string_view, bool (Settings::*)() const> reminders[] = {
        {"Energy is full", &Settings::NotificationEnergy},
        {"An island closes", &Settings::NotificationLocationClose},
        {"Everything is ready", &Settings::NotificationProduce},
        {"Airship", &Settings::NotificationDelivery}};
    // The window is opened afresh for each tap, so the toggle has to come up as it was stored. The
    // title is read from the first label under the toggle's parent.
    const auto toggle = [&](size_t row) {
        windows.CloseAll();
        const Toggle* found =
            Open<BaseWindowView>(UI_Window_Settings_Notifications).Object().GetAllInChildren<Toggle>()[row];
        Tap(*found);
        return found->Object().Parent()->GetInChildren<Label>()->Text();
    };
    for (size_t row = 0; row < std::size(reminders); ++row) {
        const std::string title = toggle(row);
        // Just the reminder named by the title may be off. For "Airship", NotificationDelivery
        // must be false and the other three true.
        for (const auto& [name, isWanted] : reminders)
            EXPECT_EQ((managers.UserManager->Settings().*isWanted)(), name != title) << title;
        toggle(row);  // as it was, unless it has forgotten that it is off
    }
}

TEST_F(SettingsTest, LeadToTheirPagesAndBack) {
    // The links behind the support and policy buttons come from these settings, and the file names
    // at the end depend on them.
    TakeShippedSettings("links");
    auto& view = Open<WindowSettingsView>(UI_Window_Settings);
    const std::pair<Ref<Button>, WindowType> pages[] = {
        {view.AccountButton, UI_Window_Settings_Account},
        {view.LanguageButton, UI_Window_Settings_Language},
        {view.NotificationButton, UI_Window_Settings_Notifications},
        {view.PrivacyButton, UI_Window_Settings_Privacy}};
    for (const auto& [button, page] : pages) {
        Tap(*button);
        Shown<BaseWindowView>(page);
        // One step back must lead to the settings, not out to the map.
        PressBack();
        EXPECT_EQ(windows.CurrentType(), UI_Window_Settings);
    }

    Tap(*view.SupportButton);
    Tap(*view.PrivacyButton);
    const auto& policy = Shown<WindowSettingsPolicyView>(UI_Window_Settings_Privacy);
    Tap(*policy.PrivacyButton);
    Tap(*policy.TermOfUseButton);
    // Joining the last parts of the addresses checks their order as well as their number. An
    // address ending in "/faq.html" adds just that; one without a slash would make substr throw.
    std::string opened;
    for (const std::string& address : Engine::Device().OpenedAddresses())
        opened += address.substr(address.rfind('/'));
    EXPECT_EQ(opened, "/faq.html/privacy.html/terms.html");
}

TEST_F(SettingsTest, ChildrenHaveNoAccountsAndNoNamesOfTheirOwn) {
    // The two addresses differ in their last part, which is enough to tell below which of them was
    // opened.
    Settings::Set("links/childPrivacyPolicy", "https://localhost/children");
    Settings::Set("links/privacyPolicy", "https://localhost/all");
    for (const bool areChildren : {true, false}) {
        // The rule is set before the windows open, and the last round leaves it false.
        Settings::Set("childRules", areChildren);
        const auto& view = Open<WindowSettingsView>(UI_Window_Settings);
        EXPECT_EQ(view.AccountButton->Object().IsActive(), !areChildren);
        Tap(*view.PrivacyButton);
        Tap(*Shown<WindowSettingsPolicyView>(UI_Window_Settings_Privacy).PrivacyButton);
        EXPECT_EQ(Engine::Device().OpenedAddresses().back().ends_with("/children"), areChildren);
        windows.CloseAll();
        Tap(*Open<WindowProfileView>(UI_Window_Profile).EditNameButton);
        // Under the child rules the tap on the name button leads nowhere, so the profile stays the
        // current window.
        EXPECT_EQ(windows.CurrentType(), areChildren ? UI_Window_Profile : UI_Window_ProfileEditName);
        windows.CloseAll();
    }
}

TEST_F(SettingsTest, OnlyDevelopersCanCheat) {
    // The key needs an object in the scene to listen for it; without one F1 would do nothing in
    // either round.
    Engine::Scenes().AddObject("keys").Add<CheatsKey>();
    for (const bool production : {true, false}) {
        Defines::PRODUCTION = production;
        EXPECT_EQ(Open<WindowSettingsView>(UI_Window_Settings).CheatsButton->Object().IsActive(),
                  !production);
        // The settings are closed before the key is pressed, so in production None proves that no
        // panel came up.
        windows.Close();
        Engine::Input().Tap(Key::F1);
        Step();
        EXPECT_EQ(windows.CurrentType(), production ? None : UI_Window_CheatsPanel);
        windows.CloseAll();
    }
    Tap(*Open<WindowSettingsView>(UI_Window_Settings).CheatsButton);
    EXPECT_EQ(windows.CurrentType(), UI_Window_CheatsPanel);
    // The flag is global and outlives the test, so it is left at true for those that follow.
    Defines::PRODUCTION = true;
}

TEST_F(SettingsTest, TheLocationComesBackInAnotherLanguage) {
    // Taps the languages in the given order, leaves the page and tells whether the game has begun
    // a transition. The labels are gathered anew for each language, as a tap may change the page.
    const auto choose = [&](std::initializer_list<std::string_view> languages) {
        Tap(*Open<WindowSettingsView>(UI_Window_Settings).LanguageButton);
        auto& view = Shown<WindowSettingsLanguageView>(UI_Window_Settings_Language);
        for (const std::string_view language : languages)
            for (const Label* name : view.Items->Object().GetAllInChildren<Label>())
                if (name->Text() == language) Tap(*name);
        PressBack();
        windows.CloseAll();
        return managers.GameStateManager->Transitioning();
    };
    // Russian and then English ends where it began, so nothing needs reloading. What counts is the
    // language on leaving, not the taps in between.
    EXPECT_FALSE(choose({"Русский", "English"}));
    EXPECT_TRUE(choose({"Русский"}));
    EXPECT_EQ(managers.LocalesManager->Current(), "Russian");
    // Puts the language back, so that later tests find the English titles they compare with.
    managers.LocalesManager->SetLanguage("English");
}

TEST_F(SettingsTest, WithoutANetworkNoAccountIsConnected) {
    Tap(*Open<WindowSettingsView>(UI_Window_Settings).AccountButton);
    auto& view = Shown<WindowSettingsAccountView>(UI_Window_Settings_Account);
    // The network goes away before the tap, so the button must answer with a message instead of a
    // login. Closing that message uncovers the account page again.
    Engine::Device().NetworkReachable = false;
    Tap(*view.FacebookButton);
    Shown<BaseWindowView>(UI_Window_CommonInfo);
    Tap({5, 300});
    EXPECT_EQ(windows.CurrentType(), UI_Window_Settings_Account);
    EXPECT_FALSE(managers.FacebookManager->IsLoggedIn());
    PressBack();
    EXPECT_EQ(windows.CurrentType(), UI_Window_Settings);
}

TEST_F(SettingsTest, NamesAreNeitherShortNorRude) {
    auto& profile = Open<WindowProfileView>(UI_Window_Profile);
    // A name is taken if saving leads back to the profile. After a refusal the name window is
    // still open, and going back lets the next call start from the profile as well.
    const auto enter = [&](const std::string& name) {
        Tap(*profile.EditNameButton);
        auto& view = Shown<WindowProfileEditNameView>(UI_Window_ProfileEditName);
        Type(*view.Input, name);
        Tap(*view.SaveButton);
        const bool isTaken = windows.CurrentType() == UI_Window_Profile;
        if (!isTaken) PressBack();
        return isTaken;
    };
    EXPECT_FALSE(enter("Jo"));
    // The rude word is found inside a longer one and despite its capital letter, while the markup
    // in the next name is accepted as plain text.
    EXPECT_FALSE(enter("xBastardx"));
    EXPECT_TRUE(enter("Яна <b>"));
    // Saving in the name window merely hands the name to the profile; the player's data changes
    // with the profile's own save button.
    EXPECT_NE(managers.UserManager->SyncData().UserName, "Яна <b>");
    Tap(*profile.ActiveSaveButton);
    EXPECT_EQ(managers.UserManager->SyncData().UserName, "Яна <b>");
    // Case does not matter, and each of the seven letters becomes one asterisk, so the length of
    // the text is kept.
    EXPECT_EQ(managers.CensureManager->CheckCensure("so BASTARD and bastard"), "so ******* and *******");
}

TEST_F(SettingsTest, APictureIsChosenAmongThoseThatThePlayerHas) {
    game.Configure();
    managers.GameValuesManager->All().Add(GameValue::Resource_Avatar_2, 1, true);
    auto& profile = Open<WindowProfileView>(UI_Window_Profile);
    // Pictures count from zero within the first row, so 1 is Resource_Avatar_2, which the player
    // was given, and 2 is one he lacks. The save button appears for the former alone.
    const auto choose = [&](size_t picture) {
        const auto& row = static_cast<WindowProfileCellView&>(*profile.Scroller->CellAt(0));
        Tap(*row.AvatarViews[picture]->SelectButton());
        return profile.ActiveSaveButton->Object().IsActive();
    };
    EXPECT_FALSE(choose(2));
    EXPECT_TRUE(choose(1));
    // Choosing is not yet saving: the avatar changes with the tap on the save button below.
    EXPECT_NE(managers.UserManager->AvatarId(), GameValue::Resource_Avatar_2);
    Tap(*profile.ActiveSaveButton);
    EXPECT_EQ(managers.UserManager->AvatarId(), GameValue::Resource_Avatar_2);
}

}  // namespace
}  // namespace game
