/*
 * Starts a game without gems or tradable resources and plays it through screen touches, so payment
 * tests can compare what the player did with what he was charged. A test fixes balances, opens a
 * window to buy from and taps its controls; each tap becomes a screen point, a press, a release
 * and some passing time. Spending reported by the game is appended to one string in order, which
 * tests compare as a whole.
 */
#pragma once

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiRect.h"
#include "location/LocationFixture.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/location/WindowUpgradeMapObject.h"

namespace game {

using enum WindowType;

constexpr GameValue Hard = GameValue::Hard;
constexpr GameValue Energy = GameValue::Energy;
constexpr GameValue Driftwood = GameValue::Resource_1001;  // for 1 gem
constexpr GameValue Silk = GameValue::Resource_2051;       // for 2
constexpr GameValue Gift = GameValue::Resource_GB_6001;    // can't be bought

// Somebody in play who pays with a finger, and what that has cost so far.
class PaymentTest : public testing::Test, public Tracked {
protected:
    PaymentTest() {
        game.Play();
        for (const GameValue value : {Hard, Driftwood, Silk, Gift})
            Set(value, 0);
        spent.clear();
        // Attached after the balances are set, so the starting values leave no trace in the
        // record.
        Values().OnSpent().Add(on<&PaymentTest::OnSpent>(this));
    }

    ManagersContexts& Managers() { return *Context::Managers(); }
    WindowsManager& Windows() { return *Managers().WindowsManager; }
    AllGameValuesHandler& Values() { return Managers().GameValuesManager->All(); }
    // Adds the difference: from 4 down to 0 it adds -4. The tests count on such a reduction not
    // being reported as spending.
    void Set(GameValue value, int amount) { Values().Add(value, amount - Values().Get(value), true); }
    void AskFirst(bool on) { Managers().UserManager->Settings().SetGemsConfirmationEnabled(on); }

    void Wait(double seconds = 0.6) { game.Step(Duration::Seconds(seconds)), game.Step(); }
    // The result is a plain screen point, so a test can keep it and tap there again once the
    // control has moved or gone.
    static Vec2 PlaceOf(const Component& control) {
        const SceneObject& target = control.Object();
        return Camera::Ui().WorldToScreen(target.ToWorld(target.Rectangle()->Area().Center()));
    }
    void Tap(const Component& control) { Tap(PlaceOf(control)); }
    void Tap(Vec2 at) {
        Engine::Input().Press(at);
        // Gives the game a frame with the finger down; otherwise press and release would fall into
        // the same step.
        game.Step();
        Engine::Input().Release(at);
        Wait();
    }
    void PressBack() {
        Engine::Input().Tap(Key::Escape);
        Wait();
    }
    template <class View>
    View& ViewOf(WindowType type) {
        // The cast is unchecked, so View must fit the window type. The window need not be open
        // yet.
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }
    // A window that has something to sell.
    BaseWindowMediator& OpenUpgrade(std::vector<ResourceAmountModel> price) {
        auto data = std::make_shared<WindowUpgradeMapObjectData>();
        data->MapObjectType = "Building_OrderBoard";
        data->Stage.Resources = std::move(price);
        data->UpgradeCallback = [this] { ++upgrades; };
        Windows().Open(UI_Window_UpgradeMapObject, data);
        Wait();
        return *Windows().Provider().TryGet(UI_Window_UpgradeMapObject);
    }
    template <class T>
    T& Row(const char* node) {
        // Returns on the first pass, so this is the first requirement row.
        for (const auto* row : ViewOf<WindowUpgradeMapObjectView>(UI_Window_UpgradeMapObject)
                                   .UpgradeRequirementItemPool->Content()
                                   .GetAllInChildren<WindowUpgradeRequirementItem>())
            return *row->Object().FindBelow(node)->Get<T>();
        throw std::logic_error("the window has no row");
    }

    void OnSpent(const GameValueSpending& spending) {
        spent += std::to_string(spending.Amount) + " " + std::string(NameOf(spending.Key)) + ";";
    }

    PlayedGame game;
    std::string spent;
    int upgrades = 0;
};

}  // namespace game
