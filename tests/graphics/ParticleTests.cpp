/*
 * Plays particle effects through pools and players and looks at which copies are switched on,
 * where they are and when they go away. The fixture builds one template effect, a target to play
 * it at, and a pool that is filled before it is initialised. Time passes only through Step, and
 * Shown reports the copies that a pool or player has in use.
 */
#include "engine/Probe.h"
#include "engine/data/ObjectJson.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/picture/Light.h"
#include "game/props/FollowLastFramesLateUpdate.h"
#include "graphics/particles/BurstLight.h"
#include "graphics/particles/CutsceneParticlePlayer.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "graphics/particles/ParticleGroup.h"
#include "graphics/particles/ParticlePlayer.h"
#include "graphics/particles/ParticlePlayerAutomatic.h"
#include "graphics/particles/ParticlePlayerMelee.h"
#include "support/Fields.h"

#include <gmock/gmock.h>

using engine::ParticleSystem;
using engine::Ref;
using engine::SceneObject;
using engine::Vector3;
using enum ParticleEffectPool::AttachmentType;
using Objects = std::vector<Ref<SceneObject>>;

namespace
{

class ParticleTest : public engine::test::EngineTest
{
protected:
    ParticleTest()
    {
        m_system = m_effect->AddComponent<ParticleSystem>();
        SetField(*m_effect->AddComponent<ParticleGroup>(), "particles", ParticleGroup::Systems{m_system});
    }

    static SceneObject* Place(const Vector3& position)
    {
        SceneObject* object = SceneObject::Create("Place");
        object->Transform().SetPosition(position);
        return object;
    }
    void Fill(ParticleEffectPool& pool, int count, float seconds) const
    {
        pool.SetPoolPrefab(m_effect);
        pool.SetNumEffectsInPool(count);
        pool.SetEffectTime(seconds);
    }
    /// The copies of the effect that are switched on.
    std::vector<ParticleSystem*> Shown() const
    {
        std::vector<ParticleSystem*> systems = engine::FindComponents<ParticleSystem>();
        // The template is itself switched on in the scene and would be counted too.
        std::erase(systems, m_system);
        return systems;
    }

