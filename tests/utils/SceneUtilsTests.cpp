/*
 * Tests helpers for scene objects, controls, curves, springs, animators and numbers. The
 * SceneUtils tests run in an engine fixture where Step makes time pass: it carries out delayed
 * destruction and the manager's updates. Objects under update report into a shared story, and
 * TakeStory returns and empties it, so each comparison covers what happened since the one before.
 * The Numbers tests need no engine and script their random draws instead.
 */
#include "engine/animation/Clips.h"

#include "support/ScriptedRandom.h"
#include "utils/maths/Angles.h"
#include "utils/maths/BezierHelper.h"
#include "utils/maths/NumberExtensions.h"
#include "utils/maths/SpringValue.h"
#include "utils/scene/AnimatorExtensions.h"
#include "utils/scene/RectTransformExtensions.h"
#include "utils/scene/SceneExtensions.h"
#include "utils/scene/TransformUtils.h"
#include "utils/timing/UpdateableManager.h"

using namespace engine;
using engine::test::Lines;
using engine::test::Story;
using engine::test::TakeStory;

namespace
{

class SceneUtils : public engine::test::EngineTest
{};

// The root's own name is left out of the path. D is no ancestor of C and never stops the climb, so
// that path begins at the topmost parent, A.
TEST_F(SceneUtils, NameTheWayToAnObject)
{
    SceneObject* a = SceneObject::Create("A");
    SceneObject* b = SceneObject::Create("B", a);
    const SceneObject* c = SceneObject::Create("C", b);
    EXPECT_EQ(TransformUtils::GetFullPathToRoot(*c, a), "B/C");
    EXPECT_EQ(TransformUtils::GetFullPathToRoot(*c, b), "C");
    EXPECT_EQ(TransformUtils::GetFullPathToRoot(*c, SceneObject::Create("D")), "A/B/C");
}

// Without the flag the children are still counted until the next step; with it they are gone when
// the call returns.
TEST_F(SceneUtils, DestroyChildrenNowOrSoon)
{
    SceneObject* parent = SceneObject::Create("Parent");
    for (const char* name : {"A", "B"})
        SceneObject::Create(name, parent);
    TransformUtils::DestroyChildren(*parent, false);
    EXPECT_EQ(parent->ChildCount(), 2);
    Step();
    EXPECT_EQ(parent->ChildCount(), 0);
    SceneObject::Create("C", parent);
    TransformUtils::DestroyChildren(*parent, true);
    EXPECT_EQ(parent->ChildCount(), 0);
}

// The X under Deep comes earlier in child order but lies one level lower, so a depth-first search
// would return the wrong one. The parent is called X too and must not find itself.
TEST_F(SceneUtils, FindNearChildrenBeforeFarOnes)
{
    SceneObject* parent = SceneObject::Create("X");
    SceneObject* first = SceneObject::Create("First", parent);
    SceneObject::Create("X", SceneObject::Create("Deep", first));
    const SceneObject* near = SceneObject::Create("X", first);
    EXPECT_EQ(ExtensionMethods::FindInChildren(*parent, "X"), near);
    EXPECT_EQ(ExtensionMethods::FindInChildren(*parent, "x"), nullptr);

    EXPECT_TRUE(ExtensionMethods::ContainsLayer(1u << 31, 31));
    EXPECT_FALSE(ExtensionMethods::ContainsLayer(1u << 31, 0));
}

TEST_F(SceneUtils, HangControlsOnAPoint)
{
    using enum TextAnchor;
    EXPECT_EQ(RectTransformExtensions::ToFixedAnchor(UpperLeft), Vector2(0.0f, 1.0f));
    EXPECT_EQ(RectTransformExtensions::ToFixedAnchor(LowerCenter), Vector2(0.5f, 0.0f));
    auto* control = SceneObject::Create("Control")->AddComponent<RectTransform>();
    RectTransformExtensions::SetAnchor(*control, MiddleRight);
    // The value 9 changes nothing: the anchors of MiddleRight stay.
    RectTransformExtensions::SetAnchor(*control, TextAnchor(9));
    EXPECT_EQ(control->AnchorMin(), Vector2(1.0f, 0.5f));
    EXPECT_EQ(control->AnchorMax(), Vector2(1.0f, 0.5f));
}

TEST_F(SceneUtils, FollowCurvesAndSprings)
{
    const Vector3 a, b{0, 2, 0}, c{4, 0, 0};
    // Halfway along, the three points weigh 0.25, 0.5 and 0.25, so x is 0.25 * 4 = 1 and y is 0.5
    // * 2 = 1.
    EXPECT_EQ(BezierHelper::CalculateBezierPoint(a, b, c, 0.5f), Vector3(1, 1, 0));
    EXPECT_EQ(BezierHelper::GetDirection(a, b, c, 0.0f), Vector3::Up());
    // Three equal points have no direction; the answer is zero, not the NaN of a division by zero
    // length.
    EXPECT_EQ(BezierHelper::GetDirection(c, c, c, 0.5f), Vector3::Zero());

    SpringValue aim;
    EXPECT_EQ(aim.CurrentValue(), Vector3::Forward());
    // MoveTowards is given no time step, so the number of updates decides how far the spring gets.
    struct Aimer final : IUpdateable
    {
        explicit Aimer(SpringValue& spring) : aim(spring) {}
        void Update(float) override { aim.MoveTowards(Vector3::Right()); }
        SpringValue& aim;
    } aimer(aim);
    UpdateableManager::Instance()->AddUpdateable(&aimer);
    Step(10);
    EXPECT_GT(aim.CurrentValue().x, 0.0f);
    EXPECT_LT(aim.CurrentValue().x, 0.5f);
    Step(300);
    EXPECT_LT(Distance(aim.CurrentValue(), Vector3::Right()), 1e-3f);
    aim.Reset();
    EXPECT_EQ(aim.CurrentValue(), Vector3::Forward());
}

/// Tells that it was updated, then perhaps does something else.
struct Teller final : IUpdateable
{
    explicit Teller(std::string name_) : name(std::move(name_)) {}
    void Update(float deltaTime) override
    {
        // A wrong time step changes the line in the story, so comparing the lines checks the time
        // as well.
        Story().push_back(name + (deltaTime == 0.02f ? "" : " at a wrong time"));
        if (andThen)
            andThen();
    }
    std::string name;
    std::function<void()> andThen;
};

TEST_F(SceneUtils, UpdateWhatIsNoComponent)
{
    Teller a("A"), b("B"), c("C"), d("D");
    UpdateableManager& manager = *UpdateableManager::Instance();
    // A is added twice but is updated once per step.
    for (Teller* teller : {&a, &b, &a, &c})
        manager.AddUpdateable(teller);
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"A", "B", "C"}));

    // The last item moves into the gap, so A, B, C becomes C, B. Removing D, which was never
    // added, has no effect.
    manager.RemoveUpdateable(&a);
    manager.RemoveUpdateable(&d);
    b.andThen = [&] { manager.RemoveUpdateable(&b); }; // the last one, while it is updated
    // D joins in the middle of a step and gets its first update in the next one.
    c.andThen = [&] { manager.AddUpdateable(&d); };
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"C", "B"}));
    Step();
    EXPECT_EQ(TakeStory(), (Lines{"C", "D"}));
}

