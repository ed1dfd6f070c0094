/*
 * Plays sounds and music through the static SoundController in a booted game and checks what can
 * be heard. Requests take effect over the following steps, so tests ask, step the game by some
 * time, and then read the names of the clips that play unmuted from the audio sources in the
 * scene. The lengths of the steps matter, since music fades and sounds end with game time. The
 * fixture loads the content before each test, except in a subclass that leaves this out.
 */
#include "content/audio/SoundManager.h"

#include <algorithm>
#include <set>

#include "BootedGame.h"
#include "content/AddressablesManager.h"
#include "content/audio/SoundController.h"
#include "engine/audio/AudioSource.h"

namespace game {
namespace {

class SoundManagerTest : public testing::Test {
protected:
    void SetUp() override {
        _managers = &_game.Boot();
        LoadContent();
    }
    // Called from SetUp and not from a constructor, so that the override in the subclass further
    // down takes effect.
    virtual void LoadContent() {
        _managers->AddressablesManager->OnAddressablesLoaded();
        Step();
    }
    // The default is about one frame at 60 frames a second.
    void Step(double seconds = 0.016) { _game.Step(Duration::Seconds(seconds)); }

    // What is heard, in the order of the sources.
    std::vector<std::string> Heard() {
        std::vector<std::string> names;
        // A muted source counts as silent even while it plays on, and a source that has ended
        // isn't listed.
        for (AudioSource* source : Sources())
            if (source->IsPlaying() && !source->IsMuted()) names.push_back(source->Clip()->Name());
        return names;
    }
    // Looks up the sources anew at each call, and gives an empty list if the scene has no such
    // object yet.
    std::vector<AudioSource*> Sources() {
        for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects())
            if (object->Name() == "AudioSource") return object->GetAllInChildren<AudioSource>();
        return {};
    }
    // Gives the first source that plays, muted or not. Something must be playing, as the result of
    // the search is used unchecked, and with sounds playing too it may not be the music.
    AudioSource& Music() {
        const auto sources = Sources();
        return **std::ranges::find_if(sources, &AudioSource::IsPlaying);
    }

    using Names = std::vector<std::string>;
    BootedGame _game;
    ManagersContexts* _managers = nullptr;
};

TEST_F(SoundManagerTest, AFourthSoundCutsOffTheFirst) {
    using enum SoundsUIName;
    for (const auto name : {QV_Sound_UI_Bank_Open, QV_Sound_UI_Market_Open, QV_Sound_UI_Map_Open})
        SoundController::PlaySound(name);
    Step();
    EXPECT_EQ(Heard(), (Names{"QV_Sound_UI_Bank_Open", "QV_Sound_UI_Market_Open", "QV_Sound_UI_Map_Open"}));
    // The new sound takes over the source of the oldest one, so its name stands first in the list
    // and not last.
    SoundController::PlaySound(QV_Sound_UI_Storage_Open);
    Step();
    EXPECT_EQ(Heard(), (Names{"QV_Sound_UI_Storage_Open", "QV_Sound_UI_Market_Open", "QV_Sound_UI_Map_Open"}))
        << "a fourth one cuts the first";
    // Long enough for the three sounds to run out. Resuming must not start them again.
    Step(30);
    SoundController::PauseAll();
    SoundController::ResumeAll();
    EXPECT_EQ(Heard(), Names()) << "they have ended";

    // A second ambient sound replaces the first instead of joining it, and it's still heard after
    // 100 seconds, unlike the sounds above.
    SoundController::PlaySound(SoundsAmbientName::QV_Sound_Ambient_Map, true);
    SoundController::PlaySound(SoundsAmbientName::QV_Sound_Ambient_Location_02, true);
    Step(100);
    EXPECT_EQ(Heard(), Names{"QV_Sound_Ambient_Location_02"});
}

TEST_F(SoundManagerTest, ASoundCanBeStoppedAsSoonAsItStarts) {
    // Both calls come before any step, so the splash is over before its sounds could start.
    // Anything else it left playing would show up in the list.
    SoundController::OnSplashShow();
    SoundController::OnSplashHide();
    Step();
    EXPECT_EQ(Heard(), (Names{"QV_Sound_UI_Map_Start_Travell", "QV_Sound_UI_Map_End_Travell"}));
}

TEST_F(SoundManagerTest, PlayAllVariantsOfASound) {
    std::set<std::string> heard;
    // The variant changes from play to play. If the four were equally likely, the chance to miss a
    // given one in 100 plays would be 0.75 to the power of 100, far below one in a billion.
    for (int i = 0; i < 100; ++i) {
        SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Planting);
        Step();
        heard.insert(Heard().at(0));
        // Lets the sound end, so that the first name in the next round is that of the new one.
        Step(5);
    }
    EXPECT_EQ(heard, (std::set<std::string>{"QV_Sound_UI_Sfx_Planting_1", "QV_Sound_UI_Sfx_Planting_2",
                                            "QV_Sound_UI_Sfx_Planting_3", "QV_Sound_UI_Sfx_Planting_4"}));
}

