#pragma once

#include <string>

#include "core/events/OneListener.h"
#include "engine/net/Http.h"

namespace game {

// Uploads one log file at a time to the file store that the settings name ("hosts/logs").
class ConsoleLogSender : public Tracked {
public:
    // Both are ignored while an upload is on its way.
    void SetFileName(std::string fileName);  // in the file store
    void SetFilePath(std::string filePath);  // of the file here

    // False when there is nothing to wait for: another upload is on its way, the settings have no access
    // token for the file store, or the file can't be read.
    bool UploadFile();

    // With the name of the file.
    Listeners<const HttpAnswer&, const std::string&>& UPLOAD_RESPONSE() { return _uploadResponse; }

private:
    std::string _fileName;
    std::string _fullFilePath;
    bool _canSend = true;
    OneListener<const HttpAnswer&, const std::string&> _uploadResponse;
};

}  // namespace game
