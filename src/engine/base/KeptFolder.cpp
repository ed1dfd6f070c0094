#include "engine/base/KeptFolder.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <utility>

#include "engine/base/Console.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr const char* IndexFile = "files.index";
constexpr const char* CopyFile = "files.copy";

// Marks are empty files, for which there is room on a full disk. Each ends in the number of a save, and what
// is saved after that makes it void.
constexpr const char* GivenUp = "files.gone.";       // no save up to this one counts
constexpr const char* Outdated = "files.outdated.";  // a server has more than the saves up to this one

bool Rename(const std::string& from, const std::string& to) {
    std::error_code error;
    fs::rename(from, to, error);
    return !error;
}

void Remove(const std::string& file) {
    std::error_code ignored;
    fs::remove(file, ignored);
}

// Also true when the disk doesn't tell.
bool Exists(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error) || error;
}

// A disk that fails once is asked again.
std::optional<std::string> ReadSurely(const std::string& path) {
    std::optional<std::string> bytes = ReadFile(path);
    for (int i = 0; i < 2 && !bytes && Exists(path); ++i)
        bytes = ReadFile(path);
    return bytes;
}

std::vector<fs::path> FilesIn(const std::string& path) {
    std::vector<fs::path> files;
    std::error_code error;
    for (fs::directory_iterator entry(path, error), end; !error && entry != end; entry.increment(error)) {
        std::error_code ignored;
        if (!entry->is_directory(ignored)) files.push_back(entry->path());
    }
    return files;
}

// The number that the file's name ends in, after the given text.
std::optional<uint64_t> NumberAfter(std::string_view name, std::string_view text) {
    if (!name.starts_with(text)) return std::nullopt;
    name.remove_prefix(text.size());
    uint64_t number = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
    if (error != std::errc() || end != name.data() + name.size()) return std::nullopt;
    return number;
}

}  // namespace

KeptFolder& KeptFolder::At(const std::string& path) {
    static std::map<std::string, std::unique_ptr<KeptFolder>> folders;
    std::unique_ptr<KeptFolder>& folder = folders[path];
    if (!folder) {
        folder.reset(new KeptFolder(path));
        folder->Load();
    }
    return *folder;
}

KeptFolder& KeptFolder::Load(const std::string& path) {
    KeptFolder& folder = At(path);
    folder.Load();
    return folder;
}

std::string KeptFolder::PlaceOfNew(const std::string& name, const Content& content) const {
    return PathOf(name) + '.' + std::to_string(content.Checksum);
}

// --- the start ---

void KeptFolder::Load() {
    _unwritten.clear();
    _uncopied.clear();
    _copying.reset();
    _isWritten = true;
    _isClosed = false;
    _index = {};
    _copy = std::make_shared<KeptCopy>(PathOf(CopyFile));

    const std::optional<std::string> text = ReadSurely(PathOf(IndexFile));
    std::string_view rest = text ? *text : std::string_view();
    std::optional<KeptIndex> index = KeptIndex::Take(rest);
    std::optional<KeptCopy::State> copy = _copy->Read();
    if (!copy && Exists(PathOf(CopyFile))) copy = _copy->Read();
    const bool isDamaged = !index && (Exists(PathOf(IndexFile)) || (!copy && Exists(PathOf(CopyFile))));

    const uint64_t givenUp = std::max(_givenUp, LastMark(GivenUp)), outdated = LastMark(Outdated);
    _lastNumber = std::max({index ? index->Number : 0, _copy->Number(), givenUp, outdated});
    if (givenUp > 0) {
        if (index && index->Number <= givenUp) index.reset();
        if (copy && copy->Index.Number <= givenUp) copy.reset();
    }

    if (index || copy) {
        Choose(std::move(index), std::move(copy));
    } else {
        if (givenUp == 0) TakeUnknownFiles();
        if (givenUp > 0 && !isDamaged) DeleteFiles();
        _index.IsIncomplete = isDamaged;
    }
    if (outdated > 0 && _index.Number <= outdated) _index.IsIncomplete = true;
    if (_index.IsIncomplete) _isWritten = false;

    guarded("saved files", [&] {
        if (!_unwritten.empty() || !_isWritten) Commit(Files(_unwritten), _index);
    });
    if (_isWritten) TidyUp();
}

