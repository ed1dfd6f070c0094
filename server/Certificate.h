#pragma once

#include <string>

namespace server {

// The files of the server's own certificate for this machine, made in the folder when they are not there
// or no longer good. Whoever is to trust the server is given the certificate's file.
struct Certificate {
    std::string CertificateFile;
    std::string KeyFile;

    explicit Certificate(const std::string& folder);
};

}  // namespace server
