#include "game/world/PropsTileDefinition.h"

#include "engine/types/TypeBuilder.h"

void PropsTileDefinition::Describe(engine::TypeBuilder<PropsTileDefinition>& type)
{
    type.Field("m_propSpawnBehaviour", &PropsTileDefinition::m_propSpawnBehaviour);
}
