/*
 * Checks how a weapon's model moves and shines: animator states and clip receivers, glows, texture
 * offsets and particles. The fixture builds a weapon first and then puts a renderer and an
 * animator on its model. A test attaches one component or calls a state behaviour by hand, steps
 * frames of a chosen length and reads back animator parameters or material values. A weapon test
 * here must not call MakeWeapon again, because that destroys the model and leaves the fixture's
 * pointers behind.
 */
#include "WeaponFixture.h"

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/time/Time.h"
#include "graphics/camera/GhostGlow.h"
#include "graphics/models/FlipbookTexture.h"
#include "support/Fields.h"
#include "weapons/flashes/WeaponParicleEffects.h"
#include "weapons/glows/EmissionGlowComponent.h"
#include "weapons/glows/HeatGlows.h"
#include "weapons/models/AnimationReceivers.h"
#include "weapons/models/MeshIdentifier.h"
#include "weapons/models/StateTools.h"
#include "weapons/models/UVAnimatorComponent.h"
#include "weapons/models/WeaponStateBehaviours.h"

#include <gmock/gmock.h>

namespace
{

class WeaponModelTest : public WeaponTest
{
protected:
    WeaponModelTest()
    {
        MakeWeapon(R"("m_ammoData": {"m_active": true})");
        m_renderer = m_model->AddComponent<engine::MeshRenderer>();
        engine::OverwriteFromJson(R"({"bools": {"Open": false}, "ints": {"ReloadCount": 0}, "floats": {"Rounds": 0},
            "triggers": ["Reload"], "states": {"Idle": {}}})",
                                  m_controller);
        m_animator = m_model->AddComponent<engine::Animator>();
        m_animator->SetController(&m_controller);
    }
    // The animator was given the address of m_controller, and members die before the base fixture
    // cleans up, so the model has to go here.
    ~WeaponModelTest() override { engine::DestroyNow(m_model.get()); }

    template <typename Behaviour>
    static Behaviour Make(std::string_view fields)
    {
        Behaviour behaviour;
        engine::OverwriteFromJson(fields, behaviour);
        return behaviour;
    }
    engine::Vector4 MaterialValue(const char* name) const { return m_renderer->OwnMaterial().Values().GetVector(name); }

    engine::AnimatorController m_controller;
    engine::Animator* m_animator;
    engine::Ref<engine::Renderer> m_renderer;
};

} // namespace

TEST_F(WeaponModelTest, AStateCallsOnceInEachLoopAndAgainWhenItIsEnteredAnew)
{
    int calls = 0;
    std::vector<engine::BindingList> events(1);
    events[0].AddListener(m_model.get(), [&](const engine::Argument&) { ++calls; });
    SetField(*m_model->AddComponent<AnimationTriggerEvent>(), "m_events", std::move(events));
    auto caller = Make<EventCallerBehaviour>(R"({"m_callTime": 0.5, "m_methodName": "TriggerEvent"})");

    caller.OnStateEnter(*m_animator, {});
    // With a call time of 0.5, the whole part of the time counts finished loops: 0.5 makes the
    // first call, 0.9 adds none, 1.2 is too early in the second loop, 1.6 makes the second call
    // and 2.7 the third.
    for (const auto& [time, expected] : {std::pair{0.4f, 0}, {0.5f, 1}, {0.9f, 1}, {1.2f, 1}, {1.6f, 2}, {2.7f, 3}})
    {
        caller.OnStateUpdate(*m_animator, {.name = {}, .normalisedTime = time});
        EXPECT_EQ(calls, expected) << time;
    }
    // Entering forgets the loops already called, or 0.6 would count as part of a loop long done.
    caller.OnStateEnter(*m_animator, {});
    caller.OnStateUpdate(*m_animator, {.name = {}, .normalisedTime = 0.6f});
    EXPECT_EQ(calls, 4);
}

TEST_F(WeaponModelTest, AStateSwitchesItsAnimatorOffWithItsSecondUpdate)
{
    AnimDisableOnEnterBehaviour state;
    state.OnStateEnter(*m_animator, {});
    state.OnStateUpdate(*m_animator, {});
    EXPECT_TRUE(m_animator->Enabled());
    state.OnStateUpdate(*m_animator, {});
    EXPECT_FALSE(m_animator->Enabled());
}

TEST_F(WeaponModelTest, AReloadOfTwoRoundsATurnUsesItsCountUp)
{
    auto state = Make<DivergentAnimationReloadBehaviour>(R"({"m_ammoAddedInAnimation": 2})");
    m_animator->SetInt("ReloadCount", 5);
    // Each entry takes off two: 5 becomes 3, then 1, and then 0, since the count stops there and
    // does not become -1.
    for (const int left : {3, 1, 0})
    {
        state.OnStateEnter(*m_animator, {});
        EXPECT_EQ(m_animator->GetInt("ReloadCount"), left);
    }
}

TEST_F(WeaponModelTest, ClipsSetParametersByText)
{
    auto& parameters = *m_model->AddComponent<AnimatorParameterController>();
    // The text is a name and a value around a colon. A number other than 0 switches on, and so
    // does the word true in capitals.
    for (const auto& [text, open] : {std::pair{"Open:2", true}, {"Open:0", false}, {"Open:TRUE", true}})
    {
        parameters.SetBool(text);
        EXPECT_EQ(m_animator->GetBool("Open"), open) << text;
    }
    m_errors.clear();
    parameters.SetFloat("Rounds:1.5");
    parameters.SetFloat("Rounds:many");
    parameters.SetBool("Open");
    EXPECT_EQ(m_animator->GetFloat("Rounds"), 1.5f);
    EXPECT_THAT(std::exchange(m_errors, {}),
                testing::ElementsAre("Invalid data passed to SetFloat by anim event: Rounds:many",
                                     "Invalid data passed to SetBool by anim event: Open"));
}

