#pragma once

#include "engine/maths/Vector.h"

#include <vector>

namespace pack
{

/// One flat side of a shape, its corners clockwise as seen from outside.
struct Face
{
    std::vector<engine::Vector3> corners;
    int band = 0; // which of the part's colours it takes
};

using Shape = std::vector<Face>;

/// A cross-section at height y. Without a depth it is round.
struct Ring
{
    float y = 0.0f;
    float width = 0.0f;
    float depth = -1.0f;
    float forward = 0.0f; // how far its middle is moved along z
    float aside = 0.0f;   // and along x
};

struct LatheStyle
{
    int sides = 8;
    float corner = 0.28f;      // of the shorter side, cut off the corners of rings with eight sides
    float raggedBottom = 0.0f; // zigzag of the first ring's edge
    float raggedTop = 0.0f;    // and of the last one's
    bool closedBottom = true;
    bool closedTop = true;
    int openFront = 0; // so many bands from the first ring on are left open in front, as hoods are
};

/// A point of a tube's middle line, with the tube's cross-section there.
struct TubePoint
{
    engine::Vector3 at;
    float width = 0.0f;
    float depth = 0.0f;
};

/// Rings on top of each other; the first and last may be points.
Shape Lathe(const std::vector<Ring>& rings, const LatheStyle& style);
/// Centred. The top is as large as the bottom times `taper`; all edges are cut by `bevel`.
Shape Box(const engine::Vector3& size, float bevel, engine::Vector2 taper);
/// Stands on its bottom; the top slopes down towards +z, of which `top` (0 to 1) stays flat.
Shape Wedge(const engine::Vector3& size, float top);
/// Centred, upright, with slanted ends.
Shape Capsule(float radius, float height, int sides);
/// An outline in (z, y), drawn out along x, with the edges of both ends cut by `bevel`.
Shape Outline(std::vector<engine::Vector2> points, float width, float bevel);
/// Follows a line; at its joints the sides meet.
Shape Tube(const std::vector<TubePoint>& points, int sides);
/// A ribbon along a line, its flat side turned as far as possible to `facing`.
Shape Strip(const std::vector<engine::Vector3>& points, float width, const engine::Vector3& facing);
/// One flat piece, seen from the side that `facing` points to.
Shape Sheet(std::vector<engine::Vector3> corners, const engine::Vector3& facing);

/// The face's normal, for corners that need not lie quite in a plane; zero for a face without area.
engine::Vector3 FaceNormal(const std::vector<engine::Vector3>& corners);
/// Corner numbers in threes; hollow outlines are fine.
std::vector<int> Triangulate(const std::vector<engine::Vector3>& corners);

} // namespace pack
