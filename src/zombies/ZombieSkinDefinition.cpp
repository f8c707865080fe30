/*
 * Registers the three material references of a zombie skin with the engine's type description,
 * under the names of their members.
 */
#include "zombies/ZombieSkinDefinition.h"

#include "engine/picture/Material.h"
#include "engine/types/TypeBuilder.h"

void ZombieSkinDefinition::Describe(engine::TypeBuilder<ZombieSkinDefinition>& type)
{
    type.Field("m_material", &ZombieSkinDefinition::m_material)
        .Field("m_fadeMaterial", &ZombieSkinDefinition::m_fadeMaterial)
        .Field("m_hairMaterial", &ZombieSkinDefinition::m_hairMaterial);
}
