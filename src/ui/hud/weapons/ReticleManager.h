/*
 * Declares the component that owns the reticle objects. The switch in SetReticlesEnabled() takes
 * effect at the next update, whereas ToggleReticleManagerActive() flips the whole object at once.
 */
#pragma once

#include "engine/objects/Component.h"

#include <vector>

class PlayerAttack;

/// Puts a mark on everybody whom the weapon in hand aims at.
class ReticleManager : public engine::Component
{
    ENGINE_TYPE(ReticleManager, engine::Component)

public:
    bool ReticlesEnabled() const { return m_reticlesEnabled; }
    void SetReticlesEnabled(bool enabled) { m_reticlesEnabled = enabled; }
    void ToggleReticleManagerActive();

protected:
    void OnUpdate() override;

private:
    void Place(size_t index, const engine::SceneObject& target);

    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<engine::SceneObject> m_reticlePrefab;
    // Position in the list is the index given to Place().
    std::vector<engine::Ref<engine::SceneObject>> m_reticles;
    bool m_reticlesEnabled = true;
};