TEST_F(WeaponModelTest, ADiscreteGlowFollowsItsMarkWhichOutlastsASwap)
{
    auto& glow = Attach<HeatingGlowDiscreteComponent>(
        R"({"m_maxGlowValue": 2, "m_coolingPercentRate": 0, "m_heatCurve": {"linear": [[0, 0], [1, 1]]}})");
    SetField(glow, "m_meshRenderer", m_renderer);
    m_weapon->Trigger(false);
    Step(1, 0.05f);
    EXPECT_FLOAT_EQ(MaterialValue("_EmissionColor").w, 1.0f);
    glow.OnUnequip();
    // Unequipping drops the heating to 0 at once, yet the glow climbs on to 2 over the next three
    // steps, so its mark is kept apart from the heating.
    EXPECT_EQ(glow.CurrentHeating(), 0.0f);
    Step(3, 0.05f);
    EXPECT_FLOAT_EQ(MaterialValue("_EmissionColor").x, 2.0f);
}

TEST_F(WeaponModelTest, ABandOfLightBeginsAnewWithEachShotAndLeavesTheMaterialAlone)
{
    auto& meshes = *m_model->AddComponent<ScanningEmissionMeshIdentifier>();
    SetField(meshes, "m_weaponRenders", MeshIdentifier::Renderers{m_renderer});
    auto& glow = Attach<EmissionGlowComponent>(
        R"({"m_colorEmissionDuration": 1, "m_colorEmissionAnimationCurve": {"linear": [[0, 0], [1, 1]]}})");
    const auto band = [&] { return m_renderer->Values().GetFloat("_EffectDisplacement"); };
    EXPECT_EQ(band(), -5.0f);
    glow.WeaponAction(false);
    Step(5, 0.1f);
    EXPECT_GT(band(), 0.45f);
    glow.WeaponAction(false);
    // The new band stands at 0.1 without another step, one frame of 0.1 seconds into its curve,
    // and not near 0.6 as if the old one had gone on.
    EXPECT_NEAR(band(), 0.1f, 0.001f);
    glow.OnUnequip();
    Step(1, 0.1f);
    EXPECT_EQ(band(), -5.0f);
    EXPECT_EQ(m_renderer->SharedMaterial(), nullptr);

    meshes.ClearMaterials("_EffectDisplacement", 2.0f, true);
    meshes.UpdateWeaponMaterial("_EffectDisplacement", 3.0f);
    EXPECT_EQ(band(), 2.0f);
    EXPECT_FALSE(m_renderer->Values().Has("_WaveFrequency"));
}

TEST_F(WeaponModelTest, AChainRunsRoundInBothDirections)
{
    // Offsets are kept between 0 and 1: idling gives 0 - 0.25, which wraps to 0.75, and firing
    // adds 2 * 0.25 to make 1.25, which wraps to 0.25.
    auto& chain = Attach<UVAnimatorComponent>(R"({"m_idleSpeed": -1, "m_fireSpeed": 2})");
    SetField(chain, "m_render", m_renderer);
    chain.OnEquip();
    Step(1, 0.25f);
    EXPECT_FLOAT_EQ(MaterialValue("_MainTex_ST").w, 0.75f);
    chain.WeaponAction(false);
    Step(1, 0.25f);
    EXPECT_FLOAT_EQ(MaterialValue("_MainTex_ST").w, 0.25f);
}

TEST_F(WeaponModelTest, AFlipbookWithoutALoopStopsOnItsLastPicture)
{
    engine::OverwriteFromJson(R"({"picsPerX": 4, "picsPerY": 4, "flipOn": true})",
                              *m_model->AddComponent<FlipbookTextureNonShared>());
    Step(45, 0.02f);
    EXPECT_EQ(MaterialValue("_MainTex_ST").z, 0.75f);
    EXPECT_EQ(MaterialValue("_MainTex_ST").w, 0.0f);
}

TEST_F(WeaponModelTest, ParticlesOfOneModeRefuseAWeaponWithoutModes)
{
    // The fixture's weapon has only an ammunition record. The throw leaves Attach before the
    // component joins the weapon's list.
    EXPECT_THROW(Attach<OnSecondaryFireParticleComponent>(R"({"m_attachParticlesToParent": false})"),
                 base::InvalidOperationError);
}

TEST(GhostGlow, FadesThroughTheFogAndNotAtAllInOneWithoutDepth)
{
    // Half way from 10 to 50 the line z * depth + w gives a half. Equal borders leave no span to
    // divide by, and z = 0 with w = 1 then gives 1 at every depth.
    const engine::Vector4 fade = GhostGlowPostProcess::FogFade(10.0f, 50.0f);
    EXPECT_FLOAT_EQ(30.0f * fade.z + fade.w, 0.5f);
    EXPECT_EQ(GhostGlowPostProcess::FogFade(20.0f, 20.0f), engine::Vector4(0.0f, 0.0f, 0.0f, 1.0f));
}
