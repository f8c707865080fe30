/*
 * Runs routines on components frame by frame and compares the order of what they tell with the
 * lines expected. Worker's routines, its callbacks and the destructor of Local all write to one
 * story. TakeStory hands it over and empties it, so each call also sets where the next comparison
 * begins. StartRoutine runs a routine at once up to its first real wait, and Step carries it on
 * from there.
 */
#include "engine/Probe.h"

#include "engine/time/Time.h"

namespace engine::test
{

namespace
{

// Its destructor tells when the locals of a routine are destroyed, which shows that a stopped
// routine is cleaned up too.
struct Local
{
    std::string name;
    ~Local() { Story().push_back(name + " gone"); }
};

} // namespace

/// A component with one routine for each thing that the tests look at.
class Worker : public Component
{
    ENGINE_TYPE_PLAIN(Worker, Component)

public:
    void Tell(std::string what) { Story().push_back(std::move(what)); }

    // With a count of 2 it tells "frame 0" and "frame 1", each followed by a wait, then "end".
    // With 0 it never waits and ends inside StartRoutine.
    Routine Frames(int count)
    {
        const Local local{"frames"};
        for (int i = 0; i < count; ++i)
        {
            Tell("frame " + std::to_string(i));
            co_await NextFrame();
        }
        Tell("end");
    }
    Routine Outer(int frames)
    {
        Tell("outer");
        co_await Frames(frames);
        Tell("outer end");
    }
    Routine Await(RoutineHandle handle, std::string name)
    {
        co_await handle;
        Tell(name + " goes on");
    }
    Routine Timed(float seconds, std::string name)
    {
        co_await Seconds(seconds);
        Tell(name);
    }
    Routine RealTimed(float seconds)
    {
        co_await RealSeconds(seconds);
        Tell("real");
    }
    Routine Fail()
    {
        co_await NextFrame();
        throw base::InvalidOperationError("broken");
    }
    Routine Catch()
    {
        try
        {
            co_await Fail();
        }
        catch (const base::InvalidOperationError& error)
        {
            Tell(std::string("caught ") + error.what());
        }
    }
    Routine DontCatch()
    {
        co_await Fail();
        Tell("never");
    }
    Routine Places()
    {
        co_await PhysicsStep();
        Tell("physics");
        co_await EndOfFrame();
        Tell("end of frame");
        co_await EndOfFrame();
        Tell("end of next frame");
    }
    // StopAllRoutines also stops the routine that calls it, but the code runs on to its next wait
    // and ends there. The routine started after the stop is not touched by it.
    Routine StopSelf()
    {
        StopAllRoutines();
        Tell("still here");
        StartRoutine(Timed(0.0f, "started after the stop"));
        co_await NextFrame();
        Tell("never");
    }
    // An empty routine, an empty handle and a condition that already holds must none of them cost
    // a frame.
    Routine Empty()
    {
        co_await Routine();
        co_await RoutineHandle();
        co_await Until([] { return true; });
        Tell("no pause");
    }
    // Starts depth + 1 routines inside each other. None waits for a frame, so the whole chain ends
    // within StartRoutine.
    Routine Deep(int depth)
    {
        if (depth > 0)
            co_await Deep(depth - 1);
    }
    Routine Poll()
    {
        co_await Until([this] { return m_ready; });
        Tell("ready");
    }
    Routine PollUntilStopped()
    {
        // The first question answers false, so that the routine really waits. The second stops the
        // routine from inside its own condition and then still reads a capture, which must live
        // until the call returns.
        co_await Until([this, local = std::make_shared<Local>("question"), asked = false]() mutable {
            if (!std::exchange(asked, true))
                return false;
            StopAllRoutines();
            Tell(local->name);
            return true;
        });
        Tell("never");
    }
    Routine PhysicsSteps()
    {
        co_await PhysicsStep();
        Tell("after it");
    }
    // Reads its object and transform after two frames, by which time the test has destroyed them.
    Routine TellPlace()
    {
        co_await NextFrame();
        co_await NextFrame();
        Tell(GetObject()->Name() + " at " + std::to_string(Transform().Position().x));
    }
    bool m_ready = false;
    // Holds for one physics step: the exchange in OnPhysicsStep clears it, so just one routine is
    // started.
    bool m_beginsInStep = false;

protected:
    void OnPhysicsStep() override
    {
        if (std::exchange(m_beginsInStep, false))
            StartRoutine(PhysicsSteps());
    }
    void OnUpdate() override { Tell("update"); }
    void OnLateUpdate() override { Tell("late"); }
};

class RoutineTest : public EngineTest
{
protected:
    Worker* m_worker = SceneObject::Create("worker")->AddComponent<Worker>();
    Worker* m_quiet = nullptr;

