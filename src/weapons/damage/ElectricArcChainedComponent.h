#pragma once

#include "engine/maths/Geometry.h"
#include "engine/routines/Routine.h"
#include "game/pools/GameObjectPool.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/damage/StunningComponent.h"

#include <memory>

/// Stuns whom it hits, and jumps on to those around, later and weaker the deeper the chain goes. Switched off, it
/// pushes those whom it stuns, and jumps to nobody.
class ElectricArcChainedComponent : public StunningComponent
{
    ENGINE_TYPE(ElectricArcChainedComponent, StunningComponent)

public:
    /// One jump.
    struct HitData
    {
        engine::Ref<engine::SceneObject> Source;
        engine::Ref<engine::SceneObject> Target;
        int Depth = 1;
    };

    /// The jumps of one strike.
    std::vector<HitData> FindTargets(engine::SceneObject& fromTarget) const;

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnDestroy() override;

private:
    /// The last one tells of whom the whole strike killed.
    static engine::Routine CoTransferToTarget(engine::Ref<ElectricArcChainedComponent> component, HitData hit,
                                              float damage, std::shared_ptr<PlayerAttack::Kills> killed,
                                              bool lastTarget);
    /// Not valid when all arcs are out.
    GameObjectPoolReference ShowArc(const HitData& hit, ZombieBehaviour& zombie);
    void Shock(ZombieBehaviour& zombie, float damage, int depth);
    void ShowCurrent(ZombieBehaviour& zombie, float seconds) const;

    engine::Rect m_targetSelectionRect; // whom it may reach: so wide, and so far ahead of the player as it is high
    GameObjectPool m_arcEffectPool;
    float m_arcLinkDuration = 0.5f;        // seconds
    float m_arcDelayPerDepthLevel = 0.25f; // seconds
};
