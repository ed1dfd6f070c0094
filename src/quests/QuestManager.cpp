/*
 * Collects the quest configurations of the active locations, keeps those quests that are neither
 * open nor claimed, and hands them to the progress handler when they open. Each answer of the
 * loader starts the load of the next location, and the last one passes the whole list to
 * SetQuestConfiguration, which filters it before the listeners hear of it. Opening a quest takes
 * it out of the waiting list and puts it into the progress data.
 */
#include "quests/QuestManager.h"

#include <algorithm>
#include <utility>

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/audio/SoundController.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/QuestTaskHandlersContainer.h"
#include "quests/QuestTriggerHandlerContainer.h"

namespace game {

// The state of one run through the locations. Its pointer is also the run's identity, by which a
// late answer is told from the current run.
struct QuestManager::ConfigLoad {
    std::vector<LocationType> Waiting;  // the next one stands last
    std::vector<QuestConfigData> Found;
};

void QuestManager::InitializeHandlers() {
    _questProgressData = &AddHandler(std::make_unique<QuestProgressDataHandler>());
    _blockedMapObjects = &AddHandler(std::make_unique<BlockedMapObjectHandler>());
    AddHandler(std::make_unique<QuestTriggerHandlerContainer>());
    AddHandler(std::make_unique<QuestTaskHandlersContainer>());
}

void QuestManager::LoadQuestConfiguration() {
    _questNotActiveData.clear();
    _load = std::make_shared<ConfigLoad>();
    _load->Waiting = LocationManager().Management().GetActiveLocations();
    // Continue takes from the back, so locations A, B, C are kept as C, B, A, and A is loaded
    // first.
    std::ranges::reverse(_load->Waiting);
    if (!_load->Waiting.empty()) Continue(_load);
}

// If a location's quests can't be loaded (its content may not be on the device yet), the others' still are.
void QuestManager::Continue(const std::shared_ptr<ConfigLoad>& load) {
    const LocationType location = load->Waiting.back();
    load->Waiting.pop_back();
    AddressablesManager().Loader().LoadAssetAsync<QuestConfigurations>(
        AddressablesPath::Quests(location),
        whileAlive(this, [this, load](const std::shared_ptr<const QuestConfigurations>& asset) {
            if (load != _load) return;  // a newer one was begun
            if (asset && asset->Quests.empty())
                Console::Warning("====== OnQuestConfigLoaderCallback: Quests Disappear ======");
            if (asset) load->Found.insert(load->Found.end(), asset->Quests.begin(), asset->Quests.end());
            if (!load->Waiting.empty()) return Continue(load);
            // The callback holds its own shared pointer, which keeps Found alive although
            // SetQuestConfiguration resets _load at once.
            SetQuestConfiguration(load->Found);
        }));
}

void QuestManager::SetQuestConfiguration(const std::vector<QuestConfigData>& quests) {
    // When quests come from elsewhere during a run, this also makes the run's pending answer
    // stale, so it can't overwrite them.
    _load.reset();
    _questNotActiveData.clear();
    const std::vector<std::string> known = _questProgressData->ActiveAndCompleteQuestIds();
    std::ranges::copy_if(quests, std::back_inserter(_questNotActiveData),
                         [&](const QuestConfigData& quest) { return !Contains(known, quest.QuestID); });
    // Listeners get the known quests as well, because UpdateConfigs looks up the new tasks of the
    // open ones here.
    _onConfigLoaded.Invoke(quests);
    _onConfigGenerated.Invoke();
}

void QuestManager::OpenQuest(const std::vector<QuestConfigData>& quests) {
    // The argument must not be the waiting list itself, since erasing would shift the entries
    // being compared. GetDataNotActiveQuestIds gives a copy that serves.
    std::erase_if(_questNotActiveData, [&](const QuestConfigData& waiting) {
        return Contains(quests, waiting.QuestID, &QuestConfigData::QuestID);
    });
    _questProgressData->OpenQuest(quests);
    _onQuestOpened.Invoke();
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_New_Quest);
}

void QuestManager::CompleteQuest(const std::string& questId) {
    _questProgressData->CompleteQuest(questId);
}

std::vector<QuestConfigData> QuestManager::GetDataNotActiveQuestIds(
    const std::unordered_set<std::string>& questIds) const {
    std::vector<QuestConfigData> found;
    std::ranges::copy_if(_questNotActiveData, std::back_inserter(found),
                         [&](const QuestConfigData& quest) { return questIds.contains(quest.QuestID); });
    return found;
}

std::string QuestManager::GetQuestNotActiveSTaskSpriteName(const std::string& questId, const Guid& id) const {
    const auto quest = std::ranges::find(_questNotActiveData, questId, &QuestConfigData::QuestID);
    if (quest == _questNotActiveData.end()) return {};
    for (const std::shared_ptr<QuestTask>& task : quest->Tasks) {
        const std::vector<Guid> blocked = task->BlockedMapObjects();
        if (Contains(blocked, id)) return task->SpriteName;
    }
    return std::string(NameOf(quest->QuestGiver));
}

}  // namespace game
