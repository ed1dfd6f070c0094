/*
 * Turns Ogg Vorbis bytes into a clip and opens streams on it. Read opens a decoder to learn the
 * length and then picks one of two kinds: a short clip empties that same decoder into 16-bit
 * samples, a long one keeps the file's bytes. Open makes a stream with its own position over data
 * that is shared and never changed, so several players can use one clip, and a stream keeps the
 * data alive after its clip is gone.
 */
#include "engine/audio/AudioClip.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <iterator>
#include <stdexcept>
#include <vector>

namespace engine {

namespace {

constexpr double LongestDecoded = 10;  // seconds

using Bytes = std::shared_ptr<const std::string>;

// Decodes a Vorbis file that lies in memory.
class VorbisStream : public AudioStream {
public:
    // The decoder gets this object as its data source, so a stream must stay at the address where
    // it was made. There is no close callback, as the shared pointer owns the bytes.
    explicit VorbisStream(Bytes bytes) : _bytes(std::move(bytes)) {
        const ov_callbacks callbacks = {ReadBytes, SeekBytes, nullptr, TellBytes};
        if (ov_open_callbacks(this, &_file, nullptr, 0, callbacks) != 0) {
            throw std::runtime_error("no Ogg Vorbis file");
        }
        const vorbis_info* info = ov_info(&_file, -1);
        _channels = info->channels;
        if (info->rate != Rate || _channels > 2) {
            // The destructor doesn't run when the constructor throws, so the decoder's memory is
            // released here.
            ov_clear(&_file);
            throw std::runtime_error("sound must be mono or stereo with 48000 Hz");
        }
    }
    ~VorbisStream() override { ov_clear(&_file); }

    size_t FrameCount() { return size_t(std::max<ogg_int64_t>(0, ov_pcm_total(&_file, -1))); }

    size_t Read(std::span<float> frames) override {
        const size_t wanted = frames.size() / 2;
        size_t done = 0;
        while (done < wanted) {
            float** channels = nullptr;
            int section = 0;
            const long count = ov_read_float(&_file, &channels, int(wanted - done), &section);
            // A hole is a gap in the data, and decoding goes on behind it. Zero is the end; any
            // other error ends the sound as well.
            if (count == OV_HOLE) continue;
            if (count <= 0) break;
            for (long i = 0; i < count; ++i, ++done) {
                frames[2 * done] = channels[0][i];
                // A mono file has its one channel, index 0, on both sides; a stereo file has index
                // 1 on the right.
                frames[2 * done + 1] = channels[_channels - 1][i];
            }
        }
        return done;
    }

    void Rewind() override { ov_pcm_seek(&_file, 0); }

private:
    static size_t ReadBytes(void* target, size_t size, size_t count, void* self) {
        auto& stream = *static_cast<VorbisStream*>(self);
        // The position never passes the end, since SeekBytes refuses such a target, so the
        // subtraction can't wrap.
        const size_t length = std::min(size * count, stream._bytes->size() - stream._position);
        std::memcpy(target, stream._bytes->data() + stream._position, length);
        stream._position += length;
        return length / size;
    }
    static int SeekBytes(void* self, ogg_int64_t offset, int whence) {
        auto& stream = *static_cast<VorbisStream*>(self);
        const auto size = ogg_int64_t(stream._bytes->size());
        const auto base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? ogg_int64_t(stream._position) : size;
        // The very end is a valid target: vorbisfile seeks there to find out how long the file is.
        if (base + offset < 0 || base + offset > size) return -1;
        stream._position = size_t(base + offset);
        return 0;
    }
    static long TellBytes(void* self) { return long(static_cast<VorbisStream*>(self)->_position); }

    Bytes _bytes;
    size_t _position = 0;
    OggVorbis_File _file;
    int _channels;
};

class LongClip : public AudioClip {
public:
    LongClip(std::string name, double length, Bytes bytes)
        : AudioClip(std::move(name), length), _bytes(std::move(bytes)) {}

    std::unique_ptr<AudioStream> Open() const override { return std::make_unique<VorbisStream>(_bytes); }

private:
    Bytes _bytes;
};

using Samples = std::shared_ptr<const std::vector<int16_t>>;

class SampleStream : public AudioStream {
public:
    explicit SampleStream(Samples samples) : _samples(std::move(samples)) {}

    size_t Read(std::span<float> frames) override {
        const size_t count = std::min(frames.size(), _samples->size() - _position);
        for (size_t i = 0; i < count; ++i) {
            frames[i] = float((*_samples)[_position + i]) / INT16_MAX;
        }
        _position += count;
        return count / 2;
    }
    void Rewind() override { _position = 0; }

private:
    Samples _samples;
    size_t _position = 0;
};

class ShortClip : public AudioClip {
public:
    // Reads the source to its end, up to 2048 frames at a time. Mono sound is stored as two equal
    // values too, so ten seconds take 960000 samples, or 1.92 MB.
    ShortClip(std::string name, double length, VorbisStream& source) : AudioClip(std::move(name), length) {
        auto samples = std::make_shared<std::vector<int16_t>>();
        samples->reserve(2 * source.FrameCount());
        std::array<float, 4096> frames;
        while (const size_t count = source.Read(frames)) {
            // Decoded peaks can lie beyond 1 and would not fit in 16 bits: 1.2 is clamped to 1 and
            // stored as 32767.
            std::transform(frames.begin(), frames.begin() + ptrdiff_t(2 * count),
                           std::back_inserter(*samples),
                           [](float value) { return int16_t(std::clamp(value, -1.f, 1.f) * INT16_MAX); });
        }
        _samples = std::move(samples);
    }

    std::unique_ptr<AudioStream> Open() const override { return std::make_unique<SampleStream>(_samples); }

private:
    Samples _samples;
};

}  // namespace

std::shared_ptr<const AudioClip> AudioClip::Read(std::string_view bytes, const std::string& key) {
    // Without a slash rfind gives npos, and npos + 1 is 0, so "ui/click.ogg" and "click.ogg" both
    // become "click".
    std::string name = key.substr(key.rfind('/') + 1);
    if (name.ends_with(Extension)) name.resize(name.size() - Extension.size());

    auto file = std::make_shared<const std::string>(bytes);
    VorbisStream stream(file);
    const double length = double(stream.FrameCount()) / AudioStream::Rate;
    if (length <= LongestDecoded) return std::make_shared<ShortClip>(std::move(name), length, stream);
    return std::make_shared<LongClip>(std::move(name), length, std::move(file));
}

}  // namespace engine
