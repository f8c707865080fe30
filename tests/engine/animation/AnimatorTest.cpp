/*
 * Runs animators frame by frame on small controllers written as JSON and checks the state they
 * stand in, the x of one arm and the lines told to the story. The fixture shelves some clips,
 * reads a controller that refers to them by name and hangs it on a fresh object; a test then sets
 * parameters and steps. Its clips hold the arm at an x of their own (idle 1, run 3, shot 5, glow
 * 11), so ArmX shows which clip or mix was written. A plain Step lasts 0.02 s, and the expected
 * times are counted in it.
 */
#include "engine/animation/Clips.h"

#include "engine/animation/AnimatorRun.h"

namespace engine::test
{

namespace
{

/// Tells what its state does.
class Teller : public StateBehaviour
{
    ENGINE_TYPE(Teller, StateBehaviour)

public:
    void OnStateEnter(Animator& animator, const AnimatorState& state) override { Tell(animator, state, "enter"); }
    void OnStateUpdate(Animator& animator, const AnimatorState& state) override { Tell(animator, state, "update"); }
    void OnStateExit(Animator& animator, const AnimatorState& state) override { Tell(animator, state, "exit"); }

    bool m_switchesOff = false;
    bool m_fails = false;
    // Counts the calls to this one instance. A line ending in 1 therefore comes from a Teller that
    // was not told anything before, which shows whether states or animators share one.
    int m_told = 0;

private:
    void Tell(Animator& animator, const AnimatorState& state, const std::string& what)
    {
        // The line is written before the switches below act, so a call that turns the object off
        // or throws still shows up in the story.
        Story().push_back(animator.Name() + "." + std::string(state.name) + "." + what + std::to_string(++m_told));
        if (m_switchesOff)
            animator.GetObject()->SetActive(false);
        if (m_fails)
            throw base::InvalidOperationError("told too much");
    }
};

void Teller::Describe(TypeBuilder<Teller>& type)
{
    // Makes both switches settable from a controller's JSON. m_told is left out, so content cannot
    // set the count.
    type.Field("m_switchesOff", &Teller::m_switchesOff).Field("m_fails", &Teller::m_fails);
}

/// A gate that opens by animation and waits for it in a routine.
class Gate : public Component
{
    ENGINE_TYPE(Gate, Component)

public:
    void OnOpened() { m_opened = true; }
    Routine Open()
    {
        auto* animator = GetComponent<Animator>();
        animator->SetTrigger("Open");
        // Waits for the clip's event, which comes halfway through the opening, while the state is
        // still "Opening".
        co_await Until([this] { return m_opened; });
        Story().push_back("opened");
        // The second wait is for the state itself, entered when the opening clip has run out. The
        // flag alone would let the routine go on too early.
        co_await Until([animator] { return animator->CurrentState().Is("Open"); });
        Story().push_back("stays open");
    }

    bool m_opened = false;
};

void Gate::Describe(TypeBuilder<Gate>& type)
{
    // The event in the clip names its method by text, and this entry is what that text is matched
    // with.
    type.Method("OnOpened", &Gate::OnOpened);
}

class AnimatorTest : public EngineTest
{
protected:
    AnimatorTest()
    {
        // Behaviours are named by type in the JSON, so Teller has to be registered before a
        // controller that uses it is read.
        TypeRegistry::Add<Teller, Gate>();
        m_clips.Add("idle", 1.0f, true, "arm", 1, 1);
        m_clips.Add("run", 0.5f, true, "arm", 3, 3);
        m_clips.Add("shot", 0.1f, false, "arm", 5, 5);
        m_clips.Add("glow", 1.0f, true, "arm", 11, 11);
    }

    Animator* Make(std::string_view json)
    {
        // The animator gets a plain pointer, so the fixture keeps the controller alive.
        // Controllers pile up here when a test calls Make more than once.
        m_controllers.push_back(m_clips.ReadController(json));
        EXPECT_EQ(m_clips.TakeFaults(), Lines());
        SceneObject* object = SceneObject::Create("Arms");
        // The name has to match the node in the clips. Each call points m_arm at the newest arm,
        // so ArmX speaks of the last animator made.
        m_arm = SceneObject::Create("arm", object);
        auto* animator = object->AddComponent<Animator>();
        animator->SetController(m_controllers.back().get());
        return animator;
    }
    float ArmX() const { return m_arm->Transform().LocalPosition().x; }

