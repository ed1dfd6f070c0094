// Shows a choice of the downloaded content as the game shows it: icons, map pictures and the texts of every
// language. Its buttons play something on each channel.
//
//     content_viewer [--screenshot FILE]     the latter plays everything once, takes a picture and ends
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>

#include "app/GameComponents.h"
#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/Localization.h"
#include "content/audio/SoundController.h"
#include "core/Settings.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "engine/base/Files.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/UILayersManager.h"

using namespace game;

namespace {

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

constexpr std::string_view Terms[] = {"UI/BTN_PLAY",
                                      "UI/TXT_DOWNLOADING",
                                      "UI/TITLE_NO_CONNECTION",
                                      "UI/TXT_NO_CONNECTION_INFO",
                                      "UI/TXT_NOT_ENOUGH_STORAGE",
                                      "UI/TXT_PRELOADER_HINT_3"};

void Play(TypeSounds channel, std::string_view clip) {
    if (channel == TypeSounds::Music) {
        SoundController::PlayMusic(clip);
    } else {
        SoundController::PlaySound(clip, channel, false);
    }
}

struct Player : Component {
    size_t Sound = 0;

    void OnPointerClick(PointerEvent&) override { Play(Examples[Sound].Channel, Examples[Sound].Clip); }
};

// Every so many of the folder's pictures, so that all kinds are seen.
void ShowPictures(SceneObject& grid, std::string_view folder, size_t count) {
    const auto pictures = Engine::Assets().ResourcesIn<Sprite>(folder);
    const auto cell =
        Template::Read(R"({"name": "cell", "rect": {}, "Image": {"keepAspect": true}})", "cell");
    for (size_t i = 0; i < std::min(count, pictures.size()); ++i)
        cell->Instantiate(&grid).Get<Image>()->SetSprite(pictures[i * pictures.size() / count]);
}

void BuildBoard(ManagersContexts& managers) {
    managers.AddressablesManager->OnAddressablesLoaded();
    const AddressablesLoaderHandler& loader = managers.AddressablesManager->Loader();
    SceneObject& board = Template::Read(ReadFile(BOARD).value(), "Board")
                             ->Instantiate(&managers.UILayersManager->GetLayer(UILayer::OVERLAY).Object());
    ShowPictures(*board.FindBelow("icons"), "UIIcon", 80);
    ShowPictures(*board.FindBelow("cards"), "UIIconAtlas", 5);
    ShowPictures(*board.FindBelow("world"), "World", 20);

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
        object.Add<Player>().Sound = i;
    }
}

}  // namespace

int main(int count, char** arguments) {
    const bool isPhoto = count == 3 && !std::strcmp(arguments[1], "--screenshot");
    if (count != 1 && !isPhoto) {
        std::fprintf(stderr, "content_viewer [--screenshot FILE]\n");
        return 2;
    }
    const std::string folder = std::filesystem::temp_directory_path() / "tidewick-viewer";
    Settings::Load(BUILD_FOLDER "/resources/settings.json");
    Engine engine({.DataFolder = folder,
                   .ResourcesFolder = BUILD_FOLDER "/resources",
                   .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                   .Title = "Content"});
    RegisterComponents();
    Template::Read(R"({"name": "Boot", "ApplicationBehaviour": {"_uiLayers": "UIRoot"},
                       "children": [{"name": "UIRoot", "base": "Scenes/UIRoot"}]})",
                   "Boot")
        ->Instantiate();
    while (!Context::Managers())
        engine.Step();
    BuildBoard(*Context::Managers());
    if (isPhoto) {
        for (const auto& [name, channel, clip] : Examples)
            Play(channel, clip);
        for (int i = 0; i < 60; ++i)
            engine.Step();
        Engine::Renderer().Screenshot(arguments[2]);
    } else {
        engine.Run();
    }
    Context::Dispose();
}
