/*
 * Plays the servers of the game on the local machine: an HTTPS listener takes every request and a
 * plain HTTP one serves the pages. Both lead to Answer, which first asks Faults whether this name
 * is to go wrong and then picks a handler by the path. The game, publisher and support classes
 * work out replies, and the handlers here turn them into HTTP, spoiled if the fault says so.
 * Orders posted to "/control" and the methods of DevServer change the same Parts, while requests
 * run on other threads.
 */
#include "server/DevServer.h"

#include <httplib.h>

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <optional>
#include <stdexcept>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Contains.h"
#include "engine/base/Files.h"
#include "server/Certificate.h"
#include "server/Configuration.h"
#include "server/GameApi.h"
#include "server/PathGuard.h"
#include "server/PublisherApi.h"
#include "server/SupportApi.h"

namespace server {

using engine::Duration;
using engine::Json;

namespace {

constexpr const char* Host = "127.0.0.1";
constexpr int ToPages = -100;  // from the port to that of the pages, past those of other servers
// Also the number of requests worked on at once, as a connection holds its thread until it is
// answered, however slow that is.
constexpr size_t Connections = 32;
constexpr size_t LargestBody = 32 << 20;
constexpr size_t ChunkSize = 64 << 10;
constexpr int64_t ChunksPerSecond = 20;  // of a slowed download

// Derived to reach the listening socket, which httplib keeps protected. WidenQueue needs a bound
// socket, so it comes after the bind.
class Listener : public httplib::SSLServer {
public:
    using SSLServer::SSLServer;

    // Connections that come all at once would otherwise be turned away, and try again a second later.
    void WidenQueue() { ::listen(svr_sock_, 256); }
};

// The clock is shared because std::function copies what it holds. The function keeps it alive.
ServerOptions WithClock(ServerOptions options) {
    if (!options.Now) {
        options.Now = [clock = std::shared_ptr(engine::Clock::System())] { return clock->DeviceUtc(); };
    }
    return options;
}

// A body given by the fault wins over Damage. For Drop one byte more than the body is announced
// and none is sent, so the client sees a broken connection; the extra byte keeps the length above
// zero for an empty body too.
void SendJson(httplib::Response& response, int status, std::string body, const Fault& fault) {
    response.status = status;
    if (fault.Damage) body = "{\"damaged";
    if (!fault.Body.empty()) body = fault.Body;
    if (fault.Drop) {
        response.set_content_provider(body.size() + 1, "application/json",
                                      [](size_t, size_t, httplib::DataSink&) { return false; });
    } else {
        response.set_content(body, "application/json");
    }
}

// What the back office sets for the game: the same for everybody, and news only once.
std::string BackOfficeConfigs(const std::string& request) {
    constexpr int sync = 1, keep = 1;
    int64_t known = 0;
    // A request whose "$" is 1 gets the three short fields only. With any other number, or when
    // the parse fails and known stays 0, "ab" and "configs" are added.
    try {
        const Json json = Json::Parse(request);
        known = json["$"].AsInt();
    } catch (const std::runtime_error&) {  // then it gets all there is
    }
    Json answer = Json::Object{{"$", sync}, {"f", known == sync ? keep : 0}, {"c", sync}};
    if (known != sync) {
        answer["ab"] =
            Json::Object{{"id", 7},  {"key", "energy"}, {"gid", 2},
                         {"g", "B"}, {"u", 0},          {"v", Json::Object{{"$", 30}, {"EnergyGift", 30}}}};
        answer["configs"] = Json::Object{{"EnergyGift", 10}, {"ShowNews", true}};
    }
    return answer.Write();
}

}  // namespace

// The members are made in the order they stand in, and that order matters: Options comes first
// because the others are built from it, Certificate writes its files before Http loads them, and
// Configuration exists before Game receives it.
struct DevServer::Parts {
    explicit Parts(ServerOptions options);
    ~Parts();

    void Answer(const httplib::Request& request, httplib::Response& response);
    void AnswerGame(const httplib::Request& request, httplib::Response& response, const Fault& fault);
    void AnswerPublisher(std::string_view path, const httplib::Request& request, httplib::Response& response,
                         const Fault& fault);
    void AnswerContent(std::string_view name, const httplib::Request& request, httplib::Response& response,
                       const Fault& fault);
    void StoreLog(const httplib::Request& request, httplib::Response& response);
    // False when the path is none of the support's.
    bool AnswerSupport(const httplib::Request& request, httplib::Response& response, const Fault& fault);
    void AnswerControl(const httplib::Request& request, httplib::Response& response);
    // Right only once the constructor has bound the ports; until then the port is 0.
    std::string Url() const { return std::string("https://") + Host + ':' + std::to_string(Port) + '/'; }
    std::string PagesUrl() const {
        return std::string("http://") + Host + ':' + std::to_string(PlainPort) + '/';
    }

