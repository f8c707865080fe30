#pragma once

#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

namespace engine
{
class Material;
}

/// A further material that zombies wear while a weapon is in the run.
struct ZombieMaterialData
{
    ENGINE_RECORD(ZombieMaterialData)

    /// For the run that loads.
    void Load() const;

    bool m_active = false;
    engine::Ref<engine::Material> m_extraMaterial;
};
