#include "text/mesh/SubmeshVertexHelper.h"

#include "base/Errors.h"
#include "text/mesh/Pools.h"

SubmeshVertexHelper& SubmeshVertexHelper::SharedInstance()
{
    static auto& instance = *new SubmeshVertexHelper; // never ends: the pool of its lists might be gone first
    return instance;
}

void SubmeshVertexHelper::Clear(size_t submeshCount)
{
    m_vertices.clear();
    SetSubmeshCount(submeshCount);
}

void SubmeshVertexHelper::SetSubmeshCount(size_t count)
{
    for (; m_subIndices.size() > count; m_subIndices.pop_back())
        UI::ListPool<int>::Release(*m_subIndices.back());
    while (m_subIndices.size() < count)
        m_subIndices.push_back(&UI::ListPool<int>::Get());
    for (std::vector<int>* indices : m_subIndices)
        indices->clear();
}

void SubmeshVertexHelper::AddTriangle(int idx0, int idx1, int idx2, size_t subMesh)
{
    std::vector<int>& indices = *m_subIndices.at(subMesh);
    indices.insert(indices.end(), {idx0, idx1, idx2});
}

void SubmeshVertexHelper::AddUIVertexQuad(const std::array<engine::CanvasVertex, 4>& verts, size_t subMesh)
{
    const int first = currentVertCount();
    for (const engine::CanvasVertex& vertex : verts)
        AddVert(vertex);
    AddTriangle(first, first + 1, first + 2, subMesh);
    AddTriangle(first + 2, first + 3, first, subMesh);
}

void SubmeshVertexHelper::FillMesh(engine::ControlMesh& mesh) const
{
    constexpr int TooManyVertices = 65000;
    constexpr int NotInPart = -1;
    mesh.Clear();
    if (currentVertCount() >= TooManyVertices)
        throw base::ArgumentError("Mesh can not have more than 65000 verticies");
    Brenzo::Core::ListPoolScope<int> scratch;
    std::vector<int>& placeInPart = scratch.List();
    for (const std::vector<int>* indices : m_subIndices)
    {
        engine::ControlMesh::Part& part = mesh.Add(engine::CanvasPaint());
        placeInPart.assign(m_vertices.size(), NotInPart);
        for (const int index : *indices)
        {
            int& place = placeInPart.at(static_cast<size_t>(index));
            if (place == NotInPart)
            {
                place = static_cast<int>(part.corners.size());
                part.corners.push_back(m_vertices[static_cast<size_t>(index)]);
            }
            part.indices.push_back(static_cast<uint16_t>(place));
        }
    }
}
