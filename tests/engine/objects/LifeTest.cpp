/*
 * Pins down when component callbacks run, and in which order, over creation, frames, pauses and
 * destruction. Probes append lines such as "a.update" to a shared story; Step runs frames, and
 * TakeStory hands over the lines gathered so far and empties the story, so each comparison covers
 * only what happened since the last one. Small component classes between the tests misbehave in
 * one particular way, such as switching themselves off while being enabled.
 */
#include "engine/Probe.h"

#include "engine/scenes/Scene.h"
#include "engine/time/Time.h"

namespace engine::test
{

using LifeTest = EngineTest;

// Differs from Probe only in its execution order, which puts it ahead even when its object is a
// child.
class EarlyProbe : public Probe
{
    ENGINE_TYPE(EarlyProbe, Probe)
};
void EarlyProbe::Describe(TypeBuilder<EarlyProbe>& type)
{
    type.ExecutionOrder(-32000);
}

TEST_F(LifeTest, ComponentIsCreatedAndEnabledInsideTheCallThatAddsIt)
{
    Probe* probe = MakeProbe("a");
    EXPECT_EQ(TakeStory(), (Lines{"a.create", "a.enable"}));
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"a.start", "a.update", "a.late"}));
    probe->SetEnabled(false);
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"a.disable"}));
    probe->SetEnabled(true);
    Destroy(probe->GetObject());
    Step();
    // Enabling again brings no second start. Destroy only marks the object, so it still gets the
    // update and late update of this frame before it is disabled and destroyed.
    EXPECT_EQ(TakeStory(), (Lines{"a.enable", "a.update", "a.late", "a.disable", "a.destroy"}));
}

TEST_F(LifeTest, WholeTreeIsCreatedBeforeAnyOfItIsEnabledAndEarlyTypesComeFirst)
{
    SceneObject* original = SceneObject::CreateTemplate("root");
    original->AddComponent<Probe>();
    SceneObject::CreateTemplate("child", original)->AddComponent<EarlyProbe>();
    EXPECT_TRUE(TakeStory().empty()) << "templates are silent";

    Instantiate(*original);
    // The child comes first because of its type's order, and both are created before either is
    // enabled, so a component being enabled can rely on the whole tree having been created.
    EXPECT_EQ(TakeStory(), (Lines{"child.create", "root(Clone).create", "child.enable", "root(Clone).enable"}));
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"child.start", "root(Clone).start", "child.update", "root(Clone).update",
                                  "child.late", "root(Clone).late"}));
    DestroyNow(original);
}

TEST_F(LifeTest, InactiveObjectWaitsForItsFirstActivation)
{
    SceneObject* object = SceneObject::Create("a");
    object->SetActive(false);
    Probe* probe = object->AddComponent<Probe>();
    probe->SetEnabled(false);
    Step();
    EXPECT_TRUE(TakeStory().empty());
    object->SetActive(true);
    // Creation waits for the object to become active, but not for the component to be enabled.
    EXPECT_EQ(TakeStory(), (Lines{"a.create"})) << "disabled components are created too";

    Destroy(SceneObject::Create("b"));
    SceneObject* never = SceneObject::Create("never");
    never->SetActive(false);
    never->AddComponent<Probe>();
    DestroyNow(never);
    EXPECT_TRUE(TakeStory().empty()) << "what never was active gets neither creation nor destruction";
}

TEST_F(LifeTest, ObjectMadeInAnUpdateStartsInTheSameFrameAndUpdatesInTheNext)
{
    MakeProbe("a")->m_onUpdate = [](Probe& probe) {
        // The hook clears itself so that only one "b" is made. It captures nothing, so nothing it
        // still needs is lost with it.
        probe.m_onUpdate = nullptr;
        MakeProbe("b");
    };
    Step();
    // The new object misses the round of updates already under way, but is started before the late
    // updates and takes part in them.
    EXPECT_EQ(TakeStory(), (Lines{"a.create", "a.enable", "a.start", "a.update", "b.create", "b.enable", "b.start",
                                  "a.late", "b.late"}));
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"a.update", "b.update", "a.late", "b.late"}));
}

class LateMaker : public Component
{
    ENGINE_TYPE_PLAIN(LateMaker, Component)
protected:
    void OnLateUpdate() override
    {
        SceneObject::Create("b")->AddComponent<Probe>();
        // Without this another "b" would be made in each frame.
        SetEnabled(false);
    }
};

