/*
 * Lists the sound channels and, for each, an enum of the clips that play on it. The enum's type
 * picks the channel: SoundController's templates pass a value to channelOf, where overloading
 * finds the TypeSounds, so their callers need not name it. MusicName has no overload and goes
 * through PlayMusic instead. A new enum of clips needs its channelOf here and its place in the
 * Records of SoundNames.cpp.
 */
#pragma once

#include "core/Game.h"

namespace game {

// The channels of the game's sound, in the order of the mixer's groups behind its master.
enum class TypeSounds {
    // Counting starts at 1 because index 0 is the mixer's master group; SoundManager uses these
    // numbers as indices into both the mixer's groups and its own channels.
    Ambient = 1,
    CutScene = 2,
    Jingle = 3,
    Location = 4,
    Music = 5,
    UI = 6,
    // The last index that fits the eight places of SoundManager's channels. A further channel
    // needs a longer array there and a mention in AddressablesLoaded, which gives each listed
    // channel its first source.
    UISfx = 7,
};

// The clips of each channel. A clip is called by the name of its value; some are there several times, with
// a number behind the name, and one of these is drawn each time.

enum class MusicName {
    // Also what SoundController::StopMusic takes when it is called without a name.
    None = 0,
    QV_Music_SplashScreen,
    // Kept as three numbered clips, so "QV_Music_Location_01_1" to "QV_Music_Location_01_3" are
    // what is loaded. SoundManager also falls back on it for locations without music.
    QV_Music_Location_01,
    QV_Music_Location_02,
    QV_Music_Location_03,
    QV_Music_Location_04,
};

// One at a time: a new ambient clip takes the source of the one before.
enum class SoundsAmbientName {
    None = 0,
    // This last number is part of the name and isn't drawn, as the name without it isn't in
    // SoundManager's table of variants.
    QV_Sound_Ambient_Location_01_1,
    QV_Sound_Ambient_Location_01_2,
    QV_Sound_Ambient_Location_02,
    QV_Sound_Ambient_Location_03,
    QV_Sound_Ambient_Location_04,
    QV_Sound_Ambient_Map,
    QV_Sound_Ambisonic_Object,
};

enum class SoundsCutSceneName {
    None = 0,
    QV_Sound_CS_Intro_Scene,
};

// Up to three jingles sound together; a fourth takes over the first source.
enum class SoundsJingleName {
    None = 0,
    QV_Sound_Jingle_Reward_Screen,
    QV_Sound_Jingle_Level_Up,
    QV_Sound_Jingle_New_Quest,
    QV_Sound_Jingle_Quest_Completed,
    QV_Sound_Jingle_UpgradeMapObject_Completed,
    QV_Sound_Jingle_Scenario_Start,
    QV_Sound_Jingle_Map_Completed,
    QV_Sound_Jingle_Map_Opened,
    QV_Sound_Jingle_Land_Expansion,
    QV_Sound_Jingle_Rescue_Wheel_Complete,
    QV_Sound_Jingle_Trader_Object,
    QV_Sound_Jingle_Delivery_Appear,
    QV_Sound_Jingle_Delivery_Disappear,
    QV_Sound_Jingle_Trader_Disappear,
};

enum class SoundsLocationName {
    None = 0,
    QV_Sound_Loc_Steps_1,
    QV_Sound_Loc_RemovingDebris_Stone_Tidewick,
    QV_Sound_Loc_RemovingDebris_Trees_Tidewick,
    QV_Sound_Loc_RemovingDebris_Hard_Tidewick,
    QV_Sound_Loc_RemovingDebris_Soft_Tidewick,
    QV_Sound_Loc_RemovingDebris_Stone_Borlo,
    QV_Sound_Loc_RemovingDebris_Trees_Borlo,
    QV_Sound_Loc_RemovingDebris_Hard_Borlo,
    QV_Sound_Loc_RemovingDebris_Soft_Borlo,
    QV_Sound_Loc_Fog_Opened,
    QV_Sound_Loc_Order_Board_Delivery,
    QV_Sound_Loc_Order_Board_Ready,
    QV_Sound_Loc_Dynamite_Blow,
};

enum class SoundsUIName {
    None = 0,
    QV_Sound_UI_Click_1,
    QV_Sound_UI_Button_1,
    QV_Sound_UI_Window_Open,
    QV_Sound_UI_Market_Open,
    QV_Sound_UI_Bank_Open,
    QV_Sound_UI_UpgradeMapObject_Window,
    QV_Sound_UI_Receive_Energy,
    QV_Sound_UI_Receive_Soft,
    QV_Sound_UI_Receive_Hard,
    QV_Sound_UI_Receive_Xp,
    QV_Sound_UI_Receive_ExplorationPoints,
    QV_Sound_UI_Worker_Buy,
    QV_Sound_UI_Order_Board,
    QV_Sound_UI_Use_Animal_Treat,
    QV_Sound_UI_Dialogue_Window_Open,
    // One of three numbered clips, drawn by SoundManager at each request.
    QV_Sound_UI_Dialogue_Words_Appear,
    QV_Sound_UI_Dialogue_Next_Phrase,
    QV_Sound_UI_Dialogue_Window_Close,
    QV_Sound_UI_Exchange_Fill_Progressbar,
    QV_Sound_UI_Exchange_Progressbar_Filled,
    QV_Sound_UI_Pet_House_Open,
    QV_Sound_UI_Pet_House_Follow,
    QV_Sound_UI_Trader_Exchange,
    QV_Sound_UI_Collection_Exchange,
    QV_Sound_UI_Daily_Task_Appear,
    QV_Sound_UI_Daily_Task_Complete,
    QV_Sound_UI_Quest_Objective_Completed,
    QV_Sound_UI_Text_Popup,
    QV_Sound_UI_Item_Received,
    QV_Sound_UI_Craft_Resource_Crafted,
    QV_Sound_UI_Exploration_Window_Open,
    QV_Sound_UI_Storage_Open,
    QV_Sound_UI_Storage_Tab_Click,
    QV_Sound_UI_Tap_Debris_Trees,
    QV_Sound_UI_Tap_Debris_Stone,
    QV_Sound_UI_Tap_Debris_Soft,
    QV_Sound_UI_Tap_Debris_Hard,
    QV_Sound_UI_Map_Open,
    QV_Sound_UI_Map_Start_Travell,
    QV_Sound_UI_Map_End_Travell,
    QV_Sound_UI_Map_Travell_Loop,
};

enum class SoundsUISfxName {
    None = 0,
    QV_Sound_UI_Sfx_Use_Resource_4001,
    QV_Sound_UI_Sfx_Use_Resource_4002,
    QV_Sound_UI_Sfx_Use_Resource_4003,
    QV_Sound_UI_Sfx_Use_Resource_4004,
    QV_Sound_UI_Sfx_Use_Resource_4005,
    QV_Sound_UI_Sfx_Gather_Resource_2031,
    QV_Sound_UI_Sfx_Gather_Resource_2032,
    QV_Sound_UI_Sfx_Gather_Resource_2033,
    QV_Sound_UI_Sfx_Gather_Resource_2051,
    QV_Sound_UI_Sfx_Pet_Bonus_Drop,
    QV_Sound_UI_Sfx_Craft_Resource_Dragged,
    QV_Sound_UI_Sfx_Craft_Resource_Droped,
    QV_Sound_UI_Sfx_Rescue_Wheel_Spin,
    QV_Sound_UI_Sfx_Rescue_Wheel_Stop,
    QV_Sound_UI_Sfx_Fly_Resource_1,
    // This and the next one are each drawn from four numbered clips.
    QV_Sound_UI_Sfx_Planting,
    QV_Sound_UI_Sfx_Field_Harvesting,
    QV_Sound_UI_Sfx_Tree_Harvesting,
    QV_Sound_UI_Sfx_UpgradeMapObject_Stage_Completed,
    QV_Sound_UI_Sfx_Treasure_Open,
    QV_Sound_UI_Sfx_TNT_Booster_Placed,
    QV_Sound_UI_Sfx_TNT_Countdown,
    // Eight values of their own: the caller chooses the number, SoundManager draws none.
    QV_Sound_UI_Sfx_Building_Worker_1,
    QV_Sound_UI_Sfx_Building_Worker_2,
    QV_Sound_UI_Sfx_Building_Worker_3,
    QV_Sound_UI_Sfx_Building_Worker_4,
    QV_Sound_UI_Sfx_Building_Worker_5,
    QV_Sound_UI_Sfx_Building_Worker_6,
    QV_Sound_UI_Sfx_Building_Worker_7,
    QV_Sound_UI_Sfx_Building_Worker_8,
    QV_Sound_UI_Sfx_Drag_Building_From_Market_Main,
    QV_Sound_UI_Sfx_Drag_Building_From_Market_EP,
    QV_Sound_UI_Sfx_Drag_Building_From_Market_Worker,
    QV_Sound_UI_Sfx_Drag_Building_From_Market_Decor,
    QV_Sound_UI_Sfx_Drag_Building_From_Market_Fence,
    QV_Sound_UI_Sfx_Drag_Animal_From_Market_JellyFish,
    // Spelled as the clip is; a change here needs the same change to the clip.
    QV_Sound_UI_Sfx_Drag_Animal_From_Market_Oyser,
    QV_Sound_UI_Sfx_Drag_Animal_From_Market_SeaHorse,
    QV_Sound_UI_Sfx_Drag_Animal_Hungry,
    QV_Sound_UI_Sfx_Cutter_Pick,
    QV_Sound_UI_Sfx_Resource_Food,
};

// The value itself doesn't matter, only its type, so None has a channel too.
constexpr TypeSounds channelOf(SoundsAmbientName) {
    return TypeSounds::Ambient;
}
constexpr TypeSounds channelOf(SoundsCutSceneName) {
    return TypeSounds::CutScene;
}
constexpr TypeSounds channelOf(SoundsJingleName) {
    return TypeSounds::Jingle;
}
constexpr TypeSounds channelOf(SoundsLocationName) {
    return TypeSounds::Location;
}
constexpr TypeSounds channelOf(SoundsUIName) {
    return TypeSounds::UI;
}
constexpr TypeSounds channelOf(SoundsUISfxName) {
    return TypeSounds::UISfx;
}

}  // namespace game
