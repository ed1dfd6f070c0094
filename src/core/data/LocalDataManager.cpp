/*
 * Splits a path into folder and file name, enciphers or deciphers the text as the build demands,
 * and leaves the disk to KeptFolder. Loading goes through Decode to the caller's reader, and a
 * file that fails on the way is set aside. Saving writes at once unless a Together exists: then
 * files gather in one shared map until its Write. Mend, Copy and IsCopied work on the three fixed
 * folders only.
 */
#include "core/data/LocalDataManager.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <map>
#include <vector>

#include "core/data/ConstPath.h"
#include "core/data/CryptoHelper.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "engine/base/Console.h"
#include "engine/base/KeptFolder.h"

namespace game {
namespace {

constexpr std::string_view Folders[] = {"Profile", "Facebook", "Library"};

// By folder and name: what is to be written together.
using Files = std::map<std::string, std::map<std::string, std::string>>;
std::optional<Files> together;

std::string PathOf(std::string_view folder) {
    return ConstPath::APPLICATION() + "/" + std::string(folder);
}

std::string WithExtension(const std::string& path) {
    return path.find(".json") == std::string::npos ? path + ".json" : path;
}

// Nothing when the bytes are enciphered and were made with another cipher.
std::optional<std::string> Decode(const std::string& path, std::string bytes) {
    // Only PRODUCTION and PREDPROD builds decipher. Text that does not look like Base64 passes
    // through there as well, so plain JSON files stay readable.
    if (!Defines::PRODUCTION && !Defines::PREDPROD) return bytes;
    const auto start = std::chrono::steady_clock::now();
    if (!CryptoHelper::IsEncrypted(bytes)) return bytes;
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    MVC::Log::Info(Channel::LocalData, "=== CHECK ENCRYPTED FILE {0} TIME: {1}", path,
                   Duration::Seconds(time.count()));
    return CryptoHelper::Decrypt(bytes, SaveCipher::FromSettings());
}

}  // namespace

void LocalDataManager::Mend() {
    for (const std::string_view folder : Folders)
        KeptFolder::Load(PathOf(folder));
}

bool LocalDataManager::LoadData(const std::string& path,
                                const std::function<bool(const std::string& text)>& read) {
    const std::filesystem::path file = WithExtension(path);
    KeptFolder& folder = KeptFolder::At(file.parent_path().string());
    // A missing file is no error: it is neither reported nor set aside.
    if (!folder.Has(file.filename().string())) return false;
    try {
        const std::optional<std::string> bytes = folder.Read(file.filename().string());
        const std::optional<std::string> text = bytes ? Decode(file.string(), *bytes) : std::nullopt;
        // Bytes that can't be read, another cipher, a reader that returns false and one that
        // throws all end in the same way below.
        if (text && read(*text)) return true;
    } catch (const std::exception&) {
        // The error itself is not logged: it might quote the file.
    }
    Console::Error(file.filename().string() + " can't be used");
    folder.SetAside(file.filename().string());
    return false;
}

std::string LocalDataManager::LoadData(const std::string& path) {
    const std::filesystem::path file = WithExtension(path);
    const std::optional<std::string> bytes =
        KeptFolder::At(file.parent_path().string()).Read(file.filename().string());
    // The fixed sentence tells a file that can't be deciphered from a missing one, which gives
    // empty text.
    return bytes ? Decode(file.string(), *bytes).value_or("the file was written with another cipher")
                 : std::string();
}

void LocalDataManager::SaveData(const std::string& path, std::string_view data, bool useEncrypt) {
    if (data.empty()) return;
    const std::filesystem::path file = WithExtension(path);
    const std::string folder = file.parent_path().string();
    const std::string name = file.filename().string();
    const bool isEnciphered = Defines::PRODUCTION && !Defines::ENGINE_EDITOR && useEncrypt;
    std::string bytes =
        isEnciphered ? CryptoHelper::Encrypt(data, SaveCipher::FromSettings()) : std::string(data);
    // A second save under the same name replaces the first, so only the last text gets written.
    if (together) {
        (*together)[folder][name] = std::move(bytes);
    } else {
        KeptFolder::At(folder).Write({{name, std::move(bytes)}});
    }
}

LocalDataManager::Together::Together() {
    // Begins with an empty set, so two must not overlap: the second would drop what the first has
    // gathered.
    together.emplace();
}

LocalDataManager::Together::~Together() {
    // What has not been written by then is dropped.
    together.reset();
}

void LocalDataManager::Together::Write() {
    for (auto& [folder, files] : *together)
        KeptFolder::At(folder).Write(std::move(files));
    // Emptied but still engaged, so later saves go on waiting for the next Write. A throw above
    // skips this.
    together->clear();
}

std::function<void()> LocalDataManager::Copy() {
    std::vector<std::function<void()>> copies;
    for (const std::string_view folder : Folders)
        copies.push_back(KeptFolder::At(PathOf(folder)).Copy());
    // Runs the folders in order; one that throws keeps the later ones from being copied.
    return [copies = std::move(copies)] {
        for (const auto& copy : copies)
            copy();
    };
}

bool LocalDataManager::IsCopied() {
    return std::ranges::all_of(
        Folders, [](std::string_view folder) { return KeptFolder::At(PathOf(folder)).IsCopied(); });
}

void LocalDataManager::DeleteFile(const std::string& path) {
    MVC::Log::Info(Channel::LocalData, "DeleteFile {0}", path);
    const std::filesystem::path file = WithExtension(path);
    KeptFolder::At(file.parent_path().string()).Delete(file.filename().string());
}

}  // namespace game
