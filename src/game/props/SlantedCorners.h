#pragma once

#include "engine/objects/Component.h"

/// On what stands on a road, beside its box: only its middle stops whoever runs into one of its ends along Z. From the
/// rest they slide off, past the thing.
class SlantedCorners final : public engine::Component
{
    ENGINE_TYPE_PLAIN(SlantedCorners, engine::Component)

public:
    /// Whether a collider's object is one of these corners, which nobody sees.
    static bool Has(const engine::SceneObject& object);

protected:
    void OnCreate() override;

private:
    void AddPart(const engine::Vector3& centre, const engine::Vector3& size, float yaw) const;
};
