/*
 * Starts the server from the command line, then waits for a signal or, with --play, runs the game
 * as a child process and ends with its result. The signals are blocked first and taken one at a
 * time by sigwait, so no signal handlers are needed. For --play, the server's addresses go into a
 * settings file, StartGame passes that file to the game, and WaitForGame does the waiting. The
 * server object lives in main's try block, so it lasts until the waiting is over.
 */
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <exception>
#include <filesystem>
#include <iostream>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "server/DevServer.h"

namespace {

// The defaults for the folder, the files beside the program and the port are set in main; change
// them in both places.
constexpr const char* Help = R"(usage: tidewick_server [options]

Runs the game's server on this machine, until it is interrupted. Defaults are in brackets.

  --data FOLDER           where accounts and the certificate are kept (server-data)
  --configuration FILE    the game's configuration (design.json beside this program)
  --content FOLDER        what the game can download (hosted beside this program)
  --seed new|advanced     the progress with which new guests start (new)
  --port NUMBER           the port that the server listens on (8443)
  --speed BYTES           the most that each download gets in a second (no limit)
  --play PROGRAM ...      starts the game with this command, and ends when the game does
)";

// What the game must know to find this server, as a file for its option --settings.
std::string WriteGameSettings(const server::DevServer& server, const std::string& folder) {
    using engine::Json;
    const std::string url = server.Url(), api = url + "api/";
    // All three environments lead to the same address, so the game meets this server whichever of
    // them it uses.
    const Json hosts = Json::Object{{"production", api},
                                    {"preProduction", api},
                                    {"development", api},
                                    {"content", url + "content"},
                                    {"developmentContent", url + "content"},
                                    {"ping", url},
                                    {"logs", url.substr(0, url.size() - 1)},
                                    {"certificate", server.CertificateFile()}};
    const std::string host = url.substr(0, url.size() - 1), publisher = url + "publisher/";
    const std::string pages = server.PagesUrl();
    const Json links = Json::Object{{"faq", pages + "faq.html"},
                                    {"privacyPolicy", pages + "privacy.html"},
                                    {"childPrivacyPolicy", pages + "privacy.html"},
                                    {"termsOfUse", pages + "terms.html"}};
    const Json support = Json::Object{{"api", host + "/api/v2"}, {"attachments", host}, {"emoji", host}};
    const Json services = Json::Object{{"registration", publisher + "registration"},
                                       {"time", publisher + "time"},
                                       {"currency", publisher + "currency"},
                                       {"legal", publisher + "legal"}};
    const Json settings = Json::Object{
        {"hosts", hosts},
        {"links", links},
        {"support", support},
        {"publisher", Json::Object{{"hosts", services}}},
        {"backOffice", Json::Object{{"remoteConfigs", Json::Object{{"url", url + "backoffice/configs"}}}}}};
    std::string file = folder + "/game-settings.json";
    engine::WriteFile(file, settings.Write(true));
    return file;
}

pid_t StartGame(char** line, const std::string& settings) {
    // Copies, because the argument list needs pointers to writable characters. They must live
    // until posix_spawn returns.
    std::string option = "--settings", file = settings;
    // The added option goes right after the program's name, before the game's own arguments:
    // "./game -w" becomes "./game --settings FILE -w". The loop also copies the null pointer that
    // ends the command line, which posix_spawn needs at the end of the list.
    std::vector<char*> arguments = {line[0], option.data(), file.data()};
    do {
        arguments.push_back(*++line);
    } while (*line);

    // The signals that this program waits for are blocked in it, and would be in the game too.
    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    sigset_t none;
    sigemptyset(&none);
    posix_spawnattr_setsigmask(&attributes, &none);
    // Without this flag the mask set above would be ignored.
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSIGMASK);
    pid_t game = 0;
    // Takes a path and doesn't search PATH. The error comes back as the result, not in errno.
    const int error = posix_spawn(&game, arguments[0], nullptr, &attributes, arguments.data(), environ);
    posix_spawnattr_destroy(&attributes);
    if (error) throw std::runtime_error(std::string("can't start ") + arguments[0]);
    return game;
}

// Its result, once it has ended. When this program is asked to end, the game is too.
int WaitForGame(pid_t game, const sigset_t& signals) {
    for (;;) {
        int signal = 0, status = 0;
        sigwait(&signals, &signal);
        // WNOHANG, since the signal may have been a request to end while the game still runs. A
        // game ended by a signal gives 128 plus its number, as in shells: SIGTERM, which is 15,
        // gives 143.
        if (waitpid(game, &status, WNOHANG) == game)
            return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
        // Reached only while the game has not been collected, so its process id can't belong to
        // another process yet. The loop then goes on until SIGCHLD reports the end.
        if (signal != SIGCHLD) kill(game, SIGTERM);
    }
}

}  // namespace

int main(int argc, char** argv) {
    // Blocked before there are threads, so that the signals wait for sigwait below.
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    sigaddset(&signals, SIGCHLD);
    // Threads inherit the mask of the thread that starts them, so this must come before the server
    // is created.
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);

    char** game = nullptr;
    server::ServerOptions options{.DataFolder = "server-data", .Port = 8443, .Log = true};
    options.ConfigurationFile = std::filesystem::path(argv[0]).replace_filename("design.json");
    options.ContentFolder = std::filesystem::path(argv[0]).replace_filename("hosted");
    options.PicturesFolder = std::filesystem::path(argv[0]).replace_filename("assets");
    options.EmojiFolder = std::filesystem::path(argv[0]).replace_filename("emoji");
    // Options come in pairs of name and value. A name at the end has a null value, matches no
    // branch and leads to the help text.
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
            options.Port = uint16_t(std::atoi(value));
            // Turning the number back into text catches what the conversion hides: "70000" wraps
            // around to 4464, and "80x" is read as 80.
            if (std::to_string(options.Port) != value) {
                std::cerr << "tidewick_server: " << value << " is no port\n";
                return 2;
            }
        } else if (option == "--speed" && value) {
            options.BytesPerSecond = std::atoll(value);
        } else if (option == "--play" && value) {
            // The rest of the line belongs to the game, even where it looks like options of this
            // program, so --play has to come last.
            game = argv + i + 1;
            options.Log = false;
            break;
        } else {
            std::cerr << Help;
            // Asking for help is a success; an unknown option or a missing value is not.
            return option == "--help" ? 0 : 2;
        }
    }

    try {
        engine::ClaimFolder(options.DataFolder + "/progress");  // the folder itself may be the game's, too
        const server::DevServer server(options);
        if (game) {
            return WaitForGame(StartGame(game, WriteGameSettings(server, options.DataFolder)), signals);
        }
        // std::endl flushes, so a program that reads this output through a pipe sees the line at
        // once.
        std::cout << "Ready at " << server.Url() << ", certificate " << server.CertificateFile() << std::endl;
        int signal = 0;
        sigwait(&signals, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "tidewick_server: " << error.what() << '\n';
        return 1;
    }
}
