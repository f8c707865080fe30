/*
 * Tests beams and the displays of remaining rounds step by step. The beam tests set up the fields
 * by name, let time pass and look at the points of the line that the beam fills. The round tests
 * set the loaded and stored counts, call the display's methods directly and read the visible
 * objects as a row of signs. A change of count alone is never checked: a call to the display or a
 * shot comes in between.
 */
#include "WeaponFixture.h"

#include "engine/events/Binding.h"
#include "engine/picture/LineRenderer.h"
#include "support/Fields.h"
#include "weapons/beams/BeamComponent.h"
#include "weapons/beams/BeamEffect.h"
#include "weapons/beams/SimpleBeams.h"
#include "weapons/rounds/QuiverComponent.h"
#include "weapons/rounds/ShellDisplayComponent.h"
#include "weapons/rounds/ShellDisplayRevolverComponent.h"
#include "weapons/rounds/SpecialRoundComponent.h"

namespace
{

/// A beam of forty points from the origin, that grows in a second.
class BeamTest : public WeaponTest
{
protected:
    BeamTest()
    {
        engine::SceneObject* muzzle = AddTarget({});
        m_line = muzzle->AddComponent<engine::LineRenderer>();
        m_beam = muzzle->AddComponent<BeamEffect>();
        BeamEffect::BeamData strand;
        strand.DispertionPointAmount = 40;
        strand.DispertionDensityPerUnit = 8;
        strand.LineRenderer = m_line;
        strand.Origin = muzzle;
        SetField(*m_beam, "m_beams", std::vector{strand});
        // Forty points in one second make ten points for each step of 0.25.
        SetField(*m_beam, "m_beamGrowthTime", 1.0f);
        SetField(*m_beam, "m_beamTransitionSpeed", 100.0f);
    }

    engine::LineRenderer* m_line;
    BeamEffect* m_beam;
};

class RoundDisplayTest : public WeaponTest
{
protected:
    RoundDisplayTest()
    {
        MakeWeapon(R"("m_ammoData": {"m_active": true, "m_ammoPerClip": 4, "m_maxAmmo": 20})");
        Rounds().SetAmmoCount(4);
        // The clip holds four; the two spare objects would reveal a display that shows too many.
        for (int index = 0; index < 6; ++index)
        {
            m_objects.push_back(AddTarget({}));
            m_renderers.push_back(m_objects.back()->AddComponent<engine::LineRenderer>());
        }
    }
    /// As "##....".
    std::string Shown() const
    {
        std::string shown;
        // Covers both ways of hiding, by an inactive object and by a disabled renderer, as the
        // displays are given either kind.
        for (const auto& renderer : m_renderers)
            shown += renderer->ActiveAndEnabled() ? '#' : '.';
        return shown;
    }

    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using Renderers = std::vector<engine::Ref<engine::Renderer>>;
    Objects m_objects;
    Renderers m_renderers;
};

} // namespace

TEST_F(BeamTest, GrowsFromTheMuzzleAndRetreatsIntoItsEnd)
{
    m_beam->ActivateBeam(nullptr, 0.75f);
    Step(1, 0.25f);
    EXPECT_EQ(m_line->PointCount(), 0) << "it has nowhere to go";
    m_beam->SetBeamTarget(AddTarget({0.0f, 0.0f, 10.0f})); // counts as a frame
    // Half a second has passed, the step without a target included, so 40 * 0.5 = 20 points are
    // there.
    ASSERT_EQ(m_line->PointCount(), 20);
    EXPECT_EQ(m_line->Point(0).z, 0.0f);

    // Growth goes on from 20 points and stops at 40; begun anew, it would reach only 30 in the
    // next three steps.
    m_beam->ActivateBeam(nullptr, 1.0f); // only the time begins anew
    Step(3, 0.25f);
    EXPECT_EQ(m_line->PointCount(), 40);
    EXPECT_TRUE(m_beam->IsAttachedToTarget());

    Step(1, 0.25f);
    EXPECT_TRUE(m_beam->IsBeamRetreating() && m_beam->Target());
    // The new duration of one second is used up. Each step now takes ten points away at the
    // muzzle's end, so the first point has left the origin.
    EXPECT_EQ(m_line->PointCount(), 30);
    EXPECT_GT(m_line->Point(0).z, 0.0f);
    Step(3, 0.25f);
    EXPECT_EQ(m_line->PointCount(), 0);
    EXPECT_FALSE(m_beam->Target());
}

TEST_F(BeamTest, EndsWithTheTriggerUnlessItHasATimeOfItsOwn)
{
    // A negative duration means that the beam has no time of its own and ends on release. No time
    // passes in between, so the two seconds cannot have run out.
    for (const float duration : {-1.0f, 2.0f})
    {
        MakeWeapon(R"("m_targetDamageData": {"m_active": true})");
        auto& beam = Attach<BeamComponent>();
        SetField(beam, "m_beam", engine::Ref<BeamEffect>(m_beam));
        beam.SetDuration(duration);
        m_weapon->Trigger(false);
        EXPECT_TRUE(beam.BeamActive());
        m_weapon->OnTriggerReleased();
        EXPECT_EQ(beam.BeamActive(), duration > 0.0f);
    }
}

