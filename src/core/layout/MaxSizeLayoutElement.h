#pragma once

#include "engine/controls/Layout.h"

namespace Brenzo::Core
{

/// Lets a control grow with its content, but only so far.
class MaxSizeLayoutElement : public engine::LayoutElement
{
    ENGINE_TYPE(MaxSizeLayoutElement, engine::LayoutElement)

public:
    engine::LayoutSize GetLayoutSize(engine::Axis axis) const override;

protected:
    void OnCreate() override;

private:
    // 0 and below: the content has no say, and the preferred size stands.
    float m_maxWidth = -1.0f;
    float m_maxHeight = -1.0f;
    engine::Ref<engine::LayoutSource> m_mainLayoutElement; // the content; by default the first other one beside this
};

} // namespace Brenzo::Core
