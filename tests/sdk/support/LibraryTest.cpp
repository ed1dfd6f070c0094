/*
 * Checks the parts of which the support client is made: promises, log lines, texts and records,
 * web requests, windows made from templates, timed tasks and languages. Plain tests come first;
 * those on RequesterTest step the engine, and Wait does so until a promise has its response.
 * FixedServer answers on a loopback port from a thread of its own, which lets a test choose the
 * exact bytes of an answer and look at the requests. Some settings are shared by the whole
 * program, so tests that change useGzip or the fallback languages put them back.
 */
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "sdk/support/api/CacheUtility.h"
#include "sdk/support/api/Gallery.h"
#include "sdk/support/api/SupportServer.h"
#include "sdk/support/lib/EngineComponent.h"
#include "sdk/support/lib/EventBase.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/lib/Localization.h"
#include "sdk/support/lib/Updater.h"
#include "sdk/support/overlay/CanvasWindow.h"
#include "sdk/support/windows/FaqHeaderWindow.h"
#include "sdk/support/windows/ImageView.h"
#include "sdk/support/windows/InputFieldManager.h"
#include "sdk/support/windows/QuestionWindow.h"
#include "sdk/support/windows/TicketWindows.h"
#include "support/LocalServer.h"

namespace KelvorinSDK {
namespace {

using engine::Duration;
using engine::Engine;

TEST(PromiseTest, TellsItsOutcomeOnceToEverybody) {
    const Promise<int> promise;
    std::string told;
    // Added first but heard second: callbacks that take the result run before those that don't.
    promise.Done([&] { told += "untyped "; });
    promise.Done([&](int result) { told += std::to_string(result) + ' '; });
    promise.Rejected([&] { told += "rejected "; });
    promise.Resolve(5);
    // The first Resolve settles the promise. Neither another result nor a rejection reaches
    // anybody after that.
    promise.Resolve(6);
    promise.Reject();
    // The promise is settled by now, so this one runs at once, with the first result, 5.
    promise.Done([&](int result) { told += "late " + std::to_string(result); });
    EXPECT_EQ(told, "5 untyped late 5");
}

TEST(PromiseTest, WhenAllWaitsForTheLastAndFailsWithTheFirst) {
    // With nothing to wait for, the whole is resolved from the start.
    EXPECT_EQ(WhenAll(std::vector<Promise<>>()).State(), PromiseState::Resolved);
    std::vector<Promise<>> parts(3);
    const Promise<> all = WhenAll(parts);
    // The parts end in the order 2, 0, 1. What counts is that none is left, not which one comes
    // last.
    parts[2].Resolve();
    parts[0].Resolve();
    EXPECT_EQ(all.State(), PromiseState::Pending);
    parts[1].Resolve();
    EXPECT_EQ(all.State(), PromiseState::Resolved);

    std::vector<Promise<>> others(2);
    const Promise<> failing = WhenAll(others);
    // The other part is still pending: a failure is passed on without waiting for the rest.
    others[0].Reject();
    EXPECT_EQ(failing.State(), PromiseState::Rejected);
}

TEST(LoggerTest, DividesLongMessages) {
    std::vector<std::string> lines;
    const auto stop = engine::Console::Listen(
        [&](const engine::ConsoleMessage& message) { lines.push_back(message.Text); });
    engine::Console::SetPrinting(false);
    // A line holds 900 letters, so 901 need a second one. 10,000 letters would fill twelve lines,
    // but the logger stops after ten.
    const std::pair<size_t, size_t> cases[] = {{900, 1}, {901, 2}, {10'000, 10}};  // letters and lines
    for (const auto& [length, count] : cases) {
        lines.clear();
        KelvorinDebug::LogDebug("X", std::string(length, 'a'));
        ASSERT_EQ(lines.size(), count);
        EXPECT_TRUE(lines[0].starts_with("[KELVORIN_X] a"));
        // Dots at the end of the first line say that another follows.
        EXPECT_EQ(lines[0].ends_with("a ..."), count > 1);
        // Ten lines of 900 letters hold 9,000 of the 10,000, so here even the last line ends in
        // dots, for what was left out.
        EXPECT_EQ(lines.back().ends_with("..."), length == 10'000);
    }
    // The listener refers to `lines`, so it has to go before that list does.
    stop();
}

TEST(SupportTextTest, LinksAreFoundWhateverTheTextHolds) {
    struct Case {
        const char *Source, *Text;
        std::vector<std::string> Links;
    };
    // Square brackets are ordinary text. A closing tag without an opening one, or the other way
    // round, stays in the text as it is and makes no link.
    const Case cases[] = {
        {"see <a href=\"a\">this</a> and <a href=\"b\">[that]</a>!", "see this and [that]!", {"a", "b"}},
        {"</a> first <a href=\"a\">x</a>", "</a> first x", {"a"}},
        {"<a href=\"open\">never closed", "<a href=\"open\">never closed", {}},
        {"<a href=\"", "<a href=\"", {}},
        {"", "", {}},
    };
    for (const Case& test : cases) {
        const LinkedText linked = LinkedText::Convert(test.Source);
        EXPECT_EQ(linked.text, test.Text);
        // Stops the test if the numbers differ, because the loop below uses the same index for
        // both lists.
        ASSERT_EQ(linked.links.size(), test.Links.size());
        for (size_t i = 0; i < test.Links.size(); ++i)
            EXPECT_EQ(linked.links[i].target, test.Links[i]);
    }
}

TEST(SupportRecordsTest, NullInAListIsLeftOut) {
    std::vector<Article> articles;
    // One null stands in the list of records and one in a list of strings. Both vanish instead of
    // becoming an empty article or an empty name.
    Read(engine::Json::Parse(R"([null, {"images": ["a", null]}])"), articles);
    ASSERT_EQ(articles.size(), 1);
    EXPECT_EQ(articles[0].images, std::vector<std::string>{"a"});
}

TEST(SupportTextTest, RecognisesEmailAddresses) {
    for (const char* good : {"a@b.co", "first.last+tag@mail.example.org", "x_%@a-b.info"})
        EXPECT_TRUE(IsEmail(good)) << good;
    for (const char* bad :
         {"", "a@b", "a@b.c", "@b.com", "a b@c.com", "a@b@c.com", "a@b.c0m", "a@.com", "é@b.com"})
        EXPECT_FALSE(IsEmail(bad)) << bad;
}

TEST(GalleryTest, PicturesAreMadeToFit) {
    using engine::Vec2Int;
    // The longer side shrinks to 2048 and the other follows, with fractions cut off: 3000 * 2048 /
    // 5000 is 1228.8 and becomes 1228. A side that would come to 0, as with 9000 x 1, is kept at
    // 1. What fits already is left alone.
    const std::pair<Vec2Int, Vec2Int> cases[] = {{{4000, 3000}, {2048, 1536}}, {{3000, 4000}, {1536, 2048}},
                                                 {{2048, 2048}, {2048, 2048}}, {{2049, 2049}, {2048, 2048}},
                                                 {{5000, 3000}, {2048, 1228}}, {{9000, 1}, {2048, 1}}};
    for (const auto& [size, fitting] : cases)
        EXPECT_EQ(Gallery::FitSize(size, 2048), fitting) << size.X << 'x' << size.Y;
    // The name ends at its first dot, and the dot in the folder's name doesn't count.
    EXPECT_EQ(Gallery::GetFileName("file:///a.b/IMG_1.2.jpg"), "IMG_1");
}

// A server that answers every connection with the same bytes.
class FixedServer {
public:
    explicit FixedServer(std::string answer) : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        // The port is left at 0, so the system picks a free one. getsockname then writes that port
        // into the address, from which Url is made.
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        // Listening begins before the thread does. A client that is quicker than the first accept
        // waits in the queue.
        listen(_socket, 8);
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        _thread = std::thread([this, answer = std::move(answer)] {
            // Runs until accept fails, which the destructor brings about. Each client gets one
            // answer and is closed before the next one is accepted.
            for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0; close(client)) {
                char request[4096];
                const ssize_t length = recv(client, request, sizeof request, 0);
                if (length > 0) Requests.emplace_back(request, size_t(length));
                // Without MSG_NOSIGNAL a client that has hung up already would end the whole test
                // program with SIGPIPE.
                send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
            }
        });
    }
    // The order matters: shutdown wakes the thread from accept, join waits until it has left its
    // loop, and only then is the socket's number given back.
    ~FixedServer() {
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }

    std::string Url;
    // The thread adds a request before it sends the answer, and no lock guards the list.
    std::vector<std::string> Requests;  // to be read when they are answered

private:
    int _socket;
    std::thread _thread;
};

class RequesterTest : public LocalServerTest {
protected:
    RequesterTest() { engine::Console::SetPrinting(false); }

    // Steps the engine until the response is there. There is no limit to the frames, so the
    // promise must be one that ends in Done; failed requests do, with isError set.
    template <class T>
    ServerResponse<T> Wait(const Promise<ServerResponse<T>>& promise) {
        std::optional<ServerResponse<T>> result;
        promise.Done([&](const ServerResponse<T>& response) { result = response; });
        while (!result)
            Step();
        return *result;
    }
    // ErrorData serves as the expected record, too, so a test can read `code` from good and bad
    // answers alike.
    ServerResponse<ErrorData> Get(const std::string& url) {
        return Wait(ServerRequest<ErrorData>({.url = url, .logCategory = "SUPPORT"}).Send());
    }
    static std::string Http(const std::string& status, const std::string& body,
                            const std::string& header = "") {
        // The length comes from the body's size, so bodies with zero bytes are sent whole.
        // "Connection: close" fits FixedServer, which closes after one answer.
        return "HTTP/1.1 " + status + "\r\n" + header + "Content-Length: " + std::to_string(body.size()) +
               "\r\nConnection: close\r\n\r\n" + body;
    }
};

TEST_F(RequesterTest, TellsKindsOfFailuresApart) {
    using enum ServerResponseErrorType;
    struct Case {
        const char *Status, *Body;
        ServerResponseErrorType Type;
        int Http, Code;
    };
    // The status is looked at first, then the body. An empty body or null is a success with an
    // empty record, and a code of the wrong type is a ParseError. A status of 500 becomes an
    // InternalServerError if the body gives a code other than 0, else it stays a NetworkError.
    const Case cases[] = {{"200 OK", R"({"code": 7, "msg": "fine"})", NoError, 0, 7},
                          {"200 OK", "null", NoError, 0, 0},
                          {"200 OK", "", NoError, 0, 0},
                          {"200 OK", R"({"code": "seven"})", ParseError, 0, 0},
                          {"200 OK", "<html>", ParseError, 0, 0},
                          {"302 Found", "", NetworkError, 302, 0},
                          {"302 Found", R"({"msg": "moved"})", NetworkError, 302, 0},
                          {"404 Not Found", "<html>", NetworkError, 404, 0},
                          {"500 Oops", R"({"code": 0})", NetworkError, 500, 0},
                          {"500 Oops", R"({"code": 17, "msg": "why"})", InternalServerError, 500, 17}};
    for (const Case& test : cases) {
        const FixedServer fixed(Http(test.Status, test.Body));
        const auto response = Get(fixed.Url);
        EXPECT_EQ(response.errorType, test.Type) << test.Body;
        EXPECT_EQ(response.isError, test.Type != NoError);
        // The status is given for network and server errors. After a success or a ParseError it is
        // 0, although the server said 200.
        EXPECT_EQ(response.httpStatusCode, test.Http);
        // A success has its record in `data`, a server error in `internalClientError`. With
        // neither, the default record stands in, whose code is 0.
        const ErrorData data = response.data.value_or(response.internalClientError.value_or(ErrorData()));
        EXPECT_EQ(data.code, test.Code);
    }
    // Nobody is expected to listen on port 9. A status of 0 tells a server that can't be reached
    // from one that answered 404.
    const auto unreachable = Get("http://127.0.0.1:9/");
    EXPECT_EQ(unreachable.errorType, NetworkError);
    EXPECT_EQ(unreachable.httpStatusCode, 0);
    EXPECT_FALSE(unreachable.errorText.empty());
}

// An answer that stays packed after it was unpacked once: packed twice.
TEST_F(RequesterTest, GivesUpOnCompressionThatDoesNotWork) {
    // The length is given because the bytes contain zeros, at which a plain C string would end.
    const std::string packedTwice(
        "\x1f\x8b\x08\x00\x00\x00\x00\x00\x02\xff\x93\xef\xe6\x60\x00\x01\xa6\xff\xab\xd7\xb1\x32\x38\xef"
        "\x5f\xb6\x98\x09\xc8\x03\x00\x0b\x04\xe2\x9f\x16\x00\x00\x00",
        39);
    // The header names gzip once, so the client unpacks once and is left with packed bytes.
    const FixedServer fixed(Http("200 OK", packedTwice, "Content-Encoding: gzip\r\n"));
    ASSERT_TRUE(WebRequestCompressionSettings::useGzip);
    // One call makes two requests. After the first answer turns out unreadable, the client
    // switches compression off and asks again without offering it.
    Get(fixed.Url);
    EXPECT_FALSE(WebRequestCompressionSettings::useGzip);
    ASSERT_EQ(fixed.Requests.size(), 2);
    EXPECT_NE(fixed.Requests[0].find("Accept-Encoding: gzip"), std::string::npos);
    EXPECT_EQ(fixed.Requests[1].find("Accept-Encoding"), std::string::npos);
    // The setting belongs to the whole program, and later requests would go without compression.
    WebRequestCompressionSettings::useGzip = true;
}

TEST_F(RequesterTest, OnlyTheSupportLearnsWhoAsks) {
    const SupportHosts hosts{.Api = "https://support.example/api/v2",
                             .Attachments = "https://files.example:8443"};
    const SupportBridge bridge{
        .UserAgent = "Game/1", .AppId = "310", .UID = "me", .InitMode = SupportInitMode::UID};
    const SupportServer server(hosts, bridge, "");
    using Headers = std::vector<std::pair<std::string, std::string>>;
    const Headers known = {{"User-Agent", "Game/1 Support/2.0.0"}, {"X-App", "310"}, {"X-UID", "me"}};
    // The headers without the player's id.
    const Headers stranger = {known[0], known[1]};
    EXPECT_EQ(server.GetTickets().Request().headers, known);
    EXPECT_EQ(server.LoadImage("https://files.example:8443/a.png").Request().headers, known);
    // The port differs from the one in `hosts`, and that alone makes it another server.
    EXPECT_EQ(server.LoadImage("https://files.example/a.png").Request().headers, stranger);
    // What stands before the @ is a user name. The host here is evil.example, so the id stays out.
    EXPECT_EQ(server.LoadImage("https://support.example@evil.example/a.png").Request().headers, stranger);
    // The name becomes part of the path: a space turns into %20 and # into %23, which would
    // otherwise begin a fragment. The ending .jpg is added.
    EXPECT_EQ(server.UploadImage("my island #1", "").Request().url,
              "https://files.example:8443/attach/my%20island%20%231.jpg");

    SupportBridge withToken = bridge;
    withToken.InitMode = SupportInitMode::Token;
    // With a token the third header carries that token in place of the player's id.
    EXPECT_EQ(SupportServer(hosts, withToken, "secret").GetTickets().Request().headers[2],
              std::pair(std::string("Authorization"), std::string("Token secret")));
}

TEST_F(RequesterTest, ATicketTellsOfTheDevice) {
    // The two sizes are texts on purpose. "1,234 MB" is read as the number 1234; "much" holds no
    // number, so space_free is left out below.
    SupportBridge bridge{.AppId = "310", .UID = "me", .SpaceTotal = "1,234 MB", .SpaceFree = "much"};
    const SupportServer server({.Api = "https://support.example"}, bridge, "");
    // Request() gives access to what would be sent, so nothing has to answer here.
    const auto data = engine::Json::Parse(*server.CreateTicket({.message = "Help!"}).Request().postData);
    EXPECT_EQ(data["message"], "Help!");
    EXPECT_EQ(data["email"], "") << "a server may refuse null";
    // Find tells a key that holds null from one that isn't there. A new ticket names its
    // attachment as null, while a message, checked below, leaves the key out.
    EXPECT_TRUE(data.Find("attachment") && data["attachment"].IsNull());
    const engine::Json& device = data["metadata"];
    EXPECT_EQ(device["space_total"], 1234);
    EXPECT_EQ(device["app_store"], 0);
    EXPECT_EQ(device["app_version_code"], 1);
    EXPECT_EQ(device["user_id"], "me");
    for (const char* absent : {"space_free", "carrier", "device_ram", "idfa"})
        EXPECT_FALSE(device.Find(absent)) << absent;

    const auto message =
        engine::Json::Parse(*server.SendMessage("1", "Hi", MessageType::Message).Request().postData);
    EXPECT_FALSE(message.Find("attachment"));
}

TEST_F(RequesterTest, PicturesAreKeptByTheirNames) {
    // An encoded space does no harm. An address with a query, or one that ends in "..", gives no
    // name for a file, and its picture is not kept.
    const std::pair<const char*, bool> cases[] = {
        {"island.png", true}, {"My%20island.png", true}, {"island.png?size=2", false}, {"..", false}};
    for (const auto& [name, isKept] : cases) {
        const std::string url = std::string("https://host/pictures/") + name;
        // The name is stored as the content, so a picture that came back under another's name
        // would show.
        CacheUtility::SavePicture(url, name);
        EXPECT_EQ(CacheUtility::LoadPicture(url).value_or(""), isKept ? name : "") << name;
    }
}

// Builds objects from a template written in the test. `base` names a prefab to start from, and
// `parts` changes the prefab's children by their names.
engine::SceneObject& Make(const char* json) {
    return engine::Template::Read(json, "test")->Instantiate();
}

TEST_F(RequesterTest, TemplatesSayHowWindowsMove) {
    engine::SceneObject& top = Make(R"({"base": "Prefabs/Header - Faq",
        "FaqHeaderWindow": {"_closeScrollClip": "Animations/SupportClose"},
        "parts": {"_searcher": {"Animator": {"clips": {"BackButtonOn": {"nodes": {"": {"scale": [[0, 0], [1, 1]]}}}}}}}})");
    auto& header = *top.Get<FaqHeaderWindow>();
    header.Open();
    // The template sets another closing clip, and the prefab's own clip must survive that.
    EXPECT_TRUE(top.Get<engine::Animator>()->HasClip("CloseWindow")) << "only the other one was given";
    engine::SceneObject& search = *top.FindBelow("_searcher");
    // Text in the field is what brings in the back button; nothing was tapped.
    search.Get<engine::InputField>()->SetText("crab");
    EXPECT_TRUE(search.Get<engine::Animator>()->IsPlaying("BackButtonOn"));
    header.SwitchAnimationState(true);
    header.Close();
    EXPECT_TRUE(top.Get<engine::Animator>()->IsPlaying("CloseWindow"));

    // `_rateAnimation` names the child whose animator is to play, so the clip is given to that
    // child and not to the window.
    engine::SceneObject& question = Make(R"({"base": "Prefabs/Window - Question",
        "QuestionWindow": {"_rateAnimation": "_rateRoot"},
        "parts": {"_rateRoot": {"Animator": {"clips": {"ShowDislike": {"nodes": {"": {"scale": [[0, 0], [1, 1]]}}}}}}}})");
    question.Get<QuestionWindow>()->Open();
    question.FindBelow("_dislikeQuestionButton")->Get<engine::Button>()->CLICK.Invoke();
    EXPECT_TRUE(question.FindBelow("_rateRoot")->Get<engine::Animator>()->IsPlaying("ShowDislike"));

