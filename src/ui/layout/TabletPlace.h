#pragma once

#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"

/// Where a control lies on a tablet, if not where it does on other screens. The fields are those of `RectTransform`.
class TabletPlace : public engine::Component
{
    ENGINE_TYPE(TabletPlace, engine::Component)

protected:
    void OnEnable() override { OnUpdate(); }
    void OnUpdate() override; // a window can change its shape

private:
    static constexpr float WidestTablet = 1.55f; // width by height

    void SwapPlaces();

    bool m_isOnTablet = false;
    // While it is on a tablet, its place on other screens.
    engine::Vector2 m_anchorMin{0.5f, 0.5f};
    engine::Vector2 m_anchorMax{0.5f, 0.5f};
    engine::Vector2 m_pivot{0.5f, 0.5f};
    engine::Vector2 m_position;
    engine::Vector2 m_size{100, 100};
};
