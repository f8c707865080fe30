/*
 * Gives a mesh collider its shape: a Bullet triangle tree over the mesh's own arrays, wrapped in a
 * scale for each collider. Colliders of the same mesh share one tree through a table of weak
 * pointers, so it goes when the last shape or prepared collider lets go of it. Prepare holds on to
 * the tree, so that a later MakeShape finds it instead of building it.
 */
#include "engine/physics/MeshCollider.h"

#include "engine/physics/ColliderShape.h"
#include "engine/picture/Mesh.h"
#include "engine/types/TypeBuilder.h"

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>

#include <unordered_map>

namespace engine
{

/// A mesh's triangles in a tree, for all colliders that use the mesh.
class TriangleTree
{
public:
    /// None for a mesh without triangles.
    static std::shared_ptr<TriangleTree> For(const Mesh& mesh)
    {
        struct Entry
        {
            std::weak_ptr<TriangleTree> tree;
            uint32_t version;
        };
        static std::unordered_map<int, Entry> s_trees; // by the mesh's instance id
        // Has to come before the search: with dead entries gone, the lock below does not yield
        // null for a tree that has expired.
        std::erase_if(s_trees, [](const auto& entry) { return entry.second.tree.expired(); });
        if (const auto known = s_trees.find(mesh.InstanceId());
            known != s_trees.end() && known->second.version == mesh.Version())
            return known->second.tree.lock();
        std::shared_ptr<const MeshData> data = mesh.Data();
        if (data->indices.empty())
            return nullptr;
        const auto tree = std::make_shared<TriangleTree>(std::move(data));
        // Replaces the entry of an older version, which may still be alive because shapes made
        // from it keep it; a plain insert would leave the old one in place.
        s_trees.insert_or_assign(mesh.InstanceId(), Entry{tree, mesh.Version()});
        return tree;
    }

    explicit TriangleTree(std::shared_ptr<const MeshData> mesh) : m_mesh(std::move(mesh))
    {
        btIndexedMesh triangles;
        triangles.m_numTriangles = static_cast<int>(m_mesh->indices.size() / 3);
        // Bullet keeps these addresses and copies nothing, so the data must neither move nor go
        // while the shape exists.
        triangles.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(m_mesh->indices.data());
        triangles.m_triangleIndexStride = 3 * sizeof(uint32_t);
        triangles.m_numVertices = static_cast<int>(m_mesh->positions.size());
        triangles.m_vertexBase = reinterpret_cast<const unsigned char*>(m_mesh->positions.data());
        triangles.m_vertexStride = sizeof(Vector3);
        m_triangles.addIndexedMesh(triangles, PHY_INTEGER);
        // True asks for quantised boxes in the tree, which take less memory.
        m_shape = std::make_unique<btBvhTriangleMeshShape>(&m_triangles, true);
        // Bullet's default margin would make the surface thicker than the mesh.
        m_shape->setMargin(0.0f);
    }

    btBvhTriangleMeshShape& Shape() { return *m_shape; }

private:
    std::shared_ptr<const MeshData> m_mesh; // read in place
    btTriangleIndexVertexArray m_triangles;
    // Declared last so that it is destroyed first: it points to m_triangles, which points into
    // m_mesh.
    std::unique_ptr<btBvhTriangleMeshShape> m_shape;
};

namespace
{

/// A flattened mesh still needs a way back to its own size.
btVector3 Invertible(const Vector3& scale)
{
    constexpr float flattest = 1e-4f;
    btVector3 invertible = ToBullet(scale);
    // A scale of (1, 0, 1) becomes (1, 0.0001, 1), whose inverse is 10000 on that axis instead of
    // infinite.
    for (int axis = 0; axis < 3; ++axis)
        if (btFabs(invertible[axis]) < flattest)
            invertible[axis] = flattest;
    return invertible;
}

} // namespace

void MeshCollider::Describe(TypeBuilder<MeshCollider>& type)
{
    type.Field("m_mesh", &MeshCollider::m_mesh);
}

void MeshCollider::SetMesh(engine::Mesh* mesh)
{
    m_mesh = mesh;
    ShapeChanged();
}

void MeshCollider::Prepare()
{
    // Nothing else reads this member; holding the tree keeps its table entry from expiring.
    m_prepared = m_mesh ? TriangleTree::For(*m_mesh) : nullptr;
}

std::shared_ptr<ColliderShape> MeshCollider::MakeShape(const Vector3& scale) const
{
    // Asks the table and not m_prepared, so that a mesh changed since then gets a tree of its
    // present version.
    const std::shared_ptr<TriangleTree> tree = m_mesh ? TriangleTree::For(*m_mesh) : nullptr;
    if (!tree)
        return nullptr;
    auto scaled = std::make_unique<btScaledBvhTriangleMeshShape>(&tree->Shape(), Invertible(scale));
    // The scaled shape merely points to the tree's shape, so the tree goes along as data to live
    // as long.
    return std::make_shared<ColliderShape>(std::move(scaled), btTransform::getIdentity(),
                                           ColliderShape::Turning::WithObject, tree);
}

} // namespace engine
