/*
 * Turns the steps of a scene, written in JSON, into a list of acts for the game to play.
 * ActsMaker::Make walks the steps, and AddStep looks up the first key of each act in Verbs, whose
 * function reads the keys through Words and packs a record; lines of a conversation are built by
 * Say instead. AddGroup then fills in the actor and a waiting flag and appends the acts to _acts.
 * Who takes part in a conversation and whether it is dark are remembered from step to step, so
 * steps have to be added in the order in which they play.
 */
#include "content/story/Acts.h"

#include <algorithm>
#include <set>

#include "engine/base/Contains.h"
#include "engine/scene/Binder.h"
#include "scenarios/records/GuidanceActs.h"
#include "scenarios/records/MapActs.h"

using namespace game;

namespace {

using Data = std::shared_ptr<IActData>;

// Puts a finished package behind the common base pointer, so that acts of different kinds fit in
// one list.
template <class Package>
Data Make(Package package) {
    return std::make_shared<Package>(std::move(package));
}
// Packs a record as the action of its actor.
template <class Package, class Action>
Data Do(Action action) {
    // The caller names only the package, and the type of the action follows from the argument. A
    // package that needs more than its action, such as a character's, can't be made this way.
    Package package;
    package.Action = std::make_shared<Action>(std::move(action));
    return Make(std::move(package));
}

// The prefix is what the enumerators have in common, as in Character_Tidewick.
CharacterType Who(Words& words, const char* name) {
    return words.One<CharacterType>(name, "Character_");
}
// Does what Do does, but fills in the character too. The verb's own key holds him: for {"Turn":
// "Tidewick", "To": ...} the name is "Turn".
template <class Record>
Data Character(Words& words, const char* name, Record action) {
    CharacterDataPackage package;
    package.CharacterId = Who(words, name);
    package.Action = std::make_shared<Record>(std::move(action));
    return Make(std::move(package));
}

// An act that only the hero's friends can do. Where he is missing, nobody is seen after the next load, and
// nothing can be cleared.
template <class Record>
Data Friend(Words& words, const char* name, Record action) {
    // Hide goes straight to Character instead, which is why it stays open to him.
    if (Who(words, name) == CharacterType::Character_Tidewick)
        throw std::runtime_error(
            "Tidewick can't leave or change his role, since nobody works without him, but he can hide");
    return Character(words, name, std::move(action));
}
// Even a value that the enum knows is refused unless it is one of these three. Enter and Become
// share this check.
NPCType Role(Words& words) {
    const NPCType role = words.One<NPCType>("Role");
    if (role != NPCType::Static && role != NPCType::Follower && role != NPCType::Helper)
        throw std::runtime_error("a Role can only be Static, Follower or Helper");
    return role;
}

// The hole that a lesson leaves in the dark: round on the map, a box around a control, or as the words say.
UserActionMaskDataPackage Mask(Words& words, const IActTargetData& target) {
    // Only the type of the target counts here, not its contents.
    const bool isControl = dynamic_cast<const UITargetData*>(&target);
    UserActionMaskDataPackage mask;
    const engine::Json& value = words.Value("Mask");
    mask.Enable = value.AsBool(true);
    // A string names the picture and goes before the choice by target, but the border mode below
    // still follows the target.
    mask.Image = value.IsString() ? value.AsString() : isControl ? "Hole_Box" : "Hole_Round";
    mask.BorderMode = isControl ? MaskBorderMode::Sliced : MaskBorderMode::Simple;
    mask.Offset = words.Pair("MaskOffset");
    mask.Scale = words.Pair("MaskScale", {1, 1});
    const engine::Vec2 size = words.Pair("MaskSize", {320, 320});
    // Fractions are cut off, not rounded: 99.9 becomes 99.
    mask.Size = {int(size.X), int(size.Y)};
    mask.SizeMode = MaskSizeMode::Custom;
    return mask;
}

// Plant and Harvest differ only in the type of the record and in the control that is dragged. Each
// name in the list becomes one target, in the order of the script.
template <class Record>
Data Fields(Words& words, const char* name, UILinkKey dragged) {
    Record action;
    for (const engine::Json& field : words.Value(name).Items())
        action.Targets.emplace_back().Id = words.IdOf(field.AsString());
    action.MovableObject.Key = dragged;
    return Do<UserActionDataPackage>(std::move(action));
}

// Waits for the window that is named. If the value is `true`, waits until any opens, or until all are closed.
Data AwaitWindow(Words& words, const char* name, WaitWindowActionType one, WaitWindowActionType any) {
    // Any value that isn't a string counts as the general wait, and the window's name then keeps
    // its default.
    const bool isOne = words.Value(name).IsString();
    WaitWindowData wait;
    wait.Type = isOne ? one : any;
    if (isOne) wait.Name = words.One<WindowType>(name, "UI_Window_");
    return Do<WaitDataPackage>(std::move(wait));
}

Data AwaitThing(Words& words, const char* name, WaitMapObjectActionType type) {
    WaitMapObjectData wait;
    wait.Type = type;
    wait.Id = words.Id(name);
    return Do<WaitDataPackage>(std::move(wait));
}

// An act by its first word, which says what is done.
struct Verb {
    const char* Name;
    // A plain function pointer, so the lambdas below can't capture anything. An act that needs the
    // state of ActsMaker, like Say, can't be in the table. The name is handed over because the
    // verb's key also carries its main value: for {"Zoom": 5, "Seconds": 2} Number(name) reads the
    // 5.
    Data (*Make)(Words& words, const char* name);
};

constexpr float SlideTime = 0.5f;  // of the black bars

// AddStep knows some of these names as well: those in Fades and Poses, all that begin with
// "Await", and "Dark", "Lock" and "Tap". Whoever adds or renames a verb has to look there too, or
// its checks pass the verb by.
const Verb Verbs[] = {
    // --- camera ---
    {"Look",
     [](Words& words, const char* name) {
         CameraMovementData move;
         const auto target = words.Target(name);
         // A target on the map has a position that can be copied. Anything else is handed over
         // whole, as the object to look at.
         if (const auto* cell = dynamic_cast<const MapTargetData*>(target.get())) {
             auto position = std::make_shared<CameraMovementPositionTargetData>();
             position->Position = cell->Position;
             move.Target = position;
         } else {
             auto object = std::make_shared<CameraMovementMapObjectTargetData>();
             object->MapObject = target;
             move.Target = object;
         }
         move.Duration = words.Number("Seconds", 1);
         const engine::Vec2 offset = words.Pair("Offset");
         move.Offset = {int(offset.X), int(offset.Y)};
         return Do<CameraDataPackage>(std::move(move));
     }},
    {"Zoom",
     [](Words& words, const char* name) {
         CameraZoomData zoom;
         zoom.Size = words.Number(name);
         zoom.Duration = words.Number("Seconds", 1);
         return Do<CameraDataPackage>(std::move(zoom));
     }},
    {"Follow",
     [](Words& words, const char* name) {
         CameraFollowData follow;
         follow.Character = Who(words, name);
         return Do<CameraDataPackage>(std::move(follow));
     }},
    {"FreeCamera",
     [](Words& words, const char* name) {
         words.Yes(name);
         return Do<CameraDataPackage>(CameraFreeData());
     }},

    // --- characters ---
    {"Walk",
     [](Words& words, const char* name) {
         CharacterMovementData move;
         move.Position = words.Cell("To");
         move.MoveType = MovingType::Walk;
         return Character(words, name, std::move(move));
     }},
    {"Put",
     [](Words& words, const char* name) {
         CharacterMovementData move;
         move.Position = words.Cell("To");
         // Both times get the full number: with 1 second each is 1, not a half. AddStep takes Put
         // for a fade only if Seconds is given.
         move.FadeTime = move.UnFadeTime = words.Number("Seconds");
         return Character(words, name, std::move(move));
     }},
    {"Turn",
     [](Words& words, const char* name) {
         CharacterRotationData turn;
         turn.Direction = words.One<MovementDirection>("To");
         return Character(words, name, std::move(turn));
     }},
    {"Think",
     [](Words& words, const char* name) {
         CharacterTooltipActionData tooltip;
         tooltip.Icon = words.Text("Of");
         // An empty icon takes the tooltip away, so one verb both sets and removes it.
         tooltip.TooltipActionType =
             tooltip.Icon.empty() ? CharacterTooltipActionType::Remove : CharacterTooltipActionType::Set;
         return Character(words, name, std::move(tooltip));
     }},
    {"Enter",
     [](Words& words, const char* name) {
         CharacterCreationData creation;
         const engine::Vec2Int cell = words.Cell("At");
         creation.Position = {float(cell.X), float(cell.Y)};
         // A role that is given goes through the same check as in Become; the default needs none.
         creation.NPCType = words.Has("Role") ? Role(words) : NPCType::Static;
         creation.SkinType = words.Text("Skin");
         return Character(words, name, std::move(creation));
     }},
    {"Leave", [](Words& words, const char* name) { return Friend(words, name, CharacterDestroyData()); }},
    {"Play",
     [](Words& words, const char* name) {
         CharacterAnimationData play;
         play.Animation = words.Text("Animation");
         // AddStep reads Loop as well, to know whether this animation has an end that must not be
         // cut off.
         play.Loop = words.Yes("Loop");
         play.Direction =
             words.Has("Facing") ? words.One<MovementDirection>("Facing") : MovementDirection::DownRight;
         return Character(words, name, std::move(play));
     }},
    {"Stop",
     [](Words& words, const char* name) {
         CharacterAnimationData stop;
         // Stop, Hide and Show fill the same record as Play and are told apart by Type, which Play
         // leaves at its default.
         stop.Type = CharacterAnimationType::Stop;
         return Character(words, name, std::move(stop));
     }},
    {"Hide",
     [](Words& words, const char* name) {
         CharacterAnimationData fade;
         fade.Type = CharacterAnimationType::Fade;
         fade.Time = words.Number("Seconds", 0.5f);
         return Character(words, name, std::move(fade));
     }},
    {"Show",
     [](Words& words, const char* name) {
         CharacterAnimationData fade;
         fade.Type = CharacterAnimationType::UnFade;
         fade.Time = words.Number("Seconds", 0.5f);
         return Character(words, name, std::move(fade));
     }},
    {"Become",
     [](Words& words, const char* name) {
         CharacterSetCompanionTypeData role;
         role.NpcType = Role(words);
         return Friend(words, name, std::move(role));
     }},
    {"Dress",
     [](Words& words, const char* name) {
         CharacterChangeSkinData skin;
         skin.Type = words.Text("Skin");
         return Character(words, name, std::move(skin));
     }},

    // --- the map ---
    {"Restore",
     [](Words& words, const char* name) {
         MapObjectDataPackage package;
         package.Target = std::make_shared<LocationIdTargetData>();
         package.Target->Id = words.Id(name);
         auto upgrade = std::make_shared<MapObjectUpgradeData>();
         upgrade->State = words.Whole("Stage");
         package.Action = upgrade;
         return Make(std::move(package));
     }},
    {"StopAnimal",
     [](Words& words, const char* name) {
         BlockAnimalData block;
         block.Type = words.One<MapAnimal>(name);
         return Do<AnimalDataPackage>(std::move(block));
     }},
    {"FreeAnimal",
     [](Words& words, const char* name) {
         UnBlockAnimalData free;
         free.Type = words.One<MapAnimal>(name);
         return Do<AnimalDataPackage>(std::move(free));
     }},

    // --- the stage ---
    {"Bars",
     [](Words& words, const char* name) {
         BlackBarsDataPackage bars;
         bars.Show = words.Yes(name);
         // The default is the time that AddBars uses, so bars moved by a script match those around
         // a story scene.
         bars.Duration = words.Number("Seconds", SlideTime);
         return Make(std::move(bars));
     }},
    {"Dark",
     [](Words& words, const char* name) {
         BlackoutDataPackage dark;
         // AddStep has read this value before and keeps it in _isDark, which outlasts the step.
         dark.Enable = words.Yes(name);
         dark.FadeTime = words.Number("Seconds", 1);
         dark.BackgroundLeft = words.Text("Left");
         dark.BackgroundRight = words.Text("Right");
         dark.Text = words.Key("Text");
         return Make(std::move(dark));
     }},
    {"Hud",
     [](Words& words, const char* name) {
         HudDataPackage hud;
         hud.Show = words.Yes(name);
         // Without an Item the field keeps its default, so that the package isn't narrowed to one
         // here.
         if (words.Has("Item")) hud.Item = words.One<HUDItem>("Item", "MainHUD");
         return Make(std::move(hud));
     }},
    {"Lock",
     [](Words& words, const char* name) {
         words.Yes(name);
         return Make(LockScreenDataPackage());
     }},
    {"HoldTimers",
     [](Words& words, const char* name) {
         TutorialTimerDataPackage timer;
         timer.Lock = words.Yes(name);
         return Make(timer);
     }},
    {"Film",
     [](Words& words, const char* name) {
         CutsceneDataPackage film;
         film.FileName = words.Text(name);
         // The kind isn't written in the script but read off the file name: whatever lacks this
         // prefix is taken for an engine scene.
         film.Type = film.FileName.starts_with("QV_VideoClip") ? CutsceneType::Video : CutsceneType::Engine;
         // [from, to, "TXT_..."]
         for (const engine::Json& line : words.Value("Subtitles").Items()) {
             SubtitleData& subtitle = film.Subtitles.emplace_back();
             subtitle.StartTime = float(line.Items().at(0).AsDouble());
             subtitle.EndTime = float(line.Items().at(1).AsDouble());
             // Equal times pass; only an end before the start is refused.
             if (subtitle.EndTime < subtitle.StartTime)
                 throw std::runtime_error("a subtitle ends before it begins");
             subtitle.Text = words.CheckKey(line.Items().at(2).AsString(), "Subtitles");
         }
         if (!film.Subtitles.empty()) {
             // One stripe serves all subtitles, pauses included: [0, 2] and [3, 5] give a stripe
             // from 0 to 5. It takes the first start and the last end as listed, so the subtitles
             // have to stand in order of time.
             SubstrateData& stripe = film.Substrates.emplace_back();
             stripe.StartTime = film.Subtitles.front().StartTime;
             stripe.EndTime = film.Subtitles.back().EndTime;
         }
         return Make(std::move(film));
     }},
    {"Wait",
     [](Words& words, const char* name) {
         WaitTimeData wait;
         wait.Duration = words.Number(name);
         return Do<WaitDataPackage>(std::move(wait));
     }},
    {"AwaitWindow",
     [](Words& words, const char* name) {
         return AwaitWindow(words, name, WaitWindowActionType::Open, WaitWindowActionType::OpenAny);
     }},
    {"AwaitClosed",
     [](Words& words, const char* name) {
         return AwaitWindow(words, name, WaitWindowActionType::Close, WaitWindowActionType::CloseAll);
     }},
    {"AwaitResource",
     [](Words& words, const char* name) {
         WaitResourceData wait;
         wait.Value = words.One<GameValue>(name);
         return Do<WaitDataPackage>(std::move(wait));
     }},
    {"AwaitCleared",
     [](Words& words, const char* name) {
         return AwaitThing(words, name, WaitMapObjectActionType::Cleared);
     }},
    {"AwaitProduct",
     [](Words& words, const char* name) {
         return AwaitThing(words, name, WaitMapObjectActionType::Product);
     }},
    {"CloseWindows",
     [](Words& words, const char* name) {
         words.Yes(name);
         return Do<WindowDataPackage>(WindowCloseAllData());
     }},
    {"Report",
     [](Words& words, const char* name) {
         AnalyticsTutorialData step;
         step.Id = words.Value(name).AsDouble();
         return Do<AnalyticsDataPackage>(std::move(step));
     }},

    // --- guidance ---
    {"Hint",
     [](Words& words, const char* name) {
         TutorialTooltipDataPackage bubble;
         bubble.Text = words.Key(name);
         bubble.Character = words.One<UICharacterType>("By", "QV_UI_Character_");
         // Anything other than exactly "right" means left.
         bubble.LeftSide = words.Text("Side") != "right";
         if (words.Has("At")) bubble.Position = words.One<TutorialTooltipPosition>("At");
         bubble.Offset = words.Pair("Offset");
         bubble.IsUITutorialTooltip = words.Yes("OverWindows");
         return Make(std::move(bubble));
     }},
    {"Arrow",
     [](Words& words, const char* name) {
         ArrowDataPackage arrow;
         arrow.Target = words.Target(name);
         arrow.Offset = words.Pair("Offset");
         arrow.Rotation = words.Number("Angle");
         arrow.Scale = words.Pair("Scale", {1, 1});
         return Make(std::move(arrow));
     }},
    {"Tap",
     [](Words& words, const char* name) {
         // Either bool asks for a tap anywhere, with neither target nor mask. AddStep makes the
         // same test to let such a tap pass in the dark, so the two have to agree.
         if (words.Value(name).IsBool()) return Do<UserActionDataPackage>(UserActionScreenClickData());
         UserActionClickData tap;
         tap.Target = words.Target(name);
         // The target has to be set before this, since Mask tells by it whether to cut a box or a
         // round hole.
         tap.Mask = Mask(words, *tap.Target);
         return Do<UserActionDataPackage>(std::move(tap));
     }},
    {"Collect",
     [](Words& words, const char* name) {
         UserActionCollectProductData tap;
         tap.Target = words.Target(name);
         tap.Mask = Mask(words, *tap.Target);
         return Do<UserActionDataPackage>(std::move(tap));
     }},
    {"Hold",
     [](Words& words, const char* name) {
         UserActionLongTapData tap;
         tap.Target.Id = words.Id(name);
         tap.Mask = Mask(words, tap.Target);
         return Do<UserActionDataPackage>(std::move(tap));
     }},
    {"Craft",
     [](Words& words, const char* name) {
         words.Yes(name);
         UserActionCraftData craft;
         craft.MovableObject.Key = UILinkKey::Window_Craft_MovableObject;
         craft.Target.Key = UILinkKey::Window_Craft_CraftSlot;
         return Do<UserActionDataPackage>(std::move(craft));
     }},
    {"Build",
     [](Words& words, const char* name) {
         UserActionBuildingData build;
         // A bool takes the general key of the building store, while a string names the control
         // that is to be dragged.
         build.MovableObject.Key = words.Value(name).IsBool() ? UILinkKey::Window_BuildingStore_MovableObject
                                                              : words.One<UILinkKey>(name);
         build.TargetWindow = WindowType::UI_Window_BuildingPlacement;
         return Do<UserActionDataPackage>(std::move(build));
     }},
    {"Plant",
     [](Words& words, const char* name) {
         return Fields<UserActionPlantData>(words, name, UILinkKey::Window_PlantContainer_MovableObject);
     }},
    {"Harvest",
     [](Words& words, const char* name) {
         return Fields<UserActionHarvestData>(words, name, UILinkKey::Window_HarvestReap_MovableObject);
     }},
};

}  // namespace

