// What weapons do to a zombie besides hurting it.

#include "ArmedRun.h"

#include "engine/data/ObjectJson.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/LineRenderer.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/Picture.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "graphics/lines/ElectricArcEffect.h"
#include "graphics/lines/LineTracer.h"
#include "player/input/PlayerInputTap.h"
#include "presentation/sound/Audio.h"
#include "profile/SpecialAmmoHelpers.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/beams/BeamEffect.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/damage/DisableZombieObjPostDmgComponent.h"
#include "weapons/damage/ElectricArcChainedComponent.h"
#include "weapons/damage/FatalGibbingComponent.h"
#include "weapons/damage/PerforatorComponent.h"
#include "weapons/rounds/SpecialRoundEveryReloadComponent.h"
#include "weapons/slicing/SlicerComponent.h"
#include "zombies/ZombieDamage.h"
#include "zombies/ZombieManager.h"
#include "zombies/gore/ZombieWoundController.h"

using engine::SceneObject;
using engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// The player stands, and so do the zombies that the test puts before them.
class AfterHitTest : public ArmedRunTest
{
protected:
    // Runs after every test of this class, so an error message that nobody asked for fails the
    // test. A test that provokes one has to take it out of m_errors first.
    ~AfterHitTest() override { EXPECT_THAT(m_errors, IsEmpty()); }

    // The pistol goes into the second slot. With movement switched off the distances given to
    // Spawn stay true, and two seconds pass before the test goes on.
    void Take(std::string_view weapon)
    {
        StartRun(weapon, Pistol);
        Game().PlayerMovement->SetEnabled(false);
        Wait(2.0f);
    }
    // Means what is in hand at the moment, so a reference to a component must be taken before the
    // weapon changes if it is needed afterwards.
    static WeaponBehaviour& Weapon() { return *Attack().EquippedWeapon(); }

    // Gives the weapon in hand one more component. The fields are written before Init, so that it
    // starts with them, and the component then joins WeaponComponents(), the list of those that
    // belong to the weapon.
    template <typename Kind>
    static Kind& Attach(std::string_view fields)
    {
        Kind* component = Weapon().WeaponModel->AddComponent<Kind>();
        engine::OverwriteFromJson(fields, *component);
        component->Init(&Weapon(), nullptr);
        Weapon().WeaponComponents().push_back(component);
        return *component;
    }
    // Places a zombie relative to the player's present position. The chances are overridden so
    // that nothing is left to luck: 1.1 is above any roll up to 1 and makes it lie, 0 makes it
    // stand.
    static ZombieBehaviour& Spawn(float ahead, float aside = 0.0f, bool lies = false)
    {
        ZombieSpawnData wanted;
        wanted.NewZombiePos = Weapon().PlayerPhysics->Transform().Position() + Vector3(aside, 0.0f, ahead);
        wanted.ZombieProx = ZombieProxy::Easy;
        wanted.LyingDownChanceOverride = lies ? 1.1f : 0.0f;
        wanted.EatingChanceOverride = 0.0f;
        auto& zombie = *Game().ZombieManager->SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
        zombie.SetMovementPaused(true);
        return zombie;
    }
    // Goes past aiming and firing straight to the damage component. The tests take true to mean
    // that this hit killed.
    static bool Hit(const ZombieBehaviour& zombie, float damage)
    {
        return Weapon().GetComponent<DamageTargetComponent>()->DamageZombie(zombie.GetObject(), 0, damage);
    }
    /// Pulls the trigger once, and tells how often the zombie's death is reported in the second that follows.
    int ReportsOfAShotAt(const ZombieBehaviour& zombie)
    {
        int reports = 0;
        const auto count = [&](const PlayerAttack::Kills& kills) {
            for (const PlayerAttack::ZombieKillData& kill : kills)
                reports += kill.m_zombie == zombie.GetObject();
        };
        // Deaths are told in two ways, with the shot itself or later by OnZombieKilled. Both feed
        // one counter, so a zombie reported by both gives 2.
        const auto byShot =
            Attack().OnBulletFiredEvent.Add([&](bool, auto*, const auto& kills, bool) { count(kills); });
        const auto later = Attack().OnZombieKilled.Add([&](auto*, const auto& kills) { count(kills); });
        Step(5);
        m_hands->Attacking = true;
        Step(2);
        m_hands->Attacking = false;
        Wait(1.0f);
        return reports;
    }
    static const engine::Material* Overlay(const ZombieBehaviour& zombie, std::string_view name)
    {
        for (const auto& material : zombie.GetBodyMeshRenderer()->SharedMaterials())
            if (material && material->Name() == name)
                return material.get();
        return nullptr;
    }
    static int OpenWounds(const ZombieBehaviour& zombie)
    {
        const auto wounds = zombie.GetObject()->FindBelowByName("Holes")->Children();
        return static_cast<int>(std::ranges::count_if(wounds, &SceneObject::ActiveSelf));
    }
};

} // namespace

