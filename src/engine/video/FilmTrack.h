#pragma once

#include <memory>
#include <string>

struct AVFrame;

namespace engine {

// The pictures or the sound of a film file, decoded piece by piece. A film that is shown has one reader for
// each, since the sound is read on the sound device's thread.
class FilmTrack {
public:
    enum class Kind { Pictures, Sound };

    // Throws std::runtime_error when the file can't be read or has no such track.
    FilmTrack(const std::string& path, Kind kind);
    ~FilmTrack();

    // The next piece, valid until the next call; null at the end.
    AVFrame* Next();
    void Rewind();

    double Time() const;    // of the piece that Next gave, in seconds
    double Length() const;  // of the whole film, in seconds

private:
    struct Decoder;
    std::unique_ptr<Decoder> _decoder;
};

}  // namespace engine
