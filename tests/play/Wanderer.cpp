/*
 * Plays the game at random, one weighted action at a time, and throws when the check after an
 * action finds something wrong. Act draws an action from the table, lets GoOnAfterEnd bring the
 * game back to a playable state, and only then tells what changed and checks the rules. A game
 * that quits, is killed or restarts ends a life; Live then builds the next one on a copy of the
 * old data folder, with the clock moved on to where it was. The server shares this simulated time
 * through _now. Choices are drawn from _random, so adding, removing or reordering draws changes
 * what a seed does.
 */
#include "play/Wanderer.h"

#include <algorithm>
#include <numeric>
#include <stdexcept>

#include "core/Settings.h"
#include "core/data/StorageManager.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "location/player/LocationManagementHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "play/Newcomer.h"
#include "play/OtherDesign.h"
#include "scenarios/ImpatientFinger.h"
#include "scenarios/Onlooker.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "support/FailingDisk.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/location/WindowEditorMap.h"

namespace game {
namespace {

constexpr Vec2 Screen{1280, 720};

// Fetched again at each call rather than kept, because a restart replaces the managers; HasEnded
// recognises a restart by that very change.
ManagersContexts& Managers() {
    return *Context::Managers();
}

}  // namespace

// Weights count relative to their sum, now 277, so impatient tapping comes up in 60 of 277 draws,
// about 22 %. Act adds them up itself, so an entry can be added or reweighted here alone, though
// that changes what existing seeds do.
const Wanderer::Action Wanderer::Actions[] = {
    {"taps and drags impatiently", 60, &Wanderer::TapImpatiently},
    {"taps a thing on the map", 40, &Wanderer::TapObject},
    {"fumbles with several fingers", 25, &Wanderer::Fumble},
    {"plays along", 20, &Wanderer::PlayAlong},
    {"clears debris", 20, &Wanderer::ClearDebris},
    {"opens what the HUD offers", 15, &Wanderer::OpenHud},
    {"moves a thing on the map", 12, &Wanderer::MoveObject},
    {"puts a thing away", 10, &Wanderer::PutAway},
    {"looks around", 10, &Wanderer::LookAround},
    {"presses back", 10, &Wanderer::PressBack},
    {"waits", 8, &Wanderer::Wait},
    {"comes to rest", 6, &Wanderer::Rest},
    {"does what the story asks", 6, &Wanderer::DoQuest},
    {"stays away", 5, &Wanderer::StayAway},
    {"takes a call", 4, &Wanderer::TakeCall},
    {"goes on while the disk fails", 4, &Wanderer::FailDisk},
    {"loses or finds the network", 4, &Wanderer::SwitchNetwork},
    {"has a bad connection", 4, &Wanderer::SpoilAnswers},
    {"sails", 3, &Wanderer::Sail},
    {"buys gems and energy", 3, &Wanderer::Buy},
    {"has to start again", 2, &Wanderer::Restart},
    {"gets another configuration", 2, &Wanderer::DesignAnew},
    {"quits", 2, &Wanderer::Quit},
    {"is killed", 2, &Wanderer::Die},
};

Wanderer::Wanderer(uint64_t seed, Teller teller)
    : _random(seed), _tell(std::move(teller)), _hasOtherDesign(seed % 3 == 2) {
    // Whatever draws from the shared generator must repeat with the seed too, not just the draws
    // from _random.
    Random::Shared().Seed(seed);
    // Has to come before the server starts, since it may put another configuration file into
    // _options.
    DesignAnew();
    // _server is still empty here, so this call starts it; each later call toggles it.
    SwitchNetwork();
    // Keeps the port of this first start. A server that comes back is built from _options again,
    // and the addresses below are set just once.
    _options.Port = _server->Port();
    Settings::Set("hosts/production", _server->Url() + "api/");
    Settings::Set("hosts/ping", _server->Url());
    TakeShippedSettings("links");
    Live(true);
}

Wanderer::~Wanderer() {
    Settings::Set("hosts/production", "");
    Settings::Set("hosts/ping", "");
}

void Wanderer::Act() {
    const int sum = std::accumulate(std::begin(Actions), std::end(Actions), 0,
                                    [](int all, const Action& action) { return all + action.Weight; });
    // Int excludes its upper bound, so choice is at most sum - 1 and the loop below stops within
    // the table.
    int choice = _random.Int(0, sum);
    const Action* action = Actions;
    // Takes weights off until the choice falls below zero. With 110: 50 is left after the first
    // entry, 10 after the second, and the third, with 25, makes it -15, so the player fumbles.
    while ((choice -= action->Weight) >= 0)
        ++action;
    _tell(action->Name);
    (this->*action->Do)();
    // Must come before the telling and the check, which both look at the running game and would
    // otherwise meet one that has ended or is still loading.
    GoOnAfterEnd();
    TellChange();
    Check(Rule::Holds::Always);
}

void Wanderer::TellChange() {
    const WindowType window = Managers().WindowsManager->CurrentType();
    std::string now(NameOf(window));
    if (Managers().Scenarios->Director().IsAnyActiveScenarioExist()) now += ", a scene plays";
    // Remembers the last line told, so that a step without a change of window or scene stays
    // silent.
    if (now == _shown) return;
    _shown = now;
    _tell("    -> " + now);
}

void Wanderer::Check(Rule::Holds when) {
    // The failing disk brings complaints, which are no mistake.
    if (_complaints.Text.find("Input/output error") != std::string::npos) _complaints.Text.clear();
    // Joins what was complained about during the action, such as the gems in OnSpent, with the
    // rules broken right now, so that one exception carries both.
    const std::string wrong = _complaints.Text + BrokenRules(*_game, when);
    if (!wrong.empty()) throw std::runtime_error(wrong);
}

void Wanderer::PlaySensibly(int quests) {
    _tell("plays sensibly");
    Newcomer player(*_game);
    for (; quests > 0 && !player.IsStoryOver(); --quests) {
        if (_hasOtherDesign) Buy();  // seeds may cost gems
        _tell("  " + player.DoQuest());
    }
    Check(Rule::Holds::Always);
}

// --- with the fingers ---

void Wanderer::TapImpatiently() {
    ImpatientFinger(*_finger, _random).Act();
}

// Picks evenly among the objects that still exist, can be interacted with and satisfy isWanted,
// which is asked last and so never sees a destroyed one. Returns null when nothing fits, and
// callers must expect that.
MapObjectBase* Wanderer::SomeObject(const std::function<bool(MapObjectBase&)>& isWanted) {
    if (!_game->Data().View()) return nullptr;  // on the way to another island
    std::vector<MapObjectBase*> objects = _game->Data().World().GetAllInChildren<MapObjectBase>();
    std::erase_if(objects, [&](MapObjectBase* object) {
        return object->IsDestroyed() || !object->Interactable() || !isWanted(*object);
    });
    return objects.empty() ? nullptr : objects[size_t(_random.Int(0, int(objects.size())))];
}

// Where the object is on the screen when the camera has come; it may be gone by then.
std::optional<Vec2> Wanderer::LookAt(const MapObjectBase& object) {
    // Moving the camera lets the game run, and the object may be destroyed meanwhile. The Ref
    // notices this, while the plain reference would dangle.
    const Ref<const MapObjectBase> seen(&object);
    _finger->LookAt(object);
    return seen ? std::optional(Finger::On(*seen)) : std::nullopt;
}

void Wanderer::TapObject() {
    // Most of what stands there is debris.
    const bool isDebris = _random.Int(0, 4) == 0;
    // Wants debris in one of four cases and anything but debris in the others; an even pick among
    // all objects would hit little else than debris.
    const MapObjectBase* object = SomeObject([&](const MapObjectBase& each) {
        return isDebris == (dynamic_cast<const MapObjectDebris*>(&each) != nullptr);
    });
    if (!object) return;
    _tell("  " + object->Type());
    const std::optional<Vec2> place = LookAt(*object);
    if (!place) return;
    for (int taps = _random.Int(1, 4); taps > 0; --taps)
        _finger->Touch(*place, _random.Float(0, 0.5f));
    _finger->Wait(_random.Float(0, 2));
}

void Wanderer::MoveObject() {
    const MapObjectBase* object = SomeObject([](const MapObjectBase& each) { return each.IsMovable(); });
    if (!object) return;
    _tell("  " + object->Type());
    const std::optional<Vec2> place = LookAt(*object);
    if (!place) return;
    // The drag starts where the finger was held, so that it takes hold of the same object.
    _finger->Hold(*place, _random.Float(0.3f, 2));
    _finger->Drag({*place, {_random.Float(0, Screen.X), _random.Float(0, Screen.Y)}});
}

// Stores or sells something.
void Wanderer::PutAway() {
    const MapObjectBase* object = SomeObject([](const MapObjectBase& each) {
        return each.IsMovable() && (each.IsStorable() || each.IsCanBeSold());
    });
    if (!object) return;
    _tell("  " + object->Type());
    const std::optional<Vec2> place = LookAt(*object);
    if (!place) return;
    _finger->Hold(*place);
    WindowsManager& windows = *Managers().WindowsManager;
    // The hold need not open the editor. The cast below relies on this test, as the view has that
    // type only for this window.
    if (windows.CurrentType() != WindowType::UI_Window_EditorMap) return;
    auto& view = static_cast<WindowEditorMapView&>(windows.Provider().TryGet(windows.CurrentType())->View());
    // Either button is equally likely, and an inactive one is left alone: the object may be
    // storable but not for sale, or the other way round.
    const Button& button = *(_random.Int(0, 2) == 0 ? view.SellButton : view.StorageButton);
    if (button.IsActive()) _finger->Tap(Finger::On(button));
    // Selling may ask first; three impatient taps then answer that window or miss it.
    if (windows.CurrentType() != WindowType::UI_Window_MapObjectSell) return;
    for (int i = 0; i < 3; ++i)
        TapImpatiently();
}

void Wanderer::OpenHud() {
    using enum UILinkKey;
    // The shop stands here twice and is thus drawn in 2 of 15 cases, the others in 1 of 15.
    constexpr UILinkKey Buttons[] = {
        HUD_Adventure_Challenge_Button, HUD_Avatar_Button,   HUD_Boom_Button, HUD_Energy_Button,
        HUD_EventTasksButton,           HUD_Gift_Button,     HUD_Map_Button,  HUD_Hard_Currency_Button,
        HUD_Inventory_Button,           HUD_Settings_Button, HUD_Shop_Button, HUD_Shop_Button,
        HUD_Soft_Currency_Button,       HUD_Tasks_Button,    HUD_TopScore};
    const Component* button =
        Managers().UILinkStorageManager->Get(Buttons[size_t(_random.Int(0, int(std::size(Buttons))))]);
    if (!button || !button->IsActive()) return;
    _finger->Tap(Finger::On(*button));
    // A tap may quit or restart the game, and then nothing more may be touched in this life.
    for (int i = _random.Int(1, 8); i > 0 && !HasEnded(); --i)
        TapImpatiently();
}

Vec2 Wanderer::SomePlace() {
    // Aims at an object in one of three cases, without moving the camera to it, and falls back to
    // a random place if there is none.
    if (_random.Int(0, 3) == 0) {
        if (const MapObjectBase* object = SomeObject([](const MapObjectBase&) { return true; }))
            return Finger::On(*object);
    }
    return ImpatientFinger(*_finger, _random).Somewhere();
}

// Each finger taps, holds and drags by itself.
void Wanderer::Fumble() {
    struct Touching {
        bool IsDown = false;
        int Left = 0;  // frames until it does something else
        Vec2 At, Way;
    } fingers[3];
    // Two or three fingers, which is as many as the array holds.
    const int count = _random.Int(2, 4);
    // Counts down to frame 0, which is kept for lifting: fingers that are down are released and
    // none is pressed, so no touch is left over when the loop runs to its end.
    for (int frame = _random.Int(20, 200); frame >= 0; --frame) {
        for (int i = 0; i < count; ++i) {
            Touching& finger = fingers[i];
            // While the finger is down, Left counts its remaining frames. With Left at 2 it moves
            // in two frames and is released in the third.
            if (finger.IsDown && (finger.Left == 0 || frame == 0)) {
                finger.IsDown = false;
                finger.Left = _random.Int(0, 30);
                Engine::Input().Release(finger.At, i);
            } else if (finger.IsDown) {
                --finger.Left;
                finger.At = finger.At + finger.Way;
                if (finger.Way != Vec2()) Engine::Input().Move(finger.At, i);
            } else if (finger.Left-- <= 0 && frame > 0) {
                finger.IsDown = true;
                finger.At = SomePlace();
                finger.Left = _random.Int(0, 60);
                // Half of the touches stay in place and send no moves, which makes them taps or
                // holds instead of drags.
                finger.Way =
                    _random.Int(0, 2) == 0 ? Vec2() : Vec2{_random.Float(-15, 15), _random.Float(-15, 15)};
                Engine::Input().Press(finger.At, i);
            }
        }
        _game->Step();
        if (HasEnded()) return;
    }
    _finger->Wait(0.5);
}

// Usually another finger holds something while the player leaves, and is lifted on the way.
void Wanderer::HoldSomething() {
    if (_random.Int(0, 4) == 0) return;
    const MapObjectBase* object =
        _random.Int(0, 4) == 0 ? nullptr
                               : SomeObject([](const MapObjectBase& each) { return each.IsMovable(); });
    // No object means a random place on the screen, either by choice or because nothing movable
    // was found.
    _tell("  holds " + (object ? object->Type() : "a button"));
    const std::optional<Vec2> place = object ? LookAt(*object) : std::nullopt;
    const Vec2 at = place ? *place : ImpatientFinger(*_finger, _random).Somewhere();
    Engine::Input().Press(at, 1);
    _finger->Wait(_random.Float(0, 0.5f));
    // Set only after the wait, so that OnFrame can't lift the finger before the player has begun
    // to leave. Until it is lifted, GoOnAfterEnd keeps stepping.
    _held = at;
}

// Runs with each update of the game, once Live has subscribed it. It hands the game's time to the
// server, and lifts the held finger with a chance of 1 in 60 per frame, so after about 60 frames
// on average.
void Wanderer::OnFrame() {
    _now = _game->Clock->SteadyUtc().Ticks;
    if (!_held || _random.Int(0, 60) != 0) return;
    _tell("  lets go of it");
    Engine::Input().Release(*_held, 1);
    _held.reset();
}

void Wanderer::LookAround() {
    std::vector<Vec2> way;
    for (int i = _random.Int(2, 5); i > 0; --i)
        way.push_back({_random.Float(0, Screen.X), _random.Float(0, Screen.Y)});
    _finger->Drag(way);
}

void Wanderer::PressBack() {
    Engine::Input().Tap(Key::Escape);
    _finger->Wait(_random.Float(0, 1));
}

void Wanderer::ClearDebris() {
    // Now and then the player goes on until the energy is used up.
    for (int i = _random.Int(0, 10) == 0 ? 80 : _random.Int(1, 6); i > 0; --i) {
        const MapObjectBase* object = SomeObject([](const MapObjectBase& each) {
            const auto* debris = dynamic_cast<const MapObjectDebris*>(&each);
            // Takes only debris that the present energy can clear. As energy runs out fewer pieces
            // qualify, and with none left SomeObject returns null and ends the loop.
            return debris && debris->HP() <= Managers().GameValuesManager->All().Get(GameValue::Energy);
        });
        if (!object) return;
        const std::optional<Vec2> place = LookAt(*object);
        if (!place) return;
        _finger->Touch(*place, 0.2);
        _finger->Touch(*place, _random.Float(0, 3));
        // A window now covers the map, so further touches would land on it and not on debris.
        if (Managers().WindowsManager->CurrentType() != WindowType::None) return;
    }
}

void Wanderer::PlayAlong() {
    Onlooker onlooker(*_game, *_finger);
    onlooker.Skips = _random.Int(0, 2) == 0;
    // Bounded, since a scene may go on for longer than 20 acts; the next actions then meet it
    // still playing.
    for (int i = 0; i < 20 && Managers().Scenarios->Director().IsAnyActiveScenarioExist(); ++i)
        onlooker.Act();
}

// --- sensibly ---

void Wanderer::DoQuest() {
    Newcomer player(*_game);
    if (!player.IsStoryOver()) _tell("  " + player.DoQuest());
}

void Wanderer::Sail() {
    const LocationManagementHandler& islands = _game->Locations().Management();
    std::vector<LocationType> open;
    // Leaves out the current island as well as locked and closed ones, and sub-locations, which
    // aren't destinations of their own here.
    for (const LocationType island : ValuesOf<LocationType>())
        if (island != LocationType::Location_None && island != islands.CurrentLocationType() &&
            !islands.IsLocked(island) && !islands.IsClosed(island) &&
            !LocationManagementHandler::IsSubLocation(island))
            open.push_back(island);
    if (open.empty()) return;
    const LocationType island = open[size_t(_random.Int(0, int(open.size())))];
    _tell("  to " + std::string(NameOf(island)));
    Newcomer player(*_game);
    player.Settle();
    const Component* home = Managers().UILinkStorageManager->Get(UILinkKey::HUD_HomeButton);
    if (island == LocationType::Location_01 && home && home->IsActive()) {
        // Taken before HoldSomething, which lets frames pass and may move the camera.
        const Vec2 at = Finger::On(*home);
        HoldSomething();
        // Returns while the journey is just beginning; GoOnAfterEnd, called by Act, steps until
        // the island has loaded.
        return _finger->Touch(at, 0.1);
    }
    try {
        player.Travel(island);
    } catch (const IslandIsClosed&) {
        _tell("  which has closed");
    }
}

void Wanderer::Rest() {
    // Workers may still be busy, and rewards may still fly.
    for (int i = 0; i < 20; ++i) {
        Newcomer(*_game).Settle();
        // Tries up to 20 times with a second in between, and is content with the first time that
        // nothing is broken. Only what persists through all of them is reported by the check
        // below.
        if (BrokenRules(*_game, Rule::Holds::AtRest).empty()) return;
        _finger->Wait(1);
    }
    Check(Rule::Holds::AtRest);
}

// --- with the phone ---

void Wanderer::TakeCall() {
    Engine::Input().Push({.What = InputEvent::Kind::Paused});
    // The game must notice the pause before the clock jumps; otherwise the time away would look
    // like one long frame of play.
    _game->Step();
    Pass(Duration::Seconds(_random.Float(1, 600)));
    Engine::Input().Push({.What = InputEvent::Kind::Resumed});
    _finger->Wait(0.5);
}

void Wanderer::FailDisk() {
    const auto how = _random.Int(0, 2) == 0 ? FailingDisk::Fails::Once : FailingDisk::Fails::ForGood;
    FailingDisk disk(_game->DataFolder + '/', _random.Int(0, 40), how, FailingDisk::Operations::Changing);
    for (int i = _random.Int(1, 8); i > 0 && !HasEnded(); --i) {
        TapObject();
        TapImpatiently();
    }
    // Dying here leaves the game while the disk still fails, as disk lives until the end of this
    // function.
    if (!HasEnded() && _random.Int(0, 3) == 0) Die();
    if (!_hasQuit) return;
    _isDiskFailing = true;
    // Called here and not left to Act, so that the next life starts with the failing disk still in
    // place. The flag keeps the belongings from being compared, because saving may have failed.
    GoOnAfterEnd();
    _isDiskFailing = false;
}

// The server goes, or comes back with all that it knew.
void Wanderer::SwitchNetwork() {
    if (_server) return _server.reset();
    _server.emplace(_options);
}

void Wanderer::SpoilAnswers() {
    if (!_server) return;
    server::Fault fault{.Times = _random.Int(1, 6)};
    (_random.Int(0, 2) == 0 ? fault.Drop : fault.Damage) = true;
    if (_random.Int(0, 3) == 0) fault.Status = 500;
    _server->GetFaults().Add(fault);
}

// Time passes for the phone and the server.
void Wanderer::Pass(Duration time) {
    _game->Clock->Advance(time);
    // Updated at once, since OnFrame would do so only with the next frame and the server could
    // still answer with the old time.
    _now = _game->Clock->SteadyUtc().Ticks;
}

void Wanderer::StayAway() {
    // Half of the absences last 1 to 299 minutes, the others 5 to 99 hours, so that both short
    // timers and whole days run out.
    const Duration time = _random.Int(0, 2) == 0 ? Duration::Minutes(_random.Int(1, 300))
                                                 : Duration::Hours(_random.Int(5, 100));
    _tell(Format("  for {0} minutes", int(time.TotalSeconds() / 60)));
    Engine::Input().Push({.What = InputEvent::Kind::Paused});
    _game->Step();
    Pass(time);
    Engine::Input().Push({.What = InputEvent::Kind::Resumed});
    _finger->Wait(1);
}

void Wanderer::Wait() {
    // Uses frames of a whole second, far longer than usual ones, so timers and animations must
    // cope with big steps.
    for (int i = 0; i < 100; ++i)
        _game->Step(Duration::Seconds(1));
}

void Wanderer::Buy() {
    Managers().GameValuesManager->All().Add(GameValue::Hard, 200, true);
    Managers().GameValuesManager->All().Add(GameValue::Energy, 200, true);
    _game->Step();
}

// As when the server asks for another login.
void Wanderer::Restart() {
    // The finger goes down first, so that its release falls into the restart.
    HoldSomething();
    _game->States().SetCurrent(GameState::Restart);
}

void Wanderer::Quit() {
    HoldSomething();
    // The end is noticed through OnQuit, which Live has subscribed to the game's QUIT signal.
    Engine::Quit();
    _game->Step();
}

void Wanderer::Die() {
    // Only marks the end and tells the game nothing, unlike Quit. GoOnAfterEnd then starts the
    // next life from what is on the disk at that moment.
    _hasQuit = true;
}

// The running game hears of the new configuration with the server's next answer, and then fetches it.
void Wanderer::DesignAnew() {
    if (!_hasOtherDesign) return;
    _options.ConfigurationFile = _folder / "design.json";
    WriteFile(_options.ConfigurationFile,
              DesignOtherwise(ReadFile(BUILD_FOLDER "/design.json").value(), _random,
                              [this](const std::string& change) { _tell("  where " + change); }));
}

// Complains about gems that are spent right after others: nobody means that.
void Wanderer::OnSpent(const GameValueSpending& spending) {
    if (spending.Key != GameValue::Hard || spending.Amount <= 0) return;
    const DateTime now = _game->Clock->SteadyUtc();
    if ((now - _lastGems).TotalSeconds() < 0.4)
        _complaints.Text +=
            Format("{0} gems were spent for {1} at once after others\n", spending.Amount, spending.TriggerId);
    // Moves on even after a complaint, so each spending is measured against the one right before
    // it: at 10.0, 10.3 and 10.6 seconds, the second and the third are both reported.
    _lastGems = now;
}

// The player may be on the way to another island, or may have left the game, or it restarts by itself.
void Wanderer::GoOnAfterEnd() {
    const auto isPlaying = [&] {
        return !HasEnded() && _game->States().Current() == GameState::Renovation &&
               !_game->States().Transitioning() && _game->Locations().Loader().IsLoaded();
    };
    // Also waits for a held finger to be lifted, even if the game is already playable. The limit
    // keeps a game that never becomes playable from hanging the run; such a game is started again
    // below.
    for (int i = 0; i < 1000 && !HasEnded() && (_held || !isPlaying()); ++i)
        _game->Step();
    if (isPlaying()) return;
    // The game has replaced its managers by itself, so the belongings of the old ones can no
    // longer be read for a comparison.
    if (Context::Managers() != _managers) return Live(false);
    const StorageManager& storage = *Managers().StorageManager;
    // Must be worked out before Live, which destroys the game that storage belongs to. Without a
    // dependable save, a difference between the lives proves nothing.
    const bool isSaved =
        !_isDiskFailing && !storage.IsFailing() && storage.CanSave() && !IsFuseBurning(*_game);
    const std::string before = Belongings(true);
    Live(false);
    // What the player owned when the game ended must be there again after loading, even if the
    // game was killed.
    if (isSaved && Belongings(false) != before)
        throw std::runtime_error("It was " + before + "\nand is now " + Belongings(false));
}

// Starts the game; if it isn't new, with what the last life has left on the disk.
void Wanderer::Live(bool isNew) {
    const std::string folder = _folder / std::to_string(++_lives);
    if (!isNew) {
        std::filesystem::create_directories(folder);
        // Copies while the old game still exists, so what it may write during its destruction
        // doesn't reach the new folder. Downloads is a directory and fails the first test, then
        // isn't a regular file either, so it is left behind.
        for (const auto& file : std::filesystem::directory_iterator(_game->DataFolder))
            if (file.path().filename() != "Downloads" && file.is_directory())
                CopyFolder(file.path(), folder + '/' + file.path().filename().string());
            else if (file.is_regular_file())
                std::filesystem::copy(file.path(), folder);
        // A fresh clock marks the common starting point, so the difference is the time over all
        // lives. After two hours of play the new clock is moved on by two hours, and time never
        // runs backwards for the saved data or the server.
        _time = _game->Clock->SteadyUtc() - SteppedClock().SteadyUtc();
        _tell(Format("starts again at hour {0}", int(_time.TotalSeconds() / 3600)));
    }
    // The finger refers to the game that is about to be replaced, and a held touch must not be
    // released into the new one.
    _finger.reset();
    _held.reset();
    _game.emplace(folder);
    // Has to be set before Configure, like the clock, so that the game starts with the right
    // design and time.
    _game->ConfigurationFile = _options.ConfigurationFile;
    Pass(_time);
    Engine::Device().SetUniqueId("phone");
    Engine::Http().Trust(_folder / "server/certificate.pem");
    _game->Configure();
    Managers().UserManager->AuthorizeUser();
    // Gives the login some frames to finish, because the next line asks for its outcome.
    for (int i = 0; i < 20; ++i)
        _game->Step();
    _game->PlayStory(isNew && !Managers().NetManager->IsAuthorized());
    _finger.emplace(*_game);
    // Remembered only now, so that managers exchanged during the start don't count as the end of
    // this life.
    _managers = Context::Managers();
    _hasQuit = false;
    // Subscribed anew in each life, as these signals belong to the managers of the new game.
    Managers().ApplicationBehaviourManager->QUIT().Add(on<&Wanderer::OnQuit>(this));
    Managers().GameValuesManager->All().OnSpent().Add(on<&Wanderer::OnSpent>(this));
    Managers().ApplicationBehaviourManager->OnUpdate().Add(on<&Wanderer::OnFrame>(this));
}

}  // namespace game