// Decides whether the index or the copy says what the folder contains, and which files must be written again.
void KeptFolder::Choose(std::optional<KeptIndex> index, std::optional<KeptCopy::State> copy) {
    const std::string folder = fs::path(_path).filename().string();
    const auto take = [&](const KeptIndex& wanted) {
        std::vector<std::string> damaged;
        _index = wanted;
        _unwritten.clear();
        _uncopied.clear();
        for (const auto& [name, content] : wanted.Files) {
            const bool isCopied = copy && copy->Index.Has(name, content);
            if (std::optional<std::string> bytes = Find(name, content)) {
                if (!isCopied) _uncopied.emplace(name, *std::move(bytes));
            } else if (isCopied) {
                _unwritten.emplace(name, copy->Files.at(name));
            } else {
                damaged.push_back(name);
            }
        }
        return damaged;
    };

    std::vector<std::string> damaged;
    // A power cut may have taken the last index back, but not the copy, which was flushed.
    const bool isOld = !index || (copy && copy->Index.Number > index->Number);
    if (!isOld) damaged = take(*index);
    if (isOld || (!damaged.empty() && copy)) {
        Console::Error("all files in " + folder + " go back to their last copy");
        take(copy->Index);
        _isWritten = false;
        return;
    }
    for (const auto& [name, bytes] : _unwritten)
        Console::Error(name + " was damaged");
    for (const std::string& name : damaged) {
        Console::Error(name + " is damaged, and there is no good copy of it");
        Rename(PathOf(name), PathOf(name) + ".bad");
        _index.Files.erase(name);
        _index.IsIncomplete = true;
    }
}

// Without a good index or copy the files are taken as they are: somebody may have put them there.
void KeptFolder::TakeUnknownFiles() {
    for (const fs::path& file : FilesIn(_path)) {
        std::optional<std::string> bytes;
        if (file.extension() == ".json") bytes = ReadSurely(file.string());
        if (!bytes) continue;
        _index.Files[file.filename().string()] = Content::Of(*bytes);
        _uncopied.emplace(file.filename().string(), *std::move(bytes));
    }
}

// Cleans up after earlier saves. What fails is left to the next start.
void KeptFolder::TidyUp() const {
    for (const fs::path& file : FilesIn(_path)) {
        const std::string name = file.filename().string();
        const auto gone = NumberAfter(name, GivenUp), outdated = NumberAfter(name, Outdated);
        // A mark stays until the copy is a newer one: without it the old copy would count again.
        const bool isVoid =
            (gone && *gone < _index.Number && (_copy->Number() == 0 || *gone < _copy->Number())) ||
            (outdated && *outdated < _copy->Number());
        if (isVoid || name.ends_with(".new")) Remove(file.string());
        if (!file.stem().string().ends_with(".json")) continue;
        const auto known = _index.Files.find(file.stem().string());
        const auto checksum = NumberAfter(name, file.stem().string() + '.');
        if (!checksum) continue;
        if (known != _index.Files.end() && known->second.Checksum == *checksum) {
            Rename(file.string(), PathOf(known->first));
        } else {
            Remove(file.string());
        }
    }
}

void KeptFolder::Settle() {
    if (!std::exchange(_index.IsIncomplete, false)) return;
    _isWritten = false;
}

// --- reading and writing ---

std::optional<std::string> KeptFolder::Find(const std::string& name, const Content& content) const {
    for (const std::string& place : {PathOf(name), PlaceOfNew(name, content)}) {
        std::optional<std::string> bytes = ReadSurely(place);
        if (bytes && Content::Of(*bytes) == content) return bytes;
    }
    return std::nullopt;
}

std::optional<std::string> KeptFolder::Read(const std::string& name) {
    const auto known = _index.Files.find(name);
    if (known == _index.Files.end()) return std::nullopt;
    if (const auto found = _unwritten.find(name); found != _unwritten.end()) return found->second;
    if (std::optional<std::string> bytes = Find(name, known->second)) return bytes;
    // The file was damaged since the start, so the copy has to help.
    std::optional<KeptCopy::State> copy = KeptCopy(PathOf(CopyFile)).Read();
    if (!copy || !copy->Index.Has(name, known->second)) return std::nullopt;
    return copy->Files.at(name);
}

void KeptFolder::Write(Files files) {
    if (_isClosed) return;
    KeptIndex index = _index;
    Files changed = _unwritten;
    for (auto& [name, bytes] : files) {
        const Content content = Content::Of(bytes);
        if (index.Has(name, content)) continue;
        index.Files[name] = content;
        changed[name] = std::move(bytes);
    }
    if (changed.empty() && _isWritten) return;
    Commit(changed, std::move(index));
    for (auto& [name, bytes] : changed)
        _uncopied[name] = std::move(bytes);
}

