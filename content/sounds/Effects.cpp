// The short sounds: of the interface, of things on the island, and the jingles. Their tones are C, D, E, G
// and A only, so that they go with each other and with any of the music.
#include <stdexcept>
#include <string_view>

#include "content/builder/Work.h"
#include "content/sounds/Clips.h"
#include "content/sounds/synth/Loudness.h"
#include "content/sounds/synth/Room.h"
#include "content/sounds/synth/Score.h"

namespace sounds {

namespace {

// How loud a kind of clip is, and the room that it is heard in.
struct Kind {
    // Compared with the start of a name, upper and lower case as written. It may also be a whole
    // name, as with QV_Sound_UI_Receive_Soft: its neighbours Receive_Hard and Receive_Xp do not
    // fit that row and fall through to the general QV_Sound_UI_ row, at -18 instead of -21.
    std::string_view Prefix;
    // The target that Make hands to Level as its last step. Values nearer to zero are louder: the
    // steps at -30 stay far below the dynamite at -13.
    double Loudness;
    // This and Room go to AddRoom side by side. Both are floats, so a row with the two swapped
    // would still compile. In the table the sizes run from 0.1 to 0.7, while Room stays between
    // 0.02 and 0.10.
    float RoomSize;
    float Room;
    // An upper limit only: a shorter sound keeps its length. Rows that leave it out get 60
    // seconds, far more than the longest loop among the effects, which has 4. That matters because
    // a cut through a loop would spoil its seam, so a kind with a short limit must not hold an
    // effect that goes round.
    double Longest = 60;  // in seconds; a sound that comes often must leave its source free again soon
};

// KindOf takes the first row that fits, so a narrow prefix must stand above the general one that
// contains it. QV_Sound_UI_Sfx_Field_Harvesting_2 passes the first two rows and fits the third,
// which limits it to 0.3 seconds. If QV_Sound_UI_Sfx_ stood higher, the loudness and the room
// would be the same, but the limit would be 60 seconds. New rows for a special case belong above
// QV_Sound_UI_Sfx_, QV_Sound_UI_ or QV_Sound_Loc_, whichever would catch them.
constexpr Kind Kinds[] = {
    {"QV_Sound_UI_Sfx_Building_Worker_", -26, 0.2f, 0.03f},
    {"QV_Sound_UI_Sfx_Fly_", -24, 0.2f, 0.05f},  // heard once for each thing that flies, all at once
    {"QV_Sound_UI_Sfx_Field_Harvesting_", -18, 0.2f, 0.05f, 0.3},
    {"QV_Sound_UI_Sfx_", -18, 0.2f, 0.05f},
    {"QV_Sound_UI_Click_", -24, 0.1f, 0.02f},
    {"QV_Sound_UI_Button_", -21, 0.1f, 0.03f},
    {"QV_Sound_UI_Dialogue_Words_", -26, 0.1f, 0.02f},
    {"QV_Sound_UI_Map_Travell_Loop", -24, 0.4f, 0.05f},
    {"QV_Sound_UI_Receive_Soft", -21, 0.25f, 0.06f, 0.3},
    {"QV_Sound_UI_Tap_", -21, 0.25f, 0.06f},
    {"QV_Sound_UI_Storage_Tab_", -23, 0.25f, 0.06f},
    {"QV_Sound_UI_Dialogue_Next_", -21, 0.25f, 0.06f},
    {"QV_Sound_UI_", -18, 0.25f, 0.06f},
    {"QV_Sound_Jingle_", -15, 0.6f, 0.10f},
    {"QV_Sound_Loc_Steps_", -30, 0.1f, 0.02f},
    {"QV_Sound_Loc_Dynamite_", -13, 0.7f, 0.08f},
    {"QV_Sound_Loc_", -19, 0.3f, 0.05f},
    {"QV_Sound_CS_", -16, 0.7f, 0.10f},
};

// One row makes one clip. It says what is played, while loudness, room and longest duration come
// from the Kind that the name leads to. So effects of one kind stay matched to each other, and a
// row needs no mixing numbers of its own.
struct Effect {
    // The name does three jobs: it names the clip, its beginning chooses the Kind, and its hash
    // seeds the random numbers. A new name can therefore change how an effect sounds even if the
    // score stays the same.
    std::string_view Name;
    // Plain text to the compiler: Play reads it only when the clip is made, so a slip in a score
    // does not show when this file is compiled.
    std::string_view Score;  // see Score.h
    // Zero, the default, means that the effect is played once. Otherwise the parts of the score
    // should fit the length, or the rhythm stumbles where the loop starts again. In
    // QV_Sound_UI_Sfx_Building_Worker_1 the wood has eight places of 250, dots included, which is
    // 2000 for a loop of 2 seconds, and the drum has two of 1000. The steps have two of 300 for
    // 0.6 seconds. A change of pace in such a score needs a new length here, too.
    double Loop = 0;         // its length in seconds, when it goes round
};

// Long scores are split into several literals, which the compiler joins with nothing between them.
// So there has to be a space on one side of each seam: without it, the end of one line in
// QV_Sound_UI_Map_Travell_Loop and the start of the next would run together as C5~900'20@2600. The
// comma before a loop length matters as well, as it ends the score. Each name must begin with one
// of the prefixes in Kinds, or its clip cannot be made.
constexpr Effect All[] = {
    // --- interface ---
    {"QV_Sound_UI_Click_1", "wood C6'70"},
    {"QV_Sound_UI_Button_1", "marimba 45 C5'80 G5'60 / wood C6'40 / musicbox 45 C6'15 G6'15"},
    {"QV_Sound_UI_Window_Open", "swish C6~180'30 / marimba 60 E5'60 G5'70"},
    {"QV_Sound_UI_Market_Open", "swish C6~220'30 / musicbox 70 E5 D5 A5 / coin @210 C6'30"},
    {"QV_Sound_UI_Bank_Open", "coins A6~450'60 / marimba 80 C5 D5 A5"},
    {"QV_Sound_UI_UpgradeMapObject_Window",
     "wood 90 C4 C4'70 G4 / marimba 90 @270 C5 G5 / musicbox 90 @270 C6'30 G6'30"},
    {"QV_Sound_UI_Receive_Energy", "bubble 40 C5'60 G5'60 D6'60 / marimba 60 C5 G5 D6 E6"},
    {"QV_Sound_UI_Receive_Soft", "coin 80 D6 A5'80"},
    {"QV_Sound_UI_Receive_Hard", "musicbox 65 C6 G6 D6 A6 / bell @130 C5'30"},
    {"QV_Sound_UI_Receive_Xp", "musicbox 60 C5 D5 A5 G5"},
    {"QV_Sound_UI_Receive_ExplorationPoints", "kalimba 70 A4 D5 C5 E5 / bell @210 G5'40"},
    {"QV_Sound_UI_Worker_Buy", "wood 110 C4'70 E4'70 / ukulele 25 @220 C4 E4 G4 C5"},
    {"QV_Sound_UI_Order_Board", "leaves C8~160'40 / wood @130 C5 / kalimba @150 G5'50"},
    {"QV_Sound_UI_Use_Animal_Treat", "twigs C6~240'40 / voice @230 90 E5~90 G5~130"},
    {"QV_Sound_UI_Dialogue_Window_Open", "swish C6~200'30 / kalimba 70 C5 G5 / musicbox 70 C6'25 G6'25"},
    {"QV_Sound_UI_Dialogue_Words_Appear_1", "voice E4~70'70"},
    {"QV_Sound_UI_Dialogue_Words_Appear_2", "voice G4~65'70"},
    {"QV_Sound_UI_Dialogue_Words_Appear_3", "voice D4~75'70"},
    {"QV_Sound_UI_Dialogue_Next_Phrase", "kalimba G5'60 / wood E6'40 / musicbox G6'20"},
    {"QV_Sound_UI_Dialogue_Window_Close", "swoop C7~200'30 / kalimba 70 G5 C5 / musicbox 70 G6'25 C6'25"},
    {"QV_Sound_UI_Exchange_Fill_Progressbar", "bubble 55 C5 D5 E5 G5 A5 C6"},
    {"QV_Sound_UI_Exchange_Progressbar_Filled", "musicbox 70 C5 G5 A5 E6 / bell @210 C5+G5'40"},
    {"QV_Sound_UI_Pet_House_Open", "wood 70 C4'70 G4'60 / voice @170 80 A4~80 C5~130"},
    {"QV_Sound_UI_Pet_House_Follow", "voice 110 D5~90 A5~140 / marimba 110 @40 D5'40 A5'40"},
    {"QV_Sound_UI_Trader_Exchange", "coin 80 D6 A5'60 / leaves C8~250'30 / marimba @170 C5+E5+G5"},
    {"QV_Sound_UI_Collection_Exchange", "musicbox 60 C5 G5 A5 E5 D6 / bell @300 C5+G5'50"},
    {"QV_Sound_UI_Daily_Task_Appear", "leaves C8~140'30 / kalimba 90 @60 E5 G5"},
    {"QV_Sound_UI_Daily_Task_Complete",
     "kalimba 90 E5 D5 A5 / bell @270 G5'60 / musicbox 90 E6'25 D6'25 A6'25"},
    {"QV_Sound_UI_Quest_Objective_Completed", "marimba 80 A4 D5 C5 / musicbox 80 A5'30 D6'35 C6'50"},
    {"QV_Sound_UI_Text_Popup", "bubble G4'80 / kalimba @40 G5'30 / musicbox @40 G6'20"},
    {"QV_Sound_UI_Item_Received", "marimba 60 C5 A5 / bubble 60 C5'40 A5'40"},
    {"QV_Sound_UI_Craft_Resource_Crafted", "wood G4'60 / musicbox 70 @60 E5 D6 / marimba @60 C5'70"},
    {"QV_Sound_UI_Exploration_Window_Open", "swish C6~250'25 / harp 55 C4 G4 D5 E5 A5"},
    {"QV_Sound_UI_Storage_Open", "wood 80 G3 D4 / swish C5~260'40 / marimba @180 C4'60"},
    {"QV_Sound_UI_Storage_Tab_Click", "wood E5'60 / leaves C8~60'30"},
    {"QV_Sound_UI_Tap_Debris_Trees", "twigs A5~150'70 / leaves C8~150'50"},
    {"QV_Sound_UI_Tap_Debris_Stone", "rubble C6~140'70 / stone G5'60"},
    {"QV_Sound_UI_Tap_Debris_Soft", "leaves G7~180'60 / drum C3'40"},
    {"QV_Sound_UI_Tap_Debris_Hard", "stone 60 C6 G5 / rubble @60 G5~120'50 / drum C3'30"},
    {"QV_Sound_UI_Map_Open", "leaves C8~280'30 / harp 60 @80 C4 G4 D5 A5"},
    {"QV_Sound_UI_Map_Start_Travell", "splash C6~700'60 / bell 220 C5'70 C5'55 / swish @200 C5~500'30"},
    {"QV_Sound_UI_Map_End_Travell", "splash A5~600'50 / harp 70 @150 A4 D5 C5 E5 / bell @430 C5'40"},
    {"QV_Sound_UI_Map_Travell_Loop",
     "splash 1000 C6~1600'40 G5~1600'35 A5~1600'40 E5~1600'35 / wood 2000 @400 C4'20 D4'20 / bubbles @700 "
     "C5~900'20"
     " @2600 A4~900'20",
     4},

    // --- effects of the interface ---
    {"QV_Sound_UI_Sfx_Use_Resource_4001", "twigs C6~200'50 / voice @200 80 G5~70 C5~90 G5~120"},
    {"QV_Sound_UI_Sfx_Use_Resource_4002", "glass 45 G6'70 C6'60 E6'50 60 D6'30 A6'20 / swoop C8~350'25"},
    {"QV_Sound_UI_Sfx_Use_Resource_4003", "leaves C8~300'50 / bubble 50 @100 C5 D5 G5 A5"},
    {"QV_Sound_UI_Sfx_Use_Resource_4004", "glass E6'40 / bubbles @60 C5~450'70 / kalimba 80 @200 C5 G5 D6"},
    {"QV_Sound_UI_Sfx_Use_Resource_4005", "flute 130 G5~110 D6~220 / leaves @300 C8~150'30"},
    {"QV_Sound_UI_Sfx_Gather_Resource_2031", "bubble 60 E4 D4 A4 / splash @40 C6~250'20"},
    {"QV_Sound_UI_Sfx_Gather_Resource_2032", "wood C5'50 / glass 120 @50 E6'80 85 E6'55 60 E6'40 E6'25"},
    {"QV_Sound_UI_Sfx_Gather_Resource_2033", "bubbles A5~350'60 / swish C7~300'30 / kalimba @200 G5'60"},
    {"QV_Sound_UI_Sfx_Gather_Resource_2051", "swish C7~280'40 / harp 45 @60 G4 A4 D5 E5 A5"},
    {"QV_Sound_UI_Sfx_Pet_Bonus_Drop", "voice C5~90 / marimba 60 @100 D5 A5 / coin @160 A5'40"},
    {"QV_Sound_UI_Sfx_Craft_Resource_Dragged", "drop G5'70 / swish C7~90'25"},
    {"QV_Sound_UI_Sfx_Craft_Resource_Droped", "wood C4 / drum C3'50 / marimba @20 C5'50"},
    {"QV_Sound_UI_Sfx_Rescue_Wheel_Spin",
     "wood 45 E6'70 E6'70 E6'70 E6'70 E6'65 E6'65 E6'65 E6'65 55 E6'60 E6'60 E6'60 E6'60 70 E6'55 E6'55"
     " E6'55 90 E6'50 E6'50 120 E6'45 E6'45 170 E6'40 240 E6'40 E6'40"},
    {"QV_Sound_UI_Sfx_Rescue_Wheel_Stop", "wood G4 / marimba 70 @60 D5 C5 G5 / bell @200 G6'40"},
    {"QV_Sound_UI_Sfx_Fly_Resource_1", "swish C7~170'30 / bubble @90 A5'60"},
    {"QV_Sound_UI_Sfx_Planting_1", "leaves E7~110'60 / drum D3'40 / drop @30 C5'25"},
    {"QV_Sound_UI_Sfx_Planting_2", "leaves G7~100'60 / drum E3'40 / drop @30 D5'25"},
    {"QV_Sound_UI_Sfx_Planting_3", "leaves C7~120'60 / drum C3'40 / drop @30 E5'25"},
    {"QV_Sound_UI_Sfx_Planting_4", "leaves A7~100'60 / drum G3'40 / drop @30 G5'25"},
    {"QV_Sound_UI_Sfx_Field_Harvesting_1", "swish C7~110'35 / kalimba @50 C5'70"},
    {"QV_Sound_UI_Sfx_Field_Harvesting_2", "swish A6~110'35 / kalimba @50 D5'70"},
    {"QV_Sound_UI_Sfx_Field_Harvesting_3", "swish C7~120'35 / kalimba @50 E5'70"},
    {"QV_Sound_UI_Sfx_Field_Harvesting_4", "swish A6~120'35 / kalimba @50 G5'70"},
    {"QV_Sound_UI_Sfx_Tree_Harvesting",
     "leaves C8~350'50 / drop 90 @150 G5 D5 E5 / drum 90 @190 C3'30 D3'30 C3'30"},
    {"QV_Sound_UI_Sfx_UpgradeMapObject_Stage_Completed",
     "wood 100 C4 G4 / marimba 80 @200 A4 D5 C5 / coin @360 C6'30"},
    {"QV_Sound_UI_Sfx_Treasure_Open",
     "wood 120 C4'60 G3'80 / harp 50 @220 C4 G4 D5 E5 A5 E6 / coins @350 A6~450'50"},
    {"QV_Sound_UI_Sfx_TNT_Booster_Placed", "drum C3 / wood @20 G3 / leaves @60 C8~200'20"},
    {"QV_Sound_UI_Sfx_TNT_Countdown", "wood 120 G5'80 C5'50 / swish C8~800'15"},
    {"QV_Sound_UI_Sfx_Drag_Building_From_Market_Main", "swish C6~160'40 / wood 70 @60 C4 E4"},
    {"QV_Sound_UI_Sfx_Drag_Building_From_Market_EP", "swish C6~160'40 / kalimba 70 @60 C5 G5"},
    {"QV_Sound_UI_Sfx_Drag_Building_From_Market_Worker", "swish C6~160'40 / voice 90 @80 C4~80 E4~110"},
    {"QV_Sound_UI_Sfx_Drag_Building_From_Market_Decor", "swish C6~160'40 / musicbox 60 @60 G5 D5"},
    {"QV_Sound_UI_Sfx_Drag_Building_From_Market_Fence", "swish C6~160'30 / wood 55 @60 C5 D5 E5"},
    {"QV_Sound_UI_Sfx_Drag_Animal_From_Market_JellyFish", "bubble 70 C5 G4 D5 / splash @60 C6~250'25"},
    {"QV_Sound_UI_Sfx_Drag_Animal_From_Market_Oyser",
     "stone 80 D5 A5 / wood 80 D4'50 A4'50 / bubble @150 C5"},
    {"QV_Sound_UI_Sfx_Drag_Animal_From_Market_SeaHorse", "wood 75 C5 G4 C5 G4 / bubbles @200 G5~200'50"},
    {"QV_Sound_UI_Sfx_Drag_Animal_Hungry", "voice 130 E4~120 D4~120 C4~260"},
    {"QV_Sound_UI_Sfx_Cutter_Pick", "swish A6~90'40 / wood @60 G5'50"},
    {"QV_Sound_UI_Sfx_Resource_Food", "voice 90 C5~80 G4~110 / twigs @20 C6~180'40 / marimba @220 C5+E5'50"},

    // --- what is heard from workshops, round and round ---
    {"QV_Sound_UI_Sfx_Building_Worker_1",
     "wood 250 G4 G4'80 G4'90 . G4 G4'80 G4'90 . / anvil 250 C6'12 C6'10 C6'11 . C6'12 C6'10 C6'11 ."
     " / drum 1000 C3'30 C3'30",
     2},
    {"QV_Sound_UI_Sfx_Building_Worker_2",
     "swish 500 G6~440'80 . G6~440'80 . / swoop 500 @500 D7~440'80 . D7~440'80 .", 2},
    {"QV_Sound_UI_Sfx_Building_Worker_3",
     "bubbles C5~1800'60 @2000 D5~1800'60 / wood 500 @300 E5'25 D5'25 . E5'25 / coin @1900 A5'15 @3600 C6'15",
     4},
    {"QV_Sound_UI_Sfx_Building_Worker_4", "anvil 500 C5'60 C5'45 G4'55 . / drum 500 C3'40 C3'30 C3'40 .", 2},
    {"QV_Sound_UI_Sfx_Building_Worker_5",
     "wood 250 G4'60 E5'40 . D5'40 G4'60 E5'40 . C5'40 / swish 1000 @400 C7~350'30 C7~350'30", 2},
    {"QV_Sound_UI_Sfx_Building_Worker_6",
     "swish 700 A6~600'60 C7~600'60 A6~600'60 C7~600'60 / glass 700 @330 G5'15 A5'12 G5'15 A5'12"
     " / drop @1300 C5'20",
     2.8},
    {"QV_Sound_UI_Sfx_Building_Worker_7",
     "drum 800 C3'60 C3'50 C3'60 / twigs 800 @20 A5~300'60 A5~300'60 A5~300'60", 2.4},
    {"QV_Sound_UI_Sfx_Building_Worker_8",
     "splash 900 G5~850'50 C6~850'50 / wood 900 @200 C4'30 D4'30 / bubbles C5~1500'25", 1.8},

    // --- on the island ---
    {"QV_Sound_Loc_Steps_1", "drum 300 E3'50 D3'50 / leaves 300 C8~70'90 A7~70'80", 0.6},
    {"QV_Sound_Loc_RemovingDebris_Stone_Tidewick",
     "anvil G5'30 / rubble @20 C6~550'90 / rubble @60 G4~450'50 / drum @20 C3'40"},
    {"QV_Sound_Loc_RemovingDebris_Trees_Tidewick", "wood G4 / twigs @40 A5~500'90 / leaves @120 C8~450'50"},
    {"QV_Sound_Loc_RemovingDebris_Hard_Tidewick",
     "anvil 110 C6'40 G5'50 / rubble @120 G5~600'90 / rubble @120 C4~500'50 / drum @120 C3'50"},
    {"QV_Sound_Loc_RemovingDebris_Soft_Tidewick", "swish A6~200'40 / leaves @60 A6~400'50 / drum @100 D3'70"},
    {"QV_Sound_Loc_RemovingDebris_Stone_Borlo", "drum C3'60 / rubble @20 A5~650'90 / rubble @20 D4~500'50"},
    {"QV_Sound_Loc_RemovingDebris_Trees_Borlo", "drum D3'60 / twigs @30 G5~600'90 / leaves @150 A7~500'60"},
    {"QV_Sound_Loc_RemovingDebris_Hard_Borlo",
     "drum 130 C3'60 C3'60 / rubble @140 E5~700'90 / rubble @140 A3~500'50 / stone @140 G5'60"},
    {"QV_Sound_Loc_RemovingDebris_Soft_Borlo", "drum E3'70 / leaves @30 E7~550'80"},
    {"QV_Sound_Loc_Fog_Opened", "swish C5~1600'50 / swoop @500 G6~1500'25 / harp 110 @200 C4 G4 D5 E5 G5 C6"},
    {"QV_Sound_Loc_Order_Board_Delivery",
     "leaves C8~150'40 / swish @100 C6~500'40 / marimba 90 @250 C5 A4 E5"},
    {"QV_Sound_Loc_Order_Board_Ready",
     "wood C5 / kalimba 90 @50 E5 G5 / bell @140 G5'25 / musicbox 90 @50 E6'30 G6'30"},
    {"QV_Sound_Loc_Dynamite_Blow", "blast C2~1700 / rubble @180 C4~1100'50 / leaves @500 C7~900'20"},

    // --- jingles: something has happened! ---
    {"QV_Sound_Jingle_Reward_Screen",
     "marimba 55 G4 A4 110 D5 C5 E5 220 A5 D6 C6 / ukulele 15 @440 C4 E4 G4 C5 @880 C4 G4 C5 E5"
     " / bell @880 C5+G5'40 / shaker 110 C8'40 C8'20 C8'30 C8'20 C8'40 C8'20 C8'30 C8'20"},
    {"QV_Sound_Jingle_Level_Up",
     "marimba 60 G4 A4 120 D5 C5 E5 A4 E5 D5 G5 240 D6 E6"
     " / musicbox 120 @480 A5'60 E6'60 D6'60 G6'60 240 D6'60 E6"
     " / ukulele 15 @0 C4 E4 G4 @480 A3 E4 A4 @960 G3 D4 G4 @1200 C4 G4 C5 E5"
     " / bass 480 C3 A2 240 G2 C3~700 / bell @1200 C6'40 / drum 240 C3'50 . D3'50 . C3'50 C3'60"},
    {"QV_Sound_Jingle_New_Quest",
     "flute 70 G4 A4 140 D5 C5 420 G5 / harp 140 C4 E4 G4 C5+E5 / bell @420 G5'30"},
    {"QV_Sound_Jingle_Quest_Completed",
     "marimba 60 G4 A4 120 D5 C5 240 E5 C6 / musicbox 120 @360 D6 E6 G6'70"
     " / ukulele 15 C4 E4 G4 @360 G3 D4 G4 @600 C4 G4 C5 E5 / bell @600 C5'50 / bass 360 C3 240 G2 C3~600"},
    {"QV_Sound_Jingle_UpgradeMapObject_Completed",
     "wood 110 C4 C4 G4 / marimba 55 @330 G4 A4 110 D5 C5 E5 / ukulele 15 @660 C4 G4 C5 E5 / bell @660 G5'40"
     " / coins @700 A6~400'20"},
    {"QV_Sound_Jingle_Scenario_Start",
     "harp 120 C4 G4 D5 E5 A5 G5 / flute 120 @240 G4'60 A4'60 240 D5~230'60 C5~230'60 E5~700'60"
     " / pad C4+G4~900'40"},
    {"QV_Sound_Jingle_Map_Completed",
     "marimba 65 G4 A4 130 D5 C5 E5 A4 E5 D5 G5 260 A5 D6 C6"
     " / ukulele 15 C4 E4 G4 @520 A3 E4 A4 @1040 G3 D4 G4 @1560 C4 G4 C5 E5 / bass 520 C3 A2 G2 C3~1000"
     " / bell 520 @1560 C5+G5'50 G5'30 / pad @1300 C4+E4+G4~900'40"},
    {"QV_Sound_Jingle_Map_Opened",
     "harp 90 C4 G4 D5 E5 A5 G5 / flute 100 @540 G4 A4 200 D5~190 C5~190 E5~700 / bell @1080 C5'50"
     " / splash @300 C6~900'15"},
    {"QV_Sound_Jingle_Land_Expansion",
     "drum 160 C3'70 C3'70 C3 / swish C5~600'30 / marimba 60 @480 G4 A4 120 D5 C5 E5"
     " / ukulele 15 @840 C4 G4 C5 E5 / bell @840 C6'30"},
    {"QV_Sound_Jingle_Rescue_Wheel_Complete",
     "musicbox 90 C5 G5 D5 A5 G5 D6 C6 E6 / marimba 360 C5 G5 C6 / bass 360 C3 G2 C3~600"
     " / bell @720 C5+G5'50"},
    {"QV_Sound_Jingle_Trader_Object",
     "ukulele 90 A3 E4 D4 G4 E5 / coin 90 @360 D6'40 A5'40 / shaker 90 C8'40 C8'20 C8'40 C8'20"},
    {"QV_Sound_Jingle_Delivery_Appear",
     "flute 160 D5 C5 320 G5~600 / swish C5~1100'30 / bell 160 @480 C5'40 G5'40"},
    {"QV_Sound_Jingle_Delivery_Disappear", "flute 160 G5 D5 320 C5~600 / swoop C6~1200'30 / bell @480 G4'40"},
    {"QV_Sound_Jingle_Trader_Disappear", "ukulele 100 E5 G4 D4 E4 A3 / shaker 100 C8'40 C8'20 C8'40 C8'20"},

    // --- the opening scene ---
    // A storm calms down, and the harbour's tune is heard for the first time: at the pace of the music that
    // the film goes on with.
    {"QV_Sound_CS_Intro_Scene",
     "blast D2~2500'30 @5000 C2~2500'15 / swish C5~3000'60 @2500 D5~4500'50 @6000 C5~4000'30"
     " / splash 1800 @800 C6~1700'50 A5~1700'50 C6~1700'40 G5~1700'30 C6~1700'25"
     " / rain 1200 C8~2400'30 C8~2400'30 C8~2400'25 C8~2400'20"
     " / pad @6000 C4+G4~4400'50 @10400 C4+E4+G4~2500'60 @12900 A3+E4+C5~2500'50"
     " / harp 312.5 @7900 C4 G4 C5 D5 E5 G5 E5 D5 C4 G4 C5 E5 G5 E5 C5 G4 A3 E4 A4 C5 E5"
     " / flute 312.5 @10400 G4 A4 625 D5 C5 E5 D5 312.5 C5 937.5 A4 G4"},
};

// Walks the table from the top and returns the first row whose prefix fits, so the order of Kinds
// decides between several that do. QV_Sound_Loc_Steps_1 fits both QV_Sound_Loc_Steps_ and
// QV_Sound_Loc_ and gets the former, with -30 instead of -19. The reference points into the static
// table and stays valid for as long as the program runs.
const Kind& KindOf(std::string_view name) {
    for (const Kind& kind : Kinds)
        if (name.starts_with(kind.Prefix)) return kind;
    // There is no default kind on purpose of the table: an effect with an unknown prefix stops
    // with its name in the message instead of getting a loudness that nobody chose. This happens
    // when the clip is made, not when Effects lists it.
    throw std::runtime_error("no kind for " + std::string(name));
}

// Turns a row into a finished sound: the score is played, the room is added, the length is limited
// and the loudness is set. Each step changes the same sound in place and works on what the one
// before has left, so the order is part of the result.
Sound Make(const Effect& effect) {
    // Seeded by the name alone, so the effect does not depend on how many others are made before
    // it or in which order. Play draws from this generator, so a change to the score can also
    // change the random details of whatever comes later in it.
    engine::Random random(builder::Hash(effect.Name));
    // Looked up before anything is played, so a name without a kind fails before the work of
    // making the sound begins.
    const Kind& kind = KindOf(effect.Name);
    // The one number gives both the length and whether the sound goes round. An effect that is
    // played once starts with a length of zero, and its length comes from what is played into it;
    // a loop has its full length from the start.
    Sound sound(effect.Loop, effect.Loop > 0);
    Play(sound, effect.Score, random);
    AddRoom(sound, kind.RoomSize, kind.Room);
    // The smaller of the two lengths, so this can shorten a sound but never pads it with silence:
    // under a limit of 0.3 seconds, 1.2 seconds become 0.3, while 0.2 stay 0.2. It comes after the
    // room, so that the limit also holds for anything the room has added at the end.
    sound.Resize(std::min(sound.Size(), Frames(kind.Longest)));
    // Last, because the room and the cut both change how loud the whole is. If it came earlier, a
    // kind's clips would no longer end up at the loudness that its row asks for.
    Level(sound, kind.Loudness, false);
    return sound;
}

}  // namespace

// Lists the effects in the order of the table without making a single sound: the work waits in
// each clip's function until somebody calls it. An error in a score or a name therefore comes up
// then, not here.
std::vector<Clip> Effects() {
    std::vector<Clip> clips;
    // Each function holds a reference to its row, not a copy. This works because the table is
    // static and outlives the list; rows built in a local container would be gone by the time the
    // function is called. All effects give 1 as their duration, whatever their real length, since
    // that number only serves to order the work.
    for (const Effect& effect : All)
        clips.push_back({std::string(effect.Name), [&effect] { return Make(effect); }, 0.1f, 1});
    return clips;
}

}  // namespace sounds
