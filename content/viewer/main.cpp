// Shows any window or thing of the game by its name, as the game shows it. Without a name: a choice of all
// the content.
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <string>
#include <vector>

#include "content/LocalesManager.h"
#include "content/Localization.h"
#include "content/viewer/Stage.h"
#include "core/Settings.h"
#include "core/data/CryptoHelper.h"
#include "core/managers/Context.h"
#include "core/records/Json.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "server/Configuration.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

constexpr const char* Help = R"(usage: content_viewer [NAME] [options]

  NAME               a window (UI_Window_LevelUp) or a thing on the map (Building_Craft_1)
  --language WORD    English, say
  --size WxH         the window's size
  --notch PIXELS     how much a notch takes of the screen's left side
  --screenshot FILE  takes a picture and ends; needs no display. Unless they are given, it shows all
                     languages and several sizes of a window side by side
)";

// Sizes may be empty after Read, but main fills it before the Viewer is made, which takes the
// first size without checking.
struct Options {
    std::string Name, Screenshot;
    std::vector<std::string> Languages;  // none: all
    std::vector<Vec2Int> Sizes;
    int Notch = 0;
};

// Returns false for a second name, an option without a value, an unknown option or a value that
// can't be read; main then prints the help and ends with 2. A repeated option replaces the earlier
// value.
bool Read(int count, char** arguments, Options& options) {
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        if (!option.starts_with("--")) {
            // The exchange stores the new name and hands back the old one, which is empty only if
            // no name came before.
            if (!std::exchange(options.Name, option).empty()) return false;
            continue;
        }
        if (++i == count) return false;
        Vec2Int size;
        if (option == "--language") {
            options.Languages = {arguments[i]};
        } else if (option == "--screenshot") {
            options.Screenshot = arguments[i];
        } else if (option == "--size" && std::sscanf(arguments[i], "%dx%d", &size.X, &size.Y) == 2) {
            // Both numbers must be read: "1600x720" gives 2 and is taken, "1600" gives 1 and falls
            // through to the failure below.
            options.Sizes = {size};
        } else if (option == "--notch" && std::sscanf(arguments[i], "%d", &options.Notch) == 1) {
        } else {
            // The branch above has nothing to do, as sscanf stores the notch while its condition
            // is tested.
            return false;
        }
    }
    return true;
}

// The game at home, with a new player. For pictures its clock runs as fast as the machine does.
class Viewer : public Tracked {
public:
    // A stepped clock exists only for screenshots, and its absence is what asks for a window. The
    // engine owns the clock through the unique_ptr; _clock is a plain pointer to the same object,
    // kept so that Step can advance it.
    explicit Viewer(const Options& options)
        : _clock(options.Screenshot.empty() ? nullptr : new SteppedClock),
          _engine({.DataFolder = Folder,
                   .ResourcesFolder = BUILD_FOLDER "/resources",
                   .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                   .Title = "Content",
                   .Width = options.Sizes.front().X,
                   .Height = options.Sizes.front().Y,
                   .Window = !_clock},
                  std::unique_ptr<Clock>(_clock)) {
        Template::Read(R"({"name": "Boot", "ApplicationBehaviour": {"_uiLayers": "UIRoot"},
                           "children": [{"name": "UIRoot", "base": "Scenes/UIRoot"}]})",
                       "Boot")
            ->Instantiate();
        // The managers appear in the course of the engine's steps, and the calls below, like
        // Game(), need them.
        while (!Context::Managers())
            Step();
        Localization::Use(options.Languages.empty() ? "English" : options.Languages.front(), nullptr);
        SetNotch(options.Notch, options.Sizes.front());
    }
    // This body runs before the members are destroyed, so the managers are disposed of while the
    // engine still exists, and the data folder is removed after them.
    ~Viewer() override {
        Context::Dispose();
        std::filesystem::remove_all(Folder);
    }

    // The board needs no location, so an empty name returns before the slow way home. Names are
    // tried as a window first and as a map object second; the exception ends in main's handler.
    void Show(const std::string& name) {
        if (name.empty()) return ShowBoard(Game());
        if (!_isAtHome) GoHome();
        if (const auto window = ValueOf<WindowType>(name)) {
            ShowWindow(Game(), *window);
        } else if (!ShowMapObject(Game(), name)) {
            throw std::runtime_error(name + " is neither a window nor a thing on the map");
        }
    }

    // A picture for each size and language, side by side.
    void TakePictures(const Options& options) {
        const std::vector<std::string> languages =
            options.Languages.empty() ? Game().LocalesManager->All() : options.Languages;
        // Sizes are stacked as rows and languages are columns, so the widest row sets the width
        // and the heights add up. Two languages at 1280x720 and 1600x720 make a sheet of
        // 3200x1440; the right end of the narrower row stays zero.
        int width = 0, height = 0;
        for (const Vec2Int size : options.Sizes) {
            width = std::max(width, size.X * int(languages.size()));
            height += size.Y;
        }
        std::vector<uint32_t> sheet(size_t(width) * size_t(height));
        int top = 0;
        for (const Vec2Int size : options.Sizes) {
            int left = 0;
            for (const std::string& language : languages) {
                // The size, language and notch are all set before Show, so that the window opens
                // with them already in place.
                Engine::Renderer().Resize(size.X, size.Y);
                Game().WindowsManager->CloseAll();  // closed later, the language window would undo Use()
                Localization::Use(language, nullptr);
                SetNotch(options.Notch, size);
                Wait(0.5);
                Show(options.Name);
                Wait(4);
                const std::vector<uint32_t> picture = Engine::Renderer().Capture();
                // Rows are copied singly because the sheet is wider than a picture. In the sheet
                // of 3200x1440, the second language of the second size starts at pixel 720 * 3200
                // + 1600.
                for (int y = 0; y < size.Y; ++y)
                    std::copy_n(picture.begin() + ptrdiff_t(y) * size.X, size.X,
                                sheet.begin() + ptrdiff_t(top + y) * width + left);
                left += size.X;
            }
            top += size.Y;
        }
        WriteFile(options.Screenshot, Texture::FromPixels(width, height, sheet)->EncodePng());
    }

    void Run() { _engine.Run(); }

