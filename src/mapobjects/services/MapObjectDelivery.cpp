/*
 * Shows the state of the location's delivery through a mast, an airship and a captain.
 * LocationDeliveryHandler holds that state: the mast starts it and opens its window, while the
 * other two listen to its events. An order on cooldown means that the airship is away. Airship and
 * captain each remember in _isHere what they showed last, so that an update which changes nothing
 * for them doesn't set off another departure.
 */
#include "mapobjects/services/MapObjectDelivery.h"

#include <string>

#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "ui/tooltips/TooltipType.h"

namespace game {

static const Components<MapObjectBuildingDeliveryPlatform, DeliveryAirship, MapObjectDeliveryWorker>
    components;

// --- the mast ---

void MapObjectBuildingDeliveryPlatform::PostInit() {
    // What the airship may ask for depends on what else stands there.
    _subscriptions.Add(LocationManager().Loader().Initialized(),
                       on<&MapObjectBuildingDeliveryPlatform::StartDelivery>(this));
}

void MapObjectBuildingDeliveryPlatform::FogUnFaded() {
    MapObjectBuilding::FogUnFaded();
    StartDelivery();
}

void MapObjectBuildingDeliveryPlatform::StartDelivery() {
    // Called when the location is initialized, when the fog lifts and when the mast is restored.
    // Whichever of these comes while the other conditions already hold starts the delivery.
    if (Interactable() && IsReconstructed()) LocationManager().Delivery().PostInit();
}

void MapObjectBuildingDeliveryPlatform::CompleteFullReconstruction() {
    MapObjectBuilding::CompleteFullReconstruction();
    // Comes before the captain is placed, because he reads the state of the delivery as soon as he
    // starts.
    StartDelivery();
    MapObjectServiceFigure::PlaceBeside(*this, std::string(NameOf(MapDeliveryWorker::DeliveryWorker_1)),
                                        {2, -1});
}

void MapObjectBuildingDeliveryPlatform::Use() {
    LocationManager().Delivery().ShowWindow();
}

// --- the airship ---

void DeliveryAirship::Bind(Binder& bind) {
    bind("_collider", _collider);
}

void DeliveryAirship::OnEnable() {
    const auto* mast = Object().GetInParents<MapObjectBase>();
    if (!mast) return;
    // The place is noted only the first time, while _delivery is still unset. When enabled again
    // the airship may be away, and its home would shift: from (0, 0) it is away at (-5, 3.5), and
    // with that as home it would next fly to (-10, 7).
    if (!_delivery) _place = Vec2(Object().LocalPosition().X, Object().LocalPosition().Y);
    _delivery = &mast->LocationManager().Delivery();
    _subscriptions.Add(_delivery->OnDeliveryUpdated, on<&DeliveryAirship::OnDeliveryUpdated>(this));
    // With zero seconds the airship is put straight where it belongs, without a flight that nobody
    // caused.
    Fly(!_delivery->IsOrderOnCooldown(), 0);
}

void DeliveryAirship::OnDeliveryUpdated() {
    const bool isHere = !_delivery->IsOrderOnCooldown();
    if (isHere != _isHere) Fly(isHere, 2.5f);
}

void DeliveryAirship::Fly(bool isHere, float seconds) {
    constexpr Vec2 Away{-5, 3.5f};
    _isHere = isHere;
    // Switched when the flight begins, not when it ends: a departing airship takes no more taps,
    // an arriving one takes them at once.
    _collider->SetActive(isHere);
    const Ref<SceneObject> airship(&Object());
    // A flight may begin while the last one is still under way. Both would pull at the same
    // position and opacity, so the old one is stopped first.
    Engine::Tweens().Kill(airship);
    // The target is reckoned from _place and not from where the airship is now, so an interrupted
    // flight still ends in the right spot.
    Engine::Tweens().MoveLocal(airship, isHere ? _place : _place + Away, seconds).With(Ease::InOutQuad);
    Engine::Tweens().Fade(airship, isHere ? 1.f : 0.f, seconds);
}

// --- the captain ---

void MapObjectDeliveryWorker::Bind(Binder& bind) {
    MapObjectServiceFigure::Bind(bind);
    bind("_idleBagAnimation_1", _idleBagAnimation_1)("_idleBagAnimation_2", _idleBagAnimation_2);
    bind("_emptyAnimation", _emptyAnimation);
}

void MapObjectDeliveryWorker::PostInit() {
    // In the fog he doesn't listen to the delivery yet; FogUnFaded starts him then.
    if (Interactable()) Start();
}

void MapObjectDeliveryWorker::FogUnFaded() {
    MapObjectServiceFigure::FogUnFaded();
    Start();
}

void MapObjectDeliveryWorker::Start() {
    using This = MapObjectDeliveryWorker;
    LocationDeliveryHandler& delivery = LocationManager().Delivery();
    _subscriptions.Add(delivery.OnDeliveryCanBeLoad, on<&This::ShowInformationTooltip>(this));
    _subscriptions.Add(delivery.OnDeliveryUpdated, on<&This::OnDeliveryUpdated>(this));
    _subscriptions.Add(delivery.OnDeliveryActivated, on<&This::Appear>(this));
    _subscriptions.Add(delivery.OnDeliveryProposesComplete, on<&This::ShowLoad>(this));
    _subscriptions.Add(delivery.OnDeliveryProposesCompleteAll, on<&This::ShowLoad>(this));
    // The events tell only of changes from now on, so the present state is read here. With no
    // proposal completed he appears as if just arrived; with at least one he already carries a
    // bag.
    _isHere = !delivery.IsOrderOnCooldown();
    if (!_isHere) {
        SetVisible(false, 0);
    } else if (delivery.CompletedProposes() > 0) {
        ShowLoad();
    } else {
        Appear();
    }
    // Comes last, when the listeners are in place, so that what the check finds can reach the
    // cloud.
    delivery.ForceResourceCheck();
}

void MapObjectDeliveryWorker::SetVisible(bool isVisible, float seconds) {
    // The empty function matters: without one, PlayOnce would go on to StandAbout after the clip,
    // and a captain who has left would idle again. The seconds don't count in this case.
    if (!isVisible && !_emptyAnimation.empty()) return PlayOnce(_emptyAnimation, [] {});
    if (Figure* figure = GetFigure())
        Engine::Tweens().Fade(Ref<Component>(figure), isVisible ? 1.f : 0.f, seconds);
}

// The airship leaves when the player sends it off, and by itself when its time is up.
void MapObjectDeliveryWorker::OnDeliveryUpdated() {
    // Only the leaving is handled here, and _isHere lets it happen once for each stay. His return
    // comes with OnDeliveryActivated.
    if (_isHere && LocationManager().Delivery().IsOrderOnCooldown()) Leave();
}

void MapObjectDeliveryWorker::Appear() {
    _isHere = true;
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Delivery_Appear);
    SetVisible(true, 0.5f);
    PlayOnce(_appearAnimation);
}

void MapObjectDeliveryWorker::ShowLoad() {
    const bool isFull = LocationManager().Delivery().IsAllProposalsCompleted();
    PlayLoop(isFull ? _idleBagAnimation_2 : _idleBagAnimation_1);
}

void MapObjectDeliveryWorker::Leave() {
    _isHere = false;
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Delivery_Disappear);
    // He stays visible until the clip has ended, and only then is hidden.
    PlayOnce(_actionAnimation, [this] { SetVisible(false, 0.5f); });
}

void MapObjectDeliveryWorker::ShowInformationTooltip(bool isNeedToShow) {
    _cloud.Show(*this, isNeedToShow ? std::optional(CloudInformationType::Tooltip_CheckMark) : std::nullopt);
}

void MapObjectDeliveryWorker::OnPointerUp(PointerEvent*) {
    // A captain who has faded out is still an object on the map, so the tap is checked against the
    // cooldown.
    if (!LocationManager().Delivery().IsOrderOnCooldown()) LocationManager().Delivery().ShowWindow();
}

void MapObjectDeliveryWorker::OnDispose() {
    _cloud.Show(*this, std::nullopt);
    MapObjectServiceFigure::OnDispose();
}

}  // namespace game
