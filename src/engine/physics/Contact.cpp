/*
 * Both kinds of contact reach the object they met through the other collider.
 */
#include "engine/physics/Contact.h"

#include "engine/physics/Collider.h"

namespace engine
{

SceneObject* Contact::OtherObject() const
{
    return other.GetObject();
}

SceneObject* CapsuleContact::OtherObject() const
{
    return other.GetObject();
}

} // namespace engine
