#pragma once

#include "engine/objects/Component.h"

/// Whoever runs beside planks is carried by slopes that nobody sees. On a companion, it shows them in the water there,
/// like all who wade.
class CompanionWading final : public engine::Component
{
    ENGINE_TYPE(CompanionWading, engine::Component)

protected:
    void OnLateUpdate() override;

private:
    /// Of the model, above what carries it.
    float WantedLift() const;

    float m_depth = 0.5f; // metres, of the feet below the water
    float m_lift = 0.0f;
};
