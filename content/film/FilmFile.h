#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

namespace film {

// Writes a film as an MP4 file. Throws std::runtime_error when something can't be written.
class FilmFile {
public:
    FilmFile(const std::string& path, int width, int height, int picturesPerSecond);
    ~FilmFile();

    // Rows of RGBA pixels, the top row first.
    void AddPicture(std::span<const uint32_t> pixels);
    // A left and a right value for each frame of the engine's rate. Best added along with the pictures.
    void AddSound(std::span<const float> frames);
    void Finish();

private:
    struct Track;
    struct File;
    std::unique_ptr<File> _file;
};

}  // namespace film
