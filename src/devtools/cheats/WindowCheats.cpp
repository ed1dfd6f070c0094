/*
 * Drives a window that changes the player's values and the world directly. ShowStart fills the
 * dropdowns, copies the present settings into the controls and then subscribes the handlers. Rows
 * for currencies, boosters, trader goods, single resources and collections end in Change, which
 * adds or removes by the sign of the amount; the level and the daily bonus go their own way.
 * Dropdown handlers get nothing but the caption back, so the texts made in FillDropdowns must stay
 * convertible to the value they stand for.
 */
#include "devtools/cheats/WindowCheats.h"

#include <algorithm>
#include <charconv>

#include "characters/LocationPetHandler.h"
#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/StringExtensions.h"
#include "core/types/LocationType.h"
#include "devtools/console/FPSCounter.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesNumber.h"
#include "location/zones/LocationZonesTriggers.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowCheatsMediator> windows;

namespace {

constexpr std::string_view SkinPrefix = "Resource_Skin_";
constexpr int MostExperience = 100'000;  // some hundred levels, which are reached one within the other

// By its name or its number; None for neither.
GameValue ReadGameValue(const std::string& text) {
    // The whole text has to be a number to count as one: "12" is read as a number, while "12a" is
    // looked up as a name.
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const bool isNumber = error == std::errc() && end == text.data() + text.size();
    if (!isNumber) return GameValueOf(text);
    // A cast takes numbers that belong to no enum value too; those have no name and become None,
    // which Change ignores.
    return NameOf(GameValue(number)).empty() ? GameValue::None : GameValue(number);
}

std::string NameOfCollection(const Collection& collection) {
    return StringExtensions::Localize(collection.LocalizationKey, LocalesCategory::Collections);
}

// The borders are enum values like the places, so going through all values would offer them in the
// dropdown as well.
bool IsPlace(LocationType type) {
    return type != LocationType::Location_None && type != LocationType::SubLoction_LowerBorder &&
           type != LocationType::Event_Location_LowerBorder;
}

}  // namespace

void WindowCheatsView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_level", Level)("_values", Values)("_boosters", Boosters)("_traders", TraderResources);
    bind("_resource", Resource)("_resourceTypeField", ResourceType);
    bind("_collection", Collection)("_collectionDropDown", Collections);
    bind("_locationsDropdown", Locations)("_openLocationButton", OpenLocation);
    bind("_completeAllQuestsButton", CompleteQuests);
    bind("_skinsDropdown", Skins)("_addSkinButton", AddSkin);
    bind("_dailyBonusDay", DailyBonusDay)("_dailyBonusTimeField", DailyBonusTime);
    bind("_timeScaleInputField", TimeScale)("_openFogButton", OpenFog)("_openPetsButton", OpenPets);
    bind("_fpsToggle", Fps)("_fogIdToggle", FogNumbers);
}

