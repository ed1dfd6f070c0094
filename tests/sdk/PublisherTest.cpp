/*
 * Checks the publisher library by what can be seen of it: recorded events, properties, stored
 * preferences and the state of its requests. Tests of the running library set up faults or
 * settings first, call SDK::Start and then step frames, because answers and queued work arrive
 * only with a step. Absences and waiting times come from moving the clock. Helpers such as
 * consents, name conversion, Once and the thread switch are tested without starting the library.
 */
#include <algorithm>
#include <cmath>
#include <thread>

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/device/SystemAlert.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "sdk/PublisherFixture.h"
#include "sdk/publisher/AppTracking.h"
#include "sdk/publisher/DeviceInfo.h"
#include "sdk/publisher/DeviceRegistration.h"
#include "sdk/publisher/MainThread.h"
#include "sdk/publisher/PellixCurrencyService.h"
#include "sdk/publisher/PrivacyPolicyAndTermsOfService.h"
#include "sdk/publisher/SessionController.h"
#include "sdk/publisher/TimeKeeper.h"
#include "sdk/publisher/events/BaseTracker.h"
#include "sdk/publisher/events/DictionaryExtension.h"
#include "sdk/publisher/events/SnakeCase.h"
#include "sdk/publisher/purchasing/PurchaseEvents.h"

