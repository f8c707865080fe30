#pragma once

#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/picture/CanvasPicture.h"

#include <cstdint>
#include <vector>

namespace engine
{

/// A large rectangle in a canvas's picture that hides whatever lies below it.
struct CanvasCover
{
    static constexpr uint32_t IndexCount = 6;

    uint32_t firstIndex;
    Rect area; // canvas units

    /// In drawing order. Those with a picture count when it holds no opacity.
    static std::vector<CanvasCover> Find(const CanvasPicture& picture);

    bool FillsTheView(const Matrix4& canvasToClip) const;
    /// Whether all of a run lies below it.
    bool Hides(const CanvasPicture& picture, const CanvasPicture::Run& run) const;
};

} // namespace engine