void KeptFolder::Commit(const Files& files, KeptIndex index) {
    index.Number = ++_lastNumber;
    try {
        for (const auto& [name, bytes] : files)
            WriteFile(PlaceOfNew(name, index.Files.at(name)), bytes);
        WriteFile(PathOf(IndexFile), index.ToText());
    } catch (...) {
        for (const auto& [name, bytes] : files)
            if (!_index.Has(name, index.Files.at(name))) Remove(PlaceOfNew(name, index.Files.at(name)));
        throw;
    }
    for (const auto& [name, bytes] : files) {
        // Some file systems are slow to replace a file: they wait until the new one has reached the disk.
        Remove(PathOf(name));
        Rename(PlaceOfNew(name, index.Files.at(name)), PathOf(name));
        const auto old = _index.Files.find(name);
        if (old != _index.Files.end() && old->second != index.Files.at(name))
            Remove(PlaceOfNew(name, old->second));
    }
    _index = std::move(index);
    _isWritten = true;
    _unwritten.clear();
}

void KeptFolder::WriteAndCopy(const std::string& name, std::string bytes, Durable durable) {
    Write({{name, std::move(bytes)}});
    Copy(durable)();
}

void KeptFolder::SetAside(const std::string& name) {
    Rename(PathOf(name), PathOf(name) + ".bad");
    _index.Files.erase(name);
    _unwritten.erase(name);
    _index.IsIncomplete = true;
    _isWritten = false;
    guarded("saved files", [&] { Write({}); });
}

std::function<void()> KeptFolder::Copy(Durable durable) {
    if (_isClosed || IsCopied()) return [] {};
    if (_copying && !_copying->IsDone) _uncopied.merge(_copying->Files);
    if (_copy->WantsAll()) {
        for (const auto& [name, content] : _index.Files)
            if (!_uncopied.contains(name)) _uncopied.emplace(name, Read(name).value_or(""));
    }
    _copying = std::make_shared<Copying>(_index, std::exchange(_uncopied, {}));
    return [copying = _copying, copy = _copy, durable] {
        copy->Add(copying->Index, copying->Files, durable);
        copying->IsDone = true;
    };
}

// --- marks ---

void KeptFolder::Mark(const char* kind, uint64_t number) const {
    WriteFile(PathOf(kind) + std::to_string(number), "", Durable::Yes);
}

uint64_t KeptFolder::LastMark(const char* kind) const {
    uint64_t last = 0;
    for (const fs::path& file : FilesIn(_path))
        last = std::max(last, NumberAfter(file.filename().string(), kind).value_or(0));
    return last;
}

void KeptFolder::SayOutdated(uint64_t save) const {
    if (!_isClosed) Mark(Outdated, save);
}

// --- deleting ---

void KeptFolder::Delete(const std::string& name) {
    const auto known = _index.Files.find(name);
    if (known != _index.Files.end()) {
        const std::string place = PlaceOfNew(name, known->second);
        KeptIndex index = _index;
        index.Files.erase(name);
        Files unwritten = _unwritten;
        unwritten.erase(name);
        Commit(unwritten, std::move(index));
        Remove(place);
    }
    for (const char* extension : {"", ".bad"})
        Remove(PathOf(name) + extension);
}

void KeptFolder::GiveUp() {
    _isClosed = true;
    _index = {};
    _unwritten.clear();
    _lastNumber = std::max<uint64_t>(_lastNumber, 1);
    _givenUp = _lastNumber;
    if (!Exists(_path)) return;
    guarded("saved files", [&] {
        Mark(GivenUp, _lastNumber);
        _givenUp = 0;  // from now on the mark tells it
    });
}

std::vector<std::string> KeptFolder::DeleteAll() {
    if (!_isClosed) GiveUp();
    return DeleteFiles();
}

// The marks go last, and only when nothing is left that would come back without them.
std::vector<std::string> KeptFolder::DeleteFiles() const {
    std::vector<fs::path> files = FilesIn(_path);
    const auto marks = std::ranges::partition(
        files, [](const fs::path& file) { return !NumberAfter(file.filename().string(), GivenUp); });
    std::vector<std::string> failed;
    const auto removeAll = [&](auto begin, auto end) {
        for (; begin != end; ++begin) {
            std::error_code error;
            if (!fs::remove(*begin, error) && error)
                failed.push_back(begin->string() + ": " + error.message());
        }
    };
    removeAll(files.begin(), marks.begin());
    if (failed.empty()) removeAll(marks.begin(), marks.end());
    return failed;
}

}  // namespace engine
