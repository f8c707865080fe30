/*
 * Squeezes a control's anchors into the safe area of the screen, and again whenever that area
 * changes.
 */
#include "ui/layout/SafeAreaAnchorAdapter.h"

#include "engine/controls/RectTransform.h"
#include "ui/layout/SafeAreaHelper.h"

void SafeAreaAnchorAdapter::OnUpdate()
{
    auto* control = GetComponent<engine::RectTransform>();
    if (!control)
        return;
    // Taken once, before any change, so each new area is applied to the authored anchors and not
    // to adjusted ones.
    if (!m_originalAnchors)
    {
        const engine::Vector2 min = control->AnchorMin();
        const engine::Vector2 size = control->AnchorMax() - min;
        m_originalAnchors = engine::Rect{min.x, min.y, size.x, size.y};
    }
    const SafeAreaHelper& helper = SafeAreaHelper::Instance();
    if (!SafeAreaHelper::UseSafe() || helper.SafeArea() == m_lastSafeArea)
        return;
    m_lastSafeArea = helper.SafeArea();
    const engine::Rect& safe = helper.NormalisedSafeArea();
    const auto intoSafeArea = [&](float x, float y) {
        // With a safe x of 0.05 and width of 0.9, anchors 0 and 1 become 0.05 and 0.95.
        return engine::Vector2(safe.x + safe.width * x, safe.y + safe.height * y);
    };
    control->SetAnchors(intoSafeArea(m_originalAnchors->x, m_originalAnchors->y),
                        intoSafeArea(m_originalAnchors->MaxX(), m_originalAnchors->MaxY()));
}
