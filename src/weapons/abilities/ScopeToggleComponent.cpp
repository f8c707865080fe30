/*
 * Switches a weapon's scope on and off and keeps the mode switch on the HUD in step with it. The
 * secondary fire merely starts an animation, and Toggle, registered by name, makes the change; the
 * key N calls Toggle directly. Toggle and OnEquip need a scope component, set as a field or found
 * by Init.
 */
#include "weapons/abilities/ScopeToggleComponent.h"

#include "content/weapons/WeaponFireModeUIDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"
#include "game/RunState.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/scopes/ScopeComponent.h"

void ScopeToggleComponent::Describe(engine::TypeBuilder<ScopeToggleComponent>& type)
{
    type.Field("m_scopeComponent", &ScopeToggleComponent::m_scopeComponent)
        .Field("m_fireModeUIDefinition", &ScopeToggleComponent::m_fireModeUIDefinition)
        .Method("Toggle", &ScopeToggleComponent::Toggle);
}

void ScopeToggleComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_animator = GetComponent<engine::Animator>();
    // There is no break, so the last scope wins; where none is found, the value of the field
    // stays.
    for (const auto& component : weapon->WeaponComponents()) // one that a skin brings comes last
        if (auto* scope = dynamic_cast<ScopeComponent*>(component.get()))
            m_scopeComponent = scope;
}

void ScopeToggleComponent::TriggerSecondaryFire()
{
    if (m_animator)
        m_animator->SetTrigger(ToggleAnimationName);
}

void ScopeToggleComponent::Toggle()
{
    m_scopeComponent->SetScopeEnabled(!m_scopeComponent->IsScopeEnabled());
    // Read back after the change, so the switch shows the scope's actual state.
    ShowMode(m_scopeComponent->IsScopeEnabled());
    RefreshHUD(true, true);
}

void ScopeToggleComponent::OnUpdate()
{
    if (engine::Input::Down(engine::Key::N) && !Utils::IsRunPaused())
        Toggle();
}

/// The switch would else look as the last weapon left it.
void ScopeToggleComponent::OnEquip()
{
    Super::OnEquip();
    DressModeSwitch(m_fireModeUIDefinition.get(), m_scopeComponent->IsScopeEnabled());
}

void ScopeToggleComponent::OnUnequip()
{
    Super::OnUnequip();
    // Leaves the scope off for the next time the weapon is taken.
    m_scopeComponent->SetScopeEnabled(false);
}
