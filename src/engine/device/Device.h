#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Json;

enum class ScreenOrientation { Portrait = 1, PortraitUpsideDown = 2, LandscapeLeft = 3, LandscapeRight = 4 };
// Whether apps may follow the player through other companies' apps. Only iOS asks the player.
enum class TrackingPermission { NotDetermined = 0, Restricted = 1, Denied = 2, Authorized = 3 };
enum class BatteryStatus { Unknown = 0, Charging = 1, Discharging = 2, NotCharging = 3, Full = 4 };

// The machine that the game runs on, as the game and its outside services see it: an Android phone, unless
// the settings describe another. Tests and settings may change every fact; what is not a plain member has
// its own way to be replaced.
class Device {
public:
    Device();

    // Takes over the facts that are given, by their names with a small first letter: {"model": "..."}.
    void Describe(const Json& facts);

    // --- who it is ---

    std::string Platform = "Android";
    std::string Type = "Handheld";
    std::string Name = "Tidewick Phone";
    std::string Model = "Tidewick Phone One";
    std::string Manufacturer = "Tidewick";
    std::string OperatingSystem = "Android OS 14.0 / API-34";
    std::string OsVersion = "14";
    std::string GraphicsName = "Tidewick Graphics";
    std::string GraphicsVendor = "Tidewick";
    std::string GraphicsVersion = "OpenGL ES 3.2";
    int GraphicsId = 0;
    int GraphicsVendorId = 0;
    int GraphicsMemoryMb = 1024;
    int MemoryMb;

    // Made once for each data folder, and the same ever after.
    const std::string& UniqueId();
    void SetUniqueId(std::string id) { _uniqueId = std::move(id); }
    std::string AdvertisingId;  // empty: its owner wants no advertisements that are made for him

    // --- how it is set up ---

    std::string LanguageCode;  // "en"; see Language.h
    std::string Country;       // "US"
    std::string TimeZone;      // "Europe/Berlin"
    std::vector<std::string> InstalledPackages;
    bool HasPackage(std::string_view name) const;
    // The part of the screen's height that its keyboard covers while text is entered: 0.45, say. 0: it has
    // real keys.
    float ScreenKeyboard = 0;
    // What no notch or rounded corner covers, as parts of the screen from its lower left: 0.04, 0, 0.96, 1,
    // say. Empty: as the system tells.
    Rect SafeArea;

    // Only accepted and remembered: a window does not turn.
    ScreenOrientation Orientation = ScreenOrientation::LandscapeLeft;
    struct {
        bool Portrait = false, PortraitUpsideDown = false, LandscapeLeft = true, LandscapeRight = true;
    } Autorotation;

    TrackingPermission Tracking() const;
    // Has the system ask the player, once for each installation. On a computer nobody is asked, and tracking
    // counts as allowed.
    void RequestTracking(std::function<void(TrackingPermission)> answered);

    // --- the game on it ---

    std::string ApplicationId = "com.tidewick.adventure";
    static constexpr const char* BuiltVersion = "1.0.0";
    std::string ApplicationVersion = BuiltVersion;
    std::string BuildId = "development";  // another for each build that is handed out
    std::string InstallMode = "Store";
    std::string EngineName = "Tidewick";
    std::string EngineVersion = "1.0";
    bool DevelopmentBuild = false;

    // Where the player's photos are.
    std::string PicturesFolder;

    // --- its present state ---

    // Names the device's run since it was switched on: while the name stays the same, Clock::Microseconds
    // counts on. Empty when the system does not tell, or a test steps the clock.
    std::string Boot;
    // Whether there is a network at all. A request finds out more.
    bool NetworkReachable = true;
    float BatteryLevel = 1;  // 0 to 1
    BatteryStatus Battery = BatteryStatus::Full;
    int UsedMemoryMb() const;  // by this program
    struct HeapUse {
        size_t Reserved = 0, Allocated = 0;  // in bytes
    };
    HeapUse Heap() const;
    // The free space where the game keeps its data, in whole megabytes.
    int FreeDiskMb() const;
    void SetFreeDiskMb(std::optional<int> free) { _freeDiskMb = free; }

    // --- what it can do ---

    // Hands an address of the web or the store to the system, if the game has a window; others are refused.
    // Either way the game loses and regains the focus, as callers expect who wait for the player's return.
    void OpenAddress(const std::string& address);
    // Called for an address that nothing on this device opens.
    std::function<void(const std::string& address)> CantOpen;
    const std::vector<std::string>& OpenedAddresses() const { return _openedAddresses; }

    std::string Clipboard() const;
    void SetClipboard(const std::string& text);

    // The device's store for what must survive a new installation: one text under the name of one
    // application. Readable by its owner only.
    struct KeyStoreEntry {
        std::string Application;
        std::string Text;
    };
    std::optional<KeyStoreEntry> ReadKeyStore() const;
    void WriteKeyStore(const KeyStoreEntry& entry);
    void ClearKeyStore();

private:
    std::string _uniqueId;
    std::optional<int> _freeDiskMb;
    std::vector<std::string> _openedAddresses;
    std::string _clipboard;
    std::optional<KeyStoreEntry> _keyStore;  // without a data folder
};

}  // namespace engine
