/*
 * Shows the player what the weapon is aimed at, in three separate ways. One component lights up
 * the first current target through shader properties, with a look that depends on whether the next
 * shot would kill it. Another swaps a renderer's material when a shot would strike more than one
 * target. The third slides markers towards tagged points on the body last aimed at. The first and
 * third work in the late update, the second when potential targets are selected.
 */
#include "weapons/scopes/TargetMarks.h"

#include "engine/maths/Numbers.h"
#include "engine/picture/Material.h"
#include "engine/picture/Renderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Tags.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/DamageTargetComponent.h"
#include "weapons/models/WeaponLookat.h"
#include "weapons/targeting/PenetratingShotComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

void TargetHighlightScopeComponent::Describe(engine::TypeBuilder<TargetHighlightScopeComponent>& type)
{
    using Self = TargetHighlightScopeComponent;
    type.Field("m_highlightStrengthHigh", &Self::m_highlightStrengthHigh)
        .Field("m_highlightStrengthLow", &Self::m_highlightStrengthLow)
        .Field("m_highlightColorHigh", &Self::m_highlightColorHigh)
        .Field("m_highlightColorLow", &Self::m_highlightColorLow);
}

void TargetHighlightScopeComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Init may run more than once on the same component, and adding without removing could have
    // each spawn handled twice.
    ZombieManager::OnZombieSpawned.Remove(this, &TargetHighlightScopeComponent::OnZombieSpawned); // of the last loan
    ZombieManager::OnZombieSpawned.Add(this, &TargetHighlightScopeComponent::OnZombieSpawned);
}

/// A body may rise again in the frame in which it was taken away.
void TargetHighlightScopeComponent::OnZombieSpawned(ZombieBehaviour& zombie)
{
    // The object is the same but the zombie is new. Without letting go here, SetTarget would see
    // no change and keep the colours judged for the earlier life.
    if (&zombie == m_target.get())
        SetTarget(nullptr);
}

void TargetHighlightScopeComponent::OnLateUpdate()
{
    // Switched off, it picks no new target and merely drops one that is dead or no longer active.
    if (!m_isEnabled)
    {
        ForgetTheDead();
        return;
    }
    const WeaponTargets& targets = m_weapon->CurrentTargets();
    SetTarget(!targets.empty() && targets.front() ? targets.front()->GetComponent<ZombieBehaviour>() : nullptr);
}

void TargetHighlightScopeComponent::ForgetTheDead()
{
    if (m_target && (m_target->IsDead() || !m_target->IsActivated()))
        SetTarget(nullptr);
}

void TargetHighlightScopeComponent::SetTarget(ZombieBehaviour* target)
{
    constexpr const char* Strength = "_HighlightStrength";
    // An unchanged target ends here, so the colour is judged once, when the target is taken, and
    // not again as its health falls.
    if (target == m_target.get())
        return;
    // The old target has to be dimmed before the pointer is replaced, as nothing else here
    // remembers it.
    if (m_target)
        m_target->SetShaderProperty(Strength, 0.0f);
    m_target = target;
    if (!target)
        return;
    const auto* damage = m_weapon->GetComponent<DamageTargetComponent>();
    // Equal counts as lethal: 50 damage against 50 health takes the low pair, against 51 the high
    // one. Without a damage component the high pair is used.
    const bool lethal = damage && damage->GetTotalDamageForNextShot() >= target->CurrentHealth();
    target->SetShaderProperty("_HighlightColor", lethal ? m_highlightColorLow : m_highlightColorHigh);
    target->SetShaderProperty(Strength, lethal ? m_highlightStrengthLow : m_highlightStrengthHigh);
}

void MultipleTargetsHighlightComponent::Describe(engine::TypeBuilder<MultipleTargetsHighlightComponent>& type)
{
    using Self = MultipleTargetsHighlightComponent;
    type.Field("m_meshRenderer", &Self::m_meshRenderer)
        .Field("m_singleTargetMaterial", &Self::m_singleTargetMaterial)
        .Field("m_multipleTargetsMaterial", &Self::m_multipleTargetsMaterial);
}

void MultipleTargetsHighlightComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    Show(false);
}

bool MultipleTargetsHighlightComponent::OnPotentialTargetsSelected(WeaponTargets&, const WeaponTargets&)
{
    // Starts empty, so a weapon with no penetrating shot counts zero targets and keeps the
    // single-target material.
    m_targets.clear();
    if (auto* piercing = m_weapon->GetComponent<PenetratingShotComponent>())
        piercing->GetTargetsToDamageWithShot(m_targets);
    // The material is set on a change alone; Init has already put the first one in place.
    if (const bool several = m_targets.size() > 1; several != m_hasMultipleTargets)
        Show(several);
    return false;
}

void MultipleTargetsHighlightComponent::Show(bool several)
{
    m_hasMultipleTargets = several;
    if (m_meshRenderer)
        m_meshRenderer->SetSharedMaterial((several ? m_multipleTargetsMaterial : m_singleTargetMaterial).get());
}

void MultiNodeAimingComponent::Describe(engine::TypeBuilder<MultiNodeAimingComponent>& type)
{
    type.Field("m_aimNodes", &MultiNodeAimingComponent::m_aimNodes)
        .Field("m_aimDots", &MultiNodeAimingComponent::m_aimDots)
        .Field("m_positionLerpDuration", &MultiNodeAimingComponent::m_positionLerpDuration)
        .Field("m_dotsEnableThreshold", &MultiNodeAimingComponent::m_dotsEnableThreshold);
}

void MultiNodeAimingComponent::TakeTarget(engine::SceneObject& target)
{
    GameContext::Instance()->PlayerAnimation->SetCurrentAim(0.5f, 1.0f);
    m_target = &target;
    m_lastTargetTime = engine::Time::Level();
    // The order matters: entry i belongs to marker i in m_aimNodes. A part that is not found still
    // takes up its entry, so those after it keep their places, and the update skips the gap.
    m_currentNodes.clear();
    for (const std::string_view tag : {Constants::TagLocatorTargetHead, Constants::TagLocatorTargetChest,
                                       Constants::TagLocatorTargetRightArm, Constants::TagLocatorTargetLeftArm})
        m_currentNodes.emplace_back(target.FindBelowByTag(tag));
}

void MultiNodeAimingComponent::OnLateUpdate()
{
    if (!m_weapon)
        return;
    // With no target at the moment, the markers go on following the last one.
    if (engine::SceneObject* target = m_weapon->WeaponLookat->LastTarget(); target && target != m_target.get())
        TakeTarget(*target);

    const float passed = engine::Time::Level() - m_lastTargetTime;
    // A duration of 0.4 seconds with 0.1 passed gives 0.25. A duration of zero gives 0 in place of
    // a division by zero, and the markers then stay where they are.
    const float share = m_positionLerpDuration == 0.0f ? 0.0f : engine::Clamp01(passed / m_positionLerpDuration);
    for (size_t i = 0; i < std::min(m_aimNodes.size(), m_currentNodes.size()); ++i)
    {
        if (!m_aimNodes[i] || !m_currentNodes[i])
            continue;
        engine::Transform& marker = m_aimNodes[i]->Transform();
        // Each step starts from where the marker is now, not from where it set out, so it closes
        // in faster than the share alone suggests: shares of 0.25 and then 0.5 leave 0.375 of the
        // way to a target at rest. At 1 it sits on the node and moves with it.
        marker.SetPosition(Lerp(marker.Position(), m_currentNodes[i]->Transform().Position(), share));
        // A new target restarts the time, so with a threshold above zero the dots go out until the
        // markers have come near enough again.
        if (i < m_aimDots.size() && m_aimDots[i])
            m_aimDots[i]->SetActive(share >= m_dotsEnableThreshold);
    }
}
