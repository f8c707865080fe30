/*
 * Hides shells on the model as the clip empties and tells the player's animation how many are
 * gone. A starting count is taken at setup and again for each reload, and what is spent is
 * measured against it. Show therefore relies on m_startingCount being set first.
 */
#include "weapons/rounds/ShellDisplayComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"

void ShellDisplayComponent::Describe(engine::TypeBuilder<ShellDisplayComponent>& type)
{
    using Self = ShellDisplayComponent;
    type.Field("m_shellObjects", &Self::m_shellObjects)
        .Field("m_resetOnDraw", &Self::m_resetOnDraw)
        .Method("RefreshShellState", &Self::RefreshShellState)
        .Method("ReloadShells", &Self::ReloadShells);
}

void ShellDisplayComponent::OnInitialEquip()
{
    if (!m_resetOnDraw)
        InitialSetup();
}

void ShellDisplayComponent::OnEquip()
{
    // Without a reset the shells stay as they were left, and the animation alone is told again: 6
    // at the start and 4 now gives 2.
    if (m_resetOnDraw || !m_setup)
        InitialSetup();
    else
        SetReleased(m_startingCount - m_weapon->AmmoCount());
}

void ShellDisplayComponent::OnAmmoCollected()
{
    if (m_weapon->Reloading())
        ReloadShells();
}

void ShellDisplayComponent::InitialSetup()
{
    m_setup = true;
    m_startingCount = m_weapon->AmmoCount();
    Show(m_startingCount);
}

void ShellDisplayComponent::RefreshShellState()
{
    Show(m_weapon->AmmoCount());
}

void ShellDisplayComponent::ReloadShells()
{
    m_startingCount = m_weapon->AmmoComponent()->AmmoInNextClip();
    Show(m_startingCount);
}

void ShellDisplayComponent::Show(int count) const
{
    const int spent = m_startingCount - count;
    for (int index = 0; const auto& shell : m_shellObjects)
    {
        // With 6 at the start and 4 left, spent is 2, so shells 2 to 5 stay visible.
        shell->SetActive(index >= spent && index < m_startingCount);
        ++index;
    }
    SetReleased(spent);
}

void ShellDisplayComponent::SetReleased(int count)
{
    if (const auto animation = GameContext::Instance()->PlayerAnimation)
        animation->SetParameter("ProjectilesReleased", count);
}