    SceneObject* m_effect = SceneObject::Create("Puff");
    ParticleSystem* m_system;
    SceneObject* m_target = Place({1.0f, 2.0f, 3.0f});
    ParticleEffectPool m_pool;
};

TEST_F(ParticleTest, TheLightOfABurstDiesAwayAndComesBackWithTheNext)
{
    m_system->SetLoops(false); // and emits for a second
    auto* light = m_effect->AddComponent<engine::Light>();
    light->SetIntensity(8.0f);
    m_effect->AddComponent<BurstLight>();
    for (int burst = 0; burst < 2; ++burst)
    {
        // Stopping first makes Play begin a new burst, also in the second round, where the light
        // has to come on again after going out.
        m_system->Stop();
        m_system->Play();
        Step();
        EXPECT_GT(light->Intensity(), 6.0f);
        Step(30);
        EXPECT_LT(light->Intensity(), 4.0f);
        Step(60);
        EXPECT_FALSE(light->Enabled());
    }
}

TEST_F(ParticleTest, APoolLeavesOutWhatItHasNoEffectFor)
{
    Fill(m_pool, 2, 0.5f);
    m_pool.Initialise(nullptr);
    // Three hits meet a pool of two, so the third shows nothing.
    for (int hit = 0; hit < 3; ++hit)
        m_pool.PlayEffect(*m_target, MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
    Step(20);
    ASSERT_EQ(Shown().size(), 2u);
    const ParticleSystem* first = Shown()[0];
    EXPECT_EQ(first->Transform().Position(), Vector3(1.0f, 2.0f, 3.0f));
    Step(10);
    EXPECT_TRUE(Shown().empty());
    // Effects that are done are kept under the pool's own object and not destroyed, so the pointer
    // stays good and the effect can play again.
    EXPECT_EQ(first->GetObject()->Parent()->Name(), "Puff_Pool");
    m_pool.PlayEffect(*m_target, PARENTED);
    EXPECT_EQ(m_target->ChildCount(), 1);
}

TEST_F(ParticleTest, EffectsWithoutATimeLastAsLongAsTheirTarget)
{
    Fill(m_pool, 3, ParticleEffectPool::AsLongAsTarget);
    m_pool.Initialise(nullptr);
    // One effect for each way of attaching: the first two move with the target, the third keeps
    // the height of 2 where it began.
    for (const auto attachment : {PARENTED, MATCH_TRANSFORM, MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY})
        m_pool.PlayEffect(*m_target, attachment);
    m_target->Transform().SetPosition({0.0f, -999.0f, 0.0f});
    Step(200);
    EXPECT_EQ(std::ranges::count(Shown(), -999.0f, [](auto* shown) { return shown->Transform().Position().y; }), 2);
    // At -1000 the target counts as gone, while at -999 it did not. The two that follow it are
    // taken back, and the third plays on.
    m_target->Transform().SetPosition({0.0f, -1000.0f, 0.0f});
    Step();
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_EQ(Shown()[0]->Transform().Position().y, 2.0f);
}

TEST_F(ParticleTest, APoolPlaysListsAndTakesBackOnlyItsOwn)
{
    Fill(m_pool, 1, 0.1f);
    m_pool.Initialise(nullptr);
    SceneObject* own = m_pool.AllocateEffect();
    SceneObject* foreign = Place({});
    // own is listed twice but is one object, so the target gets two children.
    m_pool.PlayEffect(std::vector{own, foreign, own}, *m_target, PARENTED);
    EXPECT_EQ(m_target->ChildCount(), 2);
    Step(10);
    // Both leave the target for the same parent, but the foreign one is left switched on and isn't
    // added to the pool.
    EXPECT_EQ(foreign->Parent(), own->Parent());
    EXPECT_TRUE(foreign->ActiveSelf());
    // There is one copy to hand out: own came back once in spite of being listed twice, so the
    // next request gets null.
    EXPECT_EQ(m_pool.AllocateEffect(), own);
    EXPECT_EQ(m_pool.AllocateEffect(), nullptr);
    EXPECT_THAT(m_errors, testing::IsEmpty());
}

TEST_F(ParticleTest, PoolDataOnlyTellsOtherPoolsWhatToPlay)
{
    ParticleEffectPoolData data;
    engine::OverwriteFromJson(R"({"m_numEffectsPerPool": 4, "m_effectTime": 0.3})", data);
    data.SetPoolPrefab(m_effect);
    data.Initialise(nullptr, nullptr);
    m_pool.Initialise(nullptr, &data);
    // The pool shares the very same effects with the data, and its size of 4 and time of 0.3 come
    // from the JSON.
    EXPECT_EQ(&m_pool.EffectPool(), &data.EffectPool());
    EXPECT_EQ(m_pool.EffectPool().Size(), 4);
    EXPECT_EQ(m_pool.EffectTime(), 0.3f);
    data.PlayEffect(*m_target, PARENTED);
    EXPECT_TRUE(Shown().empty());

    m_pool.PlayEffect(*m_target, PARENTED);
    EXPECT_EQ(Shown().size(), 1u);
    m_pool.Cleanup();
    Step();
    m_pool.PlayEffect(*m_target, PARENTED);
    EXPECT_TRUE(Shown().empty());
}

TEST_F(ParticleTest, APlayerGoesRoundItsPoints)
{
    auto* player = Place({})->AddComponent<ParticlePlayer>();
    SetField(*player, "m_playPoints", Objects{Place({0, 0, 0}), Place({1, 0, 0}), Place({2, 0, 0})});
    player->SetParticlePrefab(m_effect);
    // Too early: before Init a request shows nothing, and Init doesn't make up for it.
    player->PlayParticleEffect();
    player->Init();
    EXPECT_TRUE(Shown().empty());
    // The fourth turn wraps from the last point to the first.
    for (const float x : {0.0f, 1.0f, 2.0f, 0.0f})
    {
        player->PlayParticleEffect();
        EXPECT_EQ(Shown().at(0)->Transform().Position().x, x);
    }
    player->PlayParticleEffectRotated(90.0f);
    EXPECT_EQ(Shown().at(0)->Transform().Forward(), Vector3::Right());
    const Ref<ParticleSystem> effect = Shown().at(0);
    player->SetEnabled(false);
    EXPECT_TRUE(Shown().empty());
    engine::Destroy(player->GetObject());
    Step(2);
    EXPECT_FALSE(effect) << "it goes with its player, wherever it was played";
}

TEST_F(ParticleTest, AutomaticFireKeepsOneEffectAFrameBehindItsPoint)
{
    // Added to the template before firing, so that the copy gets it.
    m_effect->AddComponent<FollowLastFramesLateUpdate>();
    auto* player = Place({})->AddComponent<ParticlePlayerAutomatic>();
    SetField(*player, "particlePrefab", Ref(m_system));
    SetField(*player, "attachPoint", Ref(m_target));
    player->fireAutomaticWeapon();
    Step(2);
    ASSERT_EQ(Shown().size(), 1u);
    m_target->Transform().SetPosition({1.0f, 2.0f, 9.0f});
    // The first step still shows the old z of 3, the second the new 9.
    for (const float z : {3.0f, 9.0f})
    {
        Step();
        EXPECT_EQ(Shown()[0]->Transform().Position().z, z);
    }
    player->ceaseFireAutomaticWeapon();
    // Ceasing stops the effect but leaves its object switched on, or Shown would be empty here.
    EXPECT_FALSE(Shown()[0]->IsPlaying());
}

TEST_F(ParticleTest, CloseBlowsHaveTheirOwnPoint)
{
    auto* player = Place({})->AddComponent<ParticlePlayerMelee>();
    SceneObject* close = Place({});
    SetField(*player, "particlePrefab", Objects(3, m_effect));
    SetField(*player, "attachPoint", Objects{m_target, close});
    // The close blow uses the second point, and the other two share the first.
    for (const char* blow : {"meleeParticlesClose", "meleeParticlesMedium", "meleeParticlesFar"})
        engine::Send(*player->GetObject(), blow);
    EXPECT_EQ(close->ChildCount(), 1);
    EXPECT_EQ(m_target->ChildCount(), 2);
}

TEST_F(ParticleTest, CutscenesNameTheirEffects)
{
    auto* player = Place({})->AddComponent<CutsceneParticlePlayer>();
    SetField(*player, "m_particleDefintions",
             std::vector<CutsceneParticlePlayer::ParticleDefinition>{{"Smoke", {m_system}}});
    // Stopped first, so that not playing after the wrong name means that nothing was started.
    player->StopParticleEffect("Smoke");
    // Names are compared with their case: smoke isn't Smoke, and is reported.
    player->PlayParticleEffect("smoke");
    EXPECT_FALSE(m_system->IsPlaying());
    EXPECT_THAT(m_errors, testing::ElementsAre(testing::HasSubstr("CutsceneParticlePlayer - failed to play smoke")));
    player->PlayParticleEffect("Smoke");
    // The listed system is played itself, not a copy of it.
    EXPECT_TRUE(m_system->IsPlaying());
}

} // namespace
