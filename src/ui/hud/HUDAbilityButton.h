#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Animator;
class Button;
class SpriteImage;
} // namespace engine
class SquadAbility;

/// One ability of the squad, as far as it is charged.
class HUDAbilityButton : public engine::Component
{
    ENGINE_TYPE(HUDAbilityButton, engine::Component)

public:
    void Init(SquadAbility& ability);
    /// By finger, key or gamepad. An ability that is blocked may still answer.
    void OnButtonPressed();
    engine::Animator* Animator() const { return m_animator.get(); }

protected:
    void OnUpdate() override { Refresh(); }

private:
    void Refresh() const;

    engine::Ref<engine::Button> m_button;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SpriteImage> m_cooldownImage;
    engine::Ref<engine::SceneObject> m_readyLook;   // shown while it can be pressed
    engine::Ref<engine::SceneObject> m_workingLook; // while the squad is at it
    engine::Ref<SquadAbility> m_ability;
};