    RoutineTest()
    {
        // Routines go on while the component is switched off, so the tests can do without its
        // callbacks.
        m_worker->SetEnabled(false); // no update lines
        TakeStory();
    }
};

TEST_F(RoutineTest, RunsAtOnceUpToItsFirstWaitAndThenOnceAFrame)
{
    const RoutineHandle handle = m_worker->StartRoutine(m_worker->Outer(2));
    EXPECT_EQ(TakeStory(), (Lines{"outer", "frame 0"}));
    EXPECT_TRUE(handle.Running());
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"frame 1"}));
    Step();
    // The inner routine destroys its locals before the outer one goes on.
    EXPECT_EQ(TakeStory(), (Lines{"end", "frames gone", "outer end"})) << "the waiter goes on in the same frame";
    EXPECT_FALSE(handle.Running());
    EXPECT_FALSE(m_worker->StartRoutine(m_worker->Frames(0)).Running());
    EXPECT_FALSE(m_worker->StartRoutine(m_worker->Empty()).Running());
}

class Starter : public Worker
{
    ENGINE_TYPE_PLAIN(Starter, Worker)
protected:
    void OnUpdate() override
    {
        Worker::OnUpdate();
        // Starts one routine from inside the update of the first frame.
        if (Time::Frame() == 1)
            StartRoutine(Frames(1));
    }
};

TEST_F(RoutineTest, FrameWaitBegunInAnUpdateEndsInTheNextFrame)
{
    SceneObject::Create("s")->AddComponent<Starter>();
    Step(2);
    // Waiting routines go on between update and late update. The wait began before that point of
    // the first frame, yet must not end there, so "end" comes after the second "update".
    EXPECT_EQ(TakeStory(), (Lines{"update", "frame 0", "late", "update", "end", "frames gone", "late"}));
}

TEST_F(RoutineTest, TimedWaitsFollowTheirClocks)
{
    m_worker->StartRoutine(m_worker->Timed(0.1f, "scaled"));
    m_worker->StartRoutine(m_worker->RealTimed(0.1f));
    // At scale 0 the ten frames add nothing to the scaled wait, while the real one runs out. Back
    // at scale 1, four frames are too few for 0.1 seconds and six are enough.
    Time::SetScale(0.0f);
    Step(10);
    EXPECT_EQ(TakeStory(), (Lines{"real"}));
    Time::SetScale(1.0f);
    Step(4);
    EXPECT_TRUE(TakeStory().empty());
    Step(2);
    EXPECT_EQ(TakeStory(), (Lines{"scaled"}));
}

TEST_F(RoutineTest, PhysicsAndEndOfFrameWaitsEndInTheirOwnSteps)
{
    m_worker->StartRoutine(m_worker->Places());
    m_worker->SetEnabled(true);
    Time::SetPhysicsStep(0.02f);
    Step(2);
    // The second wait for the end of a frame begins at the end of the first frame, so it lasts
    // until the end of the next.
    EXPECT_EQ(TakeStory(), (Lines{"physics", "update", "late", "end of frame", "update", "late", "end of next frame"}));
}

TEST_F(RoutineTest, PhysicsWaitBegunInAStepEndsInTheNext)
{
    Time::SetPhysicsStep(0.02f);
    m_worker->SetEnabled(true);
    // Gets the first frame out of the way, so that the story below starts with a plain one.
    Step();
    TakeStory();
    m_worker->m_beginsInStep = true;
    Step(2);
    // If the wait ended in the step that began it, "after it" would come before the first
    // "update".
    EXPECT_EQ(TakeStory(), (Lines{"update", "late", "after it", "update", "late"}));
}

TEST_F(RoutineTest, QuestionMayStopTheRoutineThatAsksIt)
{
    m_worker->StartRoutine(m_worker->PollUntilStopped());
    Step(2);
    EXPECT_EQ(TakeStory(), (Lines{"question", "question gone"}));
}

