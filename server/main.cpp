#include <signal.h>

#include <cstdlib>
#include <exception>
#include <filesystem>
#include <iostream>
#include <string>

#include "server/DevServer.h"

namespace {

constexpr const char* Help = R"(usage: tidewick_server [options]

Answers as the game's server on this machine, until it is interrupted.

  --data FOLDER           accounts and the certificate (server-data)
  --configuration FILE    the game's configuration (design.json beside this program)
  --content FOLDER        what the game can download
  --seed new|advanced     how new guests start (new)
  --port NUMBER           (8443)
  --speed BYTES           a second, for each download
)";

}  // namespace

int main(int argc, char** argv) {
    // Blocked before there are threads, so that the signals wait for sigwait below.
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);

    server::ServerOptions options{.DataFolder = "server-data", .Port = 8443, .Log = true};
    options.ConfigurationFile = std::filesystem::path(argv[0]).replace_filename("design.json");
    for (int i = 1; i < argc; i += 2) {
        const std::string option = argv[i];
        const char* value = i + 1 < argc ? argv[i + 1] : nullptr;
        if (option == "--data" && value) {
            options.DataFolder = value;
        } else if (option == "--configuration" && value) {
            options.ConfigurationFile = value;
        } else if (option == "--content" && value) {
            options.ContentFolder = value;
        } else if (option == "--seed" && value) {
            options.Seed = value;
        } else if (option == "--port" && value) {
            options.Port = std::atoi(value);
        } else if (option == "--speed" && value) {
            options.BytesPerSecond = std::atoll(value);
        } else {
            std::cerr << Help;
            return option == "--help" ? 0 : 2;
        }
    }

    try {
        const server::DevServer server(options);
        std::cout << "Ready at " << server.Url() << ", certificate " << server.CertificateFile() << std::endl;
        int signal = 0;
        sigwait(&signals, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "tidewick_server: " << error.what() << '\n';
        return 1;
    }
}
