#pragma once

#include "engine/objects/Component.h"

/// Shows a control on the screen, through the `CanvasGroup` beside it, while `TouchControls` do.
class TouchControlFade : public engine::Component
{
    ENGINE_TYPE_PLAIN(TouchControlFade, engine::Component)

protected:
    void OnEnable() override { Follow(); }
    void OnUpdate() override { Follow(); }

private:
    void Follow() const;
};
