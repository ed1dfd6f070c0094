/*
 * Collects a download in a part file and gives it its final name only once size and hash fit. The
 * constructor locks the part and picks up the bytes already there, Append adds to them, and Finish
 * checks and renames. Whether the destructor deletes the part depends on _keep.
 */
#include "engine/net/PartFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <utility>

#include "engine/base/Crypto.h"
#include "engine/base/Files.h"

namespace engine {

PartFile::PartFile(std::string path, int64_t size, std::string sha256)
    : _path(std::move(path)),
      _partPath(PartPath(_path)),
      _size(size),
      _sha256(std::move(sha256)),
      _keep(IsResumable()) {
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(_path).parent_path(), ignored);
    _file = open(_partPath.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
    if (_file < 0) return;
    struct stat info {};
    // Doesn't wait for the lock: while another holder writes this part, the object stays without a
    // file.
    if (flock(_file, LOCK_EX | LOCK_NB) != 0 || fstat(_file, &info) != 0) {
        close(std::exchange(_file, -1));
        return;
    }
    _written = info.st_size;
    // With a size of 100, a resumable part of 40 bytes goes on at 40; one of 100 or more starts
    // from zero.
    if (!IsResumable() || _written >= _size) Restart();
}

PartFile::~PartFile() {
    if (_file < 0) return;
    if (!_keep) unlink(_partPath.c_str());
    close(_file);
}

int64_t PartFile::PresentBytes(const std::string& path) {
    std::error_code error;
    const uintmax_t size = std::filesystem::file_size(PartPath(path), error);
    return error ? 0 : int64_t(size);
}

void PartFile::Restart() {
    // The file is open for appending, so the next write lands at the new end, byte 0.
    if (ftruncate(_file, 0) == 0) _written = 0;
}

bool PartFile::Append(std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = write(_file, bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return false;
        // A write may take only some of the bytes; the loop goes on with the rest.
        bytes.remove_prefix(size_t(count));
        _written += count;
    }
    return true;
}

std::string PartFile::Check() const {
    if (_size >= 0 && _written != _size) return "the download has the wrong size";
    if (!_sha256.empty()) {
        const auto bytes = ReadFile(_partPath);
        if (!bytes || ToHex(Sha256(*bytes)) != _sha256) return "the download is damaged";
    }
    return {};
}

std::string PartFile::Finish() {
    std::string error = Check();
    // From here each failure leaves the part to be deleted, so that damaged bytes are not resumed.
    _keep = false;
    if (!error.empty()) return error;
    // Synced before the rename, so that the final name doesn't appear ahead of its contents if the
    // system crashes.
    if (fsync(_file) != 0 || rename(_partPath.c_str(), _path.c_str()) != 0) {
        return "the download can't be stored";
    }
    _keep = true;
    return {};
}

}  // namespace engine
