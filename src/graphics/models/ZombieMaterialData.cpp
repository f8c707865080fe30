/*
 * Announces this record to the zombie manager if it is active; an inactive one leaves alone what
 * is set there.
 */
#include "graphics/models/ZombieMaterialData.h"

#include "engine/picture/Material.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "zombies/ZombieManager.h"

using engine::TypeBuilder;

void ZombieMaterialData::Describe(TypeBuilder<ZombieMaterialData>& type)
{
    type.Field("m_active", &ZombieMaterialData::m_active)
        .Field("m_extraMaterial", &ZombieMaterialData::m_extraMaterial);
}

void ZombieMaterialData::Load() const
{
    // The manager gets this record's address, so the record must outlive its use there.
    if (m_active)
        GameContext::Instance()->ZombieManager->ExtraMaterialData = this;
}
