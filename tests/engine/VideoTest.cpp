/*
 * Plays films in an engine without a window and checks what the player tells and shows. The
 * fixture's listeners write each event as a word into one string, so a single comparison checks
 * which events came, how often and in what order. Nothing moves until Step advances the clock and
 * runs one frame.
 */
#include "engine/video/VideoPlayer.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"

namespace engine {
namespace {

constexpr const char* Film = "Video/QV_VideoClip_Intro.mp4";

class VideoTest : public testing::Test, public Tracked {
protected:
    VideoTest() {
        SceneObject& object = Engine::Scenes().AddObject("film");
        image = &object.Add<Image>();
        player = &object.Add<VideoPlayer>();
        player->STARTED.Add(on<&VideoTest::OnStarted>(this));
        player->FINISHED.Add(on<&VideoTest::OnFinished>(this));
        player->FAILED.Add(on<&VideoTest::OnFailed>(this));
    }
    void OnStarted() { told += "started "; }
    void OnFinished() { told += "finished "; }
    void OnFailed() { told += "failed "; }

    void Step(double seconds) {
        clock->Advance(Duration::Seconds(seconds));
        engine.Step();
    }
    std::vector<uint32_t> Pixels() { return image->GetSprite()->Picture->Pixels(); }

    SteppedClock* clock = new SteppedClock;
    // Members are built before the constructor's body runs, so the engine is already there when
    // the body asks it for a scene object.
    Engine engine{{.ResourcesFolder = BUILD_FOLDER "/assets", .Window = false},
                  std::unique_ptr<Clock>(clock)};
    Image* image;
    VideoPlayer* player;
    std::string told;
};

TEST_F(VideoTest, AFilmFollowsTheClockAndWaitsWhileTheGameIsPaused) {
    player->Play(Film);
    EXPECT_EQ(told, "");
    EXPECT_EQ(Pixels(), std::vector<uint32_t>{0}) << "not white";
    Step(0.1);
    EXPECT_EQ(told, "started ");

    Step(8);
    const auto early = Pixels();
    Engine::Frame().NotifyPause(true);
    Step(100);
    EXPECT_EQ(Pixels(), early);
    Engine::Frame().NotifyPause(false);
    // If the 100 paused seconds were caught up afterwards, this short step would already change
    // the picture.
    Step(0.01);
    EXPECT_EQ(Pixels(), early);
    Step(8);
    EXPECT_NE(Pixels(), early);

    // Without the pause, 8 + 0.01 + 8 + 9.9 = 25.91 seconds have passed since the step that
    // started the film, just short of its end; the next 0.1 goes past it.
    Step(9.9);
    EXPECT_EQ(told, "started ");
    Step(0.1);
    EXPECT_EQ(told, "started finished ");
    EXPECT_FALSE(player->IsPlaying());
}

TEST_F(VideoTest, AFilmThatCantBeReadFailsAndAStoppedOneIsSilent) {
    Console::SetPrinting(false);
    for (const char* path :
         {"Video/missing.mp4", "Localizations/Lingofile_en.json", "Sound/QV_Sound_UI_Click_1.ogg"}) {
        told.clear();
        player->Play(path);
        Step(0.1);
        EXPECT_EQ(told, "failed ") << path;
    }
    Console::SetPrinting(true);

    told.clear();
    // Stopped before any frame, this first film tells nothing, so the one "started" comes from the
    // second.
    player->Play(Film);
    player->Stop();
    Step(0.1);
    player->Play(Film);
    Step(0.1);
    player->Stop();
    Step(100);
    EXPECT_EQ(told, "started ");
}

}  // namespace
}  // namespace engine
