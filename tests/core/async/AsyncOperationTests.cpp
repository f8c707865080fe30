/*
 * Checks how long operations hold the routines that wait for them, and who carries out the work.
 * Waiter routines run on a host probe, Step moves the frames on, and the routine handles show who
 * is still held. A plain operation is completed by hand, while an AsyncEnumerator can be given a
 * routine that does the work.
 */
#include "core/async/AsyncEnumerator.h"
#include "engine/Probe.h"

namespace Brenzo::Core::Async
{

class AsyncOperationTest : public engine::test::EngineTest
{
protected:
    /// Counts the frames until the operation lets go of its waiter.
    template <typename Operation>
    engine::RoutineHandle Await(std::shared_ptr<Operation> operation)
    {
        // The pointer converts to the operation type without a result, so one Waiter serves both
        // kinds.
        return m_host->StartRoutine(Waiter(operation));
    }
    // The pointer is taken by value, so the suspended routine itself keeps the operation alive.
    static engine::Routine Waiter(std::shared_ptr<AsyncOperation<>> operation) { co_await operation; }
    static engine::Routine Pass(int frames)
    {
        for (int i = 0; i < frames; ++i)
            co_await engine::NextFrame();
    }
    // The operation is held by reference here, so the caller must keep it alive until the routine
    // is over.
    static engine::Routine Answer(AsyncOperation<int>& operation, int frames, int data)
    {
        co_await Pass(frames);
        operation.CompleteWithData(data);
    }

    engine::test::Probe* const m_host = MakeProbe("Host");
};

TEST_F(AsyncOperationTest, HoldsItsWaitersUntilItIsComplete)
{
    const auto operation = std::make_shared<AsyncOperation<int>>();
    const engine::RoutineHandle early = Await(operation);
    Step(3);
    EXPECT_TRUE(early.Running());
    EXPECT_EQ(operation->Data(), 0);

    EXPECT_EQ(&operation->CompleteWithData(7), operation.get());
    EXPECT_TRUE(operation->Complete().IsComplete());
    EXPECT_EQ(operation->Data(), 7);
    EXPECT_FALSE(Await(operation).Running()); // what is over does not pause
    // Unlike a new waiter, one that is already suspended needs a frame to notice the end.
    Step();
    EXPECT_FALSE(early.Running());
}

TEST_F(AsyncOperationTest, DoesItsWorkOnceForAllWhoWait)
{
    const auto operation = std::make_shared<AsyncEnumerator<int>>();
    const engine::RoutineHandle first = Await(operation);
    const engine::RoutineHandle second = Await(operation);
    Step(2);
    // The waiters may come before the work. With two of them waiting, two frames of work are still
    // not over after two steps, so a second waiter does not speed it up.
    operation->SetEnumerator(Answer(*operation, 2, 5));
    Step(2);
    EXPECT_FALSE(operation->IsComplete());
    Step(2);
    EXPECT_EQ(operation->Data(), 5);
    EXPECT_FALSE(first.Running() || second.Running());
}

TEST_F(AsyncOperationTest, EndsWithItsWorkOnlyWhenThereIsNoResultToWaitFor)
{
    const auto withResult = std::make_shared<AsyncEnumerator<int>>();
    const auto without = std::make_shared<AsyncEnumerator<>>();
    const auto empty = std::make_shared<AsyncEnumerator<>>();
    withResult->SetEnumerator(Pass(2));
    without->SetEnumerator(Pass(2));
    const engine::RoutineHandle waiter = Await(withResult);
    Await(without);
    Await(without);
    Await(empty);
    Step();
    EXPECT_TRUE(empty->IsComplete());
    EXPECT_FALSE(without->IsComplete());
    Step(3);
    EXPECT_TRUE(without->IsComplete());
    // The work is long over, but it brought no data, so an operation with a result goes on waiting
    // for CompleteWithData.
    EXPECT_TRUE(waiter.Running());
    withResult->CompleteWithData(1);
    Step();
    EXPECT_FALSE(waiter.Running());
}

} // namespace Brenzo::Core::Async
