/*
 * Turns the screen's safe rectangle into anchors, so that a control spans just that share of its
 * parent. Enabling and ForceRefresh take the same path: measure the edges, note whether one of
 * them is above zero, reset the control to its full parent, then move the anchors inwards.
 * Disabling does only the reset. Nothing here watches the screen, so a change after enabling needs
 * a call to ForceRefresh.
 */
#include "core/layout/TitleSafeArea.h"

#include "core/application/ScreenUtils.h"
#include "engine/controls/RectTransform.h"
#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core
{

void TitleSafeArea::Describe(engine::TypeBuilder<TitleSafeArea>& type)
{
    type.Method("ForceRefresh", &TitleSafeArea::ForceRefresh);
}

bool TitleSafeArea::Edges::IsEqual(const Edges& other) const
{
    return engine::Approximately(LeftOffset, other.LeftOffset) &&
           engine::Approximately(RightOffset, other.RightOffset) && engine::Approximately(TopOffset, other.TopOffset) &&
           engine::Approximately(BottomOffset, other.BottomOffset);
}

TitleSafeArea::Edges TitleSafeArea::GetCurrentBounds()
{
    const engine::Rect safe = ScreenUtils::NativeSafeArea();
    const float perWidth = 1.0f / static_cast<float>(ScreenUtils::NativeWidth());
    const float perHeight = 1.0f / static_cast<float>(ScreenUtils::NativeHeight());
    // Right and top are measured from the far edge: with a width of 2000 and a safe area from x =
    // 100 to 1900, left is 0.05 and right is 1 - 0.95 = 0.05.
    return {.LeftOffset = safe.x * perWidth,
            .RightOffset = 1.0f - safe.MaxX() * perWidth,
            .TopOffset = 1.0f - safe.MaxY() * perHeight,
            .BottomOffset = safe.y * perHeight};
}

void TitleSafeArea::CoverParent(engine::RectTransform& rect)
{
    rect.SetPivot({0.5f, 0.5f});
    rect.SetAnchors({0.0f, 0.0f}, {1.0f, 1.0f});
    rect.SetOffsets({0.0f, 0.0f}, {0.0f, 0.0f});
    rect.Transform().SetLocalScale(engine::Vector3::One());
}

void TitleSafeArea::OnEnable()
{
    ForceRefresh();
}

void TitleSafeArea::OnDisable()
{
    CoverParent(*GetComponent<engine::RectTransform>());
}

void TitleSafeArea::ForceRefresh()
{
    const Edges bounds = GetCurrentBounds();
    m_haveSafeArea =
        bounds.LeftOffset > 0.0f || bounds.RightOffset > 0.0f || bounds.TopOffset > 0.0f || bounds.BottomOffset > 0.0f;
    auto& rect = *GetComponent<engine::RectTransform>();
    CoverParent(rect);
    rect.SetAnchors({bounds.LeftOffset, bounds.BottomOffset}, {1.0f - bounds.RightOffset, 1.0f - bounds.TopOffset});
}

} // namespace Brenzo::Core