    engine::SceneObject& list = Make(R"({"base": "Prefabs/Window - FaqList",
        "Animator": {"clips": {"ScrollStart": {"nodes": {"": {"scale": [[0, 0.8], [1, 1]]}}}}}})");
    auto& rows = *list.Get<FaqListWindow>();
    // Sixty rows are far more than the window shows, so there is something to scroll.
    rows.SetButtons(std::vector<SupportButtonData>(60, {"1", "Crabs", "", {}}));
    rows.Open();
    Step(Duration::Seconds(1));
    list.FindBelow("_scrollView")->Get<engine::ScrollView>()->SetNormalizedPosition({0, 0.5f});
    Step();
    EXPECT_TRUE(list.Get<engine::Animator>()->IsPlaying("ScrollStart"));
    // The clip scales from 0.8 to 1. After closing and opening, the list stands at the clip's
    // first value again, not where the last showing left it.
    rows.Close();
    rows.Open();
    EXPECT_EQ(list.LocalScale().X, 0.8f) << "begins anew";
}

TEST_F(RequesterTest, TemplatesSayHowHighPicturesAre) {
    const SupportServer support({}, {}, "");
    // The store gets a function that returns the server, not the server itself.
    PictureStore pictures([&]() -> const SupportServer& { return support; });
    EmojiService emoji(pictures);
    // 100 x 50 pixels, hence the 5000 values.
    const Picture picture = engine::Texture::FromPixels(100, 50, std::vector<uint32_t>(5000, 0xff3080c0));

    engine::SceneObject& window = Make(R"({"base": "Prefabs/Window - Question",
        "parts": {"_imagesScrollPrefab": {"ImagesScrollHelper": {"_disableChangeSize": false}}}})");
    Question question;
    question.article = {{.type = ArticleType::Image, .images = {"a", "b"}}};
    window.Get<QuestionWindow>()->SetQuestion(emoji, question, {{"a", picture}, {"b", picture}});
    const TapTarget& strip = *window.GetAllInChildren<TapTarget>().at(0);
    EXPECT_LT(strip.Object().Get<engine::LayoutElement>()->PreferredSize().Y, 0) << "as the template says";

    engine::SceneObject& added = Make(R"({"base": "Prefabs/AddFileHelper",
        "parts": {"_galleryImagePrefab": {"GalleryImage": {"_minHeight": 90, "_maxHeight": 200}}}})");
    added.Get<AddFileHelper>()->OnImagePicked({.picture = picture});
    // `_minHeight` is the lower bound for the picture that was added, and it decides here.
    EXPECT_EQ(added.GetAllInChildren<GalleryImage>().at(0)->Object().Rectangle()->Size().Y, 90);

    const FixedServer fixed(Http("200 OK", picture->EncodePng()));
    // Fetched beforehand, so that SetData has the picture at hand and the height can be checked
    // without a step.
    ASSERT_TRUE(Wait(pictures.Load(fixed.Url)).data);
    engine::SceneObject& view = Make(R"({"rect": {"size": [400, 60]}, "LayoutElement": {},
        "ImageView": {"_minHeight": 80, "_maxHeight": 200},
        "children": [{"name": "_image", "Image": {}}, {"name": "_loadSpinner"}]})");
    view.Get<ImageView>()->SetData(pictures, fixed.Url);
    EXPECT_EQ(view.Get<engine::LayoutElement>()->PreferredSize().Y, 80);
}

