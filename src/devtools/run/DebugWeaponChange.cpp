/*
 * Steps through the weapon definitions and equips the next one that allows it, with an optional
 * outline display attached to the player. OnStart collects the names once, and m_index marks the
 * place in that list. Keys and registered methods both end in Step, which updates the label, the
 * player's weapon and the outlines in turn.
 */
#include "devtools/run/DebugWeaponChange.h"

#include "content/GameBalancingManager.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/TextLabel.h"
#include "engine/input/Input.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/targeting/DebugTrapezoidDisplay.h"

void DebugWeaponChange::Describe(engine::TypeBuilder<DebugWeaponChange>& type)
{
    type.Field("m_outlinesPrefab", &DebugWeaponChange::m_outlinesPrefab)
        .Method("ToggleOutlines", &DebugWeaponChange::ToggleOutlines)
        .Method("SetNext", &DebugWeaponChange::SetNext)
        .Method("SetPrevious", &DebugWeaponChange::SetPrevious);
}

void DebugWeaponChange::OnStart()
{
    for (const auto& weapon : GameContext::Instance()->BalancingManager->WeaponDefinitions())
        m_weapons.push_back(weapon->Name());
    // Shows the first name in the list without equipping anything.
    ShowName();
}

void DebugWeaponChange::OnUpdate()
{
    if (engine::Input::Up(engine::Key::KeypadPlus))
        SetNext();
    if (engine::Input::Up(engine::Key::KeypadMinus))
        SetPrevious();
}

void DebugWeaponChange::ShowName() const
{
    if (auto* label = GetComponent<engine::TextLabel>(); label && !m_weapons.empty())
        label->SetText(m_weapons[static_cast<size_t>(m_index)]);
}

void DebugWeaponChange::Step(int direction)
{
    const int count = static_cast<int>(m_weapons.size());
    // At most one full round. If nothing can be equipped, m_index ends where it began; with an
    // empty list the loop never runs, so there is no division by zero.
    for (int tries = 0; tries < count; ++tries)
    {
        // Adding count keeps the left side from going negative. With 5 weapons, stepping back from
        // 0 gives (0 - 1 + 5) % 5 = 4, and forward from 4 gives 10 % 5 = 0.
        m_index = (m_index + direction + count) % count;
        const std::string& name = m_weapons[static_cast<size_t>(m_index)];
        if (!Utils::GetWeaponDefinitionFromName(name)->m_equippable)
            continue;
        ShowName();
        if (const auto player = GameContext::Instance()->PlayerAttack)
            player->EquipWeapon(name, true);
        OutlineWeapon();
        return;
    }
}

void DebugWeaponChange::ToggleOutlines()
{
    const auto player = GameContext::Instance()->PlayerMovement;
    // Comes before the player check, so existing outlines can be removed even without a player.
    if (m_outlines)
        return engine::Destroy(m_outlines->GetObject());
    if (!player)
        return;
    m_outlines =
        engine::Instantiate(*m_outlinesPrefab->GetObject(), player->GetObject())->GetComponent<DebugTrapezoidDisplay>();
    OutlineWeapon();
}

void DebugWeaponChange::OutlineWeapon() const
{
    const auto player = GameContext::Instance()->PlayerAttack;
    // Null without a player or outlines, so Step can call this whether or not the outlines are on.
    if (const auto* weapon = player && m_outlines ? player->EquippedWeapon() : nullptr)
        m_outlines->SetWeaponDefiniton(Utils::GetWeaponDefinitionFromName(weapon->Definition().Name()));
}
