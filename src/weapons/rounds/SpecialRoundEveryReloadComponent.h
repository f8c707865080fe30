#pragma once

#include "weapons/rounds/SpecialRoundComponent.h"

/// Makes one round of each clip a special one.
class SpecialRoundEveryReloadComponent : public SpecialRoundComponent
{
    ENGINE_TYPE(SpecialRoundEveryReloadComponent, SpecialRoundComponent)

public:
    /// Whether this clip's is still to come.
    bool IsSpecialShotValid() const { return m_isSpecialShotValid; }
    bool IsActive() const { return Weapon() != nullptr; }
    /// Called by the reload's clip, when the new rounds come into sight.
    void UpdateVisualJustForPistol02Reload();

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void ReloadStart() override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void UpdateVisual() override;
    void OnAfterShot() override;

private:
    bool m_isSpecialShotValid = true;
};
