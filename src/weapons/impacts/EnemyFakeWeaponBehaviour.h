#pragma once

#include "engine/objects/Component.h"

#include <vector>

class WeaponComponent;

/// Somebody who fires near the player and aims at nobody. Its weapon components work without a weapon.
class EnemyFakeWeaponBehaviour : public engine::Component
{
    ENGINE_TYPE(EnemyFakeWeaponBehaviour, engine::Component)

public:
    const std::vector<engine::Ref<WeaponComponent>>& WeaponComponents() const { return m_weaponComponents; }
    void TargetSelected(engine::SceneObject& target, int targetIndex);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Fire();

    engine::Ref<engine::SceneObject> m_lookAtObj; // where the next shot goes
    std::vector<engine::Ref<WeaponComponent>> m_weaponComponents;
    float m_nextSeconds = 1.0f; // game time
    float m_secondsBetweenRounds = 0.0f;
    float m_xDeviationMaxDegrees = 0.0f; // up and down, half of it each
    float m_yDeviationMaxDegrees = 0.0f;
};
