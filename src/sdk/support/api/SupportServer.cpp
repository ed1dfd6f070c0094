/*
 * Builds the requests to the support server and leaves the sending to the caller. Each one starts
 * in Make, which sets the headers and decides whether the player's proof goes along; Get and Post
 * add the type of the answer and, for Post, a JSON body. Init, LoadImage and UploadImage call Make
 * themselves, since their address or body differs from that pattern. The hosts, the bridge and the
 * token are set once in the constructor and only read afterwards, so a change of player or token
 * needs a new object.
 */
#include "sdk/support/api/SupportServer.h"

#include <algorithm>
#include <charconv>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/render/Renderer.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/lib/Localization.h"

namespace KelvorinSDK {

using engine::Device;
using engine::Engine;
using engine::Json;

namespace {

// Init sends these numbers to the server, so they must keep their values.
enum class Platform { Android = 1, IOS = 2, Web = 3, PC = 4 };

// Whatever is neither Android nor iOS counts as PC; Web is not returned here.
Platform GetCurrentPlatform() {
    const std::string& name = Engine::Device().Platform;
    return name == "Android" ? Platform::Android : name == "iOS" ? Platform::IOS : Platform::PC;
}

// "https://host:port", the part of an address that says who gets the request.
std::string_view OriginOf(std::string_view url) {
    const size_t scheme = url.find("://");
    return scheme == url.npos ? "" : url.substr(0, url.find('/', scheme + 3));
}

// "1,234 MB" as a number; 0 when it is none.
int ParseSpace(std::string text) {
    // "1,234 MB" becomes "1234" before it is read.
    for (const std::string_view mark : {"MB", ",", " "})
        text = engine::ReplaceAll(text, mark, "");
    int space = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), space);
    // The number has to use up the whole text: "1.5 GB" would otherwise pass as 1. Text that is
    // empty or too large for an int gives 0 too, and DescribeDevice then leaves the value out.
    return error == std::errc() && end == text.data() + text.size() ? space : 0;
}

// The number of this build, which the build leaves among the resources.
Json BuildNumber() {
    const auto text = Engine::Assets().ReadFile("PreBuildSettings.json");
    if (!text) return {};
    const Json settings = Json::Parse(*text);
    // The Android setting is passed on as it stands, while the iOS one is a string and is turned
    // into a number. Null means that no number is known, and DescribeDevice drops it.
    switch (GetCurrentPlatform()) {
        case Platform::Android:
            return settings["androidBundleVersionCode"];
        case Platform::IOS: {
            const std::string& number = settings["iosBuildNumber"].AsString();
            int value = 0;
            const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
            return error == std::errc() && end == number.data() + number.size() ? Json(value) : Json();
        }
        default:
            return {};
    }
}

}  // namespace

SupportServer::SupportServer(SupportHosts hosts, SupportBridge bridge, std::string token)
    : _hosts(std::move(hosts)), _bridge(std::move(bridge)), _token(std::move(token)) {}

WebRequest SupportServer::Make(WebRequest::Kind kind, std::string url) const {
    WebRequest request{
        .kind = kind, .url = std::move(url), .logCategory = std::string(SupportConstants::LOG_TYPE)};
    request.headers = {
        {"User-Agent", _bridge.UserAgent + " Support/" + std::string(SupportConstants::SUPPORT_VERSION)},
        {"X-App", _bridge.AppId}};
    // Only the support's own servers need to know who asks: pictures and questions may lie anywhere.
    const std::string_view origin = OriginOf(request.url);
    // Scheme, host and port must all agree with one of the two hosts, so the same host on another
    // port gets no proof of the player. `origin` is a view into request.url, which must not change
    // before this comparison.
    if (origin == OriginOf(_hosts.Api) || origin == OriginOf(_hosts.Attachments)) {
        if (_bridge.InitMode == SupportInitMode::UID) {
            // One proof or the other is sent: in UID mode the token stays out of the request.
            request.headers.emplace_back("X-UID", _bridge.UID);
        } else {
            request.headers.emplace_back("Authorization", "Token " + _token);
        }
    }
    return request;
}

// "/ticket.list" becomes the API's address, the path and "?app_id=" with the game's id. The path
// must bring its own leading slash.
std::string SupportServer::Url(std::string_view path) const {
    return _hosts.Api + std::string(path) + "?app_id=" + _bridge.AppId;
}

