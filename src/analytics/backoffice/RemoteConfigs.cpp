/*
 * Keeps the values and the test group that the server gives, in memory and in an encrypted file,
 * and asks the server for new ones. All functions share one State. Init fills it from the file;
 * FetchConfigs sends a request, and Take merges the answer into Kept. A new group waits in Pending
 * until ApplyAb makes it Current, and Get looks in Current before the values for everybody.
 * Changes are saved first and then reported to the back office.
 */
#include "analytics/backoffice/RemoteConfigs.h"

#include <stdexcept>
#include <utility>

#include "analytics/backoffice/BackOffice.h"
#include "analytics/backoffice/KelvorinSettings.h"
#include "core/Settings.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/net/Http.h"

namespace game {
namespace {

// The names that the server and the file use.
constexpr const char* Version = "av";
// In the file and in an answer this is the whole group; in a request only its group id.
constexpr const char* Ab = "ab";
// A mark that comes with an answer and goes back with the next request, as ConfigsSync does for
// the values.
constexpr const char* AbSync = "$";
constexpr const char* Configs = "configs";
constexpr const char* ConfigsSync = "c";

constexpr int VersionUpdated = 1;

const Json& Setting(std::string_view name) {
    return Settings::Get("backOffice/remoteConfigs")[name];
}

// The key that belongs to the pass phrase: what hashing it a hundred times gives, and then some.
std::string Key() {
    std::string hash = Sha1(Setting("passPhrase").AsString());
    for (int i = 2; i < 100; ++i)
        hash = Sha1(hash);
    // The line above the loop and the loop make 99 hashes, so Sha1(hash) is the hundredth. Files
    // written earlier can't be read any more if the count, the "1" or the length changes.
    return (Sha1(hash) + Sha1("1" + hash)).substr(0, 32);
}

// Current decides which group holds. Kept has a copy of it for the file, which Save makes anew, so
// a change of group must be made in Current.
struct State : Tracked {
    void Log(bool isError, const std::string& text) const {
        if (Logger) Logger(isError, text);
    }
    void Read();
    void Save();
    void Migrate();
    void ReportGroup();
    void OnBackOffice(bool) { ReportGroup(); }
    void OnAnswer(const HttpAnswer& answer);
    void Take(const Json& answer);
    bool IsReady() const;

    const Json& Value(const char* name) const { return Kept[name]; }

