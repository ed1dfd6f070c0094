/*
 * Sends real HTTP requests to a development server and checks its answers: logins, stored
 * progress, configuration, inbox, races, web pages and faults made on purpose. The fixture writes
 * a small configuration, which some tests rewrite while the server runs. LogIn keeps the session
 * it is given, and PostText and Get send it along, so a later login changes whose requests follow.
 * Changed options need a Restart, since a server gets them when it is built.
 */
#include "engine/base/Guid.h"
#include "support/LocalServer.h"

namespace server {
namespace {

using engine::Guid;
using engine::HttpAnswer;
using engine::Json;

constexpr const char* EventId = "0f8fad5b-d9cb-469f-a165-70867728950e";

class GameApiTest : public LocalServerTest {
protected:
    GameApiTest() {
        // The base class has started the server before this is written, so the server must read
        // the file later than at its start. The races below count on these numbers: a group of 5
        // is the player and four bots with 100 to 500 points, and the first place in league 0
        // leads to league 1.
        engine::WriteFile(options.ConfigurationFile, R"({
            "GameObjectsSettings": {"Resources": [
                {"AssetName": "Soft", "Id": "11111111-1111-1111-1111-111111111111",
                 "PriceResource": {"AssetName": "Hard", "Id": "22222222-2222-2222-2222-222222222222"}}]},
            "TopScoreSettings": {
                "Schedule": [{"Id": "0f8fad5b-d9cb-469f-a165-70867728950e", "StartTime": "today-06:00:00"}],
                "GroupSize": 5, "MinBotScore": 100, "MaxBotScore": 500,
                "Leagues": [{"Order": 0, "PromotePlaces": 1}, {"Order": 1, "DemotePlaces": 1}]}})");
    }

    HttpAnswer PostText(std::string_view path, std::string body) {
        return Ask({.Url = server->Url() + "api/" + std::string(path),
                    .Method = "POST",
                    .Headers = {{"Content-Type", "application/json"}, {"Authorization", "Bearer " + session}},
                    .Body = std::move(body)});
    }
    // For answers with a JSON body. Where the status matters, or the body may be empty, tests call
    // PostText.
    Json Post(std::string_view path, const Json& body) {
        return Json::Parse(PostText(path, body.Write()).Body);
    }

    // The header for the known tag is sent even without one; it is empty then.
    HttpAnswer Get(std::string_view path, std::string knownTag = "") {
        return Ask(
            {.Url = server->Url() + "api/" + std::string(path),
             .Headers = {{"Authorization", "Bearer " + session}, {"If-None-Match", std::move(knownTag)}}});
    }

    // Logs in, with the token when there is one; the following requests are the player's.
    Json LogIn(const std::string& device, const Json& token = {}) {
        // Without a token the device alone tells who the player is, and the AuthToken in the body
        // is null.
        Json login = Post(token.IsNull() ? "auth/guest" : "auth/internal",
                          Json::Object{{"DeviceId", device}, {"AuthToken", token}});
        // This replaces the session of the login before. A test that still needs the older one has
        // to copy it first.
        session = login["SessionToken"].AsString();
        return login;
    }
    // The progress travels as a string inside the JSON, not as JSON of its own. The name and level
    // are what the conflict in the Facebook test shows later.
    void Upload(const std::string& progress) {
        const Json upload = Json::Object{{"Profile", progress}, {"Name", "Ann"}, {"Level", 7}};
        const HttpAnswer answer = PostText("profile/client", upload.Write());
        EXPECT_EQ(answer.Status, 200);
        EXPECT_EQ(answer.Body, "");
    }
    std::string Progress() { return Json::Parse(Get("profile/client").Body)["Profile"].AsString(); }

