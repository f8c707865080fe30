#include "devtools/run/DebugWeaponChange.h"

#include "content/GameBalancingManager.h"
#include "content/weapons/WeaponDefinition.h"
#include "engine/controls/TextLabel.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponQueries.h"

void DebugWeaponChange::Describe(engine::TypeBuilder<DebugWeaponChange>& type)
{
    type.Method("SetNext", &DebugWeaponChange::SetNext).Method("SetPrevious", &DebugWeaponChange::SetPrevious);
}

void DebugWeaponChange::OnStart()
{
    for (const auto& weapon : GameContext::Instance()->BalancingManager->WeaponDefinitions())
        m_weapons.push_back(weapon->Name());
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
    for (int tries = 0; tries < count; ++tries)
    {
        m_index = (m_index + direction + count) % count;
        const std::string& name = m_weapons[static_cast<size_t>(m_index)];
        if (!Utils::GetWeaponDefinitionFromName(name)->m_equippable)
            continue;
        ShowName();
        if (const auto player = GameContext::Instance()->PlayerAttack)
            player->EquipWeapon(name, true);
        return;
    }
}
