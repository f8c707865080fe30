/*
 * Runs a timed invisibility, paid for with one charge, during which zombies cannot detect the
 * player and the player is invincible. TriggerSecondaryFire() starts BeInvisible(), which drives
 * the meshes and the HUD fill and then hands over to ApplyFeedbackForAlmostEnd(), the flickering
 * last part. A collision with a zombie jumps straight to that part. ShotDownInvisibility() is the
 * common end: it lets zombies detect the player again and starts the grace routine, which later
 * takes the invincibility away. m_active tells whether the effect is on, and m_sequence holds
 * whichever of its routines is running.
 */
#include "weapons/abilities/InvisibilityWeaponComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "player/running/PlayerCollisionHandler.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/abilities/HudOverrideComponent.h"
#include "weapons/models/InvisibilityMeshIndetifier.h"
#include "weapons/sound/CustomSecondaryFireAudioComponent.h"
#include "zombies/ZombieManager.h"

#include <utility>

namespace
{

constexpr const char* AnimateDither = "_AnimateDither";
constexpr const char* DitherValue = "_DitherValue";
constexpr const char* DitherRange = "_DitherRange";
constexpr const char* DitherSineSpeed = "_DitherSineSpeed";

void LetZombiesNoticePlayer(bool can)
{
    if (const auto& zombies = GameContext::Instance()->ZombieManager)
        zombies->SetCanZombiesDetectPlayer(can);
}

} // namespace

void InvisibilityWeaponComponent::Describe(engine::TypeBuilder<InvisibilityWeaponComponent>& type)
{
    using Self = InvisibilityWeaponComponent;
    type.Field("m_invisibleDuration", &Self::m_invisibleDuration)
        .Field("m_ditheringBehavior", &Self::m_ditheringBehavior)
        .Field("m_maxAmmoCount", &Self::m_maxAmmoCount)
        .Field("m_initialAmmo", &Self::m_initialAmmo)
        .Field("m_percentageOfTimeLeftToApplyExit", &Self::m_percentageOfTimeLeftToApplyExit)
        .Field("m_invisibilityTimeAfterZombieCollision", &Self::m_invisibilityTimeAfterZombieCollision)
        .Field("m_recoverVulnerabilityTimeAfterEffectOver", &Self::m_recoverVulnerabilityTimeAfterEffectOver)
        .Field("m_ditheringSpeedExit", &Self::m_ditheringSpeedExit)
        .Field("m_ditherRangeExit", &Self::m_ditherRangeExit)
        .Field("m_overrideEffect", &Self::m_overrideEffect)
        .Field("m_secondaryFireAudioComponent", &Self::m_secondaryFireAudioComponent)
        .Field("m_percentageDelayForExitAudioDuringAlmostEnd", &Self::m_percentageDelayForExitAudioDuringAlmostEnd)
        .Field("m_percentageDelayForZombieCollisionAudio", &Self::m_percentageDelayForZombieCollisionAudio)
        .Field("m_meshIdentifier", &Self::m_meshIdentifier);
}

void InvisibilityWeaponComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    if (const auto& run = GameContext::Instance()->GameModeManager)
    {
        // Removed before it is added, so that another Init() does not leave the handler subscribed
        // twice.
        run->OnRunCompleted.Remove(this, &InvisibilityWeaponComponent::OnRunEnded);
        run->OnRunCompleted.Add(this, &InvisibilityWeaponComponent::OnRunEnded);
    }
    m_currentAmmoCount = m_initialAmmo;
    Super::Init(weapon, data);
    if (!m_meshIdentifier)
    {
        m_meshIdentifier = GetComponentInParents<InvisibilityMeshIndetifier>();
        if (m_meshIdentifier)
            m_meshIdentifier->Init();
    }
    m_weaponSlotIdx = weapon->WeaponSlotIndex();
    // Ends an effect that is still on from before; otherwise this returns at once.
    ShotDownInvisibility();
}

void InvisibilityWeaponComponent::OnStart()
{
    if (!m_weapon)
        return;
    if (const auto& collisions = m_weapon->PlayerCollisionHandler)
        collisions->OnZombieCollisionEvent.Add(this, &InvisibilityWeaponComponent::OnZombieCollisionEvent);
    if (UIHUD* display = HUD())
        display->InitWeaponUIAsFillImage(m_weaponSlotIdx);
}