    ServerOptions Options;
    server::Certificate Certificate;
    server::Faults Faults;
    server::Configuration Configuration;
    GameApi Game;
    PublisherApi Publisher;
    SupportApi Support;
    // Atomic, as an order may change it during a download. With 0 or less, downloads aren't
    // slowed.
    std::atomic<int64_t> BytesPerSecond;
    std::atomic<bool> Stopping = false;
    Listener Http;
    httplib::Server PlainHttp;
    int Port = 0, PlainPort = 0;
    std::thread Thread, PlainThread;
};

// Binds both ports, starts a thread for each listener and returns when both are running. If a port
// can't be had, it throws before any thread exists.
DevServer::Parts::Parts(ServerOptions options)
    : Options(WithClock(std::move(options))),
      Certificate(Options.DataFolder),
      Configuration(Options.ConfigurationFile),
      Game(Options.DataFolder, Configuration, SERVER_FOLDER "/seeds.json", Options.Seed, Options.Now),
      Publisher(SERVER_FOLDER "/pages", Options.Now),
      Support({.Data = Options.DataFolder,
               .Faq = SERVER_FOLDER "/faq",
               .Pictures = Options.PicturesFolder,
               .Emoji = Options.EmojiFolder},
              Options.Now),
      BytesPerSecond(Options.BytesPerSecond),
      Http(Certificate.CertificateFile.c_str(), Certificate.KeyFile.c_str()) {
    Http.set_tcp_nodelay(true);
    Http.new_task_queue = [] { return new httplib::ThreadPool(Connections); };
    const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
        Answer(request, response);
    };
    // The patterns let everything through, as the choice by path is made in Answer.
    Http.Get(".*", answer);
    Http.Post(".*", answer);
    // Without TLS there are only the pages: one word and ".html" directly under the root.
    PlainHttp.Get("/\\w+\\.html", answer);
    for (httplib::Server* listener : std::initializer_list<httplib::Server*>{&Http, &PlainHttp}) {
        // One answer a connection: no client is then left with a connection that a restart has closed.
        listener->set_keep_alive_max_count(1);
        listener->set_payload_max_length(LargestBody);
        // Lets a restarted server bind its port while connections of the last run still linger in
        // the system.
        listener->set_socket_options([](socket_t socket) {
            const int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        if (!Options.Log) continue;
        listener->set_logger([](const httplib::Request& request, const httplib::Response& response) {
            // Joined into one string before it is written, so that lines from several threads
            // don't get mixed piece by piece.
            std::cout << request.method + ' ' + request.path + ' ' + std::to_string(response.status) + '\n'
                      << std::flush;
        });
    }

    if (Options.Port == 0) {
        // Gives a negative number when it fails, and a failed bind_to_port leaves Port at 0. The
        // test for 0 or less below catches both.
        Port = Http.bind_to_any_port(Host);
    } else if (Http.bind_to_port(Host, Options.Port)) {
        Port = Options.Port;
    }
    // Port 8443 puts the pages on 8343. For a port of 100 or less, or when that one is taken, the
    // pages get any free port.
    const int below = Port + ToPages;
    PlainPort = below > 0 && PlainHttp.bind_to_port(Host, below) ? below : PlainHttp.bind_to_any_port(Host);
    if (Port <= 0 || PlainPort <= 0)
        throw std::runtime_error("port " + std::to_string(Options.Port) +
                                 " is in use: choose another with --port");
    // Done before the threads start: SetUrl takes no lock, and a new address alone doesn't make
    // Get build the document again.
    Configuration.SetUrl(PagesUrl());
    Http.WidenQueue();
    Thread = std::thread([this] { Http.listen_after_bind(); });
    PlainThread = std::thread([this] { PlainHttp.listen_after_bind(); });
    // The caller can then connect at once, and stop in the destructor finds servers that are
    // running.
    while (!Http.is_running() || !PlainHttp.is_running())
        std::this_thread::yield();
}

DevServer::Parts::~Parts() {
    if (!Thread.joinable()) return;
    // Set before the listeners are stopped, so that a download gives up at its next chunk and the
    // joins below don't wait for the rest of a file.
    Stopping = true;
    Faults.Clear();
    Http.stop();
    PlainHttp.stop();
    Thread.join();
    PlainThread.join();
}

void DevServer::Parts::Answer(const httplib::Request& request, httplib::Response& response) {
    constexpr std::string_view Api = "/api/";
    constexpr std::string_view Services = "/publisher/";
    constexpr std::string_view Pages[] = {"/faq.html",  "/privacy.html",   "/terms.html",
                                          "/news.html", "/community.html", "/store.html"};
    constexpr std::string_view Content = "/content/";
    const std::string_view path = request.path;
    // Comes before the faults are asked, so no fault can block the order that would clear it.
    if (path == "/control" && request.method == "POST") {
        AnswerControl(request, response);
        return;
    }
    // Faults go by this name: "/api/player" is "player", but "/content/a.bin" is "content/a.bin".
    const std::string_view name = path.substr(path.starts_with(Api) ? Api.size() : 1);
    // Nobody knows the names of uploaded pictures beforehand: a fault for "attach" is for all of them.
    const Fault fault = Faults.Strike(name.starts_with("attach/") ? "attach" : name);
    // With a status the fault is the whole answer and no handler runs, so nothing changes behind
    // it. Without one the handler does its work and gets the fault to spoil the reply.
    if (fault.Status != 0) {
        response.status = fault.Status;
        if (!fault.Location.empty()) response.set_header("Location", fault.Location);
        // The game's server explains itself; a body would spoil the answer to a part of a file.
        if (path.starts_with(Api)) {
            response.set_header("X-DesignModel-Hash", Game.ModelTag());
            response.set_content(R"({"ErrorCode":0,"Message":"a fault that was asked for"})",
                                 "application/json");
        }
    } else if (AnswerSupport(request, response, fault)) {
    } else if (path.starts_with(Api)) {
        // AnswerSupport has been asked before this, as its "/api/v2/" begins with "/api/" too and
        // would otherwise end up at the game.
        AnswerGame(request, response, fault);
    } else if (path.starts_with(Services)) {
        AnswerPublisher(path.substr(Services.size()), request, response, fault);
    } else if (path.starts_with(Content)) {
        AnswerContent(path.substr(Content.size()), request, response, fault);
    } else if (path == "/backoffice/configs") {
        // Here Damage wins over a body given by the fault, the other way round than in SendJson.
        response.set_content(fault.Damage         ? "damaged"
                             : fault.Body.empty() ? BackOfficeConfigs(request.body)
                                                  : fault.Body,
                             "application/json");
    } else if (engine::Contains(Pages, path)) {
        // The path is one of the names in Pages, letter for letter, so it can be joined to the
        // folder as it is. A page without a file comes out empty.
        response.set_content(engine::ReadFile(SERVER_FOLDER "/pages" + request.path).value_or(""),
                             "text/html; charset=utf-8");
    } else if (path == "/2/files/upload" && request.method == "POST") {
        StoreLog(request, response);
    } else if (path == "/") {
        response.set_content("", "text/plain");
    } else {
        response.status = 404;
    }
}

void DevServer::Parts::AnswerGame(const httplib::Request& request, httplib::Response& response,
                                  const Fault& fault) {
    // The 5 is the length of "/api/", which Answer has already found at the start of the path.
    GameApi::Reply reply = Game.Answer({.Method = request.method,
                                        .Path = request.path.substr(5),
                                        .Body = request.body,
                                        .Authorization = request.get_header_value("Authorization"),
                                        .KnownTag = request.get_header_value("If-None-Match")});
    if (!reply.Tag.empty()) response.set_header("ETag", reply.Tag);
    if (!reply.Model.empty()) response.set_header("X-DesignModel-Hash", reply.Model);
    // The game has dealt with the request by now. If the reply is dropped or damaged, a client
    // that tries again meets the state its first try left behind.
    SendJson(response, reply.Status, std::move(reply.Body), fault);
}

bool DevServer::Parts::AnswerSupport(const httplib::Request& request, httplib::Response& response,
                                     const Fault& fault) {
    constexpr std::string_view Api = "/api/v2/", Files = "/support/", Emoji = "/emoji/";
    const std::string_view path = request.path;
    SupportApi::Reply reply;
    if (path.starts_with(Api)) {
        reply = Support.Answer({.Path = std::string(path.substr(Api.size())),
                                .Body = request.body,
                                .Player = request.get_header_value("X-UID"),
                                .Url = Url()});
    } else if (path.starts_with("/attach/") && request.method == "POST") {
        reply = Support.Attach(request.body, Url());
    } else if (path.starts_with(Files)) {
        reply = Support.Serve(path.substr(Files.size()), Url(), PagesUrl());
    } else if (path.starts_with(Emoji)) {
        // One set of pictures serves every kind of device.
        reply = Support.Serve("emoji" + std::string(path.substr(path.rfind('/'))), Url(), PagesUrl());
    } else {
        // The response is still untouched here, so Answer can go on to the other paths.
        return false;
    }
    SendJson(response, reply.Status, std::move(reply.Body), fault);
    return true;
}

void DevServer::Parts::AnswerPublisher(std::string_view path, const httplib::Request& request,
                                       httplib::Response& response, const Fault& fault) {
    const PublisherApi::Reply reply =
        Publisher.Answer({path, request.body, request.get_header_value("Authorization"),
                          request.get_header_value("x-api-key")});
    // The status is the publisher's own even when the fault replaces the body.
    response.status = reply.Status;
    response.set_content(fault.Damage         ? "damaged"
                         : fault.Body.empty() ? reply.Body
                                              : fault.Body,
                         "text/plain; charset=utf-8");
}

void DevServer::Parts::AnswerContent(std::string_view name, const httplib::Request& request,
                                     httplib::Response& response, const Fault& fault) {
    // Builds for players and for testers ask under names of their own. Here they find the same content.
    std::string local(name);
    // "prod/tidewick/a.bin" becomes "Tidewick/a.bin". The test looks at the name as it was asked
    // for, so at most one of the two roots is replaced.
    for (const std::string_view root : {"prod/tidewick/", "test/tidewick/"})
        if (name.starts_with(root)) local.replace(0, root.size(), "Tidewick/");
    const std::filesystem::path path = std::filesystem::path(Options.ContentFolder) / local;
    std::error_code error;
    // Without the first test an empty folder would make the path relative to the working
    // directory. A file that can't be looked up counts as absent, since the error goes into a
    // variable and isn't thrown.
    if (Options.ContentFolder.empty() || !IsInside(name) || !std::filesystem::is_regular_file(path, error)) {
        response.status = 404;
        return;
    }
    const size_t size = std::filesystem::file_size(path, error);
    const auto isOutside = [&](const httplib::Range& range) { return range.first >= ssize_t(size); };
    // Of a file of 1000 bytes a range may begin at 999 but not at 1000. Several ranges at once are
    // refused, as the count in left below is for one unbroken piece.
    if (request.ranges.size() > 1 || std::ranges::any_of(request.ranges, isOutside)) {
        response.status = 416;
        return;
    }

    // A connection that is to break does so halfway.
    std::optional<size_t> left;
    // Shared because the provider below is stored as a std::function, which must be copyable; the
    // file stays open from chunk to chunk.
    const auto file = std::make_shared<std::ifstream>(path, std::ios::binary);
    response.set_content_provider(
        size, "application/octet-stream",
        [=, this](size_t offset, size_t length, httplib::DataSink& sink) mutable {
            // The first call is given the full length to send. For 1000 bytes and Drop, left
            // becomes 500; once they are sent the chunk is empty, and returning false breaks the
            // connection.
            if (!left) left = fault.Drop ? length / 2 : length;
            const int64_t speed = BytesPerSecond;
            // At 1,000,000 bytes a second a chunk has 50,000 bytes and is followed by a wait of 50
            // milliseconds. Speeds below 20 still send one byte at a time. The speed is read again
            // for every chunk, so a change acts on downloads under way.
            const size_t most = speed > 0 ? size_t(std::max(speed / ChunksPerSecond, int64_t(1))) : ChunkSize;
            std::string chunk(std::min({length, *left, most}), '\0');
            if (chunk.empty() || Stopping) return false;
            file->seekg(std::streamoff(offset));
            if (!file->read(chunk.data(), std::streamsize(chunk.size()))) return false;
            *left -= chunk.size();
            // Flips the bits of the first byte in every chunk. The length stays right, so only a
            // check of the content finds it.
            if (fault.Damage) chunk[0] = char(~chunk[0]);
            if (speed > 0) Faults.Wait(Duration::Milliseconds(1000 / ChunksPerSecond));
            return sink.write(chunk.data(), chunk.size());
        });
}

// Like a file store that many games share: writing needs a token, and a name that is taken gets a number.
void DevServer::Parts::StoreLog(const httplib::Request& request, httplib::Response& response) {
    std::string name;
    try {
        // If this throws, the name stays empty and is refused below for its length.
        name = Json::Parse(request.get_header_value("Dropbox-API-Arg"))["path"].AsString();
    } catch (const std::exception&) {
    }
    const std::string authorization = request.get_header_value("Authorization");
    // "Bearer " takes seven of the 40 characters, so the token must have at least 33. Which token
    // it is doesn't matter.
    if (!authorization.starts_with("Bearer ") || authorization.size() < 40) {
        response.status = 401;
    } else if (name.size() < 2 || name[0] != '/' || name[1] == '.' ||
               name.find_first_of(std::string_view("/\0", 2), 1) != name.npos) {
        // "/run.log" is fine, while "/.run" and "/a/run.log" end here, so a log lands directly in
        // the logs folder. The set of forbidden characters is given its length of 2, as it would
        // otherwise stop before the zero byte.
        response.status = 400;
    } else {
        const std::filesystem::path wanted = Options.DataFolder + "/logs" + name;
        std::filesystem::path path = wanted;
        // Each try starts from the wanted name: "run.log", "run (1).log", "run (2).log", with no
        // numbers piled up.
        for (int i = 1; std::filesystem::exists(path); ++i)
            path.replace_filename(wanted.stem().string() + " (" + std::to_string(i) + ")" +
                                  wanted.extension().string());
        engine::WriteFile(path, request.body);
        // Tells the name it was stored under, which may differ from the one asked for.
        response.set_content(Json(Json::Object{{"name", path.filename().string()}}).Write(),
                             "application/json");
    }
}

// The fields of an order are independent, and one order may have several. They are carried out
// from top to bottom.
void DevServer::Parts::AnswerControl(const httplib::Request& request, httplib::Response& response) {
    Json order;
    try {
        order = Json::Parse(request.body);
    } catch (const std::exception&) {
    }
    if (!order.IsObject()) {
        response.status = 400;
        return;
    }
    // Cleared before a new fault is added below, so an order with both "Clear" and "Path" leaves
    // just its own fault.
    if (order["Clear"].AsBool()) Faults.Clear();
    if (order["ChangeConfiguration"].AsBool()) Configuration.Change();
    if (order["OtherDevice"].AsBool()) Game.PretendOtherDevice();
    // A failure sets the status, but the fields after it are still carried out.
    if (const Json* answer = order.Find("AnswerTicket"); answer && !Support.Act(*answer))
        response.status = 404;
    // Looked for first, so that an order without it leaves the speed alone while an explicit 0
    // lifts the limit.
    if (order.Find("BytesPerSecond")) BytesPerSecond = order["BytesPerSecond"].AsInt();
    if (order.Find("Path")) {
        // Without "Times" the fault is added for one time, and without "Status" the real handler
        // still answers. A "Delay" of 5000 seconds is cut to 3600.
        Faults.Add({.Path = order["Path"].AsString(),
                    .Times = int(order["Times"].AsInt(1)),
                    .Delay = Duration::Seconds(std::clamp(order["Delay"].AsDouble(), 0.0, 3600.0)),
                    .Status = int(order["Status"].AsInt()),
                    .Location = order["Location"].AsString(),
                    .Body = order["Body"].AsString(),
                    .Drop = order["Drop"].AsBool(),
                    .Damage = order["Damage"].AsBool()});
    }
}

DevServer::DevServer(ServerOptions options) : _parts(std::make_unique<Parts>(std::move(options))) {}
// Defined here, where Parts is complete, as the owning pointer has to delete it.
DevServer::~DevServer() = default;

std::string DevServer::Url() const {
    return _parts->Url();
}
std::string DevServer::PagesUrl() const {
    return _parts->PagesUrl();
}
int DevServer::Port() const {
    // The port that was really bound, which differs from the option when that was 0.
    return _parts->Port;
}
const std::string& DevServer::CertificateFile() const {
    return _parts->Certificate.CertificateFile;
}
Faults& DevServer::GetFaults() {
    // The very object that requests consult, so a fault added here works like one from "/control".
    // The reference is good as long as the server lives.
    return _parts->Faults;
}
void DevServer::ChangeConfiguration() {
    _parts->Configuration.Change();
}
void DevServer::PretendOtherDevice() {
    _parts->Game.PretendOtherDevice();
}
void DevServer::SetSpeed(int64_t bytesPerSecond) {
    _parts->BytesPerSecond = bytesPerSecond;
}

bool DevServer::AnswerTicket(const Json& order) {
    // The same call as for "AnswerTicket" in an order, where false becomes a 404.
    return _parts->Support.Act(order);
}

}  // namespace server
