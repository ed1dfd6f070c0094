/*
 * Turns acts written as JSON text into a Scenario and plays it through the game's
 * ScenarioDirector. A test calls Play, drives the game on by itself, and can end with ExpectFree.
 * That last check compares the screen with the count taken when the fixture was built, so whatever
 * a test leaves open there counts as a leftover of the scene.
 */
#pragma once

#include "characters/CharactersFixture.h"
#include "content/story/Acts.h"
#include "core/data/StorageManager.h"
#include "location/input/LocationInputHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "scenarios/acts/DialogueScenarioHandler.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/TooltipMediator.h"

namespace game {

// Plays scenes that are written as in content/story/, at home.
class ScenesTest : public CharactersTest {
protected:
    static std::shared_ptr<Scenario> Read(const std::string& acts,
                                          ScenarioType type = ScenarioType::Default) {
        // Built on the first call and shared by later ones, while the Scenario is new each time.
        static Places places(BUILD_FOLDER "/assets");
        static const std::map<std::string, Json> texts;  // any text will do
        auto scenario = std::make_shared<Scenario>();
        // Tests that wait for the end of a played scene name this id together with Location_01, so
        // a change here has to be made in them too.
        scenario->Id = 900;
        scenario->Location = LocationType::Location_01;
        scenario->Type = type;
        const auto words = [](const Json& act) { return Words(act, "Location_01", places, texts); };
        scenario->Acts = ActsMaker(words, false).Make(Json::Parse(acts));
        return scenario;
    }
    void Play(const std::string& acts, ScenarioType type = ScenarioType::Default) {
        director.Play(Read(acts, type));
        game.Step();  // it begins at the end of the frame
    }
    bool IsPlaying() const { return director.IsAnyActiveScenarioExist(); }

    // Counts only the direct children of the four layers, so a window with many parts adds one.
    size_t OnScreen() const {
        size_t count = 0;
        for (const UILayer layer : {UILayer::LOCATION, UILayer::POPUP, UILayer::TOOLTIP, UILayer::OVERLAY}) {
            for (const auto& object : managers.UILayersManager->GetLayer(layer).Object().Children())
                count += object->IsActive() && !object->Get<TooltipMediator>();  // tooltips belong to the map
        }
        return count;
    }
    // Checks that the scene is over, shows nothing any more, and blocks neither touches nor saving.
    void ExpectFree() {
        EXPECT_FALSE(IsPlaying());
        EXPECT_EQ(managers.LocationManager->Input().State(), LocationInputHandlerState::Normal);
        EXPECT_TRUE(managers.StorageManager->CanSave());
        EXPECT_EQ(OnScreen(), before);
        EXPECT_FALSE(managers.TriggersManager->Predictions().IsActive());
    }

    ManagersContexts& managers = *Context::Managers();
    ScenarioDirector& director = managers.Scenarios->Director();
    // Declared after managers because OnScreen reads it, and members are initialised in the order
    // of their declaration.
    size_t before = OnScreen();
};

}  // namespace game