// Takes a full address, unlike Post, because the questions may lie on another host. Both templates
// are defined in this file, so they can be used only here.
template <class T>
ServerRequest<T> SupportServer::Get(std::string url) const {
    return ServerRequest<T>(Make(WebRequest::Kind::Get, std::move(url)));
}

template <class T>
ServerRequest<T> SupportServer::Post(std::string_view path, Json::Object data) const {
    WebRequest request = Make(WebRequest::Kind::Post, Url(path));
    request.postData = Json(std::move(data)).Write();
    return ServerRequest<T>(std::move(request));
}

// Does without Post, as the app's id goes into the body here and not into the address.
ServerRequest<Faq> SupportServer::Init() const {
    WebRequest request = Make(WebRequest::Kind::Post, _hosts.Api + "/support.init");
    // Time since 1970 in ticks; dividing by TicksPerSecond below gives whole seconds, whereas the
    // records that come back count milliseconds. It follows the device's clock, so it is only as
    // right as that.
    const int64_t now = (Engine::Clock().DeviceUtc() - engine::DateTime::FromUnix(0)).Ticks;
    request.postData = Json(Json::Object{{"app_id", _bridge.AppId},
                                         {"platform", int(GetCurrentPlatform())},
                                         {"timestamp", now / engine::Duration::TicksPerSecond},
                                         {"language", Localization::GetLanguage()}})
                           .Write();
    return ServerRequest<Faq>(std::move(request));
}

// The address is used as given, without an app_id added; Make sees from its origin whether the
// player's proof is sent.
ServerRequest<std::vector<Topic>> SupportServer::LoadFaq(const std::string& url) const {
    return Get<std::vector<Topic>>(url);
}

ServerRequest<Json> SupportServer::LikeQuestion(const std::string& faqId) const {
    return Post<Json>("/faq.like", {{"faq_id", faqId}});
}

ServerRequest<Json> SupportServer::DislikeQuestion(const std::string& faqId) const {
    return Post<Json>("/faq.dislike", {{"faq_id", faqId}});
}

ServerRequest<Json> SupportServer::ViewQuestion(const std::string& faqId) const {
    return Post<Json>("/faq.view", {{"faq_id", faqId}});
}

ServerRequest<std::vector<Ticket>> SupportServer::GetTickets() const {
    return Get<std::vector<Ticket>>(Url("/ticket.list"));
}

// A POST although it only reads, because the ticket's id travels in the body.
ServerRequest<std::vector<Message>> SupportServer::GetMessages(const std::string& ticketId) const {
    return Post<std::vector<Message>>("/ticket.messages", {{"ticket_id", ticketId}});
}

ServerRequest<Ticket> SupportServer::CreateTicket(const NewTicket& ticket) const {
    Json images;
    // Without a list the attachment stays null; a list that is there but empty becomes an empty
    // array.
    if (ticket.images) images = Json(Json::Array(ticket.images->begin(), ticket.images->end()));
    return Post<Ticket>("/ticket.create", {{"name", ticket.name},
                                           {"faq_id", ticket.faqId},
                                           {"type", int(ticket.type)},
                                           {"subject", ticket.subject},
                                           {"email", ticket.email},
                                           {"message", ticket.message},
                                           {"attachment", std::move(images)},
                                           {"metadata", DescribeDevice()}});
}

ServerRequest<Json> SupportServer::SendMessage(const std::string& ticketId, const std::string& message,
                                               MessageType type,
                                               const std::vector<std::string>& images) const {
    Json::Object data{{"ticket_id", ticketId}, {"message", message}, {"type", int(type)}};
    // Here an empty list means that the key is left out altogether.
    if (!images.empty()) data.emplace_back("attachment", Json::Array(images.begin(), images.end()));
    return Post<Json>("/ticket.post", std::move(data));
}

ServerRequest<Json> SupportServer::RateTicket(const std::string& ticketId, uint8_t rating) const {
    // uint8_t is a character type in C++; the cast makes the rating a plain number.
    return Post<Json>("/ticket.rate", {{"ticket_id", ticketId}, {"rating", int(rating)}});
}

