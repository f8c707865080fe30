#pragma once

#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/picture/SceneLook.h"

#include <cstdint>
#include <vector>

namespace engine
{

class CanvasPicture;
class Material;
class Mesh;
class ShaderValues;

/// A mesh that stands somewhere. Whoever shows it keeps it up to date.
struct RenderItem
{
    const Mesh* mesh = nullptr;
    std::vector<const Material*> materials; // one for each part of the mesh; the last serves all further ones
    Matrix4 localToWorld;
    Bounds bounds;                        // in the world
    std::vector<Matrix4> bones;           // mesh as it was made to the world; empty: the mesh is stiff
    const ShaderValues* values = nullptr; // exceptions from the materials'
    uint8_t layer = 0;                    // 0 to 31
    bool castsShadow = true;
    bool moves = false; // often enough that it is not worth keeping its shadow
};

struct RenderLight
{
    enum class Kind : uint8_t
    {
        Sun,
        Point,
        Spot,
        Torch, // a spot that the player holds: sharp on large faces too. The brightest one counts.
    };
    Kind kind = Kind::Point;
    Vector3 position{};
    Vector3 direction = Vector3::Forward(); // of the light
    Vector3 colour = Vector3::One();        // linear, times intensity
    float range = 10.0f;
    float spotAngle = 50.0f; // degrees, the whole cone
    float flatness = 0.0f;   // keeps what is close by from burning out; a torch has 14
    bool castsShadow = true; // the sun only
};

/// A canvas in the scene, or before a camera.
struct RenderCanvas
{
    const CanvasPicture* picture = nullptr;
    Matrix4 toWorld; // canvas units to the world
    int order = 0;
    uint8_t layer = 0;
    bool inFront = true; // of everything that its camera sees
};

/// All that cameras can see.
struct RenderWorld
{
    std::vector<RenderItem*> items;
    std::vector<RenderLight*> lights;
    std::vector<RenderCanvas*> canvases;
    SceneLook look;
    float time = 0.0f; // since the level began, in seconds
};

} // namespace engine
