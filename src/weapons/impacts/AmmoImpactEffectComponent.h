#pragma once

#include "content/weapons/AmmoType.h"
#include "weapons/impacts/ImpactEffectComponent.h"

/// The impact of one kind of ammunition, shown only by weapons that are loaded with it.
class AmmoImpactEffectComponent : public ImpactEffectComponent
{
    ENGINE_TYPE(AmmoImpactEffectComponent, ImpactEffectComponent)

public:
    enum class AmmoImpactEffectType : int32_t
    {
        Base,
        Override, // silences the usual ones that come after it in the weapon
    };
    ENUM_NAMES_IN_CLASS(AmmoImpactEffectType, Base, Override)

    engine::SceneObject* GetImpactflashPrefab() override;

private:
    AmmoImpactEffectType m_ammoImpactType = AmmoImpactEffectType::Base;
    AmmoType m_ammoType = AmmoType::EXPLOSIVE;
};