TEST_F(AfterHitTest, AnArcWeakensWithDepthAndNeverHeals)
{
    Take("Lineman");
    ChainedStrikeData strike;
    strike.m_maxNumberOfJumps = 5;
    strike.m_maxJumpDistance = 3.0f;
    auto& arc = *Weapon().GetComponent<ElectricArcChainedComponent>();
    arc.SetData(&strike);
    // With jumps of at most 3, struck reaches left at 1.2 and behind at 2.0. It could reach beside
    // at 2.5 too, but behind is just 1.2 from it and becomes the source, while the depth stays 1.
    // deeper is 4.6 from struck and 2.6 from behind, hence depth 2; afar is 5.4 from deeper and
    // stays out.
    const ZombieBehaviour &struck = Spawn(6.0f), &left = Spawn(6.0f, -1.2f), &behind = Spawn(8.0f),
                          &beside = Spawn(8.2f, 1.2f), &deeper = Spawn(10.6f), &afar = Spawn(16.0f);

    std::vector<std::tuple<SceneObject*, SceneObject*, int>> jumps;
    for (const auto& hit : arc.FindTargets(*struck.GetObject()))
        jumps.emplace_back(hit.Source.get(), hit.Target.get(), hit.Depth);
    const auto jump = [](const ZombieBehaviour& from, const ZombieBehaviour& to, int depth) {
        return std::tuple(from.GetObject(), to.GetObject(), depth);
    };
    EXPECT_THAT(jumps, ElementsAre(jump(struck, left, 1), jump(struck, behind, 1), jump(behind, beside, 1),
                                   jump(behind, deeper, 2)));

    const float leftBefore = left.CurrentHealth(), deeperBefore = deeper.CurrentHealth();
    // The current takes time to travel, so left is not stunned at once. At depth 1 it loses 6 of
    // the 20; at depth 2 no damage is left, yet deeper is stunned. A share that went on falling
    // below zero would add health there.
    Hit(struck, 20.0f);
    EXPECT_TRUE(struck.Stunned() && Overlay(struck, "Current"));
    EXPECT_FALSE(left.Stunned());
    ASSERT_TRUE(StepUntil([&] { return deeper.Stunned(); }));
    EXPECT_TRUE(engine::FindComponent<ElectricArcEffect>());
    EXPECT_TRUE(Audio::IsEventActive("SFX/Weapon/Lineman/Zap", Weapon().PlayerPhysics.get()));
    EXPECT_NEAR(leftBefore - left.CurrentHealth(), 6.0f, 0.01f);
    EXPECT_EQ(deeper.CurrentHealth(), deeperBefore);
    EXPECT_FALSE(afar.Stunned());
    Wait(1.2f);
    for (const ZombieBehaviour* zombie : {&struck, &left, &deeper})
        EXPECT_FALSE(zombie->Stunned() || Overlay(*zombie, "Current"));
    EXPECT_FALSE(engine::FindComponent<ElectricArcEffect>());

    EXPECT_TRUE(Hit(struck, 200.0f));
    // left dies after the kill of struck has started a new arc and before any frame has passed.
    // The chain must still get through to deeper, without putting a stun on the two dead.
    Game().ZombieDamage->KillZombie(*left.GetObject());
    ASSERT_TRUE(StepUntil([&] { return deeper.Stunned(); })) << "a kill chains too";
    EXPECT_FALSE(struck.Stunned() || left.Stunned()) << "the dead stay down";
}

