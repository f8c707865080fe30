#pragma once

#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/objects/Ref.h"
#include "engine/picture/CanvasPicture.h"

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace engine
{

/// A large rectangle in a canvas's picture that hides whatever lies below it.
struct CanvasCover
{
    static constexpr uint32_t IndexCount = 6;

    uint32_t firstIndex;
    Rect area; // canvas units

    bool FillsTheView(const Matrix4& canvasToClip) const;
    /// Whether all of a run lies below it.
    bool Hides(const CanvasPicture& picture, const CanvasPicture::Run& run) const;
};

/// Finds them. Those with a picture count when its file holds no opacity.
class CanvasCoverFinder
{
public:
    /// In drawing order.
    std::vector<CanvasCover> Find(const CanvasPicture& picture);

private:
    bool IsSolid(const Texture& texture);

    std::unordered_map<Ref<const Texture>, bool, RefHash> m_isSolid;
};

} // namespace engine
