/*
 * Holds the data of acts that shape the picture of a scene, make it wait or report on it; playing
 * them is no task of these types. Each package derives from ActData with its ScenarioActor as the
 * template argument, which fixes what GetActor returns. The packages for waits, windows and
 * analytics add a second level, a pointer to an action whose class tells the kind. The members()
 * functions list the fields that make up each record, so a new field must be added there too, and
 * ToString gives the text for the log.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/types/GameValue.h"
#include "core/types/UICharacterType.h"
#include "engine/base/Math.h"
#include "scenarios/records/Scenario.h"
#include "ui/WindowType.h"
#include "ui/hud/HUDItem.h"

namespace game {

// Acts around the picture of a scene: bars, dialogue, films, waits.

struct BlackBarsDataPackage : ActData<ScenarioActor::BlackBars> {
    bool Show = false;
    float Duration = 0;

    std::string ToString() const override;
    static constexpr auto members() {
        return fields<&BlackBarsDataPackage::Show, &BlackBarsDataPackage::Duration>;
    }
};

struct BlackoutDataPackage : ActData<ScenarioActor::Blackout> {
    // True opens the blackout and false closes it, as the OPEN and CLOSE of the log text show.
    bool Enable = false;
    float FadeTime = 0;
    std::string BackgroundRight;  // pictures
    std::string BackgroundLeft;
    std::string Text;  // the key of a text among those of scenarios

    std::string ToString() const override;
    static constexpr auto members() {
        using T = BlackoutDataPackage;
        return fields<&T::Enable, &T::FadeTime, &T::BackgroundRight, &T::BackgroundLeft, &T::Text>;
    }
};

// As created, it hides the whole HUD, because Show is false and Item is None.
struct HudDataPackage : ActData<ScenarioActor::Hud> {
    bool Show = false;
    HUDItem Item = HUDItem::None;  // None: the whole HUD

    std::string ToString() const override;
    static constexpr auto members() { return fields<&HudDataPackage::Show, &HudDataPackage::Item>; }
};

// Locks the screen with the LockScreenManager until all acts that are played with this one are done.
struct LockScreenDataPackage : ActData<ScenarioActor::LockScreen> {
    std::string ToString() const override { return "Lock Screen"; }
    // There are no fields to describe: the type of the act alone says what to do.
    static constexpr auto members() { return describe(); }
};

// Holds the waits of the workshops, or lets them go on.
struct TutorialTimerDataPackage : ActData<ScenarioActor::TutorialTimer> {
    // True holds the waits; false, the value it starts with, lets them go on.
    bool Lock = false;

    std::string ToString() const override { return Lock ? "LOCK" : "UNLOCK"; }
    static constexpr auto members() { return fields<&TutorialTimerDataPackage::Lock>; }
};

// --- dialogue ---

enum class DialogueSide { left, right, leftback, rightback };

struct DialogueTextData {
    std::string Text;                       // the key of a text among those of scenarios
    Table<std::string, Color> ColoredText;  // words of it that stand out

    static constexpr auto members() {
        return fields<&DialogueTextData::Text, &DialogueTextData::ColoredText>;
    }
};

struct DialogueBackgroundData {
    std::string Sprite;
    Vec2 Side;  // (-1, 0) left, (1, 0) right, else in its own place

    static constexpr auto members() {
        return fields<&DialogueBackgroundData::Sprite, &DialogueBackgroundData::Side>;
    }
};

struct DialogueActorData {
    UICharacterType ActorName = UICharacterType::None;
    DialogueSide Side = DialogueSide::left;
    std::string Emotion;  // an animation
    bool IsTalking = false;
    bool ShowSkin = false;
    std::string SkinName;

    // Two entries are equal when they show the same character, whatever their side, emotion or
    // skin. A character talking at the left equals the same one silent at the right, so this finds
    // an actor in a list but cannot tell whether the actor has changed.
    friend bool operator==(const DialogueActorData& a, const DialogueActorData& b) {
        return a.ActorName == b.ActorName;
    }

    std::string ToString() const;
    static constexpr auto members() {
        using T = DialogueActorData;
        return fields<&T::ActorName, &T::Side, &T::Emotion, &T::IsTalking, &T::ShowSkin, &T::SkinName>;
    }
};

struct DialogueCentralImage {
    std::string Image;
    Vec2 Offset;

    static constexpr auto members() {
        return fields<&DialogueCentralImage::Image, &DialogueCentralImage::Offset>;
    }
};

struct DialogueDataPackage : ActData<ScenarioActor::Dialogue> {
    // Starts as an empty text and not as null. Null can still be assigned, so the pointer has to
    // be tested before the key is read, as ToString does.
    std::shared_ptr<DialogueTextData> TextData = std::make_shared<DialogueTextData>();
    std::vector<DialogueBackgroundData> Backgrounds;
    std::vector<DialogueActorData> Actors;
    bool CloseDialogue = false;
    std::shared_ptr<DialogueCentralImage> CentralImage;  // or null

    std::string ToString() const override;
    static constexpr auto members() {
        using T = DialogueDataPackage;
        return fields<&T::TextData, &T::Backgrounds, &T::Actors, &T::CloseDialogue, &T::CentralImage>;
    }
};

// --- films ---

enum class CutsceneType { Engine, Video };

// A time of the film, in seconds from its start.
struct CutsceneSpan {
    float StartTime = 0;
    float EndTime = 0;

    // Never negative: a span from 2.5 to 4 gives 1.5, while one that ends before it starts, such
    // as 4 to 2.5, gives 0. The zero is written as a float because std::max needs both arguments
    // to be of one type.
    float Duration() const { return std::max(EndTime - StartTime, 0.f); }
    static constexpr auto members() { return fields<&CutsceneSpan::StartTime, &CutsceneSpan::EndTime>; }
};

// When the dark stripe behind the subtitles is shown.
struct SubstrateData : CutsceneSpan {
    // It adds no fields, yet the base has to be named: a bare describe() would leave out both
    // times.
    static constexpr auto members() { return describe(base<CutsceneSpan>()); }
};

// Kept by value in the list of its cutscene, as SubstrateData is, and not through a pointer to the
// base, so CutsceneSpan needs no virtual destructor.
struct SubtitleData : CutsceneSpan {
    std::string Text;  // the key of a text among the subtitles

    static constexpr auto members() { return describe(fields<&SubtitleData::Text>, base<CutsceneSpan>()); }
};

struct CutsceneDataPackage : ActData<ScenarioActor::Cutscene> {
    CutsceneType Type = CutsceneType::Engine;
    std::string FileName;
    // A new entry goes in at its place by StartTime and not simply at the end. The stripes have
    // times apart from those of the subtitles, so one from 2 to 9 seconds can lie behind several
    // texts.
    std::vector<SubstrateData> Substrates;  // both in the order of their start
    std::vector<SubtitleData> Subtitles;

    std::string ToString() const override;
    static constexpr auto members() {
        using T = CutsceneDataPackage;
        return fields<&T::Type, &T::FileName, &T::Substrates, &T::Subtitles>;
    }
};

// --- waits and windows ---

struct IWaitData : ScenarioRecord {
    static constexpr auto members() { return describe(); }
};

struct WaitTimeData : IWaitData {
    float Duration = 0;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&WaitTimeData::Duration>; }
};

// The values 0 to 3 serve as indexes into the list of names in WaitWindowData::ToString, so a
// change here needs one there.
enum class WaitWindowActionType { Open, Close, CloseAll, OpenAny };

struct WaitWindowData : IWaitData {
    WaitWindowActionType Type = WaitWindowActionType::Open;
    WindowType Name = WindowType::None;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&WaitWindowData::Type, &WaitWindowData::Name>; }
};

enum class WaitResourceActionType { Collect };

struct WaitResourceData : IWaitData {
    WaitResourceActionType Type = WaitResourceActionType::Collect;
    GameValue Value = GameValue::None;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&WaitResourceData::Type, &WaitResourceData::Value>; }
};

enum class WaitMapObjectActionType { Cleared, Product };

// Waits until a thing is gone from the map, or has something to give.
struct WaitMapObjectData : IWaitData {
    WaitMapObjectActionType Type = WaitMapObjectActionType::Cleared;
    Guid Id;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&WaitMapObjectData::Type, &WaitMapObjectData::Id>; }
};

struct WaitDataPackage : ActData<ScenarioActor::Wait> {
    // Null until filled. The package then gives an empty text, and the log line of the act shows
    // the actor alone.
    std::shared_ptr<IWaitData> Action;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&WaitDataPackage::Action>; }
};

// WindowCloseAllData is the one kind listed for this base; a further one takes the next place in
// the windowActions table of ScenarioRecords.cpp.
struct IWindowActionData : ScenarioRecord {
    static constexpr auto members() { return describe(); }
};

struct WindowCloseAllData : IWindowActionData {
    std::string ToString() const override { return "[Close All]"; }
    static constexpr auto members() { return describe(); }
};

struct WindowDataPackage : ActData<ScenarioActor::Window> {
    std::shared_ptr<IWindowActionData> Action;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&WindowDataPackage::Action>; }
};

// --- analytics ---

struct IAnalyticsActionData : ScenarioRecord {
    static constexpr auto members() { return describe(); }
};

struct AnalyticsTutorialData : IAnalyticsActionData {
    // Being a double, it leaves room for a step between two whole ones, such as 2.5 between 2 and
    // 3.
    double Id = 0;  // a step of the first minutes

    std::string ToString() const override;
    static constexpr auto members() { return fields<&AnalyticsTutorialData::Id>; }
};

// Built in two levels like WaitDataPackage: the actor is fixed by the type, and what to report is
// told by the class behind Action.
struct AnalyticsDataPackage : ActData<ScenarioActor::Analytics> {
    std::shared_ptr<IAnalyticsActionData> Action;

    std::string ToString() const override;
    static constexpr auto members() { return fields<&AnalyticsDataPackage::Action>; }
};

}  // namespace game