TEST_F(AfterHitTest, AnArcRunsAlongAWholeRow)
{
    Take("Lineman");
    ChainedStrikeData strike;
    strike.m_maxNumberOfJumps = 10;
    strike.m_maxJumpDistance = 7.0f;
    auto& arc = *Weapon().GetComponent<ElectricArcChainedComponent>();
    arc.SetData(&strike);
    // The gaps of 5 fit into a jump of 7, but two gaps make 10, so each zombie can be reached just
    // from its neighbour and the depth grows by one every time.
    SceneObject* row[] = {Spawn(3.0f).GetObject(), Spawn(8.0f).GetObject(), Spawn(13.0f).GetObject(),
                          Spawn(18.0f).GetObject()};
    std::vector<std::pair<SceneObject*, int>> reached;
    for (const auto& hit : arc.FindTargets(*row[0]))
        reached.emplace_back(hit.Target.get(), hit.Depth);
    EXPECT_THAT(reached, ElementsAre(std::pair(row[1], 1), std::pair(row[2], 2), std::pair(row[3], 3)));
}

TEST_F(AfterHitTest, WhomAnArcStartsFromIsCountedOnce)
{
    Take("Lineman");
    const ZombieBehaviour &struck = Spawn(6.0f), &next = Spawn(9.0f, 3.0f);
    const float before = next.CurrentHealth();
    EXPECT_EQ(ReportsOfAShotAt(struck), 1);
    EXPECT_LT(next.CurrentHealth(), before);
}

TEST_F(AfterHitTest, ABurnSpreadsOnceAndTheFirstStunEndsAll)
{
    Take("Stoker");
    const ZombieBehaviour& zombie = Spawn(6.0f);
    const float stun = Weapon().LevelDefinition().m_componentLoader.m_flamethrowerConeData.m_flameStunTime;
    const auto unburnt = [&] { return Overlay(zombie, "Burn")->Values().GetFloat("_Threshold"); };
    Hit(zombie, 1.0f);
    // The stun runs from the first hit. The second comes at 0.6 of its length and finds the zombie
    // still stunned; after another 0.6 the sum is 1.2, so a stun restarted by the second hit would
    // still be going on here.
    Wait(stun * 0.6f);
    Hit(zombie, 1.0f);
    EXPECT_TRUE(zombie.Stunned());
    Wait(stun * 0.6f);
    EXPECT_FALSE(zombie.Stunned());
    Wait(2.0f);
    EXPECT_LT(unburnt(), 0.05f);
    Hit(zombie, 1.0f);
    Step(3);
    EXPECT_LT(unburnt(), 0.05f) << "it does not begin anew";
}

TEST_F(AfterHitTest, AShockEndsAlsoForWhoeverDropsFromAbove)
{
    Take("Lineman");
    World()->m_levelDefinitionHeader->m_zombieStandUpOverride = ZombieAnimationOverrides::Falling;
    ZombieBehaviour& zombie = Spawn(30.0f, 0.0f, true);
    Wait(3.0f); // nothing can touch it before
    Hit(zombie, 1.0f);
    EXPECT_TRUE(zombie.Stunned());
    // The shot makes the stunned zombie begin its drop, and during it nobody can interact with it.
    // The shock must end all the same within three seconds.
    zombie.OnBulletFired(50.0f);
    EXPECT_FALSE(zombie.CanInteractWith());
    Wait(3.0f);
    EXPECT_FALSE(zombie.Stunned());
}

