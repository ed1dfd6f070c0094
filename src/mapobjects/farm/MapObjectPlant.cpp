/*
 * Gives a crop its settings, its yield and its harvest, while the growing itself is done by
 * MapObjectPlantBase. A tap on a ripe crop opens the window with the sickle, and the harvest comes
 * back through the field, which calls CollectProducts. OnCollectProducts then announces and shows
 * the yield and moves the crop past its ripe state; the field lets go of it afterwards.
 */
#include "mapobjects/farm/MapObjectPlant.h"

#include <memory>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "core/clock/DateHelper.h"
#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "ui/WindowsManager.h"
#include "windows/data/FarmWindowsData.h"

namespace game {
namespace {

const Records<MapObjectPlantData> records;
const Components<MapObjectPlant> components;

}  // namespace

const Plant& MapObjectPlant::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetPlantSettings(Type()));
}

GameValue MapObjectPlant::CurrentProduct() const {
    return DesignModelExtension::ToGameValue(Settings().Product);
}

GameValue MapObjectPlant::BoosterSkip() const {
    return DesignModelExtension::ToGameValue(Settings().Booster);
}

int MapObjectPlant::CurrentProductAmount() const {
    const MapObjectFieldBase* field = Plot();
    // The yield depends on the type of field and not on the crop. A crop that lies in no plot
    // yields 1.
    return field ? EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetFieldSettings(field->Type()))
                       .ProductDropAmount
                 : 1;
}

// What is planted before any scenario has ended is ripe at once: nobody waits for the first harvest.
DateTime MapObjectPlant::FirstStartTime() const {
    const DateTime now = DateHelper::TimeUtcNow();
    // Starting a day back works for grow times of up to 24 hours. A crop of 2 hours has steps of
    // 40 minutes, so a day makes 36 steps, which Grow limits to the last state, 3.
    return LocationManager().ScenarioProgress().IsAnyCompleted() ? now : now - Duration::Days(1);
}

void MapObjectPlant::OnRipeTap() {
    WindowsManager().Open(WindowType::UI_Window_HarvestReap,
                          std::make_shared<WindowHarvestReapData>(GetTooltipPosition()));
}

void MapObjectPlant::OnCollectProducts() {
    DataHandler().OnResourceCollectedCallback.Invoke(*this, CurrentProduct(), CurrentProductAmount());
    FlyingEffectsManager().RewardsEffect().PlayEffect(CurrentProduct(), CurrentProductAmount(),
                                                      {LocationOpenType::MapObjectPlant, DesignName()},
                                                      UIAnchor::Location(GetTooltipPosition()));
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Field_Harvesting);
    // From the ripe state 3 this leads to 4. IsPlantGrown still holds there, so the harvested crop
    // doesn't begin to grow again.
    UpgradeToState(CurrentStateId() + 1);
}

}  // namespace game
