#pragma once

#include "engine/particles/Trail.h"
#include "engine/picture/Renderer.h"

namespace engine
{

/// Shows where its object was lately: flares, thrown things, stars that fly to their place. It begins anew when it is
/// switched on.
class TrailRenderer final : public Renderer
{
    ENGINE_TYPE(TrailRenderer, Renderer)

public:
    void SetLifetime(float seconds) { m_lifetime = seconds; }

    Bounds WorldBounds() override;

protected:
    void OnEnable() override;
    void UpdateSprites(RenderSprites& sprites) override;

private:
    float m_lifetime = 0.5f; // seconds
    // Both change evenly from the object to the end.
    float m_firstWidth = 0.1f; // metres
    float m_lastWidth = 0.0f;
    Colour m_firstColour = Colour::White();
    Colour m_lastColour = Colour(1, 1, 1, 0);
    float m_strength = 1.0f; // above 1 it shines
    bool m_glows = false;
    float m_thinWithin = 0.0f; // metres from the eye; it fades there

    Trail m_trail;
};

} // namespace engine
