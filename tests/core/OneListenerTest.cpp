/*
 * Pins down what a OneListener does when its listeners change it while they are being called. Each
 * Ear adds its letter to one shared string and then runs its Reaction, which may add, remove, call
 * again, throw or even destroy the event. The expected strings are thus the exact order of calls.
 * The fixture's Invoke() empties the string first; tests that call the event directly have to do
 * so themselves.
 */
#include "core/events/OneListener.h"

#include <gtest/gtest.h>

#include <deque>
#include <functional>
#include <string>

namespace game {
namespace {

std::string calls;

struct Ear : Tracked {
    explicit Ear(char name) : Name(name) {}
    void Hear() {
        // The letter comes before the reaction, so an ear that throws or ends the event is still
        // on record.
        calls += Name;
        if (Reaction) Reaction();
    }
    char Name;
    std::function<void()> Reaction;
};

struct EarOfValues : Tracked {
    void Hear(int value) { Heard.push_back(value); }
    std::vector<int> Heard;
};

class OneListenerTest : public testing::Test {
protected:
    void SetUp() override {
        // The starting order is a, b, c; d stays outside until a test adds it.
        for (Ear* ear : {&a, &b, &c})
            event.Add(on<&Ear::Hear>(ear));
    }
    std::string Invoke() {
        calls.clear();
        event.Invoke();
        return calls;
    }

    Ear a{'a'}, b{'b'}, c{'c'}, d{'d'};
    OneListener<> event;
};

TEST_F(OneListenerTest, ListenersComeAndGoDuringACall) {
    a.Reaction = [&] {
        event.Remove(on<&Ear::Hear>(&b));
        event.Add(on<&Ear::Hear>(&d));
    };
    // b is gone before its turn, and d has to wait for the next call.
    EXPECT_EQ(Invoke(), "ac");
    EXPECT_EQ(event.Count(), 3u);
    a.Reaction = nullptr;
    EXPECT_EQ(Invoke(), "acd");
}

TEST_F(OneListenerTest, AListenerThatIsCalledOnceMayAddItselfAgain) {
    a.Reaction = [&] {
        event.Add(on<&Ear::Hear>(&a));
        event.Remove(on<&Ear::Hear>(&c));
    };
    calls.clear();
    event.InvokeOnce();
    // Each listener is dropped as it is called. a has added itself anew, which counts for the next
    // call only, and has removed c before its turn.
    EXPECT_EQ(calls, "ab");
    event.InvokeOnce();
    EXPECT_EQ(calls, "aba");
}

TEST_F(OneListenerTest, AListenerThatIsAddedAgainMovesToTheEnd) {
    event.Add(on<&Ear::Hear>(&a));
    EXPECT_EQ(Invoke(), "bca");
    b.Reaction = [&] { event.Add(on<&Ear::Hear>(&c)); };
    // The order was b, c, a. Adding c again moves it behind a, and like a newcomer it sits out the
    // running call.
    EXPECT_EQ(Invoke(), "ba");
    EXPECT_EQ(event.Count(), 3u);
}

TEST_F(OneListenerTest, RemoveAllEndsTheCall) {
    b.Reaction = [&] { event.RemoveAll(); };
    EXPECT_EQ(Invoke(), "ab");
    EXPECT_EQ(event.Count(), 0u);
}

TEST_F(OneListenerTest, AfterANestedCallTheOuterOneSkipsNoListener) {
    a.Reaction = [&] {
        a.Reaction = nullptr;
        event.Remove(on<&Ear::Hear>(&a));
        event.Invoke();
    };
    // a, then b and c from the inner call, then b and c again as the outer one goes on. The
    // removal of a must not shift the outer position.
    EXPECT_EQ(Invoke(), "abcbc");
}

TEST_F(OneListenerTest, AnErrorEndsTheCallAndTheListLivesOn) {
    b.Reaction = [] { throw std::runtime_error("no"); };
    EXPECT_THROW(Invoke(), std::runtime_error);
    b.Reaction = nullptr;
    // The failed call must leave no trace, or this one would miss listeners.
    EXPECT_EQ(Invoke(), "abc");
}

TEST(OneListener, MayEndWithItsOwnerDuringACall) {
    auto event = std::make_unique<OneListener<>>();
    Ear a{'a'}, b{'b'};
    a.Reaction = [&] { event.reset(); };
    event->Add(on<&Ear::Hear>(&a));
    event->Add(on<&Ear::Hear>(&b));
    calls.clear();
    // The first listener destroys the event, so the call has to end without touching it again, and
    // b is never reached.
    event->Invoke();
    EXPECT_EQ(calls, "a");
}

TEST(OneListenerValue, HandsItsValueToNewListeners) {
    OneListenerValue<int> event;
    event.Invoke(5);
    EarOfValues ear;
    event.Add(on<&EarOfValues::Hear>(&ear));
    event.Add(on<&EarOfValues::Hear>(&ear));
    event.Invoke(5);
    // The value was sent before anyone listened. Of the two additions and the second call, just
    // two deliver it.
    EXPECT_EQ(ear.Heard, (std::vector{5, 5}));
}

TEST(OneListener, StaysRightWithManyListeners) {
    OneListener<> event;
    // A deque keeps its elements in place as it grows, which the stored pointers need.
    std::deque<Ear> ears;
    for (int i = 0; i < 500; ++i)
        event.Add(on<&Ear::Hear>(&ears.emplace_back(char('a' + i % 26))));
    for (int i = 0; i < 500; i += 2)
        event.Remove(on<&Ear::Hear>(&ears[size_t(i)]));
    // ears[1] has survived the removals, so it moves to the end and the count stays at 250.
    // Without the move the last letter would be the "f" of ears[499], as 499 % 26 is 5.
    event.Add(on<&Ear::Hear>(&ears[1]));
    EXPECT_EQ(event.Count(), 250u);
    calls.clear();
    event.Invoke();
    EXPECT_EQ(calls.size(), 250u);
    EXPECT_EQ(calls.back(), 'b');
}

}  // namespace
}  // namespace game
