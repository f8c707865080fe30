/*
 * Turns the JSON of one part into faces. ReadShape picks a reader by the first shape key it finds;
 * the reader fetches numbers or formulas through Entry and Scope and hands them to the builders in
 * Shapes. Coarser levels are made here, by asking those builders for fewer sides, no bevels or
 * fewer rings. Ground takes its own way: it lays out a grid itself and brings one colour for each
 * face. Wrong input ends in Fail with the place where it stands.
 */
#include "pack/meshes/ShapeReader.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace pack
{

using engine::Vector2;
using engine::Vector3;

namespace
{

constexpr int MostPoints = 400;

/// Far away, eight sides look like six and then like four, and limbs of six sides like those of three.
int CoarserSides(int sides, int level)
{
    constexpr std::array<float, 3> Share = {1.0f, 0.7f, 0.5f};
    const float share = Share[static_cast<size_t>(std::clamp(level, 0, 2))];
    // At level 1, 8 sides give 5.6 and so 6, and 6 give 4.2 and so 4; 4 sides at level 2 would
    // become 2, which enclose nothing, hence the 3.
    return std::max(3, static_cast<int>(std::lround(static_cast<float>(sides) * share)));
}

struct Sides
{
    int count = 8;
    float swell = 1.0f; // keeps a shape as thick as before while it loses sides
};

// The swell is for parts that lost sides: one that asks for 4 keeps its size, while one of 8 at
// level 2 comes down to 4 and gets 0.87. The range is checked before the cast, which drops any
// fraction. ReadLathe uses the swell; the other callers take the count alone.
Sides ReadSides(Entry& part, int otherwise, int level)
{
    const double given = part.Number("sides", otherwise);
    if (given < 3 || given > 64)
        Fail(part.Place("sides"), "between 3 and 64 sides are possible");
    const int count = CoarserSides(static_cast<int>(given), level);
    constexpr float LikeCircle = 0.87f; // a rectangle as wide as an oval is thicker
    constexpr float LikeTriangle = 1.2f;
    const bool isCoarser = count < given;
    return {count, isCoarser && count == 4 ? LikeCircle : isCoarser && count == 3 ? LikeTriangle : 1.0f};
}

float ReadBevel(Entry& part, int level)
{
    const float bevel = static_cast<float>(part.Number("bevel", 0));
    return level > 0 ? 0.0f : bevel;
}

/// A list of points, each with `fewest` to `most` numbers; or {"steps": n, "at": [...]}, where formulas know the way
/// along it as t, from 0 to 1. Of a closed line, the end is not repeated.
std::vector<std::vector<float>> ReadPoints(const Json& json, const Scope& scope, const std::string& place,
                                           size_t fewest, size_t most, bool closed)
{
    std::vector<std::vector<float>> points;
    if (json.is_array())
    {
        for (size_t i = 0; i < json.size(); ++i)
            points.push_back(ReadNumbers(json[i], scope, place + "[" + std::to_string(i) + "]", fewest, most));
    }
    else
    {
        Entry entry(json, scope, place);
        const int steps = static_cast<int>(entry.Number("steps", 0));
        const Json* at = entry.Find("at");
        entry.CheckNothingLeft();
        // The code below reads through `at`, so Fail must not return.
        if (!at || steps < 1 || steps > MostPoints)
            Fail(place, "points look like [[x, y, z], …] or {\"steps\": 8, \"at\": […]}");
        Scope along(scope.Random(), &scope);
        // With 4 steps an open line gets t = 0, 0.25, 0.5, 0.75 and 1; a closed one stops at 0.75,
        // since 1 would be its start again.
        for (int i = 0; i < steps + (closed ? 0 : 1); ++i)
        {
            along.Set("t", static_cast<double>(i) / steps);
            points.push_back(ReadNumbers(*at, along, entry.Place("at"), fewest, most));
        }
    }
    if (points.size() < (closed ? 3u : 2u))
        Fail(place, "too few points");
    return points;
}

std::vector<Vector3> ReadLine(const Json& json, const Entry& part, const char* key, bool closed)
{
    std::vector<Vector3> line;
    for (const std::vector<float>& p : ReadPoints(json, part.Names(), part.Place(key), 3, 3, closed))
        line.emplace_back(p[0], p[1], p[2]);
    return line;
}

Shape ReadBox(const Json& json, Entry& part, int level)
{
    const Vector3 size = ReadVector(json, part.Names(), part.Place("box"));
    Vector2 taper(1, 1);
    if (const Json* given = part.Find("taper"))
    {
        // One number tapers both ways alike; a list gives x and z apart.
        const auto both = given->is_array() ? ReadNumbers(*given, part.Names(), part.Place("taper"), 2, 2)
                                            : std::vector<float>(2, static_cast<float>(part.Number("taper", 1)));
        taper = {both[0], both[1]};
    }
    return Box(size, ReadBevel(part, level), taper);
}

// Takes radius and height, while rings want y and full width: [0.5, 2] with taper 0.5 runs from
// width 1 at y = -1 to width 0.5 at y = 1.
Shape ReadCylinder(const Json& json, Entry& part, int level)
{
    const std::vector<float> numbers = ReadNumbers(json, part.Names(), part.Place("cylinder"), 2, 2);
    const float taper = static_cast<float>(part.Number("taper", 1));
    LatheStyle style;
    style.sides = ReadSides(part, 8, level).count;
    style.closedBottom = style.closedTop = !part.Flag("open", false);
    const float end = numbers[1] / 2;
    return Lathe({{-end, numbers[0] * 2}, {end, numbers[0] * 2 * taper}}, style);
}

Shape ReadLathe(const Json& json, Entry& part, int level)
{
    std::vector<Ring> rings;
    for (const std::vector<float>& p : ReadPoints(json, part.Names(), part.Place("lathe"), 2, 5, false))
    {
        Ring ring{p[0], p[1]};
        ring.depth = p.size() > 2 ? p[2] : ring.depth;
        ring.forward = p.size() > 3 ? p[3] : 0;
        ring.aside = p.size() > 4 ? p[4] : 0;
        rings.push_back(ring);
    }
    const Sides sides = ReadSides(part, 8, level);
    for (Ring& ring : rings)
    {
        // A negative depth stays negative, so a ring that CrossSection takes for round stays
        // round.
        ring.width *= sides.swell;
        ring.depth *= sides.swell;
    }
    LatheStyle style;
    style.sides = sides.count;
    style.corner = static_cast<float>(part.Number("corner", style.corner));
    // `open` is what both ends fall back on: with open true and openTop false, the bottom alone is
    // open.
    const bool open = part.Flag("open", false);
    style.closedBottom = !part.Flag("openBottom", open);
    style.closedTop = !part.Flag("openTop", open);
    style.raggedBottom = static_cast<float>(part.Number("ragged", 0));
    style.raggedTop = static_cast<float>(part.Number("raggedTop", 0));
    style.openFront = static_cast<int>(part.Number("openFront", 0));
    if (level < 2)
        return Lathe(rings, style);

    // Every other ring does; faces keep the colour of the band they came from.
    std::vector<Ring> kept;
    // For each kept ring its place in the full list. Of 6 rings 0, 2, 4 and 5 stay, the last one
    // so that the shape keeps its length; faces of the new band 1 thus get band 2 back. Lathe
    // numbers bands in the order of the rings it was given, so the lookup also holds for rings
    // listed downwards.
    std::vector<int> bands;
    for (size_t i = 0; i < rings.size(); ++i)
        if (i % 2 == 0 || i + 1 == rings.size())
        {
            kept.push_back(rings[i]);
            bands.push_back(static_cast<int>(i));
        }
    // Counts bands, and a kept band spans two old ones.
    style.openFront /= 2;
    Shape shape = Lathe(kept, style);
    for (Face& face : shape)
        face.band = bands[static_cast<size_t>(face.band)];
    return shape;
}

// Points are (z, y), since Outline stretches the profile along x by `width`.
Shape ReadOutline(const Json& json, Entry& part, int level)
{
    std::vector<Vector2> points;
    for (const std::vector<float>& p : ReadPoints(json, part.Names(), part.Place("outline"), 2, 2, true))
        points.emplace_back(p[0], p[1]);
    return Outline(std::move(points), static_cast<float>(part.Number("width", 0.1)), ReadBevel(part, level));
}

// A point is x, y, z, width and depth; without a depth the section is as deep as it is wide.
Shape ReadTube(const Json& json, Entry& part, int level)
{
    std::vector<TubePoint> points;
    for (const std::vector<float>& p : ReadPoints(json, part.Names(), part.Place("tube"), 4, 5, false))
        points.push_back({{p[0], p[1], p[2]}, p[3], p.size() > 4 ? p[4] : p[3]});
    return Tube(points, ReadSides(part, 6, level).count);
}

/// The lines of a grid: a list, or {"from": 0, "to": 20, "steps": 10}.
std::vector<float> ReadGridLines(Entry& ground, const char* key)
{
    const Json* json = ground.Find(key);
    if (json && json->is_array())
        return ReadNumbers(*json, ground.Names(), ground.Place(key), 2, MostPoints);
    if (!json)
        Fail(ground.Place(key), "is missing");
    Entry span(*json, ground.Names(), ground.Place(key));
    const float from = static_cast<float>(span.Number("from", 0));
    const float to = static_cast<float>(span.Number("to", 0));
    const int steps = static_cast<int>(span.Number("steps", 1));
    span.CheckNothingLeft();
    if (steps < 1 || steps > MostPoints)
        Fail(span.Place(), "between 1 and " + std::to_string(MostPoints) + " steps are possible");
    std::vector<float> lines;
    // One line more than there are steps: 0 to 20 in 10 steps gives 11 lines, 2 apart.
    for (int i = 0; i <= steps; ++i)
        lines.push_back(from + (to - from) * static_cast<float>(i) / static_cast<float>(steps));
    return lines;
}

/// An uneven grid of triangles whose height and colour are formulas of x and z. The outer edge stays straight, so that
/// pieces of ground meet without gaps.
PaintedShape ReadGround(const Json& json, Entry& part)
{
    Entry ground(json, part.Names(), part.Place("ground"));
    const std::vector<float> x = ReadGridLines(ground, "x");
    const std::vector<float> z = ReadGridLines(ground, "z");
    const double jitter = ground.Number("jitter", 0.35);
    const double above = ground.Number("above", std::numeric_limits<double>::lowest());
    // Height and colour are kept as they stand and worked out later, height for each grid point
    // and colour for each triangle.
    const Json height = ground.Has("height") ? *ground.Find("height") : Json(0);
    const Json colour = ground.Has("colour") ? *ground.Find("colour") : Json("#808080");
    ground.CheckNothingLeft();

    Scope scope(part.Names().Random(), &part.Names());
    const auto moved = [&](const std::vector<float>& lines, size_t i, bool inside) {
        // Edge points must return here also because lines[i - 1] or lines[i + 1] could lie outside
        // the list.
        if (!inside)
            return lines[i];
        const float room = std::min(lines[i + 1] - lines[i], lines[i] - lines[i - 1]) / 2;
        return lines[i] + static_cast<float>(scope.Random().Between(-jitter, jitter)) * room;
    };
    std::vector<std::vector<Vector3>> rows;
    for (size_t row = 0; row < z.size(); ++row)
    {
        rows.emplace_back();
        for (size_t column = 0; column < x.size(); ++column)
        {
            const bool inside = row > 0 && column > 0 && row + 1 < z.size() && column + 1 < x.size();
            Vector3 p(moved(x, column, inside), 0, moved(z, row, inside));
            scope.Set("x", static_cast<double>(p.x));
            scope.Set("z", static_cast<double>(p.z));
            p.y = static_cast<float>(ReadNumber(height, scope, ground.Place("height")));
            rows.back().push_back(p);
        }
    }

    PaintedShape result;
    const auto add = [&](const Vector3& a, const Vector3& b, const Vector3& c) {
        // Compares the highest corner, so a triangle that crosses `above` stays whole.
        if (static_cast<double>(std::max({a.y, b.y, c.y})) < above)
            return;
        const Shape sheet = Sheet({a, b, c}, Vector3::Up());
        if (sheet.empty())
            return;
        // From here x and z mean the triangle's centre, so it gets one even colour.
        scope.Set("x", static_cast<double>((a.x + b.x + c.x) / 3));
        scope.Set("z", static_cast<double>((a.z + b.z + c.z) / 3));
        // Pushed in pairs, so that colours[i] belongs to faces[i]; a dropped triangle adds
        // neither.
        result.faces.push_back(sheet.front());
        result.colours.push_back(ReadColour(colour, scope, ground.Place("colour")));
    };
    for (size_t row = 0; row + 1 < z.size(); ++row)
        for (size_t column = 0; column + 1 < x.size(); ++column)
        {
            const Vector3& a = rows[row][column];
            const Vector3& b = rows[row][column + 1];
            const Vector3& c = rows[row + 1][column + 1];
            const Vector3& d = rows[row + 1][column];
            // The diagonal alternates like the fields of a chessboard: cell (0, 0) is cut from b
            // to d, cell (0, 1) from a to c. With one direction throughout, the ground would show
            // a grain.
            const bool odd = (row + column) % 2 != 0;
            add(a, b, odd ? c : d);
            odd ? add(a, c, d) : add(b, c, d);
        }
    return result;
}

} // namespace

// The order of the tests decides when a part names two shapes: the first one found is built. Strip
// reads an open line and sheet a closed one, so a sheet needs at least three points.
PaintedShape ReadShape(Entry& part, int level)
{
    PaintedShape result;
    if (const Json* box = part.Find("box"))
        result.faces = ReadBox(*box, part, level);
    else if (const Json* wedge = part.Find("wedge"))
        result.faces =
            Wedge(ReadVector(*wedge, part.Names(), part.Place("wedge")), static_cast<float>(part.Number("top", 0)));
    else if (const Json* cylinder = part.Find("cylinder"))
        result.faces = ReadCylinder(*cylinder, part, level);
    else if (const Json* capsule = part.Find("capsule"))
    {
        // Radius and height over all, ends included.
        const std::vector<float> numbers = ReadNumbers(*capsule, part.Names(), part.Place("capsule"), 2, 2);
        result.faces = Capsule(numbers[0], numbers[1], ReadSides(part, 6, level).count);
    }
    else if (const Json* lathe = part.Find("lathe"))
        result.faces = ReadLathe(*lathe, part, level);
    else if (const Json* outline = part.Find("outline"))
        result.faces = ReadOutline(*outline, part, level);
    else if (const Json* tube = part.Find("tube"))
        result.faces = ReadTube(*tube, part, level);
    else if (const Json* strip = part.Find("strip"))
        result.faces = Strip(ReadLine(*strip, part, "strip", false), static_cast<float>(part.Number("width", 0.1)),
                             part.Vector("facing", Vector3::Up()));
    else if (const Json* sheet = part.Find("sheet"))
        result.faces = Sheet(ReadLine(*sheet, part, "sheet", true), part.Vector("facing", Vector3::Up()));
    else if (const Json* ground = part.Find("ground"))
        result = ReadGround(*ground, part);
    else
        Fail(part.Place(), "a part needs a shape, \"parts\" or \"from\"");
    if (result.faces.empty())
        Fail(part.Place(), "the shape has no surface");
    return result;
}

} // namespace pack
