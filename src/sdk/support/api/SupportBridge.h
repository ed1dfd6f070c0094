#pragma once

#include <cstdint>
#include <string>

namespace KelvorinSDK {

// What proves the player to the support server: a token, or the player's id.
enum class SupportInitMode { Token = 0, UID = 1 };

// What the client knows of the player, the application and the device. The game fills it in; what stays empty
// is not sent.
struct SupportBridge {
    std::string Token;
    std::string UserAgent;
    std::string AppId;  // names the game to the support server
    std::string UID;    // names the player
    SupportInitMode InitMode = SupportInitMode::Token;

    // --- sent with a ticket, for the agents ---

    int Store = 0;
    std::string DeviceModel, DeviceManufacturer, OpenGLVersion;
    std::string SpaceTotal, SpaceFree;  // "1,234 MB"
    std::string CpuModel, CpuMake;
    int DeviceRam = 0;
    std::string OsVersion;
    uint8_t OsPlatform = 0;
    bool IsWiFi = false;
    std::string Carrier, Country, Language, SdkVersion;
    std::string AdvertiseId, DeviceId, InstallUid, MacAddress;
};

// Where the servers are.
struct SupportHosts {
    std::string Api;          // "https://support.example/api/v2"
    std::string Attachments;  // takes the players' pictures
    std::string Emoji;        // has a picture of each emoji
};

}  // namespace KelvorinSDK
