#pragma once

#include "engine/physics/BulletMaths.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>
#include <utility>

namespace engine
{

class PlacedCollider;

/// Finds colliders by the boxes around them.
class ColliderTree
{
public:
    btDbvtNode* Insert(PlacedCollider& collider, const Box& box) { return m_tree.insert(VolumeOf(box), &collider); }
    void Move(btDbvtNode& leaf, const Box& box)
    {
        // What moved once moves again: it gets some room, and costs nothing while it stays within.
        const btVector3 room(0.2f, 0.2f, 0.2f);
        btDbvtVolume volume = VolumeOf(box);
        if (!leaf.volume.Contain(volume))
            m_tree.update(&leaf, volume = VolumeOf(box.Grown(room)));
    }
    void Remove(btDbvtNode& leaf) { m_tree.remove(&leaf); }
    /// Mends what many moves did to the tree; a little at a time.
    void Tidy() { m_tree.optimizeIncremental(1); }

    /// Calls for each collider whose box, grown by half a sweep's size, is crossed by the way within `length`. The
    /// visitor may shorten the length as it finds hits; nearer boxes tend to come first.
    template <typename Visitor>
    void VisitAlong(const Path& path, const btVector3& halfSize, const float& length, Visitor&& visit) const
    {
        float enter;
        if (m_tree.m_root && Crosses(*m_tree.m_root, path, halfSize, length, enter))
            VisitAlong(*m_tree.m_root, path, halfSize, length, visit);
    }

    template <typename Visitor>
    void VisitNear(const Box& box, Visitor&& visit) const
    {
        if (m_tree.m_root)
            VisitNear(*m_tree.m_root, box, visit);
    }

private:
    static btDbvtVolume VolumeOf(const Box& box) { return btDbvtVolume::FromMM(box.min, box.max); }
    static Box BoxOf(const btDbvtNode& node) { return {node.volume.Mins(), node.volume.Maxs()}; }
    static PlacedCollider& ColliderOf(const btDbvtNode& leaf) { return *static_cast<PlacedCollider*>(leaf.data); }

    static bool Crosses(const btDbvtNode& node, const Path& path, const btVector3& halfSize, float length, float& enter)
    {
        float leave;
        return path.Crosses(BoxOf(node).Grown(halfSize), length, enter, leave);
    }

    template <typename Visitor>
    static void VisitAlong(const btDbvtNode& node, const Path& path, const btVector3& halfSize, const float& length,
                           Visitor& visit)
    {
        if (node.isleaf())
        {
            visit(ColliderOf(node));
            return;
        }
        const btDbvtNode* near = node.childs[0];
        const btDbvtNode* far = node.childs[1];
        float nearEnter, farEnter;
        bool nearCrossed = Crosses(*near, path, halfSize, length, nearEnter);
        bool farCrossed = Crosses(*far, path, halfSize, length, farEnter);
        if (farCrossed && (!nearCrossed || farEnter < nearEnter))
        {
            std::swap(near, far);
            std::swap(nearEnter, farEnter);
            std::swap(nearCrossed, farCrossed);
        }
        if (nearCrossed)
            VisitAlong(*near, path, halfSize, length, visit);
        if (farCrossed && farEnter <= length)
            VisitAlong(*far, path, halfSize, length, visit);
    }

    template <typename Visitor>
    static void VisitNear(const btDbvtNode& node, const Box& box, Visitor& visit)
    {
        if (!BoxOf(node).Touches(box))
            return;
        if (node.isleaf())
        {
            visit(ColliderOf(node));
            return;
        }
        VisitNear(*node.childs[0], box, visit);
        VisitNear(*node.childs[1], box, visit);
    }

    btDbvt m_tree;
};

} // namespace engine
