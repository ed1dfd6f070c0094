/*
 * Declares the cheats window as a view, which holds the bound controls, and a mediator, which
 * reacts to them. The mediator subscribes to the view's events in ShowStart and reads further
 * fields from the view when a handler runs. Handlers of a CheatRow get the row and a signed
 * amount, negative for taking away.
 */
#pragma once

#include <string>
#include <vector>

#include "core/types/GameValue.h"
#include "devtools/cheats/CheatFields.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class FPSCounter;

class WindowCheatsView : public BaseWindowView {
public:
    Ref<CheatRow> Level;
    std::vector<Ref<CheatRow>> Values;  // one for each currency
    Ref<CheatRow> Boosters, TraderResources;
    Ref<CheatRow> Resource;
    // Names what the Resource row changes, as a GameValue's name or number.
    Ref<InputField> ResourceType;

    Ref<CheatRow> Collection;
    Ref<Dropdown> Collections, Locations, Skins;
    Ref<Button> OpenLocation, CompleteQuests, AddSkin;
    Ref<CheatRow> DailyBonusDay;
    Ref<NumberField> DailyBonusTime;  // seconds until it is due, a day ago
    Ref<NumberField> TimeScale;
    Ref<Button> OpenFog, OpenPets;
    Ref<Toggle> Fps, FogNumbers;

    void Bind(Binder& bind) override;
};

// Gives developers what players must earn. Never reachable in a production build.
class WindowCheatsMediator : public WindowMediator<WindowCheatsView> {
public:
    void ShowStart() override;

private:
    void FillDropdowns();

    // The common way for amounts of either sign; ignores None and 0.
    void Change(GameValue value, int amount);
    void SetLevel(CheatRow& row, int level);
    // One handler serves all the currency rows, since the row itself tells which value it stands
    // for.
    void ChangeValue(CheatRow& row, int amount) { Change(GameValueOf(row.Value()), amount); }
    void ChangeBoosters(CheatRow& row, int amount);
    void ChangeTraderResources(CheatRow& row, int amount);
    void ChangeResource(CheatRow& row, int amount);
    void ChangeCollection(CheatRow& row, int amount);

    void UnlockLocation();
    void CompleteAllQuests();
    void AddSkin();
    void SetDailyBonus(CheatRow& row, int day);
    void SetTimeScale(const std::string& text);
    void OpenFog();
    void OpenPets();
    void ShowFps(bool shown);
    void ShowFogNumbers(bool shown);

    // Empty until the first ShowStart.
    Ref<FPSCounter> Counter;
};

}  // namespace game
