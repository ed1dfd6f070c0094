#include "engine/device/Device.h"

#include <SDL.h>
#include <malloc.h>
#include <unicode/timezone.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <limits>
#include <memory>
#include <sstream>
#include <variant>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "engine/base/Guid.h"
#include "engine/base/Json.h"
#include "engine/base/KeptFolder.h"
#include "engine/device/Preferences.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

constexpr std::string_view UniqueIdKey = "device.id";
constexpr std::string_view TrackingKey = "device.tracking";

struct Fact {
    std::string_view Name;
    std::variant<std::string Device::*, int Device::*, bool Device::*, float Device::*, Rect Device::*,
                 std::vector<std::string> Device::*>
        Field;
};

constexpr Fact Facts[] = {
    {"platform", &Device::Platform},
    {"type", &Device::Type},
    {"name", &Device::Name},
    {"model", &Device::Model},
    {"manufacturer", &Device::Manufacturer},
    {"operatingSystem", &Device::OperatingSystem},
    {"osVersion", &Device::OsVersion},
    {"graphicsName", &Device::GraphicsName},
    {"graphicsVendor", &Device::GraphicsVendor},
    {"graphicsVersion", &Device::GraphicsVersion},
    {"graphicsId", &Device::GraphicsId},
    {"graphicsVendorId", &Device::GraphicsVendorId},
    {"graphicsMemoryMb", &Device::GraphicsMemoryMb},
    {"memoryMb", &Device::MemoryMb},
    {"advertisingId", &Device::AdvertisingId},
    {"languageCode", &Device::LanguageCode},
    {"country", &Device::Country},
    {"timeZone", &Device::TimeZone},
    {"installedPackages", &Device::InstalledPackages},
    {"screenKeyboard", &Device::ScreenKeyboard},
    {"safeArea", &Device::SafeArea},
    {"applicationId", &Device::ApplicationId},
    {"applicationVersion", &Device::ApplicationVersion},
    {"buildId", &Device::BuildId},
    {"installMode", &Device::InstallMode},
    {"engineName", &Device::EngineName},
    {"engineVersion", &Device::EngineVersion},
    {"developmentBuild", &Device::DevelopmentBuild},
    {"picturesFolder", &Device::PicturesFolder},
    {"networkReachable", &Device::NetworkReachable},
    {"batteryLevel", &Device::BatteryLevel},
};

// Files of their own beside the preferences. Without a data folder there are none.
constexpr const char* IdFile = "device.json";
constexpr const char* KeyStoreFile = "keystore.json";

std::optional<std::string> ReadOwnFile(const char* name) {
    const std::string& folder = Engine::Settings().DataFolder;
    return folder.empty() ? std::nullopt : KeptFolder::At(folder).Read(name);
}

void WriteOwnFile(const char* name, const Json& json) {
    const std::string& folder = Engine::Settings().DataFolder;
    if (!folder.empty()) KeptFolder::At(folder).WriteAndCopy(name, json.Write());
}

// Addresses come from servers, too: a kind that is not listed here could start some other program.
bool IsWebAddress(std::string_view address) {
    constexpr std::string_view kinds[] = {"https://", "http://", "market://"};
    return std::ranges::any_of(kinds, [&](std::string_view kind) { return address.starts_with(kind); }) &&
           std::ranges::none_of(address, [](char c) { return uint8_t(c) <= ' ' || c == 0x7f; });
}

// SDL reports success on a desktop where the program that finds the browser is missing.
bool HasBrowser() {
#ifdef __linux__
    const char* path = std::getenv("PATH");
    std::istringstream folders(path ? path : "");
    for (std::string folder; std::getline(folders, folder, ':');)
        if (access((folder + "/xdg-open").c_str(), X_OK) == 0) return true;
    return false;
#else
    return true;
#endif
}

// SDL's clipboard needs its video part, which a game without a window does not start.
bool HasSystemClipboard() {
    return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

// As desktops keep it, in a file with lines such as XDG_PICTURES_DIR="$HOME/Bilder".
std::string FindPicturesFolder() {
    const char* home = std::getenv("HOME");
    if (!home) return {};
    constexpr std::string_view Name = "XDG_PICTURES_DIR=\"$HOME/";
    const std::string folders = ReadFile(std::string(home) + "/.config/user-dirs.dirs").value_or("");
    const size_t begin = folders.find(Name) + Name.size();
    const size_t end = folders.find(Name) == folders.npos ? folders.npos : folders.find('"', begin);
    return std::string(home) + '/' + (end == folders.npos ? "Pictures" : folders.substr(begin, end - begin));
}

}  // namespace

Device::Device() : MemoryMb(SDL_GetSystemRAM()) {
    if (!Engine::Clock().IsStepped()) std::ifstream("/proc/sys/kernel/random/boot_id") >> Boot;
    LanguageCode = "en";
    if (SDL_Locale* preferred = SDL_GetPreferredLocales()) {
        // The locale "C" has no language.
        if (preferred->language && *preferred->language) LanguageCode = preferred->language;
        if (preferred->country) Country = preferred->country;
        SDL_free(preferred);
    }
    PicturesFolder = FindPicturesFolder();
    const std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::detectHostTimeZone());
    icu::UnicodeString id;
    if (zone) zone->getID(id).toUTF8String(TimeZone);
}

