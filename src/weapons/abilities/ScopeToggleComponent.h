#pragma once

#include "weapons/abilities/SecondaryFireComponent.h"

#include <string_view>

namespace engine
{
class Animator;
}
class ScopeComponent;

/// A hand goes to the scope, at no cost; its clip does the switching. The key N does that at once.
class ScopeToggleComponent : public SecondaryFireComponent
{
    ENGINE_TYPE(ScopeToggleComponent, SecondaryFireComponent)

public:
    static constexpr std::string_view ToggleAnimationName = "ToggleScope"; // the trigger of the model's animator

    void Toggle();

    void TriggerSecondaryFire() override;
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void OnUnequip() override;

protected:
    void OnUpdate() override;

private:
    engine::Ref<ScopeComponent> m_scopeComponent;
    engine::Ref<WeaponFireModeUIDefinition> m_fireModeUIDefinition;
    engine::Ref<engine::Animator> m_animator;
};
