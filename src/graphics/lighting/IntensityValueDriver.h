#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Light;
}

/// Lets a clip that moves something up and down drive a light.
class IntensityValueDriver : public engine::Component
{
    ENGINE_TYPE(IntensityValueDriver, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_driver;
    engine::Ref<engine::Light> m_driven;
    float multiplier = 100.0f; // metres for an intensity of 1
};
