/*
 * Plays a running PlayedGame by deciding one thing at a time: each Act looks at the state of the
 * game, picks what to do and carries it out, mostly as presses and releases on the screen while
 * the game is stepped. An open window goes before everything else, then the optional storage work,
 * then an object on the map, and with nothing to tap time passes. The choices draw from the shared
 * random generator, so a caller that wants to repeat a run seeds it first. The game is held by
 * reference and must outlive the player.
 */
#pragma once

#include <algorithm>
#include <vector>

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "core/utils/Randomizer.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Control.h"
#include "engine/ui/UiRect.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationFixture.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/MapObjectWithTooltipReconstruct.h"
#include "net/records/Messages.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "ui/UILayersManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// Somebody who plays the game with one finger: clears what is nearest, restores what can be paid for, reads
// no window and waits for energy.
class Player {
public:
    explicit Player(PlayedGame& game) : _game(game) {}

    void Act() {
        if (BaseWindowView* window = TopWindow()) {
            Answer(*window);
        } else if (IsTidy && Random::Shared().Int(0, 3) == 0) {
            Tidy();
        } else if (MapObjectBase* object = Choose()) {
            // The camera moves first to what will be tapped.
            _game.Locations().CameraOptions().MoveTo(PlaceOf(*object), 0.2f);
            // Longer than the 0.2 given to the camera, so that it stands still when the place is
            // turned into a screen position.
            Wait(0.3f);
            // The middle of the object may be covered.
            const Vec2 place = Lerp(object->Object().WorldPosition(), object->GetTooltipPosition(),
                                    Random::Shared().Float(0.2f, 0.9f))
                                   .XY();
            // The steps inside a tap can remove the object, so a Ref is held and tested before
            // each tap. If the first tap opens a window the second is left out, as it would land
            // on that window.
            const Ref<MapObjectBase> chosen = object;
            for (int tap = 0; tap < 2 && chosen && !TopWindow(); ++tap)
                Tap(Camera::Main()->WorldToScreen(place));
            Wait(Random::Shared().Float(0.1f, 3));
        } else {
            // After a second of frames comes a single step of twenty minutes, which brings energy
            // back without some 75,000 steps of 0.016 s.
            Wait(1);
            _game.Step(Duration::Minutes(20));
        }
    }

    // Whether now and then something is put into the storage, or placed again.
    bool IsTidy = false;

    // Press and release get a step each, so that the game sees them in different frames.
    void Tap(Vec2 screen) {
        Engine::Input().Press(screen);
        _game.Step();
        Engine::Input().Release(screen);
        _game.Step();
    }
    // Counts a step as 0.016 s and rounds down: 0.1 s makes 6 steps, and less than 0.016 s makes
    // none.
    void Wait(float seconds) {
        for (int i = 0; i < int(seconds / 0.016f); ++i)
            _game.Step();
    }

private:
    // Half-way between its foot and what hangs over it.
    static Vec2 PlaceOf(const MapObjectBase& object) {
        return (object.GetTooltipPosition() + object.Object().WorldPosition()).XY() * 0.5f;
    }
    static ManagersContexts& Managers() { return *Context::Managers(); }

    // The layers are searched from back to front and the last view found wins. Null also comes
    // back if the manager names a window that has no view in these layers, and Act then goes on as
    // if none were open.
    BaseWindowView* TopWindow() const {
        const WindowType type = Managers().WindowsManager->CurrentType();
        if (type == WindowType::None) return nullptr;
        BaseWindowView* top = nullptr;
        for (const UILayer layer : {UILayer::WINDOWS_UNDERHUD, UILayer::WINDOWS, UILayer::POPUP}) {
            for (BaseWindowView* window :
                 Managers().UILayersManager->GetLayer(layer).Object().GetAllInChildren<BaseWindowView>())
                top = window;
        }
        return top;
    }

