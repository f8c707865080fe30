/*
 * Packs mesh data into one interleaved vertex buffer and an index buffer, held together by a
 * vertex array, and draws ranges of it instanced. What belongs to the mesh is set up once on
 * upload; the instance attributes are pointed at the caller's buffer anew for each draw. GpuMeshes
 * builds these on demand, keyed by the mesh's instance id, and drops them after a time without
 * use, so Find has to come before drawing and Sweep once per frame.
 */
#include "engine/picture/drawing/GpuMesh.h"

#include "engine/picture/Mesh.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace engine
{

namespace
{

// Counted in calls of Sweep since the last Find: the 600th still keeps the mesh, the 601st erases
// it.
constexpr int FramesMeshKeptIdle = 600;

// Where Place.glsl and Vertex.glsl expect what.
enum Location : GLuint
{
    Position,
    ColourAndGlow,
    Normal,
    Surface,
    TextureCoordinates,
    Bones,
    Weights,
    // The matrix takes three locations, 8 to 10, one for each row.
    InstanceRows = 8,
    InstanceLamps = 11,
    InstanceTint = 12,
};

struct Attribute
{
    Location location;
    GLint count;
    GLenum type;
    GLboolean normalised;
    // In bytes. The sizes add up to the stride, so each must equal what Interleave writes for that
    // attribute.
    size_t size;
};

// The order here is the order of the bytes in a vertex; Interleave must put its values in the same
// one.
constexpr Attribute Standard[] = {{Position, 3, GL_FLOAT, GL_FALSE, 12},
                                  {ColourAndGlow, 4, GL_UNSIGNED_BYTE, GL_TRUE, 4},
                                  {Normal, 4, GL_BYTE, GL_TRUE, 4},
                                  {Surface, 4, GL_UNSIGNED_BYTE, GL_TRUE, 4}};
constexpr Attribute Textured = {TextureCoordinates, 2, GL_FLOAT, GL_FALSE, 8};
constexpr Attribute Skinned[] = {{Bones, 4, GL_UNSIGNED_BYTE, GL_FALSE, 4}, {Weights, 4, GL_UNSIGNED_BYTE, GL_TRUE, 4}};

int8_t SignedByte(float value)
{
    return static_cast<int8_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 127.0f));
}

/// Puts the vertices one after another, each with all it has.
std::vector<uint8_t> Interleave(const MeshData& data, size_t stride)
{
    // Sized beforehand, and `put` doesn't check the end: a value added below without its attribute
    // in the tables would write past it.
    std::vector<uint8_t> bytes(data.positions.size() * stride);
    uint8_t* to = bytes.data();
    const auto put = [&to](const auto& value) {
        std::memcpy(to, &value, sizeof(value));
        to += sizeof(value);
    };
    for (size_t i = 0; i < data.positions.size(); ++i)
    {
        put(data.positions[i]);
        // A mesh without colours gets white with a zero in the fourth byte, the glow.
        put(data.colours.empty() ? 0x00ffffffu : data.colours[i]);
        const Vector3 normal = data.normals.empty() ? Vector3::Up() : data.normals[i];
        put(std::array<int8_t, 4>{SignedByte(normal.x), SignedByte(normal.y), SignedByte(normal.z), 0});
        const MeshData::Surface surface = data.surfaces.empty() ? MeshData::Surface() : data.surfaces[i];
        const uint8_t open = data.occlusion.empty() ? 255 : data.occlusion[i];
        put(std::array<uint8_t, 4>{surface.gloss, surface.ground, open, surface.sway});
        if (!data.texture[0].empty())
            put(data.texture[0][i]);
        if (!data.boneWeights.empty())
            put(data.boneWeights[i]);
    }
    return bytes;
}

