#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"

#include <optional>

/// Moves a control that was laid out for the whole screen into the safe area.
class SafeAreaAnchorAdapter : public engine::Component
{
    ENGINE_TYPE_PLAIN(SafeAreaAnchorAdapter, engine::Component)

protected:
    void OnUpdate() override;

private:
    std::optional<engine::Rect> m_originalAnchors; // shares of the screen
    engine::Rect m_lastSafeArea;
};
