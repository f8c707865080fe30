// Zombies go from each pose into the next, whatever happens to them.

#include "ZombieFixture.h"

#include "engine/maths/Random.h"
#include "weapons/damage/ImpactForce.h"

#include <array>
#include <utility>

namespace
{

/// What can be seen of one, frame by frame.
class SeenZombie
{
public:
    // Head() and Place() read m_zombie, so m_zombie must stay declared before the fields they
    // fill: members are set up in the order of declaration.
    explicit SeenZombie(ZombieBehaviour& zombie) : m_zombie(zombie), m_head(Head()), m_place(Place()) {}

    ZombieBehaviour* operator->() const { return &m_zombie; }
    /// Since the last call, in metres.
    float HeadHasMoved() { return engine::Distance(std::exchange(m_head, Head()), m_head); }
    /// Once a frame. True when it has walked for a second and is still there.
    bool TreadsOnTheSpot()
    {
        // Wait() in the fixture counts 0.02 seconds to a frame, so 50 frames make one second.
        constexpr int Second = 50;        // frames
        constexpr float LeastWay = 0.03f; // metres; some only loiter
        m_way += engine::Distance(std::exchange(m_place, Place()), m_place);
        // The count only rises while a walking clip plays, since the increment is skipped when
        // Walks() is false.
        const bool isSecondOver = Walks() && ++m_framesOfWalking == Second;
        const bool treads = isSecondOver && m_way < LeastWay;
        // A frame without walking starts the measurement afresh, so the way covered by a fall or a
        // push is not credited to a later walk. After 49 frames of walking and one of rest,
        // another 50 are needed.
        if (isSecondOver || !Walks())
        {
            m_way = 0.0f;
            m_framesOfWalking = 0;
        }
        return treads;
    }

private:
    engine::Vector3 Head() const { return m_zombie.HeadTransform()->Transform().Position(); }
    engine::Vector3 Place() const { return m_zombie.Transform().Position(); }
    bool Walks() const
    {
        // Gaits are known by the start of a clip's name, so a walking clip with a new prefix has
        // to be added to the list or its zombies go unchecked. The dead never count as walking.
        const engine::ClipPlayer& clips = *m_zombie.AnimationComponent();
        return !m_zombie.IsDead() && std::ranges::any_of(clips.ClipNames(), [&](const std::string& name) {
            const auto isOfGait = [&](const char* gait) { return name.starts_with(gait); };
            return std::ranges::any_of(std::array{"walk", "lurch", "jog", "run"}, isOfGait) && clips.IsPlaying(name);
        });
    }

    ZombieBehaviour& m_zombie;
    engine::Vector3 m_head, m_place;
    float m_way = 0.0f; // metres
    int m_framesOfWalking = 0;
};

class ZombiePoses : public ZombieTest
{
protected:
    static int Draw(int chances) { return engine::Random::Range(0, chances); }

