#include "core/data/LocalDataManager.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <numeric>
#include <set>
#include <sstream>
#include <vector>

#include "core/data/ConstPath.h"
#include "core/data/CryptoHelper.h"
#include "core/data/LostProgress.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"

namespace game {
namespace {

std::set<std::string> unflushed;

// The files of the save that is under way, each as a line: "=" or, for one that is new, "+", and its path.
std::vector<std::string> saving;
int together = 0;

std::string UnfinishedSave() {
    return ConstPath::APPLICATION() + "/Profile/UnfinishedSave";
}

void Write(const std::string& file, std::string_view bytes) {
    if (together == 0) return WriteKeptFile(file, bytes);
    const std::string name = file.substr(ConstPath::APPLICATION().size()) + "\n";
    // The copy of a file that is written twice must stay the one from before the save.
    const bool isKnown = std::ranges::any_of(
        saving, [&](const std::string& line) { return std::string_view(line).substr(1) == name; });
    const bool isNew = !std::filesystem::exists(file);
    if (!isKnown && (isNew || KeepCopy(file))) {
        saving.push_back((isNew ? "+" : "=") + name);
        WriteFile(UnfinishedSave(), std::accumulate(saving.begin(), saving.end(), std::string()));
    }
    WriteFile(file, bytes);
}

std::string WithExtension(const std::string& path) {
    return path.find(".json") == std::string::npos ? path + ".json" : path;
}

// Nothing when the bytes are enciphered and were made with another cipher.
std::optional<std::string> Decode(const std::string& path, std::string bytes) {
    if (!Defines::PRODUCTION && !Defines::PREDPROD) return bytes;
    const auto start = std::chrono::steady_clock::now();
    if (!CryptoHelper::IsEncrypted(bytes)) return bytes;
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    MVC::Log::Info(Channel::LocalData, "=== CHECK ENCRYPTED FILE {0} TIME: {1}", path,
                   Duration::Seconds(time.count()));
    return CryptoHelper::Decrypt(bytes, SaveCipher::FromSettings());
}

}  // namespace

bool LocalDataManager::LoadData(const std::string& path,
                                const std::function<bool(const std::string& text)>& read) {
    const std::string file = WithExtension(path);
    const bool existed = std::filesystem::exists(file);
    const bool isRead = ReadKeptFile(file, [&](const std::string& bytes) {
        const std::optional<std::string> text = Decode(file, bytes);
        return text && read(*text);
    });
    const bool isDamaged = existed && !std::filesystem::exists(file);
    if (isDamaged && std::filesystem::path(file).parent_path().filename() == "Profile" && Engine::Exists())
        guarded("lost progress", &LostProgress::Remember);
    return isRead;
}

std::string LocalDataManager::LoadData(const std::string& path) {
    const std::string file = WithExtension(path);
    const std::optional<std::string> bytes = ReadFile(file);
    return bytes ? Decode(file, *bytes).value_or("the file was written with another cipher") : std::string();
}

void LocalDataManager::SaveData(const std::string& path, std::string_view data, bool useEncrypt) {
    if (data.empty()) return;
    const std::string file = WithExtension(path);
    if (Defines::PRODUCTION && !Defines::ENGINE_EDITOR && useEncrypt) {
        Write(file, CryptoHelper::Encrypt(data, SaveCipher::FromSettings()));
    } else {
        Write(file, data);
    }
    unflushed.insert(file);
}

LocalDataManager::Together::Together() {
    ++together;
}

LocalDataManager::Together::~Together() {
    if (--together > 0) return;
    std::error_code ignored;
    if (!std::exchange(saving, {}).empty()) std::filesystem::remove(UnfinishedSave(), ignored);
}

void LocalDataManager::UndoUnfinishedSave() {
    const std::optional<std::string> files = ReadFile(UnfinishedSave());
    if (!files) return;
    std::istringstream lines(*files);
    for (std::string line; std::getline(lines, line);) {
        const std::string file = ConstPath::APPLICATION() + line.substr(1);
        if (line[0] == '+') {
            std::filesystem::remove(file);
        } else {
            RestoreCopy(file);
        }
    }
    std::filesystem::remove(UnfinishedSave());
}

void LocalDataManager::DeleteFile(const std::string& path) {
    MVC::Log::Info(Channel::LocalData, "DeleteFile {0}", path);
    DeleteKeptFile(WithExtension(path));
}

void LocalDataManager::Flush() {
    for (const std::string& file : std::exchange(unflushed, {})) {
        if (!FlushFile(file)) MVC::Log::Error(Channel::LocalData, "{0} can't be flushed to the disk", file);
    }
}

}  // namespace game
