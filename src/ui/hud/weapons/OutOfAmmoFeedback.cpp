/*
 * Flashes a weapon's icon and plays a sound when the player tries to fire without ammo. OnStart
 * subscribes to the attempts, the handler starts a cooldown, and OnUpdate runs it down.
 */
#include "ui/hud/weapons/OutOfAmmoFeedback.h"

#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "presentation/sound/Audio.h"
#include "weapons/WeaponBehaviour.h"

void OutOfAmmoFeedback::Describe(engine::TypeBuilder<OutOfAmmoFeedback>& type)
{
    type.Field("m_primaryWeaponAnimator", &OutOfAmmoFeedback::m_primaryWeaponAnimator)
        .Field("m_secondaryWeaponAnimator", &OutOfAmmoFeedback::m_secondaryWeaponAnimator)
        .Field("m_playerAttack", &OutOfAmmoFeedback::m_playerAttack);
}

void OutOfAmmoFeedback::OnStart()
{
    m_playerAttack->OnNoAmmoTryFire.Add(this, &OutOfAmmoFeedback::OnNoAmmoTryFire);
}

void OutOfAmmoFeedback::OnUpdate()
{
    Utils::UpdateTimer(m_cooldown, engine::Time::Delta());
}

void OutOfAmmoFeedback::OnNoAmmoTryFire(WeaponBehaviour* weapon)
{
    // A dropped attempt does not renew the cooldown, so constant trying repeats the feedback each
    // time it runs out.
    if (!weapon || Utils::IsTimerRunning(m_cooldown) ||
        GameContext::Instance()->WorldManager->m_levelDefinitionHeader->m_disableWeapons)
        return;
    m_cooldown = CooldownTimerLength;
    // Compares definitions by address, so another instance of the same weapon matches too. An
    // empty slot never does.
    const auto isSame = [weapon](const WeaponBehaviour* other) {
        return other && &other->Definition() == &weapon->Definition();
    };
    // If both slots hold the same definition, only the primary flashes.
    if (isSame(m_playerAttack->PrimaryWeapon()))
        m_primaryWeaponAnimator->SetTrigger("NoAmmoRedFlash");
    else if (isSame(m_playerAttack->SecondaryWeapon()))
        m_secondaryWeaponAnimator->SetTrigger("NoAmmoRedFlash");
    // Heard even when neither slot matched.
    Audio::PlaySoundEvent(Audio::NoAmmoTryFire, m_playerAttack->GetObject());
}
