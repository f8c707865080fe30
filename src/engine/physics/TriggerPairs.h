#pragma once

#include "engine/objects/Ref.h"

#include <cstdint>
#include <span>
#include <vector>

namespace engine
{

class Collider;
class ColliderTree;
class PlacedCollider;

/// Remembers who is inside which trigger.
class TriggerPairs
{
public:
    enum class Change
    {
        Enter,
        Stay,
        Exit,
    };
    struct Notice
    {
        Change change;
        Ref<Collider> first;
        Ref<Collider> second;
    };

    /// Exits first, then enters and stays, older colliders before younger ones. `moving` are the colliders that may
    /// come to others. A collider that was switched off since last time leaves without notice.
    std::vector<Notice> Update(std::span<PlacedCollider* const> moving, const ColliderTree& tree);

private:
    struct Pair
    {
        uint64_t serials; // the older collider's in the upper half
        Ref<Collider> first;
        Ref<Collider> second;
    };

    std::vector<Pair> m_inside; // ordered by serials
};

} // namespace engine