/// Once a vertex array has changed a few times, some drivers lay it out in another way, and compile all shaders anew
/// that read it. Ours change with each draw, so let that be before the first.
void SettleVertexArray()
{
    constexpr size_t Changes = 8;
    for (size_t change = 1; change <= Changes; ++change)
    {
        // Each round gives another offset, so that the state really changes. The draw has no
        // indices and leaves no pixels. It needs the vertex array, index buffer and array buffer
        // that the uploads before it left bound.
        glVertexAttribPointer(InstanceRows, 4, GL_FLOAT, GL_FALSE, sizeof(MeshInstance),
                              reinterpret_cast<const void*>(change * sizeof(MeshInstance)));
        glDrawElementsInstanced(GL_TRIANGLES, 0, GL_UNSIGNED_SHORT, nullptr, 1);
    }
}

} // namespace

GpuMesh::GpuMesh(const MeshData& data) : m_parts(data.subMeshes)
{
    // A mesh without parts becomes a single one of all its indices, so part 0 can be drawn.
    if (m_parts.empty())
        m_parts.push_back({0, static_cast<uint32_t>(data.indices.size())});
    // One empty list for each part, so that Patches can be asked for small meshes too.
    m_patches.resize(m_parts.size());
    if (!IsWorthDividing(data))
    {
        Upload(data);
        return;
    }
    // The division works on a copy, as the mesh's own data is const. It gets m_parts, which may
    // hold the part added above, so that the patches line up with the parts.
    MeshData divided = data;
    divided.subMeshes = m_parts;
    m_patches = DivideMesh(divided);
    Upload(divided);
}

void GpuMesh::Upload(const MeshData& data)
{
    using Surface = MeshData::Surface;
    m_skinned = !data.boneWeights.empty();
    // A first weight of 255 is the whole: 255, 0, 0, 0 follows one bone, while 200, 55, 0, 0
    // counts as blended.
    m_blended = std::ranges::any_of(data.boneWeights,
                                    [](const MeshData::BoneWeight& weight) { return weight.weights[0] != 255; });
    m_glossy = std::ranges::any_of(data.surfaces, [](const Surface& surface) { return surface.gloss > 0; });
    m_sways = std::ranges::any_of(data.surfaces, [](const Surface& surface) { return surface.sway > 0; });

    // Bound before the buffers, since the vertex array records the index buffer and the attributes
    // that are set while it is bound. It stays bound afterwards.
    m_vertexArray.Create();
    glBindVertexArray(m_vertexArray.Name());
    UploadIndices(data);
    UploadVertices(data);
    SettleVertexArray();
}

void GpuMesh::UploadVertices(const MeshData& data)
{
    std::vector<Attribute> attributes(std::begin(Standard), std::end(Standard));
    if (!data.texture[0].empty())
        attributes.push_back(Textured);
    if (m_skinned)
        attributes.insert(attributes.end(), std::begin(Skinned), std::end(Skinned));
    // 24 bytes for the standard attributes, 32 with texture coordinates, 40 with bones as well.
    size_t stride = 0;
    for (const Attribute& attribute : attributes)
        stride += attribute.size;

    m_vertices.Create();
    glBindBuffer(GL_ARRAY_BUFFER, m_vertices.Name());
    const std::vector<uint8_t> vertices = Interleave(data, stride);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size()), vertices.data(), GL_STATIC_DRAW);
    size_t offset = 0;
    for (const Attribute& attribute : attributes)
    {
        const void* place = reinterpret_cast<const void*>(offset);
        const GLsizei step = static_cast<GLsizei>(stride);
        glEnableVertexAttribArray(attribute.location);
        // Bone numbers reach the shader as integers; the other call would turn them into floats.
        if (attribute.location == Bones)
            glVertexAttribIPointer(attribute.location, attribute.count, attribute.type, step, place);
        else
            glVertexAttribPointer(attribute.location, attribute.count, attribute.type, attribute.normalised, step,
                                  place);
        offset += attribute.size;
    }
    // A divisor of 1 moves these on once per instance instead of once per vertex. Where they are
    // read from is left to Draw.
    for (GLuint location = InstanceRows; location <= InstanceTint; ++location)
    {
        glEnableVertexAttribArray(location);
        glVertexAttribDivisor(location, 1);
    }
}