private:
    // May be used only after the constructor's loop has seen the managers.
    static ManagersContexts& Game() { return *Context::Managers(); }

    // The safe area is in fractions of the screen: 80 pixels of 1600 give {0.05, 0, 0.95, 1}.
    // Without a notch it is left as it was; the notch is the same for a whole run, so no old value
    // needs clearing.
    static void SetNotch(int pixels, Vec2Int screen) {
        const float part = float(pixels) / float(screen.X);
        if (pixels > 0) Engine::Device().SafeArea = {part, 0, 1 - part, 1};
    }

    // The clock moves before the step, so the engine sees the new time in that very step. With a
    // window there is no stepped clock to move.
    void Step() {
        if (_clock) _clock->Advance(Duration::Milliseconds(16));
        _engine.Step();
    }
    // Counts steps of 16 ms and doesn't measure time: half a second is 32 steps, however long they
    // take.
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.016)
            Step();
    }

    // Runs once per viewer, guarded by _isAtHome in Show. The design is parsed first, since the
    // new player's resources are read from it, and the handler is added before the Startup state
    // is set, so that the end of loading can't be missed.
    void GoHome() {
        _isAtHome = true;
        const std::string design =
            server::FillDates(ReadFile(BUILD_FOLDER "/design.json").value(), Engine::Clock().SteadyUtc());
        Game().DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(design), "demo");
        Game().LocationManager->Loader().Instantiated().Add(on<&Viewer::OnLoaded>(this));
        Game().UserManager->SetLastCollectedLevelReward(1);
        for (const ResourceAmount& amount :
             Game().DesignModelManager->GameObjectsSettings.Settings()->GeneralSettings.NewPlayerResources)
            Game().GameValuesManager->All().Add(GameValueOf(amount.Resource->AssetName), amount.Amount, true);
        Game().GameStateManager->SetCurrent(GameState::Startup);
        // OnLoaded sets the flag from within one of these steps; Renovation is set only after
        // that.
        while (!_isLoaded)
            Step();
        Game().GameStateManager->SetCurrent(GameState::Renovation);
        Wait(1);
    }

    void OnLoaded() { _isLoaded = true; }

    // The process id in the name keeps viewers that run at the same time out of each other's data.
    static inline const std::string Folder =
        std::filesystem::temp_directory_path() / ("tidewick-viewer-" + std::to_string(getpid()));

    // Stays declared before _engine, because members are initialised in this order and the
    // engine's arguments read it.
    SteppedClock* _clock;
    engine::Engine _engine;
    bool _isAtHome = false, _isLoaded = false;
};

}  // namespace
}  // namespace game

int main(int count, char** arguments) {
    game::Options options;
    if (!Read(count, arguments, options)) {
        std::fputs(game::Help, stderr);
        return 2;
    }
    const bool isPhoto = !options.Screenshot.empty();
    const bool isWindow = game::ValueOf<game::WindowType>(options.Name).has_value();
    // Only a window keeps the list empty, which TakePictures reads as all languages. Without a
    // screenshot the constructor takes English for an empty list.
    if (options.Languages.empty() && !isWindow) options.Languages = {"English"};
    if (options.Sizes.empty()) {
        options.Sizes = {{1280, 720}};
        if (isWindow) options.Sizes.push_back({1600, 720});
    }
    // Prints only warnings and errors. Without the launch, the rest would be full of needless complaints.
    engine::Console::SetPrinting(false);
    const auto stop = engine::Console::Listen([](const engine::ConsoleMessage& message) {
        if (message.Type != engine::MessageType::Log)
            std::fprintf(stderr, "%s %s\n", message.Text.c_str(), message.Stack.c_str());
    });
    try {
        game::Settings::Load(BUILD_FOLDER "/resources/settings.json");
        game::SaveCipher::FromSettings();
        // The viewer lives inside the try block, so when Show throws, its destructor has removed
        // the data folder before the handler prints the error.
        game::Viewer viewer(options);
        if (isPhoto) {
            viewer.TakePictures(options);
        } else {
            viewer.Show(options.Name);
            viewer.Run();
        }
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "content_viewer: %s\n", error.what());
        return 1;
    }
}
