#include "engine/base/KeptCopy.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <filesystem>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace engine {

// --- the index: its own content, then a line for each file ---

// Each step can be undone, so a single changed byte always gives another checksum.
KeptIndex::Content KeptIndex::Content::Of(std::string_view bytes) {
    uint64_t sum = bytes.size();
    const size_t size = bytes.size();
    for (; !bytes.empty(); bytes.remove_prefix(std::min<size_t>(8, bytes.size()))) {
        uint64_t word = 0;
        std::memcpy(&word, bytes.data(), std::min<size_t>(8, bytes.size()));
        sum = (std::rotl(sum, 29) ^ word) * 0x9e3779b97f4a7c15;
    }
    return {sum, size};
}

bool KeptIndex::Has(const std::string& name, const Content& content) const {
    const auto found = Files.find(name);
    return found != Files.end() && found->second == content;
}

std::string KeptIndex::ToText() const {
    std::ostringstream lines;
    lines << (IsIncomplete ? "incomplete " : "complete ") << Number << '\n';
    for (const auto& [name, content] : Files)
        lines << content.Checksum << ' ' << content.Size << ' ' << name << '\n';
    const std::string text = lines.str();
    const Content own = Content::Of(text);
    return std::to_string(own.Checksum) + ' ' + std::to_string(own.Size) + '\n' + text;
}

std::optional<KeptIndex> KeptIndex::Take(std::string_view& text) {
    const size_t begin = text.find('\n') + 1;  // 0 when there is none
    Content own;
    if (!(std::istringstream(std::string(text.substr(0, begin))) >> own.Checksum >> own.Size))
        return std::nullopt;
    const std::string_view body = text.substr(begin, own.Size);
    if (Content::Of(body) != own) return std::nullopt;
    text.remove_prefix(begin + own.Size);

    std::istringstream lines{std::string(body)};
    KeptIndex index;
    std::string line;
    std::getline(lines, line);
    std::istringstream head(line);
    head >> line >> index.Number;
    index.IsIncomplete = line == "incomplete";
    for (Content content; lines >> content.Checksum >> content.Size;) {
        lines.get();
        std::getline(lines, line);
        index.Files.emplace(line, content);
    }
    return index;
}

// --- the copy ---

std::optional<KeptCopy::State> KeptCopy::Read() {
    const std::optional<std::string> text = ReadFile(_path);
    std::string_view rest = text ? *text : std::string_view();
    std::optional<State> last;
    _end = _onceFull = 0;
    while (auto index = KeptIndex::Take(rest)) {
        State state{*std::move(index), {}};
        bool isWhole = true;
        for (const auto& [name, content] : state.Index.Files) {
            if (last && last->Index.Has(name, content)) continue;
            const std::string_view bytes = rest.substr(0, content.Size);
            isWhole = isWhole && KeptIndex::Content::Of(bytes) == content;
            rest.remove_prefix(bytes.size());
            state.Files.emplace(name, bytes);
        }
        if (!isWhole) break;
        if (last) {
            for (const auto& [name, content] : state.Index.Files)
                if (!state.Files.contains(name)) state.Files.emplace(name, std::move(last->Files[name]));
        }
        last = std::move(state);
        _end = text->size() - rest.size();
        if (_onceFull == 0) _onceFull = _end;
    }
    _last = last ? last->Index : KeptIndex();
    _number = _last.Number;
    // After an unfinished or damaged state nothing can be added: the file is written anew.
    if (text && _end != text->size()) _end = 0;
    return last;
}

void KeptCopy::Add(const KeptIndex& index, const Files& changed, Durable durable) {
    constexpr size_t Spare = 1 << 20;
    std::error_code error;
    const bool isNew = _end == 0 || _end > 2 * _onceFull + Spare ||
                       std::filesystem::file_size(_path, error) != _end || error;
    const std::optional<State> before = isNew ? Read() : std::nullopt;
    std::string text = index.ToText();
    for (const auto& [name, content] : index.Files) {
        if (!isNew && _last.Has(name, content)) continue;
        auto found = changed.find(name);
        if (found == changed.end() || KeptIndex::Content::Of(found->second) != content) {
            if (!before || !before->Index.Has(name, content)) {
                _wantsAll = true;
                throw std::runtime_error(name + " is missing in the copy");
            }
            found = before->Files.find(name);
        }
        text += found->second;
    }
    const size_t end = std::exchange(_end, 0);  // the file is written anew next time, unless this succeeds
    if (isNew) {
        WriteFile(_path, text, durable);
        _onceFull = text.size();
    } else {
        ExtendFile(_path, text, durable);
    }
    _end = isNew ? text.size() : end + text.size();
    _last = index;
    _number = index.Number;
    _wantsAll = false;
}

}  // namespace engine
