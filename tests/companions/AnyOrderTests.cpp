/*
 * Plays long runs in which random events overlap: abilities, a grab by a zombie, barriers and
 * newly called zombies. After each frame it measures how long the dog and the companions have
 * moved in a pose meant for standing still, and throughout the run it watches that no zombie is
 * reported killed twice in one life. The test is repeated for several dogs.
 */
#include "SquadDog.h"

#include "engine/maths/Random.h"
#include "player/dying/PlayerLastChance.h"
#include "support/HeldKeys.h"

#include <algorithm>
#include <array>
#include <map>
#include <set>

namespace
{

/// Runs with a dog and the Band in which chance decides what comes next, often before the last thing is over.
class AnyOrderTest : public SquadDogTest, public testing::WithParamInterface<const char*>
{
protected:
    void LetSomethingHappen()
    {
        using engine::Random;
        // Every number above 2 falls to the default, so new zombies are the likeliest event.
        switch (Random::Range(0, 5))
        {
        case 0:
            return m_keys.Drum(engine::Key::Q, true); // all abilities that are ready
        case 1:
            return Grab();
        case 2:
            return StandBarrier(Player() + engine::Vector3(Random::Range(-3.0f, 3.0f), 0.0f, 30.0f));
        default:
            Call(Random::Range(12.0f, 40.0f), Random::Range(-5.0f, 5.0f), Random::Range(0.0f, 4.0f));
        }
    }
    static void Grab()
    {
        PlayerLastChance& struggle = *Game().PlayerLastChance;
        const auto& zombies = Game().ZombieManager->Zombies();
        // A struggle can begin only if none is going on, a zombie is there to start it, and the
        // player is in control.
        if (struggle.IsShanking() || zombies.empty() || !Game().PlayerMovement->Enabled())
            return;
        struggle.GiveNewShank();
        struggle.StartLastChance(*zombies.front().Instance()->GetComponent<ZombieBehaviour>());
    }
    /// Seconds for which it has been carried along as it stood, sat or lay.
    float TimeOfSliding(const CompanionBehaviour& who)
    {
        static constexpr std::array Still = {"Waits", "Sit", "LieDown", "Roar", "Alert", "Maul", "Rest", "cover01"};
        auto& [place, time] = m_slides[&who];
        const engine::Vector3 now = who.Transform().Position();
        // The exchange stores the new place and hands back the one from the last call. The limit
        // is the way covered in one frame at half a metre a second, so tiny shifts do not count.
        const bool moves = Distance(std::exchange(place, now), now) > 0.5f * Frame;
        const engine::AnimatorState pose = who.Animator()->CurrentState();
        const bool isStill = std::ranges::any_of(Still, [&](const char* state) { return pose.Is(state); });
        // Only unbroken sliding adds up; one frame at rest or in another pose sets the time back
        // to zero.
        return time = moves && isStill ? time + Frame : 0.0f;
    }

    HeldKeys m_keys;
    std::map<const CompanionBehaviour*, std::pair<engine::Vector3, float>> m_slides;
};

TEST_P(AnyOrderTest, NobodySlidesAlongAndNoneOfTheDeadCountsTwice)
{
    // The fixed seed makes the same events come again in each run of the test.
    engine::Random::Seed(1);
    Run({"FireTogether"}, {"Mason", "Shaw"}, "Country", GetParam());
    std::set<const engine::SceneObject*> dead;
    Game().ZombieManager->OnZombieKilled.Add(
        World().get(), [&](engine::SceneObject& zombie) { EXPECT_TRUE(dead.insert(&zombie).second); });
    // Zombie objects are used again, so one that spawns must leave the set, or its next death
    // would look like a second one.
    ZombieManager::OnZombieSpawned.Add(World().get(), [&](ZombieBehaviour& zombie) { dead.erase(zombie.GetObject()); });
    for (int frame = 0; frame < 2500; ++frame)
    {
        // Q is let go before a new event may drum on it. Space is drummed as long as a struggle
        // lasts, so that the player can get free and the run goes on.
        m_keys.Hold(engine::Key::Q, false);
        m_keys.Drum(engine::Key::Space, Game().PlayerLastChance->IsShanking());
        if (engine::Random::Range(0, 30) == 0)
            LetSomethingHappen();
        Step();
        ASSERT_LT(TimeOfSliding(Dog()), 0.3f) << frame << ": " << Dog().Animator()->CurrentState().name;
        for (const auto& member : Squad().Companions)
            ASSERT_LT(TimeOfSliding(*member), 0.3f) << frame << ": " << member->Animator()->CurrentState().name;
    }
    LeaveRun();
}

INSTANTIATE_TEST_SUITE_P(With, AnyOrderTest, testing::Values("GermanShepherd", "Mastiff", "Retriever", "LeadHusky"));

} // namespace
