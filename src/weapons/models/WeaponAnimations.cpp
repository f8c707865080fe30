/*
 * Registers the methods that raise the model's events under the names by which clips call them.
 * These strings are the link to the clips, so a method renamed in C++ must keep its old string
 * here.
 */
#include "weapons/models/WeaponAnimations.h"

#include "engine/types/TypeBuilder.h"

void WeaponAnimations::Describe(engine::TypeBuilder<WeaponAnimations>& type)
{
    type.Method("fireAutomaticWeapon", &WeaponAnimations::fireAutomaticWeapon)
        .Method("OnFireEvent", &WeaponAnimations::OnFireEvent)
        .Method("OnBrassEjectedEvent", &WeaponAnimations::OnBrassEjectedEvent)
        .Method("OnGrenadeAttachEvent", &WeaponAnimations::OnGrenadeAttachEvent)
        .Method("OnGrenadeReleaseEvent", &WeaponAnimations::OnGrenadeReleaseEvent)
        .Method("OnVehicleEntered", &WeaponAnimations::OnVehicleEntered)
        .Method("OnPlayerStopCalled", &WeaponAnimations::OnPlayerStopCalled)
        .Method("OnPlayerResumeCalled", &WeaponAnimations::OnPlayerResumeCalled);
}