TEST_F(AfterHitTest, OneWhoIsThrownKnocksOverThoseBehindEachOnce)
{
    Take("Blacksmith");
    const ZombieBehaviour &thrown = Spawn(8.0f), &middle = Spawn(10.0f, 0.3f), &side = Spawn(12.0f, -0.7f),
                          &safe = Spawn(10.0f, 4.0f);
    std::vector<SceneObject*> counted;
    // Every knock is a report of its own, and the first dead of each is noted, so a zombie struck
    // twice would appear twice. The order follows the distance, 10 then 12.
    Game().ZombieDamage->OnZombiesExploded.Add(
        m_hands.get(), [&](const WeaponTargets& dead, auto, WeaponBehaviour*) { counted.push_back(dead.at(0).get()); });
    EXPECT_TRUE(Hit(thrown, 1000.0f));
    Wait(1.5f);
    EXPECT_THAT(counted, ElementsAre(middle.GetObject(), side.GetObject()));
    EXPECT_FALSE(safe.IsDead());
}

TEST_F(AfterHitTest, TheDeadVanishOrBurstOnlyAfterTheHitsThatAskForIt)
{
    Take(Rifle);
    Attach<FatalGibbingComponent>(R"({"m_criticalsOnly": true})");
    Attach<DisableZombieObjPostDmgComponent>(R"({"m_delay": 0.5, "m_damageInfoConditionData":
        {"m_damageInfoConditions": [{"m_damageInfoType": "Fatal", "m_boolValue": true}]}})");
    SceneObject &hurt = *Spawn(6.0f).GetObject(), &dead = *Spawn(8.0f).GetObject(), &burst = *Spawn(9.0f).GetObject();
    // Reports a hit without dealing damage, so that the two flags can be combined freely. Critical
    // alone changes nothing, fatal alone hides the body after the half second, and both together
    // burst it at once.
    const auto tell = [](SceneObject& target, bool critical, bool fatal) {
        DamageInfo hit;
        hit.isCriticalHit = critical;
        hit.fatal = fatal;
        hit.weapon = &Weapon();
        Weapon().PostZombieDamaged(target, hit);
    };
    tell(hurt, true, false);
    tell(dead, false, true);
    tell(burst, true, true);
    EXPECT_TRUE(dead.ActiveSelf());
    EXPECT_FALSE(burst.ActiveSelf());
    Wait(0.6f);
    EXPECT_TRUE(hurt.ActiveSelf());
    EXPECT_FALSE(dead.ActiveSelf());
}

TEST_F(AfterHitTest, WoundsOpenFromAfarAndTheNearAreThrown)
{
    Take(Rifle);
    auto& perforator = Attach<PerforatorComponent>(R"({
        "m_woundSettings": [{"m_woundGroupName": "Holes", "m_allowedForNonlethalDamage": true}],
        "m_pointBlankDeathAnims": [{"AnimationSetName": "Thrown"}],
        "m_distributionOverDistance": {"m_mode": "TwoCurves", "m_curveMin": [[5, 0]], "m_curveMax": [[0, 0.6]]}})");
    const ZombieBehaviour &near = Spawn(3.0f), &far = Spawn(9.0f);
    for (const ZombieBehaviour* zombie : {&near, &far})
    {
        zombie->GetObject()->SetName("Walker01(Clone)");
        zombie->GetComponent<ZombieWoundController>()->LoadWoundGroup("Holes");
        Hit(*zombie, 1.0f);
    }
    EXPECT_EQ(OpenWounds(near), 0);
    EXPECT_EQ(OpenWounds(far), 3) << "0.6 of four, rounded up";
    DamageInfo hit;
    perforator.TargetDamaged(*near.GetObject(), hit);
    EXPECT_EQ(hit.deathAnimation, "Thrown");

    auto& wounds = *far.GetComponent<ZombieWoundController>();
    // Two wounds are asked for with one of the four left, so the second entry is null. The result
    // does its work when an entry is read: the count is still 3 before more[0] is touched.
    auto more = wounds.EnableRandomWound("Holes", 2);
    EXPECT_EQ(OpenWounds(far), 3) << "not before they are read";
    EXPECT_EQ(more[0]->Parent(), far.Chest());
    EXPECT_EQ(more[1], nullptr);
    EXPECT_TRUE(wounds.EnableRandomWound("Bites", 2).empty());

    wounds.LoadWoundGroup("Bites");
    EXPECT_THAT(std::exchange(m_errors, {}), ElementsAre(testing::HasSubstr("Wounds/Walker01/Bites\"")));
}

