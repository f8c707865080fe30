/*
 * Sets one float on the weapon's renderers and, if m_manageBodyMaterials is on, on the arms'
 * renderer too. The arms also change materials, but just when the active flag flips, so further
 * calls with the same flag merely set the value. OnEnable has to fetch the arms' renderer before
 * its reset, because the update leaves the arms out without it.
 */
#include "weapons/models/InvisibilityMeshIndetifier.h"

#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "player/ArmVisualOverrideComponent.h"

#include <utility>

void InvisibilityMeshIndetifier::Describe(engine::TypeBuilder<InvisibilityMeshIndetifier>& type)
{
    type.Field("m_armOverrideComponent", &InvisibilityMeshIndetifier::m_armOverrideComponent)
        .Field("m_ditherValueKey", &InvisibilityMeshIndetifier::m_ditherValueKey)
        .Field("m_manageBodyMaterials", &InvisibilityMeshIndetifier::m_manageBodyMaterials);
}

void InvisibilityMeshIndetifier::OnEnable()
{
    if (m_manageBodyMaterials)
        m_skinnedMeshRenderer = m_armOverrideComponent->SkinnedMeshRenderer();
    Super::OnEnable();
    if (!m_manageOnEnable)
        return;
    // Cleared before the reset, which also passes false and so finds no flip and swaps nothing.
    m_activeEffect = false;
    UpdateMeshesForInvisibility(m_ditherValueKey, m_resetValue, false);
}

void InvisibilityMeshIndetifier::UpdateMeshesForInvisibility(const std::string& property, float value, bool active)
{
    UpdateWeaponMaterial(property, value);
    if (!m_manageBodyMaterials || !m_skinnedMeshRenderer)
        return;
    if (std::exchange(m_activeEffect, active) != active)
        SwapArmMaterials();
    SetOn(*m_skinnedMeshRenderer, property, value);
}

void InvisibilityMeshIndetifier::SwapArmMaterials() const
{
    // Drops the values set so far; the caller sets the current one after the swap.
    m_skinnedMeshRenderer->SetValues({});
    if (const ArmVisualOverrideData* arms = m_armOverrideComponent->GetCurrentArmOveride())
        m_skinnedMeshRenderer->SetSharedMaterials(m_activeEffect ? arms->GetWeaponSkinMaterials()
                                                                 : arms->GetMaterials(ArmType::InGame));
}
