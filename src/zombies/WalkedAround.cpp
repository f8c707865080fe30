/*
 * Describes the component's one field, its room, to the type system.
 */
#include "zombies/WalkedAround.h"

#include "engine/types/TypeBuilder.h"

void WalkedAround::Describe(engine::TypeBuilder<WalkedAround>& type)
{
    type.Field("m_room", &WalkedAround::m_room);
}