void Device::Describe(const Json& facts) {
    for (const auto& [name, value] : facts.Members()) {
        const auto fact = std::ranges::find(Facts, std::string_view(name), &Fact::Name);
        if (fact == std::end(Facts)) {
            Console::Warning("A device has no " + name);
        } else {
            std::visit([&, &json = value](auto field) { ReadValue(json, this->*field); }, fact->Field);
        }
    }
}

const std::string& Device::UniqueId() {
    if (!_uniqueId.empty()) return _uniqueId;
    // The id stands in two files: if it was lost, the server would take this for another device.
    Preferences& preferences = Engine::Preferences();
    Json own;
    guarded("device", [&] { own = Json::Parse(ReadOwnFile(IdFile).value_or("{}")); });
    const std::string stored = own["id"].IsString() ? own["id"].AsString() : std::string();
    _uniqueId = preferences.GetString(UniqueIdKey, stored);
    if (_uniqueId.empty()) _uniqueId = Guid::New().ToDigits();
    if (!preferences.Has(UniqueIdKey)) {
        preferences.SetString(UniqueIdKey, _uniqueId);
        preferences.Save();
    }
    if (stored != _uniqueId) {
        own["id"] = _uniqueId;
        guarded("device", [&] { WriteOwnFile(IdFile, own); });
    }
    return _uniqueId;
}

bool Device::HasPackage(std::string_view name) const {
    return Contains(InstalledPackages, name);
}

int Device::UsedMemoryMb() const {
    return int(Heap().Allocated >> 20);
}

Device::HeapUse Device::Heap() const {
    const struct mallinfo2 info = mallinfo2();
    return {info.arena + info.hblkhd, info.uordblks + info.hblkhd};
}

int Device::FreeDiskMb() const {
    if (_freeDiskMb) return *_freeDiskMb;
    // The folder may not have been made yet; then one above it tells.
    std::filesystem::path folder = std::filesystem::absolute(Engine::Settings().DataFolder + "/.");
    std::error_code error;
    while (!std::filesystem::exists(folder, error) && folder.has_relative_path())
        folder = folder.parent_path();
    const std::filesystem::space_info space = std::filesystem::space(folder, error);
    if (error) return 0;
    return int(std::min<uintmax_t>(space.available >> 20, std::numeric_limits<int>::max()));
}

void Device::OpenAddress(const std::string& address) {
    bool isOpened = IsWebAddress(address);
    if (isOpened) {
        _openedAddresses.push_back(address);
        if (Engine::Settings().Window) isOpened = HasBrowser() && SDL_OpenURL(address.c_str()) == 0;
    } else {
        Console::Warning("An address that is neither of the web nor of the store was not opened");
    }
    if (!isOpened && CantOpen) CantOpen(address);
    // On a computer the browser may come up without taking the focus.
    Engine::Input().Push({.What = InputEvent::Kind::FocusLost});
    Engine::Input().Push({.What = InputEvent::Kind::FocusGained});
}

TrackingPermission Device::Tracking() const {
    if (Platform != "iOS") return TrackingPermission::Authorized;
    return TrackingPermission(Engine::Preferences().GetInt(TrackingKey, 0));
}

void Device::RequestTracking(std::function<void(TrackingPermission)> answered) {
    Engine::Frame().Post([this, answered = std::move(answered)] {
        if (Tracking() == TrackingPermission::NotDetermined) {
            Engine::Preferences().SetInt(TrackingKey, int(TrackingPermission::Authorized));
            Engine::Preferences().Save();
        }
        answered(Tracking());
    });
}

std::string Device::Clipboard() const {
    if (!HasSystemClipboard()) return _clipboard;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Device::SetClipboard(const std::string& text) {
    _clipboard = text;
    if (HasSystemClipboard()) SDL_SetClipboardText(text.c_str());
}

std::optional<Device::KeyStoreEntry> Device::ReadKeyStore() const {
    if (Engine::Settings().DataFolder.empty()) return _keyStore;
    const std::optional<std::string> text = ReadOwnFile(KeyStoreFile);
    if (!text) return std::nullopt;
    std::optional<KeyStoreEntry> entry;
    guarded("key store", [&] {
        const Json json = Json::Parse(*text);
        if (json["application"].IsString()) entry = {json["application"].AsString(), json["text"].AsString()};
    });
    return entry;
}

void Device::WriteKeyStore(const KeyStoreEntry& entry) {
    _keyStore = entry;
    Json json;
    json["application"] = entry.Application;
    json["text"] = entry.Text;
    WriteOwnFile(KeyStoreFile, json);
}

void Device::ClearKeyStore() {
    _keyStore.reset();
    const std::string& folder = Engine::Settings().DataFolder;
    if (!folder.empty()) KeptFolder::At(folder).Delete(KeyStoreFile);
}

}  // namespace engine
