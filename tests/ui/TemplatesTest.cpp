// Every template of the game: that it can be built, and that its texts have room in every language.
#include <filesystem>

#include "UiGame.h"
#include "characters/CharacterNPC.h"
#include "content/LocalesManager.h"
#include "content/Localization.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "sdk/support/lib/Localization.h"
#include "ui/UILayersManager.h"
#include "ui/widgets/LocalizedText.h"

namespace game {
namespace {

// Returns template keys as paths relative to the templates root with the last extension cut off,
// so a file Parts/Row.ext gives Parts/Row. The directory iterator throws when the folder does not
// exist, so a renamed folder fails the test instead of passing with nothing checked.
std::vector<std::string> TemplatesIn(const std::string& folder) {
    const std::filesystem::path root = SOURCE_FOLDER "/content/templates";
    std::vector<std::string> keys;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
        if (entry.is_regular_file())
            keys.push_back(relative(entry.path(), root).replace_extension().string());
    }
    return keys;
}

class TemplatesTest : public UiGame {
protected:
    // Builds the template under the WINDOWS layer. The caller owns the result and must destroy it.
    // The cast is needed because the layer hands out its object as const, while a parent has to be
    // mutable.
    SceneObject& Show(const std::string& key) {
        const SceneObject& canvas = managers.UILayersManager->GetLayer(UILayer::WINDOWS).Object();
        return Template::Load(key)->Instantiate(const_cast<SceneObject*>(&canvas));
    }
    static void ExpectRoom(Label& label, const std::string& where) {
        // One unit of slack on each axis: with a room 100 wide, a text of 101 passes and one of
        // 101.5 fails. The sizes mean something only once layouts are up to date, so callers run
        // Canvas::UpdateAllLayouts() first.
        const Vec2 taken = label.Layout().Bounds().Size(), room = label.Object().Rectangle()->Size();
        EXPECT_TRUE(taken.X <= room.X + 1 && taken.Y <= room.Y + 1)
            << where << ": no room for \"" << label.Text() << '"';
    }
};

TEST_F(TemplatesTest, AllBuildWithoutAnError) {
    std::string building;
    // The listener holds building by reference, so a message is reported under the template being
    // built at that moment. ADD_FAILURE does not end the test, so one run lists the broken
    // templates together.
    const auto stop = Console::Listen([&](const ConsoleMessage& message) {
        if (message.Type != MessageType::Log) ADD_FAILURE() << building << ": " << message.Text;
    });
    for (const char* folder :
         {"DevTools", "GameConfiguration", "HUD", "Launch", "Parts", "Prefabs", "Tooltips", "Windows"}) {
        for (const std::string& key : TemplatesIn(folder)) {
            building = key;
            Show(key).Destroy();
        }
    }
    stop();
}

// The build refuses it, but a player's game may have it from a newer version.
TEST_F(TemplatesTest, AnUnknownNameIsToldAndChangesNothing) {
    // Messages are appended, so the comparison below also fails if anything else is told besides
    // the expected line.
    std::string told;
    const auto stop = Console::Listen([&](const ConsoleMessage& message) { told += message.Text; });
    constexpr std::string_view text =
        R"({"base": "Prefab/QV_Loc_Character_Borlo", "CharacterNPC": {"_npcType": "Singer"}})";
    const auto* borlo = Template::Read(text, "Borlo")->Instantiate().Get<CharacterNPC>();
    stop();
    EXPECT_EQ(told, "There is no NPCType Singer");
    EXPECT_EQ(borlo->Type(), CharacterType::Character_Borlo);
    EXPECT_EQ(borlo->NpcType(), NPCType::None);
}

TEST_F(TemplatesTest, TextsHaveRoom) {
    for (const std::string& language : managers.LocalesManager->All()) {
        // The game's language is switched first because the SDK's localization is then given the
        // code read back from it. Both are needed: the two loops below measure texts of one and of
        // the other.
        Localization::Use(language, nullptr);
        KelvorinSDK::Localization::SetLanguage(Localization::LanguageCode());
        for (const std::string& key : TemplatesIn("GameConfiguration")) {
            SceneObject& root = Show(key);
            Canvas::UpdateAllLayouts();
            for (const LocalizedText* text : root.GetAllInChildren<LocalizedText>(true)) {
                EXPECT_TRUE(Localization::Find(text->Key())) << key << " has an unknown text " << text->Key();
                ExpectRoom(*text->Object().Get<Label>(), key + ", " + language);
            }
            root.Destroy();
        }
        // Texts here are found by the SDK's localizer component, so there is no key to look up and
        // only the room is checked.
        for (const std::string& key : TemplatesIn("Prefabs")) {
            SceneObject& root = Show(key);
            Canvas::UpdateAllLayouts();
            for (const auto* text : root.GetAllInChildren<KelvorinSDK::UiTextLocalizer>())
                ExpectRoom(*text->Object().Get<Label>(), key + ", " + language);
            root.Destroy();
        }
    }
    // The language is set through a static call and outlives this test, so it is put back for
    // whatever runs next in the process.
    Localization::Use("English", nullptr);
}

}  // namespace
}  // namespace game