TEST_F(AfterHitTest, OneRoundOfEachDrumTurnsAnybodyToDust)
{
    Take("Bellringer");
    const auto& round = *Weapon().GetComponent<SpecialRoundEveryReloadComponent>();
    EXPECT_EQ(Weapon().AmmoCount() + Weapon().AmmoStored(), 6);
    Weapon().AmmoComponent()->SetAmmoStored(12);
    for (int drum = 0; drum < 2; ++drum)
    {
        // Counted from the first shot of the drum, so it is read after the reload and before
        // anything is fired. The shot with this index is the special one.
        const int special = round.ShotsToSpecial();
        for (int shot = 0; shot < 6; ++shot)
        {
            const ZombieBehaviour& zombie = Spawn(8.0f + static_cast<float>(shot));
            Hit(zombie, 1.0f);
            EXPECT_EQ(zombie.IsDead(), shot == special);
            EXPECT_NE(zombie.GetBodyMeshRenderer()->Enabled(), shot == special);
            // The hit has been dealt above. Without targets the trigger just spends the round and
            // moves the drum on.
            Weapon().SetTargets({}, {});
            Weapon().Trigger(false);
        }
        ASSERT_TRUE(StepUntil([] { return Weapon().AmmoCount() == 6; }));
    }
}

TEST_F(AfterHitTest, ASpecialRoundsKillCountsAndLeavesNoWoundInTheAir)
{
    Take("Bellringer");
    DamageTargetData feeble;
    feeble.m_damage = 1;
    Weapon().GetComponent<DamageTargetComponent>()->SetData(&feeble);
    // Fires off the ordinary rounds until the special one is next, with a pause after each shot.
    while (Weapon().GetComponent<SpecialRoundComponent>()->ShotsToSpecial() > 0)
    {
        Weapon().Trigger(false);
        EXPECT_TRUE(engine::FindComponent<LineTracer>());
        Wait(0.6f);
    }
    const ZombieBehaviour& zombie = Spawn(6.0f);
    zombie.GetObject()->SetName("Walker01");
    auto& wounds = *zombie.GetComponent<ZombieWoundController>();
    wounds.LoadWoundGroup("Holes");
    // Reading the entry is what opens the wound. It must be closed again once the body has gone.
    ASSERT_TRUE(wounds.EnableRandomWound("Holes", 1)[0]);
    EXPECT_EQ(ReportsOfAShotAt(zombie), 1);
    EXPECT_EQ(OpenWounds(zombie), 0);
}

TEST_F(AfterHitTest, ZombiesWithoutTheirFinestFormAreStillThereToBeCut)
{
    StartMenus();
    // The setting is global. It is in place before the run is joined and put back right after, so
    // that later tests find the finest form again.
    engine::Picture::Quality().finestLod = 1;
    JoinRun("Forester", Pistol);
    engine::Picture::Quality().finestLod = 0;
    Wait(2.0f);
    const ZombieBehaviour& zombie = Spawn(9.0f);
    Step(5);
    EXPECT_EQ(zombie.SkinnedMeshRenderers().size(), 2u);
    EXPECT_TRUE(Hit(zombie, 1000.0f) && zombie.DamageAnimation());
}

