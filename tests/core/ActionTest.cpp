/*
 * Runs small trees of actions and compares the exact order in which their hooks are called. Each
 * Step appends its name and the hook to one shared string, which Take returns and empties, so an
 * expectation covers just what happened since the last Take. Run hands the root to the
 * ActionManager, which starts it, and children follow from there. The last test checks
 * ActionsQueue, where each entry calls the next one itself.
 */
#include "BootedGame.h"
#include "core/actions/ActionBase.h"
#include "core/actions/ActionManager.h"
#include "core/utils/ActionsQueue.h"

namespace game {
namespace {

std::string events;  // what happened, in its order

// Finishes at once, in the middle of its work, or when it is told to, as its last letter says.
class Step : public ActionBase {
public:
    // Listens to its own COMPLETE, so the "true" or "false" in the notes comes from the signal and
    // not from a hook.
    explicit Step(std::string name, Delegate<void(ActionBase&)> callback = {})
        : ActionBase(callback), _name(std::move(name)) {
        COMPLETE().Add(on<&Step::OnFinished>(this));
    }

    std::function<void(Step&)> Work;

protected:
    // True means that the work is done on return. A name ending in '?' gives false and leaves the
    // action open until somebody completes it.
    bool Do() override {
        Note("do");
        if (Work) Work(*this);
        return _name.back() != '?';
    }
    void OnComplete() override { Note("complete"); }
    void SuccessCompleteHandler() override { Note("success"); }
    void CancelCompleteHandler() override { Note("cancel"); }
    void Dispose() override { Note("dispose"); }

private:
    void OnFinished(bool result) { Note(result ? "true" : "false"); }
    void Note(const char* what) { events += _name + "." + what + " "; }

    std::string _name;
};

// Types of their own, because the log names an action by its type and not by the name it was
// given.
struct P : Step {
    using Step::Step;
};
struct A : Step {
    using Step::Step;
};
struct B : Step {
    using Step::Step;
};

class ActionTest : public testing::Test {
protected:
    // The string is global and would carry notes from one test into the next.
    void SetUp() override { events.clear(); }
    void Run(const std::shared_ptr<ActionBase>& action) { managers.ActionManager->AddAction(action); }
    std::string Take() { return std::exchange(events, ""); }

