/*
 * Plays a film by the engine's clock: OnUpdate shows the newest picture that is due, while the
 * mixer pulls the sound through a Voice. Play only posts a request, and Open later builds Pictures
 * and FilmSound, each with a FilmTrack of its own. Stop ends a film in every case and also cancels
 * a request that is still waiting. _pictures and _voice are set together and dropped together, so
 * code that has found the one may use the other.
 */
#include "engine/video/VideoPlayer.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "engine/Engine.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/render/Pictured.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/FilmTrack.h"

namespace engine {
namespace {

// The film's sound in the form that the mixer takes.
class FilmSound : public AudioStream {
public:
    explicit FilmSound(const std::string& path) : _track(path, FilmTrack::Kind::Sound) {}
    ~FilmSound() override { swr_free(&_converter); }

    // Counts in frames of two floats, so a span of 1024 floats asks for 512. Fewer come back only
    // when the track is over or no converter could be made.
    size_t Read(std::span<float> frames) override {
        auto* target = reinterpret_cast<uint8_t*>(frames.data());
        const int wanted = int(frames.size() / 2);
        int done = 0;
        while (done < wanted) {
            uint8_t* place = target + size_t(done) * 2 * sizeof(float);
            // Without input the converter gives what it kept from earlier pieces. Of a piece with
            // 1024 samples at the same rate, a request for 512 leaves the rest for the next call.
            int count = _converter ? swr_convert(_converter, &place, wanted - done, nullptr, 0) : 0;
            if (count <= 0) {
                const AVFrame* piece = _track.Next();
                if (!piece) break;
                if (!_converter && !Start(*piece)) break;
                count = swr_convert(_converter, &place, wanted - done,
                                    const_cast<const uint8_t**>(piece->extended_data), piece->nb_samples);
            }
            // An error is negative and counts as nothing written, so the loop goes on with the
            // next piece.
            done += std::max(0, count);
        }
        return size_t(done);
    }
    void Rewind() override { _track.Rewind(); }

private:
    // Waits for the first piece, which tells the format, rate and channel count. The output is
    // interleaved, so Read can pass a single pointer.
    bool Start(const AVFrame& piece) {
        AVChannelLayout stereo, source;
        av_channel_layout_default(&stereo, 2);
        av_channel_layout_default(&source, piece.ch_layout.nb_channels);
        const int result = swr_alloc_set_opts2(&_converter, &stereo, AV_SAMPLE_FMT_FLT, Rate, &source,
                                               AVSampleFormat(piece.format), piece.sample_rate, 0, nullptr);
        return result == 0 && swr_init(_converter) == 0;
    }

    FilmTrack _track;
    SwrContext* _converter = nullptr;
};

}  // namespace

// Decodes one picture ahead, and converts those that are shown.
class VideoPlayer::Pictures {
public:
    explicit Pictures(const std::string& path) : _track(path, FilmTrack::Kind::Pictures) {
        _next = _track.Next();
        // The first picture is needed at once, as the texture takes its size.
        if (!_next) throw std::runtime_error("film " + path + " has no pictures");
        _texture = std::make_shared<Texture>(_next->width, _next->height);
    }
    ~Pictures() {
        av_frame_free(&_shown);
        sws_freeContext(_converter);
    }

    const std::shared_ptr<Texture>& Target() const { return _texture; }
    // The last picture stays up until the film's length has passed: one from 9.96 seconds in a
    // film of 10 is shown until 10.
    bool IsOver(double time) const { return !_next && time >= _track.Length(); }

