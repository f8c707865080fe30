/*
 * Finds the pairs of colliders that overlap with a trigger among them, and compares them with
 * those of the last call to tell enters, stays and exits. Each moving collider searches the tree
 * around its box; the pairs found are sorted by serials and kept for the next call.
 */
#include "engine/physics/TriggerPairs.h"

#include "engine/physics/Collider.h"
#include "engine/physics/ColliderTree.h"
#include "engine/physics/ContactNotices.h"
#include "engine/physics/ContactRules.h"
#include "engine/physics/PlacedCollider.h"

#include <algorithm>

namespace engine
{

namespace
{

bool Older(uint64_t a, uint64_t b)
{
    return a < b;
}

/// Whether this is still the collider that entered, not switched off since.
bool IsStillPlaced(const Ref<Collider>& collider, uint32_t serial)
{
    const PlacedCollider* placed = collider ? PlacedCollider::Of(*collider) : nullptr;
    return placed && placed->Serial() == serial;
}

} // namespace

std::vector<TriggerPairs::Notice> TriggerPairs::Update(std::span<PlacedCollider* const> moving,
                                                       const ColliderTree& tree)
{
    std::vector<Pair> inside;
    for (PlacedCollider* mover : moving)
    {
        const bool moverHears = HearsOfTriggers(*mover);
        tree.VisitNear(mover->BoxAround(), [&](PlacedCollider& other) {
            const bool triggers = mover->Owner().IsTrigger() || other.Owner().IsTrigger();
            // If both move, each finds the other, and only the search of the lower serial counts:
            // with 4 and 9 moving, 9 passes over 4. So the pair is listed once.
            const bool othersTurn = other.Moves() && other.Serial() < mover->Serial();
            if (!triggers || &other == mover || othersTurn || (!moverHears && !HearsOfTriggers(other)) ||
                !ContactRules::MayMeet(*mover, other) || !mover->Overlaps(other))
                return;
            const bool ordered = mover->Serial() < other.Serial();
            const PlacedCollider& first = ordered ? *mover : other;
            const PlacedCollider& second = ordered ? other : *mover;
            inside.push_back({uint64_t(first.Serial()) << 32 | second.Serial(), &first.Owner(), &second.Owner()});
        });
    }
    // The binary searches below need this order, both in this list and, at the next call, in
    // m_inside.
    std::ranges::sort(inside, Older, &Pair::serials);

    std::vector<Notice> notices;
    // The upper half of the serials belongs to the first collider, the lower to the second. Both
    // must still be placed under them for an exit to be told.
    for (const Pair& pair : m_inside)
        if (!std::ranges::binary_search(inside, pair.serials, Older, &Pair::serials) &&
            IsStillPlaced(pair.first, uint32_t(pair.serials >> 32)) &&
            IsStillPlaced(pair.second, uint32_t(pair.serials)))
            notices.push_back({Change::Exit, pair.first, pair.second});
    for (const Pair& pair : inside)
    {
        const bool was = std::ranges::binary_search(m_inside, pair.serials, Older, &Pair::serials);
        notices.push_back({was ? Change::Stay : Change::Enter, pair.first, pair.second});
    }
    m_inside = std::move(inside);
    return notices;
}

} // namespace engine