    ClipShelf m_clips;
    std::vector<std::unique_ptr<AnimatorController>> m_controllers;
    SceneObject* m_arm = nullptr;
};

// The state listed first is the one an animator starts in. In the conditions & binds tighter than
// |, and a state's speed may be the name of a float: with Speed at 0, Reload stands still.
constexpr std::string_view Weapon = R"({
    "bools": { "Locked": false }, "ints": { "Ammo": 6 }, "floats": { "Speed": 0 }, "triggers": ["Attack", "Reload"],
    "states": {
        "Idle": { "clip": "idle", "to": { "Shot": "Attack & !Locked & Ammo > 0" } },
        "Shot": { "clip": "shot", "to": { "Idle": { "after": 1 } } },
        "Reload": { "clip": "run", "speed": "Speed" }
    },
    "fromAnywhere": { "Reload": "Reload | Ammo <= 0 & Speed >= 0.5" }
})";

// Follows one trigger through a whole chain: trigger, clip, event, routine, next state. Entering a
// state takes the place of its update in that frame, so two steps give enter1 and update2, and the
// third gives update3 and exit4.
TEST_F(AnimatorTest, StateCallbacksAndClipEventsDriveARoutine)
{
    ClipData opening{.name = "opening", .length = 0.2f, .loops = false, .nodes = {}, .values = {}, .events = {}};
    // At 0.1 s of 0.2 s the event falls well inside the clip, so "opened" has to come before the
    // Teller of "Open" is entered.
    opening.events = {{0.1f, "OnOpened", {}}};
    m_clips.Add(opening);
    Animator* animator = Make(R"({
        "triggers": ["Open"],
        "states": {
            "Closed": { "behaviours": [{ "type": "Teller" }], "to": { "Opening": "Open" } },
            "Opening": { "clip": "opening", "to": { "Open": { "after": 1 } } },
            "Open": { "behaviours": [{ "type": "Teller" }] }
        }
    })");
    auto* gate = animator->GetObject()->AddComponent<Gate>();
    Step(2);
    gate->StartRoutine(gate->Open());
    Step(13);
    // Both Tellers begin at 1, as each state has its own. "stays open" stands between enter1 and
    // update2: the routine sees the new state in the frame in which it was entered.
    EXPECT_EQ(TakeStory(),
              Lines({"Arms.Closed.enter1", "Arms.Closed.update2", "Arms.Closed.update3", "Arms.Closed.exit4", "opened",
                     "Arms.Open.enter1", "stays open", "Arms.Open.update2", "Arms.Open.update3"}));
}

TEST_F(AnimatorTest, AdvanceByZeroAppliesATriggerAtOnceAndUsesItUp)
{
    Animator* animator = Make(Weapon);
    EXPECT_TRUE(animator->CurrentState().Is("Idle"));
    animator->SetTrigger("Attack");
    // No time passes, yet the way is taken and the pose of the new clip is written, so code can
    // have the result without waiting for a frame.
    animator->Advance(0);
    EXPECT_TRUE(animator->CurrentState().Is("Shot"));
    EXPECT_EQ(animator->CurrentState().normalisedTime, 0);
    EXPECT_EQ(ArmX(), 5);
    // The shot lasts five frames. Seven lead back to Idle and leave time to start another shot,
    // which would happen if the trigger were still set.
    Step(7);
    EXPECT_TRUE(animator->CurrentState().Is("Idle"));

    // A trigger waits for its way to open.
    animator->SetBool("Locked", true);
    // The trigger is not dropped while Locked bars the way: it is still set three frames later and
    // fires in the first frame after the lock is gone.
    animator->SetTrigger("Attack");
    Step(3);
    EXPECT_TRUE(animator->CurrentState().Is("Idle"));
    animator->SetBool("Locked", false);
    Step();
    EXPECT_TRUE(animator->CurrentState().Is("Shot"));
}