    /// One that lies, eats, stands or falls.
    static ZombieBehaviour& SpawnAny(int kind)
    {
        constexpr float FallHeight = 3.0f;
        // Kinds 0 to 3 come to stand at -4.5, -1.5, 1.5 and 4.5, three metres apart and centred on
        // the player's line.
        const float aside = 3.0f * static_cast<float>(kind) - 4.5f;
        switch (kind)
        {
        case 0:
            return Spawn(40.0f, {.LyingDownChanceOverride = 1.1f, .StandupDistance = 1.0f}, aside);
        case 1:
            return Spawn(40.0f, {.StandupDistance = 1.0f, .EatingChanceOverride = 1.1f}, aside);
        case 2:
            return Spawn(40.0f, {}, aside);
        default:
            ZombieBehaviour& falling = Spawn(40.0f, {}, aside);
            // Spawn() puts everyone at height 0, so this one is lifted afterwards.
            falling.Transform().SetPosition({aside, FallHeight, 40.0f});
            return falling;
        }
    }
    static void Shoot(SeenZombie& zombie, float damage)
    {
        DamageInfo shot = Hit(damage);
        // The three draws are independent: one shot can be critical, push and burst later all at
        // once.
        shot.isCriticalHit = Draw(3) == 0;
        if (Draw(2) == 0)
            shot.knockbackInfo = {.ApplyTo = KnockBackInfo::ApplyOn::All, .Displacement = {0, 0, 1}, .Duration = 0.5f};
        if (Draw(3) == 0) // it will burst in the wound
            shot.delayedExplosionDamage = 1000.0f;
        Damage().WeaponDamageZombie(*zombie->GetObject(), shot);
    }
    /// Tells what it was.
    static std::string LetSomethingHappenTo(SeenZombie& zombie)
    {
        // The end of a shock is only offered to a zombie that is stunned; otherwise the draw is
        // among the first four.
        switch (Draw(zombie->Stunned() ? 5 : 4))
        {
        case 0:
            zombie->OnBulletFired(60.0f);
            return "noise";
        case 1:
            Shoot(zombie, 1.0f);
            return "hit";
        case 2:
            Shoot(zombie, 1000.0f);
            return "death";
        case 3:
            zombie->PlayStunnedAnimation(Draw(2) == 0);
            return "shock";
        default:
            zombie->ExitStunned();
            return "end of the shock";
        }
    }
};

TEST_F(ZombiePoses, FollowEachOtherWithoutASnapWhateverHappens)
{
    constexpr int Rounds = 60, Frames = 250, FramesBetweenEvents = 40;
    // At 50 frames a second this is 20 metres per second, far beyond any stride.
    constexpr float Snap = 0.4f; // metres in a frame
    for (int round = 0; round < Rounds; ++round)
    {
        std::vector<SeenZombie> zombies;
        for (int kind = 0; kind < 4; ++kind)
            zombies.emplace_back(SpawnAny(kind));
        // The first frame may bring the head from where it was at spawning into the pose, so that
        // way is measured and thrown away before the checks begin.
        Step();
        for (SeenZombie& zombie : zombies)
            zombie.HeadHasMoved();
        std::vector<std::string> events(zombies.size());
        for (int frame = 0; frame < Frames; ++frame, Step())
            for (size_t i = 0; i < zombies.size(); ++i)
            {
                SeenZombie& zombie = zombies[i];
                // The checks come before this frame's event, so what an event does is judged from
                // the next frame on. The dead are still measured; they only get no more events.
                ASSERT_LT(zombie.HeadHasMoved(), Snap) << frame << " after" << events[i];
                ASSERT_FALSE(zombie.TreadsOnTheSpot()) << frame << " after" << events[i];
                if (zombie->IsDead() || Draw(FramesBetweenEvents) != 0)
                    continue;
                // Kept in a variable because the event may change the state, and the order in
                // which the arguments of a call are evaluated is not fixed.
                const ZombieState before = zombie->State();
                events[i] += base::Format(" {0} {1} {2},", frame, before, LetSomethingHappenTo(zombie));
            }
        // Given back so that the next round starts without them, and may get the same objects
        // again from the pool.
        for (SeenZombie& zombie : zombies)
            Manager().DestroyZombie(*zombie->GetObject());
    }
}

/// As when a weapon says how those fall whom it blows up.
TEST_F(ZombiePoses, OfWhoeverIsBlownUpWhileLyingBeginOnTheGround)
{
    // Measured on another zombie that stands, so the limit below follows the model's size instead
    // of a fixed number.
    const float standing = Spawn(40.0f).Height();
    ZombieBehaviour& zombie = SpawnAny(0);
    Step();
    zombie.PlayDeathAnim("Thrown");
    Damage().ExplodeZombie(*zombie.GetObject(), Vector3::Forward(), ImpactForce::LargeImpact, 0.0f, true);
    Step();
    // Only one frame has passed since the blast, so a death that begins upright and then falls
    // would be caught here.
    EXPECT_LT(zombie.Height(), 0.5f * standing);
}

} // namespace
