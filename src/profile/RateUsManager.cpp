/*
 * Turns events of the game into a window that asks for a rating. Closed windows, opened quests and
 * completed scenarios arrive through the subscriptions made in Initialize, while CheckDailyBonus
 * is called from outside. What arrives is matched against lists in the settings. The first three
 * go on to ShowAfterScenes, which waits for running scenarios, and the daily bonus goes straight
 * to ShowRateUs. There the saved RatePopupShown and the flag of this run decide whether Open is
 * reached.
 */
#include "profile/RateUsManager.h"

#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "engine/base/Contains.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowRateUsData.h"

namespace game {

void RateUsManager::Initialize() {
    BaseManager::Initialize();
    Subscribe(WindowsManager().CLOSE(), on<&RateUsManager::CheckLevelUpWindow>(this));
    Subscribe(QuestManager().QuestProgressData().OnQuestOpen(), on<&RateUsManager::CheckNewQuest>(this));
    Subscribe(Scenarios().Director().Complete(), on<&RateUsManager::OnScenarioCompleted>(this));
}

const RateUsSettings& RateUsManager::Settings() const {
    return DesignModelManager().GameObjectsSettings.Settings()->GeneralSettings.RateUsSettings;
}

const std::string& RateUsManager::StoreLink() const {
    return Defines::IOS ? Settings().AppleStoreLink : Settings().GooglePlayLink;
}

// The first entry of LevelUps is the threshold, not the smallest one. With 5 and 10 in the list,
// level 4 gives false and level 7 gives true. An empty list gives false, which also silences
// quests, scenarios and the daily bonus.
bool RateUsManager::IsRequiredLevelCompleted() const {
    const std::vector<int>& levels = Settings().LevelUps;
    return !levels.empty() && GameValuesManager().Level().Value() >= levels.front();
}

// --- the moments ---

void RateUsManager::CheckLevelUpWindow(WindowType closed) {
    // Here the level must be in the list itself: with 5 and 10, closing the window at level 7 asks
    // nothing.
    if (closed == WindowType::UI_Window_LevelUp &&
        Contains(Settings().LevelUps, GameValuesManager().Level().Value()))
        ShowAfterScenes();
}

void RateUsManager::CheckNewQuest(const std::string& questId) {
    if (!IsRequiredLevelCompleted()) return;
    MVC::Log::Info(Channel::Info, "[RateUsManager][CheckNewQuest] Quest: {0}", questId);
    if (!Contains(Settings().Quests, questId)) return;
    // This branch only logs, as ShowAfterScenes makes the same check and does the waiting.
    if (Scenarios().Director().Processing()) {
        MVC::Log::Info(Channel::Info,
                       "[RateUsManager][CheckNewQuest] Add show window to complete scenario. Quest: {0}",
                       questId);
    }
    ShowAfterScenes();
}

void RateUsManager::ShowAfterScenes() {
    ScenarioDirector& director = Scenarios().Director();
    if (!director.Processing()) return ShowRateUs();
    // A second moment during the same scenes replaces the waiting listener instead of adding
    // another.
    _scenarios.Clear();
    _scenarios.Add(director.CompleteAll(), on<&RateUsManager::OnScenariosComplete>(this));
}

void RateUsManager::OnScenariosComplete() {
    // Without this the listener would stay and ask again after later scenes.
    _scenarios.Clear();
    ShowRateUs();
}

void RateUsManager::OnScenarioCompleted(const Scenario& scenario) {
    if (!IsRequiredLevelCompleted()) return;
    const std::string name = scenario.FileName();
    MVC::Log::Info(Channel::Info, "[RateUsManager][OnScenarioCompleted] Scenario: {0}", name);
    if (Contains(Settings().Scenarios, name)) ShowAfterScenes();  // another one may follow at once
}

void RateUsManager::CheckDailyBonus(int day) {
    if (IsRequiredLevelCompleted() && Contains(Settings().DailyBonusDays, day)) ShowRateUs();
}

// --- the window ---

void RateUsManager::ShowRateUs() {
    // RatePopupShown is kept with the player's data, while the other flag lives only as long as
    // this object.
    const bool isRated = UserManager().SyncData().RatePopupShown;
    if (!isRated && !_isShowedWindowByThisSession) return Open();
    MVC::Log::Info(
        Channel::Info,
        "[RateUsManager][ShowRateUs] UserManager.RateWasShown: {0} _isShowedWindowByThisSession : {1}",
        isRated, _isShowedWindowByThisSession);
}

void RateUsManager::ForceShowRateUs() {
    // The flag of this run is not asked here, but Open still sets it, so a forced window also uses
    // up the regular one.
    if (!UserManager().SyncData().RatePopupShown) Open();
}

void RateUsManager::Open() {
    if (!Defines::ANDROID && !Defines::IOS && !Defines::ENGINE_EDITOR) return;
    MVC::Log::Info(Channel::Info, "[RateUsManager][ShowRateUs] Open Rate Us Window");
    // Set on opening, not on rating. If the window never runs its callback, RatePopupShown stays
    // false and a later run may ask again.
    _isShowedWindowByThisSession = true;
    WindowsManager().Open(WindowType::UI_Window_RateUs,
                          std::make_shared<WindowRateUsData>(
                              StoreLink(), whileAlive(this, [this] { UserManager().SetRatedUs(); })));
}

}  // namespace game
