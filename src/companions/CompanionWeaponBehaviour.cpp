/*
 * Leads a companion's shot through its weapon components. Initialise must come first, with
 * Companion set: it gathers the components and equips them. FireWeapon then asks each for consent,
 * lets them act, settles the targets and presents these to the components one by one. The damage
 * calls come back in from outside and are passed on in the same order.
 */
#include "companions/CompanionWeaponBehaviour.h"

#include "companions/CompanionBeamAudio.h"
#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "weapons/damage/DismemberComponent.h"
#include "weapons/targeting/SplashComponent.h"
#include "zombies/DamageInfo.h"

#include <algorithm>

// Defined here, where CompanionBeamAudioData is complete; the header only declares it, and the
// unique_ptr must be able to delete it.
CompanionWeaponBehaviour::CompanionWeaponBehaviour() = default;
CompanionWeaponBehaviour::~CompanionWeaponBehaviour() = default;

void CompanionWeaponBehaviour::Initialise()
{
    m_weaponComponents.clear();
    // Searching from the parent finds components beside this object as well as below it.
    for (WeaponComponent* component : GetObject()->Parent()->GetComponentsInChildren<WeaponComponent>())
        m_weaponComponents.emplace_back(component);
    // Three passes, so that each component has its weapon and data before the first is equipped,
    // and each has had its initial equip before the first OnEquip.
    for (const auto& component : m_weaponComponents)
    {
        component->SetCompanionWeapon(this);
        component->Init(nullptr, DataFor(*component));
    }
    for (const auto& component : m_weaponComponents)
        component->OnInitialEquip();
    for (const auto& component : m_weaponComponents)
        component->OnEquip();
}

/// Soldiers tune cuts and splashes; the rest goes by what its template says.
const WeaponComponentData* CompanionWeaponBehaviour::DataFor(const WeaponComponent& component)
{
    // Types are compared exactly: a class derived from SplashComponent would get null, not the
    // soldier's splash data.
    const engine::Type& type = component.GetType();
    const HumanCompanionData& soldier = Companion->HumanCompanionBaseData();
    if (&type == &DismemberComponent::StaticType())
        return &soldier.m_dismemberData;
    if (&type == &SplashComponent::StaticType())
        return &soldier.m_splashData;
    if (&type != &CompanionBeamAudio::StaticType())
        return nullptr;
    // Kept in a member, so that the bare pointer given to Init stays valid afterwards.
    m_beamAudioData = std::make_unique<CompanionBeamAudioData>();
    m_beamAudioData->m_companion = Companion.get();
    return m_beamAudioData.get();
}

bool CompanionWeaponBehaviour::CanFireWeapon() const
{
    // True as well when there are no components.
    return std::ranges::all_of(m_weaponComponents,
                               [](const auto& component) { return component->CanTriggerWeapon(false); });
}

bool CompanionWeaponBehaviour::FireWeapon()
{
    if (!CanFireWeapon())
        return false;
    WeaponAction();
    FireAtZombies(GetZombiesToDamageWithShot());
    return true;
}

void CompanionWeaponBehaviour::WeaponAction()
{
    for (const auto& component : m_weaponComponents)
        component->WeaponAction(false);
}

WeaponTargets CompanionWeaponBehaviour::GetZombiesToDamageWithShot()
{
    // A copy, so CurrentTargets stays as the caller set it. The first component to return true
    // settles the targets, and those after it are not asked.
    WeaponTargets targets = CurrentTargets;
    for (const auto& component : m_weaponComponents)
        if (component->GetTargetsToDamageWithShot(targets))
            break;
    return targets;
}

void CompanionWeaponBehaviour::FireAtZombies(const WeaponTargets& targets)
{
    for (size_t i = 0; i < targets.size(); ++i)
        for (const auto& component : m_weaponComponents)
            if (targets[i]) // the one before may have taken it away
                component->TargetSelected(*targets[i], static_cast<int>(i));
}

void CompanionWeaponBehaviour::TargetDamaged(engine::SceneObject& target, DamageInfo& damage)
{
    // All share one DamageInfo, so a change by one component reaches the next.
    for (const auto& component : m_weaponComponents)
        component->TargetDamaged(target, damage);
}

void CompanionWeaponBehaviour::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damage)
{
    for (const auto& component : m_weaponComponents)
        component->PostZombieDamaged(target, DamageInfo(damage)); // each may keep what it likes
}
