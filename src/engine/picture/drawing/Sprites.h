#pragma once

#include "engine/maths/Colour.h"
#include "engine/maths/Geometry.h"
#include "engine/maths/Vector.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine
{

class Material;

/// A flat spot that faces the camera: a particle, a glow, a bank of fog.
struct Billboard
{
    Vector3 position;    // of its middle, in the world
    Vector3 along;       // its length and where it points; none: it is `height` high and upright in the picture
    float width = 1.0f;  // metres
    float height = 1.0f; // metres, without `along`
    float turn = 0.0f;   // radians, without `along`
    uint32_t colour = 0xffffffff; // sRGB and opacity, red in the lowest byte
    float strength = 1.0f;        // above 1 it shines
    float noise = 0.0f;           // above 0 it is ragged like smoke, each number in its own way
    Rect picture{0, 0, 1, 1};     // the part of the texture that it shows
};

/// A piece of a ribbon. It shows its broad side, and goes over evenly from one end to the other.
struct RibbonPiece
{
    struct End
    {
        Vector3 position; // in the world
        Vector3 heading;  // of the ribbon there
        float width = 0.0f;
        uint32_t colour = 0xffffffff; // as a billboard's
        float along = 0.0f;           // 0 to 1 from the ribbon's first end to its last, in the texture
        float outside = 0.0f;         // 1 where a soft ribbon has faded away
    };
    End first;
    End last;
    float strength = 1.0f;
};

/// Sprites of one kind.
struct RenderSprites
{
    std::vector<Billboard> sprites;
    std::vector<RibbonPiece> ribbons;
    const Material* material = nullptr; // its "_MainTex" is their picture; none: a soft round spot
    Bounds bounds;                      // in the world
    float fadePower = 2.0f;             // of a soft spot or ribbon, from the middle to the edge; 0 leaves it square
    float fogged = 1.0f;                // 0 shines through all fog
    float thinWithin = 0.0f;            // metres; the closer the eye, the less there is of them
    uint8_t layer = 0;
    bool liesFlat = false;            // on the ground, under all others
    bool glows = false;               // adds light instead of covering
    mutable uint32_t seenInFrame = 0; // the last frame in which a camera saw them

    bool Empty() const { return sprites.empty() && ribbons.empty(); }
    /// Bounds that hold all of them.
    void Enclose();
};

/// A band through points that always shows its broad side. Width and colour change evenly from the first to the last.
/// Among sprites that fade it has soft sides, and a round first end.
struct Ribbon
{
    float firstWidth = 0.1f; // metres
    float lastWidth = 0.1f;
    Colour firstColour = Colour::White();
    Colour lastColour = Colour::White();
    float strength = 1.0f;

    void AddTo(RenderSprites& sprites, std::span<const Vector3> points) const;
};

} // namespace engine
