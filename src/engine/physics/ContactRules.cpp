/*
 * Decides which colliders may touch or notice each other, and what friction a pair gets. MayMeet
 * lets a pair through only if layers, ignored colliders and bodies raise no objection. The layer
 * table is shared by the whole program and holds each forbidden pair under both layers, so the
 * order of the arguments does not matter.
 */
#include "engine/physics/ContactRules.h"

#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PlacedCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SimulatedBody.h"

#include <algorithm>

namespace engine
{

std::array<uint32_t, 32> ContactRules::s_apart = {};

bool ContactRules::LayersMeet(int a, int b)
{
    // A set bit keeps layers apart. With 3 and 5 apart, entry 3 holds 1 << 5 = 32, and 32 >> 5 & 1
    // is 1, so they do not meet.
    return (s_apart.at(static_cast<size_t>(a)) >> b & 1u) == 0;
}

void ContactRules::SetLayersMeet(int a, int b, bool meet)
{
    const auto set = [meet](uint32_t& apart, int other) {
        apart = meet ? apart & ~(1u << other) : apart | 1u << other;
    };
    set(s_apart.at(static_cast<size_t>(a)), b);
    set(s_apart.at(static_cast<size_t>(b)), a);
}

void ContactRules::Reset()
{
    s_apart.fill(0);
}

bool ContactRules::MayMeet(const PlacedCollider& a, const PlacedCollider& b)
{
    const int layerA = a.Owner().GetObject()->Layer();
    const int layerB = b.Owner().GetObject()->Layer();
    if (!LayersMeet(layerA, layerB) || a.Owner().IgnoresContacts(b.Owner()))
        return false;
    // Two colliders without a body compare equal too, as null; the first test keeps them from
    // counting as one body.
    if (a.Body() && a.Body() == b.Body())
        return false;
    const auto excludes = [](const SimulatedBody* body, int layer) {
        return body && (body->Owner().ExcludedLayers() >> layer & 1u);
    };
    return !excludes(a.Body(), layerB) && !excludes(b.Body(), layerA);
}

float ContactRules::Friction(const Collider& a, const Collider& b)
{
    // Where the modes differ, the one with the higher enum value wins, so the order of those
    // values matters. Frictions 0.4 and 0.6 average to 0.5 but multiply to 0.24.
    switch (std::max(a.FrictionCombine(), b.FrictionCombine()))
    {
    case FrictionCombine::Average:
        return (a.Friction() + b.Friction()) / 2.0f;
    case FrictionCombine::Minimum:
        return std::min(a.Friction(), b.Friction());
    case FrictionCombine::Multiply:
        return a.Friction() * b.Friction();
    case FrictionCombine::Maximum:
        return std::max(a.Friction(), b.Friction());
    }
    return 0.0f;
}

} // namespace engine