TEST_F(RoutineTest, RoutineOnAnotherHostOutlivesItsOwnComponent)
{
    SceneObject* parent = SceneObject::Create("parent");
    parent->Transform().SetPosition({5, 0, 0});
    // The routine belongs to the new component but is hosted by m_worker, so destroying its own
    // object does not stop it. The 5 in its line comes from the parent's position.
    m_worker->StartRoutine(SceneObject::Create("short-lived", parent)->AddComponent<Worker>()->TellPlace());
    DestroyNow(parent);
    Step(3);
    EXPECT_EQ(TakeStory(), (Lines{"short-lived at 5.000000"})) << "what it was a part of is still in memory";
}

TEST_F(RoutineTest, EndsWithItsObjectNotWithItsComponentsSwitch)
{
    const RoutineHandle first = m_worker->StartRoutine(m_worker->Frames(9));
    Step();
    EXPECT_TRUE(first.Running()) << "the component is switched off";
    TakeStory();
    m_worker->GetObject()->SetActive(false);
    // No Step lies between, so switching the object off destroys the routine's locals at once.
    EXPECT_EQ(TakeStory(), (Lines{"frames gone"}));
    EXPECT_FALSE(first.Running());
    EXPECT_FALSE(m_worker->StartRoutine(m_worker->Frames(9)).Running());
    EXPECT_EQ(m_errors.size(), 1u) << "a refused start is told";

    m_worker->GetObject()->SetActive(true);
    const RoutineHandle second = m_worker->StartRoutine(m_worker->Frames(9));
    DestroyNow(m_worker->GetObject());
    EXPECT_FALSE(second.Running());
}

TEST_F(RoutineTest, WaiterOfAStoppedRoutineGoesOnInTheSameFrame)
{
    const RoutineHandle long_ = m_worker->StartRoutine(m_worker->Frames(99));
    m_worker->StartRoutine(m_worker->Await(long_, "first"));
    m_worker->StartRoutine(m_worker->Await(long_, "second"));
    TakeStory();
    m_worker->StopRoutine(long_);
    Step();
    // Both waiters go on within one Step, in the order in which they began to wait.
    EXPECT_EQ(TakeStory(), (Lines{"frames gone", "first goes on", "second goes on"}));
}

TEST_F(RoutineTest, StoppingFromInsideLetsItRunToItsNextWait)
{
    const RoutineHandle handle = m_worker->StartRoutine(m_worker->StopSelf());
    EXPECT_EQ(TakeStory(), (Lines{"still here"}));
    // The handle reports the stop although the code ran on past it.
    EXPECT_FALSE(handle.Running());
    Step(2);
    EXPECT_EQ(TakeStory(), (Lines{"started after the stop"}));
}

TEST_F(RoutineTest, ErrorEndsTheWaiterTooUnlessItCatchesIt)
{
    m_worker->StartRoutine(m_worker->Catch());
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"caught broken"}));
    // An error that a waiter catches is not reported; below, one that nobody catches is reported
    // once and ends the waiter too.
    EXPECT_TRUE(m_errors.empty());
    const RoutineHandle handle = m_worker->StartRoutine(m_worker->DontCatch());
    Step();
    EXPECT_TRUE(TakeStory().empty());
    EXPECT_EQ(m_errors.size(), 1u);
    EXPECT_FALSE(handle.Running());
}

TEST_F(RoutineTest, DeepChainsDoNotUseUpTheStack)
{
    // If each routine went on in a nested call from the one it awaited, 100,001 levels would need
    // that many stack frames.
    EXPECT_FALSE(m_worker->StartRoutine(m_worker->Deep(100'000)).Running());
    EXPECT_TRUE(m_errors.empty());
}

TEST_F(RoutineTest, PredicateAndBackgroundWorkAreAwaited)
{
    m_worker->StartRoutine(m_worker->Poll());
    Step();
    EXPECT_TRUE(TakeStory().empty());
    m_worker->m_ready = true;
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"ready"}));

    // Atomic, because the work may write it from another thread while this one runs frames.
    std::atomic<bool> worked = false;
    const std::shared_ptr<Operation> work = Engine::InBackground([&] { worked = true; });
    while (!work->Done())
        Step();
    EXPECT_TRUE(worked);
}

} // namespace engine::test
