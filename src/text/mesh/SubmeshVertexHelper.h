#pragma once

#include "engine/controls/Graphic.h"

#include <array>
#include <vector>

/// Collects corners, and triangles by the sub-mesh that they belong to: the pictures of a text, by their texture.
class SubmeshVertexHelper
{
public:
    static SubmeshVertexHelper& SharedInstance();

    SubmeshVertexHelper() = default;
    SubmeshVertexHelper(const SubmeshVertexHelper&) = delete;
    SubmeshVertexHelper& operator=(const SubmeshVertexHelper&) = delete;
    ~SubmeshVertexHelper() { Dispose(); }

    int currentVertCount() const { return static_cast<int>(m_vertices.size()); }
    void Clear(size_t submeshCount);
    /// All are empty afterwards.
    void SetSubmeshCount(size_t count);
    void Dispose() { Clear(0); }

    void AddVert(const engine::CanvasVertex& vertex) { m_vertices.push_back(vertex); }
    void AddTriangle(int idx0, int idx1, int idx2, size_t subMesh);
    void AddUIVertexQuad(const std::array<engine::CanvasVertex, 4>& verts, size_t subMesh);
    void PopulateUIVertex(engine::CanvasVertex& vertex, size_t i) const { vertex = m_vertices.at(i); }
    void SetUIVertex(const engine::CanvasVertex& vertex, size_t i) { m_vertices.at(i) = vertex; }

    /// Empties the mesh and gives it a part for each sub-mesh, with the corners that it uses and no paint yet.
    void FillMesh(engine::ControlMesh& mesh) const;

private:
    std::vector<engine::CanvasVertex> m_vertices;
    std::vector<std::vector<int>*> m_subIndices; // from the pool of lists
};
