/*
 * Splits a triangle mesh along a plane into two halves with caps over the cut, and can bake the
 * pose of a skinned mesh into its vertices. The cutter first measures how high each vertex lies
 * above the plane, then goes through the triangles and hands the pieces to one builder for each
 * half. The points where edges cross the plane are gathered by bone on the way. They become caps
 * only at the end, so every part has to be cut before that.
 */
#include "graphics/models/MeshCut.h"

#include "engine/maths/Numbers.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>

using engine::Matrix4;
using engine::MeshData;
using engine::Vector3;

namespace
{

/// A place on an edge of the mesh; a vertex is one with share 0.
struct EdgePoint
{
    // Both are vertices of the whole mesh, not of a half.
    uint32_t from = 0;
    uint32_t to = 0;
    float share = 0.0f;

    // For values that are taken over rather than mixed; at exactly 0.5 it is the far end.
    uint32_t Nearer() const { return share < 0.5f ? from : to; }
    template <typename Value>
    Value Blend(const std::vector<Value>& values) const
    {
        return values[from] + (values[to] - values[from]) * share;
    }
};

// Mixes each of the four bytes by itself, so that none spills into its neighbour: bytes 16 and 32
// at share 0.25 give 20.
uint32_t BlendColours(uint32_t a, uint32_t b, float share)
{
    uint32_t blend = 0;
    for (int shift = 0; shift < 32; shift += 8)
        blend |= static_cast<uint32_t>(
                     engine::Lerp(static_cast<float>(a >> shift & 0xff), static_cast<float>(b >> shift & 0xff), share))
                 << shift;
    return blend;
}

engine::Bounds BoundsAround(const std::vector<Vector3>& points)
{
    // No points give a box of no size at the origin, which happens when one half stays empty.
    Vector3 least = points.empty() ? Vector3::Zero() : points.front();
    Vector3 most = least;
    for (const Vector3& point : points)
    {
        least = engine::Min(least, point);
        most = engine::Max(most, point);
    }
    // Middle and half the size: from 1 to 5 along an axis gives 3 and 2.
    return {(least + most) * 0.5f, (most - least) * 0.5f};
}

/// Gathers one side of the cut.
class HalfBuilder
{
public:
    // The bones are taken over complete, so the bone numbers in the copied weights still fit. The
    // whole is held by reference and has to outlive the builder.
    explicit HalfBuilder(const MeshData& whole) : m_whole(whole), m_copies(whole.positions.size(), NotCopied)
    {
        m_half.name = whole.name;
        m_half.boneNames = whole.boneNames;
        m_half.bindPoses = whole.bindPoses;
    }

    /// A cut has to be done within a frame, and lists that grow as they fill would take most of its time.
    void Reserve(size_t vertices)
    {
        const auto reserve = [vertices](auto& list, const auto& all) {
            // What the whole mesh lacks stays empty in the half too.
            if (!all.empty())
                list.reserve(vertices);
        };
        reserve(m_half.positions, m_whole.positions);
        reserve(m_half.normals, m_whole.normals);
        for (size_t channel = 0; channel < m_whole.texture.size(); ++channel)
            reserve(m_half.texture[channel], m_whole.texture[channel]);
        reserve(m_half.occlusion, m_whole.occlusion);
        reserve(m_half.surfaces, m_whole.surfaces);
        reserve(m_half.boneWeights, m_whole.boneWeights);
        reserve(m_half.colours, m_whole.colours);
        m_half.indices.reserve(m_whole.indices.size());
    }

    // Needed before the first polygon, since AddPolygon counts its indices into the last part.
    void BeginPart() { m_half.subMeshes.push_back({static_cast<uint32_t>(m_half.indices.size()), 0}); }

    /// A vertex of the whole; it is taken over once.
    uint32_t Keep(uint32_t vertex)
    {
        // Triangles that share a vertex in the whole share its copy too. Both ends are the same
        // vertex, so the blend gives back its own values.
        if (m_copies[vertex] == NotCopied)
            m_copies[vertex] = Add({vertex, vertex});
        return m_copies[vertex];
    }

