#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

#include <string>

/// Hisses or whistles until it detonates.
class FlightAudioProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(FlightAudioProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectile() override;
    void ProjectileDetonated() override { StopSound(); }

protected:
    void OnDisable() override { StopSound(); } // some end without a detonation

private:
    void StopSound() const;

    std::string m_audioID;
};
