#include "engine/base/KeptFolder.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <filesystem>
#include <sstream>
#include <utility>

#include "engine/base/Console.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr const char* IndexFile = "files.index";
constexpr const char* CopyFile = "files.copy";
constexpr const char* DeletingMark = "files.deleting";  // the index, under this name
constexpr const char* Next = ".next";                   // written, but not yet in the old file's place

bool rename(const std::string& from, const std::string& to) {
    std::error_code error;
    fs::rename(from, to, error);
    return !error;
}

void remove(const std::string& file) {
    std::error_code ignored;
    fs::remove(file, ignored);
}

}  // namespace

// Each step can be undone, so any single change gives another result.
KeptFolder::Content KeptFolder::Content::Of(std::string_view bytes) {
    uint64_t sum = bytes.size();
    const size_t size = bytes.size();
    for (; !bytes.empty(); bytes.remove_prefix(std::min<size_t>(8, bytes.size()))) {
        uint64_t word = 0;
        std::memcpy(&word, bytes.data(), std::min<size_t>(8, bytes.size()));
        sum = (std::rotl(sum, 29) ^ word) * 0x9e3779b97f4a7c15;
    }
    return {sum, size};
}

// --- the index: its own content, then a line for each file ---

std::string KeptFolder::Index::ToText() const {
    std::ostringstream lines;
    lines << (IsIncomplete ? "incomplete\n" : "complete\n");
    for (const auto& [name, content] : Files)
        lines << content.Checksum << ' ' << content.Size << ' ' << name << '\n';
    const std::string text = lines.str();
    const Content own = Content::Of(text);
    return std::to_string(own.Checksum) + ' ' + std::to_string(own.Size) + '\n' + text;
}

std::optional<KeptFolder::Index> KeptFolder::Index::Take(std::string_view& text) {
    const size_t begin = text.find('\n') + 1;  // 0 when there is none
    Content own;
    if (!(std::istringstream(std::string(text.substr(0, begin))) >> own.Checksum >> own.Size))
        return std::nullopt;
    const std::string_view body = text.substr(begin, own.Size);
    if (Content::Of(body) != own) return std::nullopt;
    text.remove_prefix(begin + own.Size);

    std::istringstream lines{std::string(body)};
    Index index;
    std::string line;
    std::getline(lines, line);
    index.IsIncomplete = line == "incomplete";
    for (Content content; lines >> content.Checksum >> content.Size;) {
        lines.get();
        std::getline(lines, line);
        index.Files.emplace(line, content);
    }
    return index;
}

std::optional<KeptFolder::Index> KeptFolder::ReadIndex() const {
    const std::optional<std::string> text = ReadFile(PathOf(IndexFile));
    std::string_view rest = text ? *text : std::string_view();
    return Index::Take(rest);
}

// Without an index (somebody has put the files there) they are taken as they are.
KeptFolder::Index KeptFolder::CurrentIndex() const {
    if (auto index = ReadIndex()) return *std::move(index);
    Index index;
    std::error_code error;
    for (fs::directory_iterator entry(_path, error), end; !error && entry != end; entry.increment(error)) {
        if (entry->path().extension() != ".json") continue;
        if (const auto bytes = ReadFile(entry->path().string()))
            index.Files[entry->path().filename().string()] = Content::Of(*bytes);
    }
    return index;
}

// --- reading and writing ---

std::optional<std::string> KeptFolder::Read(const std::string& name) const {
    std::optional<std::string> bytes = ReadFile(PathOf(name));
    if (!bytes) return std::nullopt;
    const std::optional<Index> index = ReadIndex();
    if (!index) return bytes;
    const auto known = index->Files.find(name);
    if (known != index->Files.end() && known->second != Content::Of(*bytes)) return std::nullopt;
    return bytes;
}

bool KeptFolder::Write(const std::map<std::string, std::string>& files) {
    Index index = CurrentIndex();
    const size_t known = index.Files.size();
    for (const auto& [name, bytes] : files)
        index.Files[name] = Content::Of(bytes);
    Commit(files, index);
    return index.Files.size() > known;
}

// The new files are laid beside the old ones. As soon as the index tells of them they count, also when they
// have yet to take their places.
void KeptFolder::Commit(const std::map<std::string, std::string>& files, const Index& index) {
    try {
        for (const auto& [name, bytes] : files)
            WriteFile(PathOf(name) + Next, bytes);
        WriteFile(PathOf(IndexFile), index.ToText());
    } catch (...) {
        for (const auto& [name, bytes] : files)
            remove(PathOf(name) + Next);
        throw;
    }
    for (const auto& [name, bytes] : files) {
        const std::string file = PathOf(name);
        if (rename(file + Next, file)) continue;
        // A folder may be in the way.
        rename(file, file + ".bad");
        if (!rename(file + Next, file)) Console::Error(name + " can't be replaced");
    }
}

void KeptFolder::WriteAndCopy(const std::string& name, std::string bytes, Durable durable) {
    Write({{name, std::move(bytes)}});
    Copy(durable)();
}

void KeptFolder::SetAside(const std::string& name) {
    rename(PathOf(name), PathOf(name) + ".bad");
    Index index = CurrentIndex();
    index.Files.erase(name);
    index.IsIncomplete = true;
    Commit({}, index);
}

// --- the copy: an index, then the files in its order ---

