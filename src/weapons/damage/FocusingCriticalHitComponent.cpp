/*
 * Raises the chance of a critical hit while the weapon's first target stays the same, and drops it
 * to zero when that target changes or is lost. Each update settles the chance first and then lets
 * the displayed value follow, while TargetDamaged rolls against the chance as the latest update
 * left it.
 */
#include "weapons/damage/FocusingCriticalHitComponent.h"

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/maths/Numbers.h"
#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "text/SmartText.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/damage/CriticalHitComponent.h"
#include "weapons/targeting/ShotTargets.h"

#include <algorithm>

void FocusingCriticalHitComponent::Describe(engine::TypeBuilder<FocusingCriticalHitComponent>& type)
{
    type.Field("m_maxCritChance", &FocusingCriticalHitComponent::m_maxCritChance)
        .Field("m_critDamageMultiplier", &FocusingCriticalHitComponent::m_critDamageMultiplier)
        .Field("m_critChargeRate", &FocusingCriticalHitComponent::m_critChargeRate)
        .Field("m_visualDropoffRate", &FocusingCriticalHitComponent::m_visualDropoffRate);
}

void FocusingCriticalHitComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_animator = GetComponent<engine::Animator>();
    // Each weapon that is built on this model brings a new one.
    if (CriticalHitComponent* plain = GetComponent<CriticalHitComponent>())
        engine::Destroy(plain);
}

void FocusingCriticalHitComponent::OnStart()
{
    if (const auto* label = engine::Resources::Load<engine::SceneObject>("Prefabs/DebugLabel"))
        m_debugLabel = engine::Instantiate(*label, GetObject())->GetComponentInChildren<SmartText>();
}

void FocusingCriticalHitComponent::OnUpdate()
{
    if (!m_weapon)
        return;
    UpdateChance();
    ShowChance();
}

void FocusingCriticalHitComponent::UpdateChance()
{
    const engine::Ref<engine::SceneObject> primary = FirstTarget(m_weapon->CurrentTargets());
    // The old target is remembered, so if the same one comes back, charging starts from 0 at once,
    // without the update that a new target spends on the reset.
    if (!primary)
        m_critChance = 0.0f;
    else if (primary == m_primaryTarget)
        m_critChance = std::min(m_critChance + m_critChargeRate * engine::Time::Delta(), m_maxCritChance);
    else
    {
        m_primaryTarget = primary;
        m_critChance = 0.0f;
    }
}

void FocusingCriticalHitComponent::ShowChance()
{
    constexpr int GlowLayer = 1;
    // The display jumps up with the chance but sinks gradually: after a loss at 1, a rate of 0.5
    // takes two seconds to reach 0.
    m_visualCritChance =
        m_visualCritChance < m_critChance
            ? m_critChance
            : engine::MoveTowards(m_visualCritChance, m_critChance, m_visualDropoffRate * engine::Time::Delta());
    // Layers count from 0, so the model needs at least two for this one to exist.
    if (m_animator && m_animator->LayerCount() > GlowLayer)
        m_animator->SetLayerWeight(GlowLayer, m_visualCritChance);
    if (m_debugLabel)
        m_debugLabel->SetText("Crit: %" + std::to_string(static_cast<int>(m_critChance * 100.0f)));
}

void FocusingCriticalHitComponent::TargetDamaged(engine::SceneObject&, DamageInfo& damage)
{
    // Strictly less, so a chance of 0 gives no critical hit even when 0 is drawn.
    if (engine::Random::Range(0.0f, 1.0f) < m_critChance * m_weapon->Ammo->CritChanceMultiplier())
        ApplyCriticalHit(*m_weapon, m_critDamageMultiplier, damage);
}