TEST_F(BeamTest, AlongBonesItGrowsFromTheFirstAndRetreatsIntoTheLast)
{
    auto& beam = *m_line->GetObject()->AddComponent<BeamEffectControlled>();
    BeamEffect::BeamData strand;
    strand.LineRenderer = m_line;
    std::vector<engine::Ref<engine::SceneObject>> bones;
    for (const float z : {1.0f, 2.0f, 3.0f, 4.0f})
        bones.push_back(AddTarget({0.0f, 0.0f, z}));
    SetField(beam, "m_beams", std::vector{strand});
    SetField(beam, "m_bones", bones);
    SetField(beam, "m_beamGrowthTime", 1.0f);

    for (const bool active : {true, false})
    {
        beam.SetBeamActive(active);
        Step(2, 0.25f);
        ASSERT_EQ(m_line->PointCount(), 2);
        // Growing keeps the first bone in front. Retreating removes points from the front, so
        // after half a second the bones at 3 and 4 are left.
        EXPECT_EQ(m_line->Point(0).z, active ? 1.0f : 3.0f);
        // A restart here would leave two points again after the next two steps, instead of four or
        // none.
        beam.SetBeamActive(active); // changes nothing
        Step(2, 0.25f);
        EXPECT_EQ(m_line->PointCount(), active ? 4 : 0);
    }
}

TEST_F(BeamTest, ACalmOneBendsToItsTargetUntilThePlayerIsPastIt)
{
    auto& beam = *m_line->GetObject()->AddComponent<BeamEffectsTemp>();
    SetField(beam, "m_line", engine::Ref<engine::LineRenderer>(m_line));
    m_line->SetPointCount(4);
    beam.ActiveateBeam(m_line->GetObject(), -1.0f);
    Step();
    EXPECT_EQ(m_line->Point(1), engine::Vector3(0.0f, 0.0f, 45.0f));

    engine::SceneObject* target = AddTarget({4.0f, 0.0f, 8.0f});
    ASSERT_TRUE(engine::CallByName(beam, "SetBeamTarget", target));
    // A straight line to the target would pass through (2, 0, 4); the smaller z is the bend.
    EXPECT_EQ(m_line->Point(2), engine::Vector3(2.0f, 0.0f, 2.0f));
    // Now the target lies behind the origin, where the beam starts, and the line is switched off
    // altogether.
    target->Transform().SetPosition({4.0f, 0.0f, -1.0f});
    Step();
    EXPECT_FALSE(m_line->Enabled());
}

TEST_F(RoundDisplayTest, ShellsGoFromTheFirstAndComeBackAsFarAsThereAreAny)
{
    auto& shells = Attach<ShellDisplayComponent>();
    SetField(shells, "m_shellObjects", m_objects);
    shells.OnEquip();
    EXPECT_EQ(Shown(), "####..");
    Rounds().SetAmmoCount(1);
    shells.OnEquip();
    shells.RefreshShellState();
    // Three of four rounds are gone and the first places empty first, so the remaining shell is in
    // the fourth.
    EXPECT_EQ(Shown(), "...#..");
    Rounds().SetAmmoCount(0);
    Rounds().SetAmmoStored(3);
    shells.ReloadShells();
    // Nothing is loaded and three are stored, less than a full clip, so three shells come back,
    // counted from the first place.
    EXPECT_EQ(Shown(), "###...");
}

TEST_F(RoundDisplayTest, ADrumKeepsItsCasesUntilTheyAreThrownOut)
{
    auto& drum = Attach<ShellDisplayRevolverComponent>();
    SetField(drum, "m_shellObjects", m_renderers);
    Step();
    Rounds().SetAmmoCount(0);
    Rounds().SetAmmoStored(2);
    drum.ReloadStart();
    // The clip is already empty, yet the four cases remain until ResetDisplay, which then shows
    // the two stored rounds.
    EXPECT_EQ(Shown(), "####..");
    drum.ResetDisplay();
    EXPECT_EQ(Shown(), "##....");
}

TEST_F(RoundDisplayTest, AQuiverCountsDownFromWhatItHolds)
{
    auto& quiver = Attach<QuiverComponent>();
    SetField(quiver, "m_arrowObjects", m_objects);
    Rounds().SetAmmoStored(10);
    quiver.OnEquip();
    quiver.ReloadFinished();
    // The row is read once after both calls, so it does not tell what OnEquip shows by itself.
    EXPECT_EQ(Shown(), "###...");
}

TEST_F(RoundDisplayTest, SpecialRoundsComeAtTheirSpacingWhateverIsHit)
{
    auto& special = Attach<SpecialRoundComponent>(
        R"({"m_minRangeStartValue": 3, "m_minRangeEndValue": 3, "m_maxRangeStartValue": 4, "m_maxRangeEndValue": 4})");
    SetField(special, "m_bulletRenderers", m_renderers);
    // From 0 the count returns to 2, so every third shot is special: the spacing is the lower
    // bound 3, and the upper bound 4 is not reached.
    for (const int expected : {1, 0, 2})
    {
        m_weapon->Trigger(false);
        EXPECT_EQ(special.ShotsToSpecial(), expected);
    }
    // Three shots from a clip of four leave one round, so two renderers are lit.
    EXPECT_EQ(Shown(), "##....") << "one more than the clip holds";
}
