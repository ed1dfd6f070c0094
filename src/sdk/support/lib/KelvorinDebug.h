#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Event.h"

namespace KelvorinSDK {

enum class KelvorinLogType { Debug = 0, Warning = 1, Error = 2 };

// Where the log lines of the client go.
class IKelvorinLogger {
public:
    virtual ~IKelvorinLogger() = default;
    virtual bool IsLogTypeAllowed(KelvorinLogType type) const = 0;
    virtual void Write(KelvorinLogType type, std::string_view category, std::string_view message) = 0;
};

// Writes them to the engine's console. Long ones come in several lines, and very long ones lose their end.
class KelvorinDefaultLogger : public IKelvorinLogger {
public:
    static constexpr size_t MAX_LOG_LENGTH = 900;
    static constexpr size_t PARTS_LIMIT = 10;

    // A production build says nothing unless it is told to.
    static inline bool isProduction = false;
    static void SetEnabled(bool enabled) { _isEnabled = enabled; }
    static bool IsEnabled() { return _isEnabled || !isProduction; }

    // Gets every message whole, with its category, before it is written.
    using LogCallback = engine::Event<std::string_view, std::string_view>;
    static LogCallback& Received(KelvorinLogType type);

    bool IsLogTypeAllowed(KelvorinLogType) const override { return IsEnabled(); }
    void Write(KelvorinLogType type, std::string_view category, std::string_view message) override;

private:
    static inline bool _isEnabled = false;
};

// The log of the support client. Ask first whether a message that costs much to make is wanted at all.
class KelvorinDebug {
public:
    static void LogDebug(std::string_view category, std::string_view message) {
        Write(KelvorinLogType::Debug, category, message);
    }
    static void LogWarning(std::string_view category, std::string_view message) {
        Write(KelvorinLogType::Warning, category, message);
    }
    static void LogError(std::string_view category, std::string_view message) {
        Write(KelvorinLogType::Error, category, message);
    }
    static bool IsLogTypeAllowed(KelvorinLogType type) { return _logger->IsLogTypeAllowed(type); }

    static void SetCustomLogger(std::shared_ptr<IKelvorinLogger> logger);
    static void SetDefaultLogger() { _logger = std::make_shared<KelvorinDefaultLogger>(); }

private:
    static void Write(KelvorinLogType type, std::string_view category, std::string_view message) {
        if (_logger->IsLogTypeAllowed(type)) _logger->Write(type, category, message);
    }

    static std::shared_ptr<IKelvorinLogger> _logger;
};

}  // namespace KelvorinSDK
