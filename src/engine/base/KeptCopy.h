#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Files.h"

namespace engine {

// What the files of a KeptFolder contain after one of its saves.
struct KeptIndex {
    struct Content {
        uint64_t Checksum = 0;
        size_t Size = 0;

        static Content Of(std::string_view bytes);
        bool operator==(const Content&) const = default;
    };

    std::map<std::string, Content> Files;
    uint64_t Number = 0;        // of the save: a later one has a higher number
    bool IsIncomplete = false;  // see KeptFolder

    bool Has(const std::string& name, const Content& content) const;
    std::string ToText() const;
    // Nothing when the text does not begin with a good one. What follows it is left in the text.
    static std::optional<KeptIndex> Take(std::string_view& text);
};

// The copy of a KeptFolder: one file to which each state of the folder is added as its index and the files
// that have changed. So the next state costs little, and when one has not been written to its end, the one
// before it counts.
class KeptCopy {
public:
    using Files = std::map<std::string, std::string>;  // contents by name
    struct State {
        KeptIndex Index;
        KeptCopy::Files Files;
    };

    explicit KeptCopy(std::string path) : _path(std::move(path)) {}

    // The last state that is whole.
    std::optional<State> Read();
    // Adds a state: its index, and the files that have changed since the last one. Throws when it fails.
    void Add(const KeptIndex& index, const Files& changed, Durable durable);

    // These two may be asked while another thread is adding.
    uint64_t Number() const { return _number; }
    // Whether the file has been damaged meanwhile: the next state must come with all files.
    bool WantsAll() const { return _wantsAll; }

private:
    std::string _path;
    KeptIndex _last;
    size_t _end = 0;       // of the last state in the file; 0 when the file must be written anew
    size_t _onceFull = 0;  // what the file's first state took
    std::atomic<uint64_t> _number = 0;
    std::atomic<bool> _wantsAll = false;
};

}  // namespace engine
