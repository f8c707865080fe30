/*
 * Exchanges a control's layout with a stored one whenever the screen crosses the tablet
 * proportions. The fields hold whichever place is not in use, so the same swap serves both
 * directions.
 */
#include "ui/layout/TabletPlace.h"

#include "engine/controls/RectTransform.h"
#include "engine/device/Screen.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

void TabletPlace::Describe(engine::TypeBuilder<TabletPlace>& type)
{
    type.Field("anchorMin", &TabletPlace::m_anchorMin)
        .Field("anchorMax", &TabletPlace::m_anchorMax)
        .Field("pivot", &TabletPlace::m_pivot)
        .Field("position", &TabletPlace::m_position)
        .Field("size", &TabletPlace::m_size);
}

void TabletPlace::OnUpdate()
{
    // 2048 by 1536 counts as a tablet, since 2048 is below 1.55 * 1536 = 2380.8; 1920 by 1080 does
    // not, as the limit there is 1674.
    const bool isTablet =
        static_cast<float>(engine::Screen::Width()) < WidestTablet * static_cast<float>(engine::Screen::Height());
    // Stores the new answer while comparing the old, so one change causes exactly one swap.
    if (isTablet != std::exchange(m_isOnTablet, isTablet))
        SwapPlaces();
}

void TabletPlace::SwapPlaces()
{
    engine::RectTransform& control = *GetComponent<engine::RectTransform>();
    // All five values are read before the first is set, or the place in use would be lost.
    const engine::Vector2 anchorMin = control.AnchorMin(), anchorMax = control.AnchorMax();
    const engine::Vector2 position = control.AnchoredPosition(), size = control.SizeDelta(), pivot = control.Pivot();
    control.SetPivot(m_pivot);
    control.SetAnchors(m_anchorMin, m_anchorMax);
    control.SetSizeDelta(m_size);
    control.SetAnchoredPosition(m_position);
    m_anchorMin = anchorMin;
    m_anchorMax = anchorMax;
    m_pivot = pivot;
    m_position = position;
    m_size = size;
}
