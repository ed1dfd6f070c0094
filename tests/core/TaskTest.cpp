/*
 * Runs tasks on a booted game and compares what they did, frame by frame. The steps of a Worker
 * add letters to Done, and Frames steps the game and cuts those letters into one piece per frame.
 * An expected text such as "a|||b|" therefore tells both the order and the exact frame of each
 * step.
 */
#include "BootedGame.h"
#include "core/tasks/TaskManager.h"
#include "core/tasks/TaskScheduler.h"

namespace game {
namespace {

struct Worker : Tracked {
    TaskSteps Work() {
        Done += 'a';
        co_yield TaskWait(Duration::Milliseconds(40));
        Done += 'b';
        // Waits as long as the function returns true, so the tests set Closed to false to let the
        // task go on.
        co_yield TaskCondition([this] { return Closed; });
        Done += 'c';
        co_yield TaskNextTick(2);
        Done += 'd';
    }
    TaskSteps Fail() {
        // Makes this a coroutine, and puts the exception into a step of its own after the first.
        co_yield nullptr;
        throw std::runtime_error("step failed");
    }
    // Both parameters are taken by value, since the coroutine uses them after the call has
    // returned.
    TaskSteps NoteAfter(std::vector<std::shared_ptr<Task>> tasks, char what) {
        co_yield WaitAll(std::move(tasks));
        Done += what;
    }
    void OnEnded(Task&) { Done += '.'; }
    void OnResult(TaskOf<char>& task) { Done += task.Result; }

    std::string Done;
    bool Closed = true;
};

class TaskTest : public testing::Test {
protected:
    // What was done in each of the next frames of 16 ms.
    std::string Frames(int count) {
        std::string frames;
        for (int i = 0; i < count; ++i) {
            game.Step();
            frames += std::exchange(worker.Done, "") + "|";
        }
        return frames;
    }

    BootedGame game;
    ManagersContexts& managers = game.Boot();
    TaskScheduler& scheduler = managers.TaskManager->TaskScheduler();
    Worker worker;
};

TEST_F(TaskTest, StepsWaitAsLongAsTheyAsk) {
    const auto task = scheduler.Execute(&worker, worker.Work());
    task->Complete().Add(on<&Worker::OnEnded>(&worker));
    // The wait begins in the first frame. Three frames later 48 ms have passed, the first multiple
    // of 16 that reaches 40.
    EXPECT_EQ(Frames(4), "a|||b|");  // the wait is over 40 ms after it began
    EXPECT_EQ(task->Ticks(), 4);
    worker.Closed = false;
    // Two ticks of waiting leave two frames empty between c and d.
    EXPECT_EQ(Frames(4), "c|||d.|");
    EXPECT_TRUE(task->IsCompleted());
}

TEST_F(TaskTest, AnActionOfAnActionRunsInTheNextFrame) {
    scheduler.Execute(nullptr, [&] {
        worker.Done += 'x';
        scheduler.Execute(nullptr, [&] { worker.Done += 'y'; });
    });
    // A delay of zero is still a delay: z comes one frame after x, together with the inner action.
    scheduler.Execute(
        nullptr, [&] { worker.Done += 'z'; }, Duration());
    const auto sum = scheduler.Execute(nullptr, [] { return 40 + 2; });
    EXPECT_EQ(Frames(3), "x|zy||");
    EXPECT_EQ(sum->Result, 42);
}

TEST_F(TaskTest, ATaskMayWaitForTheResultsOfOthers) {
    const auto first = scheduler.Execute(&worker, [] { return 'x'; });
    first->Complete().Add(on<&Worker::OnResult>(&worker));
    const auto second = scheduler.Execute(&worker, worker.Work());
    scheduler.Execute(&worker, worker.NoteAfter({first, second}, '!'));
    EXPECT_EQ(scheduler.Tasks().size(), 3u);
    worker.Closed = false;
    // The note is added in the same frame as d, the last step it waits for.
    EXPECT_EQ(Frames(8), "xa|||b|c|||d!|");
    EXPECT_TRUE(scheduler.Tasks().empty());
}

TEST_F(TaskTest, AbortedTasksTakeNoFurtherStep) {
    const auto task = scheduler.Execute(&worker, worker.Work());
    task->Aborted().Add(on<&Worker::OnEnded>(&worker));
    Frames(1);
    task->Abort();
    EXPECT_EQ(Frames(5), ".|||||");
    EXPECT_TRUE(task->IsAborted());

    // On the heap, so that it can go while its task is waiting. The steps use the worker's
    // members, so none may run after that, and the task must end as aborted. Five frames are 80
    // ms, longer than the wait.
    auto leaver = std::make_unique<Worker>();
    const auto orphan = scheduler.Execute(leaver.get(), leaver->Work());
    Frames(1);
    leaver.reset();
    Frames(5);
    EXPECT_TRUE(orphan->IsAborted());
}

TEST_F(TaskTest, AFailedStepEndsItsTaskOnly) {
    std::string caught;
    const auto stop = Console::Listen([&](const ConsoleMessage& message) { caught += message.Text; });
    const auto task = scheduler.Execute(&worker, worker.Fail());
    scheduler.Execute(&worker, worker.Work());
    EXPECT_EQ(Frames(4), "a|||b|");
    // A task that failed counts as completed, and the other one keeps its usual frames.
    EXPECT_TRUE(task->IsCompleted());
    EXPECT_EQ(caught, "step failed");
    stop();
}

TEST_F(TaskTest, QueuedTasksWaitForOneAnother) {
    // Only builds the task. The letter is captured by value because the action runs long after
    // make has returned.
    const auto make = [&](char what) {
        return std::make_shared<Task>(&worker, ActionTask([this, what] { worker.Done += what; }));
    };
    const auto first = std::make_shared<Task>(&worker, worker.Work());
    const auto second = make('2');
    scheduler.QueueTask(first);
    scheduler.QueueTask(second);
    scheduler.QueueTask(make('3'));
    EXPECT_TRUE(scheduler.TryDequeue(*second));
    EXPECT_FALSE(scheduler.TryDequeue(*second));
    EXPECT_EQ(Frames(2), "a||");
    // The running task can be taken out too. That frees the queue for 3, and its own b, due in the
    // fourth frame, never comes.
    EXPECT_TRUE(scheduler.TryDequeue(*first));
    EXPECT_EQ(Frames(2), "|3|");

    const auto group = scheduler.Execute(nullptr, TaskQueue(scheduler, {make('1'), make('2')}));
    // The queue runs one task per frame; the parallel group below runs both in the same frame.
    EXPECT_EQ(Frames(4), "|1|2||");
    EXPECT_TRUE(group->IsCompleted());
    const auto together = scheduler.Execute(nullptr, TaskParallel(scheduler, {make('1'), make('2')}));
    EXPECT_EQ(Frames(4), "||12||");
    EXPECT_TRUE(together->IsCompleted());
}

TEST_F(TaskTest, ATaskMayRestartTheGame) {
    ShownLog log({Channel::Core});
    // Disposes of the scheduler while it is working through its tasks. The task behind this one
    // takes no step, and it is neither completed nor aborted afterwards.
    scheduler.Execute(nullptr, [] { Context::Dispose(); });
    const auto never = scheduler.Execute(&worker, worker.Work());
    EXPECT_EQ(Frames(3), "|||");
    // Too late: the call must leave just the one line in the log and do no harm.
    scheduler.Execute(&worker, worker.Work());
    EXPECT_EQ(log.Lines, std::vector<std::string>{"Try to call disposed taskScheduler"});
    EXPECT_FALSE(never->HasEnded());
}

}  // namespace
}  // namespace game