void WindowCheatsMediator::ShowStart() {
    using Self = WindowCheatsMediator;
    // Created at the first showing and kept in the mediator, so showing the window again doesn't
    // add a second counter.
    if (!Counter) Counter = &FPSCounter::Create();
    FillDropdowns();
    WindowCheatsView& view = Target();
    view.Fps->SetOnSilently(FPSCounter::isOn);
    view.FogNumbers->SetOnSilently(LocationManager().Zones().ZonesNumber().IsActive());
    // The field holds whole numbers, so a scale of 0.5 is shown as 0. It is filled before
    // SetTimeScale is subscribed below, which would otherwise write the cut number back to the
    // engine.
    view.TimeScale->SetValue(int(Engine::Frame().TimeScale()));

    Subscribe(view.Level->CHANGE, on<&Self::SetLevel>(this));
    for (const Ref<CheatRow>& row : view.Values)
        Subscribe(row->CHANGE, on<&Self::ChangeValue>(this));
    Subscribe(view.Boosters->CHANGE, on<&Self::ChangeBoosters>(this));
    Subscribe(view.TraderResources->CHANGE, on<&Self::ChangeTraderResources>(this));
    Subscribe(view.Resource->CHANGE, on<&Self::ChangeResource>(this));
    Subscribe(view.Collection->CHANGE, on<&Self::ChangeCollection>(this));
    Subscribe(view.OpenLocation->CLICK, on<&Self::UnlockLocation>(this));
    Subscribe(view.CompleteQuests->CLICK, on<&Self::CompleteAllQuests>(this));
    Subscribe(view.AddSkin->CLICK, on<&Self::AddSkin>(this));
    Subscribe(view.DailyBonusDay->CHANGE, on<&Self::SetDailyBonus>(this));
    Subscribe(view.TimeScale->VALUE_CHANGED(), on<&Self::SetTimeScale>(this));
    Subscribe(view.OpenFog->CLICK, on<&Self::OpenFog>(this));
    Subscribe(view.OpenPets->CLICK, on<&Self::OpenPets>(this));
    Subscribe(view.Fps->VALUE_CHANGED, on<&Self::ShowFps>(this));
    Subscribe(view.FogNumbers->VALUE_CHANGED, on<&Self::ShowFogNumbers>(this));
}

void WindowCheatsMediator::FillDropdowns() {
    std::vector<std::string> locations, collections, skins;
    // The options are the enum names themselves, which UnlockLocation and CompleteAllQuests turn
    // back into a LocationType.
    for (const LocationType type : ValuesOf<LocationType>())
        if (IsPlace(type)) locations.emplace_back(NameOf(type));
    const auto& settings = DesignModelManager().GameObjectsSettings;
    for (const Link<Collection>& collection : settings.Settings()->Collections)
        collections.push_back(NameOfCollection(*collection));
    for (const GameValue skin : settings.GetBuildingSkinsResources()) {
        const std::string_view name = NameOf(skin);
        // The prefix is cut off to keep the list readable, and AddSkin puts it back to find the
        // GameValue. A change to one side needs the same change on the other.
        skins.emplace_back(name.starts_with(SkinPrefix) ? name.substr(SkinPrefix.size()) : name);
    }
    Target().Locations->SetOptions(std::move(locations));
    Target().Collections->SetOptions(std::move(collections));
    Target().Skins->SetOptions(std::move(skins));
}

// --- what the player has ---

void WindowCheatsMediator::Change(GameValue value, int amount) {
    // None stands for a name or number that wasn't recognized, and 0 is also what an unreadable
    // amount gives, so bad input ends here without effect.
    if (value == GameValue::None || amount == 0) return;
    // Limits gains alone: 250,000 becomes 100,000, while a negative amount passes unchanged.
    if (value == GameValue::XP) amount = std::min(amount, MostExperience);
    AllGameValuesHandler& values = GameValuesManager().All();
    if (amount > 0) {
        values.Add(value, amount, true);
    } else {
        // Remove takes the amount as a positive number, so a change of -5 removes 5.
        values.Remove(value, -amount);
    }
}

// The number is the level to reach, not a difference. At level 9, entering 12 adds 3 levels and
// entering 5 removes 4; entering 9 does nothing. Zero and negative numbers count as level 1, the
// lowest that can be set.
void WindowCheatsMediator::SetLevel(CheatRow&, int level) {
    AllGameValuesHandler& values = GameValuesManager().All();
    const int difference = std::max(1, level) - GameValuesManager().Level().Value();
    if (difference > 0) values.Add(GameValue::Level, difference, true);
    if (difference < 0) values.Remove(GameValue::Level, -difference, "", "", 0, true, true);
}

void WindowCheatsMediator::ChangeBoosters(CheatRow&, int amount) {
    for (int number = 4001; number <= 4010; ++number) {
        const GameValue booster = GameValueOf("Resource_" + std::to_string(number));
        // When taking away, boosters that the player has none of are skipped; giving goes to all
        // ten.
        if (amount > 0 || GameValuesManager().All().Get(booster) > 0) Change(booster, amount);
    }
}