    // Appends one entry to every list that the whole mesh has. They stay equally long, and the
    // last position gives the index of the new vertex.
    uint32_t Add(const EdgePoint& point)
    {
        const auto blend = [&](auto& list, const auto& all) {
            if (!all.empty())
                list.push_back(point.Blend(all));
        };
        const auto takeNearer = [&](auto& list, const auto& all) {
            if (!all.empty())
                list.push_back(all[point.Nearer()]);
        };
        blend(m_half.positions, m_whole.positions);
        blend(m_half.normals, m_whole.normals);
        for (size_t channel = 0; channel < m_whole.texture.size(); ++channel)
            blend(m_half.texture[channel], m_whole.texture[channel]);
        takeNearer(m_half.occlusion, m_whole.occlusion);
        takeNearer(m_half.surfaces, m_whole.surfaces);
        // Bone numbers cannot be blended, as a number halfway between two would name some other
        // bone.
        takeNearer(m_half.boneWeights, m_whole.boneWeights);
        if (!m_whole.colours.empty())
            m_half.colours.push_back(BlendColours(m_whole.colours[point.from], m_whole.colours[point.to], point.share));
        return static_cast<uint32_t>(m_half.positions.size() - 1);
    }

    /// Convex, with its corners clockwise as seen from outside.
    void AddPolygon(std::span<const uint32_t> corners)
    {
        // A fan around the first corner: four corners give 0-1-2 and 0-2-3, and fewer than three
        // give nothing.
        for (size_t corner = 2; corner < corners.size(); ++corner)
        {
            m_half.indices.insert(m_half.indices.end(), {corners[0], corners[corner - 1], corners[corner]});
            m_half.subMeshes.back().indexCount += 3;
        }
    }

    // The cap needs vertices of its own, as its normal and colour differ from those of the skin
    // along the same edge. Place, texture coordinates and bone weights stay as on that edge, so
    // the cap moves with the bones.
    void AddCap(std::span<const EdgePoint> outline, const Vector3& facing, uint32_t colour)
    {
        // Overwrites what Add has just appended, and passes over lists that the mesh does not
        // have.
        const auto setLast = [](auto& list, const auto& value) {
            if (!list.empty())
                list.back() = value;
        };
        std::vector<uint32_t> corners;
        for (const EdgePoint& point : outline)
        {
            corners.push_back(Add(point));
            setLast(m_half.normals, facing);
            setLast(m_half.colours, colour);
            setLast(m_half.occlusion, std::numeric_limits<uint8_t>::max());
            setLast(m_half.surfaces, MeshData::Surface());
        }
        AddPolygon(corners);
    }

    // Moves the half out, so the builder is done after this.
    MeshData Finish()
    {
        m_half.bounds = BoundsAround(m_half.positions);
        return std::move(m_half);
    }

private:
    static constexpr uint32_t NotCopied = ~0u;

    const MeshData& m_whole;
    MeshData m_half;
    std::vector<uint32_t> m_copies; // by the whole's vertices
};

// Holds the plane, the heights and both halves for a single cut. The order is constructor, CutPart
// for each part, then Finish.
class MeshCutter
{
public:
    MeshCutter(const MeshData& mesh, const Vector3& point, const Vector3& normal)
        : m_mesh(mesh), m_normal(normal.Normalised()), m_upper(mesh), m_lower(mesh)
    {
        // The normal has length 1, so these are true distances, positive on the side it points to.
        m_heights.reserve(mesh.positions.size());
        for (const Vector3& position : mesh.positions)
            m_heights.push_back(Dot(position - point, m_normal));
        // Has to come after the heights, from which it tells the sides.
        ReserveHalves();
    }

    void CutPart(const MeshData::SubMesh& part)
    {
        // Both halves get the part even if one receives no triangle of it, so that parts keep the
        // same numbers as in the whole.
        m_upper.BeginPart();
        m_lower.BeginPart();
        for (uint32_t first = part.firstIndex; first < part.firstIndex + part.indexCount; first += 3)
            CutTriangle(std::span(m_mesh.indices).subspan(first, 3));
    }