TEST_F(LifeTest, ObjectMadeInALateUpdateStartsBeforeItIsDrawn)
{
    SceneObject::Create("a")->AddComponent<LateMaker>();
    Step();
    // Started in the frame that made it, but its first late update has to wait for the next one.
    EXPECT_EQ(TakeStory(), (Lines{"b.create", "b.enable", "b.start"}));
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"b.update", "b.late"}));
}

TEST_F(LifeTest, ComponentMaySwitchOffOrDestroyOthersWhileTheyAreWalked)
{
    Probe* first = MakeProbe("a");
    Probe* second = MakeProbe("b");
    Probe* third = MakeProbe("c");
    first->m_onUpdate = [=](Probe&) {
        second->SetEnabled(false);
        // The hook keeps a plain pointer to an object that is gone after this call, so it must not
        // run a second time; the test makes a single step.
        DestroyNow(third->GetObject());
    };
    Step();
    // The lines for b and c appear right after a.update, inside that callback, and neither gets an
    // update although both had already started.
    EXPECT_EQ(TakeStory(), (Lines{"a.create", "a.enable", "b.create", "b.enable", "c.create", "c.enable", "a.start",
                                  "b.start", "c.start", "a.update", "b.disable", "c.disable", "c.destroy", "a.late"}));
}

// Tries to activate its object again in the middle of being disabled.
class Diehard : public Probe
{
    ENGINE_TYPE_PLAIN(Diehard, Probe)
protected:
    void OnDisable() override
    {
        Probe::OnDisable();
        GetObject()->SetActive(true);
    }
};

TEST_F(LifeTest, NobodySwitchesOnWhatIsBeingDestroyed)
{
    SceneObject::Create("a")->AddComponent<Diehard>();
    Step();
    TakeStory();
    DestroyNow(FindByName("a"));
    Step();
    // One disable and one destroy: the attempt to reactivate neither enables the component again
    // nor keeps it alive.
    EXPECT_EQ(TakeStory(), (Lines{"a.disable", "a.destroy"}));
}

class Sleeper : public Probe
{
    ENGINE_TYPE_PLAIN(Sleeper, Probe)
protected:
    void OnAppPause(bool paused) override { Tell(paused ? "sleep" : "wake"); }
};

class EarlySleeper : public Sleeper
{
    ENGINE_TYPE(EarlySleeper, Sleeper)
};
void EarlySleeper::Describe(TypeBuilder<EarlySleeper>& type)
{
    type.ExecutionOrder(-1);
}

TEST_F(LifeTest, PauseIsToldInExecutionOrderAndPrecedesTheEnd)
{
    // Created first on purpose, so that the expected order can only come from the execution order.
    SceneObject::Create("late")->AddComponent<Sleeper>();
    SceneObject::Create("early")->AddComponent<EarlySleeper>();
    TakeStory();
    m_engine.SetPaused(true);
    m_engine.SetPaused(false);
    EXPECT_EQ(TakeStory(), (Lines{"early.sleep", "late.sleep", "early.wake", "late.wake"}));
    m_engine.Quit();
    Step();
    // Quitting reports a pause before anything else, so a component that saves on pause also does
    // so at the end.
    EXPECT_EQ(TakeStory().at(0), "early.sleep");
}

class SelfOff : public Probe
{
    ENGINE_TYPE_PLAIN(SelfOff, Probe)
protected:
    void OnEnable() override
    {
        Probe::OnEnable();
        SetEnabled(false);
    }
};

TEST_F(LifeTest, ComponentThatSwitchesItselfOffWhileEnablingGetsNoUpdates)
{
    SceneObject::Create("a")->AddComponent<SelfOff>();
    Step();
    // Not even the start comes, since the component is already off when the first frame begins.
    EXPECT_EQ(TakeStory(), (Lines{"a.create", "a.enable", "a.disable"}));
}

TEST_F(LifeTest, ErrorEndsOneCallbackAndTheGameRunsOn)
{
    // The other probe was never set, so this call throws in each frame.
    MakeProbe("a")->m_onUpdate = [](Probe& probe) { probe.m_other->Tell("never"); };
    MakeProbe("b");
    // Fails on every log line as well, and must be removed by its number because the log is shared
    // beyond this test.
    const int listener = Log::AddListener(Log::Thread::Any, [](const LogLine&) {
        throw base::InvalidOperationError("of a listener, which may fail too");
    });
    Step(2);
    Log::RemoveListener(listener);
    // Two frames give one error each; the listener's own failures add none.
    EXPECT_EQ(m_errors.size(), 2u);
    EXPECT_NE(m_errors.at(0).find("a (Probe)"), std::string::npos) << m_errors.at(0);
    EXPECT_EQ(std::count(Story().begin(), Story().end(), "b.update"), 2);
}

