/*
 * Turns blueprints of a model into meshes, one for each level of detail that is worth keeping.
 * BuildModel reads the blueprint anew for each level, and an Assembly carries it through: AddFaces
 * picks faces and cuts them into triangles in model space, Shade drops hidden ones and darkens
 * corners, Mesh welds equal corners into an indexed mesh. The calls must come in that order, as
 * they work on one list of triangles. Size and bones come from the finest blueprint, so that all
 * levels share one measure and one numbering.
 */
#include "pack/meshes/MeshBuilder.h"

#include "base/Errors.h"
#include "base/Math.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Numbers.h"
#include "pack/meshes/Light.h"
#include "pack/meshes/PartReader.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <filesystem>
#include <unordered_map>
#include <utility>

namespace pack
{

using engine::Matrix4;
using engine::MeshData;
using engine::Vector3;

namespace
{

/// Parts smaller than this share of the model are left out of a level, unless they say otherwise.
constexpr std::array<float, 5> SmallestPart = {0.0f, 0.055f, 0.085f, 0.12f, 0.16f};
/// A level that saves less than this is not worth its memory.
constexpr float SmallestSaving = 0.25f;
// Bone numbers are stored in a byte, so this must not go above 256.
constexpr size_t MostBones = 128;

// Goes through the list once, so a parent must stand before its children: its placement is looked
// up while theirs are added.
std::vector<Matrix4> RestPlacements(const std::vector<ModelNode>& nodes)
{
    std::vector<Matrix4> placements;
    for (const ModelNode& node : nodes)
    {
        const Matrix4 own = Matrix4::TRS(node.position, node.rotation, Vector3::One());
        placements.push_back(node.parent < 0 ? own : placements[static_cast<size_t>(node.parent)] * own);
    }
    return placements;
}

/// The faces of a blueprint as triangles in the space of the whole model.
class Assembly
{
public:
    // Keeps a reference to the blueprint, which must outlive the assembly.
    explicit Assembly(const Blueprint& blueprint)
        : m_blueprint(blueprint), m_placements(RestPlacements(blueprint.nodes))
    {}

    float Size() const
    {
        engine::Bounds bounds;
        bool isFirst = true;
        for (const PaintedFace& face : m_blueprint.faces)
            for (const Vector3& corner : face.corners)
            {
                const Vector3 p = Placement(face).TransformPoint(corner);
                if (std::exchange(isFirst, false))
                    bounds = {p, {}};
                bounds.Encapsulate(p);
            }
        return bounds.Size().Length();
    }

    void AddFaces(int level, float modelSize)
    {
        // For a model of size 2, level 1 asks for parts of at least 0.055 * 2 = 0.11; at level 0
        // the limit is 0.
        const float smallest = SmallestPart[static_cast<size_t>(level)] * modelSize;
        for (size_t i = 0; i < m_blueprint.faces.size(); ++i)
        {
            // A furthest level of 0 or more decides alone: with 2 the part shows in levels 0 to 2,
            // however small it is. Otherwise a part has to glow or be large enough.
            const PaintedFace& face = m_blueprint.faces[i];
            const bool shown =
                face.furthestLevel >= 0 ? face.furthestLevel >= level : face.glow > 0 || face.partSize >= smallest;
            if (shown)
                AddFace(i);
        }
    }

    void Shade()
    {
        // Hidden triangles go first, so that the occlusion works only with those that stay.
        if (m_blueprint.dropsHidden)
            DropHidden(m_triangles);
        if (m_blueprint.occlusionReach > 0)
            Occlude(m_triangles,
                    {m_blueprint.occlusionReach, m_blueprint.occlusionStrength, m_blueprint.standsOnGround});
    }

    /// Bones are the nodes in `boneNodes`; −1 is the object that carries the mesh.
    MeshData Mesh(const std::vector<int>& boneNodes) const;

private:
    const Matrix4& Placement(const PaintedFace& face) const
    {
        static const Matrix4 s_none;
        return face.node < 0 ? s_none : m_placements[static_cast<size_t>(face.node)];
    }