    /// The caps join the last part.
    MeshHalves Finish(uint32_t capColour)
    {
        // One cap for each bone: two legs cut by the same plane get one each, where a single hull
        // would stretch across the gap between them.
        for (const auto& [bone, points] : m_crossings)
        {
            std::vector<EdgePoint> outline = HullOf(points);
            // The lower half's cut surface looks along the normal, the upper one's against it. The
            // same outline therefore has to run the other way round for the upper half.
            m_lower.AddCap(outline, m_normal, capColour);
            std::ranges::reverse(outline);
            m_upper.AddCap(outline, -m_normal, capColour);
        }
        return {m_upper.Finish(), m_lower.Finish()};
    }

private:
    /// What is left of a triangle on one side.
    struct Piece
    {
        void Add(uint32_t corner) { corners[count++] = corner; }
        std::span<const uint32_t> Corners() const { return std::span(corners).first(count); }

        // Four are enough: a cut triangle leaves one corner on one side and two on the other, and
        // each side gains the two crossings.
        std::array<uint32_t, 4> corners{};
        size_t count = 0;
    };

    // A vertex exactly in the plane counts as below, so each belongs to just one side.
    bool IsAbove(uint32_t vertex) const { return m_heights[vertex] > 0.0f; }

    void ReserveHalves()
    {
        size_t cut = 0; // triangles
        for (size_t first = 0; first < m_mesh.indices.size(); first += 3)
        {
            const uint32_t* corners = &m_mesh.indices[first];
            // A triangle is cut as soon as its second or third corner lies on another side than
            // its first.
            cut += IsAbove(corners[0]) != IsAbove(corners[1]) || IsAbove(corners[0]) != IsAbove(corners[2]);
        }
        const size_t newVertices = 4 * cut; // two for each triangle, and once more in the cap
        size_t above = 0;                   // vertices
        for (uint32_t vertex = 0; vertex < m_heights.size(); ++vertex)
            above += IsAbove(vertex);
        m_upper.Reserve(above + newVertices);
        m_lower.Reserve(m_heights.size() - above + newVertices);
    }

    // Goes round the edges in order, adding corners and crossings as they come, so both pieces
    // keep the direction of the triangle.
    void CutTriangle(std::span<const uint32_t> corners)
    {
        Piece above, below;
        for (size_t corner = 0; corner < 3; ++corner)
        {
            const uint32_t from = corners[corner];
            const uint32_t to = corners[(corner + 1) % 3];
            if (IsAbove(from))
                above.Add(m_upper.Keep(from));
            else
                below.Add(m_lower.Keep(from));
            if (IsAbove(from) == IsAbove(to))
                continue;
            // The share at which the height reaches 0: from 3 to -1 it is 3 / 4 = 0.75. The
            // divisor is not 0, as only one of the two heights is above 0.
            const EdgePoint crossing{from, to, m_heights[from] / (m_heights[from] - m_heights[to])};
            // The crossing goes to both sides, so that the halves meet along the same line.
            above.Add(m_upper.Add(crossing));
            below.Add(m_lower.Add(crossing));
            m_crossings[MainBoneOf(crossing.Nearer())].push_back(crossing);
        }
        m_upper.AddPolygon(above.Corners());
        m_lower.AddPolygon(below.Corners());
    }

    uint8_t MainBoneOf(uint32_t vertex) const
    {
        // Without weights all crossings fall to bone 0 and form a single cap.
        if (m_mesh.boneWeights.empty())
            return 0;
        const MeshData::BoneWeight& weight = m_mesh.boneWeights[vertex];
        // Between equal weights the first slot wins.
        return weight.bones[static_cast<size_t>(std::ranges::max_element(weight.weights) - weight.weights.begin())];
    }