    std::string session;
};

// A player who was away for days may still ask how it has ended.
TEST_F(GameApiTest, KnowsTheRacesOfAPlayerWhenTheyHaveLeftTheSchedule) {
    LogIn("phone");
    const Json race = Json::Object{{"EventId", EventId}, {"Score", 900}};
    // 900 is more than the 500 a bot can reach, so the place is certain.
    EXPECT_EQ(Post("topscore/finishlevel", race)["Place"], 1);
    std::string text = engine::ReadFile(options.ConfigurationFile).value();
    // Changing the first eight characters gives the scheduled race another id. EventId is then no
    // longer in the schedule, but the player has already taken part in it.
    text.replace(text.find("0f8fad5b"), 8, "1f8fad5b");
    engine::WriteFile(options.ConfigurationFile, text);
    EXPECT_EQ(Post("topscore/leaderboard", race)["Members"].Items().size(), 5u);
    EXPECT_EQ(Post("topscore/complete", race)["NextLeague"], 1);
    // Completing the race has ended it for this player, so now it is as unknown as one that never
    // was.
    EXPECT_EQ(PostText("topscore/leaderboard", race.Write()).Status, 404);
}

TEST_F(GameApiTest, GuestKeepsPlayerAndProgressAcrossRestartsOfTheServer) {
    const Json first = LogIn("phone");
    EXPECT_EQ(first["ServerTime"].AsString(), clock->DeviceUtc().ToString());
    EXPECT_EQ(first["LastUsedDeviceId"], "phone");
    EXPECT_EQ(first["IsNew"], true);
    EXPECT_EQ(LogIn("phone")["IsNew"], false) << "the first login has made the account";
    EXPECT_EQ(Get("profile/client").Body, R"({"$id":"1"})");

    // Spaces, a tab, an escaped and a raw é, 1.50 and the newline at the end would hardly survive
    // being parsed and written again. The comparison below therefore shows that the text is kept
    // as it came.
    const std::string progress = "{ \"a\" : \"\\u00e9\\\"\xC3\xA9\\n\",\t\"b\":1.50 }\n";
    Upload(progress);
    Restart();
    // This still uses the session from before the restart, so sessions have to outlive the server
    // as well.
    EXPECT_EQ(Progress(), progress);
    const Json again = LogIn("phone");
    EXPECT_EQ(again["IsNew"], false);
    EXPECT_EQ(again["Profile"], first["Profile"]);
    EXPECT_EQ(Progress(), progress);

    // Sent with Post instead of LogIn, as it needs CreateNew. The device then belongs to the new
    // player, whom the next plain login finds.
    const Json anew = Post("auth/guest", Json::Object{{"DeviceId", "phone"}, {"CreateNew", true}});
    EXPECT_NE(anew["Profile"], first["Profile"]);
    EXPECT_EQ(LogIn("phone")["Profile"], anew["Profile"]);
}

TEST_F(GameApiTest, AnotherDeviceIsToldOnceAndEndsTheOlderSession) {
    const Json token = LogIn("phone")["AuthToken"];
    // The next login overwrites the member, and the end of the test needs this session again.
    const std::string older = session;
    EXPECT_EQ(LogIn("tablet", token)["LastUsedDeviceId"], "phone");
    EXPECT_EQ(LogIn("tablet", token)["LastUsedDeviceId"], "tablet");
    // The tablet was tied to the player by its logins with the token, so now it gets the same
    // account without one.
    EXPECT_EQ(LogIn("tablet")["AuthToken"], token) << "it has started over";
    EXPECT_EQ(Get("diag/coffee").Status, 200);
    session = older;
    EXPECT_EQ(Get("diag/coffee").Status, 401);

    // The next login names another device than the tablet although the tablet was the last. The
    // one after that is back to normal, so the client is told just once.
    server->PretendOtherDevice();
    EXPECT_NE(LogIn("tablet", token)["LastUsedDeviceId"], "tablet");
    EXPECT_EQ(LogIn("tablet", token)["LastUsedDeviceId"], "tablet");
}

TEST_F(GameApiTest, ConfigurationIsSentWhenItsTagIsNotKnown) {
    const HttpAnswer full = Get("settings/design?id=1");
    const std::string tag = full.Headers.at("ETag");
    // The configuration says "today-06:00:00". The server sends a full time instead: six hours
    // before midnight is 18:00 on the day before.
    EXPECT_EQ(Json::Parse(full.Body)["TopScoreSettings"]["Schedule"].Items()[0]["StartTime"],
              "2025-12-31T18:00:00Z");
    EXPECT_EQ(Get("diag/coffee").Headers.at("X-DesignModel-Hash"), tag) << "also with errors";

    // A tag that still fits saves sending the configuration again: the answer is 304 and has no
    // body.
    const HttpAnswer known = Get("settings/design?id=1", tag);
    EXPECT_EQ(known.Status, 304);
    EXPECT_EQ(known.Body, "");

    server->ChangeConfiguration();
    const HttpAnswer changed = Get("settings/design?id=1", tag);
    EXPECT_EQ(changed.Status, 200);
    EXPECT_NE(changed.Headers.at("ETag"), tag);

    // There is no Restart here: the running server has to notice the new content of the file.
    engine::WriteFile(options.ConfigurationFile, "{}");
    EXPECT_EQ(Get("settings/design?id=1").Body, "{}");
}

TEST_F(GameApiTest, FacebookConflictIsSettledByTheChosenPlayer) {
    const Json account = Json::Object{{"FacebookId", "fb"}, {"FacebookToken", "secret"}};
    const Json older = LogIn("phone");
    Upload("older");
    // The account isn't linked to anyone yet, so the first player gets it without a question.
    EXPECT_TRUE(Post("auth/register/facebook", account)["ConflictProfile"].IsNull());

    const Json newer = LogIn("tablet");
    Upload("newer");
    // The tablet's player asks for an account that the phone's player has. The answer describes
    // the other player with the name and level from Upload, so that the user can choose.
    const Json conflict = Post("auth/register/facebook", account)["ConflictProfile"];
    EXPECT_EQ(conflict["Id"], older["Profile"]["Id"]);
    EXPECT_EQ(conflict["Name"], "Ann");
    EXPECT_EQ(conflict["Level"], 7);

    // Repeats the request with the id of the chosen player. It works on a copy, since the plain
    // account is sent once more at the end.
    const auto choose = [&](const Json& login) {
        Json choice = account;
        choice["ResolveProfileId"] = login["Profile"]["Id"];
        EXPECT_TRUE(Post("auth/register/facebook", choice)["ConflictProfile"].IsNull());
    };
    choose(older);
    // The choice moves the tablet over to the older player, so a plain login there finds the older
    // progress.
    EXPECT_EQ(LogIn("tablet")["Profile"], older["Profile"]);
    EXPECT_EQ(Progress(), "older");

    LogIn("third");
    // This time the choice is the player who asks. The account then belongs to the third device's
    // player, and linking it again causes no conflict.
    choose(LogIn("third"));
    EXPECT_TRUE(Post("auth/register/facebook", account)["ConflictProfile"].IsNull());
}

TEST_F(GameApiTest, InboxHoldsTypedItemsUntilTheyAreDeleted) {
    options.Seed = "advanced";
    // The seed is one of the options, which the running server has already been given.
    Restart();
    LogIn("phone");
    const Json inbox = Post("inbox/get", Json::Object());
    ASSERT_EQ(inbox["Items"].Items().size(), 2u);
    const Json& gift = inbox["Items"].Items()[0];
    // Members keep their order here, so this checks that the type comes before the data it
    // describes.
    EXPECT_EQ(gift.Members()[0].first, "$type");
    EXPECT_EQ(gift["Gifts"].Items()[1]["ResourceId"], "22222222-2222-2222-2222-222222222222");

    // One id exists and one is made up. The answer lists what was really deleted, so the unknown
    // id is left out without being an error.
    const Json ids = Json::Array{gift["Id"], Guid::New().ToString()};
    EXPECT_EQ(Post("inbox/delete", Json::Object{{"Items", ids}})["Items"], Json(Json::Array{gift["Id"]}));
    EXPECT_EQ(Post("inbox/get", Json::Object())["Items"].Items().size(), 1u);
}

TEST_F(GameApiTest, LeaderboardRanksThePlayerAndMovesTheLeague) {
    LogIn("phone");
    const auto report = [&](int score) {
        return Post("topscore/finishlevel", Json::Object{{"EventId", EventId}, {"Score", score}})["Place"]
            .AsInt();
    };
    const Json event = Json::Object{{"EventId", EventId}};
    // With 0 points the player is behind all four bots, whose lowest score is 100. With 250 two of
    // them are still ahead, which makes the third place and index 2 in the list.
    EXPECT_EQ(report(0), 5);
    EXPECT_EQ(report(250), 3);
    const Json members = Post("topscore/leaderboard", event)["Members"];
    ASSERT_EQ(members.Items().size(), 5u);
    EXPECT_EQ(members.Items()[2]["Score"], 250);

    report(1000);
    EXPECT_EQ(Post("topscore/complete", event), Json(Json::Object{{"NextLeague", 1}, {"Place", 1}}));
    // A race can be completed once. The second try gets an error code in place of a league.
    EXPECT_EQ(Post("topscore/complete", event)["ErrorCode"], 5);
}

TEST_F(GameApiTest, LeadsPlayersOutOfALeagueThatIsGone) {
    LogIn("phone");
    // Plays one race from start to end with 900 points, which beats the bots, and returns the
    // league the player gets into.
    const auto win = [&](const std::string& event) {
        const Json race = Json::Object{{"EventId", event}, {"Score", 900}};
        Post("topscore/finishlevel", race);
        return Post("topscore/complete", race)["NextLeague"];
    };
    EXPECT_EQ(win(EventId), 1);
    std::string text = engine::ReadFile(options.ConfigurationFile).value();
    text.replace(text.find("0f8fad5b"), 8, "1f8fad5b");
    // The first win has put the player into league 1. Renumbering it to 5 leaves the player in a
    // league that no longer exists.
    text.replace(text.find("\"Order\": 1"), 10, "\"Order\": 5");
    engine::WriteFile(options.ConfigurationFile, text);
    // Builds the id that the replacement above has put into the schedule. Even a win leads to
    // league 0 from a league that is gone.
    EXPECT_EQ(win("1" + std::string(EventId).substr(1)), 0);
}

TEST_F(GameApiTest, BadRequestsAreRefused) {
    LogIn("phone");
    const struct {
        std::string_view Path;
        std::string Body;
        int Status;
        // Rows that leave this out expect the error code 0.
        int Code = 0;
    } cases[] = {
        {"auth/guest", "not JSON", 400},
        {"auth/guest", "[]", 400},
        {"auth/guest", "{}", 400},
        {"auth/guest", R"({"DeviceId":")" + std::string(5000, 'x') + "\"}", 400},
        {"auth/internal", R"({"DeviceId":"phone"})", 401, 2},
        {"auth/internal", R"({"DeviceId":"phone","AuthToken":"../../key"})", 400},
        {"auth/register/facebook", R"({"FacebookId":"fb"})", 400, 1},
        {"profile/client", "{}", 400},
        {"topscore/complete", R"({"EventId":"ffffffff-ffff-ffff-ffff-ffffffffffff"})", 404, 9},
        {"diag/coffee", "{}", 404},
        {"profile/server", "{}", 404},
    };
    for (const auto& [path, body, status, code] : cases) {
        const HttpAnswer answer = PostText(path, body);
        EXPECT_EQ(answer.Status, status) << path;
        // Refusals have to be JSON too, whatever was wrong with the request.
        EXPECT_EQ(Json::Parse(answer.Body)["ErrorCode"], code) << path;
    }
    session = "";
    EXPECT_EQ(PostText("inbox/get", "{}").Status, 401);
}