TEST_F(AfterHitTest, ACutBodyKeepsItsShapeThenPartsAndComesBackWhole)
{
    Take("Forester");
    ZombieBehaviour& zombie = Spawn(9.0f);
    Step(5);
    engine::SkinnedMeshRenderer &body = *zombie.SkinnedMeshRenderers()[0], &upper = *zombie.SkinnedMeshRenderers()[1];
    const engine::Mesh *wholeBody = body.SharedMesh(), *wholeUpper = upper.SharedMesh();
    // Finds where a vertex stands in the world: the bind pose takes it into the space of its first
    // bone, and the bone takes it out again. Other bones are ignored, which is exact enough for
    // comparing heights with tolerances of 0.1 and more.
    const auto placeOf = [](engine::SkinnedMeshRenderer& renderer, size_t vertex) {
        const auto mesh = renderer.SharedMesh()->Data();
        const size_t bone = mesh->boneWeights[vertex].bones[0];
        return renderer.Bones()[bone]->Transform().TransformPoint(
            mesh->bindPoses[bone].TransformPoint(mesh->positions[vertex]));
    };
    const auto topOf = [&](engine::SkinnedMeshRenderer& renderer) {
        float top = -1.0f;
        for (size_t vertex = 0; vertex < renderer.SharedMesh()->Data()->positions.size(); ++vertex)
            top = std::max(top, placeOf(renderer, vertex).y - zombie.Transform().Position().y);
        return top;
    };
    const float crown = topOf(body);

    ASSERT_TRUE(Hit(zombie, 1000.0f));
    // Right after the cut the upper half still ends at the crown and the lower one at least 0.3
    // below it, so no part has jumped. Two seconds later the upper half has fallen, and it needs
    // bones of its own to lie apart.
    EXPECT_NEAR(topOf(upper), crown, 0.1f);
    EXPECT_THAT(topOf(body), testing::AllOf(testing::Gt(0.7f), testing::Lt(crown - 0.3f)));
    EXPECT_FALSE(zombie.SkinnedMeshRenderers()[2]->Enabled());
    Wait(2.0f);
    EXPECT_THAT(topOf(upper), testing::AllOf(testing::Gt(0.1f), testing::Lt(0.6f))) << "it lies on the ground";
    EXPECT_NE(upper.Bones(), body.Bones());

    zombie.OnDeactivated(); // long before the cut is cleaned up
    EXPECT_EQ(body.SharedMesh(), wholeBody);
    EXPECT_EQ(upper.SharedMesh(), wholeUpper);
    EXPECT_EQ(upper.Bones(), body.Bones());
    EXPECT_EQ(body.Bones().front(), zombie.HipsRoot());
}

TEST_F(AfterHitTest, ABladeCutsTheNextFinerFormThanIsShown)
{
    Take("Forester");
    std::vector<int> shown;
    for (const float ahead : {5.0f, 16.0f, 36.0f})
    {
        const ZombieBehaviour& zombie = Spawn(ahead);
        Step(5);
        engine::LodGroup::ChooseAll(engine::Camera::Main());
        shown.push_back(zombie.LODGroup()->CurrentLevel());
        const auto corners = [&] { // of each form, the finest first
            std::vector<size_t> counts;
            for (const auto& form : zombie.SkinnedMeshRenderers())
                counts.push_back(form->SharedMesh()->Data()->indices.size());
            return counts;
        };
        const std::vector<size_t> whole = corners();
        ASSERT_TRUE(Hit(zombie, 1000.0f));
        const size_t halves = corners()[0] + corners()[1]; // have a few more than the form that was cut
        // Forms are sorted from fine to coarse, so the first with no more corners than both halves
        // is the one that was cut. With forms of 3000, 1500 and 600 and halves of 1540 together,
        // that is index 1.
        const auto form = std::ranges::find_if(whole, [&](size_t count) { return count <= halves; });
        // Shown levels 0, 1 and 2 lead to cut forms 0, 0 and 1; the finest has nothing finer
        // before it.
        EXPECT_EQ(form - whole.begin(), std::max(shown.back() - 1, 0)) << ahead << " metres ahead";
    }
    EXPECT_THAT(shown, ElementsAre(0, 1, 2));
}