// The row's amount multiplies what a proposal asks for: with 5 entered, a proposal that requires 3
// of a resource gives 15. A resource that several proposals require is changed once for each of
// them.
void WindowCheatsMediator::ChangeTraderResources(CheatRow&, int amount) {
    for (const Link<Trader>& trader : DesignModelManager().GameObjectsSettings.Settings()->Traders) {
        for (const TraderProposal& proposal : trader->Proposals)
            Change(GameValueOf(proposal.RequiredResource->AssetName),
                   amount * proposal.RequiredResourceAmount);
    }
}

void WindowCheatsMediator::ChangeResource(CheatRow&, int amount) {
    Change(ReadGameValue(Target().ResourceType->Text()), amount);
}

void WindowCheatsMediator::ChangeCollection(CheatRow&, int amount) {
    const auto& collections = DesignModelManager().GameObjectsSettings.Settings()->Collections;
    // The dropdown knows the collections by their localized names, so the same function makes the
    // names to compare with. If two collections share a name, the first one is taken.
    const auto chosen =
        std::ranges::find(collections, Target().Collections->Caption(),
                          [](const auto& collection) { return NameOfCollection(*collection); });
    if (chosen == collections.end()) return;
    // The amount goes to every resource of the collection, not to the collection as a whole.
    for (const Link<Resource>& resource : (*chosen)->Resources)
        Change(GameValueOf(resource->AssetName), amount);
}

void WindowCheatsMediator::AddSkin() {
    Change(GameValueOf(std::string(SkinPrefix) + Target().Skins->Caption()), 1);
}

// The row's amount is the day; the time comes from its own field and is read at the moment of the
// click.
void WindowCheatsMediator::SetDailyBonus(CheatRow&, int day) {
    DailyBonusManager().SetDailyBonusByCheats(day, Target().DailyBonusTime->Value());
}

// --- the world ---

void WindowCheatsMediator::UnlockLocation() {
    // A caption that is no name of a LocationType gives no value, and nothing is unlocked.
    if (const auto location = ValueOf<LocationType>(Target().Locations->Caption()))
        LocationManager().Management().UnlockLocation(*location);
}

// Their tasks count as done with the next progress.
void WindowCheatsMediator::CompleteAllQuests() {
    const auto location = ValueOf<LocationType>(Target().Locations->Caption());
    if (!location) return;
    // The location has been read by now, as the choice is in the window that closes here. The load
    // goes on afterwards, and its callback needs no control of the window.
    Close();
    AddressablesManager().Loader().LoadAssetAsync<QuestConfigurations>(
        AddressablesPath::Quests(*location),
        whileAlive(this, [this](const std::shared_ptr<const QuestConfigurations>& asset) {
            // Without an asset there are no quests to go through, so a load that gives null
            // changes nothing.
            if (!asset) return;
            for (const QuestConfigData& quest : asset->Quests)
                QuestManager().QuestProgressData().TrySetQuestCompleted(quest);
        }));
}

// Reads the field's parsed number instead of the text that comes with the event: "1.5" gives 1,
// and "-2" is raised to 0. It runs while the developer types, so a half-typed number takes effect
// too.
void WindowCheatsMediator::SetTimeScale(const std::string&) {
    Engine::Frame().SetTimeScale(float(std::max(0, Target().TimeScale->Value())));
}

void WindowCheatsMediator::OpenFog() {
    LocationManager().Zones().Triggers().OpenAllFogFromCheats();
}

void WindowCheatsMediator::OpenPets() {
    LocationManager().PetHandler().OpenAllPetsByCheats();
}

// The flag is static and ShowStart reads it back, so the toggle shows the right state when the
// window opens again.
void WindowCheatsMediator::ShowFps(bool shown) {
    FPSCounter::isOn = shown;
}

void WindowCheatsMediator::ShowFogNumbers(bool shown) {
    LocationManager().Zones().ZonesNumber().ToggleZoneNumbers(shown);
}

}  // namespace game
