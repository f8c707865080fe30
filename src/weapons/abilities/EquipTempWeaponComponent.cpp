#include "weapons/abilities/EquipTempWeaponComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/models/WeaponModelCache.h"

void EquipTempWeaponComponent::Describe(engine::TypeBuilder<EquipTempWeaponComponent>& type)
{
    type.Field("m_weaponIndex", &EquipTempWeaponComponent::m_weaponIndex)
        .Field("m_coolDown", &EquipTempWeaponComponent::m_coolDown)
        .Method("ActivateWeaponOnClick", &EquipTempWeaponComponent::ActivateWeaponOnClick);
}

/// Its model is made with the others, or bringing it out would stall the run.
void EquipTempWeaponComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    WeaponModelCache* models = weapon ? weapon->PlayerAttack->WeaponModelCache() : nullptr;
    if (const WeaponDefinition* other = models ? Utils::GetWeaponDefinition(m_weaponIndex) : nullptr)
        models->AddToCache(*other);
}

void EquipTempWeaponComponent::OnUpdate()
{
    Utils::UpdateTimer(m_coolDownTimer, engine::Time::Delta());
}

void EquipTempWeaponComponent::ActivateWeaponOnClick()
{
    constexpr float Full = 1.0f;
    if (!IsAvailable())
        return;
    m_weapon->PlayerAttack->SwapToTempWeapon(m_weaponIndex, Full);
    m_coolDownTimer = m_coolDown;
}
