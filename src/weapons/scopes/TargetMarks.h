#pragma once

#include "engine/maths/Colour.h"
#include "weapons/scopes/ScopeComponent.h"

#include <vector>

namespace engine
{
class Material;
class Renderer;
} // namespace engine
class ZombieBehaviour;

// What tells the player about the target before they fire.

/// Colours the target by whether the next shot will kill it, as things stand when it becomes the target.
class TargetHighlightScopeComponent : public ScopeComponent
{
    ENGINE_TYPE(TargetHighlightScopeComponent, ScopeComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void ProcessWhileHolstered() override { ForgetTheDead(); }

protected:
    void OnLateUpdate() override;

private:
    void OnZombieSpawned(ZombieBehaviour& zombie);
    void SetTarget(ZombieBehaviour* target);
    /// Switched off, it leaves its last mark; but not for the body's next life.
    void ForgetTheDead();

    // High: more health than the shot takes
    float m_highlightStrengthHigh = 5.0f;
    float m_highlightStrengthLow = 1.0f;
    engine::Colour m_highlightColorHigh{1.0f, 0.0f, 0.0f};
    engine::Colour m_highlightColorLow = engine::Colour::FromBytes(255, 235, 4);

    engine::Ref<ZombieBehaviour> m_target;
};

/// A part of the weapon changes its material while a piercing shot would hit several.
class MultipleTargetsHighlightComponent : public WeaponComponent
{
    ENGINE_TYPE(MultipleTargetsHighlightComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    bool OnPotentialTargetsSelected(WeaponTargets& selected, const WeaponTargets& possible) override;

private:
    void Show(bool several);

    engine::Ref<engine::Renderer> m_meshRenderer;
    engine::Ref<engine::Material> m_singleTargetMaterial;
    engine::Ref<engine::Material> m_multipleTargetsMaterial;

    bool m_hasMultipleTargets = false;
    WeaponTargets m_targets; // kept for its memory
};

/// Markers that close in on the head, chest, right and left arm of what the weapon points at.
class MultiNodeAimingComponent : public WeaponComponent
{
    ENGINE_TYPE(MultiNodeAimingComponent, WeaponComponent)

protected:
    void OnLateUpdate() override;

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    void TakeTarget(engine::SceneObject& target);

    Objects m_aimNodes;
    Objects m_aimDots;                   // one for each of these
    float m_positionLerpDuration = 0.5f; // seconds
    float m_dotsEnableThreshold = 0.75f; // share of these from which on the dots show

    engine::Ref<engine::SceneObject> m_target;
    float m_lastTargetTime = -1.0f;
    Objects m_currentNodes; // of the target
};
