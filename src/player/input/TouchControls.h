#pragma once

#include "engine/objects/Component.h"

/// The controls on the screen show only to those who play with fingers. Unseen they still take touches: the
/// first one works, and brings them up. Lies beside the `PlayerInputManager`.
class TouchControls : public engine::Component
{
    ENGINE_TYPE_PLAIN(TouchControls, engine::Component)

public:
    /// 0 (hidden) to 1.
    float Opacity() const { return m_opacity; }

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void FollowHands();

    bool m_inUse = false;
    float m_lastUse = 0.0f; // unscaled time
    float m_opacity = 0.0f;
};
