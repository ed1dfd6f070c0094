#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "core/data/BaseDataHandler.h"
#include "core/records/Record.h"
#include "core/types/LocationType.h"

namespace game {

struct AddressablesCDNSaveData {
    std::vector<std::string> LabelsInUse;  // what was downloaded, the latest last
    LocationType Destination = LocationType::Location_None;

    static constexpr auto members() {
        return fields<&AddressablesCDNSaveData::LabelsInUse, &AddressablesCDNSaveData::Destination>;
    }
};

// Brings the downloaded content up to date at each start of the game: the labels that everybody needs, and
// those of the locations that are open to the player. When that fails, the content of the last start serves.
// Players who have none get a window that tells what is wrong, and whose button begins again. A location that
// the game can do without is left out if it can't be downloaded.
class AddressablesCDNHandler : public BaseDataHandler<AddressablesCDNSaveData> {
public:
    using ProgressCallback = std::function<void(int64_t downloaded, int64_t total)>;

    // The first callback comes when there is something to download, the second in every frame meanwhile, the
    // third once at the end.
    void Initialization(std::function<void()> startCallback, ProgressCallback progressCallback,
                        std::function<void()> completeCallback);
    Listeners<>& OnCompleted() { return _onCompleted; }  // before the last callback

    // Begins the game anew, which downloads the location and leads there if it can. A player whose device has
    // no room for it is told so instead.
    void Visit(LocationType location);
    LocationType TakeDestination();  // where the player was going, once; None when he was not

    bool IsLocationLoaded(LocationType locationType) const;
    // Frees the memory that the content of a closed location takes.
    void RemoveLocation(LocationType locationType);

protected:
    std::string FILE_NAME() const override { return "AddressablesCDN"; }
    void OnDispose() override { StopProgress(); }

private:
    struct AddressablesCDNData {
        std::string AssetLabel;
        int64_t TotalBytes = 0;  // still to be downloaded when the sizes were asked for
        bool RequestSizeCompleted = false;
        bool RequestDownloadCompleted = false;
        bool IsLeftOut = false;  // as far as this start is concerned

        bool IsDone() const { return RequestDownloadCompleted || IsLeftOut; }

        int64_t DownloadedBytes() const;
    };

    void CalculateLabelsForDownload();
    // Whether the game can't go on without it.
    bool IsNeeded(const std::string& label) const;
    void RequestUpdateCatalog();
    void OnCatalogUpdateCompleted();
    void RequestDownloadSize();
    void CheckMemoryEnough();
    // Leaves out only locations that the game can do without. `needed` are the bytes of the others.
    void LeaveOutWhatDoesNotFit(int64_t needed);
    void RequestDownloadAddressables();
    void AddresablesDownloadComplete();

    void OnTick();
    void StopProgress();
    void RegisterLabelAsDownloaded(const std::string& label);
    void Error(const std::string& message, const std::string& reason);
    void ErrorMemory(int64_t required, std::function<void()> success);
    // Tries to do with the old content before it tells the player.
    void Fail(std::function<void()> tell);

    // For the answers of a stage: those that come after a retry or the end are not heard any more.
    template <class Function>
    auto InThisStage(Function function);

    int _stage = 0;               // counts the stages that have begun
    std::function<void()> _tell;  // why the new content did not come, in case the old one won't do either
    std::string _error;           // of the first that is needed and has failed
    std::vector<std::string> _labelsRequiredForDownload;
    std::vector<AddressablesCDNData> _addressablesData;
    std::function<void()> _startCallback;
    ProgressCallback _progressCallback;
    std::function<void()> _completeCallback;
    OneListener<> _onCompleted;
};

}  // namespace game
