#pragma once

#include "weapons/WeaponComponent.h"

namespace engine
{
class Renderer;
}

/// Lets the picture on a chain or belt run, as fast as the weapon works. Speeds are in lengths of it a second.
class UVAnimatorComponent : public WeaponComponent
{
    ENGINE_TYPE(UVAnimatorComponent, WeaponComponent)

public:
    void SetCurrentSpeed(float value) { m_currentSpeed = value; }

    void WeaponAction(bool) override { m_currentSpeed = m_fireSpeed; }
    void OnEquip() override { m_currentSpeed = m_idleSpeed; }
    void OnPutAwayWeapon() override { m_currentSpeed = m_dropSpeed; }
    void ActionReleased() override { m_currentSpeed = m_idleSpeed; }

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::Renderer> m_render;
    float m_idleSpeed = 0.0f;
    float m_fireSpeed = 0.0f;
    float m_dropSpeed = 0.0f;

    float m_currentSpeed = 0.0f;
    float m_currentValue = 0.0f; // 0 to 1
};