// Tries "Reload | Ammo <= 0 & Speed >= 0.5" from both sides. The last case settles the grouping:
// with the trigger set, Ammo 1 and Speed 0 it must reload, which it would not if the speed had to
// hold for both alternatives.
TEST_F(AnimatorTest, ConditionsJoinAlternatives)
{
    struct Case
    {
        int ammo;
        float speed;
        bool reload;
        std::string_view state;
    };
    for (const Case& each : {Case{0, 0.5f, false, "Reload"}, Case{1, 0.5f, false, "Idle"}, Case{0, 0.4f, false, "Idle"},
                             Case{1, 0, true, "Reload"}})
    {
        Animator* animator = Make(Weapon);
        animator->SetInt("Ammo", each.ammo);
        animator->SetFloat("Speed", each.speed);
        if (each.reload)
            animator->SetTrigger("Reload");
        Step();
        EXPECT_EQ(animator->CurrentState().name, each.state);
        // Clears away this round's object before the next Make creates another "Arms".
        DestroyNow(animator->GetObject());
    }
}

// A setter of the wrong kind changes nothing and reports nothing. Ammo is 6 and Locked is false,
// so had SetInt set the trigger "Attack", the step would lead to Shot.
TEST_F(AnimatorTest, StrangeAndWronglyTypedParametersAreHarmless)
{
    Animator* animator = Make(Weapon);
    EXPECT_TRUE(animator->HasParameter("Ammo"));
    EXPECT_TRUE(animator->HasParameter(base::HashText("Ammo")));
    EXPECT_FALSE(animator->HasParameter("ammo"));
    animator->SetInt("Attack", 1);
    animator->SetTrigger("Ammo");
    // The value is not converted either way: the int stays 6, and reading it as a float gives 0
    // instead of 6.
    animator->SetFloat("Ammo", 2.5f);
    animator->SetBool("Nothing", true);
    Step();
    EXPECT_TRUE(animator->CurrentState().Is("Idle"));
    EXPECT_EQ(animator->GetInt("Ammo"), 6);
    EXPECT_EQ(animator->GetFloat("Ammo"), 0);
    EXPECT_FALSE(animator->GetBool("Nothing"));

    // Without a controller there are no parameters, states or layers, so names find nothing and
    // layers 2 and 3 are out of range. The calls must bear that quietly.
    auto* bare = SceneObject::Create("Bare")->AddComponent<Animator>();
    bare->SetTrigger("Attack");
    bare->SetLayerWeight(3, 1);
    Step();
    EXPECT_FALSE(bare->HasParameter("Attack"));
    EXPECT_FALSE(bare->Play("Idle"));
    EXPECT_EQ(bare->CurrentState(2).name, "");
    EXPECT_EQ(m_errors, Lines());
}

TEST_F(AnimatorTest, NormalisedTimeCountsLoopsAndWaysOpenAtTheirSeams)
{
    Animator* animator = Make(R"({
        "bools": { "Go": false },
        "states": { "Loop": { "clip": "run", "to": { "End": { "when": "Go", "after": 1 } } }, "End": { "clip": "shot" } }
    })");
    // 65 frames are 1.3 s, and in a clip of 0.5 s that makes 2.6 laps. Whole laps stay in the
    // number instead of being cut off.
    Step(65);
    EXPECT_NEAR(animator->CurrentState().normalisedTime, 2.6f, 1e-3f);
    EXPECT_EQ(animator->CurrentState().length, 0.5f);
    animator->SetBool("Go", true);
    // With a loop, "after": 1 means the next seam, not any time past the first lap. Nine frames
    // reach 2.96 and the state stays; two more cross 3 and it leaves.
    Step(9);
    EXPECT_TRUE(animator->CurrentState().Is("Loop"));
    Step(2);
    EXPECT_TRUE(animator->CurrentState().Is("End"));
    // The shot does not loop, so its time stops at 1 although four times its length has gone by.
    Step(20);
    EXPECT_EQ(animator->CurrentState().normalisedTime, 1);
    // The start is given in laps. "Go" is still set, but 3.25 is no seam and advancing by zero
    // crosses none, so the way to End stays shut.
    EXPECT_TRUE(animator->Play("Loop", 3.25f));
    animator->Advance(0);
    EXPECT_EQ(animator->CurrentState().normalisedTime, 3.25f);
    EXPECT_FALSE(animator->Play("Nowhere"));
}

