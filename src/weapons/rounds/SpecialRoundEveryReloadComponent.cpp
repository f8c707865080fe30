/*
 * Limits the special round to one in each clip. The countdown is the base class's, but
 * m_isSpecialShotValid decides whether reaching 0 counts: it is cleared once the special round is
 * fired and set again when a reload starts. In between the counter may run on without making
 * another hit deadly.
 */
#include "weapons/rounds/SpecialRoundEveryReloadComponent.h"

#include "engine/types/TypeBuilder.h"
#include "utils/random/RNGUtils.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/AmmoComponent.h"

void SpecialRoundEveryReloadComponent::Describe(engine::TypeBuilder<SpecialRoundEveryReloadComponent>& type)
{
    type.Method("UpdateVisualJustForPistol02Reload",
                &SpecialRoundEveryReloadComponent::UpdateVisualJustForPistol02Reload);
}

void SpecialRoundEveryReloadComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    if (auto* ammo = weapon->GetComponent<AmmoComponent>())
        ammo->StartWithOneClip();
    // Replaces the base class's spacing with a place in the first clip: a clip of 8 gives the
    // bounds 0 and 7.
    m_shotsToSpecial = RNGUtils::Range(0, weapon->LevelDefinition().m_componentLoader.m_ammoData.m_ammoPerClip - 1);
    UpdateVisual();
}

void SpecialRoundEveryReloadComponent::ReloadStart()
{
    RollSpacing();
    UpdateVisual();
    m_isSpecialShotValid = true;
    Super::ReloadStart();
}

void SpecialRoundEveryReloadComponent::OnAfterShot()
{
    // Comes before the flag is cleared: after the special shot the counter is 0, so this call
    // turns its flash off again.
    if (m_isSpecialShotValid)
        ChooseFlash();
    if (m_shotsToSpecial < 1)
        m_isSpecialShotValid = false;
    CountDown();
}

void SpecialRoundEveryReloadComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    if (m_isSpecialShotValid)
        Super::PostZombieDamaged(target, damageInfo);
}

void SpecialRoundEveryReloadComponent::UpdateVisual()
{
    if (!m_weapon || m_shotsToSpecial >= m_weapon->AmmoCount())
        return;
    if (m_isSpecialShotValid)
        PaintRound(m_shotsToSpecial, true);
    // The mark moves down one place with each shot: when the counter goes from 3 to 2, renderer 2
    // is painted special and renderer 3 plain.
    PaintRound(m_shotsToSpecial + 1, false);
}

void SpecialRoundEveryReloadComponent::UpdateVisualJustForPistol02Reload()
{
    SetBulletRenderersForReloading(PositionOfReloadForAnimation::endReload);
    if (m_shotsToSpecial < m_weapon->AmmoStored())
        PaintRound(m_shotsToSpecial, true);
}