TEST_F(RequesterTest, TheCanvasDoesWhatItsTemplateSays) {
    engine::SceneObject& object = Make(R"({"base": "Prefabs/SupportCanvasPortrait",
        "CanvasWindow": {"_conformTop": false}, "children": [{"name": "_overlayButton", "Button": {}}]})");
    // A tenth of the screen is kept free at the top and at the bottom. With `_conformTop` off the
    // panel gives way at the bottom only, so its upper offset stays near 0.
    Engine::Device().SafeArea = {0, 0.1f, 1, 0.8f};
    Step();
    const engine::UiRect& panel = *object.FindBelow("_panel")->Rectangle();
    EXPECT_GT(panel.OffsetMin().Y, 100);
    EXPECT_NEAR(panel.OffsetMax().Y, 0, 0.1);

    auto& canvas = *object.Get<CanvasWindow>();
    // The canvas listens to its own event, and the click on the button closes it. The object is
    // switched off, not destroyed, so the lines below can still use it.
    canvas.OverlayButtonClickEvent.Add(engine::on<&CanvasWindow::ForceClose>(&canvas));
    object.FindBelow("_overlayButton")->Get<engine::Button>()->CLICK.Invoke();
    EXPECT_FALSE(object.IsActiveSelf());
    canvas.UpdateOverlayButtonVisibility(false);
    canvas.UpdateBlackScreenVisibility(false);
    for (const char* name : {"_overlayButton", "_blackScreen"})
        EXPECT_FALSE(object.FindBelow(name)->IsActiveSelf());
}