// Builds the whole scene. In a story scene the black bars come in before the first step and go
// after the last, around everything in between.
std::vector<ScenarioAct> ActsMaker::Make(const engine::Json& steps) {
    if (_isStoryScene) AddBars(true);
    // A step is a list of acts that belong together. An act that stands alone is wrapped in a list
    // of one, so AddStep sees only lists.
    for (const engine::Json& step : steps.Items())
        AddStep(step.IsArray() ? step.Items() : engine::Json::Array{step});
    // A conversation that lasts through the final step is still open here. It has to be closed
    // before the bars go, or the closing act would come after them.
    EndConversation();
    // By now _isDark holds what the last Dark in the script said.
    if (_isDark) throw std::runtime_error("it ends in the dark: add {\"Dark\": false} at its end");
    if (_isStoryScene) AddBars(false);
    // A plain return would copy, since _acts is a member and not a local. The maker is left
    // without acts.
    return std::move(_acts);
}

// Checks and builds the acts of one step. They are gathered in a list of their own and reach _acts
// only at the end, so the act that closes a conversation, which is appended at once, comes before
// them. An empty step adds no act of its own but still ends a conversation.
void ActsMaker::AddStep(const engine::Json::Array& step) {
    // If one act of a step cuts off the fade or animation of another, the scene may wait for ever. "Walk"
    // counts as a fade, since a character who has far to go is there at once, which cuts off a fade.
    constexpr std::string_view Fades[] = {"Put", "Walk", "Hide", "Show", "Leave"};
    constexpr std::string_view Poses[] = {"Play", "Turn", "Stop", "Leave"};
    std::set<std::string> fading, playing;
    std::vector<ScenarioAct> acts;
    const auto has = [&](const char* name) {
        return std::ranges::any_of(step, [&](const engine::Json& act) { return act.Find(name); });
    };
    // Both are asked of the whole step before an act is built, so the order inside the step makes
    // no difference: a Lock that stands last also rules out a tap on a target before it.
    const bool isTalk = has("Say"), isLocked = has("Lock");
    // The dark counts for its whole step too, so {"Dark": false} allows a tap on a target in the
    // same step. Without a Dark in the step the earlier state goes on.
    for (const engine::Json& act : step)
        if (const engine::Json* dark = act.Find("Dark")) _isDark = dark->AsBool();
    int asked = 0;  // acts that wait for the player while somebody speaks
    if (!isTalk) EndConversation();
    for (const engine::Json& source : step) {
        if (source.Members().empty()) throw std::runtime_error("an act is empty");
        Words words = _wordsOf(source);
        // The verb has to be the first key of its act. Its value is the character where the verb
        // is about one, and only then is it read as a string here.
        const auto& [name, who] = source.Members().front();
        const auto isOneOf = [&](const auto& verbs) { return Contains(verbs, name); };
        // Each act is held against those before it in the step: Hide and then Walk for the same
        // character throws, while for two different ones it passes.
        if ((isOneOf(Fades) && fading.contains(who.AsString())) ||
            (isOneOf(Poses) && playing.contains(who.AsString())))
            throw std::runtime_error(who.AsString() + " can't do two things at once");
        // Noted only after the check, so an act doesn't clash with itself. A Put without Seconds
        // has no fade that could be cut off, but it can cut off another: Put and then Hide passes,
        // Hide and then Put throws.
        if (isOneOf(Fades) && (name != "Put" || source.Find("Seconds"))) fading.insert(who.AsString());
        // A loop has no end to wait for, so cutting it off does no harm and it isn't noted.
        if (name == "Play" && !source["Loop"].AsBool()) playing.insert(who.AsString());
        ScenarioAct& act = acts.emplace_back();
        if (name == "Say") act.Data = Say(words);
        // The search goes on after a match, so the names in the table have to differ; a second
        // entry of the same name would replace the data of the first.
        for (const Verb& verb : Verbs)
            if (name == verb.Name) act.Data = verb.Make(words, verb.Name);
        if (!act.Data) throw std::runtime_error("there is no act \"" + name + "\"");
        // The window of a conversation stays open until the next step and takes all touches, so the player
        // can't be asked for anything else.
        const bool isForPlayer =
            name == "Say" || name.starts_with("Await") || act.Data->GetActor() == ScenarioActor::UserAction;
        // Say itself counts as the first, so a second Say or an AwaitWindow beside it throws,
        // while a Wait or a Walk passes. In a step without Say nothing is counted.
        if (isTalk && isForPlayer && ++asked > 1)
            throw std::runtime_error("\"" + name + "\" can't happen while somebody speaks");
        // The dark and the lock take all touches, so only a tap anywhere can be asked for. Work on the map
        // goes on.
        const bool isWork = name == "AwaitCleared" || name == "AwaitProduct";
        // Say needs touches as well, so nobody can speak in the dark or beside a Lock.
        const bool needsTouches = isForPlayer && !isWork && !(name == "Tap" && source[name].IsBool());
        if (_isDark && needsTouches)
            throw std::runtime_error("\"" + name +
                                     "\" can't happen in the dark: add {\"Dark\": false} before it");
        if (isLocked && needsTouches)
            throw std::runtime_error("\"" + name +
                                     "\" can't happen beside \"Lock\", which takes all touches");
        // The flag is on unless the script says GoOn, so a forgotten GoOn makes the scene wait
        // rather than run ahead.
        act.WaitForCompletion = !words.Yes("GoOn");
        words.Check();
    }
    AddGroup(std::move(acts));
}