TEST_F(SoundManagerTest, FadeFromOneMusicToTheNext) {
    SoundController::PlayMusic(MusicName::QV_Music_Location_02);
    Step();
    EXPECT_EQ(Heard(), Names{"QV_Music_Location_02"});
    // The music starts quietly and reaches its full volume within the next 0.3 seconds.
    EXPECT_LT(Music().Volume(), 0.2f);
    Step(0.3);
    EXPECT_EQ(Music().Volume(), 1);

    SoundController::PlayMusic(MusicName::QV_Music_Location_03);
    Step();
    // The old music fades out before the new one comes in: after about 0.12 seconds the old one is
    // still heard alone, after about 0.32 the new one alone, and 0.3 seconds later that one is at
    // full volume.
    Step(0.1);
    EXPECT_EQ(Heard(), Names{"QV_Music_Location_02"});
    Step(0.2);
    EXPECT_EQ(Heard(), Names{"QV_Music_Location_03"});
    Step(0.3);
    EXPECT_EQ(Music().Volume(), 1);

    // No such clip: some music of the first location.
    _managers->SoundManager->PlayMusicLocation("QV_Music_Location_05");
    Step();
    Step(0.3);
    EXPECT_TRUE(Heard().at(0).starts_with("QV_Music_Location_01_"));
}

TEST_F(SoundManagerTest, FollowThePlayersSwitches) {
    // Music asked for while it's switched off stays silent but isn't forgotten: switching it on
    // below brings it in beside the looping sound.
    SoundController::SwitchMusic(false);
    SoundController::PlayMusic(MusicName::QV_Music_Location_02);
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Map_Travell_Loop, true);
    Step();
    EXPECT_EQ(Heard(), Names{"QV_Sound_UI_Map_Travell_Loop"});

    SoundController::SwitchMusic(true);
    Step();
    EXPECT_EQ(Heard().size(), 2);
    // StopAll ends the sounds and leaves the music, while PauseAll below silences both.
    SoundController::StopAll();
    EXPECT_EQ(Heard(), Names{"QV_Music_Location_02"});

    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Map_Travell_Loop, true);
    Step();
    SoundController::PauseAll();
    EXPECT_EQ(Heard(), Names());
    SoundController::ResumeAll();
    EXPECT_EQ(Heard().size(), 2);
    // Neither resuming after a pause nor a new request may get round the switch, so the loop and
    // the button both stay silent.
    SoundController::SwitchSound(false);
    SoundController::PauseAll();
    SoundController::ResumeAll();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Step();
    EXPECT_EQ(Heard(), Names{"QV_Music_Location_02"});
}

TEST_F(SoundManagerTest, ChangeTheMusicBehindASplashScreen) {
    SoundController::PlayMusic(MusicName::QV_Music_Location_02);
    Step();
    Step(0.3);
    SoundController::OnSplashShow();
    Step(0.3);
    // The music changes while the splash is still up, and the splash is hidden one step later, so
    // two reasons to start music fall close together.
    _managers->SoundManager->PlayMusicLocation("QV_Music_Location_03");
    Step();
    SoundController::OnSplashHide();
    Step();
    Step(0.6);
    // Counted instead of compared with a whole list, as sounds of the splash may still be heard.
    // Exactly 1 rules out both silence and the same music on two sources.
    EXPECT_EQ(std::ranges::count(Heard(), "QV_Music_Location_03"), 1);
}

