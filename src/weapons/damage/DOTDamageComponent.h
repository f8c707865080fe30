#pragma once

#include "engine/animation/NameHash.h"
#include "weapons/damage/DamageTargetComponent.h"

#include <string>

class BeamComponent;

/// Spreads the damage of a hit over some time. The weapon may be out of the hand by then.
class DOTDamageComponent : public DamageTargetComponent
{
    ENGINE_TYPE(DOTDamageComponent, DamageTargetComponent)

public:
    static constexpr engine::NameHash PARAM_DOT_TIME = "DOTTime";

    using DamageTargetComponent::DamageZombie;
    bool DamageZombie(engine::SceneObject* target, int targetIndex) override;
    void OnEquip() override;

private:
    /// Ends when the target is gone, or back in its pool.
    static engine::Routine Burn(engine::Ref<DOTDamageComponent> component, engine::Ref<engine::SceneObject> target,
                                int targetIndex);

    std::string m_attackAnim;                   // ending of the clip that lasts as long as the damage
    engine::Ref<BeamComponent> m_beamComponent; // shows it, if there is one
};
