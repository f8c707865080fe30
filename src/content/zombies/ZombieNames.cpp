/*
 * Describes the single field of ZombieNames, its list of names.
 */
#include "content/zombies/ZombieNames.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ZombieNames::Describe(TypeBuilder<ZombieNames>& type)
{
    type.Field("ZombieNameList", &ZombieNames::ZombieNameList);
}