// One parameter mixes two clips and another sets the pace. The mix is linear between the listed
// values and held at its ends: Speed 1.5 gives 1 + 2 * 0.75 = 2.5, while -1 and 9 give the pure
// clips.
TEST_F(AnimatorTest, ParametersBlendClipsAndSpeedThemUp)
{
    Animator* animator = Make(R"({
        "floats": { "Speed": 0, "Rate": 1 },
        "states": { "Move": { "clip": { "Speed": [[0, "idle"], [2, "run"]] }, "speed": "Rate" } }
    })");
    for (const auto& [speed, x] : {std::pair(-1.0f, 1.0f), {0.0f, 1.0f}, {1.0f, 2.0f}, {1.5f, 2.5f}, {9.0f, 3.0f}})
    {
        animator->SetFloat("Speed", speed);
        Step();
        EXPECT_NEAR(ArmX(), x, 1e-4f) << speed;
    }
    animator->SetFloat("Speed", 1);
    EXPECT_TRUE(animator->Play("Move"));
    animator->SetFloat("Rate", 3);
    Step(10);
    // The length is mixed like the pose: halfway between 1 s and 0.5 s it is 0.75 s. Ten frames at
    // Rate 3 are 0.6 s, or 0.8 of a lap.
    EXPECT_NEAR(animator->CurrentState().normalisedTime, 0.2f * 3 / 0.75f, 1e-3f);
    // The animator's own speed comes on top of the state's, so 0 stops the time although Rate is
    // still 3.
    animator->SetSpeed(0);
    Step(10);
    EXPECT_NEAR(animator->CurrentState().normalisedTime, 0.2f * 3 / 0.75f, 1e-3f);
}

// A layer covers what lies below it by its weight and does not add to it: at 0.5 the arm is
// halfway from 1 to 11, at 6, and at 1 nothing of the idle clip is left. The states outside
// "layers" form layer 0.
TEST_F(AnimatorTest, LayersLieOverEachOtherByWeight)
{
    Animator* animator = Make(R"({
        "states": { "Idle": { "clip": "idle" } },
        "layers": { "Glow": { "weight": 0, "states": { "Glow": { "clip": "glow" } } } }
    })");
    for (const auto& [weight, x] : {std::pair(0.0f, 1.0f), {0.5f, 6.0f}, {1.0f, 11.0f}})
    {
        animator->SetLayerWeight(1, weight);
        Step();
        EXPECT_NEAR(ArmX(), x, 1e-4f);
    }
    EXPECT_TRUE(animator->CurrentState(1).Is("Glow"));
    EXPECT_EQ(animator->Clips(),
              std::vector<AnimationClip*>({m_controllers[0]->Clips()[0].get(), m_controllers[0]->Clips()[1].get()}));
    EXPECT_EQ(animator->Clips()[1]->Name(), "glow");
}

// A trigger is used up after the layers have had their turn, not by the first that takes it. The
// second frame proves that it is gone, since "Glow" would go back to "Dark" on the same trigger.
TEST_F(AnimatorTest, OneTriggerLeadsOnInEveryLayer)
{
    Animator* animator = Make(R"({
        "triggers": ["Shoot"],
        "states": { "Idle": { "clip": "idle", "to": { "Shot": "Shoot" } }, "Shot": { "clip": "run" } },
        "layers": { "Glow": { "states": { "Dark": { "to": { "Glow": "Shoot" } }, "Glow": { "to": { "Dark": "Shoot" } } } } }
    })");
    EXPECT_EQ(animator->CurrentState().length, 1.0f) << "known before the first frame";
    animator->SetTrigger("Shoot");
    Step(2);
    EXPECT_TRUE(animator->CurrentState(0).Is("Shot"));
    EXPECT_TRUE(animator->CurrentState(1).Is("Glow")) << "and used up";
}