ServerRequest<Json> SupportServer::ReadTicket(const std::string& ticketId) const {
    return Post<Json>("/ticket.read", {{"ticket_id", ticketId}});
}

ServerRequest<Picture> SupportServer::LoadImage(const std::string& url) const {
    return ServerRequest<Picture>(Make(WebRequest::Kind::GetImage, url));
}

// The body is the raw bytes of the picture, not JSON, and the answer tells where it can be found.
// The name is escaped because it becomes a part of the path.
ServerRequest<ImageUrl> SupportServer::UploadImage(const std::string& fileName, std::string bytes) const {
    // The name says JPEG whatever the picture is; the server looks at the bytes.
    WebRequest request = Make(WebRequest::Kind::PostImage,
                              _hosts.Attachments + "/attach/" + engine::EscapeUrl(fileName) + ".jpg");
    request.postData = std::move(bytes);
    return ServerRequest<ImageUrl>(std::move(request));
}

std::string SupportServer::EmojiUrl(std::string_view name) const {
    // PC shares the Apple pictures with iOS, since only Android is asked for.
    const char* set = GetCurrentPlatform() == Platform::Android ? "/emoji/google/" : "/emoji/apple/";
    return _hosts.Emoji + set + std::string(name) + ".png";
}

// What an agent wants to know of the machine. Values that say nothing are left out.
Json SupportServer::DescribeDevice() const {
    const Device& device = Engine::Device();
    const engine::Vec2Int screen = Engine::Renderer().ScreenSize();
    const Platform platform = GetCurrentPlatform();
    // The same bridge value goes out under the name its platform uses: AdvertiseId as "idfa" on
    // iOS and as "gaid" on Android. The other name gets an empty text, which the filter below
    // removes, so on PC all four are left out.
    const auto only = [&](Platform wanted, const std::string& text) {
        return platform == wanted ? text : "";
    };
    Json::Object all{
        {"app_id", device.ApplicationId},
        {"app_version", device.ApplicationVersion},
        {"app_version_code", BuildNumber()},
        {"app_name", Engine::Settings().Title},
        {"app_store", _bridge.Store},
        {"device_model", _bridge.DeviceModel},
        {"device_manufacturer", _bridge.DeviceManufacturer},
        {"opengl_version", _bridge.OpenGLVersion},
        {"battery_level", int(device.BatteryLevel * 100)},
        {"battery_status", int(device.Battery)},
        {"space_total", ParseSpace(_bridge.SpaceTotal)},
        {"space_free", ParseSpace(_bridge.SpaceFree)},
        {"screen_width", screen.X},
        {"screen_height", screen.Y},
        {"screen_density", double(Engine::Renderer().Dpi())},
        {"cpu_model", _bridge.CpuModel},
        {"cpu_make", _bridge.CpuMake},
        {"device_ram", _bridge.DeviceRam},
        {"os_version", _bridge.OsVersion},
        {"os_plartform", int(_bridge.OsPlatform)},
        {"network", _bridge.IsWiFi ? 1 : 2},
        {"carrier", _bridge.Carrier},
        {"country", _bridge.Country},
        {"language", _bridge.Language},
        {"sdk_version", _bridge.SdkVersion},
        {"user_id", _bridge.UID},
        {"idfa", only(Platform::IOS, _bridge.AdvertiseId)},
        {"idfv", only(Platform::IOS, _bridge.DeviceId)},
        {"gaid", only(Platform::Android, _bridge.AdvertiseId)},
        {"udid", only(Platform::Android, _bridge.DeviceId)},
        {"iuid", _bridge.InstallUid},
        {"macaddress", _bridge.MacAddress},
    };
    // Null, empty text and zero count as unknown, which is why the helpers above may return them
    // freely. A battery level of 0.004 becomes 0 and is dropped as well. "app_store" is exempt, so
    // a store of 0 still reaches the server.
    std::erase_if(all, [](const Json::Member& member) {
        const auto& [name, value] = member;
        return name != "app_store" &&
               (value.IsNull() || value == Json("") || value == Json(0) || value == Json(0.0));
    });
    const Json description(std::move(all));
    KelvorinDebug::LogDebug(SupportConstants::LOG_TYPE, "SupportMetaData: " + description.Write());
    return description;
}

}  // namespace KelvorinSDK