void ActsMaker::AddGroup(std::vector<ScenarioAct> acts) {
    for (ScenarioAct& act : acts) {
        // The actor is read from the data, so this has to come before the act is moved away.
        act.Actor = act.Data->GetActor();
        // Only the last act of a group gets this flag: three acts get false, false, true, and a
        // single one gets true. The addresses can be compared throughout, since the push below
        // moves the contents out but leaves the elements where they are.
        act.WaitForPrevious = &act == &acts.back();
        _acts.push_back(std::move(act));
    }
}

// Adds an act that the maker itself needs, as a group of one, so both of its waiting flags are
// true.
void ActsMaker::AddAct(Data data) {
    std::vector<ScenarioAct> acts(1);
    acts[0].Data = std::move(data);
    acts[0].WaitForCompletion = true;
    AddGroup(std::move(acts));
}

void ActsMaker::AddBars(bool show) {
    BlackBarsDataPackage bars;
    bars.Show = show;
    bars.Duration = SlideTime;
    // The colons are needed, since inside the class the member Make hides the free function.
    AddAct(::Make(bars));
    // AddAct has just set this to true, so it can only be changed afterwards, on the act at the
    // end of the list. Bars that go out keep the wait.
    _acts.back().WaitForCompletion = !show;  // the scene goes on while the bars come in
}

