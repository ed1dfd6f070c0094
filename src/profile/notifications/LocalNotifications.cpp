/*
 * Works out which reminders the device should show while the player is away, from the state of the
 * game at the moment of the call. PlanLocalNotifications walks a table of kinds, skips those that
 * the player has turned off or that have no settings, and gives each of the others a Planner. The
 * kind's function computes delays from now and passes them to Planner::Add, which keeps them out
 * of the night, picks a text and appends to the shared plan. The plan is therefore in the order of
 * the table, not of time.
 */
#include "profile/notifications/LocalNotifications.h"

#include <algorithm>
#include <optional>

#include "content/LocalizationKeys.h"
#include "content/Titles.h"
#include "core/clock/DateHelper.h"
#include "core/types/LocationType.h"
#include "core/utils/Randomizer.h"
#include "engine/Engine.h"
#include "location/LocationManager.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "mapobjects/production/ProductionEnd.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTopScoreHandler.h"

namespace game {
namespace {

using Settings = std::vector<Link<LocalNotification>>;
using Keys = LocalizationKeys::UI;

std::string TextOf(const std::string& key) {
    return StringExtensions::Localize(key, LocalesCategory::Notifications);
}

// Collects the reminders of one kind.
class Planner {
public:
    Planner(const ManagersGetters& game, Settings settings, std::vector<LocalNotificationData>& plan)
        : Game(game), Entries(std::move(settings)), _plan(plan) {}

    const ManagersGetters& Game;
    const Settings Entries;  // at least one

    bool IsUnlocked(const LocalNotification& entry) const {
        return Game.GameValuesManager().Level().Value() >= entry.UnlockLevel;
    }

    enum class Night { Moved, Dropped };
    template <class... Values>
    void Add(const LocalNotification& entry, Duration delay, Night night, const Values&... values) {
        // A random message can only be picked from a list that has one.
        if (entry.Messages.empty()) return;
        const DateTime planned = Engine::Clock().DeviceLocal() + delay, time = ByDay(planned);
        // ByDay has changed the time only if it fell into the night. Due at 23:30, a Moved
        // reminder comes at 9:00 the next morning, while a Dropped one is left out, as its news
        // would be stale by then.
        if (time != planned && night == Night::Dropped) return;
        // Title and body come from the same pick, so they fit together.
        const auto message = Randomizer::GetRandomElement(entry.Messages);
        _plan.push_back({entry.Type, time, TextOf(message.Title), Format(TextOf(message.Body), values...)});
    }

    // When to tell that something ends after `left`. If the next morning is too late, the evening before is
    // right. Nothing when that is past, too.
    static std::optional<Duration> BeforeEnd(const LocalNotification& entry, Duration left) {
        const DateTime now = Engine::Clock().DeviceLocal();
        DateTime time = ByDay(now + left - entry.Time);
        // Say it is 15:00, the end is at 8:00 tomorrow and entry.Time is two hours. The wanted
        // 6:00 becomes 9:00, which is too late, so three hours (24 - 22 + 1) are taken from
        // tomorrow's midnight: 21:00 today, a delay of six hours. Asked at 21:30, the same case
        // gives nothing.
        if (time >= now + left) time = time.StartOfDay() - Duration::Hours(24 - Evening + 1);
        return time > now ? std::optional(time - now) : std::nullopt;
    }

private:
    static constexpr int Morning = 9, Evening = 22;

    // A time in the night becomes the next morning.
    static DateTime ByDay(DateTime time) {
        const DateTime day = time.StartOfDay();
        // The night includes 22:00 itself and ends at 9:00 sharp. From 22:00 on, the time becomes
        // 33 hours after this day's midnight, which is 9:00 tomorrow; an earlier hour than 9:00 is
        // raised to 9:00 of the same day.
        if (time >= day + Duration::Hours(Evening)) return day + Duration::Hours(24 + Morning);
        return std::max(time, day + Duration::Hours(Morning));
    }

