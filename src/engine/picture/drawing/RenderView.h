#pragma once

#include "base/Enum.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/maths/Quaternion.h"

#include <array>
#include <limits>
#include <string>

namespace engine
{

class Shader;

/// What a camera does away with before it draws.
enum class CameraClear : uint8_t
{
    Sky,
    Colour,
    DepthOnly,
    Nothing,
};
ENUM_NAMES(CameraClear, Sky, Colour, DepthOnly, Nothing)

/// What a camera sees, and from where.
struct RenderView
{
    Vector3 position{};
    Quaternion rotation;
    Matrix4 projection;
    float farPlane = std::numeric_limits<float>::infinity(); // metres; what comes near it melts into the sky
    uint32_t layers = ~0u;                                   // a bit for each layer that it sees
    Rect viewport{0, 0, 1, 1};                               // share of the picture
    CameraClear clear = CameraClear::Sky;
    Colour clearColour = Colour::Black();
    Vector3 eyeLight;                    // linear; falls on what it sees from beside the camera
    bool vignette = true;                // darker corners, as the screen has them
    const Shader* replacement = nullptr; // draws everything in place of the materials' own shaders …
    std::string replacementTag;          // … that have the same value for this tag; empty: of all

    /// For places reckoned from `position`, which stays exact however far from the origin that is.
    Matrix4 EyeToClip() const { return projection * Matrix4::TRS({}, rotation, Vector3::One()).Inverse(); }
    Matrix4 WorldToClip() const { return projection * Matrix4::TRS(position, rotation, Vector3::One()).Inverse(); }
};

/// The six sides of what a camera or light sees.
class Frustum
{
public:
    explicit Frustum(const Matrix4& worldToClip);
    bool Sees(const Bounds& bounds) const;

private:
    std::array<Vector4, 6> m_planes; // inside where the product with (x, y, z, 1) is not negative
};

} // namespace engine
