#pragma once

#include "engine/maths/Curve.h"
#include "weapons/WeaponComponent.h"

namespace engine
{
class Renderer;
}

/// Metal that glows with use. This heat is only seen, and keeps no weapon from firing. The renderer's material says
/// where it glows, and in what colour.
class HeatGlowComponent : public WeaponComponent
{
    ENGINE_TYPE(HeatGlowComponent, WeaponComponent)

public:
    float CurrentHeating() const { return m_currentHeating; }
    void SetCurrentHeating(float fraction) { m_currentHeating = fraction; }
    void AddToCurrentHeating(float fractionToAdd);

    void OnUnequip() override { m_currentHeating = 0.0f; }

protected:
    /// Share of the brightest glow.
    void Show(float glow) const;

    float m_maxGlowValue = 1.0f;
    float m_currentHeating = 0.0f; // 0 to 1

private:
    engine::Ref<engine::Renderer> m_meshRenderer;
};

/// Each shot heats it at once.
class HeatGlowSingleFireComponent : public HeatGlowComponent
{
    ENGINE_TYPE(HeatGlowSingleFireComponent, HeatGlowComponent)

public:
    void WeaponAction(bool) override { AddToCurrentHeating(m_heatPercentPerShoot); }

protected:
    void OnUpdate() override;

private:
    float m_heatPercentPerShoot = 1.0f;
    float m_coolingRate = 1.0f; // seconds from hot to cold
};

/// Heats for as long as the weapon fires.
class HeatingGlowContinuousComponent : public HeatGlowComponent
{
    ENGINE_TYPE(HeatingGlowContinuousComponent, HeatGlowComponent)

public:
    void WeaponAction(bool) override { m_weaponActive = true; }
    void ActionReleased() override { m_weaponActive = false; }
    void OnUnequip() override;

protected:
    void OnUpdate() override;

    bool m_weaponActive = false;

private:
    float m_heatingRate = 1.0f; // seconds from cold to hot
    float m_coolingRate = 1.0f; // and back
};

/// Each shot raises a mark, which the heat follows.
class HeatingGlowDiscreteComponent : public HeatGlowComponent
{
    ENGINE_TYPE(HeatingGlowDiscreteComponent, HeatGlowComponent)

public:
    void PostWeaponAction() override;

protected:
    void OnUpdate() override;

private:
    float m_heatPercentPerShot = 1.0f;
    float m_heatingRate = 10.0f;       // a second, at which the heat follows
    float m_coolingPercentRate = 1.0f; // a second, at which the mark falls
    engine::Curve m_heatCurve;         // the glow, over the heat
    float m_targetHeat = 0.0f;
};
