#pragma once

#include "engine/objects/Component.h"

/// On what is put down on the ground: where that lies under water, it drifts on planks.
class Raft final : public engine::Component
{
    ENGINE_TYPE(Raft, engine::Component)

protected:
    void OnEnable() override { m_isPlaced = false; }
    void OnUpdate() override;

private:
    void Place() const;

    engine::Ref<engine::SceneObject> m_planks; // below it, shown on water
    float m_freeboard = 0.1f;                  // metres above the water
    bool m_isPlaced = false;
};