    void Answer(BaseWindowView& window) {
        Wait(1);  // until it has appeared
        // Building goes before closing, so an upgrade is bought whenever its button can be
        // pressed. The link may be empty while another window is open, hence the test for null.
        auto* build =
            Managers().UILinkStorageManager->Get<Button>(UILinkKey::Window_UpgradeMapObject_Build_Button);
        const bool canBuild = build && build->IsActive() && build->IsInteractable();
        const Component* button = canBuild ? build : window.CloseButton.Get();
        if (button && button->IsActive()) {
            const SceneObject& object = button->Object();
            Tap(Camera::Ui().WorldToScreen(object.ToWorld(object.Rectangle()->Area().Center())));
        } else {
            // For a window whose close button is missing or inactive.
            Engine::Input().Tap(Key::Escape);
        }
        // Leaves the window time to react before the next Act asks what is on top.
        Wait(1);
    }

    // Either places the first stored item somewhere or puts a random object away. An empty storage
    // leaves only the second.
    void Tidy() {
        LocationStorageHandler& storage = _game.Locations().LocationStorage();
        const auto& stored = storage.LocationStorageData();
        if (!stored.empty() && Random::Shared().Int(0, 2) != 0) {
            MapObjectBase* object = _game.Data().CreateNewMapObjectFromStorage((*stored.begin()).first, Home);
            // Tries up to 200 random places, as most of the map may be taken.
            for (int i = 0; i < 200 && !CanStand(*object); ++i)
                object->EditMapObjectMove(
                    Vec3{float(Random::Shared().Int(0, 40)), float(Random::Shared().Int(0, 40))});
            // Nothing has left the storage yet, so giving up here loses no item. Only when a free
            // place is found is the item removed there and the object fixed on the map.
            if (!CanStand(*object)) return object->CancelGameObjectOnGrind();
            storage.TryRemove(object->Type(), object->Id());
            object->ApplyGameObjectOnGrind();
        } else {
            std::vector<MapObjectBase*> objects = _game.Data().World().GetAllInChildren<MapObjectBase>();
            std::erase_if(objects, [](const MapObjectBase* object) {
                return object->IsDestroyed() || object->IsUpgrading() || !object->IsStorable();
            });
            if (!objects.empty()) Randomizer::GetRandomElement(objects)->PutToStorageMapObject();
        }
        _game.Step();
    }
    bool CanStand(const MapObjectBase& object) const {
        return _game.Locations().Path().CharactersPath().MapObjectOnGridCanPut(object);
    }

    // Now and then something that may be restored, else the nearest debris that can be paid for.
    MapObjectBase* Choose() const {
        const int energy = Managers().GameValuesManager->All().Get(GameValue::Energy);
        // A curious turn ignores debris altogether. If there is nothing to restore either, the
        // choice is empty and Act lets time pass.
        const bool isCurious = Random::Shared().Int(0, 6) == 0;
        std::vector<std::pair<float, MapObjectBase*>> choice;
        for (MapObjectBase* object : _game.Data().World().GetAllInChildren<MapObjectBase>()) {
            if (!object->Interactable() || object->IsUpgrading() || object->IsDestroyed()) continue;
            if (const auto* debris = dynamic_cast<MapObjectDebris*>(object)) {
                // The lowest score wins, and the random part lets a farther object win at times:
                // debris at distance 10 scores from 10 to 14, debris at distance 12 from 12 to 16.
                if (!isCurious && debris->HP() <= energy)
                    choice.emplace_back((object->Position() - Home).Length() + Random::Shared().Float(0, 4),
                                        object);
            } else if (isCurious && !object->IsReconstructed() &&
                       dynamic_cast<MapObjectWithTooltipReconstruct*>(object)) {
                // The distance doesn't count here, so a far ruin has the same chance as a near
                // one. The price is left to the window that opens.
                choice.emplace_back(Random::Shared().Float(0, 1), object);
            }
        }
        return choice.empty() ? nullptr : std::ranges::min_element(choice, {}, [](const auto& each) {
                                              return each.first;
                                          })->second;
    }

    // Distances to debris are measured from here, and stored objects are created here before they
    // are moved.
    static constexpr Vec3 Home{17, 20};
    PlayedGame& _game;
};

}  // namespace game
