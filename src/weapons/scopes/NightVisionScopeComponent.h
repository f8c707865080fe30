/*
 * Declares a picture pass for night vision and the scope that switches it. The scope does not call
 * the pass itself: it goes through the camera's mixer, so the pass keeps its own record of whether
 * it is active.
 */
#pragma once

#include "player/sight/ScopeRenderingMixer.h"
#include "weapons/scopes/ScopeComponent.h"

namespace engine
{
class Material;
}

/// Passes the picture through a material, and takes the fog off the ground.
class NightVisionScan final : public IScopeVisionProcessor
{
public:
    explicit NightVisionScan(engine::Ref<engine::Material> material) : m_material(material) {}

    void Run() override;
    void Stop() override;
    void OnRenderImage(engine::RenderTexture& source, engine::RenderTexture& destination) override;

private:
    engine::Ref<engine::Material> m_material;
    bool m_active = false;
    // Has a meaning between Run and Stop alone; Run overwrites it at each start.
    float m_fogDensity = 0.0f; // before it ran
};

class NightVisionScopeComponent : public ScopeComponent
{
    ENGINE_TYPE(NightVisionScopeComponent, ScopeComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void SetScopeEnabled(bool enabled) override;

private:
    engine::Ref<engine::Material> m_primaryMaterial;
    engine::Ref<ScopeRenderingMixer> m_cameraMixer;
};
