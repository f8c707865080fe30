#pragma once

#include "engine/maths/Vector.h"
#include "weapons/WeaponComponent.h"

#include <optional>

class LineTracer;
class MuzzleFlashComponent;

/// Every few shots, a line from the muzzle to where the bullet went. Special ammunition may bring another one.
class TracerComponent : public WeaponComponent
{
    ENGINE_TYPE(TracerComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void WeaponAction(bool triggerHeld) override;
    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;
    void ActionMissed() override;

protected:
    /// Shots fall before the weapon has taken up its pose for them.
    void OnLateUpdate() override;

private:
    engine::SceneObject* GetTracerPrefab() const;
    engine::SceneObject* Muzzle() const;
    bool ShouldFireTracer() const;
    /// Straight ahead when nothing was hit.
    void SpawnTracer(std::optional<engine::Vector3> hit);
    void LayTracer() const;
    engine::Vector3 EndOfTracer(const engine::SceneObject& muzzle, std::optional<engine::Vector3> hit) const;

    engine::Ref<engine::SceneObject> origin; // none: where the muzzle flashes
    engine::Ref<engine::SceneObject> m_regularTracerPrefab;

    int m_bulletsTillNextTracer = 0;
    engine::Ref<MuzzleFlashComponent> m_muzzleFlash;

    engine::Ref<LineTracer> m_tracer; // the last one
    std::optional<engine::Vector3> m_hit;
    int m_shotInFrame = -1;
};
