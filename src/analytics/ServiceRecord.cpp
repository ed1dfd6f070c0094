#include "analytics/ServiceRecord.h"

#include <filesystem>
#include <fstream>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"

namespace game {
namespace {

struct RecordFile : Tracked {
    RecordFile() {
        const std::string& folder = Engine::Settings().DataFolder;
        if (folder.empty()) return;
        std::error_code error;
        std::filesystem::create_directories(folder, error);
        File.open(folder + "/Services.txt");
    }
    std::ofstream File;
};

}  // namespace

void ServiceRecord::Write(std::string line) {
    constexpr size_t kept = 50;
    if (std::ofstream& file = Engine::Resident<RecordFile>().File; file.is_open()) {
        file << FormatDate(Engine::Clock().DeviceUtc(), "HH:mm:ss") << "  " << _service << ": " << line
             << '\n'
             << std::flush;
    }
    if (_lines.size() == kept) _lines.erase(_lines.begin());
    _lines.push_back(std::move(line));
}

}  // namespace game