    // Shows what is due. Pictures that came and went since the last time are left out.
    void Update(double time) {
        bool isNew = false;
        // With pictures at 0, 0.04, 0.08 and 0.12 and a time of 0.1, the first three are taken,
        // only the one at 0.08 is converted, and the last waits in _next.
        for (; _next && _track.Time() <= time; _next = _track.Next()) {
            // The next call of Next reuses the track's frame, so the picture is moved out before.
            // The target has to be empty for that, or its old buffers would leak.
            av_frame_unref(_shown);
            av_frame_move_ref(_shown, _next);
            isNew = true;
        }
        if (isNew) Convert();
    }

private:
    void Convert() {
        const int width = _texture->Width(), height = _texture->Height();
        // Makes a new converter only when the picture's size or format differs from the last. A
        // picture of another size is scaled to the texture.
        _converter =
            sws_getCachedContext(_converter, _shown->width, _shown->height, AVPixelFormat(_shown->format),
                                 width, height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
        if (!_converter) return;
        _pixels.resize(size_t(width) * size_t(height));
        uint8_t* const target[] = {reinterpret_cast<uint8_t*>(_pixels.data())};
        const int rowBytes[] = {width * 4};
        sws_scale(_converter, _shown->data, _shown->linesize, 0, _shown->height, target, rowBytes);
        _texture->SetPixels(0, 0, width, height, _pixels);
    }

    FilmTrack _track;
    AVFrame* _next = nullptr;  // the track's
    AVFrame* _shown = av_frame_alloc();
    SwsContext* _converter = nullptr;
    std::vector<uint32_t> _pixels;
    std::shared_ptr<Texture> _texture;
};

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() {
    Stop();
}

void VideoPlayer::Play(const std::string& path) {
    Stop();
    Show(std::make_shared<Texture>(1, 1));  // nothing; an image without a picture is white
    // Stop has just raised _request. If Play is called twice before the post runs, the first post
    // carries 1, finds 2 and does nothing.
    Engine::Frame().Post(whileAlive(this, [this, path, request = _request] {
        if (request == _request) Open(Engine::Settings().ResourcesFolder + "/" + path);
    }));
}

void VideoPlayer::Open(const std::string& path) {
    // Both tracks are needed: FilmSound throws for a film without sound, and Stop then drops the
    // pictures that were already open.
    try {
        _pictures = std::make_unique<Pictures>(path);
        _voice = std::make_shared<Voice>(std::make_unique<FilmSound>(path), _volume, false);
    } catch (const std::exception& error) {
        Console::Error(error.what());
        Stop();
        FAILED.Invoke();
        return;
    }
    // Taken after the files are open, so the time this took doesn't skip pictures.
    _start = Engine::Clock().Microseconds();
    _pictures->Update(0);
    Show(_pictures->Target());
    Engine::Sounds().Play(_voice);
    STARTED.Invoke();
}

void VideoPlayer::Show(const std::shared_ptr<Texture>& texture) {
    if (auto* image = Object().Get<Pictured>()) image->SetSprite(std::make_shared<Sprite>(texture));
}

void VideoPlayer::Stop() {
    ++_request;
    _pictures = nullptr;
    _paused = 0;
    // The mixer shares the voice, so letting go of it here would not silence it; the flag does.
    if (_voice) _voice->Stopped = true;
    _voice = nullptr;
}

void VideoPlayer::SetVolume(float volume) {
    _volume = volume;
    if (_voice) _voice->Volume = volume;
}

double VideoPlayer::Time() const {
    return double((_paused ? _paused : Engine::Clock().Microseconds()) - _start) / 1e6;
}

void VideoPlayer::OnUpdate() {
    if (!_pictures || _paused) return;
    const double time = Time();
    _pictures->Update(time);
    if (!_pictures->IsOver(time)) return;
    // Before the event, so that a listener can call Play without its new request being cancelled.
    Stop();
    FINISHED.Invoke();
}

void VideoPlayer::OnPause(bool pause) {
    if (!_pictures || pause == (_paused != 0)) return;
    const int64_t now = Engine::Clock().Microseconds();
    // Moves the start by the length of the pause. Started at 1 second, paused at 3.5 and resumed
    // at 10, it becomes 7.5, and the film is still at 2.5.
    if (!pause) _start += now - _paused;
    _paused = pause ? now : 0;
    _voice->Paused = pause;
}

}  // namespace engine
