/*
 * Shows the icon of the current grenade kind while one can be thrown. The setters store their
 * value and run Refresh, the only place that decides. Nothing here notices a change of weapon, so
 * a setter has to be called after it.
 */
#include "ui/hud/weapons/GrenadeUIIcons.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "player/attacking/PlayerAttack.h"
#include "text/SmartText.h"
#include "utils/collections/ListUtils.h"
#include "weapons/WeaponBehaviour.h"

void GrenadeUIIcons::Describe(engine::TypeBuilder<GrenadeUIIcons>& type)
{
    type.Field("isPreRunEquip", &GrenadeUIIcons::m_isPreRunEquip)
        .Field("m_grenadeButtons", &GrenadeUIIcons::m_grenadeButtons)
        .Field("m_regularGrenades", &GrenadeUIIcons::m_regularGrenades)
        .Field("m_playerAttack", &GrenadeUIIcons::m_playerAttack);
}

void GrenadeUIIcons::SetRegularIcon(const std::string& id)
{
    m_currentRegularID = id;
    Refresh();
}

void GrenadeUIIcons::SetGrenadeCount(int count)
{
    m_currentGrenadeCount = count;
    Refresh();
}

void GrenadeUIIcons::SetEnabled(bool enabled)
{
    m_enabled = enabled;
    Refresh();
}

// Without a PlayerAttack there is no weapon to forbid grenades; with one, empty hands count as
// forbidding.
bool GrenadeUIIcons::WeaponAllowsGrenades() const
{
    if (!m_playerAttack)
        return true;
    // Not whether it lets go just now: nobody tells when a shot or a reload is over.
    const WeaponBehaviour* weapon = m_playerAttack->EquippedWeapon();
    return weapon && weapon->Definition().m_canThrowGrenade;
}

void GrenadeUIIcons::Refresh() const
{
    // The screen before the run skips every other condition, even m_enabled. In a run, a count of
    // 0 hides the icon.
    const bool canThrow = m_isPreRunEquip || (m_enabled && m_currentAttachmentID.empty() && m_currentGrenadeCount > 0 &&
                                              WeaponAllowsGrenades());
    // Say A is current and listed before B, and both use one object. A single pass would switch it
    // on for A and off again for B; here B's goes off first.
    for (const bool shown : {false, true}) // what two kinds share has to be seen in the end
        for (const HUDIcon& icon : m_regularGrenades)
            if (shown == (canThrow && icon.ID == m_currentRegularID))
                ListUtils::SetActive(icon.Objects, shown);
    // The buttons follow m_enabled alone, so they stay when the grenades run out.
    ListUtils::SetActive(m_grenadeButtons, m_enabled);
}
