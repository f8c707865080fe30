#pragma once

#include "game/pools/GameObjectPool.h"
#include "game/props/FootstepSurface.h"
#include "game/props/ImpactMaterial.h"
#include "utils/timing/Timers.h"
#include "weapons/WeaponComponent.h"

#include <cstdint>
#include <memory>

namespace engine
{
struct PhysicsHit;
}

/// Dust, sparks or splinters where a shot strikes the scenery: one that missed, and on request one that went through.
class ShotImpactComponent : public WeaponComponent
{
    ENGINE_TYPE(ShotImpactComponent, WeaponComponent)

public:
    enum class ImpactSound : int32_t
    {
        None,
        Dirt,
        Metal,
        Water,
    };
    ENUM_NAMES_IN_CLASS(ImpactSound, None, Dirt, Metal, Water)

    /// What some things and grounds give off in place of the usual effect.
    struct Surface
    {
        ENGINE_RECORD(Surface)

        bool Covers(const engine::SceneObject& struck) const;
        /// For so many seconds, also when the shooter is gone by then. False when all effects are in use.
        bool ShowEffect(const engine::PhysicsHit& hit, float scale, float seconds);
        void PlaySound(const engine::SceneObject* object) const;

        std::vector<ImpactMaterial::MaterialType> m_materials;
        std::vector<FootstepSurface::SurfaceType> m_grounds;
        GameObjectPool m_impactEffects; // their up points away from what was struck
        ImpactSound m_impactSound = ImpactSound::Dirt;
    };

    void SetValidToActivate(bool valid) { m_isValidToActivate = valid; }

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void TargetSelected(engine::SceneObject& target, int targetIndex) override;
    void ActionMissed() override;

protected:
    void OnUpdate() override;
    void OnDestroy() override;

private:
    bool CanStrike() const { return m_isValidToActivate && m_aim && !Utils::IsTimerRunning(m_currentCooldown); }
    void Strike(const engine::Vector3& direction);
    void PlaceEffect(const engine::PhysicsHit& hit);
    std::vector<Surface*> AllSurfaces();

    Surface m_usual;
    std::vector<std::unique_ptr<Surface>> m_surfaces; // the first that fits counts
    float m_cooldown = Utils::NoTimerRunning;         // seconds between two effects
    float m_effectDuration = 2.0f;                    // seconds
    float m_lowestDirtImpactSize = 1.0f;              // scale of an effect
    float m_highestDirtImpactSize = 3.0f;
    bool m_playOnHit = false;
    float m_YOffsetOnHit = 0.5f; // metres above a target's feet, where the shot goes through
    float m_minRange = 0.0f;     // left out at the start, in lengths of the way to a target, or in metres on a miss
    bool m_isValidToActivate = true;
    uint32_t m_hitLayer = 0;
    uint32_t m_avoidLayer = 0; // stops the shot, and shows nothing
    float m_currentCooldown = Utils::NoTimerRunning;
    engine::Ref<engine::SceneObject> m_aim;
};
