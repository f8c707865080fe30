#pragma once

#include "engine/objects/Component.h"

/// Lies on a control that the tutorial would like to see pressed, and shows only while it can be: neither below a popup
/// nor beside a prompt that leaves another control usable.
class PulsingPrompt : public engine::Component
{
    ENGINE_TYPE_PLAIN(PulsingPrompt, engine::Component)

protected:
    void OnEnable() override { OnLateUpdate(); }
    void OnLateUpdate() override;

private:
    bool CanBePressed() const;
};
