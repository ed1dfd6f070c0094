#pragma once

// Replaces functions of the C library. They are weak, so that several source files of a program can include
// this.

#include <dlfcn.h>
#include <fcntl.h>
#include <unistd.h>

#include <array>
#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdarg>
#include <cstdio>
#include <string>
#include <string_view>
#include <thread>

namespace game {

// As long as it lives, operations on the files of a folder fail: the one with the given number, or all from
// there on. Half of what a failing write was to write is written. A deadly disk kills the program instead,
// and counts only the operations of its own thread, so that the same number always means the same one.
class FailingDisk {
public:
    enum class Fails { Once, ForGood, Deadly };
    // Which operations can fail: each value includes those after it. On a full disk only Filling fails.
    enum class Operations { All, Changing, Filling };

    FailingDisk(std::string folder, int first, Fails how, Operations which = Operations::All)
        : _folder(std::move(folder)), _first(first), _how(how), _which(which) {
        for (std::atomic<bool>& isOpen : _isOpen)
            isOpen = false;
        _current = this;
    }
    ~FailingDisk() { _current = nullptr; }
    FailingDisk(const FailingDisk&) = delete;
    FailingDisk& operator=(const FailingDisk&) = delete;

    // Whether there were enough operations for one to fail.
    bool HasFailed() const { return _count > _first; }

    static bool IsWorking(const char* path, Operations kind = Operations::Changing) {
        FailingDisk* disk = _current;
        return !disk || !std::string_view(path).starts_with(disk->_folder) || disk->Count(kind);
    }
    static bool IsWorking(int file, Operations kind) {
        FailingDisk* disk = _current;
        const bool isIn = file >= 0 && size_t(file) < _isOpen.size() && _isOpen[size_t(file)];
        return !disk || !isIn || disk->Count(kind);
    }
    static void Opened(const char* path, int file) {
        FailingDisk* disk = _current;
        if (disk && file >= 0 && size_t(file) < _isOpen.size())
            _isOpen[size_t(file)] = std::string_view(path).starts_with(disk->_folder);
    }
    // The number of a closed file may be given to a connection next. The server's threads close connections
    // at any time, even while the FailingDisk is being destroyed, so this doesn't use it.
    static void Closed(int file) {
        if (file >= 0 && size_t(file) < _isOpen.size()) _isOpen[size_t(file)] = false;
    }

private:
    bool Count(Operations kind) {
        if (kind < _which || (_how == Fails::Deadly && std::this_thread::get_id() != _thread)) return true;
        const int number = _count++;
        if (_how == Fails::Once ? number != _first : number < _first) return true;
        if (_how == Fails::Deadly) std::raise(SIGKILL);
        errno = EIO;
        return false;
    }

    inline static std::atomic<FailingDisk*> _current = nullptr;
    inline static std::array<std::atomic<bool>, 4096> _isOpen{};  // files in the folder

    const std::string _folder;
    const int _first;
    const Fails _how;
    const Operations _which;
    const std::thread::id _thread = std::this_thread::get_id();
    std::atomic<int> _count = 0;
};

template <class Function>
Function* RealFunction(const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

}  // namespace game

extern "C" {

[[gnu::weak]] int open(const char* path, int flags, ...) {
    static auto* const real = game::RealFunction<int(const char*, int, ...)>("open");
    va_list arguments;
    va_start(arguments, flags);
    const int mode = flags & O_CREAT ? va_arg(arguments, int) : 0;
    va_end(arguments);
    const auto kind = (flags & O_ACCMODE) == O_RDONLY ? game::FailingDisk::Operations::All
                                                      : game::FailingDisk::Operations::Changing;
    if (!game::FailingDisk::IsWorking(path, kind)) return -1;
    const int file = real(path, flags, mode);
    game::FailingDisk::Opened(path, file);
    return file;
}

[[gnu::weak]] int close(int file) {
    static auto* const real = game::RealFunction<int(int)>("close");
    game::FailingDisk::Closed(file);
    return real(file);
}

[[gnu::weak]] ssize_t write(int file, const void* bytes, size_t size) {
    static auto* const real = game::RealFunction<ssize_t(int, const void*, size_t)>("write");
    if (game::FailingDisk::IsWorking(file, game::FailingDisk::Operations::Filling))
        return real(file, bytes, size);
    [[maybe_unused]] const ssize_t half = real(file, bytes, size / 2);
    errno = EIO;
    return -1;
}

[[gnu::weak]] ssize_t pread(int file, void* bytes, size_t size, off_t offset) {
    static auto* const real = game::RealFunction<ssize_t(int, void*, size_t, off_t)>("pread");
    return game::FailingDisk::IsWorking(file, game::FailingDisk::Operations::All)
               ? real(file, bytes, size, offset)
               : -1;
}

[[gnu::weak]] int fsync(int file) {
    static auto* const real = game::RealFunction<int(int)>("fsync");
    return game::FailingDisk::IsWorking(file, game::FailingDisk::Operations::Changing) ? real(file) : -1;
}

[[gnu::weak]] int rename(const char* from, const char* to) noexcept {
    static auto* const real = game::RealFunction<int(const char*, const char*)>("rename");
    return game::FailingDisk::IsWorking(from) ? real(from, to) : -1;
}

[[gnu::weak]] int remove(const char* path) noexcept {
    static auto* const real = game::RealFunction<int(const char*)>("remove");
    return game::FailingDisk::IsWorking(path) ? real(path) : -1;
}

[[gnu::weak]] int unlink(const char* path) noexcept {
    static auto* const real = game::RealFunction<int(const char*)>("unlink");
    return game::FailingDisk::IsWorking(path) ? real(path) : -1;
}
}
