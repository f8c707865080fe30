/*
 * Adds the component types of the weapon beams to the engine's type registry in one call; a new
 * type of this folder that needs registering gets its line here.
 */
#include "weapons/RegisterTypes.h"

#include "weapons/beams/BeamComponent.h"
#include "weapons/beams/BeamEffect.h"
#include "weapons/beams/BeamFollowers.h"
#include "weapons/beams/SimpleBeams.h"

void RegisterWeaponBeamTypes()
{
    engine::TypeRegistry::Add<AlternatingBeamComponent>();
    engine::TypeRegistry::Add<BeamComponent>();
    engine::TypeRegistry::Add<BeamEffect>();
    engine::TypeRegistry::Add<BeamEffectControlled>();
    engine::TypeRegistry::Add<BeamEffectsTemp>();
    engine::TypeRegistry::Add<BeamImpactEffect>();
    engine::TypeRegistry::Add<BeamMuzzleFlashEffect>();
}
