#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// A download on its way into a file: collects the bytes beside the file and puts them in its place when
// they are complete and right. What a broken download leaves is there for the next try.
class PartFile {
public:
    // Size -1 and an empty hash are not checked. Only with both can the next try go on from here: the
    // parts of two versions would not be told apart otherwise.
    PartFile(std::string path, int64_t size, std::string sha256);
    ~PartFile();
    PartFile(const PartFile&) = delete;
    PartFile& operator=(const PartFile&) = delete;

    // Where the bytes of a download to this path are collected, and how many there are.
    static std::string PartPath(const std::string& path) { return path + ".part"; }
    static int64_t PresentBytes(const std::string& path);

    // False when the file can't be written, or another download is writing it.
    bool IsOpen() const { return _file >= 0; }
    int64_t Size() const { return _written; }

    void Restart();
    bool Append(std::string_view bytes);
    // Puts the file in its place. Gives the reason when that fails; what was downloaded is then deleted.
    std::string Finish();

private:
    bool IsResumable() const { return _size > 0 && !_sha256.empty(); }
    std::string Check() const;

    std::string _path;
    std::string _partPath;
    int64_t _size;
    std::string _sha256;
    int _file;
    int64_t _written = 0;
    bool _keep;
};

}  // namespace engine
