/*
 * Checks which targets a weapon picks, keeps or misses. A targeter that returns a given list
 * leaves the search out, so what remains is the base class's choosing by height, depth and number,
 * and Choose reads the result off the weapon. The other tests work the lock, the scatter and the
 * box helper by hand.
 */
#include "WeaponFixture.h"

#include "weapons/targeting/LockTargetComponent.h"
#include "weapons/targeting/SpreadComponent.h"
#include "weapons/targeting/TargeterComponent.h"
#include "weapons/targeting/WeaponTargetHelper.h"

#include <gtest/gtest.h>

namespace
{

/// Looks where the test says.
class ListTargeter : public TargeterComponent
{
    ENGINE_TYPE_PLAIN(ListTargeter, TargeterComponent)

public:
    WeaponTargets m_found;

protected:
    void FindPossibleTargets(WeaponTargets& results) override { results = m_found; }
};

class TargetingTest : public WeaponTest
{
protected:
    /// What the weapon chooses of these places, by their depth.
    std::vector<float> Choose(const std::vector<engine::Vector3>& places, TargeterData data)
    {
        MakeWeapon("");
        auto* targeter = m_model->AddComponent<ListTargeter>();
        targeter->Init(m_weapon.get(), &data);
        for (const engine::Vector3& place : places)
            targeter->m_found.push_back(AddTarget(place));
        if (m_override)
            m_weapon->TargetOverride = m_override;
        targeter->UpdateTargetZombies();
        // `data` is this call's own copy, while the targeter lives on with the model, so its
        // pointer is taken back before returning.
        targeter->SetData(nullptr);
        std::vector<float> depths;
        for (const auto& target : m_weapon->CurrentTargets())
            depths.push_back(target->Transform().Position().z);
        return depths;
    }

    engine::SceneObject* m_override = nullptr;
};

using Depths = std::vector<float>;

} // namespace

TEST_F(TargetingTest, TakesTheNearestNotFarFromTheFirst)
{
    TargeterData data;
    data.m_maxTargets = 3;
    data.m_maxTargetDepthVariationStart = 2.0f;
    data.m_maxTargetDepthVariationEnd = 5.0f;
    data.m_maxHeightVariation = 3.0f;
    // Around the first pick at 20, depths from 18 to 25 pass, 25 itself included. 17.9 and 25.1
    // just miss, 19 is too high up, and 22 comes when three are already taken. The order stays as
    // found.
    EXPECT_EQ(Choose({{0, 4, 19}, {0, 0, 20}, {0, 0, 17.9f}, {0, 0, 25.1f}, {0, 0, 25}, {0, 0, 21}, {0, 0, 22}}, data),
              (Depths{20, 25, 21}));
}

TEST_F(TargetingTest, AimsFirstAtWhatItHasTo)
{
    m_override = AddTarget({0, 0, 50});
    TargeterData data;
    // The override is not in the list, yet it comes first and uses up the one place that the
    // defaults give.
    EXPECT_EQ(Choose({{0, 0, 10}, {0, 0, 11}}, data), (Depths{50}));
    data.m_maxTargets = 2;
    EXPECT_EQ(Choose({{0, 0, 10}, {0, 0, 11}}, data), (Depths{50, 10}));
}

TEST_F(TargetingTest, StaysWithATargetUntilItGetsAway)
{
    MakeWeapon("");
    auto* lock = m_model->AddComponent<LockTargetComponent>();
    engine::SceneObject* first = AddTarget({0, 0, 5});
    engine::SceneObject* second = AddTarget({0, 0, 6});
    lock->TargetSelected(*second, 0);

    WeaponTargets selected = {first};
    // While the locked target is still among the possible ones it replaces what was selected; once
    // it is missing, the selection stands and the lock is given up.
    EXPECT_FALSE(lock->OnPotentialTargetsSelected(selected, {first, second}));
    EXPECT_EQ(selected, (WeaponTargets{second}));
    selected = {first};
    lock->OnPotentialTargetsSelected(selected, {first});
    EXPECT_EQ(selected, (WeaponTargets{first}));
    EXPECT_EQ(lock->CurrentTarget(), nullptr);
}

TEST_F(TargetingTest, ScattersAllButTheFirstBulletOfAPull)
{
    MakeWeapon("");
    Attach<SpreadComponent>(R"({"DefaultData": {"m_spreadTargets": 4}})");
    AimAt({AddTarget({0, 0, 5}), AddTarget({0, 0, 6})});
    ScriptedRandom random({1, 0, 3});

    EXPECT_TRUE(m_weapon->GetZombiesToDamageWithShot().front());
    m_weapon->Trigger(false);
    // Only draws made after this pull are to be compared. The next one is 3 out of 0 to 4, past
    // the two targets, so the bullet has nobody to hit.
    random.TakeDraws();
    EXPECT_FALSE(m_weapon->GetZombiesToDamageWithShot().front());
    EXPECT_EQ(random.TakeDraws(), (std::vector<std::string>{"int 0 4"}));
}

TEST_F(TargetingTest, TheBorderOfABoxBelongsToItAndEqualsKeepTheirOrder)
{
    const TargetBox box{.width = 2.0f, .innerWidth = 4.0f, .start = 1.0f, .end = 10.0f, .height = 3.0f};
    // To each side x reaches 2 and height 1.5, which is half of 3.
    const std::pair<engine::Vector3, bool> Cases[] = {{{0, 1.5f, 1}, true},  {{2, -1.5f, 10}, true},
                                                      {{2.1f, 0, 5}, false}, {{0, 1.6f, 5}, false},
                                                      {{0, 0, 0.9f}, false}, {{0, 0, 10.1f}, false}};
    for (const auto& [place, inside] : Cases)
    {
        // Starts as the wrong answer, so that a check that does not write it is caught.
        bool inner = !inside;
        EXPECT_EQ(WeaponTargetHelper::CheckPosition(place, box, inner), inside);
        EXPECT_EQ(inner, inside);
    }

    engine::SceneObject& target = *AddTarget({});
    const WeaponTargetHelper near(target, {0, 0, 1}, false), far(target, {0, 0, 2}, true);
    EXPECT_TRUE(near.SortCompare(far, false));
    EXPECT_TRUE(far.SortCompare(near, true));
    // Nothing goes before itself: sorting with the standard library needs that of its comparison.
    EXPECT_FALSE(near.SortCompare(near, true));
}