TEST_F(GameApiTest, NothingOutsideTheContentFolderIsServed) {
    engine::WriteFile(folder / "content/sounds/bell.ogg", "ding");
    // Content is asked for without a session, unlike the requests under "api/".
    const auto get = [&](std::string_view path) { return Ask({.Url = server->Url() + std::string(path)}); };
    EXPECT_EQ(get("content/sounds/bell.ogg").Body, "ding");
    engine::WriteFile(folder / "content/Tidewick/assets/catalogue.json", "all");
    // The file was written once, under "Tidewick", and has to be found by these other addresses as
    // well.
    for (const char* root : {"Tidewick", "prod/tidewick", "test/tidewick"})
        EXPECT_EQ(get("content/" + std::string(root) + "/assets/catalogue.json").Body, "all") << root;
    // The paths try encoded dots and slashes, a name that is an absolute path by itself, a folder,
    // an empty name and a missing file. The server's own data lies in a folder next to the
    // content.
    for (const char* path : {"content/%2e%2e/server/key.pem", "content/sounds/..%2f..%2f..%2fserver/key.pem",
                             "content//etc/passwd", "content/sounds", "content/", "content/missing"}) {
        EXPECT_EQ(get(path).Status, 404) << path;
    }
}

// Browsers don't trust the server's certificate. Over plain HTTP there are only the pages, since any website
// can send requests there.
TEST_F(GameApiTest, PagesForBrowsersNeedNoCertificate) {
    EXPECT_NE(Ask({.Url = server->PagesUrl() + "privacy.html"}).Body.find("policy"), std::string::npos);
    for (const std::string path : {"control", "api/settings/design", "support/faq/en.json"})
        for (const char* method : {"GET", "POST"})
            EXPECT_EQ(Ask({.Url = server->PagesUrl() + path, .Method = method, .Body = "{}"}).Status, 404)
                << path;
}

