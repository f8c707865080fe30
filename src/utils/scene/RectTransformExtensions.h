#pragma once

#include "engine/controls/Layout.h"

class RectTransformExtensions
{
public:
    /// The point of a rectangle that a text alignment stands for, as shares from the lower left; that corner for a
    /// value that is none.
    static engine::Vector2 ToFixedAnchor(engine::TextAnchor source);
    /// Hangs the control on that point of its parent. A value that is none changes nothing.
    static void SetAnchor(engine::RectTransform& source, engine::TextAnchor alignment);
};
