#pragma once

#include "base/Enum.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/picture/SceneLook.h"

#include <cstdint>
#include <vector>

namespace engine
{

class Camera;
class CanvasPicture;
class Material;
class Mesh;
class ShaderValues;
struct RenderSprites;

/// A mesh that stands somewhere. Whoever shows it keeps it up to date.
struct RenderItem
{
    const Mesh* mesh = nullptr;
    std::vector<const Material*> materials; // see Renderer::SharedMaterials
    Matrix4 localToWorld;
    Bounds bounds;                        // in the world
    std::vector<Matrix4> bones;           // mesh as it was made to the world; empty: the mesh is stiff
    const ShaderValues* values = nullptr; // exceptions from the materials'
    uint32_t tint = 0xffffffff;           // sRGB, red in the lowest byte; what differs only in this is drawn together
    float opacity = 1.0f;                 // below 1 it lies over the form that takes its place
    float thinWithin = 0.0f;              // metres; the closer the eye, the smaller it is
    uint8_t layer = 0;                    // 0 to 31
    bool inPicture = true;                // false for forms that only cast the shadow of a finer one
    bool castsShadow = true;
    bool givesWay = false;            // what sways of it is not seen close to the eyes
    bool moves = false;               // now or a moment ago
    int32_t thing = 0;                // the same for all forms of one thing
    mutable uint32_t seenInFrame = 0; // the last frame in which a camera saw it
};

/// The box around a box that was moved, turned and scaled.
Bounds BoundsOf(const Matrix4& placement, const Bounds& local);

enum class LightKind : uint8_t
{
    Sun,
    Point,
    Spot,
    Torch, // a spot whose edge stays sharp on large faces; the brightest one counts
};
ENUM_NAMES(LightKind, Sun, Point, Spot, Torch)

struct RenderLight
{
    LightKind kind = LightKind::Point;
    Vector3 position{};
    Vector3 direction = Vector3::Forward(); // of the light
    Vector3 colour = Vector3::One();        // linear, times intensity
    float range = 10.0f;
    float spotAngle = 50.0f; // degrees, the whole cone
    float flatness = 0.0f;   // keeps what is close by from burning out; a torch has 14
    bool castsShadow = true; // the sun only
};

/// A canvas as cameras see it, or one that lies over the whole screen.
struct RenderCanvas
{
    const CanvasPicture* picture = nullptr;
    const Camera* camera = nullptr; // the only one that shows it; none: all that see its layer
    bool onScreen = false;          // no camera shows it; it lies over everything
    bool inFront = true;            // of all that its camera sees; otherwise among it, in the same light and fog
    Matrix4 placement;              // canvas units to the world; on the screen, to its pixels
    int order = 0;                  // higher ones cover lower ones
    uint8_t layer = 0;
};

/// All that cameras can see.
struct RenderWorld
{
    std::vector<const RenderItem*> items;
    std::vector<const RenderLight*> lights;
    std::vector<const RenderSprites*> sprites;
    std::vector<const RenderCanvas*> canvases;
    SceneLook look;
    float time = 0.0f; // since the level began, in seconds
    uint32_t frame = 1;
};

} // namespace engine