TEST_F(LifeTest, DestroyedObjectIsListedUntilTheFrameEndsAndReadsAsEmptyAfter)
{
    Probe* probe = MakeProbe("a");
    const Ref<Probe> reference = probe;
    SceneObject* parent = SceneObject::Create("parent");
    probe->GetObject()->SetParent(parent);
    Destroy(probe->GetObject());
    // Destroy takes effect at the end of the frame, so until then the object is still a child and
    // the reference still holds.
    EXPECT_EQ(parent->ChildCount(), 1);
    EXPECT_TRUE(reference);
    Step();
    EXPECT_EQ(parent->ChildCount(), 0);
    EXPECT_FALSE(reference);
    EXPECT_THROW(reference->Tell("x"), base::NullReferenceError);
    // New objects may take over the storage of the old one; the reference must stay empty and not
    // point at a newcomer.
    for (int i = 0; i < 100; ++i)
        MakeProbe("new one in the same slot");
    EXPECT_FALSE(reference);
}

struct Door
{
    virtual ~Door() = default;
    virtual int Open() = 0;
};

// Door is the second base, so its part lies at another address than the component itself.
// References and searches by interface have to adjust the pointer, as the static_cast below does.
class Gate : public Component, public Door
{
    ENGINE_TYPE_PLAIN(Gate, Component)
public:
    int Open() override { return m_width; }
    int m_width = 7;
};

TEST_F(LifeTest, ReferenceThroughAnInterfaceFindsTheRightPart)
{
    SceneObject* object = SceneObject::Create("gate");
    Gate* gate = object->AddComponent<Gate>();
    const Ref<Door> door = gate;
    EXPECT_EQ(door->Open(), 7);
    EXPECT_EQ(object->GetComponent<Door>(), static_cast<Door*>(gate));
    DestroyNow(object);
    EXPECT_FALSE(door);
}

class Clockwork : public Probe
{
    ENGINE_TYPE_PLAIN(Clockwork, Probe)
public:
    void Tick() { Tell("tick"); }
    void Once() { Tell("once"); }
};

TEST_F(LifeTest, TimedCallsRunInScaledTimeAndGoOnWhileTheObjectIsOff)
{
    auto* clockwork = SceneObject::Create("c")->AddComponent<Clockwork>();
    clockwork->SetEnabled(false);
    // First after 0.1 and then every 0.2, so ticks are due at 0.1, 0.3 and 0.5. The single call at
    // 0.15 runs in the frame that reaches 0.2, between the first two ticks.
    clockwork->CallEvery(&Clockwork::Tick, 0.1f, 0.2f);
    clockwork->CallLater(&Clockwork::Once, 0.15f);
    TakeStory();
    Step(3, 0.1f);
    EXPECT_EQ(TakeStory(), (Lines{"c.tick", "c.once", "c.tick"}));
    Time::SetScale(0.0f);
    // At scale 0 no time passes for timed calls, so the tick due at 0.5 is still ahead and comes
    // in the two steps after the scale is restored.
    Step(5, 0.1f);
    EXPECT_TRUE(TakeStory().empty());
    Time::SetScale(1.0f);
    clockwork->GetObject()->SetActive(false);
    Step(2, 0.1f);
    EXPECT_EQ(TakeStory(), (Lines{"c.tick"}));
    clockwork->CancelCalls(&Clockwork::Tick);
    Step(5, 0.1f);
    EXPECT_TRUE(TakeStory().empty());
}

class Stepper : public Component
{
    ENGINE_TYPE_PLAIN(Stepper, Component)
protected:
    void OnPhysicsStep() override { Story().push_back("step " + std::to_string(Time::Delta())); }
    void OnUpdate() override { Story().push_back("update"); }
};

TEST_F(LifeTest, PhysicsStepsComeWhenDueAndFrameTimeReadsTheirLength)
{
    SceneObject::Create("s")->AddComponent<Stepper>();
    Time::SetPhysicsStep(0.05f);
    // Brings the total to 0.11 after the next frame, clear of the limit at 0.10 where rounding
    // could decide whether the second step is due.
    Step(1, 0.01f);
    TakeStory();
    Step(1, 0.1f);
    EXPECT_EQ(TakeStory(), (Lines{"step 0.050000", "step 0.050000", "update"}));
    Time::SetScale(0.0f);
    Step(1, 0.1f);
    // Updates go on at scale 0, while physics steps have no time to become due.
    EXPECT_EQ(TakeStory(), (Lines{"update"}));
}

} // namespace engine::test
