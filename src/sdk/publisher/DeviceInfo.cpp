/*
 * Collects facts about the device, the game and the installation and copies them into the
 * library's properties. FillProperties does the copying; the id it gets from InstallId comes with
 * an install date, from which the age is then counted. Id, date and the mark of the first launch
 * live in the preferences. The two consent properties also follow later changes through listeners,
 * while the others are copied once per call. WriteDate and ReadDate are a pair and must agree on
 * the format.
 */
#include "sdk/publisher/DeviceInfo.h"

#include <cstdio>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Guid.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Language.h"
#include "engine/device/Preferences.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/SDK.h"

namespace Ambercrest {
namespace {

// An installation is known by these exact names: under others it would get a new id and date, or
// count as launched for the first time.
constexpr std::string_view InstallIdKey = "ambercrest.sdk.install_id";
constexpr std::string_view InstallDateKey = "ambercrest.sdk.install_date";
constexpr std::string_view FirstLaunchKey = "ambercrest.sdk.game_previously_lanched";

// Sets the property to the answer of a consent, now and whenever that changes.
void Follow(const Property<bool>& property, Consent& consent, engine::Event<bool>::Listener listener) {
    // Until the player has answered, the property is left alone, so that a missing answer isn't
    // taken for a no.
    if (consent.IsSet()) property.Set(consent.Value());
    consent.OnChanged().Add(listener);
}

// The number of this build's package, which the build leaves among the resources.
std::string VersionCode() {
    const auto text = Engine::Assets().ReadFile("PreBuildSettings.json");
    return text ? std::to_string(engine::Json::Parse(*text)["androidBundleVersionCode"].AsInt()) : "";
}

void OnAdsConsent(bool value) {
    SDK::Properties().ConsentAds.Set(value);
}
void OnAgeConsent(bool value) {
    SDK::Properties().ConsentAge.Set(value);
}

}  // namespace

std::string DeviceInfo::InstallId() {
    Preferences& preferences = Engine::Preferences();
    // The date is written together with the id, so it tells when the id was first asked for, in
    // UTC by the device's clock.
    if (!preferences.Has(InstallIdKey)) {
        preferences.SetString(InstallIdKey, Guid::New().ToString());
        preferences.SetString(InstallDateKey, WriteDate(Engine::Clock().DeviceUtc()));
    }
    return preferences.GetString(InstallIdKey);
}

bool DeviceInfo::IsFirstLaunch() {
    if (Engine::Preferences().Has(FirstLaunchKey)) return false;
    Engine::Preferences().SetInt(FirstLaunchKey, 1);
    return true;
}

std::string DeviceInfo::Gaid() {
    return Engine::Device().AdvertisingId;
}

std::string DeviceInfo::AndroidId() {
    return Engine::Device().UniqueId();
}

void DeviceInfo::FillProperties() {
    Device& device = Engine::Device();
    Properties& facts = SDK::Properties();
    const std::string language = ToLower(device.LanguageCode);
    facts.DeviceLanguage.Set(std::string(Languages()[size_t(FindLanguage(language))].Name));
    // Language en and country US give en_US; without a country it is just en.
    facts.DeviceLocale.Set(device.Country.empty() ? language : language + "_" + device.Country);
    facts.DeviceCountry.Set(device.Country);
    facts.DeviceModel.Set(device.Model);
    facts.DeviceMake.Set(device.Manufacturer);
    facts.DeviceFamily.Set(device.Type);
    facts.DeviceVendorId.Set(AndroidId());
    facts.PlatformName.Set(device.Platform);
    facts.PlatformVersion.Set(device.OsVersion);
    facts.GameVersionName.Set(device.ApplicationVersion);
    facts.GameVersionCode.Set(VersionCode());
    facts.GameBundleId.Set(device.ApplicationId);
    facts.GameIsTestflight.Set(false);
    facts.GameInstallMode.Set(ToLower(device.InstallMode));
    facts.GameEnvironment.Set(Config::SandboxMode() ? "sandbox" : "production");
    facts.GameName.Set(Config::XgGameName());
    facts.GameId.Set(Config::XgGameId());
    Follow(facts.ConsentAds, SDK::AdTargetingConsent(), on<OnAdsConsent>());
    Follow(facts.ConsentAge, SDK::Age13OrAboveConsent(), on<OnAgeConsent>());
    // Must come before the install date is read below: on a new installation this call writes it.
    facts.InstallId.Set(InstallId());
    facts.GameSourceStore.Set(Store);
    facts.GameEngine.Set(ToLower(device.EngineName));
    facts.GameEngineVersion.Set(device.EngineVersion);
    facts.GameBuildId.Set(device.BuildId);
    facts.CountDaysSinceLastPurchase();
    if (const auto installed = ReadDate(Engine::Preferences().GetString(InstallDateKey))) {
        const Duration since1970 = *installed - DateTime::FromUnix(0);
        const Duration age = Engine::Clock().DeviceUtc() - *installed;
        facts.InstallDate.Set(FormatDate(*installed, "yyyyMMdd"));
        // In milliseconds: an install at 01/02/1970 00:00:00 gives 86400000.
        facts.InstallTimestamp.Set(double(since1970.Ticks / Duration::TicksPerMillisecond));
        // Whole days: 36 hours after the install this is 1.
        facts.InstallAge.Set(int(age.Ticks / Duration::TicksPerDay));
    }
}

std::string ToISOCode(int language) {
    // The range is checked before the cast, which would turn -1 into a huge index; -1 and 40 both
    // give the code of English.
    const bool isKnown = language >= 0 && language < 40;
    return ToUpper(Languages()[size_t(isKnown ? language : EnglishLanguage)].Code);
}

std::string WriteDate(DateTime date) {
    return FormatDate(date, "MM'/'dd'/'yyyy HH:mm:ss");
}

std::optional<DateTime> ReadDate(const std::string& text) {
    CalendarDate date;
    // sscanf tells how many numbers it read: a date without a time gives 3, an empty text a
    // negative number, and both end as nothing.
    const int read = std::sscanf(text.c_str(), "%2d/%2d/%4d %2d:%2d:%2d", &date.Month, &date.Day, &date.Year,
                                 &date.Hour, &date.Minute, &date.Second);
    if (read != 6 || date.Month < 1 || date.Month > 12 || date.Day < 1 || date.Day > 31) return std::nullopt;
    return DateTime::From(date, DateKind::Utc);
}

}  // namespace Ambercrest
