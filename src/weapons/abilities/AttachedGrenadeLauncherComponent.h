#pragma once

#include "weapons/abilities/SecondaryFireComponent.h"

class WeaponProjectileComponent;

/// A launcher under the barrel, with one grenade: the weapon's projectile, which has to be one that is fired on
/// request.
class AttachedGrenadeLauncherComponent : public SecondaryFireComponent
{
    ENGINE_TYPE_PLAIN(AttachedGrenadeLauncherComponent, SecondaryFireComponent)

public:
    void Launch();

    void TriggerSecondaryFire() override;
    using Super::RefreshHUD;
    void RefreshHUD(bool active) override { RefreshIcon(active); }

protected:
    /// The arms move first.
    void BeginLaunch();

private:
    engine::Ref<WeaponProjectileComponent> m_projectileComponent;
};