    bool IsInitialized = false;
    std::string ApplicationVersion;
    std::string File;
    Json Kept = Json::Object();  // what the file holds
    std::optional<AbConfig> Current;
    // Lives in memory only: Save writes Current, not this.
    std::optional<AbConfig> Pending;
    Event<const RemoteConfigs::Response&> Fetched;
    RemoteConfigs::Logger Logger;
};

State& GetState() {
    return Engine::Resident<State>();
}

bool State::IsReady() const {
    if (!IsInitialized) Log(true, "Remote Configs init required");
    return IsInitialized;
}

// Fills Kept, from the file or, if there is none, from the old preferences. Init makes Current out
// of it afterwards.
void State::Read() {
    const auto bytes = ReadFile(File);
    if (!bytes) {
        Migrate();
        return;
    }
    try {
        const std::string text = DecryptAes(*bytes, Key(), Setting("vector").AsString()).value_or("");
        Log(false, "Read Local Data: " + text);
        Kept = Json::Parse(text);
    } catch (const std::runtime_error& error) {
        Log(true, Format("Cann't parse RemoteConfigs locald data. {0}", error.what()));
    }
    // A file that can't be parsed, or that holds something else such as a list, counts as empty;
    // the rest of the code looks things up in Kept by name.
    if (!Kept.IsObject()) Kept = Json::Object();
}

// Earlier versions of the game kept all this among the preferences.
void State::Migrate() {
    constexpr std::pair<const char*, const char*> old[] = {
        {"remote_configs_ab", Ab}, {"remote_configs_sync", AbSync}, {"remote_configs", Configs}};
    for (const auto& [preference, name] : old) {
        if (!Engine::Preferences().Has(preference)) continue;
        try {
            Kept[name] = Json::Parse(Engine::Preferences().GetString(preference));
        } catch (const std::runtime_error&) {
            Console::Error("Cann't parse value");
        }
        // Deleted even if its value couldn't be parsed, so a bad one isn't tried again.
        Engine::Preferences().Delete(preference);
    }
    if (Value(Ab).IsObject()) Current.emplace(Value(Ab));  // Save would drop the group otherwise
    // Done even if no preference was found: with a file in place, the next Read doesn't come here.
    Save();
}

void State::Save() {
    // Without a Current the group disappears from the file too.
    Kept.Remove(Ab);
    if (Current) Kept[Ab] = Current->Data();
    guarded("remote configs",
            [&] { WriteFile(File, EncryptAes(Kept.Write(), Key(), Setting("vector").AsString())); });
}

void State::ReportGroup() {
    // Two zeros stand for no group.
    BackOffice::SetAbInfo(Current ? Current->GetId() : 0, Current ? Current->GetGroupId() : 0);
}

void State::OnAnswer(const HttpAnswer& answer) {
    // Stays without success if the request failed, or if the body can't be parsed or is no object.
    // Listeners are told in these cases too, so whoever waits for a fetch gets an end to it.
    RemoteConfigs::Response response;
    try {
        if (answer.Result == HttpResult::Success) {
            const Json body = Json::Parse(answer.Body);
            if (!body.IsObject()) throw std::runtime_error("no answer");
            // Comes before the response is made, because it sets the Pending that the response
            // hands on.
            Take(body);
            response = {true, Pending, int(body["f"].AsInt())};
        }
    } catch (const std::runtime_error&) {  // no success then
    }
    Fetched.Invoke(response);
}

void State::Take(const Json& answer) {
    // The next fetch compares this with the running version to see whether the game has been
    // updated.
    Kept[Version] = ApplicationVersion;
    Kept[AbSync] = answer[AbSync];
    Kept[ConfigsSync] = answer[ConfigsSync];
    // Merged name by name: {"a": 1, "b": 2} with an answer of {"b": 3} becomes {"a": 1, "b": 3}. A
    // name that the answer lacks keeps its value.
    for (const auto& [name, value] : answer[Configs].Members())
        Kept[Configs][name] = value;
    // Only the Keep bit counts: 3 & 1 is 1 and the group stays, 2 & 1 is 0 and it goes. The old
    // group then ends at once while the new one waits, so until ApplyAb the player is in no group
    // and Get gives the values for everybody.
    if (!(answer["f"].AsInt() & RemoteConfigs::Keep)) {
        Current.reset();
        Pending.reset();
        if (answer[Ab].IsObject()) Pending.emplace(answer[Ab]);
    }
    Save();
    ReportGroup();
}

}  // namespace

std::optional<DateTime> AbConfig::GetEndTime() const {
    // Seconds since 1970; 0 or less means that no end is set.
    const int64_t time = _data["u"].AsInt();
    return time > 0 ? std::optional(DateTime::FromUnix(time)) : std::nullopt;
}

void RemoteConfigs::Init(std::string applicationVersion) {
    State& self = GetState();
    if (self.IsInitialized) {
        self.Log(true, "Remote Configs has been already initialized");
        return;
    }
    self.IsInitialized = true;
    self.ApplicationVersion = std::move(applicationVersion);
    // Test builds have a file of their own, so their groups and values don't mix with those of
    // production.
    const char* file =
        KelvorinSettings::Instance().IsProduction ? "/kelvorin/config.data" : "/kelvorin/config-test.data";
    self.File = Engine::Settings().DataFolder + file;
    self.Read();
    if (self.Value(Ab).IsObject()) self.Current.emplace(self.Value(Ab));
    // Told now, and once more when the back office has started, since what is sent before that is
    // dropped.
    self.ReportGroup();
    if (!BackOffice::IsInitialized()) BackOffice::Initialized().Add(on<&State::OnBackOffice>(&self));
}

void RemoteConfigs::SetLogger(Logger logger) {
    GetState().Logger = std::move(logger);
}

bool RemoteConfigs::IsInitialized() {
    return GetState().IsInitialized;
}

const Json& RemoteConfigs::Get(std::string_view name) {
    const State& self = GetState();
    // The reference that is returned points into Current or Kept. A fetch, ApplyAb or a reset can
    // change or remove what is there, so copy a value that must last longer.
    const Json* own = self.Current ? self.Current->Find(name) : nullptr;
    return own ? *own : self.Value(Configs)[name];
}

const AbConfig* RemoteConfigs::GetAbConfig() {
    return GetState().Current ? &*GetState().Current : nullptr;
}

Event<const RemoteConfigs::Response&>& RemoteConfigs::FetchCompleted() {
    return GetState().Fetched;
}

void RemoteConfigs::FetchConfigs(Json filters) {
    State& self = GetState();
    if (!self.IsReady()) return;
    // With "1.0" kept and "1.1" running, the request carries the flag VersionUpdated. It goes on
    // doing so until an answer has been taken in.
    const bool isUpdated = self.Value(Version).AsString() != self.ApplicationVersion;
    // The names from here on replace filters of the same name that the caller has given.
    filters["#"] = KelvorinSettings::Instance().ApplicationId;
    filters[AbSync] = self.Value(AbSync).AsInt();
    filters[ConfigsSync] = self.Value(ConfigsSync).AsInt();
    filters["v"] = self.ApplicationVersion;
    filters["p"] = BackOffice::GetPlatformId();
    filters["f"] = isUpdated ? VersionUpdated : 0;
    // A caller's own "ab" must not pass for a group when there is no Current.
    filters.Remove(Ab);
    if (self.Current) filters[Ab] = self.Current->GetGroupId();
    const Device& device = Engine::Device();
    const std::string agent =
        Format("BackOfficeSDK/{0} {1}/{2}", BackOffice::SDKVersion, device.EngineName, device.EngineVersion);
    const std::string url = Setting("url").AsString(), body = filters.Write();
    Engine::Http().Send({.Url = url,
                         .Method = "POST",
                         .Headers = {{"Content-Type", "application/json"}, {"User-Agent", agent}},
                         .Body = body,
                         .Timeout = Duration::Seconds(15)},
                        &self, [&self, url, body](const HttpAnswer& answer) {
                            self.Log(answer.Result != HttpResult::Success,
                                     Format("url: {0}\npost data: {1}\nresponse code: {2}\nresponse: {3}",
                                            url, body, answer.Status, answer.Body));
                            self.OnAnswer(answer);
                        });
}

void RemoteConfigs::ApplyAb() {
    State& self = GetState();
    if (!self.IsReady() || !self.Pending) return;
    // Empties Pending as well, so a second call without a new fetch does nothing.
    self.Current = std::exchange(self.Pending, std::nullopt);
    self.Log(false, Format("Apply new A/B\nab = {0}", self.Current->Data().Write()));
    self.Save();
    self.ReportGroup();
}

void RemoteConfigs::ResetAb() {
    State& self = GetState();
    if (!self.IsReady()) return;
    self.Log(false, "Reset A/B");
    self.Current.reset();
    // The next request then sends 0 for this mark. The values for everybody and their mark stay.
    self.Kept.Remove(AbSync);
    self.Save();
    self.ReportGroup();
}

void RemoteConfigs::ResetAll() {
    State& self = GetState();
    if (!self.IsReady()) return;
    self.Log(false, "Reset All");
    self.Current.reset();
    // The version and both marks go along with the values, so the next fetch asks as on a fresh
    // install.
    self.Kept = Json::Object();
    self.Save();
    self.ReportGroup();
}

std::string RemoteConfigs::ExportAb() {
    const State& self = GetState();
    Json text{Json::Object()};
    if (self.Current) text[Ab] = self.Current->Data();
    // Left out when it is 0 or missing. The result looks like {"ab": {...}, "$": 12}, which is
    // what ImportAb takes.
    if (self.Value(AbSync).AsInt() != 0) text[AbSync] = self.Value(AbSync);
    return text.Write();
}

bool RemoteConfigs::ImportAb(const std::string& text) {
    State& self = GetState();
    self.Log(false, Format("Import Ab\nab= {0}", text));
    try {
        // Parsed before anything is changed, so a text that isn't JSON leaves the present group
        // alone.
        const Json imported = Json::Parse(text);
        if (!self.IsReady() || !imported.IsObject()) return false;
        self.Pending.reset();
        self.Current.reset();
        // Holds at once, without ApplyAb. A text with no group in it takes the player out of the
        // present one and still counts as a success.
        if (imported[Ab].IsObject()) self.Current.emplace(imported[Ab]);
        self.Kept[AbSync] = imported[AbSync];
        self.Save();
        self.ReportGroup();
        return true;
    } catch (const std::runtime_error& error) {
        self.Log(true, Format("Import Ab\nerror = {0}", error.what()));
        return false;
    }
}

}  // namespace game
