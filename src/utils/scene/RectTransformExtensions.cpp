/*
 * Turns a text alignment into an anchor point by flipping the height: (0.5, 0) from the top
 * becomes (0.5, 1) from the bottom.
 */
#include "utils/scene/RectTransformExtensions.h"

#include "base/Enum.h"

using engine::RectTransform;
using engine::TextAnchor;
using engine::Vector2;

Vector2 RectTransformExtensions::ToFixedAnchor(TextAnchor source)
{
    if (!base::EnumNameOf(source))
        return {};
    const Vector2 fromTop = ShareOf(source);
    return {fromTop.x, 1.0f - fromTop.y};
}

void RectTransformExtensions::SetAnchor(RectTransform& source, TextAnchor alignment)
{
    // Without this test, an unknown value would move the control to the lower left corner.
    if (!base::EnumNameOf(alignment))
        return;
    const Vector2 anchor = ToFixedAnchor(alignment);
    source.SetAnchors(anchor, anchor);
}