TEST_F(RequesterTest, TypingEndsWithItsWindow) {
    struct : engine::Tracked {
        void Hear(bool isTyping) { told += isTyping ? "begins " : "ends "; }
        std::string told;
    } listener;
    auto& field = *Make(R"({"base": "Prefabs/SupportBigField"})").Get<InputFieldManager>();
    field.OnFocusChangedEvent.Add(engine::on<&decltype(listener)::Hear>(&listener));
    field.Focus();
    Step();
    // Switching the object off is enough to end the typing: the end is told within this call, as
    // no step follows.
    field.Object().SetActive(false);
    EXPECT_EQ(listener.told, "begins ends ");
}

TEST_F(RequesterTest, TasksRunByRealTime) {
    int runs = 0;
    // Game time stands still, yet the task below must go on.
    Engine::Frame().SetTimeScale(0);
    // The task runs once when it is added and then every 60 seconds: not yet after 59, but after
    // 61.
    const UpdateTaskToken task = Updater::AddTask([&] { ++runs; }, 60);
    EXPECT_EQ(runs, 1);
    Step(Duration::Seconds(59));
    EXPECT_EQ(runs, 1);
    Step(Duration::Seconds(2));
    EXPECT_EQ(runs, 2);
    // In the background time passes without runs.
    Updater::SetBackgroundMode(true);
    Step(Duration::Hours(1));
    EXPECT_EQ(runs, 2);
    // Coming back makes up for the lost hour with a single run, not sixty. The second call changes
    // nothing, so the count is 3 and not 4.
    Updater::SetBackgroundMode(false);
    Updater::SetBackgroundMode(false);
    EXPECT_EQ(runs, 3);
    Updater::RemoveTask(task);
    Step(Duration::Hours(1));
    EXPECT_EQ(runs, 3);
}