// The new state is the current one as soon as the fade begins, while the pose follows over 0.1 s.
// The frame of the change still shows the old pose; two frames later 0.04 / 0.1 = 0.4 of the way
// is done, so x is 1 + 2 * 0.4 = 1.8.
TEST_F(AnimatorTest, WaysFadeFromStateToState)
{
    Animator* animator = Make(R"({
        "triggers": ["Run"], "fade": 0.1,
        "states": { "Idle": { "clip": "idle", "to": { "Run": "Run" } }, "Run": { "clip": "run" } }
    })");
    Step();
    animator->SetTrigger("Run");
    Step();
    EXPECT_TRUE(animator->CurrentState().Is("Run"));
    EXPECT_NEAR(ArmX(), 1, 1e-4f);
    Step(2);
    EXPECT_NEAR(ArmX(), 1.8f, 1e-4f);
    Step(4);
    EXPECT_NEAR(ArmX(), 3, 1e-4f);
}

TEST_F(AnimatorTest, SwitchingTheObjectOffResetsUnlessTheStateIsKept)
{
    Animator* animator = Make(Weapon);
    // State, parameter and arm are read while the object is off, so the result shows what
    // switching off did and not what switching on might bring back.
    const auto shootAndBlink = [&] {
        animator->SetInt("Ammo", 3);
        animator->Play("Reload");
        Step();
        animator->GetObject()->SetActive(false);
        const bool kept = animator->CurrentState().Is("Reload") && animator->GetInt("Ammo") == 3;
        const float x = ArmX();
        animator->GetObject()->SetActive(true);
        return std::pair(kept, x);
    };
    // Without keeping, the state and Ammo fall back to their beginnings and the arm returns to the
    // 0 it had before the animation.
    EXPECT_EQ(shootAndBlink(), std::pair(false, 0.0f));
    animator->SetKeepState(true);
    EXPECT_EQ(shootAndBlink(), std::pair(true, 3.0f));

    animator->SetEnabled(false);
    animator->SetKeepState(false);
    // Moved by hand so that a write by the animator would show: the run clip would put the arm
    // back at 3.
    m_arm->Transform().SetLocalPosition({});
    Step();
    EXPECT_EQ(ArmX(), 0);
    EXPECT_TRUE(animator->CurrentState().Is("Reload")) << "only the component is off";
}

// Two animators use one controller, yet "Second" starts its own count at 1, so each has copies of
// the behaviours.
TEST_F(AnimatorTest, BehavioursAreTheAnimatorsOwnAndMaySwitchItOff)
{
    constexpr std::string_view json = R"({
        "triggers": ["Close"],
        "states": {
            "Open": { "behaviours": [{ "type": "Teller", "m_fails": true }], "to": { "Closed": "Close" } },
            "Closed": { "behaviours": [{ "type": "Teller", "m_switchesOff": true }, { "type": "Teller" }] }
        }
    })";
    Animator* first = Make(json);
    first->GetObject()->SetName("First");
    Step();
    auto* second = SceneObject::Create("Second")->AddComponent<Animator>();
    second->SetController(first->Controller());
    first->SetTrigger("Close");
    Step();
    // The first Teller of "Closed" turns the object off, and the second is no longer told. The old
    // state has its update before its exit, in the same frame.
    EXPECT_EQ(TakeStory(), Lines({"First.Open.enter1", "First.Open.update2", "First.Open.exit3", "First.Closed.enter1",
                                  "Second.Open.enter1"}));
    // Each call to the failing Teller throws once: three from "First" and one from "Second". A
    // throw is noted as an error and does not hold up the change of state.
    EXPECT_EQ(m_errors.size(), 4u);
    EXPECT_FALSE(first->GetObject()->ActiveSelf());
    EXPECT_TRUE(first->CurrentState().Is("Open")) << "switched off, so reset";
}

TEST_F(AnimatorTest, ClipsWriteParametersThatCodeTakesBack)
{
    ClipData count{.name = "count", .length = 1.0f, .loops = false, .nodes = {}, .values = {}, .events = {}};
    // The infinite slope makes a step: the value stays 0 up to 0.1 s and is 1 from there on, with
    // nothing in between.
    count.values = {{"", "parameter.Increment", Curve({{0, 0, 0, INFINITY}, {0.1f, 1, 0, 0}})}};
    m_clips.Add(count);
    Animator* animator = Make(R"({ "bools": { "Increment": false }, "states": { "Count": { "clip": "count" } } })");
    Step(3);
    EXPECT_FALSE(animator->GetBool("Increment"));
    Step(5);
    EXPECT_TRUE(animator->GetBool("Increment"));
    // The curve still stands at 1 for the next ten frames, but the bool stays false: holding a
    // value does not write it again, so code can take it back.
    animator->SetBool("Increment", false);
    Step(10);
    EXPECT_FALSE(animator->GetBool("Increment"));
}

