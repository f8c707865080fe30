/*
 * Builds a second set of weapon components from another definition and switches the weapon between
 * the two sets. The first Init() keeps the weapon's own list as the primary set, has a loader fill
 * the emptied list from the secondary definition, and then adds those primary components that both
 * modes may use. After that, SetupComponents() switches by copying one of the stored lists into
 * the weapon, together with the matching firing type, level and ammo type. A component in both
 * lists is one object, so its state carries over from mode to mode.
 */
#include "weapons/abilities/DataSwapComponent.h"

#include "engine/types/TypeBuilder.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/firing/BurstComponent.h"
#include "weapons/firing/SingleShotComponent.h"
#include "weapons/targeting/TargeterComponent.h"

#include <algorithm>

namespace
{

AmmoComponent* FirstAmmoIn(const DataSwapComponent::Components& components)
{
    for (const auto& component : components)
        if (auto* ammo = dynamic_cast<AmmoComponent*>(component.get()))
            return ammo;
    return nullptr;
}

void EnableAll(const DataSwapComponent::Components& components, bool enabled)
{
    for (const auto& component : components)
        if (component)
            component->SetEnabled(enabled);
}

} // namespace

void DataSwapComponent::Describe(engine::TypeBuilder<DataSwapComponent>& type)
{
    type.Field("m_secondaryWeaponDefinition", &DataSwapComponent::m_secondaryWeaponDefinition)
        .Field("m_forceSwapAmmo", &DataSwapComponent::m_forceSwapAmmo)
        .Field("m_preventUseDuringReload", &DataSwapComponent::m_preventUseDuringReload);
}

bool DataSwapComponent::HasComponent(const Components& components, const engine::Type& kind)
{
    return std::ranges::any_of(components, [&](const auto& one) { return one && one->GetType() == kind; });
}

// The second set

void DataSwapComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // An empty primary set marks the first call. Later calls keep the sets that were built then
    // and initialise the secondary components again.
    if (m_primaryComponents.empty())
    {
        BuildSecondarySet();
        return;
    }
    // The loader is handed the weapon and not a list, so the secondary set has to stand in the
    // weapon while it is initialised; the primary set goes back in afterwards.
    m_weapon->WeaponComponents() = m_secondaryComponents;
    m_secondaryLoader.InitialiseAllComponents(*m_weapon, {this});
    m_weapon->WeaponComponents() = m_primaryComponents;
}

/// The weapon is left with it until its first frame.
void DataSwapComponent::BuildSecondarySet()
{
    Components& built = m_weapon->WeaponComponents();
    // built refers to the weapon's own list. Emptying it here lets whatever the loader creates
    // below collect there, apart from the primary components.
    m_primaryComponents = std::exchange(built, {});
    m_primaryWeaponDefinition = &m_weapon->Definition();
    m_primaryWeaponLevelDefinition = &m_weapon->LevelDefinition();
    m_primaryAmmoType = m_primaryWeaponDefinition->m_permanentSpecialAmmo;
    m_secondaryWeaponLevelDefinition = &m_secondaryWeaponDefinition->GetWeaponLevel(m_weapon->WeaponLevel());
    m_secondaryAmmoType = m_secondaryWeaponDefinition->m_permanentSpecialAmmo;

    m_secondaryLoader = m_secondaryWeaponLevelDefinition->m_componentLoader;
    // With a shared clip the secondary definition must not bring its own; the loop below carries
    // the primary ammo component over instead.
    if (SharesAmmo())
        m_secondaryLoader.m_ammoData.Disable();
    m_secondaryLoader.PreventComponentReplacing();
    m_secondaryLoader.CreateFireTypeComponent(*m_weapon, m_secondaryWeaponDefinition->m_firingType);
    m_secondaryLoader.CreateDataComponents(*m_weapon);
    m_secondaryLoader.InitialiseAllComponents(*m_weapon, {this});

    // HasComponent() compares exact types, so a component the secondary definition already brought
    // is not doubled. IsShared() then settles the cases where types differ but both should not be
    // present.
    for (const auto& component : m_primaryComponents)
        if (component && !HasComponent(built, component->GetType()) && IsShared(*component))
            built.push_back(component);
    m_secondaryComponents = built;
}

