#include "engine/base/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <filesystem>
#include <stdexcept>
#include <system_error>
#include <thread>

namespace engine {
namespace {

class Descriptor {
public:
    Descriptor(const std::string& path, int flags) : _value(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    ~Descriptor() {
        if (_value >= 0) close(_value);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    operator int() const { return _value; }

private:
    int _value;
};

[[noreturn]] void Fail(const std::string& path) {
    throw std::system_error(errno, std::generic_category(), path);
}

void WriteAll(int file, std::string_view bytes, const std::string& path) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) Fail(path);
        if (written > 0) bytes.remove_prefix(size_t(written));
    }
}

// Fewer bytes when the file ends before that.
std::optional<std::string> ReadAll(int file, off_t offset, size_t size) {
    std::string bytes(size, '\0');
    size_t done = 0;
    while (done < size) {
        const ssize_t count = pread(file, bytes.data() + done, size - done, offset + off_t(done));
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return std::nullopt;
        if (count == 0) break;
        done += size_t(count);
    }
    bytes.resize(done);
    return bytes;
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
    const Descriptor file(path, O_RDONLY);
    struct stat info {};
    if (file < 0 || fstat(file, &info) != 0 || !S_ISREG(info.st_mode)) return std::nullopt;
    return ReadAll(file, 0, size_t(info.st_size));
}

std::optional<std::string> ReadFilePart(const std::string& path, int64_t offset, int64_t size) {
    const Descriptor file(path, O_RDONLY);
    struct stat info {};
    if (file < 0 || fstat(file, &info) != 0 || offset < 0 || size < 0 || size > info.st_size - offset) {
        return std::nullopt;
    }
    return ReadAll(file, offset, size_t(size));
}

void WriteFile(const std::string& path, std::string_view bytes, Durable durable) {
    const std::string folder = std::filesystem::path(path).parent_path().string();
    const std::string temporary = path + ".new";
    std::error_code ignored;
    // For root, the new file would take the place of /dev/null itself.
    if (std::filesystem::is_character_file(path, ignored)) return ExtendFile(path, bytes);
    if (!folder.empty()) std::filesystem::create_directories(folder, ignored);
    try {
        const Descriptor file(temporary, O_WRONLY | O_CREAT | O_TRUNC);
        if (file < 0) Fail(temporary);
        WriteAll(file, bytes, temporary);
        if (durable == Durable::Yes && fsync(file) != 0) Fail(temporary);
        if (rename(temporary.c_str(), path.c_str()) != 0) Fail(path);
    } catch (...) {
        unlink(temporary.c_str());
        throw;
    }
    if (durable == Durable::Yes) {
        const Descriptor directory(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY);
        // EINVAL: some file systems can't flush a folder.
        const bool isFlushed = directory >= 0 && (fsync(directory) == 0 || errno == EINVAL);
        if (!isFlushed) Fail(folder);
    }
}

void ExtendFile(const std::string& path, std::string_view bytes, Durable durable) {
    const Descriptor file(path, O_WRONLY | O_APPEND);
    if (file < 0) Fail(path);
    WriteAll(file, bytes, path);
    if (durable == Durable::Yes && fsync(file) != 0) Fail(path);
}

void AppendFile(const std::string& path, std::string_view bytes) {
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    const Descriptor file(path, O_WRONLY | O_CREAT | O_APPEND);
    try {
        if (file >= 0) WriteAll(file, bytes, path);
    } catch (const std::system_error&) {
    }
}

void ClaimFolder(const std::string& path) {
    std::error_code ignored;  // whoever writes to the folder next reports the error
    std::filesystem::create_directories(path, ignored);
    const int folder = open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    for (int tries = 0; flock(folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; ++tries) {
        if (tries == 50) throw std::runtime_error("another copy is already running with the data in " + path);
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
}

}  // namespace engine
