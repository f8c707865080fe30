/*
 * Lets a weapon save the player from a zombie's hold, and decides whether it may be taken or kept
 * when empty. StartStruggle uses the save up at once through m_hasSaved, which nothing here
 * resets. From then on CanEquip and CanSwapToWeapon refuse the weapon, and OnUpdate has it checked
 * for being finished once it is empty and the shanking is over.
 */
#include "weapons/abilities/LastChanceSaveComponent.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/sound/AudioComponent.h"
#include "zombies/ZombieBehaviour.h"

void LastChanceSaveComponent::Describe(engine::TypeBuilder<LastChanceSaveComponent>& type)
{
    type.Field("m_animator", &LastChanceSaveComponent::m_animator)
        .Field("m_startLastChanceAnimTrigger", &LastChanceSaveComponent::m_startLastChanceAnimTrigger)
        .Field("m_killAnimTrigger", &LastChanceSaveComponent::m_killAnimTrigger)
        .Field("m_zombieDeathAnimation", &LastChanceSaveComponent::m_zombieDeathAnimation)
        .Field("m_cameraAnimTrigger", &LastChanceSaveComponent::m_cameraAnimTrigger)
        .Field("m_noAmmoBehavour", &LastChanceSaveComponent::m_noAmmoBehavour)
        .Method("PlayLastChanceAudio", &LastChanceSaveComponent::PlayLastChanceAudio);
}

// The struggle

void LastChanceSaveComponent::StartStruggle(ZombieBehaviour& zombie)
{
    m_zombie = &zombie;
    m_hasSaved = true;
    m_animator->SetTrigger(m_startLastChanceAnimTrigger);
}

void LastChanceSaveComponent::LastChanceKill()
{
    m_animator->SetTrigger(m_killAnimTrigger);
}

bool LastChanceSaveComponent::LastChanceAnimsPlaying() const
{
    // Read from the animator, which has to keep a bool of exactly this name.
    return m_animator->GetBool("LastChanceAnimsPlaying");
}

void LastChanceSaveComponent::PlayLastChanceAudio()
{
    // Silent before StartStruggle has set a zombie, whose gender picks the sound.
    if (auto* audio = m_zombie ? m_weapon->GetComponent<AudioComponent>() : nullptr)
        audio->TriggerAudio("LastChance" + base::EnumToText(m_zombie->ZombieDefinition()->m_gender));
}

// Without ammunition

bool LastChanceSaveComponent::CanSwapToWeapon()
{
    // SwapToOffHandCantSwapBack fails here although CanEquip accepts it: such a weapon may be held
    // empty but not swapped back to.
    return !m_hasSaved && (m_noAmmoBehavour == NoAmmoBehaviour::MaintainWeapon ||
                           m_noAmmoBehavour == NoAmmoBehaviour::SwapToOffhandButCanSwapBack);
}

bool LastChanceSaveComponent::FinishedWithWeapon()
{
    if (!CanEquip())
        return true;
    WeaponBehaviour* other = m_weapon->PlayerAttack->HolsteredWeapon();
    // Without a holstered weapon that can take over, a weapon that can still save stays in hand.
    return m_noAmmoBehavour != NoAmmoBehaviour::MaintainWeapon && other && other->CanSwapToWeapon();
}

void LastChanceSaveComponent::OnUpdate()
{
    if (m_hasSaved && m_weapon->AmmoCount() == 0 && !GameContext::Instance()->PlayerLastChance->IsShanking() &&
        m_weapon->PlayerAttack->EquippedWeapon() == m_weapon.get())
        m_weapon->CheckWeaponFinished();
}