TEST_F(AnimatorTest, UnscaledAnimatorsGoOnWhileTheGameStandsStill)
{
    Animator* animator = Make(Weapon);
    Time::SetScale(0);
    Step(10);
    EXPECT_EQ(animator->CurrentState().normalisedTime, 0);
    animator->SetUnscaledTime(true);
    Step(10);
    EXPECT_NEAR(animator->CurrentState().normalisedTime, 0.2f, 1e-4f);
    // The scale belongs to Time and not to this animator, so it is put back by hand.
    Time::SetScale(1);
}

// A new controller brings its own parameters and start state. Going back to the first one does not
// bring back the Ammo of 3 either: it begins at 6 again.
TEST_F(AnimatorTest, AnotherControllerBeginsAnew)
{
    Animator* animator = Make(Weapon);
    animator->SetInt("Ammo", 3);
    Step();
    const auto other = m_clips.ReadController(R"({ "states": { "Wave": { "clip": "run" } } })");
    animator->SetController(other.get());
    EXPECT_FALSE(animator->HasParameter("Ammo"));
    Step();
    EXPECT_TRUE(animator->CurrentState().Is("Wave"));
    EXPECT_EQ(ArmX(), 3);
    animator->SetController(m_controllers[0].get());
    EXPECT_EQ(animator->GetInt("Ammo"), 6);

    // A controller or clip that is unloaded leaves the animator standing.
    m_clips.Remove("idle");
    Step();
    // Destroys the controller that the animator is using at this moment; it then answers with an
    // empty state name.
    m_controllers.clear();
    Step();
    EXPECT_EQ(animator->CurrentState().name, "");
    EXPECT_EQ(m_errors, Lines());
}

TEST_F(AnimatorTest, FaultsInContentAreToldWithTheirPlace)
{
    // Each text has one fault to report, and a way from "A" to itself keeps the target valid where
    // the condition is meant to fail. In the first case "Go" is undeclared too, but the missing
    // state is what gets told. Two equal values in a mix do not count as rising.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {R"({"states": {"A": {"to": {"B": "Go"}}}})", "there is no state 'B' in this layer"},
        {R"({"states": {"A": {"to": {"A": "Go"}}}})", "there is no parameter 'Go'"},
        {R"({"ints": {"N": 0}, "states": {"A": {"to": {"A": "N"}}}})", "'N' is a number: compare it with one"},
        {R"({"ints": {"N": 0}, "states": {"A": {"to": {"A": "N > x"}}}})", "'x' is no number"},
        {R"({"triggers": ["T"], "states": {"A": {"to": {"A": "T = 1"}}}})",
         "'T' is set or not: there is nothing to compare"},
        {R"({"triggers": ["T", "T"], "states": {"A": {}}})", "there is another parameter 'T'"},
        {R"({"states": {"A": {"clip": "jump"}}})", "there is no AnimationClip 'jump'"},
        {R"({"states": {"A": {"clips": "idle"}}})", "'clips' is unknown here"},
        {R"({"states": {"A": {"clip": {"Speed": [[0, "idle"]]}}}})", "there is no parameter 'Speed'"},
        {R"({"floats": {"S": 0}, "states": {"A": {"clip": {"S": [[1, "idle"], [1, "run"]]}}}})",
         "[value, clip] is needed here, with rising values"},
        {R"({"triggers": []})", "\"states\" are missing here"},
        {R"({"states": {"A": {"behaviours": [{"type": "Teller", "m_size": 1}]}}})", "Teller has no field 'm_size'"},
    };
    for (const auto& [json, fault] : cases)
    {
        const auto controller = m_clips.ReadController(json);
        EXPECT_EQ(m_clips.TakeFaults(), Lines({"Test.controller.json:1: " + std::string(fault)}));
    }
}

} // namespace
} // namespace engine::test
