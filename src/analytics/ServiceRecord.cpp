/*
 * Keeps the latest lines of one service in memory and appends each line, with time and service
 * name, to a file that the services share.
 */
#include "analytics/ServiceRecord.h"

#include <filesystem>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"

namespace game {
namespace {

struct RecordFile : Tracked {
    RecordFile() {
        const std::string& folder = Engine::Settings().DataFolder;
        // Without a data folder Path stays empty, and Write then keeps its lines in memory only.
        if (folder.empty()) return;
        Path = folder + "/Services.txt";
        // With an error code, a file that doesn't exist yet raises no exception.
        std::error_code error;
        std::filesystem::remove(Path, error);
    }
    std::string Path;
};

}  // namespace

void ServiceRecord::Write(std::string line) {
    constexpr size_t kept = 50;
    if (const std::string& path = Engine::Resident<RecordFile>().Path; !path.empty()) {
        const std::string time = FormatDate(Engine::Clock().DeviceUtc(), "HH:mm:ss");
        AppendFile(path, Format("{0}  {1}: {2}\n", time, _service, line));
    }
    // The 51st line pushes out the first.
    if (_lines.size() == kept) _lines.erase(_lines.begin());
    _lines.push_back(std::move(line));
}

}  // namespace game
