/*
 * Reads a log file into memory and posts it to the file store. _canSend is the lock: it closes
 * when a request leaves and opens with the answer, and until then the names can't change.
 */
#include "devtools/console/ConsoleLogSender.h"

#include <utility>

#include "core/Settings.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"

namespace game {

void ConsoleLogSender::SetFileName(std::string fileName) {
    if (_canSend) _fileName = std::move(fileName);
}

void ConsoleLogSender::SetFilePath(std::string filePath) {
    if (_canSend) _fullFilePath = std::move(filePath);
}

bool ConsoleLogSender::UploadFile() {
    const std::string& token = Settings::Text("hosts/logsAccessToken");
    if (!_canSend || token.empty()) return false;
    // The whole file goes into the request, so the caller may delete it as soon as this returns.
    std::optional<std::string> bytes = ReadFile(_fullFilePath);
    if (!bytes) return false;

    HttpRequest request{.Url = Settings::Text("hosts/logs") + "/2/files/upload", .Method = "POST"};
    request.Headers = {{"Authorization", "Bearer " + token},
                       {"Dropbox-API-Arg", R"({"path": "/)" + _fileName +
                                               R"(","mode": "add","autorename": true,"mute": false})"},
                       {"Content-Type", "application/octet-stream"}};
    request.Body = std::move(bytes);
    _canSend = false;
    Engine::Http().Send(std::move(request), this, [this](const HttpAnswer& answer) {
        // Reset before the listener runs, so that UploadFile would accept another file from within
        // it.
        _canSend = true;
        _uploadResponse.Invoke(answer, _fileName);
    });
    return true;
}

}  // namespace game
