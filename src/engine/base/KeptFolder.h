#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/KeptCopy.h"

namespace engine {

// A folder whose files must not be lost: the player's progress, preferences. It has no part in the folders
// below it. Files that are written together are there together or not at all, and a changed byte is noticed.
//
// A save has one moment at which it counts. Until then it touches nothing that an earlier save has written,
// and all that comes after it may fail:
//
//     a save                               when it fails or is killed there, the next start reads
//     1 a.json.<checksum>, for each file   the save before: nobody knows of these files
//     2 files.index is replaced            the save before, or from here on this one,
//                                          out of a.json.<checksum>
//     3 a.json.<checksum> -> a.json        this one: each file from where its content lies
//     4 files.copy, some seconds later     this one; after a power cut this one or the one before
//
//     the start after it                   when that fails, or is killed there
//     1 reads the index and all files      what is damaged comes from the copy, and stays in memory
//                                          until the next save has written it
//     2 writes what was mended             it is mended again at each start, and written with each save
//     3 puts files into their places       they are read where they lie, and left there
//     4 removes what no save counts on     it is in nobody's way
//
// When a file is not in the copy as the index wants it, the folder goes back to the copy as a whole: files of
// different times don't fit together. Without a copy the file is missing, and the folder incomplete.
class KeptFolder {
public:
    // There is one object for each folder: two would undo each other's saves.
    static KeptFolder& At(const std::string& path);
    // Reads it anew, as each start does, and mends it. What fails there is made up for later.
    static KeptFolder& Load(const std::string& path);

    // Whether a server may have files that were lost here, or newer ones.
    bool IsIncomplete() const { return _index.IsIncomplete; }
    // To be called when the lost files were replaced, or no server has them. The next save writes down
    // that the folder is complete again.
    void Settle();
    // The number of the last save, also when that has failed.
    uint64_t LastSave() const { return _lastNumber; }
    // A server has more than the saves up to this one. Unless the next start finds a later save, the folder
    // is then incomplete. Throws when not even that can be written down.
    void SayOutdated(uint64_t save) const;

    bool Has(const std::string& name) const { return _index.Files.contains(name); }
    // Nothing when there is no such file, or not the one that was written.
    std::optional<std::string> Read(const std::string& name);
    // The files' contents by their names. Throws std::system_error, and changes nothing, when they can't be
    // written.
    void Write(std::map<std::string, std::string> files);
    // Writes a single file, and the copy at once.
    void WriteAndCopy(const std::string& name, std::string bytes, Durable durable = Durable::Yes);
    // For a file that nobody can use: it gets the extension ".bad", and the folder is incomplete.
    void SetAside(const std::string& name);

    // Gives the work of adding what has changed to the copy. It may be done on another thread, one at a time,
    // and throws when it fails.
    std::function<void()> Copy(Durable durable = Durable::Yes);
    bool IsCopied() const { return _copy->Number() == _index.Number; }

    void Delete(const std::string& name);
    // Gives up all that is there: it doesn't count any more, not at a later start either, and nothing is
    // written until the folder is loaded again.
    void GiveUp();
    // The same, and deletes the files. Returns what could not be deleted, and why.
    std::vector<std::string> DeleteAll();

private:
    using Files = KeptCopy::Files;
    using Content = KeptIndex::Content;

    // What is on its way into the copy.
    struct Copying {
        KeptIndex Index;
        KeptFolder::Files Files;
        bool IsDone = false;
    };

    explicit KeptFolder(std::string path) : _path(std::move(path)) {}

    std::string PathOf(const std::string& name) const { return _path + "/" + name; }
    std::string PlaceOfNew(const std::string& name, const Content& content) const;
    std::optional<std::string> Find(const std::string& name, const Content& content) const;
    void Load();
    void Choose(std::optional<KeptIndex> index, std::optional<KeptCopy::State> copy);
    void TakeUnknownFiles();
    void Commit(const Files& files, KeptIndex index);
    void TidyUp() const;
    std::vector<std::string> DeleteFiles() const;
    void Mark(const char* kind, uint64_t number) const;
    uint64_t LastMark(const char* kind) const;

    std::string _path;
    KeptIndex _index;          // what counts, also when the disk does not know it yet
    Files _unwritten;          // what counts and is not on the disk
    bool _isWritten = true;    // the index
    uint64_t _lastNumber = 0;  // also of saves that have failed
    uint64_t _givenUp = 0;     // no save up to this number counts
    bool _isClosed = false;

    std::shared_ptr<KeptCopy> _copy;
    Files _uncopied;  // what has changed since the last copy
    std::shared_ptr<Copying> _copying;
};

}  // namespace engine