namespace Ambercrest {
namespace {

using Names = std::vector<std::string>;

// Events tracked before the start are held back and sent first. The user id was set after the
// early event was tracked, yet travels with it, so changes are gathered on sending and not on
// tracking.
TEST_F(PublisherTest, SendsEarlierEventsOnceItStarts) {
    SDK::Track(CustomEvent("early", Json::Object{{"Level", 3}}));
    SDK::Properties().UserId.Set("player");
    EXPECT_EQ(events.Names, Names());
    SDK::Start();
    // A second start must add nothing, or the launch would appear twice in the list below.
    SDK::Start();
    EXPECT_EQ(events.TakeNames(), (Names{"custom_event", "app_launch", "custom_event"}));
    EXPECT_EQ(events.Changes[0]["user_id"], "player");
    EXPECT_EQ(events.Properties[1]["FirstLaunch"], true);
    const std::string installation = events.Properties[1]["InstallId"].AsString();
    EXPECT_EQ(installation.size(), 36u);
    // The device is described with the first event after the others.
    const Json &versions = events.Properties[2], &device = events.Changes[2];
    EXPECT_EQ(versions["com.ambercrest.core"], "1.0.0");
    EXPECT_EQ(device["platform_name"], "Android");
    EXPECT_EQ(device["game_environment"], "production");
    EXPECT_EQ(device["game_version_code"], "1") << "the package's number, not its name";
    EXPECT_EQ(device["install_age"], 0);
    EXPECT_TRUE(device["device_country"].IsNull()) << "held until the player is known to be old enough";

    Step();
    EXPECT_EQ(events.TakeNames(), Names{"session_start"});
    // The names were taken but the changes were not, so index 3 is the session's start and index 4
    // the focus event below.
    EXPECT_EQ(events.Changes[3]["user_total_sessions"], 1);
    // Consent releases what was held back, and the device id goes out with the next event.
    SDK::Age13OrAboveConsent().SetValue(true);
    SDK::Track(FocusIn());
    EXPECT_EQ(events.Changes[4]["device_vendor_id"], Engine::Device().UniqueId());

    EXPECT_TRUE(DeviceRegistration::Registered().True());
    EXPECT_EQ(SDK::Properties().Xgdid.Get().size(), 32u);
    EXPECT_FALSE(SDK::IsTestMode());

    // Later events tell of the same installation, and of no first start.
    EXPECT_FALSE(DeviceInfo::IsFirstLaunch());
    EXPECT_EQ(DeviceInfo::InstallId(), installation);
}

TEST_F(PublisherTest, RegistersUntilThereIsAnAnswer) {
    // Nine requests fail, so the tenth is the first to get an answer.
    server->GetFaults().Add({.Path = "publisher/registration/v3", .Times = 9, .Status = 503});
    std::vector<int> waits;  // in seconds, from one failure to the next
    double last = 0;
    const auto stop = Console::Listen([&](const ConsoleMessage& message) {
        if (!message.Text.starts_with("Device registration failed")) return;
        // The exchange stores the present time and returns the former one, so each entry is the
        // gap since the last failure, cut to whole seconds. The first is counted from zero.
        waits.push_back(int(Engine::Frame().RealTime() - std::exchange(last, Engine::Frame().RealTime())));
    });
    SDK::Start();
    StepFor(Duration::Seconds(16));
    // The listener refers to local variables, so it is removed before they go.
    stop();
    // The pause is one second up to the fifth failure and two seconds from there on.
    EXPECT_EQ(waits, (std::vector{0, 1, 1, 1, 1, 2, 2, 2, 2}));
    EXPECT_FALSE(DeviceRegistration::Registered().IsComplete());
    StepFor(Duration::Seconds(2));
    EXPECT_TRUE(DeviceRegistration::Registered().True());
}

TEST_F(PublisherTest, UnreadableRegistrationIsNotRepeated) {
    Config::SetSandboxMode(true);
    // An answer does arrive here but cannot be read. That settles the registration as failed,
    // unlike the errors of the server above, which are tried again.
    server->GetFaults().Add({.Path = "publisher/registration/v3", .Damage = true});
    SDK::Start();
    StepFor(Duration::Seconds(5));
    EXPECT_TRUE(DeviceRegistration::Registered().False());
    EXPECT_EQ(SDK::Properties().Xgdid.Get(), "");
    // Has to stop the test, since the next lines use the alert.
    ASSERT_TRUE(SystemAlert::Current());
    EXPECT_EQ(SystemAlert::Current()->Shown().Title, "Sandbox mode enabled");
    SystemAlert::Current()->Press(0);
    EXPECT_FALSE(SystemAlert::Current());
}

TEST_F(PublisherTest, RegistrationAlsoEndsWithJsonOfAnotherKind) {
    // An array is valid JSON, but not the object that is expected, so it must end in failure as
    // well.
    server->GetFaults().Add({.Path = "publisher/registration/v3", .Body = "[]"});
    SDK::Start();
    Step();
    EXPECT_TRUE(DeviceRegistration::Registered().False());
}

TEST_F(PublisherTest, SessionsEndWithALongAbsence) {
    SDK::Start();
    Step();
    events.TakeNames();
    // Two heartbeats fit into 61 seconds and one into the 31 seconds further down, as with one
    // about every half minute.
    StepFor(Duration::Seconds(61));
    EXPECT_EQ(events.TakeNames(), (Names{"heartbeat", "heartbeat"}));

    // The component outlives its sessions: the pointer stays the same while the id changes.
    const auto* sessions = Engine::Scenes().FindComponent<SessionController>();
    const std::string first = sessions->SessionId();
    // Moves the clock without stepping frames, so no heartbeat mixes with the names it returns.
    const auto leaveFor = [&](Duration time) {
        Engine::Frame().NotifyFocus(false);
        clock->Advance(time);
        Engine::Frame().NotifyFocus(true);
        return events.TakeNames();
    };
    EXPECT_EQ(leaveFor(Duration::Minutes(3)), (Names{"focus_out", "focus_in"}));
    EXPECT_EQ(sessions->SessionId(), first);
    // Exactly three minutes still belong to the old session. One millisecond more begins a new
    // one, and its start replaces the focus event.
    EXPECT_EQ(leaveFor(Duration::Minutes(3) + Duration::Milliseconds(1)),
              (Names{"focus_out", "session_start"}));
    EXPECT_NE(sessions->SessionId(), first);
    EXPECT_EQ(SDK::Properties().UserTotalSessions.Get(), 2);
    Step();
    events.TakeNames();
    // If the timer of the old session were still running, there would be more than one heartbeat.
    StepFor(Duration::Seconds(31));
    EXPECT_EQ(events.TakeNames(), Names{"heartbeat"}) << "of the new session only";

    Engine::Frame().NotifyFocus(false);
    // Setting the device's clock back makes the absence negative, which must also begin a new
    // session.
    clock->SetDeviceOffset(Duration::Hours(-1));
    Engine::Frame().NotifyFocus(true);
    EXPECT_EQ(events.Names.back(), "session_start");
}

TEST_F(PublisherTest, KnowsTheServersTime) {
    // The device is ten seconds behind, so the difference from server to device is expected as
    // +10,000 ms, with 200 ms of tolerance for the request.
    clock->SetDeviceOffset(Duration::Seconds(-10));
    EXPECT_TRUE(std::isnan(TimeKeeper::Server()));
    // Without a known difference the local time is passed through unchanged.
    EXPECT_EQ(TimeKeeper::LocalToServerInt64(7), 7);
    server->GetFaults().Add({.Path = "publisher/time/", .Times = 2, .Status = 500});
    TimeKeeper::Reset();
    // Two requests fail, and the third is answered between three and five seconds after the reset.
    StepFor(Duration::Seconds(3));
    EXPECT_FALSE(TimeKeeper::ServerTimeReady().IsComplete());
    StepFor(Duration::Seconds(2));
    EXPECT_TRUE(TimeKeeper::ServerTimeReady().IsComplete());
    EXPECT_NEAR(TimeKeeper::Diff(), 10'000, 200);
}

TEST_F(PublisherTest, GivesUpAskingForTheTime) {
    // Ten faults use up ten requests. The time stays unknown after a minute only if no further
    // request is made.
    server->GetFaults().Add({.Path = "publisher/time/", .Times = 10, .Status = 500});
    TimeKeeper::Reset();
    StepFor(Duration::Minutes(1));
    EXPECT_FALSE(TimeKeeper::ServerTimeReady().IsComplete()) << "an eleventh request would be answered";
}

TEST_F(PublisherTest, ConvertsPricesToDollars) {
    // Returns -1 for a failed conversion, which no price here can be mistaken for. It steps until
    // the answer has come.
    const auto convert = [this](double value, const char* currency) {
        const auto dollars = PellixCurrencyService::ConvertToUSD(value, currency);
        while (!dollars.IsComplete())
            Step();
        return dollars.True() ? *dollars.Result().True : -1;
    };
    // Dollars are returned as they are, without rounding, and the case of the code does not
    // matter.
    EXPECT_EQ(convert(4.991, "usd"), 4.991);
    // The rate is 0.92 euros to the dollar: 4.59 / 0.92 is 4.989, which is rounded to 4.99.
    EXPECT_EQ(convert(4.59, "eur"), 4.99);
    EXPECT_EQ(convert(1, "XXX"), -1);
    // With the server gone, only the remembered rate can give 9.2 / 0.92 = 10. It was fetched as
    // "eur" and is found as "EUR".
    server.reset();  // a rate is asked for once
    EXPECT_EQ(convert(9.2, "EUR"), 10);
}

TEST_F(PublisherTest, CountsWhatThePlayerSpends) {
    SDK::Start();
    const auto buy = [](double price) {
        IapTransactionDidSucceed purchase;
        purchase.Price = price;
        purchase.CurrencyCode = "EUR";
        SDK::Track(purchase);
    };
    const Properties& player = SDK::Properties();
    // The purchase is counted at once, but its 10 dollars are added only when the rate arrives
    // with the next step.
    buy(9.2);
    EXPECT_EQ(player.UserTotalPurchases.Get(), 1);
    EXPECT_EQ(player.UserTotalSpend.Get(), 0) << "before the rate is known";
    EXPECT_FALSE(player.DaysSinceLastPurchase.IsSet());
    Step();
    clock->Advance(Duration::Days(2.5));
    // The rate is known by now, so 4.6 / 0.92 = 5 dollars are added without a step: 15 in all,
    // with 10 still the highest.
    buy(4.6);
    EXPECT_EQ(player.UserTotalSpend.Get(), 15);
    EXPECT_EQ(player.UserHighestSpend.Get(), 10);
    EXPECT_EQ(player.DaysSinceLastPurchase.Get(), -2);
    EXPECT_EQ(Engine::Preferences().GetString("ambercrest.sdk.last_purchase_date").size(), 19u);
}

TEST_F(PublisherTest, LoadsLegalTexts) {
    using Legal = PrivacyPolicyAndTermsOfService;
    EXPECT_TRUE(Legal::TermsAndConditions()->starts_with("Terms of use")) << "those that ship";
    // A stored text goes before the one that ships, and a loaded one replaces both.
    Engine::Preferences().SetString("xgprivacy", "the last that was loaded");
    EXPECT_EQ(Legal::PrivacyPolicy(), "the last that was loaded");
    Legal::LoadLegal();
    Step();
    Step();
    EXPECT_TRUE(Legal::PrivacyPolicy()->starts_with("Privacy policy"));
    // Clears the stored copy only; the text already in memory is still used.
    Legal::ClearCache();
    EXPECT_EQ(Engine::Preferences().GetString("xgprivacy"), "");
    EXPECT_TRUE(Legal::PrivacyPolicy()->starts_with("Privacy policy")) << "in this run it stays";
}

TEST_F(PublisherTest, ConsentsDependOnOneAnother) {
    std::string heard;
    // The ads consent needs the age consent as well, so its own yes counts only once the age is
    // given.
    Consent age("age", true), ads("ads", true, {&age});
    ads.OnGiven([&] { heard += "given "; });
    const auto withdraw = ads.OnGiven([&] { heard += "withdrawn "; });
    // Registering returns a function that takes the listener out again, so "withdrawn" is never
    // heard.
    withdraw();
    ads.SetValue(true);
    EXPECT_FALSE(ads.Value());
    // The earlier yes to ads was kept and takes effect now. The second call changes nothing and
    // must not call the listener again.
    age.SetValue(true);
    age.SetValue(true);
    EXPECT_TRUE(ads.Value());
    EXPECT_EQ(heard, "given ");
    // A listener that comes after the consent was given is called immediately.
    ads.OnGiven([&] { heard += "at once "; });
    EXPECT_EQ(heard, "given at once ");
    // A new object with the same name reads the stored value; after Reset it finds none.
    EXPECT_TRUE(Consent("age", true).Value()) << "remembered by the next run";
    age.SetValue(false);
    EXPECT_FALSE(ads.Value());
    age.Reset();
    EXPECT_FALSE(Consent("age", true).IsSet());
    EXPECT_TRUE(Consent("other", false).Value()) << "nobody asks for it";
}

// Keeps the names of all events but the data of the last one only. Creating it is enough to
// receive events, as the test registers it nowhere.
struct Tracker : BaseTracker {
    const IBinOnce<>& TrackerReady() override { return Ready; }
    void TrackerSetup() override { IsSetUp = true; }
    void OnChangedProps(const Json&) override {}
    void OnEvent(const std::string& name, const Json& data) override {
        Told.push_back(name);
        Data = data;
    }

    BinOnce<> Ready;
    bool IsSetUp = false;
    Names Told;
    Json Data;
};

TEST_F(PublisherTest, TrackersGetEventsUnderTheirNames) {
    SDK::Start();
    Tracker tracker;
    SDK::DataConsent().SetValue(true);
    IapTransactionDidProcess purchase;
    // The type and the lower-case name form the key: "item" and "Apple" with 3 become
    // economy_change.item_apple = 3.
    purchase.EconomyChange = EconomyChange({"Offer", "item", "Apple", 3});
    SDK::Track(purchase);
    SDK::Track(CustomEvent(" ", {}));
    EXPECT_EQ(tracker.Told, Names()) << "the service is not ready";
    // Events tracked before this are held and handed over with the next step.
    tracker.Ready.CompleteTrue();
    Step();
    EXPECT_TRUE(tracker.IsSetUp);
    ASSERT_GE(tracker.Told.size(), 1u);
    EXPECT_EQ(tracker.Told[0], "iap_transaction_did_process");
    // Tracked once more so that Data surely belongs to this purchase and not to another event of
    // the same step.
    SDK::Track(purchase);
    EXPECT_EQ(tracker.Data["economy_offer_id"], "Offer");
    EXPECT_EQ(tracker.Data["economy_change.item_apple"], 3);
    EXPECT_EQ(tracker.Data["economy_names"], Json(Json::Array{"apple"}));
    EXPECT_EQ(tracker.Data["price_sku"], "");

    // Extra properties win over those of the event, so the week is 14 and not 1. An economy change
    // that cannot be read is left out.
    Event::SetExtraProperties(Json::Object{{"Season", "spring"}, {"Week", 14}});
    SDK::Track(CustomEvent("sale", Json::Object{{"EconomyChange", "unreadable"}, {"Week", 1}}));
    EXPECT_EQ(tracker.Data.Write(), R"({"week":14,"season":"spring"})");
}

TEST_F(PublisherTest, BlackListedEventsGoNowhere) {
    Config::Apply(Json::Object{{"local", Json::Object{{"blackListedEvents", Json::Array{"custom_event"}}}}});
    SDK::Start();
    // A normal start also sends a custom event that describes the device; the list stops that one
    // too.
    EXPECT_EQ(events.Names, Names{"app_launch"});
}

TEST_F(PublisherTest, PropertiesAreSetByTheirNames) {
    Properties& player = SDK::Properties();
    // TakeChanges hands over what has changed and empties it, so each later check sees only new
    // changes.
    EXPECT_EQ(player.TakeChanges().Write(), "{}");
    player.SetLocation("harbour");
    EXPECT_EQ(player.TakeChanges().Write(), R"({"location":"harbour"})");
    EXPECT_TRUE(player.Set("UserCsLevel", "gold"));
    // Set tells whether something changed: an equal value and a null both give false, and the old
    // value stays.
    EXPECT_FALSE(player.Set("UserCsLevel", "gold"));
    EXPECT_FALSE(player.Set("UserCsLevel", {})) << "nothing is no value";
    EXPECT_EQ(player.UserCsLevel.Get(), "gold");
    player.Set("UserIdFacebook", "me");
    EXPECT_FALSE(player.TakeChanges().Find("user_id_facebook")) << "held, whoever sets it";
    std::string errors;
    const auto stop = Console::Listen([&](const ConsoleMessage& message) { errors += message.Text + '\n'; });
    // A value of the wrong type is reported and dropped, so both numbers remain 0. With true as
    // the last argument the value goes through the stored preferences, hence the other message.
    player.Set("InstallAge", "old");
    player.Set("UserTotalSessions", "many", true);
    EXPECT_EQ(player.InstallAge.Get(), 0);
    EXPECT_EQ(player.UserTotalSessions.Get(), 0);
    stop();
    EXPECT_EQ(errors,
              "attempted to get install_age by wrong type number\n"
              "Attempted to cast the cached user_total_sessions with type number but its type is text\n");

    // An unknown name makes a new property. It is stored in snake case behind the library's
    // prefix, and 12.5 can be compared exactly because a float holds it without loss.
    player.Set("Favourite", 12.5, true);
    Engine::Preferences().SetInt("ambercrest.sdk.lucky_number", 7);
    Engine::Preferences().SetString("ambercrest.sdk.motto", "Ahoy");
    EXPECT_EQ(Engine::Preferences().GetFloat("ambercrest.sdk.favourite"), 12.5f);
    // Stored values are looked up only when the second argument asks for it. Once read, the value
    // counts as a change.
    EXPECT_TRUE(player.Get("Motto").IsNull());
    EXPECT_EQ(player.Get("LuckyNumber", true), 7);
    EXPECT_EQ(player.Get("Motto", true), "Ahoy");
    EXPECT_EQ(player.TakeChanges()["motto"], "Ahoy");
}

TEST_F(PublisherTest, OnlyToolsChangeTheBuildsSettings) {
    // Outside the edit mode nothing can be written.
    EXPECT_FALSE(Config::SetOptionalSetting("level", 5));
    Config::SetEditMode(true);
    EXPECT_FALSE(Config::SetOptionalSetting(" ", 5));
    EXPECT_TRUE(Config::SetOptionalSetting("level", 5));
    // The last argument forbids replacing a value that exists, so 5 stays.
    EXPECT_FALSE(Config::SetOptionalSetting("level", 6, false));
    EXPECT_EQ(Config::GetOptionalSetting("level", 1), 5);
    EXPECT_EQ(Config::LocalSettings()["optionalSettings"]["level"], 5);
    Config::DeleteOptionalSetting("level");
    EXPECT_EQ(Config::GetOptionalSetting("level", 1), 1);
}

TEST_F(PublisherTest, TellsWhetherThePlayerAllowsTracking) {
    std::optional<IOSAppTrackingAuthController::AuthorizationStatus> atOnce;
    // Answered within the call on Android; on iOS the answer is awaited with a step.
    IOSAppTrackingAuthController::RequestTrackingAuthorization([&](auto status) { atOnce = status; });
    EXPECT_EQ(atOnce, IOSAppTrackingAuthController::AuthorizationStatus::Authorized) << "Android asks nobody";
    Engine::Device().Platform = "iOS";
    SDK::Start();
    events.TakeNames();
    std::string answers;
    // Both requests are answered, each adding a 3, but the pair of events is sent for the first
    // one only.
    for (int i = 0; i < 2; ++i) {
        IOSAppTrackingAuthController::RequestTrackingAuthorization(
            [&](IOSAppTrackingAuthController::AuthorizationStatus status) {
                answers += std::to_string(int(status));
            });
        Step();
    }
    EXPECT_EQ(answers, "33");
    const Names told = events.TakeNames();
    EXPECT_EQ(std::ranges::count(told, "tracking_auth_will_request"), 1);
    EXPECT_EQ(std::ranges::count(told, "tracking_auth_did_request"), 1);
}

TEST(DictionaryTest, TheFirstValueOfAKeyCounts) {
    const Json source = Json::Object{{"a", 1}, {"b", Json()}};
    // The source goes first, then the others in order: a stays 1, and c is 3 and not 4. A null
    // value is kept, and the empty entry adds nothing.
    const Json merged =
        DictionaryExtension::Merge(source, {Json::Object{{"a", 2}, {"c", 3}}, {}, Json::Object{{"c", 4}}});
    EXPECT_EQ(merged.Write(), R"({"a":1,"b":null,"c":3})");
    EXPECT_EQ(DictionaryExtension::ToStringVals(merged).Write(), R"({"a":"1","b":null,"c":"3"})");
    EXPECT_EQ(DictionaryExtension::TryGetString(merged, "d"), std::nullopt);
}

TEST_F(PublisherTest, KeysAreFoundInTheirGroups) {
    // The "pellix" in the first group is a plain value and must not be taken for the path of the
    // same name. Of two groups with one path the first wins, and keys must match in case and with
    // their full path.
    Config::Apply(Json::Parse(R"({"groups": [
        {"path": ["other"], "items": {"pellix": "wrong"}},
        {"path": ["other", "pellix"], "items": {"api_key": "first"}},
        {"path": ["other", "pellix"], "items": {"api_key": "second"}}]})"));
    EXPECT_EQ(Config::GetKey({"other", "pellix", "api_key"}), "first");
    EXPECT_EQ(Config::GetKey({"other", "pellix", "API_KEY"}), std::nullopt);
    EXPECT_EQ(Config::GetKey({"api_key"}), std::nullopt);
}

TEST(NamesTest, TurnIntoSnakeCase) {
    EXPECT_EQ(ToSnakeCase("UserTotalSpend"), "user_total_spend");
    // This form puts an underscore before each capital after the first, while ToSnakeCaseName
    // keeps a run of capitals together and also turns hyphens into underscores.
    EXPECT_EQ(ToSnakeCase("ABTest"), "a_b_test");
    EXPECT_EQ(ToSnakeCaseName("XMLParser"), "xml_parser");
    EXPECT_EQ(ToSnakeCaseName("userId"), "user_id");
    EXPECT_EQ(ToSnakeCaseName("Some-Name"), "some_name");
}

TEST(OnceTest, HappensOnceForEverybody) {
    std::string heard;
    const Once<int> once;
    once.OnComplete([&](int value) {
        heard += "first " + std::to_string(value);
        // Completing again has no effect, so the value stays 4 and doubled becomes 8. The listener
        // added next runs immediately, ahead of the second one that was already waiting.
        once.Complete(9);
        once.OnComplete([&] { heard += ", at once"; });
    });
    once.OnComplete([&] { heard += ", second"; });
    const auto doubled = once.Map([](int value) { return value * 2; });
    once.Complete(4);
    EXPECT_EQ(heard, "first 4, at once, second");
    EXPECT_EQ(doubled.Result(), 8);

    const BinOnce<int, std::string> answer;
    answer.OnTrue([&](int) { heard = "wrong"; }).OnFalse([&](const std::string& why) { heard = why; });
    // MapTrue converts only the true end; a false one is passed on as it is.
    const auto mapped = answer.MapTrue([](int value) { return double(value); });
    answer.CompleteFalse("refused");
    EXPECT_EQ(heard, "refused");
    EXPECT_TRUE(answer.False() && mapped.False());

    // Map sees either end and may turn one into the other: the refusal becomes a success with 7,
    // the length of "refused".
    const IBinOnce<size_t> length = answer.Map([](const auto& end) {
        return IBinOnce<size_t>::Outcome{true, end.False->size()};
    });
    const BinOnce<size_t> bound;
    // The source is already complete, so bound is as well, and a listener added later is called at
    // once. Once<> takes over only that it ended, without the value.
    bound.Bind(length);
    const Once<> any;
    any.Bind(bound);
    bound.OnTrue([&](size_t value) { heard += std::to_string(value); });
    EXPECT_EQ(heard, "refused7");
    EXPECT_TRUE(any.IsComplete());

    const BinOnce<> plain;
    // Both listeners hear a true end. They run in the order in which they were added, so the
    // second text is the one that remains.
    plain.OnTrue([&] { heard = "wrong"; }).OnComplete([&] { heard = "any end"; });
    plain.Complete({true});
    EXPECT_EQ(heard, "any end");
}

// A coroutine that runs by itself.
struct Detached {
    // Without suspending at either end, the coroutine starts inside the call and frees its frame
    // when it finishes, so nobody needs to hold a handle. Exceptions are swallowed, and a failure
    // would show only as a flag that is never set.
    struct promise_type {
        Detached get_return_object() { return {}; }
        std::suspend_never initial_suspend() { return {}; }
        std::suspend_never final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() {}
    };
};

TEST_F(PublisherTest, WorkMovesToAnotherThreadAndBack) {
    // Remembers the calling thread as the engine's, so it comes before the questions about the
    // current thread.
    MainThread::Capture();
    // Atomic because another thread writes it; isBack is written on the engine's thread alone.
    std::atomic<bool> wasElsewhere = false;
    bool isBack = false;
    // The flags are parameters and not captures: the lambda object is gone after this statement
    // while the coroutine runs on, but parameters live in its frame.
    [](std::atomic<bool>& wasElsewhere, bool& isBack) -> Detached {
        co_await MainThread::ResumeTaskAsync();
        wasElsewhere = !MainThread::IsCurrent();
        co_await MainThread::ResumeEngineAsync();
        isBack = MainThread::IsCurrent();
    }(wasElsewhere, isBack);
    // The way back to the engine's thread leads through a step, so waiting without stepping would
    // never end.
    while (!isBack)
        Step();
    EXPECT_TRUE(wasElsewhere);

    std::string frames;
    std::thread([&frames, text = std::string("a routine that any thread may begin")] {
        // The text is copied into the inner lambda because the outer one ends with its thread. The
        // routine reads it from there frames later, so the dispatcher has to keep the lambda until
        // the routine is done.
        MainThreadDispatcher::Enqueue([&frames, text]() -> engine::Routine {
            co_await engine::NextFrame();
            frames = text;
        });
    }).join();
    // One step is not enough, since the routine itself waits for a frame; after three it must have
    // finished.
    Step();
    EXPECT_EQ(frames, "");
    Step();
    Step();
    EXPECT_EQ(frames, "a routine that any thread may begin");

    std::string ran;
    std::stop_source stopped;
    // Run waits for the next step, while Invoke acts immediately on this thread. The stop comes
    // before the step, so the first piece of work is dropped although it was already queued.
    MainThread::Run([&] { ran += "stopped "; }, stopped.get_token());
    MainThread::Run([&] { ran += "later "; });
    MainThread::Invoke([&] { ran += "now "; });
    stopped.request_stop();
    Step();
    EXPECT_EQ(ran, "now later ");
}

}  // namespace
}  // namespace Ambercrest