    std::vector<LocalNotificationData>& _plan;
};

// Reminds the player before the airship leaves.
void PlanDeliverySent(Planner& planner) {
    const LocationDeliveryHandler& delivery = planner.Game.LocationManager().Delivery();
    if (delivery.Data().DeliveryStatus != DeliveryStatus::Active) return;
    const Duration left = Duration::Seconds(delivery.GetTimeLeft());
    for (const auto& entry : planner.Entries) {
        // An entry whose moment has passed is left out: with five hours left, a one-hour warning
        // is due in four, but with 30 minutes left there is none.
        if (entry->Time <= left && planner.IsUnlocked(*entry))
            planner.Add(*entry, left - entry->Time, Planner::Night::Dropped);
    }
}

// The time may be up already: the airship only comes once the game has loaded the island with its mast.
void PlanDeliveryCountdown(Planner& planner) {
    const LocationDeliveryHandler& delivery = planner.Game.LocationManager().Delivery();
    const Duration left = Duration::Seconds(delivery.GetTimeLeft());
    if (delivery.IsOrderOnCooldown() && left > Duration() && planner.IsUnlocked(*planner.Entries.front()))
        planner.Add(*planner.Entries.front(), left, Planner::Night::Dropped);
}

void PlanEnergy(Planner& planner) {
    const AllGameValuesHandler& values = planner.Game.GameValuesManager().All();
    const int missing = values.Get(GameValue::EnergyMax) - values.Get(GameValue::Energy);
    if (missing <= 0 || !planner.IsUnlocked(*planner.Entries.front())) return;
    const auto& general = planner.Game.DesignModelManager().GameObjectsSettings.Settings()->GeneralSettings;
    // The refill time is for one point, so the reminder comes when the last missing one is back: 7
    // points at 2 minutes each make 14 minutes.
    planner.Add(*planner.Entries.front(), Duration{general.EnergyRefillTime.Ticks * missing},
                Planner::Night::Moved);
}

// "3 days", "5 h"
std::string Absence(Duration time) {
    // Hours are what remains beyond whole days and are shown only below one day, so 29 hours read
    // as one day.
    const int days = int(time.TotalSeconds() / 86400), hours = int(time.TotalSeconds() / 3600) % 24;
    if (days >= 1)
        return std::to_string(days) + " " + std::string(days == 1 ? Keys::TXT_DAY : Keys::TXT_DAYS);
    if (hours >= 1) return std::to_string(hours) + " " + std::string(Keys::TXT_HRS_AMOUNT);
    return " ";
}

void PlanAbsence(Planner& planner) {
    for (const auto& entry : planner.Entries) {
        if (planner.IsUnlocked(*entry))
            planner.Add(*entry, entry->Time, Planner::Night::Moved, Absence(entry->Time));
    }
}

void PlanLocationClose(Planner& planner) {
    const LocationManagementHandler& locations = planner.Game.LocationManager().Management();
    for (const LocationType location : locations.GetActiveLocations()) {
        if (!locations.IsProcessOfClosing(location)) continue;
        for (const auto& entry : planner.Entries) {
            // Only the first entry for this location counts: the break below ends the search even
            // if that entry plans nothing.
            if (entry->Location != NameOf(location)) continue;
            const Duration left = Duration::Seconds(locations.GetTimeLeftForCloseLocation(location));
            // The check on left is needed besides BeforeEnd. At 7:00 with 2.5 hours left and a
            // three-hour entry, the wanted 6:30 is past, but ByDay lifts it to 9:00, still before
            // the end, and a delay comes back.
            if (const auto delay = planner.BeforeEnd(*entry, left); delay && left > entry->Time) {
                const Duration before = left - *delay;  // in whole hours when the night has moved it
                // The text tells the time that will really be left. A 1.5-hour entry that stays in
                // place reads "1.5"; with 17 hours left and a delay moved to 6, it reads "11".
                planner.Add(
                    *entry, *delay, Planner::Night::Moved, TitleOf(NameOf(location), LocalesCategory::UI),
                    Format(before == entry->Time ? "{0:0.##}" : "{0:0}", before.TotalSeconds() / 3600));
            }
            break;
        }
    }
}

void PlanProduction(Planner& planner) {
    // Looks at this one location only; with nothing in production there, or all of it done, no
    // time is left and nothing is planned.
    const Duration left = TimeUntilProductionEnds(planner.Game, LocationType::Location_01);
    if (left > Duration() && planner.IsUnlocked(*planner.Entries.front()))
        planner.Add(*planner.Entries.front(), left, Planner::Night::Moved);
}

void PlanEventStart(Planner& planner) {
    const int start = planner.Game.GameEventManager().GameEventTopScoreHandler().NextEventStartTime();
    // The start is compared with UTC seconds, and only the difference goes on to Add, which counts
    // it from the device's local time.
    const int left = start - DateHelper::TotalSeconds(DateHelper::TimeUtcNow());
    if (start > 0 && left > 0 && planner.IsUnlocked(*planner.Entries.front()))
        planner.Add(*planner.Entries.front(), Duration::Seconds(left), Planner::Night::Moved);
}

void PlanEventEnd(Planner& planner) {
    const Duration left =
        Duration::Seconds(planner.Game.GameEventManager().GameEventTopScoreHandler().TimeLeftEvent());
    for (const auto& entry : planner.Entries) {
        const auto delay = planner.BeforeEnd(*entry, left);
        // As with a closing location, left has to exceed the entry's time, or ByDay could bring a
        // missed warning back.
        if (delay && left > entry->Time && planner.IsUnlocked(*entry))
            planner.Add(*entry, *delay, Planner::Night::Moved);
    }
}

// One row of the table below: a new kind of reminder needs a row there and a function that fills
// the plan.
struct Kind {
    LocalNotificationType Type;
    bool (UserSettingsHandler::*IsWanted)() const;  // null: the player can't choose
    void (*Plan)(Planner& planner);
};

}  // namespace

std::vector<LocalNotificationData> PlanLocalNotifications(const ManagersGetters& game) {
    using enum LocalNotificationType;
    using Wanted = UserSettingsHandler;
    static constexpr Kind Kinds[] = {
        {DeliverySent, &Wanted::NotificationDelivery, PlanDeliverySent},
        {EnergyRecovery, &Wanted::NotificationEnergy, PlanEnergy},
        {GameAbsence, nullptr, PlanAbsence},
        {LocationClose, &Wanted::NotificationLocationClose, PlanLocationClose},
        {DeliveryCountdown, &Wanted::NotificationDelivery, PlanDeliveryCountdown},
        {Production, &Wanted::NotificationProduce, PlanProduction},
        {LeaderboardEventEnd, nullptr, PlanEventEnd},
        {LeaderboardEventStart, nullptr, PlanEventStart},
    };
    std::vector<LocalNotificationData> plan;
    for (const Kind& kind : Kinds) {
        // The inner parentheses are needed, because a call binds tighter than the .* that picks
        // the member function.
        if (kind.IsWanted && !(game.UserManager().Settings().*kind.IsWanted)()) continue;
        Settings settings =
            game.DesignModelManager().GameObjectsSettings.GetLocalNotificationsSettings(kind.Type, true);
        // Several kinds use Entries.front() unchecked, so a kind without settings must not reach
        // its function.
        if (settings.empty()) continue;
        // The planner only refers to the plan, so what each kind adds stays after its planner is
        // gone.
        Planner planner(game, std::move(settings), plan);
        kind.Plan(planner);
    }
    return plan;
}

}  // namespace game
