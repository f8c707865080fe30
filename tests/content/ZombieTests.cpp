/*
 * Checks which animation names the two sets hand out, with the sets built from JSON and their
 * random picks scripted. The ScriptedRandom is not passed to a set: it supplies the picks while it
 * lives and records the range of each draw. Its numbers are used up in call order, so a call put
 * in between shifts what later calls get.
 */
#include "Make.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "support/ScriptedRandom.h"

using namespace testing;

namespace
{

TEST(AnimationSet, ShowsEachAnimationBeforeAnyComesAgain)
{
    const auto set = engine::FromJson<AnimationSet>(R"({"m_animations": ["a", "b", "c"], "m_noRepeats": true})");
    // Out of a b c, 1 gives b; out of a c, 1 gives c; then a is left. The fourth draw opens a
    // round with b but leaves it in, so the fifth has three to choose from again.
    ScriptedRandom random({1, 1, 0, 1, 0});
    std::string shown;
    for (int i = 0; i < 5; ++i)
        shown += set.GetAnimation();
    EXPECT_EQ(shown, "bcaba") << "what opens a new round may come again in it";
    EXPECT_THAT(random.TakeDraws(), ElementsAre("int 0 3", "int 0 2", "int 0 1", "int 0 3", "int 0 3"));
}

TEST(AnimationSet, BeginsANewRoundAlsoWithANameListedTwice)
{
    const auto set = engine::FromJson<AnimationSet>(R"({"m_animations": ["a", "a", "b"], "m_noRepeats": true})");
    // Showing a takes out both of its entries, so the second 0 gives b. Index 2 then needs the
    // full list back.
    ScriptedRandom random({0, 0, 2});
    std::string shown;
    for (int i = 0; i < 3; ++i)
        shown += set.GetAnimation();
    EXPECT_EQ(shown, "abb");
}

TEST(ZombieAnimationSet, AnswersByGroupAndNumber)
{
    const auto set = Make<ZombieAnimationSet>(R"({
        "m_walkAnims": ["walk"], "m_fatWalkAnims": ["waddle"], "m_getUpAnims": ["up1", "up2"],
        "m_lastChanceStartAnims": ["grab1", "grab2"], "m_critLegDeathAnims": ["left"],
        "m_fadeOutDelayForKillIndex": [2, -1],
        "m_deathAnimations": [{"m_id": "Default", "m_animations": ["fall"]}, {"m_id": "Saw", "m_animations": ["split", "drop"]}],
        "m_pinnedToGroundAnims": [{"m_id": "Pin", "m_animations": ["p1", "p2", "p3"]}, {"m_id": "Thrown", "m_animations": ["t1", "t2"]}]})");
    ScriptedRandom random({0, 0, 1});
    EXPECT_EQ(set->GetWalkAnim(ZombieType::FAT), "waddle");
    EXPECT_EQ(set->GetWalkAnim(ZombieType::NORMAL), "walk");
    EXPECT_EQ(set->GetGetUpAnim(), "up2");
    EXPECT_EQ(set->GetGetUpAnim(0), "up1");
    EXPECT_EQ(set->GetDeathStartAnim(1), "grab1") << "counted from 1";
    EXPECT_EQ(set->GetDeathStartAnim(3), "");
    EXPECT_EQ(set->GetCriticalLegAnim(true), "left");
    EXPECT_EQ(set->GetCriticalLegAnim(false), "");
    EXPECT_EQ(set->GetDeathAnim(), "fall");
    EXPECT_EQ(set->GetDeathAnim("Saw", 1), "drop");
    EXPECT_EQ(set->GetDeathAnim("Axe"), "");
    EXPECT_EQ(set->GetStunnedAnim(true), "Default");
    EXPECT_EQ(set->GetIdleAnim(), "");
    EXPECT_EQ(set->GetFadeOutDelayForDeathAnim(0, 5), 2);
    // A negative entry and an index past the end both give the fallback of 5.
    EXPECT_EQ(set->GetFadeOutDelayForDeathAnim(1, 5), 5);
    EXPECT_EQ(set->GetFadeOutDelayForDeathAnim(2, 5), 5);

    random.TakeDraws();
    random.Add({1});
    const ZombieAnimationSet::PinnedAnimations pinned = set->GetPinnedToGroundAnim();
    // A single draw serves both lists: 1 gives p2 and t2. Its range is the length of the shorter
    // list, so the index fits either.
    EXPECT_EQ(pinned.impaled + pinned.pinned, "p2t2");
    EXPECT_THAT(random.TakeDraws(), ElementsAre("int 0 2"));
}

} // namespace
