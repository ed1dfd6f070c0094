#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Files.h"

namespace engine {

// A folder whose files must not be lost: the player's progress, preferences. It has no part in the folders
// below it.
//
// An index tells what each file contains, so that a changed byte is noticed, and files that are written
// together are there together or not at all. Beside them lies a copy of all of them that has reached the
// disk. When a file is damaged, they all go back to that copy: files of different times don't fit together.
class KeptFolder {
public:
    explicit KeptFolder(std::string path) : _path(std::move(path)) {}

    // Comes first. Finishes what the folder was going through when the program was killed, and mends what is
    // damaged. Throws std::system_error when there is no room for that.
    void Mend();
    // Whether files are missing, or older than they were, since that was last settled.
    bool IsIncomplete() const;
    void Settle();

    // Nothing when there is no such file, or not the one that was written.
    std::optional<std::string> Read(const std::string& name) const;
    // The files' contents by their names. Throws std::system_error, and changes nothing, when they can't be
    // written. True when one of them is new.
    bool Write(const std::map<std::string, std::string>& files);
    // One file that stands alone, and the copy with it.
    void WriteAndCopy(const std::string& name, std::string bytes, Durable durable = Durable::Yes);
    // For a file that nobody can use: it gets the extension ".bad", and the folder is incomplete.
    void SetAside(const std::string& name);

    // Gives the work of copying the files as they are now. It may be done on another thread, and throws when
    // it fails; the last copy is there until it has succeeded.
    std::function<void()> Copy(Durable durable = Durable::Yes) const;
    bool IsCopied() const;

    void Delete(const std::string& name);
    // Once this has begun no file comes back, whatever happens. Returns what could not be deleted, and why.
    std::vector<std::string> DeleteAll();

private:
    struct Content {
        uint64_t Checksum = 0;
        size_t Size = 0;

        static Content Of(std::string_view bytes);
        bool operator==(const Content&) const = default;
    };
    struct Index {
        std::map<std::string, Content> Files;
        bool IsIncomplete = false;

        std::string ToText() const;
        // Nothing when the text does not begin with a good one. What follows it is left in the text.
        static std::optional<Index> Take(std::string_view& text);
    };
    struct Generation {
        KeptFolder::Index Index;
        std::map<std::string, std::string> Files;
    };

    std::string PathOf(const std::string& name) const { return _path + "/" + name; }
    std::optional<Index> ReadIndex() const;
    Index CurrentIndex() const;
    std::optional<Generation> ReadCopy() const;
    void Commit(const std::map<std::string, std::string>& files, const Index& index);

    std::string _path;
};

}  // namespace engine