TEST_F(GameApiTest, LinksOfTheConfigurationLeadToPages) {
    // Tests the configuration from the build in place of the small one above.
    options.ConfigurationFile = BUILD_FOLDER "/design.json";
    Restart();
    const std::string design = Get("settings/design").Body;
    size_t links = 0;
    // A link reaches from "http" to the next quotation mark. The search goes on behind it, so each
    // is asked for once where it stands.
    for (size_t at = 0; (at = design.find("http", at)) != design.npos; ++links) {
        const std::string link = design.substr(at, design.find('"', at) - at);
        EXPECT_NE(Ask({.Url = link}).Body, "") << link;
        at += link.size();
    }
    // Without this the test would pass if the loop had found nothing.
    EXPECT_GT(links, 0u);
}

TEST_F(GameApiTest, ControlPathSetsFaultsAndChanges) {
    const auto control = [&](std::string body) {
        return Ask({.Url = server->Url() + "control", .Method = "POST", .Body = std::move(body)}).Status;
    };
    LogIn("phone");
    // The fault is used up after two requests, so the third one is answered normally.
    EXPECT_EQ(control(R"({"Path":"diag/coffee","Times":2,"Status":500})"), 200);
    EXPECT_EQ(Get("diag/coffee").Status, 500);
    EXPECT_EQ(Get("diag/coffee").Status, 500);
    EXPECT_EQ(Get("diag/coffee").Status, 200);
    EXPECT_EQ(control(R"({"Path":"","Times":0,"Damage":true})"), 200);
    EXPECT_THROW(Json::Parse(Get("diag/coffee").Body), std::exception);
    EXPECT_EQ(control(R"({"Clear":true})"), 200);
    EXPECT_EQ(Get("diag/coffee").Body, "");
    EXPECT_EQ(control("nonsense"), 400);
}

TEST_F(GameApiTest, AdvancedSeedIsAPlayerWithProgress) {
    options.Seed = "advanced";
    Restart();
    // The seed has made this account, so even the first login isn't new.
    EXPECT_EQ(LogIn("phone")["IsNew"], false);
    EXPECT_EQ(Json::Parse(Progress())["GameProgress"]["GameValues"]["Level"], 10);
}

}  // namespace
}  // namespace server