TEST_F(SceneUtils, AskAnimators)
{
    using namespace ExtensionMethods;
    engine::test::ClipShelf shelf;
    ClipData data;
    data.name = "pistol_fire";
    data.events = {{0.1f, "OnFire", {}}, {0.2f, "OnFire", 3}};
    shelf.Add(std::move(data));
    shelf.Add("pistol_run", 1.0f, true);
    const std::unique_ptr<AnimatorController> controller = shelf.ReadController(
        R"({"ints": {"Ammo": 1}, "states": {"Fire": {"clip": "pistol_fire"}, "Run": {"clip": "pistol_run"}}})");
    auto* animator = SceneObject::Create("Gun")->AddComponent<Animator>();
    EXPECT_EQ(GetClipEndsIn(*animator, "run"), nullptr);
    animator->SetController(controller.get());

    EXPECT_EQ(GetClip(*animator, "run"), nullptr);
    EXPECT_EQ(GetClipEndsIn(*animator, "run")->Name(), "pistol_run");
    const AnimationClip* fire = GetClip(*animator, "pistol_fire");
    ASSERT_NE(fire, nullptr);
    // Two events bear this name; the earlier one, at 0.1, is returned.
    EXPECT_EQ(GetEvent(*fire, "OnFire")->time, 0.1f);
    EXPECT_EQ(GetEvent(*fire, "onFire"), nullptr);

    EXPECT_TRUE(HasParameter(animator, "Ammo"));
    EXPECT_FALSE(HasParameter(animator, "ammo"));
    EXPECT_FALSE(HasParameter(nullptr, "Ammo"));
    SetInteger({animator}, "Ammo", 7);
    EXPECT_EQ(animator->GetInt("Ammo"), 7);
}

TEST(Numbers, KeepTheirPlaceBetweenTwoOthers)
{
    using namespace ExtensionMethods;
    // An empty range gives 0 instead of a division by zero. A reversed range is not mirrored: 5
    // between 10 and 0 gives 1, not 0.5.
    const struct
    {
        float value, min, max, expected;
    } cases[] = {{5, 0, 10, 0.5f}, {-3, 0, 10, 0.0f}, {15, 0, 10, 1.0f}, {5, 2, 2, 0.0f}, {5, 10, 0, 1.0f}};
    for (const auto& test : cases)
        EXPECT_EQ(GetNormalised(test.value, test.min, test.max), test.expected) << test.value << " " << test.min;
    // Unlike GetNormalised, this does not hold the value within the range.
    EXPECT_EQ(GetDenormalized(1.5f, 0.0f, 10.0f), 15.0f);

    ScriptedRandom random({0.25f});
    // The drawn 0.25 goes through the curve first and is then spread over the range: 4 + 0.25 * 4
    // = 5.
    EXPECT_EQ(GetRandomValue(Curve::Linear(0, 0, 1, 1), 4.0f, 8.0f), 5.0f);
    EXPECT_EQ(random.TakeDraws(), (Lines{"float 0 1"}));
}

// Angles stay between 0 and 360, and those above 180 count as negative: 300 stands for -60 and is
// held at -20, which is 340. 180 itself counts as positive and is held at 20.
TEST(Numbers, HoldAnglesNearZero)
{
    const std::pair<float, float> cases[] = {{350, 350}, {300, 340}, {30, 20}, {180, 20}, {5, 5}};
    for (const auto& [angle, held] : cases)
        EXPECT_EQ(Utils::ClampDegrees(angle, 20.0f), held);
    ScriptedRandom random({0, 1});
    EXPECT_EQ(Utils::RandomSign(), -1);
    EXPECT_EQ(Utils::RandomSign(), 1);
}

} // namespace
