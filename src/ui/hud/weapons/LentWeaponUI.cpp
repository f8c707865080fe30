/*
 * Reads the equipped weapon's continuous ammo on each update and shows it as a bar, a number and a
 * colour. Nothing is remembered between updates, so a change of weapon needs no call.
 */
#include "ui/hud/weapons/LentWeaponUI.h"

#include "content/weapons/WeaponDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/controls/Images.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "text/SmartText.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/AmmoComponentContinuous.h"

#include <algorithm>
#include <cmath>

namespace
{

/// What one stroke takes at least. A tool without strokes is counted in seconds.
float UnitOf(const WeaponBehaviour& weapon)
{
    // OnUpdate divides by this, so active strokes need an interval above zero.
    const IntervalTiggerData& strokes = weapon.LevelDefinition().m_componentLoader.m_intervalTriggerData;
    return strokes.m_active ? strokes.m_attackTimeInterval : 1.0f;
}

} // namespace

void LentWeaponUI::Describe(engine::TypeBuilder<LentWeaponUI>& type)
{
    type.Field("m_count", &LentWeaponUI::m_count)
        .Field("m_bar", &LentWeaponUI::m_bar)
        .Field("m_colour", &LentWeaponUI::m_colour)
        .Field("m_lowColour", &LentWeaponUI::m_lowColour);
}

void LentWeaponUI::OnUpdate()
{
    const WeaponBehaviour* weapon = GameContext::Instance()->PlayerAttack->EquippedWeapon();
    const auto* tank = weapon ? weapon->GetComponent<AmmoComponentContinuous>() : nullptr;
    // A weapon without such a tank leaves the last values on display.
    if (!tank)
        return;
    // An amount below zero shows as an empty bar and 0.
    const float amount = std::max(tank->AmmoExcact(), 0.0f);
    m_bar->SetFillAmount(amount / static_cast<float>(tank->MaxAmmo()));
    // Rounded up, so 0 appears only when nothing is left: 2.2 at 0.5 a stroke is 4.4 and reads 5.
    m_count->SetText(StringUtils::Format("{0}", static_cast<int>(std::ceil(amount / UnitOf(*weapon)))));
    m_count->SetColour(tank->IsLow() ? m_lowColour : m_colour);
}
