#pragma once

#include "content/weapons/AmmoType.h"
#include "weapons/WeaponComponentLoader.h"
#include "weapons/abilities/SecondaryFireComponent.h"

#include <vector>

class WeaponDefinition;
class WeaponLevelDefinition;

/// Makes two weapons of one: builds a second set of components from another definition, and lets the weapon go over
/// from one set to the other. What the second definition does not bring, both share; so they do this component.
///
/// Shared components get their updates only in the primary mode.
class DataSwapComponent : public SecondaryFireComponent
{
    ENGINE_TYPE(DataSwapComponent, SecondaryFireComponent)

public:
    using Components = std::vector<engine::Ref<WeaponComponent>>;

    bool Swapped() const { return m_swapped; }
    /// Of exactly this kind.
    static bool HasComponent(const Components& components, const engine::Type& kind);

    bool SecondaryFireAvailable() override;
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void ReloadStart() override { m_reloading = true; }
    void ReloadFinished() override;
    bool FinishedWithWeapon() override { return true; }
    bool CanSwapToWeapon() override { return false; }
    void OnUnequip() override;
    void OnAmmoCollected() override;

protected:
    void OnStart() override;
    void SetupComponents(bool primary);
    void SwapModes();
    /// Whether the secondary mode aims with its own targeter alone.
    virtual bool SwapsTargeter() const { return false; }

    const WeaponLevelDefinition* m_primaryWeaponLevelDefinition = nullptr;
    const WeaponLevelDefinition* m_secondaryWeaponLevelDefinition = nullptr;
    bool m_swapped = false; // to the secondary mode
    bool m_reloading = false;

private:
    void BuildSecondarySet();
    bool SharesAmmo() const;
    bool IsShared(const WeaponComponent& primary) const;

    engine::Ref<WeaponDefinition> m_secondaryWeaponDefinition;
    bool m_forceSwapAmmo = false; // a clip of its own, even of the same kind
    bool m_preventUseDuringReload = false;

    engine::Ref<const WeaponDefinition> m_primaryWeaponDefinition;
    WeaponComponentLoader m_secondaryLoader; // a copy, as the definition is everybody's; keeps the set's records
    Components m_primaryComponents;
    Components m_secondaryComponents;
    AmmoType m_primaryAmmoType = AmmoType::STANDARD;
    AmmoType m_secondaryAmmoType = AmmoType::STANDARD;
};
