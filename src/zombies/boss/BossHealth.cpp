/*
 * Takes hits on the boss, scales them by their source and ends the fight. ApplyDamage turns away
 * hits that may not count, passes the scaled damage to DestructibleProp, and then either completes
 * the run or updates health tier, animation and health bar. Beam hits keep one Writhe routine
 * alive through a shared timer. DespawnBoss clears the field after a kill as well as after a win
 * of the boss; only the kill starts the farewell timer, which holds up the outro through OnOutro.
 */
#include "zombies/boss/BossHealth.h"

#include "companions/CompanionWeaponBehaviour.h"
#include "companions/Squad.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerDeath.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "ui/hud/BossHealthUI.h"
#include "ui/hud/UIHUD.h"
#include "utils/random/RNGUtils.h"
#include "utils/scene/AssetMemory.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/beams/BeamComponent.h"
#include "weapons/damage/CompanionBeamDamageComponent.h"
#include "zombies/ZombieManager.h"
#include "zombies/boss/Boss.h"
#include "zombies/boss/BossMovement.h"
#include "zombies/boss/BossStateManager.h"
#include "zombies/boss/ValueBasedOnHealth.h"

namespace
{

constexpr float BeamWritheTime = 1.0f; // seconds after each hit

BossHealthUI* Bar()
{
    const UIHUD* display = GameContext::Instance()->HUD.get();
    return display ? display->BossHealthBar() : nullptr;
}

/// Zero of whoever fires no beam.
float BeamTime(const CompanionBehaviour* companion)
{
    // A cast from null gives null, so a hit without a companion ends up at 0 as well.
    const auto* soldier = dynamic_cast<const HumanCompanionBehaviour*>(companion);
    const CompanionWeaponBehaviour* weapon = soldier ? soldier->WeaponBehaviour() : nullptr;
    const auto* beam = weapon ? weapon->GetComponent<CompanionBeamDamageComponent>() : nullptr;
    return beam ? beam->LastDuration() : 0.0f;
}

/// What was killed does not come again, so the memory for its model is given back too.
void Remove(engine::SceneObject* object, bool killed)
{
    if (killed)
        Utils::InitiateTheDestructionHack(object);
    engine::Destroy(object);
}

} // namespace

int CurrentBossHealthTier()
{
    const auto boss = Boss::Instance();
    return boss ? boss->Health()->GetHealthTier() : 0;
}

void BossHealth::Describe(engine::TypeBuilder<BossHealth>& type)
{
    type.Field("m_boss", &BossHealth::m_boss)
        .Field("m_animator", &BossHealth::m_animator)
        .Field("m_healthValues", &BossHealth::m_healthValues)
        .Field("m_healthTierPercent", &BossHealth::m_healthTierPercent)
        .Field("m_grenadeDamagePercent", &BossHealth::m_grenadeDamagePercent)
        .Field("m_damagePercentFromCompanion", &BossHealth::m_damagePercentFromCompanion)
        .Field("m_damagePercentFromCompanionFocusFire", &BossHealth::m_damagePercentFromCompanionFocusFire)
        .Field("m_despawnDelay", &BossHealth::m_despawnDelay)
        .Field("m_farewell", &BossHealth::m_farewell);
}

void BossHealth::OnActivated()
{
    // Set before the base class activates, so that whatever reads the full health there finds the
    // value for this difficulty.
    m_startHealth = static_cast<float>(Boss::ValueOfDifficulty(m_healthValues));
    DestructibleProp::OnActivated();
}

void BossHealth::OnStart()
{
    if (BossHealthUI* bar = Bar())
        bar->Activate();
    GameContext::Instance()->CutsceneManager->WaitForOutroGoAhead.CheckFinishedEvent.Add(this, &BossHealth::OnOutro);
}

int BossHealth::GetHealthTier() const
{
    // The first bound only opens tier 0. With bounds 1, 0.6 and 0.3, a share of 0.5 finds 0.3 at
    // index 2 and gives tier 1; a share of 0.2 finds none, so the end, index 3, gives tier 2. The
    // lower limit of 0 covers an empty list and a share above the first bound.
    const auto firstBelow =
        std::ranges::find_if(m_healthTierPercent, [share = Share()](float bound) { return bound < share; });
    return std::max(static_cast<int>(firstBelow - m_healthTierPercent.begin()) - 1, 0);
}

bool BossHealth::CanBeAttackedByCompanion() const
{
    // Stricter than ApplyDamage, which does not ask about the transition: a hit that lands while
    // the boss changes its distance still counts.
    return !m_boss->StateManager()->CurrentState().IsImmune && !m_boss->Movement()->IsTransitioning();
}

// Hits