    /// The outermost of points in the plane, in the order of a face that looks along the normal: sorted along one axis,
    /// then there on one side and back on the other.
    std::vector<EdgePoint> HullOf(const std::vector<EdgePoint>& points) const
    {
        struct Flat
        {
            std::pair<float, float> place;
            EdgePoint point;
        };
        // The cross product with a parallel axis would be zero, so the helper axis depends on the
        // normal: Right for one that points up, Up for one that points right.
        const Vector3 u = Cross(m_normal, std::abs(m_normal.x) < 0.5f ? Vector3::Right() : Vector3::Up()).Normalised();
        const Vector3 v = Cross(m_normal, u);
        std::vector<Flat> sorted;
        for (const EdgePoint& point : points)
        {
            const Vector3 position = point.Blend(m_mesh.positions);
            sorted.push_back({{Dot(position, u), Dot(position, v)}, point});
        }
        // By the first coordinate, and by the second where the first is equal.
        std::ranges::sort(sorted, {}, &Flat::place);

        // Strictly greater, so points on a straight line and doubles drop out. Doubles are common,
        // as two triangles that share an edge both report its crossing. For (0,0), (1,0), (2,0)
        // both products are 0, and the middle one goes.
        const auto bendsInwards = [](const Flat& a, const Flat& b, const Flat& c) {
            return (b.place.first - a.place.first) * (c.place.second - a.place.second) >
                   (b.place.second - a.place.second) * (c.place.first - a.place.first);
        };
        std::vector<EdgePoint> hull;
        for (int side = 0; side < 2; ++side)
        {
            std::vector<Flat> chain;
            for (const Flat& next : sorted)
            {
                // A new point may make several earlier ones fall inside, hence a loop rather than
                // a single check.
                while (chain.size() >= 2 && !bendsInwards(chain[chain.size() - 2], chain.back(), next))
                    chain.pop_back();
                chain.push_back(next);
            }
            // There is at least one point in the chain, as a bone is listed only together with its
            // first crossing.
            chain.pop_back(); // the other side begins there
            for (const Flat& corner : chain)
                hull.push_back(corner.point);
            // The second round walks back from the far end and so gathers the opposite side.
            std::ranges::reverse(sorted);
        }
        return hull;
    }

    const MeshData& m_mesh;
    Vector3 m_normal;
    std::vector<float> m_heights; // of each vertex above the plane
    HalfBuilder m_upper;
    HalfBuilder m_lower;
    std::map<uint8_t, std::vector<EdgePoint>> m_crossings; // where edges pass through the plane, by bone
};

} // namespace

// Each vertex becomes the weighted sum of where its bones would carry it. The span needs a matrix
// for every bone that has a weight. A mesh without bone weights keeps its vertices and only gets
// new bounds.
MeshData PosedMesh(const MeshData& mesh, std::span<const Matrix4> bones)
{
    MeshData posed = mesh;
    for (size_t vertex = 0; vertex < mesh.boneWeights.size(); ++vertex)
    {
        const MeshData::BoneWeight& weight = mesh.boneWeights[vertex];
        Vector3 position, normal;
        for (size_t slot = 0; slot < weight.bones.size(); ++slot)
        {
            // The bone number of an unused slot is not looked up at all.
            if (weight.weights[slot] == 0)
                continue;
            const Matrix4& bone = bones[weight.bones[slot]];
            // Weights are bytes, so 51 stands for 0.2. They have to add up to 255, or the vertex
            // would be drawn towards the origin or away from it.
            const float share = static_cast<float>(weight.weights[slot]) / 255.0f;
            position += bone.TransformPoint(mesh.positions[vertex]) * share;
            if (!mesh.normals.empty())
                normal += bone.TransformDirection(mesh.normals[vertex]) * share;
        }
        posed.positions[vertex] = position;
        // A sum of directions that differ is shorter than 1.
        if (!mesh.normals.empty())
            posed.normals[vertex] = normal.Normalised();
    }
    posed.bounds = BoundsAround(posed.positions);
    return posed;
}

// If the plane misses the mesh, one half holds all of it and the other has its parts but no
// vertices, and there are no caps.
MeshHalves CutMesh(const MeshData& mesh, const Vector3& point, const Vector3& normal, uint32_t capColour)
{
    MeshCutter cutter(mesh, point, normal);
    for (const MeshData::SubMesh& part : mesh.subMeshes)
        cutter.CutPart(part);
    return cutter.Finish(capColour);
}