std::function<void()> KeptFolder::Copy(Durable durable) const {
    Generation now{CurrentIndex(), {}};
    for (const auto& [name, content] : now.Index.Files)
        now.Files[name] = ReadFile(PathOf(name)).value_or("");
    return [folder = *this, now = std::move(now), durable] {
        std::optional<Generation> last;
        std::string text = now.Index.ToText();
        for (const auto& [name, content] : now.Index.Files) {
            const std::string* bytes = &now.Files.at(name);
            if (Content::Of(*bytes) != content) {
                // It was damaged meanwhile. The last copy may have it.
                if (!last) last = folder.ReadCopy().value_or(Generation());
                bytes = &last->Files[name];
                if (Content::Of(*bytes) != content) throw std::runtime_error(name + " is damaged");
            }
            text += *bytes;
        }
        WriteFile(folder.PathOf(CopyFile), text, durable);
    };
}

bool KeptFolder::IsCopied() const {
    const std::string index = ReadFile(PathOf(IndexFile)).value_or("");
    return ReadFilePart(PathOf(CopyFile), 0, int64_t(index.size())).value_or("") == index;
}

std::optional<KeptFolder::Generation> KeptFolder::ReadCopy() const {
    const std::optional<std::string> text = ReadFile(PathOf(CopyFile));
    std::string_view rest = text ? *text : std::string_view();
    const std::optional<Index> index = Index::Take(rest);
    if (!index) return std::nullopt;
    Generation copy{*index, {}};
    for (const auto& [name, content] : index->Files) {
        const std::string_view bytes = rest.substr(0, content.Size);
        if (Content::Of(bytes) != content) return std::nullopt;
        copy.Files.emplace(name, bytes);
        rest.remove_prefix(bytes.size());
    }
    return copy;
}

// --- mending ---

void KeptFolder::Mend() {
    if (fs::exists(PathOf(DeletingMark))) DeleteAll();
    const std::optional<Index> index = ReadIndex();
    std::map<std::string, Content> damaged;
    if (index) {
        for (const auto& [name, content] : index->Files) {
            const std::string file = PathOf(name);
            const auto isGood = [&](const std::string& path) {
                const std::optional<std::string> bytes = ReadFile(path);
                return bytes && Content::Of(*bytes) == content;
            };
            if (!isGood(file) && !(isGood(file + Next) && rename(file + Next, file)))
                damaged.emplace(name, content);
        }
        if (damaged.empty()) {
            if (!ReadCopy()) remove(PathOf(CopyFile));  // a good one will be made
            return;
        }
    } else if (!fs::exists(PathOf(IndexFile)) && !fs::exists(PathOf(CopyFile))) {
        return;  // nothing was written here yet
    }

    for (const auto& [name, content] : damaged) {
        Console::Error(name + " is damaged");
        rename(PathOf(name), PathOf(name) + ".bad");
    }
    std::optional<Generation> copy = ReadCopy();
    if (!copy) {
        Console::Error("there is no good copy of the files in " + fs::path(_path).filename().string());
        Index rest = CurrentIndex();
        for (const auto& [name, content] : damaged)
            rest.Files.erase(name);
        rest.IsIncomplete = true;
        return Commit({}, rest);
    }
    const auto isCopied = [&](const auto& file) {
        const auto found = copy->Index.Files.find(file.first);
        return found != copy->Index.Files.end() && found->second == file.second;
    };
    if (index && std::ranges::all_of(damaged, isCopied)) {
        std::erase_if(copy->Files, [&](const auto& file) { return !damaged.contains(file.first); });
        return Commit(copy->Files, *index);
    }
    if (index) {
        // What is newer than the copy would tell of what has not happened.
        for (const auto& [name, content] : index->Files)
            if (!copy->Files.contains(name)) rename(PathOf(name), PathOf(name) + ".bad");
    }
    Console::Error("all files in " + fs::path(_path).filename().string() + " go back to their last copy");
    copy->Index.IsIncomplete = true;
    Commit(copy->Files, copy->Index);
}

// A file may be missing for which there was no room to say so.
bool KeptFolder::IsIncomplete() const {
    const std::optional<Index> index = ReadIndex();
    return index && (index->IsIncomplete || std::ranges::any_of(index->Files, [&](const auto& file) {
                         return !fs::exists(PathOf(file.first));
                     }));
}

void KeptFolder::Settle() {
    if (!IsIncomplete()) return;
    Index index = CurrentIndex();
    index.IsIncomplete = false;
    std::erase_if(index.Files, [&](const auto& file) { return !fs::exists(PathOf(file.first)); });
    Commit({}, index);
}

// --- deleting ---

void KeptFolder::Delete(const std::string& name) {
    Index index = CurrentIndex();
    if (index.Files.erase(name) > 0) Commit({}, index);
    for (const char* extension : {"", Next, ".bad"})
        remove(PathOf(name) + extension);
}

std::vector<std::string> KeptFolder::DeleteAll() {
    // This needs no room on the disk.
    rename(PathOf(IndexFile), PathOf(DeletingMark));
    std::vector<fs::path> files;
    std::error_code error;
    for (fs::directory_iterator entry(_path, error), end; !error && entry != end; entry.increment(error)) {
        if (!entry->is_directory(error) && entry->path().filename() != DeletingMark)
            files.push_back(entry->path());
    }
    files.push_back(PathOf(DeletingMark));
    std::vector<std::string> failed;
    for (const fs::path& file : files)
        if (!fs::remove(file, error) && error) failed.push_back(file.string() + ": " + error.message());
    return failed;
}

}  // namespace engine