bool BossHealth::ApplyDamage(float damageAmount, bool fromExplosion, CompanionBehaviour* companionDamageSource,
                             WeaponBehaviour* weaponDamageSource)
{
    // The check for health also keeps a late hit from completing the run a second time.
    if (Health() <= 0.0f || m_boss->StateManager()->CurrentState().IsImmune)
        return false;
    if (m_hasWon || !GameContext::Instance()->PlayerDeath->IsAlive())
        return false; // whatever is still in the air
    const float damage = ScaledDamage(damageAmount, fromExplosion, companionDamageSource, weaponDamageSource);
    // True only for the hit that kills, and so is the result of this method; a hit that merely
    // hurts returns false.
    if (DestructibleProp::ApplyDamage(damage, fromExplosion, companionDamageSource, weaponDamageSource))
    {
        m_animator->SetBool("Beaten", true);
        m_farewellTimer = m_farewell; // the end of the run asks at once
        if (BossHealthUI* bar = Bar())
            bar->SetHealth(0.0f);
        GameContext::Instance()->GameModeManager->RunCompleted();
        DespawnBoss(true);
        return true;
    }
    // Read after the base class has taken the damage off, so the tier is that of the health now
    // left.
    m_animator->SetInt("HealthTier", GetHealthTier());
    React(fromExplosion, companionDamageSource, weaponDamageSource);
    if (BossHealthUI* bar = Bar())
        bar->SetHealth(Share());
    return false;
}

/// Grenades and companions take shares, however strong they are.
float BossHealth::ScaledDamage(float damage, bool fromExplosion, const CompanionBehaviour* companion,
                               const WeaponBehaviour* weapon) const
{
    // A hit with a weapon behind it keeps its own strength, even if it is an explosion.
    if (weapon)
        return damage;
    // The strength passed in is replaced: with a full health of 1000 and a share of 0.1, a grenade
    // takes 100.
    if (fromExplosion)
        damage = StartHealth() * m_grenadeDamagePercent;
    if (!companion)
        return damage;
    const auto* soldier = dynamic_cast<const HumanCompanionBehaviour*>(companion);
    // For a companion's shot the damage is a factor on the share: 0.05 with a full health of 1000
    // and a share of 0.1 takes 5. In concentrated fire this is divided by the squad, so with four
    // companions each such hit takes 1.25.
    if (soldier && soldier->IsInConcentratedFireMode())
        return damage * StartHealth() * m_damagePercentFromCompanionFocusFire /
               static_cast<float>(GameContext::Instance()->WorldManager->m_levelSquad->Companions.size());
    return damage * StartHealth() * m_damagePercentFromCompanion;
}

void BossHealth::React(bool fromExplosion, const CompanionBehaviour* companion, const WeaponBehaviour* weapon)
{
    // Only the reaction is left out; the damage has already been taken.
    if (m_animator->GetBool("Locked"))
        return;
    const float beamTime = weapon && weapon->GetComponent<BeamComponent>() ? BeamWritheTime : BeamTime(companion);
    if (beamTime > 0.0f)
    {
        // Set before the routine starts, because Writhe runs only as long as this timer does.
        // Further beam hits set it anew instead of starting a second routine.
        m_writhingTimer = beamTime;
        if (!m_writhing)
            StartRoutine(Writhe());
    }
    // Flinching would break into the writhing, so other hits show nothing meanwhile.
    if (m_writhing)
        return;
    if (fromExplosion)
        m_animator->SetTrigger("HitBig");
    else
        m_animator->SetTrigger(RNGUtils::Range(0, 2) == 0 ? "HitSmall" : "HitSmall2");
}

engine::Routine BossHealth::Writhe()
{
    m_writhing = true;
    m_animator->SetBool("Writhe", true);
    OnWritheStart.Raise();
    // Ends early when the animator gets locked, and the finish event is still raised, so BossAudio
    // can stop its sound.
    while (m_writhingTimer > 0.0f && !m_animator->GetBool("Locked"))
        co_await engine::NextFrame();
    OnWritheFinish.Raise();
    m_animator->SetBool("Writhe", false);
    m_writhing = false;
}

void BossHealth::OnUpdate()
{
    Utils::UpdateTimer(m_writhingTimer, engine::Time::Delta());
    Utils::UpdateTimer(m_farewellTimer, engine::Time::Delta());
}

// The end

void BossHealth::DespawnBoss(bool bossKilled)
{
    m_hasWon = !bossKilled;
    CallLater(&BossHealth::SendZombiesAway, 0.0f); // who hurt him may still be looking at them
    // Runs on the world manager because it destroys the boss, and a routine of this component
    // should not depend on an object that it removes. For the same reason Leave is static and
    // takes its values as copies.
    GameContext::Instance()->WorldManager->StartRoutine(Leave(m_boss->GetObject(), m_despawnDelay, bossKilled));
}

void BossHealth::SendZombiesAway()
{
    GameContext::Instance()->ZombieManager->RemoveAllZombies();
}

void BossHealth::OnOutro(WaitForRegisteredSystems& gate)
{
    // The timer is started only by the killing hit, so when the boss wins the outro is not held up
    // from here.
    if (Utils::IsTimerRunning(m_farewellTimer))
        gate.DelaySystem();
}

engine::Routine BossHealth::Leave(engine::Ref<engine::SceneObject> boss, float delay, bool killed)
{
    if (delay > 0.0f)
        co_await engine::Seconds(delay);
    for (const auto& companion : GameContext::Instance()->WorldManager->m_levelCompanions)
        Remove(companion.get(), killed);
    // The companions go first and the boss a frame later, so they are not all removed in the same
    // frame.
    co_await engine::NextFrame();
    Remove(boss.get(), killed);
}