TEST_F(AfterHitTest, ABladeCutsAWholeRowAndReportsItOnce)
{
    Take("Sawyer");
    const ZombieBehaviour* row[] = {&Spawn(6.0f), &Spawn(9.0f), &Spawn(12.0f)};
    std::vector<size_t> reports;
    Attack().OnProjectileDetonatedEvent.Add(m_hands.get(), [&](WeaponBehaviour*, const PlayerAttack::Kills& kills,
                                                               bool) { reports.push_back(kills.size()); });
    // Just the first of the row is named as a target; the others have to be found by the blade on
    // its way.
    Weapon().SetTargets({row[0]->GetObject()}, {});
    Weapon().Trigger(false);
    // Gives the slicer time to appear, since the wait for its absence could otherwise be over
    // before it began.
    Wait(0.2f);
    ASSERT_TRUE(StepUntil([] { return !engine::FindComponent<SlicerComponent>(); }));
    for (const ZombieBehaviour* zombie : row)
        EXPECT_TRUE(zombie->IsDead() && zombie->DamageAnimation());
    EXPECT_THAT(reports, ElementsAre(testing::Ge(3u)));
}

TEST_F(AfterHitTest, ExplosiveRoundsHurtAlsoFromAWeaponThatHasNoBurstsForThem)
{
    Take("Lineman");
    const WeaponDefinition& lineman = Weapon().Definition();
    SpecialAmmoHelpers::SetSelectedAmmo(lineman.m_class, lineman.m_weaponIndex, AmmoType::EXPLOSIVE, true);
    Attack().ForceEquipAmmoType(AmmoType::EXPLOSIVE);
    const ZombieBehaviour& zombie = Spawn(8.0f);
    const float health = zombie.CurrentHealth();
    Hit(zombie, 1.0f);
    EXPECT_LT(zombie.CurrentHealth(), health);
}

TEST_F(AfterHitTest, WhomTheCandlemakerPutsOutLightsUpFirst)
{
    Take("Candlemaker");
    const ZombieBehaviour& zombie = Spawn(6.0f);
    m_hands->Attacking = true;
    EXPECT_TRUE(StepUntil([&] {
        const engine::Material* skin = Overlay(zombie, "Disrupt");
        return skin && skin->Values().GetFloat("_Cutoff") < -0.8f;
    }));
    EXPECT_TRUE(zombie.IsDead());
}

TEST_F(AfterHitTest, TheCandlemakersRaysBendSoftlyAlsoToWhoeverIsNear)
{
    Take("Candlemaker");
    float sharpest = 0.0f; // degrees
    for (const float ahead : {2.5f, 3.5f, 5.0f})
    {
        const ZombieBehaviour& zombie = Spawn(ahead);
        m_hands->Attacking = true;
        ASSERT_TRUE(StepUntil([&] {
            // Measures the bend at the inner points of a strand as the angle between the segments
            // before and after, which takes three points and so starts at index 2. Rays without a
            // target are left out.
            for (const auto* ray : engine::FindComponents<BeamEffect>())
                for (const auto* strand : ray->GetObject()->GetComponentsInChildren<engine::LineRenderer>())
                    for (int i = 2; ray->IsAttachedToTarget() && i < strand->PointCount(); ++i)
                        sharpest = std::max(sharpest, engine::Angle(strand->Point(i - 1) - strand->Point(i - 2),
                                                                    strand->Point(i) - strand->Point(i - 1)));
            return zombie.IsDead();
        }));
    }
    // Proves that a bend was measured at all; without this the limit of 20 degrees would be met by
    // 0.
    EXPECT_GT(sharpest, 0.0f);
    EXPECT_LT(sharpest, 20.0f);
}