    void AddFace(size_t index)
    {
        const PaintedFace& face = m_blueprint.faces[index];
        std::vector<Vector3> corners;
        Vector3 centre;
        for (const Vector3& corner : face.corners)
        {
            corners.push_back(Placement(face).TransformPoint(corner));
            centre += corners.back() / static_cast<float>(face.corners.size());
        }
        const Vector3 faceNormal = FaceNormal(corners);
        const std::vector<int> order = Triangulate(corners);
        for (size_t i = 0; i < order.size(); i += 3)
        {
            BuiltTriangle triangle;
            for (size_t k = 0; k < 3; ++k)
            {
                const size_t corner = static_cast<size_t>(order[i + k]);
                triangle.corners[k] = corners[corner];
                if (!face.cornerSways.empty())
                    triangle.sways[k] = face.cornerSways[corner];
                triangle.colours[k] = face.cornerColours[face.cornerColours.size() > 1 ? corner : 0];
            }
            const Vector3 own =
                Cross(triangle.corners[1] - triangle.corners[0], triangle.corners[2] - triangle.corners[0]);
            // The cross product is twice as long as the triangle's area, so this drops slivers
            // below 5e-9, whose normal would need a division by almost nothing.
            if (own.LengthSquared() < 1e-16f)
                continue;
            // A face bent by less than this still looks flat, and its triangles can share corners.
            constexpr float BentDegrees = 1.5f;
            const Vector3 ownNormal = own / own.Length();
            // A quad whose triangles lean 1 degree from the face normal can do with four vertices,
            // as two corners are shared; leaning 3 degrees, they keep their own normals and need
            // six.
            triangle.normal = Angle(ownNormal, faceNormal) < BentDegrees ? faceNormal : ownNormal;
            triangle.faceCentre = centre;
            triangle.face = index;
            triangle.shaded = face.shaded && face.glow <= 0;
            m_triangles.push_back(triangle);
        }
    }

    const Blueprint& m_blueprint;
    std::vector<Matrix4> m_placements;
    std::vector<BuiltTriangle> m_triangles;
};

uint8_t ToByte(float value)
{
    // Clamped before the cast, as a larger value would not fit the byte: 0.2 becomes 51, and 1.7
    // becomes 255.
    return static_cast<uint8_t>(base::RoundToInt(engine::Clamp01(value) * 255));
}

uint32_t PackColour(const Vector3& linear, float glow)
{
    const engine::Colour colour = engine::Colour(linear.x, linear.y, linear.z).Srgb();
    // The root gives faint glows finer steps: 0.04 of the strongest is stored as 0.2 * 255 = 51
    // instead of 10. Held in 32 bits, since a byte shifted by 24 is promoted to int and could
    // reach its sign bit.
    const uint32_t strength = ToByte(std::sqrt(glow / MeshData::StrongestGlow));
    return ToByte(colour.r) | ToByte(colour.g) << 8 | ToByte(colour.b) << 16 | strength << 24;
}

/// Everything that two triangles must agree on to share a corner.
struct Vertex
{
    Vector3 position;
    Vector3 normal;
    uint32_t colour = 0;
    MeshData::Surface surface;
    uint8_t openness = 0;
    uint8_t bone = 0;

    // Joins the bytes of all fields, so that vertices count as equal only when they match bit for
    // bit; 0.0 and -0.0 differ. A new field has to go in here too, with its bytes added to the
    // array's size, or vertices that differ in it would be welded.
    std::string Key() const
    {
        std::array<char, sizeof(float) * 6 + 9> key{};
        const float numbers[] = {position.x, position.y, position.z, normal.x, normal.y, normal.z};
        std::memcpy(key.data(), numbers, sizeof numbers);
        const uint8_t rest[] = {static_cast<uint8_t>(colour),
                                static_cast<uint8_t>(colour >> 8),
                                static_cast<uint8_t>(colour >> 16),
                                static_cast<uint8_t>(colour >> 24),
                                surface.gloss,
                                surface.ground,
                                surface.sway,
                                openness,
                                bone};
        std::memcpy(key.data() + sizeof numbers, rest, sizeof rest);
        return {key.data(), key.size()};
    }
};

/// Collects vertices, each different one once.
class Welder
{
public:
    explicit Welder(MeshData& mesh, bool hasBones) : m_mesh(mesh), m_hasBones(hasBones) {}

