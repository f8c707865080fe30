#pragma once

#include "engine/objects/Component.h"

/// Shows a control on the screen only to those who play with fingers or the mouse, through the `CanvasGroup` beside
/// it. Unseen it still takes touches: the first one works, and brings it up.
class TouchControlFade : public engine::Component
{
    ENGINE_TYPE_PLAIN(TouchControlFade, engine::Component)

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void FollowHands();
    bool IsMouseOnControls() const;

    bool m_inUse = false;
    float m_lastUse = 0.0f; // unscaled time
};
