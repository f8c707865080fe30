#pragma once

#include "engine/picture/Image.h"
#include "engine/picture/MeshData.h"
#include "engine/picture/SceneLook.h"

namespace engine::test
{

/// A square that faces -Z, one unit wide.
inline MeshData Square(uint32_t colour)
{
    MeshData mesh;
    mesh.positions = {{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}};
    mesh.normals.assign(4, Vector3(0, 0, -1));
    mesh.colours.assign(4, colour);
    mesh.indices = {0, 1, 2, 0, 2, 3};
    mesh.bounds = {{}, {0.5f, 0.5f, 0.0f}};
    return mesh;
}

/// No fog, and light from everywhere alike: a surface shows its own colour.
inline SceneLook PlainLook()
{
    SceneLook look;
    look.ambientUp = look.ambientDown = Tint{};
    look.fogThickest = look.heightFogDensity = look.fogBanks.strength = 0.0f;
    return look;
}

enum class Seen
{
    Nothing,
    Red,
    Green,
    Other,
};

inline Seen At(const Image& image, int x, int y)
{
    const Colour colour = image.At(x, y);
    if (colour.r < 0.1f && colour.g < 0.1f && colour.b < 0.1f)
        return Seen::Nothing;
    return colour.r > 2 * colour.g ? Seen::Red : colour.g > 2 * colour.r ? Seen::Green : Seen::Other;
}

} // namespace engine::test