TEST_F(SoundManagerTest, LeaveSwitchedOffMusicSilentAfterAPause) {
    SoundController::PlayMusic(MusicName::QV_Music_Location_02);
    Step();
    Step(0.3);
    SoundController::SwitchMusic(false);
    // Gives the music time to fade out, so the pause finds it already silent and resuming has
    // nothing to bring back.
    Step(0.3);
    SoundController::PauseAll();
    SoundController::ResumeAll();
    Step();
    EXPECT_EQ(Heard(), Names());
}

TEST_F(SoundManagerTest, SuitWhatIsUsedBoughtOrClearedAway) {
    // The names are taken before the long step, which lets the sound run out, so each case starts
    // in silence.
    const auto heard = [&](auto play) {
        play();
        Step();
        const Names names = Heard();
        Step(30);
        return names;
    };
    using Controller = SoundController;
    EXPECT_EQ(heard([] { Controller::PlayResourceSound("Resource_4005"); }), Names());
    // The number of the resource needn't match the clip: 4011 plays the clip named after 4005,
    // while 4005 itself has no sound here.
    EXPECT_EQ(heard([] { Controller::PlayResourceSound("Resource_4011"); }),
              Names{"QV_Sound_UI_Sfx_Use_Resource_4005"});
    EXPECT_EQ(heard([] { Controller::PlayMarketSound("WindowMarketAnimals", "Animal_12"); }),
              Names{"QV_Sound_UI_Sfx_Drag_Animal_From_Market_Oyser"});
    EXPECT_EQ(heard([] { Controller::PlayMarketSound("WindowMarketAnimals", "Animal_8001"); }), Names());
    // Outside the window of animals the plain button sound is played, even for an empty name.
    EXPECT_EQ(heard([] { Controller::PlayMarketSound("WindowGiftBox", ""); }), Names{"QV_Sound_UI_Button_1"});
    // One name can hold several kinds of debris. Trees and Hard each add a sound, in that order,
    // and Stone adds none.
    EXPECT_EQ(heard([] { Controller::PlayTapDebrisSound("Hard_Trees_Stone"); }),
              (Names{"QV_Sound_UI_Tap_Debris_Trees", "QV_Sound_UI_Tap_Debris_Hard"}));
    // The sound depends on both the character and the debris. Stones have one for Borlo and none
    // for Rilla, which gives silence.
    EXPECT_EQ(heard([] { Controller::PlayRemoveDebrisSound("Character_Borlo", "Stones"); }),
              Names{"QV_Sound_Loc_RemovingDebris_Stone_Borlo"});
    EXPECT_EQ(heard([] { Controller::PlayRemoveDebrisSound("Character_Rilla", "Stones"); }), Names());
}

TEST_F(SoundManagerTest, TellWhatIsMissing) {
    ShownLog log({Channel::Error});
    SoundController::PlaySound("Nothing", TypeSounds::UI);
    SoundController::PlayMusic("Silence");
    Step();
    EXPECT_EQ(log.Lines, (Names{"[SoundManager][PlaySound] Clip not found: Nothing",
                                "[SoundManager][PlayMusic] Clip not found: Silence"}));
}

TEST_F(SoundManagerTest, HaveAClipForEveryName) {
    ShownLog log({Channel::Error});
    // The argument serves to pick the enum by its type; its value isn't used.
    const auto playAll = []<class Name>(Name) {
        for (const Name name : ValuesOf<Name>())
            if (name != Name::None) SoundController::PlaySound(name);
    };
    playAll(SoundsAmbientName());
    playAll(SoundsCutSceneName());
    playAll(SoundsJingleName());
    playAll(SoundsLocationName());
    playAll(SoundsUIName());
    playAll(SoundsUISfxName());
    for (const MusicName name : ValuesOf<MusicName>())
        if (name != MusicName::None) SoundController::PlayMusic(name);
    // Far more sounds are asked for than can play at once, so the test reads the log of errors and
    // not what is heard.
    Step();
    EXPECT_EQ(log.Lines, Names());
}

// Leaves the content unloaded, so requests come before there are clips to play.
class SoundsBeforeContentTest : public SoundManagerTest {
    void LoadContent() override {}
};

TEST_F(SoundsBeforeContentTest, AreNotHeard) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    SoundController::PlayMusic(MusicName::QV_Music_Location_02);
    Step();
    EXPECT_EQ(Heard(), Names());
}

}  // namespace
}  // namespace game