TEST_F(AfterHitTest, TheUmbrellaComesOutOfTheCandlemakerAndGivesItBack)
{
    Take("Candlemaker");
    // Taken while the Candlemaker is in hand, because Weapon() will mean the Governess after the
    // change.
    SecondaryFireComponent& ability = *Weapon().SecondaryFireWeaponComponent();
    ASSERT_TRUE(ability.SecondaryFireAvailable());
    ability.TriggerSecondaryFire();
    ASSERT_TRUE(StepUntil([] { return InHand() == "Governess"; }));
    const ZombieBehaviour& zombie = Spawn(3.0f);
    m_hands->Attacking = true;
    ASSERT_TRUE(StepUntil([] { return InHand() == "Candlemaker"; }));
    EXPECT_TRUE(zombie.IsDead());
    EXPECT_FALSE(ability.SecondaryFireAvailable());
}

TEST_F(AfterHitTest, WhoeverSteersByButtonsOpensTheUmbrellaByATapEachTime)
{
    Take(Rifle);
    m_hands = SceneObject::Create("Buttons")->AddComponent<PlayerInputTap>();
    // Disabled, it leaves Attacking to the test. The attack must be given the new object too, or
    // it would go on listening to the old hands.
    m_hands->SetEnabled(false);
    Attack().SetPlayerInput(m_hands.get());
    for (const char* time : {"first", "second"})
    {
        Attack().CratePickedUp(nullptr, "Governess", true);
        ASSERT_TRUE(StepUntil([] { return InHand() == "Governess"; }));
        Wait(2.0f);
        EXPECT_EQ(TextOf("LentWeapon/Count"), "6") << time;
        m_hands->Attacking = true;
        Step();
        m_hands->Attacking = false;
        EXPECT_TRUE(StepUntil([] { return InHand() == Rifle; })) << time;
    }
}

TEST_F(AfterHitTest, WhatLiesOnACrateIsUsedUpAndDropped)
{
    Take(Rifle);
    for (const std::string tool : {"Forester", "Navvy"})
    {
        Attack().CratePickedUp(nullptr, tool, true);
        ASSERT_TRUE(StepUntil([&] { return InHand() == tool; }));
        const ZombieBehaviour& zombie = Spawn(3.0f);
        for (int tap = 0; tap < 100 && InHand() == tool; ++tap)
        {
            // Even taps press and odd ones let go, so the Navvy strikes again and again. A hundred
            // turns of 0.3 seconds limit the loop to half a minute if the tool is not used up.
            m_hands->Attacking = tool == "Navvy" && tap % 2 == 0; // the saw runs by itself
            Wait(0.3f);
        }
        EXPECT_TRUE(zombie.IsDead()) << tool;
        EXPECT_EQ(InHand(), Rifle) << tool;
    }
}

TEST_F(AfterHitTest, AToolTellsHowOftenItStillServes)
{
    Take(Rifle);
    const struct
    {
        std::string tool, before, after;
    } cases[] = {{"Navvy", "15", "14"}, {"Governess", "6", "5"}};
    for (const auto& [tool, before, after] : cases)
    {
        Attack().EquipWeapon(tool, true);
        Wait(0.5f);
        EXPECT_EQ(TextOf("LentWeapon/Count"), before) << tool;
        // A tap of 0.1 seconds must count as one use, and the display is read after the movement
        // has had time to end.
        m_hands->Attacking = true;
        Wait(0.1f);
        m_hands->Attacking = false;
        Wait(1.5f);
        EXPECT_EQ(TextOf("LentWeapon/Count"), after) << tool << ": however short the tap";
    }
}
