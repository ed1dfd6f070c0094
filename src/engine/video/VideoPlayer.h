#pragma once

#include <memory>
#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace engine {

class Texture;
class Voice;

// Shows a film in the image that is on the same object, with its sound. It follows the engine's clock, so it
// runs the same without a window; while the application is paused, it waits.
class VideoPlayer : public Component {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    Event<> STARTED;
    Event<> FINISHED;
    Event<> FAILED;  // there is no such film, or it can't be read

    // Starts in a later frame. The path leads on from the resources' folder.
    void Play(const std::string& path);
    void Stop();
    bool IsPlaying() const { return _pictures != nullptr; }
    // How far the film is, in seconds.
    double Time() const;

    void SetVolume(float volume);

    void OnUpdate() override;
    void OnPause(bool pause) override;
    void OnDisable() override { Stop(); }

private:
    class Pictures;

    void Open(const std::string& path);
    void Show(const std::shared_ptr<Texture>& texture);

    std::unique_ptr<Pictures> _pictures;
    std::shared_ptr<Voice> _voice;
    float _volume = 1;
    int _request = 0;     // counts the films that were asked for
    int64_t _start = 0;   // in the clock's microseconds
    int64_t _paused = 0;  // since when; 0 while it runs
};

}  // namespace engine