void InvisibilityWeaponComponent::OnEquip()
{
    Super::OnEquip();
    if (UIHUD* display = HUD())
        display->SwapWeaponUIFill(m_weaponSlotIdx, true, 1.0f);
}

void InvisibilityWeaponComponent::OnUnequip()
{
    Super::OnUnequip();
    ShotDownInvisibility(false);
    if (UIHUD* display = HUD())
        display->SwapWeaponUIFill(m_weaponSlotIdx, false, 1.0f);
}

void InvisibilityWeaponComponent::OnAmmoCollected()
{
    Super::OnAmmoCollected();
    // At the limit the pickup adds nothing, and its animation is left out too.
    if (m_currentAmmoCount >= m_maxAmmoCount)
        return;
    ++m_currentAmmoCount;
    AnimatePickup();
}

// The effect

void InvisibilityWeaponComponent::TriggerSecondaryFire()
{
    if (!SecondaryFireAvailable())
        return;
    StopRoutine(m_sequence);
    // The grace of an earlier use would end in the middle of this one and take the invincibility
    // with it. With 2 seconds of grace and a new press after 1, the player could be hurt 1 second
    // into the new effect.
    GameContext::Instance()->StopRoutine(m_grace);
    // SetOnMeshes() passes this flag on with each value, so it is set before the routine starts.
    m_active = true;
    --m_currentAmmoCount;
    Super::TriggerSecondaryFire();

    PlayerCollisionHandler::SetBonusInvincible(true);
    LetZombiesNoticePlayer(false);
    PlayActivationAudio(true);
    if (m_overrideEffect)
        m_overrideEffect->TriggerEffect(true);
    m_sequence = StartRoutine(BeInvisible());
}

engine::Routine InvisibilityWeaponComponent::BeInvisible()
{
    SetOnMeshes(AnimateDither, 0.0f);
    // The flickering is part of the duration, not added to it. For 10 seconds and 20 percent,
    // ending is 2: the loop runs for about 8 seconds and leaves m_completionPercentage near 0.8.
    const float ending = m_invisibleDuration * m_percentageOfTimeLeftToApplyExit / 100.0f;
    for (float elapsed = 0.0f; elapsed < m_invisibleDuration - ending;)
    {
        elapsed += engine::Time::Delta();
        m_completionPercentage = elapsed / m_invisibleDuration;
        SetOnMeshes(DitherValue, m_ditheringBehavior.Evaluate(m_completionPercentage));
        ShowProgress(m_completionPercentage);
        co_await engine::NextFrame();
    }
    co_await ApplyFeedbackForAlmostEnd(ending, false);
}

// Serves both the planned end and the one after a collision, which differ in length and in when
// the closing sound comes. If seconds is zero the loop is skipped, so nothing is divided by it, no
// closing sound plays and the effect ends at once.
engine::Routine InvisibilityWeaponComponent::ApplyFeedbackForAlmostEnd(float seconds, bool touchedZombie)
{
    SetOnMeshes(AnimateDither, 1.0f);
    SetOnMeshes(DitherRange, m_ditherRangeExit);
    if (m_overrideEffect)
        m_overrideEffect->PlayAboutToEndFeedback(seconds);
    const float percent =
        touchedZombie ? m_percentageDelayForZombieCollisionAudio : m_percentageDelayForExitAudioDuringAlmostEnd;
    bool heard = false;
    for (float elapsed = 0.0f; elapsed < seconds;)
    {
        elapsed += engine::Time::Delta();
        const float share = elapsed / seconds;
        SetOnMeshes(DitherSineSpeed, m_ditheringSpeedExit.Evaluate(share));
        // Fills the HUD from where the effect had got to up to 1, however long this part takes.
        // After a collision at 0.5, half of the flickering shows 0.5 + 0.5 * 0.5 = 0.75.
        ShowProgress(m_completionPercentage + share * (1.0f - m_completionPercentage));
        // The exchange is reached only once the share is past the threshold, and it lets the sound
        // through a single time. At 25 percent of 2 seconds that is just after 0.5 seconds.
        if (share * 100.0f > percent && !std::exchange(heard, true))
            PlayActivationAudio(false);
        co_await engine::NextFrame();
    }
    ShotDownInvisibility();
    ShowAvailability();
}

