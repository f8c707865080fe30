/*
 * Turns lists of trigger changes and new contacts into callbacks on components. For each pair it
 * first checks that both colliders still exist and are placed, then tells the first one's side and
 * after it the second's. ForEachListener picks the listeners for both kinds of news and stops
 * calling once a callback has destroyed either collider. HearsOfTriggers looks at the same objects
 * to say beforehand whether a trigger callback would reach anybody.
 */
#include "engine/physics/ContactNotices.h"

#include "engine/objects/ComponentCallbacks.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PlacedCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SimulatedBody.h"

#include <algorithm>

namespace engine
{

namespace
{

/// Calls for each component that hears of what happens to a collider, until one of them destroys a side. Its memory
/// stays to the frame's end.
template <typename Call>
void ForEachListener(const Collider& own, const Collider& other, Call&& call)
{
    const SceneObject* object = own.GetObject();
    const Rigidbody* body = own.Body();
    // A copy, because a callback that adds or removes components would change the object's own
    // list during the loop.
    std::vector<Component*> listeners(object->Components().begin(), object->Components().end());
    // When the body sits on the collider's own object, its components are in the list already and
    // would hear twice.
    if (body && body->GetObject() != object)
        listeners.insert(listeners.end(), body->GetObject()->Components().begin(),
                         body->GetObject()->Components().end());
    for (Component* listener : listeners)
        if (!own.IsDestroyed() && !other.IsDestroyed() && listener->GetObject()->ActiveInHierarchy())
            call(*listener);
}

void Tell(TriggerPairs::Change change, const Collider& own, Collider& other)
{
    ForEachListener(own, other, [&](Component& listener) {
        switch (change)
        {
        case TriggerPairs::Change::Enter:
            return ComponentCallbacks::TriggerEnter(listener, other);
        case TriggerPairs::Change::Stay:
            return ComponentCallbacks::TriggerStay(listener, other);
        case TriggerPairs::Change::Exit:
            return ComponentCallbacks::TriggerExit(listener, other);
        }
    });
}

/// A callback may have switched one of the two off: then nobody hears of the rest.
bool BothPlaced(const Ref<Collider>& first, const Ref<Collider>& second)
{
    // The references are tested first, since Of needs a collider to look at.
    return first && second && PlacedCollider::Of(*first) && PlacedCollider::Of(*second);
}

} // namespace

bool HearsOfTriggers(const PlacedCollider& collider)
{
    const auto hears = [](const SceneObject* object) {
        return std::ranges::any_of(object->Components(), [](const Component* component) {
            const Type& type = component->GetType();
            return type.Has(Callback::TriggerEnter) || type.Has(Callback::TriggerStay) ||
                   type.Has(Callback::TriggerExit);
        });
    };
    // A collider whose own object has no trigger callbacks still counts if its body's object has
    // them, as ForEachListener calls those too.
    return hears(collider.Owner().GetObject()) || (collider.Body() && hears(collider.Body()->Owner().GetObject()));
}

void SendNotices(std::span<const TriggerPairs::Notice> notices)
{
    for (const TriggerPairs::Notice& notice : notices)
    {
        // Asked for each pair in turn, not once before the loop: callbacks for an earlier pair may
        // have removed these colliders.
        if (!BothPlaced(notice.first, notice.second))
            continue;
        Collider& first = *notice.first;
        Collider& second = *notice.second;
        Tell(notice.change, first, second);
        Tell(notice.change, second, first);
    }
}

void SendContacts(std::span<const NewContact> contacts)
{
    for (const NewContact& contact : contacts)
    {
        if (!BothPlaced(contact.first, contact.second))
            continue;
        Collider& first = *contact.first;
        Collider& second = *contact.second;
        // A copy, since the contact is const and the normals are turned round for the second side.
        std::array<ContactPoint, 4> points = contact.points;
        // Looks into the copy, so it shows the turned normals later on; entries past pointCount
        // stay hidden.
        const std::span<const ContactPoint> touched(points.data(), static_cast<size_t>(contact.pointCount));
        ForEachListener(first, second, [&](Component& listener) {
            ComponentCallbacks::Contact(listener, {first, second, touched, contact.relativeVelocity});
        });
        for (ContactPoint& point : points)
            point.normal = -point.normal;
        // Seen from here the velocity is reversed like the normals: if the first fell at (0, -5,
        // 0) onto a resting second, the second is told (0, 5, 0).
        ForEachListener(second, first, [&](Component& listener) {
            ComponentCallbacks::Contact(listener, {second, first, touched, -contact.relativeVelocity});
        });
    }
}

} // namespace engine
