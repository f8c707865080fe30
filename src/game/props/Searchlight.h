#pragma once

#include "engine/objects/Component.h"

/// A searchlight that somebody swings from side to side over the way ahead of the player, wherever they are.
class Searchlight final : public engine::Component
{
    ENGINE_TYPE(Searchlight, engine::Component)

protected:
    void OnLateUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_lamp; // turned towards the place that it lights
    engine::Ref<engine::SceneObject> m_pool; // put on that place, and turned like the light that falls there
    float m_swingTime = 9.0f;                // seconds, there and back
    float m_swing = 11.0f;                   // metres to either side of the player
    float m_ahead = 13.0f;                   // metres
};