// Reads both level definitions, so BuildSecondarySet() has to set them before it asks.
bool DataSwapComponent::SharesAmmo() const
{
    return !m_forceSwapAmmo && m_secondaryWeaponLevelDefinition->m_componentLoader.m_ammoData.GetComponentType() ==
                                   m_primaryWeaponLevelDefinition->m_componentLoader.m_ammoData.GetComponentType();
}

// Says whether a primary component may also serve the secondary mode. With a primary
// BurstComponent and a secondary firing type of SINGLE the first test returns false, so the weapon
// does not keep the burst beside the single shot. Ammo and targeters are matched through their
// base class, so derived kinds count too; a kind not named here is shared.
bool DataSwapComponent::IsShared(const WeaponComponent& primary) const
{
    if (primary.GetType() == BurstComponent::StaticType())
        return m_secondaryWeaponDefinition->m_firingType == WeaponFireType::BURST;
    if (primary.GetType() == SingleShotComponent::StaticType())
        return m_secondaryWeaponDefinition->m_firingType == WeaponFireType::SINGLE;
    if (dynamic_cast<const AmmoComponent*>(&primary))
        return SharesAmmo();
    if (dynamic_cast<const TargeterComponent*>(&primary))
        return !SwapsTargeter();
    return true;
}

// From one to the other

void DataSwapComponent::OnStart()
{
    // Replaces the list that Init() left in the weapon with the one for the current mode. The
    // argument asks for the primary set, hence the negation.
    if (m_weapon)
        SetupComponents(!m_swapped);
}

void DataSwapComponent::SwapModes()
{
    m_swapped = !m_swapped;
    SetupComponents(!m_swapped);
}

void DataSwapComponent::SetupComponents(bool primary)
{
    if (primary)
        m_weapon->SetMode(m_primaryWeaponDefinition->m_firingType, *m_primaryWeaponLevelDefinition, m_primaryAmmoType);
    else
        m_weapon->SetMode(m_secondaryWeaponDefinition->m_firingType, *m_secondaryWeaponLevelDefinition,
                          m_secondaryAmmoType);
    m_weapon->WeaponComponents() = primary ? m_primaryComponents : m_secondaryComponents;
    // The order matters for components in both sets, as the last call decides. Going to the
    // secondary mode enables a shared component here and disables it again on the next line; going
    // back disables it first and then enables it.
    EnableAll(m_secondaryComponents, !primary);
    EnableAll(m_primaryComponents, primary);

    if (m_primaryAmmoType != m_secondaryAmmoType)
        m_weapon->PlayerAttack->RefreshHUBAmmo(*m_weapon);
    if (IsInHand()) // one that is taken away from the player's back must not take over their arms
        m_weapon->PlayerAttack->RefreshWeapon(*m_weapon);
    m_weapon->UpdateAmmoComponent();
}

bool DataSwapComponent::SecondaryFireAvailable()
{
    // A reload blocks the swap only if m_preventUseDuringReload is set.
    return m_weapon->CanReleaseTrigger() && !(m_preventUseDuringReload && m_reloading);
}

// Ammunition

void DataSwapComponent::ReloadFinished()
{
    m_reloading = false;
    ShowAvailability();
}

void DataSwapComponent::OnUnequip()
{
    Super::OnUnequip();
    // Brings the clip of the mode not in use up to date with the one that was. A shared clip is
    // found in both sets, so idle and used are then the same object and there is nothing to pass
    // on.
    AmmoComponent* idle = FirstAmmoIn(m_swapped ? m_primaryComponents : m_secondaryComponents);
    if (const AmmoComponent* used = m_weapon->AmmoComponent(); idle && used && idle != used)
        idle->UpdateFromComponent(*used);
}

void DataSwapComponent::OnAmmoCollected()
{
    Super::OnAmmoCollected();
    const AmmoComponent* primary = FirstAmmoIn(m_primaryComponents);
    AmmoComponent* secondary = FirstAmmoIn(m_secondaryComponents);
    if (primary && secondary && primary != secondary)
        secondary->UpdateFromComponent(*primary);
}
