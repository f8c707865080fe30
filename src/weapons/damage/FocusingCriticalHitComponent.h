#pragma once

#include "weapons/WeaponComponent.h"

namespace engine
{
class Animator;
}
class SmartText;

/// The longer the weapon stays on one target, the likelier it finds the head.
class FocusingCriticalHitComponent : public WeaponComponent
{
    ENGINE_TYPE(FocusingCriticalHitComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void UpdateChance();
    void ShowChance();

    float m_maxCritChance = 1.0f; // 0 to 1
    int m_critDamageMultiplier = 5;
    float m_critChargeRate = 0.5f;    // a second
    float m_visualDropoffRate = 0.5f; // a second

    engine::Ref<engine::SceneObject> m_primaryTarget;
    float m_critChance = 0.0f;
    float m_visualCritChance = 0.0f; // weight of the model's second layer
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<SmartText> m_debugLabel;
};
