/*
 * Shows cases in a drum, where firing does not remove any. Every update raises
 * m_highestBulletTotal to the largest count seen, so a reload begun with 2 of 6 rounds left still
 * shows 6 cases. ResetDisplay then switches to the rounds of the next clip.
 */
#include "weapons/rounds/ShellDisplayRevolverComponent.h"

#include "engine/animation/Animator.h"
#include "engine/picture/Renderer.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"

#include <algorithm>

void ShellDisplayRevolverComponent::Describe(engine::TypeBuilder<ShellDisplayRevolverComponent>& type)
{
    type.Field("m_shellObjects", &ShellDisplayRevolverComponent::m_shellObjects)
        .Method("ResetDisplay", &ShellDisplayRevolverComponent::ResetDisplay);
}

void ShellDisplayRevolverComponent::OnUpdate()
{
    if (m_weapon)
        m_highestBulletTotal = std::max(m_highestBulletTotal, m_weapon->AmmoCount());
}

void ShellDisplayRevolverComponent::OnInitialEquip()
{
    Show(m_weapon->AmmoCount());
}

void ShellDisplayRevolverComponent::ReloadStart()
{
    if (m_weapon->WeaponAnimator)
        m_weapon->WeaponAnimator->SetInt("ShellCount", m_highestBulletTotal);
    Show(m_highestBulletTotal);
}

void ShellDisplayRevolverComponent::ResetDisplay()
{
    // Without this a smaller clip would inherit the old peak: after 6, a clip of 3 would drop 6
    // cases.
    m_highestBulletTotal = 0;
    Show(m_weapon->AmmoComponent()->AmmoInNextClip());
}

void ShellDisplayRevolverComponent::Show(int count) const
{
    for (int index = 0; const auto& shell : m_shellObjects)
        shell->SetEnabled(index++ < count);
}
