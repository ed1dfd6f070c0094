#pragma once

#include <string>
#include <vector>

#include "net/records/Amounts.h"

namespace game {

// What is saved of the player beyond the locations. Each record is one file and one block of the profile
// that the server keeps (net/records/ClientProfile.h).

// The player's name, avatar and language, and what else the UserManager keeps on the server.
struct General {
    std::string UserName;
    GameValue AvatarId = GameValue::None;
    int LevelVersion = 0;
    DateTime LevelVersionDate;
    std::string Language;
    std::string IconName;  // a GameValue, "Resource_Avatar_1", or the id of the linked account
    bool NameChanged = false;
    bool RatePopupShown = false;
    DateTime AppStartTime;
    DateTime AppInstallDate;
    DateTime AppLastSeenDate;
    DateTime AppLastActivity;
    int LastCollectedLevelReward = 0;
    DateTime EnergyTimerStartTime;
    bool IsJoinedToDiscord = false;
    bool IsDiscordJoinedRewardCollected = false;
    std::string ActualProfileAppVersion;  // the newest version of the game that has used the profile

    static constexpr auto members() {
        using T = General;
        return fields<&T::UserName, &T::AvatarId, &T::LevelVersion, &T::LevelVersionDate, &T::Language,
                      &T::IconName, &T::NameChanged, &T::RatePopupShown, &T::AppStartTime, &T::AppInstallDate,
                      &T::AppLastSeenDate, &T::AppLastActivity, &T::LastCollectedLevelReward,
                      &T::EnergyTimerStartTime, &T::IsJoinedToDiscord, &T::IsDiscordJoinedRewardCollected,
                      &T::ActualProfileAppVersion>;
    }
};

struct GameProgress {
    Table<GameValue, int> GameValues;

    static constexpr auto members() { return fields<&GameProgress::GameValues>; }
};

// What has been granted, but whose icon is still on its way to the HUD.
struct GameValuesBufferData {
    Table<GameValue, int> BufferData;
    Table<GameValue, int> PendingData;  // in a window that the player has not closed yet

    static constexpr auto members() {
        return fields<&GameValuesBufferData::BufferData, &GameValuesBufferData::PendingData>;
    }
};

struct PaymentStatus {
    float MaxPayAmount = 0;
    float LastPayAmount = 0;
    int PaymentsCount = 0;
    DateTime LastMaxPayDay;
    DateTime LastPayDay;
    float AVGCheck = 0;

    static constexpr auto members() {
        return fields<&PaymentStatus::MaxPayAmount, &PaymentStatus::LastPayAmount,
                      &PaymentStatus::PaymentsCount, &PaymentStatus::LastMaxPayDay,
                      &PaymentStatus::LastPayDay, &PaymentStatus::AVGCheck>;
    }
};

struct DailyBonusData {
    int CurrentDailyRewardOrder = 0;  // rewards claimed in this round
    int LastDayNumber = 0;
    DateTime ClaimTimer;  // of the last claim
    // The claims before it, back to the last one that was surely made on a day of its own.
    std::vector<DateTime> EarlierClaims;

    static constexpr auto members() {
        return fields<&DailyBonusData::CurrentDailyRewardOrder, &DailyBonusData::LastDayNumber,
                      &DailyBonusData::ClaimTimer, &DailyBonusData::EarlierClaims>;
    }
};

// Which purchases the player has been given. It is saved and uploaded together with the goods.
struct PurchaseJournalData {
    std::vector<std::string> Transactions;  // the newest comes last

    static constexpr auto members() { return fields<&PurchaseJournalData::Transactions>; }
};

struct AnalyticsServerData {
    std::vector<std::string> TutorialComplete;  // the steps that have been reported

    static constexpr auto members() { return fields<&AnalyticsServerData::TutorialComplete>; }
};

struct StarterPackIAPData {
    std::string AssetName;  // empty when no offer runs
    DateTime StartTime;
    engine::Duration Duration = engine::Duration::Seconds(-1);

    static constexpr auto members() {
        return fields<&StarterPackIAPData::AssetName, &StarterPackIAPData::StartTime,
                      &StarterPackIAPData::Duration>;
    }
};

struct PromoPackData {
    DateTime StartTime;
    engine::Duration Duration = engine::Duration::Seconds(-1);

    static constexpr auto members() { return fields<&PromoPackData::StartTime, &PromoPackData::Duration>; }
};

struct PromoPackIAPData {
    Table<std::string, PromoPackData> PromoPack;  // by the offer's asset name
    std::string CurrentAssetName;
    DateTime CooldownStartTime;
    Duration Cooldown;

    static constexpr auto members() {
        return fields<&PromoPackIAPData::PromoPack, &PromoPackIAPData::CurrentAssetName,
                      &PromoPackIAPData::CooldownStartTime, &PromoPackIAPData::Cooldown>;
    }
};

}  // namespace game
