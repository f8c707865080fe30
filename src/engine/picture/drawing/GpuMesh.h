#pragma once

#include "engine/objects/Ref.h"
#include "engine/picture/MeshData.h"
#include "engine/picture/drawing/GlObject.h"
#include "engine/picture/drawing/MeshPatches.h"

#include <cstdint>
#include <unordered_map>
#include <vector>

namespace engine
{

class Mesh;

/// One placement of a mesh, as the vertex stage reads it.
struct MeshInstance
{
    Vector4 rows[3];                // of the matrix that puts it into the world
    std::array<uint8_t, 4> lamps{}; // numbers in the frame's list, from 1; 0 ends them
    uint32_t tint = 0xffffffff;     // sRGB and opacity, red in the lowest byte; multiplies the mesh's colours

    bool IsOpaque() const { return tint >> 24 == 0xff; }
    float Opacity() const { return static_cast<float>(tint >> 24) / 255.0f; }
    void SetOpacity(float opacity) { tint = (tint & 0xffffff) | static_cast<uint32_t>(opacity * 255.0f) << 24; }
};

/// A mesh on the graphics processor, packed tightly: positions in full, all else in bytes.
class GpuMesh
{
public:
    explicit GpuMesh(const MeshData& data);

    bool Exists() const { return m_vertexArray.Exists(); }
    bool IsSkinned() const { return m_skinned; }
    /// Whether some vertex follows more than one bone.
    bool IsBlended() const { return m_blended; }
    /// Whether some vertex shines.
    bool IsGlossy() const { return m_glossy; }
    /// Whether some vertex moves in the wind.
    bool Sways() const { return m_sways; }
    size_t PartCount() const { return m_parts.size(); }

    /// Of a large mesh, for drawing only what is seen; otherwise none.
    const std::vector<MeshPatch>& Patches(size_t part) const { return m_patches[part]; }

    void Bind() const { glBindVertexArray(m_vertexArray.Name()); }
    /// Draws a part of the bound mesh, once for each instance in the buffer from this byte on. Gives the triangles
    /// drawn.
    size_t Draw(size_t part, const GlBuffer& instances, size_t offset, size_t count) const;
    /// The same for some of its triangles.
    size_t Draw(const MeshData::SubMesh& triangles, const GlBuffer& instances, size_t offset, size_t count) const;

private:
    void Upload(const MeshData& data);
    void UploadVertices(const MeshData& data);
    void UploadIndices(const MeshData& data);

    GlVertexArray m_vertexArray;
    GlBuffer m_vertices;
    GlBuffer m_indices;
    std::vector<MeshData::SubMesh> m_parts;
    std::vector<std::vector<MeshPatch>> m_patches; // of each part
    GLenum m_indexType = GL_UNSIGNED_SHORT;
    bool m_skinned = false;
    bool m_blended = false;
    bool m_glossy = false;
    bool m_sways = false;
};

/// The meshes that were drawn lately.
class GpuMeshes
{
public:
    const GpuMesh& Find(const Mesh& mesh);
    /// Frees those that nobody drew for a while; once per frame.
    void Sweep();

private:
    struct Entry
    {
        Ref<const Mesh> source;
        std::unique_ptr<GpuMesh> mesh;
        uint32_t version = 0;
        int idleFrames = 0;
    };
    std::unordered_map<int32_t, Entry> m_entries; // by the mesh's instance id
};

} // namespace engine
