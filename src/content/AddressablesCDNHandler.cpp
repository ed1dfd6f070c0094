/*
 * Brings the game's content onto the device in stages: update the catalogue, initialize it, ask
 * for sizes, check the storage, download, report completion. Each stage raises _stage, and answers
 * wrapped by InThisStage are dropped once a later stage has begun. A failure goes through Fail,
 * which first tries to go back to an earlier catalogue and opens a warning window only if that
 * doesn't bring all needed content. The saved data remembers which labels were downloaded and,
 * across a restart, where the player wants to travel.
 */
#include "content/AddressablesCDNHandler.h"

#include <algorithm>
#include <utility>

#include "content/DeviceStorageManager.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"
#include "core/records/Define.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/assets/Catalogue.h"
#include "engine/base/Contains.h"
#include "engine/tween/Tweens.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "net/InternetConnectionManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowWarningBlockData.h"

namespace game {

namespace {

const Records<AddressablesCDNSaveData> records;

// A download needs this many times its own size.
constexpr float KOEF_MEMORY_CHECK = 1.2f;
constexpr float CompletionDelay = 0.1f;

// Asked for whatever the player's locations are. A label here that names no LocationType counts as
// needed in IsNeeded, so the game doesn't start without it.
constexpr std::string_view LabelsRequired[] = {"Location_Common", "Localizations", "Censure",
                                               "IncludeInBuild", "IAPOffers"};

// 100,000,000 bytes ask for about 120,000,000. A float holds some seven digits, so large results
// are rounded; use them as an estimate, not as an exact size.
int64_t WithRoom(int64_t bytes) {
    return int64_t(float(bytes) * KOEF_MEMORY_CHECK);
}

void Log(const std::string& text) {
    MVC::Log::Info(Channel::LoadBundle, text);
}

}  // namespace

// Remembers the stage at the moment of wrapping, so a method has to raise _stage before it wraps
// its answers: one wrapped in stage 3 does nothing once _stage is 4. The return type is deduced,
// which is why the definition must stay above its callers.
template <class Function>
auto AddressablesCDNHandler::InThisStage(Function function) {
    return whileAlive(this, [this, stage = _stage, function = std::move(function)](const auto&... answer) {
        if (stage == _stage) function(answer...);
    });
}

// A finished label counts in full, whatever the catalogue reports, and an unfinished one never
// counts for more than its total, so progress can't pass 100 percent.
int64_t AddressablesCDNHandler::AddressablesCDNData::DownloadedBytes() const {
    return RequestDownloadCompleted ? TotalBytes
                                    : std::min(Engine::Catalogue().DownloadedBytes(AssetLabel), TotalBytes);
}

void AddressablesCDNHandler::Initialization(std::function<void()> startCallback,
                                            ProgressCallback progressCallback,
                                            std::function<void()> completeCallback) {
    _startCallback = std::move(startCallback);
    _progressCallback = std::move(progressCallback);
    _completeCallback = std::move(completeCallback);
    // The list is made once; a restart from a warning window begins at RequestUpdateCatalog and
    // uses the same list again.
    CalculateLabelsForDownload();
    RequestUpdateCatalog();
}

void AddressablesCDNHandler::CalculateLabelsForDownload() {
    _labelsRequiredForDownload.assign(std::begin(LabelsRequired), std::end(LabelsRequired));
    size_t locations = 0;
    for (const LocationType location : LocationManager().Management().GetActiveLocations()) {
        // A place inside a location is downloaded along with the location.
        if (location >= LocationType::SubLoction_LowerBorder &&
            location <= LocationType::Event_Location_LowerBorder) {
            continue;
        }
        _labelsRequiredForDownload.emplace_back(NameOf(location));
        ++locations;
    }
    // Whoever has only just begun will soon travel there.
    if (locations == 1 && _labelsRequiredForDownload.back() == NameOf(LocationType::Location_01)) {
        // The count rules out a longer list that merely ends with Location_01. The added location
        // is subject to IsNeeded like any other, so it can be left out if there is no room.
        _labelsRequiredForDownload.emplace_back(NameOf(LocationType::Location_02));
    }
    // The player's destination comes first, as there may be no room for all.
    std::ranges::stable_partition(_labelsRequiredForDownload, [this](const std::string& label) {
        // The order matters to LeaveOutWhatDoesNotFit, which hands out room from front to back.
        // The destination is only read here; after TakeDestination has cleared it, no label would
        // be moved to the front.
        return label == NameOf(Data().Destination);
    });
}

bool AddressablesCDNHandler::IsNeeded(const std::string& label) const {
    // Labels that are no location, the home location, the current one and its parent can't be
    // missed. For all others, lack of room or a failed download only leaves them out.
    const auto location = ValueOf<LocationType>(label);
    if (!location || *location == LocationType::Location_01) return true;
    const LocationType current = LocationManager().Management().CurrentLocationType();
    return *location == current || *location == LocationManagementHandler::GetParentSubLocation(current);
}

// --- the stages ---

void AddressablesCDNHandler::RequestUpdateCatalog() {
    ++_stage;
    // A new round begins with no earlier failure to tell of. CheckMemoryEnough would otherwise
    // take it for the second try of Fail and download nothing.
    _tell = nullptr;
    Log("====== AddressablesCDNHandler  RequestUpdateCatalog ");
    const auto answer = [this](bool isFound) {
        if (!isFound) {
            OnCatalogUpdateCompleted();
            return;
        }
        // Without the new list, there is still the old one.
        Engine::Catalogue().Update(InThisStage([this](const std::string& error) {
            if (!error.empty()) Log("==== AddressablesCDNHandler : UpdateCatalogsResponse fail : " + error);
            OnCatalogUpdateCompleted();
        }));
    };
    // Without a connection the host will hardly answer, so it isn't waited for as long.
    const Duration patience = Duration::Seconds(InternetConnectionManager().IsConnected() ? 15 : 5);
    Engine::Catalogue().CheckForUpdate(patience, InThisStage(answer));
}

void AddressablesCDNHandler::OnCatalogUpdateCompleted() {
    // Reached after an update, without one, and from Fail with an earlier catalogue, so it opens a
    // stage of its own.
    ++_stage;
    Engine::Catalogue().Initialize(InThisStage([this](const std::string& error) {
        if (error.empty()) {
            RequestDownloadSize();
        } else {
            Error("==== AddressablesCDNHandler : UpdateCatalogsResponse fail : ", error);
        }
    }));
}

void AddressablesCDNHandler::RequestDownloadSize() {
    _addressablesData.clear();
    // All entries are added before the first request. The answers hold references into the vector,
    // which growing would break, and an early answer could otherwise find every size known while
    // labels are still missing.
    for (const std::string& label : _labelsRequiredForDownload)
        _addressablesData.push_back({label});
    for (AddressablesCDNData& data : _addressablesData) {
        const auto answer = [this, &data](int64_t bytes, const std::string& error) {
            if (!error.empty()) {
                // Any location but home can be left out: without its content the player is at home.
                data.IsLeftOut = ValueOf<LocationType>(data.AssetLabel).value_or(LocationType::Location_01) !=
                                 LocationType::Location_01;
                if (!data.IsLeftOut) {
                    Error("==== AddressablesCDNHandler : RequestDownloadSize fail : label " + data.AssetLabel,
                          error);
                    return;
                }
            }
            Log("====== Size = " + data.AssetLabel + " = " + std::to_string(bytes));
            data.TotalBytes = bytes;
            data.RequestSizeCompleted = true;
            if (std::ranges::all_of(_addressablesData, &AddressablesCDNData::RequestSizeCompleted)) {
                // Entries are erased only now that each answer is in, because erasing moves the
                // elements to which pending answers refer.
                std::erase_if(_addressablesData, &AddressablesCDNData::IsLeftOut);
                CheckMemoryEnough();
            }
        };
        Engine::Catalogue().GetDownloadSize(data.AssetLabel, InThisStage(answer));
    }
}

void AddressablesCDNHandler::CheckMemoryEnough() {
    int64_t total = 0, needed = 0;
    for (const AddressablesCDNData& data : _addressablesData) {
        total += data.TotalBytes;
        if (IsNeeded(data.AssetLabel)) needed += data.TotalBytes;
    }
    if (_tell) {
        // This is the second try, after a failure and with the earlier catalogue. If nothing
        // needed remains to be downloaded, the game goes on with what it has; otherwise the player
        // is told of the first failure.
        needed == 0 ? AddresablesDownloadComplete() : _tell();
        return;
    }
    if (total > 0 && _startCallback) _startCallback();
    // Only needed content can stop the start here: with 200 MB needed, 240 MB must be free.
    // Optional locations are weighed afterwards.
    if (needed > 0 && !DeviceStorageManager().EnoughStorageSize(WithRoom(needed))) {
        Fail([this, needed] { ErrorMemory(WithRoom(needed), [this] { RequestUpdateCatalog(); }); });
        return;
    }
    LeaveOutWhatDoesNotFit(needed);
    RequestDownloadAddressables();
}

void AddressablesCDNHandler::LeaveOutWhatDoesNotFit(int64_t needed) {
    std::erase_if(_addressablesData, [&](const AddressablesCDNData& data) {
        if (data.TotalBytes == 0 || IsNeeded(data.AssetLabel)) return false;
        // With 300 MB free and 100 needed, an optional 100 asks for 240 and stays. Another 100
        // would ask for 360 and goes, but 40 after it asks for 288 and stays. Labels of 0 bytes
        // take no room and are kept above.
        if (!DeviceStorageManager().EnoughStorageSize(WithRoom(needed + data.TotalBytes))) return true;
        needed += data.TotalBytes;
        return false;
    });
}

void AddressablesCDNHandler::RequestDownloadAddressables() {
    ++_stage;
    _error.clear();
    GlobalTimersManagers().TimerManager().TICK().Add(on<&AddressablesCDNHandler::OnTick>(this));
    // Called once by hand, so that the progress shows at once and not only from the first tick on.
    OnTick();
    // Labels with nothing left to download are requested too, since their answer is what registers
    // them as downloaded.
    for (AddressablesCDNData& data : _addressablesData) {
        const auto answer = [this, &data](const std::string& error) {
            if (error.empty()) {
                Log("====== RequestDownload Completed = " + data.AssetLabel);
                data.RequestDownloadCompleted = true;
                RegisterLabelAsDownloaded(data.AssetLabel);
            } else {
                Log("====== RequestDownload left out = " + data.AssetLabel + " error : " + error);
                data.IsLeftOut = true;
                // Only the first error of a needed label is kept; a failed optional location
                // doesn't keep the game from starting.
                if (_error.empty() && IsNeeded(data.AssetLabel)) _error = error;
            }
            // A lost connection fails all downloads, but the player is told once: after the last one.
            if (!std::ranges::all_of(_addressablesData, &AddressablesCDNData::IsDone)) return;
            if (_error.empty()) {
                AddresablesDownloadComplete();
            } else {
                Error("==== AddressablesCDNHandler : RequestDownload fail", _error);
            }
        };
        Engine::Catalogue().Download(data.AssetLabel, InThisStage(answer));
    }
}

void AddressablesCDNHandler::AddresablesDownloadComplete() {
    ++_stage;
    Engine::Catalogue().Keep();
    Log("====== AddressablesCDNHandler  AddresablesDownloadComplete " + Engine::Settings().DownloadsFolder);
    StopProgress();
    Engine::Tweens()
        .Delay(this, CompletionDelay,
               [this] {
                   // Listeners hear of the completion before the callback given to Initialization
                   // runs.
                   _onCompleted.Invoke();
                   if (_completeCallback) _completeCallback();
               })
        .Unscaled();
}

// --- progress ---

void AddressablesCDNHandler::OnTick() {
    int64_t total = 0, downloaded = 0;
    for (const AddressablesCDNData& data : _addressablesData) {
        total += data.TotalBytes;
        downloaded += data.DownloadedBytes();
    }
    // Nothing is reported while the total is 0, so the receiver can divide by it.
    if (total > 0 && _progressCallback) _progressCallback(downloaded, total);
}

void AddressablesCDNHandler::StopProgress() {
    // Fail also comes here from stages before the download, when the tick has not been added.
    GlobalTimersManagers().TimerManager().TICK().Remove(on<&AddressablesCDNHandler::OnTick>(this));
}

void AddressablesCDNHandler::RegisterLabelAsDownloaded(const std::string& label) {
    // Erased before it is added again, so a label is listed only once and the latest download
    // stands last.
    std::erase(Data().LabelsInUse, label);
    Data().LabelsInUse.push_back(label);
    DataUpdated();
}

// --- errors ---

void AddressablesCDNHandler::Error(const std::string& message, const std::string& reason) {
    Log("====== AddressablesCDNHandler Error : " + message + " error : " + reason);
    // The window is only prepared here; Fail decides whether and when it opens. The message goes
    // to the log alone, while the reason chooses the window.
    Fail([this, reason] {
        const auto restart = whileAlive(this, [this] { RequestUpdateCatalog(); });
        std::shared_ptr<WindowData> data;
        if (reason.find("ConnectionError") != reason.npos) {
            InternetConnectionManager().ParseError();
            data = std::make_shared<LostConnectionWarningBlockData>(Managers(), restart);
        } else {
            data = ServerErrorWarningBlockData(reason, restart);
        }
        WindowsManager().Open(WindowType::UI_Window_WarningBlock, std::move(data));
    });
}

// The required size already includes the extra room. The success function repeats what was
// stopped: the whole round, or the visit.
void AddressablesCDNHandler::ErrorMemory(int64_t required, std::function<void()> success) {
    WindowsManager().Open(WindowType::UI_Window_WarningBlock,
                          std::make_shared<NotEnoughMemoryWarningBlockData>(
                              Managers(), required, whileAlive(this, std::move(success))));
}

void AddressablesCDNHandler::Fail(std::function<void()> tell) {
    // Drops the answers still on their way, so that several failing requests lead to one window.
    ++_stage;
    StopProgress();
    if (!Engine::Catalogue().GoBack()) return tell();
    // Set before the stages run again, because it is how CheckMemoryEnough knows that this is the
    // second try.
    _tell = std::move(tell);
    OnCatalogUpdateCompleted();
}

// --- locations ---

void AddressablesCDNHandler::Visit(LocationType location) {
    // An error of the size request is not looked at: the restart asks for all sizes again and
    // deals with errors there. Visits belong to no stage, so the answer is guarded by whileAlive
    // alone.
    const auto answer = [this, location](int64_t bytes, const std::string&) {
        if (bytes > 0 && !DeviceStorageManager().EnoughStorageSize(WithRoom(bytes)))
            return ErrorMemory(WithRoom(bytes), [this, location] { Visit(location); });
        // Saved before the restart, which is when CalculateLabelsForDownload and TakeDestination
        // read it.
        Data().Destination = location;
        DataUpdated();
        GameStateManager().SetCurrent(GameState::Restart);
    };
    Engine::Catalogue().GetDownloadSize(std::string(NameOf(location)), whileAlive(this, answer));
}

LocationType AddressablesCDNHandler::TakeDestination() {
    // Reading clears it, so a second call gives Location_None and the player is not sent there
    // again at a later start.
    const LocationType destination = std::exchange(Data().Destination, LocationType::Location_None);
    if (destination != LocationType::Location_None) DataUpdated();
    return destination;
}

bool AddressablesCDNHandler::IsLocationLoaded(LocationType locationType) const {
    // Answers from the saved list, without asking the catalogue.
    return Contains(Data().LabelsInUse, NameOf(locationType));
}

void AddressablesCDNHandler::RemoveLocation(LocationType locationType) {
    const std::string label(NameOf(locationType));
    std::vector<std::string>& labels = Data().LabelsInUse;
    // Removing one entry is enough, since RegisterLabelAsDownloaded keeps labels unique. The list
    // is changed before the cache is cleared, so the location is not taken for loaded while its
    // files go.
    if (const auto found = std::ranges::find(labels, label); found != labels.end()) labels.erase(found);
    DataUpdated();
    Engine::Catalogue().ClearCache(label);
}

}  // namespace game