    // Offers the number that a new vertex would get. For a known key, emplace changes nothing and
    // hands back the earlier number: with four vertices stored, a repeat of the third offers 4 and
    // receives 2. The index is added either way, so three calls make one triangle.
    void Add(const Vertex& vertex)
    {
        const auto [place, isNew] = m_places.emplace(vertex.Key(), static_cast<uint32_t>(m_mesh.positions.size()));
        m_mesh.indices.push_back(place->second);
        if (!isNew)
            return;
        // These lists grow together, because one index serves them all.
        m_mesh.positions.push_back(vertex.position);
        m_mesh.normals.push_back(vertex.normal);
        m_mesh.colours.push_back(vertex.colour);
        m_mesh.surfaces.push_back(vertex.surface);
        m_mesh.occlusion.push_back(vertex.openness);
        if (m_hasBones)
            m_mesh.boneWeights.push_back({{vertex.bone}, {255, 0, 0, 0}});
    }

private:
    MeshData& m_mesh;
    bool m_hasBones;
    std::unordered_map<std::string, uint32_t> m_places;
};

MeshData Assembly::Mesh(const std::vector<int>& boneNodes) const
{
    MeshData mesh;
    const bool hasBones = !boneNodes.empty();
    Welder welder(mesh, hasBones);
    for (const BuiltTriangle& triangle : m_triangles)
    {
        const PaintedFace& face = m_blueprint.faces[triangle.face];
        Vertex vertex;
        vertex.normal = triangle.normal;
        vertex.surface = {ToByte(face.gloss), ToByte(face.ground)};
        if (hasBones)
            vertex.bone =
                static_cast<uint8_t>(std::find(boneNodes.begin(), boneNodes.end(), face.node) - boneNodes.begin());
        for (size_t i = 0; i < 3; ++i)
        {
            vertex.position = triangle.corners[i];
            vertex.openness = triangle.openness[i];
            vertex.surface.sway = ToByte(triangle.sways[i] / MeshData::Surface::MostSway);
            vertex.colour = PackColour(triangle.colours[i], face.glow);
            welder.Add(vertex);
        }
    }
    mesh.subMeshes.push_back({0, static_cast<uint32_t>(mesh.indices.size())});
    // An empty mesh has no first position to start from and keeps its default bounds.
    if (!mesh.positions.empty())
        mesh.bounds = {mesh.positions.front(), {}};
    for (const Vector3& position : mesh.positions)
        mesh.bounds.Encapsulate(position);
    for (const int node : boneNodes)
    {
        mesh.boneNames.push_back(node < 0 ? "" : m_blueprint.nodes[static_cast<size_t>(node)].name);
        // Corners are in model space, so the bind pose undoes the node's rest placement and takes
        // them into the node's own space.
        mesh.bindPoses.push_back(node < 0 ? Matrix4() : m_placements[static_cast<size_t>(node)].Inverse());
    }
    return mesh;
}

/// The nodes that move a part of the mesh; none for a model without nodes.
std::vector<int> BoneNodes(const Blueprint& blueprint)
{
    std::vector<int> nodes;
    if (blueprint.nodes.empty() || blueprint.isStill)
        return nodes;
    // Faces without a node bring in -1: nodes 3, -1, 3 and 0 end as -1, 0, 3. Nodes that only
    // carry other nodes get no bone.
    for (const PaintedFace& face : blueprint.faces)
        nodes.push_back(face.node);
    std::sort(nodes.begin(), nodes.end());
    nodes.erase(std::unique(nodes.begin(), nodes.end()), nodes.end());
    return nodes;
}

} // namespace

Model BuildModel(const std::string& path, const ReadText& read)
{
    const Blueprint finest = ReadModel(path, read, 0);
    Model model;
    model.nodes = finest.nodes;
    model.isPiece = finest.isPiece;
    model.castsShadow = finest.castsShadow;
    model.files = finest.files;
    if (model.isPiece)
        return model;
    if (finest.faces.empty())
        throw base::FormatError(path + ": the model has no parts");
    // Only the model's copy is cleared; the blueprint keeps its nodes, as the faces are still
    // placed by them.
    if (finest.isStill)
        model.nodes.clear();
    const std::vector<int> boneNodes = BoneNodes(finest);
    if (boneNodes.size() > MostBones)
        throw base::FormatError(path + ": more than " + std::to_string(MostBones) + " nodes move parts");

    // Measured once on the finest faces, so that leaving out parts does not move the limits of
    // coarser levels.
    const float size = Assembly(finest).Size();
    // Two stems take off both endings: "lamp.mesh.json" becomes "lamp".
    const std::string name = std::filesystem::path(path).stem().stem().string();
    for (size_t level = 0; level <= finest.levelHeights.size(); ++level)
    {
        const Blueprint blueprint = level == 0 ? finest : ReadModel(path, read, static_cast<int>(level));
        Assembly assembly(blueprint);
        assembly.AddFaces(static_cast<int>(level), size);
        assembly.Shade();
        ModelLevel built{assembly.Mesh(boneNodes), 0};
        built.mesh.name = level == 0 ? name : name + "_" + std::to_string(level);
        const float kept = 1 - SmallestSaving;
        // Compared with the last level that was kept: after 3000 indices, a level with 2400 is
        // above 3000 * 0.75 = 2250 and is dropped, while one with 2100 stays.
        if (level > 0 && static_cast<float>(built.mesh.indices.size()) >
                             static_cast<float>(model.levels.back().mesh.indices.size()) * kept)
            continue;
        // The last kept level also stands in for dropped ones: with heights 0.25 and 0.08 and
        // level 1 dropped, level 0 serves down to 0.08. The coarsest level keeps 0 and so has no
        // lower end.
        if (level > 0)
            model.levels.back().screenHeight = finest.levelHeights[level - 1];
        model.levels.push_back(std::move(built));
    }
    return model;
}

} // namespace pack
