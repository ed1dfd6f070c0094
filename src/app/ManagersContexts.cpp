/*
 * Creates, initializes and disposes the managers, all driven by one list, the MANAGERS macro. The
 * constructor expands it to give each manager an owning member and a place in _managers, whose
 * order every later pass follows. A second expansion generates the getters of ManagersGetters,
 * such as ActionManager(), so that the list, the members and the getters can't drift apart.
 */
#include "core/managers/ManagersContexts.h"

#include "analytics/AnalyticsManager.h"
#include "analytics/MirabeamSdkManager.h"
#include "app/launch/LaunchManager.h"
#include "characters/FlyingEffectsManager.h"
#include "content/AddressablesManager.h"
#include "content/DeviceStorageManager.h"
#include "content/LocalesManager.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundManager.h"
#include "core/actions/ActionManager.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/data/StorageManager.h"
#include "core/device/PlayerPrefsManager.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "core/states/GameStateManager.h"
#include "core/states/ScenesManager.h"
#include "core/tasks/TaskManager.h"
#include "devtools/console/ConsoleLogHandlerManager.h"
#include "location/LocationManager.h"
#include "location/player/LocationSaveManager.h"
#include "net/DesignModelManager.h"
#include "net/InternetConnectionManager.h"
#include "net/NetManager.h"
#include "profile/CensureManager.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "profile/InboxManager.h"
#include "profile/RateUsManager.h"
#include "profile/SupportManager.h"
#include "profile/UserManager.h"
#include "profile/accounts/AppStoreManager.h"
#include "profile/accounts/FacebookManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "profile/notifications/LocalNotificationManager.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PayerStatusManager.h"
#include "quests/GameEventManager.h"
#include "quests/QuestManager.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "ui/BackButtonManager.h"
#include "ui/BlackoutManager.h"
#include "ui/HUDManager.h"
#include "ui/LockScreenManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/splash/SplashScreenManager.h"
#include "windows/Windows.h"

namespace game {

ManagersContexts::ManagersContexts() {
// The members bear the names of their types and hide them inside the class, so the type has to be
// written with game:: in front.
#define CREATE(getter, type)                 \
    getter = std::make_unique<game::type>(); \
    _managers.push_back(getter.get());
    MANAGERS(CREATE)
#undef CREATE
    AddAutoWindows(WindowsManager->AutoWindows());
}

// A unique_ptr can only delete a complete type, and the managers' headers are included here.
ManagersContexts::~ManagersContexts() = default;

void ManagersContexts::Initialize() {
    // Each phase runs through all managers before the next begins. In InitializeObject a manager
    // can thus rely on what any other did in PreInitializeObject, but within one phase only on
    // those that stand before it in the list.
    for (BaseManager* manager : _managers)
        manager->PreInitializeObject(*this);
    for (BaseManager* manager : _managers)
        manager->InitializeObject();
    for (BaseManager* manager : _managers)
        manager->PostInitializeObject();
    _onInitialized.Invoke();
}

void ManagersContexts::Dispose() {
    // Flushed first, while no manager has been disposed yet.
    StorageManager->Flush();
    for (BaseManager* manager : _managers)
        manager->Dispose();
}

// The pointer is followed unchecked, so a getter may be called only after _managersContexts has
// been set.
#define GETTER(getter, type)                      \
    game::type& ManagersGetters::getter() const { \
        return *_managersContexts->getter;        \
    }
MANAGERS(GETTER)
#undef GETTER

}  // namespace game
