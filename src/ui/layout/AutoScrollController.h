#pragma once

#include "base/Enum.h"
#include "engine/controls/ScrollView.h"
#include "engine/maths/Curve.h"

#include <cstdint>

/// Glides a list to one of its items.
class AutoScrollController : public engine::Component
{
    ENGINE_TYPE(AutoScrollController, engine::Component)

public:
    enum class ScrollDirection : int32_t
    {
        Horizontal,
        Vertical,
    };
    ENUM_NAMES_IN_CLASS(ScrollDirection, Horizontal, Vertical)

    void ScrollTo(const engine::RectTransform& target);
    /// Stops where it is.
    void CleanUpScrollCoroutiene();

protected:
    void OnDisable() override { CleanUpScrollCoroutiene(); }

private:
    engine::Routine Scroll(engine::Ref<const engine::RectTransform> target);
    void SetPosition(float share) const;

    engine::Ref<engine::ScrollView> m_scrollRect;
    engine::Ref<engine::RectTransform> m_scrollContent;
    ScrollDirection m_scrollDirection = ScrollDirection::Horizontal;
    engine::Curve m_scrollCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
    float m_scrollTime = 1.0f;   // seconds
    float m_anchorOffset = 0.5f; // share of the view at which the item's middle ends up
    engine::RoutineHandle m_currentScroll;
};
