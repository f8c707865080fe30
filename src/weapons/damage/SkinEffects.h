#pragma once

#include "engine/maths/Curve.h"
#include "engine/routines/Routine.h"
#include "weapons/WeaponComponent.h"
#include "weapons/damage/ZombieDeathAnimComponent.h"

namespace engine
{
class Material;
}
class ZombieBehaviour;

/// Lays the material over the zombie and lets its burn spread for so long. One that burns already goes on as it was.
void BurnSkin(ZombieBehaviour& zombie, const engine::Material& material, float seconds);

/// Changes the looks of those who are hit. The change goes on when the weapon is put away.
class ZombieSkinEffectComponent : public WeaponComponent
{
    ENGINE_TYPE(ZombieSkinEffectComponent, WeaponComponent)

public:
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo&) override;
    void ZombieExplode(engine::SceneObject& target) override;

protected:
    virtual void Apply(ZombieBehaviour&) {}

private:
    bool m_appliedToExplodedZombies = false;
};

/// A burn spreads over the body.
class ZombieBurnEffectComponent : public ZombieSkinEffectComponent
{
    ENGINE_TYPE(ZombieBurnEffectComponent, ZombieSkinEffectComponent)

protected:
    void Apply(ZombieBehaviour& zombie) override;

private:
    engine::Ref<engine::Material> m_floatingCurrentMaterial; // lies over the burn, also on the stunned
    engine::Ref<engine::Material> m_burningSkinMaterial;
    float m_burningEffectDuration = 1.0f; // seconds
};

/// A second skin swells and dissolves.
class ZombieDisruptEffectComponent : public ZombieSkinEffectComponent
{
    ENGINE_TYPE(ZombieDisruptEffectComponent, ZombieSkinEffectComponent)

protected:
    void Apply(ZombieBehaviour& zombie) override;

private:
    static engine::Routine Disrupt(engine::Ref<ZombieDisruptEffectComponent> effect,
                                   engine::Ref<engine::Material> material);

    engine::Ref<engine::Material> m_disruptSkinMaterial;
    float m_disruptEffectDuration = 1.0f; // seconds
    float m_uvOffsetStart = 0.0f;
    float m_uvOffsetEnd = 1.0f;
    engine::Curve m_alphaCutoffCurve; // over 0 to 1
    engine::Curve m_pushOutCurve;
};

/// Only those who are blown up die in its way.
class ZombieBombletEffectComponent : public ZombieDeathAnimComponent
{
    ENGINE_TYPE_PLAIN(ZombieBombletEffectComponent, ZombieDeathAnimComponent)

public:
    void TargetDamaged(engine::SceneObject&, DamageInfo&) override {}
};