    BootedGame game;
    // Members are made in this order, so the game has booted before the log below begins to
    // record.
    ManagersContexts& managers = game.Boot();
    ShownLog log{Channel::Actions, Channel::Log};
    std::shared_ptr<P> parent = std::make_shared<P>("p");
    std::shared_ptr<A> a = std::make_shared<A>("a");
    std::shared_ptr<B> b = std::make_shared<B>("b");
};

TEST_F(ActionTest, ChildrenRunOneAfterAnother) {
    parent->AddAction(a);
    parent->AddAction(b);
    Run(parent);
    // The log reports P complete once its own work is done, before A starts. Its success hooks,
    // however, wait for the last child, as the notes below show.
    EXPECT_EQ(log.Lines, (std::vector<std::string>{"[START] P", "[COMPLETE] P", "[START] A", "[COMPLETE] A",
                                                   "[START] B", "[COMPLETE] B"}));
    EXPECT_EQ(Take(),
              "p.do a.do a.success a.complete a.dispose a.true b.do b.success b.complete b.dispose b.true "
              "p.success p.complete p.dispose p.true ");
}

TEST_F(ActionTest, ChildrenMayFinishLaterOrInTheMiddleOfTheirWork) {
    a = std::make_shared<A>("a?");
    // Completes inside Do, which then returns true as well; the hooks may still run only once. For
    // "c?" the same work is followed by false.
    b->Work = [](Step& step) { step.Complete(); };
    const auto c = std::make_shared<B>("c?");
    c->Work = b->Work;
    parent->Work = [&](Step&) {
        for (const std::shared_ptr<ActionBase>& child :
             {std::shared_ptr<ActionBase>(a), std::shared_ptr<ActionBase>(b), std::shared_ptr<ActionBase>(c)})
            parent->AddAction(child);
    };
    Run(parent);
    EXPECT_EQ(Take(), "p.do a?.do ");
    const auto grandchild = std::make_shared<B>("g?");
    // Added while "a?" is still open, so Complete starts this child first, and "a?" is complete
    // only after it.
    a->AddAction(grandchild);
    a->Complete();
    EXPECT_EQ(Take(), "g?.do ");
    EXPECT_FALSE(a->IsComplete());

    grandchild->Complete();
    // The second call must change nothing: the notes hold the hooks of "g?" once.
    grandchild->Complete();
    EXPECT_TRUE(parent->IsComplete());
    EXPECT_EQ(Take(),
              "g?.success g?.complete g?.dispose g?.true a?.success a?.complete a?.dispose a?.true "
              "b.do b.success b.complete b.dispose b.true c?.do c?.success c?.complete c?.dispose c?.true "
              "p.success p.complete p.dispose p.true ");
}

TEST_F(ActionTest, AFailedChildEndsItsParent) {
    struct Follower : Tracked {
        void OnEnded(ActionBase& action) { events += action.IsSuccess() ? "well " : "badly "; }
    } follower;
    parent = std::make_shared<P>("p", on<&Follower::OnEnded>(&follower));
    a->Work = [](Step& step) { step.Complete(false); };
    parent->AddAction(a);
    parent->AddAction(b);
    Run(parent);
    // The failure skips b altogether. A parent that fails through its child gets no "complete"
    // note, while one that is failed directly, as below, does.
    EXPECT_EQ(Take(), "p.do a.do a.cancel a.complete a.dispose a.false p.cancel p.dispose p.false badly ");

    parent = std::make_shared<P>("p?");
    parent->AddAction(b);
    Run(parent);
    parent->Complete(false);
    EXPECT_EQ(Take(), "p?.do p?.cancel p?.complete p?.dispose p?.false ");
}

TEST_F(ActionTest, ALateChildRunsOnItsOwn) {
    Run(parent);
    Take();
    // The parent is already done, so the child is started by itself and the mistake is logged as
    // the third line, after START and COMPLETE of P.
    parent->AddAction(b);
    EXPECT_EQ(Take(), "b.do b.success b.complete b.dispose b.true ");
    EXPECT_EQ(log.Lines[2],
              "[ActionBase][AddAction] Не можна добавить під-екшн 'B' в екшн 'P' який вже виконався.");
}

TEST_F(ActionTest, ForceCompleteAlsoCompletesTheParents) {
    a = std::make_shared<A>("a?");
    parent->AddAction(a);
    parent->AddAction(b);
    Run(parent);
    Take();
    a->ForceComplete();
    // The waiting b is disposed without having done its work, and "a?" is disposed twice, so
    // Dispose has to bear a second call.
    EXPECT_EQ(Take(),
              "a?.dispose b.dispose a?.success a?.complete a?.dispose a?.true "
              "p.success p.complete p.dispose p.true ");
}

TEST_F(ActionTest, ActionsLiveAsLongAsTheyRun) {
    OneListener<int> event;
    class Waiting : public ActionBase {
    public:
        explicit Waiting(OneListener<int>& event) : _event(event) {}
        bool Do() override {
            CompleteOn(_event);
            return false;
        }

    private:
        OneListener<int>& _event;
    };
    // Weak, and filled in a scope that drops the test's own pointers, so that only the running
    // flow can keep the action alive.
    std::weak_ptr<ActionBase> running;
    {
        const auto flow = std::make_shared<P>("f");
        const auto waiting = std::make_shared<Waiting>(event);
        flow->AddAction(waiting);
        flow->AddAction(std::make_shared<Waiting>(event));
        running = waiting;
        Run(flow);
    }
    // Completes the first action, which starts the second on the same event. That one must not
    // take this call for its own, so the flow is still running.
    event.Invoke(1);
    EXPECT_EQ(Take(), "f.do ");
    EXPECT_EQ(managers.ActionManager->Actions().size(), 1u);
    event.Invoke(2);
    EXPECT_EQ(Take(), "f.success f.complete f.dispose f.true ");
    EXPECT_EQ(event.Count(), 0u);
    EXPECT_TRUE(running.expired() && managers.ActionManager->Actions().empty());
}

TEST_F(ActionTest, AFlowMayRestartTheGame) {
    // The context goes while the parent is in the middle of Do; its child is started all the same.
    parent->Work = [](Step&) { Context::Dispose(); };
    parent->AddAction(std::make_shared<A>("a?"));
    Run(std::exchange(parent, nullptr));
    EXPECT_EQ(Take(), "p.do a?.do ");
    game.Boot();
}

TEST_F(ActionTest, QueuedActionsStartOneAnother) {
    std::function<void()> goOn;
    ActionsQueue queue;
    // Keeps the continuation instead of calling it, so the queue stands still until goOn.
    queue.Enqueue({[&](std::function<void()> next) { goOn = std::move(next); }, "first"});
    queue.Enqueue({[](const std::function<void()>& next) { next(); }});
    ShownLog started({Channel::Info});
    queue.StartInvoking([] { events += "end"; });
    EXPECT_EQ(queue.Count(), 1u);
    EXPECT_EQ(Take(), "");
    goOn();
    EXPECT_EQ(Take(), "end");
    // The second entry was queued without a name and leaves no line.
    ASSERT_EQ(started.Lines.size(), 1u);
    EXPECT_TRUE(started.Lines[0].starts_with("Starting: <b>first</b> "));
}

}  // namespace
}  // namespace game