TEST_F(RequesterTest, TellsOfFocusKeyboardAndScreen) {
    struct Listener : engine::Tracked {
        void OnFocus(bool has) { told += has ? "focus " : "away "; }
        void OnKeyboard() { told += "keyboard "; }
        std::string told;
    } listener;
    auto& around = KelvorinIdEngineComponent::Instance();
    around.ApplicationFocusEvent.Add(engine::on<&Listener::OnFocus>(&listener));
    around.KeyboardVisibilityChangedEvent.Add(engine::on<&Listener::OnKeyboard>(&listener));
    // The device gets a keyboard that covers part of the screen, which appears once text entry is
    // on.
    Engine::Device().ScreenKeyboard = 0.4f;
    Engine::Frame().NotifyFocus(false);
    Engine::Frame().NotifyFocus(true);
    Engine::Input().SetTextEntry(true);
    Step();
    Step();
    EXPECT_TRUE(KelvorinIdEngineComponent::Instance().IsKeyboardVisible());
    Engine::Input().SetTextEntry(false);
    Step();
    // The keyboard is told of twice, when it comes and when it goes. The extra step while it stood
    // there added nothing.
    EXPECT_EQ(listener.told, "away focus keyboard keyboard ");
}

TEST_F(RequesterTest, SomeLanguagesNeedAnotherFont) {
    const auto own = Engine::Assets().Resource<engine::Font>("Fonts/Text");
    const auto other = Engine::Assets().Resource<engine::Font>("Fonts/Title");
    // If neither font were found, comparing null with null would pass.
    ASSERT_TRUE(own && other);
    Localization::Settings().LanguagesForFallback = {"ru"};
    Localization::Settings().FallbackFont = "Fonts/Title";
    engine::SceneObject& label = Make(R"({"base": "Prefabs/SupportText"})");
    // English comes second, to show that the label finds the way back to its own font.
    for (const auto& [language, font] : {std::pair("ru", other), std::pair("en", own)}) {
        Localization::SetLanguage(language);
        // Switched off and on again, so that the label takes up the language that was just set.
        label.SetActive(false);
        label.SetActive(true);
        EXPECT_EQ(label.Get<engine::Label>()->Style().Font, font) << language;
    }
    // The list is shared by the program. With "ru" left in it, later labels would change their
    // font, too.
    Localization::Settings().LanguagesForFallback.clear();
}

TEST_F(RequesterTest, TextsFollowTheLanguage) {
    // The case of the code doesn't matter, and the language is kept in small letters.
    EXPECT_TRUE(Localization::SetLanguage("EN"));
    EXPECT_EQ(Localization::GetLanguage(), "en");
    EXPECT_EQ(Localization::GetText("Support.Help", "support"), "Help");
    // A text that isn't found is shown as its key between two # signs. The same happens below to a
    // key that exists, but in another table.
    EXPECT_EQ(Localization::GetText("Support.Nothing", "support"), "#Support.Nothing#");
    EXPECT_EQ(Localization::GetText("Support.Help", "other"), "#Support.Help#");
    EXPECT_TRUE(Localization::IsLanguageAvailable("ru"));
    EXPECT_FALSE(Localization::IsLanguageAvailable("xx"));
}

}  // namespace
}  // namespace KelvorinSDK
