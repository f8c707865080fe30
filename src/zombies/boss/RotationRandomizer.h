#pragma once

#include "engine/objects/Component.h"

/// Turns its object at random when that first appears, so that no two look alike.
class RotationRandomizer final : public engine::Component
{
    ENGINE_TYPE(RotationRandomizer, engine::Component)

protected:
    void OnStart() override;

private:
    engine::Vector3 m_variance; // degrees, half of them to each side
};
