#pragma once

#include "engine/picture/Renderer.h"

#include <optional>

namespace engine
{

/// Darkens the ground under the joints of a figure that are near it, so that feet stand and bodies lie on it in any
/// light. The sun's shadow cannot: a low sun throws that of a finger's breadth a step away.
///
/// The ground is level, at the height of the object.
class ContactShade final : public Renderer
{
    ENGINE_TYPE(ContactShade, Renderer)

public:
    struct Spot
    {
        ENGINE_RECORD(Spot)

        Ref<SceneObject> m_joint;
        float m_size = 0.6f; // metres across; gone when the joint is as high above the ground
    };

    void SetSpots(std::vector<Spot> spots) { m_spots = std::move(spots); }
    /// For a figure that is shown above or below its object: so many metres higher lies its ground.
    void SetGroundLift(float metres) { m_groundLift = metres; }

    /// Ground below this height lies under water, where no shade is seen; none: all is dry.
    static void SetWaterline(std::optional<float> height) { s_waterline = height; }

    Bounds WorldBounds() override;

protected:
    void OnCreate() override;
    void UpdateSprites(RenderSprites& sprites) override;

private:
    std::vector<Spot> m_spots;
    float m_opacity = 0.85f; // in the middle of a spot
    float m_groundLift = 0.0f;

    Ref<Renderer> m_figure; // what is switched off leaves no shade
    static inline std::optional<float> s_waterline;
};

} // namespace engine
