#include "weapons/WeaponBehaviour.h"

#include "base/StandIn.h"

const engine::Type& WeaponBehaviour::StaticType()
{
    static const engine::Type type(
        {.name = "WeaponBehaviour", .fullName = "WeaponBehaviour", .base = &engine::Object::StaticType()});
    return type;
}
