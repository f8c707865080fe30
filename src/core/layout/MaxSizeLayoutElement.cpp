/*
 * Lets a layout element prefer the size that another layout source asks for, up to a maximum for
 * each axis.
 */
#include "core/layout/MaxSizeLayoutElement.h"

#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace Brenzo::Core
{

void MaxSizeLayoutElement::Describe(engine::TypeBuilder<MaxSizeLayoutElement>& type)
{
    type.Field("m_maxWidth", &MaxSizeLayoutElement::m_maxWidth)
        .Field("m_maxHeight", &MaxSizeLayoutElement::m_maxHeight)
        .Field("m_mainLayoutElement", &MaxSizeLayoutElement::m_mainLayoutElement);
}

void MaxSizeLayoutElement::OnCreate()
{
    if (m_mainLayoutElement)
        return;
    // Takes the first other source on the object. It must skip itself, or GetLayoutSize would call
    // itself without end.
    for (engine::LayoutSource* source : GetObject()->GetComponents<engine::LayoutSource>())
        if (source != this)
        {
            m_mainLayoutElement = source;
            return;
        }
}

engine::LayoutSize MaxSizeLayoutElement::GetLayoutSize(engine::Axis axis) const
{
    engine::LayoutSize size = LayoutElement::GetLayoutSize(axis);
    const float most = axis == engine::Axis::Horizontal ? m_maxWidth : m_maxHeight;
    // A maximum of zero or less leaves the element's own size alone. With a maximum of 300 and an
    // own size of 100, a source preferring 450 gives 300, and one preferring 200 gives 200.
    if (most > 0.0f && m_mainLayoutElement)
        size.preferred = std::min(most, std::max(size.preferred, m_mainLayoutElement->GetLayoutSize(axis).preferred));
    return size;
}

} // namespace Brenzo::Core
