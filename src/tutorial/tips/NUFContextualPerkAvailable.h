#pragma once

#include "tutorial/tips/NUFContextualStepBase.h"

class PreRunEquipScreen;
class WeaponDefinition;

/// Shows where special ammunition is loaded, once the player has some for a weapon in a slot.
class NUFContextualPerkAvailable : public NUFContextualStepBase
{
    ENGINE_TYPE_PLAIN(NUFContextualPerkAvailable, NUFContextualStepBase)

public:
    void Cleanup() override;

protected:
    void OnScreenOrPopupEnter(std::string_view screenName) override;

private:
    void OnWeaponSelected(const WeaponDefinition& weapon, int slot);
    void OnEquipPerkClick();
    /// Whether there is anything to point at.
    bool Explain(const WeaponDefinition* weapon, int slot, float delay);

    engine::Ref<PreRunEquipScreen> m_preRunEquipScreen;
    engine::RoutineHandle m_prompt;
};
