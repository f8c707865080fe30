/*
 * Registers the one method here under the name that a clip calls.
 */
#include "weapons/models/WeaponBuildAnimEvents.h"

#include "engine/types/TypeBuilder.h"

void WeaponBuildAnimEvents::Describe(engine::TypeBuilder<WeaponBuildAnimEvents>& type)
{
    type.Method("ReEnableButtonsFunction", &WeaponBuildAnimEvents::ReEnableButtonsFunction);
}