// --- conversations ---

// Whoever has spoken stays on the screen and listens, until somebody else takes the place.
Data ActsMaker::Say(Words& words) {
    DialogueDataPackage line;
    line.TextData->Text = words.Key("Say");
    if (words.Has("Picture")) {
        line.CentralImage = std::make_shared<DialogueCentralImage>();
        line.CentralImage->Image = words.Text("Picture");
    }
    if (words.Has("Background")) line.Backgrounds.push_back({words.Text("Background"), {}});

    const auto name = words.One<UICharacterType>("By", "QV_UI_Character_");
    // The map is keyed by side, so a speaker has to be searched for by name.
    const auto known =
        std::ranges::find(_speakers, name, [](const auto& entry) { return entry.second.ActorName; });
    // Whoever is on the screen keeps his side unless the script names another. A newcomer without
    // a Side takes the left place, even from somebody who stands there; with "right" he leaves the
    // one on the left as a listener.
    DialogueSide side = known == _speakers.end() ? DialogueSide::left : known->first;
    if (words.Has("Side")) side = words.One<DialogueSide>("Side");
    // Without this, a speaker who changes sides would stand on both. The side was copied out
    // before, because erasing makes the iterator invalid.
    if (known != _speakers.end() && known->first != side) _speakers.erase(known);

    // Everybody is made a listener first and the speaker is set after that, so exactly one of them
    // talks in each line.
    for (auto& [where, speaker] : _speakers) {
        speaker.IsTalking = false;
        speaker.Emotion = "Quest_Default";
    }
    DialogueActorData& speaker = _speakers[side];
    speaker.ActorName = name;
    speaker.Side = side;
    speaker.Emotion = words.Has("Mood") ? words.Text("Mood") : "Dialogue_Default";
    speaker.IsTalking = true;
    if (words.Has("Skin")) speaker.SkinName = words.Text("Skin");
    speaker.ShowSkin = !speaker.SkinName.empty();
    // Each line carries everybody on the screen, the listeners too, and not just what has changed
    // since the line before.
    for (const auto& [where, actor] : _speakers)
        line.Actors.push_back(actor);
    return ::Make(std::move(line));
}

void ActsMaker::EndConversation() {
    // Each step without Say calls this, so it must add nothing when no conversation is open.
    // Forgetting the speakers lets the next conversation begin with empty places and keeps a
    // second close from being added.
    if (_speakers.empty()) return;
    _speakers.clear();
    DialogueDataPackage close;
    close.CloseDialogue = true;
    AddAct(::Make(std::move(close)));
}