void InvisibilityWeaponComponent::OnZombieCollisionEvent()
{
    if (m_active)
    {
        // Whatever was left of the effect is dropped, and the ending runs for its own length
        // instead.
        StopRoutine(m_sequence);
        m_sequence = StartRoutine(ApplyFeedbackForAlmostEnd(m_invisibilityTimeAfterZombieCollision, true));
    }
    else if (m_overrideEffect)
        m_overrideEffect->ShotDown();
}

void InvisibilityWeaponComponent::SetOnMeshes(const std::string& property, float value) const
{
    if (m_meshIdentifier)
        m_meshIdentifier->UpdateMeshesForInvisibility(property, value, m_active);
}

void InvisibilityWeaponComponent::ShowProgress(float share) const
{
    if (UIHUD* display = HUD())
        display->SetWeaponUIFill(share, m_weaponSlotIdx);
}

void InvisibilityWeaponComponent::PlayActivationAudio(bool activate) const
{
    if (m_secondaryFireAudioComponent)
        m_secondaryFireAudioComponent->OnTriggerActivationAudio.Raise(activate);
}

// Its end

void InvisibilityWeaponComponent::ShotDownInvisibility(bool mayPutWeaponAway)
{
    // Makes a second call harmless, as several paths lead here. The flag also has to be cleared
    // before the weapon is checked below, because FinishedWithWeapon() answers false while it is
    // set.
    if (!std::exchange(m_active, false))
        return;
    StopRoutine(m_sequence);
    m_completionPercentage = 1.0f;
    if (m_overrideEffect)
        m_overrideEffect->TriggerEffect(false);
    if (mayPutWeaponAway)
        m_weapon->CheckWeaponFinished();
    LetZombiesNoticePlayer(true);
    // Zombies can detect the player again from here on, but the invincibility stays until this
    // routine ends. It runs on the game context, so that putting the weapon away does not cut it
    // short.
    m_grace = GameContext::Instance()->StartRoutine(RecoverVulnerability());
    ShowProgress(1.0f);
    SetOnMeshes(AnimateDither, 0.0f);
    SetOnMeshes(DitherValue, 1.0f);
}

engine::Routine InvisibilityWeaponComponent::RecoverVulnerability()
{
    co_await engine::Seconds(m_recoverVulnerabilityTimeAfterEffectOver);
    PlayerCollisionHandler::SetBonusInvincible(false);
}

void InvisibilityWeaponComponent::OnRunEnded()
{
    // Comes before the materials are cleared, since ending the effect still writes values to the
    // meshes.
    ShotDownInvisibility();
    if (m_meshIdentifier)
    {
        m_meshIdentifier->ClearMaterials(AnimateDither, 0.0f, false);
        m_meshIdentifier->ClearMaterials(DitherValue, 1.0f, true);
    }
    // Both subscriptions end with the run: this one was made in Init(), the collision one in
    // OnStart().
    GameContext::Instance()->GameModeManager->OnRunCompleted.Remove(this, &InvisibilityWeaponComponent::OnRunEnded);
    if (const auto& collisions = m_weapon->PlayerCollisionHandler)
        collisions->OnZombieCollisionEvent.Remove(this, &InvisibilityWeaponComponent::OnZombieCollisionEvent);
}

/// The meshes and the subscriptions go with it; the player's invincibility would outlast the run.
void InvisibilityWeaponComponent::OnDestroy()
{
    // Covers the effect itself and the grace after it, the two spans in which this component holds
    // the player invincible. The call is static and needs no game context, so it stands before the
    // check for one.
    if (m_active || m_grace.Running())
        PlayerCollisionHandler::SetBonusInvincible(false);
    const auto game = GameContext::Instance();
    if (!game)
        return;
    game->StopRoutine(m_grace);
    // During the grace this was already done by ShotDownInvisibility(), so only an effect still on
    // needs it.
    if (m_active)
        LetZombiesNoticePlayer(true);
}
