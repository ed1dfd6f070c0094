/*
 * Builds the texts that describe the device and the build, and compares version numbers. Most of
 * them only format values from the engine. The device identifier depends on the platform flags in
 * Defines, and IsAppVersionSmaller compares the number lists that CreateVersionArray reads from
 * its two texts.
 */
#include "core/device/AppUtils.h"

#include <algorithm>
#include <charconv>

#include "core/device/BuildConstant.h"
#include "core/device/Defines.h"
#include "core/device/IOSKeyChainStorage.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/render/Renderer.h"

namespace game {
namespace {

constexpr const char* Digits = "0123456789";

}  // namespace

std::string AppUtils::GetUniqueDeviceID() {
    Device& device = Engine::Device();
    // ANDROID is true by default, so the branch for IOS is reached only when both flags here have
    // been set to false.
    if (Defines::ANDROID || Defines::ENGINE_EDITOR)
        return Format("{0}{1}{2}{3}", device.UniqueId(), device.Model, device.GraphicsId,
                      device.GraphicsVendorId);
    if (Defines::IOS) {
        // The identifier changes with a new installation; the first one that was stored is kept.
        constexpr std::string_view IOS_USER_KEY = "qn_user_unique_key";
        IOSKeyChainStorage::SetData(IOS_USER_KEY, device.UniqueId());
        // Read back instead of returning UniqueId(), because SetData leaves an earlier text in
        // place.
        return IOSKeyChainStorage::GetData(IOS_USER_KEY);
    }
    Console::Log("USED SYSTEM INFO");
    return device.UniqueId();
}

bool AppUtils::IsAppVersionSmaller(std::string_view currentVersion, std::string_view compareVersion) {
    const auto current = CreateVersionArray(currentVersion);
    if (!current) {
        MVC::Log::Warning(Channel::Warning, "{0} current is not valid!", currentVersion);
        return true;
    }
    const auto compared = CreateVersionArray(compareVersion);
    if (!compared) {
        MVC::Log::Warning(Channel::Warning, "{0} second is not valid!", compareVersion);
        return false;
    }
    // Vectors compare number by number, and the first difference decides: 2.0.5 is smaller than
    // 2.1 since 0 < 1. If one is the beginning of the other, the shorter is smaller.
    return *current < *compared;
}

std::optional<std::vector<int>> AppUtils::CreateVersionArray(std::string_view version) {
    if (version.empty()) return std::nullopt;
    std::vector<int> numbers;
    // The <= lets a final dot add one more number: "2." gives {2, 0}, and "1..3" gives {1, 0, 3}.
    for (size_t start = 0; start <= version.size();) {
        // After the last dot find returns npos, which min turns into the end of the text.
        const size_t end = std::min(version.find('.', start), version.size());
        int number = 0;
        if (start < end) {
            const auto result = std::from_chars(version.data() + start, version.data() + end, number);
            // Parsing stops at the first character that is no digit, so the end is checked too:
            // "1.2b" is rejected, as is a number too large for int.
            if (result.ec != std::errc() || result.ptr != version.data() + end) return std::nullopt;
        }
        numbers.push_back(number);
        start = end + 1;
    }
    return numbers;
}

std::string AppUtils::GetMobileOSVersion() {
    const std::string& system = Engine::Device().OperatingSystem;
    const auto skipDigits = [&](size_t i) {
        return std::min(system.find_first_not_of(Digits, i), system.size());
    };
    // The first two or three numbers with points between them.
    for (size_t start = 0; (start = system.find_first_of(Digits, start)) != std::string::npos;) {
        size_t end = skipDigits(start);
        const size_t firstEnd = end;
        for (int more = 0; more < 2 && end < system.size() && system[end] == '.'; ++more) {
            const size_t next = skipDigits(end + 1);
            // A point without a digit behind it doesn't belong to the version and stays out of the
            // result.
            if (next == end + 1) break;
            end = next;
        }
        if (end > firstEnd) return system.substr(start, end - start);
        start = end;
    }
    // Without any dotted number the whole system text is returned.
    return system;
}

std::string AppUtils::GetScreenResolutionString() {
    const Vec2Int size = Engine::Renderer().ScreenSize();
    return Format("{0} x {1}", size.X, size.Y);
}

std::string AppUtils::GetRam() {
    return Format("{0}MB", Engine::Device().MemoryMb);
}

std::string AppUtils::GetGameVersion() {
    return Format("{0} ({1}) bv={2}", Engine::Device().ApplicationVersion, BuildConstant::BuildCode,
                  BuildConstant::BundleVersion);
}

std::string AppUtils::EscapeURL(std::string_view text) {
    return EscapeUrl(text);
}

}  // namespace game
