/*
 * Switches on the camera's ghost glow when the weapon is initialised and, where the weapon asks
 * for it, writes the weapon's own settings into that effect.
 */
#include "weapons/glows/GhostGlowComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/camera/CameraEffectManager.h"
#include "graphics/camera/GhostGlow.h"
#include "player/sight/PlayerCamera.h"

void GhostGlowComponent::Describe(engine::TypeBuilder<GhostGlowComponent>& type)
{
    type.Field("m_overrideGhostGlowProperties", &GhostGlowComponent::m_overrideGhostGlowProperties)
        .Field("m_intensityOverride", &GhostGlowComponent::m_intensityOverride)
        .Field("m_blurSizeOverride", &GhostGlowComponent::m_blurSizeOverride)
        .Field("m_blurIterationsOverride", &GhostGlowComponent::m_blurIterationsOverride)
        .Field("m_fogFadeDistanceMultiplierOverride", &GhostGlowComponent::m_fogFadeDistanceMultiplierOverride);
}

void GhostGlowComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    CameraEffectManager& effects = *GameContext::Instance()->PlayerCamera->CameraEffectManager();
    // The call stands first so that the effect is turned on even for a weapon without overrides.
    // If it returns false, the settings stay untouched.
    if (!effects.TurnOnGhostGlowEffects() || !m_overrideGhostGlowProperties)
        return;
    // These settings belong to the camera's effect and not to the weapon, so they outlast this
    // call, and nothing in this component puts the earlier values back.
    GhostGlowPostProcess& halo = *effects.GhostGlowPostProcess();
    halo.m_intensity = m_intensityOverride;
    halo.m_blurSize = m_blurSizeOverride;
    halo.m_blurIterations = m_blurIterationsOverride;
    halo.m_fogFadeDistanceMultiplier = m_fogFadeDistanceMultiplierOverride;
}
