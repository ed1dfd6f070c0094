/*
 * Builds a single board of sample content from a template and hangs it in the overlay layer.
 * ShowBoard finds the parts of the board by name and fills them: ShowPictures spreads sprites from
 * three folders, labels take the same terms in two languages, and buttons get a Player component.
 * A click on a button goes through Player to Play, with an index into Examples as the link between
 * them.
 */
#include "content/viewer/Stage.h"

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/Localization.h"
#include "content/audio/SoundController.h"
#include "core/managers/ManagersContexts.h"
#include "engine/base/Files.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/UILayersManager.h"

namespace game {
namespace {

// One button is made for each row, in this order. Player keeps only the row's index, so a new row
// needs no other change.
constexpr struct {
    const char* Name;
    TypeSounds Channel;
    std::string_view Clip;
} Examples[] = {
    {"Ambient", TypeSounds::Ambient, "QV_Sound_Ambient_Map"},
    {"CutScene", TypeSounds::CutScene, "QV_Sound_CS_Intro_Scene"},
    {"Jingle", TypeSounds::Jingle, "QV_Sound_Jingle_Level_Up"},
    {"Location", TypeSounds::Location, "QV_Sound_Loc_Dynamite_Blow"},
    {"Music", TypeSounds::Music, "QV_Music_Location_02"},
    {"UI", TypeSounds::UI, "QV_Sound_UI_Market_Open"},
    {"UISfx", TypeSounds::UISfx, "QV_Sound_UI_Sfx_Planting"},
};

// Each term has to be in both language sources, because ShowBoard dereferences what Find returns.
constexpr std::string_view Terms[] = {"UI/BTN_PLAY",
                                      "UI/TXT_DOWNLOADING",
                                      "UI/TITLE_NO_CONNECTION",
                                      "UI/TXT_NO_CONNECTION_INFO",
                                      "UI/TXT_NOT_ENOUGH_STORAGE",
                                      "UI/TXT_PRELOADER_HINT_3"};

// Music has a call of its own that takes no channel; the other channels share PlaySound.
void Play(TypeSounds channel, std::string_view clip) {
    if (channel == TypeSounds::Music) {
        SoundController::PlayMusic(clip);
    } else {
        SoundController::PlaySound(clip, channel);
    }
}

struct Player : Component {
    size_t Sound = 0;

    void OnPointerClick(PointerEvent&) override { Play(Examples[Sound].Channel, Examples[Sound].Clip); }
};

// Shows `count` of the folder's pictures, evenly chosen, so that all kinds are seen.
void ShowPictures(SceneObject& grid, std::string_view folder, size_t count) {
    const auto pictures = Engine::Assets().ResourcesIn<Sprite>(folder);
    const auto cell =
        Template::Read(R"({"name": "cell", "rect": {}, "Image": {"keepAspect": true}})", "cell");
    // The index stays below the number of pictures because i is less than count. With 200 pictures
    // and a count of 80, the first indices are 0, 2, 5 and 7. An empty folder adds no cells.
    for (size_t i = 0; i < std::min(count, pictures.size()); ++i)
        cell->Instantiate(&grid).Get<Image>()->SetSprite(pictures[i * pictures.size() / count]);
}

}  // namespace

void ShowBoard(ManagersContexts& managers) {
    // The viewer shows the board without going home first, so this call is made here, before the
    // loader is asked for texts.
    managers.AddressablesManager->OnAddressablesLoaded();
    const AddressablesLoaderHandler& loader = managers.AddressablesManager->Loader();
    SceneObject& board = Template::Read(ReadFile(BOARD).value(), "Board")
                             ->Instantiate(&managers.UILayersManager->GetLayer(UILayer::OVERLAY).Object());
    ShowPictures(*board.FindBelow("icons"), "UIIcon", 80);
    ShowPictures(*board.FindBelow("cards"), "UIIconAtlas", 5);
    ShowPictures(*board.FindBelow("world"), "World", 20);

    // The first word of each pair is also the name of the label in the template that receives the
    // text.
    for (const auto& [language, name] : {std::pair("English", "Lingofile_en"), {"Russian", "Lingofile_ru"}}) {
        const auto texts = loader.LoadAssetSync<LanguageSource>(AddressablesPath::Localization(name));
        std::string shown;
        for (const std::string_view term : Terms)
            shown += *texts->Find(term) + "\n";
        board.FindBelow(language)->Get<Label>()->SetText(shown);
    }

    const auto button = Engine::Assets().Resource<Template>("Parts/Button");
    for (size_t i = 0; i < std::size(Examples); ++i) {
        SceneObject& object = button->Instantiate(board.FindBelow("sounds"));
        object.Rectangle()->SetSize({350, 130});
        object.FindBelow("_buttonLabel")->Get<Label>()->SetText(Examples[i].Name);
        // Add gives a Player with index 0, so the button's own row is set right after it.
        object.Add<Player>().Sound = i;
    }
}

}  // namespace game