void GpuMesh::UploadIndices(const MeshData& data)
{
    m_indices.Create();
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_indices.Name());
    // 65536 vertices have 65535 as their highest index, the last that fits 16 bits; one more
    // vertex and it would wrap to 0.
    if (data.positions.size() <= 65536)
    {
        const std::vector<uint16_t> small(data.indices.begin(), data.indices.end());
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(small.size() * 2), small.data(), GL_STATIC_DRAW);
    }
    else
    {
        m_indexType = GL_UNSIGNED_INT;
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(data.indices.size() * 4), data.indices.data(),
                     GL_STATIC_DRAW);
    }
}

// Bind must have been called for this mesh, as the pointers go into whichever vertex array is
// bound.
size_t GpuMesh::Draw(size_t part, const GlBuffer& instances, size_t offset, size_t count) const
{
    return Draw(m_parts[part], instances, offset, count);
}

size_t GpuMesh::Draw(const MeshData::SubMesh& triangles, const GlBuffer& instances, size_t offset, size_t count) const
{
    // Each pointer call below remembers the buffer bound here, so this has to come first.
    glBindBuffer(GL_ARRAY_BUFFER, instances.Name());
    for (GLuint row = 0; row < 3; ++row)
        glVertexAttribPointer(InstanceRows + row, 4, GL_FLOAT, GL_FALSE, sizeof(MeshInstance),
                              reinterpret_cast<const void*>(offset + row * sizeof(Vector4)));
    // Lamps arrive as plain numbers, 3 as 3.0, whereas the tint is scaled so that 255 becomes 1.
    glVertexAttribPointer(InstanceLamps, 4, GL_UNSIGNED_BYTE, GL_FALSE, sizeof(MeshInstance),
                          reinterpret_cast<const void*>(offset + offsetof(MeshInstance, lamps)));
    glVertexAttribPointer(InstanceTint, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(MeshInstance),
                          reinterpret_cast<const void*>(offset + offsetof(MeshInstance, tint)));

    // OpenGL wants the start in bytes: index 300 lies at 600 with 16-bit indices and at 1200 with
    // 32-bit ones.
    const size_t indexSize = m_indexType == GL_UNSIGNED_SHORT ? 2 : 4;
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(triangles.indexCount), m_indexType,
                            reinterpret_cast<const void*>(triangles.firstIndex * indexSize),
                            static_cast<GLsizei>(count));
    // 36 indices drawn for 5 instances give 60 triangles.
    return triangles.indexCount / 3 * count;
}

// The reference holds until the mesh is built anew or swept. Building leaves another vertex array
// bound, so call Bind after this, not before.
const GpuMesh& GpuMeshes::Find(const Mesh& mesh)
{
    Entry& entry = m_entries[mesh.InstanceId()];
    entry.idleFrames = 0;
    // Builds for a new entry, after the context was replaced, and when the mesh's version has
    // changed.
    if (!entry.mesh || !entry.mesh->Exists() || entry.version != mesh.Version())
    {
        const std::shared_ptr<const MeshData> data = mesh.Data();
        entry.mesh = std::make_unique<GpuMesh>(*data);
        entry.source = &mesh;
        entry.version = mesh.Version();
    }
    return *entry.mesh;
}

void GpuMeshes::Sweep()
{
    for (auto entry = m_entries.begin(); entry != m_entries.end();)
    {
        // An entry whose source is gone goes at once, without waiting out its idle frames. Erasing
        // it also deletes its OpenGL objects if their context is still the current one.
        const bool isOfUse = entry->second.source && ++entry->second.idleFrames <= FramesMeshKeptIdle;
        entry = isOfUse ? std::next(entry) : m_entries.erase(entry);
    }
}

} // namespace engine
